/*
 * Keeps just the digits of a field's text and returns their value, capped at `max`.
 */
#include "core/ui/forms/typed_amount.h"
#include "base/numbers.h"
#include "core/ui/forms/ui_input_field.h"

int GameUI::TypedAmount(UIInputField& field, int max) {
    std::string digits = field.Text();
    std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
    const int number = digits.empty() ? 0 : ParseNumber<int>(digits).value_or(max);
    const int amount = std::min(number, std::max(max, 0));
    // Digits within the limit go back as typed: 007 stays 007.
    field.SetText(amount == number ? digits : std::to_string(amount));
    return amount;
}
