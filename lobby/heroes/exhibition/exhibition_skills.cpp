/*
 * Runs a hero's skills, with at most one current at a time. A skill goes from WaitingCast to
 * Casting when the animator shows its state, then to CDing when that state ends, and back to
 * Ready. The controller starts skills on entering the scene or on a click that hits a touchable
 * part, and tells the hero when the current one changes so that its effects can stop.
 */
#include "lobby/heroes/exhibition/exhibition_skills.h"
#include "core/assets/resources_mgr.h"
#include "engine/input/gestures.h"
#include "lobby/heroes/exhibition/exhibition_actor.h"
#include "lobby/heroes/exhibition/exhibition_director.h"

// ---- One skill

void ExhibitionSkill::Play(ExhibitionActor& actor) {
    if (actor.GetAnimator() && !StaticData.m_animaTrigger.empty())
        actor.GetAnimator()->SetTrigger(StaticData.m_animaTrigger);
    // The trigger is only a request to the animator, so the time until its state appears is
    // counted from here.
    lifeTime_ = 0;
    state_ = WaitingCast;
}

// Used for a skill that has ended and for one that is interrupted, so both start the cooldown.
// Without a cooldown the skill is ready at once.
void ExhibitionSkill::Stop() {
    cooldown_ = std::max(StaticData.m_cdTime, 0.f);
    state_ = cooldown_ > 0 ? CDing : Ready;
}

void ExhibitionSkill::Update(float elapse, const ExhibitionActor& actor) {
    constexpr float MAX_WAITCAST = 2;   // seconds within which the animator must show it
    if (state_ == CDing) {
        if ((cooldown_ -= elapse) <= 0) state_ = Ready;
        return;
    }
    if (!IsCasting()) return;
    lifeTime_ += elapse;
    const bool isPlaying = actor.GetAnimator() && actor.GetAnimator()->State() == StaticData.m_animaState;
    // Once shown, the skill lasts as long as the animator stays in its state.
    if (state_ == Casting && !isPlaying) return Stop();
    // If the state hasn't appeared after 2 seconds, the skill counts as shown anyway, and the next
    // update ends it through the line above. Otherwise a skill that can't be interrupted would
    // block the others for good.
    if (state_ == WaitingCast && (isPlaying || lifeTime_ > MAX_WAITCAST)) state_ = Casting;
}

// ---- Parts that can be touched

FIELDS(ExhibitionInputClickCollider, FIELD(radius))

bool ExhibitionInputClickCollider::IsTriggered(ExhibitionSkillInputType input, const Gesture* gesture) const {
    const Camera* const camera = ExhibitionActive::Instance().ActiveCamera.get();
    if (input != ExhibitionSkillInputType::TouchClick || !gesture || !camera) return false;
    const Camera::Ray ray = camera->ScreenToRay(gesture->position);
    constexpr float maxDistance = 100;
    const Vector3 toCenter = Owner().WorldPosition() - ray.origin;
    // Dividing by the length allows a direction that isn't normalized. The result is where the ray
    // passes closest to the center; a negative one lies behind the camera.
    const float distanceAlongRay = Dot(toCenter, ray.direction) / ray.direction.Length();
    // Compares squared distances by Pythagoras. A center 10 ahead and 0.3 aside gives 100.09 - 100
    // = 0.09, a hit for a radius of 0.5, whose square is 0.25.
    return distanceAlongRay > 0 && distanceAlongRay < maxDistance &&
           toCenter.LengthSquared() - distanceAlongRay * distanceAlongRay < radius * radius;
}

// ---- All skills

void ExhibitionSkillController::Init() {
    const ExhibitionActorData& data = actor_.StaticData();
    for (const ExhibitionSkillData& skill : data.m_skills) {
        // For a repeated key the later row wins; emplace alone would keep the earlier one.
        skills_.erase(skill.m_Key);
        skills_.emplace(skill.m_Key, skill);
    }
    for (const ExhibitionSkillTriggerData& trigger : data.m_skTriggers) {
        if (trigger.m_triggerPath.empty()) {
            GameLogging::Error("An exhibition skill has no trigger file at point {0}", int(trigger.m_dummy));
            continue;
        }
        const auto object = ResourcesMgr::Instance().GetRes<SceneObject>(trigger.m_triggerPath);
        if (!object) continue;
        SceneObject* const point =
            trigger.m_dummy == Dummy_none ? nullptr : &actor_.GetDummys()->GetDummyTransform(trigger.m_dummy);
        object->SetParent(point, false);
        triggers_.push_back({trigger.m_skillKey, object});
    }
}

void ExhibitionSkillController::Dispose() {
    // current_ points into skills_, so it is cleared first.
    current_ = nullptr;
    skills_.clear();
    for (const ExhibitionSkillTrigger& trigger : std::exchange(triggers_, {}))
        ResourcesMgr::Instance().RecycleRes(trigger.object);
}

// Parts are tried in the table's order and the first hit wins, even if another lies nearer to the
// camera.
void ExhibitionSkillController::OnInput(ExhibitionSkillInputType input, const Gesture* gesture) {
    if (input == ExhibitionSkillInputType::EnterScene) PlaySkill("start");
    for (const ExhibitionSkillTrigger& trigger : triggers_) {
        const auto* const collider =
            trigger.object ? trigger.object->Get<ExhibitionInputClickCollider>() : nullptr;
        if (collider && collider->IsTriggered(input, gesture)) return PlaySkill(trigger.skillKey);
    }
}

void ExhibitionSkillController::PlaySkill(const std::string& key) {
    const auto skill = skills_.find(key);
    if (skill == skills_.end() || skill->second.IsCDing()) return;
    // This also holds for the current skill itself: it can be restarted only if it is
    // interruptable.
    if (current_ && !current_->StaticData.m_interruptable) return;
    // Stopping the old skill raises CurSkillChanged before the new one plays, so its effects end
    // first. If it is the same skill, the cooldown begun here is overridden by Play.
    SetCurSkill(nullptr);   // also restarts the same skill
    SetCurSkill(&skill->second);
    skill->second.Play(actor_);
}

void ExhibitionSkillController::SetCurSkill(ExhibitionSkill* skill) {
    if (current_ && current_->IsCasting()) current_->Stop();
    if (std::exchange(current_, skill) != skill) actor_.RaiseEvent(ExhibitionActor::CurSkillChanged);
}

void ExhibitionSkillController::Update(float elapse) {
    // Covers skills that aren't current too, because their cooldowns go on.
    for (auto& [key, skill] : skills_) skill.Update(elapse, actor_);
    // A skill that ended by itself is released here, which also stops the effects that belong to
    // it.
    if (current_ && !current_->IsCasting()) SetCurSkill(nullptr);
}
