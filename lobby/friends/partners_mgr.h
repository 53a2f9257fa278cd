#pragma once
#include "lobby/players/summoner.h"
#include "lobby/profile/profile_records.h"

// A player in the lists of the player's circle, with all that they show of him.
struct PartnerData : Object {
    std::string Uid, Name, VoicePath, LookFacePath, HeadBoxPath;
    int Level = 0, VipLevel = 0, Headgear = 0, Sex = 0;
    int Auth = 0;          // a SocietyType
    int VoiceLength = 0;   // seconds
    int LadderLevel = 0, LadderMaxLevel = 0, LadderStatusFlag = 0;
    bool Follow = false, IsFriend = false;
    bool Focus = false;      // the player follows him as a voice actor
    int FocusCount = 0;      // how many do
    std::int64_t Sort = 0;   // the highest comes first
    SummonerState State{};
    Ref<::SummonerInfo> SummonerInfo;
};
using GameFriendData = PartnerData;
using FocusPeronData = PartnerData;
using PartnerList = std::vector<Ref<PartnerData>>;

// The player's circle: his friends in the order in which he may want them, whom he follows, and the voice
// actors whom he has found.
class PartnersMgr : public TDataSingleton<PartnersMgr> {
public:
    struct {
        PartnerList OrderList;
        PartnerList SearchList;   // those of them who have the name that he searches for
        void Clear() { OrderList.clear(), SearchList.clear(); }
    } GameFriend;

    struct FocusPerson {
        PartnerList OrderList;
        std::vector<std::string> SearchList, RecommendList;   // uids
        std::int64_t StartFuzzy = 0, StartPrecise = 0,
                     StartRecommend = 0;   // by the client's clock; 0: never
        bool FuzzyLastSearch = false;      // more of it has been asked for
        // Whole seconds until the next search.
        int FuzzyCD() const { return CoolDown(10, StartFuzzy); }
        int PreciseCD() const { return CoolDown(10, StartPrecise); }
        int RecommendCD() const { return CoolDown(5, StartRecommend); }

    private:
        static int CoolDown(int seconds, std::int64_t start);
    } FocusPerson;

    std::vector<Ref<FocusVaRankData>> FocusRankList, WorldRankList;   // voice actors by their fans
    Ref<FocusVaRankData> PlayerRankData = make<FocusVaRankData>();    // the player's own place in the world

    // The one with that uid, or a new one at the end.
    static PartnerData& CreateHelper(PartnerList& list, const std::string& uid);
    static void Describe(const Summoner& known, PartnerData& partner);
    static void Describe(const SocietyInfo& society, PartnerData& partner);

protected:
    void OnUnload() override;
};
