#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include <map>
#include <vector>

namespace GameMsg {
struct StoreQueryLotteryListResponse;
struct StoreNewLotteryResponse;
}   // namespace GameMsg

enum class NewMallType : int { None, Hero, Skin, HeroChip, SkinChip };   // the tabs of the new goods
enum class LotteryNumber : int { ONE = 1, FIVE = 2 };                    // turns at once

struct NewMallRotaryData {   // a prize on the wheel
    int sequence = 0;        // place on the wheel, starting at 1
    int winItem = 0, num = 0;
};

struct NewRewardRotaryData {   // a prize that was won
    int winItem = 0, winNumber = 0;
};

// The wheels of new heroes and skins, each with its own prizes. The lobby decides where they stop.
class NewMallRotaryDataManager : public TDataSingleton<NewMallRotaryDataManager>, public IClear {
public:
    struct Wheel {
        int emoney = 0, multiTimeEmoney = 0;   // the price of one turn, and of five
        std::vector<NewMallRotaryData> prizes;
    };

    int SelectNewMallType = 0;                 // the hero or skin on display; 0: none
    const Wheel* GetLsNewMallRotary() const;   // the wheel for that; null until loaded
    void QueryLotteryList(int typeId);         // loads the wheel, unless it is known
    void SetNewMallRotary(const GameMsg::StoreQueryLotteryListResponse& answer);

    // The prizes of the last turns. They are shown one by one, and finally all together.
    std::vector<NewRewardRotaryData> lsGetNewMallRewardData;
    void NewStoreLottery(const GameMsg::StoreNewLotteryResponse& answer);

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::map<int, Wheel> newMallRotaryData_;
};
