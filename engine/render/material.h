#pragma once
#include "engine/render/texture.h"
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

// How something is drawn: a shader by the name of its file in assets/shaders, and the values it asks for.
class Material : public Object {
public:
    using Value = std::variant<float, Vector4, Color, Matrix4, Ref<Texture>>;

    explicit Material(std::string shader) : shader(std::move(shader)) {}
    Ref<Material> Copy() const;

    const std::string shader;
    Blend blend = Blend::Alpha;
    Cull cull = Cull::None;
    bool depthTest = false, depthWrite = false;
    int queue = 3000;   // lower ones are drawn first
    StencilState stencil;

    void Set(std::string_view name, Value value);
    template <class T> T Get(std::string_view name, T otherwise = T{}) const {
        const Value* value = Find(name);
        const T* found = value ? std::get_if<T>(value) : nullptr;
        return found ? *found : otherwise;
    }
    const Value* Find(std::string_view name) const;

    static bool HasShader(const std::string& shader);
    static const Ref<Material>& DefaultUI();
    static const Ref<Material>& DefaultUISplitAlpha();   // the transparency lies in a texture of its own
    // Its values hold for every shader that asks for them and whose material has none of its own.
    static Material& Globals();

    // Copies of a material that differ in their stencil state only, one for each state: masks ask for the
    // same ones over and over. Each taken one is given back.
    static Ref<Material> WithStencil(const Ref<Material>& base, const StencilState& state);
    static void ReleaseStencil(const Ref<Material>& material);

private:
    std::vector<std::pair<std::string, Value>> values_;
};
