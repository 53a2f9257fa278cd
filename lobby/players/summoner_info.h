#pragma once
#include "base/notifier.h"
#include "core/app/user_info_manager.h"

enum class SummonerType : int { RealPlayer, VirtualPlayer, AI };
enum class SummonerState : int { Free, Teaming, Matching, Battle, OutLine, SoonPlay, TeamBattle };

namespace GameData::Item {
// The lane of a player.
enum class RecommendWayType : int { None, Way_Up, Way_Middle, Way_Down, Way_Jungle, Way_Assist };
}   // namespace GameData::Item

// What rooms tell of their members, and what the client knows of nearly everybody.
struct RoomMemberInfo {
    std::string Name, Uid;
    int LookFace = 0, HeadBox = 0;   // ids of the head and of the frame around it
    int Level = 0, VipLevel = 0, Experience = 0;
    int LadderLevel = 0, LadderStatusFlag = 0, LatelyLadderLevel = 0;
    int Score = 0, ReputationScore = 0, ClickGoodNum = 0;   // the last: how often others praised him
    std::string CatchUid;                                   // the room's master who fetched him as a mate
    int NpId = 0;                                           // of a computer player who was fetched; else 0
    std::int64_t StartWaitRefloatTime = 0;   // since when a mate is asked, by the client's clock; 0: none is

    // Chosen in the room; hero, skin and rune page are notifiers of SummonerInfo.
    std::string RunePageName;
    int PetId = 0, GeniusSkillId = 0;
    GameData::Item::RecommendWayType CurWay{};
    bool InvitePermission = false;
    std::vector<int> CanSwapHeroList;   // seats of those who may swap heroes with him
    int CpTitle = 0;                    // of a tournament

    // The heroes that he may choose from where they are drawn by lot, and how often he had them drawn again.
    struct Rolls : Object {
        std::vector<int> heros;
        TSimpleNotifier<int> count;
    };
    std::vector<int>& RollHeroes() const { return rolls_->heros; }
    TSimpleNotifier<int>& RolledCount() const { return rolls_->count; }

protected:
    Ref<Rolls> rolls_ = make<Rolls>();
};

// What is known of one player. Lists of players have it without a Summoner. Times are seconds of the lobby's
// clock.
struct SummonerInfo : Object, RoomMemberInfo {
    TSimpleNotifier<int> HeroIDNotifier, HeroSkinIDNotifier, RunePageNotifier;   // chosen in the room

    int MaxLadderLevel = 0, FreezeLadderScore = 0, Headgear = 0;
    int Time = 0, LastLogout = 0;         // since when he is in his state; 0: unknown
    int PunishTime = 0, ForbidTime = 0;   // until then he may not match, and not fight
    std::string Realm, RealmVer;          // of his server
    std::int64_t StartRefloatTime = 0;    // when a mate was fetched, by the client's clock; 0: none was
    bool Follow = false;                  // by the local player
    UserInfoManager::PlatFormType platFormType = UserInfoManager::PlatFormType::Android;

    int HeroId() const { return HeroIDNotifier.Value(); }
    int SkinId() const { return HeroSkinIDNotifier.Value(); }
    int RunePageId() const { return RunePageNotifier.Value(); }

    // Seconds until another mate can be fetched, and until the one who was asked hasn't answered.
    int RefloatCD() const;
    int RefloatWaitCD() const;

    // Takes over what rooms tell, with the same Rolls: both then see another draw.
    void SetSummonerInfo(const SummonerInfo& info);
    void Clear();   // only what was chosen in the room
};

namespace LobbyBPDefine {
enum class PlayerStep : int {
    PlayerStep_None,
    PlayerStep_Ban,
    PlayerStep_Pick,
    PlayerStep_Picked,
    PlayerStep_Exchange,
    PlayerStep_PrewarAdjustment,
    PlayerStep_CountDown
};
}   // namespace LobbyBPDefine

// Two players are about to swap their heroes.
struct LobbyBPExchangeData {
    std::string ExChangeUID;              // the other one's
    int ExChangeTotalTime = 0;            // seconds to answer
    std::int64_t ExChangeStartTime = 0;   // by the client's clock
    bool IsExChangeResponder = false;     // the local player is asked
    int ExChangeWinRate = 0;              // in percent, of who asks with the hero that he asks for
    void Clear() { *this = {}; }
};

// What a player does while heroes are banned and picked.
struct SummonerBPInfo : Object {
    std::vector<int> OftenUseHeroes, OwnSkins;   // skins: of the hero on show
    TSimpleNotifier<int> SelectPickHero, SelectBanHero, WantBankHero, WantPickHero, WantWinRate;
    TSimpleNotifierEnum<LobbyBPDefine::PlayerStep> PlayerStep;
    LobbyBPExchangeData ExChangeData;
    bool IsChangeHero = false;                          // his hero was swapped
    std::int64_t BanStartTime = 0, PickStartTime = 0;   // of his last wish, by the client's clock; 0: none

    static constexpr int BanCD = 3, PickCD = 3;
    // Seconds until he may wish again. The last one shows 0.
    int CurBanTime() const;
    int CurPickTime() const;
    bool IsBanCD() const { return BanStartTime > 0 && CurBanTime() >= 0; }
    bool IsPickCD() const { return PickStartTime > 0 && CurPickTime() >= 0; }

    void SetSummonerBPInfo(const SummonerBPInfo* info);   // what rooms tell; none changes nothing
    void Clear();                                         // all but OftenUseHeroes
    void Dispose();                                       // nobody listens any more
};

// Whom a spectator follows.
struct SummonerWatchInfo {
    std::string WatchUid;
    std::uint32_t WatchIdUser = 0;
    void Clear() { *this = {}; }
};

// The player as the battle's server lists him.
struct USERINFO {
    std::uint32_t Iduser = 0;   // his id in the battle
    std::string PsId;           // his uid
    int Hero = 0, Skin = 0, TalentSkill = 0, PetType = 0, HeroMastery = 0, EyeSkin = 0;
    int RelativeSkin() const { return Skin % 100; }   // counted within the hero's
    void Clear() { *this = {}; }
};
