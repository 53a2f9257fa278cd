#include "core/app/universe_ui.h"
#include "base/game_logging.h"
#include "core/app/ports.h"

bool CoreUIHelper::Show(const std::string& panelName, const Intent* intent) {
    Ports::UIUniverseManager::Show(panelName, context_, intent);
    return true;
}
bool CoreUIHelper::Hide(const std::string& panelName) {
    Ports::UIUniverseManager::HideUI(panelName, context_);
    return true;
}
bool CoreUIHelper::Destroy(const std::string& panelName) {
    return Ports::UIUniverseManager::Destroy(panelName, context_);
}
bool CoreUIHelper::IsShow(const std::string& panelName) const {
    return Ports::UIUniverseManager::IsShow(panelName, context_);
}
bool CoreUIHelper::IsFocus(const std::string& panelName) const {
    return Ports::UIUniverseManager::IsFocus(panelName);
}
bool CoreUIHelper::HasPanel(const std::string& panelName) const {
    return Ports::UIUniverseManager::HasPanel(panelName, context_);
}
void CoreUIHelper::BackPage() { Ports::UIUniverseManager::BackPage(context_); }
void CoreUIHelper::BackPage(const std::string& panelName) {
    Ports::UIUniverseManager::BackTo(panelName, context_);
}

void UIUniverseOwner::Open(BaseUniverse& owner) { panels_ = Ports::UIUniverseMgr::Create(owner); }
bool UIUniverseOwner::IsMine(const std::string& uiName) const {
    return Ports::UIUniverseInfoMgr::GetType(uiName) == kind_.type;
}

BaseUniverse* UIUniverseOwner::ShowUI(const std::string& uiName, RectObject* mount, const Intent* intent) {
    if (!panels_) return nullptr;
    if (!IsMine(uiName)) GameLogging::Error(kind_.wrongShown, uiName);
    return panels_->ShowUI(uiName, mount, intent);
}
void UIUniverseOwner::HideUI(const std::string& uiName) {
    if (!panels_) return;
    if (IsMine(uiName)) return panels_->HideUI(uiName);
    GameLogging::Error(kind_.wrongHidden, uiName);
    panels_->DestroyUI(uiName);
}
void UIUniverseOwner::DestroyUI(const std::string& uiName) {
    if (panels_) panels_->DestroyUI(uiName);
}
