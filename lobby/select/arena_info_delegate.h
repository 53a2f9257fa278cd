#pragma once
#include "core/ui/view_delegate.h"
#include "lobby/rooms/room_info.h"

// The seats of a room while heroes are chosen, as its screens show them.
enum class SlotState : int {
    Null,        // nobody sits there
    NotSelect,   // no hero yet
    Selecting,   // a hero that isn't confirmed
    Selected
};

struct ArenaSetViewInfo {
    ArenaSetViewInfo() = default;
    explicit ArenaSetViewInfo(const MobaRoom::SeatInfo& seat);

    std::string SummonerId, SummonerName;
    int HeroId = 0;
    SlotState HeroState{};
    int PetId = 0, TalentId = 0;
};

// Argument of SELECT_HERO_SHOW_HERO_BATTLE: a tap on a seat's portrait.
struct ArenaHeroRateAndTimes {
    std::string SummonerId;
    int HeroId = 0;
    bool IsSelf = false;
    int Index = 0;   // the seat's position in its list
};

// Provides what LobbyArenaInfoPanel shows, and handles its buttons. The middle of the panel shows one
// player's choices: the local player's, or those of the player a spectator watches.
class IArenaInfoDelegate : public ViewDelegate {
public:
    using Seats = std::vector<ArenaSetViewInfo>;

    virtual Ref<SummonerInfo> player() const = 0;   // null: nobody yet
    virtual bool isObserve() const { return false; }
    std::string playerSummonerId() const { return PlayerValue(&SummonerInfo::Uid); }
    int playerHero() const { return player() ? player()->HeroId() : 0; }
    virtual int playerSkin() const { return player() ? player()->SkinId() : 0; }
    int playerRunePage() const { return player() ? player()->RunePageId() : 0; }
    int playerLv() const { return PlayerValue(&SummonerInfo::Level); }
    int playerTalent() const { return PlayerValue(&SummonerInfo::GeniusSkillId); }
    int playerPet() const { return PlayerValue(&SummonerInfo::PetId); }
    virtual std::string playerPetName() const;   // empty if there is no pet, or its name isn't known yet
    // The end of a trial, in seconds by the lobby's clock; 0: not a trial.
    virtual int playerHeroExpire() const { return 0; }
    virtual int playerSkinExpire() const { return 0; }
    virtual bool playerConfirm() const = 0;

    // About the current room; see MobaRoom::Room.
    virtual MobaRoom::RoomType roomType() const;
    virtual int cutTime() const;
    virtual int cutEffect() const;
    const Seats& lstSeatLeft() const { return left_; }
    const Seats& lstSeatRight() const { return right_; }
    const std::vector<int>& lstTalent() const { return talents_; }   // available in this room

    virtual void StartBattle() {}
    virtual void DeselectHero() {}
    virtual void SelectTalent(int) {}
    virtual void SelectSeat(int) {}   // seats in the right list start at 5
    virtual bool allowExit() const { return false; }
    virtual void Exit() {}

    void Dispose() override { left_ = right_ = {}; }

protected:
    Seats left_, right_;
    std::vector<int> talents_;

private:
    template <class T, class Class> T PlayerValue(T Class::* member) const {
        const Ref<SummonerInfo> shown = player();
        return shown ? (*shown).*member : T();
    }
};

inline constexpr PanelValue<Ref<IArenaInfoDelegate>> arenaDelegate{"delegate"};

// For players in the room. Also opens the selection screens: first for a hero, then for its skin.
class BattleRoomArenaInfoDelegate final : public IArenaInfoDelegate {
public:
    Ref<SummonerInfo> player() const override;
    int playerHeroExpire() const override;
    int playerSkinExpire() const override;
    bool playerConfirm() const override { return confirmed_; }

    void StartBattle() override;
    void DeselectHero() override;
    void SelectTalent(int id) override;

    void OnShow() override;

private:
    void OnInitSeat();
    void OnRoomPosInfo();
    bool UpdateAllSetInfo();   // true if the player has confirmed a hero
    void SetConfirmed(bool confirmed);

    bool confirmed_ = false;
};
