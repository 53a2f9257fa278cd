#pragma once
#include "base/notifier.h"
#include "core/app/universe_parts.h"

enum class WwisePlayerStateEnum { Menu_Def, Menu_Main, Menu_Hero, Battle_START, Battle_Guide_START };

// Where the player is, for choosing the music. Set by the lobby's screens.
class WwiseStateDataMgr : public TDataSingleton<WwiseStateDataMgr> {
public:
    TSimpleNotifierEnum<WwisePlayerStateEnum> PlayerState;

protected:
    void OnUnload() override { PlayerState.Clear(); }
};

// Passes the player's location on to the sound engine, and follows the start and end of battles.
class WwiseStateBusiness : public BaseAppBusiness {
protected:
    void OnStart() override;

private:
    void OnPlayerState(WwisePlayerStateEnum now);
    void OnBattleStart();
    void OnBattleEnd();
};
