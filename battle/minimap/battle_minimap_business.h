#pragma once
#include "battle/events/interface_args.h"
#include "battle/minimap/minimap_helper.h"

// Handles touches on the minimap. On the small one they move the camera; a tap on the large one signals that
// place to the team, sends the hero there or lets it travel. Also sends the signals of the buttons next to
// it.
class BattleMinimapBusiness : public BaseSceneBusiness {
    using This = BattleMinimapBusiness;
    void OnStart() override;

    void OnEnlargeMinimap(float scale) { BattleMinimapDataMgr::Instance().SetEnlargeScale(scale); }
    void OnShrinkMinimap() { BattleMinimapDataMgr::Instance().SetEnlargeScale(BattleMinimapDataMgr::normal); }
    void OnFingerDown(const MinimapFingerArgs& finger);
    void OnFingerUp();
    void OnFingerDrag(const MinimapFingerArgs& finger);
    void OnFingerTap(const MinimapFingerArgs& finger);
    void OnMapPointCDState(bool cooling) { isCoolingDown_ = cooling; }
    void OnSignalAttack() { SendFromHero(MinimapMessageType::Message_Attack); }
    void OnSignalDefence() { SendFromHero(MinimapMessageType::Message_Defence); }
    void OnSignalMassTeam() { SendFromHero(MinimapMessageType::Message_MassTeam); }

    void SendMapPointSignal(const Vector3& place);
    void SendFromHero(MinimapMessageType type);   // called for buttons and keys
    static void Send(const Vector3& place, MinimapMessageType type, int target = 0);

    bool isCoolingDown_ = false, fingerDownInMapRect_ = false;
};
