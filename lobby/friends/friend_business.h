#pragma once
#include "base/event_arg.h"
#include "core/app/universe_parts.h"
#include <string>

class Summoner;
namespace GameMsg {
struct FriendFuzzySearchUsersResponse;
struct GetNearbyPeopleResponse;
}   // namespace GameMsg

// Keeps the list of friends up to date, and announces who is online and who has accepted or refused a
// request.
class FriendBusiness final : public BaseSceneBusiness, public IUpdate {
public:
    void OnUpdate(float elapse) override;

protected:
    void OnStart() override;

private:
    void OnAllFriends();
    void OnRefreshList();
    void OnRequestAllState(bool waitResponse);
    void OnFriendRefresh();
    void RefreshBannedBtn();
    void OnChat(const EventArg& message);
    void OnUnreadNumber() { refresh_ = true; }
    void OnRead();
    void OnSelected(const std::string& selected);
    void OnRefresh();
    void OnFriendDeleted(const std::string& uid);
    void OnFriendOnline(Summoner& summoner);
    void OnFriendAdded(const std::string& name);
    void OnFriendRefused(const std::string& name);
    void OnOfflineReply();
    void OnPanelOpened();
    void OnFriendFuzzySearchUsers(const GameMsg::FriendFuzzySearchUsersResponse& answer);
    void OnNearby(const GameMsg::GetNearbyPeopleResponse& answer);
    void OnObserve(const std::string& uid);
    void OnObserved(struct UserBaseInfoData& profile);

    bool refresh_ = false;     // messages were written or read since the last frame
    std::string observeUid_;   // the player whose profile opens when it arrives
};
