#pragma once
#include "core/app/universe.h"
#include "core/panels/ui_info.h"
#include "core/ui/ui_panel.h"
#include <memory>

class UIUniverseMgr;

// A screen, window or part of a screen. When it is closed, it is kept with its view for reuse. It is created
// by a UIUniverseMgr, and opened by name through UIUniverseManager or a panel's Core()->UI().
class UIUniverse final : public BaseUniverse, public IUIUniverseMgr {
public:
    // Returns null if there is no panel with that name, which is logged.
    static Ref<UIUniverse> Create(const std::string& name);
    UIUniverse(std::string name, const UIUniverseInfo& data);
    ~UIUniverse() override;

    const std::string& Name() const { return name_; }
    const std::string& LogicName() const { return data_.name; }
    const std::string& ViewName() const { return data_.UIName(); }
    GameUI::UIPanel* View() const { return view_.get(); }
    int Layer() const { return int(data_.layer); }
    int Order() const { return order_; }
    void SetOrder(int order);
    bool IsRoot() const { return isRoot_; }
    RectObject* Mount() const { return mount_.get(); }
    bool ViewActive() const { return viewActive_; }
    void SetViewActive(bool active);

    void SetMount(RectObject* mount, bool isRoot);
    void Bring2Top();
    void SwitchView(const std::string& viewName);
    void SwitchViewAsync(const std::string& viewName, const Callback<void(UIUniverse&)>& callback);
    void Close();     // hides it if it is open
    void Destroy();   // removes it for good, open or hidden
    template <class T> T GetIntentValue(PanelValue<T> value) const { return intent_.Get(value); }
    const Intent& GetIntent() const { return intent_; }

    // Shows another panel as part of this screen: in the mount, or filling the screen if there is none. A
    // mount can be the name of an object in this screen's view. Throws if there is no mount and the view
    // isn't loaded yet.
    UIUniverse* ShowUI(const std::string& uiName, RectObject* mount, const Intent& intent) override {
        return ShowUI(uiName, mount, intent, {});
    }

    UIUniverse* ShowUI(const std::string& uiName, RectObject* mount, const Intent& intent,
                       const ViewOptions& options);
    UIUniverse* ShowUI(const std::string& uiName, std::string_view mount, const Intent& intent = {},
                       const ViewOptions& options = {});
    void HideUI(const std::string& uiName) override;
    bool DestroyUI(const std::string& uiName) override;

    // Lets a screen play its opening animation backwards before it closes. No screen does so yet.
    void InverseBack(const Callback<void(UIUniverse&)>& callback);

    void Reset() {}   // required by the reuse pools
    void Dispose() override;

protected:
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float elapse) override;

private:
    void OnViewCreated(const Ref<GameUI::UIComponent>& component);
    void Attach(Ref<GameUI::UIPanel> panel);
    void MountView();
    UIUniverseMgr& SubMgr();

    const std::string name_;
    const UIUniverseInfo data_;
    Weak<BaseUniverse> selfMgr_;   // the universe in which it was opened last
    int order_ = 0;
    bool isRoot_ = false, viewActive_ = true;
    Weak<RectObject> mount_;
    Ref<GameUI::UIPanel> view_;
    std::map<std::string, Ref<GameUI::UIPanel>> views_;   // all that have been loaded
    Intent intent_;                                       // the values that it was opened with
    std::vector<int> asyncLoading_;
    Callback<void(UIUniverse&)> asyncCreateCallback_;
    std::unique_ptr<UIUniverseMgr> subMgr_;
};
