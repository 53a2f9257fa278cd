#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "lobby/records/battle_records.h"
#include <map>
#include <optional>

// The player's battles, as far as they were asked for: each kind of game has pages of its own.
class LobbyPersonalRecordsMgr : public TDataSingleton<LobbyPersonalRecordsMgr>, public IClear {
public:
    int recordGameType = 0;                // which the list shows; 0: all
    std::optional<int> wantedGameType;     // with which the list opens next; none: as it was left
    Ref<BattleRecordsData> OtherTmpData;   // the battle that screens show in detail, whoever fought it

    // The one that is chosen in the list; the first, until another is.
    Ref<BattleRecordsData> CurPlayerRecordsData();
    bool SetcurListData(int index);   // false: it is that one already, or there is none
    Ref<BattleRecordsData> GetRecordsDataByIndex(int index) const;   // or none
    int count() const { return int(Shown().records.size()); }
    int lastPage() const { return Shown().total.lastPage(); }
    int pageId() const { return Shown().total.pageId; }   // the last one that has come
    bool Empty() const { return books_.empty(); }

    bool AddBattleRecordSetdata(const BattleRecordBook& page);   // true: the list has only begun with it
    void Clear() override;                                       // the battle that is shown stays

protected:
    void OnUnload() override { Clear(); }

private:
    struct Book {
        BattleRecordBook total;
        std::vector<Ref<BattleRecordsData>> records;   // the latest first
    };
    const Book& Shown() const;
    std::map<int, Book> books_;   // by kind of game
    Ref<BattleRecordsData> curPlayerRecordsData_;
};

// Asks for the pages of the player's battles.
class LobbyPersonalRecordsBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnQueryRecordDone(BattleRecordBook& page);
    void OnQueryBattleRecordBook(int page);
    void OnEndDragRefresh();   // the last row is in view
    void OnRefreshed();

    bool refreshing_ = false;
    Ref<ITimer> refreshTimer_;
};

// Opens records, and names them.
struct DetailsHelper {
    static void OnQueryBattleRecordBefore(const std::string& recordId,
                                          int queryType = BattleRecordsData::User);
    static void ShowRecord(const Ref<BattleRecordsData>& record);   // wherever one can be shown
    static bool isBattle1v1(int type) { return type == 12 || type == 13; }
    static std::string GetBattleTypeName(int type);   // a key
    static std::string
    GetRecordShareString();   // of the battle that is shown; empty: the player wasn't in it
};
