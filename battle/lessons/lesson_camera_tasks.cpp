/*
 * Moves, freezes and shakes the battle's camera on behalf of a behavior tree. The moving tasks
 * freeze the camera in Start, so that it stops following an actor, and then set a new position in
 * each Update until they are close enough or out of time. They measure progress from
 * BattleCameraHelper's buffered position, while CameraTween shifts the main camera's scene object
 * directly. Trees can use the tasks once RegisterLessonCameraTasks has run.
 */
#include "base/game_time.h"
#include "base/polyline.h"
#include "battle/behavior/skill_node.h"
#include "battle/lessons/lesson_kinds.h"
#include "battle/lessons/lessons_module.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_model.h"
#include "core/behavior/tree_tasks.h"
#include "engine/engine.h"

// Tasks that move the battle's camera. Meanwhile it doesn't follow an actor.
namespace {
using Helper = BattleCameraHelper;

float Left(const Vector3& to) { return (to - Helper::BufferedPosition()).Length(); }

Vector3 PointBetween(const Vector3& from, const Vector3& to, float part) {
    return from + (to - from) * std::clamp(part, 0.f, 1.f);
}

struct CameraFrozen : BaseNode {
    bool isFrozen = false;
    HAS_FIELDS;
    void Do() override { Helper::SetFrozen(isFrozen); }
};

struct CameraFreeMove : BaseNode {   // to a position
    ECameraMoveType moveType = ECameraMoveType::FixedTime;
    // Its unit depends on moveType: FixedTime takes seconds, FixedSpeed meters per second, and
    // Percentage the part of the remaining distance to cover per frame.
    float timeOrSpeed = 1;   // seconds, meters per second, or a fraction; 0: immediately
    bool isFrozen = false;   // keeps the camera frozen after the movement
    Vector3 target;
    float setHeight = 0;
    HAS_FIELDS;

    void Start() override {
        if (!BattleCamera::Instance())
            return GameLogging::Error("Can't move the camera for a lesson: the battle has none");
        // An immediate move is complete here. Update sees the same value and ends at once.
        if (timeOrSpeed <= 0) {
            Helper::SetPosition(target);
            return Helper::SetFrozen(isFrozen);
        }
        Helper::SetFrozen(true);
        from_ = Helper::BufferedPosition();
        passed_ = 0;
        // Converts a speed to a duration, so Update can treat both kinds alike: 30 meters at 10
        // meters per second need 3 seconds. Percentage doesn't use the result.
        neededSeconds_ = moveType == ECameraMoveType::FixedSpeed ? Left(target) / timeOrSpeed : timeOrSpeed;
        // Heights up to 0.01, including the default 0, leave the current offset alone.
        if (setHeight > 0.01f) Helper::SetOffsetHeight(setHeight, false);
    }

    TaskStatus Update() override {
        constexpr float tolerance = 0.1f;
        // The map's limits may prevent it from reaching the target exactly.
        const bool over = moveType != ECameraMoveType::Percentage && passed_ > neededSeconds_;
        // Also covers a camera that vanished during the movement, and a Start that gave up because
        // there was none.
        if (!BattleCamera::Instance() || timeOrSpeed <= 0 || Left(target) <= tolerance || over) {
            Helper::SetFrozen(isFrozen);
            return TaskStatus::Success;
        }
        passed_ += Engine::Get().DeltaTime();
        const bool part = moveType == ECameraMoveType::Percentage;
        // Percentage starts from the current position, so it slows down: with 0.5, a distance of 8
        // meters shrinks to 4, 2 and 1. The other types start from the fixed from_, which gives an
        // even speed. The test of neededSeconds_ avoids dividing by zero when the movement begins
        // at the target.
        Helper::SetPosition(
            part ? PointBetween(Helper::BufferedPosition(), target, timeOrSpeed)
                 : PointBetween(from_, target, neededSeconds_ > 0 ? passed_ / neededSeconds_ : 1));
        return TaskStatus::Running;
    }

private:
    Vector3 from_;
    float passed_ = 0, neededSeconds_ = 0;   // seconds
};

// Moves to the first target: slowing down for 3 seconds, then at constant speed; after 6 seconds it jumps
// there.
struct CameraMove : SkillActorAction {
    // percent is the part of the remaining distance covered per frame in the first phase; mSpeed
    // is in meters per second and applies to the second.
    float percent = 0.7f, mSpeed = 100;
    bool isFrozen = false;
    HAS_FIELDS;

    void Start() override {
        SkillActorAction::Start();
        Helper::SetFrozen(true);
        start_ = Clocks::Client().Now();
    }

    TaskStatus Update() override {
        if (!BattleCamera::Instance() || targets.empty()) return TaskStatus::Success;
        // Must come before the position is read below, because the reference is null once the
        // actor is gone.
        if (!targets[0]) {   // the actor has left
            Helper::SetFrozen(isFrozen);
            return TaskStatus::Success;
        }
        // The clock counts milliseconds. The target's position is read again in every Update, so a
        // walking actor is followed.
        const float passed = float(Clocks::Client().Now() - start_) / 1000;
        const Vector3 from = Helper::BufferedPosition(), to = targets[0]->Position();
        const float left = Left(to);
        if (left <= 0.2f) {
            Helper::SetFrozen(isFrozen);
            return TaskStatus::Success;
        }
        if (passed > 6) {
            Helper::SetPosition(to);
            return TaskStatus::Success;
        }
        // With percent 0.7, 10 meters shrink to 3, 0.9, 0.27 and 0.081, which is within the 0.2
        // limit. Later, a speed of 100 with a frame of 0.02 seconds covers 2 meters; with 10 left,
        // that is a part of 0.2.
        Helper::SetPosition(
            PointBetween(from, to, passed > 3 ? mSpeed * Engine::Get().DeltaTime() / left : percent));
        return TaskStatus::Running;
    }

private:
    std::int64_t start_ = 0;
};

struct CameraMoveUp : SkillActorAction {
    float m_addHigh = 0, m_time = 1;
    bool resetCamera = false;
    HAS_FIELDS;

    void Start() override {
        SkillActorAction::Start();
        Helper::OnMoveUpCamera(m_addHigh, m_time, resetCamera, false);
    }
};

struct CameraTween : BaseNode {   // shakes the camera along a curve; offsets add up
    // x is the time in seconds, and the last point sets the duration. The default curve is flat,
    // so it lasts a second without moving the camera.
    Polyline ySpace{{0, 0}, {1, 0}};
    HAS_FIELDS;
    // Needed so that the shake starts from the beginning when the node runs again.
    void Start() override { passed_ = 0; }

    TaskStatus Update() override {
        const BattleCamera* const battle = BattleCamera::Instance();
        Camera* const camera = battle ? battle->MainCamera() : nullptr;
        if (!camera || ySpace.empty()) return TaskStatus::Success;
        // Limits the time to the curve's end, because the last frame usually lands beyond it.
        const float end = ySpace.back().x, value = ValueAt(ySpace, std::min(passed_, end));
        const bool over = passed_ >= end;
        // The final value is applied once more if it is at least 0.1; a curve that ends near 0
        // adds nothing in its last frame.
        if (!over || std::abs(value) >= 0.1f) {
            SceneObject& object = camera->Owner();
            object.SetWorldPosition(object.WorldPosition() + Vector3(value, 0, value));
        }
        passed_ += Engine::Get().DeltaTime();
        return over ? TaskStatus::Success : TaskStatus::Running;
    }

private:
    float passed_ = 0;   // seconds
};

FIELDS(CameraFrozen, FIELD(isFrozen))
FIELDS(CameraFreeMove, FIELD(moveType), FIELD(timeOrSpeed), FIELD(isFrozen), FIELD(target), FIELD(setHeight))
FIELDS_ON(CameraMove, SkillActorAction, FIELD(percent), FIELD(isFrozen), FIELD(mSpeed))
FIELDS_ON(CameraMoveUp, SkillActorAction, FIELD(m_addHigh), FIELD(m_time), FIELD(resetCamera))
FIELDS(CameraTween, FIELD(ySpace))
}   // namespace

// The tasks are local to this source file, so a new one must be added here before a tree can use
// it.
void RegisterLessonCameraTasks() {
    TreeTasks::Add<CameraFrozen, CameraFreeMove, CameraMove, CameraMoveUp, CameraTween>();
}
