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
    int sequence = 0;        // its place there, from 1 on
    int winItem = 0, num = 0;
};
struct NewRewardRotaryData {   // a prize that was won
    int winItem = 0, winNumber = 0;
};

// The wheels of new heroes and skins: each has its own prizes. The lobby turns them.
class NewMallRotaryDataManager : public TDataSingleton<NewMallRotaryDataManager>, public IClear {
public:
    struct Wheel {
        int emoney = 0, multiTimeEmoney = 0;   // what one turn costs, and five
        std::vector<NewMallRotaryData> prizes;
    };
    int SelectNewMallType = 0;                 // the hero or the skin on the screen; 0: none
    const Wheel* GetLsNewMallRotary() const;   // its wheel; null: it isn't known yet
    void QueryLotteryList(int typeId);         // asks for it, unless it is known
    void SetNewMallRotary(const GameMsg::StoreQueryLotteryListResponse& answer);

    // What the last turns have won. They are shown one by one, and in the end all together.
    std::vector<NewRewardRotaryData> lsGetNewMallRewardData;
    void NewStoreLottery(const GameMsg::StoreNewLotteryResponse& answer);

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::map<int, Wheel> newMallRotaryData_;
};
