/*
 * Draws one seat of a draft list and keeps it current while its player picks, bans or swaps.
 * OnRefresh turns the row index into a seat of the room and puts that seat's summoner into
 * player_, which attaches the listeners in OnSetPlayer. From then on changes of hero, step or wish
 * update just their part of the row. OnUpdate draws the clock only during the player's turn.
 * Wishes appear in a box that a timer closes, and the user's own wishes also go to the chat.
 */
#include "lobby/select/draft/lobby_bp_summoner_item.h"
#include "core/app/global_define.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/signal_colors.h"
#include "lobby/actors/skill_tables.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/draft/events.h"
#include "lobby/select/draft/lobby_bp_helper.h"
#include "lobby/select/events.h"
#include "lobby/select/recommend_way_mgr.h"
#include "lobby/select/referee.h"
#include "platform/device/device.h"
#include "protocol/limits.h"

using namespace MobaRoom;
using enum LobbyBPDefine::PlayerStep;

namespace GameUI {

namespace {
constexpr int lastSeconds = 5;
constexpr Color red = amissColor;

// Null if the table has no such hero. The methods below use that to hide an icon or leave it
// alone.
const HeroItemData* HeroOf(int id) { return HeroItemDataMgr::Instance().GetHeroItemData(id); }

void ShowAndPlay(UIFxImage& effect) {
    effect.SetActive(true);
    effect.Play();
}
}   // namespace

void LobbyBPSummonerItem::ShowEmpty() {
    for (const Ctl<UIComponent>* const control : {&wantBox, &wayArea, &wantTipArea, &usualHeroes})
        (*control)->SetActive(false);
    icon->SetActive(false);
    talent->SetActive(false);
    exchangeButton->SetActive(false);
    exchangingText->SetActive(false);
    nameText->SetText("");
}

void LobbyBPSummonerItem::OnRemovePlayer() {
    // Cleared first, so that no change of the former player can draw into the emptied row.
    watching_.Clear();
    ShowEmpty();
}

void LobbyBPSummonerItem::OnDispose() {
    player_.SetContext(nullptr);
    // The timer is bound to this row, so it may not outlive it.
    if (boxTimer_) Core()->Timer().RemoveTimer(std::exchange(boxTimer_, nullptr));
}

// ---- The player

void LobbyBPSummonerItem::OnRefresh() {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room) return GameLogging::Error("Can't show a player: the room no longer exists");
    // Left rows take the ally camp and right rows the other one. If the ally camp is CampB, the
    // left row with index 2 gets false here and shows seat 2 + seatsPerCamp.
    const bool isCampA = isLeft_ == (SummonerHelper::GetAllyCamp() == Camp::CampA);
    seat_ = isCampA ? Index() : Index() + seatsPerCamp;
    const SeatInfo* const seat = room->RoomInfo->SeatAt(seat_);
    if (!seat) return;
    player_.SetContext(seat->Summoner());
    // The steps below read the player's data, so a seat without a player ends here.
    if (!Player()) return;
    ShowExchange();
    ShowFrequentHeroes();
    // Opponents stay anonymous for now.
    const bool showsName =
        SummonerMgr::Instance().IsReferee() || Player()->Camp == SummonerHelper::GetMainPlayerCamp();
    // The number counts within the camp: seat seatsPerCamp + 3 becomes index 3.
    nameText->SetText(showsName
                          ? Player()->SummonerInfo->Name
                          : LocalText(Format("BP_Enemy_Summoner_Name_Index_{0}", seat_ % seatsPerCamp)));
    nameText->SetColor(Player() == LobbyBPHelper::ShownPlayer() ? GlobalDefine::ColorYellow : Color());
}

void LobbyBPSummonerItem::OnSetPlayer(Summoner* player) {
    // Every listener below goes through watching_, which OnRemovePlayer clears in one go. One
    // added past it would stay on the old player when the seat changes hands.
    SummonerBPInfo& draft = *player->SummonerBPInfo;
    player->SummonerInfo->HeroIDNotifier.AddListener(watching_.bind<&This::OnHeroID>(this));
    player->SummonerViewNotifier.AddListener(watching_.listener(this));
    draft.SelectPickHero.AddListener(watching_.bind<&This::OnSelectPickHero>(this));
    draft.WantBankHero.AddListener(watching_.bind<&This::OnWantBanHero>(this));
    draft.WantPickHero.AddListener(watching_.bind<&This::OnWantPickHero>(this));
    draft.PlayerStep.AddListener(watching_.bind<&This::OnPlayerStep>(this));
}

// Needs a player, so callers check for one first.
bool LobbyBPSummonerItem::IsAlly() const { return Player()->Camp == SummonerHelper::GetAllyCamp(); }

void LobbyBPSummonerItem::ShowFrequentHeroes() {
    const std::vector<int>& heroes = Draft().OftenUseHeroes;
    // Only teammates and spectators see the usual heroes, and only until the player has a hero.
    const bool maySeeHeroes = SummonerMgr::Instance().IsReferee() ||
                              Player()->Camp == SummonerHelper::GetMainPlayerCamp(),
               shown = maySeeHeroes && !heroes.empty() && Player()->SummonerInfo->HeroId() == 0;
    usualHeroes->SetActive(shown);
    if (!shown) return;
    for (std::size_t i = 0; i < usualHeroImages.size(); ++i) {
        // With two usual heroes, the images from the third on are hidden. Heroes beyond the last
        // image are ignored.
        const HeroItemData* const hero = i < heroes.size() ? HeroOf(heroes[i]) : nullptr;
        usualHeroImages[i]->SetActive(hero);
        if (hero) usualHeroImages[i]->SetSpriteAsync(hero->roundHeadPath);
    }
}

void LobbyBPSummonerItem::OnHeroID(int hero, int last) {
    const HeroItemData* const row = HeroOf(hero);
    icon->SetActive(row);
    // There was no hero and there is none now, so no entry in the hero list has changed.
    if (hero == 0 && last == 0) return;
    // Both entries change: going from hero 4 to 7 frees one and takes the other.
    for (const int changedHero : {last, hero})
        LobbyBPDataManager::Instance().UpdateHeroItemState(changedHero);
    if (row) {
        icon->SetSpriteAsync(row->roundHeadPath);
        usualHeroes->SetActive(false);
    }
    // The tentative pick is over once the hero ID changes. Setting 0 leads to OnSelectPickHero,
    // which hides the tip.
    Draft().SelectPickHero.SetValue(0);
}

void LobbyBPSummonerItem::OnRefreshSummonerView(Summoner* player) {
    const SkillDataSet* const talents = SkillDataMgr::Instance().CommonDataSet();
    const SkillData* const skill =
        talents ? talents->GetSkillDataObject(player->SummonerInfo->GeniusSkillId) : nullptr;
    if (skill) talent->SetSpriteAsync(skill->SkillModel.IconPath);
    // Remembered for ShowTalent, which OnPlayerStep also calls without looking up the talent
    // again.
    hasTalent_ = skill;
    ShowTalent();
    ShowWay();
    // The flag is read and cleared together, so that one change of hero plays the effect once,
    // however often the view is refreshed.
    if (std::exchange(player->SummonerBPInfo->IsChangeHero, false)) ShowNewHero();
}

// While the player is acting, the clock takes the talent's place.
void LobbyBPSummonerItem::ShowTalent() { talent->SetActive(hasTalent_ && !IsActing()); }

void LobbyBPSummonerItem::ShowWay() {
    const auto way = Player() ? Player()->SummonerInfo->CurWay : GameData::Item::RecommendWayType::None;
    wayArea->SetActive(RoomHelper::IsOpenRecommendWay() && !SummonerMgr::Instance().IsReferee() &&
                       int(way) != 0);
    if (const auto* const row =
            GameData::RecommendWay::RecommendWayMgr::Instance().GetRecommendWayDesData(way))
        wayText->SetText(row->WayDes());
}

void LobbyBPSummonerItem::ShowNewHero() {
    // The icon may have no animation attached. The head effect plays regardless.
    if (auto* const action = icon->GetTool<UAComponent>()) action->Play();
    ShowAndPlay(*headEffect);
}

// Spectators choose the player they watch.
void LobbyBPSummonerItem::OnClick() {
    if (!Player() || !SummonerMgr::Instance().IsReferee()) return;
    // Both fields are set before the events are raised, because the listeners redraw rows and
    // panels from them.
    RefereeManager::Instance().currRefereeIndex = seat_;
    RefereeManager::Instance().currRefereeSummoner = Player();
    Raise(LobbyEvent::OBSERVER_TARGET_CHANGE);   // for the pets
    Raise(LobbyEvent::REFEREE_REQUEST_RUNE_INFO, Player()->InstanceID());
    Raise(LobbyBPEventDefine::NotifyView_BPReferee_SelectWatcher, Player());
}

// ---- The player's turn

bool LobbyBPSummonerItem::IsActing() const {
    // A row without a player counts as PlayerStep_None, so OnUpdate and ShowTalent can ask without
    // a check of their own.
    const PlayerStep step = Player() ? Draft().PlayerStep.Value() : PlayerStep_None;
    return step == PlayerStep_Ban || step == PlayerStep_Pick;
}

void LobbyBPSummonerItem::OnPlayerStep(PlayerStep step) {
    turnEffect->SetActive(IsActing());
    turnStarEffect->SetActive(IsActing());
    exchangingText->SetActive(step == PlayerStep_Exchange &&
                              (IsAlly() || SummonerMgr::Instance().IsReferee()));
    // Only the user's own turn vibrates, not that of others in the list.
    if (IsActing() && Player()->IsPlayer())
        Device::Instance().Vibrate(SettingMgr::Instance().CurrentSetting().AliveVibrate.Value());
    if (step == PlayerStep_Picked) ShowNewHero();
    ShowTalent();
    ShowExchange();
    // Clears the clock of the last turn. It also sets shownTime_ to -1, which no remaining time
    // equals, so a new turn draws its first second at once.
    ShowTime(-1);
}

void LobbyBPSummonerItem::OnUpdate(float) {
    if (!IsActing()) return;
    // Held at 0 when the time has run out, since a negative value means "no clock" to ShowTime.
    const int left = std::max(LobbyBPDataManager::Instance().BPDataInfo.Value().LeftTime(), 0);
    if (left != shownTime_) ShowTime(left);
}

void LobbyBPSummonerItem::ShowTime(int seconds) {
    shownTime_ = seconds;
    // From 5 to 1 the time is red, with effect and sound. At 0 the text is hidden but the sound is
    // still raised, and -1 is silent.
    const bool last = seconds >= 0 && seconds <= lastSeconds;
    timeText->SetActive(seconds > 0);
    timeText->SetText(seconds > 0 ? std::to_string(seconds) : "");
    timeText->SetColor(last && seconds > 0 ? red : Color());
    timeEffect->Stop();
    if (last && seconds > 0) timeEffect->Play();
    if (last) Raise(LobbyBPEventDefine::UISound_CountDown);
}

// ---- A swap of heroes

bool LobbyBPSummonerItem::CanExchange() const {
    const Ref<Summoner> self = SummonerMgr::Instance().Player();
    // No swap with oneself, and none while the user is already in one.
    if (!self || Player()->IsPlayer() || self->SummonerBPInfo->PlayerStep.Value() == PlayerStep_Exchange)
        return false;
    const std::vector<int>& seats = self->SummonerInfo->CanSwapHeroList;
    // The list is searched for seat_, so it holds seat numbers and not hero IDs. The user must
    // also own the hero the other player has.
    return std::ranges::find(seats, seat_) != seats.end() && IsAlly() &&
           SummonerUserHeroManager::Instance().HasSummonerHero(Player()->SummonerInfo->HeroId());
}

void LobbyBPSummonerItem::ShowExchange() {
    // This asks for the step of the player in the row, while CanExchange looks at the user's own
    // step.
    exchangeButton->SetActive(Draft().PlayerStep.Value() == PlayerStep_PrewarAdjustment && CanExchange());
}

void LobbyBPSummonerItem::OnClickExchange() {
    if (Player()) LobbyBPHelper::RequestSwapHero(Player()->InstanceID(), Player()->SummonerInfo->HeroId());
}

// ---- Wishes

void LobbyBPSummonerItem::OnSelectPickHero(int hero) {
    wantTipArea->SetActive(hero > 0);
    if (const HeroItemData* const row = HeroOf(hero)) wantTipIcon->SetSpriteAsync(row->roundHeadPath);
}

// Reset to 0, so that the same wish triggers the listeners again.
void LobbyBPSummonerItem::OnWantBanHero(int hero) {
    // The reset below calls the listener again with 0. Without this line it would go round once
    // more for nothing.
    if (hero == 0) return;
    WantBoxShow(true, hero);
    Draft().WantBankHero.SetValue(0);
}

void LobbyBPSummonerItem::OnWantPickHero(int hero) {
    if (hero == 0) return;
    // The box is filled before the reset, as for bans.
    WantBoxShow(false, hero);
    Draft().WantPickHero.SetValue(0);
}

void LobbyBPSummonerItem::WantBoxShow(bool isBan, int heroId) {
    constexpr int shownMs = 2000;
    const HeroItemData* const hero = HeroOf(heroId);
    if (!hero) return;
    wantHeroIcon->SetSpriteAsync(hero->squareHeadPath);
    const std::string heroName = Format("{0} ({1})", hero->Name(), hero->FixedPos1());
    std::string rate;
    if (!RoomHelper::IsCustomRoom()) {
        // Read before it is reset below. Other players' rates come with their wish, so WantWinRate
        // has to be set before the wish triggers this; the user's own is worked out here.
        const int sentRate = Draft().WantWinRate.Value(),
                  winRate = Player()->IsPlayer() ? LobbyBPHelper::WinRate(heroId) : sentRate;
        Draft().WantWinRate.SetValue(0);
        // A ban shows no rate, but the sent one is still cleared, so that it can't appear with the
        // next wish.
        if (!isBan) rate = Format("{0}%", winRate);
    }
    // The colour mark is for the box only. The chat line below puts the rate in plain.
    wantHeroNameText->SetText(rate.empty() ? heroName
                                           : Format("{0} <color=#ffdb5c>{1}</color>", heroName, rate));
    // Only the wishing player's own client writes to the chat. If each client that shows the box
    // did, the team would read the line several times.
    if (Player()->IsPlayer())
        SendMsg(LocalText(isBan ? "BP_WantBanChatDes" : "BP_WantPickChatDes") + heroName +
                (rate.empty() ? "" : " " + rate));
    wantBox->SetActive(true);
    redBox->SetActive(isBan);
    blueBox->SetActive(!isBan);
    // A new wish starts the time over: one arriving after 1500 ms keeps the box open until 3500
    // ms.
    if (boxTimer_) Core()->Timer().RemoveTimer(boxTimer_);
    boxTimer_ = Core()->Timer().AddTimer(shownMs, bind<&This::OnBoxTimer>(this));
}

// The teammates read it in the chat.
void LobbyBPSummonerItem::SendMsg(const std::string& text) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room) return;
    const std::string line = "<wantBpChat>" + text + "</wantBpChat>";
    // The line is added to the local chat only if it was sent, so the user doesn't see a message
    // the team never got.
    if (RoomHelper::SendRoomChat(room->InstanceID(), line, ChatType::SHARE))
        Raise(LobbyBPEventDefine::AddWantBPChatData, line);
}
}   // namespace GameUI
