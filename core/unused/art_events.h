#pragma once
#include "core/events/game_event_manager.h"
#include "core/mono_singleton.h"
#include "engine/animation/animation.h"

// Not used yet: sounds are posted by their names (wwise_controller.h).
// Animations and effects request sounds by name through these events, without depending on the sound system.
struct ArtEventDefine {
    static constexpr int Art_Play_Audio = 10001;   // with ArtAudioArgs
};

enum class ArtAudioType { UI };

struct ArtAudioArgs {
    ArtAudioType type = ArtAudioType::UI;
    std::string name;
};

class ArtEventManager : public EventManager<ArtEventManager> {};

// Plays the sounds that animations and effects request; created together with the first of them.
class ArtEventBridge : public MonoSingleton<ArtEventBridge> {
public:
    void Init() override;

private:
    void OnPlayAudio(const ArtAudioArgs& audio);
};

// Sits on an animated object and plays the sounds of its clips:
//     + AnimationEvent clip=Open call=PlayUIAudio with=ui_open
class ArtEventHelper : public Component, public AnimationListener {
public:
    void WhenCreated() override;
    void OnAnimationEvent(const AnimationEvent& event) override;
    void PlayUIAudio(const std::string& name);
};
