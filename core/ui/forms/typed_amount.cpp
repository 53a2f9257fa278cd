#include "core/ui/forms/typed_amount.h"
#include "base/numbers.h"
#include "core/ui/forms/ui_input_field.h"

int GameUI::TypedAmount(UIInputField& field, int most) {
    std::string digits = field.Text();
    std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
    const int typed = digits.empty() ? 0 : parseNumber<int>(digits).value_or(most);
    const int amount = std::min(typed, std::max(most, 0));
    field.SetText(amount == typed ? digits : std::to_string(amount));
    return amount;
}
