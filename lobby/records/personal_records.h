#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "base/timer.h"
#include "core/app/universe_parts.h"
#include "lobby/records/battle_records.h"
#include "protocol/mode_rules.h"
#include <map>
#include <optional>

// The player's battles, as far as they have been requested. Each kind of game has pages of its own.
class LobbyPersonalRecordsMgr : public TDataSingleton<LobbyPersonalRecordsMgr>, public IClear {
public:
    int recordGameType = 0;                // shown in the list; 0: all
    std::optional<int> wantedGameType;     // for the next time the list opens; none: as before
    Ref<BattleRecordsData> OtherTmpData;   // the battle shown in detail, of any player
    Ref<BattleRecordsData> LastBattle;     // the one that the player comes from; null if there is none

    // The selected battle in the list; at first, the latest one.
    Ref<BattleRecordsData> CurPlayerRecordsData();
    bool SetcurListData(int index);   // false if it is selected already, or doesn't exist
    Ref<BattleRecordsData> GetRecordsDataByIndex(int index) const;   // null if there is none
    int count() const { return int(ShownBook().records.size()); }
    int lastPage() const { return ShownBook().total.lastPage(); }
    int pageId() const { return ShownBook().total.pageId; }   // the last one received
    bool Empty() const { return books_.empty(); }

    bool AddBattleRecordSetdata(const BattleRecordBook& page);   // true if the list was empty before
    void Clear() override;                                       // keeps the two above

protected:
    void OnUnload() override { Clear(); }

private:
    struct Book {
        BattleRecordBook total;
        std::vector<Ref<BattleRecordsData>> records;   // latest first
    };

    const Book& ShownBook() const;
    std::map<int, Book> books_;   // by kind of game
    Ref<BattleRecordsData> curPlayerRecordsData_;
};

// Requests pages of the player's battles.
class LobbyPersonalRecordsBusiness final : public BaseSceneBusiness {
    using This = LobbyPersonalRecordsBusiness;
    void OnStart() override;
    void OnQueryRecordDone(BattleRecordBook& page);
    void OnQueryBattleRecordBook(int page);
    void OnEndDragRefresh();   // the last row is visible
    void OnRefreshed();

    bool refreshing_ = false;
    Ref<ITimer> refreshTimer_;
};

// Opens battle records, and names the kinds of battles.
struct DetailsHelper {
    static void OnQueryBattleRecordBefore(const std::string& recordId,
                                          int queryType = BattleRecordsData::User);
    static void ShowRecord(const Ref<BattleRecordsData>& record);   // notifies all screens that can show it
    static bool isBattle1v1(int type) { return IsDuel(MobaRoom::ModeOfRecord(type)); }
    static std::string GetBattleTypeName(int type);   // a text key
    // For OtherTmpData; empty if the player wasn't in that battle.
    static std::string GetRecordShareString();
};
