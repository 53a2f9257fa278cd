#pragma once

// Arguments of UIEventManager's events that belong to no single feature. They are only valid during the call.

// ROOM_SHOW_DES: the player touches a skill or a talent. For a talent, HeroId is 1000 and SkillId the
// talent's id.
struct ArenaSelectDescArgs {
    int HeroId = 0, SkillId = 0;
};
