#pragma once
#include "battle/actors/skills/hero_skill_model.h"
#include "core/app/universe_parts.h"
#include "core/panels/panel.h"

// A skill of the player's hero that takes some time to cast.
struct MagicSingingInfo {
    std::string skillName;
    std::int64_t startTime = 0;   // milliseconds, by the battle's clock
    int totalTime = 0;            // milliseconds; 0: no cast
    int Left() const;             // milliseconds; zero or negative: finished
};

inline constexpr PanelValue<MagicSingingInfo> shownCast{"MagicSingingInfo"};

// Keeps the hero's current casts, and shows the latest one.
class MagicSingingBusiness final : public BaseSceneBusiness {
    using This = MagicSingingBusiness;
    void OnStart() override;
    void OnEnd() override;
    void OnSingingStart(const HeroSkillModel& skill);
    void OnSingingBroken(const HeroSkillModel& skill) { FinishSinging(skill.Model().Name()); }
    void FinishSinging(const std::string& name);
    void CheckSkillList();

    std::vector<MagicSingingInfo> skills_;   // the last one is the newest
};

namespace GameUI {
// Shows the name of a skill being cast, and a bar with the remaining time.
class MagicSingingPanel final : public UIPanelBusinessBase {
    Ctl<UIText> magicNameText{this, "Text"};
    // `handler` moves with the end of the bar.
    Ctl<UIImage> percent{this, "Percent"}, handler{this, "Handler"};
    Ctl<UIComponent> anchorArea{this, "AnchorArea"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnUpdate() override;
    void SetPercent(int left);

    MagicSingingInfo info_{.totalTime = 5000};
    Vector3 anchorPosition_;   // position of the handle
    float width_ = 0;          // how far the handle moves
};
}   // namespace GameUI
