/*
 * Moves the sprites of a tree of controls into a shared atlas. ParseLink walks the tree and
 * registers the sprites; ApplyLink later walks it again and swaps those that Link finds under
 * their key for the packed ones, leaving the others as they are.
 */
#include "core/unused/sprite_links.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/touch/ui_press_component.h"
#include "engine/scene_object.h"

using namespace GameUI;

namespace {
UIPressComponent* SwappingButton(const SceneObject& object) {
    auto* const button = object.Get<UIPressComponent>();
    // Buttons with another transition count as none, so their state sprites aren't added to the
    // atlas.
    return button && button->transition() == Transition::SpriteSwap ? button : nullptr;
}
}   // namespace

void SpLinkHelper::ParseLink(const SceneObject& panel, ISpriteAtlas& atlas) {
    // The return comes before the object's own controls and the loop over its children, so the
    // whole branch is left out.
    if (panel.Name().find("IgnoreBatch") != std::string::npos) return;
    const auto add = [&](const Ref<Sprite>& sprite) {
        if (sprite) atlas.AddPackedSprite(sprite);
    };
    if (const auto* const image = panel.Get<UIImage>()) add(image->sprite());
    if (const auto* const button = SwappingButton(panel)) {
        const TransitionSprites& sprites = button->spriteState();
        for (const Ref<Sprite>& sprite : {sprites.pressed, sprites.highlighted, sprites.disabled})
            add(sprite);
    }
    for (std::size_t i = 0; i < panel.ChildCount(); ++i) ParseLink(panel.Child(i), atlas);
}

void SpLinkHelper::ApplyLink(SceneObject& panel, const ISpriteAtlas& atlas) {
    if (auto* const image = panel.Get<UIImage>())
        if (Ref<Sprite> sprite = image->sprite(); Link(atlas, sprite)) image->SetSprite(sprite);
    if (auto* const button = SwappingButton(panel)) {
        TransitionSprites sprites = button->spriteState();
        // Pointers let Link replace the members of sprites; a braced list of Refs would hold
        // constant copies.
        for (Ref<Sprite>* sprite : {&sprites.pressed, &sprites.highlighted, &sprites.disabled})
            Link(atlas, *sprite);
        button->SetSpriteState(sprites);
    }
    for (std::size_t i = 0; i < panel.ChildCount(); ++i) ApplyLink(panel.Child(i), atlas);
}

void SpLinkHelper::ParseLink(const std::vector<std::string>& icons, ISpriteAtlas& atlas) {
    for (const std::string& path : icons)
        if (!path.empty()) atlas.AddPackedSprite(path);
}

bool SpLinkHelper::Link(const ISpriteAtlas& atlas, Ref<Sprite>& sprite) {
    // KeyOf needs a sprite, so an empty reference counts as not packed and stays empty.
    const Ref<Sprite> packed = sprite ? atlas.GetSprite(SpriteAtlasPacker::KeyOf(*sprite)) : nullptr;
    if (packed) sprite = packed;
    return bool(packed);
}
