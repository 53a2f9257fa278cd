/*
 * Carries sound requests from animated objects to the sound system: a helper raises an event with
 * the sound's name, and the bridge, which listens for it, posts the sound.
 */
#include "core/unused/art_events.h"
#include "core/sound/wwise_controller.h"

void ArtEventBridge::Init() {
    ArtEventManager::Instance().AddEventListener(ArtEventDefine::Art_Play_Audio,
                                                 bind<&ArtEventBridge::OnPlayAudio>(this));
}

void ArtEventBridge::OnPlayAudio(const ArtAudioArgs& audio) {
    if (audio.type == ArtAudioType::UI) WwiseHelper::PostUISoundEvent(audio.name);
}

// Asking for the instance creates the bridge, whose Init() adds the listener. Otherwise the events
// raised here would have no receiver.
void ArtEventHelper::WhenCreated() { ArtEventBridge::Instance(); }

void ArtEventHelper::OnAnimationEvent(const AnimationEvent& event) {
    if (event.call == "PlayUIAudio") PlayUIAudio(event.with);
}

void ArtEventHelper::PlayUIAudio(const std::string& name) {
    ArtAudioArgs audio{.name = name};
    ArtEventManager::Instance().RaiseEvent(ArtEventDefine::Art_Play_Audio, &Owner(), EventArg::Record(audio));
}
