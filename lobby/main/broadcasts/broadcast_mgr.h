#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include "lobby/players/player_look.h"
#include <deque>
#include <map>
#include <vector>

// The sender of a broadcast. Of several on the screen, the higher value is on top.
enum class BroadcastType { Normal, World, Group, Prop };   // Normal: the server's own texts; Prop: a player

// A broadcast, on its way over the screen and into the history, and how the player looks who sent it.
struct Content : Object, PlayerLook {
    std::string content;
    int count = 0;   // how often it runs over the screen
    BroadcastType type{};
    int broadType = 0, spriteIconBgType = 0;   // which icon and background: 0 yellow, 1 blue
    bool isShowArrows = true;

    std::string playRoleId;   // the player who sent it
    int playLevel = 0;
    std::string time;   // hour and minute of its arrival
    bool isMeSendBroad = false;
};

// Broadcasts that are waiting to be shown, by type, in order of arrival. They are kept during battles.
class BroadcastMgr : public Object, public TDataSingleton<BroadcastMgr>, public IClear {
public:
    static constexpr float liftTime = 4;   // seconds that each is shown at least before the next of its type

    void AddBroadMsg(const Ref<Content>& broadcast) { broadcasts_[broadcast->type].push_back(broadcast); }
    void RemoveBroadData(BroadcastType type) { broadcasts_.erase(type); }
    Ref<Content> GetBroadMsg(BroadcastType type);   // removes the next one; null if none is waiting
    bool HasType(BroadcastType type) const { return broadcasts_.contains(type); }
    void GetLobbyBroadCastItems();   // moves one of each type into the history, unseen

    // The server's own texts run on the main screen one after another, in random order. Whoever shows one
    // takes the turn, and returns it afterwards.
    void SetNormalTypeData(const Ref<Content>& data) { normalTypeData_ = data; }
    void AddNormalTypeData() { ++remainingShows_; }

    Ref<Content> GetNormalTypeData() {
        return normalTypeData_ && remainingShows_ > 0 && remainingShows_-- ? normalTypeData_ : nullptr;
    }

    std::vector<std::string> lsNormalBroadDes;

    // End of the player's ban from broadcasts, in milliseconds of the lobby's clock; 0: no ban.
    std::int64_t BannedTime() const { return bannedTime_; }
    bool IsBanned() const;
    std::string BannedHint() const;   // says when the ban ends

    bool IsSwitch() const;   // the player has switched off broadcasts by other players
    void SetSwitch(bool off);
    bool IsOneControl = true;   // asks the player before sending their broadcast

    void Clear() override;

protected:
    void OnLoad() override;
    void OnUnload() override { Clear(); }

private:
    void CheckBannedTimeFromPropStatus();
    void OnUpsertPropStatus(int type);
    void OnDeletePropStatus(int type);

    std::map<BroadcastType, std::deque<Ref<Content>>> broadcasts_;
    Ref<Content> normalTypeData_;
    int remainingShows_ = 0;
    std::int64_t bannedTime_ = 0;
    Subscriptions listening_;
};

// The history of broadcasts, oldest first, for the chat.
class BroadcastWorldChannelMgr : public TDataSingleton<BroadcastWorldChannelMgr>, public IClear {
public:
    static constexpr std::size_t maxMessages = 300;   // beyond that, only the newest one is kept
    void AddWorldChannelBroad(const Ref<Content>& broadcast);
    void RemoveWorldChannelBroad(const Ref<Content>& broadcast) { std::erase(history_, broadcast); }
    int BroadWorldChannelCount() const { return int(history_.size()); }

    Ref<Content> GetWorldChannelContent(int index) const {
        return index >= 0 && index < BroadWorldChannelCount() ? history_[index] : nullptr;
    }

    static int IsHaveBroadCastItem();   // how many broadcasts the player can send
    int EType = 1;                      // the chat's open tab

    void Clear() override { history_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    std::vector<Ref<Content>> history_;
};

struct BroadcastHelpTools {
    static std::string SetHeadPath(int head);
    static std::string SetHeadBoxPath(int box);
    static std::string GetBroadcastTypeName(BroadcastType type);
    static std::vector<int> GetPlayData(const std::string& text);   // "1:2:3"
};
