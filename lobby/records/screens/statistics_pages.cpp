/*
 * Fills the statistics pages, the history of ladder seasons and the list of reputation changes.
 * Choosing a kind of battle or a season leads to StatisticsDataUpdate, which shows stored
 * statistics at once or requests them. An answer arrives as an event, is stored by the derived
 * page, and is then looked up again under the current choice, so a late answer for another choice
 * can't take its place. SetStatisticsData puts the result into shown_, which the rows read while
 * they refresh. The derived pages differ in where they store data, whom they ask about, and how
 * they find a hero's skin and mastery.
 */
#include "lobby/records/screens/statistics_pages.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/settings/time_helper.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/profile/events.h"
#include "lobby/profile/info/credit.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/profile/rank_names.h"
#include "lobby/records/events.h"
#include "lobby/seasons/ladder.h"
#include "lobby/seasons/ladder_seasons.h"
#include "net/ask_lobby.h"
#include "protocol/messages/battle_records.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/role.h"

namespace GameUI {
namespace Event = LobbyEvent;

namespace {
// The position here is the row in the list, and the name completes the key of its label, as in
// PersonalInfoRecordSubTitle_Chaos. rankedIndex has to follow when the order changes.
constexpr struct {
    const char* name;
    MapType mapType;
} types[] = {{"ShengTan", MapType::Dispute},
             {"Rank", MapType::Valley},
             {"Chaos", MapType::Honor},
             {"SingleWay1V1", MapType::SingleWay1V1},
             {"FireMatch5V5", MapType::FireMatch5V5}};
constexpr int rankedIndex = 1;

void Play(const UIComponent& control) {
    if (auto* const action = control.Owner().Get<UAComponent>()) action->Play();
}

template <class Request> void AskForStatistics(MapType mapType, int season, Request& request) {
    request.SType = decltype(request.SType)(mapType);
    // Outside the valley 0 is sent; KeyOf files such answers under AllSeasons whatever the number
    // is. In the valley, all seasons are sent as -1.
    request.SeasonId = mapType == MapType::Valley ? season : 0;
    AskLobbyInTurn(request);
}
}   // namespace

void StatisticsPage::OnInit(UIPanel&) {
    // Needed before OnShow fills the list, as its rows size their choice of seasons by it.
    seasons_ = LadderSeasonDataMgr::Instance().GetLadderSeason_WithOut_Before();
}

void StatisticsPage::OnShow() {
    // Listening starts first, as the selection below may already request data. ShowHeroes also
    // comes before the selection, because OnType reads a button's state to keep the view.
    Listen<&StatisticsPage::OnStatisticsDataUpdate>(Event::LOBBY_USER_STATISTICSDATA_UPDATE);
    ShowHeroes(false);
    typeList->Show(types);
    typeList->SelectAtIndex(0);
}

void StatisticsPage::OnHide() { typeList->SetCount(0); }
void StatisticsPage::OnClickKDAStateButton() { Raise(Event::LOBBY_PERSONAL_SHOW_KDADES); }

// Also called when only the kind of battle changes, which plays the animations again.
// leftDownLayer isn't switched here and only gets its animation.
void StatisticsPage::ShowHeroes(bool show) {
    hideRecordsButton->SetActive(show);
    showRecordsButton->SetActive(!show);
    battleRecordsList->SetActive(show);
    leftCenterLayer->SetActive(!show);
    honourCount->SetActive(!show);
    if (show) return Play(*battleRecordsList);
    Play(*leftDownLayer);
    Play(*leftCenterLayer);
}

// ---- The kinds of battles

void StatisticsPage::TypeToggleUIListItemBusiness::OnInit() {
    seasonSelect->SetUiSelectBusiness(make<SeasonBar>(page_));
    // One more than the seasons, for the entry that stands for all: 4 seasons give 5 entries.
    seasonSelect->SetCount(int(page_.seasons_.size()) + 1);
    uiSelectBar_ = seasonSelect->Owner().Find("uiSelectBar")->Get<UIButton>();
}

void StatisticsPage::TypeToggleUIListItemBusiness::OnRefresh() {
    label->SetActive(Index() != rankedIndex);
    label->SetText(LocalText(Format("PersonalInfoRecordSubTitle_{0}", Entry(types)->name)));
    seasonSelect->SetActive(Index() == rankedIndex);
    // A row can be refreshed without a change of selection, so the state is taken from the list
    // here and from the event in OnSelected.
    uiSelectBar_->SetInteractable(Item()->Context()->SelectedIndex() == Index());
}

void StatisticsPage::TypeToggleUIListItemBusiness::OnSelected(bool selected) {
    checkmark->SetActive(selected);
    uiSelectBar_->SetInteractable(selected);
    if (selected) page_.OnType(Index());
}

void StatisticsPage::OnType(int index) {
    const MapType mapType = mapType_ = types[index].mapType;
    // The chosen season outlives a visit to another kind: seasonId_ is left alone and used again
    // on the way back.
    StatisticsDataUpdate(mapType, mapType == MapType::Valley ? seasonId_ : allSeasons);
    if (mapType == MapType::SingleWay1V1) {   // there are no honors in battles of one against one
        ShowHeroes(true);
        // Hidden after ShowHeroes, which has just turned it on. The next kind then finds it
        // inactive and opens with the honors, even if the heroes were shown before.
        hideRecordsButton->SetActive(false);
    } else {
        ShowHeroes(hideRecordsButton->Active());
    }
}

// The first entry stands for all seasons; the others follow, latest first.
std::string StatisticsPage::NameOfSeason(int index) const {
    if (index < 1 || index > int(seasons_.size())) return LocalText("PersonalInfoRecordSubTitle_Season_Rank");
    // With seasons {5, 6, 7}, entry 1 is at 3 - 1 = 2, season 7, and entry 3 at 0, season 5.
    // OnSeason must count the same way, or the name and the numbers would part.
    const LadderSeasonData* const season =
        LadderSeasonDataMgr::Instance().GetData(seasons_[seasons_.size() - std::size_t(index)]);
    return season ? season->SeasonName() : "";
}

void StatisticsPage::OnSeason(int index) {
    const bool one = index >= 1 && index <= int(seasons_.size());
    seasonId_ = one ? seasons_[seasons_.size() - std::size_t(index)] : allSeasons;
    StatisticsDataUpdate(MapType::Valley, seasonId_);
}

// ---- The numbers

void StatisticsPage::StatisticsDataUpdate(MapType mapType, int season) {
    // The old numbers stay on the page until the answer arrives.
    if (const Ref<BattleStatisticsData> statistics = StoredStatistics(mapType, season))
        SetStatisticsData(*statistics);
    else
        RequestStatistics(mapType, season);
}

void StatisticsPage::OnStatisticsDataUpdate(const Ref<BattleStatisticsData>& statistics) {
    StoreStatistics(statistics, seasonId_);
    // seasonId_ can be passed for every kind, since KeyOf ignores it outside the valley.
    if (const Ref<BattleStatisticsData> stored = StoredStatistics(mapType_, seasonId_))
        SetStatisticsData(*stored);
}

void StatisticsPage::SetStatisticsData(const BattleStatisticsData& data) {
    // Set before the lists get their counts, because their rows read it. The reference also keeps
    // the data alive if the store is cleared meanwhile.
    shown_ = &const_cast<BattleStatisticsData&>(data);
    totalTimesText->SetText(std::to_string(data.totalTimes));
    winRateText->SetText(Format("{0}%", data.WinRate()));
    const auto& latest = data.kda20;
    // 60 kills, 90 assists and 50 deaths give 150 / 50 * 3 = 9.0. Without deaths the divisor is 1.
    kdaText->SetText(
        Format("{0:F1}", float(latest.kill + latest.assists) / float(std::max(latest.dead, 1)) * 3));
    honorList->SetCount(5);
    constexpr int heroCount = 3;   // the others are only for choosing heroes
    recordList->SetCount(std::min(heroCount, int(data.firstThreeInfo.size())));
    winMVP.Show(data.mvp, "Honour.WinMVPText");
    loseMVP.Show(data.mvpOfFailSide, "Honour.LoseMVPText");
    kill3.Show(data.tripleKill, "Honour.3KillText");
    kill4.Show(data.quadraKill, "Honour.4KillText");
    kill5.Show(data.pentaKill, "Honour.5KillText");
    legendary.Show(data.legendary, "Honour.LegendaryText");
}

void StatisticsPage::Honour::Show(int count, const char* key) {
    text->SetText(count > 0 ? LocalText(key, count) : LocalText("Honour.Zero"));
    lit->SetActive(count > 0);
    gray->SetActive(count == 0);
}

void StatisticsPage::InfoUIListItemBusiness::OnRefresh() {
    const BattleStatisticsData& data = *page_.shown_;
    // In the order of the images: row 1 shows ImageMaxTower with destructor. A change of one list
    // needs the same in the other.
    const int bestResults[] = {data.bestAssists, data.destructor, data.murderMachine, data.richestPeople,
                               data.ironMan};
    for (int i = 0; i < int(std::size(images)); ++i) images[i]->SetActive(i == Index());
    valueText->SetText(std::to_string(bestResults[Index()]));
}

void StatisticsPage::HeroUIListItemBusiness::OnRefresh() {
    const auto hero = Entry(page_.shown_->firstThreeInfo);
    if (!hero) return;
    if (const HeroItemData* const data = HeroItemDataMgr::Instance().GetHeroItemData(hero->heroId)) {
        heroNameText->SetText(data->Name());
        ShowSkin(page_.SkinOf(*hero));
    }
    // Mastery is kept in points, and the table turns them into a level. At level 0 the icon stays
    // and masteryBg replaces the number; without an entry the icon goes too.
    const MasteryItemData* const mastery =
        MasteryItemDataMgr::Instance().GetMasteryItemByValue(page_.MasteryOf(*hero));
    if (!mastery)
        GameLogging::Fatal(FatalDefine::LobbyObserveUserInfoRecordPanelNullException,
                           "There is no mastery level for a hero");
    const bool hasLevel = mastery && mastery->masteryLevel > 0;
    masteryIcon->SetActive(mastery);
    if (mastery) masteryIcon->SetSpriteAsync(mastery->iconPath);
    masteryBg->SetActive(!hasLevel);
    masteryText->SetActive(hasLevel);
    if (hasLevel) masteryText->SetText(std::to_string(mastery->masteryLevel));
    timesText->SetText(std::to_string(hero->totalTimes));
    rateText->SetText(Format("{0}%", hero->WinRate()));
}

void StatisticsPage::HeroUIListItemBusiness::ShowSkin(int skinId) {
    const SkinItemData* const skin = SkinItemDataMgr::Instance().Need(skinId);
    tagImage->SetActive(skin);
    if (!skin) return;
    heroIcon->SetTextureAsync(skin->skinCardPath);
    SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(
        *tagImage, skin, tagParent->UiRect().Size(),
        SkinItemTagPosRatiodataMgr::LobbyPersonalInfoRecordPanel);
}

// ---- The player's own, and those of others

Ref<BattleStatisticsData> LobbyPersonalInfoRecordPanel::StoredStatistics(MapType mapType, int season) const {
    return BattleStatisticsManager::Instance().GetBattleStatisticsData(mapType, season);
}

// The response names neither the player nor the season, and by now another page may be open.
void LobbyPersonalInfoRecordPanel::StoreStatistics(const Ref<BattleStatisticsData>& data, int season) {
    // Both statistics pages listen to the same event, so each drops answers to the other's
    // request.
    if (AnsweredRequest<GameMsg::ObserveBattleStatisticsRequest>()) return;
    // Add keeps what is there, so a second answer for the same kind and season changes nothing.
    BattleStatisticsManager::Instance().AddBattleStatisticsData(
        data->sType, data, AnsweredRequest<&GameMsg::UserQueryBattleStatisticsRequest::SeasonId>(season));
}

void LobbyPersonalInfoRecordPanel::RequestStatistics(MapType mapType, int season) const {
    GameMsg::UserQueryBattleStatisticsRequest request;
    AskForStatistics(mapType, season, request);
}

// Taken from the player's own heroes; 0 for a hero who isn't among them.
int LobbyPersonalInfoRecordPanel::SkinOf(const HeroInfo& hero) const {
    const SummonerUserHero* const ownHero =
        SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(hero.heroId);
    return ownHero ? ownHero->PutOnSkinId : 0;
}

int LobbyPersonalInfoRecordPanel::MasteryOf(const HeroInfo& hero) const {
    return MasteryMgr::Instance().Mastery(hero.heroId);
}

void LobbyObserveUserInfoRecordPanel::OnShow() {
    // Has to come first: the base selects a kind of battle, which looks up statistics in curData_
    // right away.
    curData_ = ObserveUserInfoMgr::Instance().curData;
    StatisticsPage::OnShow();
}

Ref<BattleStatisticsData> LobbyObserveUserInfoRecordPanel::StoredStatistics(MapType mapType,
                                                                            int season) const {
    return curData_ ? curData_->battleStatisticsData.Get(mapType, season) : nullptr;
}

void LobbyObserveUserInfoRecordPanel::StoreStatistics(const Ref<BattleStatisticsData>& data, int season) {
    if (!curData_ || AnsweredRequest<GameMsg::UserQueryBattleStatisticsRequest>()) return;
    // Set replaces an older entry, unlike Add on the player's own page.
    curData_->battleStatisticsData.Set(
        data->sType, data, AnsweredRequest<&GameMsg::ObserveBattleStatisticsRequest::SeasonId>(season));
}

void LobbyObserveUserInfoRecordPanel::RequestStatistics(MapType mapType, int season) const {
    if (!curData_) return;
    GameMsg::ObserveBattleStatisticsRequest request;
    request.Uid = curData_->baseData->uid;
    AskForStatistics(mapType, season, request);
}

// ---- Seasons, reputation

void LobbyPersonalInfoHistoryRankPanel::OnShow() {
    connectList->Show(LadderDataManager::Instance().historyItems);
}

void LobbyPersonalInfoHistoryRankPanel::HistoryRankListBusiness::OnRefresh() {
    const auto entry = Entry(LadderDataManager::Instance().historyItems);
    if (!entry) return;
    if (const LadderSeasonData* const season = LadderSeasonDataMgr::Instance().GetData(entry->SeasonId))
        dateText->SetText(season->SeasonName());
    else
        GameLogging::Fatal(FatalDefine::LobbyPersonalInfoHistoryRankPanelNullException,
                           "Season {0} is missing from the season table", entry->SeasonId);
    // Level 0 stands for a season without a rank; the score and icons are then left alone, as
    // historyRank is hidden.
    const bool played = entry->MaxLadderLevel != 0;
    historyRank->SetActive(played);
    noneRank->SetActive(!played);
    if (!played) return;
    scoreText->SetText(std::to_string(entry->MaxLadderScore));
    UserRankNameIconDataMgr& ranks = UserRankNameIconDataMgr::Instance();
    const bool current = entry->SeasonId == UserInfoManager::Instance().CurrSeasonId;
    nameIcon->SetSpriteAsync(current ? ranks.GetRankIconPath(entry->MaxLadderLevel)
                                     : ranks.GetRankIconPathForDesc(entry->MaxLadderLevel));
    if (const RankNameIconData* const rank = ranks.Get(entry->MaxLadderLevel))
        icon->SetSpriteAsync(rank->smallSignPath);
}

void LobbyCreditRecordDetailPanel::OnShow() {
    // Emptied and shown first, so that changes from an earlier visit don't stand there until the
    // answer comes. Listening begins before the request, so the answer finds its listener.
    CreditDataManager::Instance().Records.clear();
    OnRecords();
    Listen<&LobbyCreditRecordDetailPanel::OnRecords>(Event::LOBBY_CREDIT_RECORD_CALLBACK);
    AskLobbyInTurn<&GameMsg::QueryReputationRecordRequest::RoleId>(UserInfoManager::Instance().UID.Value());
}

void LobbyCreditRecordDetailPanel::OnRecords() { contentList->Show(CreditDataManager::Instance().Records); }

void LobbyCreditRecordDetailPanel::ContentListUIListItemBusiness::OnRefresh() {
    const std::vector<CreditRecord>& records = CreditDataManager::Instance().Records;
    const auto record = Entry(records);
    if (!record) return;
    bg->SetActive(Index() % 2 == 0);
    timeText->SetText(TimeHelper::GetTimeString(record->date, "CreditRecord"));
    // Gains get a plus sign: 5 becomes "+5", while -3 stays "-3" and 0 stays "0".
    scoreText->SetText((record->score > 0 ? "+" : "") + std::to_string(record->score));
    reasonText->SetText(CreditDataManager::GetStrReason(record->reason));
}
}   // namespace GameUI
