/*
 * Turns a panel name into the place that opens it. Show looks up the name's type, picks the
 * application, a scene or a page as owner and hands over to its ShowUI; a new page goes through
 * the scene's SwitchPage instead. On that path the intent travels through the shared intents_ map:
 * an IntentScope puts it in, and Pending reads it while the scope lasts. Closing, destroying and
 * the queries start from FindUI, which asks the registry and so doesn't need the caller's place.
 */
#include "core/panels/ui_universe_manager.h"
#include "core/app/app_universe.h"
#include "core/app/scene_universe_mgr.h"
#include "core/panels/page_universe.h"
#include "core/panels/panel_classes.h"
#include "core/panels/ui_universe.h"
#include "core/panels/ui_universe_registry.h"
#include "core/panels/windows/window.h"

namespace {
// Falls back to the focused scene if there is no context or no scene around it, so the result can
// still be null.
SceneUniverse* SceneAt(BaseUniverse* context) {
    SceneUniverse* const scene = context ? context->FindParent<SceneUniverse>() : nullptr;
    return scene ? scene : SceneUniverseMgr::Instance().FocusScene();
}

PageUniverse* FocusPage() {
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    return scene ? scene->FocusPage() : nullptr;
}

PageUniverse* PageAt(BaseUniverse* context) {
    const auto* const scene = dynamic_cast<SceneUniverse*>(context);
    // A context that is itself a scene has its pages below it, not around it, so its focused page
    // is taken instead of a parent.
    PageUniverse* const page = scene     ? scene->FocusPage()
                               : context ? context->FindParent<PageUniverse>()
                                         : nullptr;
    return page ? page : FocusPage();
}
}   // namespace

void UIUniverseManager::Show(const std::string& uiName, BaseUniverse* context, const Intent& intent) {
    const UIUniverseInfo* const info = UIUniverseInfoMgr::Instance().GetInfo(uiName);
    if (!info) return GameLogging::Error("Screen {0} is missing from uiuniverses.json", uiName);
    IUIUniverseMgr* owner = nullptr;
    switch (info->type) {
    case EUIPanelType::Global: owner = &AppUniverse::Instance(); break;
    case EUIPanelType::Scene: owner = SceneAt(context); break;
    case EUIPanelType::Newpage:
        if (!PanelClasses::Has(uiName)) return GameUI::Window::Hint("Tip.WaitDo");
        if (SceneUniverse* const scene = SceneAt(context)) {
            // SwitchPage takes just a name, so the intent waits in intents_ until it returns.
            const IntentScope pending(uiName, intent);
            return scene->SwitchPage(uiName);
        }
        // Without a scene, owner is still null here, which leads to the error below.
        break;
    default: owner = PageAt(context);
    }
    if (owner)
        owner->ShowUI(uiName, nullptr, intent);
    else
        GameLogging::Error("Can't show {0}: there is no scene with a page", uiName);
}

void UIUniverseManager::HideUI(const std::string& uiName) {
    // The Ref keeps the panel alive until Close returns, even if closing drops other references to
    // it.
    if (const Ref<UIUniverse> ui = FindUI(uiName)) ui->Close();
}

bool UIUniverseManager::Destroy(const std::string& uiName) {
    const Ref<UIUniverse> ui = FindUI(uiName);
    if (!ui) return false;
    ui->Destroy();
    return true;
}

void UIUniverseManager::BackPage(BaseUniverse* context) {
    if (!context) return GameLogging::Error("Can't go back a page: no scene given");
    SceneUniverse* const scene = context->FindParent<SceneUniverse>();
    if (scene)
        scene->Back();
    else
        GameLogging::Error("Can't go back a page: only scenes have pages");
}

void UIUniverseManager::BackPage(const std::string& uiName, BaseUniverse* context) {
    if (!context) return GameLogging::Error("Can't show page {0}: no scene given", uiName);
    SceneUniverse* const scene = context->FindParent<SceneUniverse>();
    if (scene)
        scene->SwitchPage(uiName);
    else
        GameLogging::Error("Can't show page {0}: only scenes have pages", uiName);
}

UIUniverse* UIUniverseManager::FindUI(const std::string& uiName) const {
    return UIUniverseRegistry::Instance().GetUiUniverse(uiName);
}

bool UIUniverseManager::IsShow(const std::string& uiName) const {
    const UIUniverse* const ui = FindUI(uiName);
    return ui && ui->Started();
}

bool UIUniverseManager::IsFocus(const std::string& panelName) const {
    UIUniverse* const ui = FindUI(panelName);
    const PageUniverse* const page = ui ? ui->FindParent<PageUniverse>() : nullptr;
    // Without the null check, a panel outside of pages would count as focused while no page has
    // the focus.
    return page && page == FocusPage();
}

UIUniverseManager::IntentScope::IntentScope(const std::string& uiName, const Intent& intent)
    : uiName_(uiName) {
    // An empty intent stores nothing, so values from an enclosing scope for the same panel remain
    // readable.
    if (!intent.Empty()) Instance().intents_[uiName] = intent;
}

UIUniverseManager::IntentScope::~IntentScope() { Instance().intents_.erase(uiName_); }

Intent UIUniverseManager::Pending(const std::string& uiName) const {
    const auto pending = intents_.find(uiName);
    return pending == intents_.end() ? Intent() : pending->second;
}
