#pragma once
#include "core/app/port.h"
#include "core/app/universe_parts.h"
#include "core/panels/game_theme.h"

// A theme as it stands in assets/configs/Themes/.
struct ThemeDataObj {
    struct KVStringSerializable {
        std::string key, value;
        HAS_FIELDS;
    };
    std::string name;
    std::string desc;                           // for those who edit it
    std::string timeLimitBegin, timeLimitEnd;   // 2027-02-05 00:00:00; it has a time only with both
    std::string audioState;
    std::vector<std::string> audioBanks;
    std::string uiBasePath, uiThemPath;    // the ordinary templates' folder, and that of the theme's
    std::vector<std::string> uiManifest;   // its templates
    std::vector<KVStringSerializable> mapManifest;
    HAS_FIELDS;
};

// Dresses the client for a feast. The list of themes is read once, at the start: the first one whose time it
// is holds for the run.
class ThemeManager : public TDataSingleton<ThemeManager>, public IReLoad {
public:
    bool NeedLoad() const override { return true; }
    bool IsTheme(std::string_view name) const { return curTheme_ && curTheme_->Name == name; }
    void SetTheme(const std::string& name);   // empty: the ordinary dress

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    const GameTheme* CreateTheme(const std::string& name);   // null: there is none of that name

    std::vector<std::unique_ptr<GameTheme>> themes_;
    const GameTheme* curTheme_ = nullptr;
};

namespace Ports {
PORT(MapDataMgr, ApplyTheme, void(const GameTheme* theme));   // its battle maps in place of the ordinary ones
}
