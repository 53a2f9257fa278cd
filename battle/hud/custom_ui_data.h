#pragma once
#include "base/singleton.h"
#include "battle/hud/hud_kinds.h"
#include "core/assets/sprite_atlas.h"
#include <array>

// Where each bar, text and picture lies that floats over actors, and the marks of the minimap: the files of
// assets/CustomUI/. Places are UI units from the actor's head, the layout's middle.
struct CustomUIElem {
    int type = 0;   // what it is, by a number that each layout has for it
    Rect bound;
    std::string spriteRes;   // its path
    HAS_FIELDS;
    HeroHudElemType kind = HeroHudElemType::None;   // by that number; the minimap goes by the order
    Ref<Sprite> sprite;                             // none: it has no picture
};
struct CustomUIData {
    float fScale = 1;
    Vector2 size;
    int nameFontSize = 14, nameFontAdvance = 0, levelFontSize = 12;
    std::vector<CustomUIElem> lstElem;    // in the order of drawing
    std::vector<std::string> lstSprite;   // paths of pictures that are known by their number
    HAS_FIELDS;

    float DPIScale = 1;   // of an enlarged minimap
    std::vector<Ref<Sprite>> Sprites;
    float Scale() const;                                       // pixels to a unit
    const CustomUIElem* Icon(MinimapHudElemType icon) const;   // null: it has none
};
struct CustomUIDataObject {
    CustomUIData m_data;
    HAS_FIELDS;
};

class CustomUIDataMgr : public TDataSingleton<CustomUIDataMgr> {
public:
    enum Layout { Heroes, Actors, Buildings, Minimap, Wards, Bosses, LayoutCount };
    const CustomUIData& GetCustomUIData(Layout id) const { return layouts_[id]; }
    void OnMinimap(float scale) { layouts_[Minimap].DPIScale = scale; }

    // Marks of the minimap are drawn with others' pictures, which lie on their texture then: found by their
    // path.
    void PackMinimap(const std::vector<std::string>& more);
    Ref<Sprite> MinimapSprite(const std::string& path) const;   // none: it isn't packed

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    std::array<CustomUIData, LayoutCount> layouts_;
    std::optional<SpriteAtlasPacker> bars_, minimap_;
};
