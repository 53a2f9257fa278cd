/*
 * Reads a list of control names from a file and sets each named control active or inactive. Names
 * without a control are skipped, and if a name is listed twice, the later entry wins.
 */
#include "core/panels/parts/ui_com_dic_switch.h"
#include "base/format.h"
#include "core/assets/resources_mgr.h"

FIELDS(ComSwitchElement, FIELD(key), FIELD(active))
FIELDS(UIComDicSwitch, FIELD(lstData))

void UIComDicSwitch::RefreshToComDic(const std::string& configName,
                                     const GameUI::ComponentDictionary& controls) {
    // A panel without a file is normal, so its absence is checked first and isn't reported.
    const std::string path = Format("Assets/EditorResources/configs/UIComDicSwitch/{0}.asset", configName);
    ResourcesMgr& resources = ResourcesMgr::Instance();
    if (!resources.Exist(path)) return;
    if (const auto switches = resources.GetRes<UIComDicSwitch>(path))
        for (const ComSwitchElement& element : switches->lstData)
            if (GameUI::UIComponent* const control = controls[element.key])
                control->SetActive(element.active);
}
