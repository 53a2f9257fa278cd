#pragma once
#include "battle/actors/character_controller.h"

// A hero who can ride consists of three actors: the hero on foot, the rider on the mount, and the mount
// alone. Hero and rider take turns: the active one has the hero's id, and so receives all its messages. A
// request to mount or dismount waits while the hero is transformed.
class RideController : public DynamicCharacterController, public IStateEvent {
protected:
    void OnInit() override { SetOptimize(OptimizeType::None); }
    void OnDeInit() override { hero_ = vehicle_ = rider_ = nullptr; }
    void OnEnable() override;
    virtual void Mount() {}
    virtual void UnMount() {}
    // Passes player control and camera on to the next actor.
    void HandOver(const ActorRef& next);
    void OnSwapInstanceID(DynamicCharacter& next);
    static void OnSkillData(const DynamicCharacter& sender, DynamicCharacter& receiver);

    ActorRef hero_, vehicle_, rider_;
    bool riderToVehicle_ = false;

private:
    void OnGetActor(const RideInfoArgs& args);
    void OnMountEvent();
    void OnUnMountEvent(const EventArg& args);
    void OnRideState(const RideStateArgs& args) { state_ = args.m_state; }
    void OnVehiclePosition(const VehiclePosArg& args);
    void OnVehicleMotion(const struct ActorStateAnimatorArgs& args);
    void OnStateChange(int stateIndex, bool isOn, bool wasOn) override;
    void OnMount();
    void OnUnMount();
    void OnChangeState(RIDESTATE state);
    void Refresh(const ActorRef& from, const ActorRef& to);
    RIDESTATE state_ = RIDESTATE::None;
    bool waitingMount_ = false, waitingUnMount_ = false, actorDeformation_ = false;
};

// Makes the hero on foot mount.
class HeroMountController : public RideController {
    void Mount() override;
};

// Makes the rider dismount.
class RiderUnMountController : public RideController {
    void OnEnable() override;
    void UnMount() override;
    void OnLink();
    void OnDeLink();
};
