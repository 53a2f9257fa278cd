#pragma once
#include "lobby/games/bet/bet_tables.h"
#include "protocol/messages/task_states.h"
#include <map>
#include <vector>

// Tasks that earn tokens.
struct BetGameTaskCache {
    enum class TaskState { CanGot = 1, InDoing, HaveGot };

    struct ActiveTask {
        int CurrentNum = 0;
        TaskState State = TaskState::InDoing;

        void SetFlag(int flag) {   // as in messages
            State = flag & TaskFlag::beFinish ? TaskState::CanGot
                    : flag & TaskFlag::beGot  ? TaskState::HaveGot
                                              : TaskState::InDoing;
        }
    };

    std::map<int, ActiveTask> tasks;   // by id; only those reported by the lobby
    bool IsHaveTaskCanGot() const;
    std::vector<int> Sorted() const;   // all ids; tasks with a reward to take come first, finished ones last
    ActiveTask Get(int taskId) const;
};

enum class GoodsState : int { CanGot, NoTimeLimit, NeverGot, WaitGot, HaveGot, TimeExhaust };

// Goods for tokens: a hero or a skin, and others.
struct BetGameExchangeShop {
    struct ExchangeGoods {
        int ExchangeTimes = 0;          // how often the player has taken it
        bool ShowAlertSwitch = false;   // the player wants a notification when it is affordable
        bool operator==(const ExchangeGoods&) const = default;
    };

    std::map<int, ExchangeGoods> goods;   // by id; only those reported by the lobby
    bool hasUnseenChanges = false;

    static const BetGameExchangeShopData* Special();   // null if there is none
    GoodsState StateOf(const BetGameExchangeShopData& data) const;
    // Available goods come first, then the cheapest.
    std::vector<const BetGameExchangeShopData*> NormalExchangeGoods() const;
    // Whether goods are available: among those that the player wants to be notified about, if there are any;
    // otherwise among all, if something has changed since the player last looked.
    bool IsHaveGoodsToExchange() const;
};
