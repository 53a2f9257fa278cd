/*
 * Turns the lobby's answers about another player into stored data and screen events. An arriving
 * profile becomes curData in ObserveUserInfoMgr; statistics are passed on only while curData is
 * set, and record pages are added to the stored books. Dragging past the end of the battle list
 * asks for the next page, and refreshing_ holds back further requests until a page arrives or a
 * timer runs out.
 */
#include "lobby/profile/observe_user_info_business.h"
#include "base/fatal_define.h"
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "lobby/profile/events.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/records/events.h"
#include "lobby/records/personal_records.h"
#include "net/ask_lobby.h"
#include "protocol/messages/observe.h"

void ObserveUserInfoBusiness::OnStart() {
    using This = ObserveUserInfoBusiness;
    Listen<&This::OnProfile>(LobbyEvent::LOBBY_ObserveShowUserInfoPanel);
    Listen<&This::OnObserveBattleStatisticsResponse>(LobbyEvent::LOBBY_ObserveBattleStatisticsResponse);
    Listen<&This::OnObserveBattleRecordBookResponse>(LobbyEvent::LOBBY_ObserveBattleRecordBookResponse);
    Listen<&This::OnEndDragRefresh>(LobbyEvent::LOBBY_ObserveUser_EndDragRefresh);
}

void ObserveUserInfoBusiness::OnProfile(const Ref<UserBaseInfoData>& profile) {
    ObserveUserInfoMgr& players = ObserveUserInfoMgr::Instance();
    // A player viewed before keeps the record pages already stored; just baseData is replaced
    // below.
    Ref<UserSundryData> data = players.FindUserSundryData(profile->uid);
    if (!data) data = make<UserSundryData>();
    data->baseData = profile;
    players.curData = data;
    players.AddUserSundryData(data);
    Core().UI().Hide("LobbyPersonalInfoPanel_OtherPlayer");   // it may show another player
    Core().UI().Show("LobbyPersonalInfoPanel_OtherPlayer");
}

void ObserveUserInfoBusiness::OnObserveBattleStatisticsResponse(BattleStatisticsData& statistics) {
    if (!ObserveUserInfoMgr::Instance().curData)
        return GameLogging::Fatal(FatalDefine::ObserveUserInfoBusinessNullException,
                                  "Ignoring battle statistics: no profile is open");
    Raise(LobbyEvent::LOBBY_USER_STATISTICSDATA_UPDATE, &statistics);
}

void ObserveUserInfoBusiness::OnObserveBattleRecordBookResponse(BattleRecordBook& book) {
    OnRefreshed();
    ObserveUserInfoMgr& players = ObserveUserInfoMgr::Instance();
    // The event carries a string when a book starts and the page itself when one continues.
    if (players.AddBattleRecordSetdata(book))
        Raise(LobbyEvent::LOBBY_RecordBook_UpDate, "InitNotesList");
    else if (players.curData && !players.curData->battleRecordBook->recordsList.empty())
        Raise(LobbyEvent::LOBBY_RecordBook_UpDate, &book);
}

void ObserveUserInfoBusiness::OnEndDragRefresh() {
    const Ref<UserSundryData> player = ObserveUserInfoMgr::Instance().curData;
    if (!player) return;
    const Ref<BattleRecordBook> book = player->battleRecordBook;
    if (!book) return GameLogging::Error("Can't load more battles: the player has none");
    // With pageId 2 and lastPage() 3, page 3 is requested; with pageId 3 nothing is left to load.
    if (refreshing_ || book->pageId >= book->lastPage()) return;
    ObserveBattleRecordBook(player->baseData->uid, book->pageId + 1, BattleRecordBook::MAXPAGENUM);
    refreshing_ = true;
    // Without an answer the timer clears refreshing_, or dragging would stay blocked.
    refreshTimer_ = Core().Timer().AddTimer(10'000, bind<&ObserveUserInfoBusiness::OnRefreshed>(this));
}

void ObserveUserInfoBusiness::OnRefreshed() {
    refreshing_ = false;
    // Runs for an answer as well as for the timer. The member is emptied before the removal, so a
    // repeated call finds nothing to remove.
    if (const Ref<ITimer> timer = std::exchange(refreshTimer_, nullptr)) Core().Timer().RemoveTimer(timer);
}

void ObserveUserInfoBusiness::ObserveBattleRecordBook(const std::string& uid, int pageId, int pageNum) {
    GameMsg::ObserveBattleRecordBookRequest request;
    request.Uid = uid;
    request.PageId = pageId;
    request.PageNum = pageNum;
    request.GameType = LobbyPersonalRecordsMgr::Instance().recordGameType;
    TellLobby(request);
}
