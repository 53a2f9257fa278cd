#pragma once
#include "core/ui/forms/ui_radio.h"
#include "lobby/profile/nameplate/nameplate_page.h"

// The card in another player's profile.
class LobbyObserveOtherNamePlatePanel final : public NamePlatePage {
    void OnShow() override;
};

// Shows the player's number, to share it, and a code to bind the account elsewhere.
class LobbySettingUserInfoCopy final : public GameUI::UIPanelBusinessBase {
    using This = LobbySettingUserInfoCopy;
    GameUI::Ctl<GameUI::UIText> ContentText{this, "ContentText"};
    GameUI::Ctl<GameUI::UIButton> CopyButton{this, "CopyButton", GameUI::click<&This::OnCopy>},
        GetBindingCodeButton{this, "GetBindingCodeButton", GameUI::click<&This::OnBindingCode>},
        CloseButton{this, "CloseButton", GameUI::click<&This::CloseUI>};
    void OnShow() override;
    void OnCopy();
    void OnBindingCode();
};

class LobbyChangeSexPanel final : public GameUI::UIPanelBusinessBase {
    using This = LobbyChangeSexPanel;
    GameUI::Ctl<GameUI::UIRadioGroup> Options{this, "Options", GameUI::keys("Boy", "Gril")};
    GameUI::Ctl<GameUI::UIButton> OkButton{this, "OkButton", GameUI::click<&This::OnOk>},
        CancelButton{this, "CancelButton", GameUI::click<&This::CloseUI>},
        CloseButton{this, "CloseButton", GameUI::click<&This::CloseUI>};
    void OnShow() override;
    void OnOk();
};

class LobbyChangePlayerLookPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIButton> close{this, "btnClose",
                                        GameUI::click<&LobbyChangePlayerLookPanel::CloseUI>};
};

// Shows what the player's new level unlocks, including lower levels that haven't been announced yet.
class LobbyUserUpgradePanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyUserUpgradePanel;
    using UIText = GameUI::UIText;

public:
    struct TalentRow final : GameUI::UIListItemBusiness {
        explicit TalentRow(This& panel) : panel(panel) {}
        This& panel;
        Ctl<GameUI::UIImage> SummonersSkillImage{this, "SummonersSkillImage"};
        Ctl<UIText> SummonersSkillName{this, "SummonersSkillName"}, DesText{this, "DesText"};
        void OnRefresh() override;
    };

private:
    Ctl<UIText> LevelText{this, "LevelText"}, LevelUpgradeText{this, "LevelUpgradeText"},
        RuneOpenNumberText{this, "RuneOpenNumberText"},
        RuneUpgradeOpenNumberText{this, "RuneUpgradeOpenNumberText"};
    Ctl<GameUI::UIComponent> Runes{this, "Runes"};
    Ctl<GameUI::UIList> RewardPanel{this, "RewardPanel", GameUI::rows<TalentRow>};
    Ctl<GameUI::UIButton> CloseUIBtn{this, "CloseUIBtn", GameUI::click<&This::Leave>},
        BackBtn{this, "BackBtn", GameUI::click<&This::Leave>},
        NoviceGiftBtn{this, "NoviceGiftBtn", GameUI::click<&This::OnGift>};
    void OnShow() override;
    void Leave();
    void OnGift();

    std::vector<const SummonUpgradeData*> talents_;   // newly unlocked
};
