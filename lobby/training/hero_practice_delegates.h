#pragma once
#include "core/ui/view_delegate.h"

// For hero practice: what the hero selection screens of rooms show, and where their choices go.
Ref<ViewDelegate> TrainingSelectHero();       // the player's heroes, or those available as the enemy
Ref<ViewDelegate> TrainingSelectHeroFull();   // the same, filtered by role
Ref<ViewDelegate> TrainingSelectSkin();
Ref<ViewDelegate> TrainingArenaInfo();   // the one being chosen for
