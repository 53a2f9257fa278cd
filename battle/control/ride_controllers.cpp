/*
 * Switches a player between the hero on foot and the rider on a mount, which are separate actors,
 * and handles the mount left beside them. An event first supplies the three actors; mount and
 * dismount requests then run at once, or are remembered until the actor's transformation ends.
 * Either way the new state is announced, the subclass does the switch, and the render and unusable
 * states are refreshed. The switch itself goes through HandOver, which copies values and skills
 * before it exchanges the ids, so that whoever hears of the exchange finds the next form complete.
 */
#include "battle/control/ride_controllers.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/control/events.h"
#include "battle/control/rider_helper.h"
#include "battle/view/fow_module.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/players/summoner.h"

namespace Event = LevelEventDefine;
static BattleDataManager& Battle() { return BattleDataManager::Instance(); }

void RideController::OnEnable() {
    Listen<&RideController::OnGetActor>(Event::ELE_RIDE_SYSTEM_INSTANCEID);
    Listen<&RideController::OnMountEvent>(Event::ELE_RIDE_SYSTEM_MOUNT);
    Listen<&RideController::OnUnMountEvent>(Event::ELE_RIDE_SYSTEM_UNMOUNT);
    Listen<&RideController::OnRideState>(Event::ELE_RIDE_SYSTEM_STATE);
    Listen<&RideController::OnVehiclePosition>(Event::ELE_RIDE_SYSTEM_VEHICLE_POS);
    Listen<&RideController::OnVehicleMotion>(Event::ELE_ACTOR_SKILL_MOTION_VEHICLE);
    Actor().State.AddListener(STATE_DEFORMATION, listening_.listener(this));
}

void RideController::OnGetActor(const RideInfoArgs& args) {
    hero_ = args.Hero;
    rider_ = args.Rider;
    vehicle_ = args.Vehicle;
}

void RideController::OnMountEvent() {
    if (actorDeformation_)
        waitingMount_ = true;
    else
        OnMount();
}

void RideController::OnUnMountEvent(const EventArg& args) {
    // The wish is stored even if the dismount has to wait. A request without RiderArgs leaves the
    // last value in place, which is false at first.
    if (const auto* const request = args.As<RiderArgs>()) riderToVehicle_ = request->RiderToVehicle;
    if (actorDeformation_)
        waitingUnMount_ = true;
    else
        OnUnMount();
}

void RideController::OnVehiclePosition(const VehiclePosArg& args) {
    if (!vehicle_) return;
    vehicle_->SetPosition(args.mPos);
    RefreshTransform(*vehicle_);
}

void RideController::OnVehicleMotion(const ActorStateAnimatorArgs& args) {
    if (vehicle_) vehicle_->RaiseEvent(Event::ELE_ACTOR_SKILL_MOTION_INFO, args);
}

void RideController::OnStateChange(int stateIndex, bool isOn, bool) {
    if (stateIndex != STATE_DEFORMATION) return;
    actorDeformation_ = isOn;
    if (isOn) return;
    // Each flag is cleared before its call, so the next transformation that ends doesn't repeat
    // the request. If both wait, mounting comes first.
    if (std::exchange(waitingMount_, false)) OnMount();
    if (std::exchange(waitingUnMount_, false)) OnUnMount();
}

// ---- Changing forms

void RideController::OnChangeState(RIDESTATE state) {
    state_ = state;
    RideStateArgs args{state};
    // The own actor is left out because its state_ is already set. The other forms take the state
    // over in OnRideState, which doesn't pass it on, so the announcement ends there.
    for (const ActorRef& form : {hero_, rider_, vehicle_})
        if (form && form.get() != &Actor()) form->RaiseEvent(Event::ELE_RIDE_SYSTEM_STATE, args);
}

void RideController::OnSkillData(const DynamicCharacter& sender, DynamicCharacter& receiver) {
    // Iterates over a copy of the list, so that a change to the sender's skills during the loop
    // can't invalidate the iteration. Skills are matched by RootID; one that the receiver lacks is
    // added first and then gets the values too.
    for (const Ref<HeroSkillModel>& skill : std::vector(sender.LstSkill)) {
        Ref<HeroSkillModel> same = ActorSkillHelper::GetSkill(receiver, skill->RootID);
        if (!same)
            same = ActorSkillHelper::AddSkill(receiver, skill->SkillID.Value(), skill->Active.Value(),
                                              skill->Type);
        if (same) skill->CopyValueTo(*same);
    }
}

void RideController::HandOver(const ActorRef& next) {
    if (!next) return;
    DynamicCharacterRiderExtension::CopyValueTo(Actor(), *next);
    OnSkillData(Actor(), *next);
    OnSwapInstanceID(*next);
}

// Gives the id of the current actor to the next one and redirects what pointed to the old form.
// Whether it is the player's own hero or pet is read at the start, before the exchange can change
// the answer.
void RideController::OnSwapInstanceID(DynamicCharacter& next) {
    DynamicCharacter& last = Actor();
    const bool isOwn = last.IsPlayerHero(), isPet = last.IsPlayerPet();
    const auto follow = [&](auto& followed) {   // also for spectators of the rider
        if (isOwn || followed.Value() == &last) followed.SetValue(&next);
    };
    // Heroes are announced before the ids change places, while the general event at the end comes
    // after it. A listener that needs the old ids must use this one.
    if (next.Is(EROLE_HEROS)) {
        RideChangeInstanced change{&last, &next};
        Raise(BattleEvent::BATTLE_RIDE_EVENT_SWAPINSTANCEID_HEROS, change);
    }
    Director().SwapInstanceID(next, last);
    // The owner's hero is replaced only if it was this actor, so a pet that changes form doesn't
    // become its owner's hero.
    if (const Ref<Summoner> player = last.Owner; player && player->hero.Value().get() == &last)
        player->hero.SetValue(&next);
    follow(Battle().ActivePlayer);
    follow(Battle().ViewPlayer);
    if (isPet) Battle().ActivePlayerPet.SetValue(&next);
    FXBindTargetEventManager::Instance().RaiseEvent(next.InstanceID(), &next, {});
    RideChangeInstanced change{&last, &next};
    Raise(BattleEvent::BATTLE_RIDE_EVENT_SWAPINSTANCEID, change);
}

static void Hide(DynamicCharacter& form) {
    form.Visiable.SetValue(false);
    form.ScreenVisible.SetValue(false);
}

static void Rebind(DynamicCharacter& form) { form.OnEngineObjectChange(form.graphic()); }

// Switches the actor off first, so that it goes through a complete start even if it was already
// enabled.
static void Restart(DynamicCharacter& form) {
    form.SetEnable(false);
    form.SetEnable(true);
    Rebind(form);
}

// Hide writes the visibility values directly; here they go through SetScreenVisible as well,
// before the forms are told to render anew.
void RideController::Refresh(const ActorRef& from, const ActorRef& to) {
    for (const ActorRef& form : {vehicle_, rider_, hero_})
        if (form) form->SetScreenVisible(form->ScreenVisible.Value());
    for (const ActorRef& form : {vehicle_, rider_, hero_})
        if (form) form->RaiseEvent(Event::ELE_RIDE_SYSTEM_FORCE_REFRESH_RENDER);
    if (!from || !to) return;
    // Read before it is ended on the old form, then carried over. If both forms had it after the
    // copy, the new one keeps it untouched; if they differ, the new one is set to what the old one
    // had.
    const bool isUnusable = from->State.Is(STATE_UNUSABLE);
    from->State.End(STATE_UNUSABLE);
    if (isUnusable != to->State.Is(STATE_UNUSABLE)) to->State.Set(STATE_UNUSABLE, isUnusable, 0);
}

// The forms hear of the new state before the switch begins, and the refresh runs once it is done.
// A subclass that doesn't override Mount gets just these two steps.
void RideController::OnMount() {
    OnChangeState(RIDESTATE::Mounting);
    Mount();
    Refresh(hero_, rider_);
}

void RideController::OnUnMount() {
    OnChangeState(RIDESTATE::Normal);
    UnMount();
    Refresh(rider_, hero_);
}

void HeroMountController::Mount() {
    const Ref<RideController> alive = this;   // keeps this alive while its actor is disabled
    if (!rider_) return;
    // Must come before Hide: the copy includes Visiable, so a hero hidden earlier would make the
    // rider invisible too.
    HandOver(rider_);
    Restart(*rider_);
    Hide(*hero_);
    Rebind(*hero_);
    hero_->SetEnable(false);
    if (!vehicle_) return;
    // The mount is enabled just long enough to hide and rebind it, since the rider now stands for
    // both.
    vehicle_->SetEnable(true);
    vehicle_->Visiable.SetValue(false);
    Rebind(*vehicle_);
    vehicle_->SetEnable(false);
}

void RiderUnMountController::OnEnable() {
    RideController::OnEnable();
    Listen<&RiderUnMountController::OnLink>(Event::ELE_RIDE_SYSTEM_LINK);
    Listen<&RiderUnMountController::OnDeLink>(Event::ELE_RIDE_SYSTEM_DELINK);
}

void RiderUnMountController::OnLink() { Actor().CurSkin->OnModelMotionEvent(Motion_VehicleLink); }
void RiderUnMountController::OnDeLink() { Actor().CurSkin->OnModelMotionEvent(Motion_VehicleDeLink); }

void RiderUnMountController::UnMount() {
    const Ref<RideController> alive = this;
    OnLink();
    // The mount takes over the rider's state and is then moved aside, while the player stays in
    // place. With the rider at (7, 0, 7) and no rotation, the mount goes to (6.1, 0, 7).
    if (riderToVehicle_ && vehicle_) {
        constexpr float sideDistance = 0.9f;   // meters; dismounts on the right side
        DynamicCharacterRiderExtension::CopyValueTo(*rider_, *vehicle_);
        vehicle_->SetPosition(rider_->Position() + rider_->Rotation() * Vector3(-sideDistance, 0, 0));
    }
    if (!hero_) return;
    // As in Mount, the hero takes over the values before the rider is hidden and disabled.
    HandOver(hero_);
    Hide(*rider_);
    Rebind(*rider_);
    rider_->SetEnable(false);
    Restart(*hero_);
    if (!vehicle_) return;
    DynamicCharacter& vehicle = *vehicle_;
    vehicle.SetEnable(true);
    // Asked after the hand-over, when the hero is the active form again. The player's own mount is
    // shown regardless of the fog and then disabled; another player's stays enabled, and is
    // visible if the fog of war allows it at its new position.
    if (hero_->IsActivePlayerHero()) {
        vehicle.ScreenVisible.SetValue(true);
        vehicle.Visiable.SetValue(true);
        Rebind(vehicle);
        vehicle.EnableRender(true);
        vehicle.SetEnable(false);
    } else {
        vehicle.Visiable.SetValue(
            FOWModuleDataMgr::Instance().IsVisible(vehicle.Position().x, vehicle.Position().z));
        Rebind(vehicle);
    }
    ActorStateAnimatorArgs away{.action = ActorStateAnimatorArgs::SetTrigger, .paramName = "UnMount"};
    vehicle.RaiseEvent(Event::ELE_ACTOR_SKILL_MOTION_INFO, away);
}
