#pragma once
#include "base/singleton.h"
#include "battle/world/battle_map_data.h"
#include "engine/scene_object.h"

// The marks that the minimap shows from the start.
class MapDefaultMarksDataMgr : public TDataSingleton<MapDefaultMarksDataMgr> {
public:
    void LoadAsset(const std::vector<MapDefaultMarksData>& marks) {
        datas_.insert(datas_.end(), marks.begin(), marks.end());
    }

    const std::vector<MapDefaultMarksData>& Marks() const { return datas_; }

protected:
    void OnUnload() override { datas_.clear(); }

private:
    std::vector<MapDefaultMarksData> datas_;
};

// Not used yet. Parent of the map's decorative effects; they are removed if the player has reduced effects.
struct MapEffectManager : Component {
    void WhenStarted() override;
};

// Not used yet. Sets the haze of a scene outside battles.
struct FogMudulator : Component {
    HAS_FIELDS;
    bool EnableFog = false;
    Color FogColor{0.5f, 0.5f, 0.5f, 1};
    float StartDistance = 0, EndDistance = 0;
    void WhenStarted() override;
};
