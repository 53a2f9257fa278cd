#pragma once
#include "engine/render/render_device.h"
#include <map>

// Draws neighbours that look the same in one call. What it merged stays merged until one of them changes or
// moves.
class Batcher {
public:
    void Begin(RenderDevice& device);
    void Add(const DrawCall& call);
    void End();        // the last one
    void FrameEnd();   // forgets what wasn't drawn any more

private:
    struct Part {
        Weak<Mesh> mesh;
        std::uint32_t changes;
        Matrix4 toWorld;
        Color tint;
        bool operator==(const Part&) const = default;
    };
    struct Batch {
        std::vector<Part> parts;
        Ref<Mesh> merged = make<Mesh>();
        int drawn = 0;   // in which frame
    };
    void Draw();

    RenderDevice* device_ = nullptr;
    std::vector<const DrawCall*> run_;   // that goes into one call
    std::size_t vertices_ = 0;           // of these
    std::vector<Part> parts_;
    std::map<std::pair<const Mesh*, const Material*>, Batch> batches_;   // by their first part
    int frame_ = 0;
};
