#pragma once
#include "core/app/port.h"
#include "core/app/universe_parts.h"
#include "core/panels/game_theme.h"

// A theme as stored in assets/configs/Themes/.
struct ThemeDataObj {
    struct KVStringSerializable {
        std::string key, value;
        HAS_FIELDS;
    };

    std::string name;
    std::string desc;                           // a note for editors
    std::string timeLimitBegin, timeLimitEnd;   // 2027-02-05 00:00:00; ignored unless both are set
    std::string audioState;
    std::vector<std::string> audioBanks;
    std::string uiBasePath, uiThemPath;    // folders of the normal templates, and of the theme's
    std::vector<std::string> uiManifest;   // the theme's templates
    std::vector<KVStringSerializable> mapManifest;
    HAS_FIELDS;
};

// Applies festive themes to the client. The list of themes is read at startup, and again after an update of
// the files; the first theme that is valid at that moment is used.
class ThemeManager : public TDataSingleton<ThemeManager>, public IReLoad {
public:
    bool NeedLoad() const override { return true; }
    bool IsTheme(std::string_view name) const { return curTheme_ && curTheme_->Name == name; }
    void SetTheme(const std::string& name);   // empty: no theme

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    const GameTheme* CreateTheme(const std::string& name);   // null if there is none with that name

    std::vector<std::unique_ptr<GameTheme>> themes_;
    const GameTheme* curTheme_ = nullptr;
};

namespace Ports {
// Replaces the normal battle maps with the theme's.
PORT(MapDataMgr, ApplyTheme, void(const GameTheme* theme));
}   // namespace Ports
