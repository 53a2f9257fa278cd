#pragma once
#include "base/clear.h"
#include "base/event_arg.h"
#include "base/notifier.h"
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "base/text.h"
#include <map>
#include <optional>
#include <vector>

namespace GameMsg {
struct EnterEnterResponse;
}

// What a player is among others, in the number that messages have for it.
enum class SocietyType : int {
    Normal = 0,
    Verifying = 1,   // he wants to become
    VoiceActor = 10
};
enum class ObserverType : int { NpDetail, Photos };
enum class NpRewardState : int { NotOpen, Open, Get };   // the score is too low, it can be taken, it was

struct NpDecorateData {
    int Id = 0, Index = 0;   // and its place on the card
};
struct NpMedalData {
    int Id = 0;
    std::string Name, Des;   // keys of texts
};
struct NpRewardData {
    int Id = 0;
    NpRewardState State{};
    int Score = 0;   // from which it can be taken
};

// The card that stands for a player wherever others look at him.
struct Nameplate {
    int FrameId = 0, Sex = 0;
    TSimpleNotifier<int> Score;
    std::string Signature;
    std::vector<int> Interests;   // ids of labels
    std::vector<NpDecorateData> Decorate;
    std::vector<NpMedalData> Medal;
    std::optional<std::vector<NpRewardData>>
        Reward;                     // the cheapest first; none until the lobby has told them
    std::map<int, int> ScoreStep;   // how much he has from each source, an NpScoreGetData
    int PreScore = 0;               // that the view of the rewards has shown
    int CountedScore = 0;           // the highest one to which the main screen has counted
};

// What a voice actor shows of himself.
struct VaVoiceData {
    int Length = 0;   // seconds
    std::string Path;
};
struct VoiceActor {
    int Popularity = 0;   // of his photos
    int FocusCount = 0;   // fans
    bool Focus = false;   // the local player follows him
    VaVoiceData Voice;
    std::vector<std::string> Photos;       // on his wall: their paths in the cloud storage
    std::vector<std::string> UploadPath;   // chosen on the device for the next upload
    bool IsUploading = false;

    int IndexPhoto(const std::string& path) const;   // -1: it isn't on the wall
    void DeletePhoto(const std::string& path);       // the first such
};

// What the local player sends when he asks to become a voice actor.
struct VaApprove {
    std::string Name, IdentityStr, CellPhoneStr;
    std::int64_t RecordLength = 0;   // seconds
    std::string RecordPath;
    std::vector<std::string> UploadPhotos;   // paths on the device, as the one before
    bool IsUploading = false;
};

// A player as others see him. SocietyMgr has one for each uid, which everybody shares.
struct SocietyInfo : Object {
    std::string Uid;
    ::Nameplate Nameplate;
    ::VoiceActor VoiceActor;
    ::VaApprove VaApprove;
    SocietyType Type{};
    std::int64_t AuthTime = 0;   // when he asked to become one

    // The name and the like, to read and to write. Those of the local player are in his SummonerInfo.
    std::string& Name();
    int& LookFace();
    int& HeadFrame();
    int& Level();
    int& VipLevel();
    int& Headgear();

private:
    struct Profile {
        std::string Name;
        int LookFace = 0, HeadFrame = 0, Level = 0, VipLevel = 0, Headgear = 0;
    } own_;
};

class SocietyMgr : public TDataSingleton<SocietyMgr>, public IClear {
public:
    static constexpr int MaxPhotoNum = 6;   // on a wall
    // How full the picture beside a voice is while it plays, one after the other, and for how many seconds.
    static constexpr float FillPercent[] = {0.219f, 0.586f, 1}, FillInterval = 0.3f;

    std::string PlayerId;                     // the local player's uid; empty before the lobby was entered
    ObserverType CurObserverType{};           // what the next answer about another player is for
    std::vector<std::string> PhotoWallList;   // chosen for the wall and not there yet
    std::map<int, std::string>
        PhotoWallDic;   // photos whose removal the lobby hasn't confirmed, by their places

    Ref<SocietyInfo> Player() const { return GetSociety(PlayerId); }
    Ref<SocietyInfo> GetSociety(const std::string& uid) const;   // none: he isn't known
    bool AddSociety(const Ref<SocietyInfo>& society);            // in place of the one with his uid
    bool RemoveSociety(const std::string& uid) { return societies_.erase(uid); }

    std::vector<Ref<SocietyInfo>> FocusList() const;   // whom the local player follows
    Ref<SocietyInfo> GetFocusSociety(const std::string& uid) const;
    bool IsFocus(const std::string& uid) const { return bool(GetFocusSociety(uid)); }

    void Clear() override;

protected:
    void OnUnload() override;

private:
    OrderedMap<std::string, Ref<SocietyInfo>> societies_;
};

// Fills the records from what the lobby says.
struct SocietyHelp {
    static Ref<SocietyInfo> CreateSociety(const std::string& uid);   // the one that is there, or a new one
    static void CreateSocietyInfo(const GameMsg::EnterEnterResponse& answer);   // the local player's

    static std::vector<NpMedalData> GetMedal(const std::vector<int>& ids);
    template <class Entries> static std::vector<NpDecorateData> GetDecorateData(const Entries& entries) {
        std::vector<NpDecorateData> decorations;
        for (const auto& entry : entries) decorations.push_back({entry.Id, entry.Pos});
        return decorations;
    }
    static VaVoiceData DeserializeVoice(const MaybeText& text);
    // The rewards, of a text with a digit for each: 1, he has taken it.
    static std::vector<NpRewardData> GetRewardStateInNet(const std::string& states);
    static bool HasScoreRewardNewRed();   // there is one to take
};
