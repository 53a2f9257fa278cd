#pragma once
#include "core/ui/text/ui_hyper_text.h"
#include "core/ui/touch/ui_interactable_component.h"
#include "core/ui/ui_panel.h"

namespace GameUI {
// Base class for the contents of tips.
class UITipContent : public UIComponent {
public:
    virtual Vector2 CalculateSize() { return {}; }
};

// The standard content of a tip: a title, and a description that determines its height.
class UINormalTipContent final : public UITipContent {
public:
    HAS_FIELDS;
    Vector2 CalculateSize() override;
    Weak<UIHyperText> Title, Description;
};

// Shows a tip while it is touched: for rewards, items, skills.
//
//     UITipItem TipsComponet anchor=fill
//
//     Ctl<UITipItem> tip{this, "TipsComponet"};
//     tip->SetText(item.Name, item.Description);
class UITipItem final : public UIInteractableComponent,
                        public IUITouchDownEvent,
                        public IUITouchUpEvent,
                        public IUIDragInEvent {
public:
    HAS_FIELDS;
    // Fills in the content each time it is shown.
    std::function<void(UITipContent& content)> onRefreshTipContent;
    void SetText(std::string title, std::string description);   // for the standard content

    const std::string& ContentPath() const { return contentPath_; }   // the template of its content
    Vector2 TouchPosition() const { return touchPosition_; }          // on the screen

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDragIn(GestureDragIn& drag) override;

protected:
    void OnHide() override;

private:
    void ShowTip(bool show);

    std::string contentPath_ = "UINormalTipContent";
    Vector2 touchOffset_, touchPosition_;
    bool shown_ = false;
};

// The panel above all others that shows the tip of one item.
class UITipPanel final : public UIPanelBusinessBase {
    void OnShow() override;
    void OnHide() override;
    void OnDeinit() override;

    UITipContent* GetUITipContent(const std::string& path);
    void ResizeTipContent(const Vector2& touch, UITipContent& content) const;

    std::map<std::string, Ref<UITipContent>> contents_;   // by template
};
}   // namespace GameUI
