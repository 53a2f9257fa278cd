/*
 * Works out from the names and classes of a panel's controls what each is for. AllWords() splits a
 * name, and RoleOf() looks its words up in the tables, which depend on the class. The constructor
 * of Roles then sorts the controls by role and takes out those that belong together: numbered
 * sets, captions of buttons, and buttons that change an amount. Label() uses the same words to
 * find a localized text for a name.
 */
#include "core/panels/draft/control_names.h"
#include "engine/text/localization.h"

namespace Draft {
namespace {
std::string Lower(std::string text) {
    for (char& c : text) c = char(std::tolower(c));
    return text;
}

// Only the word is put in lower case, so the lists and tables have to be written in lower case.
bool OneOf(const std::string& word, std::initializer_list<std::string_view> words) {
    return std::find(words.begin(), words.end(), Lower(word)) != words.end();
}

// All words of a name, including those that only name the kind of control.
std::vector<std::string> AllWords(std::string_view name) {
    std::vector<std::string> words;
    // Makes the first letter or digit begin a word, so words.back() below always has a word to add
    // to.
    char last = '_';
    for (std::size_t i = 0; i < name.size(); last = name[i++]) {
        const char c = name[i];
        if (!std::isalnum(c)) continue;
        const bool lowerNext = i + 1 < name.size() && std::islower(name[i + 1]);
        // A word begins after a separator, between letters and digits, and at a capital that
        // follows a small letter or precedes one. "ItemIcon_2Num" gives Item, Icon, 2, Num, and
        // "UIButton" gives Ui, Button, since the B is followed by a small letter.
        const bool beginsWord = !std::isalnum(last) || std::isdigit(c) != std::isdigit(last) ||
                                (std::isupper(c) && (std::islower(last) || lowerNext));
        if (beginsWord) words.emplace_back();
        words.back() += char(beginsWord ? std::toupper(c) : std::tolower(c));
    }
    return words;
}

bool IsKind(const std::string& word) {
    return OneOf(word, {"btn",       "button", "txt",    "text",  "img",   "image", "com",
                        "component", "lst",    "ui",     "input", "box",   "check", "slider",
                        "switch",    "select", "toggle", "label", "panel", "icon"});
}

// The key of the longest part of a name that has a word; of several, the first.
std::string WordKey(const std::vector<std::string>& words) {
    // For Item, Count, Max it tries ItemCountMax, then ItemCount and CountMax, then the single
    // words.
    for (std::size_t length = words.size(); length > 0; --length)
        for (std::size_t from = 0; from + length <= words.size(); ++from) {
            std::string key = "Word.";
            for (std::size_t i = from; i < from + length; ++i) key += words[i];
            // Texts are looked up with "UI." in front, but the key is returned without it.
            if (!LocalText("UI." + key).empty()) return key;
        }
    return {};
}

struct Named {
    Role role;
    std::initializer_list<std::string_view> words;
};

// The first row that contains a word of the name counts.
const Named buttons[] = {{Role::Close, {"close"}}, {Role::Help, {"help", "rule", "question", "explain"}}};
// The order of the rows decides: a text named "NoticeTitle" is a Story, because "notice" comes
// before "title".
const Named texts[] = {{Role::Empty, {"no", "not", "empty", "null", "none"}},
                       {Role::Story,
                        {"content", "desc", "des", "tip", "tips", "hint", "notice", "message", "rule",
                         "declaration", "story", "introduce"}},
                       {Role::Amount,
                        {"price", "num", "number", "count", "lv", "level", "value", "sum", "cost", "score",
                         "money", "gold", "exp", "point", "points", "rate", "times", "power"}},
                       {Role::Title, {"name", "title"}}};
// "GoldFrame" is a Frame and not a Coin, as its row comes first.
const Named images[] = {
    {Role::Empty, {"no", "not", "empty", "null"}},
    {Role::Layer, {"fx", "effect", "light"}},
    {Role::Mark,
     {"red", "new", "read", "tag", "sign", "limit", "lock", "flag", "tiyan", "taste", "discount", "mark",
      "point", "same", "master", "mvp"}},
    {Role::Frame,
     {"bg", "back", "background", "frame", "quality", "selected", "box", "gray", "line", "mask", "border"}},
    {Role::Coin, {"coin", "money", "emoney", "cmoney", "diamond", "gold", "pebble", "price"}}};

template <std::size_t N>
Role Find(const Named (&table)[N], const std::vector<std::string>& words, Role other) {
    for (const Named& row : table)
        if (HasAnyWord(words, row.words)) return row.role;
    return other;
}

template <class... Texts> bool Contains(const std::string& name, Texts... parts) {
    return ((name.find(parts) != name.npos) || ...);
}
}   // namespace

std::string Element(const CtlBase& control) {
    const std::string name = control.WantedClass();
    // "GameUI.UIText" gives "UIText". Without a dot, npos + 1 is 0 and the whole name stays.
    return name.substr(name.rfind('.') + 1);
}

// Drops the words for the kind of control, so that "TxtCount" and "BtnCount" both give Count. A
// name made only of such words keeps them all, so that something is left to compare and show.
std::vector<std::string> Words(std::string_view name) {
    std::vector<std::string> words = AllWords(name), telling = words;
    std::erase_if(telling, IsKind);
    return telling.empty() ? words : telling;
}

bool HasAnyWord(const std::vector<std::string>& name, std::initializer_list<std::string_view> words) {
    return std::any_of(name.begin(), name.end(), [&](const std::string& word) { return OneOf(word, words); });
}

bool HasAnyWord(const CtlBase& control, std::initializer_list<std::string_view> words) {
    return HasAnyWord(AllWords(control.Name()), words);
}

bool HasWord(std::string_view name) { return !WordKey(Words(name)).empty(); }

// If no part of "BtnCountUp" has a localized text, the result is text="Count Up". Words consist of
// letters and digits, so the quotes need no escaping.
std::string Label(std::string_view name) {
    const std::vector<std::string> words = Words(name);
    if (const std::string key = WordKey(words); !key.empty()) return "key=" + key;
    std::string text;
    for (const std::string& word : words) text += (text.empty() ? "" : " ") + word;
    return "text=\"" + text + '"';
}

Role RoleOf(const std::string& element, std::string_view name) {
    // Words() would lose some that matter here, such as "box", which marks a picture as a Frame.
    const std::vector<std::string> words = AllWords(name);
    // Comes before the tests for parts of the class name, so a class that ends with "Button" is a
    // button whatever else its name contains.
    if (element.ends_with("Button")) return Find(buttons, words, Role::Button);
    if (element == "UIRawImage") return Role::Photo;
    if (element == "UIImage") return Find(images, words, Role::Picture);
    if (element == "UIText" || element == "UIHyperText" || element == "UISpriteText")
        return Find(texts, words,
                    element == "UIHyperText" ? Role::Story
                    : words.size() == 2 && std::isdigit(words[1][0])
                        ? Role::Amount   // "Text4", the amount of a currency
                        : Role::Note);
    // Has to precede the test for "Radio" below, which would make a UIRadioGroup a Field.
    if (element == "UIRadioGroup" || element == "UITab") return Role::Tabs;
    if (Contains(element, "List", "Scroll", "Grid", "Page")) return Role::List;
    if (Contains(element, "Input", "Box", "Slider", "Switch", "Toggle", "Radio", "Select"))
        return Role::Field;
    // Only the first word counts: "NoFriends" is Empty, "FriendsEmpty" a Layer. It is read without
    // a check, so the name of a UIComponent needs at least one letter or digit.
    return element == "UIComponent" && OneOf(words[0], {"no", "not", "empty"}) ? Role::Empty : Role::Layer;
}

// The order of the steps matters. Numbered sets without a picture go back to the roles before
// captions are sought, and captions leave the roles before the amounts are matched with their
// buttons.
Roles::Roles(const std::vector<CtlBase*>& declared) {
    // Separates the number, so that "ItemIcon_2Num" can be matched with names that differ only in it.
    const auto numbered = [](const std::string& name) {
        // "ItemIcon_2Num" becomes "ItemIcon_#Num" and "2". Only the first run of digits is
        // replaced, and a name without digits stays as it is, with an empty number.
        const auto from = std::find_if(name.begin(), name.end(), [](char c) { return std::isdigit(c); });
        const auto to = std::find_if_not(from, name.end(), [](char c) { return std::isdigit(c); });
        return std::pair(std::string(name.begin(), from) + (from == to ? "" : "#") +
                             std::string(to, name.end()),
                         std::string(from, to));
    };
    std::map<std::string, int> alike;
    for (const CtlBase* control : declared) ++alike[numbered(control->Name()).first];

    const auto sameWords = [](const CtlBase& a, const CtlBase& b) {
        return Words(a.Name()) == Words(b.Name());
    };
    for (const CtlBase* control : declared) {
        const Role role = RoleOf(Element(*control), control->Name());
        const auto [kind, number] = numbered(control->Name());
        // It takes at least three names of one pattern to make slots; a mere pair stays with the
        // roles. Slots are keyed by number, so "Icon_2" and "Num_2" share one. Cutting the number
        // to four digits keeps std::stoi within its range.
        if (!number.empty() && alike[kind] > 2 && role != Role::Button)
            slots[std::stoi(number.substr(0, 4))].push_back(control);
        else
            roles_[role].push_back(control);
    }
    // Groups without a picture are treated as ordinary values.
    std::erase_if(slots, [&](const auto& slot) {
        // Matches both UIImage and UIRawImage.
        const bool hasPicture =
            std::any_of(slot.second.begin(), slot.second.end(),
                        [](const CtlBase* control) { return Element(*control).ends_with("Image"); });
        if (!hasPicture)
            for (const CtlBase* control : slot.second)
                roles_[RoleOf(Element(*control), control->Name())].push_back(control);
        return !hasPicture;
    });
    // A text with the same name as a button is the button's caption.
    for (const Role role : {Role::Title, Role::Amount, Role::Note, Role::Story})
        std::erase_if(roles_[role], [&](const CtlBase* text) {
            // "ReplyText" becomes the caption of "ReplyButton", as both names come down to Reply.
            // A button keeps its first caption: for a second text emplace() reports false, and
            // that text stays in its role.
            for (const CtlBase* button : roles_[Role::Button])
                if (sameWords(*button, *text)) return captions.emplace(button, text).second;
            return false;
        });
    // "BtnCountUp" changes "TxtCount".
    std::erase_if(roles_[Role::Button], [&](const CtlBase* button) {
        std::vector<std::string> words = Words(button->Name());
        // A name with a single word, such as "BtnUp", would have nothing left to match, so it
        // stays a button.
        if (words.size() < 2 || !OneOf(words.back(), {"up", "down", "more", "add", "sub", "less"}))
            return false;
        words.pop_back();
        for (const CtlBase* amount : roles_[Role::Amount])
            if (Words(amount->Name()) == words) {
                // An amount can collect several buttons, such as one for up and one for down. A
                // button without a matching amount stays in its role.
                steps[amount].push_back(button);
                return true;
            }
        return false;
    });
}

// A role without controls gives a shared empty list, so callers can loop over the result without
// asking first.
const Controls& Roles::operator[](Role role) const {
    static const Controls none;
    const auto found = roles_.find(role);
    return found == roles_.end() ? none : found->second;
}

// Removes the heading from the titles, so a later loop over them doesn't meet it again. Texts that
// are titles only because of "name" are left there.
const CtlBase* Roles::TakeHeading() {
    Controls& titles = roles_[Role::Title];
    const auto found = std::find_if(titles.begin(), titles.end(),
                                    [](const CtlBase* t) { return HasAnyWord(*t, {"title"}); });
    if (found == titles.end()) return nullptr;
    const CtlBase* const heading = *found;
    titles.erase(found);
    return heading;
}

bool Roles::HasAny(std::initializer_list<Role> roles) const {
    return std::any_of(roles.begin(), roles.end(), [&](Role role) { return Has(role); });
}
}   // namespace Draft
