#pragma once
#include "core/ui/view_delegate.h"

// What the screens of rooms on which heroes are chosen show for hero practice, and whom their taps are for.
Ref<ViewDelegate> TrainingSelectHero();       // his heroes, or those whom he can have as his enemy
Ref<ViewDelegate> TrainingSelectHeroFull();   // these heroes by their roles
Ref<ViewDelegate> TrainingSelectSkin();
Ref<ViewDelegate> TrainingArenaInfo();   // who is being chosen for
