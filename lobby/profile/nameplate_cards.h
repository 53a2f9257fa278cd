#pragma once
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "core/ui/ui_button.h"
#include "lobby/profile/name_bar.h"
#include "lobby/profile/nameplate_info.h"
#include "lobby/profile/play_voice.h"

namespace GameUI {
// A player's card. Screens create one, add it to themselves, set the player, and listen to its buttons.
class UINamePlateBase : public UIContainer, public ControlOwner {
public:
    // Called with the index of the picture or label that was tapped.
    std::function<void(int index)> MiddleCallback, InterestCallback;
    void InteractableScroll(bool interactable);   // lets a finger scroll the two rows; off at first

    Ctl<UIText> battleTeamText{this, "BattleTeamText", optional};

protected:
    UINamePlateBase() = default;
    void OnInit() override;
    void OnShow() override;
    void ShowBase(const NameplateBaseInfo& info);
    bool IsPlayer() const;   // it shows the local player

    Ctl<UIImage> namePlateFrame{this, "NamePlateFrame"}, headIcon{this, "HeadIcon"},
        headFrame{this, "HeadFrame"};

private:
    class MiddleListUIListItemBusiness;
    class InterestListUIListItemBusiness;
    void ShowDecorations();
    void OnHead();

    NameplateBaseInfo baseInfo_;
    Ctl<UIButton> headButton{this, "HeadButton", click<&UINamePlateBase::OnHead>};
    Ctl<UINameBar> nameBar{this, "NameBar"};
    Ctl<UIScroll> middleScroll{this, "MiddleScroll"}, interestScroll{this, "InterestScroll"};
    Ctl<UIList> middleList{this, "MiddleList"}, interestList{this, "InterestList"};
    Ctl<UIText> signatureText{this, "SignatureText"};
    CtlRow<UIImage> decorateImages{this, "DecorateImage{0}", 4, 1};
};

// The card in a profile. Buttons for the player's own use are hidden until the screen shows them.
class UINamePlate final : public UINamePlateBase {
public:
    static constexpr const char* UIPath = "UINamePlate";
    static Ref<UINamePlate> Create();   // null if there is no template, which is logged
    void SetInfo(const NameplateInfo& info);
    int Score() const;

    void SetWeekPoint(int points) { weekPointText->SetText(std::to_string(points)); }
    void SetMonthPoint(int points) { monthPointText->SetText(std::to_string(points)); }
    void SetLevelActive(bool active) { levelBar->SetActive(active); }
    void PunishDataActive(bool active, const std::string& text);
    void ActiveRootActive(bool active);   // with its two buttons
    void ChangeDataRootActive(bool active);

    void SetBattleTeam(const std::string& name) {
        if (battleTeamText) battleTeamText->SetText(name);
    }

    Ctl<UIButton> scoreButton{this, "ScoreButton"}, penButton{this, "PenButton"},
        guildButton{this, "GuildBtn"}, changeSexButton{this, "ChangeSexBtn"},
        changeNameButton{this, "ChangeNameBtn"}, monthActiveButton{this, "MonthActiveBtn"},
        weekActiveButton{this, "WeekActiveBtn"}, inviteButton{this, "BtnInvite"};
    UAComponent* uAAnimation() const { return GetTool<UAComponent>(); }   // null if it has none
    Ctl<UIFxImage> npUpgradeEffect{this, "NpUpgradeFxImage", optional};   // plays for each new tier

private:
    void OnShow() override;
    Ctl<UIImage> scoreImage{this, "ScoreImage"}, scoreFrame{this, "ScoreFrame"};
    Ctl<UIText> scoreText{this, "ScoreText"}, monthPointText{this, "MonthPointText"},
        weekPointText{this, "WeekPointText"}, levelText{this, "LevelText"},
        punishDataMessageText{this, "PunishDataMsg"};
    Ctl<UIComponent> levelBar{this, "LevelBar"}, punishDataRoot{this, "PunishDataRoot"},
        activeRoot{this, "ActiveRoot"}, changeDataRoot{this, "ChangeDataRoot"};
};

// The card of a possible mate.
class UINamePlateMate : public UINamePlateBase {
public:
    Ctl<UIButton> photoButton{this, "PhotoButton"}, focusButton{this, "FocusBtn"};

protected:
    bool ShowMate(const NamePlateMateInfo& info);   // true for voice actors

private:
    Ctl<UIPlayVoice> playVoice{this, "PlayVoice"};
    Ctl<UIImage> focusSelectedImage{this, "FocusSelectedImg"};
    Ctl<UIText> vaFansNumText{this, "VaFansNumText"};
};

class UINamePlateInvite final : public UINamePlateMate {   // invites the player into a team
public:
    static constexpr const char* UIPath = "UINamePlateInvite";
    static Ref<UINamePlateInvite> Create();
    void SetInfo(const NamePlateInviteInfo& info) { photoButton->SetActive(ShowMate(info)); }
};

class UINamePlateRefloat final : public UINamePlateMate {   // a mate who was caught, or the player
public:
    static constexpr const char* UIPath = "UINamePlateRefloat";
    static Ref<UINamePlateRefloat> Create();
    void SetInfo(const NamePlateRefloatInfo& info) { ShowMate(info); }
    void SetGray(bool gray);   // the portrait
    void SetReadymarkActive(bool active) { readymark->SetActive(active); }

    // Shows the mate's words for three seconds, or until they are hidden.
    void ShowBubble(const std::string& text, bool stay);
    void HideBubble();
    bool BubblePlaying() const { return bool(bubbleTimer_); }   // it will close by itself
    void PlayFx();

    Ctl<UIButton> appraiseButton{this, "AppraiseBtn"};

private:
    void OnShow() override;
    void OnDispose() override;
    void StopBubbleTimer();
    void OnBubbleTime();
    void OnFxTime() { inDetachRoomEffect->SetActive(false); }
    Ctl<UIImage> readymark{this, "Readymark"}, bubbleTip{this, "BubbleTip"};
    Ctl<UIText> bubbleText{this, "BubbleText"};
    Ctl<UIFxImage> inDetachRoomEffect{this, "FxInDatachRoom"};
    Ref<ITimer> bubbleTimer_;
};
}   // namespace GameUI
