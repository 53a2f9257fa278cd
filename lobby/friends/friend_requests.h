#pragma once
#include <string>

// What the screens of friends ask the lobby for. What it answers comes to friend_messages.cpp.
struct FriendRequests {
    static void MakeFriend(const std::string& uid, const std::string& greeting);
    static void Accept(const std::string& uid);   // who has asked the player
    static void Refuse(const std::string& uid);
    static void RefuseAll();
    static void Delete(const std::string& uid);
    static void AllowRequests(bool allow);   // whether others may ask the player

    static void QueryAllState(bool waitResponse);                     // what all friends do now
    static void SearchFuzzily(const std::string& name, bool first);   // not first: more of the same
    static void SearchPrecisely(const std::string& name);
    static void QueryLatelyMet();   // the next page of them
    static void QueryRecommended();
    static void ObserveUserInfo(const std::string& uid);   // his profile
};
