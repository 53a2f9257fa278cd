#pragma once
#include "base/singleton.h"
#include "core/models/shader_flag.h"
#include "engine/render/renderer.h"

// Shaders that the program asks for by name.
struct ShaderDefine {
    static constexpr const char *CHARACTER_CHAR = "Character/Char",
                                *CHARACTER_CHAR_REFLECT = "Character/Char_Reflect",
                                *CHARACTER_CHAR_SHADOW = "Character/Char_Shadow",
                                *CHARACTER_CHAR_OUTER = "Character/Char_Outter",
                                *CHARACTER_CHAR_OUTER_REFLECT = "Character/Char_Outter_Reflect",
                                *CHARACTER_CHAR_OUTER_SHADOW = "Character/Char_Outter_Shadow",
                                *CHARACTER_CHAR_STENCIL = "Character/Char_Stencil",
                                *CHARACTER_CHAR_STENCIL_REFLECT = "Character/Char_Stencil_Reflect",
                                *CHARACTER_CHAR_STENCIL_SHADOW = "Character/Char_Stencil_Shadow",
                                *CHARACTER_ILLUSION = "Character/Illusion", *UI_GRAY_SCALE = "UI/GrayScale",
                                *UI_UIOPAQUE = "UI/UIOpaque", *CUSTOM_DEPTH_SHADER = "Custom/DepthShader",
                                *CUSTOM_ESM_BLUR_SHADER = "Custom/ESMBlurShader", *FOG_BLUR = "FogBlur",
                                *KORVAN_FX_GREY_OUT = "Korvan/FX/GreyOut",
                                *KORVAN_FX_GREY_OUT_SIMPLE = "Korvan/FX/GreyOutSimple",
                                *KORVAN_EFFECT_PARTICLES_ALPHA_BLENDED =
                                    "Korvan/Effect/Particles/Alpha Blended",
                                *KORVAN_UI_GRAY_SCALE = "Korvan/UI/GrayScale", *HIDDEN_BLUR = "Hidden/Blur",
                                *LEGACY_SHADERS_DIFFUSE = "Legacy Shaders/Diffuse";
};

// Knows which shaders there are.
class ShaderMgr : public TDataSingleton<ShaderMgr> {
public:
    // That name, or the plain one with a line in the log when there is no such shader.
    static std::string Find(const std::string& name) { return Instance().GetShader(name); }
    std::string GetShader(const std::string& name);
    void Precache();   // those of actors, so that a battle needn't wait for them
};

// An actor's look is a set of ShaderFlag bits. They choose one of the nine character shaders and switch its
// features.
struct ShaderHelper {
    static unsigned GetShaderFlag(const Material& material);   // by its shader's name and its keywords
    static const char* GetShaderName(unsigned flags);
    static std::string GetFileName(unsigned flags);
    static void GetShader(Material& material, unsigned flags);   // the material is drawn so from now on
    static Ref<Material> GetMaterial(unsigned flags, const char* shaderName = nullptr);
    static void SetupMaterial(Material& material, unsigned flags);
};

// Which of its values is a material's colour.
struct TheShader {
    static constexpr std::string_view TintColorID = "_TintColor", ColorID = "_Color", MainTexID = "_MainTex",
                                      MainTex_ST_ID = "_MainTex_ST";
    static std::string_view GetFirstColorID(const Material& material);   // empty: it has none
};

// Draws its object among the transparent things, at a place of its own.
class SetTransparentRenderQueue : public Component {
public:
    HAS_FIELDS;
    int CustomRenderQueue = 0;
    void WhenStarted() override;
};
// Makes its object transparent once that is asked for.
class TransparentSwitch : public Component {
public:
    HAS_FIELDS;
    bool Opaque = true;
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Weak<MeshRenderer> render_;
};
