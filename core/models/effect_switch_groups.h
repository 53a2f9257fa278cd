#pragma once
#include "engine/scene_object.h"

// Groups of effects on a model, of which the first ones are shown: the more, the stronger the actor.
class EffectSwitchGroups : public Component {
public:
    HAS_FIELDS;
    std::vector<Weak<SceneObject>> effectGroups;
    void SwitchEffectGroups(int index) {
        for (std::size_t i = 0; index > 0 && i < effectGroups.size(); ++i)
            if (effectGroups[i]) effectGroups[i].get()->SetActive(int(i) < index);
    }
};
