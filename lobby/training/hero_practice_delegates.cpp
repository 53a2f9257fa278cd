/*
 * Lets the hero selection screens of rooms serve hero practice. The delegates answer the screens'
 * questions from the current player in TrainingArenaSelectInfoMgr and send choices on as
 * TraininUiSelectArgs, without changing anything themselves. Once a choice has been applied,
 * TRAINING_SELECT_REFRESH comes back, and they rebuild what they show and notify the screens. Who
 * is current, and which heroes are listed, depends on the step of the selection, so the same
 * delegates serve both the player and the enemy.
 */
#include "lobby/training/hero_practice_delegates.h"
#include "core/app/core_util.h"
#include "lobby/heroes/hero_sorting.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/select/arena_info_delegate.h"
#include "lobby/select/events.h"
#include "lobby/select/select_hero_delegate.h"
#include "lobby/select/select_skin_delegate.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_items.h"
#include "lobby/training/events.h"
#include "lobby/training/hero_practice.h"

namespace {
using Choice = TrainingArenaSelectInfoMgr;
using Args = TraininUiSelectArgs;
using enum TrainingSelectState;
TrainingPlayerInfo& CurrentPlayer() { return Choice::Instance().CurPlayer(); }

// ---- Heroes

// The heroes that the player has put first, with negative ids such as -1003, then the player's own and those
// that everybody can practice with.
std::vector<int> OwnHeroes() {
    std::vector<int> ids = HeroSortViewDataMgr::Instance().GetCustomHeroes();
    // Looks for both signs: if -1003 is in the list, 1003 is not added again. That also drops
    // heroes that are both owned and open to everybody.
    const auto add = [&ids](int id) {
        if (!std::ranges::count(ids, id) && !std::ranges::count(ids, -id)) ids.push_back(id);
    };
    for (const SummonerUserHero& hero : SummonerUserHeroManager::Instance().AllSummonerHeroList)
        if (hero.IsOwn) add(hero.HeroId);
    for (const int id : TrainingGlobalInfoMgr::Instance().SelfUseHeroLs) add(id);
    return ids;
}

// A negative id marks a hero that the player has put first; the slot itself gets the positive one.
HeroSlotViewInfo CreateSlotViewInfo(int id) {
    HeroSlotViewInfo slot{.heroId = std::abs(id), .preSelect = id < 0};
    const SummonerUserHero* const hero =
        SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(slot.heroId);
    // The hero still gets a slot, with nothing but its id and the mark filled in.
    if (!hero) {
        GameLogging::Error("Can't practice with hero {0}: the lobby sent no data for it", slot.heroId);
        return slot;
    }
    // Unlike elsewhere, no hero is locked, and one that is free this week is marked and listed as such even
    // if the player owns it, unless they have put it first.
    const bool isFirst = hero->IsOwn && slot.preSelect,
               isFree = hero->HeroPer == FreeType::WeekFree && !isFirst;
    slot.state = isFree ? HeroSlotState::WeekFree : HeroSlotState::Own_Really;
    // The category outweighs mastery as long as that stays below 100,000,000. A free hero without
    // mastery gets 500,000,000 and comes before an owned one with 12,000, which gets 400,012,000.
    // The highest category gives 1,000,000,000, which leaves room in an int for the mastery.
    const int category = isFirst ? 10 : isFree ? 5 : hero->IsOwn ? 4 : 0;
    slot.sort = category * 100'000'000 + MasteryMgr::Instance().Mastery(slot.heroId);
    return slot;
}

class TrainingSelectHeroDelegate : public ISelectHeroDelegate {
public:
    int playerHero() const override { return CurrentPlayer().HeroId; }

    const char* HeadingKey() const override {
        return Choice::Instance().State == SelectMyHero ? ISelectHeroDelegate::HeadingKey()
                                                        : "UI.Select.Opponent";
    }

    void SelectHero(int heroId) override { Args::Raise(Args::SelectHero, heroId); }
    // Only asks for the shop's data. When a query finishes, OnQueryStoreData builds the list
    // again.
    void TipBuyHero(int) override { ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Hero); }

    void OnShow() override {
        Listen<&TrainingSelectHeroDelegate::OnQueryStoreData>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
        Listen<&TrainingSelectHeroDelegate::OnRefreshSelectHero>(LobbyEvent::TRAINING_SELECT_REFRESH);
        Refresh();
    }

protected:
    // Lets a derived class filter the list; it gets positive ids.
    virtual bool IsAddList(int) const { return true; }

    void Refresh() {
        heroes_.clear();
        const bool choosesOwnHero = Choice::Instance().State == SelectMyHero;
        // The sign is removed for the filter only, since CreateSlotViewInfo needs it to see which
        // heroes were put first.
        for (const int id : choosesOwnHero ? OwnHeroes() : TrainingGlobalInfoMgr::Instance().TargetUseHeroLs)
            if (IsAddList(std::abs(id))) heroes_.push_back(CreateSlotViewInfo(id));
        // Highest first. Heroes with equal values are ordered by id, higher ids first, so they
        // don't change places from one refresh to the next.
        std::ranges::sort(heroes_, std::greater(),
                          [](const HeroSlotViewInfo& slot) { return std::pair(slot.sort, slot.heroId); });
        // Comes last, so the screen finds a complete list.
        Raise(LobbyEvent::SELECT_HERO_CHANGE, this);
    }

private:
    void OnRefreshSelectHero() {
        // During SelectMySkin the hero lists are hidden, and a rebuild would already fill them
        // with the enemy's heroes. After the skin is confirmed, the step SelectFinish brings them
        // up to date.
        if (Choice::Instance().State == SelectMyHero || Choice::Instance().State == SelectFinish) Refresh();
    }

    void OnQueryStoreData(GoodsType store) {
        // The pet shop has no bearing on the heroes.
        if (store != GoodsType::Pet) Refresh();
    }
};

// The same list, limited to the heroes of one role page.
class TrainingSelectHeroFullDelegate final : public TrainingSelectHeroDelegate {
    void OnShow() override {
        Listen<&TrainingSelectHeroFullDelegate::OnPageIndexChange>(LobbyEvent::SELECT_HERO_FULL_PAGECHANGE);
        TrainingSelectHeroDelegate::OnShow();
    }

    void OnPageIndexChange(int page) {
        // Only a different page is worth a rebuild. The exchange stores the new page before
        // Refresh, which filters by it.
        if (std::exchange(curPageIndex_, page) != page) Refresh();
    }

    bool IsAddList(int heroId) const override { return IsOnRolePage(heroId, curPageIndex_); }
    int curPageIndex_ = -1;
};

class TrainingSelectSkinDelegate final : public BattleRoomSelectSkinDelegate_Common {
    int playerHero() const override { return CurrentPlayer().HeroId; }
    int playerSkin() const override { return CurrentPlayer().SkinId; }

    void SendSelectedSkin(int skinId) override {
        // The choice has to go first: playerSkin reads the current player, who has the new skin
        // only once the choice has been handled.
        Args::Raise(Args::SelectSkin, skinId);
        Raise(LobbyEvent::SELECT_SKIN_CHANGE, this);
    }
};

// ---- The one being chosen for

class TrainingArenaInfoDelegate final : public IArenaInfoDelegate {
    Ref<SummonerInfo> player() const override { return shown_; }
    bool playerConfirm() const override { return true; }   // the steps have their own buttons
    MobaRoom::RoomType roomType() const override { return MobaRoom::RoomType::Training; }
    int cutTime() const override { return -1; }
    int cutEffect() const override { return -1; }
    void SelectTalent(int id) override { Args::Raise(Args::SelectTalent, id); }
    bool allowExit() const override { return true; }
    void Exit() override { Core()->UI().BackPage("LobbyTrainingPanel"); }

    void OnShow() override {
        // The talents on offer are loaded once, when the screen opens; later refreshes only update
        // the player.
        MobaRoom::RoomHelper::GetTrainingTalentSkillsLs(talents_);
        Listen<&TrainingArenaInfoDelegate::Refresh>(LobbyEvent::TRAINING_SELECT_REFRESH);
        Fill();
        // The first time the screen has to set up its seat, after that Refresh only updates it.
        // Both need Fill to have run before.
        Raise(LobbyEvent::SELECT_SEAT_INIT, this);
    }

    void Refresh() {
        Fill();
        Raise(LobbyEvent::SELECT_SEAT_UPDATE, this);
    }

    void Fill() {
        const TrainingPlayerInfo& chosen = CurrentPlayer();
        // The id and level are the player's own even while the enemy is being chosen. If there is
        // no player, the previous values stay.
        if (const Ref<Summoner> player = SummonerMgr::Instance().Player()) {
            shown_->Uid = player->SummonerInfo->Uid;
            shown_->Level = player->SummonerInfo->Level;
        }
        // The hero, skin and rune page go through notifiers, so whoever watches them learns of a
        // change without the event.
        shown_->HeroIDNotifier.SetValue(chosen.HeroId);
        shown_->HeroSkinIDNotifier.SetValue(chosen.SkinId);
        shown_->RunePageNotifier.SetValue(chosen.RuneId);
        shown_->GeniusSkillId = chosen.TalentId;
        shown_->PetId = chosen.PetId;
    }

    // One object for as long as the delegate exists. It is refilled rather than replaced, so a
    // screen can hold on to what player returned.
    Ref<SummonerInfo> shown_ = make<SummonerInfo>();
};
}   // namespace

// Each call makes a new delegate, so a panel starts without the page or talents of an earlier one.
Ref<ISelectHeroDelegate> TrainingSelectHero() { return make<TrainingSelectHeroDelegate>(); }
Ref<ISelectHeroDelegate> TrainingSelectHeroFull() { return make<TrainingSelectHeroFullDelegate>(); }
Ref<ISelectSkinDelegate> TrainingSelectSkin() { return make<TrainingSelectSkinDelegate>(); }
Ref<IArenaInfoDelegate> TrainingArenaInfo() { return make<TrainingArenaInfoDelegate>(); }
