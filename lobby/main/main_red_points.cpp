#include "lobby/main/main_red_points.h"
#include "core/events/social.h"
#include "core/settings/setting_mgr.h"
#include "lobby/home/red_point_config_mgr.h"
#include "lobby/home/red_point_sources.h"
#include "lobby/main/ports.h"
#include "net/fatal_define.h"

using namespace MainSources;

namespace {
constexpr int noNotifier = 3001;
}   // namespace

void MainRedPoints::OnStart() {
    Listen<&MainRedPoints::ShowActivity>(whileStarted, LobbyEvent::ACTIVITY_MGR_RED_POINT_CHANGE);
    Listen<&MainRedPoints::ShowActivity>(whileStarted, LobbyEvent::SHOW_MAIN_PANEL_REDIMAGE);
    Listen<&MainRedPoints::OnRune>(whileStarted, LobbyEvent::RUNE_SHOW_MAIN_RED_IMAGE);
    if (!SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion)
        Listen<&MainRedPoints::OnRune>(whileStarted, LobbyEvent::RUNEMASTER_HASFREE_REDPOINT_REFRESH);
    Listen<&MainRedPoints::OnShowArenaRankRedPoint>(whileStarted, LobbyEvent::USER_DAN_UPGRADE);
    Listen<&MainRedPoints::OnShowArenaRankRedPoint>(whileStarted,
                                                    LobbyEvent::REFRESH_ARENA_RANK_REWARD_STATE);
    RedPointConfigMgr::Instance().InitRedPointConfig(RedPointConfigType::LobbyShop);
    legionRed->SetActive(false);
    Number* const legion = LegionUIDataMgr::LegionRedImageTag();
    if (!legion && LegionUIDataMgr::LegionRedImageTag)
        GameLogging::Fatal(noNotifier, "LegionUIDataMgr.Instance.LegionRedImageTag is null");
    Follow<&MainRedPoints::OnLegionRed>(whileStarted, legion);
}
void MainRedPoints::OnShow() {
    Listen<&MainRedPoints::SetRuneRedPoint>(whileShown, LobbyEvent::FUNCTION_GUIDE_STATUSCHANGE);
    Listen<&MainRedPoints::OnRefreshBattleTeamRedPoint>(whileShown,
                                                        BattleTeamEvent::LOBBYBATTLETEAM_REFRESHREDPOINT);
    RuneMasterUIDataMgr::CheckRedImage();
    ActivityManager::RefreshRedPointState();
    ShowActivity();
    auto* const runePage = RunePageMgr::RunePageNotifier();
    if (!runePage && RunePageMgr::RunePageNotifier)
        GameLogging::Fatal(noNotifier, "RunePageMgr.Instance.RunePageNotifieris null");
    Follow<&MainRedPoints::OnRunePage>(whileShown, runePage);
    SetRuneRedPoint();
    Follow<&MainRedPoints::OnRune>(whileShown, RuneUpgradeDataMgr::upgradeCommonChipNum());
    Follow<&MainRedPoints::OnRune>(whileShown, RuneUpgradeDataMgr::upgradeEssenceChipNum());
    OnRefreshBattleTeamRedPoint();
    OnShowArenaRankRedPoint();
    shopRedImg->SetActive(RedPointConfigMgr::GetCompletionStates(RedPointConfigType::LobbyShop) ||
                          ShopItemManager::IsShowRedPoint());
}

void MainRedPoints::SetRuneRedPoint() {
    runeRedPoint->SetActive(IsLit(RedPointType::RuneRed) || IsLit(RedPointType::RuneShopRed));
}
void MainRedPoints::OnRune() {
    SetRuneRedPoint();
    CheckLeftBottomBtnRedPoint();
}
void MainRedPoints::OnRunePage(Ref<Object> page, Ref<Object>) {
    if (page)
        UIEventManager::Instance().RaiseUIEvent(LobbyEvent::RUNE_SHOW_MAIN_RED_IMAGE,
                                                RedPointSources::RunePageHelper::CheckRedDot());
}
void MainRedPoints::OnLegionRed(int tag, int) {
    legionRed->SetActive(tag > 0);
    CheckLeftBottomBtnRedPoint();
}
bool MainRedPoints::TeamIsLit() {
    return BattleTeamDataMgr::TeamMemberStatus() &&
           (IsLit(RedPointType::BattleTeam) || IsLit(RedPointType::BattleTeamTournamentRedPoint));
}
void MainRedPoints::OnRefreshBattleTeamRedPoint() {
    battleTeamRedImage->SetActive(TeamIsLit());
    CheckLeftBottomBtnRedPoint();
}
void MainRedPoints::CheckLeftBottomBtnRedPoint() {
    leftBottomRedPoint->SetActive(runeRedPoint->Active() || legionRed->Active() || TeamIsLit());
}
void MainRedPoints::OnShowArenaRankRedPoint() {
    rankRedImg->SetActive(LadderDataManager::NotReceiveLadderReward());
}
