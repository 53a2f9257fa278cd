/*
 * Keeps the gold store's data as the lobby's answers arrive, and shows what the player has won.
 * The answer handlers write into GoldStoreManager before they raise an event, so that a view finds
 * the data in place. A draw takes two steps: OnRefined stores the prizes and announces them, and
 * ShowPoisonPrizes or OnTraineeData later opens the prize window, usually once the light has
 * stopped. Balances held back meanwhile wait in the manager until SetGoldRewardData applies them,
 * which ShowPrizes does just before that window opens.
 */
#include "lobby/lottery/gold_store.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "engine/text/localization.h"
#include "lobby/items/reward_items.h"
#include "lobby/lottery/events.h"
#include "lobby/profile/heads.h"
#include "lobby/windows/window_get_gold_store_panel.h"
#include "net/ask_lobby.h"
#include "protocol/messages/named_goods.h"

using namespace GameMsg;
using namespace GameUI;

static GoldStoreManager& Store() { return GoldStoreManager::Instance(); }

// ---- A ring

void GoldStoreRing::AddRewardPos() {
    draw->won.clear();
    draw->index = 0;
    for (const GoldStoreData& prize : wonPrizes) {
        // The same item may lie in the ring twice with different counts. For a prize of 3, with a
        // cell of 1 at place 2 and a cell of 3 at place 8, the first search finds place 8. For a
        // prize of 10 no count fits, so the second search ignores it and finds place 2.
        const auto findCell = [&](bool sameCount) {
            return std::ranges::find_if(cells, [&](const GoldStoreData& cell) {
                return cell.type == prize.type && cell.data == prize.data &&
                       (!sameCount || cell.num == prize.num);
            });
        };
        auto cell = findCell(true);
        if (cell == cells.end()) cell = findCell(false);
        // A prize without a matching cell adds no stop, so won can be shorter than wonPrizes and
        // the two can't be matched by index.
        if (cell != cells.end()) draw->won.push_back(cell->pos);
    }
}

std::vector<GetItemData> GoldStoreRing::WonItems() const {
    std::vector<GetItemData> items;
    for (const GoldStoreData& prize : wonPrizes)
        if (auto item = ItemHelper::CreateItemData(prize.type, prize.data, prize.num))
            items.push_back(std::move(*item));
    return items;
}

// ---- The store's data

void GoldStoreManager::Clear() {
    for (GoldStoreRing* const ring : {&Poison, &Trainee}) {
        ring->cells.clear();
        ring->prices.clear();
        ring->wonPrizes.clear();
        ring->draw->won.clear();
        // Nothing is left to show; otherwise the next answer in OnRefined would first show the
        // prizes of a draw that has just been wiped.
        ring->isCallBack = true;
    }
    lsGoldStoreForging.clear();
    LsGoldStoreLastPlayerData.reset();
    ForgetRecords();
    Golding = false;   // a draw that is running won't be shown anymore
    // The balances held back for that draw still have to reach the player's data, or they would
    // stay outdated.
    SetGoldRewardData();
}

void GoldStoreManager::OnUnload() {
    Clear();
    goldStoreBought.clear();
}

void GoldStoreManager::ForgetRecords() {
    lsGoldStoreJackPotRecord.clear();
    GoldStoreJackPotRecordNewIndex = 0;
}

void GoldStoreManager::SortLastPlayerList() {
    std::ranges::stable_sort(lsGoldStoreJackPotRecord, std::greater(), &GoldStoreLastPlayerData::sortId);
}

std::optional<int> GoldStoreManager::TryGetMoneyValue(MoneyType type) {
    const auto found = money_.find(type);
    if (found == money_.end()) return {};
    // The value is removed when it is read, so that it is applied once and can't overwrite a newer
    // balance later.
    const int value = found->second;
    money_.erase(found);
    return value;
}

// Types without a held-back value keep their balance. A held-back 0 is applied too, as the test
// asks whether there is a value, not whether it is nonzero.
void GoldStoreManager::SetGoldRewardData() {
    UserInfoManager& player = UserInfoManager::Instance();
    for (const auto& [type, balance] :
         {std::pair(Money, &player.Money), std::pair(EMoney, &player.EMoney),
          std::pair(StoneGold, &player.GoldStoreNumber), std::pair(CMoney, &player.PebbleNum)})
        if (const auto value = TryGetMoneyValue(type)) balance->SetValue(*value);
}

std::vector<GoldStoreForgingData> GoldStoreManager::SortForgingScrollView() const {
    std::vector<GoldStoreForgingData> sorted = lsGoldStoreForging;
    std::ranges::stable_partition(sorted,
                                  [this](const GoldStoreForgingData& goods) { return !SoldOut(goods); });
    return sorted;
}

bool GoldStoreManager::SoldOut(const GoldStoreForgingData& goods) const {
    const auto found = goldStoreBought.find(goods.id);
    // With a limit of 3, two purchases leave the item on sale and the third sells it out. With a
    // limit of 0 this is false however many were bought.
    return goods.number && found != goldStoreBought.end() && found->second >= goods.number;
}

// ---- Messages from the lobby

void GoldStoreBusines::OnStart() {
    namespace Event = LobbyEvent;
    Listen<&This::OnPrizes>(Event::SHOP_GOLD_STORE_CREATE);
    Listen<&This::OnForgingGoods>(Event::SHOP_GOLD_STORE_CREATE_STONEFORGING);
    Listen<&This::OnLastPlayer>(Event::SHOP_GOLD_STORE_CREATE_LAST_PLAYER_DATA);
    Listen<&This::OnRefined>(Event::SHOP_GOLD_STORE_USER_ALCHEMY_DATA);
    Listen<&This::OnJackpotRecords>(Event::SHOP_GOLD_STORE_GET_JACK_POT_RECORD);
    // This event and the next don't come from the lobby: GoldStoreLottery raises them when its
    // light has stopped.
    Listen<&This::ShowPoisonPrizes>(Event::SHOP_GOLD_STORE_LOTTERY_DATA);
    Listen<&This::OnTraineeData>(Event::SHOP_GOLD_STORE_TRAINEE_DATA);
}

void GoldStoreBusines::StoreGetRewardRoleInfo() { TellLobby(StoreGetRewardRoleInfoRequest()); }

void GoldStoreBusines::OnPrizes(const StoreQueryRefineRewardInfoResponse& answer) {
    if (GoldStoreRing* const ring = Store().Ring(answer.Type)) {
        ring->cells.clear();
        for (const auto& place : answer.Item) {
            GoldStoreData& cell = ring->cells.emplace_back(GoldStoreData{.pos = place.Position});
            // Each prize replaces the whole cell, so the last one listed for a place counts. A
            // place without prizes keeps a cell with just its position, so the indices of later
            // cells don't shift.
            for (const auto& prize : place.Items)
                cell = {place.Position, ShopItemType(prize.Type), prize.Data, prize.Num};
        }
        std::ranges::sort(ring->cells, {}, &GoldStoreData::pos);   // the light finds them by their place
        ring->prices.clear();
        for (const auto& price : answer.SparismInfo) ring->prices.push_back(price.Emoney);
    }
    Raise(LobbyEvent::SHOP_GOLD_STORE_CREATE_VIEW, int(answer.Type));
    if (answer.Type != int(GoldStoreType::Trainee)) StoreGetRewardRoleInfo();
}

void GoldStoreBusines::OnForgingGoods(const StoreQueryRefineStoreInfoResponse& answer) {
    Store().lsGoldStoreForging.clear();   // it may have been requested twice
    for (const auto& goods : answer.Item)
        Store().lsGoldStoreForging.push_back({goods.Id, goods.Glod, goods.LimitType, goods.LimitNum});
    Raise(LobbyEvent::SHOP_GOLD_STORE_CREATE_FORGING_VIEW);
}

void GoldStoreBusines::OnLastPlayer(const StoreGetRewardRoleInfoResponse& answer) {
    Store().Jackpot = answer.Jackpot;
    // An entry is created even without a winner: its presence says that the lobby has answered,
    // its empty name that nobody has won.
    GoldStoreLastPlayerData& last = Store().LsGoldStoreLastPlayerData.emplace();
    if (answer.HasRes) last = {PlayerLook::Of(answer.Res), *answer.Res.RoleId, answer.Res.Reward};
    Raise(LobbyEvent::SHOP_GOLD_STORE_CREATE_LAST_PLAYER_VIEW);
}

void GoldStoreBusines::OnJackpotRecords(const StoreGoldGetJackPotRecordResponse& answer) {
    if (answer.Record.empty()) return;   // there are no more
    GoldStoreManager& store = Store();
    for (const auto& entry : answer.Record)
        store.lsGoldStoreJackPotRecord.push_back(
            {PlayerLook::Of(entry), *entry.RoleId, entry.Emoney, entry.Time, entry.Period});
    constexpr int page = 5;   // the lobby counts from 1, but also accepts 0 for the first page
    // The first page holds entries 1 to 5, so the index goes from 0 to 6, then to 11 and 16. It
    // moves by full pages, however many entries came.
    store.GoldStoreJackPotRecordNewIndex += store.GoldStoreJackPotRecordNewIndex == 0 ? page + 1 : page;
    Raise(LobbyEvent::SHOP_GOLD_STORE_REFRESH_JACK_POT_RECORD_VIEW);
}

// ---- Draws

void GoldStoreBusines::OnRefined(const StoreRefiningGoldResponse& answer) {
    // A refusal may lack the type.
    GoldStoreRing* const ring =
        Store().Ring(answer.Type ? answer.Type : AnsweredRequest<&StoreRefiningGoldRequest::Type>(0));
    if (!ring) return;
    const bool isPoison = ring == &Store().Poison;
    const auto event = isPoison ? LobbyEvent::SHOP_GOLD_STORE_LOTTERY : LobbyEvent::SHOP_GOLD_STORE_TRAINEE;
    if (answer.Code != 0) {
        Raise(event, false);
        return Window::ShowErrorCodeTip(answer.Code);
    }
    const auto show = [&] {
        if (isPoison)
            ShowPoisonPrizes();
        else
            OnTraineeData();
    };
    // This has to come before wonPrizes and goldItemData_ are overwritten below, as showing the
    // previous draw reads them.
    if (!std::exchange(ring->isCallBack, true)) show();   // the light is still running for the previous draw
    ring->wonPrizes.clear();
    for (const auto& prize : answer.Items)
        ring->wonPrizes.push_back({0, ShopItemType(prize.Type), prize.Data, prize.Num});
    if (isPoison) {
        // Assigning the whole struct also drops a winner from an earlier answer, so that it can't
        // be shown with this draw.
        goldItemData_ = {answer.Jackpot, answer.RewardJackPot, {}};
        if (answer.HasRoleName && !answer.RoleName->empty())
            goldItemData_.winner = {{.name = *answer.RoleName,
                                     .vipLevel = answer.VipLev,
                                     .headgear = answer.Headgear,
                                     .sex = SexType(answer.Sex),
                                     .auth = SocietyType(answer.Auth),
                                     .lookFace = HeadId(answer),
                                     .headFrame = answer.HeadFrame},
                                    "",
                                    answer.RewardMoney};
    }
    Raise(event, !ring->wonPrizes.empty());
    // The player has left the store, so there is no light to wait for.
    if (ring->isCallBack && !ring->wonPrizes.empty()) show();
}

void GoldStoreBusines::ShowPoisonPrizes() {
    GoldStoreManager& store = Store();
    // The answer's jackpot amount counts only if the jackpot item is among the prizes; with 0,
    // ShowPrizes leaves out the jackpot panel.
    const bool wonJackpot = std::ranges::any_of(store.Poison.wonPrizes, [](const GoldStoreData& prize) {
        return prize.type == ShopItemType::Prop && prize.data == GoodsId::JackpotItem;
    });
    ShowPrizes(store.Poison, wonJackpot ? goldItemData_.rewardJackPot : 0);
    Raise(LobbyEvent::SHOP_GOLD_STORE_SHOW_DOWNPANEL_REWARD, false);
    // The new jackpot and its winner are held until now, as showing them while the light runs
    // would give the result away.
    store.Jackpot = goldItemData_.jackpot;
    if (goldItemData_.winner) store.LsGoldStoreLastPlayerData = std::exchange(goldItemData_.winner, {});
    Raise(LobbyEvent::SHOP_GOLD_STORE_CREATE_LAST_PLAYER_VIEW);
}

void GoldStoreBusines::OnTraineeData() {
    ShowPrizes(Store().Trainee, 0);
    Raise(LobbyEvent::SHOP_GOLD_STORE_SHOW_TRAINEE_DOWNPANEL_REWARD, false);
}

// Shows all prizes, then separately the last hero, the jackpot and the last skin.
void GoldStoreBusines::ShowPrizes(const GoldStoreRing& ring, int jackpotWon) {
    // Taken out now, since the window opens later and another draw may have replaced wonPrizes by
    // then.
    std::vector<GetItemData> items = ring.WonItems();
    int hero = 0, skin = 0;
    for (const GoldStoreData& prize : ring.wonPrizes) {
        if (prize.type == ShopItemType::Hero) hero = prize.data;
        if (prize.type == ShopItemType::Skin) skin = prize.data;
    }
    const Answer<> showSkin = [skin] {
        if (skin == 0) return;
        WwiseHelper::PostUISoundEvent("ui_buy_heroskin");
        Window::GetHeroSkinHint(skin);
    };
    const Answer<> showThem = [hero, jackpotWon, showSkin] {
        const HeroData jackpot{.type = HeroType::GoldStore, .alchemy = 2, .alchemyNumber = jackpotWon};
        if (jackpotWon) UIHelper::ShowPanel("WindowGetGoldStorePanel", {drawnHero = jackpot});
        // Hero and skin are chained: the skin is handed to the hero's window as its callback, or
        // comes at once if there is no hero.
        if (hero == 0) return showSkin();
        WwiseHelper::PostUISoundEvent("ui_buy_hero");
        Window::GetHeroHint(hero, showSkin);
    };
    // The prizes go in as a parameter, which the coroutine keeps in its own frame. A capture would
    // belong to the lambda object, which is gone when the wait ends.
    Core().Coroutine().Start([](ItemWindowStruct prizes) -> Routine {
        co_await Seconds{0.25f};
        Store().SetGoldRewardData();
        Window::GetItemHint(prizes);
        Raise(LobbyEvent::SHOP_GOLD_LIST_REFRESH);
    }({.title = LocalText("WindowGetItem.Title.SussesGet"),
                                                         .itemData = std::move(items),
                                                         .okCallBack = showThem}));
}
