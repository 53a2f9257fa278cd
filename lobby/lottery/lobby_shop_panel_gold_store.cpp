/*
 * Switches between three pages, two lotteries and a shop for gold stones, and shows the jackpot
 * with its winners. A radio click sets page_, and ShowPage ends a light still running on a page
 * being left, shows the new page and asks the lobby for what it needs. Answers arrive as the lobby
 * events that OnShow listens to, and their handlers read the data from the shared
 * GoldStoreManager. Rows find their entry by position in goods_ or in the store's record list, so
 * these must be ready before a list is shown.
 */
#include "lobby/lottery/lobby_shop_panel_gold_store.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "lobby/common/red_point_config_mgr.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/items/optional_reward.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/lottery/events.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "platform/sdk/client_op_record_util.h"

using namespace GameUI;
using namespace GameMsg;
namespace Event = LobbyEvent;

static GoldStoreManager& Store() { return GoldStoreManager::Instance(); }

// These requests don't get lost while another one is pending: otherwise, a page could stay empty after it is
// opened.
static void AskForRecords(int begin) {
    AskLobbyInTurn<&StoreGoldGetJackPotRecordRequest::Begin, &StoreGoldGetJackPotRecordRequest::Num>(
        begin, 5);   // each page is loaded once
}

static void AskForRing(GoldStoreType type) { TellLobby<&StoreQueryRefineRewardInfoRequest::Type>(int(type)); }

void LobbyShopPanelGoldStore::OnInit(UIPanel& panel) {
    poison_->Init(panel);
    trainee_->Init(panel);
    closeLastPlayerButton->SetActive(false);
}

void LobbyShopPanelGoldStore::OnStart() {
    poison_->OnStart();
    trainee_->OnStart();
}

void LobbyShopPanelGoldStore::OnShow() {
    Listen<&This::OnPrizes>(Event::SHOP_GOLD_STORE_CREATE_VIEW);
    Listen<&This::CreateForgingItemView>(Event::SHOP_GOLD_STORE_CREATE_FORGING_VIEW);
    Listen<&This::CreateGoldStoreLastPlayer>(Event::SHOP_GOLD_STORE_CREATE_LAST_PLAYER_VIEW);
    Listen<&This::CreateJackPotRecordView>(Event::SHOP_GOLD_STORE_REFRESH_JACK_POT_RECORD_VIEW);
    Listen<&This::CloseRecords>(Event::SHOP_GOLD_STORE_LOTTERY);
    poison_->OnShow();
    trainee_->OnShow();
    // Nothing has been chosen before the first radio click. Later showings come back to the page
    // that was open, which also asks for its data again.
    if (page_ != GoldStoreType::None) ShowPage(page_);
}

void LobbyShopPanelGoldStore::OnHide() {
    for (const auto& lottery : {poison_, trainee_}) {
        // Comes before Hide, so that a light still running is brought to its prizes while the
        // lottery is on the screen.
        lottery->SkipToPrizes();
        lottery->Hide();
    }
    UserInfoManager::Instance().LeaveState(UIEnum::UserState::Lobby_ShopGoldStore);
    UserInfoManager::Instance().LeaveState(UIEnum::UserState::Lobby_GoldTrainee);
    Store().Golding = false;
    Store().SetGoldRewardData();
}

// ---- The three pages

void LobbyShopPanelGoldStore::OnToggleClick(UIRadio& radio) {
    constexpr std::string_view pages[] = {"", "Trainee", "Poison", "StoneForging"};
    // The position in the array becomes the enum value: "Trainee" gives 1, "Poison" 2 and
    // "StoneForging" 3. The empty entry keeps place 0 free, so the order here must follow
    // GoldStoreType.
    page_ = GoldStoreType(std::ranges::find(pages, radio.Key) - pages);
    ShowPage(page_);
}

void LobbyShopPanelGoldStore::ShowPage(GoldStoreType type) {
    using enum UIEnum::UserState;
    using Point = RedPointConfigDefine;
    const bool isPoison = type == GoldStoreType::Poison, isTrainee = type == GoldStoreType::Trainee;
    // The page that stays open is left out, so choosing it again doesn't cut its running light
    // short.
    if (!isPoison) poison_->SkipToPrizes();
    if (!isTrainee) trainee_->SkipToPrizes();
    poison_->ShowPage(isPoison);
    trainee_->ShowPage(isTrainee);
    stoneForgingPanel->SetActive(type == GoldStoreType::StoneForging);
    UserInfoManager& player = UserInfoManager::Instance();
    player.UserState.SetValue(isPoison ? Lobby_ShopGoldStore : isTrainee ? Lobby_GoldTrainee : Lobby_Main);
    RedPointConfigMgr::Instance().RestRedPointConfig(RedPointConfigType::LobbyShop,
                                                     isPoison    ? Point::GoldArtist
                                                     : isTrainee ? Point::GoldTrainee
                                                                 : Point::GoldShop);
    // The trainee ring is asked for at each visit. The poison ring is asked for only until its
    // cells are there; after that a visit just renews the reward role info.
    if (isTrainee)
        AskForRing(type);
    else if (isPoison) {
        if (Store().Poison.cells.empty())
            AskForRing(type);
        else
            GoldStoreBusines::StoreGetRewardRoleInfo();
    } else {
        // Goods already loaded are sorted and listed again without a request.
        if (Store().lsGoldStoreForging.empty())
            TellLobby(StoreQueryRefineStoreInfoRequest());
        else
            CreateForgingItemView();   // limits may have ended since yesterday
        constexpr unsigned store = 15, item = 21;
        ClientOpRecordUtil::Instance().RecordBrowseOperation(unsigned(player.Level.Value()), store, item);
    }
}

void LobbyShopPanelGoldStore::OnPrizes(int type) {
    // Both lotteries share one event, and its argument tells whose ring has arrived.
    if (type == int(GoldStoreType::Poison)) poison_->ShowCells();
    if (type == int(GoldStoreType::Trainee)) trainee_->ShowCells();
}

void LobbyShopPanelGoldStore::OnRuleBtnClick() {
    Core()->UI().Show("LobbyRuleDesPanel", {ruleType = ERuleType::GoldStore});
}

// ---- The shop

void LobbyShopPanelGoldStore::CreateForgingItemView() {
    // Rows look up their goods in goods_ by position, so the sorted list has to be in place before
    // Show refreshes them.
    goods_ = Store().SortForgingScrollView();
    stoneGoodsList->Show(goods_);
}

void LobbyShopPanelGoldStore::ItemRow::OnRefresh() {
    const auto goods = Entry(panel.goods_);
    if (!goods) return;
    const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(goods->id);
    // Goods whose id isn't in the item table get an empty name and a button that can't be pressed.
    buyButton->SetInteractable(item != nullptr);
    if (!item) return nameText->SetText("");
    constexpr int unlimitedType = 1;
    constexpr const char* limits[] = {"LobbyShopGoldStoreBuy1Hint", "LobbyShopGoldStoreBuy2Hint",
                                      "ModuleOpen.TimeLimit"};
    // Turns the limit type into an index of limits: type 2 gives 0, the first hint, and type 4
    // gives 2, the time limit. The unlimited type 1 gives -1, which the range check below turns
    // into an empty label.
    const int limit = goods->limitType - unlimitedType - 1;
    const bool soldOut = Store().SoldOut(*goods);
    buyButton->SetInteractable(!soldOut);
    signImage->SetActive(goods->limitType != unlimitedType || soldOut);
    // Sold out goes before the kind of limit, so used-up goods don't show their limit as well.
    labelText->SetText(soldOut                                        ? LocalText("UI.Shop.SoldOut")
                       : limit >= 0 && limit < int(std::size(limits)) ? LocalText(limits[limit])
                                                                      : "");
    nameText->SetText(item->Name());
    itemImage->SetSpriteAsync(item->iconPath, true, {});
    const float scale = GoodsTypeHelp::SetItemSize(item->typeId, {});
    itemImage->UiRect().SetScale({scale, scale, scale});
    priceText->SetText(std::to_string(goods->gold));
}

void LobbyShopPanelGoldStore::ItemRow::OnClickBuyItem() {
    const auto goods = Entry(panel.goods_);
    if (!goods) return;
    const PropItemData* const item = PropItemDataMgr::Instance().Get(goods->id);
    constexpr int faultCode = FatalDefine::LobbyShopPanelGoldStoreNullException;
    if (!item) return GameLogging::Fatal(faultCode, "Item {0} is missing from the item table", goods->id);
    BuyItemParameter offer;
    offer.Init(*item);
    offer.AddBuyType(BuyType::GoldStone, goods->gold);
    // A number of 0 means no limit, and MaxCount keeps the value it has. Otherwise it is what
    // remains, but at least 1: 5 allowed and 3 bought leaves 2.
    if (goods->number) offer.MaxCount = std::max(1, goods->number - Store().goldStoreBought[goods->id]);
    // The id is captured by value because the action runs later, from the dialog, when this row
    // may already show other goods.
    offer.BuyAction = [id = goods->id](int, int count) {
        AskLobbyInTurn<&StoreBuyRefineItemRequest::Itemid, &StoreBuyRefineItemRequest::Num>(id, count);
    };
    MessageBox::MessageBuyBox(offer);
}

// ---- Winners of the jackpot

void LobbyShopPanelGoldStore::CreateGoldStoreLastPlayer() {
    const auto& last = Store().LsGoldStoreLastPlayerData;
    // Until the last winner's data has come, the jackpot isn't written either.
    if (!last) return;
    meNumberText->SetText(Format("<color=#00AAFFFF>{0}</color>", Store().Jackpot));
    // An empty name means that nobody has won yet: the hint takes the place of the head, the
    // diamond and the button, and the amount is cleared.
    const bool isKnown = !last->name.empty();
    lastHintText->SetActive(!isKnown);
    for (UIComponent* const part :
         {static_cast<UIComponent*>(diamondImage.get()), static_cast<UIComponent*>(headImage.get()),
          static_cast<UIComponent*>(headBoxImage.get()), static_cast<UIComponent*>(lastPlayerButton.get())})
        part->SetActive(isKnown);
    nameBar->SetPlayer(*last);
    lastNumberText->SetText(isKnown ? std::to_string(last->reward) : "");
    if (isKnown) PlayerRow::ShowHead(*headImage, *headBoxImage, *last);
}

void LobbyShopPanelGoldStore::ShowLastView(bool isShow) {
    // The right panel and the list of winners exclude each other, and the close button goes with
    // the list.
    rightPanel->SetActive(isShow);
    closeLastPlayerButton->SetActive(!isShow);
    lastPlayerView->SetActive(!isShow);
}

void LobbyShopPanelGoldStore::OpenLastPlayerClick() {
    // The old records go first, as the request starts again at 0. The list itself opens when the
    // answer raises the refresh event.
    Store().ForgetRecords();
    AskForRecords(0);
}

void LobbyShopPanelGoldStore::CreateJackPotRecordView() {
    ShowLastView(false);
    Store().SortLastPlayerList();
    gridList->Show(Store().lsGoldStoreJackPotRecord);
}

void LobbyShopPanelGoldStore::LobbyGoldStoreLastPlayerListItemBusiness::OnRefresh() {
    const auto& records = Store().lsGoldStoreJackPotRecord;
    const auto record = Entry(records);
    if (!record) return;
    nameBar->SetPlayer(*record);
    emoneyText->SetText(std::to_string(record->reward));
    lastPlayerTimeText->SetText(LocalText("LobbyGoldStoreLastPlayer", record->sortId,
                                          *LobbyTimerFormat::SetTimeFormat(record->time)));
    PlayerRow::ShowHead(*headImage, *headBoxImage, *record);
    // Showing the last row asks for the next page: with 5 records loaded, the row with index 4
    // does it. A list that isn't scrolled to its end loads no more.
    if (Index() + 1 == int(records.size())) AskForRecords(Store().GoldStoreJackPotRecordNewIndex);
}
