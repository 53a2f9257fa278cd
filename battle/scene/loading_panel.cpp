/*
 * Shows the battle's loading screens and picks their hints. SetContent turns the seats of the
 * current room into cards, split into an upper and a lower list, and each list row reads its card
 * through Info to draw the player. Row updates raise the displayRate of the cards, and the panel's
 * own update publishes the rate of the followed card as DisplayRate in BattleLoadingData. The
 * lesson panel works the other way: it reads that shared data and raises DisplayRate itself.
 * Spectators get a countdown in place of hints, and its end is announced by an event.
 */
#include "battle/scene/loading_panel.h"
#include "base/fatal_define.h"
#include "base/game_time.h"
#include "battle/scene/events.h"
#include "battle/scene/loading_data.h"
#include "battle/view/events.h"
#include "battle/watching/events.h"
#include "core/app/scene_universe_mgr.h"
#include "core/behavior/newbie_text.h"
#include "core/events/ui_event_manager.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/actors/actor_tables.h"
#include "lobby/actors/lobby_skills.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/players/hero_pictures.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/np_score_tables.h"
#include "lobby/profile/rank_names.h"
#include "lobby/profile/society.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/referee.h"
#include <random>

using namespace GameUI;
namespace Event = UILogicEventDefine;
using MobaRoom::RoomType;

// One generator, seeded at the first call, serves both the choice of hints and the random steps of
// the progress.
static std::minstd_rand& Random() {
    static std::minstd_rand random(std::random_device{}());
    return random;
}

// These subscriptions live in whileStarted_ until OnEnd clears it. They are made here rather than
// in OnShow, so they don't depend on the panel having been shown.
void BattleLoadingPanel::OnStart() {
    ListenTo<&This::SetContent>(whileStarted_, this, Event::UILogicEvent_LoadingAllUser);
    ListenTo<&This::OnNextScene>(whileStarted_, this, Event::UILogicEvent_NextScene);
    ListenTo<&This::OnWatchBegins>(whileStarted_, this, Event::UILogicEvent_WatchBattleInsStart);
}

// SetContent has to run before middleArea is queried, because it decides there whether both teams
// have cards. If they do, the middle is hidden again for a second so that ShowVersus can bring it
// in with picture, sound and vibration.
void BattleLoadingPanel::OnShow() {
    Listen<&This::SetContent>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    Listen<&This::OnRefereeExit>(BattleEvent::BATTLE_REFEREE_EXIT_ROOM);
    SetContent();
    const bool isReferee = SummonerMgr::Instance().IsReferee();
    leaveButton->SetActive(isReferee);
    // Cleared first because SetTips can return without setting a text, and a referee gets no hint.
    tipText->SetText("");
    watchCountDownText->SetText(isReferee ? LocalText("Loading.Watch") : "");
    if (!isReferee) SetTips();
    const bool versus = middleArea->Active();
    uiEffectVs->SetActive(versus);
    if (!versus) return;
    constexpr int versusDelayMs = 1000;
    middleArea->SetActive(false);
    Core()->Timer().AddTimer(versusDelayMs, bind<&This::ShowVersus>(this));
}

void BattleLoadingPanel::ShowVersus() {
    uiEffectVs->Play(1153);
    uiEffectVs->SetNativeSize();
    WwiseHelper::PostUISoundEvent("ui_vs");
    middleArea->SetActive(true);
    mainPanel->PlayVibrate();
}

// Picks the background for the scene that is about to load; three scenes share one picture and the
// rest share the other.
void BattleLoadingPanel::OnNextScene(SceneType scene) {
    using enum SceneType;
    const bool isSmallMap =
        scene == NewPlayerMap1V1 || scene == SingleWayBattle || scene == BattlePreciseTeach;
    bg5V5->SetTexture(isSmallMap ? "Assets/EditorResources/StaticImage/Loading/loading016.png"
                                 : "Assets/EditorResources/StaticImage/Loading/loading001.png");
}

// Rebuilds the cards from scratch whenever the room changes. New cards start at a displayRate of
// 0, and the rows fill it in again from the seat's rate at their next update. Without a room both
// vectors stay empty and the lists aren't shown again.
void BattleLoadingPanel::SetContent() {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    up_.clear();
    down_.clear();
    if (!room) return;
    const bool isReferee = SummonerMgr::Instance().IsReferee();
    bool isInSecondTeam = false;
    for (const MobaRoom::SeatInfo& seat : room->RoomInfo->SeatsInfo) {
        const Ref<Summoner> player = seat.Summoner();
        // Empty seats and referees get no card, so neither can make a team count as present.
        if (!player || seat.Camp == MobaRoom::Camp::Referee) continue;
        const Ref<LoadingItemInfo> card = make<LoadingItemInfo>();
        (seat.Camp == MobaRoom::Camp::CampA ? up_ : down_).push_back(card);
        card->summoner = player;
        // A player follows their own card; a referee follows the card of the summoner chosen in
        // RefereeManager.
        if (player->IsPlayer() ||
            (isReferee && player->InstanceID() == RefereeManager::Instance().currRefereeSummonerId()))
            followed_ = card;
        isInSecondTeam |= player->IsPlayer() && seat.Camp == MobaRoom::Camp::CampB;
    }
    const bool hasBothTeams = !up_.empty() && !down_.empty();
    middleArea->SetActive(hasBothTeams);
    // With a single team there is nothing to face, so both lists move to the origin of their
    // parent.
    if (!hasBothTeams)
        for (UIList* const list : {upList.get(), downList.get()}) list->UiRect().SetPositionUi({});
    // Puts the player's own team on top: someone in camp B sees camp B in the upper list. Rows
    // must therefore tell teammates by their list and not by the camp. A spectator has no card of
    // their own, so camp A stays on top.
    if (isInSecondTeam) std::swap(up_, down_);
    upList->Show(up_);
    downList->Show(down_);
}

void BattleLoadingPanel::SetTips() {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    if (!room) return GameLogging::Error("Can't choose loading tips: the battle has no room");
    // A type of room without its own set gets the common one through GetMapIDBy, so null means
    // that the chosen set itself is missing.
    const LoadingTipData* const tips = LoadingTipDataMgr::Instance().GetDataBy(room->RoomInfo->Type);
    if (!tips || tips->tipData.empty()) return;
    // The distribution includes both ends, hence the size minus 1: three hints give an index from
    // 0 to 2. The check for an empty set above keeps the subtraction from wrapping around.
    const auto chosen = std::uniform_int_distribution<std::size_t>(0, tips->tipData.size() - 1)(Random());
    const std::string& key = tips->tipData[chosen].context;
    const std::string text = LocalText(key);
    // Falls back to the key, so that a missing translation still shows something.
    tipText->SetText(text.empty() ? key : text);
}

void BattleLoadingPanel::OnUpdate() {
    if (followed_) BattleLoadingData::Instance().DisplayRate = followed_->displayRate;
    if (countDownStart_) UpdateCountdown();
}

// ---- For spectators

void BattleLoadingPanel::OnWatchBegins(std::uint32_t frame) {
    constexpr std::int64_t maxMs = 105'000;   // leaves at least 15 seconds
    // Sets the start back by the time that the broadcast has already run. If the frames so far
    // amount to 30 seconds, the countdown starts at 90 instead of 120. The cap of 105 seconds
    // keeps a late arrival from skipping it. The frame number is widened to 64 bits before the
    // multiplication.
    countDownStart_ =
        Clocks::Client().Now() - std::min(std::int64_t(frame) * VirtualTime::ONE_FRAME_TIME, maxMs);
}

void BattleLoadingPanel::UpdateCountdown() {
    constexpr std::int64_t countdownMs = 120'000;
    // Whole seconds, rounded towards zero: 1999 ms left show as 1, and 999 ms already count as 0
    // and end the countdown.
    const std::int64_t left = (countdownMs - (Clocks::Client().Now() - *countDownStart_)) / 1000;
    watchCountDownText->SetText(left > 0 ? LocalText("Loading.WatchIn", UIToolsOld::GetTime(left)) : "");
    if (left > 0) return;
    // Reset before the event is raised, so OnUpdate doesn't come back here and the end is
    // announced once per countdown.
    countDownStart_.reset();
    Raise(Event::UILogicEvent_LoadingCountDownFinish, true);
}

void BattleLoadingPanel::OnRefereeExit() { SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby); }

// ---- A card

BattleLoadingPanel::LoadingItemInfo* BattleLoadingPanel::LoadingListItemBusiness::Info() const {
    // The list that holds the row selects the vector, which matches what SetContent passed to that
    // list after its swap. Callers check the result for null before using it.
    return Entry(IsInUpperList() ? panel.up_ : panel.down_).get();
}

void BattleLoadingPanel::LoadingListItemBusiness::OnRefresh() {
    const LoadingItemInfo* const card = Info();
    if (!card) return;
    const Summoner& player = *card->summoner;
    // The upper list is the player's own team. Referees see the details of both teams.
    const bool isTeammate = SummonerMgr::Instance().IsReferee() || IsInUpperList();
    ShowHero(player);
    // The steps below set a picture only where they find data, so without this a refreshed row
    // would keep the pictures of its former player.
    for (UIImage* const image :
         {talentImage.get(), masteryImage.get(), rankFrameImage.get(), petImage.get(), lampImage.get()})
        image->SetSprite(nullptr);
    // A missing talent is logged only if a hero is chosen and the talent is 0; an id that the
    // table doesn't know leaves the image empty without a message.
    if (const LobbySkillData* const talent =
            LoadingSkillDataMgr::Instance().GetSkillData(player.UserInfo.TalentSkill))
        talentImage->SetSprite(talent->IcoPath);
    else if (player.UserInfo.Hero && player.UserInfo.TalentSkill == 0)
        GameLogging::Error("Player {0} has no talent", player.UserInfo.Iduser);
    masteryText->SetActive(false);
    if (isTeammate) {
        ShowMastery(player);
        ShowRank(player);
    }
    ShowPraise(player);
    ShowEquipment(player, isTeammate);
    userNameText->SetPlayer(player.SummonerInfo->Look());
    playerFrameImage->SetActive(player.IsPlayer());
}

void BattleLoadingPanel::LoadingListItemBusiness::ShowHero(const Summoner& player) {
    // The hero and skin chosen for this battle come first. Without them, the hero from the
    // summoner's info and that hero's default skin are used.
    const int hero = player.UserInfo.Hero ? player.UserInfo.Hero : player.SummonerInfo->HeroId(),
              skin = player.UserInfo.Skin ? player.UserInfo.Skin : DefaultSkin(hero);
    if (skin == 0) return;
    const CharacterCardData* const card = CharacterCardDataMgr::Instance().Get(skin);
    if (!card) return GameLogging::Error("Skin {0} has no card for the loading screen", skin);
    constexpr int loadingScreen = 11;
    if (const SkinItemData* const data = SkinItemDataMgr::Instance().Need(skin))
        SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(*tagImage, data,
                                                               Item()->rectTransform().Size(), loadingScreen);
    // The picture arrives later; OnCard then hides the placeholder behind it.
    cardImage->SetTextureAsync(card->cardPath, false, bind<&LoadingListItemBusiness::OnCard>(this));
    const DynamicCharacterData* const actor = LoadingDynamicCharacterDataMgr::Instance().GetData(hero);
    if (!actor) return;
    const std::string name = LocalText(Format("{0}.{1}", "ActorName", actor->RoleID));
    const char* const tag = IsInUpperList() ? "name" : "ename";   // blue or red, also for referees
    // A skin number other than 0 puts the card's description before the name, as in
    // "<skin>description</skin>  <name>hero</name>"; number 0 shows the name alone.
    heroNameText->SetText(SkinNumber(skin)
                              ? Format("<skin>{0}</skin>  <{2}>{1}</{2}>", card->CardDesc(), name, tag)
                              : Format("<{1}>{0}</{1}>", name, tag));
}

void BattleLoadingPanel::LoadingListItemBusiness::ShowMastery(const Summoner& player) {
    const MasteryItemData* const mastery =
        MasteryItemDataMgr::Instance().GetMasteryItemData(player.UserInfo.HeroMastery);
    if (!mastery) return;
    masteryImage->SetSprite(mastery->loadingIconPath);
    // OnRefresh has hidden this text, so it appears only for a mastery level of 1 or more.
    masteryText->SetActive(mastery->masteryLevel >= 1);
    masteryText->SetText(std::to_string(mastery->masteryLevel));
}

void BattleLoadingPanel::LoadingListItemBusiness::ShowRank(const Summoner& player) {
    // A ladder level below 1 is treated as 1, so a player without a rank gets the first frame.
    const int level = std::max(1, player.SummonerInfo->LadderLevel);
    if (const RankNameIconData* const rank = UserRankNameIconDataMgr::Instance().Get(level))
        rankFrameImage->SetSpriteAsync(rank->borderPath);
    else
        GameLogging::Fatal(FatalDefine::BattleLoadingPanelNullException, "Rank {0} has no frame", level);
}

void BattleLoadingPanel::LoadingListItemBusiness::ShowPraise(const Summoner& player) {
    const auto level =
        ClickGoodLevelDataMgr::Instance().GetClickGoodLevelDataByNum(player.SummonerInfo->ClickGoodNum);
    clickGoodImage->SetActive(level.reached);
    if (level.reached) clickGoodImage->SetSprite(level.data.icon);
}

void BattleLoadingPanel::LoadingListItemBusiness::ShowEquipment(const Summoner& player, bool isTeammate) {
    const PetItemData* const pet = PetItemDataMgr::Instance().Get(player.UserInfo.PetType);
    const int lampSkinId = player.UserInfo.EyeSkin;
    const PropItemData* const lamp =
        lampSkinId ? PropItemDataMgr::Instance().GetPropItemById(lampSkinId) : nullptr;
    if (pet) petImage->SetSprite(pet->headPath);
    if (lamp) lampImage->SetSprite(lamp->iconPath);
    // Opponents' rune pages are blanked out, while their pet and lamp remain visible.
    runesText->SetText(isTeammate ? player.SummonerInfo->RunePageName : "");
}

// Advances the progress slowly while no update arrives from a player.
void BattleLoadingPanel::LoadingListItemBusiness::OnUpdate(float) {
    LoadingItemInfo* const card = Info();
    if (!card) return;
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    // Without a room the row goes on with the last rate it knew.
    if (room) rate_ = room->RoomInfo->GetSeatInfoRate(card->summoner->InstanceID());
    // During the countdown, only the followed player shows progress.
    const bool hidesProgress = panel.countDownStart_ && panel.followed_.get() != card;
    // AI players and cards hidden by the countdown jump to 100. Otherwise a higher reported rate
    // wins: 50 becomes 60 when 60 arrives. Without news, a value from 50 to 94 grows by 0 to 2 per
    // update, so guessing stops at 95 or 96 at the latest. No branch lowers the value, so a card
    // hidden once stays at 100 until SetContent replaces it.
    if (card->summoner->SummonerType == SummonerType::AI || hidesProgress)
        card->displayRate = 100;
    else if (rate_ > card->displayRate)
        card->displayRate = rate_;
    else if (card->displayRate >= 50 && card->displayRate <= 94)
        card->displayRate += std::uniform_int_distribution(0, 2)(Random());
    progressText->SetText(Format("{0}%", card->displayRate));
}

// ---- Lessons

void BattleLoadingNewPlayer1V1Panel::OnShow() {
    processImage->SetFillAmount(float(BattleLoadingData::Instance().DisplayRate) / 100);
    processText->SetText(NewbieTextDataMgr::Instance().GetText("6000"));
}

void BattleLoadingNewPlayer1V1Panel::OnUpdate() {
    BattleLoadingData& data = BattleLoadingData::Instance();
    // Takes the larger value so that the bar can't run backwards when LoadingRate lags behind what
    // is displayed.
    data.DisplayRate = std::max(data.DisplayRate, data.LoadingRate);
    processImage->SetFillAmount(float(data.DisplayRate) / 100);
}

// ---- Tips

FIELDS(TipTypeData, FIELD(mID), FIELD(mmRoomTypt))
FIELDS(LoadingTipTypeDataObject::LoadingTipTypeListID, FIELD(mTypeListID))
FIELDS(LoadingTipTypeDataObject, FIELD(staticData))
FIELDS(LoadingTipData::TipIdData, FIELD(id), FIELD(context))
FIELDS(LoadingTipData, FIELD(tipData))
FIELDS(LoadingTipDataObject, FIELD(staticData))

void LoadingTipDataMgr::OnLoad() {
    // Emptied first, so after a failed load GetMapIDBy finds no row and every type of room uses
    // the common set.
    types_.clear();
    if (const auto table = ResourcesMgr::Instance().GetRes<LoadingTipTypeDataObject>(types))
        types_ = std::move(table->staticData.mTypeListID);
    else
        GameLogging::Error("The loading tip type table is missing: {0}", types);
}

int LoadingTipDataMgr::GetMapIDBy(RoomType room) const {
    constexpr int commonMapId = 100;
    // The first row for the type of room wins; a type without a row uses set 100.
    const auto type = std::ranges::find(types_, room, &TipTypeData::mmRoomTypt);
    return type == types_.end() ? commonMapId : type->mID;
}
