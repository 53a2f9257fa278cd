#pragma once
#include "base/notifier.h"
#include "lobby/players/player_look.h"
#include "native/battle/skin_ids.h"
#include "protocol/messages/player_states.h"

enum class TeamMemberStatus : int;
enum class SummonerType : int { RealPlayer, VirtualPlayer, AI };

namespace GameData::Item {
// The lane of a player.
enum class RecommendWayType : int { None, Way_Up, Way_Middle, Way_Down, Way_Jungle, Way_Assist };
}   // namespace GameData::Item

// What rooms send about their members. The client knows this much about nearly everybody.
struct RoomMemberInfo {
    std::string Name, Uid;
    int LookFace = 0, HeadBox = 0;   // ids of the portrait and its frame
    int Level = 0, VipLevel = 0, Experience = 0;
    int LadderLevel = 0, LadderStatusFlag = 0, LatelyLadderLevel = 0;
    int Score = 0, ReputationScore = 0, ClickGoodNum = 0;   // ClickGoodNum: praise from other players
    std::string CatchUid;                    // the room's master who caught this player as a mate
    int NpId = 0;                            // for computer players who were caught as mates; else 0
    std::int64_t StartWaitRefloatTime = 0;   // when a mate was asked, by the client's clock; 0: none was

    // Chosen in the room; hero, skin and rune page are notifiers of SummonerInfo.
    std::string RunePageName;
    int PetId = 0, GeniusSkillId = 0;
    GameData::Item::RecommendWayType CurWay{};
    bool InvitePermission = false;
    std::vector<int> CanSwapHeroList;   // seats of players who can swap heroes with this one
    TeamMemberStatus CpTitle{};         // in tournaments

    // Where heroes are drawn by lot: those to choose from, and how often they were drawn again.
    struct Rolls : Object {
        std::vector<int> heros;
        TSimpleNotifier<int> count;
    };

    std::vector<int>& RollHeroes() const { return rolls_->heros; }
    TSimpleNotifier<int>& RolledCount() const { return rolls_->count; }

protected:
    Ref<Rolls> rolls_ = make<Rolls>();
};

// Everything about a player. Lists of players use it without a Summoner. Times are seconds of the lobby's
// clock.
struct SummonerInfo : Object, RoomMemberInfo {
    TSimpleNotifier<int> HeroIDNotifier, HeroSkinIDNotifier, RunePageNotifier;   // chosen in the room

    int MaxLadderLevel = 0, FreezeLadderScore = 0, Headgear = 0;
    int Time = 0, LastLogout = 0;         // start of the current state; 0: unknown
    int PunishTime = 0, ForbidTime = 0;   // ends of the bans from matching and from battles
    std::string Realm, RealmVer;          // the player's server, and its version
    std::int64_t StartRefloatTime = 0;    // when a mate was caught, by the client's clock; 0: none was
    bool Follow = false;                  // followed by the local player
    PlatFormType platFormType = PlatFormType::Android;

    int HeroId() const { return HeroIDNotifier.Value(); }
    int SkinId() const { return HeroSkinIDNotifier.Value(); }
    int RunePageId() const { return RunePageNotifier.Value(); }
    PlayerLook Look() const;   // with the sex and status that SocietyMgr knows

    // Seconds until another mate can be caught, and until the request to a mate expires.
    int RefloatCD() const;
    int RefloatWaitCD() const;

    // Copies a room's data, and shares its Rolls: new draws appear in both.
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
    std::string ExChangeUID;              // the other player's
    int ExChangeTotalTime = 0;            // seconds to answer
    std::int64_t ExChangeStartTime = 0;   // by the client's clock
    bool IsExChangeResponder = false;     // the local player is asked
    // In percent: the requesting player's with the requested hero; -1: unknown.
    int ExChangeWinRate = 0;
    void Clear() { *this = {}; }
};

// What a player does while heroes are banned and picked.
struct SummonerBPInfo : Object {
    std::vector<int> OftenUseHeroes, OwnSkins;   // OwnSkins: of the hero on display
    TSimpleNotifier<int> SelectPickHero, SelectBanHero, WantBankHero, WantPickHero, WantWinRate;
    TSimpleNotifierEnum<LobbyBPDefine::PlayerStep> PlayerStep;
    LobbyBPExchangeData ExChangeData;
    bool IsChangeHero = false;                          // the hero was swapped
    std::int64_t BanStartTime = 0, PickStartTime = 0;   // of the last wish, by the client's clock; 0: none

    static constexpr int BanCD = 3, PickCD = 3;
    // Seconds until the player can make another wish. The last second counts as 0.
    int CurBanTime() const;
    int CurPickTime() const;
    bool IsBanCD() const { return BanStartTime > 0 && CurBanTime() >= 0; }
    bool IsPickCD() const { return PickStartTime > 0 && CurPickTime() >= 0; }

    void SetSummonerBPInfo(const SummonerBPInfo* info);   // from a room; null changes nothing
    void Clear();                                         // all but OftenUseHeroes
    void Dispose();                                       // removes all listeners, and OftenUseHeroes
};

// The player whom a spectator follows.
struct SummonerWatchInfo {
    std::string WatchUid;
    std::uint32_t WatchIdUser = 0;
    void Clear() { *this = {}; }
};

// A player as listed by the battle's server.
struct USERINFO {
    std::uint32_t Iduser = 0;   // id in the battle
    std::string PsId;           // uid
    int Hero = 0, Skin = 0, TalentSkill = 0, PetType = 0, HeroMastery = 0, EyeSkin = 0;
    int RelativeSkin() const { return SkinNumber(Skin); }
    void Clear() { *this = {}; }
};
