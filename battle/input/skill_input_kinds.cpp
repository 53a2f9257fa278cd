/*
 * Decides how a skill is aimed, using two tables. OperatorTypeOf searches `choices` with the
 * skill's operation, its shape and the player's settings, and Find turns the resulting type into a
 * row of `kinds`. SkillInputMgr calls them in that order when it creates an input. IndicatorOf
 * later settles which shape is drawn for a particular skill. A type entered in `choices` therefore
 * needs a row in `kinds`, or no input can be created for it.
 */
#include "battle/input/skill_input_kinds.h"
#include "battle/buttons/skill_button_effects.h"
#include "core/settings/setting_mgr.h"
#include "lobby/actors/skill_tables.h"

namespace {
using enum ESkillInputType;
using Show = SkillIndicatorKind;

// The columns follow the fields of SkillInputKind. Find returns the first row with a matching
// first column, so types must be unique, while the order of rows is free. Each SkillInput keeps a
// reference to its row, so the table has to outlive all inputs. Show::OfSkill is never drawn
// itself: IndicatorOf replaces it.
constexpr SkillInputKind kinds[] = {
    {ESOT_Direct_Gesture, ESOP_INST, ESUIT_Null, ESIT_Gesture, Show::Null},
    {ESOT_Direct_Click, ESOP_INST, ESUIT_Big, ESIT_Click, Show::Null},
    {ESOT_Direct_Joystick, ESOP_INST, ESUIT_Null, ESIT_Joystick, Show::Null},
    {ESOT_Direct_Gamepad, ESOP_INST, ESUIT_Null, ESIT_Gamepad, Show::Null},
    {ESOT_Null, ESOP_NONE, ESUIT_Null, ESIT_None, Show::Null},
    {ESOT_Position_Click, ESOP_POSITION, ESUIT_Big, ESIT_Click, Show::OfSkill},
    {ESOT_Direction_Click_Rectangle, ESOP_DIR, ESUIT_Null, ESIT_Click, Show::Rect},
    {ESOT_Direction_Click_Arrow, ESOP_DIR, ESUIT_Null, ESIT_Click, Show::Arrow},
    {ESOT_Direction_Click_Sector, ESOP_DIR, ESUIT_Null, ESIT_Click, Show::Sect},
    {ESOT_Target_Click, ESOP_TARGET, ESUIT_Big, ESIT_Click, Show::Target},
    {ESOT_Position_Joystick, ESOP_POSITION, ESUIT_Joystick, ESIT_Joystick, Show::OfSkill},
    {ESOT_Direction_Joystick_Rectangle, ESOP_DIR, ESUIT_Joystick, ESIT_Joystick, Show::Rect},
    {ESOT_Direction_Joystick_Arrow, ESOP_DIR, ESUIT_Joystick, ESIT_Joystick, Show::Arrow},
    {ESOT_Direction_Joystick_Sector, ESOP_DIR, ESUIT_Joystick, ESIT_Joystick, Show::Sect},
    {ESOT_Target_Joystick, ESOP_TARGET, ESUIT_Joystick, ESIT_Joystick, Show::TargetJoystick},
    {ESOT_Position_Gesture, ESOP_POSITION, ESUIT_Gesture, ESIT_Gesture, Show::OfSkill},
    {ESOT_Direction_Gesture_Rectangle, ESOP_DIR, ESUIT_Gesture, ESIT_Gesture, Show::Rect},
    {ESOT_Direction_Gesture_Arrow, ESOP_DIR, ESUIT_Gesture, ESIT_Gesture, Show::Arrow},
    {ESOT_Direction_Gesture_Sector, ESOP_DIR, ESUIT_Gesture, ESIT_Gesture, Show::Sect},
    {ESOT_Target_Gesture, ESOP_TARGET, ESUIT_Gesture, ESIT_Gesture, Show::Target},
    {ESOT_Position_Gamepad, ESOP_POSITION, ESUIT_Gamepad, ESIT_Gamepad, Show::OfSkill},
    {ESOT_Direction_Gamepad_Rectangle, ESOP_DIR, ESUIT_Gamepad, ESIT_Gamepad, Show::Rect},
    {ESOT_Direction_Gamepad_Arrow, ESOP_DIR, ESUIT_Gamepad, ESIT_Gamepad, Show::Arrow},
    {ESOT_Direction_Gamepad_Sector, ESOP_DIR, ESUIT_Gamepad, ESIT_Gamepad, Show::Sect},
    {ESOT_Target_Gamepad, ESOP_TARGET, ESUIT_Gamepad, ESIT_Gamepad, Show::Null},
    {ESOT_Position_Target_Joystick, ESOP_RANGE_TARGET, ESUIT_Joystick, ESIT_Joystick, Show::OfSkill},
    {ESOT_Direction_Joystick_TTT, ESOP_DIR, ESUIT_Joystick, ESIT_Joystick, Show::TTT},
    {ESOT_Direction_Gamepad_TTT, ESOP_DIR, ESUIT_Joystick, ESIT_Joystick, Show::TTT},
};

// Selects a kind by the way the player aims: with clicks, with a gamepad, or with fingers.
struct Choice {
    ESkillOperationType operation;
    std::initializer_list<ESkillShowType> shown;   // empty: any
    // `finger` also serves modes other than click and gamepad, with the exceptions made in
    // OperatorTypeOf.
    ESkillInputOperatorType click, gamepad, finger;
};

// The first matching row wins. Only ESOP_DIR is split by shape, and a direction skill whose shape
// is in none of its lists ends up with ESOT_None.
const Choice choices[] = {
    {ESOP_NONE, {}, ESOT_Null, ESOT_Null, ESOT_Null},
    {ESOP_TARGET, {}, ESOT_Target_Click, ESOT_Target_Gamepad, ESOT_Target_Joystick},
    {ESOP_INST, {}, ESOT_Direct_Click, ESOT_Direct_Gamepad, ESOT_Direct_Joystick},
    {ESOP_DIR,
     {ESST_NONE, ESST_RECT},
     ESOT_Direction_Click_Rectangle,
     ESOT_Direction_Gamepad_Rectangle,
     ESOT_Direction_Joystick_Rectangle},
    {ESOP_DIR,
     {ESST_SECTOR},
     ESOT_Direction_Click_Sector,
     ESOT_Direction_Gamepad_Sector,
     ESOT_Direction_Joystick_Sector},
    {ESOP_DIR,
     {ESST_ARROW},
     ESOT_Direction_Click_Arrow,
     ESOT_Direction_Gamepad_Arrow,
     ESOT_Direction_Joystick_Arrow},
    {ESOP_DIR,
     {ESST_TTT},
     ESOT_Direction_Click_Rectangle,
     ESOT_Direction_Gamepad_Rectangle,
     ESOT_Direction_Joystick_TTT},
    {ESOP_POSITION, {}, ESOT_Position_Click, ESOT_Position_Gamepad, ESOT_Position_Joystick},
    {ESOP_RANGE_TARGET,
     {},
     ESOT_Position_Target_Joystick,
     ESOT_Position_Target_Joystick,
     ESOT_Position_Target_Joystick},
};
}   // namespace

const SkillInputKind* SkillInputKind::Find(ESkillInputOperatorType type) {
    const auto found = std::ranges::find(kinds, type, &SkillInputKind::InputOperatorType);
    // The pointer leads into the static table, so it stays valid and must not be deleted.
    // ESOT_None has no row and gives null, unlike ESOT_Null, which has one.
    return found == std::end(kinds) ? nullptr : &*found;
}

// For example, an ESOP_DIR skill with ESST_ARROW passes over the rectangle and sector rows and
// stops at the arrow row; in click mode this gives ESOT_Direction_Click_Arrow.
ESkillInputOperatorType SkillInputKind::OperatorTypeOf(const SkillModel& skill) {
    const SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
    const ESkillInputType mode = settings.OperatorMode.Value();
    for (const Choice& choice : choices) {
        if (choice.operation != skill.OperationType) continue;
        if (choice.shown.size() && std::ranges::find(choice.shown, skill.ShowRangeType) == choice.shown.end())
            continue;
        // Click and gamepad are decided first, so the target lock setting below has no effect on
        // them.
        if (mode == ESIT_Click) return choice.click;
        if (mode == ESIT_Gamepad) return choice.gamepad;
        // Precise locking replaces the joystick of a target skill with swipes, even if the mode is
        // ESIT_Joystick.
        if (skill.OperationType == ESOP_TARGET &&
            settings.TargetLockMode.Value() == ETargetLockType::TargetPrecise)
            return ESOT_Target_Gesture;
        // A position skill needs an explicit finger mode. In a mode that is none of the four, it
        // can't be aimed, while other operations still fall back to `finger`.
        const bool byFinger = mode == ESIT_Gesture || mode == ESIT_Joystick;
        return skill.OperationType == ESOP_POSITION && !byFinger ? ESOT_None : choice.finger;
    }
    return ESOT_None;
}

SkillIndicatorKind SkillInputKind::IndicatorOf(const SkillModel& skill) const {
    const ESkillShowType shown = skill.ShowRangeType;
    // Tested first, because the row of this operation also says OfSkill: a cross would otherwise
    // become Cross instead of CrossRangeSelectTarget.
    if (OperatorType == ESOP_RANGE_TARGET)
        return shown == ESST_CROSS ? Show::CrossRangeSelectTarget : Show::RangeSelectTarget;
    // Shapes not named here, such as ESST_SECTOR, are drawn as a circle.
    if (SkillIndicator == Show::OfSkill)
        return shown == ESST_CROSS          ? Show::Cross
               : shown == ESST_CIRCLECAMERA ? Show::CircleCamera
               : shown == ESST_WALL         ? Show::Wall
                                            : Show::Circle;
    // Attacks and auxiliary buttons lose only the TargetJoystick shape; with clicks or swipes they
    // keep Target.
    const bool onlyAttacks = skill.Type == SK_ATTACK || SkillButtonHelper::IsAuxiliaryBtn(skill.Type);
    return onlyAttacks && SkillIndicator == Show::TargetJoystick ? Show::Null : SkillIndicator;
}
