#include "engine/audio/Speaker.h"
#include "engine/audio/AudioMixer.h"
#include <SDL.h>
#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <dlfcn.h>
#include <thread>

namespace Engine {
constexpr int DeviceBuffer = 512; // samples: how late a click is heard
constexpr std::chrono::milliseconds Look(500),
    TryAgain(3000); // for a device that went; for one that isn't there
constexpr std::chrono::milliseconds LongestGoodbye(200);

struct Speaker::Desk {
    std::mutex Mutex;
    std::condition_variable Change;
    AudioMixer *Mixer; // none: the game needs it no more
    bool IsGone = false;
    std::atomic<uint64_t> Taken = 0;

    bool EndsWithin(std::chrono::milliseconds time) {
        std::unique_lock lock(Mutex);
        return Change.wait_for(lock, time, [this] { return !Mixer; });
    }
    void Fill(float *samples, int count) {
        const std::lock_guard lock(Mutex);
        if (Mixer)
            Mixer->Mix(samples, count);
        else
            std::fill_n(samples, 2 * count, 0.f);
        ++Taken;
    }
};

// The system's sound library fills the terminal when a machine has no sound card. That is no fault.
static void Ignore(const char *, int, const char *, int, const char *, ...) {}
static void SilenceSystemMessages() {
    void *library = dlopen("libasound.so.2", RTLD_LAZY);
    void *setter = library ? dlsym(library, "snd_lib_error_set_handler") : nullptr;
    if (setter) reinterpret_cast<int (*)(decltype(&Ignore))>(setter)(Ignore);
}

Speaker::Speaker(AudioMixer &mixer) : mDesk(std::make_shared<Desk>()) {
    mDesk->Mixer = &mixer;
    std::thread(Run, mDesk).detach();
}
Speaker::~Speaker() {
    std::unique_lock lock(mDesk->Mutex);
    mDesk->Mixer = nullptr;
    mDesk->Change.notify_all();
    mDesk->Change.wait_for(lock, LongestGoodbye, [this] { return mDesk->IsGone; });
}
uint64_t Speaker::PiecesTaken() const {
    return mDesk->Taken;
}

void Speaker::Run(const std::shared_ptr<Desk> &desk) {
    SilenceSystemMessages();
    do {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO)) continue;
        Play(*desk);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    } while (!desk->EndsWithin(TryAgain));
    const std::lock_guard lock(desk->Mutex);
    desk->IsGone = true;
    desk->Change.notify_all();
}
// Until the device goes, or the game.
void Speaker::Play(Desk &desk) {
    SDL_AudioSpec wanted{};
    wanted.freq = AudioClip::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = DeviceBuffer;
    wanted.userdata = &desk;
    wanted.callback = [](void *desk, Uint8 *bytes, int size) {
        static_cast<Desk *>(desk)->Fill(reinterpret_cast<float *>(bytes), size / int(2 * sizeof(float)));
    };
    const SDL_AudioDeviceID device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!device) return;
    SDL_PauseAudioDevice(device, 0);
    while (SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED && !desk.EndsWithin(Look)) {
    }
    SDL_CloseAudioDevice(device);
}

} // namespace Engine
