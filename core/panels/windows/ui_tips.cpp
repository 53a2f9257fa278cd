/*
 * Shows a tip while an item is touched. A touch stores its position and opens TipsPanel with the
 * item as an intent value under touchedItem. The panel then gets the content for the item's
 * template, lets the item fill it in, measures it and places it near the touch. Lifting the
 * finger, dragging out or hiding the item closes the panel, but its contents are kept for the next
 * tip until OnDeinit.
 */
#include "core/panels/windows/ui_tips.h"
#include "base/game_logging.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_root.h"

namespace GameUI {
static constexpr PanelValue<Ref<UITipItem>> touchedItem{"UITipItem"};

FIELDS_ON(UINormalTipContent, UIComponent, FIELD_AS("title", Title), FIELD_AS("description", Description))
FIELDS_ON(UITipItem, UIInteractableComponent, FIELD_AS("contentPath", contentPath_),
          FIELD_AS("touchOffset", touchOffset_))

Vector2 UINormalTipContent::CalculateSize() {
    if (!Description) return rectTransform().SizeDelta();
    UIHyperText& text = *Description;
    const UIRect rect = text.UiRect();   // its distance from the left edge is the margin on both sides
    // With a text 300 wide at x = 20 and y = -50 and a preferred height of 80, the tip is 340 wide
    // and 80 + 50 + 12 = 142 high.
    return {rect.Size().x + 2 * rect.PositionUi().x, text.preferredHeight() - rect.PositionUi().y + 12};
}

void UITipItem::SetText(std::string title, std::string description) {
    // Replaces any earlier callback. The texts are kept in it, because the content may not exist
    // until the tip is shown.
    onRefreshTipContent = [title = std::move(title),
                           description = std::move(description)](UITipContent& content) {
        auto* const normal = dynamic_cast<UINormalTipContent*>(&content);
        if (!normal) return;
        if (normal->Title) normal->Title->SetText(title);
        if (normal->Description) normal->Description->SetText(description);
    };
}

void UITipItem::ShowTip(bool show) {
    // An item whose tip isn't shown must not close the panel, as it may be showing another item's
    // tip. This also makes a release after dragging out harmless.
    if (show == shown_) return;
    shown_ = show;
    if (show)
        UIHelper::ShowPanel("TipsPanel", {touchedItem = this});
    else
        UIHelper::HidePanel("TipsPanel");
}

bool UITipItem::OnUITouchDown(const Gesture& gesture) {
    // Set before the tip is shown, because the panel reads it in OnShow.
    touchPosition_ = gesture.position + touchOffset_;
    ShowTip(true);
    return false;
}

bool UITipItem::OnUITouchUp(const Gesture&) {
    ShowTip(false);
    return false;
}

bool UITipItem::OnUIDragIn(GestureDragIn& drag) {
    if (drag.Phase == GestureDragInPhase::DragOut) ShowTip(false);
    return true;
}

void UITipItem::OnHide() {
    UIInteractableComponent::OnHide();
    ShowTip(false);
}

void UITipPanel::OnShow() {
    const auto item = GetIntentValue(touchedItem);
    UITipContent* const content = item ? GetUITipContent(item->ContentPath()) : nullptr;
    if (!content) return CloseUI();
    content->SetActive(true);
    if (item->onRefreshTipContent) item->onRefreshTipContent(*content);
    // Comes last, because the size depends on the text just filled in.
    ResizeTipContent(item->TouchPosition(), *content);
}

void UITipPanel::OnHide() {
    for (const auto& [path, content] : contents_) content->SetActive(false);
}

void UITipPanel::OnDeinit() {
    // Empties contents_ before recycling, so the loop runs over a map that nothing else can reach.
    for (const auto& [path, content] : std::exchange(contents_, {})) UIComponent::RecycleUIComponent(content);
}

UITipContent* UITipPanel::GetUITipContent(const std::string& path) {
    if (const auto found = contents_.find(path); found != contents_.end()) return found->second.get();
    const Ref<UIComponent> component = UIComponent::CreateUIComponent(path);
    const Ref<UITipContent> content = dynamic_cast<UITipContent*>(component.get());
    // A failed template isn't stored, so the next touch tries it again.
    if (!content) {
        GameLogging::Error("Tip {0} has no layout", path);
        return nullptr;
    }
    Proxy()->AddChild(content.get(), "");
    return contents_.emplace(path, content).first->second.get();
}

// Places the tip above the finger and centered on it, as far as the panel has room.
void UITipPanel::ResizeTipContent(const Vector2& touch, UITipContent& content) const {
    constexpr float distance = 60;
    const RectObject& panel = Proxy()->rectTransform();
    const Vector2 size = content.CalculateSize(), room = panel.Size();
    UIRect rect = content.UiRect();
    // With anchor and pivot at the top left, x grows from 0 to the right and y falls from 0
    // downwards.
    rect.SetAnchorMin({0, 1});
    rect.SetAnchorMax({0, 1});
    rect.SetPivot({0, 1});
    rect.SetSize(size);
    const Vector2 local = ScreenPointToLocal(panel, touch, UIRoot::Instance().Camera()).value_or(Vector2());
    // In a panel of 1000 by 600, a tip of 200 by 100 touched at (450, 0) from the center gets x =
    // 850 and y = -140. Its lower edge is at -240, 60 above the touch at -300.
    const float x = std::max(local.x + room.x / 2 - size.x / 2, 0.f),
                y = std::min(size.y + local.y - room.y / 2 + distance, 0.f);
    // Here x = 850 is reduced to 800, so the tip ends at the right edge. A tip larger than the
    // panel sticks out at the left or top.
    rect.SetPositionUi({std::min(x, room.x - size.x), std::max(y, size.y - room.y)});
}
}   // namespace GameUI
