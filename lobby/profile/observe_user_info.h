#pragma once
#include "lobby/players/player_look.h"
#include "lobby/profile/player_tables.h"
#include "lobby/records/battle_statistics.h"

// The long and the short name of a player's battle team; both are empty without one.
struct SimpleTeamData {
    std::string TeamLName, TeamSName;
    bool operator==(const SimpleTeamData&) const = default;
};

// The profile of another player, as viewed by the local player.
struct UserBaseInfoData : Object, PlayerLook {
    std::string uid;
    int level = 0;
    int ladderLevel = 0, ladderStatusFlag = 0, ladderScore = 0, maxLadderScore = 0, maxLadderLevel = 0;
    std::vector<HistoryRankData> ladderSeasons;
    int heroNum = 0, skinNum = 0, petNum = 0;   // that the player owns
    int state = 0, reputation = 0, clickGoodNum = 0;
    int skinId = 0;   // shown behind the profile
    std::string legionName, legionId, legionIconPath;
    int legionType = 0, legionLev = 0, legionTitle = 0;
    std::string legionTitleName() const;   // the player's rank in the legion
    std::optional<PunishData> punishData;
    SimpleTeamData TeamData;
};

// All known data of another player.
struct UserSundryData : Object {
    Ref<UserBaseInfoData> baseData;
    BattleStatistics battleStatisticsData;
    Ref<BattleRecordBook> battleRecordBook;   // the pages loaded so far, as one book; null before the first
};

enum class ShowUserInfoType : int { None, Self, Other };

// The players whose profiles have been viewed since the lobby was entered.
class ObserveUserInfoMgr : public TDataSingleton<ObserveUserInfoMgr> {
public:
    Ref<UserSundryData> curData;   // the player being viewed; null if there was none
    int curNotesIndex = 0;         // index of the selected battle in that player's records
    ShowUserInfoType showType = ShowUserInfoType::None;

    Ref<UserSundryData> FindUserSundryData(const std::string& uid) const;
    Ref<UserBaseInfoData> FindUserBaseInfoData(const std::string& uid) const;
    void AddUserSundryData(const Ref<UserSundryData>& data);
    std::string UID() const { return curData ? curData->baseData->uid : ""; }

    // Adds a page to that player's records. True if it starts a new book.
    bool AddBattleRecordSetdata(const BattleRecordBook& page);
    void Clear() { curData = nullptr; }

protected:
    void OnUnload() override;

private:
    std::map<std::string, Ref<UserSundryData>> userInfoDict_;
};

// Data shared by the screens of a player's profile.
struct LobbyPersonalInfoUIMgr : TSingleton<LobbyPersonalInfoUIMgr> {
    int openToggleType = 0;
    Ref<BattleRecordsData> saveBattleRecordsData;
};
