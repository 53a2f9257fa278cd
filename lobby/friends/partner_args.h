#pragma once
#include "lobby/profile/profile_records.h"

// Arguments of the events in PartnerEventDefine, which are named behind each. Events of messages are raised
// on GameEventManager, all others on UIEventManager.

struct FollowFriendArgs {   // FOLLOW_FRIEND_ACTION: the player follows or unfollows a friend
    std::string uid;
    enum FollowAction { Follow, Cancel } action = Follow;
};

struct FocusVaArgs {   // FOCUS_VA_ACTION, RefreshFocusCountView: the same for a voice actor
    std::string uid;
    bool focus = false;
    int vaFansNum = 0;
};

struct SearchVaArgs {   // SEARCH_VA_MSG, SEARCH_VA_REFRESH_VIEW
    std::vector<std::string> UidList;
    enum SearchVaType { Precise, Fuzzy, Recommend } Type = Precise;
};

struct FuzzyVaArgs {   // FUZZY_SEARCH_VA_UI_REQ
    std::string name;
    int firstFuzzy = 1;   // 0: more results of the same search
};

struct RecommendVaArgs {   // RECOMMEND_VA_UI_REQ
    int searchNum = 0;
    int searchSex = 0;   // 0: any, 1: male, 2: female
};

struct FocusVaReqArgs {                          // FOCUS_VA_RANK_MSG, FOCUS_VA_RANK_REFRESH_VIEW
    std::vector<Ref<FocusVaRankData>> focusLs;   // rows of the ranking
    enum FocusVaReqType { FOCUS_PERSON, FOCUS, WORLD_ALL, WORLD_SELF } type = FOCUS_PERSON;
    bool includeSelf = false;
};
