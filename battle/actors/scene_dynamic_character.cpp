/*
 * Turns creation events into actors and links them to players, teams and battle data. Actors that
 * arrive before the player's own hero wait in cacheLst_, and are created in order of arrival once
 * the hero exists. Every actor then goes through Create, which names it, applies its attributes
 * and announces it. A rider makes Create raise further creation events, so this code is entered
 * again while it is still running.
 */
#include "battle/actors/scene_dynamic_character.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/control/events.h"
#include "battle/view/fow_module.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/universe.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/players/summoner_mgr.h"

namespace Event = LevelEventDefine;
using GameMsg::MsgState;

static BattleDataManager& Battle() { return BattleDataManager::Instance(); }

static Ref<Summoner> PlayerOf(int actorID) {
    return SummonerMgr::Instance().GetSummoner(std::uint32_t(actorID));
}

void SceneDynamicCharacter::OnStart() {
    director_ = Context()->FindTool<DynamicCharacterDirector>();
    // Start from a clean state, so that nothing from an earlier run counts as the current hero or
    // as waiting.
    ownHeroCreated_ = false;
    cacheLst_.clear();
    ListenTo<&SceneDynamicCharacter::OnActorCreated>(listening_, this, Event::ELE_ACTOR_CREATE);
}

void SceneDynamicCharacter::OnEnd() {
    listening_.Clear();
    if (!cacheLst_.empty())
        GameLogging::Warn("The player's hero was never created; {0} actors were still waiting for it",
                          cacheLst_.size());
    cacheLst_.clear();
}

void SceneDynamicCharacter::OnActorCreated(const ActorCreateArgs& args) {
    if (args.type == ActorCreateArgs::None) return;
    // A referee has no hero, so the player being watched takes that role and releases the waiting
    // actors.
    const bool watched =
        args.type == ActorCreateArgs::Player && SummonerMgr::Instance().IsReferee() &&
        int(SummonerMgr::Instance().Player()->SummonerWatchInfo.WatchIdUser) == args.info.mActorId;
    if (args.type == ActorCreateArgs::Hero || watched)
        CreateOwnHero(args);
    else if (ownHeroCreated_)
        Create(args);
    else
        cacheLst_.push_back(args);
}

void SceneDynamicCharacter::CreateOwnHero(ActorCreateArgs args) {
    const bool isReferee = SummonerMgr::Instance().IsReferee();
    args.type = ActorCreateArgs::Hero;
    // Set before Create: if the hero is a rider, Create raises events for its two extra actors,
    // and these must be created at once rather than put in the waiting list.
    ownHeroCreated_ = true;
    Battle().PlayerHeroID = args.info.mActorId;
    Battle().PlayerTeam.SetValue(isReferee ? blueTeam : args.info.mTeamId);
    FOWModuleDataMgr::Instance().InitCamp(args.info.mTeamId, isReferee);
    Create(std::move(args));
    // The list is emptied before the loop, so creation events raised inside it can't change the
    // list being walked.
    for (ActorCreateArgs& waiting : std::exchange(cacheLst_, {})) Create(std::move(waiting));
}

static std::string NameOf(const DynamicCharacter& actor, const CharacterCreateInfo& info) {
    // A player's name comes first, then a localized name for training heroes, looked up by a key
    // such as ActorName.12, and last the name sent with the creation info.
    if (const Ref<Summoner> player = PlayerOf(actor.InstanceID())) return player->SummonerInfo->Name;
    if (actor.Is(EROLE_TRAIN_HERO | EROLE_WOOD_HERO))
        return LocalText(Format("{0}.{1}", "ActorName", actor.StaticData().RoleID));
    return info.mName;
}

static void StoreTeamBuilding(const ActorRef& actor) {   // actors that exist once per team
    const bool isAlly = actor->IsAlly();
    ActorRef& shop = isAlly ? Battle().AllyShop : Battle().EnemyShop;
    ActorRef& home = isAlly ? Battle().AllyHome : Battle().EnemyHome;
    if (actor->StaticData().RoleType == EROLE_SHOP) shop = actor;
    if (actor->StaticData().RoleType == EROLE_HOME) home = actor;
}

void SceneDynamicCharacter::Create(ActorCreateArgs args) {
    const Ref<DynamicCharacter> actor = director_->AddDynamicCharacter(args.info);
    if (!actor) return;
    actor->ActorName.SetValue(NameOf(*actor, args.info));
    StoreTeamBuilding(actor);
    // Applied before InitActivePlayer, so the attack range set there is the last one written.
    for (const auto& [id, value] : args.attribs) actor->DynamicData.ModifyCurrentValue(id, value);

    if (args.type == ActorCreateArgs::Hero) {
        // A pet is compared with the active player's ID, which works because pets arriving before
        // the hero had to wait.
        InitActivePlayer(*actor);
    } else if (actor->Is(EROLE_PETS) && args.info.mParentActorID == Battle().ActivePlayerID() &&
               !BattleDataManager::IsForgeryInstanceID(actor->InstanceID())) {
        Battle().PlayerPetID = actor->InstanceID();
        Battle().ActivePlayerPet.SetValue(actor);
    }
    // A watched player also has the type Hero by now. The extra actors of a rider are of type
    // ChildHero and get no owner here.
    if (args.type == ActorCreateArgs::Hero || args.type == ActorCreateArgs::Player) {
        if (const Ref<Summoner> player = PlayerOf(args.info.mActorId)) {
            player->hero.SetValue(actor);
            actor->Owner = player;
        } else {
            GameLogging::Error("No player found for actor {0}", args.info.mActorId);
        }
    }
    if (actor->Is(EROLE_RIDER | EROLE_PET_RIDER)) {
        actor->IsRiderSystem = true;
        OnRider(args, *actor);
    }
    if (actor->Is(EROLE_EYE | EROLE_EYE_TRUE)) actor->SetFRotation(0);
    // The extra actors of a rider stop here; the rider itself goes on and is announced below.
    if (args.type == ActorCreateArgs::ChildHero) return;
    if (!actor->Is(EROLE_SOLIDER) && !args.info.isDead)
        RaiseActorAliveState(args.info.mActorId, args.info.mParentActorID);
    Raise(UILogicEventDefine::UILogicEvent_MAP_OBJRecv);
}

void SceneDynamicCharacter::InitActivePlayer(DynamicCharacter& hero) {
    Battle().ActivePlayer.SetValue(&hero);
    const auto attack = ActorSkillHelper::GetSkill(hero, SK_ATTACK, false);
    // Stored as a whole number of hundredths: a range of 5.5 becomes 550. Without an attack skill
    // it is 0.
    hero.DynamicData.ModifyCurrentValue(HERO_CURR_ATTACK_RANGE,
                                        attack ? int(attack->GetInputRangeLength() * 100) : 0);
}

void SceneDynamicCharacter::RaiseActorAliveState(int actorID, int parentID) {
    // Reports state 1 as deleted for the new actor. The instance ID is built from the same state
    // and actor as stateID and targetID, so these must change together.
    ActorStateArgs args{.InstanceID = BattleStateHelper::CreateStateInstanceId(1, actorID),
                        .action = MsgState::acition_del,
                        .actorID = parentID,
                        .targetID = actorID,
                        .stateID = 1};
    GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_STATE, actorID, args);
}

// For the server a rider is a single actor. The client adds two more: the hero on foot, and the mount.
void SceneDynamicCharacter::OnRider(const ActorCreateArgs& args, DynamicCharacter& rider) {
    const DynamicCharacterData& data = rider.StaticData();
    const auto create = [&](EACTORROLETYPE form, int role) -> ActorRef {
        CharacterCreateInfo info;
        // The server doesn't know these actors, so their IDs are made locally from the form and
        // the rider.
        info.mActorId = director_->LocalInstanceID(form, rider);
        info.mRoleId = role;
        info.mSkinId = args.info.mSkinId;
        info.mTeamId = rider.Team;
        info.mParentActorID = args.info.mParentActorID;
        info.position = rider.Position();
        info.fRotate = rider.Rotation().EulerAngles().y;
        info.simulate = info.isRider = true;
        info.RiderParentID = rider.InstanceID();
        ActorCreateArgs form_{.info = info, .type = ActorCreateArgs::ChildHero};
        // The event comes back to OnActorCreated, and the actor must exist when Raise returns, as
        // it is looked up on the next line. It stays null if creation failed.
        Raise(Event::ELE_ACTOR_CREATE, form_);
        return director_->GetDynamicCharacter(info.mActorId);
    };
    RideInfoArgs ride;
    ride.Rider = &rider;
    ride.Hero = create(data.RoleType == EROLE_PET_RIDER ? EROLE_FLYPET : EROLE_HERO, data.RiderRelateHeroID);
    ride.Vehicle = create(EROLE_VEHICLE, data.RiderRelateVehicleID);

    const auto tell = [&](int event, const EventArg& argument) {
        // Either extra actor may be null, so each is checked before it is told.
        for (const ActorRef& actor : {ride.Hero, ride.Rider, ride.Vehicle})
            if (actor) actor->RaiseEvent(event, argument);
    };
    // All three learn of each other before any of them hears of the ride state.
    tell(Event::ELE_RIDE_SYSTEM_INSTANCEID, EventArg::Record(ride));
    // When mounting, all three get the state but only the rider gets the vehicle position. Default
    // states other than these two send nothing more.
    if (data.DefaultRideState == RIDESTATE::Mounting) {
        RideStateArgs mounting{RIDESTATE::Mounting};
        tell(Event::ELE_RIDE_SYSTEM_STATE, EventArg::Record(mounting));
        VehiclePosArg place;
        rider.RaiseEvent(Event::ELE_RIDE_SYSTEM_VEHICLE_POS, place);
    } else if (data.DefaultRideState == RIDESTATE::Normal) {
        tell(Event::ELE_RIDE_SYSTEM_UNMOUNT, {});
    }
}
