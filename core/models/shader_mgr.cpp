/*
 * Translates between a set of ShaderFlag bits and a material. In one direction the flags are read
 * from the shader's name and the keywords that are on; in the other they select a shader name,
 * which passes through ShaderMgr's fallback, and SetupMaterial then sets keywords, blending and
 * queue. Both directions share the features table, so a feature added there is read and written
 * alike. Results of looking up names are kept in static maps for the rest of the run.
 */
#include "core/models/shader_mgr.h"
#include "base/game_logging.h"
#include <map>

std::string ShaderMgr::GetShader(const std::string& name) {
    if (Material::HasShader(name)) return name;
    GameLogging::Error("Missing shader {0}", name);
    // This name isn't checked itself, so the plain shader has to exist.
    return ShaderDefine::LEGACY_SHADERS_DIFFUSE;
}

void ShaderMgr::Precache() {
    using D = ShaderDefine;
    // The same nine names as in the table of GetShaderName(); a shader added there belongs here
    // too.
    for (const char* const name :
         {D::CHARACTER_CHAR, D::CHARACTER_CHAR_REFLECT, D::CHARACTER_CHAR_SHADOW, D::CHARACTER_CHAR_OUTER,
          D::CHARACTER_CHAR_OUTER_REFLECT, D::CHARACTER_CHAR_OUTER_SHADOW, D::CHARACTER_CHAR_STENCIL,
          D::CHARACTER_CHAR_STENCIL_REFLECT, D::CHARACTER_CHAR_STENCIL_SHADOW})
        Find(name);
}

namespace {
// Ties a flag to the part of a shader's name and to the keyword that stand for it. An empty
// keyword means that the choice of shader alone expresses the feature.
struct Feature {
    unsigned flag;
    std::string_view inName, keyword;
};

constexpr Feature features[] = {
    {ShaderFlag_Alpha, "_Alpha", "TRANSPARENT"}, {ShaderFlag_Desaturation, "_Desaturate", "DESATURATION"},
    {ShaderFlag_Shadow, "_Shadow", ""},          {ShaderFlag_Rim, "_Rim", "RIM_LIGHT"},
    {ShaderFlag_Fog, "_Fog", "FOG_OF_WAR"},      {ShaderFlag_TBA, "_TBA", "TEX_BASED_ANIM"}};

unsigned FlagOfName(const std::string& name) {
    const auto has = [&](std::string_view part) { return name.find(part) != std::string::npos; };
    if (!has("Char")) return 0;
    // "_Flowlight" is also the beginning of the two longer names, so it has to be tested last.
    unsigned flags = has("_FlowlightTS")        ? FlowLightTangentSpace
                     : has("_Flowlight_Simple") ? ShaderFlag_FlowLight
                     : has("_Flowlight")        ? FlowLightWorldSpace
                                                : 0;
    flags |= has("_Outter") ? ShaderFlag_OutterOutline : has("_Stencil") ? ShaderFlag_WriteStencil : 0;
    for (const Feature& feature : features)
        if (has(feature.inName)) flags |= feature.flag;
    return flags;
}
}   // namespace

// Only the part that comes from the name is cached. Keywords are read on each call, because two
// materials with the same shader can differ in them; they add flags and never remove those of the
// name.
unsigned ShaderHelper::GetShaderFlag(const Material& material) {
    static std::map<std::string, unsigned> dicShaderName;
    const auto [found, isNew] = dicShaderName.try_emplace(material.ShaderName());
    if (isNew) found->second = FlagOfName(material.ShaderName());
    unsigned flags = found->second;
    for (const Feature& feature : features)
        if (!feature.keyword.empty() && material.Keyword(feature.keyword)) flags |= feature.flag;
    if (material.Keyword("FLOW_LIGHT"))
        flags |= material.Keyword("FLOW_LIGHT_WS")   ? FlowLightWorldSpace
                 : material.Keyword("FLOW_LIGHT_TS") ? FlowLightTangentSpace
                                                     : ShaderFlag_FlowLight;
    return flags;
}

// Reflection wins over shadow, and outline over stencil. Outline with shadow gives row 1, column
// 1, "Character/Char_Outter_Shadow"; with the rim flag as well, the column becomes 0 and the
// result "Character/Char_Shadow".
const char* ShaderHelper::GetShaderName(unsigned flags) {
    using D = ShaderDefine;
    static constexpr const char* names[3][3] = {
        {D::CHARACTER_CHAR, D::CHARACTER_CHAR_OUTER, D::CHARACTER_CHAR_STENCIL},
        {D::CHARACTER_CHAR_SHADOW, D::CHARACTER_CHAR_OUTER_SHADOW, D::CHARACTER_CHAR_STENCIL_SHADOW},
        {D::CHARACTER_CHAR_REFLECT, D::CHARACTER_CHAR_OUTER_REFLECT, D::CHARACTER_CHAR_STENCIL_REFLECT}};
    const int family = flags & ShaderFlag_WaterReflect ? 2 : flags & ShaderFlag_Shadow ? 1 : 0;
    if (flags & ShaderFlag_OutterOutline) return names[family][flags & ShaderFlag_Rim ? 0 : 1];
    return names[family][flags & ShaderFlag_WriteStencil ? 2 : 0];
}

// Cuts off the ten characters of "Character/", with which all names in the table begin.
std::string ShaderHelper::GetFileName(unsigned flags) {
    return "Assets/Resources/Shaders/Character/" + std::string(GetShaderName(flags)).substr(10) + ".shader";
}

void ShaderHelper::GetShader(Material& material, unsigned flags) {
    // Holds the names after the fallback, so a missing shader is logged once for each set of flags
    // and not for each material.
    static std::map<unsigned, std::string> dicShaderFlag;
    const auto [found, isNew] = dicShaderFlag.try_emplace(flags);
    if (isNew) found->second = ShaderMgr::Find(GetShaderName(flags));
    material.SetShader(found->second);
    SetupMaterial(material, flags);
}

// A given shaderName replaces only the choice of shader; the flags still decide keywords and
// blending.
Ref<Material> ShaderHelper::GetMaterial(unsigned flags, const char* shaderName) {
    auto material = make<Material>(ShaderMgr::Find(shaderName ? shaderName : GetShaderName(flags)));
    SetupMaterial(*material, flags);
    return material;
}

// Sets each keyword on or off, so a material that had other flags before keeps none of their
// features.
void ShaderHelper::SetupMaterial(Material& material, unsigned flags) {
    const bool transparent = flags & ShaderFlag_Alpha, flowing = flags & ShaderFlag_FlowLight;
    for (const Feature& feature : features)
        if (!feature.keyword.empty() && feature.flag != ShaderFlag_Fog)
            material.SetKeyword(feature.keyword, flags & feature.flag);
    material.SetKeyword("FOG_OF_WAR", flags & ShaderFlag_Fog);
    material.SetKeyword("FLOW_LIGHT", flowing);
    material.SetKeyword("FLOW_LIGHT_WS", flowing && flags & ShaderFlag_FlowLightWS);
    material.SetKeyword("FLOW_LIGHT_TS", flowing && flags & ShaderFlag_FlowLightTS);
    material.SetKeyword("WATER_HEIGHT", flags & ShaderFlag_WaterHeight);
    material.blend = transparent ? Blend::Alpha : Blend::None;
    material.queue = transparent ? 3000 : 2000;
    material.depthTest = material.depthWrite = true;   // a transparent body doesn't show its own inside
}

std::string_view TheShader::GetFirstColorID(const Material& material) {
    // The tint wins if a material has both.
    for (const std::string_view id : {TintColorID, ColorID})
        if (material.Find(id)) return id;
    return {};
}
