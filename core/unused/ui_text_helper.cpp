/*
 * UITextHelper fits a text control to its text each time the text's vertices become dirty, and
 * once at the start. UITest does a screen's work for the controls directly below its object: it
 * activates and restores them at the start, then updates the visible ones every frame.
 */
#include "core/unused/ui_text_helper.h"
#include "engine/engine.h"

namespace GameUI {
FIELDS(UITextHelper, FIELD_AS("autoSetWidth", AutoSetWidth), FIELD_AS("maxWidth", MaxWidth),
       FIELD_AS("autoSetHeight", AutoSetHeight), FIELD_AS("maxHeight", MaxHeight))

void UITextHelper::OnStart() {
    if (!Text()) return;
    Text()->OnDirtyVerts.Add(bind<&UITextHelper::OnTextSize>(this));
    OnTextSize();
}

void UITextHelper::OnEnd() {
    if (Text()) Text()->OnDirtyVerts.Remove(bind<&UITextHelper::OnTextSize>(this));
}

void UITextHelper::OnTextSize() {
    UIText* const text = Text();
    if (!text) return;
    // Starts from the current size, so a side that isn't set automatically keeps its value. With a
    // maxWidth of 300, a text that needs 180 gets 180, and one that needs 420 gets 300.
    Vector2 size = text->UiRect().Size();
    if (AutoSetWidth && MaxWidth > 0) size.x = std::clamp(text->preferredWidth(), 0.f, float(MaxWidth));
    if (AutoSetHeight && MaxHeight > 0) size.y = std::clamp(text->preferredHeight(), 0.f, float(MaxHeight));
    text->UiRect().SetSize(size);
}

void UITest::WhenStarted() {
    for (std::size_t i = 0; i < Owner().ChildCount(); ++i)
        if (const auto control = UIComponent::GetUIComponentFromSceneObject(&Owner().Child(i))) {
            components_.push_back(control);
            control->SetActive(true);
            control->RestoreView();
        }
}

void UITest::EveryFrame() {
    for (const Ref<UIComponent>& control : components_)
        if (control && control->Visiable()) control->OnUpdate(Engine::Get().DeltaTime());
}
}   // namespace GameUI
