#pragma once
#include "battle/events/battle_args.h"
#include "battle/hud/hud_kinds.h"
#include "battle/hud/hud_mesh.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

// Places marked on the minimap: camps of creatures, with the time until they respawn.
struct MapMarkData {
    int m_Id = 0;
    MinimapHudElemType m_icoType = MinimapHudElemType::Beast;
    std::string m_name;   // text key
    HAS_FIELDS;
};

struct MapMarkDataObj {
    std::vector<MapMarkData> m_datas;
    HAS_FIELDS;
};

class MapMarkDataMgr : public TableMgr<MapMarkDataMgr, &MapMarkDataObj::m_datas, &MapMarkData::m_Id> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/mapmarktype.asset";
    MinimapHudElemType IconType(int id) const;

    std::map<int, MapMarkItem> marks;   // for the current battle
    std::map<int, int> bornTimes;       // respawn times by the battle's clock, in milliseconds
    void Draw(HudMesh& icons, HudMesh& texts, Font& font) const;

protected:
    void OnUnload() override;
};

// Applies the server's messages about the marks.
class MapMarkManager : public BaseSceneBusiness {
    void OnStart() override;
    void OnMarks(const MapMarkArgs& args);
    void OnBornTime(const MapMarkBornTimeArgs& args);
};
