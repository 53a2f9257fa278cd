#pragma once
#include "core/ui/ui_component.h"
#include "core/ui/ui_rect.h"

namespace GameUI {
// Runs a text from right to left, again and again:
//
//     HorseLamp Runner openPos=600,0 EndPos=-600,0
class HorseLamp : public UIComponent {
public:
    HAS_FIELDS;
    std::function<void(int passes)> callback;   // after each pass
    std::function<void()> completeCallback;     // after the last one

    void SetDesTxt(UIComponent& panel);   // the text to run
    // Starts the text at `from`, to continue a pass that was interrupted; zero is the beginning.
    void SetCount(int count, bool isOpen, const Vector2& from, int passes = 0);
    void ClearData();   // back to the start
    void Clear() { ClearData(); }
    const Vector2& GetPos() const { return pos_; }
    int PassCount() const { return index_; }

    void OnUpdate(float elapse) override;

private:
    float speed_ = 50;   // units per second
    Vector2 openPos_, endPos_, pos_;
    Weak<UIComponent> desPanel_;
    int index_ = 0, count_ = 1;   // completed passes, and the number wanted
    bool isOpen_ = false;
};
}   // namespace GameUI
