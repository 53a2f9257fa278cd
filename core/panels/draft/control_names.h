#pragma once
#include "core/ui/ctl.h"
#include <map>

// Finds out from the names of controls what they are for, to draft screens that have no layout yet.
namespace Draft {
using GameUI::CtlBase;
using Controls = std::vector<const CtlBase*>;

std::string Element(const CtlBase& control);             // class name, such as "UIImage"
std::vector<std::string> Words(std::string_view name);   // "BtnBuyItem" and "buy_item_Button": Buy, Item
bool HasAnyWord(const std::vector<std::string>& name, std::initializer_list<std::string_view> words);
bool HasAnyWord(const CtlBase& control, std::initializer_list<std::string_view> words);

// Returns a setting that shows a control's name in the player's language: `key=Word.Buy`. The words are in
// assets/texts/LANGUAGE/words.txt, by the names in the code; a name without a word is shown as it is.
std::string Label(std::string_view name);
bool HasWord(std::string_view name);

// The purpose of a control.
enum class Role {
    Close,   // the close button
    Help,    // the help button
    Button,
    Tabs,   // select what the other controls show
    List,
    Field,    // for the player's input
    Title,    // the name of what is shown
    Amount,   // a number or another short value
    Note,     // a short text
    Story,    // a long one
    Empty,    // says that there is nothing to show
    Photo,    // a large picture
    Picture,
    Coin,    // the currency of an amount
    Frame,   // around a picture, or behind it
    Mark,    // in a corner, to point something out
    Layer    // shows nothing itself, or only briefly
};

Role RoleOf(const std::string& element, std::string_view name);

// The controls of a screen or a row, by their roles.
class Roles {
public:
    explicit Roles(const std::vector<CtlBase*>& declared);
    const Controls& operator[](Role role) const;
    bool Has(Role role) const { return !(*this)[role].empty(); }
    // Removes and returns the text for the screen's title; null if there is none.
    const CtlBase* TakeHeading();
    bool HasAny(std::initializer_list<Role> roles) const;

    std::map<int, Controls> slots;                       // groups of similar controls side by side, by number
    std::map<const CtlBase*, const CtlBase*> captions;   // the texts on buttons
    std::map<const CtlBase*, Controls> steps;            // the buttons that decrease and increase an amount

private:
    std::map<Role, Controls> roles_;
};
}   // namespace Draft
