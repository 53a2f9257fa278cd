/*
 * Turns the rows of lists, numbered slots and single buttons into nested lines of layout text.
 * AddLists divides its area into a grid and pairs each list with its view; AddList then creates
 * one row object, sorts the controls it declares by role and draws them as a card, a tile or a
 * line. All of them write through one Writer, whose depth follows the objects that In returns, so
 * the scope of such an object decides what is nested in what. Controls left over are added last,
 * because the Writer recognizes from its own text what it has already placed.
 */
#include "core/panels/draft/draft_writer.h"

namespace Draft {
namespace {
// Adds the frames and marks of a picture that fills the open line.
void AddFrames(Writer& to, const Roles& parts) {
    // A frame that marks a selection starts inactive and in the accent color; the others show from
    // the start.
    for (const CtlBase* frame : parts[Role::Frame])
        to.Add(*frame, HasAnyWord(*frame, {"select", "selected"})
                           ? "anchor=fill sprite=ui/frame type=Sliced color=$accent active=false"
                           : "anchor=fill sprite=ui/frame type=Sliced color=$common");
}

// Lines the marks up from the upper left corner, all of them inactive at first. Red points do not
// advance `index`, so they leave no hole in the row: of a red mark followed by two others, those
// two are at 8 and 48.
void AddMarks(Writer& to, const Controls& marks) {
    int index = 0;
    for (const CtlBase* mark : marks) {
        if (HasAnyWord(*mark, {"red"})) {
            to.Add("RedPoint", mark->Name(), "active=false");
            continue;
        }
        const char* const sprite = HasAnyWord(*mark, {"lock"})             ? "room/lock"
                                   : HasAnyWord(*mark, {"limit", "taste"}) ? "waiting"
                                                                           : "lobby/star";
        to.Add(*mark, Format("anchor=topleft at={0},-8 size=36,36 sprite=ui/{1} color=$accent active=false",
                             8 + 40 * index++, sprite));
    }
}

// A picture with its name above its lower edge, and the price below it.
void AddCard(Writer& to, const Roles& parts, const CtlBase& photo, const Vector2& size) {
    // Height kept free below the picture. The button added further down is 74 high and starts 10
    // above the edge, so it ends at 84, just under the picture at 88.
    const float foot = parts.Has(Role::Button) ? 88 : 8;
    to.Add(photo, Format("anchor=fill margin=4,{0},4,4", int(foot)));
    to.Add("Shade", "Shade", Format("at=0,{0} size=-8,150", int(foot)));
    AddFrames(to, parts);
    // Counted from the top of the card. `add` moves it up before it places a text, so the texts
    // are stacked from the bottom: a card 440 high with a button starts at 340, and its first note
    // is placed at 312.
    float y = size.y - foot - 12;
    const auto add = [&](const Controls& texts, float height, int font, const char* color) {
        for (const CtlBase* text : texts) {
            y -= height;
            to.Add(*text, At({12, y, size.x - 24, height}) + Centered(font) + color);
        }
    };
    // Copies, because the loop below moves texts from one to the other.
    Controls notes = parts[Role::Note], names = parts[Role::Title], others = parts[Role::Story];
    // Only one name and two notes stay at the lower edge. Surplus texts are taken from the end, so
    // the first ones keep their places: of four notes the first two stay, and the fourth gets into
    // `others` before the third.
    for (Controls* texts : {&names, &notes})
        while (texts->size() > (texts == &names ? 1u : 2u)) {
            others.push_back(texts->back());
            texts->pop_back();
        }
    // The notes go first since the stack grows upward; this is what puts the name above them.
    add(notes, 28, 20, " color=$quiet text=\"\"");
    add(names, 36, 26, " text=\"\"");
    for (std::size_t i = 0; i < others.size(); ++i)   // at the top; visible once they are set
        to.Add(*others[i], Format("anchor=topright at=-12,{0} size=130,24 alignment=MiddleRight text=\"\"",
                                  -8 - 26 * int(i)) +
                               Fitting(18));
    const Controls &buttons = parts[Role::Button], &amounts = parts[Role::Amount], &coins = parts[Role::Coin];
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        if (i > 0) {   // covers the whole card
            // Has a transparent back and no label, so the picture stays visible. The lower margin
            // of 88 keeps it off the first button.
            to.Add(*buttons[i], "anchor=fill margin=4,88,4,4 Back.color=#ffffff00 Label.text=\"\"");
            continue;
        }
        // Names `Back` as its target graphic, so the next line has to add a part with just that
        // name.
        const auto button = to.In(*buttons[i], "anchor=bottombar at=0,10 size=-20,74 targetGraphic=Back");
        to.Add("Face", "Back", "color=$gold");
        for (std::size_t c = 0; c < coins.size(); ++c)
            to.Add(*coins[c],
                   Format("anchor=left at={0},0 size=36,36 sprite=ui/bar/emoney", 24 + 40 * int(c)));
        // The amounts share the button's width, and the first has the larger font: two of them get
        // the anchors 0 to 0.5 and 0.5 to 1, with the sizes 28 and 20.
        for (std::size_t a = 0; a < amounts.size(); ++a)
            to.Add(*amounts[a], Share(a, amounts.size()) + Centered(a ? 20 : 28) + " text=\"\"");
        if (amounts.empty()) to.Add("Caption", "Label", Label(buttons[i]->Name()));
    }
    // Without a button to hold them, the coins and amounts are placed on the lower edge of the
    // card itself.
    if (buttons.empty()) {
        for (const CtlBase* coin : coins) to.Add(*coin, "anchor=bottomleft at=12,12 size=36,36");
        for (const CtlBase* amount : amounts)
            to.Add(*amount, "anchor=bottombar at=0,12 size=-24,36 alignment=MiddleRight fontSize=24 "
                            "color=$accent text=\"\"");
    }
    AddMarks(to, parts[Role::Mark]);
}

// A picture in its frame, with the count in a corner.
void AddTile(Writer& to, const Roles& parts, const CtlBase& picture) {
    // A text takes the 30 above the lowest 4, so with one the picture ends higher, at 36, and a
    // count moves up from 4 to 34.
    const bool hasText = parts.HasAny({Role::Title, Role::Note});
    to.Add(picture,
           hasText ? "anchor=fill margin=18,36,18,8 preserveAspect" : "anchor=fill margin=12 preserveAspect");
    AddFrames(to, parts);
    for (const CtlBase* coin : parts[Role::Coin]) to.Add(*coin, "anchor=bottomleft at=8,8 size=28,28");
    // A level goes to the upper right corner, so that it does not collide with a count at the
    // lower right.
    for (const CtlBase* amount : parts[Role::Amount])
        to.Add(
            *amount,
            HasAnyWord(*amount, {"lv", "level"})
                ? "anchor=topright at=-10,-4 size=60,32 fontSize=22 alignment=MiddleRight color=$accent "
                  "text=\"\""
                : Format(
                      "anchor=bottomright at=-10,{0} size=110,32 fontSize=24 alignment=MiddleRight text=\"\"",
                      hasText ? 34 : 4));
    for (const Role role : {Role::Title, Role::Note, Role::Story})
        for (const CtlBase* text : parts[role])
            to.Add(*text, "anchor=bottombar at=0,4 size=-12,30 text=\"\"" + Centered(20));
    AddMarks(to, parts[Role::Mark]);
}

// The name above its notes, in what is left of a line between `left` and `right`.
void AddNames(Writer& to, const Roles& parts, int left, int right, float height) {
    // Stories are treated as further notes: a line has only two bands, one for the titles and one
    // for the rest.
    Controls notes = parts[Role::Note];
    notes.insert(notes.end(), parts[Role::Story].begin(), parts[Role::Story].end());
    Controls titles = parts[Role::Title];
    // The first note steps in for a missing title. After this, `titles` is empty only if `notes`
    // is empty too.
    if (titles.empty() && !notes.empty()) {
        titles.push_back(notes[0]);
        notes.erase(notes.begin());
    }
    const auto half = [&](const char* margin) {
        return Format(margin, left, int(height) / 2, right, int(height) / 2);
    };
    // Places the texts of one band side by side. An empty `color` also means that these are the
    // titles, which decides the name of the group.
    const auto line = [&](const Controls& texts, const std::string& margin, int font, const char* color) {
        if (texts.empty()) return;
        const auto between = to.In("Object", color[0] ? "Notes" : "Names", "anchor=fill " + margin);
        for (std::size_t i = 0; i < texts.size(); ++i)
            to.Add(*texts[i], Share(i, texts.size()) + Fitting(font) + color + " text=\"\"");
    };
    const std::string fullMargin = Format("margin={0},6,{1},6", left, right);
    line(titles, notes.empty() ? fullMargin : half("margin={0},{1},{2},8"), 28, "");
    line(notes, titles.empty() ? fullMargin : half("margin={0},8,{2},{3}"), 22, " color=$quiet");
}

// From left to right: the picture, the names, amounts, buttons.
void AddLine(Writer& to, const Roles& parts, const CtlBase* picture, float width, float height) {
    AddFrames(to, parts);
    int left = 16, right = 12;
    const int side = int(height) - 16;
    if (picture) {
        to.Add(*picture, Format("anchor=left at=8,0 size={0},{0}", side) +
                             (Element(*picture) == "UIImage" ? " preserveAspect" : ""));
        left += side + 4;
    }
    // AddList passes the first photo as `picture`, or the first entry of this list if there is no
    // photo. Only in the second case has that entry been placed already, and the loop starts at 1.
    for (std::size_t i = picture && parts[Role::Photo].empty() ? 1 : 0; i < parts[Role::Picture].size();
         ++i) {
        to.Add(*parts[Role::Picture][i], Format("anchor=left at={0},0 size=56,56 preserveAspect", left));
        left += 64;
    }
    Controls buttons = parts[Role::Button];
    for (const Role role : {Role::Help, Role::Close})
        buttons.insert(buttons.end(), parts[role].begin(), parts[role].end());
    // Half of the width is divided among the buttons and one more share, within 84 and 150: two
    // buttons in a line of 600 get 300 / 3 = 100 each. The extra share also keeps the divisor
    // above zero when there are no buttons.
    const int buttonWidth = std::clamp(int(width / 2) / int(buttons.size() + 1), 84, 150);
    // Places go from the right edge inward, so walking backward keeps the buttons in order from
    // left to right, with the close button outermost. The first one gets the main look.
    for (auto button = buttons.rbegin(); button != buttons.rend(); ++button) {
        const auto caption = parts.captions.find(*button);
        AddButton(to, **button, caption == parts.captions.end() ? nullptr : caption->second,
                  Format("anchor=right at={0},0 size={1},{2}", -right, buttonWidth, std::min(side, 76)),
                  *button == buttons.front() ? "$button" : "$quietbutton");
        right += buttonWidth + 8;
    }
    for (const CtlBase* field : parts[Role::Field]) {
        // Elements such as UICheckBox need only a square; others get room for their content.
        const int size = Element(*field).ends_with("Box") ? 56 : 180;
        to.Add(*field, Format("anchor=right at={0},0 size={1},56", -right, size));
        right += size + 8;
    }
    for (const CtlBase* amount : parts[Role::Amount]) {
        to.Add(
            *amount,
            Format("anchor=right at={0},0 size=96,40 alignment=MiddleRight color=$accent text=\"\"", -right) +
                Fitting(26));
        right += 104;
    }
    for (const CtlBase* coin : parts[Role::Coin]) {
        to.Add(*coin, Format("anchor=right at={0},0 size=32,32", -right));
        right += 40;
    }
    // The map is in ascending order and the places go leftward, so the slot with the lowest number
    // is the rightmost.
    for (const auto& [number, controls] : parts.slots) {
        AddSlot(to, number, controls, Format("anchor=right at={0},0 size={1},{1}", -right, side));
        right += side + 8;
    }
    AddNames(to, parts, left, right, height);
    AddMarks(to, parts[Role::Mark]);
}
}   // namespace

// Has to run after everything else is placed, as a control counts as placed once its name is in
// the text. Pictures start inactive, since they would otherwise cover the area that they fill.
void AddRest(Writer& to, const std::vector<CtlBase*>& controls) {
    for (const CtlBase* control : controls)
        if (!to.Has(*control))
            to.Add(*control, Element(*control) == "UIImage" ? "anchor=fill active=false" : "anchor=fill");
}

// A button whose text is a control of its own is built from a back and that caption, both nested
// in it. Otherwise one line is enough, which sets the label inside the button's element and names
// a color only if `look` is not `$button`.
void AddButton(Writer& to, const CtlBase& button, const CtlBase* caption, std::string_view place,
               std::string_view look) {
    const std::string label = Label(button.Name()),
                      color = look == "$button" ? "" : Format(" Back.color={0}", look);
    // Label returns a complete setting, so the prefix turns `key=Word.Buy` into
    // `Label.key=Word.Buy`.
    if (!caption) return to.Add(button, Format("{0}{1} Label.{2}", place, color, label));
    const auto inside = to.In(button, place);
    to.Add("Face", "Back", Format("color={0}", look));
    to.Add("Caption", caption->Name(), label);
}

// Sorts the controls of the slot by role as if they were a row of their own, and draws a tile if
// there is a picture. Controls that the tile leaves out, or all of them without a picture, fill
// the slot.
void AddSlot(Writer& to, int number, const Controls& controls, std::string_view place) {
    std::vector<CtlBase*> declared;
    // Roles takes pointers to non-const controls, while the slot has const ones. The cast only
    // bridges this; nothing in this method changes a control.
    for (const CtlBase* control : controls) declared.push_back(const_cast<CtlBase*>(control));
    const Roles parts(declared);
    const auto slot = to.In("Slot", Format("Slot{0}", number), place);
    const Controls& pictures = parts[parts.Has(Role::Photo) ? Role::Photo : Role::Picture];
    if (!pictures.empty()) AddTile(to, parts, *pictures[0]);
    for (const CtlBase* control : controls)
        if (!to.Has(*control))
            to.Add(*control, "anchor=fill margin=8" +
                                 (Element(*control) == "UIText" ? " text=\"\"" + Centered(24) : ""));
}

namespace {
// Says that there is nothing to show, in the center of the open line.
void AddEmpty(Writer& to, const CtlBase& control) {
    // A text gets the words for it, an image is replaced by an `Empty` element that keeps its
    // name, and anything else is just stretched. The name has to stay because the list refers to
    // it.
    if (Element(control) == "UIText" || Element(control) == "UIHyperText")
        to.Add(control, "anchor=fill margin=24 color=$quiet active=false key=Word.Nothing" + Centered(26));
    else if (Element(control) == "UIImage")
        to.Add("Empty", control.Name(), "active=false");
    else
        to.Add(control, "anchor=fill active=false");
}

// The objects from In are held until the method ends, so each one is nested in the one before: the
// list in its scroll view, and the row in the list.
void AddList(Writer& to, const CtlBase& list, const CtlBase* view, const CtlBase* empty,
             std::string_view place, float width) {
    // Created only to see which controls a row declares. The reference has to be held while
    // `controls` and `parts` are in use, since they contain plain pointers to these controls.
    const Ref<Object> row = list.NewRow();
    const auto* const logic = dynamic_cast<const GameUI::ControlOwner*>(row.get());
    // A row that is no ControlOwner, or is null, counts as one without controls and is drawn as a
    // line.
    const std::vector<CtlBase*> controls = logic ? logic->Declared() : std::vector<CtlBase*>();
    const Roles parts(controls);
    const Controls& pictures = parts[parts.Has(Role::Photo) ? Role::Photo : Role::Picture];
    const CtlBase* const picture = pictures.empty() ? nullptr : pictures[0];
    // A photo with a title or note makes a card. A tile is for a picture with at most one such
    // text and no button, field, story or slot; the rest are lines. So a picture with a title and
    // an amount is a tile, but with a button added it becomes a line.
    const bool isCard = parts.Has(Role::Photo) && parts.HasAny({Role::Title, Role::Note}),
               isTile = !isCard && picture && !parts.HasAny({Role::Button, Role::Field, Role::Story}) &&
                        parts[Role::Title].size() + parts[Role::Note].size() < 2 && parts.slots.empty(),
               hasTwoColumns = !isCard && !isTile && width > 1000 && controls.size() < 6;
    const Vector2 size = isCard   ? Vector2(236, parts.Has(Role::Button) ? 440 : 360)
                         : isTile ? Vector2(136, 136)
                                  : Vector2(hasTwoColumns ? width / 2 : width, 96);

    const std::string& name = list.Name();
    // `content` refers to the list by name before the list is written, so both lines have to use
    // the same `name`.
    const auto scroll = to.In(view ? Element(*view) : "UIScrollRect", view ? view->Name() : name + "View",
                              Format("{0} content={1}", place, name));
    to.Add("+", "UIRectMask2D");
    // The list's `empty` setting needs a name in any case, so without a declared control an
    // `Empty` element is added under a derived one: `No` and the list's name.
    const std::string emptyName = empty ? empty->Name() : "No" + name;
    if (empty)
        AddEmpty(to, *empty);
    else
        to.Add("Empty", emptyName, "active=false");
    const auto inside = to.In("UIList", name, "anchor=topbar size=0,100 empty=" + emptyName);
    // Lines fix the number of columns at one or two, while cards and tiles set no limit.
    to.Add("+", "UIGridLayout",
           Format("cellSize={0},{1} verticalFit=PreferredSize ", int(size.x), int(size.y)) +
               (isCard || isTile ? "spacing=12,12 horizontalCellFit=FitSpace"
                                 : Format("constraint=FixedColumnCount constraintCount={0} spacing=8,8 "
                                          "horizontalCellFit=FitSize",
                                          hasTwoColumns ? 2 : 1)));
    const auto item = to.In("UIListItem", "Row", Format("size={0},{1}", int(size.x), int(size.y)));
    to.Add("RowCard", "RowBack");
    // Cards and tiles both require a picture, so `picture` is not null in the first two branches.
    // AddLine accepts null.
    if (isCard)
        AddCard(to, parts, *picture, size);
    else if (isTile)
        AddTile(to, parts, *picture);
    else
        AddLine(to, parts, picture, size.x, size.y);
    // Still nested in the row, as `item` is open until the method ends.
    AddRest(to, controls);
}
}   // namespace

void AddLists(Writer& to, const Controls& all, const Controls& empty, float width) {
    Controls lists, views;
    // Whatever is not a UIList is taken for a view. Lists, views and empty signs are then matched
    // by position: the second list gets the second of each.
    for (const CtlBase* list : all) (Element(*list) == "UIList" ? lists : views).push_back(list);
    // One column for each full 400 of width, but no more than there are lists: three lists in 1000
    // get two columns and, rounded up, two rows. The inner `max` keeps the upper bound of `clamp`
    // from falling below the lower one when there are no lists.
    const int count = int(lists.size()), columns = std::clamp(int(width / 400), 1, std::max(count, 1)),
              rows = (count + columns - 1) / columns;
    for (int i = 0; i < count; ++i) {
        const int column = i % columns, row = i / columns;
        // Anchors count upward while rows count downward, hence the `1 -`. The third of three
        // lists in two columns gets 0,0,0.5,0.5 with a gap at its top; gaps are only put toward a
        // neighbor at the left or above.
        const std::string place =
            Format("anchor={0:F3},{1:F3},{2:F3},{3:F3} margin={4},0,0,{5}", column / float(columns),
                   1 - (row + 1) / float(rows), (column + 1) / float(columns), 1 - row / float(rows),
                   column ? int(gap) : 0, row ? int(gap) : 0);
        const auto at = [i](const Controls& controls) {
            return i < int(controls.size()) ? controls[i] : nullptr;
        };
        AddList(to, *lists[i], at(views), at(empty), place, width / float(columns));
    }
    // Views without a list of their own fill the whole area.
    for (std::size_t i = lists.size(); i < views.size(); ++i) to.Add(*views[i], "anchor=fill");
}

}   // namespace Draft
