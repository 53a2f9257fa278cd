#pragma once
#include "core/ui/ui_component.h"

namespace GameUI {
// Controls by their names in the template.
class ComponentDictionary {
public:
    // The first with that name; null if there is none.
    UIComponent* operator[](std::string_view name) const;
    std::vector<std::string> GetKeys() const;
    void Add(std::string name, UIComponent* ui) { entries_.push_back({std::move(name), ui}); }
    void ChangeUIComponent(std::string_view name, UIComponent* ui);   // puts another control under that name
    void Dispose() { entries_.clear(); }

private:
    struct Entry {
        std::string name;
        Ref<UIComponent> ui;
    };

    std::vector<Entry> entries_;
};

// A control whose logic finds the controls inside it by name: panels, rows of lists. Controls inside another
// container belong to that container.
class UIContainer : public UIComponent {
public:
    const ComponentDictionary& DicComponent() const { return components_; }
    ComponentDictionary& DicComponent() { return components_; }

protected:
    void OnInit() override;
    void OnDispose() override;

private:
    void Collect(const UIComponent& from);
    ComponentDictionary components_;
};

// An item of a layout that shows some data.
class UIContentItem : public UIComponent {
public:
    Weak<UIComponent> AttachContent;   // the layout that created it
    int Index = 0;

    const Ref<Object>& Context() const { return context_; }
    void SetContext(const Ref<Object>& context);

    virtual void Reset() {}
    virtual void Refresh() {}

protected:
    virtual void OnRemoveContext(Object&) {}
    virtual void OnSetContext(Object&) {}

private:
    Ref<Object> context_;
};
}   // namespace GameUI
