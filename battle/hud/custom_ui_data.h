#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include "battle/hud/hud_kinds.h"
#include "core/assets/sprite_atlas.h"
#include <array>

// Layouts of the bars, texts and images above actors, and of the minimap's marks: the files in
// assets/CustomUI/. Positions are in UI units; the actor's head is at x = size.x / 2, y = 0.
struct CustomUIElem {
    int type = 0;   // kind of element; the numbers depend on the layout
    Rect bound;
    std::string spriteRes;   // path of its sprite
    HAS_FIELDS;
    // Derived from `type`; the minimap uses the element's index instead.
    HeroHudElemType kind = HeroHudElemType::None;
    Ref<Sprite> sprite;   // null if it has no image
};

struct CustomUIData {
    float fScale = 1;
    Vector2 size;
    int nameFontSize = 14, nameFontAdvance = 0, levelFontSize = 12;
    std::vector<CustomUIElem> lstElem;    // in drawing order
    std::vector<std::string> lstSprite;   // paths of further images, referenced by index
    HAS_FIELDS;

    float DPIScale = 1;   // for the enlarged minimap
    std::vector<Ref<Sprite>> Sprites;
    float Scale() const;                                       // pixels per unit
    const CustomUIElem* Icon(MinimapHudElemType icon) const;   // null if there is none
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

    // Packs the minimap's marks and other images into one texture, from which MinimapSprite finds them by
    // path.
    void PackMinimap(const std::vector<std::string>& more);
    Ref<Sprite> MinimapSprite(const std::string& path) const;   // null if it isn't packed

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    std::array<CustomUIData, LayoutCount> layouts_;
    std::optional<SpriteAtlasPacker> barAtlas_, minimap_;
};
