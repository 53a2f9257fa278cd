/*
 * Draws hero selection from the data of an IArenaInfoDelegate and hands the player's decisions
 * back to it. OnShow subscribes to the events first and then shows the delegate, which leads to
 * OnSeats; that method redraws both seat lists and the player's own choices, and runs again after
 * each change of the seats. Clocks and the lifting of a finger are polled in OnUpdate. The rows
 * keep no seat of their own but look it up in the delegate, so redrawing them is enough when
 * something around them changes.
 */
#include "lobby/select/lobby_arena_info_panel.h"
#include "core/app/global_define.h"
#include "core/events/args.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "engine/engine.h"
#include "lobby/actors/lobby_skills.h"
#include "lobby/actors/skill_tables.h"
#include "lobby/chat/events.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/items/events.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/runes/events.h"
#include "lobby/select/events.h"
#include "lobby/select/lobby_arena_select_talent_panel.h"
#include "lobby/select/recommend_way_mgr.h"
#include "lobby/shop/shop_items.h"
#include "lobby/training/hero_practice.h"
#include "net/message_args.h"
#include "protocol/limits.h"
#include "protocol/messages/room_requests.h"

using namespace MobaRoom;
using GameData::HeroOccupationType;

namespace GameUI {

void LobbyArenaInfoPanel::OnInit(UIPanel& panel) {
    hero_->Init(panel);
    // Hidden until there is something to show: infoPanel waits for a skill to describe, the other
    // two for a chosen hero.
    infoPanel->SetActive(false);
    beizhanBack->SetActive(false);
    recommendWayButton->SetActive(false);
}

void LobbyArenaInfoPanel::OnStart() {
    ShowSub("LobbyArenaHeroBattlePanel", "HeroBattle");
    // Kept in whileStarted_ until OnEnd rather than tied to OnShow. A result can therefore arrive
    // while there is no delegate, which OnResultCode tests.
    ListenTo<&This::OnResultCode>(whileStarted_, this, LobbyEvent::RESULT_CODE);
    ListenTo<&This::OnCountDown>(whileStarted_, this, LobbyEvent::ROOM_BS_COUNTDOWNTIME_VIEW);
}

void LobbyArenaInfoPanel::OnShow() {
    UIHelper::HidePanel("LobbyRoomShrinkingPanel_Teaming");
    const bool isTraining = TrainingArenaSelectInfoMgr::bTrainSelect;
    if (isTraining) training_ = ShowSub("LobbyTrainingSelectHeroPanel", "Middle2");
    // The subscriptions have to precede delegate_.Show() below, or the first seats would be
    // missed.
    Listen<&This::OnSeats>(LobbyEvent::SELECT_SEAT_INIT, LobbyEvent::SELECT_SEAT_UPDATE);
    Listen<&This::OnObserved>(LobbyEvent::OBSERVER_TARGET_CHANGE);
    Listen<&This::OnShowDes>(LobbyEvent::ROOM_SHOW_DES);
    Listen<&This::OnHideDes>(LobbyEvent::ROOM_HIDE_DES);
    Listen<&This::OnChatShow>(LobbyEvent::SELECTHERO_CHAT_ONSHOW);
    Listen<&This::OnChatHide>(LobbyEvent::SELECTHERO_CHAT_ONHIDE);
    Listen<&This::OnHeroBattleShow>(LobbyEvent::SELECT_HERO_HERO_BATTLE_ONSHOW);
    Listen<&This::OnHeroBattleHide>(LobbyEvent::SELECT_HERO_HERO_BATTLE_ONHIDE);
    Listen<&This::RefreshRows>(QJChatEventDefine::QJCHAT_UPDATE_VIEW);
    Listen<&This::RefreshRows>(QJChatEventDefine::QJCHAT_UPDATE_SPEAKER_VIEW);
    Listen<&This::OnCampTip>(LobbyEvent::SELECT_CAMP_TIP_UPDATE);
    Listen<&This::RefreshPetView>(LobbyEvent::ROOM_PET_ADD_REFRESH);
    Listen<&This::RefreshPetView>(LobbyEvent::SELECT_PET_INIT);
    Listen<&This::RefreshRune>(LobbyEvent::RUNE_DATA_CHANGE);
    watchedRunePage_->Follow();

    // The panel may have been hidden with the chat still open.
    isChatViewVisible_ = false;
    chatBack->SetActive(false);
    // Undoes the graying that OnCountDown may have left from an earlier selection.
    UITools::SetButtonGray(cancelButton.get(), false);
    delegate_.Show(*this);   // leads to the first call of OnSeats
    // Everything below dereferences the delegate.
    if (!delegate_) return;

    const bool isObserving = delegate_->isObserve();
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    exitObserveButton->SetActive(isObserving);
    seatRight->SetActive(isObserving);
    selectBg->SetActive(!isObserving);
    exitButton->SetActive(delegate_->allowExit());
    // The clock appears where the player can't leave, except in training, which has no clock at
    // all.
    cutTime->SetActive(!delegate_->allowExit() && !isTraining);
    campTips->SetActive(RoomMgr::Instance().IsMatch_Rank() && !isTraining);
    pet->SetActive(!HasOneLane(delegate_->roomType()) && !isTraining);
    // The order matters: RoomInfo is read only when there is a room. Training, or having no room,
    // shows the runes regardless.
    runeCom->SetActive(isTraining || !room || room->RoomInfo->AllowsRunes());
    RefreshButtons();
    Raise(LobbyEvent::RUNE_QueryRune);
}

void LobbyArenaInfoPanel::OnHide() {
    // training_ is weak and is set only for training, so it can be empty here.
    if (training_) HideSub(training_.get());
    training_ = {};
    delegate_.Hide();
    // Stopped before runePage_ is cleared, so that a late notification can't put a page back.
    watchedRunePage_->Unfollow();
    // Clearing the context runs OnRemoveRunePage, which takes the level listener off the page.
    runePage_.SetContext(nullptr);
}

// ---- Taps

void LobbyArenaInfoPanel::OnClickBackground() { Raise(LobbyEvent::SELECT_HERO_CLICK_BACKGROUND); }

void LobbyArenaInfoPanel::OnTalent() {
    // The callback holds its own reference to the delegate, because the talent panel may outlast
    // this one's use of it. The last value is false for an observer, who may look but not choose.
    LobbySelectTalentViewData data{
        delegate_->lstTalent(), delegate_->playerTalent(), delegate_->playerLv(),
        [chosen = Ref(delegate_.get())](int talent) { chosen->SelectTalent(talent); },
        !delegate_->isObserve()};
    Core()->UI().Show("LobbyArenaSelectTalentPanel", {talentChoice = std::move(data)});
}

void LobbyArenaInfoPanel::OnPet() {
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Pet);
    // An event is enough, since LobbyArenaGroupPanel has opened the pet panel already in rooms
    // that show this button.
    Raise(LobbyEvent::LOBBY_ARENA_SHOW_SELECTPET);
}

void LobbyArenaInfoPanel::OnRune() { Raise(LobbyEvent::SELECT_OPEN_RUNE_VIEW); }
void LobbyArenaInfoPanel::OnWay() { Core()->UI().Show("LobbyRecommendWayPanel"); }

// ---- The room

void LobbyArenaInfoPanel::OnObserved(const EventArg& player) {
    // The argument is untyped; anything but a delegate is ignored.
    if (const auto* const changed = player.As<IArenaInfoDelegate>()) OnSeats(*changed);
}

void LobbyArenaInfoPanel::OnSeats(const IArenaInfoDelegate& changed) {
    // Several delegates can raise the same events, so only the one on show counts, compared by
    // address. The address of a reference is never null, so this also returns when there is no
    // delegate, and the calls below rely on that.
    if (&changed != delegate_.get()) return;
    seatList->Show(delegate_->lstSeatLeft());
    seatListRight->Show(delegate_->lstSeatRight());
    RefreshCampTip();
    hero_->ShowSkin(delegate_->playerSkin());
    hero_->ShowHero(delegate_->playerHero(), delegate_->playerSkin());
    RefreshButtons();
    const bool hasHero = delegate_->playerHero() != 0;
    // Stays hidden behind an open chat; OnChatHide brings it back.
    beizhanBack->SetActive(hasHero && !isChatViewVisible_);
    recommendWayButton->SetActive(hasHero && RoomHelper::IsOpenRecommendWay());
    RefreshTalentView();
    RefreshPetView();
    if (hasHero) RefreshRune();
}

void LobbyArenaInfoPanel::RefreshRows() {
    // Redraws the rows without giving the lists new seats, so it suits changes outside the seats,
    // such as who is speaking.
    seatList->RefreshAll();
    seatListRight->RefreshAll();
}

void LobbyArenaInfoPanel::RefreshButtons() {
    // Confirming swaps the start button for the cancel button in the ladder. In other rooms a
    // confirmed player sees neither.
    const bool open = !delegate_->isObserve() && !TrainingArenaSelectInfoMgr::bTrainSelect,
               confirmed = delegate_->playerConfirm();
    startButton->SetActive(open && !confirmed);
    // Without a hero the start button stays visible but gray.
    UITools::SetButtonGray(startButton.get(), delegate_->playerHero() < 1);
    // In the ladder players may change their minds.
    cancelButton->SetActive(open && confirmed && RoomMgr::Instance().IsMatch_Rank());
}

void LobbyArenaInfoPanel::OnResultCode(const ResultCodeArgs& result) {
    namespace Id = GameMsg::ELobbyMsgProto;
    // Zero means success; a failed request leaves the buttons alone.
    if (!delegate_ || result.resultCode != 0) return;
    const bool confirmed = result.protoId == Id::AILadderConfirmSelectHero;   // the same in all rooms
    if (!confirmed && result.protoId != Id::RankLadderDeselectHero) return;
    // Swaps the buttons on the reply itself, without waiting for the seat update that runs
    // RefreshButtons.
    startButton->SetActive(!confirmed);
    cancelButton->SetActive(confirmed && RoomMgr::Instance().IsMatch_Rank());
}

// In the last seconds, nobody can take back their hero.
void LobbyArenaInfoPanel::OnCountDown() {
    // The gray remains until the next OnShow.
    if (cancelButton->Visiable()) UITools::SetButtonGray(cancelButton.get(), true);
}

void LobbyArenaInfoPanel::RefreshTalentView() {
    if (delegate_->playerHero() == 0) return;
    const int talent = delegate_->playerTalent();
    if (talent == 0) {
        GameLogging::Error("The player has no talent to show");
        talentButton->SetActive(true);
    }
    // An id missing from the table leaves the previous icon and name in place.
    if (const LobbySkillData* const row = LobbySkillDataMgr::Instance().GetSkillData(talent)) {
        talentImage->SetSpriteAsync(row->IcoPath);
        talentNameText->SetText(row->Name());
    }
}

void LobbyArenaInfoPanel::RefreshPetView() {
    // Pet events call this too, and they can come without a delegate.
    if (!delegate_) return;
    const PetItemData* const row = PetItemDataMgr::Instance().Get(delegate_->playerPet());
    // A name is kept only if the pet is in the table, so a name that isn't empty proves that row
    // can be dereferenced below.
    const std::string name = row ? delegate_->playerPetName() : "";
    petImage->SetActive(!name.empty());
    petNameText->SetText(name.empty() ? LocalText("UI.Select.Pet") : name);
    if (!name.empty()) petImage->SetSpriteAsync(row->headPath);
}

// Shows which roles the player's side lacks.
void LobbyArenaInfoPanel::RefreshCampTip() {
    using enum HeroOccupationType;
    // Grows by one role per round. If Tank and Magic are lacking, the Tank round stores its text
    // alone and the Magic round joins both through Text.List.
    std::string missing;
    for (const auto& [role, key] :
         {std::pair(Shooter, "Occupation.Shooter"), {Tank, "Occupation.Tank"}, {Magic, "Occupation.Magic"}}) {
        // One seat with the role suffices. Seats without a known hero count for no role.
        const bool hasRole =
            std::ranges::any_of(delegate_->lstSeatLeft(), [role](const ArenaSetViewInfo& seat) {
                const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(seat.HeroId);
                return hero && hero->occupationType == role;
            });
        if (!hasRole)
            missing = missing.empty() ? LocalText(key) : LocalText("Text.List", missing, LocalText(key));
    }
    // A complete camp sends an empty argument, otherwise a text goes out; OnCampTip tells them
    // apart by asking for a string.
    Raise(LobbyEvent::SELECT_CAMP_TIP_UPDATE,
          missing.empty() ? EventArg() : LocalText("Camp.NotHave", missing));
}

void LobbyArenaInfoPanel::OnCampTip(const EventArg& argument) {
    constexpr float margin = 20;
    const auto* const missing = argument.As<std::string>();
    blueTipImage->SetActive(!missing);
    yellowTipImage->SetActive(missing);
    campTipText->SetText(missing ? *missing : LocalText("Camp.Good"));
    // Measured after SetText, because the width follows from the new text: a text 100 wide gets a
    // background of 120. The height is kept.
    UIRect back = (missing ? yellowTipImage : blueTipImage)->UiRect();
    back.SetSize({campTipText->preferredWidth() + margin, back.Size().y});
}

// ---- Panels above it

void LobbyArenaInfoPanel::OnShowDes(const ArenaSelectDescArgs& skill) {
    if (isChatViewVisible_) return;
    infoPanel->SetActive(true);
    heroSkillView->Show(skill.HeroId, skill.SkillId);
}

void LobbyArenaInfoPanel::OnHideDes() {
    // While the chat is open, closing is left to OnChatHide, which hides infoPanel as well.
    if (!isChatViewVisible_) infoPanel->SetActive(false);
}

void LobbyArenaInfoPanel::OnChatShow() {
    isChatViewVisible_ = true;
    chatBack->SetActive(true);
    beizhanBack->SetActive(false);
    campTips->SetActive(false);
}

void LobbyArenaInfoPanel::OnChatHide() {
    isChatViewVisible_ = false;
    infoPanel->SetActive(false);
    chatBack->SetActive(false);
    // The chat can close while there is no delegate, hence the test.
    beizhanBack->SetActive(delegate_ && delegate_->playerHero() != 0);
    campTips->SetActive(RoomMgr::Instance().IsMatch_Rank());
}

void LobbyArenaInfoPanel::OnHeroBattleShow(int seat) {
    // ShowTalent reads this index and hides the talent of the row beside the record. The rows have
    // to be redrawn for that to take effect.
    heroBattleIndex_ = seat;
    RefreshRows();
}

void LobbyArenaInfoPanel::OnHeroBattleHide() {
    // No row has index -1, so all talents may show again.
    heroBattleIndex_ = -1;
    RefreshRows();
}

// ---- Runes

void LobbyArenaInfoPanel::RefreshRune() {
    if (delegate_->isObserve()) return;   // watchedRunePage_ has that player's
    runePage_.SetContext(RunePageMgr::Instance().GetRunePage(delegate_->playerRunePage()));
}

void LobbyArenaInfoPanel::OnSetRunePage(RunePage* page) {
    // The name is read once, whereas the level is followed as it changes.
    currentRuneNameText->SetText(page->RunePageName);
    page->RuneTotalLevel.AddListener(bind<&This::OnRuneLevel>(this));
}

void LobbyArenaInfoPanel::OnRemoveRunePage(RunePage* page) {
    // Has to name the same method and object as OnSetRunePage, or the listener would stay on a
    // page that is no longer shown.
    page->RuneTotalLevel.RemoveListener(bind<&This::OnRuneLevel>(this));
}

void LobbyArenaInfoPanel::OnRuneLevel(int level) { currentRuneLevelText->SetText(std::to_string(level)); }

// ---- The time

void LobbyArenaInfoPanel::OnUpdate() {
    if (!delegate_) return;
    // Runs first, so that the times read below can be those of this frame.
    delegate_->OnUpdate();
    const int left = delegate_->cutTime(), last = delegate_->cutEffect();
    // std::exchange stores the new value and returns the old one, so the text is set only when the
    // number changes. A negative time leaves the text and the stored value untouched.
    if (left >= 0 && std::exchange(displayCutTime_, left) != left) ShowCutTime(left);
    // Runs once for each of the last seconds. At 3 it shows 3 on the clock, posts ui_count_down_3
    // and plays effect 1053.
    if (last >= 1 && std::exchange(displayCutEffect_, last) != last) {
        constexpr int firstEffect = 1050;
        ShowCutTime(last);
        // The clock's text was just overwritten, so the next time from cutTime() must be drawn
        // even if it equals the one before.
        displayCutTime_ = -1;
        WwiseHelper::PostUISoundEvent("ui_count_down_" + std::to_string(last));
        cutTimeEffect->Play(firstEffect + last);
        cutTimeEffect->SetNativeSize();
    }
    ShowExpireTime();

    Vector2 position;
    const bool down = Engine::Get().Input().Screen().GetInputState(0, position);
    // True in the frame in which the finger is lifted, wherever that happens. The exchange stands
    // first so that fingerDown_ stays current while the chat is open.
    if (std::exchange(fingerDown_, down) && !down && !isChatViewVisible_) Raise(LobbyEvent::ROOM_HIDE_DES);
}

void LobbyArenaInfoPanel::ShowCutTime(int seconds) {
    cutTimeText->SetText(LobbyTimerFormat::SetClockFormatMS(seconds));
}

void LobbyArenaInfoPanel::ShowExpireTime() {
    // A hero on trial takes precedence over a skin. With 3600 for the hero and 600 for the skin,
    // the hero's 3600 is shown; with 0 and 600, the skin's 600. If neither is above zero, image
    // and text are empty.
    const int hero = delegate_->playerHeroExpire(),
              expireTime = hero > 0 ? hero : delegate_->playerSkinExpire();
    expireTimeImage->SetActive(expireTime > 0);
    expireTimeText->SetText(
        expireTime < 1 ? ""
                       : LocalText(hero > 0 ? "Lobby.HeroExperienceTime" : "Lobby.HeroSkinExperienceTime",
                                   LobbyTimerFormat::GetCutDownTime(expireTime)));
}

// ---- A seat

void LobbyArenaInfoPanel::UISeatListItemBusiness::OnInit() {
    // The description is meant to last as long as the touch, so both its start and its end are
    // needed, not a click.
    talentButton->onTouchDown.Add(bind<&UISeatListItemBusiness::OnPointerItemTalentDown>(this));
    talentButton->onTouchUp.Add(bind<&UISeatListItemBusiness::OnPointerItemTalentUp>(this));
}

const ArenaSetViewInfo* LobbyArenaInfoPanel::UISeatListItemBusiness::Seat() const {
    // Looked up anew on each call, so that a row never holds on to a seat from an outdated list.
    // The item's context tells which of the two lists the row is in.
    if (!panel.delegate_) return nullptr;
    return Entry(Item()->Context() == panel.seatList.get() ? panel.delegate_->lstSeatLeft()
                                                           : panel.delegate_->lstSeatRight())
        .get();
}

void LobbyArenaInfoPanel::UISeatListItemBusiness::OnRefresh() {
    // Lets a row without a seat take the same path as the others, which blanks its texts and hides
    // its buttons. It is static because the reference below must not outlive it.
    static const ArenaSetViewInfo empty;
    const ArenaSetViewInfo& seat = Seat() ? *Seat() : empty;
    // An occupied seat can only come from the delegate, so testing isOccupied first makes it valid
    // to dereference delegate_ after it.
    const bool isOccupied = !seat.SummonerId.empty(),
               isOwn = isOccupied && seat.SummonerId == panel.delegate_->playerSummonerId();
    micPhone->SetActive(isOccupied);
    heroButton->SetActive(isOccupied);
    heroButton->SetInteractable(RoomMgr::Instance().IsEnableHeroBattle());
    playerFrame->SetActive(isOwn);
    nameText->SetText(seat.SummonerName);
    // Set in both cases, since the row may have shown the player's own seat before.
    nameText->SetColor(isOwn ? GlobalDefine::ColorYellow : Color());
    ShowHero(seat);
    ShowTalent(seat);
    ShowState(seat.HeroState);
}

void LobbyArenaInfoPanel::UISeatListItemBusiness::ShowHero(const ArenaSetViewInfo& seat) {
    using namespace GameData::RecommendWay;
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(seat.HeroId);
    if (hero)
        head->SetSpriteAsync(hero->squareHeadPath);
    else
        head->SetSprite(nullptr);
    roleNameText->SetText(hero ? hero->Name() : "");

    const bool showsLane = seat.HeroId != 0 && RoomHelper::IsOpenRecommendWay();
    wayImage->SetActive(showsLane);
    // Cleared first, so that neither the early return nor a lane missing from the table leaves an
    // old text.
    wayText->SetText("");
    const Ref<Summoner> player = showsLane ? SummonerMgr::Instance().GetSummoner(seat.SummonerId) : nullptr;
    // player is also null when no lane is to be shown, so one test covers all the reasons to hide
    // the image.
    if (!player || player->SummonerInfo->CurWay == RecommendWayType::None) return wayImage->SetActive(false);
    if (const auto* const lane =
            RecommendWayMgr::Instance().GetRecommendWayDesData(player->SummonerInfo->CurWay))
        wayText->SetText(lane->WayDes());
    else
        GameLogging::Error("Lane {0} is missing from the lane table", player->SummonerInfo->CurWay);
}

void LobbyArenaInfoPanel::UISeatListItemBusiness::ShowTalent(const ArenaSetViewInfo& seat) {
    const LobbySkillData* const row = LobbySkillDataMgr::Instance().GetSkillData(seat.TalentId);
    // The checks stand in this order because the icon path can be read only if the talent is in
    // the table.
    const bool shown = row && !row->IcoPath.empty() && panel.heroBattleIndex_ != Index();
    talentButton->SetActive(shown);
    if (shown) talent->SetSpriteAsync(row->IcoPath);
}

void LobbyArenaInfoPanel::UISeatListItemBusiness::ShowState(SlotState state) {
    constexpr Color selecting{0.52f, 0.54f, 0.55f, 1};
    const bool open = state == SlotState::Selecting;
    // Runs after ShowHero and has the last word: in any state but these two the portrait is
    // hidden, even if a sprite was just set. It is tinted while the player is still choosing.
    head->SetActive(open || state == SlotState::Selected);
    head->SetColor(open ? selecting : Color());
    selectText->SetActive(open);
}

void LobbyArenaInfoPanel::UISeatListItemBusiness::OnClick() {
    // The delegate numbers the seats of both camps in one sequence, so row 2 on the right is seat
    // 2 + seatsPerCamp.
    if (panel.delegate_)
        panel.delegate_->SelectSeat(Item()->Context() == panel.seatList.get() ? Index()
                                                                              : Index() + seatsPerCamp);
}

void LobbyArenaInfoPanel::UISeatListItemBusiness::OnClickItemHeadBtn() {
    const ArenaSetViewInfo* const seat = Seat();
    if (!seat || seat->HeroState == SlotState::NotSelect) return;
    // Index() goes out without the camp's offset, which LobbyArenaHeroBattlePanel accepts, as it
    // reduces seats to one camp anyway. IsSelf compares with the local player, not with the one
    // being observed.
    ArenaHeroRateAndTimes record{seat->SummonerId, seat->HeroId,
                                 seat->SummonerId == SummonerMgr::Instance().PlayerUid, Index()};
    Raise(LobbyEvent::SELECT_HERO_SHOW_HERO_BATTLE, record);
}

void LobbyArenaInfoPanel::UISeatListItemBusiness::OnPointerItemTalentDown() {
    const ArenaSetViewInfo* const seat = Seat();
    if (!seat || seat->TalentId == 0) return;
    ArenaSelectDescArgs args{SkillDataMgr::commonRoleID, seat->TalentId};
    Raise(LobbyEvent::ROOM_SHOW_DES, args);
}

void LobbyArenaInfoPanel::UISeatListItemBusiness::OnPointerItemTalentUp() {
    // OnUpdate raises this as well when the finger is lifted; hiding the description twice changes
    // nothing.
    Raise(LobbyEvent::ROOM_HIDE_DES);
}
}   // namespace GameUI
