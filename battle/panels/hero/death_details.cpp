#include "battle/panels/hero/death_details.h"
#include "battle/panels/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "net/messages/battle_damage.h"
#include "net/messages/battle_msg_proto.h"
#include "net/net_manager.h"

using Business = HeroDeathDetailBusiness;
namespace Id = LevelEventDefine;
namespace Frame = UILogicEventDefine;

void Business::OnStart() {
    GameEventManager& events = GameEventManager::Instance();
    events.AddEventListener(Id::REQUEST_HERO_DEATH_DATA,
                            whileRunning.bind<&Business::RequestHeroDeathDetailData>(this));
    events.AddEventListener(Id::RESPONSE_HERO_DEATH_DATA,
                            whileRunning.bind<&Business::ParseHeroDeathDetailData>(this));
    events.AddEventListener(Id::BATTLE_INS_END, whileRunning.bind<&Business::OnServerEnd>(this));
    Listen<&Business::OnServerStart>(Frame::UILogicEvent_Ins_Start);
}
void Business::OnServerStart() {
    following_.Clear();
    BattleDataManager::Instance().ActivePlayer.AddListener(following_.listener(this));
}
void Business::OnActivePlayerChange(ActorRef hero, ActorRef) {
    watching_.Clear();
    if (hero) hero->Alive.AddListener(watching_.listener(this));
}
void Business::OnAliveChange(bool alive, bool) {
    if (!alive) return;
    HeroDeathDetailDataMgr::Instance().ClearData();
    Raise(Frame::UILogicEvent_BattleDeath_Clear_Details);
}

void Business::RequestHeroDeathDetailData() {
    GameMsg::MsgKillPlayBack wish;
    wish.Action = GameMsg::MsgKillPlayBack::ACTION_APPLY;
    NetManager::Instance().SendToServerCombatProtocol(GameMsg::EGameMsgProto::_MSG_KILL_PLAY_BACK, wish);
}
void Business::ParseHeroDeathDetailData(const DeathDetailArgs& args) {
    HeroDeathDetailDataMgr::Instance().SetData(args.data);
    Raise(Frame::UILogicEvent_BattleDeath_Open_Details);
}
