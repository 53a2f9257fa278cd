#pragma once
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/ui_button.h"
#include <functional>

namespace GameUI {
// Not used yet: screens count with StepButton and TypedAmount (core/ui/forms/typed_amount.h).
// A number with buttons to decrease and increase it.
//
//     SelectItemBar Count subBtn=Less addBtn=More inputField=Number
//
//     count->OnValueChange = [this](int number) { count->SetValue(std::to_string(number)); };
//     count->SetSelectRange(1, 9, 1);
class SelectItemBar final : public UIComponent {
public:
    HAS_FIELDS;
    std::function<void(int)> OnValueChange;
    void SetSelectRange(int min, int max, int current);
    void SetValue(const std::string& text) { inputField_->SetText(text); }

protected:
    void OnInit() override;

private:
    void Step(int offset, int end);
    void OnSub() { Step(-1, rangeMin_); }
    void OnAdd() { Step(1, rangeMax_); }

    Weak<UIButton> subBtn_, addBtn_;
    Weak<UIInputField> inputField_;   // read-only
    int currentSelectIndex_ = 0, rangeMin_ = 0, rangeMax_ = 0;
};
}   // namespace GameUI
