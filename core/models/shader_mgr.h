#pragma once
#include "base/singleton.h"
#include "core/models/shader_flag.h"
#include "engine/render/material.h"

// Names of the shaders that the program uses.
struct ShaderDefine {
    static constexpr const char* CHARACTER_CHAR = "Character/Char";
    static constexpr const char* CHARACTER_CHAR_REFLECT = "Character/Char_Reflect";
    static constexpr const char* CHARACTER_CHAR_SHADOW = "Character/Char_Shadow";
    static constexpr const char* CHARACTER_CHAR_OUTER = "Character/Char_Outter";
    static constexpr const char* CHARACTER_CHAR_OUTER_REFLECT = "Character/Char_Outter_Reflect";
    static constexpr const char* CHARACTER_CHAR_OUTER_SHADOW = "Character/Char_Outter_Shadow";
    static constexpr const char* CHARACTER_CHAR_STENCIL = "Character/Char_Stencil";
    static constexpr const char* CHARACTER_CHAR_STENCIL_REFLECT = "Character/Char_Stencil_Reflect";
    static constexpr const char* CHARACTER_CHAR_STENCIL_SHADOW = "Character/Char_Stencil_Shadow";
    static constexpr const char* CHARACTER_ILLUSION = "Character/Illusion";
    static constexpr const char* UI_GRAY_SCALE = "UI/GrayScale";
    static constexpr const char* UI_UIOPAQUE = "UI/UIOpaque";
    static constexpr const char* CUSTOM_DEPTH_SHADER = "Custom/DepthShader";
    static constexpr const char* CUSTOM_ESM_BLUR_SHADER = "Custom/ESMBlurShader";
    static constexpr const char* FOG_BLUR = "FogBlur";
    static constexpr const char* KORVAN_FX_GREY_OUT = "Korvan/FX/GreyOut";
    static constexpr const char* KORVAN_FX_GREY_OUT_SIMPLE = "Korvan/FX/GreyOutSimple";
    static constexpr const char* KORVAN_EFFECT_PARTICLES_ALPHA_BLENDED =
        "Korvan/Effect/Particles/Alpha Blended";
    static constexpr const char* KORVAN_UI_GRAY_SCALE = "Korvan/UI/GrayScale";
    static constexpr const char* HIDDEN_BLUR = "Hidden/Blur";
    static constexpr const char* LEGACY_SHADERS_DIFFUSE = "Legacy Shaders/Diffuse";
};

// Knows which shaders exist.
class ShaderMgr : public TDataSingleton<ShaderMgr> {
public:
    // Returns that name, or the plain shader's if there is no such shader, which is logged.
    static std::string Find(const std::string& name) { return Instance().GetShader(name); }
    std::string GetShader(const std::string& name);
    void Precache();   // loads the shaders of actors, so that a battle doesn't have to wait for them
};

// An actor's look is a set of ShaderFlag bits. They select one of the nine character shaders and turn on its
// features.
struct ShaderHelper {
    static unsigned GetShaderFlag(const Material& material);   // from its shader's name and keywords
    static const char* GetShaderName(unsigned flags);
    static std::string GetFileName(unsigned flags);
    static void GetShader(Material& material, unsigned flags);   // applies the shader to the material
    static Ref<Material> GetMaterial(unsigned flags, const char* shaderName = nullptr);
    static void SetupMaterial(Material& material, unsigned flags);
};

// Finds the value that holds a material's color.
struct TheShader {
    static constexpr std::string_view TintColorID = "_TintColor", ColorID = "_Color", MainTexID = "_MainTex",
                                      MainTex_ST_ID = "_MainTex_ST";
    static std::string_view GetFirstColorID(const Material& material);   // empty if it has none
};
