#pragma once
#include "battle/input/ground_mark.h"
#include "battle/input/skill_input.h"

struct SkillIndicatorLook;

// Shows the range and target area of a skill on the ground while the player aims. A table defines the shape
// and its position.
class SkillIndicator final : public Object {
public:
    explicit SkillIndicator(SkillInput& input);

    bool Show() const { return show_; }
    void SetShow(bool show);
    void Update();                       // called every frame while visible
    void SetColor(const Color& color);   // colors all parts, until RollBackColor
    void RollBackColor();

private:
    ~SkillIndicator() override;
    bool HasShape() const;
    void Place();
    void DrawOnMinimap() const;
    void GrayOutIcons(bool all) const;

    SkillInput& input_;
    const Ref<HeroSkillModel> skill_;
    const SkillIndicatorLook& look_;
    const bool onMinimap_, marksHeroes_;
    GroundMark range_{GroundMark::Shape::Ring}, warning_{GroundMark::Shape::Ring}, shape_;
    bool show_ = false, tinted_ = false;
};
