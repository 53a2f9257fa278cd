/*
 * Lists the controls below a container by name once, when it initializes, so that logic needn't
 * search the tree. Equal names may occur; lookup and replacement take the first in tree order.
 */
#include "core/ui/ui_container.h"

namespace GameUI {
UIComponent* ComponentDictionary::operator[](std::string_view name) const {
    for (const Entry& entry : entries_)
        if (entry.name == name) return entry.ui.get();
    return nullptr;
}

std::vector<std::string> ComponentDictionary::GetKeys() const {
    std::vector<std::string> keys;
    for (const Entry& entry : entries_) keys.push_back(entry.name);
    return keys;
}

void ComponentDictionary::ChangeUIComponent(std::string_view name, UIComponent* ui) {
    // An unknown name is ignored, not added.
    for (Entry& entry : entries_)
        if (entry.name == name) return void(entry.ui = ui);
}

void UIContainer::OnInit() {
    UIComponent::OnInit();
    Collect(*this);
}

void UIContainer::OnDispose() {
    components_.Dispose();
    UIComponent::OnDispose();
}

void UIContainer::Collect(const UIComponent& from) {
    for (const Ref<UIComponent>& child : from.Children()) {
        components_.Add(child->Name(), child.get());
        // A nested container is listed itself, but its contents are left to its own dictionary.
        if (!dynamic_cast<const UIContainer*>(child.get())) Collect(*child);
    }
}

void UIContentItem::SetContext(const Ref<Object>& context) {
    if (context == context_) return;
    // The old context is still set during OnRemoveContext, the new one already during
    // OnSetContext.
    if (!context_.Empty()) OnRemoveContext(*context_);
    context_ = context;
    if (!context_.Empty()) OnSetContext(*context_);
}
}   // namespace GameUI
