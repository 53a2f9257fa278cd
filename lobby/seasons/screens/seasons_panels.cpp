/*
 * Fills the season screens: the current season with its latest ranked battles, the history of
 * seasons, and the paged panel for a new season. The screens read shared managers such as
 * LadderDataManager and NewSeasonMgr; they send requests or raise events, then redraw when an
 * event announces the answer. In the new-season panel a list row hosts one of three page panels,
 * chosen from its index and LastSeasonId. The pages return early while their part of NewSeasonMgr
 * is empty, so the answers may arrive in either order.
 */
#include "lobby/seasons/screens/seasons_panels.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/profile/rank_names.h"
#include "lobby/profile/society.h"
#include "lobby/records/battle_statistics.h"
#include "lobby/records/events.h"
#include "lobby/records/personal_records.h"
#include "lobby/rooms/events.h"
#include "lobby/seasons/events.h"
#include "lobby/seasons/ladder.h"
#include "lobby/seasons/ladder_seasons.h"
#include "lobby/seasons/new_season.h"
#include "lobby/share/share_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/battle_records.h"
#include "protocol/messages/room_types.h"

namespace GameUI {
namespace Event = LobbyEvent;
// Takes a whole percentage, not a fraction: 75 becomes "75%".
static std::string Percent(int rate) { return std::to_string(rate) + "%"; }
static UserRankNameIconDataMgr& Ranks() { return UserRankNameIconDataMgr::Instance(); }
static const LadderSeasonData* SeasonOf(int id) { return LadderSeasonDataMgr::Instance().GetData(id); }

// ---- This season

void LobbySeasonsInfoPanel::OnInit(UIPanel&) {
    // The rows hold a reference to rankBattleRecords_, so it has to stay a member that outlives
    // them. Assigning new contents to it is enough for the rows to see them.
    battleRecordList->CreateBusinessHandler = [this]() -> Ref<UIListItemBusiness> {
        return make<LobbyArenaRankBattleIndex>(rankBattleRecords_);
    };
    // The first entry spells out std::pair because the element type is deduced from it; the braced
    // entries after it are converted to that type.
    for (const auto& [text, key] : {std::pair(&noRecordTipsText, "RankRoom.NoRecordTips"),
                                    {&seasonsButtonText, "Ladder.QuarterInfo"},
                                    {&recordText, "Ladder.QuarterRecord"},
                                    {&historyText, "Title.History"},
                                    {&nearestRecordText, "RankRoom.NearestBattle"}})
        (*text)->SetText(LocalText(key));
}

void LobbySeasonsInfoPanel::OnShow() {
    rankBattleRecords_.clear();
    // The listeners are registered before anything is requested below, so that an answer raised at
    // once isn't missed.
    Listen<&This::OnHistoryRankUpdate>(Event::LOBBY_HISTORYRANK_UPDATE);
    Listen<&This::OnRewardInfoUpdate>(Event::LOBBY_LADDER_REWARDINFO_UPDATE);
    Listen<&This::OnQueryRankRecord>(Event::LOBBY_USER_QUERYRECORD_DONE);
    Listen<&This::OnClickHideInfoBtn>(Event::LOBBY_LADDER_SEASONS_HIDE);
    Listen<&This::AskForSeasons>(NewSeasonEvent::REFRESH_SHOW_NEWSEASON);
    // Starts with the season details folded away, whatever state the panel was left in. The same
    // handler serves the hide event that a reward row raises after its request.
    OnClickHideInfoBtn();
    // Blank until OnHistoryRankUpdate has data; otherwise figures from an earlier showing would
    // stay visible.
    for (UIText* const text :
         {winRateText.get(), battleTimesText.get(), maxLadderLevelText.get(), maxLadderScoreText.get()})
        text->SetText("");
    redPoint->SetActive(false);

    constexpr int shown = 3, ranked = int(MobaRoom::RoomType::MatchRank);
    // The statistics are requested only if the manager has none yet for this map over all seasons,
    // while the battle records below are requested at each showing.
    if (!BattleStatisticsManager::Instance().GetBattleStatisticsData(MapType::Valley,
                                                                     BattleStatistics::AllSeasons)) {
        GameMsg::UserQueryBattleStatisticsRequest request;
        request.SType = decltype(request.SType)(MapType::Valley);
        TellLobby(request);
    }
    // Page 1 with three records, ranked games only.
    TellLobby<&GameMsg::UserQueryBattleRecordBookRequest::PageId,
              &GameMsg::UserQueryBattleRecordBookRequest::PageNum,
              &GameMsg::UserQueryBattleRecordBookRequest::GameType>(1, shown, ranked);
    AskForSeasons();
    // Reads the hero id and sets it to 0 in one step, so the details open by themselves once and
    // not again at the next showing.
    if (std::exchange(LadderDataManager::Instance().GetWayHeroId, 0)) OnClickSeasonsInfoBtn();
}

// Runs at each showing, and again when NewSeasonMgr::Begin announces a season while the panel is
// open, since the figures shown depend on the current season id.
void LobbySeasonsInfoPanel::AskForSeasons() { Raise(Event::LOBBY_REQUEST_LADDER_HISTORYRANK_DETAIL); }

void LobbySeasonsInfoPanel::OnClickSeasonsInfoBtn() {
    seasonsButton->SetActive(false);
    bgImage->SetActive(true);
    hideInfoButton->SetActive(true);
    if (UAComponent* const slide = bgImage->GetTool<UAComponent>()) slide->Play(1);
}

void LobbySeasonsInfoPanel::OnClickHideInfoBtn() {
    bgImage->SetActive(false);
    hideInfoButton->SetActive(false);
    seasonsButton->SetActive(true);
}

void LobbySeasonsInfoPanel::OnHistoryRankUpdate() {
    const int id = UserInfoManager::Instance().CurrSeasonId;
    const HistoryRankData* const season = LadderDataManager::Instance().GetHistoryRank(id);
    if (!season) return GameLogging::Info("The lobby sent no data for season {0}", id);
    // A player without a level yet has 0 here and is shown with the name of rank 1.
    const int level = std::max(season->MaxLadderLevel, 1);
    constexpr int faultCode = FatalDefine::LobbySeasonsInfoPanelNullException;
    // Tested before the first text is set, so a missing rank leaves all four texts as they were
    // instead of filling some of them.
    if (!Ranks().Get(level))
        return GameLogging::Fatal(faultCode, "Rank {0} is missing from the rank table", level);
    winRateText->SetText(LocalText("RankRoom.winRateParam", Percent(season->WinRate())));
    battleTimesText->SetText(LocalText("RankRoom.totalTimesParam", season->totalTimes));
    maxLadderLevelText->SetText(LocalText("RankRoom.MaxRank", Ranks().GetRankName(level)));
    maxLadderScoreText->SetText(LocalText("RankRoom.MaxScore", season->MaxLadderScore));
}

void LobbySeasonsInfoPanel::OnQueryRankRecord(BattleRecordBook& book) {
    rankBattleRecords_ = book.recordsList;
    // Newest first. LobbyArenaRankBattleIndex depends on it, as it writes the winning streak on
    // row 0. Battles with equal start times keep the lobby's order.
    std::ranges::stable_sort(rankBattleRecords_, std::greater(),
                             [](const auto& battle) { return battle->startTime; });
    battleRecordList->Show(rankBattleRecords_);
    noBattleRecord->SetActive(rankBattleRecords_.empty());
}

void LobbySeasonsInfoPanel::OnClickHistory() { Core()->UI().Show("LobbyLadderHistoryPanel"); }

void LobbySeasonsInfoPanel::OnMoreBattleRecords() {
    constexpr int personalInfoSkipId = 2601;
    // Set before the skip, so that the wanted game type is already in place when the other screen
    // opens.
    LobbyPersonalRecordsMgr::Instance().wantedGameType = int(MobaRoom::RoomType::MatchRank);
    UIHelper::UISkip(personalInfoSkipId);
}

// ---- All seasons

void LobbyLadderHistoryPanel::OnShow() {
    const auto& seasons = LadderDataManager::Instance().historyItems;
    historyTitleText->SetText(LocalText("RankRoom.RankHistoryTitle"));
    // The rows look up their season by index in this same vector, so the list and
    // LadderDataManager::historyItems have to stay in step.
    contentList->Show(seasons);
    noBattleRecord->SetActive(seasons.empty());
}

void LobbyLadderHistoryPanel::Row::OnRefresh() {
    constexpr int faultCode = FatalDefine::LobbyLadderHistoryPanelNullException;
    // Hides the hero slots before anything can return early, because a reused row may still show
    // another season's heroes. ShowHeroes turns back on only the slots it fills.
    for (std::size_t i = 0; i < heroIcons.size(); ++i)
        for (UIComponent* const part : std::initializer_list<UIComponent*>{
                 heroIcons[i].get(), battleCounts[i].get(), battleRates[i].get()})
            part->SetActive(false);
    const auto data = Entry(LadderDataManager::Instance().historyItems);
    if (!data) return GameLogging::Fatal(faultCode, "There is no season at index {0}", Index());
    const LadderSeasonData* const season = SeasonOf(data->SeasonId);
    if (!season)
        return GameLogging::Fatal(faultCode, "Season {0} is missing from the season table", data->SeasonId);
    nameText->SetText(season->SeasonName());
    timeText->SetText(Format("{0}~{1} ", season->StartTime(), season->EndTime()));
    for (const auto& [text, key] : {std::pair(&countCaptionText, "RankRoom.totalTimes"),
                                    {&rateCaptionText, "RankRoom.winRate"},
                                    {&maxRankCaptionText, "RankRoom.QuarterMaxRank"},
                                    {&maxScoreCaptionText, "RankRoom.QuarterMaxScore"}})
        (*text)->SetText(LocalText(key));
    const bool isCurrent = data->SeasonId == UserInfoManager::Instance().CurrSeasonId;
    // A past season with level 0 counts as one the player didn't join. The current season goes on
    // to show its figures even at level 0, as it may just have begun.
    if (!isCurrent && data->MaxLadderLevel == 0) {
        for (const auto* const value : {&countText, &rateText, &maxRankText, &maxScoreText})
            (*value)->SetText(LocalText("Ladder.NoJoin"));
        return;
    }
    // Only the current season can get here with level 0; rank 1 is then the one looked up.
    if (!Ranks().Get(std::max(data->MaxLadderLevel, 1)))
        return GameLogging::Fatal(faultCode, "Rank {0} is missing from the rank table", data->MaxLadderLevel);
    countText->SetText(std::to_string(data->totalTimes));
    rateText->SetText(Percent(data->WinRate()));
    maxRankText->SetText(isCurrent ? Ranks().GetRankName(data->MaxLadderLevel)
                                   : Ranks().GetRankNameForDesc(data->MaxLadderLevel));
    maxScoreText->SetText(std::to_string(data->MaxLadderScore));
    ShowHeroes();
}

void LobbyLadderHistoryPanel::Row::ShowHeroes() {
    // Dereferenced without a test: OnRefresh calls this only after finding the entry.
    const auto& heroes = Entry(LadderDataManager::Instance().historyItems)->HeroesList;
    // Stops at the shorter of the two: five heroes and three slots fill three, and two heroes
    // leave the third slot hidden.
    for (std::size_t i = 0; i < std::min(heroes.size(), heroIcons.size()); ++i) {
        const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(heroes[i].heroId);
        if (hero) heroIcons[i]->SetSpriteAsync(hero->squareHeadPath);
        battleCounts[i]->SetText(LocalText("RankRoom.totalTimesSpace") +
                                 std::to_string(heroes[i].totalTimes));
        battleRates[i]->SetText(LocalText("RankRoom.winRateSpace") + Percent(heroes[i].WinRate()));
        heroIcons[i]->SetActive(true);
        battleCounts[i]->SetActive(true);
        battleRates[i]->SetActive(true);
    }
}

// ---- A new season

namespace {
// Ties together what a row needs for one page: the panel to open, and the share type and event for
// its share button.
struct Page {
    const char* panel;
    ShareType share;
    EventWith<> event;
};

// The order is the order of the pages. PageAt relies on the advertisement being at index 2, and
// OnCreatePageView on there being three entries.
constexpr Page pages[] = {{"LobbyLastSeasonBaseInfoPanel", ShareType::LastSeasonBaseInfo,
                           NewSeasonEvent::LAST_SEASON_BASE_INFO_SHARE},
                          {"LobbyLastSeasonDetailInfoPanel", ShareType::LastSeasonDetailInfo,
                           NewSeasonEvent::LAST_SEASON_DETAIL_INFO_SHARE},
                          {"LobbyNewSeasonAdvertisePanel", ShareType::NewSeasonAdvertise,
                           NewSeasonEvent::NEW_SEASON_ADVERTISE_SHARE}};
bool HasLastSeason() { return NewSeasonMgr::Instance().LastSeasonId > 0; }
// Without a last season any index gives the advertisement, so the single row at index 0 shows it.
// With one, the index is clamped: 0 is the base page, and 3 would still give the last page.
const Page& PageAt(int index) { return pages[HasLastSeason() ? std::clamp(index, 0, 2) : 2]; }
}   // namespace

void LobbyNewSeasonPanel::OnShow() {
    Listen<&This::OnCreatePageView>(NewSeasonEvent::CREATE_PAGE_VIEW);
    Raise(NewSeasonEvent::UI_REQ_NEWSEASON_ALL_INFO);
    // CREATE_PAGE_VIEW is raised only by the answer about the last season. When the data is
    // already held no such answer comes, so the list has to be built here.
    if (NewSeasonMgr::Instance().AdvertiseInfo) OnCreatePageView();   // already received
}

// Goes back to the first page, so the next opening doesn't start where the player left off.
void LobbyNewSeasonPanel::OnHide() { page->SetToPageNum(0); }
// The counts go with PageAt: three pages with a last season, otherwise the advertisement alone.
void LobbyNewSeasonPanel::OnCreatePageView() { newSeasonList->SetCount(HasLastSeason() ? 3 : 1); }
void LobbyNewSeasonPanel::Row::OnInit() { shareButton->SetActive(DefineConfigMgr::SupporSharePermission); }

void LobbyNewSeasonPanel::Row::OnRefresh() {
    const char* const page = PageAt(Index()).panel;
    // A row can need another page after a refresh: index 0 moves from the advertisement to the
    // base page once a LastSeasonId arrives. If the right page is already open it is kept;
    // otherwise the old one is hidden before the new one opens.
    if (shown_ && shown_->Name() == page) return;
    if (shown_) panel.HideSub(shown_.get());
    shown_ = panel.Proxy()->Context()->ShowUI(page, &panelRoot->rectTransform(), Intent());
}

// Share type and event come from the same PageAt lookup as the page itself, so they match what the
// row shows.
void LobbyNewSeasonPanel::Row::OnShareBtnClick() {
    Core()->UI().Show("LobbySharePanel", {sharedKind = PageAt(Index()).share});
    Raise(PageAt(Index()).event);
}

void NewSeasonPage::OnShow() {
    Listen<&NewSeasonPage::Show>(NewSeasonEvent::REFRESH_NEWSEASON_ALL_VIEW);
    // Draws at once what NewSeasonMgr already holds; later answers redraw through the event. Show
    // must therefore cope with missing data and with being called repeatedly.
    Show();
}

// Takes any skin id: the season's reward, or the player's often used skin on the detail page. An
// id missing from the table leaves the poster as it was.
void NewSeasonPage::ShowSkin(int skinId) {
    if (const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(skinId))
        posterImage->SetTextureAsync(skin->skinPicturePath);
    else
        GameLogging::Error("Skin {0}, the season's reward, is missing from the skin table", skinId);
}

void NewSeasonPage::ShowRewardOf(int seasonId) {
    if (const LadderSeasonData* const season = SeasonOf(seasonId))
        ShowSkin(season->m_RewardSkinId);
    else
        GameLogging::Error("Season {0} is missing from the season table; its reward isn't shown", seasonId);
}

void LobbyLastSeasonBaseInfoPanel::Show() {
    const auto& last = NewSeasonMgr::Instance().LastSeasonBaseInfo;
    if (!last) return;
    // A copy, because the name may be replaced for display and the shared data in NewSeasonMgr
    // must keep its own.
    auto partner = last->BestPartner;
    if (partner.Uid.empty()) partner.name = LocalText("BestPartner_None");
    partnerBar->SetPlayer(partner);
    togetherNumText->SetText(LocalText("NewSeason_ChangShu_Des", partner.TogetherNum));
    if (HasLastSeason()) ShowRewardOf(NewSeasonMgr::Instance().LastSeasonId);
    const auto& season = last->SeasonInfo;
    // Rank 0 means no place on the server, so the whole element is hidden rather than showing a
    // zero.
    serverRank->SetActive(season.Rank != 0);
    serverRankText->SetText(LocalText("HighestAllServerRankDes", season.Rank));
    danGradeText->SetText(Ranks().GetRankNameForDesc(season.DanGrade));
    danGradeScoreText->SetText(std::to_string(season.DanGradeScore));
    seasonTimesText->SetText(std::to_string(season.totalTimes));
    seasonRateText->SetText(std::to_string(season.WinRate()));
    // A fraction from 0 to 1, taken from the counts: 30 wins in 40 battles fill 0.75. The test
    // avoids 0 / 0, which is NaN for floats.
    circleFillAmount->SetFillAmount(season.totalTimes > 0 ? float(season.winTimes) / float(season.totalTimes)
                                                          : 0);
    winningStreakText->SetText(std::to_string(season.WinningStreak));
    oftenUseHeroList->Show(last->OftenUseHeroes);
}

void LobbyLastSeasonBaseInfoPanel::Row::OnRefresh() {
    const auto& last = NewSeasonMgr::Instance().LastSeasonBaseInfo;
    // Checked again for each row, since a change of season resets the optional while the list may
    // still hold rows.
    const auto entry = last ? Entry(last->OftenUseHeroes) : nullptr;
    if (!entry) return;
    if (const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(entry->HeroId)) {
        heroIcon->SetSprite(hero->roundHeadPath);
        heroNameText->SetText(hero->Name());
    }
    useHeroTimesText->SetText(LocalText("NewSeason_ChangShu_Des", entry->SeasonTimes));
}

void LobbyLastSeasonDetailInfoPanel::Show() {
    const auto& last = NewSeasonMgr::Instance().LastSeasonDetailInfo;
    if (!last) return;
    // The poster prefers the player's often used skin; id 0 means there is none, and the season's
    // reward is shown instead.
    if (last->OftenUseSkinId)
        ShowSkin(last->OftenUseSkinId);
    else
        ShowRewardOf(NewSeasonMgr::Instance().LastSeasonId);
    // Numbers are matched to controls by position, so this list must keep the order of
    // numbersText, which needs at least eight entries. The loop after it does the same with six
    // for timesText.
    for (std::size_t i = 0;
         const int number : {last->KillHero, last->KillArms, last->KillMonster, last->KillSmallDragon,
                             last->KillBigDragon, last->DestroyTower, last->DestroyCamp, last->AmountAssist})
        numbersText[i++]->SetText(std::to_string(number));
    for (std::size_t i = 0;
         const int number : {last->WinnerMVPTimes, last->LoserMVPTimes, last->LegendaryTimes,
                             last->PentaKillTimes, last->QuadraKillTimes, last->TripleKillTimes})
        timesText[i++]->SetText(LocalText("NewSeason_Cishu_Des", number));
    const auto brief = [](int amount) {
        constexpr int minAbbreviated = 100'000;
        // Integer division cuts off the rest: 99,999 stays "99999", 100,000 becomes "100K" and
        // 123,999 becomes "123K".
        return amount >= minAbbreviated ? std::to_string(amount / 1000) + "K" : std::to_string(amount);
    };
    amountDamagesText->SetText(brief(last->AmountDamages));
    amountBearDamagesText->SetText(brief(last->AmountBearDamages));
}

void LobbyNewSeasonAdvertisePanel::Show() {
    const auto& start = NewSeasonMgr::Instance().AdvertiseInfo;
    if (!start) return;
    // A PrimaryLevel below 1 means no rank yet. The table lookups then use rank 1, while the level
    // picture is hidden and rankNoOpenText is shown in its place.
    const int level = std::max(start->PrimaryLevel, 1);
    rankNoOpenText->SetActive(start->PrimaryLevel < 1);
    rankLevelImage->SetActive(start->PrimaryLevel > 0);
    rankLevelImage->SetSpriteAsync(Ranks().GetRankIconPathForDesc(level));
    rankScoreText->SetText(std::to_string(start->PrimaryScore));
    if (const RankNameIconData* const rank = Ranks().Get(level))
        rankImage->SetSpriteAsync(rank->smallSignPath);
    const LadderSeasonData* const season = SeasonOf(start->SeasonId);
    // Comes after the rank and score, which don't need the season table and so are shown even when
    // the season is missing from it.
    if (!season) return GameLogging::Error("Season {0} is missing from the season table", start->SeasonId);
    const std::string name = season->SeasonName();
    levelDescText->SetText(LocalText("NewSeasonAdvertise_LevelDes", name));
    descOneText->SetText(LocalText("NewSeasonAdvertise_DesOne", name, name));
    descTwoText->SetText(LocalText("NewSeasonAdvertise_DesTwo", name, name));
    ShowSkin(season->m_RewardSkinId);
    const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(season->m_RewardSkinId);
    // Nothing is logged here because ShowSkin has just reported the same missing skin.
    if (!skin) return;
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(skin->heroID);
    // A hero missing from the table leaves an empty name in the sentence, and the rest of it is
    // still shown.
    descThreeText->SetText(
        LocalText("NewSeasonAdvertise_DesThree", name, hero ? hero->Name() : "", skin->Name()));
}
}   // namespace GameUI
