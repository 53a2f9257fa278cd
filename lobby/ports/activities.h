#pragma once
#include "core/app/port.h"

// Asked of activities by folders before theirs, see core/app/port.h.
namespace Ports {
PORT(ActivityManager, SetNewBirdSignInBtnState, void());   // of the sign-in of new players, if it runs
// It lends players heroes that they don't own.
PORT(AllHeroAndSkinActivity, CheckAllHeroAndSkinOpenTimes, void());
PORT(AllHeroAndSkinActivity, HasAllHero, bool(int heroId));   // now, in the current room
PORT(AllHeroAndSkinActivity, HasAllSkin, bool(int skinId));   // now, in the current room
PORT(NoviceGiftActivity, IsEnableReceiveGift,
     bool(int level));   // it is open, and has something for that level
PORT(PayRebateActivity, IsOffered,
     bool(float price));   // it runs, and he hasn't used that price's rebate yet
}   // namespace Ports
