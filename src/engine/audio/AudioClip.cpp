#include "engine/audio/AudioClip.h"
#include <algorithm>
#include <memory>
#include <stdexcept>
#include <vorbis/vorbisfile.h>

namespace Engine {
AudioClip::Take &AudioClip::AddTake(int hardness) {
    mHardest = std::max(mHardest, hardness);
    return mTakes.emplace_back(hardness);
}
AudioClip::Take &AudioClip::AddTake(std::vector<int16_t> samples, int hardness) {
    Take &take = AddTake(hardness);
    take.Samples = std::move(samples);
    take.Ready = true;
    return take;
}
const AudioClip::Take &AudioClip::Pick(double volume) const {
    const int wanted = std::clamp(int(volume * (mHardest + 1)), 0, mHardest);
    size_t nearest = mNext % mTakes.size();
    for (size_t i = 0; i < mTakes.size(); ++i) {
        const size_t candidate = (mNext + i) % mTakes.size();
        if (std::abs(mTakes[candidate].Hardness - wanted) < std::abs(mTakes[nearest].Hardness - wanted))
            nearest = candidate;
    }
    mNext = nearest + 1;
    return mTakes[nearest];
}

std::vector<int16_t> ReadOgg(const std::string &path) {
    OggVorbis_File file;
    if (ov_fopen(path.c_str(), &file)) throw std::runtime_error("no readable Ogg file: " + path);
    const std::unique_ptr<OggVorbis_File, int (*)(OggVorbis_File *)> closer(&file, ov_clear);
    if (ov_info(&file, -1)->rate != AudioClip::Rate)
        throw std::runtime_error("sample rate isn't 48000: " + path);
    std::vector<int16_t> samples;
    samples.reserve(std::max<ogg_int64_t>(ov_pcm_total(&file, -1), 0));
    float **channels;
    int stream;
    for (long count; (count = ov_read_float(&file, &channels, 4096, &stream)) != 0;) {
        if (count < 0) continue; // a gap in the data
        const int width = ov_info(&file, stream)->channels;
        for (long i = 0; i < count; ++i) {
            float sum = 0;
            for (int c = 0; c < width; ++c) sum += channels[c][i];
            samples.push_back(int16_t(std::clamp(sum / width, -1.f, 1.f) * 32767));
        }
    }
    return samples;
}
} // namespace Engine
