#pragma once
#include "base/game_logging.h"
#include "core/panels/ui_universe.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"

enum class RuneChipType : int;

// The part of a dialog with which the player pays in one currency: what it costs, and the button.
struct BuyTypeUIGroup {
    template <class Panel, auto Buy>
    BuyTypeUIGroup(Panel* panel, int buyType, GameUI::Click<Buy> clicked, const char* root,
                   const char* button, const char* price, const char* icon = "")
        : type(buyType),
          UiComponent(panel, root),
          UiButton(panel, button, clicked),
          UipriceText(panel, price) {
        if (*icon) UiImg.emplace(panel, icon);
    }

    const int type;   // a BuyType
    GameUI::Ctl<GameUI::UIComponent> UiComponent;
    GameUI::Ctl<GameUI::UIButton> UiButton;
    GameUI::Ctl<GameUI::UIText> UipriceText;
    std::optional<GameUI::Ctl<GameUI::UIImage>> UiImg;
};

// How much of a currency the player has; of rune chips, those of that kind. A currency that only the server
// counts is none here: the player is never told that he has too little.
std::optional<int> OwnedOf(int buyType, RuneChipType runeChips = {});

// The player pays with a currency of which he has too little: he is told, and the dialog stays, for he may
// choose another one. False: that of diamonds, of which he is asked to buy some, and what only the server
// counts.
bool TellTooLittle(int buyType);

// What the dialog asks for. One that was opened without it says so in the log, and stays as it was.
template <class Parameter>
bool TakeParameter(const GameUI::UIPanelBusinessBase& dialog, std::optional<Parameter>& parameter) {
    if (dialog.Proxy()->Context()->GetIntent().Empty()) {
        GameLogging::Error("Nobody says what is to be bought");
        return false;
    }
    parameter = dialog.GetIntentValue<Parameter>("Parameter");
    return true;
}
