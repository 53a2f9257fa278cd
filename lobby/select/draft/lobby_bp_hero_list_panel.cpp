/*
 * Lists the heroes a player can ban or pick and turns taps and buttons into requests. The lobby's
 * step chooses the pool, and the local player's own step decides whether a tap asks for a ban,
 * asks for a pick or just marks a hero for a wish. The tapped hero is kept by id in the panel;
 * rows compare themselves with it, and SetHero updates the buttons when it changes. Ban slots work
 * separately, each following one ban's notifiers.
 */
#include "lobby/select/draft/lobby_bp_hero_list_panel.h"
#include "core/ui/ui_tools.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/draft/events.h"
#include "lobby/select/draft/lobby_bp_helper.h"

using namespace MobaRoom;
using enum LobbyBPDefine::BPStep;
using enum LobbyBPDefine::PlayerStep;
using GameData::HeroOccupationType;
using namespace LobbyBPDefine;

namespace GameUI {

namespace {
LobbyBPDataManager& DraftData() { return LobbyBPDataManager::Instance(); }

// The local player counts too, so callers have to tell their own pick from another's. With 0 this
// is true while a player has no hero yet; ChooseWanted ends up with 0 either way.
bool AlreadyPick(int heroId) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    return room && std::ranges::any_of(room->RoomInfo->Summoners(), [=](const Ref<Summoner>& player) {
               return !player->IsReferee() && player->SummonerInfo->HeroId() == heroId;
           });
}

// A missing player counts as having no turn, which spares the callers a null test.
PlayerStep StepOf(const Ref<Summoner>& player) {
    return player ? player->SummonerBPInfo->PlayerStep.Value() : PlayerStep_None;
}
}   // namespace

// These subscriptions last from start to end, even while the panel is hidden. Without a player
// nothing is subscribed, which is why their handlers use player_ without testing it.
void LobbyBPHeroListPanel::OnStart() {
    player_ = SummonerMgr::Instance().Player();
    if (!player_) return;
    SummonerBPInfo& draft = *player_->SummonerBPInfo;
    draft.PlayerStep.AddListener(whileStarted_.bind<&This::OnPlayerState>(this));
    draft.WantBankHero.AddListener(whileStarted_.bind<&This::OnWantBanHero>(this));
    draft.WantPickHero.AddListener(whileStarted_.bind<&This::OnWantPickHero>(this));
}

// The list and the buttons are refreshed here as well, since the step and the pools may have
// changed while the panel was hidden.
void LobbyBPHeroListPanel::OnShow() {
    Listen<&This::RefreshHeroList>(LobbyBPEventDefine::NotifyView_RefreshAllHeroList);
    Listen<&This::RefreshHeroList>(LobbyEvent::LOBBY_QUERY_HEROS_RESPONSE);
    Listen<&This::OnSeats>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    DraftData().BPDataInfo.AddListener(whileShown.bind<&This::OnBPStep>(this));
    RefreshHeroList();
    RefreshButtons();
}

// ---- The heroes

void LobbyBPHeroListPanel::RefreshHeroList() {
    const BPStep step = DraftData().BPDataInfo.Value().BPState;
    Camp camp = SummonerHelper::GetAllyCamp();
    // Bans are taken from the opponents' pool.
    if (step == BP_Ban) camp = camp == Camp::CampA ? Camp::CampB : Camp::CampA;
    const auto& all = DraftData().GetListBPHeroItemData(camp);
    // Suppose the pool is 1, 2 and 3 and the player owns 1 and 2. On their turn to pick, they see
    // 1 and 2 as long as one of these is free, the taken one included. Once both are gone, all
    // three are listed.
    const auto owns = [](const auto& hero) {
        return SummonerUserHeroManager::Instance().HasSummonerHero(hero->HeroID);
    };
    // Players without a free hero of their own may choose among all.
    const bool onlyOwn = step == BP_Pick && StepOf(player_) == PlayerStep_Pick &&
                         std::ranges::any_of(all, [&](const auto& hero) {
                             return hero->State.Value() == BPHeroItemState::Free && owns(hero);
                         });
    heroes_.clear();
    for (const auto& hero : all) {
        const HeroItemData* const row = HeroItemDataMgr::Instance().GetHeroItemData(hero->HeroID);
        if (row && (!onlyOwn || owns(hero)) &&
            (role_ == HeroOccupationType::All || role_ == row->occupationType))
            heroes_.push_back(hero);
    }
    // Rows find their hero by index in heroes_, so it has to be complete before the list is shown.
    heroList->Show(heroes_);
    // The selection is found again by id, because filters move the rows: a hero at index 5 among
    // all may be at index 1 within its role. If the filter hides the hero, the row is unselected
    // but hero_ keeps it.
    const auto chosen =
        std::ranges::find_if(heroes_, [this](const auto& hero) { return hero->HeroID == hero_; });
    if (chosen == heroes_.end())
        heroList->UnSelect();
    else
        heroList->SelectAtIndex(int(chosen - heroes_.begin()));
}

// A key that names no occupation leaves the list as it is.
void LobbyBPHeroListPanel::OnRadioGroup(UIRadio& role) {
    if (ParseField(shapeOf<HeroOccupationType>, role.Key, &role_)) RefreshHeroList();
}

bool LobbyBPHeroListPanel::HasHeroId(int heroId) const {
    return std::ranges::any_of(heroes_, [=](const auto& hero) { return hero->HeroID == heroId; });
}

// Setting the same hero again does nothing. A hero other than 0 only changes the stored id and the
// buttons; it doesn't select a row.
void LobbyBPHeroListPanel::SetHero(int heroId) {
    if (std::exchange(hero_, heroId) == heroId) return;
    if (heroId == 0) heroList->UnSelect();
    RefreshButtons();
}

// Another player has taken the hero that the player had tapped.
void LobbyBPHeroListPanel::OnSeats() {
    // On the player's turn to ban, their own unconfirmed ban already counts in IsBanHero, and the
    // check below would clear the hero they have just tapped.
    if (hero_ == 0 || !player_ || StepOf(player_) == PlayerStep_Ban) return;
    // AlreadyPick is also true for the player's own pick, so a hero in their own seat isn't
    // treated as taken.
    const bool isTakenByOther = AlreadyPick(hero_) && player_->SummonerInfo->HeroId() != hero_;
    if (isTakenByOther || DraftData().IsBanHero(hero_)) SetHero(0);
}

// ---- Turns

void LobbyBPHeroListPanel::RefreshButtons() {
    // Two steps matter here: `room` is what the lobby announced for the draft, `step` is this
    // player's own. While the room picks, a player whose turn it is gets the confirm button, and
    // the others get the button for a wish.
    const BPStep room = DraftData().BPDataInfo.Value().BPState;
    const PlayerStep step = StepOf(player_);
    const bool isPlayer = player_ && !player_->IsReferee();
    confirmButton->SetActive(isPlayer && (step == PlayerStep_Ban || step == PlayerStep_Pick));
    wantBanButton->SetActive(isPlayer && step != PlayerStep_Ban && room == BP_Ban);
    wantPickButton->SetActive(isPlayer && step != PlayerStep_Pick && room == BP_Pick);
    confirmButton->SetInteractable(hero_ != 0);
    wantBanButton->SetInteractable(hero_ != 0 && player_ && !player_->SummonerBPInfo->IsBanCD());
    wantPickButton->SetInteractable(hero_ != 0 && player_ && !player_->SummonerBPInfo->IsPickCD());
}

// Picking begins with a leftover ban wish, so both the wish and the selection are dropped. Without
// such a wish the tapped hero stays.
void LobbyBPHeroListPanel::OnBPStep(LobbyBPDataInfo info) {
    RefreshButtons();
    if (info.BPState != BP_Pick || !player_ || player_->SummonerBPInfo->SelectBanHero.Value() == 0) return;
    SetHero(0);   // the bans are over
    player_->SummonerBPInfo->SelectBanHero.SetValue(0);
}

// The buttons are refreshed first, because SetHero does so only when the hero changes. During an
// exchange the selection and the button's text stay; the other steps without a turn clear the
// selection.
void LobbyBPHeroListPanel::OnPlayerState(PlayerStep step) {
    SummonerBPInfo& draft = *player_->SummonerBPInfo;
    RefreshButtons();
    if (step == PlayerStep_Exchange) return;
    if (step == PlayerStep_Ban) {
        const int wantedHero = draft.SelectBanHero.Value();
        ChooseWanted(draft.SelectBanHero, DraftData().IsBanHero(wantedHero), LobbyBPHelper::RequestBanHero);
        confirmText->SetText(LocalText("BP.BanHero"));
    } else if (step == PlayerStep_Pick) {
        const int wantedHero = draft.SelectPickHero.Value();
        ChooseWanted(draft.SelectPickHero, AlreadyPick(wantedHero), AskToPick);
        confirmText->SetText(LocalText("BP.SelectHero"));
    } else {
        SetHero(0);
    }
}

// The player's turn has come, and they have already named a hero they would like. If the hero is in the list,
// selecting it there sends the request.
void LobbyBPHeroListPanel::ChooseWanted(TSimpleNotifier<int>& wantedHero, bool isGone,
                                        void (*ask)(int heroId)) {
    // Suppose the wish is hero 12. If 12 is gone, the selection becomes 0 and nothing is asked. If
    // it is still available, it becomes the selection, and is asked for directly only when the
    // role or ownership filter keeps it out of the list.
    const int hero = isGone ? 0 : wantedHero.Value();
    SetHero(hero);
    if (hero != 0 && !HasHeroId(hero)) ask(hero);
    // A wish is used once. It is cleared only after its value has been copied and used.
    wantedHero.SetValue(0);
}

// Picks are raised as events on the room, while bans go to the lobby through LobbyBPHelper.
void LobbyBPHeroListPanel::AskToPick(int heroId) {
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom())
        room->RaiseEvent(RoomEventDefine::ROOM_SELECT_HERO_REQUEST, RoomHeroArgs{heroId});
}

// Outside the player's turn neither branch applies: the tap only marks the hero, which the wish
// buttons then send.
void LobbyBPHeroListPanel::RequestHero(int heroId) {
    const PlayerStep step = StepOf(SummonerMgr::Instance().Player());
    if (step == PlayerStep_Pick) AskToPick(heroId);
    if (step == PlayerStep_Ban) LobbyBPHelper::RequestBanHero(heroId);
}

// The event that confirms a pick names no hero; the pick was already requested when the row was
// tapped. A ban names hero_, which isn't tested here because RefreshButtons disables the button at
// 0.
void LobbyBPHeroListPanel::OnBtnConfirm() {
    const PlayerStep step = StepOf(player_);
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (step == PlayerStep_Pick && room) room->RaiseEvent(RoomEventDefine::ROOM_CONFIRM_SELECT_HERO_REQUEST);
    if (step == PlayerStep_Ban) LobbyBPHelper::RequestConfirmBanHero(hero_);
}

// ---- Wishes, at most one every few seconds

void LobbyBPHeroListPanel::OnBtnWantBan() { LobbyBPHelper::RequestAdvanceHero(hero_, BPWantBanPick::Ban); }
// The handlers for wishes test neither the hero nor the waiting time; they rely on RefreshButtons
// to disable the buttons in those cases.
void LobbyBPHeroListPanel::OnBtnWantPick() { LobbyBPHelper::RequestAdvanceHero(hero_, BPWantBanPick::Pick); }

// Needs a UIClockText on the text's owner and does nothing without one. The format shows the bare
// number, and `over` is what ends the wait.
static void Wait(UIText& text, bool isWaiting, int seconds, const Callback<void()>& over) {
    UIClockText* const clock = text.Owner().Get<UIClockText>();
    if (!clock) return;
    if (!isWaiting) return clock->PauseClock();
    clock->StartClock();
    clock->SetClock(seconds, ClockType::Seconds, over, "{0}");
}

void LobbyBPHeroListPanel::OnWantBanHero() {
    const SummonerBPInfo& draft = *player_->SummonerBPInfo;
    Wait(*banClockText, draft.IsBanCD(), draft.CurBanTime(), bind<&This::OnBanClock>(this));
    RefreshButtons();
}

void LobbyBPHeroListPanel::OnWantPickHero() {
    const SummonerBPInfo& draft = *player_->SummonerBPInfo;
    Wait(*pickClockText, draft.IsPickCD(), draft.CurPickTime(), bind<&This::OnPickClock>(this));
    RefreshButtons();
}

// The start time is reset before RefreshButtons, which reads the waiting time again. The countdown
// and the button's label share one text, so the clock is paused before the label is put back.
void LobbyBPHeroListPanel::OnBanClock() {
    player_->SummonerBPInfo->BanStartTime = 0;
    Wait(*banClockText, false, 0, {});
    banClockText->SetText(LocalText("BP_WantBanBtnText"));
    RefreshButtons();
}

// Works like OnBanClock but on its own start time and clock, so the two wishes wait independently.
void LobbyBPHeroListPanel::OnPickClock() {
    player_->SummonerBPInfo->PickStartTime = 0;
    Wait(*pickClockText, false, 0, {});
    pickClockText->SetText(LocalText("BP_WantPickBtnText"));
    RefreshButtons();
}

// ---- A hero

void LobbyBPHeroListPanel::LobbyBPHeroListItem::OnRefresh() {
    const auto hero = Entry(panel.heroes_);
    if (!hero) return;
    hero_.SetContext(hero.get());
    // The mark and the colour are set on each refresh, even for an unchanged hero, because they
    // depend on the panel's tapped hero as well.
    select->SetActive(IsChosen());
    OnItemState(hero->State.Value());
}

void LobbyBPHeroListPanel::LobbyBPHeroListItem::OnSetItem(LobbyBPHeroItemData* hero) {
    hero->State.AddListener(bind<&LobbyBPHeroListItem::OnItemState>(this));
    heroIcon->SetActive(true);
    if (const HeroItemData* const row = HeroItemDataMgr::Instance().GetHeroItemData(hero->HeroID)) {
        heroIcon->SetSpriteAsync(row->squareHeadPath);
        if (nameText) nameText->SetText(row->Name());
    }
}

// The binding must equal the one added in OnSetItem, or the hero's notifier would keep calling
// this row. The icon is emptied so that a reused row doesn't show the previous hero.
void LobbyBPHeroListPanel::LobbyBPHeroListItem::OnRemoveItem(LobbyBPHeroItemData* hero) {
    hero->State.RemoveListener(bind<&LobbyBPHeroListItem::OnItemState>(this));
    heroIcon->SetSprite(nullptr);
    heroIcon->SetActive(false);
}

// A hero that becomes Selected by the player's own tap can't be selected again but keeps its
// colours; one taken by somebody else turns grey.
void LobbyBPHeroListPanel::LobbyBPHeroListItem::OnItemState(BPHeroItemState state) {
    const bool free = state == BPHeroItemState::Free;
    Item()->SetSelectable(free);
    UITools::SetGray(*heroIcon, !free && !IsChosen());   // the tapped hero is taken by the player
}

// SetHero comes first, because the rows compare themselves with the panel's hero when refreshed.
// All of them are refreshed, also on unselecting, so that the former row loses its mark.
void LobbyBPHeroListPanel::LobbyBPHeroListItem::OnSelected(bool selected) {
    if (selected && hero_.Context()) {
        panel.SetHero(hero_.Context()->HeroID);
        RequestHero(hero_.Context()->HeroID);
    }
    panel.heroList->RefreshAll();
}

// ---- A ban

void LobbyBPBanHeroItem::OnRefresh() {
    const Camp ally = SummonerHelper::GetAllyCamp(), other = ally == Camp::CampA ? Camp::CampB : Camp::CampA;
    ban_.SetContext(DraftData().GetBanHeroItemByIndex(Index(), isLeft_ ? ally : other));
}

// A ban object can get another hero while it stays in its slot, so the slot follows the notifiers
// and not just the list.
void LobbyBPBanHeroItem::OnSetItem(LobbyBPBanHeroItemData* ban) {
    ban->HeroID.AddListener(watching_.bind<&LobbyBPBanHeroItem::OnBanHero>(this));
    ban->IsConfirm.AddListener(watching_.bind<&LobbyBPBanHeroItem::OnConfirm>(this));
}

// An id without a table row hides the icon.
void LobbyBPBanHeroItem::OnBanHero(int heroId) {
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(heroId);
    banIcon->SetActive(hero);
    if (hero) banIcon->SetSpriteAsync(hero->roundHeadPath);
}

void LobbyBPBanHeroItem::OnConfirm() {
    effect->SetActive(true);
    effect->Play();
    if (auto* const animation = action->GetTool<UAComponent>()) animation->Play();
}
}   // namespace GameUI
