#pragma once
#include "core/app/universe_parts.h"
#include "core/app/universe_ui.h"
#include "core/assets/table_mgr.h"

struct GameTheme;

// Screens of a higher layer are drawn over those of a lower one.
enum class EUIPanelLayer : int { Min, Normal, TopWin, Novice, Loading, Message, Max };
std::span<const EnumText> EnumTexts(EUIPanelLayer);

// How a panel is shown: a line of assets/configs/UI/uiuniverses.json.
struct UIUniverseInfo {
    std::string name;     // the name by which it is opened
    std::string uiName;   // its template; empty: named like the panel
    std::string logic;    // the class of its logic; empty: named like the panel
    std::string theme;    // while this theme is active, the class is NAME_THEME
    EUIPanelType type = EUIPanelType::Normal;
    EUIPanelLayer layer = EUIPanelLayer::Normal;
    HAS_FIELDS;

    const std::string& UIName() const { return uiName.empty() ? name : uiName; }
};

struct UIUniverseInfosObject {
    std::vector<UIUniverseInfo> lstPanels;
    HAS_FIELDS;
};

// The paths of a template for a screen or control: a line of assets/configs/UI/uimanifest.json.
struct UIInfo {
    std::string uiName;
    std::string asset16r9;   // for normal screens
    std::string asset17r9;   // for wider screens; may be empty
    std::string asset4r3;    // for screens that are almost as high as wide; may be empty
    HAS_FIELDS;
};

struct UIManifestObject {
    std::vector<UIInfo> uiManifest;
    HAS_FIELDS;
};

// No screen can be shown without these two tables, so they are loaded on first use, and stay loaded.
struct UIUniverseInfoMgr
    : TableMgr<UIUniverseInfoMgr, &UIUniverseInfosObject::lstPanels, &UIUniverseInfo::name>,
      IReLoad {
    static constexpr const char* path = "Assets/EditorResources/configs/UI/uiuniverses.asset";
    const std::vector<UIUniverseInfo>& Panels();
    const UIUniverseInfo* GetInfo(const std::string& name);   // null if there is none
    bool NeedLoad() const override { return true; }
};

class UIManifestMgr : public TableMgr<UIManifestMgr, &UIManifestObject::uiManifest, &UIInfo::uiName>,
                      public IReLoad {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/UI/uimanifest.asset";
    const UIInfo* GetInfo(const std::string& name);
    // The path of a template for the device's screen. Templates that aren't in the table are in
    // assets/layouts/, by their names.
    std::string GetPanelPath(const std::string& name);
    void ApplyTheme(const GameTheme* theme);   // uses the theme's templates instead of the normal ones
    bool NeedLoad() const override { return true; }

private:
    OrderedMap<std::string, std::string> uiTheme_;
};
