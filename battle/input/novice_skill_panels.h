#pragma once
#include "core/behavior/newbie_text.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"

// What guides show of aiming skills. The first plays the effect that it is opened with; the layouts of the
// others say it all.
class NoviceSkillGestureDescPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIFxImage> effect{this, "effect"};
    void OnShow() override {
        const int id = GetIntentValue<int>("effect");
        if (id == 0) return;
        effect->Play(id, false);
        effect->SetNativeSize();
    }
};
// What the hero's last skill is for.
class NoviceRSkillDesPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIText> m_descText{this, "ContentText"};
    void OnShow() override { m_descText->SetText(NewbieTextDataMgr::Instance().Say("2018.2")); }
};
class NoviceViewSkillDescPanel final : public GameUI::UIPanelBusinessBase {};
// How they are aimed: from their buttons, or by a key and the mouse.
class NoviceSkillJoyStickDescPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIText> words{this, "Words"};
    GameUI::Ctl<GameUI::UIImage> stick{this, "Stick"};
    void OnShow() override {
        words->SetText(NewbieTextDataMgr::Instance().Say("AimSkill"));
        stick->SetActive(!NewbieTextDataMgr::ByKeys());
    }
};
class NoviceSkillJoyStickCancelPanel final : public GameUI::UIPanelBusinessBase {};
