#pragma once
#include "base/clear.h"
#include "base/event_arg.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include <deque>
#include <map>

// Who speaks to everybody. Of two that are shown at once, the higher one stands above.
enum class BroadcastType { Normal, World, Group, Prop };   // Normal: the server's own texts; Prop: a player

// A text to everybody, on its way over the screen and into the history.
struct Content : Object {
    std::string name, content;
    int count = 0;   // how often it runs over the screen
    BroadcastType type{};
    int broadType = 0, spriteIconBgType = 0;   // which icon and background: 0 yellow, 1 blue
    bool isShowArrows = true;

    // The player who sent it.
    std::string playRoleId, headPath, headBoxPath;
    int playLevel = 0, vipLevel = 0, sex = 0, generalCamp = 0;
    int isMaking = 0;   // 10: a voice actor
    std::string time;   // when it came, as hour and minute
    bool isMeSendBroad = false;
};

// What waits to be shown, by kind, in the order in which it came. It stays through battles.
class BroadcastMgr : public Object, public TDataSingleton<BroadcastMgr>, public IClear {
public:
    static constexpr float liftTime = 4;   // seconds that one has at least before the next of its kind

    void AddBroadMsg(const Ref<Content>& broadcast) { dicBroad_[broadcast->type].push_back(broadcast); }
    void RemoveBroadData(BroadcastType type) { dicBroad_.erase(type); }
    Ref<Content> GetBroadMsg(BroadcastType type);   // takes it out; none: nothing waits
    bool Knows(BroadcastType type) const { return dicBroad_.contains(type); }
    void GetLobbyBroadCastItems();   // one of each kind goes into the history unseen

    // The server's own texts run one after the other, at random, on the lobby's main screen. Whoever shows
    // one takes the turn, and gives it back.
    void SetNormalTypeData(const Ref<Content>& data) { normalTypeData_ = data; }
    void AddNormalTypeData() { ++turns_; }
    Ref<Content> GetNormalTypeData() {
        return normalTypeData_ && turns_ > 0 && turns_-- ? normalTypeData_ : nullptr;
    }
    std::vector<std::string> lsNormalBroadDes;

    // Until when the player may not speak to everybody, in milliseconds of the lobby's clock; 0: he may.
    std::int64_t BannedTime() const { return bannedTime_; }
    bool IsBanned() const;
    std::string BannedHint() const;   // tells him until when

    bool IsSwitch() const;   // he doesn't want to see those of players
    void SetSwitch(bool off);
    bool IsOneControl = true;   // he is asked before his own is sent

    void Clear() override;

protected:
    void OnLoad() override;
    void OnUnload() override { Clear(); }

private:
    void CheckBannedTimeFromPropStatus();
    void OnUpsertPropStatus(const EventArg& type);
    void OnDeletePropStatus(const EventArg& type);

    std::map<BroadcastType, std::deque<Ref<Content>>> dicBroad_;
    Ref<Content> normalTypeData_;
    int turns_ = 0;
    std::int64_t bannedTime_ = 0;
    Subscriptions listening_;
};

// All that was said to everybody, the oldest first; the chat shows it.
class BroadcastWorldChannelMgr : public TDataSingleton<BroadcastWorldChannelMgr>, public IClear {
public:
    static constexpr std::size_t most = 300;   // with more, only the newest one stays
    void AddWorldChannelBroad(const Ref<Content>& broadcast);
    void RemoveWorldChannelBroad(const Ref<Content>& broadcast) { std::erase(history_, broadcast); }
    int BroadWorldChannelCount() const { return int(history_.size()); }
    Ref<Content> GetWorldChannelContent(int index) const {
        return index >= 0 && index < BroadWorldChannelCount() ? history_[std::size_t(index)] : nullptr;
    }
    static int IsHaveBroadCastItem();   // how often the player may speak to everybody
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
