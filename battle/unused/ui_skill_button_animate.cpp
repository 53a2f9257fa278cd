/*
 * Tracks a column and row for each button in two columns. Init stores the starting places;
 * PlayAnimate first assigns all new places and then lets DoAnimate apply them, so rows are counted
 * over the complete set.
 */
#include "battle/unused/ui_skill_button_animate.h"

void UISkillButtonAnimate::Init(const OrderedMap<SkillType, Ref<SceneObject>>& buttons) {
    buttons_.clear();
    rowPositions_.clear();
    for (const auto& [type, button] : buttons) {
        const Vector2 coordinate{0, float(buttons_.size())};
        buttons_.push_back(
            {.type = type, .button = button, .coordinate = coordinate, .newCoordinate = coordinate});
        rowPositions_.push_back({button->Position().x, button->Position().y});
    }
}

void UISkillButtonAnimate::PlayAnimate(const std::map<SkillType, bool>& shown) {
    float rows[2] = {};
    for (ButtonInfo& info : buttons_) {
        if (const auto found = shown.find(info.type); found != shown.end()) info.newStatus = found->second;
        const int column = info.newStatus ? 0 : 1;
        // If the second of four visible buttons gets hidden, the others get rows 0, 1 and 2 of the
        // first column.
        info.newCoordinate = {float(column), rows[column]++};
    }
    for (ButtonInfo& info : buttons_) DoAnimate(info);
}

void UISkillButtonAnimate::DoAnimate(ButtonInfo& info) {
    // A button that is just being hidden keeps its row and only changes column.
    if (info.status && !info.newStatus) info.newCoordinate = {1, info.coordinate.y};
    if (!info.status && info.newStatus) {
        const Vector2 row = rowPositions_.at(std::size_t(info.newCoordinate.y));
        // A button that reappears is put one column to the right of its target row: for a row at x
        // 0, it is placed at x 170.
        info.button->SetPosition({row.x + columnDistance, row.y, info.button->Position().z});
    }
    info.coordinate = info.newCoordinate;
    info.status = info.newStatus;
}
