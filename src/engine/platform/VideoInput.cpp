#include "engine/platform/VideoInput.h"
#include <algorithm>
#include <fcntl.h>
#include <linux/videodev2.h>
#include <optional>
#include <poll.h>
#include <string>
#include <sys/ioctl.h>
#include <sys/mman.h>
#include <unistd.h>
#include <utility>

namespace Engine {
namespace {

constexpr int MostDevices = 16, Buffers = 3, Patience = 30; // the last in milliseconds
constexpr uint32_t Width = 1280, Height = 720;              // wished for

uint8_t Byte(int value) {
    return uint8_t(std::clamp(value, 0, 255));
}

// Two points share their colour: light, blue, light, red.
Picture FromPairs(const uint8_t *bytes, size_t size, int width, int height, size_t lineLength) {
    Picture picture{width, height, std::vector<uint8_t>(size_t(width) * size_t(height) * 4, 255)};
    for (int y = 0; y < height && size_t(y + 1) * lineLength <= size; ++y)
        for (int x = 0; x < width; ++x) {
            const uint8_t *pair = bytes + size_t(y) * lineLength + size_t(x / 2 * 4);
            const int light = 298 * (pair[x % 2 * 2] - 16), blue = pair[1] - 128, red = pair[3] - 128;
            uint8_t *pixel = &picture.Pixels[size_t(y * width + x) * 4];
            pixel[0] = Byte((light + 409 * red) >> 8);
            pixel[1] = Byte((light - 100 * blue - 208 * red) >> 8);
            pixel[2] = Byte((light + 516 * blue) >> 8);
        }
    return picture;
}

} // namespace

Picture Turned(const Picture &picture, int degrees) {
    const int quarters = (degrees / 90 % 4 + 4) % 4, width = picture.Width, height = picture.Height;
    if (!quarters) return picture;
    const bool lies = quarters % 2;
    Picture turned{lies ? height : width, lies ? width : height, std::vector<uint8_t>(picture.Pixels.size())};
    for (int y = 0; y < turned.Height; ++y)
        for (int x = 0; x < turned.Width; ++x) {
            const int fromX = quarters == 1 ? width - 1 - y : quarters == 2 ? width - 1 - x : y;
            const int fromY = quarters == 1 ? x : quarters == 2 ? height - 1 - y : height - 1 - x;
            std::copy_n(&picture.Pixels[size_t(fromY * width + fromX) * 4], 4,
                        &turned.Pixels[size_t(y * turned.Width + x) * 4]);
        }
    return turned;
}

// One camera, streaming into memory that it shares with us.
class VideoInput::Device {
public:
    explicit Device(const std::string &file) : mFile(open(file.c_str(), O_RDWR | O_NONBLOCK)) {}
    void Play() {
        mWorks = IsCamera() && (Choose(V4L2_PIX_FMT_YUYV) || Choose(V4L2_PIX_FMT_MJPEG)) && Begin();
        mTurn = Control(V4L2_CID_CAMERA_SENSOR_ROTATION, 0);
    }
    ~Device() {
        int kind = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        if (mWorks) ioctl(mFile, VIDIOC_STREAMOFF, &kind);
        for (const auto &[bytes, size] : mBuffers) munmap(bytes, size);
        if (mFile >= 0) close(mFile);
    }
    Device(const Device &) = delete;
    bool Works() const { return mWorks; }
    bool IsCamera() const {
        v4l2_capability can{};
        constexpr uint32_t needed = V4L2_CAP_VIDEO_CAPTURE | V4L2_CAP_STREAMING;
        return mFile >= 0 && ioctl(mFile, VIDIOC_QUERYCAP, &can) == 0 && (can.device_caps & needed) == needed;
    }
    bool LooksAway() const {
        return Control(V4L2_CID_CAMERA_ORIENTATION, V4L2_CAMERA_ORIENTATION_EXTERNAL) ==
               V4L2_CAMERA_ORIENTATION_BACK;
    }

    PicturePtr Next() { // nullptr: none came in time, or a damaged one
        pollfd waiting{mFile, POLLIN, 0};
        if (poll(&waiting, 1, Patience) <= 0) return nullptr;
        v4l2_buffer buffer = NewBuffer(0);
        if (ioctl(mFile, VIDIOC_DQBUF, &buffer) < 0 || buffer.index >= mBuffers.size()) {
            mWorks = (waiting.revents & (POLLERR | POLLHUP)) == 0; // pulled out
            return nullptr;
        }
        const auto *bytes = static_cast<const uint8_t *>(mBuffers[buffer.index].first);
        const size_t size = std::min<size_t>(buffer.bytesused, mBuffers[buffer.index].second);
        PicturePtr picture;
        if (mFormat.pixelformat == V4L2_PIX_FMT_YUYV)
            picture = std::make_shared<Picture>(
                FromPairs(bytes, size, int(mFormat.width), int(mFormat.height), mFormat.bytesperline));
        else
            picture = Picture::Decode({reinterpret_cast<const char *>(bytes), size});
        ioctl(mFile, VIDIOC_QBUF, &buffer);
        return picture && mTurn ? std::make_shared<Picture>(Turned(*picture, mTurn)) : picture;
    }

private:
    static v4l2_buffer NewBuffer(uint32_t index) {
        v4l2_buffer buffer{};
        buffer.index = index;
        buffer.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        buffer.memory = V4L2_MEMORY_MMAP;
        return buffer;
    }
    int Control(uint32_t id, int otherwise) const { // what few cameras tell
        v4l2_control control{id, 0};
        return ioctl(mFile, VIDIOC_G_CTRL, &control) == 0 ? control.value : otherwise;
    }
    bool Choose(uint32_t pixelFormat) {
        v4l2_format format{};
        format.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        format.fmt.pix.width = Width;
        format.fmt.pix.height = Height;
        format.fmt.pix.pixelformat = pixelFormat;
        const bool accepted = ioctl(mFile, VIDIOC_S_FMT, &format) == 0;
        mFormat = format.fmt.pix;
        return accepted && mFormat.pixelformat == pixelFormat && mFormat.width && mFormat.height &&
               (pixelFormat != V4L2_PIX_FMT_YUYV || mFormat.bytesperline >= mFormat.width * 2);
    }
    bool Begin() {
        v4l2_requestbuffers request{};
        request.count = Buffers;
        request.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        request.memory = V4L2_MEMORY_MMAP;
        if (ioctl(mFile, VIDIOC_REQBUFS, &request) < 0 || !request.count) return false;
        for (uint32_t i = 0; i < request.count; ++i) {
            v4l2_buffer buffer = NewBuffer(i);
            if (ioctl(mFile, VIDIOC_QUERYBUF, &buffer) < 0) return false;
            void *bytes =
                mmap(nullptr, buffer.length, PROT_READ | PROT_WRITE, MAP_SHARED, mFile, buffer.m.offset);
            if (bytes == MAP_FAILED) return false;
            mBuffers.emplace_back(bytes, buffer.length);
            if (ioctl(mFile, VIDIOC_QBUF, &buffer) < 0) return false;
        }
        int kind = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        return ioctl(mFile, VIDIOC_STREAMON, &kind) == 0;
    }

    int mFile, mTurn = 0; // degrees, so that its pictures stand upright
    v4l2_pix_format mFormat{};
    std::vector<std::pair<void *, size_t>> mBuffers;
    bool mWorks = false;
};

VideoInput::VideoInput() : mThread([this](std::stop_token stop) { Run(std::move(stop)); }) {}

void VideoInput::Run(std::stop_token stop) {
    std::vector<std::string> cameras;
    for (int i = 0; i < MostDevices; ++i)
        if (const std::string file = "/dev/video" + std::to_string(i); Device(file).IsCamera())
            cameras.push_back(file);
    mCount = cameras.size();
    size_t inVain = 0; // tried one after the other
    for (size_t i = 0; inVain < cameras.size() && !stop.stop_requested(); i = (i + 1) % cameras.size()) {
        Device device(cameras[i]);
        device.Play();
        mLooksAway = device.LooksAway();
        ++inVain;
        while (device.Works() && !stop.stop_requested() && !mIsNextWanted.exchange(false)) {
            PicturePtr picture = device.Next();
            if (!picture) continue;
            inVain = 0;
            const std::scoped_lock lock(mMutex);
            mLatest = std::move(picture);
            mState = State::Playing;
        }
    }
    mState = State::Nothing;
}

PicturePtr VideoInput::Latest() {
    const std::scoped_lock lock(mMutex);
    return std::exchange(mLatest, nullptr);
}

} // namespace Engine
