/*
 * Lights the red points from states that other parts of the lobby maintain. Handlers bound in
 * OnStart keep working while the screen is hidden, those bound in OnShow stop with it, and OnShow
 * reads the states afresh to catch up. The rune, legion and team handlers also recompute the
 * collective point at the lower left, which partly reads the images themselves, so an image has to
 * be set before that step.
 */
#include "lobby/main/main_red_points.h"
#include "base/fatal_define.h"
#include "core/settings/setting_mgr.h"
#include "lobby/activities/activity.h"
#include "lobby/activities/events.h"
#include "lobby/common/red_point_config_mgr.h"
#include "lobby/guide/events.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/mail/events.h"
#include "lobby/main/events.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_chips.h"
#include "lobby/runes/rune_master.h"
#include "lobby/runes/rune_page_helper.h"
#include "lobby/seasons/events.h"
#include "lobby/seasons/ladder.h"
#include "lobby/shop/shop_items.h"
#include "lobby/teams/events.h"
#include "lobby/teams/team_model.h"

using namespace GameUI;

void MainRedPoints::OnStart() {
    Listen<&MainRedPoints::ShowActivity>(whileStarted, LobbyEvent::ACTIVITY_MGR_RED_POINT_CHANGE);
    Listen<&MainRedPoints::ShowActivity>(whileStarted, LobbyEvent::SHOW_MAIN_PANEL_REDIMAGE);
    Listen<&MainRedPoints::OnRune>(whileStarted, LobbyEvent::RUNE_SHOW_MAIN_RED_IMAGE);
    // For the store's approval, news of a free rune draw doesn't trigger a refresh; the other rune
    // event still does.
    if (!SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion)
        Listen<&MainRedPoints::OnRune>(whileStarted, LobbyEvent::RUNEMASTER_HASFREE_REDPOINT_REFRESH);
    Listen<&MainRedPoints::OnShowArenaRankRedPoint>(whileStarted, LobbyEvent::USER_DAN_UPGRADE);
    Listen<&MainRedPoints::OnShowArenaRankRedPoint>(whileStarted,
                                                    LobbyEvent::REFRESH_ARENA_RANK_REWARD_STATE);
    RedPointConfigMgr::Instance().InitRedPointConfig(RedPointConfigType::LobbyShop);
    // Gives the image a defined state before a handler can read it through
    // CheckLeftBottomBtnRedPoint.
    legionRed->SetActive(false);
    Follow<&MainRedPoints::OnLegionRed>(whileStarted, &LegionUIDataMgr::Instance().LegionRedImageTag);
}

void MainRedPoints::OnShow() {
    Listen<&MainRedPoints::SetRuneRedPoint>(whileShown, LobbyEvent::FUNCTION_GUIDE_STATUSCHANGE);
    Listen<&MainRedPoints::OnRefreshBattleTeamRedPoint>(whileShown,
                                                        BattleTeamEvent::LOBBYBATTLETEAM_REFRESHREDPOINT);
    // Both checks come before the images are set, so that these show the refreshed states.
    RuneMasterUIDataMgr::Instance().CheckRedImage();
    ActivityManager::Instance().RefreshRedPointState();
    ShowActivity();
    Follow<&MainRedPoints::OnRunePage>(whileShown, &RunePageMgr::Instance().RunePageNotifier);
    SetRuneRedPoint();
    Follow<&MainRedPoints::OnRune>(whileShown, &RuneChipMgr::Instance().CommonChipNum);
    Follow<&MainRedPoints::OnRune>(whileShown, &RuneChipMgr::Instance().EssenceChipNum);
    // Also brings the collective point up to date, after the rune image was set above.
    OnRefreshBattleTeamRedPoint();
    OnShowArenaRankRedPoint();
    // Nothing here listens for changes in the shop, so this point stays as it is until the screen
    // is shown again.
    shopRedImage->SetActive(RedPointConfigMgr::GetCompletionStates(RedPointConfigType::LobbyShop) ||
                            ShopItemManager::Instance().IsShowRedPoint);
}

void MainRedPoints::SetRuneRedPoint() {
    // Leaves the collective point alone; OnRune adds that step.
    runeRedPoint->SetActive(IsLit(RedPointType::RuneRed) || IsLit(RedPointType::RuneShopRed));
}

void MainRedPoints::OnRune() {
    SetRuneRedPoint();
    CheckLeftBottomBtnRedPoint();
}

void MainRedPoints::OnRunePage(Ref<RunePage> page) {
    // Doesn't touch the image: the event comes back to OnRune through the listener from OnStart,
    // and also reaches listeners elsewhere. Without a page, nothing is raised.
    if (page) Raise(LobbyEvent::RUNE_SHOW_MAIN_RED_IMAGE, RunePageHelper::CheckRedDot(*page));
}

void MainRedPoints::OnLegionRed(int tag) {
    legionRed->SetActive(tag > 0);
    CheckLeftBottomBtnRedPoint();
}

bool MainRedPoints::TeamIsLit() {
    // The team's states don't count for a player without a team, even if one of them is still lit.
    return BattleTeamDataMgr::Instance().IsHaveBattleTeam() &&
           (IsLit(RedPointType::BattleTeam) || IsLit(RedPointType::BattleTeamTournamentRedPoint));
}

void MainRedPoints::OnRefreshBattleTeamRedPoint() {
    battleTeamRedImage->SetActive(TeamIsLit());
    CheckLeftBottomBtnRedPoint();
}

void MainRedPoints::CheckLeftBottomBtnRedPoint() {
    // Activity, rank and shop are left out, as they aren't part of the left menu. One lit source
    // is enough: with runes and legion dark, a lit team still lights it.
    leftBottomRedPoint->SetActive(runeRedPoint->Active() || legionRed->Active() || TeamIsLit());
}

void MainRedPoints::OnShowArenaRankRedPoint() {
    rankRedImage->SetActive(LadderDataManager::Instance().NotReceiveLadderReward());
}
