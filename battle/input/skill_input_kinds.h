#pragma once
#include "core/settings/setting_types.h"
#include "lobby/actors/skill_define.h"
#include "protocol/messages/battle_kinds.h"

struct SkillModel;

// Shapes drawn on the ground while a skill is aimed.
enum class SkillIndicatorKind {
    Null,   // only the range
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
    OfSkill   // as defined in the skill's own row
};

// A way to aim skills: the gesture, what is shown while aiming, and what is sent to the server.
struct SkillInputKind {
    ESkillInputOperatorType InputOperatorType;
    ESkillOperationType OperatorType;
    ESkillUIType SkillUI;
    ESkillInputType SkillGesture;
    SkillIndicatorKind SkillIndicator;

    static const SkillInputKind* Find(ESkillInputOperatorType type);   // null if there is none
    // How a skill is aimed, according to the player's settings; ESOT_None: it can't be aimed.
    static ESkillInputOperatorType OperatorTypeOf(const SkillModel& skill);
    SkillIndicatorKind IndicatorOf(const SkillModel& skill) const;
};
