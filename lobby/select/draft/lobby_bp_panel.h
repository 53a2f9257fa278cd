/*
 * Ties the draft screen's named controls to their handlers and holds the state that its callbacks
 * share. Two contexts, viewer_ and runePage_, call a set and a remove method as their object
 * changes, so listeners are attached and detached in pairs. Events, clicks and the two notifiers
 * end in the small On methods, which update controls or replace a context. The members used by
 * those callbacks are declared before the contexts, because the order of declaration is also the
 * order of construction.
 */
#pragma once
#include "base/context.h"
#include "base/interface_notifier_kinds.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/runes/rune_pages.h"
#include "lobby/select/arena_info_delegate.h"
#include "lobby/select/draft/lobby_bp_hero_list_panel.h"
#include "lobby/select/draft/lobby_bp_summoner_item.h"
#include "lobby/select/referee.h"

struct BattleStatisticsData;
struct LobbyBPRespSwapArgs;

namespace GameUI {
// The screen of a draft: both camps with their bans, whose turn it is, and in the middle the heroes to choose
// from, or the player's choices. For a spectator the middle shows the player they have tapped, and the screen
// is opened with a "delegate".
class LobbyBPPanel final : public UIPanelBusinessBase, public ISummonerViewHandler {
    using This = LobbyBPPanel;
    using PlayerStep = LobbyBPDefine::PlayerStep;
    // Left and right mean ally and enemy, not CampA and CampB. The "Blue" in the control names
    // stands for the left side, whichever camp the user is in.
    Ctl<UIList> leftSummonerList{this, "BlueSummonerList", rows<LobbyBPSummonerRow<true>>},
        rightSummonerList{this, "RedSummonerList", rows<LobbyBPSummonerRow<false>>},
        leftBanHeroList{this, "BanBlueHeroList", rows<LobbyBPBanHeroRow<true>>},
        rightBanHeroList{this, "BanRedHeroList", rows<LobbyBPBanHeroRow<false>>};

    Ctl<UIButton> talentButton{this, "Btn_Talent", click<&This::OnBtnTalent>},
        petButton{this, "Btn_Pet", click<&This::OnBtnPet>},
        runeSelectButton{this, "Btn_RuneSelect", click<&This::OnBtnRuneSelect>},
        recommendWayButton{this, "RecommendWayBtn", click<&This::OnRecommendWay>};
    Ctl<UIText> talentText{this, "Text_Talent"}, petText{this, "Text_Pet"},
        runePageNameText{this, "Text_RunePageName"}, runePageLevelText{this, "Text_RunePageLevel"};
    Ctl<UIImage> talentImage{this, "Image_Talent"}, petImage{this, "Image_Pet"};

    struct Side {   // the header of each list
        Ctl<UIImage> state;
        Ctl<UIText> stateText, timeText;
        Ctl<UIFxImage> lastSeconds;

        // The layout must follow this naming: "Blue" leads to "BlueState", "Text_BlueState",
        // "Text_BlueTime" and "UIEffect_CountDownBlue".
        Side(ControlOwner* owner, const std::string& color)
            : state(owner, color + "State"),
              stateText(owner, "Text_" + color + "State"),
              timeText(owner, "Text_" + color + "Time"),
              lastSeconds(owner, "UIEffect_CountDown" + color) {}
    } ally{this, "Blue"}, enemy{this, "Red"};
    Ctl<UIImage> countDownState{this, "CountDownState"};
    Ctl<UIText> titleText{this, "Text_Title"}, countDownTimeText{this, "Text_CountDown"};
    Ctl<UIFxImage> cutDownEffect{this, "CutDownFxImg"};

    Ctl<UIComponent> exChangeView{this, "ExChangeView"};   // a request to swap heroes
    Ctl<UIButton> agreeButton{this, "Button_Agree", click<&This::OnAgree>},
        refuseButton{this, "Button_Refuse", click<&This::OnRefuse>};
    Ctl<UIText> refuseTimeText{this, "TextRefuseTime"}, youGetHeroText{this, "YouGetHeroText"},
        otherGetHeroText{this, "OtherGetHeroText"}, otherHeroWinRateText{this, "OtherHeroWinRateText"};
    // The left icon is the hero of the other player in the swap, the right one the viewer's.
    Ctl<UIImage> exChangeLeftHero{this, "ExChangeLeftHeroIcon"},
        exChangeRightHero{this, "ExChangeRightHeroIcon"};

    void OnInit(UIPanel&) override;
    // The viewer's notifiers hold bindings to this panel, so they have to be dropped before it
    // goes away.
    void OnDeinit() override { viewer_.SetContext(nullptr); }
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    void OnBtnTalent();
    void OnBtnPet();
    void OnBtnRuneSelect();
    void OnRecommendWay() { Core()->UI().Show("LobbyRecommendWayPanel"); }
    void OnAgree();
    void OnRefuse();

    void OnRefreshBanHeroList();
    // The enemy list is left out, because what this refresh is for, the swap buttons, exists only
    // on allies.
    void OnRefreshAllySummonerList() { leftSummonerList->RefreshAll(); }

    void OnRefereeSelectWatcher(Summoner& player) {
        // Raised by a click on a row, which has already stored the new choice in RefereeManager.
        // The rows can therefore mark the right player when they are drawn again.
        viewer_.SetContext(&player);
        leftSummonerList->RefreshAll();   // the watched player is marked there
        rightSummonerList->RefreshAll();
    }

    void OnStatisticsDataUpdate(const Ref<BattleStatisticsData>& statistics);
    void OnUpdateRecommendWay();
    void OnRespSwapHero(const LobbyBPRespSwapArgs& answer);
    void OnBPDataInfo(LobbyBPDataInfo info);

    // The player whose choices the middle shows.
    const Ref<Summoner>& Viewer() const { return viewer_.Context(); }
    void SetPlayer();
    // viewer_ calls this and OnRemoveViewer. Other code changes the viewer through SetContext
    // only, or the listeners would no longer match the summoner.
    void OnSetViewer(Summoner* viewer);
    void OnRemoveViewer();
    void OnRefreshSummonerView(Summoner* viewer) override;
    void OnPlayerStep(PlayerStep step);
    // Can be called repeatedly with the same value, as it changes only what differs.
    void ShowMiddle(bool hasHero);
    static void SelectTalent(int id, int current);

    // Reached in two ways: from OnRefreshSummonerView and as the callback of watchedRunePage_.
    // Both replace the same context, so the latest page wins.
    void SetRunePage(const Ref<RunePage>& page) { runePage_.SetContext(page); }
    void OnSetRunePage(RunePage* page);

    void OnRemoveRunePage(RunePage* page) {
        // Must be the same binding that OnSetRunePage added. If it stayed, a page no longer shown
        // would go on writing its level into the text.
        page->RuneTotalLevel.RemoveListener(bind<&This::OnRuneLevel>(this));
    }

    void OnRuneLevel(int level) { runePageLevelText->SetText(std::to_string(level)); }

    void ShowTime(int seconds);
    void OnExchangeRefreshView();

    Weak<UIUniverse> heroList_, heroInfo_;   // in the middle; one of them is open
    ShownDelegate<IArenaInfoDelegate> delegate_{arenaDelegate};
    // Set by SetPlayer. It decides which bans go left and which header a turn lights up.
    MobaRoom::Camp allyCamp_{};
    int shownTime_ = -1, shownRefuseTime_ = -1;   // seconds; -1: none
    bool isSwapRequested_ = false;                // another player wants to swap heroes
    // Declared before viewer_, so it is built earlier and destroyed later than the context whose
    // callbacks use it.
    Subscriptions watchingViewer_;
    TContext<Summoner> viewer_{bind<&This::OnSetViewer>(this), bind<&This::OnRemoveViewer>(this)};
    TContext<RunePage> runePage_{bind<&This::OnSetRunePage>(this), bind<&This::OnRemoveRunePage>(this)};
    // Its callback writes to runePage_, which is therefore declared above it.
    Ref<WatchedRunePage> watchedRunePage_ = make<WatchedRunePage>(bind<&This::SetRunePage>(this));
};
}   // namespace GameUI
