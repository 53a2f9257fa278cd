#include "battle/world/terrain.h"
#include "engine/text/localization.h"
#include "native/battle/battle_map.h"

namespace {
struct MapDataObject {
    std::vector<MapData> staticData;
    HAS_FIELDS;
};
std::string TextOr(const std::string& key) {
    const std::string& text = LocalText(key);
    return text.empty() ? key : text;
}
}   // namespace

FIELDS(MapData, FIELD(LobbyMapId), FIELD(BattleMapId), FIELD(Scene), FIELD(MapBound), FIELD(HighCamera),
       FIELD(LowCamera), FIELD(ClipPlane), FIELD(EngineScene), FIELD(MaskPath), FIELD(FogPath),
       FIELD(FogColor), FIELD(EnvFogBound), FIELD(EnvFogColor), FIELD(ShopRange), FIELD(MapPath),
       FIELD(LobbyMapPath), FIELD(mapName), FIELD(MapEffectID), FIELD(mapDesc))
FIELDS(MapDataObject, FIELD(staticData))

std::string MapData::MapName() const { return TextOr(mapName); }
std::string MapData::MapDesc() const { return TextOr(mapDesc); }

const MapData* MapDataMgr::GetTerrainData(SceneType scene) const {
    const auto row = std::ranges::find(listTerrain_, scene, &MapData::Scene);
    return row == listTerrain_.end() ? nullptr : &*row;
}
const MapData* MapDataMgr::GetTerrainData(int battleMapId) const {
    const auto row = std::ranges::find(listTerrain_, battleMapId, &MapData::BattleMapId);
    return row == listTerrain_.end() ? nullptr : &*row;
}
std::string MapDataMgr::TerrainPath() const {
    const std::string ordinary = "Assets/EditorResources/configs/Terrain/terrains.asset";
    const auto themed = mapTheme_.Manifest.find(ordinary);
    return themed == mapTheme_.Manifest.end() ? ordinary : themed->second;
}
void MapDataMgr::ApplyTheme(const GameTheme* theme) {
    mapTheme_ = theme ? theme->Map : MapTheme();
    if (Loaded()) OnLoad();
}
void MapDataMgr::OnLoad() {
    listTerrain_.clear();
    if (const auto table = ResourcesMgr::Instance().GetRes<MapDataObject>(TerrainPath()))
        listTerrain_ = table->staticData;
    else
        GameLogging::Warn("There is no table of maps: {0}", TerrainPath());
}

float TerrainDataMgr::GetHeight(float x, float z) const { return map_ ? map_->Height(x, z) : 0; }
Vector3 TerrainDataMgr::ClosestTo(Vector3 place) const {
    if (map_) map_->ClosestTo(place.x, place.z);
    return place;
}
Vector2 TerrainDataMgr::GetWorldSize() const {
    Vector2 size;
    if (map_) map_->WorldSize(size.x, size.y);
    return size;
}
