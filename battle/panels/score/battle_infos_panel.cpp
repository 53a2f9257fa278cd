/*
 * Keeps the score display current while it is shown. OnShow subscribes to the kills of both teams,
 * to the active player and to the end of the battle, and starts a timer for the clock. A change of
 * the active player moves the four hero statistics over to the new hero, whose reports reach
 * OnDataChange.
 */
#include "battle/panels/score/battle_infos_panel.h"
#include "battle/events/battle_ui_panel_helper.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/battle_time_mgr.h"
#include "core/settings/events.h"
#include "core/ui/ui_tools.h"

using namespace GameUI;

void BattleInfosPanel::OnShow() {
    ArrangedPanel::OnShow();
    BattleDataManager& battle = BattleDataManager::Instance();
    battle.GetTeamStatistics(battle.PlayerTeam.Value())
        .m_KillRoles.AddListener(whileShown.bind<&BattleInfosPanel::AllyKill>(this));
    battle.GetTeamStatistics(battle.EnemyTeam())
        .m_KillRoles.AddListener(whileShown.bind<&BattleInfosPanel::RivalKill>(this));
    battle.ActivePlayer.AddListener(whileShown.listener(this));
    UpdateBattleTime();   // it may have been hidden for a while
    battleTime_ = Core()->Timer().AddTimer(1000, bind<&BattleInfosPanel::UpdateBattleTime>(this), true);
    Listen<&BattleInfosPanel::StopClock>(LevelEventDefine::BATTLE_INS_END);
}

void BattleInfosPanel::OnHide() {
    heroListening_.Clear();
    StopClock();
}

// Takes the timer out of battleTime_ first, so the end of the battle followed by OnHide doesn't
// remove the same timer twice.
void BattleInfosPanel::StopClock() { Core()->Timer().RemoveTimer(std::exchange(battleTime_, nullptr)); }

void BattleInfosPanel::UpdateBattleTime() {
    battleTimeText->SetText(UIToolsOld::GetTime(BattleTimeMgr::Instance().BusinessNow() / 1000));
}

void BattleInfosPanel::ShowTab() { BattleUIPanelHelper::BattleUIPanel("BattleRecordPanel", true); }

void BattleInfosPanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // Cleared even when there is no new hero, so the old one stops changing the numbers.
    heroListening_.Clear();
    if (!hero) return;
    for (const int type : {HERO_STATICS_KILL_HERO_NUM, HERO_STATICS_ASSIST_NUM, HERO_STATICS_DEAD_NUM,
                           HERO_STATICS_KILL_SOLDIER_NUM})
        hero->DynamicData.AddDataChangeListener(type, heroListening_.listener(this));
}

void BattleInfosPanel::OnDataChange(int type, int value, int) {
    // The last case takes whatever isn't named before it, so a fifth type followed above needs its
    // own case here.
    UISpriteText& text = type == HERO_STATICS_KILL_HERO_NUM ? *killText
                         : type == HERO_STATICS_ASSIST_NUM  ? *assistsText
                         : type == HERO_STATICS_DEAD_NUM    ? *deadText
                                                            : *killSoldierText;
    text.SetText(std::to_string(value));
}
