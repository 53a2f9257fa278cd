#pragma once
#include <string>

// Requests to the lobby about friends. Responses arrive in friend_messages.cpp.
struct FriendRequests {
    static void MakeFriend(const std::string& uid, const std::string& greeting);
    static bool Accept(const std::string& uid);   // accepts a request; false if the answer wasn't sent
    static bool Refuse(const std::string& uid);
    static void RefuseAll();
    static void Delete(const std::string& uid);
    static void AllowRequests(bool allow);   // whether others can send requests

    static void QueryAllState(bool waitResponse);                     // the current states of all friends
    static void SearchFuzzily(const std::string& name, bool first);   // first: false for more results
    static void SearchPrecisely(const std::string& name);
    static void QueryRecentlyMet();   // the next page of players met in battles
    static void QueryRecommended();
    static void ObserveUserInfo(const std::string& uid);   // requests that player's profile

    static void FollowFriend(const std::string& uid, bool follow);
    static void ToggleFriendNotices();   // turns notifications about friends on or off

    static void FollowVoiceActor(const std::string& uid, bool follow);
    static void QueryFollowedVoiceActors();
    static void SearchVoiceActors(const std::string& name, int first);   // first: 0 for more results
    static void FindVoiceActor(const std::string& name);
    static void QueryRecommendedVoiceActors(int sex, int count);
    static void QueryWorldByFans(int onlyMyself);   // 1: only the player's own rank
    static void QueryFriendsByFans(int onlyMyself);
};
