#pragma once
#include <string>

class BaseUniverse;
class Intent;   // what a panel is opened with
class RectObject;

// What the universe tree and the panels in it know of one another. Panels are opened by name; their kind says
// who shows them.
enum class EUIPanelType {
    Normal,    // a page
    Newpage,   // a page of its own
    Global,    // the application: it stays when the scene changes
    Scene,     // the scene
};

// Shows panels in its part of the tree.
struct IUIUniverseMgr {
    virtual ~IUIUniverseMgr() = default;
    // Without a mount it hangs where all panels do. Gives the panel's universe, or none.
    virtual BaseUniverse* ShowUI(const std::string& uiName, RectObject* mount, const Intent* intent) = 0;
    virtual void HideUI(const std::string& uiName) = 0;
    virtual void DestroyUI(const std::string& uiName) = 0;
};

// The application's and each scene's own panels. They take any panel, but one of another kind is a mistake of
// the caller, which the log tells.
class UIUniverseOwner : public IUIUniverseMgr {
public:
    BaseUniverse* ShowUI(const std::string& uiName, RectObject* mount, const Intent* intent) override;
    void HideUI(const std::string& uiName) override;
    void DestroyUI(const std::string& uiName) override;

protected:
    struct Kind {
        EUIPanelType type;
        const char *wrongShown, *wrongHidden;
    };
    explicit UIUniverseOwner(const Kind& kind) : kind_(kind) {}
    void Open(BaseUniverse& owner);
    void Close() { panels_ = nullptr; }

private:
    bool IsMine(const std::string& uiName) const;
    const Kind kind_;
    std::unique_ptr<IUIUniverseMgr> panels_;
};

// The pages of a scene, each opened from the one before. The last one has the focus and is seen.
struct IPageUniverseMgr {
    virtual ~IPageUniverseMgr() = default;
    virtual BaseUniverse* FoucusPage() const = 0;
    virtual void SwitchPage(const std::string& pageName) = 0;   // back to it, or a new one
    virtual void Back() = 0;
    virtual void UnloadNotimportantPages() = 0;   // those that are only kept for another time
};
struct IPageStack : IPageUniverseMgr {
    virtual void AddNew(const std::string& pageName) = 0;
    virtual void OnEnd() = 0;   // leaves all pages
};

// Opens and closes panels by name for one universe: on the page around it, unless their kind says otherwise.
class CoreUIHelper {
public:
    explicit CoreUIHelper(BaseUniverse* context) : context_(context) {}

    bool Show(const std::string& panelName, const Intent* intent = nullptr);
    bool Hide(const std::string& panelName);
    bool Destroy(const std::string& panelName);
    bool IsShow(const std::string& panelName) const;
    bool IsFocus(const std::string& panelName) const;
    bool HasPanel(const std::string& panelName) const;   // also one that is hidden
    void BackPage();
    void BackPage(const std::string& panelName);

private:
    BaseUniverse* const context_;
};
using IUIUtil = CoreUIHelper;
