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

// What shaders ask for, by name. By itself: what of a material is another one for a single thing that is
// drawn.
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

// A file in assets/shaders. Its first lines may say more about it:
//
//     //! like Character/Char           it is that one, with other passes
//     //! with Character/Moved          what stands there stands before it
//     //! pass Character/Outline        and is drawn once more, with that shader
//     //! cull=Front blend=Alpha queue=10  how it draws as such a pass; the queue counts from that of the
//     first
struct Shader {
    std::string text;
    std::vector<Ref<Material>> passes;
    std::vector<std::pair<std::string, std::string>> state;
    static const Shader* Find(const std::string& name);   // null: there is no such file
};

// How something is drawn: a shader by the name of its file in assets/shaders, and the values it asks for.
class Material : public MaterialValues {
public:
    explicit Material(std::string shader) : shader_(std::move(shader)) {}
    Ref<Material> Copy() const;

    const std::string& ShaderName() const { return shader_; }
    void SetShader(const std::string& name);
    const std::vector<Ref<Material>>& Passes() const;   // that follow the first
    // What the shader's file asks for by #ifdef.
    void SetKeyword(std::string_view name, bool on);
    bool Keyword(std::string_view name) const {
        return std::ranges::find(keywords_, name) != keywords_.end();
    }
    const std::vector<std::string>& Keywords() const { return keywords_; }   // in order

    Blend blend = Blend::Alpha;
    Cull cull = Cull::None;
    bool depthTest = false, depthWrite = false;
    int queue = 3000;   // lower ones are drawn first
    StencilState stencil;

    static bool HasShader(const std::string& shader) { return Shader::Find(shader); }
    static const Ref<Material>& DefaultUI();
    static const Ref<Material>& DefaultUISplitAlpha();   // the transparency lies in a texture of its own
    // Its values hold for every shader that asks for them and whose material has none of its own.
    static Material& Globals();

    // Copies of a material that differ in their stencil state only, one for each state: masks ask for the
    // same ones over and over. Each taken one is given back.
    static Ref<Material> WithStencil(const Ref<Material>& base, const StencilState& state);
    static void ReleaseStencil(const Ref<Material>& material);

private:
    std::string shader_;
    std::vector<std::string> keywords_;
    mutable const Shader* known_ = nullptr;
};
