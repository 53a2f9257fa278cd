/*
 * Keeps the marks of the current battle and draws them on the minimap. The start of a scene fills
 * the shared table with the default marks; messages then add marks, switch or move them and set
 * respawn times, and Draw reads the result. Both maps are keyed by the mark's id, and a respawn
 * time is accepted only for a mark that already exists.
 */
#include "battle/minimap/map_marks.h"
#include "battle/hud/custom_ui_data.h"
#include "battle/minimap/events.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/view/map_default_marks.h"
#include "battle/world/battle_time_mgr.h"
#include "protocol/messages/battle_map.h"

using GameMsg::MsgMapMark;

FIELDS(MapMarkData, FIELD(m_Id), FIELD(m_icoType), FIELD(m_name))
FIELDS(MapMarkDataObj, FIELD(m_datas))

MinimapHudElemType MapMarkDataMgr::IconType(int id) const {
    const MapMarkData* const row = Get(id);
    return row ? row->m_icoType : MinimapHudElemType::Beast;
}

void MapMarkDataMgr::OnUnload() {
    TableMgr::OnUnload();
    marks.clear();
    bornTimes.clear();
}

void MapMarkDataMgr::Draw(HudMesh& icons, HudMesh& texts, Font& font) const {
    static constexpr Color yellow{1, 0.92f, 0.016f, 1};
    const CustomUIData& ui = CustomUIDataMgr::Instance().GetCustomUIData(CustomUIDataMgr::Minimap);
    for (const auto& [id, mark] : marks) {
        const Vector2 at = MinimapHelper::WorldToScreen(mark.vPos);
        const CustomUIElem* const icon = ui.Icon(mark.ico);
        // A mark that is switched off loses its icon, but not its countdown below.
        if (mark.bMark && icon && icon->sprite) {
            const float size = icon->bound.w * ui.Scale();
            icons.Draw({at.x - size / 2, at.y - size / 2, size, size}, *icon->sprite);
        }
        // Shows a countdown during the last minute.
        const auto bornTime = bornTimes.find(id);
        // An unknown time gives 0, which is outside the range below. The text runs from 60 to 01:
        // 60'999 / 1000 is 60 and 1000 / 1000 is 1.
        const int left =
            bornTime == bornTimes.end() ? 0 : bornTime->second - int(BattleTimeMgr::Instance().BusinessNow());
        if (left >= 1000 && left < 61'000)
            texts.Write(font, Format("{0:D2}", left / 1000), float(ui.nameFontSize) * ui.Scale(), at, yellow);
    }
}

void MapMarkManager::OnStart() {
    MapMarkDataMgr& table = MapMarkDataMgr::Instance();
    for (const MapDefaultMarksData& mark : MapDefaultMarksDataMgr::Instance().Marks())
        table.marks[mark.m_Id] = {mark.m_Id, true, mark.m_pos, table.IconType(mark.m_Id)};
    Listen<&MapMarkManager::OnMarks>(LevelEventDefine::MSG_MAP_MARK);
    Listen<&MapMarkManager::OnBornTime>(LevelEventDefine::MSG_MAPMARK_BORN_TIME);
}

void MapMarkManager::OnMarks(const MapMarkArgs& args) {
    for (const MapMarkItem& item : args.m_mapMarks) {
        // A new id takes over the whole item. For a known one only the flag and the position
        // change, so its icon stays.
        const auto [mark, isNew] = MapMarkDataMgr::Instance().marks.try_emplace(item.idGroup, item);
        if (isNew) continue;
        mark->second.bMark = item.bMark;
        // A zero position counts as "unchanged".
        if (item.vPos != Vector3()) mark->second.vPos = item.vPos;
    }
}

// Each of the two bosses has several group ids, but a single mark.
void MapMarkManager::OnBornTime(const MapMarkBornTimeArgs& args) {
    const auto isOf = [&](int group) {
        return args.idGroup == group || args.idGroup == group + 20 || args.idGroup == group + 40;
    };
    // Groups 101, 121 and 141 lead to the small boss, 102, 122 and 142 to the big one; other
    // groups are mark ids themselves.
    const int id = isOf(101) ? MsgMapMark::SmallBoss : isOf(102) ? MsgMapMark::BigBoss : args.idGroup;
    MapMarkDataMgr& table = MapMarkDataMgr::Instance();
    if (table.marks.contains(id)) table.bornTimes[id] = args.bornTime;
}
