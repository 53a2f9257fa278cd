#pragma once
#include "base/game_logging.h"
#include "core/panels/ui_universe.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"

namespace GameUI {
// The price in one currency in a dialog, with the button to pay it.
struct BuyTypeUIGroup {
    template <class Panel, auto Buy>
    BuyTypeUIGroup(Panel* panel, int buyType, Click<Buy> clicked, const char* root, const char* button,
                   const char* price, const char* icon = "")
        : type(buyType), component(panel, root), payButton(panel, button, clicked), priceText(panel, price) {
        if (*icon) iconImage.emplace(panel, icon);
    }

    const int type;   // a BuyType
    Ctl<UIComponent> component;
    Ctl<UIButton> payButton;
    Ctl<UIText> priceText;
    std::optional<Ctl<UIImage>> iconImage;
};
}   // namespace GameUI

// What the dialogs are opened with.
template <class Parameter> inline constexpr PanelValue<Parameter> offer{"Parameter"};

// Reads the dialog's offer. If there is none, this is logged, and the old one stays.
template <class Parameter>
bool TakeParameter(const GameUI::UIPanelBusinessBase& dialog, std::optional<Parameter>& parameter) {
    if (dialog.Proxy()->Context()->GetIntent().Empty()) {
        GameLogging::Error("The purchase dialog was opened without goods");
        return false;
    }
    parameter = dialog.GetIntentValue(offer<Parameter>);
    return true;
}
