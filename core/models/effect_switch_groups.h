#pragma once
#include "engine/scene_object.h"

// Groups of effects on a model. The stronger the actor, the more groups are shown, in order.
class EffectSwitchGroups : public Component {
public:
    HAS_FIELDS;
    std::vector<Weak<SceneObject>> effectGroups;

    void SwitchEffectGroups(int index) {
        for (std::size_t i = 0; index > 0 && i < effectGroups.size(); ++i)
            if (effectGroups[i]) effectGroups[i]->SetActive(int(i) < index);
    }
};
