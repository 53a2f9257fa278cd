#pragma once
#include "lobby/games/bet/bet_tables.h"
#include <map>
#include <vector>

// Tasks that bring tokens.
struct BetGameTaskCache {
    enum class TaskState { CanGot = 1, InDoing, HaveGot };
    struct ActiveTask {
        int CurrentNum = 0;
        TaskState State = TaskState::InDoing;
        void SetFlag(int flag) {   // as messages have it
            State = flag & 1 ? TaskState::CanGot : flag & 2 ? TaskState::HaveGot : TaskState::InDoing;
        }
    };
    std::map<int, ActiveTask> tasks;   // that the lobby has told of, by their ids
    bool IsHaveTaskCanGot() const;
    std::vector<int> Sorted() const;   // all ids; those with a reward to take come first, those taken last
    ActiveTask Get(int taskId) const;
};

// What tokens buy: a hero or a skin, and other goods.
enum class GoodsState : int { CanGot, NoTimeLimit, NeverGot, WaitGot, HaveGot, TimeExhaust };
struct BetGameExchangeShop {
    struct ExchangeGoods {
        int ExchangeTimes = 0;          // so often he has had it
        bool ShowAlertSwitch = false;   // he wants to know when he can have it
        bool operator==(const ExchangeGoods&) const = default;
    };
    std::map<int, ExchangeGoods> goods;   // that the lobby has told of, by their ids
    bool unseen = false;                  // something has changed since he was last there

    static const BetGameExchangeShopData* Special();   // null: there is none
    GoodsState StateOf(const BetGameExchangeShopData& data) const;
    // The goods that the player can have come first, then the cheapest.
    std::vector<const BetGameExchangeShopData*> NormalExchangeGoods() const;
    // Whether the player can have something that he wants to know of; without any such, something that he
    // hasn't seen.
    bool IsHaveGoodsToExchange() const;
};
