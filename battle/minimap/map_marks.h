#pragma once
#include "battle/events/battle_args.h"
#include "battle/hud/hud_kinds.h"
#include "battle/hud/hud_mesh.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

// Places that the minimap shows: camps of creatures, and how long until they are back.
struct MapMarkData {
    int m_Id = 0;
    MinimapHudElemType m_icoType = MinimapHudElemType::Beast;
    std::string m_name;   // a text's key
    HAS_FIELDS;
};
struct MapMarkDataObj {
    std::vector<MapMarkData> m_datas;
    HAS_FIELDS;
};
class MapMarkDataMgr : public TableMgr<MapMarkDataMgr, &MapMarkDataObj::m_datas, &MapMarkData::m_Id> {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/mapmarktype.asset",
                                *missing = "The minimap has no kinds of marks {0}";
    MinimapHudElemType IconType(int id) const;

    std::map<int, MapMarkItem> marks;   // of this battle
    std::map<int, int> bornTimes;       // by the battle's clock, in milliseconds
    void Draw(HudMesh& icons, HudMesh& texts, Font& font) const;

protected:
    void OnUnload() override;
};

// Takes over what the server says of them.
class MapMarkManager : public BaseSceneBusiness {
    void OnStart() override;
    void OnMarks(const MapMarkArgs& args);
    void OnBornTime(const MapMarkBornTimeArgs& args);
};
