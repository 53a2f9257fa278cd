#pragma once
#include "base/notifier_list.h"
#include "core/app/universe_parts.h"
#include "core/panels/base_model.h"
#include "core/panels/parts/ui_transformers.h"
#include "lobby/home/event_data.h"
#include "lobby/items/reward_items.h"
#include "net/messages/events.h"

// The lucky dial: for some days new players turn a wheel of six prizes. The lobby decides which one it stops
// at.

// A prize of the wheel, or one that the player has won.
struct WheelItem : Object {
    GameUI::TransformersEnum layout{};   // how its row looks: as a prize, or as something won
    bool BigReward = false;
    int Time = 0;   // when it was won, in seconds; 0: it can be
    RewardItem Item;
};
using WheelItems = std::vector<Ref<WheelItem>>;

struct WheelInfo {   // the wheel itself, which changes from turn to turn
    WheelItems WheelItemList;
    int curLevel = 0, emoney = 0;
};

class LuckyDialModel final : public GameData::BaseModel {
public:
    TSimpleNotifier<bool> ActivityBtn;              // the lobby's main screen leads there
    TSimpleNotifier<std::int64_t> remainTimeText;   // seconds until it ends
    TSimpleNotifier<int> RemainNum;                 // turns that are left
    TSimpleNotifier<int> randomIndex{-1};           // where the wheel stops; -1: it isn't turned
    TSimpleNotifier<int> emoney;                    // this time, and the most that there is to win
    TSimpleNotifier<int> maxReward;
    TSNList<WheelItem> WheelItemList, RewardDetails;   // the prizes; what he has won, the latest first
    int expireTime = 0;                                // 0: the lobby hasn't told yet
    int nextLevel = 0, curLevel = 0;                   // of the wheel

    void Clear() override;
};

class LobbyLuckyDialDataMgr final : public LobbyEventData<LobbyLuckyDialDataMgr, LuckyDialModel> {};

enum class LuckyDialAction : int { NONE, CLOSE_PANEL, SHOW_PANEL, START_TURN, WHEEL_DES, TURN_FINISH };
struct LuckyDialArgs {   // LOBBY_LUCKYDIAL_ACTION
    LuckyDialAction action{};
    Ref<WheelItem> param;   // what was won
    int time = 0;           // milliseconds until he gets it
};
struct LobbyLuckyDialHelper {
    static void Notification(LuckyDialAction action, const Ref<WheelItem>& param = {}, int time = 0);
    static bool IsOpen(int expireTime);
    static void QueryActivityInfo();
    static void StartTurn();
};

class LobbyLuckyDialBusiness final : public BaseSceneBusiness, public IUpdate {
protected:
    void OnStart() override;
    void OnUpdate(float) override { UpdateRemainTime(); }

private:
    using This = LobbyLuckyDialBusiness;
    void QueryActivityInfo();
    void OnUserState() { QueryActivityInfo(); }
    void OnDay(int day, int last);
    void OnInfo(const EventArg& answer);
    void OnStartTurnResponse(const EventArg& answer);
    void OnAction(const LuckyDialArgs& args);
    void OnTime(const Ref<WheelItem>& reward);
    void OnGetItemBack();
    void OnActivityBtn();
    void UpdateRemainTime();
    void ShowWheel(const WheelInfo& wheel);
    static void AddRecords(const WheelItems& won);

    std::int64_t startTurnTime_ = 0, lasttime_ = 0;   // seconds of the lobby's clock
    struct {   // what a turn has changed, until the player has seen where it stops
        int nextLevel = 0, RemainNum = 0;
        std::optional<WheelInfo> wheelInfo;
        WheelItems RewardDetails;
    } tmp_;
};
