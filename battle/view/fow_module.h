#pragma once
#include "battle/world/terrain.h"
#include "core/app/universe_parts.h"
#include "engine/render/texture.h"

// Why somebody isn't seen, and where he stands; bits.
enum VisibleCause {
    NORMAL = 0,
    IN_FOG = 1,
    IN_GRASS = 2,
    HERMIT = 4,   // hidden by magic
    ANTI_HERMIT = 8,
    DISAPPEAR = 16,
    NO_OBJ = 32,
    IN_WATER = 64
};

// What the player's side sees of the battle's map.
class FOWModuleDataMgr : public TDataSingleton<FOWModuleDataMgr> {
public:
    static constexpr int size = 128;
    Ref<Texture> texture0;   // the map from above: 255 where it sees
    Vector4 param;   // how that lies on the ground: x, z, and how much of it a metre is, along z and x

    void InitTexture();
    void InitBound();
    void InitCamp(int camp, bool spectator);
    void SetActiveCamp(int camp);
    void OpenAllVisible(bool open);   // for whoever may
    void Update();                    // the texture, when something has changed

    bool IsVisible(int target, int& cause) const;   // an actor; without a map everybody is seen
    static inline bool (*Judge)(int target, int& cause) = nullptr;   // in place of the map, in tests
    bool IsVisible(float x, float z, int& cause) const;
    bool IsVisible(float x, float z) const {
        int cause = 0;
        return IsVisible(x, z, cause);
    }

protected:
    void OnUnload() override { texture0 = nullptr; }

private:
    std::uint32_t drawn_ = 0;   // the map's version
};

// Gives the battle's scene what its map says of sight and haze.
class FOWModule final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
    void OnEvent_AllUser();
    static void SetEnvFog(const MapData& terrain);
    // Where the battle server grants favours, the player may do without fog and haze.
    void OnBattleStart();
    void OnFog(bool shown, bool);
    void OnRealFog(bool shown, bool);
    bool haze_ = false;   // the map has one
};
