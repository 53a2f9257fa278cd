#pragma once
#include "engine/render/texture.h"
#include <algorithm>
#include <variant>

enum class Compare : std::uint8_t {
    Never = 1,
    Less,
    Equal,
    LessEqual,
    Greater,
    NotEqual,
    GreaterEqual,
    Always
};

enum class StencilOp : std::uint8_t { Keep, Zero, Replace };
enum class Blend : std::uint8_t { None, Alpha, Add };
enum class Cull : std::uint8_t { None, Back, Front };

struct StencilState {
    std::uint8_t reference = 0, readMask = 255, writeMask = 255;
    StencilOp pass = StencilOp::Keep;
    Compare compare = Compare::Always;
    std::uint8_t colorMask = 15;   // red 8, green 4, blue 2, alpha 1
    bool operator==(const StencilState&) const = default;
};

// Values for shaders, by name. On its own, it replaces some of a material's values for a single object that
// is drawn.
class MaterialValues : public Object {
public:
    using Value = std::variant<float, Vector4, Color, Matrix4, Ref<Texture>>;

    void Set(std::string_view name, Value value);

    template <class T> T Get(std::string_view name, T otherwise = T{}) const {
        const Value* value = Find(name);
        const T* found = value ? std::get_if<T>(value) : nullptr;
        return found ? *found : otherwise;
    }

    const Value* Find(std::string_view name) const;
    void Clear() { values_.clear(); }

protected:
    std::vector<std::pair<std::string, Value>> values_;
};

class Material;

// A shader file in assets/shaders. Its first lines may contain settings:
//
//     //! like Character/Char           uses that shader, with other passes
//     //! with Character/Moved          inserts that file before this one
//     //! pass Character/Outline        draws once more, with that shader
//     //! cull=Front blend=Alpha queue=10  settings as such a pass; `queue` is added to the first one's
struct Shader {
    std::string text;
    std::vector<Ref<Material>> passes;
    std::vector<std::pair<std::string, std::string>> state;
    static const Shader* Find(const std::string& name);   // null if there is no such file
};

// How something is drawn: a shader, named like its file in assets/shaders, and the values that it needs.
class Material : public MaterialValues {
public:
    explicit Material(std::string shader) : shader_(std::move(shader)) {}
    Ref<Material> Copy() const;

    const std::string& ShaderName() const { return shader_; }
    void SetShader(const std::string& name);
    const std::vector<Ref<Material>>& Passes() const;   // further passes, after the first
    // Sets what the shader's file tests by #ifdef.
    void SetKeyword(std::string_view name, bool on);

    bool Keyword(std::string_view name) const {
        return std::ranges::find(keywords_, name) != keywords_.end();
    }

    const std::vector<std::string>& Keywords() const { return keywords_; }   // sorted

    Blend blend = Blend::Alpha;
    Cull cull = Cull::None;
    bool depthTest = false, depthWrite = false;
    int queue = 3000;   // lower ones are drawn first
    StencilState stencil;

    static bool HasShader(const std::string& shader) { return Shader::Find(shader); }
    static const Ref<Material>& DefaultUI();
    static const Ref<Material>& DefaultUISplitAlpha();   // a separate texture holds the transparency
    // Values for all shaders, unless the material has its own.
    static Material& Globals();

    // Copies of a material that differ only in their stencil state. They are shared, since masks need the
    // same ones again and again. Release each one you take.
    static Ref<Material> WithStencil(const Ref<Material>& base, const StencilState& state);
    static void ReleaseStencil(const Ref<Material>& material);

private:
    std::string shader_;
    std::vector<std::string> keywords_;
    mutable const Shader* known_ = nullptr;
};
