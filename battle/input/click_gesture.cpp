#include "battle/input/click_gesture.h"
#include "battle/actors/charactor_director.h"
#include "battle/actors/charactor_helper.h"
#include "battle/input/skill_gesture_tips.h"
#include "battle/view/battle_camera_model.h"
#include "core/events/battle.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"

using Click = SkillGestureClick;

static bool CastsAtOnce() {
    return SettingMgr::Instance().CurrentSetting().ESkillCasterMode.Value() == ESkillCasterType::ESCT_Smart;
}

bool Click::OnGesture(const Gesture& gesture, bool onButton) {
    if (gesture.kind == GestureKind::Hover) return OnFingerPointHover(gesture);
    if (gesture.kind != GestureKind::FingerMotion) return SkillGesture::OnGesture(gesture, onButton);
    if (onButton || !Input().Show()) return false;
    RayToData();
    return true;
}
bool Click::OnFingerPointHover(const Gesture& gesture) const {
    SkillGestureExTipsArgs tip{gesture.position, &Skill()};
    if (gesture.phase == GesturePhase::Started)
        Raise(BattleEvent::BATTLE_GESTURE_TIP_OPEN, EventArg::Record(tip));
    if (gesture.phase == GesturePhase::Ended) Raise(BattleEvent::BATTLE_GESTURE_TIP_CLOSE);
    return gesture.phase == GesturePhase::Started || gesture.phase == GesturePhase::Ended;
}
void Click::RayToData() {
    if (const auto ground = BattleCameraHelper::GroundAtPointer()) SetData(*ground);
}
void Click::Update() {
    if (!isClick_) RayToData();
}

bool Click::OnFingerDown(const Gesture& gesture, bool onButton) {
    isClick_ = true;
    if (gesture.finger == 1 && Input().Show()) return true;
    if (onButton) Input().SetShow(!Input().Show());
    if (Input().Show()) RayToData();
    return onButton;
}
bool Click::OnFingerUp(const Gesture& gesture, bool onButton) {
    isClick_ = false;
    if (gesture.finger == 1 && Input().Show()) {
        Input().CancelSkill();
        return true;
    }
    return gesture.finger == 0 && Cast(onButton);
}
bool Click::Cast(bool onUI) {
    const bool searches = Skill().SkillID.Value() == SkillDefine::SKILL_Tarlent_Discipline ||
                          (onUI && Model().Type == SK_ATTACK);
    if (!Input().Show()) return false;
    if (onUI && Model().OprationType != ESOP_INST && !searches) return false;
    if (!searches) {
        CastAtPointer();
        return true;
    }
    OnSearchEnemy();
    ChangeCurrentTarget(Caster(), Caster().PreSelectTarget);
    Input().TriggerSkill();
    return true;
}
// Skills for somebody are for who stands there.
void Click::CastAtPointer() {
    const auto ground = BattleCameraHelper::GroundAtPointer();
    if (Model().OprationType == ESOP_TARGET && ground) {
        float near = 2;   // metres
        ActorRef pointed;
        Caster().director()->ForEach([&](DynamicCharactor& actor) {
            const float away = Distance(actor.Position(), *ground);
            if (away >= near || !IsSuitableTarget(&actor)) return;
            near = away;
            pointed = &actor;
        });
        if (pointed) ChangeCurrentTarget(Caster(), pointed);
    }
    Input().TriggerSkill();
}

void Click::OnCommandKeyDown() {
    Input().SetShow(!Input().Show());
    if (Input().Show()) RayToData();
    if (Model().OprationType == ESOP_INST) Input().TriggerSkill();
}
void Click::OnCommandKeyUp() {
    if (!CastsAtOnce())
        Cast(true);
    else if (Input().Show())
        CastAtPointer();
}
