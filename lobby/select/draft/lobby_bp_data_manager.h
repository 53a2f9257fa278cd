#pragma once
#include "base/clear.h"
#include "base/notifier.h"
#include "base/singleton.h"
#include "lobby/players/camp.h"
#include "lobby/players/summoner.h"

// Rooms in which both camps ban heroes, and then choose theirs in turns: what the client knows of it.

namespace LobbyBPDefine {
// The steps of a draft, which the whole room takes together.
enum class BPStep : int { BP_None, BP_Ban, BP_Pick, BP_PrewarAdjustment, BP_CountDown };
enum class BPHeroItemState : int { Free, Banned, Selected };
enum class BPWantBanPick : int { None, Ban, Pick };
}   // namespace LobbyBPDefine

struct LobbyBPDataInfo {     // the present step
    int Time = 0;            // seconds that it had when the lobby told of it
    MobaRoom::Camp Camp{};   // whose turn it is
    LobbyBPDefine::BPStep BPState{};
    std::int64_t StartTime = 0;   // when that was, by the client's clock

    int LeftTime() const;   // seconds
    // Whether players ban or choose, one after the other.
    bool InTurns() const {
        return BPState == LobbyBPDefine::BPStep::BP_Ban || BPState == LobbyBPDefine::BPStep::BP_Pick;
    }
};

// A hero whom a camp may choose.
struct LobbyBPHeroItemData : Object, IClear {
    explicit LobbyBPHeroItemData(int heroId) : HeroID(heroId) {}
    void Clear() override;

    int HeroID;
    TSimpleNotifierEnum<LobbyBPDefine::BPHeroItemState> State;
};
// A hero whom a camp bans.
struct LobbyBPBanHeroItemData : Object, IClear {
    explicit LobbyBPBanHeroItemData(int heroId) : HeroID(heroId) {}
    void Clear() override;

    TSimpleNotifier<int> HeroID;   // 0: none
    TSimpleNotifier<bool> IsConfirm;
};

// A hero is only once in the pool of a camp and once in its bans, and has the same state in both pools. Each
// camp has its own lists; who watches sees those of the second.
class LobbyBPDataManager : public TDataSingleton<LobbyBPDataManager>, public IClear {
public:
    using Camp = MobaRoom::Camp;
    using Pool = std::vector<Ref<LobbyBPHeroItemData>>;
    using Bans = std::vector<Ref<LobbyBPBanHeroItemData>>;

    StructValueNotifier<LobbyBPDataInfo> BPDataInfo;
    Pool LstBlueHeroPool, LstRedHeroPool;     // as the lobby sent them
    Bans LstBlueBanHeroes, LstRedBanHeroes;   // in their order

    void Clear() override;

    Pool& GetListBPHeroItemData(Camp camp) { return camp == Camp::CampA ? LstBlueHeroPool : LstRedHeroPool; }
    Ref<LobbyBPHeroItemData> GetBPHeroItemData(int heroId, Camp camp);   // or none
    void CreateBPHeroItem(const Ref<LobbyBPHeroItemData>& item, Camp camp);
    void SetHeroItemState(int heroId, LobbyBPDefine::BPHeroItemState state);
    void UpdateHeroItemState(int heroId);   // by who has him in the current room, and by the bans

    Ref<LobbyBPBanHeroItemData> GetBanHeroItemByIndex(int index, Camp camp);   // or none
    int GetBanHeroCount(Camp camp) const;
    Ref<LobbyBPBanHeroItemData> GetBanHeroItemUnConfirm(Camp camp);   // whom it thinks of banning; or none
    static bool HasBanHero(const Bans& bans, int heroId);
    bool IsBanHero(int heroId) const;   // or is about to be
    // Notes a ban. None: the camp bans that hero already.
    Ref<LobbyBPBanHeroItemData> AddBanHero(int heroId, Camp camp, bool confirmed);
    void SetBanHeroItemData(LobbyBPBanHeroItemData& slot, int heroId, bool confirmed);
    void SetBanHero(int heroId, Camp camp, int index, bool confirmed);

protected:
    void OnUnload() override;

private:
    Bans& BansOf(Camp camp) { return camp == Camp::CampA ? LstBlueBanHeroes : LstRedBanHeroes; }
};
