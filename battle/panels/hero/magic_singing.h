#pragma once
#include "battle/actors/skills/hero_skill_model.h"
#include "core/app/universe_parts.h"
#include "core/panels/panel.h"

// A skill of the player's hero whose cast takes some time.
struct MagicSingingInfo {
    std::string skillName;
    std::int64_t startTime = 0;   // milliseconds of the battle's clock
    int totalTime = 0;            // milliseconds; 0: there is no such cast
    int Left() const;             // 0 or less: it is over
};

// Knows the casts that go on, and shows the newest of them.
class MagicSingingBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
    void AddSkill(const HeroSkillModel& skill);
    void DelSkill(const HeroSkillModel& skill) { FinishSinging(skill.Model().Name()); }
    void FinishSinging(const std::string& name);
    void CheckSkillList();

    std::vector<MagicSingingInfo> lstSkill_;   // the newest is the last
};

// A spell that takes a while: its name, and a bar that drains while it lasts.
class MagicSingingPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UIText> magicNameText{this, "Text"};
    Ctl<GameUI::UIImage> percent{this, "Percent"}, handler{this, "Handler"};   // goes with the bar's end
    Ctl<GameUI::UIComponent> anchorArea{this, "AnchorArea"};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnUpdate() override;
    void SetPercent(int left);

    MagicSingingInfo info_{.totalTime = 5000};
    Vector3 anchorPosition_;   // of the handle
    float width_ = 0;          // how far it goes
};
