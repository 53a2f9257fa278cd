#include "engine/render/material.h"
#include "engine/files.h"

namespace {
struct Shared {
    Ref<Material> base, material;
    int users;
};
std::vector<Shared>& SharedMaterials() {
    static std::vector<Shared> materials;
    return materials;
}
}   // namespace

void Material::Set(std::string_view name, Value value) {
    for (auto& [n, v] : values_)
        if (n == name) {
            v = std::move(value);
            return;
        }
    values_.emplace_back(name, std::move(value));
}
const Material::Value* Material::Find(std::string_view name) const {
    for (const auto& [n, v] : values_)
        if (n == name) return &v;
    return nullptr;
}

Ref<Material> Material::Copy() const {
    auto copy = make<Material>(shader);
    copy->blend = blend;
    copy->cull = cull;
    copy->depthTest = depthTest;
    copy->depthWrite = depthWrite;
    copy->queue = queue;
    copy->stencil = stencil;
    copy->values_ = values_;
    return copy;
}

bool Material::HasShader(const std::string& shader) {
    return ReadFile(AssetFolder() + "/shaders/" + shader + ".glsl").has_value();
}
const Ref<Material>& Material::DefaultUI() {
    static const Ref<Material> material = make<Material>("UI/Default");
    return material;
}
const Ref<Material>& Material::DefaultUISplitAlpha() {
    static const Ref<Material> material = make<Material>("UI/DefaultSplitAlpha");
    return material;
}
Material& Material::Globals() {
    static const Ref<Material> material = make<Material>("");
    return *material;
}

Ref<Material> Material::WithStencil(const Ref<Material>& base, const StencilState& state) {
    for (Shared& shared : SharedMaterials())
        if (shared.base == base && shared.material->stencil == state) {
            ++shared.users;
            return shared.material;
        }
    auto material = base->Copy();
    material->stencil = state;
    SharedMaterials().push_back({base, material, 1});
    return material;
}
void Material::ReleaseStencil(const Ref<Material>& material) {
    auto& all = SharedMaterials();
    for (std::size_t i = 0; i < all.size(); ++i)
        if (all[i].material == material && --all[i].users == 0) {
            all.erase(all.begin() + std::ptrdiff_t(i));
            return;
        }
}
