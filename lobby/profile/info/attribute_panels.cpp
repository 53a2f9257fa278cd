/*
 * Fills the attribute page of a profile, both for the player and for somebody else. The common
 * base displays values that it is handed, and each panel's SetUserInfo collects them from its own
 * source: live managers for the player, the observed player's data for others. On showing, a panel
 * subscribes to events, sends its requests and displays what is already known. When the statistics
 * arrive, the base calls SetUserInfo again, so that method has to be repeatable.
 */
#include "lobby/profile/info/attribute_panels.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/pets.h"
#include "lobby/legion/legion_module.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/np_score_tables.h"
#include "lobby/profile/rank_names.h"
#include "lobby/records/events.h"
#include "lobby/rooms/events.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/battle_records.h"
#include "protocol/messages/map_types.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/role.h"

using namespace GameUI;
namespace Event = LobbyEvent;

void AttributePage::OnInit(UIPanel& panel) {
    photoArea_ = UIPhotoArea_1x3::Create();
    // The page works without a photo area; later uses check for it as well.
    if (photoArea_) panel.AddChild(photoArea_.get(), "PhotoArea");
}

// The member is emptied before the component is given back, so the page keeps no reference to
// something that may be used elsewhere.
void AttributePage::OnDeinit() { UIComponent::RecycleUIComponent(std::exchange(photoArea_, {})); }
void AttributePage::OnShow() {
    Listen<&AttributePage::OnStatistics>(Event::LOBBY_USER_STATISTICSDATA_UPDATE);
}

void AttributePage::OnStatistics(const BattleStatisticsData& statistics) {
    // The event serves as a signal: its numbers aren't read here, and statistics of other map
    // types are ignored.
    if (statistics.sType == MapType::AllPVP) SetUserInfo();
}

void AttributePage::OnHistory() { Raise(Event::LOBBY_PERSONAL_SHOW_HISTORYRANK); }
void AttributePage::OnLegion() { OpenLegion(); }

void AttributePage::OnPraise() {
    Core()->UI().Show("LobbyCommonRuleDesPanel", {ruleIndex = ERuleType::ClickGood});
}

void AttributePage::ShowOwned(int heroes, int skins) {
    heroSumText->SetText(std::to_string(heroes));
    skinSumText->SetText(std::to_string(skins));
}

void AttributePage::ShowLegion(const Legion& legion) {
    // An empty name stands for no legion. Icon, level background and title are hidden then, and a
    // grey text takes the place of the name.
    const bool hasLegion = !legion.name.empty();
    legionIcon->SetActive(hasLegion);
    legionIconLevelBg->SetActive(hasLegion);
    legionTitleText->SetActive(hasLegion);
    legionNameText->SetText(hasLegion ? legion.name : LocalText("Personal.NoLegionName"));
    // Channels run from 0 to 1, so 174 of 255 is about 0.68.
    legionNameText->SetColor(hasLegion ? Color{1, 174 / 255.f, 0, 1} : Color{0.5f, 0.5f, 0.5f, 1});
    legionTitleText->SetText(legion.job);
    legionLevelText->SetText(hasLegion ? std::to_string(legion.level) : "");
    if (hasLegion) legionIcon->SetSpriteAsync(legion.iconPath);
}

// Levels start at 1; anything lower shows the view for players without a rank. If the table has no
// entry for the level, the method ends before it touches texts or pictures.
void AttributePage::LadderView::Show(int level, int points, int statusFlag) {
    none->SetActive(level < 1);
    some->SetActive(level >= 1);
    UserRankNameIconDataMgr& ranks = UserRankNameIconDataMgr::Instance();
    const RankNameIconData* const rank = ranks.GetData(level);
    if (!rank) return;
    nameText->SetText(ranks.GetRankName(level, statusFlag));
    scoreText->SetText(std::to_string(points));
    sign->SetSpriteAsync(rank->signPath);
    icon->Play(rank->battleEndEffectId, true);
    icon->SetNativeSize();
}

void AttributePage::ShowLadder(const Ladder& ladder) {
    const bool hasRank = ladder.level >= 1;
    current_.Show(ladder.level, ladder.score, ladder.statusFlag);
    // The highest rank depends on the current one. Level 5 with a highest level of 0 is shown as
    // 1, while a player whose current level is 0 gets the view without a rank, whatever the
    // highest level says.
    highest_.Show(hasRank ? std::max(1, ladder.maxLevel) : 0, ladder.maxScore, ladder.statusFlag);
}

void AttributePage::ShowPraise(int count) {
    const auto title = ClickGoodLevelDataMgr::Instance().GetClickGoodLevelDataByNum(count);
    clickGoodText->SetText(std::to_string(count));
    clickGoodTextBg->SetSpriteAsync(title.data.iconWithBg);
    // A title comes back even if the count doesn't suffice for it; its picture is then shown in
    // grey.
    UITools::SetGray(*clickGoodTextBg, !title.reached);
}

// ---- The player's own

void LobbyPersonalInfoAttributePanel::OnShow() {
    AttributePage::OnShow();
    Listen<&LobbyPersonalInfoAttributePanel::RefreshLegionInfo>(
        Event::LEGION_GET_ROLE_INFO_DETAIL_REFRESH_UI);
    Listen<&LobbyPersonalInfoAttributePanel::OnModules>(Event::LOBBY_MODEL_CTR);
    UserInfoManager& user = UserInfoManager::Instance();   // a new season may begin meanwhile
    // Each of the four values leads to the same method, which reads them all again, so it doesn't
    // matter which changes first. The binding goes through whileShown, which ties it to the time
    // the panel is visible.
    for (auto* const value : {&user.RankLevel, &user.RankScore, &user.maxRankLevel, &user.maxRankScore})
        value->AddListener(whileShown.bind<&LobbyPersonalInfoAttributePanel::ShowRank>(this));
    GameMsg::UserQueryBattleStatisticsRequest statistics;
    // The cast takes its type from the message's field, so it follows the protocol if that type
    // changes.
    statistics.SType = decltype(statistics.SType)(MapType::AllPVP);
    statistics.SeasonId = 0;
    TellLobby(statistics);
    TellLobby(GameMsg::UserGetRoleDetailRequest());
    if (photoArea_) photoArea_->GeneratePhotos(SocietyMgr::Instance().PlayerId);
    // Called once by hand, since the event reports only later changes.
    OnModules();
    // Displays what the client knows already instead of leaving the page empty until the lobby
    // answers.
    SetUserInfo();
}

void LobbyPersonalInfoAttributePanel::OnModules() {
    if (photoArea_) photoArea_->SetActive(GameCtrMgr::Instance().IsModelOpen(CtrModel::NamePlate));
}

void LobbyPersonalInfoAttributePanel::SetUserInfo() {
    SummonerUserHeroManager& heroes = SummonerUserHeroManager::Instance();
    ShowOwned(heroes.OwnHeroCount(), heroes.OwnSkinCount());
    // The list may arrive after the page is gone. The callback holds only a weak reference and
    // does nothing in that case.
    PetManager::Instance().QueryPetListData([self = Weak(this)] {
        if (self) self->ShowPets(PetManager::Instance().OwnPetItemsCount());
    });
    RefreshLegionInfo();
    ShowRank();
    // Without a player object the praise stays as it is, while everything above has been filled
    // in.
    if (const Ref<Summoner> player = SummonerMgr::Instance().Player())
        ShowPraise(player->SummonerInfo->ClickGoodNum);
}

void LobbyPersonalInfoAttributePanel::ShowRank() {
    const UserInfoManager& user = UserInfoManager::Instance();
    // The values are passed by position: current level and points, the highest of both, then the
    // flag. Swapping two of them would still compile.
    ShowLadder({user.RankLevel.Value(), user.RankScore.Value(), user.maxRankLevel.Value(),
                user.maxRankScore.Value(), user.LadderStatusFlag.Value()});
}

void LobbyPersonalInfoAttributePanel::RefreshLegionInfo() {
    const LegionUIDataMgr& mgr = LegionUIDataMgr::Instance();
    // An empty legion has no name, which ShowLegion displays as belonging to none.
    if (!mgr.IsFormed()) return ShowLegion({});
    const LegionInfoData& legion = mgr.myLegionInfoData;
    ShowLegion({legion.LegionName, mgr.myMemberInfoData.LegionJobName(), legion.LegionIconPath(),
                legion.LegionLevel});
}

// ---- Another player's

void LobbyObserveUserInfoAttributePanel::OnShow() {
    AttributePage::OnShow();
    curData_ = ObserveUserInfoMgr::Instance().curData;
    // Everything below reads this player, as does SetUserInfo, so the screen goes back before a
    // request is sent.
    if (!curData_) {
        GameLogging::Info("There is no player whose profile could be shown; closing the screen");
        return BackUI();
    }
    GameMsg::ObserveBattleStatisticsRequest request;
    request.Uid = curData_->baseData->uid;
    request.SType = int(MapType::AllPVP);
    request.SeasonId = 0;
    TellLobby(request);
    // The ranking history isn't offered for others. The legion button stays visible but can't be
    // pressed, because its handler opens the legion screen without saying whose.
    showHistoryRankButton->SetActive(false);
    legionButton->SetInteractable(false);
    if (photoArea_) photoArea_->GeneratePhotos(curData_->baseData->uid);
    SetUserInfo();
}

// All values come from the data fetched for this player, including the number of pets, so no
// further query is needed as on the player's own page.
void LobbyObserveUserInfoAttributePanel::SetUserInfo() {
    const UserBaseInfoData& player = *curData_->baseData;
    ShowOwned(player.heroNum, player.skinNum);
    ShowPets(player.petNum);
    ShowLegion({player.legionName, player.legionTitleName(), player.legionIconPath, player.legionLev});
    ShowLadder({player.ladderLevel, player.ladderScore, player.maxLadderLevel, player.maxLadderScore,
                player.ladderStatusFlag});
    ShowPraise(player.clickGoodNum);
}
