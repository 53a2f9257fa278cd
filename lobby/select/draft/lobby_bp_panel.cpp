/*
 * Fills the draft screen from two sources: the draft state in the data manager, and the summoner
 * held in viewer_, whose talent, pet, rune page and step drive the middle. OnShow sets the viewer,
 * subscribes to events and then draws the lists. Setting viewer_ attaches listeners to that
 * summoner, which lead to OnRefreshSummonerView and OnPlayerStep. OnUpdate runs two clocks, one
 * for the draft state and one for an open swap request, and writes a text only when its second
 * changes. OnHide empties the contexts, so that a hidden panel follows nobody.
 */
#include "lobby/select/draft/lobby_bp_panel.h"
#include "base/fatal_define.h"
#include "base/game_time.h"
#include "base/player_text.h"
#include "core/app/user_info_manager.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_enum.h"
#include "lobby/actors/skill_tables.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/battle_statistics.h"
#include "lobby/records/events.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/draft/events.h"
#include "lobby/select/draft/lobby_bp_business.h"
#include "lobby/select/draft/lobby_bp_helper.h"
#include "lobby/select/events.h"
#include "lobby/select/lobby_arena_select_talent_panel.h"
#include "lobby/shop/shop_items.h"
#include "net/ask_lobby.h"
#include "protocol/limits.h"
#include "protocol/messages/battle_records.h"

using namespace MobaRoom;
using enum LobbyBPDefine::BPStep;
using enum LobbyBPDefine::PlayerStep;

namespace GameUI {

namespace {
// The season is used for the lookup and request in OnShow and for storing the answer in
// OnStatisticsDataUpdate. They must agree, or the stored data would never be found.
constexpr int season = BattleStatistics::AllSeasons, lastSeconds = 5;
constexpr Color red = amissColor;

LobbyBPDataManager& DraftData() { return LobbyBPDataManager::Instance(); }
bool IsReferee() { return SummonerMgr::Instance().IsReferee(); }
Camp Other(Camp camp) { return camp == Camp::CampA ? Camp::CampB : Camp::CampA; }

// Null without a player or when the table has no row for the hero, so callers check the result.
const HeroItemData* HeroOf(const Ref<Summoner>& player) {
    return player ? HeroItemDataMgr::Instance().GetHeroItemData(player->SummonerInfo->HeroId()) : nullptr;
}
}   // namespace

void LobbyBPPanel::OnInit(UIPanel&) {
    exChangeView->SetActive(false);
    ShowMiddle(false);
}

void LobbyBPPanel::OnShow() {
    // Asked for only when the cache has nothing for this map and season. The answer arrives later,
    // in OnStatisticsDataUpdate.
    if (!BattleStatisticsManager::Instance().GetBattleStatisticsData(MapType::Valley, season)) {
        GameMsg::UserQueryBattleStatisticsRequest request;
        request.SType = decltype(request.SType)(MapType::Valley);
        request.SeasonId = season;
        TellLobby(request);
    }
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby_BP);
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Skin);
    watchedRunePage_->Follow();
    // Must come before the ban lists are drawn below: it sets allyCamp_, which decides whose bans
    // go left.
    SetPlayer();

    Listen<&This::OnRefreshBanHeroList>(LobbyBPEventDefine::NotifyView_RefreshBanHeroList);
    Listen<&This::OnRespSwapHero>(LobbyBPEventDefine::NotifyView_OnRespSwapHero);
    Listen<&This::OnRefreshAllySummonerList>(LobbyBPEventDefine::NotifyView_RefreshAllySummonerList);
    Listen<&This::OnRefereeSelectWatcher>(LobbyBPEventDefine::NotifyView_BPReferee_SelectWatcher);
    // After a lost connection the lobby sends the player's rooms one by one: the team's knows no heroes.
    Listen<&This::OnUpdateRecommendWay>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW,
                                        LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    Listen<&This::OnStatisticsDataUpdate>(LobbyEvent::LOBBY_USER_STATISTICSDATA_UPDATE);
    // The swap buttons in the rows depend on which heroes the user owns, so the list is drawn
    // again when that answer arrives.
    Listen<&This::OnRefreshAllySummonerList>(LobbyEvent::LOBBY_QUERY_HEROS_RESPONSE,
                                             LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    DraftData().BPDataInfo.AddListener(whileShown.bind<&This::OnBPDataInfo>(this));

    for (const auto* const list : {&leftSummonerList, &rightSummonerList}) (*list)->SetCount(seatsPerCamp);
    OnRefreshBanHeroList();
    delegate_.Show(*this);
    OnUpdateRecommendWay();
}

void LobbyBPPanel::OnHide() {
    // Runs OnRemoveViewer, which also clears isSwapRequested_. OnUpdate reads the viewer's swap
    // data without a null check and relies on this.
    viewer_.SetContext(nullptr);
    runePage_.SetContext(nullptr);
    watchedRunePage_->Unfollow();
    delegate_.Hide();
}

// ---- The player whose choices the middle shows

void LobbyBPPanel::SetPlayer() {
    // Without a player there is no ally camp to derive, so the camp, the texts and the viewer stay
    // as they were.
    if (!SummonerMgr::Instance().Player()) return;
    allyCamp_ = SummonerHelper::GetAllyCamp();
    for (const auto* const text : {&talentText, &petText})
        (*text)->SetText(LocalText(IsReferee() ? "BP.Look" : "BP.Change"));
    viewer_.SetContext(LobbyBPHelper::ShownPlayer());
}

void LobbyBPPanel::OnSetViewer(Summoner* viewer) {
    // Both listeners are kept in watchingViewer_, so that one Clear in OnRemoveViewer detaches
    // them before another summoner is watched.
    viewer->SummonerViewNotifier.AddListener(watchingViewer_.listener(this));
    viewer->SummonerBPInfo->PlayerStep.AddListener(watchingViewer_.bind<&This::OnPlayerStep>(this));
}

void LobbyBPPanel::OnRemoveViewer() {
    watchingViewer_.Clear();
    isSwapRequested_ = false;
}

void LobbyBPPanel::OnRefreshSummonerView(Summoner* viewer) {
    const SummonerInfo& info = *viewer->SummonerInfo;
    const SkillDataSet* const talents = SkillDataMgr::Instance().CommonDataSet();
    // The table or the row may be missing. The image then keeps its last talent.
    if (const SkillData* const talent = talents ? talents->GetSkillDataObject(info.GeniusSkillId) : nullptr)
        talentImage->SetSpriteAsync(talent->SkillModel.IconPath);
    const PetItemData* const pet = PetItemDataMgr::Instance().Get(info.PetId);
    petImage->SetActive(pet);
    // A player without a pet can still open the panel to choose one. A spectator can only look, so
    // without a pet the button is dead.
    petButton->SetInteractable(pet || !IsReferee());   // computer players have none
    if (pet) petImage->SetSpriteAsync(pet->headPath);
    // The user's own page comes from the user's page list, and another player's from what the
    // referee manager holds under that player's Uid.
    SetRunePage(viewer->IsPlayer() ? RunePageMgr::Instance().GetRunePage(info.RunePageId())
                                   : RefereeManager::Instance().GetRunePage(info.Uid, info.RunePageId()));
}

void LobbyBPPanel::OnSetRunePage(RunePage* page) {
    runePageNameText->SetText(page->RunePageName);
    page->RuneTotalLevel.AddListener(bind<&This::OnRuneLevel>(this));
}

void LobbyBPPanel::OnPlayerStep(PlayerStep step) {
    // Relies on the order of the enum: steps from PlayerStep_Picked on count as having a hero, and
    // earlier ones bring back the hero list.
    ShowMiddle(step >= PlayerStep_Picked);
    // Leaving the exchange step closes the question for both answers, and also when none was
    // given.
    if (step != PlayerStep_Exchange) {
        exChangeView->SetActive(false);
        // Only the player who was asked gets the question, not the one who asked. A spectator sees
        // it in either case.
        isSwapRequested_ = false;
    } else if (IsReferee() || Viewer()->SummonerBPInfo->ExChangeData.IsExChangeResponder) {
        OnExchangeRefreshView();
    }
    OnRefreshAllySummonerList();   // players who are swapping can't ask others
}

// Shows the heroes to choose from or, if the player has one, its skins and the other choices for the battle.
void LobbyBPPanel::ShowMiddle(bool hasHero) {
    // Safe to call on each step: a sub-panel is opened only if its reference is empty and closed
    // only if it is set. The exchange empties the reference while closing, so that a later call
    // opens the sub-panel anew.
    const auto show = [this](Weak<UIUniverse>& sub, const char* panel, bool shown) {
        if (shown && !sub) sub = ShowSub(panel, "HeroListContent");
        if (!shown && sub) HideSub(std::exchange(sub, {}).get());
    };
    show(heroList_, "LobbyBPHeroListPanel", !hasHero);
    show(heroInfo_, "LobbyBPHeroInfoPanel", hasHero);
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    talentButton->SetActive(hasHero);
    petButton->SetActive(hasHero);
    // Without a room the button is shown, since only a room can forbid runes.
    runeSelectButton->SetActive(hasHero && (!room || room->RoomInfo->AllowsRunes()));
}

// ---- Other choices for the battle

void LobbyBPPanel::OnBtnTalent() {
    if (!Viewer()) return;
    const SummonerInfo& info = *Viewer()->SummonerInfo;
    LobbySelectTalentViewData data{{}, info.GeniusSkillId, info.Level, {}, !IsReferee()};
    // The talent is copied as the panel opens, and the choice is compared with that copy. The
    // callback captures just this number and not the panel, so it doesn't need the panel to be
    // alive.
    data.CallAction = [current = info.GeniusSkillId](int id) { SelectTalent(id, current); };
    RoomHelper::GetTalentSkillsLs(data.lstTalent);
    Core()->UI().Show("LobbyArenaSelectTalentPanel", {talentChoice = std::move(data)});
}

void LobbyBPPanel::SelectTalent(int id, int current) {
    constexpr int noRoom = FatalDefine::LobbyBPPanelNullException;
    // Choosing the talent already in use sends nothing. SendSelected returning false is reported
    // as a missing room.
    if (id != current && !RoomHelper::SendSelected(ConfirmDataType::geniusSkillId, id))
        GameLogging::Fatal(noRoom, "Can't choose talent {0}: there is no room", id);
}

void LobbyBPPanel::OnBtnPet() {
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Pet);
    Raise(LobbyEvent::LOBBY_ARENA_SHOW_SELECTPET);
}

void LobbyBPPanel::OnBtnRuneSelect() { Raise(LobbyEvent::SELECT_OPEN_RUNE_VIEW); }

void LobbyBPPanel::OnUpdateRecommendWay() {
    // Looks at the user's own summoner, not at the viewer, and needs a chosen hero.
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    recommendWayButton->SetActive(RoomHelper::IsOpenRecommendWay() && player &&
                                  player->SummonerInfo->HeroId() != 0);
}

void LobbyBPPanel::OnStatisticsDataUpdate(const Ref<BattleStatisticsData>& statistics) {
    BattleStatisticsManager::Instance().AddBattleStatisticsData(statistics->sType, statistics, season);
}

// ---- Turns

void LobbyBPPanel::OnRefreshBanHeroList() {
    // The left side is the ally camp, even when that is CampB.
    leftBanHeroList->SetCount(DraftData().GetBanHeroCount(allyCamp_));
    rightBanHeroList->SetCount(DraftData().GetBanHeroCount(Other(allyCamp_)));
}

void LobbyBPPanel::OnBPDataInfo(LobbyBPDataInfo info) {
    // At most one header shows during a turn. If the ally camp is CampB and CampA is banning,
    // isOwnSide is false and the enemy header appears.
    const bool isOwnSide = info.Camp == allyCamp_, adjusting = info.BPState == BP_PrewarAdjustment;
    ally.state->SetActive(isOwnSide && (info.IsTurnBased() || adjusting));
    enemy.state->SetActive(!isOwnSide && info.IsTurnBased());
    countDownState->SetActive(info.BPState == BP_CountDown);
    titleText->SetActive(adjusting);
    // Makes the next OnUpdate write the time, even if the new state starts with the same number of
    // seconds as the old one showed.
    shownTime_ = -1;
    if (info.BPState == BP_None) return;
    const auto turnText = [&](const char* players, const char* watcher) {
        // The key is built from state and side: a ban gives "BP.BanHero.Ally" for a player and
        // "BP.BanHero.Blue" for a spectator. A turn that isn't a ban uses "SelectHero".
        return info.IsTurnBased()
                   ? LocalText(Format("BP.{0}.{1}", info.BPState == BP_Ban ? "BanHero" : "SelectHero",
                                      IsReferee() ? watcher : players))
                   : "";
    };
    ally.stateText->SetText(turnText("Ally", "Blue"));
    enemy.stateText->SetText(turnText("Enemy", "Red"));
    titleText->SetText(adjusting ? LocalText("BP.Prewar") : "");
    // A swap question left unanswered must not cover the countdown.
    if (info.BPState == BP_CountDown) exChangeView->SetActive(false);
    for (Side* const side : {&ally, &enemy}) {   // during turns, the players have clocks of their own
        side->timeText->SetText("");
        side->lastSeconds->Stop();
    }
}

void LobbyBPPanel::OnUpdate() {
    const LobbyBPDataInfo& info = DraftData().BPDataInfo.Value();
    const int left = info.BPState == BP_None ? 0 : info.LeftTime();
    // The exchange stores the new second and tells whether it differs: going from 12 to 11 draws
    // once, and further frames at 11 do nothing. Zero isn't drawn.
    if (left > 0 && std::exchange(shownTime_, left) != left) ShowTime(left);
    if (!isSwapRequested_) return;
    const LobbyBPExchangeData& swap = Viewer()->SummonerBPInfo->ExChangeData;
    // The passed time is divided by 1000 to get seconds: with 15 in total and 4000 passed, 11 are
    // left.
    const int secondsToAnswer = swap.ExChangeTotalTime - Clocks::Client().Pass(swap.ExChangeStartTime) / 1000;
    // A value of 3 shows "(3)", 0 shows "(0)", and below zero the text is emptied.
    if (std::exchange(shownRefuseTime_, secondsToAnswer) != secondsToAnswer)
        refuseTimeText->SetText(secondsToAnswer < 0 ? "" : Format("({0})", secondsToAnswer));
}

void LobbyBPPanel::ShowTime(int seconds) {
    const LobbyBPDataInfo& info = DraftData().BPDataInfo.Value();
    const bool last = seconds <= lastSeconds;
    // During turns the row of the acting player shows the time and raises the sound, so doing it
    // here too would double both.
    if (info.IsTurnBased()) return;
    if (info.BPState == BP_CountDown) {
        constexpr int firstEffect = 1050;
        countDownTimeText->SetText(std::to_string(seconds));
        if (!last) return;
        cutDownEffect->Stop();
        // The effect number follows the second: 5 plays 1055 and 1 plays 1051. OnUpdate passes no
        // value below 1.
        cutDownEffect->Play(firstEffect + seconds);
        cutDownEffect->SetNativeSize();
    } else {
        ally.timeText->SetText(std::to_string(seconds));
        ally.timeText->SetColor(last ? red : Color());
        if (last) {
            // Stopped first, so that the effect starts over with each second.
            ally.lastSeconds->Stop();
            ally.lastSeconds->Play();
        }
    }
    if (last) Raise(LobbyBPEventDefine::UISound_CountDown);
}

// ---- A swap of heroes

void LobbyBPPanel::OnExchangeRefreshView() {
    Raise(LobbyEvent::CONFIRMED_SELECT_HERO);   // closes open panels, which would cover the question
    const LobbyBPExchangeData& swap = Viewer()->SummonerBPInfo->ExChangeData;
    const Ref<Summoner> other = SummonerMgr::Instance().GetSummoner(swap.ExChangeUID);
    const HeroItemData *const otherHero = HeroOf(other), *const ownHero = HeroOf(Viewer());
    // On the left is the hero the viewer would get, on the right the one given away.
    if (otherHero) exChangeLeftHero->SetSpriteAsync(otherHero->roundHeadPath);
    if (ownHero) exChangeRightHero->SetSpriteAsync(ownHero->roundHeadPath);
    const std::string theirName = otherHero ? otherHero->Name() : "",
                      ownName = ownHero ? ownHero->Name() : "";
    if (other) {
        youGetHeroText->SetText(LocalText("BP_Exchange_Hero_You_Get", theirName));
        otherGetHeroText->SetText(LocalText("BP_Exchange_Hero_Other_Get", ownName));
        // A rate of 53 is shown as a number, 0 has a text of its own, and a negative rate leaves
        // the line empty.
        const int winRate = swap.ExChangeWinRate;
        otherHeroWinRateText->SetText(winRate > 0
                                          ? LocalText("BP_Exchange_Hero_Other_Win_Rate", ownName, winRate)
                                      : winRate == 0 ? LocalText("Draft.NeverWon", ownName)
                                                     : "");
    }
    agreeButton->SetActive(!IsReferee());
    refuseButton->SetActive(!IsReferee());
    exChangeView->SetActive(true);
    isSwapRequested_ = true;
    // No remaining time from 0 up equals -1, so the first OnUpdate writes the seconds of this
    // request over those of an earlier one.
    shownRefuseTime_ = -1;
}

// Neither answer closes the view here. That happens when the reply reaches OnRespSwapHero with
// consent, or when the viewer's step leaves PlayerStep_Exchange.
void LobbyBPPanel::OnAgree() { LobbyBPHelper::ResponseSwapHero(true); }
void LobbyBPPanel::OnRefuse() { LobbyBPHelper::ResponseSwapHero(false); }

void LobbyBPPanel::OnRespSwapHero(const LobbyBPRespSwapArgs& answer) {
    // The reply concerns the player who asked, so the one who answered gets no hint. For a
    // spectator it counts whichever of the two is being watched.
    if (answer.reqSummoner != Viewer() && !(answer.respSummoner == Viewer() && IsReferee())) return;
    const std::string responder = WithoutTextMarks(answer.respSummoner->SummonerInfo->Name),
                      applicant = WithoutTextMarks(answer.reqSummoner->SummonerInfo->Name);
    if (answer.isAgree) {
        exChangeView->SetActive(false);
        Raise(LobbyBPEventDefine::UISound_BP_AgreeSwapHero);
    } else {
        Window::Hint(IsReferee() ? LocalText("BP.Refuse.OB", responder, applicant)
                                 : LocalText("BP.Refuse", responder));
    }
    // Swap buttons are offered only on allies, and those are in the left list.
    leftSummonerList->RefreshAll();
}
}   // namespace GameUI
