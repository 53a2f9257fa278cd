#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "protocol/messages/room_types.h"
#include <map>

// What screens outside of battles show of skills. The ids are the same as in battles.

struct SkillPropertyItemData {   // a value that grows with the skill's level
    std::string title;           // a text key
    std::vector<std::string> Values;
    HAS_FIELDS;

    std::string Title() const;   // in the player's language
};

struct LobbySkillData {
    int Id = 0;
    std::string name;               // a text key
    std::string IcoPath, PicPath;   // a small picture and a large one
    std::vector<SkillPropertyItemData> GrowPropertys;
    HAS_FIELDS;

    std::string Name() const;   // in the player's language
};

struct LobbySkillDataObj {
    std::vector<LobbySkillData> m_skill;
    HAS_FIELDS;
};

template <class Mgr>
struct LobbySkillTable : TableMgr<Mgr, &LobbySkillDataObj::m_skill, &LobbySkillData::Id> {
    static constexpr const char* path = "Assets/EditorResources/configs/lobbyskill/lobbyskills.asset";
    static constexpr bool lastRowWins = true;
    const LobbySkillData* GetSkillData(int id) const { return id == 0 ? nullptr : this->Get(id); }
};

struct LobbySkillDataMgr : LobbySkillTable<LobbySkillDataMgr> {};       // in the lobby
struct LoadingSkillDataMgr : LobbySkillTable<LoadingSkillDataMgr> {};   // while a battle loads

// The talents that players can choose from, by kind of room.
enum class SelectTalentType : int {
    All,
    Talent_Match5V5,
    Talent_Custom5V5,
    Talent_MatchAI5V5,
    Talent_MatchSingle,
    Talent_CustomSingle,
    Talent_Rank,
    Talent_T5V5_RANK_BP,
    Talent_T5V5_RANK_BP_CUSTOM,
    Talent_Training,
    Talent_Match1V1,
    Talent_Custom1V1,
    Talent_Competition,
    Talent_CompetitionBp,
    Talent_CpCustom,
    Talent_CpCustomBp,
    Talent_FireMatch5V5
};

struct TalentSkillsData {
    SelectTalentType type{};
    std::vector<int> ids;   // in display order
    HAS_FIELDS;
};

struct TalentSkillsObject {
    std::vector<TalentSkillsData> staticData;
    HAS_FIELDS;
};

class TalentSkillsMgr
    : public TableMgr<TalentSkillsMgr, &TalentSkillsObject::staticData, &TalentSkillsData::type>,
      public IReLoad {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Common/TalentSkills.asset";
    static constexpr bool lastRowWins = true;
    bool NeedLoad() const override { return true; }

    // Empty and logged if the table lacks them.
    std::vector<int> AllTalents() const { return Talents(SelectTalentType::All); }
    std::vector<int> GetTalentLs(MobaRoom::RoomType room) const { return Talents(GetType(room)); }
    static SelectTalentType GetType(MobaRoom::RoomType room);

private:
    std::vector<int> Talents(SelectTalentType type) const;
};
