#pragma once
#include <cstdint>
#include <memory>

namespace Engine {
class AudioMixer;

// Plays a mixer on the system's sound device, by threads of its own: the system's sound server may be slow,
// hang or restart while the game runs on. Sound comes back with it.
class Speaker {
public:
    explicit Speaker(AudioMixer &mixer);
    ~Speaker(); // a server that hangs holds nobody up
    Speaker(const Speaker &) = delete;
    uint64_t PiecesTaken() const; // grows as long as a device plays

private:
    struct Desk; // what the threads share
    static void Run(const std::shared_ptr<Desk> &desk);
    static void Play(Desk &desk);

    const std::shared_ptr<Desk> mDesk;
};

} // namespace Engine
