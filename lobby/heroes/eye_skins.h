#pragma once
#include "base/singleton.h"
#include <cstdint>
#include <vector>

namespace GameMsg {
struct EyeQuerySkinResponse;
}

enum class EyeSkinGetType : int { NotGet, Tasting, Gotten };

struct EyeSkinUIData {
    int Id = 0;
    std::int64_t ExpireTime = -1;   // in seconds by the lobby's clock; 0: permanent; -1: not owned
    EyeSkinGetType eyeSkinGetState() const;
};

// The player's looks for lamps, one of which is in use: free ones, permanent ones, and those on trial.
class EyeSkinDataMgr : public TDataSingleton<EyeSkinDataMgr> {
public:
    int OwnUsing = 0;   // the one in use
    bool IsUsing(int id) const { return id == OwnUsing; }
    bool HasEyeSkin(int id) const { return Get_GetTypeStateById(id) == EyeSkinGetType::Gotten; }
    const EyeSkinUIData* GetEyeSkinUIDataById(int id) const;   // null if the lobby hasn't reported it
    EyeSkinGetType Get_GetTypeStateById(int id) const;
    bool IsFreeEyeSkin(int id) const;
    const std::vector<int>& GetFreeEyeSkinData() const { return lsfreeEyeSkin_; }

    void AddFreeEyeSkinData(int id);
    void AddHasEyeSkinData(int id, std::int64_t expireTime);   // also puts it into use
    void UpdateEyeSkinData(const GameMsg::EyeQuerySkinResponse& answer);

protected:
    void OnUnload() override;

private:
    std::vector<EyeSkinUIData> owned_;
    std::vector<int> lsfreeEyeSkin_;
};
