#pragma once

// Arguments of UIEventManager's events that belong to no single feature. They live for the call.

// ROOM_SHOW_DES: a finger lies on a skill, or on a talent (then the hero is 1000, and the skill the talent).
struct ArenaSelectDescArgs {
    int HeroId = 0, SkillId = 0;
};

// BATTLE_IMAGEEX_FILLAMOUNT: images of that kind show how something cools down.
struct ImageExArgs {
    enum class ImageEvent { None, TalkCD };
    float timer = 0;   // in seconds; 0 means 1
    ImageEvent eventType = ImageEvent::None;
};
