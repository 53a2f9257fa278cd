/*
 * Loads the table of maps and the table of cost times and answers lookups in them; it also
 * forwards questions about heights and places to the battle's map. OnLoad must have filled a table
 * before a lookup can find a row. The path of the map table depends on the current theme, so
 * changing the theme loads it again.
 */
#include "battle/world/terrain.h"
#include "engine/text/localization.h"
#include "native/battle/battle_map.h"

namespace {
struct MapDataObject {
    std::vector<MapData> staticData;
    HAS_FIELDS;
};

// A key without a text is returned itself, so a missing translation stays visible.
std::string TextOr(const std::string& key) {
    const std::string& text = LocalText(key);
    return text.empty() ? key : text;
}
}   // namespace

FIELDS(MapData, FIELD(LobbyMapId), FIELD(BattleMapId), FIELD(Scene), FIELD(MapBound), FIELD(HighCamera),
       FIELD(LowCamera), FIELD(ClipPlane), FIELD(DefaultHeight), FIELD(EngineScene), FIELD(MaskPath),
       FIELD(FogPath), FIELD(FogColor), FIELD(EnvFogBound), FIELD(EnvFogColor), FIELD(ShopRange),
       FIELD(MapPath), FIELD(LobbyMapPath), FIELD(mapName), FIELD(MapEffectID), FIELD(mapDesc))
FIELDS(MapDataObject, FIELD(staticData))
FIELDS(PrefabProfilerData::ItemPrefab, FIELD(path), FIELD(time))
FIELDS(PrefabProfilerData::ItemActorSkinId, FIELD(id), FIELD(time))
FIELDS(PrefabProfilerData, FIELD(prefabProfiler), FIELD(actorSkinProfiler), FIELD(aiActorSkinProfiler),
       FIELD(fxSkinProfiler), FIELD(uiFxSkinProfiler))
FIELDS(PrefabProfilerDataObj, FIELD(staticData))

std::string MapData::MapName() const { return TextOr(mapName); }
std::string MapData::MapDesc() const { return TextOr(mapDesc); }

const MapData* MapDataMgr::GetTerrainData(SceneType scene) const {
    // The first matching row wins. The pointer leads into maps_ and becomes invalid when OnLoad
    // fills it again, for example after ApplyTheme.
    const auto row = std::ranges::find(maps_, scene, &MapData::Scene);
    return row == maps_.end() ? nullptr : &*row;
}

const MapData* MapDataMgr::GetTerrainData(int battleMapId) const {
    const auto row = std::ranges::find(maps_, battleMapId, &MapData::BattleMapId);
    return row == maps_.end() ? nullptr : &*row;
}

std::string MapDataMgr::TerrainPath() const {
    const std::string ordinary = "Assets/EditorResources/configs/Terrain/terrains.asset";
    // A theme can replace the table by listing the ordinary path as a key in its manifest.
    const auto themed = mapTheme_.Manifest.find(ordinary);
    return themed == mapTheme_.Manifest.end() ? ordinary : themed->second;
}

void MapDataMgr::ApplyTheme(const GameTheme* theme) {
    mapTheme_ = theme ? theme->Map : MapTheme();
    // The theme is set first because OnLoad reads it through TerrainPath. Before the first load
    // nothing more is needed: OnLoad will use it then.
    if (Loaded()) OnLoad();
}

void MapDataMgr::OnLoad() {
    // Drops the old theme's rows even if the new table is missing.
    maps_.clear();
    if (const auto table = ResourcesMgr::Instance().GetRes<MapDataObject>(TerrainPath()))
        maps_ = table->staticData;
    else
        GameLogging::Warn("The map table is missing: {0}", TerrainPath());
}

float TerrainDataMgr::GetHeight(float x, float z) const { return map_ ? map_->Height(x, z) : 0; }

Vector3 TerrainDataMgr::ClosestTo(Vector3 place) const {
    // Works on the copy in place; y stays as given.
    if (map_) map_->ClosestTo(place.x, place.z);
    return place;
}

Vector2 TerrainDataMgr::GetWorldSize() const {
    Vector2 size;
    if (map_) map_->WorldSize(size.x, size.y);
    return size;
}

void PrefabProfilerDataMgr::OnLoad() {
    const auto table = ResourcesMgr::Instance().GetRes<PrefabProfilerDataObj>(
        "Assets/EditorResources/configs/Map/PrefabProfiler.asset");
    if (!table) return;
    const PrefabProfilerData& data = table->staticData;
    // If a path occurs twice, the later row wins.
    for (const auto& prefab : data.prefabProfiler) prefabs_[prefab.path] = prefab.time;
    const auto take = [](const std::vector<PrefabProfilerData::ItemActorSkinId>& rows, Times& times) {
        for (const auto& row : rows) times[row.id] = row.time;
    };
    take(data.actorSkinProfiler, actor_);
    take(data.aiActorSkinProfiler, ai_);
    take(data.fxSkinProfiler, fx_);
    take(data.uiFxSkinProfiler, uiFx_);
}

void PrefabProfilerDataMgr::OnUnload() {
    prefabs_.clear();
    for (Times* const times : {&actor_, &ai_, &fx_, &uiFx_}) times->clear();
}

int PrefabProfilerDataMgr::GetCostTime(const std::string& path) const {
    const auto found = prefabs_.find(path);
    if (found != prefabs_.end()) return found->second;
    return 0;
}

int PrefabProfilerDataMgr::Cost(const Times& times, std::int64_t skin, int count) {
    const auto found = times.find(skin);
    // A skin without a row costs 0; a time of 30 with a count of 3 gives 90.
    if (found != times.end()) return found->second * count;
    return 0;
}
