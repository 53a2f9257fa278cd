/*
 * Registers a set of UI, animation and effect components through a single call to
 * RegisterComponents. The classes are passed as template arguments, not as objects or strings, so
 * the headers above have to declare them. The using directive lets the list name classes of GameUI
 * without a prefix.
 */
#include "core/unused/unused_module.h"
#include "core/unused/art_events.h"
#include "core/unused/authoring.h"
#include "core/unused/control_scripts.h"
#include "core/unused/material_scripts.h"
#include "core/unused/object_scripts.h"
#include "core/unused/roll_text.h"
#include "core/unused/sprite_groups.h"
#include "core/unused/ua_group_controller.h"
#include "core/unused/ui_3d_circle_view.h"
#include "core/unused/ui_auto_layout_children.h"
#include "core/unused/ui_character_content.h"
#include "core/unused/ui_dialog.h"
#include "core/unused/ui_fx_variety_animator.h"
#include "core/unused/ui_gesture_animation.h"
#include "core/unused/ui_grid_varieties.h"
#include "core/unused/ui_movie.h"
#include "core/unused/ui_popup.h"
#include "core/unused/ui_ratio_sizes.h"
#include "core/unused/ui_text_helper.h"
#include "engine/template.h"

using namespace GameUI;

void RegisterUnusedCore() {
    // The compiler checks the list, so a class that is renamed or removed breaks the build here
    // instead of going unnoticed until run time. A new component needs both its header above and
    // its name in this list; the header alone registers nothing here.
    RegisterComponents<
        ArtEventHelper, PackTagSelection, PathFlag, ColorAnimationController, UVAnimation,
        UVAnimationController, ColorPlusUVAnimation, UVAnimationAdvance, RotateAnimation, RotateUV,
        IgnoreRotation, AttachBone, IcedBoneConfig, BodyRotate, SetTransparentRenderQueue, TransparentSwitch,
        SceneFXUI, RandomInCircle, Delay, UAGroupController, SpriteAndPanel, SpriteGroup, TextureGroup,
        UIDialog, UI3DCircleView, UI3DCircleViewItem, UICharacterContent, RollText, UIMovie, ApplyTexture,
        UISound, UIAlphaAnimationController, UIAutoLayoutChildren, UITextHelper, UITest, UIPopup,
        UIOffsetGridLayout, UIDynamicLayout, UIAutoRatioSize, UIEqualRatioSize, UIGestureAnimation,
        UIParticleMask, UIParticleScale, UIFxVarietyAnimator, UIFxVarietyAnimator_Const,
        UIFxVarietySetMaterialValue, UIFxVarietySetChristmasLamp, UIFxVarietySpringFestivalFuse>();
}
