#pragma once
#include "base/ordered_map.h"
#include "base/vector.h"
#include "engine/scene_object.h"
#include "lobby/actors/skill_define.h"
#include <map>

// Not used yet: BattleSkillButtonBusiness places the buttons (battle_skill_button_business.h).
// Keeps a column of buttons in order while some are shown or hidden: hidden buttons move to a second column
// next to it.
class UISkillButtonAnimate {
public:
    static constexpr float columnDistance = 170;

    struct ButtonInfo {
        SkillType type{};
        Ref<SceneObject> button;
        Vector2 coordinate;   // column, row
        bool status = true;   // true if visible
        bool newStatus = true;
        Vector2 newCoordinate;
    };

    void Init(const OrderedMap<SkillType, Ref<SceneObject>>& buttons);   // starting with the first row
    void PlayAnimate(const std::map<SkillType, bool>& shown);   // buttons not in `shown` stay unchanged
    const std::vector<ButtonInfo>& Buttons() const { return buttons_; }

private:
    void DoAnimate(ButtonInfo& info);
    std::vector<ButtonInfo> buttons_;
    std::vector<Vector2> rowPositions_;   // in the first column
};
