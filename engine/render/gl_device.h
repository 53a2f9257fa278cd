#pragma once
#include "engine/render/render_device.h"
#include <memory>

// Draws with OpenGL ES 3, in whatever context is current on the main thread.
class GlDevice : public RenderDevice {
public:
    enum class Screen { Window, Memory };
    GlDevice(Vector2 size, Screen screen);
    ~GlDevice() override;

    Vector2 ScreenSize() const override { return size_; }
    void SetScreenSize(Vector2 size) { size_ = size; }   // of a window
    void Frame(const std::function<void()>& draw) override;
    bool HasNewPicture() const { return !kept_; }   // the last frame was drawn, and is to be shown
    void ForgetPicture() { still_ = false; }        // the next one is drawn whatever it shows
    void Begin(const Ref<RenderTarget>& target, const std::optional<Color>& clearColor,
               bool clearDepth) override;
    void SetView(const View& view) override {
        view_ = view;
        Note(view);
    }
    void Draw(const DrawCall& call) override;
    void End() override;
    Image Read(const Ref<RenderTarget>& target) override;
    bool WantsFewCalls() const override { return true; }
    // Whether a shader can be drawn with; what is wrong with it is in the log.
    bool Compiles(const std::string& shader, std::vector<std::string> keywords);

private:
    struct Program;
    struct Cache;
    const Program& ProgramOf(const std::string& shader, const std::vector<std::string>& keywords);
    unsigned Bind(const Ref<Texture>& texture, int unit);
    void SetOwnValues(const Program& program, const DrawCall& call);
    unsigned FrameOf(const Ref<RenderTarget>& target);

    // What a frame looks like follows from what is noted while it is drawn: a sum of it, and whether textures
    // and meshes are as they were. After two frames with the same sum the calls are only looked at, until one
    // differs.
    template <class... T> void Note(const T&... values) { (NoteBytes(&values, sizeof values), ...); }
    void NoteBytes(const void* bytes, std::size_t size);
    void NoteContent(const Ref<Texture>& texture);
    void NoteCall(const DrawCall& call, const Material& material, const Program& program);
    const Material::Value* ValueOf(const std::string& name, const DrawCall& call) const;
    bool LooksTheSame(const std::function<void()>& draw);
    std::function<void()> draw_;   // the last frame
    std::uint64_t sum_ = 0, last_ = 0;
    bool inFrame_ = false, changed_ = false, still_ = false, looking_ = false, kept_ = false;

    Vector2 size_;
    View view_;
    Ref<RenderTarget> memory_, target_;   // what stands for the screen; what is drawn into
    std::unique_ptr<Cache> cache_;
};

// A context without a window or a display.
class OffscreenContext {
public:
    OffscreenContext();   // throws where the machine has no driver at all
    ~OffscreenContext();
    OffscreenContext(const OffscreenContext&) = delete;

private:
    void *display_ = nullptr, *context_ = nullptr;
};
