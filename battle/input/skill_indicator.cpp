#include "battle/input/skill_indicator.h"
#include "battle/actors/character_director.h"
#include "battle/actors/character_helper.h"
#include "battle/effects/events.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_kinds.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/panels/events.h"
#include "battle/view/battle_camera_model.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"

namespace Event = LevelEventDefine;

struct SkillIndicatorLook {
    SkillIndicatorKind kind;
    GroundMark::Shape shape;

    enum Place {
        Nowhere,
        AtAim,        // at the selected position
        FromCaster,   // from the caster in the aimed direction, up to the skill's range
        AtView        // at the selected position, which is relative to the camera
    } place;
    float width = 0;                    // meters; 0: from the skill's table
    float minMinimapRange = INFINITY;   // INFINITY: the minimap never shows it
    bool cameraFollows = false;
};

namespace {
using enum SkillIndicatorKind;
using Shape = GroundMark::Shape;
using Look = SkillIndicatorLook;

constexpr Look looks[] = {
    {Null, Shape::None, Look::Nowhere},
    {Target, Shape::None, Look::Nowhere},
    {Circle, Shape::Circle, Look::AtAim, 0, 15},
    {CircleCamera, Shape::Circle, Look::AtAim, 0, 15, true},
    {Cross, Shape::Cross, Look::AtAim},
    {Wall, Shape::Wall, Look::AtAim},
    {Arrow, Shape::Arrow, Look::FromCaster, 1},
    {Rect, Shape::Bar, Look::FromCaster, 0, 100.001f},
    {Sect, Shape::Sector, Look::FromCaster},
    {TTT, Shape::Arrow, Look::FromCaster},
    {TargetJoystick, Shape::Sector, Look::FromCaster, 20},
    {RangeSelectTarget, Shape::Circle, Look::AtView},
    {CrossRangeSelectTarget, Shape::Cross, Look::AtView},
};
static_assert(std::size(looks) == std::size_t(OfSkill));

// The target area must stand out from the surrounding range, also on sand.
constexpr Color range{0.45f, 0.85f, 1, 0.5f}, usual{0.15f, 0.6f, 1, 0.95f}, warning{1, 0.75f, 0.3f, 0.75f};
}   // namespace

SkillIndicator::SkillIndicator(SkillInput& input)
    : input_(input),
      skill_(input.Context()),
      look_(looks[std::size_t(input.Kind.IndicatorOf(skill_->Model()))]),
      onMinimap_(
          look_.minMinimapRange < INFINITY &&
          (skill_->LevelModel->RangeLength >= look_.minMinimapRange || skill_->Model().MinimapShowIDE)),
      marksHeroes_(look_.kind != Null && SettingMgr::Instance().CurrentSetting().TargetLockMode.Value() ==
                                             ETargetLockType::TargetPrecise),
      shape_(look_.shape) {
    RollBackColor();
}

SkillIndicator::~SkillIndicator() { SetShow(false); }

void SkillIndicator::SetColor(const Color& color) {
    tinted_ = true;
    for (GroundMark* mark : {&range_, &warning_, &shape_}) mark->SetColor(color);
}

void SkillIndicator::RollBackColor() {
    tinted_ = false;
    range_.SetColor(range);
    shape_.SetColor(usual);
    warning_.SetColor(warning);
}

void SkillIndicator::SetShow(bool show) {
    if (show == show_) return;
    show_ = show;
    DynamicCharacter* const caster = input_.Caster();
    if (caster && look_.cameraFollows)   // the caster's model must move even while the camera is elsewhere
        caster->RaiseEvent(show ? Event::SKILLINDICATOR_OVERSCREENMODE_ON
                                : Event::SKILLINDICATOR_OVERSCREENMODE_OFF);
    if (show) {
        RollBackColor();
        return Update();
    }
    for (GroundMark* mark : {&range_, &warning_, &shape_}) mark->SetShow(false);
    if (caster && marksHeroes_) GrayOutIcons(true);
    if (look_.cameraFollows) Raise(BattleEvent::BATTLE_CAMERA_RESET_BUFFERPOS);
}

void SkillIndicator::Update() {
    const DynamicCharacter* const caster = input_.Caster();
    if (!show_ || !caster) return;
    if (marksHeroes_) GrayOutIcons(false);
    range_.SetPlace(caster->Position(), {}, skill_->RangeLength);
    range_.SetShow(look_.place != Look::AtView);
    warning_.SetPlace(caster->Position(), {}, skill_->LevelModel->InnerWarningRange);
    warning_.SetShow(skill_->LevelModel->InnerWarningRange > 0);
    Place();
    shape_.SetShow(HasShape());
    if (onMinimap_) DrawOnMinimap();
    if (look_.cameraFollows) Raise(BattleEvent::BATTLE_CAMERA_MOVE_TO_POSITION, input_.Data.Position);
}

// There is no shape while nothing gives it a direction: the joystick is in the middle, or targets are
// selected by portraits. A selected actor has its own mark.
bool SkillIndicator::HasShape() const {
    if (look_.place == Look::AtView) return !input_.Data.Target;
    if (look_.kind != TargetJoystick) return true;
    if (skill_->SkillID.Value() == SkillDefine::SKILL_Talent_Discipline) return false;
    const GameUI::Joystick* const stick = input_.View ? input_.View->Joystick() : nullptr;
    const bool targetsByPortrait =
        skill_->Model().EnemyMask &&   // allies have no portraits
        SettingMgr::Instance().CurrentSetting().TargetLockMode.Value() == ETargetLockType::TargetLockHead;
    return !(stick && stick->InVirtualArea()) && !targetsByPortrait;
}

void SkillIndicator::Place() {
    const Vector3 from = skill_->Context()->Position();
    const SkillInputData& aim = input_.Data;
    const float width = look_.width > 0 ? look_.width : skill_->LevelModel->RangeAngle;
    if (look_.place == Look::FromCaster)
        return shape_.SetPlace(from, aim.Direction, skill_->RangeLength, width);
    // If the target is out of range, the hero walks there first, so the shape is drawn at the hero.
    const bool isInRange =
        aim.Axis != Vector2() || (aim.Position - from).Length() < skill_->RangeLength ||
        look_.place == Look::AtView ||
        SettingMgr::Instance().CurrentSetting().OperatorMode.Value() == ESkillInputType::ESIT_Click;
    const Vector3 at = isInRange ? aim.Position : from;
    shape_.SetPlace(at, at - from, width);
}

void SkillIndicator::DrawOnMinimap() const {
    MinimapDrawer* const minimap = MinimapDrawer::Instance();
    if (!minimap) return;
    const Vector3 from = skill_->Context()->Position();
    const float width = skill_->LevelModel->RangeAngle;
    if (look_.place == Look::FromCaster)
        minimap->DrawSkillRect(from, input_.Data.Direction, skill_->RangeLength, width, tinted_);
    else
        minimap->DrawSkillCircle(from, skill_->LevelModel->RangeLength, input_.Data.Position, width, tinted_);
}

// Grays out the gesture icons of heroes out of range.
void SkillIndicator::GrayOutIcons(bool all) const {
    const DynamicCharacter& caster = *skill_->Context();
    const bool targetsEnemies = skill_->Model().IsTargetEnemy();
    caster.director()->ForEach(EROLE_HEROS, [&](DynamicCharacter& hero) {
        if (hero.IsAlly() != targetsEnemies)
            hero.IsGestureGreyed = all || !CompareDistanceEx(caster, hero, skill_->RangeLength);
    });
}
