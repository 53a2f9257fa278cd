/*
 * Reads a camera through Linux's V4L2 interface and turns its pictures into a texture.
 * DeviceCamera::Open tries /dev/video0 to /dev/video9 and takes the first one that can be set up:
 * Start agrees on a format, then Share maps the buffers and starts the stream. From then on
 * buffers circulate: the kernel fills them, Update takes them out, has the newest one converted by
 * Show and queues them again.
 */
#include "engine/video/device_camera.h"
#include "base/descriptor.h"
#include <algorithm>
#include <fcntl.h>
#include <linux/videodev2.h>
#include <sys/ioctl.h>
#include <sys/mman.h>

namespace {
// A camera that the kernel provides. Its pictures have two bytes per pixel: the brightness of each pixel, and
// alternately the blue and the red value of two neighbors.
class KernelCamera final : public DeviceCamera {
public:
    // If Start fails halfway, the destructor of the camera unmaps the buffers that it has mapped
    // so far.
    static std::unique_ptr<KernelCamera> Open(const std::string& path, int width, int height, int rate) {
        // Without O_NONBLOCK, the loop in Update would wait for the next picture instead of ending
        // when none is ready.
        Descriptor file(open(path.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC));
        if (!file) return nullptr;
        auto camera = std::unique_ptr<KernelCamera>(new KernelCamera(std::move(file)));
        return camera->Start(width, height, rate) ? std::move(camera) : nullptr;
    }

    ~KernelCamera() override {
        for (const std::span<std::uint8_t> buffer : buffers_) munmap(buffer.data(), buffer.size());
    }

    const Ref<Texture>& Picture() const override { return picture_; }

    void Update() override {
        std::optional<v4l2_buffer> latest;
        // The kernel writes its answer into the structure, so each call gets a fresh one.
        for (v4l2_buffer filled = Buffer(); ioctl(file_.Get(), VIDIOC_DQBUF, &filled) == 0;
             filled = Buffer()) {
            // An older picture goes back unseen. This way a slow frame doesn't let the pictures
            // lag behind, and the kernel keeps buffers to fill.
            if (latest) ioctl(file_.Get(), VIDIOC_QBUF, &*latest);
            latest = filled;
        }
        if (!latest) return;
        // A picture that the driver marks as damaged is skipped, and the previous one stays.
        if (latest->index < buffers_.size() && !(latest->flags & V4L2_BUF_FLAG_ERROR))
            Show(buffers_[latest->index]);
        // Only now, since the kernel may overwrite the buffer as soon as it is queued.
        ioctl(file_.Get(), VIDIOC_QBUF, &*latest);
    }

private:
    explicit KernelCamera(Descriptor file) : file_(std::move(file)) {}

    bool Start(int width, int height, int rate) {
        v4l2_capability info{};
        if (ioctl(file_.Get(), VIDIOC_QUERYCAP, &info) < 0) return false;
        // `capabilities` describes the whole device, `device_caps` just the opened node. A camera
        // can have several nodes, some of which deliver no pictures.
        const std::uint32_t capabilities =
            info.capabilities & V4L2_CAP_DEVICE_CAPS ? info.device_caps : info.capabilities;
        if (!(capabilities & V4L2_CAP_VIDEO_CAPTURE) || !(capabilities & V4L2_CAP_STREAMING)) return false;

        v4l2_format format{};
        format.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        format.fmt.pix.width = std::uint32_t(width);
        format.fmt.pix.height = std::uint32_t(height);
        format.fmt.pix.pixelformat = V4L2_PIX_FMT_YUYV;
        // A driver may change the requested values instead of refusing them. So the format is
        // checked, and the size is taken from its answer below.
        if (ioctl(file_.Get(), VIDIOC_S_FMT, &format) < 0 || format.fmt.pix.pixelformat != V4L2_PIX_FMT_YUYV)
            return false;
        const auto& actual = format.fmt.pix;
        if (actual.width > Texture::maxSize || actual.height > Texture::maxSize || actual.width < 2)
            return false;
        v4l2_streamparm parameters{};
        parameters.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        parameters.parm.capture.timeperframe = {1, std::uint32_t(rate)};
        ioctl(file_.Get(), VIDIOC_S_PARM, &parameters);   // or as fast as the camera can

        // Bytes from one row to the next. Rows may be padded, but have at least two bytes per
        // pixel: 1280 for a width of 640.
        stride_ = std::max(actual.bytesperline, actual.width * 2);
        picture_ = make<Texture>(int(actual.width), int(actual.height));
        return Share(std::size_t(stride_) * actual.height);
    }

    // The kernel fills several buffers in turn, which are read in place.
    bool Share(std::size_t pictureSize) {
        v4l2_requestbuffers request{};
        request.count = 3;
        request.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        request.memory = V4L2_MEMORY_MMAP;
        if (ioctl(file_.Get(), VIDIOC_REQBUFS, &request) < 0) return false;
        // The kernel may grant another number of buffers than requested and has written it to
        // `count`.
        for (std::uint32_t i = 0; i < request.count; ++i) {
            v4l2_buffer buffer = Buffer();
            buffer.index = i;
            // Show reads pictureSize bytes, so a smaller buffer can't be used.
            if (ioctl(file_.Get(), VIDIOC_QUERYBUF, &buffer) < 0 || buffer.length < pictureSize) return false;
            void* const memory = mmap(nullptr, buffer.length, PROT_READ | PROT_WRITE, MAP_SHARED, file_.Get(),
                                      buffer.m.offset);
            if (memory == MAP_FAILED) return false;
            // Its position is the kernel's index, by which Update finds it. It is added before the
            // next step that can fail, so that the destructor unmaps it.
            buffers_.emplace_back(static_cast<std::uint8_t*>(memory), buffer.length);
            if (ioctl(file_.Get(), VIDIOC_QBUF, &buffer) < 0) return false;
        }
        int kind = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        return !buffers_.empty() && ioctl(file_.Get(), VIDIOC_STREAMON, &kind) == 0;
    }

    static v4l2_buffer Buffer() {
        v4l2_buffer buffer{};
        buffer.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        buffer.memory = V4L2_MEMORY_MMAP;
        return buffer;
    }

    void Show(std::span<const std::uint8_t> frame) {
        const int width = picture_->Width(), height = picture_->Height();
        std::uint8_t* to = picture_->Pixels().data();
        // Bright, strong colors exceed the range: a light of 200 and a red of 100 give 340.2,
        // which becomes 255. Converting that to a byte without the limit would be undefined.
        const auto channel = [](float value) { return std::uint8_t(std::clamp(value, 0.f, 255.f)); };
        for (int y = height - 1; y >= 0; --y)   // the camera's rows begin at the top
            for (int x = 0; x < width; ++x, to += 4) {
                // Two pixels share four bytes: brightness, blue, brightness, red. Pixel 5 is in
                // the group that starts at 5 / 2 * 4 = 8, and its own brightness is at 8 + 5 % 2 *
                // 2 = 10.
                const std::uint8_t* const pair = &frame[std::size_t(y) * stride_ + std::size_t(x / 2) * 4];
                const float light = pair[x % 2 * 2], blue = float(pair[1]) - 128, red = float(pair[3]) - 128;
                to[0] = channel(light + 1.402f * red);
                to[1] = channel(light - 0.344f * blue - 0.714f * red);
                to[2] = channel(light + 1.772f * blue);
                to[3] = 255;
            }
        picture_->Changed();
    }

    const Descriptor file_;
    std::uint32_t stride_ = 0;
    std::vector<std::span<std::uint8_t>> buffers_;
    Ref<Texture> picture_;
};
}   // namespace

std::function<std::unique_ptr<DeviceCamera>(int, int, int)> DeviceCamera::Open =
    [](int width, int height, int rate) -> std::unique_ptr<DeviceCamera> {
    for (int i = 0; i < 10; ++i)
        if (auto camera = KernelCamera::Open("/dev/video" + std::to_string(i), width, height, rate))
            return camera;
    return nullptr;
};
