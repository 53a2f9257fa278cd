/*
 * Builds the lists of heroes to choose from in a room and passes the player's choice on. Refresh
 * lets the virtual UpdateUserAllHero fill heroes_ and then tells the screens; room, hero and shop
 * events lead back to it. One variant narrows the list through IsAddList, another replaces it with
 * the heroes rolled for the player. The choice isn't stored here: it leaves as a room event, and
 * playerHero reads the current one from OwnChoice. Buying goes from TipBuyHero through OnGoods to
 * OfferHero, and a purchase ends in SelectHero.
 */
#include "lobby/select/select_hero_delegate.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/hero_sorting.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/item_ids.h"
#include "lobby/items/prop_manager.h"
#include "lobby/prepare/events.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/events.h"
#include "lobby/select/own_choice.h"
#include "lobby/shop/buy_parameters.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/room_requests.h"
#include <random>

using namespace MobaRoom;
using GameData::HeroOccupationType;

namespace {
SummonerUserHeroManager& Heroes() { return SummonerUserHeroManager::Instance(); }
}   // namespace

// Without a table row for the hero, or if the hero isn't on sale, no dialog opens and the action
// isn't called.
void OfferHero(int heroId, std::function<void()> action) {
    const HeroItemData* const hero = HeroItemDataMgr::Instance().Need(heroId);
    if (!hero) return;
    const ShopItem* const goods = ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Hero, heroId);
    if (LobbyBuyHelper::CheckHeroIsSell(goods))
        MessageBox::BuyHero(LobbyBuyHelper::CreateBuyHeroCommon(*goods, *hero, false, std::move(action)));
}

int ISelectHeroDelegate::playerHero() const { return OwnChoice().HeroId(); }

void ISelectHeroDelegate::SelectHeroByIndex(int index) {
    // An index outside the current list is ignored, for example one from before the list became
    // shorter.
    if (index >= 0 && index < int(heroes_.size())) SelectHero(heroes_[index].heroId);
}

// ---- In a room

void BattleRoomSelectHeroDelegate_Common::OnShow() {
    using This = BattleRoomSelectHeroDelegate_Common;
    Listen<&This::Refresh>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW, LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW,
                           LobbyEvent::DELETE_HERO, LobbyEvent::REFRESH_ALL_HERO_VIEW,
                           LobbyEvent::HERO_PROFICIENCY_UPDATE, LobbyEvent::LOBBY_REFRESH_SORT);
    Listen<&This::OnHeroUpsert>(LobbyEvent::UPDATE_HERO_UPSERT_VIEW);
    Listen<&This::OnGoods>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    Refresh();
}

void BattleRoomSelectHeroDelegate_Common::Refresh() {
    UpdateUserAllHero();
    Raise(LobbyEvent::SELECT_HERO_CHANGE, this);
}

void BattleRoomSelectHeroDelegate_Common::OnHeroUpsert(const EventArg& hero) {
    const int* const heroId = hero.As<int>();
    // A hero without data leaves the present list as it is. An event that carries no id skips this
    // test and just refreshes.
    if (heroId && !Heroes().HasSummonerHero(*heroId))
        return GameLogging::Error("The lobby added hero {0}, but sent no data for it", *heroId);
    Refresh();
}

void BattleRoomSelectHeroDelegate_Common::UpdateUserAllHero() {
    heroes_.clear();
    HeroSortViewDataMgr& sorting = HeroSortViewDataMgr::Instance();
    std::vector<HeroSlotViewInfo> slots = sorting.GetHeroPreDataList(sorting.ServerSortType);
    if (slots.empty()) return GameLogging::Warn("There are no heroes to choose from");
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    // The banned heroes come with FireInfo; in a room without it none are removed here.
    if (room && room->RoomInfo->FireInfo)
        std::erase_if(slots, [&banned = room->RoomInfo->FireInfo->BanHeroes](const HeroSlotViewInfo& slot) {
            return std::ranges::find(banned, slot.heroId) != banned.end();
        });
    const bool isBeginner = !NoviceGuideManager::IsGuideFinished();
    for (HeroSlotViewInfo& slot : slots) {
        // The random entry isn't a hero, so it needs no data and skips IsAddList, which keeps it
        // on each role page. Players who haven't finished the guide don't get it.
        if (slot.state != HeroSlotState::RandomHero) {
            const SummonerUserHero* const hero = Heroes().GetSummonerUserHeroByID(slot.heroId);
            if (!hero) GameLogging::Error("The lobby sent no data for hero {0}", slot.heroId);
            if (!hero || !IsAddList(*hero)) continue;
            // Marks heroes in use on the player's own side, whereas the list for one lane marks
            // the player's own hero.
            slot.selected = Heroes().IsSameCampUsed(slot.heroId);
        } else if (isBeginner) {
            continue;
        }
        heroes_.push_back(slot);
    }
}

// In the ladder players may only use heroes of their own.
bool BattleRoomSelectHeroDelegate_Common::IsAddList(const SummonerUserHero& hero) const {
    // Outside ranked matches each hero passes. In them, HasAllHeroCard counts as much as owning
    // the hero.
    return !RoomMgr::Instance().IsMatch_Rank() || hero.IsOwnedForever() ||
           PropManager::Instance().HasAllHeroCard;
}

void BattleRoomSelectHeroDelegate_Common::SelectHero(int heroId) {
    if (heroId == -1) {
        std::vector<int> ids;
        // Draws only from the heroes listed now, so bans and an open role page limit the random
        // choice too. The random entry itself has to be left out.
        for (const HeroSlotViewInfo& slot : heroes_)
            if (slot.heroId != -1) ids.push_back(slot.heroId);
        const std::vector<int> usable = Heroes().GetCanUseHeroId(ids);
        if (usable.empty()) return GameUI::Window::Hint("SelectHero.RandomId");
        static std::minstd_rand random{std::random_device{}()};
        // The remainder keeps the index in range: with 5 usable heroes, 13 gives index 3. An empty
        // list would divide by zero, hence the return above.
        heroId = usable[random() % usable.size()];
    }
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom())
        room->RaiseEvent(RoomEventDefine::ROOM_SELECT_HERO_REQUEST, RoomHeroArgs{heroId});
}

void BattleRoomSelectHeroDelegate_Common::TipBuyHero(int heroId) {
    // Remembered until the shop answers. A second call before that replaces the hero, so only the
    // last one is offered.
    selectHeroId_ = heroId;
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Hero);   // OnGoods continues
}

void BattleRoomSelectHeroDelegate_Common::OnGoods(GoodsType store) {
    if (store == GoodsType::Pet) return;
    // With no hero waiting, new goods only refresh the list. If the heroes' goods aren't there
    // yet, the waiting hero is kept for a later event.
    if (selectHeroId_ == 0 || !ShopItemManager::Instance().IsHasQueryShopStoreItems(GoodsType::Hero))
        return Refresh();
    // Reset before the offer, so that the next shop event doesn't open it again.
    const int offeredHero = std::exchange(selectHeroId_, 0);
    OfferHero(offeredHero, [self = Weak<BattleRoomSelectHeroDelegate_Common>(this), offeredHero] {
        if (self) self->SelectHero(offeredHero);   // the screen is still open
    });
}

// ---- By roles

void BattleRoomSelectHeroDelegate_Full::OnShow() {
    Listen<&BattleRoomSelectHeroDelegate_Full::OnPage>(LobbyEvent::SELECT_HERO_FULL_PAGECHANGE);
    BattleRoomSelectHeroDelegate_Common::OnShow();
}

void BattleRoomSelectHeroDelegate_Full::OnPage(int page) {
    // The exchange returns the previous page, so choosing the open page again doesn't rebuild the
    // list.
    if (std::exchange(curPageIndex_, page) != page) Refresh();
}

bool IsOnRolePage(int heroId, int page) {
    using enum HeroOccupationType;
    // The position is the page number: page 1 is Tank and page 6 Assist. Page 0 and numbers
    // outside the array show all heroes, and a hero without a table row appears on each page.
    constexpr HeroOccupationType pages[] = {All, Tank, Soldier, Assassin, Magic, Shooter, Assist};
    const HeroItemData* const row = HeroItemDataMgr::Instance().GetHeroItemData(heroId);
    return page <= 0 || page >= int(std::size(pages)) || !row || row->occupationType == pages[page];
}

bool BattleRoomSelectHeroDelegate_Full::IsAddList(const SummonerUserHero& hero) const {
    return IsOnRolePage(hero.HeroId, curPageIndex_) && BattleRoomSelectHeroDelegate_Common::IsAddList(hero);
}

// ---- On the map with one lane

// The value at an index; beyond the end, the last one.
static int ValueAtOrLast(const std::vector<int>& table, int index) {
    // A negative index gives the first value. The empty table has to be handled first, as its last
    // index would be -1, an invalid upper bound for clamp.
    return table.empty() ? 0 : table[std::clamp(index, 0, int(table.size()) - 1)];
}

int BattleRoomSelectHeroDelegate_SingleWay::randomCount() const { return OwnChoice().RolledCount().Value(); }

int BattleRoomSelectHeroDelegate_SingleWay::vipFree() const {
    return ValueAtOrLast(ItemIDDataMgr::Instance().GetVIPFreeIdData(),
                         UserInfoManager::Instance().vipLevel.Value());
}

int BattleRoomSelectHeroDelegate_SingleWay::randomMoney() const {
    // With 2 free draws, a count of 1 gives -1, so the next draw is free. A count of 2 gives 0,
    // the first price, and a count of 4 gives 2, the third.
    const int paidRolls = randomCount() - vipFree();
    return paidRolls < 0 ? 0 : ValueAtOrLast(ItemIDDataMgr::Instance().GetRollMoneyCostData(), paidRolls);
}

void BattleRoomSelectHeroDelegate_SingleWay::randomHero() {
    namespace Id = GameMsg::ELobbyMsgProto;
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    const bool isCustom = RoomMgr::Instance().IsCustom_Single();
    // Only these two types of room have a request for a roll. Its content is the same for both,
    // but each has its own message id.
    if (!isCustom && !RoomMgr::Instance().IsMatch_Single()) return;
    GameMsg::RoomRollRequest request;
    request.RoomId = room->RoomInfo->Id;
    AskLobbyInTurn(isCustom ? Id::CustomSingleRoll : Id::SingleLadderRoll, request);
}

void BattleRoomSelectHeroDelegate_SingleWay::OnShow() {
    using This = BattleRoomSelectHeroDelegate_SingleWay;
    BattleRoomSelectHeroDelegate_Common::OnShow();
    Listen<&This::Refresh>(LobbyEvent::ROOM_REFRESH_ROLLHERO);
    // The count has a listener of its own because the price and the free draws left depend on it,
    // while the list of heroes doesn't.
    OwnChoice().RolledCount().AddListener(whileShown.bind<&This::OnRolled>(this));
}

void BattleRoomSelectHeroDelegate_SingleWay::OnRolled() {
    Raise(LobbyEvent::SELECT_HERO_RANDOMCOUNT_CHANGE, this);
}

// Replaces the base class's list altogether: sorting, bans and IsAddList play no part, since the
// heroes come from the player's rolls.
void BattleRoomSelectHeroDelegate_SingleWay::UpdateUserAllHero() {
    heroes_.clear();
    // Each rolled hero is shown as owned, without a look at the player's own heroes.
    for (const int id : OwnChoice().RollHeroes())
        heroes_.push_back({.heroId = id, .state = HeroSlotState::Own_Really, .selected = id == playerHero()});
}
