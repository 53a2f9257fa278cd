/*
 * Moves the objects that show a cast. The base controller stores the start time and calls Begin
 * when enabled, then Fly in each update while the object is active. Fly sets the position and
 * finally calls Stop on the actor, after which it isn't called again; a Stop in Begin means that
 * the object never flies. A controller holds the state of one flight, so CreateMover makes a new
 * one for each call.
 */
#include "base/game_time.h"
#include "battle/actors/character_helper.h"
#include "battle/behavior/ai_actor.h"

// Movement of objects that show casts: one controller for each kind.
namespace {
class AIActorController : public ActorController<AIActor>, public IUpdate {
protected:
    void OnEnable() override {
        startTime_ = Clocks::Client().Now();
        Begin();
    }

    void OnUpdate(float elapse) final {
        if (Actor().State == AIActor::EAIOS_ACTIVE) Fly(elapse);
    }

    virtual void Begin() {}
    virtual void Fly(float elapse) = 0;

    AIActor& Actor() const { return *Context(); }
    const AICharacterData& Data() const { return Actor().StaticData(); }

    // Without a model this returns an empty row, so the movers can read dummy names without a
    // check.
    const CharacterModelData& Model() const {
        static const CharacterModelData none;
        const RoleModelBase* const model = Actor().RoleModel();
        return model ? model->staticData() : none;
    }

    static Ref<DynamicCharacter> Find(int id) { return DynamicCharacterDirector::Find(id); }
    float Passed() const { return float(Clocks::Client().Now() - startTime_) / 1000; }   // seconds
    // With no duration the share is 1, which puts the object at its end at once.
    static float Share(float passed, float all) { return all > 0 ? std::clamp(passed / all, 0.f, 1.f) : 1; }

    // Moves in a straight line; returns true once it has arrived.
    bool GoTo(const Vector3& goal, float maxDistance) const {
        const Vector3 left = goal - Actor().Position();
        const float length = left.Length();
        // With 10 meters left, a speed of 5 and a frame of 0.1 seconds, it covers 0.5 / 10 of the
        // way. The second test avoids a division by a length near zero.
        Actor().SetPosition(length <= maxDistance || length < 1e-5f
                                ? goal
                                : Actor().Position() + left * (maxDistance / length));
        return (goal - Actor().Position()).LengthSquared() < 1e-10f;
    }

    // Starts at the caster's model, towards the target position of the cast. Returns false if the caster has
    // left.
    bool StartFromCaster() {
        const auto caster = Find(Actor().StartID);
        if (!caster) return false;
        Actor().SetPosition(GetDummyPosition(*caster, Model().BirthDummy));
        start_ = Actor().Position();
        end_ = Actor().SkillPosition;
        return true;
    }

    // Only waits and doesn't change the alpha. The time adds up over the frames that call it, so a
    // FadeOut of 0 ends the object in the first frame with any elapsed time.
    void EndAfterFadeOut(float elapse) {
        if ((fadeOut_ += elapse) > Data().FadeOut) Actor().Stop();
    }

    Vector3 start_, end_;

private:
    std::int64_t startTime_ = 0;
    float fadeOut_ = 0;
};

class AIActorTraceController final : public AIActorController {
    void Begin() override { target_ = Find(Actor().TargetID); }

    void Fly(float elapse) override {
        if (!target_ || !target_->Alive.Value()) return Actor().Stop();
        // Read anew in each frame, so the object follows the target and stays with it while the
        // fade-out time runs.
        const Vector3 goal = GetDummyPosition(*target_, Model().TargetDummy);
        if (GoTo(goal, Data().Speed * elapse)) return EndAfterFadeOut(elapse);
        Actor().Turn(Quaternion::LookRotation(goal - Actor().Position()));
    }

    Ref<DynamicCharacter> target_;
};

class AIActorLifeTimeController final : public AIActorController {
    void Fly(float elapse) override {
        if ((life_ += elapse) < Data().LifeTime) return;
        fadedSeconds_ += elapse;
        // Tested before the division, so a FadeOut of 0 ends here. With 0.5, the alpha is 0.8
        // after 0.1 seconds.
        if (fadedSeconds_ >= Data().FadeOut) return Actor().Stop();
        Actor().SetAlpha(1 - fadedSeconds_ / Data().FadeOut);
    }

    float life_ = 0, fadedSeconds_ = 0;
};

class AIActorParabolaToPointController final : public AIActorController {
    void Begin() override {
        if (!StartFromCaster()) return Actor().Stop();
        const float speed = Data().Speed;
        // Only the distance on the ground counts: 10 meters at a speed of 10 take 1 second, and
        // the rise speed is 10 * sin(atan(0.49)), about 4.4. Without a positive speed both are 0
        // and the first Fly ends the flight.
        time_ = speed > 0 ? Distance(Vector2{start_.x, start_.z}, Vector2{end_.x, end_.z}) / speed : 0;
        riseSpeed_ = speed * std::sin(std::atan(speed > 0 ? time_ * g / (2 * speed) : 0));
    }

    void Fly(float) override {
        const float passed = Passed(), share = Share(passed, time_);
        const Vector3 straight = Lerp(start_, end_, share);
        // Spreads the height difference evenly over the flight: from 2 meters down to 0 in 1
        // second, it is 1 after half a second.
        const float fall = time_ > 0 ? (start_.y - end_.y) / time_ * passed : start_.y - end_.y;
        Actor().SetPosition(
            {straight.x, start_.y + riseSpeed_ * passed - g * passed * passed / 2 - fall, straight.z});
        if (passed >= time_) Actor().Stop();
    }

    static constexpr float g = 9.8f;
    float time_ = 0, riseSpeed_ = 0;
};

class AIActorCubicBezierToHeroController final : public AIActorController {
    void Begin() override {
        from_ = Find(Actor().StartID);
        to_ = Find(Actor().TargetID);
        // Swapped before start and end are computed, so a negative speed flies from the target
        // back to the caster.
        if (Data().Speed < 0) std::swap(from_, to_);
        if (!from_) GameLogging::Error("A projectile has no start actor");
        if (!to_) GameLogging::Error("A projectile has no target actor");
        if (!from_ || !to_) return Actor().Stop();
        Actor().SetPosition(GetDummyPosition(*from_, Model().BirthDummy));
        start_ = Actor().Position();
        end_ = Goal();
        const float speed = std::abs(Data().Speed);
        time_ = speed > 0 ? Distance(Vector2{start_.x, start_.z}, Vector2{end_.x, end_.z}) / speed : 0;
    }

    void Fly(float elapse) override {
        const float passed = Passed();
        if (passed < time_) {
            // time_ can't be 0 here, as passed is smaller. The two middle control points raise the
            // curve: halfway each has a weight of 3/8, which puts it about 2.44 meters above the
            // straight line. The curve leads to the place that the goal had in Begin.
            const float t = passed / time_, u = 1 - t;
            return Actor().SetPosition(start_ * (u * u * u) + (start_ + Vector3{1, 6, 0}) * (3 * u * u * t) +
                                       (end_ + Vector3{0.15f, 0.5f, 0}) * (3 * u * t * t) +
                                       end_ * (t * t * t));
        }
        if (!to_) return Actor().Stop();
        const Vector3 goal = Goal();   // the target may have moved
        if (Distance(Actor().Position(), goal) < 0.5f || Data().Speed == 0) return Actor().Stop();
        // Arriving only skips the turn, as there is no direction left; the next Fly then stops the
        // object if the goal is still near.
        if (!GoTo(goal, std::abs(Data().Speed) * elapse))
            Actor().Turn(Quaternion::LookRotation(goal - Actor().Position()));
    }

    Vector3 Goal() const { return GetDummyPosition(*to_, Model().TargetDummy); }
    Ref<DynamicCharacter> from_, to_;
    float time_ = 0;
};

class AIActorChangeSpeedController final : public AIActorController {
    void Begin() override {
        if (!StartFromCaster()) Actor().Stop();
    }

    void Fly(float elapse) override {
        const float passed = Passed(), jumpSeconds = Data().JumpEachTime;
        // With JumpEachTime 0.4, JumpCount 3 and 1 second passed, the index is 2 and the share
        // 0.5, halfway through the third hop. After 1.2 seconds the index stays at 3 and the
        // object rests there for its fade-out time.
        const int jumpIndex =
            jumpSeconds > 0 ? std::min(int(passed / jumpSeconds), Data().JumpCount) : Data().JumpCount;
        const float share = jumpIndex < Data().JumpCount ? passed / jumpSeconds - float(jumpIndex) : 0;
        const Vector3 place = Lerp(Stop(jumpIndex), Stop(jumpIndex + 1), share);
        Actor().SetPosition({place.x, Actor().Position().y, place.z});
        if (jumpIndex == Data().JumpCount) EndAfterFadeOut(elapse);
    }

    // Position where it touches the ground: first the target position of the cast, then farther away.
    Vector3 Stop(int number) const {
        // With start_ at 0, end_ at 10 and JumpDistanceTimes 0.5, the stops lie at 0, 10, 15 and
        // 20.
        if (number == 0) return start_;
        return end_ + (end_ - start_) * (Data().JumpDistanceTimes * float(number - 1));
    }
};

template <class T> Ref<ActorController<AIActor>> Make() { return make<T>(); }
}   // namespace

// Create refuses a row for which this returns null. With no default label, compilers can warn
// about a new type that has no case.
Ref<ActorController<AIActor>> CreateMover(AICharacterType type) {
    switch (type) {
    case AICharacterType::TraceAIObject: return Make<AIActorTraceController>();
    case AICharacterType::LifeTimeAIObject: return Make<AIActorLifeTimeController>();
    case AICharacterType::FixedPointAIObject: return Make<AIActorParabolaToPointController>();
    case AICharacterType::CubicBezierAIObject: return Make<AIActorCubicBezierToHeroController>();
    case AICharacterType::ChangeSpeedAIObject: return Make<AIActorChangeSpeedController>();
    case AICharacterType::AICharacterNone: break;
    }
    return nullptr;
}
