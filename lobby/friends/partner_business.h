/*
 * Declares the scene business that links the screens of friends and voice actors with the lobby.
 * OnStart connects the handlers to their events; most either send a request or store an answer in
 * PartnersMgr, so the follow filter is the only state kept here.
 */
#pragma once
#include "base/event_arg.h"
#include "core/app/universe_parts.h"

// Declarations are enough, as the handlers take these by reference; partner_args.h is needed only
// in the source file.
struct FocusVaReqArgs;
struct FuzzyVaArgs;
struct RecommendVaArgs;

// Keeps the lists of the player's circle sorted while its screen is shown, and follows or unfollows players.
class PartnerBusiness final : public BaseSceneBusiness {
protected:
    void OnStart() override;

private:
    void UpdateGameFriendList();
    void UpdateFocusPersonList();
    static void UpdateRankList(const FocusVaReqArgs& ranking);

    void OnRefreshOrderList() { UpdateGameFriendList(); }
    void OnNewMsgChatData(const EventArg& message);
    void OnSearchGameFriendList(const std::string& name);
    void OnFollowFriendUIReq(const std::string& uid);
    void OnFollowCheckUIReq(bool only);
    void OnRecommendVaUIReq(const RecommendVaArgs& search);
    void OnFuzzySearchVaUIReq(const FuzzyVaArgs& search);
    void OnPreciseFindVaUIReq(const std::string& name);
    void OnFocusVaUIReq(const std::string& uid);
    void OnSwitchToMineFocusUIReq(int only);
    void OnSwitchToWorldUIReq(int only);
    void OnFocusPersonUIReq();
    void OnFocusVaDataClear();
    void OnDeleteFriendSuccess(const std::string& uid);

    void OnFollowFriendAction(const struct FollowFriendArgs& followed);
    void OnSearchVaMsg(const struct SearchVaArgs& found);
    void OnFocusVaRankMsg(const FocusVaReqArgs& ranking);
    void OnFocusVaAction(const struct FocusVaArgs& followed);

    // Outlasts each update, so every rebuild of the friend list applies it again.
    bool followCheck_ = false;   // show only friends that the player follows
};
