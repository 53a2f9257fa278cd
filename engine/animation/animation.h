#pragma once
#include "engine/animation/moves.h"

// One value that changes over time. All tracks on an object that name the same clip form that clip, which is
// as long as the longest of them.
//
//     Node Flash
//         + Animation clip=Burst
//         + AnimationTrack clip=Burst of=Ring.scale keys="0:0.2 0.3:1.2 0.6:1"
//         + AnimationTrack clip=Burst of=Ring.color keys="0:#ffffff00 0.2:#ffffffff 0.6:#ffffff00"
//         SpriteRenderer Ring ...
//
// See AnimationCurve for `of` and the keys. Clips that many objects share are in a file, see Moves.
class AnimationTrack : public Component {
public:
    HAS_FIELDS;
    const std::string& Clip() const { return clip_; }
    const Ref<AnimationCurve>& Curve();

private:
    std::string clip_, of_, keysText_;
    Ref<AnimationCurve> curve_;
};

// Notifies the components of its object at a certain time of a clip:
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

// The value of an object that a curve changes.
class AnimatedValue {
public:
    AnimatedValue(const Ref<AnimationCurve>& curve, SceneObject& owner);
    // part: 0 keeps the current value, 1 takes the curve's. `at` and `size` always take the curve's.
    void Sample(float time, float part);

private:
    enum class Kind { Field, Scale, Rotation, Position, At, Size };
    Ref<AnimationCurve> curve_;
    Weak<SceneObject> target_;
    Weak<Component> component_;   // the component that has the field
    Kind kind_ = Kind::Field;
    float* member_ = nullptr;
    int size_ = 0;   // how many floats the field has
};

// Plays one clip of an object.
struct ClipPlayer {
    std::vector<AnimatedValue> values;
    std::vector<Ref<AnimationEvent>> events;
    float time = 0, length = 0;
    bool loop = false;
    float fade = 0;   // seconds of transition from what was shown before

    void Choose(SceneObject& object, const Moves* moves, std::string_view clip);
    bool Step(float seconds);   // false at the clip's end
    void Sample(float part = 1);
    void ReportEvents(float before) const;   // reports events since `before`; listeners may play another clip

private:
    float step_ = 0;
};

// Plays clips on its object, one at a time.
class Animation : public Component {
public:
    HAS_FIELDS;
    bool playAutomatically = true;   // plays `clip` when the component starts
    float fade = 0;                  // seconds of transition from the previous clip

    struct State {   // one of its clips
        std::string name;
        float length = 0, speed = 1;
    };

    void Play(std::string_view clip = {});   // without a name: the one of its settings
    void CrossFade(std::string_view clip, float seconds);
    void Stop() { playing_ = false; }
    bool IsPlaying() const { return playing_; }
    void SetTime(float time);   // in the current clip, and shows that moment
    float Length() const { return player_.length; }
    void SampleAll();   // shows the beginning of every clip, the current one last
    const std::string& Clip() const { return clip_; }
    std::vector<State>& States();   // all its clips, in their order
    State* Find(std::string_view clip);

    void WhenStarted() override;
    void EveryFrame() override;

private:
    void Choose(std::string_view clip);

    std::string clip_, present_;
    Ref<Moves> moves_;
    bool loop_ = false, playing_ = false, gathered_ = false;
    ClipPlayer player_;
    std::vector<State> states_;
};

// A state that an Animator can be in, and the condition for entering it:
//
//     + AnimatorState state=Open clip=Opens when=Open          a trigger, or a flag that is set
//     + AnimatorState state=Full clip=Shines when=Level>2 loop  a number: = > <
struct AnimatorState : Component, AnimatorRule {
    HAS_FIELDS;
};

class Animator;

// A component beside an Animator that reacts to one of its states.
struct AnimatorStateListener {
    virtual ~AnimatorStateListener() = default;
    virtual bool FollowsState(const std::string& state) const = 0;
    virtual void OnStateEnter(Animator&) {}
    virtual void OnStateUpdate(Animator&) {}
    virtual void OnStateExit(Animator&) {}
};

// Shows the state of its object by playing clips. The next state is the first one whose condition has become
// true.
class Animator : public Component {
public:
    HAS_FIELDS;
    float speed = 1;
    float fade = 0;   // seconds of transition between states

    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name);
    void SetBool(std::string_view name, bool value) { Set(name, value ? 1 : 0); }
    void SetInteger(std::string_view name, int value) { Set(name, float(value)); }
    void SetFloat(std::string_view name, float value) { Set(name, value); }
    bool HasParameter(std::string_view name);    // whether the condition of any state uses it
    std::vector<std::string> Triggers() const;   // all that were ever set
    float Parameter(std::string_view name) { return Find(name).value; }

    const std::string& State() const { return layers_[0].state; }
    const std::string& NextState() const { return next_; }   // the state that it is fading to; empty if none
    int LayerIndex(std::string_view name);                   // -1 if there is none
    void SetLayerWeight(int index, float weight);
    void Rebind();              // back to the initial state, with all parameters reset
    void SetTime(float time);   // within the current state

    void WhenStarted() override;
    void EveryFrame() override;

private:
    struct Value {
        std::string name;
        float value = 0;
        bool trigger = false;   // marks a trigger: its value returns to 0 once it has led to a state
    };

    struct Rule {
        const AnimatorRule* rule;
        Ref<Object> owner;
        std::size_t parameter = 0;
        char sign = 0;   // 0: the parameter must be set
        float threshold = 0;
        std::size_t layer = 0;
    };

    struct Layer {
        std::string name, state;
        const AnimatorRule* rule = nullptr;
        float weight = 1;
        ClipPlayer player;
    };

    Value& Find(std::string_view name);
    void Set(std::string_view name, float value) { Find(name).value = value; }
    void Gather();
    void Add(const AnimatorRule& rule, const Ref<Object>& owner);
    bool Holds(const Rule& rule) const;
    // The state that its flags and numbers call for, or null.
    const AnimatorRule* RequestedRule(std::size_t layer) const;
    void Choose();
    void Enter(Layer& layer, const AnimatorRule& rule);
    void Tell(const std::string& state, void (AnimatorStateListener::*hook)(Animator&));

    Ref<Moves> moves_;
    std::vector<Value> parameters_;
    std::vector<Rule> rules_;
    std::vector<Layer> layers_{1};
    std::vector<Ref<Component>> listeners_;
    std::string next_;
    bool gathered_ = false;
};

void RegisterAnimation();   // registers these components for templates
