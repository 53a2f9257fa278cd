/*
 * Passes the icon paths of a hero's skills and of the actors' skins to SpLinkHelper, together with
 * the atlas to use.
 */
#include "battle/unused/actor_icons.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/hero_skill_model.h"
#include "core/unused/sprite_links.h"

void ActorIcons::ParseLinkPlayerSkill(const DynamicCharacter& hero, ISpriteAtlas& atlas) {
    for (const Ref<HeroSkillModel>& skill : hero.LstSkill)
        SpLinkHelper::ParseLink({skill->Model().IconPath}, atlas);
}

void ActorIcons::ParseLinkAllActorHead(const DynamicCharacterDirector& actors, ISpriteAtlas& atlas) {
    actors.ForEach([&](const DynamicCharacter& actor) {
        // Actors without a skin or without an icon path are skipped; the square icon's path isn't
        // checked.
        if (actor.CurSkin && !actor.CurSkin->IconPath().empty())
            SpLinkHelper::ParseLink({actor.CurSkin->IconPath(), actor.CurSkin->SquareIconPath()}, atlas);
    });
}
