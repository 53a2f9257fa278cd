#pragma once
#include "engine/scene_object.h"

// One value that changes over time, as part of a clip. All tracks on an object that name the same clip belong
// to it; it is as long as the longest.
//
//     Node Flash
//         + Animation clip=Burst
//         + AnimationTrack clip=Burst of=Ring.scale keys="0:0.2 0.3:1.2 0.6:1"
//         + AnimationTrack clip=Burst of=Ring.color keys="0:#ffffff00 0.2:#ffffffff 0.6:#ffffff00"
//         SpriteRenderer Ring ...
//
// `of` is an object below, or the own one when there is no dot, and what changes of it: scale, rotation,
// position, at, size, or a number, vector or colour among the fields of its components.
class AnimationTrack : public Component {
public:
    HAS_FIELDS;
    const std::string& Clip() const { return clip_; }
    float Length();
    void Sample(float time);

private:
    struct Key {
        float time;
        Vector4 value;
    };
    void Read();

    std::string clip_, of_, keysText_;
    std::vector<Key> keys_;
    bool read_ = false;
    Weak<SceneObject> target_;
    Weak<Component> component_;   // whose field it is; none: the object's own
    std::string property_;
    float* member_ = nullptr;
    int size_ = 0;   // of it, in numbers
};

// A moment of a clip, of which the components beside it are told:
//
//     + AnimationEvent clip=Turn time=0.8 call=OnPointFinish with=4
struct AnimationEvent : Component {
    HAS_FIELDS;
    std::string clip, call, with;
    float time = 0;
};
struct AnimationListener {
    virtual ~AnimationListener() = default;
    virtual void OnAnimationEvent(const AnimationEvent& event) = 0;
};

// A clip of an object, while it is played.
struct ClipPlayer {
    std::vector<Ref<AnimationTrack>> tracks;
    std::vector<Ref<AnimationEvent>> events;
    float time = 0, length = 0;
    bool loop = false;

    void Choose(const SceneObject& object, std::string_view clip);
    bool Step(float seconds);   // false: it is at its end
    void Sample();
    void Tell(float before) const;   // of what has happened since; those who hear it may play another clip
};

// Plays clips on its object, one at a time.
class Animation : public Component {
public:
    HAS_FIELDS;
    bool playAutomatically = true;   // as soon as it is there

    void Play(std::string_view clip = {});   // without a name: its own
    void Stop() { playing_ = false; }
    bool IsPlaying() const { return playing_; }
    void SetTime(float time);   // of the present clip, and shows it
    float Length() const { return player_.length; }
    void SampleAll();   // shows the beginning of every clip, the present one last

    void WhenStarted() override;
    void EveryFrame() override;

private:
    void Choose(std::string_view clip);

    std::string clip_, present_;
    bool loop_ = false, playing_ = false;
    ClipPlayer player_;
};

// What an Animator can be in, and when it comes to be in it:
//
//     + AnimatorState state=Open clip=Opens when=Open          a trigger, or a flag that is set
//     + AnimatorState state=Full clip=Shines when=Level>2 loop  a number: = > <
struct AnimatorState : Component {
    HAS_FIELDS;
    std::string state, clip, when;   // without `when`: at the beginning
    bool loop = false;
};

// Shows by clips what state its object is in. The first state whose condition has become true is the next.
class Animator : public Component {
public:
    HAS_FIELDS;
    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name);
    void SetBool(std::string_view name, bool value) { Set(name, value ? 1 : 0); }
    void SetInteger(std::string_view name, int value) { Set(name, float(value)); }
    void SetFloat(std::string_view name, float value) { Set(name, value); }

    const std::string& State() const { return state_; }
    void Rebind();              // back to the beginning, without parameters
    void SetTime(float time);   // within the present state

    void WhenStarted() override;
    void EveryFrame() override;

private:
    struct Parameter {
        std::string name;
        float value = 0;
        bool trigger = false;   // is used up by the state that it leads to
    };
    Parameter& Find(std::string_view name);
    void Set(std::string_view name, float value) { Find(name) = {std::string(name), value}; }
    bool Holds(const std::string& when);
    void Enter(const AnimatorState& state);

    std::vector<Parameter> parameters_;
    std::string state_;
    ClipPlayer player_;
};

void RegisterAnimation();   // makes these known to templates
