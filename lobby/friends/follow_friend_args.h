#pragma once
#include <string>

// The player follows a friend, or doesn't any more; with FOLLOW_FRIEND_ACTION of GameEventManager.
struct FollowFriendArgs {
    std::string uid;
    enum FollowAction { Follow, Cancel } action = Follow;
};
