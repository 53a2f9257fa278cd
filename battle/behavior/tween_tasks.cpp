/*
 * Runs the tasks that change a model over several updates: lifting it along a curve, and fading it
 * out. Start records the time and the starting values, and each Update derives height or alpha
 * from the time passed, so the result doesn't depend on the frame rate. PlayTween leaves the path
 * to the virtual Lifted, which PlayTweenOnlyY overrides to follow the moving actor. Both kinds
 * return Running until their time is over.
 */
#include "base/game_time.h"
#include "base/polyline.h"
#include "battle/actors/models/role_model.h"
#include "battle/behavior/behavior_module.h"
#include "battle/behavior/skill_node.h"
#include "battle/world/terrain.h"
#include "core/behavior/tree_tasks.h"

// Tasks that take some time: models that are thrown into the air, or fade.
namespace {

// Lifts models along a curve of meters over seconds. The actors' positions don't change.
struct PlayTween : SkillActorAction {
    Polyline ySpace{{0, 0}, {1, 0}};
    int EnemyMask = 0;   // EACTORROLETYPE flags of actors that aren't lifted
    HAS_FIELDS;

protected:
    void Start() override {
        SkillActorAction::Start();
        startTime_ = Clocks::Client().Now();
        from_.clear();
        // Must stay parallel to targets: Update pairs from_[i] with targets[i].
        for (const Ref<DynamicCharacter>& actor : targets) from_.push_back(actor->Position());
    }

    TaskStatus Update() override {
        if (ySpace.empty() || targets.empty()) return TaskStatus::Failure;
        // Time is capped at the end of the curve, so a late frame still applies the last point
        // exactly.
        const int length = LengthOf(ySpace),
                  passed = std::min(int(Clocks::Client().Now() - startTime_), length);
        const float height = ValueAt(ySpace, float(passed) / 1000);
        const bool over = passed == length;
        // A curve that ends within 0.1 of zero puts the model on the ground at the actor's current
        // position, which may have changed meanwhile. A curve that ends higher leaves the model
        // lifted.
        for (std::size_t i = 0; i < targets.size(); ++i)
            if (RoleModelBase* const model = targets[i] ? targets[i]->RoleModel() : nullptr)
                model->SetPosition(over && std::abs(height) < 0.1f
                                       ? Ground(targets[i]->Position())
                                       : Lifted(from_[i], targets[i]->Position(), height));
        return over ? TaskStatus::Success : TaskStatus::Running;
    }

    // Unlike the base version, this applies EnemyMask. With self set the mask is ignored, so the
    // caster is lifted in any case.
    std::vector<Ref<DynamicCharacter>> TargetList() const override {
        std::vector<Ref<DynamicCharacter>> found;
        const auto add = [&](DynamicCharacter* actor) {
            if (actor) found.push_back(actor);
        };
        if (self) add(Actor());
        if (!self)
            for (const auto& target : context->targetList)
                if (DynamicCharacter* const actor = Find(target.id); actor && !actor->Is(EnemyMask))
                    add(actor);
        return found;
    }

    virtual Vector3 Lifted(const Vector3& from, const Vector3&, float height) const {
        return from + Vector3{0, height, 0};
    }

private:
    static Vector3 Ground(const Vector3& place) {
        const TerrainDataMgr& ground = TerrainDataMgr::Instance();
        return ground.HasMap() ? Vector3{place.x, ground.GetHeight(place.x, place.z), place.z} : place;
    }

    std::int64_t startTime_ = 0;
    std::vector<Vector3> from_;
};

struct PlayTweenOnlyY : PlayTween {   // while the actors keep walking or are pushed
    // The default throw reaches 6 meters after 0.25 seconds and is back at 0 after 0.5. Only the
    // height builds on the start position; x and z are the actor's current ones.
    PlayTweenOnlyY() { ySpace = {{0, 0}, {0.25f, 6}, {0.5f, 0}}; }

protected:
    Vector3 Lifted(const Vector3& from, const Vector3& now, float height) const override {
        return {now.x, from.y + height, now.z};
    }
};

// Fades out an actor that is about to become invisible, as long as the state lasts. If the state starts
// again, the actor is briefly visible.
struct PlayGraduallyHiding : SkillActorAction {
    Polyline ySpace{{0, 0}, {1, 0}};   // how much has faded, over the whole duration
    int PauseTimer = 0;                // milliseconds
    HAS_FIELDS;

protected:
    void Start() override {
        SkillActorAction::Start();
        startTime_ = Clocks::Client().Now();
        pausedUntil_ = 0;
        // The cast is checked first, and Start returns early, because Target and State can't be
        // used without targets and a cast.
        missing_ = !context ? "cast" : ySpace.empty() ? "curve" : targets.empty() ? "target" : nullptr;
        if (missing_) return;
        lastSoonInvisible_ = Target().Value(HERO_SOON_INVISIBLE);
        const int duration = State() ? State()->TargetInfo.Duration : 0;
        // The fade ends 100 ms before the state does: 3100 ms gives 3000. Without a lasting state
        // it is 0, and the fade ends at once.
        totalTime_ = std::max(duration - 100, 0);
    }

    TaskStatus Update() override {
        if (missing_) {
            GameLogging::Error("Can't fade an actor: its {0} is missing", missing_);
            return TaskStatus::Success;
        }
        const int soonInvisible = targets[0] ? Target().Value(HERO_SOON_INVISIBLE) : 0;
        if (!soonInvisible) return TaskStatus::Success;
        // The exchange comes first so that a change during a pause is remembered, too; it doesn't
        // prolong the pause. Otherwise a new value means that the state started again, and the
        // fade restarts when the pause ends.
        if (std::exchange(lastSoonInvisible_, soonInvisible) != soonInvisible &&
            Clocks::Client().Now() >= pausedUntil_)
            startTime_ = pausedUntil_ = Clocks::Client().Now() + PauseTimer;
        if (Clocks::Client().Now() < pausedUntil_) {
            Target().SetAlpha(1);
            return TaskStatus::Running;
        }
        const auto passed = Clocks::Client().Now() - startTime_;
        if (passed >= totalTime_) return TaskStatus::Success;
        const float maxFade = ySpace.back().y, fade = ValueAt(ySpace, float(passed) / float(totalTime_));
        // Allies fade only half as far: with half of the curve's maximum reached, an ally has
        // alpha 0.75 and others 0.5. A curve that ends at 0 leaves alpha at 1 instead of dividing
        // by zero.
        const float alpha = maxFade != 0 ? 1 - fade / maxFade * (Target().IsAlly() ? 0.5f : 1) : 1;
        // An actor that is still visible never drops below 0.5.
        Target().SetAlpha(Target().Visiable.Value() ? std::max(alpha, 0.5f) : alpha);
        return TaskStatus::Running;
    }

private:
    DynamicCharacter& Target() const { return *targets[0]; }
    const char* missing_ = nullptr;
    int lastSoonInvisible_ = 0, totalTime_ = 0;
    std::int64_t startTime_ = 0, pausedUntil_ = 0;
};

FIELDS_ON(PlayTween, SkillActorAction, FIELD(ySpace), FIELD(EnemyMask))
FIELDS_ON(PlayGraduallyHiding, SkillActorAction, FIELD(ySpace), FIELD(PauseTimer))
}   // namespace

void RegisterTweenTasks() { TreeTasks::Add<PlayTween, PlayTweenOnlyY, PlayGraduallyHiding>(); }
