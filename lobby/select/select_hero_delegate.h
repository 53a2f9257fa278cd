#pragma once
#include "core/ui/view_delegate.h"
#include "lobby/heroes/hero_types.h"
#include "lobby/heroes/hero_views.h"

class SummonerUserHero;
enum class GoodsType : int;

// The heroes to choose from before a battle, for the screens that show them. A choice is sent to the server,
// which returns it with an update of the player's seat.
class ISelectHeroDelegate : public ViewDelegate {
public:
    const std::vector<HeroSlotViewInfo>& lstHero() const { return heroes_; }
    virtual int playerHero() const;                                         // 0: none yet
    virtual const char* HeadingKey() const { return "UI.Select.Heroes"; }   // who the choice is for
    virtual void SelectHero(int heroId) = 0;   // -1: a random one that the player may use
    void SelectHeroByIndex(int index);
    virtual void TipBuyHero(int heroId) = 0;

    void Dispose() override { heroes_.clear(); }

protected:
    std::vector<HeroSlotViewInfo> heroes_;
};

inline constexpr PanelValue<Ref<ISelectHeroDelegate>> heroDelegate{"delegate"};

// The heroes in a room: those the player may use in a battle of its type, in the player's sort order.
class BattleRoomSelectHeroDelegate_Common : public ISelectHeroDelegate {
public:
    void SelectHero(int heroId) override;
    void TipBuyHero(int heroId) override;
    void OnShow() override;

protected:
    virtual void UpdateUserAllHero();
    virtual bool IsAddList(const SummonerUserHero& hero) const;
    void Refresh();

private:
    void OnHeroUpsert(const EventArg& hero);
    void OnGoods(GoodsType store);

    int selectHeroId_ = 0;   // the hero to offer once the shop's goods are known; 0: none
};

// Whether a hero belongs to a page of LobbyArenaSelectFullHeroPanel, which is for one role or for all.
bool IsOnRolePage(int heroId, int page);

class BattleRoomSelectHeroDelegate_Full final : public BattleRoomSelectHeroDelegate_Common {
public:
    void OnShow() override;

protected:
    bool IsAddList(const SummonerUserHero& hero) const override;

private:
    void OnPage(int page);
    int curPageIndex_ = -1;
};

// For the map with one lane: two heroes that the server offers, and a third that the player can draw again
// for a price.
class BattleRoomSelectHeroDelegate_SingleWay final : public BattleRoomSelectHeroDelegate_Common {
public:
    int randomCount() const;   // draws so far
    int randomMoney() const;   // what the next one costs
    int vipFree() const;       // number of free draws
    void randomHero();
    void OnShow() override;

protected:
    void UpdateUserAllHero() override;

private:
    void OnRolled();
};

using ISelectSingleWayHeroDelegate = BattleRoomSelectHeroDelegate_SingleWay;

// Offers a hero if the shop sells it. Calls `action` once the player has it.
void OfferHero(int heroId, std::function<void()> action = {});
