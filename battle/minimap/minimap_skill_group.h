#pragma once
#include "engine/render/texture.h"
#include "engine/scene_object.h"

// The pictures with which the minimap shows a skill that is being aimed, and those that roles have there: on
// a template of the battle.
class MinimapSkillGroup : public Component {
public:
    HAS_FIELDS;
    struct SkillSprite {
        int RoleID = 0;
        Ref<Sprite> UltFxActor;
        HAS_FIELDS;
    };
    Ref<Sprite> UltSketchBottom, UltSketchBody;    // of a skill that goes straight on: its begin, the rest
    Ref<Sprite> UltSketchRange, UltSketchCircle;   // how far another one reaches, and what it hits
    std::vector<SkillSprite> ListSprite;
    Ref<Sprite> GetSprite(int roleID) const;   // or none
};
