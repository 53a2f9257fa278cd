#pragma once
#include "base/ordered_map.h"
#include "base/vector.h"
#include "engine/scene_object.h"
#include "lobby/actors/skill_define.h"
#include <map>

// Keeps a column of buttons in order while some of them are shown or hidden: those that are hidden stand in a
// second column beside it.
class UISkillButtonAnimate {
public:
    static constexpr float SEPARATE = 170;   // from one column to the other
    struct ButtonInfo {
        SkillType type{};
        Ref<SceneObject> button;
        Vector2 coordinate;   // column and row
        bool status = true;   // it is shown
        bool newStatus = true;
        Vector2 newCoordinate;
    };

    void Init(const OrderedMap<SkillType, Ref<SceneObject>>& buttons);   // from the first row down
    void PlayAnimate(const std::map<SkillType, bool>& shown);            // the others stay as they are
    const std::vector<ButtonInfo>& Buttons() const { return buttons_; }

private:
    void DoAnimate(ButtonInfo& info);
    std::vector<ButtonInfo> buttons_;
    std::vector<Vector2> places_;   // of the rows of the first column
};
