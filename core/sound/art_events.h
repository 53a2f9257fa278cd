#pragma once
#include "core/events/game_event_manager.h"
#include "core/mono_singleton.h"
#include "engine/animation/animation.h"

// Animations and effects ask for sounds by name, and know nothing of who plays them.
struct ArtEventDefine {
    static constexpr int Art_Play_Audio = 10001;   // with ArtAudioArgs
};
enum class ArtAudioType { UI };
struct ArtAudioArgs {
    ArtAudioType type = ArtAudioType::UI;
    std::string name;
};
class ArtEventManager : public EventManager<ArtEventManager> {};

// Plays what animations and effects ask for; it is there as soon as one of them is.
class ArtEventBridge : public MonoSingleton<ArtEventBridge> {
public:
    void Init() override;

private:
    void OnPlayAudio(const EventArg&, const EventArg& e);
};

// What an animated object bears. Its clips ask by + AnimationEvent clip=Open call=PlayUIAudio with=ui_open
class ArtEventHelper : public Component, public AnimationListener {
public:
    void WhenCreated() override;
    void OnAnimationEvent(const AnimationEvent& event) override;
    void PlayUIAudio(const std::string& name);
};
