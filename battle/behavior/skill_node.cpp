/*
 * Links behavior-tree tasks to the current cast and holds two basic tasks: acting on targets and
 * waiting. SkillNode::Start fetches the cast data and the character director, so derived Starts
 * call it first. The target list is fixed at the start, and Do walks it later.
 */
#include "battle/behavior/skill_node.h"
#include "base/game_time.h"
#include "core/app/universe.h"

FIELDS(SkillActorAction, FIELD(self))
FIELDS(WaitTime, FIELD(second))

void SkillNode::Start() {
    context = dynamic_cast<SkillBehaviourData*>(Context->data.get());
    director = Context->core->Context()->FindTool<DynamicCharacterDirector>();
}

void SkillActorAction::Start() {
    SkillNode::Start();
    targets = context ? TargetList() : std::vector<Ref<DynamicCharacter>>();
}

std::vector<Ref<DynamicCharacter>> SkillActorAction::TargetList() const {
    std::vector<Ref<DynamicCharacter>> found;
    const auto add = [&](int id) {
        if (DynamicCharacter* const actor = director->GetDynamicCharacter(id)) found.push_back(actor);
    };
    // An entry for the caster itself is skipped if its type is DamageType_VampareRestoreHealth;
    // with another type the caster counts as a target.
    if (self)
        add(context->actor);
    else
        for (const auto& target : context->targetList)
            if (target.id != context->actor || target.type != DamageType_VampareRestoreHealth) add(target.id);
    return found;
}

void SkillActorAction::Do() {
    for (const Ref<DynamicCharacter>& actor : targets)
        if (actor) EachTarget(*actor);
}

void WaitTime::Start() {
    SkillNode::Start();
    startTime_ = Clocks::Client().Now();
}

TaskStatus WaitTime::Update() {
    const DynamicCharacter* const actor = context ? Actor() : nullptr;
    const auto increase = actor ? actor->DynamicData.GetValue(HERO_CURR_ATK_SPEED_IBS) : std::nullopt;
    if (!increase || !actor->DynamicData.GetValue(HERO_BASE_ATK_SPEED)) return TaskStatus::Failure;
    // An increase of 50 turns 3 seconds into 3 / 1.5 = 2, or 2000 ms. The divisor is at least 1,
    // so a negative increase can't lengthen the wait.
    const float waitSeconds = second / std::max(1.f, 1 + float(*increase) / 100);
    return Clocks::Client().Now() - startTime_ > std::int64_t(waitSeconds * 1000) ? TaskStatus::Success
                                                                                  : TaskStatus::Running;
}
