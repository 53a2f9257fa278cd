#pragma once
#include "engine/scene_object.h"

// Changes one value over time, such as "Ring.scale" by "0:0.2 0.3:1.2 0.6:1". `of` names an object below the
// one that the clip belongs to (without a dot, it is that object itself), and what changes: scale, rotation,
// position, at, size, or a number, vector or color field of its components.
class AnimationCurve : public Object {
public:
    AnimationCurve(std::string of, const std::string& keys);   // throws if the text is invalid
    const std::string of;
    float Length() const { return keys_.empty() ? 0 : keys_.back().time; }
    Vector4 At(float time) const;

private:
    struct Key {
        float time;
        Vector4 value;
    };

    std::vector<Key> keys_;
};

// Says when an Animator shows a clip.
struct AnimatorRule {
    std::string state, clip;
    // A trigger, a flag that is set, or a number: "Level>2", = > <; empty: the initial state.
    std::string when;
    bool loop = false;
    bool stays = false;   // only a trigger or the clip's end leaves it
    std::string next;     // the state after the clip's end
    std::string layer;    // plays beside the others: moves only what its clip names, by the layer's weight
};

// The movements of objects with the same structure: clips that they share, each with its curves and, for an
// Animator, its condition. A state has the same name as its clip.
//
//     stand loop when=Move=0
//         Body.position 0:0,0,0 1:0,0.05,0 2:0,0,0
//     attack01 when=SK_ATTACK stays next=stand
//         ArmRight.rotation 0:-120,0,0 0.2:40,0,0 0.5:0,0,0
class Moves : public Object {
public:
    struct Clip : AnimatorRule {
        std::vector<Ref<AnimationCurve>> curves;
    };

    Moves(std::string_view text, const std::string& path);   // skips and logs whatever is invalid
    std::vector<Clip> clips;
    const Clip* Find(std::string_view clip) const;
};
