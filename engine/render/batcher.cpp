/*
 * Merges neighboring draw calls that share material, textures and clipping into one mesh, keeping
 * their order. Add() collects pointers to the calls, so these must stay in place until End() or an
 * earlier Draw() has handled them. Draw() empties the run and reuses the merged mesh in batches_
 * while its parts are the same. Begin() must come first, since it sets the device.
 */
#include "engine/render/batcher.h"

namespace {
// If a vertex changes, its whole batch is rebuilt.
constexpr std::size_t maxBatchVertices = 4096;
constexpr int maxUnusedFrames = 60;

bool HaveSameState(const DrawCall& a, const DrawCall& b) {
    return a.material == b.material && a.texture == b.texture && a.alpha == b.alpha &&
           a.clipped == b.clipped && (!a.clipped || (a.clip == b.clip && a.toClip == b.toClip));
}

// Merging copies the whole index list, so a call for one part of a mesh can't take part.
bool DrawsWholeMesh(const DrawCall& call) {
    return call.first == 0 && call.count == call.mesh->indices.size();
}
}   // namespace

void Batcher::Begin(RenderDevice& device) {
    device_ = &device;
    run_.clear();
    vertices_ = 0;
}

void Batcher::Add(const DrawCall& call) {
    const std::size_t size = call.mesh->vertices.size();
    if (!run_.empty() &&
        (!call.mergeable || !HaveSameState(*run_.front(), call) || vertices_ + size > maxBatchVertices))
        Draw();
    // A mesh of more than 4096 / 4 = 1024 vertices is drawn by itself. The waiting run has to go
    // first, or the drawing order would change.
    if (!call.mergeable || !DrawsWholeMesh(call) || size > maxBatchVertices / 4) {
        Draw();
        return device_->Draw(call);
    }
    run_.push_back(&call);
    vertices_ += size;
}

void Batcher::Draw() {
    if (run_.size() == 1) device_->Draw(*run_.front());
    if (run_.size() > 1) {
        parts_.clear();
        for (const DrawCall* call : run_)
            parts_.push_back({call->mesh.get(), call->mesh->ChangeCount(), call->toWorld, call->tint});
        Batch& batch = batches_[{run_.front()->mesh.get(), run_.front()->material.get()}];
        batch.lastDrawnFrame = frame_;
        Mesh& merged = *batch.merged;
        if (batch.parts != parts_) {
            batch.parts = parts_;
            merged.Clear();
            for (const DrawCall* call : run_) {
                const auto first = std::uint32_t(merged.vertices.size());
                for (Vertex v : call->mesh->vertices) {
                    v.position = call->toWorld.Point(v.position);
                    if (call->tint != Color()) v.color = Color(v.color) * call->tint;
                    merged.vertices.push_back(v);
                }
                // Indices count from their own mesh's first vertex: behind 4 merged vertices,
                // index 2 becomes 6.
                for (const std::uint32_t i : call->mesh->indices) merged.indices.push_back(first + i);
            }
            merged.Changed();
        }
        DrawCall all = *run_.front();
        all.mesh = batch.merged;
        all.count = std::uint32_t(merged.indices.size());
        // The merged vertices are already placed in the world and tinted.
        all.toWorld = {};
        all.tint = {};
        device_->Draw(all);
    }
    run_.clear();
    vertices_ = 0;
}

void Batcher::End() { Draw(); }

void Batcher::FrameEnd() {
    // Sweeps every 60 frames: a batch last drawn in frame 59 goes at 120, one last drawn in frame
    // 60 at 180.
    if (++frame_ % maxUnusedFrames == 0)
        std::erase_if(batches_,
                      [&](const auto& b) { return b.second.lastDrawnFrame < frame_ - maxUnusedFrames; });
}
