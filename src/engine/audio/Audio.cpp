#include "engine/audio/Audio.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include <SDL.h>
#include <algorithm>
#include <dlfcn.h>

namespace Engine {
constexpr int DeviceBuffer = 512; // samples: how late a click is heard

// Cuts "-12" off the end of a name and answers with 12; 0 when there is none.
static int CutNumber(std::string &name) {
    const size_t end = name.find_last_not_of("0123456789");
    if (end == name.npos || name[end] != '-' || end + 1 == name.size()) return 0;
    const int number = std::atoi(name.c_str() + end + 1);
    name.resize(end);
    return number;
}

Audio::Audio(World &world, const std::filesystem::path &folder) : mWorld(world) {
    world.Provide(*this);
    struct Work {
        uintmax_t Size;
        std::filesystem::path File;
        AudioClip::Take *Take;
    };
    std::vector<std::filesystem::path> files;
    std::error_code missing;
    for (auto &entry : std::filesystem::directory_iterator(folder, missing))
        if (entry.path().extension() == ".ogg") files.push_back(entry.path());
    if (missing) Log(LogKind::Warning, "no sounds in " + folder.string());
    std::sort(files.begin(), files.end());

    std::vector<Work> work;
    for (const auto &file : files) {
        std::string name = file.stem().string();
        const int take = CutNumber(name), hardness = CutNumber(name);
        AudioClip &clip = mClips.try_emplace(name, name).first->second;
        work.push_back(
            {std::filesystem::file_size(file), file, &clip.AddTake(take && hardness ? hardness - 1 : 0)});
    }
    std::stable_sort(work.begin(), work.end(), [](auto &a, auto &b) { return a.Size < b.Size; });
    mReader = std::jthread([work = std::move(work)](std::stop_token stop) {
        for (const Work &w : work) {
            if (stop.stop_requested()) return;
            try {
                w.Take->Samples = ReadOgg(w.File);
            } catch (const std::exception &error) {
                std::fprintf(stderr, "%s\n", error.what()); // the log belongs to the game's thread
            }
            w.Take->Ready = true;
        }
    });
}
Audio::~Audio() {
    mWorld.Withdraw(*this);
    if (mDevice) SDL_CloseAudioDevice(mDevice);
}

// The system's sound library fills the terminal when a machine has no sound card. That is no fault.
static void Ignore(const char *, int, const char *, int, const char *, ...) {}
static void SilenceSystemMessages() {
    void *library = dlopen("libasound.so.2", RTLD_LAZY);
    void *setter = library ? dlsym(library, "snd_lib_error_set_handler") : nullptr;
    if (setter) reinterpret_cast<int (*)(decltype(&Ignore))>(setter)(Ignore);
}

bool Audio::OpenDevice() {
    if (mDevice) return true;
    SilenceSystemMessages();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO)) return false;
    SDL_AudioSpec wanted{};
    wanted.freq = AudioClip::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = DeviceBuffer;
    wanted.userdata = &Mixer;
    wanted.callback = [](void *mixer, Uint8 *bytes, int size) {
        static_cast<AudioMixer *>(mixer)->Mix(reinterpret_cast<float *>(bytes),
                                              size / int(2 * sizeof(float)));
    };
    mDevice = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (mDevice) SDL_PauseAudioDevice(mDevice, 0);
    return mDevice != 0;
}
void Audio::Advance(double seconds) {
    if (mDevice) return;
    float unheard[2 * DeviceBuffer];
    for (mOwed += seconds * AudioClip::Rate; mOwed >= DeviceBuffer; mOwed -= DeviceBuffer)
        Mixer.Mix(unheard, DeviceBuffer);
}

const AudioClip *Audio::Clip(const std::string &name) const {
    const auto found = mClips.find(name);
    return found == mClips.end() ? nullptr : &found->second;
}
} // namespace Engine
