/*
 * Shows the ranking screen: tabs choose what players are ranked by, switches choose friends or
 * everybody, or the kind of legion list. The choice is kept in RankListUIDataMgr, which the rows
 * read too, so it must be set before anything is drawn. ShowOrRequestList shows a list that is
 * already there or requests it; the response raises an event that leads back to RefreshRankInfo.
 * The player's own row follows the same path through PlayerInfoUpdate. Some tabs have a panel of
 * their own, which ShowPart opens in place of the common list.
 */
#include "lobby/ranks/screens/lobby_rank_list_panel.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "lobby/common/top_bar.h"
#include "lobby/friends/cross_server_data.h"
#include "lobby/friends/events.h"
#include "lobby/heroes/mastery.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ranks/events.h"
#include "lobby/rooms/events.h"
#include "lobby/tournaments/tournament_records.h"
#include "net/ask_lobby.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legion_welfare.h"
#include "protocol/messages/legions.h"

namespace GameUI {
using Info = RankInfoType;
namespace Event = LobbyEvent;
namespace {
RankListUIDataMgr& Ranks() { return RankListUIDataMgr::Instance(); }

// The keys of the tabs, by RankInfoType. Two tabs have two lists each.
constexpr std::string_view tabs[] = {
    "",       "DonRank",     "Achievement", "UnlockHero", "UnlockSkin", "Mastery", "Legion", "NameplateScore",
    "VaFans", "GreatPlayer", "UnlockHero",  "UnlockSkin", "BattleTeam"};

// Tabs with a panel of their own. parts_ holds the open panels under the same indexes, so both
// must keep the same order and size.
constexpr struct {
    Info info;
    const char* panel;
    bool hasArea;   // has separate lists for friends and for the whole server
} parts[] = {{Info::NameplateScore, "LobbyRankListNameplatePanel", true},
             {Info::VaFans, "LobbyRankListVaFansPanel", false},
             {Info::GreatPlayer, "LobbyRankListGreatPlayerPanel", false},
             {Info::BattleTeam, "LobbyBattleTeamRankPanel", false}};

// Names must match exactly. If none does, all the controls are hidden.
template <class Controls> void ShowOnly(Controls& controls, const std::string& name) {
    for (const auto& control : controls) control->SetActive(control.Name() == name);
}
}   // namespace

// ---- A row

const RankListUIData* RankListUIListItemBusiness::GetData() {
    // A list that is gone is treated like an index beyond its end: the error is logged, and
    // OnRefresh hides the row.
    const RankListUIDataMgr::List* const list = Ranks().GetRankListUIItemData();
    if (const auto shown = list ? Entry(*list) : nullptr) return shown.get();
    GameLogging::Fatal(FatalDefine::RankListDataNull, "There is no ranking row at index {0}", Index());
    return nullptr;
}

// Null is ordinary here: the player's own row may not have arrived yet, so nothing is logged.
const RankListUIData* MySelfRankListUIListItemBusiness::GetData() {
    return Ranks().GetRankListUIItemData_Myself();
}

void RankListUIListItemBusiness::OnRefresh() {
    const RankListUIData* const data = GetData();
    mainPanel->SetActive(data && !data->isNull);
    // With the copy gone, a click on the hidden row does nothing.
    if (!data || data->isNull) return itemData_.reset();
    // A copy, so that OnClickHead still has its data after the lists have been forgotten or
    // replaced.
    itemData_ = *data;

    const Info info = Ranks().selectedInfo;
    const bool isLegion = info == Info::Legion;
    // The group is named after the tab, so both lists of a tab share one: UnlockHero and
    // unlockhero_Count both show MainUnlockHero.
    ShowOnly(groups, "Main" + std::string(tabs[std::size_t(info)]));
    mainName->SetActive(!isLegion);
    mainLevel->SetActive(!isLegion);
    if (isLegion)
        ShowRank(data->rank);
    else
        ShowPlayer(*data);
    if (isLegion)
        ShowLegion(*data);
    else
        ShowValues(*data);
    // The player's own row, or own legion, gets its own color. Without a legion the own id is
    // empty and must not match a row whose id is empty too.
    const std::string& ownLegionId = LegionUIDataMgr::Instance().myLegionInfoData.LegionId;
    ColorTexts(isLegion ? !ownLegionId.empty() && data->legionId == ownLegionId : data->IsMe(),
               {noRankText.get(), levelText.get(), donRankPointText.get(), donRankOutsideText.get(),
                achievementPointText.get(), masteryHeroText.get(), masteryNameText.get(),
                masteryPointText.get(), unlockHeroCountText.get(), unlockHeroWeekText.get(),
                unlockSkinCountText.get(), unlockSkinWeekText.get(), legionNameText.get(),
                legionLevelText.get(), legionActiveText.get(), legionCountText.get()});
}

// Fills the texts of every group except the legion's, whichever is visible. Values that the list
// doesn't contain are still at their defaults.
void RankListUIListItemBusiness::ShowValues(const RankListUIData& data) {
    donRankOutsideText->SetActive(data.outSideRank);
    for (const auto& [image, path] : {std::pair(donRankIconImage.get(), &data.donRankIconPath),
                                      std::pair(donRankNameImage.get(), &data.donRankNamePath)}) {
        // The icon and name of the ladder rank give way to the text for players outside it.
        image->SetActive(!data.outSideRank);
        if (!path->empty()) image->SetSpriteAsync(*path);
    }
    donRankPointText->SetText(std::to_string(data.donRankPoint));
    achievementPointText->SetText(std::to_string(data.achievement));

    masteryHeroText->SetText(data.masteryHeroName);
    masteryNameText->SetText(data.masteryName);
    masteryPointText->SetText(std::to_string(data.masteryPoint));
    if (!data.masteryIconPath.empty()) masteryNameImage->SetSpriteAsync(data.masteryIconPath, true, {});
    // The level isn't in the row but is looked up from the points, and only for the mastery list.
    // Elsewhere, and below level 1, its text is hidden.
    const MasteryItemData* const mastery =
        Ranks().selectedInfo == Info::Mastery
            ? MasteryItemDataMgr::Instance().GetMasteryItemByValue(data.masteryPoint)
            : nullptr;
    masteryLevelText->SetActive(mastery && mastery->masteryLevel >= 1);
    if (mastery) masteryLevelText->SetText(std::to_string(mastery->masteryLevel));

    unlockHeroCountText->SetText(std::to_string(data.unlockHeroCount));
    unlockHeroWeekText->SetText(std::to_string(data.unlockHeroWeek));
    unlockSkinCountText->SetText(std::to_string(data.unlockSkinCount));
    unlockSkinWeekText->SetText(std::to_string(data.unlockSkinWeek));
}

void RankListUIListItemBusiness::ShowLegion(const RankListUIData& data) {
    legionNameText->SetText(data.legionName);
    legionLevelText->SetText(std::to_string(data.legionLevel));
    legionLeaderText->SetPlayer(data);
    // The list by level shows last week's activity, the list by activity that of the current week.
    legionActiveText->SetText(std::to_string(Ranks().selectedLegionType == LegionRankType::level
                                                 ? data.lastWeekActiveness
                                                 : data.curWeekActiveness));
    legionCountText->SetText(Format("{0}/{1}", data.currNum, data.maxMember));
    const std::string badge = LegionBadgeItemDataMgr::IconPath(data.medal);
    if (badge.empty())
        GameLogging::Error("Legion badge {0} is missing", data.medal);
    else
        regionIcon->SetSpriteAsync(badge);
}

// Legion rows request the legion's details. Player rows only raise an event, which OnClickItem
// checks before a profile is opened; a click on one's own row is ignored.
void RankListUIListItemBusiness::OnClickHead() {
    if (!itemData_) return;
    if (Ranks().selectedInfo == Info::Legion) {
        LegionUIDataMgr::Instance().recordInviteLegionId = itemData_->legionId;
        AskLobbyInTurn<&GameMsg::LegionQueryLegionInfoRequest::LegionId>(itemData_->legionId);
    } else if (!itemData_->IsMe()) {
        Raise(Event::LOBBY_RANKLIST_LIST_CLICKITEM, itemData_->uid);
    }
}

// ---- The screen

void LobbyRankListPanel::OnInit(UIPanel& panel) {
    UINavigation::AddTo(panel, "User.RankingList", {}, "NavigationBar");
    switchButton->onSelected.Add(bind<&This::OnSwitchStateSelected>(this));
    switchButtonLegion->onSelected.Add(bind<&This::OnSwitchStateSelected_Legion>(this));
}

// The callback is stored before the request is sent, so it is in place when the response arrives.
// There is room for one: a second call replaces the first.
void LobbyRankListPanel::SendQueryUserLegionInfo(std::function<void()> callback) {
    LegionUIDataMgr::Instance().fnLegionInfoCallback = std::move(callback);
    AskLobbyInTurn<&GameMsg::LegionQueryUserLegionInfoRequest::RoleId>(UserInfoManager::Instance().RoleId);
}

void LobbyRankListPanel::OnStart() {
    Ranks().selectedInfo = Info::DonRank;
    ShowVariants();
}

void LobbyRankListPanel::OnShow() {
    RankListUIDataMgr& ranks = Ranks();
    ranks.isDirtyMySelfRankInMain = true;
    Listen<&This::OnClickItem>(Event::LOBBY_RANKLIST_LIST_CLICKITEM);
    Listen<&This::RefreshRankInfo>(Event::LOBBY_RANKLIST_LIST_REFRESH);
    Listen<&This::PlayerInfoUpdate>(Event::LOBBY_RANKLIST_LIST_REFRESH_MYSELF);
    Listen<&This::OnServerData>(Event::CrossServer_FriendServerDataOK);
    Listen<&This::OnNewSeason>(NewSeasonEvent::REFRESH_SHOW_NEWSEASON);
    // The comparison serves as the index: friends give 1 and everybody 0, as OnSwitchStateSelected
    // reads them. The legion switch works likewise, with 1 for the active legions.
    switchButton->SwitchBar()->ScrollToIndex(ranks.selectedArea == RankAreaType::friends);
    switchButtonLegion->SwitchBar()->ScrollToIndex(ranks.selectedLegionType == LegionRankType::active);
    // Loads the tab that is already selected. OnHide has cleared lastName_, so this doesn't count
    // as a repeated click.
    if (UIRadio* const tab = toggleGroup->SelectedRadio()) OnClickToggleItem(*tab);
}

// Drops all ranking data, so the next opening requests it again. Data owned by other classes is
// cleared through events.
void LobbyRankListPanel::OnHide() {
    Ranks().ForgetLists();
    lastName_.clear();
    ClearInfo();
    NameplatePointRankListItemDataMgr::Instance().ClearData();
    Raise(PartnerEventDefine::FOCUS_VA_DATA_CLEAR);
    Raise(Event::LOBBY_RANKLIST_GreatPlayer_ClearUIData);
    BattleTeamRankDataMgr::Instance().Clear();
}

// Opens the panel that belongs to the tab and closes the others. Returns true if there is one; the
// common list is then hidden, and the caller must not request it.
bool LobbyRankListPanel::ShowPart(Info info) {
    bool hasPart = false;
    for (std::size_t i = 0; i < std::size(parts); ++i) {
        if (parts[i].info != info) {
            // Emptying the slot makes the panel open anew when its tab is chosen again.
            HideSub(std::exchange(parts_[i], {}).get());
            continue;
        }
        hasPart = true;
        // A panel that is already open is kept.
        if (!parts_[i]) parts_[i] = ShowSub(parts[i].panel, "LeftBarContent");
        switchButton->SetActive(parts[i].hasArea);
    }
    rankInfoPanel->SetActive(!hasPart);
    return hasPart;
}

void LobbyRankListPanel::OnClickToggleItem(UIRadio& tab) {
    // Choosing the current tab again would only repeat the work.
    if (tab.Key == lastName_) return;
    lastName_ = tab.Key;
    Info& info = Ranks().selectedInfo;
    // The position in tabs is the enum value. The first match is found, so UnlockHero gives 3, the
    // weekly list, and never 10, the total.
    info = Info(std::ranges::find(tabs, tab.Key) - std::begin(tabs));
    // The key can't tell which of the two lists was chosen last, so the remembered choice is
    // applied here.
    if (info == Info::UnlockHero && countsHeroes_) info = Info::unlockhero_Count;
    if (info == Info::UnlockSkin && countsSkins_) info = Info::unlockskin_Count;

    const bool isLegion = info == Info::Legion;
    switchButton->SetActive(!isLegion);
    switchButtonLegion->SetActive(isLegion);
    titleName->SetActive(!isLegion);
    titleLevel->SetActive(!isLegion);
    ShowOnly(titles, "Titles" + tab.Key);
    // Comes last because ShowPart may overrule the switch set above: GreatPlayer has no separate
    // areas, so its switch is hidden again.
    if (!ShowPart(info)) ShowOrRequestList();
}

void LobbyRankListPanel::ChooseVariant(Info info) {
    Ranks().selectedInfo = info;
    // Each flag changes only with its own pair. After unlockhero_Count, choosing UnlockSkin leaves
    // countsHeroes_ true, and only UnlockHero resets it.
    countsHeroes_ = info == Info::unlockhero_Count || (countsHeroes_ && info != Info::UnlockHero);
    countsSkins_ = info == Info::unlockskin_Count || (countsSkins_ && info != Info::UnlockSkin);
    ShowVariants();
    ShowOrRequestList();
}

// The graphic of a button marks it as chosen, so exactly one of each pair is lit.
void LobbyRankListPanel::ShowVariants() {
    for (const auto& [button, chosen] : {std::pair(weekUnlockHeroButton.get(), !countsHeroes_),
                                         std::pair(countUnlockHeroButton.get(), countsHeroes_),
                                         std::pair(weekUnlockSkinButton.get(), !countsSkins_),
                                         std::pair(countUnlockSkinButton.get(), countsSkins_)})
        if (UIGraphic* const graphic = button->targetGraphic()) graphic->SetActive(chosen);
}

void LobbyRankListPanel::OnSwitchStateSelected(int position, bool isOn) {
    // Only the position being switched on matters; the one being switched off would otherwise
    // cause a second update.
    if (!isOn || position < 0 || position > 1) return;
    Ranks().selectedArea = position == 0 ? RankAreaType::all : RankAreaType::friends;
    // The nameplate panel keeps its own lists, so it is told the position and nothing is requested
    // here. The area is already stored for the other tabs.
    if (Ranks().selectedInfo == Info::NameplateScore)
        return Raise(Event::LOBBY_RANKLIST_REFRESH_NPSCORE_SWITCH_ON, position);
    ShowOrRequestList();
}

void LobbyRankListPanel::OnSwitchStateSelected_Legion(int position, bool isOn) {
    if (!isOn || position < 0 || position > 1) return;
    titleActiveText->SetText(LocalText(position == 0 ? "Rank.TotalActive" : "Rank.WeekActive"));
    Ranks().selectedLegionType = position == 0 ? LegionRankType::level : LegionRankType::active;
    ShowOrRequestList();
}

void LobbyRankListPanel::ShowOrRequestList() {
    const RankListUIDataMgr::List* const list = Ranks().GetRankListUIItemData();
    // An empty list isn't enough: it is requested again, as friends may have a rank by now.
    if (list && !list->empty()) return RefreshRankInfo();
    ClearInfo();
    // For players, false means that the same request was the last one sent, so the screen is
    // refreshed with what there is. Otherwise the refresh comes with the response.
    if (Ranks().selectedInfo == Info::Legion)
        Ranks().SendGetRankList_Legion(false);
    else if (!Ranks().SendGetRankListTop100(false))
        RefreshRankInfo();
}

void LobbyRankListPanel::OnNewSeason() {   // or a new day: the lists are out of date
    Ranks().ForgetLists();
    // If a tab's own panel covers the list, the request waits until a common tab is chosen.
    if (rankInfoPanel->Active()) ShowOrRequestList();
}

// For lists of friends, the state of all friends is requested first: it shows whose profile can be opened.
void LobbyRankListPanel::RefreshRankInfo() {
    if (Ranks().selectedArea == RankAreaType::friends && Ranks().selectedInfo != Info::Legion)
        return Raise(Event::FRIEND_REQUEST_ALLSTATE, true);
    OnServerData();
}

// Reached directly for legions and for everybody's lists. For friends it runs once
// CrossServer_FriendServerDataOK reports their state.
void LobbyRankListPanel::OnServerData() {
    ListUpdate();
    PlayerInfoUpdate();
}

void LobbyRankListPanel::ListUpdate() {
    if (auto* const action = listScrollView->Owner().Get<UAComponent>()) action->Play();
    const RankListUIDataMgr::List* const list = Ranks().GetRankListUIItemData();
    // Only the number of rows is set; each row fetches its data by index in GetData.
    listContent->SetCount(list ? int(list->size()) : 0);
    nobody->SetActive(list && list->empty());   // null: it hasn't arrived yet
    constexpr int delayMs = 10;
    // A quick second update would leave two timers, so the earlier one is removed and the list
    // scrolls to the top once, 10 ms after the last update.
    Core()->Timer().RemoveTimer(timerScrollTop_);
    timerScrollTop_ = Core()->Timer().AddTimer(delayMs, bind<&This::ScrollToTop>(this));
}

void LobbyRankListPanel::PlayerInfoUpdate() {
    RankListUIDataMgr& ranks = Ranks();
    // A row with isNull is a known answer, that there is nothing to show, so it doesn't lead to
    // another request.
    if (const RankListUIData* const row = ranks.GetRankListUIItemData_Myself())
        return playerRankInfoList->SetCount(row->isNull ? 0 : 1);
    playerRankInfoList->SetCount(0);
    // The response raises LOBBY_RANKLIST_LIST_REFRESH_MYSELF, which calls this method again, now
    // with the row.
    if (ranks.selectedInfo != Info::Legion) {
        ranks.SendGetRankListTop100(true);
    } else if (LegionUIDataMgr::Instance().IsFormed()) {
        ranks.SendGetRankList_Legion(true);
    } else {
        // Without a legion there is nothing to ask the server, so an empty response is handed in
        // instead.
        GameMsg::LegionQueryLegionListRankResponse none;
        none.Clear();
        ranks.UpdateRankListUIItemData_Myself_Legion(none);
    }
}

void LobbyRankListPanel::ClearInfo() {
    listContent->SetCount(0);
    nobody->SetActive(false);
    // Otherwise a pending scroll could still run after the screen has been cleared or hidden.
    Core()->Timer().RemoveTimer(std::exchange(timerScrollTop_, nullptr));
    playerRankInfoList->SetCount(0);
}

void LobbyRankListPanel::OnClickItem(const std::string& uid) {
    // A touch during scrolling is meant for the list, not for a player.
    if (listScrollView->isScrolling()) return;
    // Players on a server with a different version get a hint instead of a profile.
    if (!CrossServerDataMgr::Instance().IsServerVersionEqual(uid))
        return Window::Hint("CrossServerData.VersionDiffForbitMsg");
    Raise(SocialityEventDefine::ObserverNpInfoRequest, uid);
}
}   // namespace GameUI
