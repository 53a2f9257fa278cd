#pragma once
#include "base/clear.h"
#include "base/notifier.h"
#include "base/singleton.h"
#include "lobby/players/camp.h"
#include "lobby/players/summoner.h"
#include "protocol/messages/ban_pick_steps.h"

// The client's data about drafts, in which both camps ban heroes, and then pick theirs in turns.

namespace LobbyBPDefine {
enum class BPHeroItemState : int { Free, Banned, Selected };
}   // namespace LobbyBPDefine

struct LobbyBPDataInfo {     // the current step
    int Time = 0;            // seconds left when the lobby announced it
    MobaRoom::Camp Camp{};   // whose turn it is
    LobbyBPDefine::BPStep BPState{};
    std::int64_t StartTime = 0;   // when it was announced, by the client's clock

    int LeftTime() const;   // seconds

    // Whether players ban or pick one after the other.
    bool IsTurnBased() const {
        return BPState == LobbyBPDefine::BPStep::BP_Ban || BPState == LobbyBPDefine::BPStep::BP_Pick;
    }
};

// A hero that a camp may pick.
struct LobbyBPHeroItemData : Object, IClear {
    explicit LobbyBPHeroItemData(int heroId) : HeroID(heroId) {}
    void Clear() override;

    int HeroID;
    TSimpleNotifierEnum<LobbyBPDefine::BPHeroItemState> State;
};

// A hero that a camp bans.
struct LobbyBPBanHeroItemData : Object, IClear {
    explicit LobbyBPBanHeroItemData(int heroId) : HeroID(heroId) {}
    void Clear() override;

    TSimpleNotifier<int> HeroID;   // 0: none
    TSimpleNotifier<bool> IsConfirm;
};

// Each camp has its own pool and its own bans. A hero appears in each of them only once, and has the same
// state in both pools.
class LobbyBPDataManager : public TDataSingleton<LobbyBPDataManager>, public IClear {
public:
    using Camp = MobaRoom::Camp;
    using Pool = std::vector<Ref<LobbyBPHeroItemData>>;
    using Bans = std::vector<Ref<LobbyBPBanHeroItemData>>;

    StructValueNotifier<LobbyBPDataInfo> BPDataInfo;
    Pool LstBlueHeroPool, LstRedHeroPool;     // as the lobby sent them
    Bans LstBlueBanHeroes, LstRedBanHeroes;   // in the order of the bans

    void Clear() override;

    Pool& GetListBPHeroItemData(Camp camp) { return camp == Camp::CampA ? LstBlueHeroPool : LstRedHeroPool; }
    Ref<LobbyBPHeroItemData> GetBPHeroItemData(int heroId, Camp camp);   // null if there is none
    void CreateBPHeroItem(const Ref<LobbyBPHeroItemData>& item, Camp camp);
    void SetHeroItemState(int heroId, LobbyBPDefine::BPHeroItemState state);
    void UpdateHeroItemState(int heroId);   // depends on the players' heroes in the room, and the bans

    Ref<LobbyBPBanHeroItemData> GetBanHeroItemByIndex(int index, Camp camp);   // null if there is none
    int GetBanHeroCount(Camp camp) const;
    Ref<LobbyBPBanHeroItemData> UnconfirmedBan(Camp camp);   // its unconfirmed ban, or null
    static bool HasBanHero(const Bans& bans, int heroId);
    bool IsBanHero(int heroId) const;   // also if the ban isn't confirmed yet
    // Adds a ban. Null if the camp already bans that hero.
    Ref<LobbyBPBanHeroItemData> AddBanHero(int heroId, Camp camp, bool confirmed);
    void SetBanHeroItemData(LobbyBPBanHeroItemData& slot, int heroId, bool confirmed);
    void SetBanHero(int heroId, Camp camp, int index, bool confirmed);

protected:
    void OnUnload() override;

private:
    Bans& BansOf(Camp camp) { return camp == Camp::CampA ? LstBlueBanHeroes : LstRedBanHeroes; }
};
