/*
 * Keeps the player's battles by kind of game, loads them page by page, and opens single battles.
 * The business turns a wish for a page into a request; the answer comes back as an event, is
 * merged into the book of its kind, and a further event tells the list to build itself or to take
 * in the page. DetailsHelper shows a battle from the stored details or asks for it by id. Whatever
 * it shows goes into OtherTmpData first, from which the text for sharing is later made.
 */
#include "lobby/records/personal_records.h"
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/records/battle_details.h"
#include "lobby/records/battle_end.h"
#include "lobby/records/events.h"
#include "lobby/rooms/modes.h"
#include "net/ask_lobby.h"
#include "protocol/messages/battle_records.h"
#include "protocol/messages/honors.h"

// Looks without inserting, so a kind not yet received gives the shared empty book, with 0 battles
// and 0 pages. It is static because a reference to it is returned.
const LobbyPersonalRecordsMgr::Book& LobbyPersonalRecordsMgr::ShownBook() const {
    static const Book none;
    const auto book = books_.find(recordGameType);
    return book == books_.end() ? none : book->second;
}

Ref<BattleRecordsData> LobbyPersonalRecordsMgr::GetRecordsDataByIndex(int index) const {
    return index >= 0 && index < count() ? ShownBook().records[index] : nullptr;
}

// The selection is held as a reference and not as an index, so it stays on the same battle when
// newer ones are sorted in before it.
Ref<BattleRecordsData> LobbyPersonalRecordsMgr::CurPlayerRecordsData() {
    if (!curPlayerRecordsData_) curPlayerRecordsData_ = GetRecordsDataByIndex(0);
    return curPlayerRecordsData_;
}

bool LobbyPersonalRecordsMgr::SetcurListData(int index) {
    const Ref<BattleRecordsData> record = GetRecordsDataByIndex(index);
    if (!record || record == curPlayerRecordsData_) return false;
    curPlayerRecordsData_ = record;
    return true;
}

// Battles are told apart by their start time, so a page received twice adds nothing. The page
// number is still overwritten by the latest page, even an earlier one.
bool LobbyPersonalRecordsMgr::AddBattleRecordSetdata(const BattleRecordBook& page) {
    Book& book = books_[page.gameType];
    book.total.recordsNum = page.recordsNum;
    book.total.pageId = page.pageId;
    const bool first = book.records.empty();
    for (const Ref<BattleRecordsData>& battle : page.recordsList) {
        const auto same = [&](const auto& other) { return other->startTime == battle->startTime; };
        if (!battle || std::ranges::any_of(book.records, same)) continue;
        // The page holds references, so the sides are reordered for everyone who shares this
        // battle.
        battle->MoveSideToFront(SummonerMgr::Instance().PlayerUid);
        book.records.push_back(battle);
    }
    std::ranges::stable_sort(book.records, std::greater(),
                             [](const auto& battle) { return battle->startTime; });
    return first && !book.records.empty();
}

void LobbyPersonalRecordsMgr::Clear() {
    books_.clear();
    curPlayerRecordsData_ = nullptr;
}

// ---- Pages

void LobbyPersonalRecordsBusiness::OnStart() {
    Listen<&This::OnQueryRecordDone>(LobbyEvent::LOBBY_USER_QUERYRECORD_DONE);
    Listen<&This::OnQueryBattleRecordBook>(LobbyEvent::LOBBY_QueryBattleRecordBook);
    Listen<&This::OnEndDragRefresh>(LobbyEvent::LOBBY_Personal_EndDragRefresh);
}

// A page of another kind than the shown one is stored and ends the pause, but no list is told
// about it.
void LobbyPersonalRecordsBusiness::OnQueryRecordDone(BattleRecordBook& page) {
    LobbyPersonalRecordsMgr& records = LobbyPersonalRecordsMgr::Instance();
    const bool first = records.AddBattleRecordSetdata(page);
    OnRefreshed();
    if (page.gameType != records.recordGameType) return;
    if (first)
        Raise(LobbyEvent::LOBBY_INFO_RERES, "InitNotesList");
    else if (!records.Empty())
        Raise(LobbyEvent::LOBBY_INFO_RERES, &page);
}

// Runs when a page arrives or when the timer fires, whichever is first. Removing the timer keeps
// an old one from ending a later pause.
void LobbyPersonalRecordsBusiness::OnRefreshed() {
    refreshing_ = false;
    if (const Ref<ITimer> timer = std::exchange(refreshTimer_, nullptr)) Core().Timer().RemoveTimer(timer);
}

void LobbyPersonalRecordsBusiness::OnQueryBattleRecordBook(int page) {
    GameMsg::UserQueryBattleRecordBookRequest request;
    request.PageId = page;
    request.PageNum = BattleRecordBook::MAXPAGENUM;
    request.GameType = LobbyPersonalRecordsMgr::Instance().recordGameType;
    TellLobby(request);
}

void LobbyPersonalRecordsBusiness::OnEndDragRefresh() {
    const LobbyPersonalRecordsMgr& records = LobbyPersonalRecordsMgr::Instance();
    // With 23 battles lastPage() is (23 + 9) / 10 = 3, so nothing is requested once page 3 is in.
    // Before the first page both numbers are 0, which also stops here.
    if (refreshing_ || records.pageId() >= records.lastPage()) return;
    OnQueryBattleRecordBook(records.pageId() + 1);
    constexpr int refreshPauseMs = 10'000;
    refreshing_ = true;
    // If no answer comes, dragging works again after ten seconds.
    refreshTimer_ = Core().Timer().AddTimer(refreshPauseMs, bind<&This::OnRefreshed>(this));
}

// ---- One battle

void DetailsHelper::OnQueryBattleRecordBefore(const std::string& recordId, int queryType) {
    if (const Ref<BattleRecordsData> record = BaseDetailsDataMgr::Instance().Find(recordId)) {
        record->QueryRecordType = queryType;   // it may have been opened from another screen before
        return ShowRecord(record);
    }
    AskLobbyInTurn<&GameMsg::UserQueryBattleRecordByIdRequest::RecordId,
                   &GameMsg::UserQueryBattleRecordByIdRequest::Type>(recordId, queryType);
}

void DetailsHelper::ShowRecord(const Ref<BattleRecordsData>& record) {
    // Set before the events, so that a listener asking for the share text gets this battle.
    LobbyPersonalRecordsMgr::Instance().OtherTmpData = record;
    Raise(UILogicEventDefine::UILogicEvent_BattleEndRecord, record);
    Raise(LobbyEvent::LOBBY_SHARE_PUBCHAT);
    Raise(LobbyEvent::LOBBY_SHARE_BATTLERESULT);
    Raise(LobbyEvent::LOBBY_PERSONAL_SHOW_BATTLERESULT);
}

std::string DetailsHelper::GetBattleTypeName(int type) {
    constexpr int challengeType = 4;
    const std::string name =
        type == challengeType ? "Notes.PVE" : MobaRoom::ModeOf(MobaRoom::ModeOfRecord(type)).name;
    // A mode without a name still gives a key that tells its type.
    return name.empty() ? Format("NullName_{0}", type) : name;
}

// The best honor in the battle, as the number of its text.
static int HonourOf(const BattleRecordsData::RecordData& row) {
    // Highest number first, since the search stops at the first honor found in the bits.
    static constexpr std::pair<int, int> honours[] = {{EHONOR_PENTAKILL, 10},
                                                      {EHONOR_QUADRAKILL, 8},
                                                      {EHONOR_TRIPLEKILL, 6},
                                                      {EHONOR_MVP, 5},
                                                      {EHONOR_YINGLING, 4}};
    static constexpr int byStreak[] = {0, 0, 0, 1, 2, 3, 7, 9};
    const auto honour =
        std::ranges::find_if(honours, [&](const auto& each) { return row.honor & each.first; });
    // A triple kill with a streak of 6 gives max(6, 7) = 7. Streaks above 7 count as 7, which
    // gives 9, so only a pentakill beats them.
    return std::max(honour == std::end(honours) ? 0 : honour->second,
                    byStreak[std::clamp(row.serialKill, 0, 7)]);
}

std::string DetailsHelper::GetRecordShareString() {
    const Ref<BattleRecordsData> record = LobbyPersonalRecordsMgr::Instance().OtherTmpData;
    if (!record) {
        GameLogging::Error("Can't share a battle: none selected");
        return "";
    }
    const auto found = std::ranges::find(record->records, SummonerMgr::Instance().PlayerUid,
                                         &BattleRecordsData::RecordData::uid);
    if (found == record->records.end()) return "";
    const int honour = HonourOf(*found);
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(found->heroId);
    return LocalText("Share.Text.InfoString", LocalText(GetBattleTypeName(record->rType)),
                     honour ? LocalText(Format("Share.Honor.{0}", honour)) : "", hero ? hero->Name() : "",
                     found->kill, found->dead, found->assists) +
           Format("<Custom><RecordId>{0}</RecordId></Custom>", record->recordId);
}
