#pragma once
#include "battle/actors/character_controller.h"

// A hero who can ride is three actors: he himself on foot, he on his mount, and the mount alone. The first
// two take turns: who is there just now has the hero's id, and so all that the server says of him. What asks
// for a change while the hero has another shape waits until he has his own again.
class RideController : public DynamicCharacterController, public IStateEvent {
protected:
    void OnInit() override { SetOptimize(OptimizeType::None); }
    void OnDeInit() override { mHero_ = mVehicle_ = mRider_ = nullptr; }
    void OnEnable() override;
    virtual void Mount() {}
    virtual void UnMount() {}
    // Hands the player and his camera from who was there to who comes.
    void HandOver(const ActorRef& next);
    void OnSwapInstanceID(DynamicCharacter& next);
    static void OnSkillData(const DynamicCharacter& sender, DynamicCharacter& receiver);

    ActorRef mHero_, mVehicle_, mRider_;
    bool bRiderToVehicle_ = false;

private:
    void OnGetActor(const RideInfoArgs& args);
    void OnMountEvent();
    void OnUnMountEvent(const EventArg& sender, const EventArg& args);
    void OnRideState(const RideStateArgs& args) { mState_ = args.m_state; }
    void SetVehiclePos(const VehiclePosArg& args);
    void OnVehicleMotion(const EventArg& sender, const EventArg& args);
    void OnStateChange(int stateIndex, bool cur, bool last) override;
    void OnMount();
    void OnUnMount();
    void OnChangeState(RIDESTATE state);
    void Refresh(const ActorRef& from, const ActorRef& to);
    RIDESTATE mState_ = RIDESTATE::None;
    bool waitingMount_ = false, waitingUnMount_ = false, actorDeformation_ = false;
};

// Has the hero on foot mount.
class HeroMountController : public RideController {
    void Mount() override;
};

// Has the hero on his mount get down.
class RiderUnMountController : public RideController {
    void OnEnable() override;
    void UnMount() override;
    void OnLink();
    void OnDeLink();
};
