#pragma once
#include "base/singleton.h"
#include "core/app/universe_ui.h"

// Opens, closes and finds panels by their names, wherever they belong. Panels and businesses have it with
// their own place in the tree: Core().UI().Show("LobbyEmailPanel").
class UIUniverseManager : public TSingleton<UIUniverseManager> {
public:
    // `context` is where the caller is in the universe tree: a panel without a place of its own opens on the
    // page around it. Without one, on the page that has the focus.
    void Show(const std::string& uiName, BaseUniverse* context = nullptr, const Intent& intent = {});
    void HideUI(const std::string& uiName);
    bool Destroy(const std::string& uiName);   // false: no panel of that name is there
    void BackPage(BaseUniverse* context);
    void BackPage(const std::string& uiName, BaseUniverse* context);

    bool HasPanel(const std::string& uiName) const { return FindUI(uiName); }   // open or hidden
    bool IsShow(const std::string& uiName) const;
    bool IsFocus(const std::string& panelName) const;   // on the page that the player sees
    UIUniverse* FindUI(const std::string& uiName) const;

    // While it lives, a panel that is opened gets its intent.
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
    std::map<std::string, Intent> dicIntent_;
};
