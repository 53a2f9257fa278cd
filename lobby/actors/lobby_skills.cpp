/*
 * Localizes the skill texts shown outside of battles and finds a room's talents: the room's type
 * leads to its mode, the mode to a talent type, and that to a row of ids.
 */
#include "lobby/actors/lobby_skills.h"
#include "engine/text/localization.h"
#include "lobby/rooms/modes.h"

FIELDS(SkillPropertyItemData, FIELD(title), FIELD(Values))
FIELDS(LobbySkillData, FIELD(Id), FIELD(name), FIELD(IcoPath), FIELD(PicPath), FIELD(GrowPropertys))
FIELDS(LobbySkillDataObj, FIELD(m_skill))
FIELDS(TalentSkillsData, FIELD(type), FIELD(ids))
FIELDS(TalentSkillsObject, FIELD(staticData))

std::string SkillPropertyItemData::Title() const { return LocalTextOr(title); }
std::string LobbySkillData::Name() const { return LocalTextOr(name); }

SelectTalentType TalentSkillsMgr::GetType(MobaRoom::RoomType room) { return MobaRoom::ModeOf(room).talents; }

std::vector<int> TalentSkillsMgr::Talents(SelectTalentType type) const {
    const TalentSkillsData* const row = Get(type);
    if (!row) GameLogging::Error("Talent type {0} is missing from the talent table", int(type));
    // The ids are copied, so the caller's list doesn't depend on the table staying loaded.
    return row ? row->ids : std::vector<int>();
}
