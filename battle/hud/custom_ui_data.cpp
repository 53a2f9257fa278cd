/*
 * Loads six numbered layout files and packs the images they name into two atlases, one shared by
 * the bar layouts and one for the minimap. OnLoad must keep its order: the layouts are read first,
 * then each element gets its kind, and packing comes last because it reads the paths and writes
 * the sprites back into the same layouts. PackMinimap can be called again later to rebuild the
 * minimap's atlas alone.
 */
#include "battle/hud/custom_ui_data.h"
#include "core/assets/resources_mgr.h"
#include "core/ui/ui_root.h"

FIELDS(CustomUIElem, FIELD(type), FIELD(bound), FIELD(spriteRes))
FIELDS(CustomUIData, FIELD(fScale), FIELD(size), FIELD(nameFontSize), FIELD(nameFontAdvance),
       FIELD(levelFontSize), FIELD(lstElem), FIELD(lstSprite))
FIELDS(CustomUIDataObject, FIELD(m_data))

float CustomUIData::Scale() const { return fScale * DPIScale * UIRoot::Instance().Scale(); }

// The enum value is the index in lstElem, so the order of elements in the file matters. The cast
// turns a negative value into a huge one, which gives null too.
const CustomUIElem* CustomUIData::Icon(MinimapHudElemType icon) const {
    return std::size_t(icon) < lstElem.size() ? &lstElem[std::size_t(icon)] : nullptr;
}

static void Pack(std::optional<SpriteAtlasPacker>& atlas, const std::vector<CustomUIData*>& layouts,
                 const std::vector<std::string>& more = {}) {
    // emplace destroys the previous atlas, so packing again starts empty and the sprites below are
    // all fetched anew.
    atlas.emplace("HUD", SpriteAtlasPacker::MaxWidth, SpriteAtlasPacker::MaxHeight, 0.5f);
    const auto add = [&](const std::string& path) {
        if (!path.empty()) atlas->AddPackedSprite(path);
    };
    for (const CustomUIData* const layout : layouts) {
        for (const CustomUIElem& elem : layout->lstElem) add(elem.spriteRes);
        std::ranges::for_each(layout->lstSprite, add);
    }
    std::ranges::for_each(more, add);
    atlas->ApplyAtlas();
    atlas->GetAtlasTexture()->smooth = true;
    for (CustomUIData* const layout : layouts) {
        for (CustomUIElem& elem : layout->lstElem) elem.sprite = atlas->GetSprite(elem.spriteRes);
        // Keeps Sprites parallel to lstSprite: without this, a second PackMinimap would append the
        // new sprites behind the old ones.
        layout->Sprites.clear();
        for (const std::string& path : layout->lstSprite) layout->Sprites.push_back(atlas->GetSprite(path));
    }
}

static HeroHudElemType KindOf(CustomUIDataMgr::Layout layout, int type) {
    using enum HeroHudElemType;
    using Kinds = std::span<const HeroHudElemType>;
    static constexpr HeroHudElemType actors[] = {BG, Name, HP, TIME_BACKGROUND, TIME_PROGRESS},
                                     wards[] = {None, HP, TIME_BACKGROUND, TIME_PROGRESS};
    if (layout == CustomUIDataMgr::Heroes) return HeroHudElemType(type);
    // Type 1 means HP for wards but Name in the other table; a type outside the table, such as 7
    // or -1, becomes None.
    const Kinds kinds = layout == CustomUIDataMgr::Wards ? Kinds(wards) : Kinds(actors);
    return std::size_t(type) < kinds.size() ? kinds[type] : None;
}

void CustomUIDataMgr::OnLoad() {
    for (int id = 0; id < LayoutCount; ++id) {
        const std::string path = Format("{0}ui_{1}.asset", "Assets/EditorResources/CustomUI/", id);
        CustomUIData& layout = layouts_[id];
        if (auto file = ResourcesMgr::Instance().GetRes<CustomUIDataObject>(path))
            layout = std::move(file->m_data);
        else
            GameLogging::Error("The health bar layout is missing: {0}", path);
        for (CustomUIElem& elem : layout.lstElem) elem.kind = KindOf(Layout(id), elem.type);
    }
    Pack(barAtlas_,
         {&layouts_[Heroes], &layouts_[Actors], &layouts_[Buildings], &layouts_[Wards], &layouts_[Bosses]});
    PackMinimap({});
}

void CustomUIDataMgr::OnUnload() {
    layouts_ = {};
    barAtlas_.reset();
    minimap_.reset();
}

void CustomUIDataMgr::PackMinimap(const std::vector<std::string>& more) {
    Pack(minimap_, {&layouts_[Minimap]}, more);
}

Ref<Sprite> CustomUIDataMgr::MinimapSprite(const std::string& path) const {
    return minimap_ ? minimap_->GetSprite(path) : nullptr;
}
