#pragma once
#include "core/ui/view_delegate.h"
#include "lobby/rooms/room_info.h"

// The seats of a room whose players choose their heroes, as its screens show them.
enum class SlotState : int {
    Null,        // nobody sits there
    NotSelect,   // he has no hero
    Selecting,   // one that he hasn't confirmed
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

// SELECT_HERO_SHOW_HERO_BATTLE: a tap on the head of a seat.
struct ArenaHeroRateAndTimes {
    std::string SummonerId;
    int HeroId = 0;
    bool IsSelf = false;
    int Index = 0;   // of the seat in its list
};

// What LobbyArenaInfoPanel shows, and what its buttons do. One player's choices are in its middle: those of
// the local player, or of whom a spectator watches.
class IArenaInfoDelegate : public ViewDelegate {
public:
    using Seats = std::vector<ArenaSetViewInfo>;

    virtual Ref<SummonerInfo> player() const = 0;   // none: nobody yet
    virtual bool isObserve() const { return false; }
    std::string playerSummonerId() const { return Of(&SummonerInfo::Uid); }
    int playerHero() const { return player() ? player()->HeroId() : 0; }
    virtual int playerSkin() const { return player() ? player()->SkinId() : 0; }
    int playerRunePage() const { return player() ? player()->RunePageId() : 0; }
    int playerLv() const { return Of(&SummonerInfo::Level); }
    int playerTalent() const { return Of(&SummonerInfo::GeniusSkillId); }
    int playerPet() const { return Of(&SummonerInfo::PetId); }
    virtual std::string playerPetName() const;   // empty: he has none, or it isn't known yet
    // The end of a trial, in seconds of the lobby's clock; 0: it is none.
    virtual int playerHeroExpire() const { return 0; }
    virtual int playerSkinExpire() const { return 0; }
    virtual bool playerConfirm() const = 0;

    // The type of the room; see MobaRoom::Room.
    virtual MobaRoom::RoomType roomType() const;
    virtual int cutTime() const;
    virtual int cutEffect() const;
    const Seats& lstSeatLeft() const { return left_; }
    const Seats& lstSeatRight() const { return right_; }
    const std::vector<int>& lstTalent() const { return talents_; }   // that can be chosen there

    virtual void StartBattle() {}
    virtual void DeselectHero() {}
    virtual void SelectTalent(int) {}
    virtual void SelectSeat(int) {}   // those of the right list follow at 5
    virtual bool allowExit() const { return false; }
    virtual void Exit() {}

    void Dispose() override { left_ = right_ = {}; }

protected:
    Seats left_, right_;
    std::vector<int> talents_;

private:
    template <class T, class Class> T Of(T Class::*member) const {
        const Ref<SummonerInfo> shown = player();
        return shown ? (*shown).*member : T();
    }
};

// For who sits in the room. It also opens the screens to choose on: first a hero, then his skin.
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
    bool UpdateAllSetInfo();   // true: the player has confirmed his hero
    void SetConfirmed(bool confirmed);

    bool confirmed_ = false;
};
