/*
 * Fills the empty controls of a screen in a fixed order, because each step depends on the one
 * before. Empty lists get rows first, then a few frames run so that the rows can be measured, and
 * lists that don't scroll are cut to the rows that fit. Only then are texts and pictures
 * collected, so those inside the rows are included. What a control gets follows from its name, its
 * size and how many controls of that name came before.
 */
#include "tools/panel_samples.h"
#include "core/panels/draft/control_names.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/graphics/ui_rect_mask_2d.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"
#include "engine/text/localization.h"

using namespace GameUI;
using Draft::Role;

namespace {
// Heroes have texts of every length, in all languages.
std::string TextFor(Role role, int index) {
    const int hero = 1001 + index % 6;
    switch (role) {
    case Role::Title: return LocalText(Format("Hero_{0}", hero));
    // The product is taken before the remainder, so amounts stay within 3 to 92: index 2 gives 17,
    // index 13 gives 3 + 91 % 90 = 4.
    case Role::Amount: return std::to_string(3 + index * 7 % 90);
    case Role::Story: return LocalText(Format("HeroStory_{0}", hero));
    default: return LocalText(Format("HeroSkill_{0}", hero));
    }
}

// The available room is more important than the name.
Role RoleOf(UIText& text) {
    const Vector2 room = text.rectTransform().Size();
    const auto letters = float(text.fontSize());
    const Role role = Draft::RoleOf("UIText", text.Owner().Name());
    // At font size 20, a text narrower than 120 gets a number, whatever its name says.
    if (room.x < 6 * letters ||
        Draft::HasAnyWord(Draft::Words(text.Owner().Name()), {"day", "time", "date", "odds", "number"}))
        return Role::Amount;
    // A story needs the height of two lines; at font size 20, one lower than 40 gets a title
    // instead.
    return role == Role::Story && room.y < 2 * letters ? Role::Title : role;
}

std::string PictureFor(const std::vector<std::string>& name, bool isLarge, int index) {
    static constexpr const char* items[] = {"chest", "gift", "gold_bag", "hero_card", "old_key", "rune_chip"};
    const int number = index % 6;
    // The first match wins, so a name with both "head" and "hero" gets a head. Index 7 gives
    // number 1, thus "heads/2" or "items/gift".
    const std::string picture =
        isLarge                                               ? Format("heroes/{0}01_card", 1001 + number)
        : Draft::HasAnyWord(name, {"head", "player", "user"}) ? Format("heads/{0}", number + 1)
        : Draft::HasAnyWord(name, {"hero", "skin"})           ? Format("heroes/{0}01_head", 1001 + number)
                                                              : Format("items/{0}", items[number]);
    return "Assets/EditorResources/ui/" + picture + ".png";
}

bool Scrolls(const UIList& list) {
    // The search starts at the parent, so a mask on the list's own object doesn't count.
    for (const SceneObject* o = list.Owner().Parent(); o; o = o->Parent())
        if (o->Get<UIRectMask2D>()) return true;
    return false;
}
}   // namespace

void FillWithSamples(SceneObject& screen) {
    for (UIList* list : screen.GetAllBelow<UIList>())
        if (list->Count() == 0) {
            list->CreateBusinessHandler = nullptr;   // its rows would request data that doesn't exist
            list->SetCount(8);
        }
    const auto frames = [] {
        for (int i = 0; i < 3; ++i) Engine::Get().Frame(0.02f);
    };
    frames();
    // Lists that don't scroll get as many rows as fit.
    for (UIList* list : screen.GetAllBelow<UIList>()) {
        const Camera* const camera = UIRoot::Instance().Camera();
        // Counts the rows whose middle lies within the list. If that holds for 5 of 8 rows, 5
        // remain; with none, the list is left as it is.
        int places = 0;
        for (int i = 0; i < list->Count(); ++i)
            if (UIListItem* const row = list->GetListItemAtIndex(i)) {
                const auto corners = row->rectTransform().WorldCorners();
                const Vector2 middle = camera->WorldToScreen((corners[0] + corners[2]) / 2).XY();
                places += ScreenPointInRect(list->rectTransform(), middle, camera);
            }
        if (places > 0 && places < list->Count() && !Scrolls(*list)) list->SetCount(places);
    }
    frames();

    // All three loops share these counts, so an image continues the numbering of texts with its
    // name.
    std::map<std::string, int> counts;   // controls with the same name get different samples
    for (UIText* text : screen.GetAllBelow<UIText>())
        if (const std::string& name = text->Owner().Name();
            text->text().empty() && name != "Label" && name != "Hint")
            text->SetText(TextFor(RoleOf(*text), counts[name]++));
    for (UIImage* image : screen.GetAllBelow<UIImage>())
        if (const std::string& name = image->Owner().Name();
            !image->sprite() && Draft::RoleOf("UIImage", name) == Role::Picture)
            image->SetSprite(PictureFor(Draft::Words(name), false, counts[name]++));
    for (UIRawImage* image : screen.GetAllBelow<UIRawImage>())
        if (const std::string& name = image->Owner().Name(); !image->texture())
            image->SetTexture(PictureFor({}, true, counts[name]++));
}
