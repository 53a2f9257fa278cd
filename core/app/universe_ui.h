#pragma once
#include "base/callback.h"
#include "base/fields.h"
#include "core/app/intent.h"
#include <memory>

class BaseUniverse;
class RectObject;
class UIUniverse;
class UIUniverseMgr;

// What the universe tree and its panels know about each other. Panels are opened by name; their kind decides
// which universe shows them.
enum class EUIPanelType : int {
    Normal,    // shown by a page
    Newpage,   // shown as a page of its own, which BackPage() leaves
    Global,    // shown by the application: stays when the scene changes
    Scene,     // shown by the scene: stays while the pages change
};

std::span<const EnumText> EnumTexts(EUIPanelType);

// How a panel is opened, if not in the usual way.
struct ViewOptions {
    bool asyncView = false;                      // its template is loaded over several frames
    Callback<void(UIUniverse&)> asyncAction{};   // called when the panel is loaded
    bool activeView = true;                      // false: it runs hidden until SetViewActive(true)
};

// Shows panels for one universe.
struct IUIUniverseMgr {
    virtual ~IUIUniverseMgr() = default;
    // Returns the panel's universe, or null. Without a mount, the panel is placed where all panels are.
    virtual UIUniverse* ShowUI(const std::string& uiName, RectObject* mount = nullptr,
                               const Intent& intent = {}) = 0;
    virtual void HideUI(const std::string& uiName) = 0;
    virtual bool DestroyUI(const std::string& uiName) = 0;   // open or hidden; false if it is neither
};

// The panels that belong to the application or a scene. It takes panels of any kind, but logs those of
// another kind as a mistake of the caller.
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

// Opens and closes panels by name for one universe: on the page it belongs to, unless their kind says
// otherwise.
class CoreUIHelper {
public:
    explicit CoreUIHelper(BaseUniverse* context) : context_(context) {}

    void Show(const std::string& panelName, const Intent& intent = {});
    void Hide(const std::string& panelName);
    bool Destroy(const std::string& panelName);
    bool IsShow(const std::string& panelName) const;
    bool IsFocus(const std::string& panelName) const;
    bool HasPanel(const std::string& panelName) const;   // true for hidden panels, too
    void BackPage();
    void BackPage(const std::string& panelName);

private:
    BaseUniverse* const context_;
};

using IUIUtil = CoreUIHelper;
