#include "battle/panels/team/team_module.h"
#include "battle/actors/character_director.h"
#include "battle/actors/models/role_skin.h"
#include "battle/panels/team/battle_notice_business.h"
#include "battle/panels/team/battle_notice_panel.h"
#include "battle/panels/team/battle_surrender_business.h"
#include "battle/panels/team/battle_talk_log.h"
#include "battle/panels/team/battle_talk_panel.h"
#include "battle/panels/team/battle_talk_tips.h"
#include "battle/panels/team/battle_team_panel.h"
#include "battle/panels/team/surrender_panel.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/ports/battle.h"

using namespace GameUI;

void RegisterBattleTeam() {
    Ports::ActorDirector::GetHead = [](int id) -> std::optional<Ports::ActorDirector::Head> {
        const DynamicCharacter* const actor = DynamicCharacterDirector::Find(id);
        if (!actor || !actor->CurSkin) return std::nullopt;
        return Ports::ActorDirector::Head{actor->CurSkin->IconPath(), actor->IsAlly()};
    };
    Ports::BattleNoticeDataMgr::IsShown = [] {
        return bool(BattleNoticeDataMgr::Instance().curNoticeInfo.Value());
    };
    UniverseClasses::Add<BattleNoticeDataMgr, BattleNoticeByTimeDataMgr, BattleSettingDataMgr,
                         BattleTalkLogDataMgr, SceneKillEventBusiness, BattleNoticeBusiness,
                         BattleServerTimeBusiness, BattleSurrenderBusiness, BattleTalkBusiness>();
    PanelClasses::Add<BattleNoticePanel, BattleTeamPanel, BattleTalkPanel, BattleTalkTipPanel,
                      BattleTalkMsgPanel, BattleMsgInfoPanel, SurrenderPanel, SurrenderSmallPanel>();
}
