/*
 * Fills the panel with the heroes of the current room and keeps the followed hero, the camera mode
 * and the selected rows in step. ListHeroes sorts hero ids by team, SetCounts passes them to three
 * lists per side, and the rows find their hero through HeroOf. A tap goes straight to
 * OnViewPlayer, while a Watch_ChangeViewPlayer event brings an index that OnChangeViewPlayer first
 * turns into an id.
 */
#include "battle/watching/watch_main_panel.h"
#include "battle/actors/character_helper.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "battle/watching/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/panels/ui_universe.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room.h"
#include "lobby/rooms/room_mgr.h"
#include "protocol/limits.h"

using namespace GameUI;

// ---- Rows

void BattleWatchMainPanel::ItemsRow::OnRefresh() {
    if (BattleWatchHelper::GetActor(Hero()))
        playerBag->SetBattlePlayerBag(BattlePlayerBagManager::Instance().GetBattleBag(Hero()));
}

void BattleWatchMainPanel::NewItemsRow::OnRefresh() {
    // Set before the context, because the view skips its refresh while it has no actor.
    view_->actor = BattleWatchHelper::GetActor(Hero());
    if (view_->actor) view_->model().SetContext(BattlePlayerBagManager::Instance().GetBattleBag(Hero()));
}

void BattleWatchMainPanel::NewItemsRow::OnClear() {
    view_->model().SetContext(nullptr);
    view_->actor = nullptr;
}

// Matches the row's list against the three lists of both sides, then uses the row's index in that
// side's ids. A row of another list or past the end gets 0, which GetActor takes as no hero
// without logging an error.
int BattleWatchMainPanel::HeroOf(const UIListItem& row) const {
    for (const Side& side : sides_)
        for (const auto* const list : {&side.heroList, &side.bagList, &side.newItemList})
            if (row.Context() == list->get() && std::size_t(row.Index()) < side.ids.size())
                return side.ids[row.Index()];
    return 0;
}

// ---- The panel

void BattleWatchMainPanel::OnStart() {
    ListenTo<&BattleWatchMainPanel::OnChangeViewPlayer>(whileStarted_, this,
                                                        WatchEventDefine::Watch_ChangeViewPlayer);
    progress_ = ShowSub("BattleWatchProgressPanel", "MidViewPort");
    ListHeroes();
    // Follows the first blue hero, or the first red one if the blue side is empty.
    for (const int first : {0, seatsPerCamp})
        if (!sides_[first / seatsPerCamp].ids.empty()) return OnChangeViewPlayer(first);
}

void BattleWatchMainPanel::OnShow() {
    for (const Side& side : sides_) {
        side.box->SetIsOn(false);
        OnCheckBox(*side.box, false);
    }
}

void BattleWatchMainPanel::OnEnd() {
    whileStarted_.Clear();
    for (Side& side : sides_) side.ids.clear();
    // With the ids gone, this hides both sides and empties their lists.
    SetCounts();
    if (progress_) DestroySub(progress_.get());
}

void BattleWatchMainPanel::ListHeroes() {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    // Players who can't lift the fog must not follow enemies.
    if (!room || !BattleDataManager::Instance().MayLiftFog()) return;
    for (const MobaRoom::SeatInfo& seat : room->RoomInfo->SeatsInfo) {
        const Ref<Summoner> player = seat.Summoner();
        const auto* const hero =
            player ? dynamic_cast<DynamicCharacter*>(player->hero.Value().get()) : nullptr;
        if (!hero) continue;
        // A hero found under two seats is listed once. Ids keep the order of the seats, and
        // OnChangeViewPlayer counts by that order.
        for (Side& side : sides_)
            if (hero->Team == side.team && std::ranges::find(side.ids, hero->InstanceID()) == side.ids.end())
                side.ids.push_back(hero->InstanceID());
    }
    SetCounts();
}

void BattleWatchMainPanel::SetCounts() {
    constexpr float rowHeight = 78;
    for (const Side& side : sides_) {
        const int count = int(side.ids.size());
        side.info->SetActive(count > 0);
        side.info->rectTransform().SetSize(1, float(count) * rowHeight);
        for (const auto* const list : {&side.heroList, &side.bagList, &side.newItemList})
            (*list)->Show(side.ids);
    }
}

void BattleWatchMainPanel::OnCheckBox(UICheckBox& box, bool on) {
    constexpr float offsetWithoutBags = 150;
    for (const Side& side : sides_) {
        if (&box != side.box.get()) continue;
        // copysign keeps the side: blue moves between 485 and 150, red between -485 and -150.
        box.UiRect().SetPositionUi(
            {on ? side.boxPosition : std::copysign(offsetWithoutBags, side.boxPosition), 0});
        side.equip->SetActive(on);
        side.getEquip->SetActive(!on);
    }
}

void BattleWatchMainPanel::OnChangeViewPlayer(int index) {
    // Index 7 means sides_[1], place 2: the third red hero.
    const Side& side = sides_[index >= seatsPerCamp];
    const std::size_t place = index % seatsPerCamp;
    if (place >= side.ids.size())
        return GameLogging::Error("There is no player at index {0} to watch", index);
    OnViewPlayer(side.ids[place]);
    side.heroList->SelectAtIndex(int(place));
}

void BattleWatchMainPanel::OnViewPlayer(int actorID) {
    BattleDataManager& battle = BattleDataManager::Instance();
    const ActorRef hero = BattleWatchHelper::GetActor(actorID);
    if (hero) {
        battle.ActivePlayer.SetValue(hero);
        battle.ViewPlayer.SetValue(hero);
        battle.ActivePlayerPet.SetValue(GetPet(*hero));
    }
    Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::FixedMode);
    // The comparison is the subscript: a blue hero gives 1, the red list, so no selection is left
    // behind when the view changes teams.
    sides_[hero && hero->Team == blueTeam].heroList->UnSelect();   // the other team's list
}
