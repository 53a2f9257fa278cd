#pragma once
#include "engine/scene_object.h"

// How one value changes over time. `of` is an object below whose clip it belongs to, or that itself when
// there is no dot, and what changes of it: scale, rotation, position, at, size, or a number, vector or colour
// among the fields of its components: "Ring.scale", "0:0.2 0.3:1.2 0.6:1".
class AnimationCurve : public Object {
public:
    AnimationCurve(std::string of, const std::string& keys);   // throws what is wrong with the text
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

// When an Animator shows a clip.
struct AnimatorRule {
    std::string state, clip;
    std::string
        when;   // a trigger, a flag that is set, or a number: "Level>2", = > <; empty: at the beginning
    bool loop = false;
    bool stays = false;   // only a trigger leads out of it, or its end, to
    std::string next;     // this state
    std::string layer;   // beside the others: it moves only what its clip names, as far as the layer's weight
};

// How things of one build move: clips that many objects share, each with its curves and, for an Animator,
// when it is shown. A state is called like its clip.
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
    Moves(std::string_view text, const std::string& path);   // what is wrong in it is left out, and told
    std::vector<Clip> clips;
    const Clip* Find(std::string_view clip) const;
};
