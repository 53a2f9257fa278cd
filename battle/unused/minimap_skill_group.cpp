/*
 * Gives access to the minimap's images and finds a role's icon by searching the list from the
 * start.
 */
#include "battle/unused/minimap_skill_group.h"
#include <algorithm>

FIELDS(MinimapSkillGroup::SkillSprite, FIELD(RoleID), FIELD(UltFxActor))
FIELDS(MinimapSkillGroup, FIELD(UltSketchBottom), FIELD(UltSketchBody), FIELD(UltSketchRange),
       FIELD(UltSketchCircle), FIELD(ListSprite))

Ref<Sprite> MinimapSkillGroup::GetSprite(int roleID) const {
    const auto found = std::ranges::find(ListSprite, roleID, &SkillSprite::RoleID);
    // If a RoleID occurs twice, the first entry wins.
    return found == ListSprite.end() ? nullptr : found->UltFxActor;
}
