#pragma once
#include "core/behavior/newbie_text.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"

inline constexpr PanelValue<int> gestureEffectId{"effect"};   // of NoviceSkillGestureDescPanel

namespace GameUI {
// Panels of the guide about aiming skills. Most only show their layout; NoviceSkillGestureDescPanel plays the
// effect that it is opened with.
class NoviceSkillGestureDescPanel final : public UIPanelBusinessBase {
    Ctl<UIFxImage> effect{this, "effect"};

    void OnShow() override {
        const int id = GetIntentValue(gestureEffectId);
        if (id == 0) return;
        effect->Play(id);
        effect->SetNativeSize();
    }
};

class NoviceViewSkillDescPanel final : public UIPanelBusinessBase {};

// Explains how to aim: with the buttons, or with a key and the mouse.
class NoviceSkillJoyStickDescPanel final : public UIPanelBusinessBase {
    Ctl<UIText> aimText{this, "Words"};
    Ctl<UIImage> stickImage{this, "Stick"};

    void OnShow() override {
        aimText->SetText(NewbieTextDataMgr::Instance().TextFor("AimSkill"));
        const bool usesKeyboard = NewbieTextDataMgr::UsesKeyboard();
        stickImage->SetActive(!usesKeyboard);
        aimText->OwnerRect().SetOffsets({usesKeyboard ? 20.f : 124.f, 12}, {-20, -12});
    }
};

class NoviceSkillJoyStickCancelPanel final : public UIPanelBusinessBase {};
}   // namespace GameUI
