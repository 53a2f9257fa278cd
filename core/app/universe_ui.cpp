/*
 * Opens and closes UI panels by name, in two ways. CoreUIHelper passes its calls to the shared
 * UIUniverseManager and adds context_ where a panel is shown or a page is left. UIUniverseOwner
 * shows panels through a UIUniverseMgr of its own, which exists only from Open() to Close();
 * outside that time ShowUI returns null, HideUI does nothing and DestroyUI returns false.
 */
#include "core/app/universe_ui.h"
#include "base/game_logging.h"
#include "core/panels/ui_info.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/ui_universe_mgr.h"

void CoreUIHelper::Show(const std::string& panelName, const Intent& intent) {
    UIUniverseManager::Instance().Show(panelName, context_, intent);
}

void CoreUIHelper::Hide(const std::string& panelName) { UIUniverseManager::Instance().HideUI(panelName); }

bool CoreUIHelper::Destroy(const std::string& panelName) {
    return UIUniverseManager::Instance().Destroy(panelName);
}

bool CoreUIHelper::IsShow(const std::string& panelName) const {
    return UIUniverseManager::Instance().IsShow(panelName);
}

bool CoreUIHelper::IsFocus(const std::string& panelName) const {
    return UIUniverseManager::Instance().IsFocus(panelName);
}

bool CoreUIHelper::HasPanel(const std::string& panelName) const {
    return UIUniverseManager::Instance().HasPanel(panelName);
}

void CoreUIHelper::BackPage() { UIUniverseManager::Instance().BackPage(context_); }

void CoreUIHelper::BackPage(const std::string& panelName) {
    UIUniverseManager::Instance().BackPage(panelName, context_);
}

UIUniverseOwner::UIUniverseOwner(EUIPanelType type) : type_(type) {}
// Defined here because the header only declares UIUniverseMgr, and unique_ptr needs the whole
// class to delete it.
UIUniverseOwner::~UIUniverseOwner() = default;
void UIUniverseOwner::Open(BaseUniverse& owner) { panels_ = std::make_unique<UIUniverseMgr>(owner); }
void UIUniverseOwner::Close() { panels_ = nullptr; }

// A name that has no entry counts as not mine, just like one of another type.
bool UIUniverseOwner::IsMine(const std::string& uiName) const {
    const UIUniverseInfo* const info = UIUniverseInfoMgr::Instance().GetInfo(uiName);
    return info && info->type == type_;
}

UIUniverse* UIUniverseOwner::ShowUI(const std::string& uiName, RectObject* mount, const Intent& intent) {
    if (!panels_) return nullptr;
    // The mismatch is only logged: the panel is shown all the same.
    if (!IsMine(uiName))
        GameLogging::Error("{0} was opened as a screen of type {1}, but uiuniverses.json has another type",
                           uiName, PrintField(shapeOf<EUIPanelType>, &type_));
    return panels_->ShowUI(uiName, mount, intent);
}

void UIUniverseOwner::HideUI(const std::string& uiName) {
    if (!panels_) return;
    // Only panels of the owner's type are kept hidden; others are destroyed below.
    if (IsMine(uiName)) return panels_->HideUI(uiName);
    GameLogging::Error("{0} isn't a screen of type {1}; destroying it", uiName,
                       PrintField(shapeOf<EUIPanelType>, &type_));
    panels_->DestroyUI(uiName);
}

bool UIUniverseOwner::DestroyUI(const std::string& uiName) { return panels_ && panels_->DestroyUI(uiName); }
