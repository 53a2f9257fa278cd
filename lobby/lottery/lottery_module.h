#pragma once

// The gold store, the wheels of new heroes and skins, and the lucky dial.
void RegisterLottery();
