/*
 * Carries the details of a death from the server to the panels. A request event becomes a
 * MsgKillPlayBack message; the response is stored in HeroDeathDetailDataMgr and announced. The
 * stored data stays until the active hero is alive again.
 */
#include "battle/panels/hero/death_details.h"
#include "battle/panels/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_damage.h"

namespace Event = LevelEventDefine;

void HeroDeathDetailBusiness::OnStart() {
    Listen<&This::RequestHeroDeathDetailData>(Event::REQUEST_HERO_DEATH_DATA);
    Listen<&This::OnDeathDetails>(Event::RESPONSE_HERO_DEATH_DATA);
    Listen<&This::OnServerEnd>(Event::BATTLE_INS_END);
    Listen<&This::OnServerStart>(UILogicEventDefine::UILogicEvent_Ins_Start);
}

void HeroDeathDetailBusiness::OnServerStart() {
    // Dropping the earlier subscription keeps a second start from registering this listener twice.
    heroListening_.Clear();
    BattleDataManager::Instance().ActivePlayer.AddListener(heroListening_.listener(this));
}

void HeroDeathDetailBusiness::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // Only the current hero's revival may clear the details.
    aliveListening_.Clear();
    if (hero) hero->Alive.AddListener(aliveListening_.listener(this));
}

void HeroDeathDetailBusiness::OnAliveChange(bool isAlive, bool) {
    if (!isAlive) return;
    HeroDeathDetailDataMgr::Instance().ClearData();
    Raise(UILogicEventDefine::UILogicEvent_BattleDeath_Clear_Details);
}

void HeroDeathDetailBusiness::RequestHeroDeathDetailData() {
    GameMsg::MsgKillPlayBack request;
    request.Action = GameMsg::MsgKillPlayBack::ACTION_APPLY;
    TellBattle(request);
}

void HeroDeathDetailBusiness::OnDeathDetails(const DeathDetailArgs& args) {
    // Stored before the event is raised, since BattleDeathDetailsPanel reads the manager when it
    // receives it.
    HeroDeathDetailDataMgr::Instance().SetData(args.data);
    Raise(UILogicEventDefine::UILogicEvent_BattleDeath_Open_Details);
}
