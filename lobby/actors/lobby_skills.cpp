#include "lobby/actors/lobby_skills.h"
#include "engine/text/localization.h"
#include "net/messages/room_types.h"

FIELDS(SkillPropertyItemData, FIELD(title), FIELD(Values))
FIELDS(LobbySkillData, FIELD(Id), FIELD(name), FIELD(IcoPath), FIELD(PicPath), FIELD(GrowPropertys))
FIELDS(LobbySkillDataObj, FIELD(m_skill))
FIELDS(TalentSkillsData, FIELD(type), FIELD(ids))
FIELDS(TalentSkillsObject, FIELD(staticData))

std::string SkillPropertyItemData::Title() const { return LocalTextOr(title); }
std::string LobbySkillData::Name() const { return LocalTextOr(name); }

SelectTalentType TalentSkillsMgr::GetType(int roomType) {
    using enum SelectTalentType;
    using MobaRoom::RoomType;
    switch (RoomType(roomType)) {
    case RoomType::Custom5V5: return Talent_Custom5V5;
    case RoomType::Match5V5: return Talent_Match5V5;
    case RoomType::MatchAI5V5: return Talent_MatchAI5V5;
    case RoomType::Training: return Talent_Training;
    case RoomType::CustomSingle: return Talent_CustomSingle;
    case RoomType::MatchSingle: return Talent_MatchSingle;
    case RoomType::MatchRank: return Talent_Rank;
    case RoomType::T5V5_RANK_BP: return Talent_T5V5_RANK_BP;
    case RoomType::T5V5_RANK_BP_CUSTOM: return Talent_T5V5_RANK_BP_CUSTOM;
    case RoomType::Match1V1: return Talent_Match1V1;
    case RoomType::Custom1V1: return Talent_Custom1V1;
    case RoomType::FireMatch5V5: return Talent_FireMatch5V5;
    case RoomType::Competition: return Talent_Competition;
    case RoomType::CompetitionBp: return Talent_CompetitionBp;
    case RoomType::CpCustom: return Talent_CpCustom;
    case RoomType::CpCustomBp: return Talent_CpCustomBp;
    default: return All;
    }
}
std::vector<int> TalentSkillsMgr::Talents(SelectTalentType type) const {
    const TalentSkillsData* const row = Get(type);
    if (!row)
        GameLogging::Error("The table of talents lacks the kind {0}",
                           int(type));   // the table of talents is wrong
    return row ? row->ids : std::vector<int>();
}
