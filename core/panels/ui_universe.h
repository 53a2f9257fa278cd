#pragma once
#include "core/app/universe.h"
#include "core/panels/ui_info.h"
#include "core/ui/ui_panel.h"

class UIUniverseMgr;

// One screen, window or part of a screen, while it is open; then it waits with its view for the next time.
// Each is made by a UIUniverseMgr, and opened by name through UIUniverseManager or a panel's Core()->UI().
class UIUniverse final : public BaseUniverse, public IUIUniverseMgr {
public:
    // None, with a line in the log, when no panel has that name.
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
    void Close();     // hides it, if it runs
    void Destroy();   // for good, hidden or not
    template <class T> T GetIntentValue(std::string_view key) const { return intent_.Get<T>(key); }
    const Intent& GetIntent() const { return intent_; }

    // Parts of this screen that are panels of their own. Without a mount they fill it; else they stand in its
    // first object of that name. Before the view is there only a mount will do; else it throws.
    UIUniverse* ShowUI(const std::string& uiName, RectObject* mount, const Intent& intent) override {
        return ShowUI(uiName, mount, intent, {});
    }
    UIUniverse* ShowUI(const std::string& uiName, RectObject* mount, const Intent& intent,
                       const ViewOptions& options);
    UIUniverse* ShowUI(const std::string& uiName, std::string_view mount, const Intent& intent = {},
                       const ViewOptions& options = {});
    void HideUI(const std::string& uiName) override;
    bool DestroyUI(const std::string& uiName) override;

    // A screen that is left may play its way in backwards first. None does.
    void InverseBack(const Callback<void(UIUniverse&)>& callback);

    void Reset() {}   // as the reuse pools want it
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
    Weak<BaseUniverse> selfMgr_;   // in which it ran last
    int order_ = 0;
    bool isRoot_ = false, viewActive_ = true;
    Weak<RectObject> mount_;
    Ref<GameUI::UIPanel> view_;
    std::map<std::string, Ref<GameUI::UIPanel>> views_;   // all that were loaded
    Intent intent_;                                       // with which it was opened this time
    std::vector<int> asyncLoading_;
    Callback<void(UIUniverse&)> asyncCreateCallback_;
    std::unique_ptr<UIUniverseMgr> subMgr_;
};
