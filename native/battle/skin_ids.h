#pragma once

// The id of a skin is that of its hero, or other actor, followed by the skin's number in two digits. Effects
// have such ids, too; some need 64 bits.
constexpr auto DefaultSkin(auto actor) { return actor * 100; }   // its number is 0
constexpr int firstSkinId = 100'000;                             // lower ones are heroes and other actors
constexpr int ActorOfSkin(auto skin) { return int(skin / 100); }
constexpr int SkinNumber(auto skin) { return int(skin % 100); }
