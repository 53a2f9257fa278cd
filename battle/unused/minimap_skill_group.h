#pragma once
#include "engine/render/texture.h"
#include "engine/scene_object.h"

// Images for the minimap: the aim of a skill, and icons for some roles. A component in one of the battle's
// templates.
class MinimapSkillGroup : public Component {
public:
    HAS_FIELDS;

    struct SkillSprite {
        int RoleID = 0;
        Ref<Sprite> UltFxActor;
        HAS_FIELDS;
    };

    Ref<Sprite> UltSketchBottom, UltSketchBody;    // for skills with a straight path: start and remainder
    Ref<Sprite> UltSketchRange, UltSketchCircle;   // for other skills: range and target area
    std::vector<SkillSprite> ListSprite;
    Ref<Sprite> GetSprite(int roleID) const;   // null if there is none
};
