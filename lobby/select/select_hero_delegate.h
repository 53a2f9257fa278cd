#pragma once
#include "core/ui/view_delegate.h"
#include "lobby/heroes/hero_types.h"
#include "lobby/heroes/hero_views.h"

class SummonerUserHero;
enum class GoodsType : int;

// The heroes to choose from before a battle, for the screens that show them. A choice goes to the server, and
// comes back with the player's seat.
class ISelectHeroDelegate : public ViewDelegate {
public:
    const std::vector<HeroSlotViewInfo>& lstHero() const { return heroes_; }
    virtual int playerHero() const;                                      // 0: none yet
    virtual const char* Heading() const { return "UI.Select.Heroes"; }   // for whom: the key of a text
    virtual void SelectHero(int heroId) = 0;                             // -1: any that the player may use
    void SelectHeroByIndex(int index);
    virtual void TipBuyHero(int heroId) = 0;

    void Dispose() override { heroes_.clear(); }

protected:
    std::vector<HeroSlotViewInfo> heroes_;
};

// The heroes in a room: those whom the player may take into a battle of its kind, as he has sorted them.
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
    void OnHeroUpsert(int heroId);
    void OnGoods(GoodsType store);

    int selectHeroId_ = 0;   // whom to offer once the shop's goods are known; 0: nobody
};

// Whether a hero is of one role, or any: by the tabs of LobbyArenaSelectFullHeroPanel.
bool IsOfRolePage(int heroId, int page);
class BattleRoomSelectHeroDelegate_Full final : public BattleRoomSelectHeroDelegate_Common {
public:
    void OnShow() override;

protected:
    bool IsAddList(const SummonerUserHero& hero) const override;

private:
    void OnPage(int page);
    int curPageIndex_ = -1;
};

// On the map with one lane: two heroes that the server offers, and a third whom the player may have drawn
// anew, for a price.
class BattleRoomSelectHeroDelegate_SingleWay final : public BattleRoomSelectHeroDelegate_Common {
public:
    int randomCount() const;   // draws so far
    int randomMoney() const;   // what the next one costs
    int vipFree() const;       // so many cost nothing
    void randomHero();
    void OnShow() override;

protected:
    void UpdateUserAllHero() override;

private:
    void OnRolled();
};
using ISelectSingleWayHeroDelegate = BattleRoomSelectHeroDelegate_SingleWay;

// Offers a hero, if the shop sells him. `action` follows once the player has him.
void OfferHero(int heroId, std::function<void()> action = {});
