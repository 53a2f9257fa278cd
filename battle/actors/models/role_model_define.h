/*
 * Holds compile-time constants for the actor shaders. The model code passes the names to a
 * material's getters and setters, so one spelling serves each place that uses a parameter.
 */
#pragma once
#include "base/vector.h"
#include <string_view>

// Names of the actor shaders' parameters, and the colors for them.
struct RoleModelDefine {
    // Parameters are found by their exact text, so spellings such as "_OutlineOutter" and the
    // lower-case "_frame" have to match the shader. The constant's name can differ from its text:
    // matID_RoleHeight holds "_Height".
    static constexpr std::string_view matID_MainTex = "_MainTex", matID_Alpha = "_Alpha",
                                      matID_OutlineOuter = "_OutlineOutter",
                                      matID_OutlineColorOuter = "_OutlineColorOutter",
                                      matID_RolePos = "_RolePos",
                                      matID_InvPlanarShadowRange = "_InvPlanarShadowRange",
                                      matID_LightDir = "_LightDir", matID_FlowAlpha = "_FlowAlpha",
                                      matID_FlowSpeed = "_FlowSpeed", matID_FlowTex = "_FlowTex",
                                      matID_AnimTex = "_AnimTex", matID_NormalTex = "_NormalTex",
                                      matID_Frame = "_frame", matID_Scale = "_scale",
                                      matID_TintColor = "_TintColor", matID_RimColor = "_RimColor",
                                      matID_RimWidth = "_RimWidth", matID_RimIntensity = "_RimIntensity",
                                      matID_WaterHeight = "_WaterHeight", matID_WaterColor = "_WaterColor",
                                      matID_RoleHeight = "_Height";
    // Colors of the flash after a hit, frame by frame.
    static constexpr Color FIRST_FRAME_COLOR{0.7f, 0.7f, 0.7f, 1}, SECOND_FRAME_COLOR{0.85f, 0.85f, 0.85f, 1},
        THIRD_FRAME_COLOR{0.8f, 0.4f, 0.4f, 1}, FORTH_FRAME_COLOR{0.8f, 0, 0, 1};
    static constexpr Color m_clrOutlineEnemy{1, 0, 0, 1}, m_clrOutlineAlly{0, 1, 0.8f, 1};
    // An offset along y, the axis that GetBirthPosition uses for height: added to a point at y = 1
    // it gives 0.98.
    static constexpr Vector3 RolePosAdjust{0, -0.02f, 0};
};
