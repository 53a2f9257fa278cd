/*
 * Maps the names of logic classes to functions that create them. The lookup by panel name goes
 * through the panel's entry in UIUniverseInfoMgr to the class name, so a panel that is not listed
 * there has no class.
 */
#include "core/panels/panel_classes.h"
#include "base/class_name.h"
#include "base/game_logging.h"
#include "base/singleton.h"
#include "core/panels/theme_manager.h"
#include "core/panels/ui_info.h"
#include <map>

namespace {
std::map<std::string, Ref<GameUI::UIPanelBusinessBase> (*)(), std::less<>> makers;

// While the panel's theme is in force, only the class for that theme will do: `Lobby` with the
// theme `Spring` needs `Lobby_Spring`, without falling back to the normal class. Otherwise `logic`
// goes before the panel's name.
auto Find(const UIUniverseInfo& panel) {
    const bool isFestive = !panel.theme.empty() && ThemeManager::Instance().IsTheme(panel.theme);
    return makers.find(isFestive             ? panel.name + '_' + panel.theme
                       : panel.logic.empty() ? panel.name
                                             : panel.logic);
}

auto Find(const std::string& panelName) {
    const UIUniverseInfo* const panel = UIUniverseInfoMgr::Instance().GetInfo(panelName);
    return panel ? Find(*panel) : makers.end();
}
}   // namespace

// A class added later under the same short name replaces the earlier one.
void PanelClasses::Add(const std::type_info& type, Make create) { makers[ShortClassName(type)] = create; }
static const AtReset reset(PanelClasses::ForgetAll);
void PanelClasses::ForgetAll() { makers.clear(); }
bool PanelClasses::Has(const std::string& panelName) { return Find(panelName) != makers.end(); }

Ref<GameUI::UIPanelBusinessBase> PanelClasses::Create(const std::string& panelName) {
    if (const auto found = Find(panelName); found != makers.end()) return found->second();
    GameLogging::Warn("Screen {0} has no logic class", panelName);
    return nullptr;
}

std::vector<std::string> PanelClasses::Built() {
    std::vector<std::string> names;
    for (const UIUniverseInfo& panel : UIUniverseInfoMgr::Instance().Panels())
        if (Find(panel) != makers.end()) names.push_back(panel.name);
    return names;
}
