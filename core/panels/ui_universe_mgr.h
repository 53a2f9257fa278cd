#pragma once
#include "base/reuse_proxy.h"
#include "core/panels/ui_universe.h"

struct UIUniverseFactory : IReuseFactory<UIUniverse, std::string> {
    Ref<UIUniverse> Create(const std::string& key, std::span<const EventArg> extra) override;
    std::string IdentifyKey(const UIUniverse& universe) override { return universe.Name(); }
};

// The open panels of one universe: of the application, a scene, a page, or a panel that contains others. Each
// panel can be open once. Hidden panels keep their views, and are reused from a common pool.
class UIUniverseMgr final : public IUIUniverseMgr {
public:
    explicit UIUniverseMgr(BaseUniverse& context);
    ~UIUniverseMgr() override;

    // If the panel is already open, it only comes to the top, and the intent is ignored.
    UIUniverse* ShowUI(const std::string& uiName, RectObject* mount, const Intent& intent) override {
        return ShowUI(uiName, mount, intent, {});
    }

    UIUniverse* ShowUI(const std::string& uiName, RectObject* mount, const Intent& intent,
                       const ViewOptions& options);
    void HideUI(const std::string& uiName) override;
    bool DestroyUI(const std::string& uiName) override;
    bool HasUI(const std::string& uiName) const { return universes_.contains(uiName); }
    std::size_t Count() const { return universes_.size(); }
    void HideAll();

private:
    Ref<UIUniverse> TakeOut(const std::string& uiName);

    BaseUniverse& context_;
    OrderedMap<std::string, Ref<UIUniverse>> universes_;
    const std::unique_ptr<IReuseProxy<UIUniverse, std::string>> core_;
};
