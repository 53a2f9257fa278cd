#include "core/panels/panel_draft.h"
#include "core/panels/panel_classes.h"
#include "core/panels/ui_info.h"

using namespace GameUI;

namespace {
bool HasAny(std::string_view name, std::initializer_list<std::string_view> parts) {
    return std::any_of(parts.begin(), parts.end(), [&](auto part) { return name.find(part) != name.npos; });
}

std::string ElementOf(const CtlBase& control) {
    const std::string name = control.WantedClass();
    return name.substr(name.rfind('.') + 1);
}

// "BtnBuyItem" and "BuyItemButton" are "Buy Item".
std::string WordsOf(std::string name) {
    for (const std::string_view kind : {"Box", "Input", "Button", "Btn", "Text", "Txt", "Image", "Img",
                                        "Check", "Slider", "Switch", "Select", "Toggle"}) {
        if (name.size() <= kind.size()) continue;
        if (name.ends_with(kind))
            name.erase(name.size() - kind.size());
        else if (name.starts_with(kind))
            name.erase(0, kind.size());
    }
    std::string words;
    for (std::size_t i = 0; i < name.size(); ++i) {
        const bool begins = i > 0 && ((std::isupper(name[i]) && !std::isupper(name[i - 1])) ||
                                      (std::isdigit(name[i]) && !std::isdigit(name[i - 1])));
        if (begins && !words.ends_with(' ')) words += ' ';
        words += name[i] == '_' ? ' ' : words.empty() ? char(std::toupper(name[i])) : name[i];
    }
    return words;
}

// "LobbyMailPanel" is "Mail".
std::string TitleOf(std::string name) {
    name = name.substr(0, name.find("Panel"));
    for (const std::string_view area : {"Lobby", "Login", "Battle", "Window", "Message", "Novice"})
        if (name.starts_with(area) && name.size() > area.size()) return WordsOf(name.substr(area.size()));
    return WordsOf(name);
}

using Controls = std::vector<const CtlBase*>;

// What a screen declares, by where people look for it.
struct Parts {
    const CtlBase* title = nullptr;
    Controls closes, buttons;
    Controls layers;                      // that show nothing themselves
    Controls lists;                       // which want much room
    Controls pictures;                    // squares
    Controls values;                      // a name, and behind it a short text or what the player sets
    Controls words;                       // longer texts
    std::vector<const Controls*> order;   // of the last three, by who comes first
    std::map<const CtlBase*, const CtlBase*> captions;   // of buttons, by button

    explicit Parts(const ControlOwner& logic) {
        for (const CtlBase* control : logic.Declared())
            if (ElementOf(*control).ends_with("Button"))
                (HasAny(control->Name(), {"Close"}) ? closes : buttons).push_back(control);
        for (const CtlBase* control : logic.Declared())
            if (!ElementOf(*control).ends_with("Button")) Take(*control);
    }
    bool Invisible() const {
        return !title && closes.empty() && buttons.empty() && lists.empty() && order.empty();
    }
    bool HasWayBack() const {
        return std::any_of(buttons.begin(), buttons.end(), [](const CtlBase* button) {
            return HasAny(button->Name(), {"Back", "Return"});
        });
    }

private:
    void Take(const CtlBase& control) {
        const std::string element = ElementOf(control), &name = control.Name();
        if (element == "UIText" || element == "UIHyperText" || element == "UISpriteText") {
            if (!title && HasAny(name, {"Title"})) return void(title = &control);
            for (const CtlBase* button : buttons)
                if (SameText(WordsOf(button->Name()), WordsOf(name)))
                    return void(captions.emplace(button, &control));
            const bool longer = element == "UIHyperText" ||
                                HasAny(name, {"Content", "Desc", "Tip", "Hint", "Notice", "Message", "Rule"});
            return Put(longer ? words : values, control);
        }
        if (element.ends_with("Image") && element != "UIFxImage")
            Put(pictures, control);
        else if (HasAny(element, {"List", "Scroll", "Grid"}))
            lists.push_back(&control);
        else if (HasAny(element, {"Input", "Box", "Slider", "Switch", "Toggle", "Radio", "Select"}))
            Put(values, control);
        else
            layers.push_back(&control);
    }
    void Put(Controls& group, const CtlBase& control) {
        if (group.empty()) order.push_back(&group);
        group.push_back(&control);
    }
    static bool SameText(const std::string& a, const std::string& b) {
        return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                          [](char x, char y) { return std::tolower(x) == std::tolower(y); });
    }
};

constexpr float gap = 12, margin = 24;

// The lines of a layout. Places are those on the card, from its upper left corner, y down.
class Page {
public:
    std::string text;

    void Add(int depth, const std::string& element, const std::string& name, const std::string& rest) {
        text += std::string(std::size_t(depth) * 4, ' ') + element + " " + name + " " + rest + "\n";
    }
    void Add(const CtlBase& control, const Rect& place, const std::string& rest = "") {
        Add(2, ElementOf(control), control.Name(), At(place) + rest);
    }
    // Effects stand in the middle until the screen moves them.
    void AddLayer(int depth, const CtlBase& layer) {
        const bool effect = ElementOf(layer) == "UIFxImage";
        Add(depth, ElementOf(layer), layer.Name(), effect ? "size=200,200" : "anchor=fill");
    }
    void AddFramed(const CtlBase& control, const Rect& place, const std::string& rest = "") {
        Add(2, "Slot", "For" + control.Name(), At(place));
        Add(3, ElementOf(control), control.Name(), "anchor=fill margin=4" + rest);
    }
    void AddList(const CtlBase& list, const Rect& place) {
        if (ElementOf(list) != "UIList") return AddFramed(list, place);
        const float width = place.w - 16, high = 84;
        const std::string size = Format("{0},{1}", int(width), int(high)), &name = list.Name();
        Add(2, "Slot", "For" + name, At(place));
        Add(3, "UIScrollRect", name + "View", "anchor=fill margin=8 content=" + name);
        Add(4, "+", "UIRectMask2D", "");
        Add(4, "UIList", name, "anchor=topbar size=0,100");
        Add(5, "+", "UIGridLayout",
            "constraint=FixedColumnCount constraintCount=1 spacing=0,6 verticalFit=PreferredSize cellSize=" +
                size);
        Add(5, "UIListItem", "Row", "size=" + size);
        Add(6, "UIImage", "RowBack", "anchor=fill sprite=ui/panel type=Sliced color=$panel");
        const Ref<Object> row = list.NewRow();
        if (const auto* logic = dynamic_cast<const ControlOwner*>(row.get()))
            AddRow(logic->Declared(), {gap, 6, width - 2 * gap, high - 12});
    }
    // Pictures left, buttons right, texts and all else side by side between them.
    void AddRow(const std::vector<CtlBase*>& controls, Rect space) {
        Controls others;
        for (const CtlBase* control : controls) {
            const std::string element = ElementOf(*control);
            const float width = element.ends_with("Image")    ? space.h
                                : element.ends_with("Button") ? std::min(150.f, space.w / 4)
                                                              : 0;
            if (width == 0) {
                others.push_back(control);
                continue;
            }
            const bool left = element.ends_with("Image");
            const Rect place{left ? space.x : space.Right() - width, space.y, width, space.h};
            Add(6, element, control->Name(),
                At(place) + (left ? " preserveAspect" : " Label.text=" + Quoted(WordsOf(control->Name()))));
            if (left) space.x += width + gap;
            space.w -= width + gap;
        }
        const float share = space.w / float(std::max<std::size_t>(others.size(), 1));
        for (std::size_t i = 0; i < others.size(); ++i) {
            const bool isText = ElementOf(*others[i]) == "UIText";
            Add(6, ElementOf(*others[i]), others[i]->Name(),
                At({space.x + float(i) * share, space.y, share - gap, space.h}) +
                    (!isText  ? ""
                     : i == 0 ? " bestFit minSize=14 maxSize=26"
                              : " bestFit minSize=14 maxSize=24 color=$quiet"));
        }
    }
    void AddButton(const CtlBase& button, const CtlBase* caption, const Rect& place, bool quiet) {
        const std::string color = quiet ? "$quietbutton" : "$button", words = Quoted(WordsOf(button.Name()));
        if (!caption)
            return Add(button, place, " Label.text=" + words + (quiet ? " Back.color=" + color : ""));
        Add(button, place);
        Add(3, "UIImage", "Back", "anchor=fill sprite=ui/button type=Sliced color=" + color);
        Add(3, "Caption", caption->Name(), "text=" + words);
    }
    // Its name, and what it is behind that.
    void AddValue(const CtlBase& control, const Rect& place) {
        const bool isText = ElementOf(control) == "UIText", narrow = place.w < 280;
        const std::string words = Quoted(WordsOf(control.Name())), small = " bestFit minSize=14 maxSize=";
        if (HasAny(ElementOf(control), {"Toggle"})) return Add(control, place, " Label.text=" + words);
        Rect rest = place;
        if (!narrow) {
            const float name = std::min(place.w * 0.4f, 220.f);
            rest.x += name;
            rest.w -= name;
            Add(2, "Hint", "For" + control.Name(),
                At({place.x, place.y, name - gap, place.h}) + small + "24 text=" + words);
        }
        if (HasAny(ElementOf(control), {"Box"})) rest.w = rest.h;
        if (ElementOf(control) == "UISwitch")   // keeps its own size, which is 64 high
            return Add(
                2, "UISwitch", control.Name(),
                Format("anchor=topleft at={0},{1} scale={2:F2}", int(rest.x), -int(rest.y), rest.h / 64));
        Add(control, rest, !isText ? "" : small + "28" + (narrow ? " text=" + words : ""));
    }

    static std::string Quoted(const std::string& words) { return '"' + words + '"'; }
    static std::string At(const Rect& r) {
        return Format("anchor=topleft at={0},{1} size={2},{3}", int(r.x), -int(r.y), int(r.w), int(r.h));
    }
};

// Pictures, values and longer texts, one below the other.
struct Form {
    const Parts& parts;
    float width;
    float side = 120, row = 52, words = 140;   // heights of a picture, a value, a longer text
    int columns = 1;

    Form(const Parts& parts, float width) : parts(parts), width(width) {
        if (width > 900 && parts.values.size() > 2) columns = 2;
    }
    bool Empty() const { return parts.pictures.empty() && parts.values.empty() && parts.words.empty(); }
    bool Beside() const {   // one picture stands beside its values
        return parts.pictures.size() == 1 && !parts.values.empty() && width > 400;
    }
    int InRow() const { return std::max(int((width + gap) / (side + gap)), 1); }
    static float Rows(std::size_t count, int inRow) { return float((int(count) + inRow - 1) / inRow); }
    float Height() const {
        const float values = Rows(parts.values.size(), columns) * row;
        const float pictures = Rows(parts.pictures.size(), InRow()) * (side + gap);
        return (Beside() ? std::max(values, pictures) : values + pictures) +
               float(parts.words.size()) * words;
    }
    void FitInto(float height) {
        const int most = std::max(int(width / 240), 1);
        while (Height() > height && row > 20) {
            if (columns < most && parts.values.size() > 6) {
                ++columns;
                continue;
            }
            side *= 0.9f;
            row *= 0.92f;
            words *= 0.9f;
        }
        const float left = std::max(height - Height(), 0.f);
        if (!parts.words.empty())
            words += left / float(parts.words.size());
        else if (!parts.values.empty())
            row = std::min(row + left / Rows(parts.values.size(), columns), 64.f);
    }
    void Draw(Page& page, Rect space) const {
        if (Beside()) {
            DrawPictures(page, space);
            const float left = side + margin;
            DrawValues(page, {space.x + left, space.y, space.w - left, 0});
            space.y += std::max(side + gap, Rows(parts.values.size(), columns) * row);
            return DrawWords(page, space);
        }
        for (const Controls* group : parts.order) {
            if (group == &parts.pictures) {
                DrawPictures(page, space);
                space.y += Rows(group->size(), InRow()) * (side + gap);
            } else if (group == &parts.values) {
                DrawValues(page, space);
                space.y += Rows(group->size(), columns) * row;
            } else {
                DrawWords(page, space);
                space.y += float(group->size()) * words;
            }
        }
    }

private:
    void DrawPictures(Page& page, const Rect& space) const {
        for (std::size_t i = 0; i < parts.pictures.size(); ++i)
            page.AddFramed(*parts.pictures[i],
                           {space.x + float(int(i) % InRow()) * (side + gap),
                            space.y + float(int(i) / InRow()) * (side + gap), side, side},
                           " preserveAspect");
    }
    void DrawValues(Page& page, const Rect& space) const {
        const float cell = space.w / float(columns);
        for (std::size_t i = 0; i < parts.values.size(); ++i)
            page.AddValue(*parts.values[i], {space.x + float(int(i) % columns) * cell,
                                             space.y + float(int(i) / columns) * row, cell - gap, row - 4});
    }
    void DrawWords(Page& page, const Rect& space) const {
        for (std::size_t i = 0; i < parts.words.size(); ++i)
            page.Add(*parts.words[i], {space.x, space.y + float(i) * words + gap, space.w, words - 2 * gap},
                     " alignment=UpperLeft bestFit minSize=16 maxSize=26 text=" +
                         Page::Quoted(WordsOf(parts.words[i]->Name())));
    }
};

// At the lower right, the first one outermost, as the one that most players want. Many fill rows instead.
struct Buttons {
    const Parts& parts;
    const int inRow;
    const bool few;
    float height;   // of all

    Buttons(const Parts& parts, int inRow)
        : parts(parts), inRow(inRow), few(int(parts.buttons.size()) <= inRow) {
        const float rows = Form::Rows(parts.buttons.size(), inRow);
        height = rows * (rows > 2 ? 64 : 84);
    }
    void Draw(Page& page, Rect space) const {
        const auto& all = parts.buttons;
        const auto refuses = [](const CtlBase* button) {
            return HasAny(button->Name(), {"Cancel", "Back", "No", "Refuse", "Delete", "Quit"});
        };
        const auto main = std::find_if_not(all.begin(), all.end(), refuses);
        const float rows = Form::Rows(all.size(), inRow), high = space.h / std::max(rows, 1.f) - gap;
        const float cell =
            few ? std::min(272.f, (space.w + gap) / float(std::max<std::size_t>(all.size(), 1)))
                : (space.w + gap) / float(inRow);
        int next = 0;
        const auto add = [&](const CtlBase* button) {
            const float x =
                few ? space.Right() - float(next + 1) * cell + gap : space.x + float(next % inRow) * cell;
            const float y = space.y + gap + float(few ? 0 : next / inRow) * (high + gap);
            const auto caption = parts.captions.find(button);
            page.AddButton(*button, caption == parts.captions.end() ? nullptr : caption->second,
                           {x, y, cell - gap, high}, few && next > 0);
            ++next;
        };
        if (few && main != all.end()) add(*main);
        for (auto button = all.begin(); button != all.end(); ++button)
            if (!few || button != main) add(*button);
    }
};

// What lies over a battle leaves its middle free: values at the upper left, buttons at the lower right.
bool LiesOverBattle(const std::string& uiName) {
    return uiName.starts_with("Battle") && !HasAny(uiName, {"End", "Loading", "Result", "Detail", "Share"});
}
std::string DraftOverlay(const std::string& uiName, const Parts& parts) {
    Page page;
    page.Add(0, "UIPanel", uiName, "");
    for (const CtlBase* layer : parts.layers) page.AddLayer(1, *layer);
    Form form(parts, 360);
    form.side = 64;
    form.row = 36;
    form.words = 72;
    const float lists = parts.lists.empty() ? 0 : 240;
    form.FitInto(std::min(form.Height(), 400 - lists));
    page.Add(1, "UIImage", "Values",
             Format("anchor=topleft at=16,-16 size=384,{0} sprite=ui/panel type=Sliced color=#0f1726a0",
                    int(form.Height() + lists) + 24));
    form.Draw(page, {gap, gap, form.width, form.Height()});
    for (const CtlBase* list : parts.lists)
        page.AddList(*list, {gap, gap + form.Height(), form.width, lists});
    const Buttons buttons(parts, 4);
    page.Add(1, "UIComponent", "Buttons",
             Format("anchor=bottomright at=-16,16 size=620,{0}", int(buttons.height) + 12));
    buttons.Draw(page, {0, 0, 620, buttons.height});
    for (std::size_t i = 0; i < parts.closes.size(); ++i)
        page.Add(1, "Close", parts.closes[i]->Name(), Format("anchor=topright at={0},-4", -4 - 92 * int(i)));
    if (parts.title) page.Add(1, "Title", parts.title->Name(), "anchor=top at=0,-16");
    return page.text;
}
}   // namespace

std::string DraftLayout(const std::string& uiName, const ControlOwner& logic, bool window) {
    const Parts parts(logic);
    if (!window && LiesOverBattle(uiName)) return DraftOverlay(uiName, parts);
    const bool both = !parts.lists.empty() && !Form(parts, 0).Empty();   // lists left, the form right
    const float width = !window ? 1240 : both || parts.values.size() > 10 ? 1080 : 760;
    // A full screen that nothing of its own closes or names has the lobby's bar for that, and room for it.
    const bool named = parts.title || !parts.closes.empty(),
               barred = !window && !named && !parts.HasWayBack();
    const float inner = width - 2 * margin, head = barred || (window && !named) ? 24 : 104;

    const Buttons buttons(parts, window ? 3 : 5);
    const float foot = buttons.height + margin, most = (barred ? 608.f : 680.f) - head - foot;
    Form form(parts, both ? inner * 0.5f - margin : inner);
    float body = most;
    if (window) body = std::min(std::max({form.Height(), parts.lists.empty() ? 0.f : 360.f, 96.f}), most);
    form.FitInto(body);
    const float height = head + body + foot;

    Page page;
    page.Add(0, "UIPanel", uiName, "");
    if (parts.Invisible()) {   // it only keeps fingers from what is below
        page.Add(1, "UIComponent", "Backdrop", "anchor=fill margin=-20");
        page.Add(2, "+", "UIHotArea", "");
        for (const CtlBase* layer : parts.layers) page.AddLayer(1, *layer);
        return page.text;
    }
    if (window)
        page.Add(1, "Dim", "Backdrop", "");
    else
        page.Add(1, "UIImage", "Backdrop", "anchor=fill margin=-20 sprite=ui/backdrop");
    page.Add(2, "+", "UIHotArea", "");
    page.Add(1, "Card", "Back",
             Format("{0}size={1},{2}", barred ? "anchor=bottom at=0,20 " : "", int(width), int(height)));
    for (const CtlBase* layer : parts.layers) page.AddLayer(2, *layer);
    const std::string heading =
        Format("anchor=topleft at=32,-12 size={0},64 alignment=MiddleLeft text=", int(width) - 140) +
        Page::Quoted(TitleOf(uiName));
    if (parts.title || (!window && !barred))
        page.Add(2, "Title", parts.title ? parts.title->Name() : "Heading", heading);
    if (head > margin) page.Add(2, "Line", "BelowTitle", "anchor=topbar at=0,-84 size=-48,2");

    const float share =
        (both ? inner * 0.5f : inner + gap) / float(std::max<std::size_t>(parts.lists.size(), 1));
    for (std::size_t i = 0; i < parts.lists.size(); ++i)
        page.AddList(*parts.lists[i], {margin + float(i) * share, head, share - gap, body});
    form.Draw(page, {width - margin - form.width, head, form.width, body});
    buttons.Draw(page, {margin, head + body, inner, buttons.height});
    for (std::size_t i = 0; i < parts.closes.size(); ++i)
        page.Add(2, "Close", parts.closes[i]->Name(), Format("anchor=topright at={0},2", -4 - 92 * int(i)));
    return page.text;
}

std::string DraftLayout(const std::string& uiName) {
    for (const UIUniverseInfo& info : UIUniverseInfoMgr::Instance().All())
        if (info.UIName() == uiName && PanelClasses::Has(info.name))
            return DraftLayout(uiName, *PanelClasses::Create(info.name), info.layer > EUIPanelLayer::Normal);
    return {};
}
