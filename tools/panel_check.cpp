/*
 * Finds controls that are hard to touch and texts that are tiny, cut off or covered on an open
 * screen. CheckFingers sends touches through the real hit test, while CheckTexts compares the room
 * of each text with its need and its place with those of earlier texts. Both add to one list, from
 * which the known exceptions are taken at the end. Measurements come from the live camera and hit
 * test, so the screen has to be shown and laid out first.
 */
#include "tools/panel_check.h"
#include "base/string_helper.h"
#include "core/ui/graphics/ui_rect_mask_2d.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/touch/finger_hit.h"
#include "core/ui/touch/ui_interactable_component.h"
#include "core/ui/ui_root.h"

using namespace GameUI;

namespace {
// In units of the layouts: 720 are the height of a phone, about 65 mm. A finger needs 5 mm.
constexpr int finger = 54, step = 3, smallestLetters = 18;

// The path from below the screen down to the object: a Button in a Line of the screen gives
// Line/Button. The exceptions are matched against such paths.
std::string PathOf(const SceneObject& object, const SceneObject& screen) {
    const SceneObject* const parent = object.Parent();
    return &object == &screen || !parent || parent == &screen ? object.Name()
                                                              : PathOf(*parent, screen) + "/" + object.Name();
}

// Two opposite corners are enough for a rectangle that isn't turned.
Rect OnScreen(const RectObject& rect) {
    const auto corners = rect.WorldCorners();
    const Vector2 from = UIRoot::Instance().Camera()->WorldToScreen(corners[0]).XY();
    const Vector2 to = UIRoot::Instance().Camera()->WorldToScreen(corners[2]).XY();
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

// Without an overlap the width or height isn't positive: spans of 0 to 10 and 15 to 25 give a
// width of -5. Callers have to check for that.
Rect Common(const Rect& one, const Rect& other) {
    const float x = std::max(one.x, other.x), y = std::max(one.y, other.y);
    return {x, y, std::min(one.x + one.w, other.x + other.w) - x,
            std::min(one.y + one.h, other.y + other.h) - y};
}

// The part of it that is visible in its list.
Rect Seen(Rect place, const SceneObject& object) {
    // Lists can lie in lists, so each mask on the way up cuts off more. A place that is scrolled
    // out of view ends up with no positive size and then overlaps nothing.
    for (const SceneObject* o = object.Parent(); o; o = o->Parent())
        if (const auto* const mask = o->Get<UIRectMask2D>())
            place = Common(place, OnScreen(mask->OwnerRect()));
    return place;
}

// The middles must be closer than half the larger size in both directions. Widths of 100 and 40
// are in the same place up to a distance of 50.
bool SamePlace(const Rect& one, const Rect& other) {
    return std::abs(one.x + one.w / 2 - other.x - other.w / 2) < std::max(one.w, other.w) / 2 &&
           std::abs(one.y + one.h / 2 - other.y - other.h / 2) < std::max(one.h, other.h) / 2;
}

// Controls in the same place take turns, and so do their parts; only the samples show them all at once.
bool AreAlternatives(const SceneObject& one, const SceneObject& other) {
    // The part of their common parent that contains `object`.
    const auto part = [](const SceneObject& object, const SceneObject& sibling) {
        // Climbs until the next parent also holds the sibling. For a text in one frame and a text
        // in the frame beside it, the two frames are compared, not the texts.
        const SceneObject* o = &object;
        while (o->Parent() && !sibling.IsBelow(*o->Parent())) o = o->Parent();
        return dynamic_cast<const RectObject*>(o);
    };
    // Parts without a rectangle are null and don't count as alternatives.
    const RectObject *const a = part(one, other), *const b = part(other, one);
    return a && b && SamePlace(OnScreen(*a), OnScreen(*b));
}

std::string Size(float width, float height) { return Format("{0}x{1}", int(width), int(height)); }

// A hot area may reach beyond its control, end where another one begins, or have its own hit test. So it is
// measured by touching it.
int Reach(const UIHotArea& area, const Vector2& middle, const Vector2& direction) {
    // Touches every 3 units away from the middle and returns the last distance that still hit this
    // area, at most 54. An area that ends at 20 is hit at 18 and missed at 21, so its reach is 18.
    int reach = 0;
    while (reach < finger && HitByFinger(middle + direction * float(reach + step)).get() == &area)
        reach += step;
    return reach;
}

void CheckFingers(SceneObject& screen, std::vector<ScreenFault>& faults) {
    for (const UIInteractableComponent* control : screen.GetAllBelow<UIInteractableComponent>()) {
        // What is hidden, disabled or has no hot area can't be touched anyway.
        if (!control->Visiable() || !control->Interactable() || !control->HotArea()) continue;
        UIHotArea& area = *control->HotArea();
        const Rect rect = OnScreen(control->rectTransform());
        const Vector2 middle{rect.x + rect.w / 2, rect.y + rect.h / 2};
        if (!area.Raycast(middle, UIRoot::Instance().Camera())) continue;   // scrolled away
        // A row with a button in its middle, or a control that takes turns with others.
        if (HitByFinger(middle).get() != &area) continue;
        // A control that is itself large enough needs no touching.
        if (std::min(rect.w, rect.h) >= finger) continue;
        const int width = Reach(area, middle, {-1, 0}) + Reach(area, middle, {1, 0});
        const int height = Reach(area, middle, {0, -1}) + Reach(area, middle, {0, 1});
        // Each of the two directions can lose almost a step to rounding, so 48 is enough: an area
        // reaching just under 27 both ways is measured as 24 + 24.
        if (std::min(width, height) < finger - 2 * step)
            faults.push_back(
                {PathOf(control->Owner(), screen), "small for a finger", Size(float(width), float(height))});
    }
}

// A text that was already checked. The place is where its letters can be seen, not its whole
// rectangle.
struct Written {
    Rect place;
    const SceneObject* text;
    std::string path;
};

void CheckTexts(SceneObject& screen, std::vector<ScreenFault>& faults) {
    std::vector<Written> texts;
    for (UIText* text : screen.GetAllBelow<UIText>()) {
        if (!text->Visiable() || text->text().empty()) continue;
        const Rect rect = OnScreen(text->rectTransform());
        const Vector2 room = text->rectTransform().Size();
        if (room.x <= 0 || room.y <= 0) continue;
        const std::string path = PathOf(text->Owner(), screen);
        // Size on the screen divided by size in the layout, which includes the scale of all
        // parents. A room of 200 shown 150 wide gives 0.75, so letters of 20 appear as 15 and are
        // reported as tiny.
        const float scale = rect.w / room.x;
        if (scale < 0.1f) continue;   // collapsed
        const float letters = std::round(float(text->fontSize()) * scale);
        // How far the text may shrink to fit: from 24 down to 18 gives 0.75. Other texts keep
        // their size.
        const float minScale = text->resizeTextForBestFit()
                                   ? float(text->resizeTextMinSize()) / float(std::max(text->fontSize(), 1))
                                   : 1;
        const Vector2 neededSize{text->preferredWidth(), text->preferredHeight()};
        if (letters < smallestLetters) faults.push_back({path, "tiny letters", std::to_string(int(letters))});
        // Smaller letters save room in both directions.
        const bool isOneLine = room.y < 2.3f * float(text->fontSize()) * minScale;
        // One line is cut if it has to wrap, several lines if they are truncated. Smaller letters
        // make lines lower and also fit more into each, so the height counts twice: 100 at a scale
        // of 0.8 becomes 64. The 2 and 4 allow for rounding.
        const bool isCut = isOneLine ? text->horizontalOverflow() == HorizontalWrapMode::Wrap &&
                                           neededSize.x * minScale > room.x + 2
                                     : text->verticalOverflow() == VerticalWrapMode::Truncate &&
                                           neededSize.y * minScale * minScale > room.y + 4;
        if (isCut)
            faults.push_back({path, "cut",
                              Format("{0} in {1}: {2}", Size(neededSize.x, neededSize.y),
                                     Size(room.x, room.y), text->text())});
        // The letters may fill just a part of the rectangle, so their own area is placed by the
        // alignment. Otherwise a short text in a wide rectangle would seem to cover its neighbors.
        const Vector2 size{std::min(neededSize.x * scale, rect.w), std::min(neededSize.y * scale, rect.h)};
        const Vector2 pivot = UIText::GetTextAnchorPivot(text->alignment());
        const Rect place =
            Seen({rect.x + (rect.w - size.x) * pivot.x, rect.y + (rect.h - size.y) * pivot.y, size.x, size.y},
                 text->Owner());
        // Compares with earlier texts and adds this one afterwards, so each pair is checked once
        // and no text against itself. Overlaps of up to 4 in width or 6 in height are tolerated.
        for (const Written& other : texts) {
            const Rect overlap = Common(place, other.place);
            if (overlap.w > 4 && overlap.h > 6 && !AreAlternatives(text->Owner(), *other.text))
                faults.push_back({path, "lies over", other.path});
        }
        texts.push_back({place, &text->Owner(), path});
    }
}

// Accepted exceptions, by screen and a part of the control's path.
constexpr struct {
    // Both are matched loosely: the screen as the start of a name, the control as any part of a
    // path.
    std::string_view screen, control, reason;
} exceptions[] = {
    {"BattleMinimapControlPanel", "", "lies over the battle, which has to be seen"},
    {"BattleTeamPanel", "", "lies over the battle"},
    {"QJVoipPanel_Battle", "", "lies over the battle"},
    {"HeroBuffPanel", "", "lies over the battle; one description is open at a time"},
    {"BattleTalkPanel", "Line/Button", "lies over the battle; the whole line can be touched"},
    {"LobbyLegionMemberPanel", "Check", "the heading around it does the same"},
    {"LobbyBeRefloatPanel", "UINamePlateInvite", "the player's card in small; it opens when touched"},
    {"LobbyHeroInfoPanel", "PriceFrame", "prices and buttons take turns"},
    {"LobbyShopPanelHero", "PriceComponent", "prices take turns"},
    {"LobbyRune", "AuxilityView", "its views take turns"},
    {"Lobby", "UIPhotoArea_1x3", "the wall of photos is shown at three quarters of its size"},
    {"LobbyCustomRoomPanel", "Tip", "the menu of one seat is open at a time"},
    {"LobbyNameplatePointRewardPanel", "TxtAttr", "a touch tells it in full"},
    {"BattleTalkTipPanel", "", "grows with what is said"},
    {"BattleEndPanelNew", "PersonalView", "folds out"},
};

// For texts that lie over each other the measure holds the other path. It is searched too, so that
// an exception applies whichever of the two was checked first. The row for Lobby covers all
// screens whose names begin that way.
bool IsKnown(const ScreenFault& fault, const SceneObject& screen) {
    return std::ranges::any_of(exceptions, [&](const auto& row) {
        return screen.Name().starts_with(row.screen) &&
               (fault.control.find(row.control) != fault.control.npos ||
                fault.measure.find(row.control) != fault.measure.npos);
    });
}
}   // namespace

std::vector<ScreenFault> ScreenFaults(SceneObject& screen) {
    std::vector<ScreenFault> faults;
    CheckFingers(screen, faults);
    CheckTexts(screen, faults);
    std::erase_if(faults, [&](const ScreenFault& fault) { return IsKnown(fault, screen); });
    return faults;
}
