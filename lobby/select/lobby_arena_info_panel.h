/*
 * Ties the controls of hero selection to one delegate. The delegate's seats fill two lists whose
 * rows read them back through the panel, while the player's own choices go to the controls below
 * the lists. Runes take a separate path: runePage_ holds the page on show and is fed by
 * RefreshRune for the player or by watchedRunePage_ for somebody observed. A few flags and
 * last-shown values let the handlers agree on what is open and avoid needless redrawing.
 */
#pragma once
#include "base/context.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/touch/ui_gesture.h"
#include "lobby/actors/ui_hero_skill_view.h"
#include "lobby/runes/rune_pages.h"
#include "lobby/select/arena_hero_view.h"
#include "lobby/select/arena_info_delegate.h"
#include "lobby/select/referee.h"

struct ArenaSelectDescArgs;
struct ResultCodeArgs;

namespace GameUI {
// The middle of the screen on which heroes are chosen: who sits in the room, one player's choices, and the
// time left. Its delegate provides the data and handles the buttons.
class LobbyArenaInfoPanel final : public UIPanelBusinessBase {
    using This = LobbyArenaInfoPanel;

public:
    // Nested, which lets a row read the panel's private members, such as delegate_, seatList and
    // heroBattleIndex_.
    class UISeatListItemBusiness final : public PanelRow<LobbyArenaInfoPanel> {
    public:
        using PanelRow::PanelRow;
        void OnInit() override;
        void OnRefresh() override;
        void OnClick() override;

    private:
        const ArenaSetViewInfo* Seat() const;   // null if its list no longer has it
        void ShowHero(const ArenaSetViewInfo& seat);
        void ShowTalent(const ArenaSetViewInfo& seat);
        void ShowState(SlotState state);
        void OnClickItemHeadBtn();
        void OnPointerItemTalentDown();
        void OnPointerItemTalentUp();

        Ctl<UIImage> head{this, "ImgHead"}, talent{this, "ImgTalent"}, playerFrame{this, "ImgPlayerFrame"},
            micPhone{this, "ImgMicPhone"}, wayImage{this, "WayImage"};
        Ctl<UIText> nameText{this, "TxtName"}, selectText{this, "TxtSelect"}, roleNameText{this, "roleName"},
            wayText{this, "WayText"};
        Ctl<UIButton> heroButton{this, "BtnHead", click<&UISeatListItemBusiness::OnClickItemHeadBtn>};
        Ctl<UIGesture> talentButton{this, "BtnTalent"};
    };

private:
    Ctl<UIButton> bigBgButton{this, "BigBg", click<&LobbyArenaInfoPanel::OnClickBackground>};
    // Both lists use the same row type. A row tells its side by comparing its item's context with
    // seatList.
    Ctl<UIList> seatList{this, "CampAllyList", rows<UISeatListItemBusiness>},
        seatListRight{this, "lstCampRight", rows<UISeatListItemBusiness>};
    Ctl<UIComponent> seatRight{this, "comCampRight"}, beizhanBack{this, "BeiZhangBack"},
        chatBack{this, "imgChatBack"}, selectBg{this, "imgSelectBg"};

    Ctl<UIComponent> cutTime{this, "comCutTime"};
    Ctl<UIText> cutTimeText{this, "txtCutTime"};
    Ctl<UIFxImage> cutTimeEffect{this, "fxCutTime"};

    // Start and cancel are never switched on together: RefreshButtons and OnResultCode show one of
    // them at most. The two exit buttons differ only in when they appear, as both lead to OnExit.
    Ctl<UIButton> startButton{this, "StartButton", click<&LobbyArenaInfoPanel::OnStartBattle>},
        cancelButton{this, "CancelButton", click<&LobbyArenaInfoPanel::OnCancel>},
        exitButton{this, "ExitButton", click<&LobbyArenaInfoPanel::OnExit>},
        exitObserveButton{this, "btnExitObserve", click<&LobbyArenaInfoPanel::OnExit>};

    Ctl<UIImage> expireTimeImage{this, "imgExpire"};   // shown beside the time left of a trial
    Ctl<UIText> expireTimeText{this, "txtExpire"};
    Ctl<UIComponent> infoPanel{this, "comInfoPanel"};   // describes a skill
    Ctl<UIHeroSkillView> heroSkillView{this, "heroSkillView"};
    Ctl<UIComponent> campTips{this, "comCampTip"};
    Ctl<UIText> campTipText{this, "txtCampTip"};
    // One of these lies behind the tip at a time: blue if the camp lacks no role, yellow if it
    // does. OnCampTip fits the visible one to the text.
    Ctl<UIImage> blueTipImage{this, "imgCampTipBlue"}, yellowTipImage{this, "imgCampTipYellow"};

    Ctl<UIImage> talentImage{this, "imgTalent"}, petImage{this, "imgPet"};
    Ctl<UIText> talentNameText{this, "txtTalentName"}, petNameText{this, "txtPetName"},
        currentRuneNameText{this, "txtRuneName"}, currentRuneLevelText{this, "txtRuneLevel"};
    // OnShow decides by the kind of room whether these two are visible.
    Ctl<UIComponent> pet{this, "comPet"}, runeCom{this, "RuneCom"};
    Ctl<UIButton> talentButton{this, "btnTalent", click<&LobbyArenaInfoPanel::OnTalent>},
        petButton{this, "btnPet", click<&LobbyArenaInfoPanel::OnPet>},
        runeButton{this, "btnRune", click<&LobbyArenaInfoPanel::OnRune>},
        recommendWayButton{this, "RecommendWayBtn", click<&LobbyArenaInfoPanel::OnWay>};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    // Counterpart of OnStart. Without it, results and countdowns would still reach the panel after
    // its end.
    void OnEnd() override { whileStarted_.Clear(); }
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    void OnClickBackground();
    // This and the next two calls need a delegate, since they dereference delegate_ untested.
    void OnStartBattle() { delegate_->StartBattle(); }
    void OnCancel() { delegate_->DeselectHero(); }
    void OnExit() { delegate_->Exit(); }
    void OnTalent();
    void OnPet();
    void OnRune();
    void OnWay();

    void OnResultCode(const ResultCodeArgs& result);
    void OnCountDown();
    void OnObserved(const EventArg& player);
    void OnSeats(const IArenaInfoDelegate& changed);
    void RefreshRows();
    void RefreshButtons();
    void RefreshTalentView();
    void RefreshPetView();
    void RefreshCampTip();
    // The argument holds a text about the lacking roles, or nothing if the camp is complete.
    void OnCampTip(const EventArg& missing);
    void OnShowDes(const ArenaSelectDescArgs& skill);
    void OnHideDes();
    void OnChatShow();
    void OnChatHide();
    void OnHeroBattleShow(int seat);
    void OnHeroBattleHide();

    void RefreshRune();
    void OnSetRunePage(RunePage* page);
    void OnRemoveRunePage(RunePage* page);
    void OnRuneLevel(int level);
    // Writes to the same runePage_ as RefreshRune, so both sources update the texts in one way.
    // RefreshRune returns early while observing, which keeps the two from overwriting each other.
    void OnWatchedRunePage(const Ref<RunePage>& page) { runePage_.SetContext(page); }

    void ShowCutTime(int seconds);
    void ShowExpireTime();

    // Whoever opens the panel passes the delegate as the value named arenaDelegate.
    ShownDelegate<IArenaInfoDelegate> delegate_{arenaDelegate};
    Ref<ArenaHeroView> hero_ = make<ArenaHeroView>();
    // Weak, so that this reference doesn't keep the training panel alive; test it before use.
    Weak<UIUniverse> training_;
    // fingerDown_ is the state in the previous frame, by which OnUpdate notices that a finger was
    // lifted.
    bool isChatViewVisible_ = false, fingerDown_ = false;
    int heroBattleIndex_ = -1;   // index of the seat beside which the player's record is shown
    // Times are shown from 0 and effects from 1, so both start just below their range and the
    // first value is sure to be drawn.
    int displayCutTime_ = -1, displayCutEffect_ = 0;   // as last shown
    Subscriptions whileStarted_;
    // Change the page through SetContext, so that the level listener moves along with it.
    TContext<RunePage> runePage_{bind<&LobbyArenaInfoPanel::OnSetRunePage>(this),
                                 bind<&LobbyArenaInfoPanel::OnRemoveRunePage>(this)};
    // Declared after runePage_, which its callback writes to, so that runePage_ exists first.
    // Follow in OnShow has to be matched by Unfollow in OnHide.
    Ref<WatchedRunePage> watchedRunePage_ =
        make<WatchedRunePage>(bind<&LobbyArenaInfoPanel::OnWatchedRunePage>(this));
};
}   // namespace GameUI
