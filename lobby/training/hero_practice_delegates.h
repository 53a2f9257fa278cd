#pragma once
#include "base/object.h"

class BattleRoomSelectSkinDelegate_Common;
class IArenaInfoDelegate;
class ISelectHeroDelegate;

// For hero practice: what the hero selection screens of rooms show, and where their choices go.
Ref<ISelectHeroDelegate> TrainingSelectHero();       // the player's heroes, or those available as the enemy
Ref<ISelectHeroDelegate> TrainingSelectHeroFull();   // the same, filtered by role
Ref<BattleRoomSelectSkinDelegate_Common> TrainingSelectSkin();
Ref<IArenaInfoDelegate> TrainingArenaInfo();   // the one being chosen for
