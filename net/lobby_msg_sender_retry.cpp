#include "net/lobby_msg_sender_retry.h"
#include "base/game_logging.h"
#include "net/messages/lobby_msg_proto.h"

namespace {
using Id = GameMsg::ELobbyMsgProto;
// Questions without consequences, however often they are asked. QueryLotteryList isn't among them: its
// answers don't say whose wheel they bring.
constexpr int RetryType[] = {Id::ActivityQueryAllActivity,
                             Id::ActivityQueryActivityDetail,
                             Id::ChatQueryPubChannelList,
                             Id::EmailQueryEmails,
                             Id::FriendQueryAll,
                             Id::FriendQueryAllState,
                             Id::QueryLatelyArmsFriends,
                             Id::HeroQueryExtensions,
                             Id::HeroQueryHeroes,
                             Id::HeroQuerySelectData,
                             Id::HeroQuerySkins,
                             Id::ItemQuery,
                             Id::PayQueryPaidFee,
                             Id::PetQuery,
                             Id::RuneQueryRunePages,
                             Id::RuneQueryRunes,
                             Id::StoreQueryStoreDetail,
                             Id::StoreQueryStoreItems,
                             Id::StoreQueryRefineRewardInfo,
                             Id::StoreQueryRefineStoreInfo,
                             Id::QueryLadderRewardInfo,
                             Id::TaskQueryAllAchievements,
                             Id::TaskQueryAllDailyTasks,
                             Id::TaskQueryAllMainTasks,
                             Id::TaskQueryAllNewBirdTasks,
                             Id::QueryAllLookFaces,
                             Id::QueryAllLookHeadBox,
                             Id::QueryLadderSeasonDetail,
                             Id::UserQueryBattleRecordBook,
                             Id::UserQueryBattleRecordById,
                             Id::LegionQueryMyLegionInfo,
                             Id::LegionQueryLegionMembers,
                             Id::LegionQueryApplicantList,
                             Id::LegionQueryLegionLog,
                             Id::LegionQueryLegionListRank,
                             Id::LegionQueryPrepLegionList,
                             Id::LegionQueryNormalLegionList,
                             Id::LegionQueryUserLegionInfo,
                             Id::LegionQueryLegionStore,
                             Id::LegionQueryApplyLegionListInfo,
                             Id::LegionQueryMemberPartInfo,
                             Id::LegionQueryLegionInfo,
                             Id::LegionQueryMemberLastWeekInfo,
                             Id::LegionQueryMyLastWeekInfo,
                             Id::QueryNamePlateDetail,
                             Id::QueryReputationRecord,
                             Id::QueryUserToken};
}   // namespace

bool LobbyMsgSenderRetry::IsRetried(int id) {
    return std::ranges::find(RetryType, id) != std::end(RetryType);
}

void LobbyMsgSenderRetry::OnSendMsg(const Outgoing& message, int retryNum) {
    if (!IsRetried(message.id)) return;
    const float seconds = retryNum < 4 ? float(4 << retryNum) : 60.f;
    messages_.push_back({message, remote_.Ready() ? remote_.LastRequest() + 1 : 0, seconds, retryNum});
}
void LobbyMsgSenderRetry::OnRecvMsg(std::uint32_t request) {
    std::erase_if(messages_, [&](const RetryMessage& retried) { return retried.request == request; });
}
void LobbyMsgSenderRetry::OnConnectionLost() {
    for (RetryMessage& retried : messages_) retried.request = 0;
}

void LobbyMsgSenderRetry::OnUpdate(float elapse) {
    if (messages_.empty() || !remote_.Ready() || !remote_.IsConnect(true)) return;
    std::vector<RetryMessage> due;
    std::erase_if(messages_, [&](RetryMessage& retried) {
        retried.leftTime -= elapse;
        if (retried.leftTime > 0) return false;
        if (retried.retryNum < MaxRetry) due.push_back(std::move(retried));
        return true;
    });
    for (RetryMessage& retried : due) {
        GameLogging::Warn("Nobody answers request {0}; it goes out again ({1})", retried.message.id,
                          retried.retryNum + 1);
        remote_.Send(std::move(retried.message), false, retried.retryNum + 1);
    }
}
