/*
 * Holds a hero's effects in groups and switches whole groups on and off. Init loads them once the
 * hero has its model, and they stay loaded but inactive until an event names their group.
 * Animation events arrive by way of the hero's RaiseEvent, as does the skill controller's notice
 * that the current skill has changed.
 */
#include "lobby/heroes/exhibition/exhibition_effects.h"
#include "core/assets/resources_mgr.h"
#include "core/sound/wwise_controller.h"
#include "lobby/heroes/exhibition/exhibition_actor.h"

void ExhibitionFXController::ExhibitionFXGroup::SetActive(bool on) {
    active = on;
    for (const Ref<SceneObject>& effect : effects) effect->SetActive(on);
}

void ExhibitionFXController::Init() {
    for (const ExhibitionFXGroupData& data : actor_.StaticData().m_fxGroupSet) {
        ExhibitionFXGroup& group = groups_[data.key] = {.alwaysExist = data.alwaysExist};
        for (const ExhibitionFXData& fx : data.fxDatas) {
            if (fx.m_fxPath.empty()) {
                GameLogging::Error("An effect of exhibition group {0} has no file", data.key);
                continue;
            }
            // Loaded here and not at the first event, so that an effect can start at the moment
            // its animation asks for it.
            const auto effect = ResourcesMgr::Instance().GetRes<SceneObject>(fx.m_fxPath);
            if (!effect) {
                GameLogging::Error("The exhibition effect is missing: {0}", fx.m_fxPath);
                continue;
            }
            // An effect that isn't attached to the body stays where the hero first stood.
            SceneObject& body = actor_.GetDummys()->Owner();
            if (fx.m_dummy == Dummy_none) {
                effect->SetPosition(body.Position());
                effect->SetRotation(body.Rotation());
            } else
                effect->SetParent(&actor_.GetDummys()->GetDummyTransform(fx.m_dummy), false);
            group.effects.push_back(effect);
        }
        // Nothing shows before a PlayFx event.
        group.SetActive(false);
    }
}

void ExhibitionFXController::OnEvent(int id, const std::string& key) {
    if (id == ExhibitionActor::PlayAudio && !key.empty()) return WwiseHelper::PostUISoundEvent(key);
    // Ends what the previous skill left running. Groups with alwaysExist go on until a StopFx
    // event with their key, or until Stop.
    if (id == ExhibitionActor::CurSkillChanged)
        for (auto& [name, group] : groups_)
            if (group.active && !group.alwaysExist) group.SetActive(false);
    const auto group = groups_.find(key);
    if (group == groups_.end() || (id != ExhibitionActor::PlayFx && id != ExhibitionActor::StopFx)) return;
    // For StopFx this is the whole work.
    group->second.SetActive(false);   // restarts it
    if (id == ExhibitionActor::PlayFx) group->second.SetActive(true);
}

// Also ends groups with alwaysExist, since the hero itself is being hidden. The sound event is
// posted even if no group was active.
void ExhibitionFXController::Stop() {
    for (auto& [key, group] : groups_)
        if (group.active) group.SetActive(false);
    WwiseHelper::PostUISoundEvent("stop_lobby_select_3D");
}

void ExhibitionFXController::Dispose() {
    // The map is emptied before the effects are given back, so no group refers to an effect that
    // has been recycled.
    for (auto& [key, group] : std::exchange(groups_, {}))
        for (const Ref<SceneObject>& effect : group.effects) ResourcesMgr::Instance().RecycleRes(effect);
}
