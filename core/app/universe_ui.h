#pragma once
#include "base/callback.h"
#include "base/fields.h"
#include "core/app/intent.h"

class BaseUniverse;
class RectObject;
class UIUniverse;
class UIUniverseMgr;

// What the universe tree and the panels in it know of one another. Panels are opened by name; their kind says
// who shows them.
enum class EUIPanelType : int {
    Normal,    // a page
    Newpage,   // a page of its own, which BackPage() leaves
    Global,    // the application: it stays when the scene changes
    Scene,     // the scene: it stays while the pages change
};
std::span<const EnumText> EnumTexts(EUIPanelType);

// How a panel comes onto the screen, where that isn't the usual way.
struct ViewOptions {
    bool asyncView = false;                      // its template is loaded over several frames
    Callback<void(UIUniverse&)> asyncAction{};   // when it is there
    bool activeView = true;                      // false: it runs unseen until SetViewActive(true)
};

// Shows panels in its part of the tree.
struct IUIUniverseMgr {
    virtual ~IUIUniverseMgr() = default;
    // Without a mount it hangs where all panels do. Gives the panel's universe, or none.
    virtual UIUniverse* ShowUI(const std::string& uiName, RectObject* mount = nullptr,
                               const Intent& intent = {}) = 0;
    virtual void HideUI(const std::string& uiName) = 0;
    virtual bool DestroyUI(const std::string& uiName) = 0;   // false: it isn't open
};

// The application's and each scene's own panels. They take any panel, but one of another kind is a mistake of
// the caller, which the log tells.
class UIUniverseOwner : public IUIUniverseMgr {
public:
    UIUniverse* ShowUI(const std::string& uiName, RectObject* mount, const Intent& intent) override;
    void HideUI(const std::string& uiName) override;
    bool DestroyUI(const std::string& uiName) override;

protected:
    explicit UIUniverseOwner(EUIPanelType type);
    ~UIUniverseOwner() override;
    void Open(BaseUniverse& owner);
    void Close();

private:
    bool IsMine(const std::string& uiName) const;
    const EUIPanelType type_;
    std::unique_ptr<UIUniverseMgr> panels_;
};

// Opens and closes panels by name for one universe: on the page around it, unless their kind says otherwise.
class CoreUIHelper {
public:
    explicit CoreUIHelper(BaseUniverse* context) : context_(context) {}

    void Show(const std::string& panelName, const Intent& intent = {});
    void Hide(const std::string& panelName);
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
