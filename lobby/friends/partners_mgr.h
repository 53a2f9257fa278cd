#pragma once
#include "lobby/players/summoner.h"
#include "lobby/profile/profile_records.h"

// An entry in the lists of the player's circle, with everything they show.
struct PartnerData : Object, PlayerLook {
    std::string Uid, VoicePath;
    int Level = 0;
    int VoiceLength = 0;   // seconds
    int LadderLevel = 0, LadderMaxLevel = 0, LadderStatusFlag = 0;
    bool Follow = false, IsFriend = false;
    bool Focus = false;      // the player follows this voice actor
    int FocusCount = 0;      // number of followers
    std::int64_t Sort = 0;   // the highest comes first
    SummonerState State{};
    Ref<::SummonerInfo> SummonerInfo;
};

using GameFriendData = PartnerData;
using FocusPeronData = PartnerData;
using PartnerList = std::vector<Ref<PartnerData>>;

// The player's circle: friends sorted by relevance, followed voice actors, and the results of searches for
// voice actors.
class PartnersMgr : public TDataSingleton<PartnersMgr> {
public:
    struct {
        PartnerList OrderList;
        PartnerList SearchList;   // friends whose names match the search

        void Clear() {
            OrderList.clear();
            SearchList.clear();
        }
    } GameFriend;

    struct FocusPerson {
        PartnerList OrderList;
        std::vector<std::string> SearchList, RecommendList;   // uids
        // By the client's clock; 0: never.
        std::int64_t StartFuzzy = 0, StartPrecise = 0, StartRecommend = 0;
        bool FuzzyLastSearch = false;   // more results were requested
        // Whole seconds until the next search is possible.
        int FuzzyCD() const { return CoolDown(10, StartFuzzy); }
        int PreciseCD() const { return CoolDown(10, StartPrecise); }
        int RecommendCD() const { return CoolDown(5, StartRecommend); }

    private:
        static int CoolDown(int seconds, std::int64_t start);
    } FocusPerson;

    std::vector<Ref<FocusVaRankData>> FocusRankList, WorldRankList;   // voice actors ranked by fans
    Ref<FocusVaRankData> PlayerRankData = make<FocusVaRankData>();    // the player's own rank in the world

    // Finds the entry with that uid, or appends a new one.
    static PartnerData& CreateHelper(PartnerList& list, const std::string& uid);
    static void Describe(const Summoner& player, PartnerData& partner);
    static void Describe(const SocietyInfo& society, PartnerData& partner);

protected:
    void OnUnload() override;
};
