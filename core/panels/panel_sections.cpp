/*
 * Runs the parts of a panel that are switched on and off as a whole. A section is bound to its
 * panel once by Init, then SetEnable drives its hooks. BaseMultipleModel initializes two such
 * sections on the same panel and keeps one of them enabled while it is shown, choosing again when
 * the shopping option changes.
 */
#include "core/panels/panel_sections.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe_mgr.h"
#include "core/panels/events.h"
#include "core/panels/ui_universe.h"
#include "core/panels/ui_universe_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/ui_tools.h"

namespace GameUI {
static constexpr PanelValue<std::string> selectedRadio{"SelectRadio"};   // "group,radio"

// The panel is stored first, so that OnInit can already use Proxy() and Core() as well as the
// bound controls.
void UIPanelEnableBase::Init(UIPanel& panel) {
    proxy_ = &panel;
    BindControls(panel);
    OnInit();
}

// A repeated value runs no hooks, and Enable() already returns the new state inside them.
void UIPanelEnableBase::SetEnable(bool enable) {
    if (enable == enable_) return;
    enable_ = enable;
    if (enable) {
        OnEnable();
        OnShow();
    } else {
        OnHide();
        OnDisable();
    }
}

Intent UIPanelEnableBase::PendingIntent() const {
    const UIUniverse* const universe = Proxy() ? Proxy()->Context() : nullptr;
    return universe ? UIUniverseManager::Instance().Pending(universe->Name()) : Intent();
}

void UIPanelEnableBase::OnShow() { SelectRadio(GetIntentValue(selectedRadio)); }

void UIPanelEnableBase::OnBack() {
    if (Core()) Core()->UI().BackPage();
}

// For "Tabs,All,0" the group is "Tabs" and the key "All"; whatever follows a second comma is
// dropped. Without a comma, a group name or a matching group, the selection stays as it is.
void UIPanelEnableBase::SelectRadio(std::string_view param) {
    const std::size_t comma = param.find(',');
    if (comma == param.npos || comma == 0 || !Proxy()) return;
    const std::string_view key = param.substr(comma + 1);
    if (auto* const group = UITools::FindChild<UIRadioGroup>(param.substr(0, comma), *Proxy()))
        group->SelectRadio(key.substr(0, key.find(',')));
}

// A guided scene gets layout A whatever the setting says.
bool BaseMultipleModel::IsRightModel(::SceneType scene) {
    return !SceneUniverseMgr::Instance().IsGuided(scene) &&
           SettingMgr::Instance().CurrentSetting().ShoppingOptions.Value() ==
               ::ShoppingOptions::RightShopping;
}

void BaseMultipleModel::OnInit(UIPanel& panel) {
    modelA().Init(panel);
    modelB().Init(panel);
}

void BaseMultipleModel::OnShow() {
    Choose();
    Listen<&BaseMultipleModel::Choose>(BattleEvent::Battle_ShoppingOptions_Change);
}

void BaseMultipleModel::Choose() {
    const bool right = IsRightModel(Core()->SceneType());
    (right ? modelA() : modelB()).SetEnable(false);   // disable the other one first: they may share controls
    (right ? modelB() : modelA()).SetEnable(true);
}

void BaseMultipleModel::OnHide() {
    modelA().SetEnable(false);
    modelB().SetEnable(false);
}

void BaseMultipleModel::OnUpdate() {
    modelA().OnUpdate();
    modelB().OnUpdate();
}

void BaseMultipleModel::OnDeinit() {
    modelA().OnDeinit();
    modelB().OnDeinit();
}
}   // namespace GameUI
