#pragma once
#include "base/vector.h"
#include "core/app/scene_type.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "core/panels/game_theme.h"

class BattleMap;

// The map of a battle, with its ids in the lobby and on the battle server.
struct MapData {
    int LobbyMapId = 0, BattleMapId = 0;
    SceneType Scene{};
    Vector4 MapBound;                // limits of the camera's target: minimum x and z, maximum x and z
    Vector3 HighCamera, LowCamera;   // camera offsets from its target
    Vector2 ClipPlane;               // near and far clip distances of the camera
    float DefaultHeight = 0;         // height of the ground for skill marks
    std::vector<std::string> EngineScene;
    std::string MaskPath, FogPath;   // files that say where actors can walk and see
    Color FogColor;
    Vector2 EnvFogBound;   // start and end of the haze; 0, 0: no haze
    Color EnvFogColor;
    float ShopRange = 0;
    std::string MapPath, LobbyMapPath;   // its picture in the battle, and in the lobby
    std::string mapName, mapDesc;
    int MapEffectID = 0;
    HAS_FIELDS;

    std::string MapName() const;   // localized, like MapDesc
    std::string MapDesc() const;
};

class MapDataMgr : public TDataSingleton<MapDataMgr>, public IReLoad {
public:
    const MapData* GetTerrainData(SceneType scene) const;   // null if there is none
    const MapData* GetTerrainData(int battleMapId) const;
    const std::vector<MapData>& All() const { return maps_; }
    SceneType CurSceneType{};   // scene of the training that the player has selected

    void ApplyTheme(const GameTheme* theme);   // uses the theme's maps; null: the default ones
    std::string TerrainPath() const;
    bool NeedLoad() const override { return true; }

protected:
    void OnLoad() override;
    void OnUnload() override { maps_.clear(); }

private:
    std::vector<MapData> maps_;
    MapTheme mapTheme_;
};

// The ground of the current battle.
class TerrainDataMgr : public TDataSingleton<TerrainDataMgr> {
public:
    void InitTerrainInfo(const MapData& map) { defaultHeight_ = map.DefaultHeight; }
    float GetDefaultHeight() const { return defaultHeight_; }   // -1 before the first battle
    bool HasMap() const { return map_; }
    float GetHeight(float x, float z) const;
    Vector3 ClosestTo(Vector3 place) const;      // the closest walkable position
    Vector2 GetWorldPos() const { return {}; }   // the map's origin
    Vector2 GetWorldSize() const;

    void SetMap(const BattleMap* map) { map_ = map; }   // called by the map's module; null: the map is gone

private:
    float defaultHeight_ = -1;
    const BattleMap* map_ = nullptr;
};

// Measured loading times of what battles preload.
struct PrefabProfilerData {
    struct ItemPrefab {
        std::string path;
        int time = 0;
        HAS_FIELDS;
    };

    struct ItemActorSkinId {
        std::int64_t id = 0;
        int time = 0;
        HAS_FIELDS;
    };

    std::vector<ItemPrefab> prefabProfiler;
    std::vector<ItemActorSkinId> actorSkinProfiler, aiActorSkinProfiler, fxSkinProfiler, uiFxSkinProfiler;
    HAS_FIELDS;
};

struct PrefabProfilerDataObj {
    PrefabProfilerData staticData;
    HAS_FIELDS;
};

class PrefabProfilerDataMgr : public TDataSingleton<PrefabProfilerDataMgr> {
public:
    // Times are 0 if not measured. With `count`: the time for that many pieces.
    int GetCostTime(const std::string& path) const;
    int GetActorCostTime(std::int64_t skin, int count) const { return Cost(actor_, skin, count); }
    int GetAiCostTime(std::int64_t skin, int count) const { return Cost(ai_, skin, count); }
    int GetFxCostTime(std::int64_t skin, int count) const { return Cost(fx_, skin, count); }
    int GetUiFxCostTime(std::int64_t skin, int count) const { return Cost(uiFx_, skin, count); }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    using Times = std::unordered_map<std::int64_t, int>;
    static int Cost(const Times& times, std::int64_t skin, int count);
    std::unordered_map<std::string, int> prefabs_;
    Times actor_, ai_, fx_, uiFx_;
};
