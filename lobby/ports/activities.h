#pragma once
#include "core/app/port.h"

// Ports to the activities, for folders that can't include them: see core/app/port.h.
namespace Ports {
PORT(ActivityManager, SetNewBirdSignInBtnState, void());   // updates the button for new players' sign-in
// This activity lends players heroes and skins that they don't own.
PORT(AllHeroAndSkinActivity, CheckAllHeroAndSkinOpenTimes, void());
PORT(AllHeroAndSkinActivity, HasAllHero, bool(int heroId));   // now, in the current room
PORT(AllHeroAndSkinActivity, HasAllSkin, bool(int skinId));   // now, in the current room
PORT(NoviceGiftActivity, HasGiftFor, bool(int level));        // it is open, and has something for that level
PORT(PayRebateActivity, IsOffered, bool(float price));        // it is open, and that price's rebate is unused
}   // namespace Ports
