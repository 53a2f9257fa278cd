#pragma once
#include "core/settings/setting_types.h"
#include "lobby/actors/skill_define.h"

struct SkillModel;

// What is drawn on the ground while a skill is aimed.
enum class SkillIndicatorKind {
    Null,   // how far it goes, no more
    Target,
    Circle,
    CircleCamera,
    Cross,
    Wall,
    Arrow,
    Rect,
    Sect,
    TTT,
    TargetJoystick,
    RangeSelectTarget,
    CrossRangeSelectTarget,
    OfSkill   // as the skill's own row says
};

// A way to aim skills: by which gesture, what is shown meanwhile, and what is sent then.
struct SkillInputKind {
    ESkillInputOperatorType InputOperatorType;
    ESkillOperationType OperatorType;
    ESkillUIType SkillUI;
    ESkillInputType SkillGesture;
    SkillIndicatorKind SkillIndicator;

    static const SkillInputKind* Find(ESkillInputOperatorType type);   // null: there is none
    // How a skill is aimed, as the player has chosen; ESOT_None: it can't be aimed.
    static ESkillInputOperatorType Of(const SkillModel& skill);
    SkillIndicatorKind IndicatorOf(const SkillModel& skill) const;
};
