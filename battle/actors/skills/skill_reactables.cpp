/*
 * Finds the behavior tree for a skill or state, first in the table of the role's skin and then
 * among the common defaults. Tables arrive through Load, or are read from a file when
 * GetSkillSkinReactable misses one, and both ways end in AddSkillSkinReactable. OnLoad has to run
 * first, because a skin that isn't in idManifest_ counts as having no table. The common indexes
 * hold pointers into commonTables_, so those tables must stay in place until OnUnload.
 */
#include "battle/actors/skills/skill_reactables.h"
#include "core/assets/id_manifest.h"
#include "native/battle/skin_ids.h"

FIELDS(SkillReactable, FIELD_AS("listID", ListID),
       FIELD_AS("externalBehaviorTreePath", ExternalBehaviorTreePath))
FIELDS(SkillLevelReactable, FIELD_AS("skillID", SkillID), FIELD_AS("listReactable", ListReactable))
FIELDS(SkillSkinReactable::ReactableData, FIELD(relativeSkinID), FIELD(listSkillActionReactable),
       FIELD(listSkillReactable))
FIELDS(SkillSkinReactable, FIELD_AS("actorID", ActorID), FIELD(reactableData))
FIELDS(SkillSkinReactableObject, FIELD(staticData))

const SkillReactable* SkillLevelReactable::GetSkillReactable(int id) const {
    for (const SkillReactable& one : ListReactable)
        if (one.HasID(id)) return &one;
    return nullptr;
}

// Matches the ids inside the level's reactables, not the level's own SkillID.
const SkillLevelReactable* SkillSkinReactable::GetSkillActionLevelReactable(int id) const {
    for (const SkillLevelReactable& level : ListSkillActionReactable())
        if (level.HasReactableID(id)) return &level;
    return nullptr;
}

const SkillSkinReactable* SkillSkinReactableMgr::GetSkillSkinReactable(int roleID, int skinID) {
    const int key = DefaultSkin(roleID) + skinID;
    if (std::find(idManifest_.begin(), idManifest_.end(), key) == idManifest_.end()) return nullptr;
    if (const auto known = skins_.find(key); known != skins_.end()) return &known->second;
    const std::string path = Format("{0}actor{1}_skin{2}.asset", basePath, roleID, skinID);
    auto file = ResourcesMgr::Instance().GetRes<SkillSkinReactableObject>(path);
    if (!file) return nullptr;
    AddSkillSkinReactable(roleID, skinID, std::move(file->staticData));
    GameLogging::Error(
        "Skill effects of role {0}, skin {1} weren't preloaded; loading them blocks the battle: {2}", roleID,
        skinID, path);
    // Searched again, because a file whose ActorID is commonRoleID goes to the common tables and
    // leaves no entry under this key.
    const auto added = skins_.find(key);
    return added == skins_.end() ? nullptr : &added->second;
}

const SkillReactable* SkillSkinReactableMgr::GetActorSkillActionReactable(int roleID, int skillID,
                                                                          int skinID) {
    const SkillSkinReactable* const skin = GetSkillSkinReactable(roleID, skinID);
    const SkillLevelReactable* const level = skin ? skin->GetSkillActionLevelReactable(skillID) : nullptr;
    return level ? level->GetSkillReactable(skillID) : nullptr;
}

const SkillReactable* SkillSkinReactableMgr::GetSkillReactable(int roleID, int skillID, int skinID) {
    const SkillReactable* const reactable = GetActorSkillActionReactable(roleID, skillID, skinID);
    // The fallback works per id: a skin whose table lacks this skill can still get the default.
    return reactable ? reactable : GetCommonSkillReactable(skillID);
}

void SkillSkinReactableMgr::Load(SkillSkinReactableObject asset) {
    SkillSkinReactable& table = asset.staticData;
    // The move leaves the two ints readable, so it doesn't matter in which order the arguments are
    // evaluated.
    AddSkillSkinReactable(table.ActorID, table.reactableData.relativeSkinID, std::move(table));
}

void SkillSkinReactableMgr::AddSkillSkinReactable(int roleID, int skinID, SkillSkinReactable table) {
    if (table.ActorID != commonRoleID) {
        // The first table for a key stays and a later one is dropped, so pointers already handed
        // out keep their target.
        skins_.try_emplace(DefaultSkin(roleID) + skinID, std::move(table));
        return;
    }
    // Allocated on its own, as the indexes point into the table and commonTables_ may move its
    // elements when it grows.
    const auto& kept = *commonTables_.emplace_back(std::make_unique<SkillSkinReactable>(std::move(table)));
    // Skills go first: an id that occurs in both lists keeps the skill's entry in
    // commonReactables_, as try_emplace doesn't overwrite.
    AddCommon(kept.ListSkillReactable(), commonSkills_);
    AddCommon(kept.ListSkillActionReactable(), commonActions_);
}

void SkillSkinReactableMgr::AddCommon(const std::vector<SkillLevelReactable>& list,
                                      ById<SkillLevelReactable>& levels) {
    for (const SkillLevelReactable& level : list) {
        levels.try_emplace(level.SkillID, &level);
        for (const SkillReactable& one : level.ListReactable)
            for (const int id : one.ListID) commonReactables_.try_emplace(id, &one);
    }
}

void SkillSkinReactableMgr::OnLoad() {
    idManifest_ = IdManifestHelper::LoadIds(std::string(basePath) + "ReactableIdManifest.asset");
    if (std::ranges::find(idManifest_, DefaultSkin(commonRoleID)) == idManifest_.end()) return;
    const std::string common = Format("{0}actor{1}_skin0.asset", basePath, commonRoleID);
    if (auto file = ResourcesMgr::Instance().GetRes<SkillSkinReactableObject>(common)) Load(std::move(*file));
}

void SkillSkinReactableMgr::OnUnload() {
    // The indexes go before the tables they point into.
    commonReactables_.clear();
    commonSkills_.clear();
    commonActions_.clear();
    commonTables_.clear();
    skins_.clear();
    idManifest_.clear();
}
