/*
 * Decides, whenever hero selection opens, which set of panels makes it up: a draft for referees or
 * for players, the view of somebody who only watches, or the ordinary choice of heroes. OnShow
 * records the decision in isBPMode_ and isObserve_, and OnHide reads them to close the matching
 * set. Entering and leaving the screen also plays a sound each.
 */
#include "lobby/select/lobby_arena_group_panel.h"
#include "core/app/user_info_manager.h"
#include "core/sound/wwise_controller.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/arena_info_delegate.h"
#include "lobby/select/draft/lobby_bp_helper.h"
#include "lobby/select/observe_delegates.h"
#include "lobby/select/select_pet_delegate.h"
#include "lobby/shop/recharge_ui_data.h"

namespace GameUI {
namespace {
MobaRoom::RoomType CurRoomType() { return MobaRoom::RoomMgr::Instance().CurRoomType(); }
}   // namespace

void LobbyArenaGroupPanel::OnStart() { WwiseHelper::PostUISoundEvent("ui_enter_arena_select_hero_panel"); }
void LobbyArenaGroupPanel::OnEnd() { WwiseHelper::PostUISoundEvent("ui_exit_arena_select_hero_panel"); }

void LobbyArenaGroupPanel::OnShow() {
    // Tested first because a draft returns early: neither the user state nor isObserve_ is set for
    // it. OnHide therefore has to test isBPMode_ before isObserve_.
    isBPMode_ = HasDraft(CurRoomType());
    if (isBPMode_) {
        if (SummonerMgr::Instance().IsReferee())
            LobbyBPHelper::ShowObserveBPPanels(*Core());
        else
            LobbyBPHelper::ShowNormalBPPanels(*Core());
        return;
    }
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby_SelectHero);
    isObserve_ = GetIntentValue(isObserving);
    if (isObserve_)
        ShowObserveView();
    else
        ShowNormalView();
}

void LobbyArenaGroupPanel::ShowObserveView() {
    IUIUtil& ui = Core()->UI();
    // Players get the same info and pet panels; the delegate passed along makes them show an
    // observed room instead.
    ui.Show("LobbyArenaInfoPanel", {arenaDelegate = make<ObserveRoomArenaInfoDelegate>()});
    ui.Show("LobbyArenaSelectPetPanel", {petDelegate = make<ObserveRoomSelectPetDelegate>()});
    ui.Show("LobbyArenaSelectRunePanel");
}

void LobbyArenaGroupPanel::ShowNormalView() {
    IUIUtil& ui = Core()->UI();
    ui.Show("LobbyArenaInfoPanel", {arenaDelegate = make<BattleRoomArenaInfoDelegate>()});
    ui.Show("LobbyArenaSelectRunePanel");
    // OnHide makes the same test to choose which panels to close.
    if (!HasOneLane(CurRoomType()))
        ui.Show("LobbyArenaSelectPetPanel", {petDelegate = make<BattleRoomSelectPetDelegate>()});
    if (MobaRoom::RoomMgr::Instance().CurRoom() && !IsDuel(CurRoomType()))
        ui.Show("LobbyArenaSelectHeroChatPanel");
}

void LobbyArenaGroupPanel::OnHide() {
    if (isBPMode_) return LobbyBPHelper::HideNormalBPPanels(*Core());
    const auto hide = [this](std::initializer_list<const char*> panels) {
        for (const char* const panel : panels) Core()->UI().Hide(panel);
    };
    // The talent panel isn't opened by OnShow but by a button in LobbyArenaInfoPanel, so the
    // player may have left it open.
    hide({"LobbyArenaInfoPanel", "LobbyArenaSelectRunePanel", "LobbyArenaSelectTalentPanel"});
    if (isObserve_) return hide({"LobbyArenaSelectPetPanel"});
    RechargeUIDataMgr::Instance().isShowSelectHeroPanel = false;
    if (HasOneLane(CurRoomType()))
        hide({"LobbyArenaSelectSingleWayHeroPanel"});
    else
        hide({"LobbyArenaSelectPetPanel", "LobbyArenaSelectHeroPanel", "LobbyArenaSelectFullHeroPanel"});
    // Closed without the room test of ShowNormalView, since the room may be gone by now.
    hide({"LobbyArenaSelectHeroChatPanel"});
}
}   // namespace GameUI
