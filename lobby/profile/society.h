#pragma once
#include "base/clear.h"
#include "base/event_arg.h"
#include "base/notifier.h"
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "base/text.h"
#include "lobby/players/player_look.h"
#include "protocol/limits.h"
#include <map>
#include <optional>
#include <vector>

namespace GameMsg {
struct EnterEnterResponse;
}

enum class ObserverType : int { NpDetail, Photos };
enum class NpRewardState : int { NotOpen, Open, Get };   // not reached yet, can be claimed, claimed

struct NpDecorateData {
    int Id = 0, Index = 0;   // Index: place on the card
};

struct NpMedalData {
    int Id = 0;
    std::string Name, Des;   // text keys
};

struct NpRewardData {
    int Id = 0;
    NpRewardState State{};
    int Score = 0;   // score needed
};

// The card that others see of a player.
struct Nameplate {
    int FrameId = 0;
    SexType Sex{};
    TSimpleNotifier<int> Score;
    std::string Signature;
    std::vector<int> Interests;   // ids of labels
    std::vector<NpDecorateData> Decorate;
    std::vector<NpMedalData> Medal;
    // Lowest score first; empty until the lobby has sent them.
    std::optional<std::vector<NpRewardData>> Reward;
    std::map<int, int> ScoreStep;   // score from each source, by NpScoreGetData
    int PreScore = 0;               // last score shown in the view of rewards
    int CountedScore = 0;           // highest score that the main screen has counted up to
};

// What a voice actor shows to others.
struct VaVoiceData {
    int Length = 0;   // seconds
    std::string Path;
};

struct VoiceActor {
    static constexpr int minLevel = 20;   // that players need to apply
    int Popularity = 0;                   // of the photos
    int FocusCount = 0;                   // fans
    bool Focus = false;                   // followed by the local player
    VaVoiceData Voice;
    std::vector<std::string> Photos;       // on the wall: paths in the cloud storage
    std::vector<std::string> UploadPath;   // chosen on the device for the next upload
    bool IsUploading = false;

    int IndexPhoto(const std::string& path) const;   // -1 if it isn't on the wall
    void DeletePhoto(const std::string& path);       // the first with that path
};

// The local player's application to become a voice actor.
struct VaApprove {
    std::string Name, IdentityStr, CellPhoneStr;
    std::int64_t RecordLength = 0;   // seconds
    std::string RecordPath;
    std::vector<std::string> UploadPhotos;   // paths on the device, like RecordPath
    bool IsUploading = false;
};

// A player as seen by others. SocietyMgr has one for each uid, shared by all features.
struct SocietyInfo : Object {
    std::string Uid;
    ::Nameplate Nameplate;
    ::VoiceActor VoiceActor;
    ::VaApprove VaApprove;
    SocietyType Type{};
    std::int64_t AuthTime = 0;   // time of the application to become a voice actor

    // The name and similar data, for reading and writing. The local player's are in their SummonerInfo.
    std::string& Name();
    int& LookFace();
    int& HeadFrame();
    int& Level();
    int& VipLevel();
    int& Headgear();
    PlayerLook Look();

private:
    struct Profile {
        std::string Name;
        int LookFace = 0, HeadFrame = 0, Level = 0, VipLevel = 0, Headgear = 0;
    } own_;
};

class SocietyMgr : public TDataSingleton<SocietyMgr>, public IClear {
public:
    static constexpr int MaxPhotoNum = maxWallPhotos;   // on a wall
    // Steps of the animation beside a voice that is playing: how full the picture is, and seconds per step.
    static constexpr float FillPercent[] = {0.219f, 0.586f, 1}, FillInterval = 0.3f;

    std::string PlayerId;                      // the local player's uid; empty until the lobby is entered
    ObserverType CurObserverType{};            // purpose of the next response about another player
    std::vector<std::string> PhotoWallList;    // chosen on the device, but not uploaded yet
    std::map<int, std::string> PhotoWallDic;   // photos being removed, by their places; not confirmed yet

    Ref<SocietyInfo> Player() const { return GetSociety(PlayerId); }
    Ref<SocietyInfo> GetSociety(const std::string& uid) const;   // null if unknown
    bool AddSociety(const Ref<SocietyInfo>& society);            // replaces the one with the same uid
    bool RemoveSociety(const std::string& uid) { return societies_.erase(uid); }

    std::vector<Ref<SocietyInfo>> FocusList() const;   // players followed by the local player
    Ref<SocietyInfo> GetFocusSociety(const std::string& uid) const;
    bool IsFocus(const std::string& uid) const { return bool(GetFocusSociety(uid)); }

    void Clear() override;

protected:
    void OnUnload() override;

private:
    OrderedMap<std::string, Ref<SocietyInfo>> societies_;
};

// Fills the records from the lobby's messages.
struct SocietyHelp {
    static Ref<SocietyInfo> CreateSociety(const std::string& uid);   // returns the existing or a new record
    static void CreateSocietyInfo(const GameMsg::EnterEnterResponse& answer);   // the local player's

    static std::vector<NpMedalData> GetMedal(const std::vector<int>& ids);

    template <class Entries> static std::vector<NpDecorateData> GetDecorateData(const Entries& entries) {
        std::vector<NpDecorateData> decorations;
        for (const auto& entry : entries) decorations.push_back({entry.Id, entry.Pos});
        return decorations;
    }

    static VaVoiceData DeserializeVoice(const MaybeText& text);
    // Reads the rewards from a text with one digit for each; 1: claimed.
    static std::vector<NpRewardData> GetRewardStateInNet(const std::string& states);
    static bool HasScoreRewardNewRed();   // a reward can be claimed
};
