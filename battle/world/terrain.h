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
    float DefaultHeight = 0;         // of the ground, for the marks of skills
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
    void InitTerrainInfo(const MapData& map) { defaultHeight_ = map.DefaultHeight; }
    float GetDefaultHeight() const { return defaultHeight_; }   // -1 before the first battle
    bool HasMap() const { return map_; }
    float GetHeight(float x, float z) const;
    Vector3 ClosestTo(Vector3 place) const;      // where somebody can stand
    Vector2 GetWorldPos() const { return {}; }   // where it begins
    Vector2 GetWorldSize() const;

    void SetMap(const BattleMap* map) { map_ = map; }   // by the map's module; null: it has gone

private:
    float defaultHeight_ = -1;
    const BattleMap* map_ = nullptr;
};

// How long things take to load, as measured: what takes longest is loaded first.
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
    int GetCostTime(const std::string& path) const;   // 0: nobody has measured it; so the next, for `count`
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
