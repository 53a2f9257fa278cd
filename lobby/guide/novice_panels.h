#pragma once
#include "core/assets/assets_define.h"
#include "core/behavior/events.h"
#include "core/behavior/novice_args.h"
#include "core/panels/panel.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/graphics/ui_raw_image.h"

inline constexpr PanelValue<bool> hidesEffect{"HideEffect"};   // of NoviceBattleJoyStickDescPanel
inline constexpr PanelValue<int> rewardedMedalId{"Id"};        // of NoviceRewardHonour

// Screens that guides open and close, except the one that shows where to touch.
namespace GameUI {
// A character speaks to the player.
class NoviceTalkPanel final : public UIPanelBusinessBase {
    Ctl<UIComponent> mask{this, "Mask"}, next{this, "Continue"}, guideInLobby{this, "HeadImg1"},
        guideInBattle{this, "HeadImg2"};
    Ctl<UIText> contentText{this, "ContentText"};
    Ctl<UIButton> nextButton{this, "NextBtn"};   // the guide listens to it

    void OnInit(UIPanel&) override;
    void OnDeinit() override { whileInitialized_.Clear(); }
    void OnShow() override;
    void OnTalk(const NoviceTalkArgs& talk);
    Subscriptions whileInitialized_;
};

// Base of panels that lie above a battle and make room for windows that the player opens there.
class NoviceBattlePanel : public UIPanelBusinessBase {
public:
    static bool IsCovering(const IUIUtil& panels);
    static bool IsHidden(const IUIUtil& panels);   // covered, or an announcement takes the place
    static bool
    IsDeathPanelShown(const IUIUtil& panels);   // the death panel takes the place beside the skills

protected:
    bool IsCovering() const { return IsCovering(Core()->UI()); }
    void Reveal(UIComponent& card) const { card.SetActive(!IsHidden(Core()->UI())); }
};

// A line at the upper or lower edge of the screen.
class NoviceNoticePanel final : public NoviceBattlePanel {
    Ctl<UIText> contentText{this, "ContentText"};
    Ctl<UIComponent> mask{this, "Mask"}, bubble{this, "NoticeBack"};

    void OnShow() override { Listen<&NoviceNoticePanel::OnNotice>(NoviceEvent::NOVICE_NOTICE_INFO); }
    void OnUpdate() override;
    void OnNotice(const NoviceNoticeInfoArges& notice);
    bool isAmongAnnouncements_ = false;   // at the top of a battle
};

// Explains something with a picture and a few words. The panel's name decides what: see OnShow().
class NoviceTextPanel final : public NoviceBattlePanel {
    Ctl<UIComponent> back{this, "Back"};
    Ctl<UIText> contentText{this, "ContentText"};
    Ctl<UIImage> picture{this, "Picture"};
    void OnShow() override;
    void OnUpdate() override { Reveal(*back); }
};

class NoviceBuildingDescPanel final : public NoviceBattlePanel {
    Ctl<UIComponent> back{this, "Back"};
    Ctl<UIText> tipsText{this, "txtTips"};

    void OnShow() override { Listen<&NoviceBuildingDescPanel::OnText>(NoviceEvent::NOVICE_BUILDING_DESTEXT); }

    void OnUpdate() override { Reveal(*back); }
    void OnText(const std::string& text);
};

// Shows the player's progress in a lesson, and the current task.
class NoviceProgressPanel final : public NoviceBattlePanel {
    Ctl<UIComponent> back{this, "Back"};
    Ctl<UIText> titleText{this, "txtTitle"}, contentText{this, "txtContent"};
    void OnShow() override { Listen<&NoviceProgressPanel::OnProgress>(NoviceEvent::Novice_Progress_Info); }
    void OnUpdate() override { Reveal(*back); }
    void OnProgress(const NoviceProgressInfoArges& progress);
    int curStep_ = 0, maxStep_ = 0;
};

// Leaves a lesson: available while the guide allows it, and to players who have finished the guide.
class NoviceExitBattlePanel final : public NoviceBattlePanel {
    Ctl<UITransformers> transformers{this, "uiTransformers"};
    Ctl<UIButton> exitButton{this, "btnExit", click<&NoviceExitBattlePanel::OnExit>};
    void OnShow() override;
    void OnUpdate() override;
    void OnExitable(const std::string& value);
    void OnExit();
    void OnConfirmed(bool yes);
    bool canExit_ = false;
};

// Asks whether the player knows this kind of game.
class NoviceAbilityPanel final : public UIPanelBusinessBase {
    Ctl<UIText> questionText{this, "Desc"};
    Ctl<UIRadioGroup> abilities{this, "Toggles", keys("newplayer", "master"),
                                click<&NoviceAbilityPanel::OnChosen>};
    Ctl<UIButton> confirmButton{this, "ConfirmBtn", click<&NoviceAbilityPanel::OnConfirm>};
    void OnShow() override;
    void OnChosen(UIRadio& radio);
    void OnConfirm();
    int ability_ = 0;   // 1: yes
};

// Explains how to control the hero.
class NoviceBattleJoyStickDescPanel final : public UIPanelBusinessBase {
    Ctl<UIFxImage> effect{this, "effect"};
    void OnShow() override { effect->SetActive(!GetIntentValue(hidesEffect)); }
};

class NoviceBattleOperateDescPanel final : public UIPanelBusinessBase {
    Ctl<UIImage> phone{this, "imgPhone"};
    void OnShow() override { phone->SetSprite(std::string(AssetsDefine::Image::guide020)); }
};

// Rewards along the way.
class NoviceRewardHeroPanel final : public UIPanelBusinessBase {
    Ctl<UIRawImage> hero{this, "HeroPicture"};
    void OnStart() override { hero->SetTexture(std::string(AssetsDefine::Image::Hero022_Pic)); }
    void OnShow() override;
};

class NoviceRewardPetPanel final : public UIPanelBusinessBase {
    void OnShow() override;
};

class NoviceRewardHonour final : public UIPanelBusinessBase {
    Ctl<UIButton> okButton{this, "OKImage", click<&NoviceRewardHonour::CloseUI>},
        shareButton{this, "ShareBtn"};
    Ctl<UIImage> arrow{this, "jiantou"}, layer{this, "LeftLayerImageTwo"}, medal{this, "MedalImg"};
    Ctl<UIText> nameText{this, "MedalName"}, descriptionText{this, "DesText"};
    void OnShow() override;
};
}   // namespace GameUI
