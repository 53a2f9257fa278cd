#pragma once
#include "base/vector.h"
#include "core/app/scene_type.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "core/panels/game_theme.h"

class BattleMap;

// A battle's map, as the lobby, the battle server and the client know it.
struct MapData {
    int LobbyMapId = 0, BattleMapId = 0;
    SceneType Scene{};
    Vector4 MapBound;                // where the camera may be: least x and y, greatest x and y
    Vector3 HighCamera, LowCamera;   // from its target
    Vector2 ClipPlane;               // what the camera draws: from here, to there
    std::vector<std::string> EngineScene;
    std::string MaskPath, FogPath;   // packages' files: where one can walk, and see
    Color FogColor;
    Vector2 EnvFogBound;   // where the haze begins and ends; 0, 0: there is none
    Color EnvFogColor;
    float ShopRange = 0;
    std::string MapPath, LobbyMapPath;   // its pictures, in the battle and in the lobby
    std::string mapName, mapDesc;
    int MapEffectID = 0;
    HAS_FIELDS;

    std::string MapName() const;   // in the player's language, like the next
    std::string MapDesc() const;
};

class MapDataMgr : public TDataSingleton<MapDataMgr>, public IReLoad {
public:
    const MapData* GetTerrainData(SceneType scene) const;   // null: there is none; so the next
    const MapData* GetTerrainData(int battleMapId) const;
    const std::vector<MapData>& All() const { return listTerrain_; }
    SceneType CurSceneType{};   // of the training that the player has chosen

    void ApplyTheme(const GameTheme* theme);   // its maps in place of the ordinary ones; null: these
    std::string TerrainPath() const;
    bool NeedLoad() const override { return true; }

protected:
    void OnLoad() override;
    void OnUnload() override { listTerrain_.clear(); }

private:
    std::vector<MapData> listTerrain_;
    MapTheme mapTheme_;
};

// The ground of the battle that is on.
class TerrainDataMgr : public TDataSingleton<TerrainDataMgr> {
public:
    bool HasMap() const { return map_; }
    float GetHeight(float x, float z) const;
    Vector3 ClosestTo(Vector3 place) const;      // where somebody can stand
    Vector2 GetWorldPos() const { return {}; }   // where it begins
    Vector2 GetWorldSize() const;

    void SetMap(const BattleMap* map) { map_ = map; }   // by the map's module; null: it has gone

private:
    const BattleMap* map_ = nullptr;
};
