#pragma once
#include "base/event_arg.h"
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"

struct FocusVaReqArgs;

// Keeps the lists of the player's circle in order while its screen is shown, and follows whom he wants to
// follow.
class PartnerBusiness final : public BaseSceneBusiness {
protected:
    void OnStart() override;

private:
    void UpdateGameFriendList();
    void UpdateFocusPersonList();
    static void UpdateRankList(FocusVaReqArgs& ranking);

    void OnRefreshOrderList(bool, bool) { UpdateGameFriendList(); }
    void OnNewMsgChatData(const EventArg& message);
    void OnSearchGameFriendList(const EventArg& name);
    void OnFollowFriendUIReq(const EventArg& uid);
    void OnFollowCheckUIReq(const EventArg& onlyFollowed);
    void OnRecommendVaUIReq(const EventArg& wanted);
    void OnFuzzySearchVaUIReq(const EventArg& wanted);
    void OnPreciseFindVaUIReq(const EventArg& name);
    void OnFocusVaUIReq(const EventArg& uid);
    void OnSwitchToMineFocusUIReq(const EventArg& onlyMyself);
    void OnSwitchToWorldUIReq(const EventArg& onlyMyself);
    void OnFocusPersonUIReq();
    void OnFocusVaDataClear();
    void OnDeleteFriendSuccess(const EventArg& uid);

    void OnFollowFriendAction(const EventArg&, const EventArg& followed);
    void OnSearchVaMsg(const EventArg&, const EventArg& found);
    void OnFocusVaRankMsg(const EventArg&, const EventArg& ranking);
    void OnFocusVaAction(const EventArg&, const EventArg& followed);

    bool followCheck_ = false;   // only friends whom the player follows
};
