/*
 * Finds out how a panel is shown and which template file it uses. Both tables load themselves when
 * first asked. GetPanelPath picks a path for the screen's aspect ratio, then lets the active theme
 * replace it.
 */
#include "core/panels/ui_info.h"
#include "core/panels/game_theme.h"
#include "core/ui/ui_control.h"

std::span<const EnumText> EnumTexts(EUIPanelType) {
    static constexpr EnumText texts[] = {{"Normal", 0}, {"Newpage", 1}, {"Global", 2}, {"Scene", 3}};
    return texts;
}

std::span<const EnumText> EnumTexts(EUIPanelLayer) {
    static constexpr EnumText texts[] = {{"Min", 0},     {"Normal", 1},  {"TopWin", 2}, {"Novice", 3},
                                         {"Loading", 4}, {"Message", 5}, {"Max", 6}};
    return texts;
}
FIELDS(UIUniverseInfo, FIELD(name), FIELD(uiName), FIELD(logic), FIELD(theme), FIELD(type), FIELD(layer))
FIELDS(UIUniverseInfosObject, FIELD(lstPanels))
FIELDS(UIInfo, FIELD(uiName), FIELD(asset16r9), FIELD(asset17r9), FIELD(asset4r3))
FIELDS(UIManifestObject, FIELD(uiManifest))

const std::vector<UIUniverseInfo>& UIUniverseInfoMgr::Panels() {
    if (!Loaded()) Load();
    return All();
}

const UIUniverseInfo* UIUniverseInfoMgr::GetInfo(const std::string& name) {
    if (!Loaded()) Load();
    return Get(name);
}

const UIInfo* UIManifestMgr::GetInfo(const std::string& name) {
    if (!Loaded()) Load();
    return Get(name);
}

std::string UIManifestMgr::GetPanelPath(const std::string& name) {
    // Slightly above 16/9 (1.7778) and 4/3 (1.3333), so that rounding doesn't move a screen with
    // exactly those ratios into the wrong group.
    constexpr float f16_9 = 1.7787777f, f4_3 = 1.3343333f;
    std::string path = Format("Assets/EditorResources/layouts/{0}.layout", name);
    if (const UIInfo* const info = GetInfo(name)) {
        const float ratio = UIControl::Instance().ScreenRatio();
        // A template without a version for this ratio falls through to asset16r9.
        if (ratio > f16_9 && !info->asset17r9.empty())
            path = info->asset17r9;
        else if (ratio <= f4_3 && !info->asset4r3.empty())
            path = info->asset4r3;
        else
            path = info->asset16r9;
    }
    // The theme is looked up by the final path, so it needs an entry for each aspect version that
    // it replaces.
    const auto replaced = uiTheme_.find(path);
    return replaced == uiTheme_.end() ? path : replaced->second;
}

void UIManifestMgr::ApplyTheme(const GameTheme* theme) {
    // This is a copy, so the theme may be deleted later. Null empties the map, which brings back
    // the normal templates.
    uiTheme_ = theme ? theme->UI.Manifest : OrderedMap<std::string, std::string>();
}
