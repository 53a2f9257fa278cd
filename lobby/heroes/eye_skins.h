#pragma once
#include "base/singleton.h"
#include <cstdint>
#include <vector>

namespace GameMsg {
struct EyeQuerySkinResponse;
}

// Eye skins, of which a player wears one: those that he has for nothing, for good or to try them.
enum class EyeSkinGetType : int { NotGet, Tasting, Gotten };
struct EyeSkinUIData {
    int Id = 0;
    std::int64_t ExpireTime = -1;   // seconds of the lobby's clock; 0: his for good; -1: he hasn't got it
    EyeSkinGetType eyeSkinGetState() const;
};
class EyeSkinDataMgr : public TDataSingleton<EyeSkinDataMgr> {
public:
    int OwnUsing = 0;   // the one that he wears
    bool IsUsing(int id) const { return id == OwnUsing; }
    bool HasEyeSkin(int id) const { return Get_GetTypeStateById(id) == EyeSkinGetType::Gotten; }
    const EyeSkinUIData* GetEyeSkinUIDataById(int id) const;   // null: the lobby hasn't told of it
    EyeSkinGetType Get_GetTypeStateById(int id) const;
    bool IsFreeEyeSkin(int id) const;
    const std::vector<int>& GetFreeEyeSkinData() const { return lsfreeEyeSkin_; }

    void AddFreeEyeSkinData(int id);
    void AddHasEyeSkinData(int id, std::int64_t expireTime);   // and he wears it
    void UpdateEyeSkinData(const GameMsg::EyeQuerySkinResponse& answer);

protected:
    void OnUnload() override;

private:
    std::vector<EyeSkinUIData> lsHasEyeSkin_;
    std::vector<int> lsfreeEyeSkin_;
};
