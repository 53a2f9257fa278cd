#pragma once
#include "engine/render/render_device.h"
#include <memory>

// Draws with OpenGL ES 3, using the context that is current on the main thread.
class GlDevice : public RenderDevice {
public:
    enum class Screen { Window, Memory };
    GlDevice(Vector2 size, Screen screen);
    ~GlDevice() override;

    Vector2 ScreenSize() const override { return size_; }
    void SetScreenSize(Vector2 size) { size_ = size; }   // for windows
    void Frame(const std::function<void()>& draw) override;
    bool HasNewPicture() const { return !keepsPicture_; }   // the last frame was drawn and must be shown
    void ForceRedraw() { isUnchanged_ = false; }   // draws the next frame even if nothing has changed
    void Begin(const Ref<RenderTarget>& target, const std::optional<Color>& clearColor,
               bool clearDepth) override;

    void SetView(const View& view) override {
        view_ = view;
        AddToHash(view);
    }

    void Draw(const DrawCall& call) override;
    void End() override;
    Image Read(const Ref<RenderTarget>& target) override;
    bool PrefersMergedCalls() const override { return true; }
    // Whether a shader works with these keywords; errors are in the log.
    bool Compiles(const std::string& shader, std::vector<std::string> keywords);

private:
    struct Program;
    struct Cache;
    const Program& ProgramOf(const std::string& shader, const std::vector<std::string>& keywords);
    unsigned Bind(const Ref<Texture>& texture, int unit);
    void SetViewValues(const Program& program, const DrawCall& call);
    void SetOwnValues(const Program& program, const DrawCall& call);
    static void SetBlending(const Material& material);
    void BindMesh(const Ref<Mesh>& mesh);
    unsigned FramebufferOf(const Ref<RenderTarget>& target);

    // While a frame is drawn, everything that determines its look is added to a hash, and changes to textures
    // and meshes are noted. After two frames with the same hash, the calls are only compared and not drawn,
    // until a frame differs.
    template <class... T> void AddToHash(const T&... values) {
        (AddBytesToHash(&values, sizeof values), ...);
    }

    void AddBytesToHash(const void* bytes, std::size_t size);
    void AddTextureToHash(const Ref<Texture>& texture);
    void AddCallToHash(const DrawCall& call, const Material& material, const Program& program);
    const Material::Value* ValueOf(const std::string& name, const DrawCall& call) const;
    bool DrawsSameFrame(const std::function<void()>& draw);
    std::function<void()> draw_;   // draws the last frame
    std::uint64_t hash_ = 0, last_ = 0;
    bool inFrame_ = false, contentChanged_ = false, isUnchanged_ = false, onlyCompares_ = false,
         keepsPicture_ = false;

    Vector2 size_;
    View view_;
    Ref<RenderTarget> memory_, target_;   // stands for the screen; the target that is drawn into
    std::unique_ptr<Cache> cache_;
};

// An OpenGL context without a window or a display.
class OffscreenContext {
public:
    OffscreenContext();   // throws if the machine has no graphics driver
    ~OffscreenContext();
    OffscreenContext(const OffscreenContext&) = delete;

private:
    void *display_ = nullptr, *context_ = nullptr;
};
