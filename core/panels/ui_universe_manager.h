#pragma once
#include "base/singleton.h"
#include "core/app/universe_ui.h"
#include <map>

// Opens, closes and finds panels by name, wherever they belong. Panels and businesses use it with their own
// place in the universe tree: Core().UI().Show("LobbyEmailPanel").
class UIUniverseManager : public TSingleton<UIUniverseManager> {
public:
    // `context` is the caller's place in the universe tree: panels that belong to a page open on the page
    // around it. If it is null, they open on the focused page.
    void Show(const std::string& uiName, BaseUniverse* context = nullptr, const Intent& intent = {});
    void HideUI(const std::string& uiName);
    bool Destroy(const std::string& uiName);   // false if there is no panel with that name
    void BackPage(BaseUniverse* context);
    void BackPage(const std::string& uiName, BaseUniverse* context);

    bool HasPanel(const std::string& uiName) const { return FindUI(uiName); }   // open or hidden
    bool IsShow(const std::string& uiName) const;
    bool IsFocus(const std::string& panelName) const;   // whether it is on the focused page
    UIUniverse* FindUI(const std::string& uiName) const;

    // While this object exists, the panel gets these values when it is opened.
    class IntentScope {
    public:
        IntentScope(const std::string& uiName, const Intent& intent);
        ~IntentScope();
        IntentScope(const IntentScope&) = delete;
        IntentScope& operator=(const IntentScope&) = delete;

    private:
        const std::string uiName_;
    };

    Intent Pending(const std::string& uiName) const;

private:
    std::map<std::string, Intent> intents_;
};
