#include "core/panels/panel_draft.h"
#include "core/panels/panel_classes.h"
#include "core/panels/ui_info.h"

using namespace GameUI;

namespace {
bool Has(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

std::string ElementOf(const CtlBase& control) {
    const std::string name = control.WantedClass();
    return name.substr(name.rfind('.') + 1);
}

// "BtnBuyItem" and "BuyItemButton" are "Buy Item".
std::string WordsOf(std::string name) {
    for (const std::string_view kind : {"Button", "Btn", "Text", "Txt", "Image", "Img"}) {
        if (name.size() <= kind.size()) continue;
        if (name.ends_with(kind))
            name.resize(name.size() - kind.size());
        else if (name.starts_with(kind))
            name.erase(0, kind.size());
    }
    std::string words;
    for (std::size_t i = 0; i < name.size(); ++i) {
        const bool begins = i > 0 && std::isupper(name[i]) && !std::isupper(name[i - 1]);
        if (begins) words += ' ';
        words += name[i] == '_' ? ' ' : name[i];
    }
    return words;
}

// "LobbyMailPanel" is "Mail".
std::string TitleOf(std::string name) {
    name = name.substr(0, name.find("Panel"));
    for (const std::string_view area : {"Lobby", "Battle", "Window", "Message", "Novice"})
        if (name.starts_with(area) && name.size() > area.size()) return WordsOf(name.substr(area.size()));
    return WordsOf(name);
}

// Puts things into rows from the upper left, `columns` side by side, centred in the width.
class Grid {
public:
    Grid(Vector2 corner, Vector2 size, int columns, int count, float mostHeight)
        : corner_(corner), columns_(std::max(std::min(columns, count), 1)) {
        const int rows = (count + columns_ - 1) / columns_;
        cell_ = {size.x / float(columns_), std::min(size.y / float(std::max(rows, 1)), mostHeight)};
    }
    std::string Next(float gap) {
        const Vector2 at =
            corner_ + Vector2(float(index_ % columns_) * cell_.x, -float(index_ / columns_) * cell_.y);
        ++index_;
        return Format("anchor=topleft at={0},{1} size={2},{3}", int(at.x + gap / 2), int(at.y - gap / 2),
                      int(cell_.x - gap), int(cell_.y - gap));
    }

private:
    const Vector2 corner_;
    const int columns_;
    Vector2 cell_;
    int index_ = 0;
};
}   // namespace

std::string DraftLayout(const std::string& uiName, const ControlOwner& logic, bool window) {
    const CtlBase* title = nullptr;
    std::vector<const CtlBase*> closes, buttons, others;
    for (const CtlBase* control : logic.Declared()) {
        const std::string element = ElementOf(*control);
        if (element.ends_with("Button"))
            (Has(control->Name(), "Close") ? closes : buttons).push_back(control);
        else if (!title && element == "UIText" && Has(control->Name(), "Title"))
            title = control;
        else
            others.push_back(control);
    }

    const int inRow = window ? 3 : 5, buttonRows = int(buttons.size() + inRow - 1) / inRow;
    const float width = window ? 800 : 1240, head = 96, margin = 24;
    const float buttonHeight = buttonRows > 2 ? 56 : 88, foot = float(buttonRows) * buttonHeight + margin;
    const int columns = window ? (others.size() > 8 ? 2 : 1) : std::clamp(int(others.size() + 8) / 9, 1, 4);
    const int rows = int(others.size() + columns - 1) / columns;
    const float height = window ? std::min(head + foot + float(std::max(rows, 1)) * 56, 680.f) : 680;
    Grid middle({margin, -head}, {width - 2 * margin, height - head - foot}, columns, int(others.size()), 56);
    Grid bottom({margin, foot - height}, {width - 2 * margin, foot - margin}, inRow, int(buttons.size()),
                buttonHeight);

    std::string text =
        Format("UIPanel {0}\n"
               "    {1}\n"
               "        + UIHotArea\n"
               "    Card Back size={2},{3}\n",
               uiName, window ? "Dim Backdrop" : "UIImage Backdrop anchor=fill margin=-20 sprite=ui/backdrop",
               int(width), int(height));
    const auto add = [&](const std::string& element, const CtlBase& control, const std::string& rest) {
        text += "        " + element + " " + control.Name() + " " + rest + "\n";
    };
    if (title) add("Title", *title, "anchor=top at=0,-16 text=\"" + TitleOf(uiName) + "\"");
    for (const CtlBase* control : others) {
        const std::string element = ElementOf(*control);
        add(element, *control,
            middle.Next(8) + (element == "UIText"
                                  ? " bestFit minSize=14 maxSize=26 text=\"" + WordsOf(control->Name()) + "\""
                                  : ""));
    }
    for (const CtlBase* control : buttons)
        add(ElementOf(*control), *control,
            bottom.Next(12) + " Label.text=\"" + WordsOf(control->Name()) + "\"");
    for (std::size_t i = 0; i < closes.size(); ++i)
        add("Close", *closes[i], Format("anchor=topright at={0},-4", -4 - 92 * int(i)));
    return text;
}

std::string DraftLayout(const std::string& uiName) {
    for (const UIUniverseInfo& info : UIUniverseInfoMgr::Instance().All())
        if (info.UIName() == uiName && PanelClasses::Has(info.name))
            return DraftLayout(uiName, *PanelClasses::Create(info.name), info.layer != EUIPanelLayer::Normal);
    return {};
}
