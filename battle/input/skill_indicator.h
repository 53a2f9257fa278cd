#pragma once
#include "battle/input/ground_mark.h"
#include "battle/input/skill_input.h"

struct SkillIndicatorLook;

// What lies on the ground while the player aims: how far the skill goes, and what it will hit. Which figure
// that is, and where, stands in a table.
class SkillIndicator final : public Object {
public:
    explicit SkillIndicator(SkillInput& input);

    bool Show() const { return show_; }
    void SetShow(bool show);
    void Update();                       // each frame while it is shown
    void SetColor(const Color& color);   // all of it, until
    void RollBackColor();

private:
    ~SkillIndicator() override;
    bool HasShape() const;
    void Place();
    void DrawOnMinimap() const;
    void GreyMarks(bool all) const;

    SkillInput& input_;
    const Ref<HeroSkillModel> skill_;
    const SkillIndicatorLook& look_;
    const bool onMinimap_, marksHeroes_;
    GroundMark range_{GroundMark::Shape::Ring}, warning_{GroundMark::Shape::Ring}, shape_;
    bool show_ = false, tinted_ = false;
};
