#pragma once
#include "core/ui/ctl.h"

// What the names of controls tell about them, for screens that nobody has laid out yet.
namespace Draft {
using GameUI::CtlBase;
using Controls = std::vector<const CtlBase*>;

std::string Element(const CtlBase& control);             // "UIImage"
std::vector<std::string> Words(std::string_view name);   // "BtnBuyItem" and "buy_item_Button": Buy, Item
bool Says(const std::vector<std::string>& name,
          std::initializer_list<std::string_view> words);   // any of them
bool Says(const CtlBase& control, std::initializer_list<std::string_view> words);

// A setting that writes such a name in the player's language: `key=Word.Buy`. The words are in
// assets/texts/LANGUAGE/words.txt, by what controls call them; a name that has none stands as it is.
std::string Label(std::string_view name);
bool HasWord(std::string_view name);

// What a control is for.
enum class Role {
    Close,   // the cross
    Help,    // explains the screen
    Button,
    Tabs,   // choose what the others show
    List,
    Field,    // what the player sets
    Title,    // the name of what is shown
    Amount,   // a number or another short value
    Note,     // a short text
    Story,    // a long one
    Empty,    // says that there is nothing
    Photo,    // a large picture
    Picture,
    Coin,    // of an amount
    Frame,   // around a picture, or behind it
    Mark,    // in a corner, when there is something to tell
    Layer    // shows nothing itself, or only for a moment
};
Role RoleOf(const std::string& element, std::string_view name);

// The controls of a screen or of a row, by what they are for.
class Roles {
public:
    explicit Roles(const std::vector<CtlBase*>& declared);
    const Controls& operator[](Role role) const;
    bool Has(Role role) const { return !(*this)[role].empty(); }
    const CtlBase* TakeHeading();   // the text that has the title of a whole screen; null: none
    bool HasAny(std::initializer_list<Role> roles) const;

    std::map<int, Controls> slots;                       // alike things side by side, by their number
    std::map<const CtlBase*, const CtlBase*> captions;   // the texts on buttons
    std::map<const CtlBase*, Controls> steps;            // the buttons that make an amount less and more

private:
    std::map<Role, Controls> roles_;
};
}   // namespace Draft
