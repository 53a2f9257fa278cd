#pragma once
#include "battle/world/terrain.h"
#include "core/app/universe_parts.h"
#include "engine/render/texture.h"

// Bit flags: why an actor isn't visible, and what it stands in.
enum VisibleCause {
    NORMAL = 0,
    IN_FOG = 1,
    IN_GRASS = 2,
    HERMIT = 4,   // hidden by a skill
    ANTI_HERMIT = 8,
    DISAPPEAR = 16,
    NO_OBJ = 32,
    IN_WATER = 64
};

// The part of the battle's map that the player's team can see.
class FOWModuleDataMgr : public TDataSingleton<FOWModuleDataMgr> {
public:
    static constexpr int size = 128;
    Ref<Texture> texture0;   // top-down picture of the map; 255: visible
    Vector4 param;   // position of the texture on the ground: x, z, 1 / length along z, 1 / length along x

    void InitTexture();
    void InitBound();
    void InitCamp(int camp, bool isSpectator);
    void SetActiveCamp(int camp);
    void OpenAllVisible(bool open);   // makes everything visible, if the player may lift the fog
    void Update();                    // updates the texture if the visible area has changed

    bool IsVisible(int target, int& cause) const;   // for an actor; always true without a map
    static inline bool (*VisibilityOverride)(int target, int& cause) = nullptr;   // replaces the map in tests
    bool IsVisible(float x, float z, int& cause) const;

    bool IsVisible(float x, float z) const {
        int cause = 0;
        return IsVisible(x, z, cause);
    }

protected:
    void OnUnload() override { texture0 = nullptr; }

private:
    std::uint32_t drawnVersion_ = 0;   // the map's, when the texture was drawn
};

// Sets up fog and haze for the battle's scene, as its map defines them.
class FOWModule final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
    void OnEvent_AllUser();
    static void SetEnvFog(const MapData& terrain);
    // If the battle server accepts cheats, the player may turn off fog and haze.
    void OnBattleStart();
    void OnFog(bool shown);
    void OnRealFog(bool shown);
    bool hasHaze_ = false;
};
