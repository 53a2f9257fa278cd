/*
 * Holds the values and render state of materials and loads the shaders they name. A shader is read
 * on first use and kept for good, with settings, includes and passes taken from the "//! " lines
 * that open its file. Materials look up their shader by name when their passes are first asked
 * for. Copies that differ from a base only in stencil state are shared and counted, so each
 * WithStencil needs one ReleaseStencil.
 */
#include "engine/render/material.h"
#include "base/fields.h"
#include "base/files.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/program_files.h"
#include <map>
#include <optional>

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

// Overwrites in place, so a name occurs once and Find can stop at the first match.
void MaterialValues::Set(std::string_view name, Value value) {
    for (auto& [n, v] : values_)
        if (n == name) {
            v = std::move(value);
            return;
        }
    values_.emplace_back(name, std::move(value));
}

const MaterialValues::Value* MaterialValues::Find(std::string_view name) const {
    for (const auto& [n, v] : values_)
        if (n == name) return &v;
    return nullptr;
}

// A new field must be added here too, or copies, including those of WithStencil, lose it.
Ref<Material> Material::Copy() const {
    auto copy = make<Material>(shader_);
    copy->keywords_ = keywords_;
    copy->blend = blend;
    copy->cull = cull;
    copy->depthTest = depthTest;
    copy->depthWrite = depthWrite;
    copy->queue = queue;
    copy->stencil = stencil;
    copy->values_ = values_;
    return copy;
}

static bool ReadState(Material& material, std::string_view key, std::string_view value) {
    // The position in the list becomes the state: "Add" is 2 for blend, "true" is 1. The names
    // must therefore keep the order of the enum. An unknown name leaves the state as it was.
    const auto choose = [&](std::initializer_list<std::string_view> names, auto& state) {
        const auto name = std::ranges::find(names, value);
        if (name == names.end()) return false;
        state = std::remove_reference_t<decltype(state)>(name - names.begin());
        return true;
    };
    if (key == "blend") return choose({"None", "Alpha", "Add"}, material.blend);
    if (key == "cull") return choose({"None", "Back", "Front"}, material.cull);
    if (key == "depthTest") return choose({"false", "true"}, material.depthTest);
    if (key == "depthWrite") return choose({"false", "true"}, material.depthWrite);
    if (key == "queue") return ParseField(shapeOf<int>, value, &material.queue);
    // The first draw passes where bit 64 is clear and sets it; a second draw there finds it equal
    // and fails. The value is ignored.
    if (key == "once") {   // no pixel is drawn twice
        material.stencil = {.reference = 64,
                            .readMask = 64,
                            .writeMask = 64,
                            .pass = StencilOp::Replace,
                            .compare = Compare::NotEqual};
        return true;
    }
    return false;
}

const Shader* Shader::Find(const std::string& name) {
    static std::map<std::string, std::optional<Shader>, std::less<>> shaders;
    // The entry exists before the file is read, so a missing shader is remembered as empty and not
    // read again. It also ends circular references: the inner call gets what has been loaded so
    // far.
    const auto [entry, fresh] = shaders.try_emplace(name);
    std::optional<Shader>& shader = entry->second;
    if (!fresh) return shader ? &*shader : nullptr;
    const auto file = ReadFile(ProgramFile("shaders/" + name + ".glsl"));
    if (!file) return nullptr;
    shader.emplace().text = *file;
    std::string included;
    for (std::string_view text = *file; text.starts_with("//! ");) {
        const std::vector<std::string> words = SplitNonEmpty(TakeLine(text).substr(4), " ");
        if (words.size() == 2 && words[0] == "like") {
            // Takes only the text, not the other shader's settings or passes.
            if (const Shader* const other = Find(words[1])) shader->text = other->text;
        } else if (words.size() == 2 && words[0] == "with") {
            if (const Shader* const other = Find(words[1])) included += other->text;
        } else if (words.size() == 2 && words[0] == "pass") {
            const auto pass = make<Material>(words[1]);
            // Defaults come first so that the pass shader's own settings can override them.
            pass->depthTest = true;
            pass->queue = 0;
            if (const Shader* const other = Find(words[1]))
                for (const auto& [key, value] : other->state)
                    if (!ReadState(*pass, key, value))
                        EngineError("The shader '{0}' has no setting '{1}={2}'", words[1], key, value);
            shader->passes.push_back(pass);
        } else {
            for (const std::string& setting : words) {
                const auto equals = std::min(setting.find('='), setting.size() - 1);
                shader->state.emplace_back(setting.substr(0, equals), setting.substr(equals + 1));
            }
        }
    }
    // Goes in last because "like" replaces the whole text.
    shader->text.insert(0, included);
    return &*shader;
}

void Material::SetShader(const std::string& name) {
    if (shader_ == name) return;
    shader_ = name;
    known_ = nullptr;
}

const std::vector<Ref<Material>>& Material::Passes() const {
    static const std::vector<Ref<Material>> none;
    // The pointer stays valid because map entries don't move and none is erased.
    if (!known_) known_ = Shader::Find(shader_);
    return known_ ? known_->passes : none;
}

void Material::SetKeyword(std::string_view name, bool on) {
    // Keywords stay sorted, so the same set gives the same list in whatever order it was switched
    // on.
    const auto place = std::ranges::lower_bound(keywords_, name);
    const bool isSet = place != keywords_.end() && *place == name;
    if (on && !isSet) keywords_.insert(place, std::string(name));
    if (!on && isSet) keywords_.erase(place);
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

// The copy is a snapshot: later changes to the base don't reach it, and changes to it affect all
// its users.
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

// Materials that aren't in the list are ignored.
void Material::ReleaseStencil(const Ref<Material>& material) {
    auto& all = SharedMaterials();
    for (std::size_t i = 0; i < all.size(); ++i)
        if (all[i].material == material && --all[i].users == 0) {
            all.erase(all.begin() + std::ptrdiff_t(i));
            return;
        }
}
