#pragma once

// Arguments of UIEventManager's events that belong to no single feature. They live for the call.

// ROOM_SHOW_DES: a finger lies on a skill, or on a talent (then the hero is 1000, and the skill the talent).
struct ArenaSelectDescArgs {
    int HeroId = 0, SkillId = 0;
};
