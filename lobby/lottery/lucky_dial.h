#pragma once
#include "base/notifier.h"
#include "base/notifier_list.h"
#include "core/app/universe_parts.h"
#include "core/panels/base_model.h"
#include "core/panels/parts/ui_transformers.h"
#include "lobby/common/event_data.h"
#include "lobby/items/reward_items.h"
#include "protocol/messages/events.h"

// The lucky dial: for a few days, new players can turn a wheel of six prizes. The lobby decides where it
// stops.

// A prize on the wheel, or one that the player has won.
struct WheelItem : Object {
    GameUI::TransformersEnum layout{};   // how its row looks: as a prize or as a win
    bool BigReward = false;
    int Time = 0;   // when it was won, in seconds; 0: it is still on the wheel
    RewardItem Item;
};

using WheelItems = std::vector<Ref<WheelItem>>;

struct WheelInfo {   // the wheel itself, which changes with each turn
    WheelItems WheelItemList;
    int curLevel = 0, emoney = 0;
};

class LuckyDialModel final : public GameData::BaseModel {
public:
    TSimpleNotifier<bool> ActivityBtn;              // shows the button on the main screen
    TSimpleNotifier<std::int64_t> remainTimeText;   // seconds until the event ends
    TSimpleNotifier<int> RemainNum;                 // turns left
    TSimpleNotifier<int> randomIndex{-1};           // where the wheel stops; -1: it isn't turning
    TSimpleNotifier<int> emoney;                    // the wheel's worth in diamonds
    TSimpleNotifier<int> maxReward;
    TSNList<WheelItem> WheelItemList, RewardDetails;   // the prizes; the player's wins, latest first
    int expireTime = 0;                                // end of the event, in seconds; 0: not known yet
    int nextLevel = 0, curLevel = 0;                   // levels of the wheel

    void Clear() override;
};

class LobbyLuckyDialDataMgr final : public LobbyEventData<LobbyLuckyDialDataMgr, LuckyDialModel> {};

enum class LuckyDialAction : int { NONE, CLOSE_PANEL, SHOW_PANEL, START_TURN, WHEEL_DES, TURN_FINISH };

struct LuckyDialArgs {   // LOBBY_LUCKYDIAL_ACTION
    LuckyDialAction action{};
    Ref<WheelItem> param;   // the prize won
    int time = 0;           // milliseconds until the prize is shown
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
    void OnInfo(const GameMsg::QueryNewBirdLuckyWheelInfoResponse& answer);
    void OnStartTurnResponse(const GameMsg::QueryStartTurnNewBirdLuckyWheelResponse& answer);
    void OnAction(const LuckyDialArgs& args);
    void OnTime(const Ref<WheelItem>& reward);
    void OnGetItemBack();
    void OnActivityBtn();
    void UpdateRemainTime();
    void ShowWheel(const WheelInfo& wheel);
    static void AddRecords(const WheelItems& prizes);

    std::int64_t startTurnTime_ = 0, lasttime_ = 0;   // seconds of the lobby's clock

    struct {   // changes from a turn, held back until the wheel has stopped
        int nextLevel = 0, RemainNum = 0;
        std::optional<WheelInfo> wheelInfo;
        WheelItems RewardDetails;
    } tmp_;
};
