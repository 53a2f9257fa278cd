/*
 * Drafts the layout of a screen from the controls that its logic class declares. DraftLayout sorts
 * them into Roles, PlaceOf decides how the screen is shown, and DrawOverBattle or Draw writes the
 * parts through one Writer. Form and Buttons are asked for their heights before they draw, since
 * the size of a card and the places in it depend on them. AddRest finally writes the controls that
 * have found no place.
 */
#include "core/panels/panel_draft.h"
#include "core/panels/draft/draft_writer.h"
#include "core/panels/panel_classes.h"

using namespace GameUI;
using namespace Draft;

namespace {
constexpr int margin = 24, bar = 88;   // bar: height of the lobby's bar at the top

// Where a screen is shown.
enum class Place {
    Battle,   // over a battle, whose center stays free
    Window,   // a card over a dimmed background
    Page,     // the whole screen, below the lobby's bar
    Part      // a part of another screen
};

// The order of the tests matters. A layer above Normal makes a window even of a page or a battle
// screen, and a page stays a page although it has a close button. A battle screen that is about a
// result, a shop or the like is treated as any other, so there the close button decides.
Place PlaceOf(const UIUniverseInfo& screen, const Roles& parts) {
    const std::string& name = screen.UIName();
    if (screen.layer > EUIPanelLayer::Normal) return Place::Window;
    if (screen.type == EUIPanelType::Newpage) return Place::Page;
    if (name.starts_with("Battle") &&
        !HasAnyWord(Words(name), {"end", "loading", "result", "details", "share", "shop"}))
        return Place::Battle;
    return parts.Has(Role::Close) ? Place::Window : Place::Part;
}

// Pictures, names, numbers, inputs, and longer texts, one below the other.
class Form {
public:
    // `width` has to be the width in which the form will be drawn, as the number of columns
    // follows from it. Above 560 the names stand beside the main picture, otherwise below it.
    Form(const Roles& parts, float width) : parts_(parts), width_(width), wide_(width > 560) {
        pictures_ = parts[Role::Photo];
        pictures_.insert(pictures_.end(), parts[Role::Picture].begin(), parts[Role::Picture].end());
        names_ = parts[Role::Title];
        values_ = parts[Role::Note];
        // Notes move up to the names until there are three: one title and four notes make three
        // names and two values.
        for (; !values_.empty() && names_.size() < 3; values_.erase(values_.begin()))
            names_.push_back(values_[0]);
        values_.insert(values_.end(), parts[Role::Amount].begin(), parts[Role::Amount].end());
        // The step buttons are 60 high and do not fit into the normal line of 44.
        if (!parts.steps.empty()) line_ = 72;
    }

    bool Empty() const {
        return pictures_.empty() && names_.empty() && values_.empty() && parts_[Role::Field].empty() &&
               parts_[Role::Story].empty() && parts_.slots.empty();
    }

    float Height() const {   // preferred height
        // Adds up the same sections as Draw, with the same least widths and line heights. A change
        // in one place needs the same change in the other, or the scale no longer fits.
        return Head() + Rows(values_, 260) * line_ + Rows(parts_[Role::Field], 420) * 76 +
               SlotRows() * slot_ + float(parts_[Role::Story].size()) * 96;
    }

    void Draw(Writer& to, Rect space) {
        // One factor shrinks the whole form if the space is too low, but does not enlarge it: 300
        // for a preferred height of 400 gives 0.75. It has to be set before the parts are drawn.
        // Each of them then takes its height off the top of `space`, so that the next one starts
        // below.
        scale_ = std::min(space.h / std::max(Height(), 1.f), 1.f);
        DrawHead(to, space);
        DrawGrid(space, values_, 260, line_ * scale_,
                 [&](const CtlBase& value, const Rect& r) { DrawValue(to, value, r); });
        DrawGrid(space, parts_[Role::Field], 420, 76 * scale_,
                 [&](const CtlBase& field, const Rect& r) { DrawField(to, field, r); });
        DrawSlots(to, space);
        const Controls& stories = parts_[Role::Story];
        for (std::size_t i = 0; i < stories.size(); ++i) {
            // The stories share all the height that is left, so they get more than the 96 planned
            // for each if there is room.
            const float height = space.h / float(stories.size());
            to.Add(*stories[i], At({space.x, space.y + float(i) * height + 8, space.w, height - 16}) +
                                    Fitting(24) + " alignment=" + (wide_ ? "UpperLeft" : "UpperCenter") +
                                    Known(*stories[i]));
        }
    }

private:
    // The content of a text until it is set.
    static std::string Known(const CtlBase& text) {
        return HasWord(text.Name()) ? " " + Label(text.Name()) : " text=\"\"";
    }

    // Rounded up: five controls in two columns take three rows, and no controls take none.
    float Rows(const Controls& controls, float least) const {
        return float((int(controls.size()) + Columns(least) - 1) / Columns(least));
    }

    // At least one, so that a form narrower than `least` does not lead to a division by zero.
    int Columns(float least) const { return std::max(int(width_ / least), 1); }
    // A slot's 132 include the gap behind it, which the last one in a row does not need. So the
    // gap is added to the width: 384 has room for three slots, not two.
    int SlotsInRow() const { return std::max(int((width_ + gap) / slot_), 1); }
    float SlotRows() const { return float((int(parts_.slots.size()) + SlotsInRow() - 1) / SlotsInRow()); }

    Vector2 PictureSize() const {
        if (pictures_.empty()) return {};
        // The size of the main picture, the first one. A photo is always first if there is one;
        // the further pictures are small and do not count for the head's height.
        return parts_.Has(Role::Photo) ? Vector2(180, 270) : Vector2(140, 140);
    }

    // Beside each other, the higher of names and picture counts; one below the other, both do. Two
    // names and a picture of 140 need 152 in a wide form and 232 in a narrow one, with the gap.
    // Without either, the head takes nothing.
    float Head() const {
        const float texts = float(names_.size()) * 40, picture = PictureSize().y;
        const float height = wide_ ? std::max(texts, picture) : texts + picture;
        return height > 0 ? height + gap : 0;
    }

    void DrawHead(Writer& to, Rect& space) const {
        const Vector2 size = PictureSize() * scale_;
        Rect texts = space;
        for (std::size_t i = 0; i < pictures_.size(); ++i) {
            const bool isMain = i == 0;
            const float smallSize = 56 * scale_;
            // The small pictures are lined up from the upper right corner leftward: at full scale,
            // the second picture starts 64 from the right edge and the third 128.
            const Rect place =
                isMain ? Rect{wide_ ? space.x : space.x + (space.w - size.x) / 2, space.y, size.x, size.y}
                       : Rect{space.Right() - float(i) * (smallSize + 8), space.y, smallSize, smallSize};
            const auto slot = to.In(isMain ? "Slot" : "Object", "For" + pictures_[i]->Name(), At(place));
            to.Add(*pictures_[i], std::string("anchor=fill margin=6") +
                                      (Element(*pictures_[i]) == "UIImage" ? " preserveAspect" : ""));
            // Frames and marks go with the main picture only, and are nested in its slot.
            if (!isMain) continue;
            for (const CtlBase* frame : parts_[Role::Frame])
                to.Add(*frame, "anchor=fill sprite=ui/frame type=Sliced color=$common active=false");
            for (const CtlBase* mark : parts_[Role::Mark]) to.Add("RedPoint", mark->Name(), "active=false");
        }
        if (wide_ && size.x > 0) {
            texts.x += size.x + margin;
            texts.w -= size.x + margin;
        }
        // The 8 come out of the gap of 12 that Head includes, so the names still end within the
        // head.
        if (!wide_) texts.y += size.y + 8 * scale_;
        for (std::size_t i = 0; i < names_.size(); ++i) {
            const float line = 40 * scale_;
            to.Add(*names_[i], At({texts.x, texts.y + float(i) * line, texts.w, line}) +
                                   Fitting(i ? 22 : 30) + (wide_ ? "" : " alignment=MiddleCenter") +
                                   (i ? " color=$quiet" : " color=$accent") + Known(*names_[i]));
        }
        // Takes the height that Head has planned, not what was drawn, which keeps the sections in
        // step with Height.
        Take(space, Head() * scale_);
    }

    template <class Draw>
    void DrawGrid(Rect& space, const Controls& controls, float least, float line, const Draw& draw) const {
        // Controls that do not fill a row share its whole width: two values in a width of 1040 get
        // 520 each, although there is room for four columns. The number of rows stays the same.
        const int columns = std::min(Columns(least), std::max(int(controls.size()), 1));
        const float width = space.w / float(columns);
        for (std::size_t i = 0; i < controls.size(); ++i)
            draw(*controls[i],
                 Rect{space.x + float(int(i) % columns) * width, space.y + float(int(i) / columns) * line,
                      width - (columns > 1 ? margin : 0), line - 4});
        Take(space, Rows(controls, least) * line);
    }

    // A label, followed by the value.
    void DrawValue(Writer& to, const CtlBase& value, const Rect& r) const {
        // The prefix makes the group's name differ from the control's. Writer::Has looks for a
        // name between spaces, so the group is not mistaken for the control itself.
        const auto inside = to.In("Object", "For" + value.Name(), At(r));
        const auto steps = parts_.steps.find(&value);
        const int buttons = steps == parts_.steps.end() ? 0 : int(steps->second.size());
        const bool hasLabel = HasWord(value.Name());
        if (hasLabel)
            to.Add("Hint", "What", Format("anchor=0,0,0.45,1 {0}", Label(value.Name())) + Fitting(22));
        // Each step button takes 68 at the right, 60 and a distance of 8, so two of them leave a
        // margin of 136. With a label the value starts at 0.45 of the width, where the label ends.
        to.Add(value,
               Format("anchor={0},0,1,1 margin=0,0,{1},0 text=\"\"", hasLabel ? 0.45 : 0., buttons * 68) +
                   Fitting(26) +
                   (buttons    ? " alignment=MiddleCenter"
                    : hasLabel ? " alignment=MiddleRight"
                               : ""));
        const Controls &amounts = parts_[Role::Amount], &coins = parts_[Role::Coin];
        // The position among the amounts selects the coin: the second amount gets the second coin.
        // A note is not among them, which makes the index equal to `amounts.size()`, and the test
        // below rejects it.
        const auto index = std::size_t(std::find(amounts.begin(), amounts.end(), &value) - amounts.begin());
        if (index < coins.size() && index < amounts.size())
            to.Add(*coins[index], "anchor=0.45,0.5,0.45,0.5 size=32,32");
        for (int i = 0; i < buttons; ++i) {
            const CtlBase& step = *steps->second[i];
            // The last button is at the right edge and the earlier ones to its left: two are at
            // -68 and 0. A name without any of these words counts as the one that decreases.
            to.Add("StepButton", step.Name(),
                   Format("anchor=right at={0},0 size=60,60 Label.text={1}", -68 * (buttons - 1 - i),
                          HasAnyWord(step, {"up", "add"}) ? "+"
                          : HasAnyWord(step, {"more"})    ? "++"
                                                          : "-"));
        }
    }

    void DrawField(Writer& to, const CtlBase& field, const Rect& r) const {
        const std::string element = Element(field);
        const auto inside = to.In("Object", "For" + field.Name(), At(r));
        // These elements have a label of their own, so they fill the line and need no hint before
        // it.
        if (element == "UIToggle" || element == "UIRadio")
            return to.Add(field, Format("anchor=fill margin=0,4,0,4 Label.{0}", Label(field.Name())));
        to.Add("Hint", "What", Format("anchor=0,0,0.4,1 {0}", Label(field.Name())) + Fitting(24));
        if (element == "UICheckBox" || element == "UISwitch")   // keep their own sizes
            to.Add(field, "anchor=right");
        else
            to.Add(field, "anchor=0.4,0,1,1 margin=0,4,0,4");
    }

    void DrawSlots(Writer& to, Rect& space) const {
        const float side = slot_ * scale_;
        const int slotsPerRow = std::min(int((space.w + gap) / side), std::max(int(parts_.slots.size()), 1));
        // In a narrow form the row is centered without the gap behind its last slot: two slots in
        // a width of 360 start at (360 - 264 + 12) / 2 = 54.
        const float left = space.x + (wide_ ? 0 : (space.w - float(slotsPerRow) * side + gap) / 2);
        int index = 0;
        for (const auto& [number, controls] : parts_.slots) {
            AddSlot(to, number, controls,
                    At({left + float(index % slotsPerRow) * side, space.y + float(index / slotsPerRow) * side,
                        side - gap, side - gap}));
            ++index;
        }
        Take(space, SlotRows() * side);
    }

    static void Take(Rect& space, float height) {
        space.y += height;
        space.h -= height;
    }

    // Only a reference, so the Roles have to outlive the form.
    const Roles& parts_;
    const float width_;
    const bool wide_;
    Controls pictures_, names_, values_;
    float line_ = 44, scale_ = 1;
    static constexpr float slot_ = 132;
};

// The buttons of a screen. The first one that does something is the main one.
class Buttons {
public:
    Buttons(const Roles& parts, int perRow) : parts_(parts), all_(parts[Role::Button]), perRow_(perRow) {
        const auto main = std::find_if(all_.begin(), all_.end(), [](const CtlBase* button) {
            return HasAnyWord(*button, {"ok", "sure", "yes", "confirm", "agree", "accept", "buy", "get",
                                        "receive", "use", "send", "start", "enter", "create", "join", "apply",
                                        "save", "compose", "upgrade"});
        });
        // Moves the main button to the front and keeps the order of the others: Back, Info, Buy
        // becomes Buy, Back, Info. If no name fits, the first button stays the main one.
        if (main != all_.end()) std::rotate(all_.begin(), main, main + 1);
    }

    int Rows() const { return (int(all_.size()) + perRow_ - 1) / perRow_; }
    float Height() const { return float(Rows()) * Line(); }

    // Starts at the lower right corner of the open line, with the main button outermost.
    void Draw(Writer& to, float width) const {
        const int columns = std::min(int(all_.size()), perRow_);
        // A cell is a button and the gap beside it, 272 at most. Four buttons in a width of 712
        // get cells of 181, and so are 169 wide.
        const float cell = std::min((width + gap) / float(std::max(columns, 1)), 272.f);
        for (int i = 0; i < int(all_.size()); ++i) {
            const CtlBase& button = *all_[i];
            const auto caption = parts_.captions.find(&button);
            const int row = i / perRow_;
            AddButton(to, button, caption == parts_.captions.end() ? nullptr : caption->second,
                      Format("anchor=bottomright at={0},{1} size={2},{3}",
                             -int(float(i % perRow_) * cell) - margin, int(float(row) * Line()) + margin,
                             int(cell - gap), int(Line() - gap)),
                      i == 0 ? "$button" : "$quietbutton");
        }
    }

private:
    // One or two rows get 96 each. More are squeezed to 76, or to less if they would exceed 320 in
    // total: five rows get 64 each.
    float Line() const { return Rows() > 2 ? std::min(76.f, 320.f / float(Rows())) : 96; }
    const Roles& parts_;
    Controls all_;
    const int perRow_;
};

// Raises `left` or `top` by the room that the tabs take, and what is drawn afterwards starts
// there. A UITab stands at the side and takes 200; other tabs are a bar at the top and take 92.
void AddTabs(Writer& to, const Roles& parts, int& left, int& top) {
    for (const CtlBase* tabs : parts[Role::Tabs]) {
        const std::vector<std::string>& keys = tabs->Keys();
        const bool isAtSide = Element(*tabs) == "UITab";
        const std::string& name = tabs->Name();
        // Without keys there are no tabs to draw, so the control gets no size and no room is set
        // aside for it.
        if (keys.empty()) {
            to.Add(*tabs, "anchor=topleft size=0,0");
            continue;
        }
        {
            // The enclosing block ends the nesting in `group`, so the next tabs are added beside
            // it and not inside.
            const auto group =
                isAtSide ? to.In(*tabs, Format("anchor=fill margin={0},{0},{0},{1} content={2}Page", margin,
                                               top, name))
                         : to.In(*tabs, Format("anchor=topbar at=0,{0} size={1},76", -top, -2 * margin));
            int index = 0;
            for (const std::string& text : keys) {
                // A key may name a panel after `=`: `Mail=MailPanel` gives the key `Mail` and the
                // setting `value=MailPanel`. Without `=` the whole text is the key, and `min`
                // turns the position into the text's size, because `substr` throws for a start
                // beyond the end.
                const std::string key = text.substr(0, text.find('=')),
                                  panel = text.substr(std::min(text.find('='), text.size()));
                to.Add(isAtSide ? "SideTab" : "Tab", key,
                       Format("{0} group={1} key={2} Label.{3}{4}",
                              isAtSide ? Format("at=0,{0}", -92 * index) : Format("at={0},0", 176 * index),
                              name, key, Label(key), panel.empty() ? "" : " value" + panel));
                ++index;
            }
            // The group's `content` setting refers to this part by its name.
            if (isAtSide) to.Add("UIComponent", name + "Page", "anchor=fill margin=200,0,0,0");
        }
        if (isAtSide)
            left += 200;
        else
            top += 92;
    }
}

// The close button and the help button.
void AddCorner(Writer& to, const Roles& parts, int y) {
    // One count for both roles: the help button stands to the left of the close button, or in the
    // corner if there is none.
    int index = 0;
    for (const Role role : {Role::Close, Role::Help})
        for (const CtlBase* button : parts[role])
            to.Add(role == Role::Close ? "Close" : "HelpButton", button->Name(),
                   Format("anchor=topright at={0},{1}", -4 - 92 * index++, y));
}

// A screen over a battle leaves its center free: values at the upper left, buttons at the lower right.
void DrawOverBattle(Writer& to, const Roles& parts) {
    Form form(parts, 360);
    // Form and lists share a height of 400. Lists take 240 of it, which leaves the form 160 at
    // most; it scales itself down if it needs more.
    const float lists = parts.Has(Role::List) ? 240 : 0, high = std::min(form.Height(), 400 - lists);
    if (!form.Empty() || lists > 0) {
        const auto card =
            to.In("UIImage", "Values",
                  Format("anchor=topleft at=16,-16 size=384,{0} sprite=ui/panel type=Sliced color=#0f1726a0",
                         int(high + lists) + 24));
        form.Draw(to, {gap, gap, 360, high});
        const auto area = to.In("Object", "Lists", Format("anchor=fill margin=12,12,12,{0}", int(high) + 12));
        AddLists(to, parts[Role::List], parts[Role::Empty], 360);
    }
    const Buttons buttons(parts, 4);
    AddCorner(to, parts, 4);
    const auto corner = to.In("UIComponent", "Buttons",
                              Format("anchor=bottomright size=660,{0}", int(buttons.Height()) + margin));
    buttons.Draw(to, 600);
}

// "LobbyEmailPanel" becomes "Email".
std::string TitleOf(std::string name) {
    // Without `Panel` the whole name is kept. Only the first area that matches is removed, and
    // only if something remains after it: `LobbyPanel` becomes `Lobby`, not an empty title.
    name = name.substr(0, name.find("Panel"));
    for (const std::string_view area : {"Lobby", "Login", "Battle", "Window", "Message", "Novice"})
        if (name.starts_with(area) && name.size() > area.size()) return name.substr(area.size());
    return name;
}

// A screen that only has buttons is a menu.
void AddMenu(Writer& to, const Controls& buttons) {
    // Draw comes here only with more than three buttons, so `columns` is not zero. Seven buttons
    // make five columns and two rows, each 500 / 2 - 12 = 238 high.
    const int columns = std::min(int(buttons.size()), 5),
              rows = (int(buttons.size()) + columns - 1) / columns;
    const int high = rows > 1 ? 500 / rows - 12 : 320, buttonWidth = 228;
    // Positions count from the center: with five columns, the first is at -2 * 240 = -480 and the
    // last at 480.
    for (int i = 0; i < int(buttons.size()); ++i)
        to.Add(*buttons[i], Format("at={0},{1} size={2},{3} Label.{4}",
                                   int((i % columns - (columns - 1) / 2.f) * (buttonWidth + 12)),
                                   int(((rows - 1) / 2.f - i / columns) * (high + 12)) - 30, buttonWidth,
                                   high, Label(buttons[i]->Name())));
}

// First measures the form and the buttons to settle the sizes, and only then writes. `top`, `left`
// and `foot` are the room taken at the edges; the form and the lists get what is left between
// them.
void Draw(Writer& to, const std::string& uiName, Place place, Roles& parts) {
    // Comes before any form is made, since it removes the text from `parts`; otherwise the form
    // would show the title a second time.
    const CtlBase* const heading = parts.TakeHeading();
    const bool isWindow = place == Place::Window, hasList = parts.Has(Role::List),
               hasTitle = isWindow || heading;
    const bool hasTabs = parts.Has(Role::Tabs) && !parts[Role::Tabs][0]->Keys().empty();
    // The width does not matter for Empty, so 1 will do.
    const bool hasDetails =
        hasList && !Form(parts, 1).Empty();   // the selected entry is shown beside the list
    const bool isMenu = !hasList && Form(parts, 1).Empty() && parts[Role::Button].size() > 3;

    // Beside a list, the form gets as much room as it needs.
    constexpr float maxFormHeight = 520;
    float width = isWindow ? hasDetails ? 1140 : 760 : 1280, side = 0;
    // Widens the side by 60 at a time until the form needs no more than 410 in height, or the side
    // has reached half of the width. In a window of 1140 it goes from 380 to 620 at most.
    if (hasDetails)
        for (side = 380; side < width / 2 && Form(parts, side - 2 * margin).Height() > maxFormHeight - 110;)
            side += 60;
    Form form(parts, (hasDetails ? side : std::min(width, 1040.f)) - 2 * margin);
    // Beside a list, up to four buttons go two by two. That makes two rows at most, so they can be
    // placed with the form.
    const Buttons buttons(parts, hasDetails && parts[Role::Button].size() < 5 ? 2 : isWindow ? 4 : 5);
    const bool inside = hasDetails && buttons.Rows() < 3;   // the buttons are placed with the form
    const int foot = margin + (buttons.Rows() ? int(buttons.Height()) + 12 : 0);

    int top = place == Place::Page ? bar + 12 : margin, left = margin;
    // A form without anything else is a card of its own size.
    const bool isCard = isWindow || (!hasList && !hasTabs && !isMenu && !form.Empty() &&
                                     (buttons.Rows() || form.Height() > 150));
    // With a title, 100 leaves room for it and the line below. A card without one needs only the
    // margin, as it does not reach up to the lobby's bar.
    if (isCard || hasTitle) top = hasTitle ? 100 : margin;
    const float body = hasList ? maxFormHeight : std::max(form.Height(), 60.f);
    // A window with a title, one row of buttons and a form of 300 gets 100 + 132 + 300 = 532. If
    // the limit cuts the height, the form scales itself to what remains.
    const float height = std::min(float(top + foot) + body + (hasTabs ? 92 : 0), isWindow ? 690.f : 600.f);

    if (place == Place::Page) to.Add("Backdrop", "Backdrop");
    if (isWindow) {
        // The block ends the nesting, so the hot area belongs to the background, and the card that
        // follows does not.
        const auto dim = to.In("Dim", "Backdrop");
        to.Add("+", "UIHotArea");
    }
    if (!isWindow && !isCard) width = 1280;
    // The same limit as for the width with which the form was measured.
    if (isCard && !isWindow) width = 1040;
    const float innerWidth = width - 2 * margin;
    const bool isBelowBar = isCard && place == Place::Page;
    const auto all =
        isCard ? to.In("Card", "Back",
                       Format("at=0,{0} size={1},{2}", isBelowBar ? -36 : 0, int(width), int(height)))
               : to.In(place == Place::Part && hasList ? "Card" : "Object", "Back", "anchor=fill");
    for (const CtlBase* layer : parts[Role::Layer])
        to.Add(*layer, Element(*layer) == "UIFxImage" ? "size=200,200" : "anchor=fill");
    if (hasTitle) {
        // `top` is 100 here, which puts the title 14 below the upper edge and the line at 84. Both
        // have to be written before AddTabs, which may raise `top`.
        to.Add("Title", heading ? heading->Name() : "Heading",
               Format("anchor=topleft at=32,{0} size=600,60 alignment=MiddleLeft ", 86 - top) +
                   Label(TitleOf(uiName)));
        to.Add("Line", "BelowTitle", Format("anchor=topbar at=0,{0} size=-48,2", 16 - top));
    }
    AddTabs(to, parts, left, top);
    if (isMenu) {
        AddMenu(to, parts[Role::Button]);
    } else {
        // Buttons below a list need the whole foot; those beside it leave only the margin.
        const int bottom = hasList && !inside ? foot : margin;
        if (hasDetails) {
            // Outside a window, the close and help buttons are in the corner where the side would
            // begin, so it starts 76 lower.
            const int high = top + (!isWindow && parts.HasAny({Role::Close, Role::Help}) ? 76 : 0);
            // The side is stretched over the height, so its size says how much is missing, and its
            // position is half the difference of the two margins: with 100 above and 24 below, it
            // is 124 lower than its parent and shifted by -38.
            const auto slot = to.In(isWindow ? "Slot" : "Card", "Side",
                                    Format("anchor=rightbar at={0},{1} size={2},{3}", -margin,
                                           (bottom - high) / 2, int(side), -high - bottom));
            // Only a window has a known height here; other screens are taken to be 720 high.
            form.Draw(to, {margin, margin, side - 2 * margin,
                           (isWindow ? height : 720) - float(high + bottom) - margin -
                               float(inside ? foot : margin)});
            if (inside) buttons.Draw(to, side - 2 * margin);
        } else if (!hasList) {
            form.Draw(
                to, {float(left), float(top), innerWidth - float(left - margin), height - float(top + foot)});
        }
        // Keeps the lists clear of the side: a side of 380 makes 24 + 380 + 24 = 428.
        const int right = margin + (hasDetails ? int(side) + margin : 0);
        const auto area =
            to.In("Object", "Lists", Format("anchor=fill margin={0},{1},{2},{3}", left, bottom, right, top));
        AddLists(to, parts[Role::List], parts[Role::Empty], width - float(left + right));
    }
    if (!isMenu) {
        // At this point the side is closed, so these buttons belong to the card or the screen
        // itself.
        if (!inside) buttons.Draw(to, innerWidth);
    }
    AddCorner(to, parts, isCard || place != Place::Page ? 2 : -bar);
}
}   // namespace

std::string DraftLayout(const UIUniverseInfo& screen, const ControlOwner& logic) {
    Roles parts(logic.Declared());
    const Place kind = PlaceOf(screen, parts);
    Writer to;
    // Stays open until the method returns, so everything below is nested in the screen's line.
    const auto panel = to.In("UIPanel", screen.UIName());
    if (kind == Place::Battle)
        DrawOverBattle(to, parts);
    else
        Draw(to, screen.UIName(), kind, parts);
    AddRest(to, logic.Declared());
    return to.text;
}

// Returns an empty text if no screen with this name has a logic class. Has is asked first because
// Create returns null without a class, and the result is dereferenced at once. The new object
// lives until the inner call has returned, which is as long as its controls are needed.
std::string DraftLayout(const std::string& uiName) {
    for (const UIUniverseInfo& info : UIUniverseInfoMgr::Instance().All())
        if (info.UIName() == uiName && PanelClasses::Has(info.name))
            return DraftLayout(info, *PanelClasses::Create(info.name));
    return {};
}
