/*
 * Opens panels as children of one universe and takes them out again. ShowUI gets a panel from the
 * reuse proxy, which can create one through UIUniverseFactory, then prepares its view, mount and
 * order before adding it to the context. HideUI and DestroyUI both go through TakeOut and differ
 * in the end: one recycles the panel, the other destroys it.
 */
#include "core/panels/ui_universe_mgr.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/ui_universe_registry.h"
#include "core/ui/ui_root.h"

static constexpr const char* notOpen = "Can't close {0}: it isn't open here";

Ref<UIUniverse> UIUniverseFactory::Create(const std::string& key, std::span<const EventArg>) {
    Ref<UIUniverse> universe = UIUniverse::Create(key);
    if (universe) universe->Initialize();
    return universe;
}

UIUniverseMgr::UIUniverseMgr(BaseUniverse& context)
    : context_(context), core_(ReuseProxyCreator::Create<UIUniverseFactory>()) {}

// Takes the first entry anew each time, because stopping a panel changes the map and may remove
// other entries.
UIUniverseMgr::~UIUniverseMgr() {
    while (!universes_.empty()) DestroyUI(std::string(universes_.begin()->first));
}

UIUniverse* UIUniverseMgr::ShowUI(const std::string& uiName, RectObject* mount, const Intent& intent,
                                  const ViewOptions& options) {
    if (uiName.empty()) return nullptr;
    // Lasts until the function returns, so Pending also finds the intent while the panel is
    // created and added to the context.
    const UIUniverseManager::IntentScope pending(uiName, intent);
    if (const auto open = universes_.find(uiName); open != universes_.end()) {
        open->second->Bring2Top();
        return open->second.get();
    }
    const Ref<UIUniverse> universe = core_->Get(uiName);
    if (!universe) {
        GameLogging::Error("Can't create screen {0}", uiName);
        return nullptr;
    }
    // Entered before the view is loaded, so a nested ShowUI for the same name finds this panel
    // instead of getting a second one.
    universes_[uiName] = universe;
    universe->SetViewActive(options.activeView);
    if (options.asyncView)
        universe->SwitchViewAsync(universe->ViewName(), options.asyncAction);
    else
        universe->SwitchView(universe->ViewName());
    universe->SetMount(mount ? mount : &UIRoot::Instance().Mount(), true);
    universe->Bring2Top();
    context_.AddChild(universe);
    return universe.get();
}

// The panel is stopped while it can still be found by name. It may close itself meanwhile: then returns null.
Ref<UIUniverse> UIUniverseMgr::TakeOut(const std::string& uiName) {
    const Ref<UIUniverse> universe = universes_.at(uiName);
    context_.RemoveChild(universe);
    return universes_.erase(uiName) ? universe : nullptr;
}

void UIUniverseMgr::HideUI(const std::string& uiName) {
    if (!HasUI(uiName)) return GameLogging::Error(notOpen, uiName);
    // Passes a copy of the name, which stays valid even if the caller's reference belongs to the
    // entry being erased.
    core_->Recycle(TakeOut(std::string(uiName)));
}

bool UIUniverseMgr::DestroyUI(const std::string& uiName) {
    // Hidden panels can still be found by name.
    const Ref<UIUniverse> universe = HasUI(uiName)
                                         ? TakeOut(std::string(uiName))
                                         : Ref(UIUniverseRegistry::Instance().GetUiUniverse(uiName));
    // A panel that was found by name but still has a parent is open in another universe, which has
    // to close it itself.
    if (!universe || universe->Parent()) {
        GameLogging::Error(notOpen, uiName);
        return false;
    }
    core_->Destroy(universe);
    return true;
}

void UIUniverseMgr::HideAll() {
    while (!universes_.empty()) HideUI(std::string(universes_.begin()->first));
}
