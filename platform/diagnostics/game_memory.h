#pragma once
#include "core/app/universe_parts.h"
#include "core/panels/base_model.h"
#include "core/panels/panel.h"

// The game's memory usage in MB, for players who help to find errors (DebugUser).
struct GameMemoryModel : GameData::BaseModel {
    TSimpleNotifier<int> CurMemory, PeakMemory, AverageMemory;
    std::string ToString() const;
};

// The samples since the end of the last battle.
class GameMemoryDataMgr : public TDataSingleton<GameMemoryDataMgr>, public IClear {
public:
    const Ref<GameMemoryModel> gameMemoryModel = make<GameMemoryModel>();
    void Add(int memory);
    void Clear() override;
    std::string File() const;   // one line per sample; empty if there are none

protected:
    void OnUnload() override { Clear(); }

private:
    struct MemoryParam {
        int CurMemory, PeakMemory, AverageMemory;
    };

    std::uint64_t totalMemory_ = 0;
    std::vector<MemoryParam> memory_;
};

// Takes a sample every five seconds, and uploads them all after each battle.
class GameMemoryBusiness final : public BaseAppBusiness {
    static constexpr int interval = 5000;
    void OnStart() override;
    void OnEnd() override;
    void OnTime();
    void OnBattleEnd();
    Ref<ITimer> timer_;
};

namespace GameUI {
class GameMemoryPanel : public UIPanelBusinessBase {
    void OnShow() override;
    void OnChange();
    Ctl<UIText> memoryInfoText{this, "MemoryInfo"};
};
}   // namespace GameUI
