/*
 * Connects the battle's map with the rest of the battle: packages from the server go into map_,
 * and what map_ reports becomes events for actors, frame listeners and path listeners. OnInit
 * publishes the module through current_, OnAllUser loads the map, and OnUpdate then advances it.
 * OnSync runs on the connection's thread, so it shares a mutex with the places that set current_.
 * Positions reach the actors through RaiseMoveEvent; steering enters with OnForward, and
 * OnGoForward sends the movement commands to the server.
 */
#include "battle/scene/rts_module.h"
#include "battle/control/events.h"
#include "battle/events/actor_args.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/scene/events.h"
#include "battle/view/events.h"
#include "battle/watching/events.h"
#include "battle/world/terrain.h"
#include "core/app/scene_universe.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "net/battle/combat_msg_handler.h"
#include "net/battle/events.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_commands.h"

namespace Event = LevelEventDefine;

static std::mutex mutex;   // protects against messages from the connection's thread while the battle ends

void RTSModule::OnSync(std::string_view package) {
    // The lock is held during the map's call too, so OnDispose can't finish in the middle of it.
    // Packages that arrive without a current module are dropped. The string gives the map its own
    // copy of bytes that the view doesn't own.
    const std::lock_guard lock(mutex);
    if (current_) current_->map_.OnSync(std::string(package));
}

void RTSModule::Rts_Reset() {
    if (current_) current_->map_.Reset();
}

void RTSModule::OnInit() {
    {
        const std::lock_guard lock(mutex);
        // Set in OnInit rather than OnStart, so that packages arriving between the two reach the
        // map instead of being dropped.
        current_ = this;
    }
    // Added by hand, so OnDispose has to remove it with an equal binding.
    GameEventManager::Instance().AddEventListener(Event::RTS_MODULE_REGISTER_ONFRAME,
                                                  bind<&RTSModule::OnRegisterFrame>(this));
}

void RTSModule::OnStart() {
    paused_ = false;
    // Until this is set, RaiseMoveEvent drops its events and IsShown answers false.
    director_ = DynamicCharacterDirector::Current();
    Listen<&RTSModule::OnAllUser>(UILogicEventDefine::UILogicEvent_LoadingAllUser);
    Listen<&RTSModule::OnWatchPause>(WatchEventDefine::Watch_Pause);
    Listen<&RTSModule::OnBattleEnd>(Event::BATTLE_INS_END);
    // The player list may have arrived before this module listened. Its event is past then, so the
    // handler is called directly.
    if (UserInfoManager::Instance().IsAllUser) OnAllUser();
}

void RTSModule::OnDispose() {
    GameEventManager::Instance().RemoveEventListener(Event::RTS_MODULE_REGISTER_ONFRAME,
                                                     bind<&RTSModule::OnRegisterFrame>(this));
    const std::lock_guard lock(mutex);
    // If the next battle's module has already put itself here, it stays.
    if (current_ == this) current_ = nullptr;
    // TerrainDataMgr holds a pointer to map_, which is a member of this module, so it must let go
    // before the module is destroyed.
    TerrainDataMgr::Instance().SetMap(nullptr);
}

// Called when the players, and with them the map, are known.
void RTSModule::OnAllUser() {
    // The flag is set before the work, so a second call neither adds the listeners again nor
    // retries a failed load.
    if (std::exchange(isMapCreated_, true)) return;
    // The cast gives null if the context isn't a SceneUniverse. That case and an unknown scene
    // type end in the same error below.
    const auto* const scene = dynamic_cast<const SceneUniverse*>(Context());
    const MapData* const terrain =
        scene ? MapDataMgr::Instance().GetTerrainData(scene->sceneType()) : nullptr;
    if (!terrain) return GameLogging::Error("The battle scene is missing from the map table");
    Listen<&RTSModule::OnRegisterPath>(Event::RTS_MODULE_REGISTER_ONPATH);
    Listen<&RTSModule::OnForward>(Event::RTS_MODULE_FORWARD);
    const MaybeText drawing = ResourcesMgr::Instance().GetBytesFromExternal(terrain->MaskPath);
    if (!drawing) return GameLogging::Error("Can't load the battle map: {0} is missing", terrain->MaskPath);
    // Init comes before SetMap, so that TerrainDataMgr receives a map which already has its
    // drawing.
    map_.Init(*drawing);
    TerrainDataMgr::Instance().SetMap(&map_);
    TerrainDataMgr::Instance().InitTerrainInfo(*terrain);
}

// Messages that arrived before the end are still shown afterwards.
void RTSModule::OnUpdate(float elapse) {
    if (!map_.IsReady()) return;
    // The battle's clock now follows the frames. Messages must come later, as they use its time.
    if (!std::exchange(isInitialized_, true)) Raise(BattleEvent::RTS_Init);
    // A frame of 0.033 advances the map by 33. A pause stops only this step: OnSync still accepts
    // packages meanwhile.
    if (!paused_) map_.Update(elapse * 1000);
}

void RTSModule::OnRegisterFrame(const RTSEventArgs& request) {
    if (request.registerType == RTSEventArgs::Add) onFrame_.Add(request.onFrameDelegate);
    if (request.registerType == RTSEventArgs::Remove) onFrame_.Remove(request.onFrameDelegate);
}

void RTSModule::OnRegisterPath(const RTSPathArgs& request) {
    // onPath_ isn't split by extraParam, so a listener also gets places that were requested by
    // others and has to tell them apart by the position's id.
    map_.NotifyPath(request.extraParam, request.add);
    if (request.add)
        onPath_.Add(request.onPathDelegate);
    else
        onPath_.Remove(request.onPathDelegate);
}

void RTSModule::OnForward(const RTSForwardArgs& steer) {
    // Steering stops with the battle's end, while OnUpdate lets the map run on.
    if (!ended_) map_.GoForward(steer.id, steer.dir, steer.go);
}

void RTSModule::RaiseMoveEvent(std::uint32_t id, EventWith<RTSMoveArgs, DynamicCharacter> event,
                               RTSMoveArgs args) {
    // The id is filled in here, so callers set only the fields that their event uses. An id
    // without an actor is skipped, as the map and the director are fed separately.
    args.actorId = int(id);
    const Ref<DynamicCharacter> actor = director_ ? director_->GetDynamicCharacter(int(id)) : nullptr;
    if (actor) actor->RaiseEvent(event, args);
}

static RTSMoveArgs ToMoveArgs(const BattleMap::Position& mover) {
    return {.x = mover.x, .y = mover.y, .z = mover.z, .face = mover.face, .type = RTSMoveType(mover.type)};
}

void RTSModule::OnRelation(const BattleMap::Position& mover) {
    RaiseMoveEvent(mover.id, Event::ELE_ACTOR_MOVE, ToMoveArgs(mover));
}

void RTSModule::OnGoal(const BattleMap::Position& mover) {
    RaiseMoveEvent(mover.id, Event::ELE_ACTOR_GOAL, ToMoveArgs(mover));
}

void RTSModule::OnPause(std::uint32_t id, MoveKind type) {
    // No position is given here or in OnFace, so x, y and z keep their defaults and listeners must
    // not take them for a place.
    RaiseMoveEvent(id, Event::ELE_ACTOR_PAUSE, {.type = RTSMoveType(type)});
}

void RTSModule::OnFace(std::uint32_t id, float face) {
    RaiseMoveEvent(id, Event::ELE_ACTOR_FACE, {.face = face});
}

bool RTSModule::IsShown(std::uint32_t id) {
    const DynamicCharacter* const actor = director_ ? director_->GetDynamicCharacter(int(id)) : nullptr;
    // An unknown actor counts as hidden, and so does every actor before OnStart has set the
    // director.
    return actor && actor->ScreenVisible.Value();
}

void RTSModule::OnGoForward(std::uint32_t id, float direction, bool go) {
    // A direction also ends the path drawing on the minimap, if there is a minimap. Without go,
    // the direction is ignored and a hold request is sent.
    if (go) {
        GameMsg::MsgPlayerMoveByDirection move;
        move.User = id;
        move.Dir = direction;
        TellBattle(move);
        if (MinimapDrawer* const minimap = MinimapDrawer::Instance()) minimap->OnPathDrawEnd();
    } else {
        GameMsg::MsgPlayerHoldRequest hold;
        hold.IdUser = id;
        TellBattle(hold);
    }
}

void RTSModule::OnSyncDone() {
    GameLogging::Info("Battle login: map synchronized");
    // Not the same as RTS_Init: OnUpdate raises that one when the map is ready, this one follows
    // the map's report that it is synchronized.
    Raise(BattleEvent::RTS_START);
}
