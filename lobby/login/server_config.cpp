/*
 * Takes the server's answer to the settings query apart and hands its pieces to the manager
 * singletons, to UI events, or to both. Has flags mark the optional pieces, and an absent one
 * leaves its earlier setting alone. Where a piece is both stored and announced, it is stored
 * first, so listeners can read the new values. A pushed module list and the response to reading
 * the introduction later update single pieces in the same managers. The table at the end ties each
 * message type to its handler.
 */
#include "protocol/messages/server_config.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/common/lobby_data.h"
#include "lobby/common/notices.h"
#include "lobby/heropages/events.h"
#include "lobby/login/events.h"
#include "lobby/login/messages.h"
#include "lobby/mail/events.h"
#include "lobby/main/events.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/seasons/new_season.h"
#include "lobby/training/hero_practice.h"
#include "net/receivers.h"

// Passes the server's settings for the client on to the features that use them.
namespace {
using namespace GameMsg;

// Reports when ranked matches are open, if the hours are the same for all of them.
void RaiseRankOpenTime() {
    const UserInfoManager& user = UserInfoManager::Instance();
    // The first rule is the reference: the other two must match both its kind of limit and its
    // time.
    const ModuleOpenData* const rules[] = {user.RankOpenData.get(), user.SingleRankOpenData.get(),
                                           user.fiveRankDate.get()};
    const EModuleLimitType kind = rules[0]->LimitType();
    if (kind != EModuleLimitType::Date && kind != EModuleLimitType::DateClose) return;
    const MobaRoom::RoomMgr& rooms = MobaRoom::RoomMgr::Instance();
    const std::string time = rooms.GetRankRoomTime(*rules[0]);
    // Compares the formatted times, so rules that would be shown alike count as equal. A single
    // difference returns without raising the event.
    for (const ModuleOpenData* const rule : rules)
        if (rule->LimitType() != kind || rooms.GetRankRoomTime(*rule) != time) return;
    Raise(LobbyEvent::LOBBY_RANK_OPEN_TIME, time);
}

void TakeIntroduction(const QueryServerConfigResponse::IntroduceMsg& introduce) {
    GameIntroduceData& data = GameIntroduceData::Instance();
    data.IsNeedPop = introduce.AutoShow == 1;
    data.IconUrl = *introduce.Icon;
    data.IsNewData = introduce.Read == 0;
    // Refilled rather than appended to, so a second answer doesn't double the pictures.
    data.AllIntroduceDatas.clear();
    for (const auto& picture : introduce.Pictures)
        data.AllIntroduceDatas.push_back({*picture.Key, *picture.Url});
    Raise(LobbyEvent::LOBBY_INTRODUCE_INIT);
}

void OnServerConfig(QueryServerConfigResponse& answer) {
    // After a rejection nothing is stored and no event is raised, not even LOBBY_POP_ACTIVE.
    if (answer.Code != 0)
        return GameLogging::Info("The server rejected the settings query: {0}", answer.Code);
    UserInfoManager& user = UserInfoManager::Instance();
    if (answer.HasSeasonInfo)
        NewSeasonMgr::Instance().Begin(answer.SeasonInfo.SeasonId, answer.SeasonInfo.BeginTime);
    if (answer.HasBroadcast) Raise(LobbyEvent::LOBBY_GET_BROADCAST_DATA, &answer);
    if (answer.HasReqRankReputation) user.ReqRankReputation = answer.ReqRankReputation;
    if (answer.HasReqBpHeroNum) user.CanEnterBP_LimitHeroCount = answer.ReqBpHeroNum;
    if (answer.HasReqBpLimitScore) user.CanEnterBP_Score = answer.ReqBpLimitScore;
    // Called without a Has check, so it runs for each accepted answer.
    user.SetLimitConfig(answer);
    if (answer.HasGameLimitlist) {
        // Has to come before RaiseRankOpenTime, which reads the opening rules back from
        // UserInfoManager.
        user.SetModuleOpenData(answer);
        RaiseRankOpenTime();
    }
    if (answer.HasImqa) Raise(LobbyEvent::LOBBY_GET_QUESTION_DATA, EventArg::Record(answer.Imqa));
    if (answer.HasNoticeParts) {
        NoticeMgr::Instance().InitNoticeData(answer);
        Raise(LobbyEvent::SHOW_NOTICENAME_DATA);
    }
    if (answer.HasModuleList) GameCtrMgr::Instance().SetCtrData(*answer.ModuleList);
    if (answer.HasTrainingSelfUseHeroes)
        TrainingGlobalInfoMgr::Instance().SelfUseHeroLs = answer.TrainingSelfUseHeroes;
    if (answer.HasTrainingTargetUseHeroes)
        TrainingGlobalInfoMgr::Instance().TargetUseHeroLs = answer.TrainingTargetUseHeroes;
    if (answer.HasIntroduce) TakeIntroduction(answer.Introduce);
    // Raised last, when all the pieces above have been handed on, and also for an answer that
    // contained none of them.
    Raise(LobbyEvent::LOBBY_POP_ACTIVE);
}

void OnModuleList(const PushModuleList& push) {
    if (push.HasMsg) GameCtrMgr::Instance().PushSetCtrData(*push.Msg);
}

void OnIntroduceRead(const ReadIntroduceResponse&) {
    // Clears the mark that TakeIntroduction sets when Read is 0.
    GameIntroduceData::Instance().IsNewData = false;
    Raise(LobbyEvent::LOBBY_INTRODUCE_UPDATE);
}

constexpr Receiver receivers[] = {
    Receive<QueryServerConfigResponse>().Call<OnServerConfig>(),
    Receive<PushModuleList>().Call<OnModuleList>(),
    Receive<ReadIntroduceResponse>().Hint().Call<OnIntroduceRead>(),
};
}   // namespace

std::span<const Receiver> ServerConfigReceivers() { return receivers; }
