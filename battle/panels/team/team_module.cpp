/*
 * Makes the team's panels and the logic behind them known to the program, so that they can be
 * created by the registries. It also fills in a port through which the lobby's side can ask
 * whether a notice is being shown.
 */
#include "battle/battle_module.h"
#include "battle/panels/team/battle_notice_business.h"
#include "battle/panels/team/battle_notice_panel.h"
#include "battle/panels/team/battle_surrender_business.h"
#include "battle/panels/team/battle_talk_log.h"
#include "battle/panels/team/battle_talk_panel.h"
#include "battle/panels/team/battle_talk_tips.h"
#include "battle/panels/team/battle_team_panel.h"
#include "battle/panels/team/surrender_panel.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/ports/battle.h"

using namespace GameUI;

void RegisterBattleTeam() {
    // The manager is looked up at each call, not when registering, so this can be set before the
    // manager exists.
    Ports::BattleNoticeDataMgr::IsShown = [] {
        return bool(BattleNoticeDataMgr::Instance().curNoticeInfo.Value());
    };
    UniverseClasses::Add<BattleNoticeDataMgr, BattleNoticeByTimeDataMgr, BattleSettingDataMgr,
                         BattleTalkLogDataMgr, SceneKillEventBusiness, BattleNoticeBusiness,
                         BattleServerTimeBusiness, BattleSurrenderBusiness, BattleTalkBusiness>();
    PanelClasses::Add<BattleNoticePanel, BattleTeamPanel, BattleTalkPanel, BattleTalkTipPanel,
                      BattleTalkMsgPanel, BattleMsgInfoPanel, SurrenderPanel, SurrenderSmallPanel>();
}
