#pragma once
#include "engine/render/render_device.h"
#include <map>

// Draws neighboring elements that look the same in one call. Merged meshes are kept until one of their
// elements changes or moves.
class Batcher {
public:
    void Begin(RenderDevice& device);
    void Add(const DrawCall& call);
    void End();        // draws the last batch
    void FrameEnd();   // drops batches that are no longer drawn

private:
    struct Part {
        Weak<Mesh> mesh;
        std::uint32_t changeCount;
        Matrix4 toWorld;
        Color tint;
        bool operator==(const Part&) const = default;
    };

    struct Batch {
        std::vector<Part> parts;
        Ref<Mesh> merged = make<Mesh>();
        int lastDrawnFrame = 0;
    };

    void Draw();

    RenderDevice* device_ = nullptr;
    std::vector<const DrawCall*> run_;   // calls that can be merged into one
    std::size_t vertices_ = 0;           // in all calls of run_
    std::vector<Part> parts_;
    std::map<std::pair<const Mesh*, const Material*>, Batch> batches_;   // by their first part
    int frame_ = 0;
};
