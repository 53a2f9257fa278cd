#pragma once
#include "base/event_arg.h"
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/profile/nameplate_cards.h"
#include "lobby/profile/observe_user_info.h"

enum class GoodsType : int;

namespace GameUI {
// What screens add to a player's card, besides the player's own choices.
struct CardLines {
    static bool ShowOther(UINamePlate& card, const std::string& uid);   // false for unknown players
    static void ShowPunishment(UINamePlate& card, const std::optional<PunishData>& punishment);
    static void ShowTeam(UINamePlate& card, const SimpleTeamData& team);
};

// A profile's page with the player's card, and the content of the selected tab beside it.
class NamePlatePage : public UIPanelBusinessBase {
protected:
    Ctl<UITab> tab{this, "Tab"};
    Ref<UINamePlate> nameplate_;

    void OnInit(UIPanel& panel) override;
    void OnDeinit() override;
};

// The player's own card, with the ways to change it.
class LobbyNamePlatePanel final : public NamePlatePage {
    using This = LobbyNamePlatePanel;
    Ctl<UIImage> redImage{this, "RedImage"}, npScoreRed{this, "NpScoreRed"};
    Ctl<UIRadio> customRadio{this, "CustomUIRadiol"};
    Ctl<UIComponent> entering[3] = {{this, "LeftBar"}, {this, "ContentUA"}, {this, "TabUA"}};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void OnTab(UIRadio& radio);
    void OnScoreButton() { Core()->UI().Show("LobbyNameplatePointFromPanel"); }
    void OnPen() { Core()->UI().Show("WindowCustomSignaturePanel"); }
    void OnBillboard() { Core()->UI().Show("LobbyNamePlateGuildMsgPanel"); }
    void OnInvite() { Core()->UI().Show("LobbyIniviteCodePanel"); }
    void OnActivePoints();
    void ShowCard();
    void ShowActivePoints();
    void ShowCustomRed();
    void OnRefresh();
    void OnWantedTab() { customRadio->Focus(); }
    void OnState(const EventArg& user);

    void OnScore(int score, int last);
    void PlayUpgrade(int effect, int last, int milliseconds);
    void EndUpgrade();
    void StopTimers();
    void PlayEntering();

    void OnChangeName();
    void OnChangeSex();
    void UseCard();
    void BuyCard();
    bool OfferCard();   // false if it isn't sold
    void OnStore(GoodsType store);

    std::optional<int> scoreBeforeUpgrade_;   // its icon is shown during the effect for a new tier
    int highestScore_ = 0;                    // of those that had the effect
    bool waitsForStore_ = false;
    Ref<ITimer> upgradeTimer_, enteringTimer_;
};
}   // namespace GameUI
