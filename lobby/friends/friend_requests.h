#pragma once
#include <string>

// What the screens of friends ask the lobby for. What it answers comes to friend_messages.cpp.
struct FriendRequests {
    static void MakeFriend(const std::string& uid, const std::string& greeting);
    static bool Accept(const std::string& uid);   // who has asked the player; false: it didn't go out
    static bool Refuse(const std::string& uid);
    static void RefuseAll();
    static void Delete(const std::string& uid);
    static void AllowRequests(bool allow);   // whether others may ask the player

    static void QueryAllState(bool waitResponse);                     // what all friends do now
    static void SearchFuzzily(const std::string& name, bool first);   // not first: more of the same
    static void SearchPrecisely(const std::string& name);
    static void QueryLatelyMet();   // the next page of them
    static void QueryRecommended();
    static void ObserveUserInfo(const std::string& uid);   // his profile

    static void FollowFriend(const std::string& uid, bool follow);
    static void TellOfFriends();   // switches the notifications of friends on or off

    static void FollowVoiceActor(const std::string& uid, bool follow);
    static void QueryFollowedVoiceActors();
    static void SearchVoiceActors(const std::string& name, int first);   // 0: more of the same
    static void FindVoiceActor(const std::string& name);
    static void QueryRecommendedVoiceActors(int sex, int count);
    static void QueryWorldByFans(int onlyMyself);   // 1: which place the player has
    static void QueryFriendsByFans(int onlyMyself);
};
