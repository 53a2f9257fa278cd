#pragma once
#include "lobby/profile/player_tables.h"
#include "lobby/records/battle_statistics.h"

// The long and the short name of a player's battle team; both are empty without one.
struct SimpleTeamData {
    std::string TeamLName, TeamSName;
    bool operator==(const SimpleTeamData&) const = default;
};

// The profile of another player, whom the local one looks at.
struct UserBaseInfoData : Object {
    std::string uid, name;
    int level = 0, vipLev = 0, headgear = 0, lookFace = 0, headBox = 0;
    int ladderLevel = 0, ladderStatusFlag = 0, ladderScore = 0, maxLadderScore = 0, maxLadderLevel = 0;
    std::vector<HistoryRankData> ladderSeasons;
    int heroNum = 0, skinNum = 0, petNum = 0;   // that he owns
    int state = 0, reputation = 0, clickGoodNum = 0;
    int skinId = 0;   // shown behind the profile
    std::string legionName, legionId, legionIconPath;
    int legionType = 0, legionLev = 0, legionTitle = 0;
    std::string legionTitleName() const;   // of his rank there
    std::optional<PunishData> punishData;
    SimpleTeamData TeamData;
};

// All that is known of him.
struct UserSundryData : Object {
    Ref<UserBaseInfoData> baseData;
    BattleStatistics battleStatisticsData;
    Ref<BattleRecordBook> battleRecordBook;   // the pages that have come, as one; none before the first
};

enum class ShowUserInfoType : int { None, Self, Other };

// The players who were looked at since the lobby was entered.
class ObserveUserInfoMgr : public TDataSingleton<ObserveUserInfoMgr> {
public:
    Ref<UserSundryData> curData;   // who is looked at now; none: nobody was
    int curNotesIndex = 0;         // the battle that is chosen in the list of his records
    ShowUserInfoType showType = ShowUserInfoType::None;

    Ref<UserSundryData> FindUserSundryData(const std::string& uid) const;
    Ref<UserBaseInfoData> FindUserBaseInfoData(const std::string& uid) const;
    void AddUserSundryData(const Ref<UserSundryData>& data);
    std::string UID() const { return curData ? curData->baseData->uid : ""; }

    // Adds a page to his records. True: the book begins anew with it.
    bool AddBattleRecordSetdata(const BattleRecordBook& page);
    void Clear() { curData = nullptr; }

protected:
    void OnUnload() override;

private:
    std::map<std::string, Ref<UserSundryData>> userInfoDict_;
};

// What the screens of a player's profile remember of one another.
struct LobbyPersonalInfoUIMgr : TSingleton<LobbyPersonalInfoUIMgr> {
    int openToggleType = 0;
    Ref<BattleRecordsData> saveBattleRecordsData;
};
