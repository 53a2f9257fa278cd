/*
 * Declares the card of an observed player and three panels of the player's own: number, sex and
 * new level. They bind their controls by name and their buttons to member functions, and fill
 * themselves in OnShow. The sex and level panels also keep a little state between calls, while the
 * number is read again whenever it is needed.
 */
#pragma once
#include "core/ui/forms/ui_radio.h"
#include "lobby/players/player_look.h"
#include "lobby/profile/nameplate/nameplate_page.h"

namespace GameUI {
// The card in another player's profile.
class LobbyObserveOtherNamePlatePanel final : public NamePlatePage {
    void OnShow() override;
};

// Shows the player's number, to share it, and a code to bind the account elsewhere.
class LobbySettingUserInfoCopy final : public UIPanelBusinessBase {
    using This = LobbySettingUserInfoCopy;
    Ctl<UIText> contentText{this, "ContentText"};
    Ctl<UIButton> copyButton{this, "CopyButton", click<&This::OnCopy>},
        getBindingCodeButton{this, "GetBindingCodeButton", click<&This::OnBindingCode>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    void OnShow() override;
    void OnCopy();
    void OnBindingCode();
};

// Asks the lobby for another sex. OK doesn't close the panel after sending; the changed nameplate
// does.
class LobbyChangeSexPanel final : public UIPanelBusinessBase {
    using This = LobbyChangeSexPanel;
    Ctl<UIRadioGroup> options{this, "Options", keys("Boy", "Gril")};
    Ctl<UIButton> okButton{this, "OkButton", click<&This::OnOk>},
        cancelButton{this, "CancelButton", click<&This::CloseUI>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    void OnShow() override;
    void OnNameplate();
    void OnOk();
    // The sex when the panel opened, which OnNameplate compares with the current one to tell this
    // change from others.
    SexType previousSex_{};
};

// Shows what the player's new level unlocks, including lower levels that haven't been announced yet.
class LobbyUserUpgradePanel final : public UIPanelBusinessBase {
    using This = LobbyUserUpgradePanel;

public:
    // Being nested, a row may read the panel's private talents_, from which it takes its entry.
    struct TalentRow final : PanelRow<This> {
        using PanelRow::PanelRow;
        Ctl<UIImage> summonersSkillImage{this, "SummonersSkillImage"};
        Ctl<UIText> summonersSkillNameText{this, "SummonersSkillName"}, descText{this, "DesText"};
        void OnRefresh() override;
    };

private:
    Ctl<UIText> levelText{this, "LevelText"}, levelUpgradeText{this, "LevelUpgradeText"},
        runeOpenNumberText{this, "RuneOpenNumberText"},
        runeUpgradeOpenNumberText{this, "RuneUpgradeOpenNumberText"};
    Ctl<UIComponent> runes{this, "Runes"};
    Ctl<UIList> rewardList{this, "RewardPanel", rows<TalentRow>};
    // OnShow offers either the first button alone or the other two together, depending on the
    // gift.
    Ctl<UIButton> closeUiButton{this, "CloseUIBtn", click<&This::Leave>},
        backButton{this, "BackBtn", click<&This::Leave>},
        noviceGiftButton{this, "NoviceGiftBtn", click<&This::OnGift>};
    void OnShow() override;
    void Leave();
    void OnGift();

    // Points into the table of SummonUpgradeDataMgr without owning the entries, so they must stay
    // in place while the list is shown. OnShow builds it anew.
    std::vector<const SummonUpgradeData*> talents_;   // newly unlocked
};
}   // namespace GameUI
