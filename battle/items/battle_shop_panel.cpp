/*
 * Runs the shop window during a battle: it shows the items of a page, checks whether the selected
 * one can be traded, and passes purchases, sales and undo to ShopRequests. Changes to the hero,
 * the pet, their bags or the selection mostly just call Refresh; OnUpdate then rebuilds the
 * display from the current state and draws the connecting lines one frame later. The rows share
 * the panel's selection: their clicks set it, and their refresh reads it to choose highlights and
 * buttons. Bag callbacks close the details once a trade has taken effect.
 */
#include "battle/items/battle_shop_panel.h"
#include "base/game_time.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/hero_skill_model.h"
#include "battle/control/rider_helper.h"
#include "battle/hud/hero_buff_data.h"
#include "battle/items/battle_change_recom_equip_panel.h"
#include "battle/items/battle_equip_business.h"
#include "battle/items/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/global_define.h"
#include "core/ui/novice_helper.h"
#include "core/ui/ui_tools.h"
#include "lobby/players/summoner.h"
#include "lobby/prepare/events.h"
#include "lobby/prepare/items/battle_shop_pages.h"
#include "lobby/prepare/panel_values.h"
#include "lobby/profile/society.h"
#include "net/message_args.h"

using namespace GameUI;
using Pages = BattleShopPanelHelper;
using Special = BattleItemSpecialIdDefine;

// The tabs, by the keys of their radio buttons.
static constexpr std::pair<std::string_view, BattleItemType> tabs[] = {
    {"Recommend", BattleItemType::Recommend}, {"Attack", BattleItemType::Attack},
    {"Magic", BattleItemType::Magic},         {"Defense", BattleItemType::Defense},
    {"Assist", BattleItemType::Assist},       {"Move", BattleItemType::Move}};

// This and the next two lookups can return null, and callers test the result. They are repeated on
// each use instead of being cached, so a change of the active player needs no update here.
static Ref<BattleBag> HeroBag() { return BattlePlayerBagManager::ActivePlayerBag(); }
static Ref<BattleBag> PetBag() { return BattlePlayerBagManager::ActivePlayerPetBag(); }
static Ref<BattleEquip> Equip() { return BattleEquipManager::ActivePlayerEquip(); }

void BattleShopPanel::OnShow() {
    // Drops the selection left from the last time the shop was open and requests the first update.
    UnSelect();
    BattleDataManager::Instance().ActivePlayer.AddListener(whileShown.listener(this));
    BattleDataManager::Instance().ActivePlayerPet.AddListener(whileShown.listener(this));
    // Damage to the player closes the shop, just like the return button.
    Listen<&This::OnClickReturn>(BattleEvent::BATTLE_PLAYER_DAMAGED);
    Listen<&This::OnEvent_UseMoreRecom>(LobbyEvent::Lobby_HeroRecom_MorePageUse);
    Listen<&This::RefreshRecomName>(LobbyEvent::Lobby_HeroRecom_PageRename);
}

void BattleShopPanel::OnHide() {
    heroListening_.Clear();
    petListening_.Clear();
    // Without a hero, Money, CanUndo and InShopRange fall back to 0 and false, so a late call
    // finds no stale actor.
    hero_ = pet_ = nullptr;
    // The windows opened from here would cover the battle.
    for (const char* const window : {"LobbyPreWarRecomEquipMoreRecomPanel", "BattleChangeRecomEquipPanel",
                                     "BattleChangeRecomEquipPanel_1", "WindowPromptPanel"})
        Core()->UI().Hide(window);
}

// ---- Hero and pet

void BattleShopPanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // Has to come first: the group holds the listeners on the previous hero and its bag, which
    // would otherwise go on refreshing the shop.
    heroListening_.Clear();
    hero_ = hero;
    // Requested before the null check, so that losing the hero also updates the display.
    Refresh();
    if (!hero) return;
    for (const int value : {HERO_CURR_BATTLE_MONEY, HERO_SHOP_BACKOUT_STATE, HERO_IN_SHOP_RANGE})
        hero->DynamicData.AddDataChangeListener(value, heroListening_.listener(this));
    for (const int state : {STATE_CAN_NOT_BUY_ITEM, STATE_ZSYS})
        hero->State.AddListener(state, heroListening_.listener(this));
    hero->Alive.AddListener(heroListening_.listener(this));
    Follow(HeroBag(), heroListening_);
    // Needs hero_, as the name is looked up by the hero's id.
    RefreshRecomName();
}

void BattleShopPanel::OnActivePetChange(ActorRef pet, ActorRef) {
    petListening_.Clear();
    pet_ = pet;
    // Also runs when the pet is gone, so that its button and hint disappear.
    Refresh();
    if (!pet) return;
    pet->DynamicData.AddDataChangeListener(PET_CURR_STATE, petListening_.listener(this));
    if (pet->CurSkin) petIcon->SetSprite(pet->CurSkin->IconPath());
    Follow(PetBag(), petListening_);
}

// Ties the bag's events to the caller's group, so one Clear drops them together with the listeners
// on the actor that owns the bag.
void BattleShopPanel::Follow(const Ref<BattleBag>& bag, Subscriptions& listening) {
    if (!bag) return;
    bag->onAdd.Add(listening.bind<&This::OnBagChange>(this));
    bag->onUpdate.Add(listening.bind<&This::OnBagChange>(this));
    bag->onDelete.Add(listening.bind<&This::OnBagDelete>(this));
}

bool BattleShopPanel::InShopRange() const {
    // A dead hero passes at any distance; without a hero the result is false.
    return hero_ && (hero_->Value(HERO_IN_SHOP_RANGE) == 1 || !hero_->Alive.Value());
}

// Closes the details after a purchase or sale, unless more of the item can be bought.
void BattleShopPanel::OnBagChange(const Ref<BattleItemSlot>& slot) {
    const BattleItemData& item = slot->Data();
    Refresh();
    int owned = 0;
    // Both bags count, as a purchase may go to the pet first. With a maxStack of 5, 3 with the
    // hero and 2 with the pet make 5, and the details close; at 4 they stay open for another
    // purchase. A maxStack of 0 is treated as 1.
    for (const Ref<BattleBag>& bag : {HeroBag(), PetBag()}) owned += bag ? bag->GetPropCount(item.id) : 0;
    if (item.type != BattleItemType::Other && owned >= std::max(1, item.maxStack)) CloseRightView();
}

void BattleShopPanel::OnBagDelete(const Ref<BattleItemSlot>& slot) {
    Refresh();
    // The slot is passed in by the event, so its data can still be read after it has left the bag.
    if (slot->Data().type != BattleItemType::Other) CloseRightView();
}

void BattleShopPanel::CloseRightView() {
    // Requests no update itself; both callers have called Refresh before.
    selectedType_ = None;   // on other pages, the cell and its lines stay highlighted
    if (currItemType_ == BattleItemType::Recommend) UnSelect();
}

// ---- Display

std::array<UIList*, 4> BattleShopPanel::ShopLists() const {
    // The position in this array is the column number used in ShopSelectInfo, and Cell finds a
    // row's column by searching it. The order must therefore stay the same, with the consumables
    // at index 3.
    return {column0List.get(), column1List.get(), column2List.get(), column3List.get()};
}

const PageItem* BattleShopPanel::Page() const {
    // The pages by type are the same for all heroes, while the recommended page belongs to the
    // hero's equipment and is missing without it.
    if (currItemType_ != BattleItemType::Recommend) return Pages::GetPageItemByItemType(currItemType_);
    const Ref<BattleEquip> equip = Equip();
    return equip ? equip->GetRecommendPage() : nullptr;
}

// Cheap to call repeatedly: several changes in one frame lead to a single update. A call made
// while the rows are being refreshed sets the counter to 2 again, and the next frame repeats the
// update.
void BattleShopPanel::Refresh() { refresh_ = 2; }

void BattleShopPanel::OnUpdate() {
    if (refresh_ == 0) return;
    // The counter goes from 2 to 1 in the frame that fills the lists, and from 1 to 0 in the next,
    // which only draws the lines. Drawing them at once would use row positions from before the new
    // layout.
    if (--refresh_ == 0)   // the rows are in their final positions now
        return BattleShopLineDrawerHelper::DrawLineStart(*linkDrawer, highlightedCell_.column,
                                                         highlightedCell_.row, ShopLists(), Page());
    heroGoldText->SetText(std::to_string(Money()));
    RefreshShopContent();
    bagListView->SetCount(BattleEquip::slotCount);
    RefreshRightView();
    RefreshBackOutAndPetButtonState();
}

void BattleShopPanel::RefreshShopContent() {
    const bool recommended = currItemType_ == BattleItemType::Recommend;
    const PageItem* const page = Page();
    const PageItem* const potions = Pages::GetPageItemByItemType(BattleItemType::Consume);
    // A missing page or column counts as zero rows, so lists that the page doesn't use are
    // emptied.
    const auto rows = [](const PageItem* page, std::size_t column) {
        return page && column < page->columns.size() ? int(page->columns[column].size()) : 0;
    };
    const std::array<UIList*, 4> lists = ShopLists();
    // Columns 0 to 2 come from the page. Column 3 holds the first column of the consumables, but
    // only beside the recommended items; on other tabs it is empty.
    for (std::size_t column = 0; column < lists.size(); ++column)
        lists[column]->SetCount(column < consumablesColumn ? rows(page, column)
                                : recommended              ? rows(potions, 0)
                                                           : 0);
    recommendedView->SetActive(recommended);
    const float topOffset = recommended ? recommendedView->rectTransform().Size().y : 0;
    RectObject& area = tree->rectTransform();
    // Moves only the top edge, to make room for the view above the columns: with a height of 80
    // the top offset becomes -80, and on other tabs it returns to 0.
    area.SetOffsets(area.OffsetMin(), {area.OffsetMax().x, -topOffset});
}

void BattleShopPanel::OnItemTypeRadioChange(UIRadio& radio) {
    for (const auto& [key, type] : tabs)
        if (key == radio.Key) currItemType_ = type;
    // An item selected in the bag stays selected across tabs and is highlighted only on the page
    // that sells it. A selected shop cell is dropped, as its column and row would mean another
    // item on the new page.
    if (selectedType_ == Bag)
        highlightedCell_ = PlaceOf(selectedBagIndex_);
    else
        UnSelect();
    Refresh();
}

void BattleShopPanel::RefreshRightView() {
    const Ref<BattleItemSlot> slot = selectedType_ == Bag ? BagSlot(selectedBagIndex_) : nullptr;
    // For the bag, the item comes from the slot and not from the highlighted cell, which may be
    // unset. A slot emptied since the selection gives null and hides the details.
    const BattleItemData* const item =
        slot ? &slot->Data()
        : selectedType_ == Shop
            ? Pages::GetItemDataByPosition(Page(), highlightedCell_.column, highlightedCell_.row)
            : nullptr;
    const Ref<BattleEquip> equip = Equip();
    descView->SetActive(item && equip);
    // CheckTrade relies on this check, as it uses the equipment without testing it.
    if (!item || !equip) return;
    const EquipBuyPrice price = equip->GetEquipBuyPrice(*item);
    const TradeCheck check = CheckTrade(*item, price);
    itemNameText->SetText(item->Name());
    itemDescText->SetText(item->Description());
    // Sales pay half the item's list price, rounded down, so 325 gives 162. Purchases show the
    // price computed for this hero's equipment.
    itemPriceText->SetText(std::to_string(slot ? item->price / 2 : price.buyPrice));
    titleButtonText->SetText(LocalText(slot ? "Shop.Sell" : "Shop.Buy"));
    tipPetText->SetActive(bool(pet_));
    confirmButton->SetActive(check.allowed);
    tipText->SetText(LocalText(check.tip));
}

void BattleShopPanel::RefreshBackOutAndPetButtonState() {
    const bool canUndo = CanUndo();
    // The pet and the undo button exclude each other: the pet appears only out of range and with
    // nothing to undo, which is exactly when the undo button is hidden. In range the undo button
    // stays visible, but grey if there is nothing to undo.
    petView->SetActive(!InShopRange() && pet_ && !canUndo);
    undoButton->SetActive(canUndo || InShopRange());
    UITools::SetButtonGray(undoButton.get(), !canUndo);
}

void BattleShopPanel::RefreshRecomName() {
    const Ref<BattleEquip> equip = Equip();
    if (!equip || !hero_) return;
    const HeroRecomPageData* const page =
        HeroRecomEquipDataMgr::Instance()
            .GetHeroRecomEquipData(Core()->SceneType(),
                                   DynamicCharacterRiderExtension::GetHeroRelateID(*hero_))
            .GetCustomPage(equip->SelectedIndex);
    // Clears the text if the selected index has no custom page, so the name of an earlier page
    // doesn't remain.
    recommendedNameText->SetText(page ? page->Name : "");
}

// ---- Can it be bought or sold?

// Lamps are limited to one at a time, and to living heroes.
bool BattleShopPanel::IsBarred(const BattleItemData& item) const {
    const Ref<BattleBag> pets = PetBag();
    return item.id == Special::Drug_Eye && (!hero_ || !hero_->Alive.Value() || hero_->State.Is(STATE_ZSYS) ||
                                            (pets && pets->HasPropType(item.id)));
}

// Items that the pet delivers can't be added to a stack in the hero's bag.
static bool BagIsFullWithPet(const BattleItemData& item) {
    const Ref<BattleBag> heroBag = HeroBag(), petBag = PetBag();
    // Counts the slots of both bags together, since what the pet carries will need room on
    // arrival. If slotCount is 6, 4 slots with the hero and 2 with the pet leave none. An item
    // already in the pet's bag passes, as it needs no further slot there.
    return item.maxStack > 1 && heroBag && petBag && !petBag->HasPropType(item.id) &&
           heroBag->ListSlots().size() + petBag->ListSlots().size() >= BattleEquip::slotCount;
}

// Judges the item for the current selection: one selected in the bag is to be sold, otherwise it
// is to be bought. The order of the checks decides which hint the player sees: distance comes
// before room, and room before money. An empty result forbids the trade without a hint.
BattleShopPanel::TradeCheck BattleShopPanel::CheckTrade(const BattleItemData& item,
                                                        const EquipBuyPrice& price) const {
    const bool isSelling = selectedType_ == Bag;
    // An item's purchase cooldown blocks only buying; the other conditions block selling as well.
    if (!hero_ || IsBarred(item) || hero_->State.Is(STATE_CAN_NOT_BUY_ITEM) || (!isSelling && item.IsInCD))
        return {};
    if (!InShopRange()) {
        // The pet can only bring purchases, so selling needs the hero in range.
        if (isSelling) return {};
        if (!pet_) return {.tip = "Battle.Shop.SoFar"};
        if (PetStatus(pet_->Value(PET_CURR_STATE)) == PetStatus::Transport)
            return {.tip = "Battle.Shop.PetBusy"};
    }
    if (isSelling) return {.allowed = true};
    switch (Equip()->IsEquipCanAddedToGrid(item, price)) {
    case EquipBuyCode::STACK_FULL: return {.tip = "Battle.Shop.StackFull"};
    case EquipBuyCode::ROOM_NOT_ENOUGH: return {.tip = "Battle.Shop.BagFull"};
    case EquipBuyCode::SUCCESS:
        // Matters only if the pet delivers. In range, the check of the hero's own bag is enough.
        if (!InShopRange() && BagIsFullWithPet(item)) return {.tip = "Battle.Shop.BagFull"};
        break;
    }
    // The exact price is enough: 500 gold buys an item for 500, while 499 gives the hint.
    return Money() >= price.buyPrice ? TradeCheck{.allowed = true} : TradeCheck{.tip = "Battle.Shop.NoMoney"};
}

// ---- Selection

void BattleShopPanel::UnSelect() {
    selectedType_ = None;
    highlightedCell_ = {};
    Refresh();
}

void BattleShopPanel::Select(const ShopSelectInfo& cell) {
    NoviceHelper::SetNoviceEvent(BehaviorEventDef::ButtonEvent, std::to_string(cell.row));
    // Leaves selectedBagIndex_ as it is, since it is read only while selectedType_ is Bag.
    selectedType_ = Shop;
    highlightedCell_ = cell;
    Refresh();
}

Ref<BattleItemSlot> BattleShopPanel::BagSlot(int index) const {
    const Ref<BattleBag> bag = HeroBag();
    return bag ? bag->GetPropByIndex(index) : nullptr;
}

// The page and cell of the item in the shop.
static std::optional<Pages::Position> PositionOf(const BattleItemSlot& slot) {
    auto place = Pages::FindPositionByTypeId(slot.Data().id);
    // Consumables have no tab of their own and appear in column 3 of the recommended page. A
    // potion in row 2 of its own page thus becomes Recommend, column 3, row 2.
    if (place && place->type == BattleItemType::Consume) place = {BattleItemType::Recommend, 3, place->row};
    return place;
}

void BattleShopPanel::SelectBagSlot(int index) {
    const Ref<BattleItemSlot> slot = BagSlot(index);
    if (!slot) return;
    const auto place = PositionOf(*slot);
    // Leaves the previous selection untouched.
    if (!place) return GameLogging::Error("Item {0} isn't sold in the battle shop", slot->Data().id);
    // Set before the tab changes, because OnItemTypeRadioChange drops any selection that isn't in
    // the bag.
    selectedType_ = Bag;
    selectedBagIndex_ = index;
    for (const auto& [key, type] : tabs)
        if (type == place->type) leftRadioGroup->SelectRadio(key);
    // PlaceOf compares with currItemType_, so it has to follow the change of tab.
    highlightedCell_ = PlaceOf(index);
    Refresh();
}

ShopSelectInfo BattleShopPanel::PlaceOf(int bagIndex) const {
    const Ref<BattleItemSlot> slot = BagSlot(bagIndex);
    const auto place = slot ? PositionOf(*slot) : std::nullopt;
    // An item sold on another page gives an unset cell, and nothing is highlighted.
    return place && place->type == currItemType_ ? ShopSelectInfo{place->column, place->row}
                                                 : ShopSelectInfo();
}

// ---- Input

void BattleShopPanel::OnClickConfirmBtn() {
    if (selectedType_ == Bag) {
        // Looks the slot up again at the click; if it has been emptied since, nothing is sent.
        if (const Ref<BattleItemSlot> slot = BagSlot(selectedBagIndex_)) ShopRequests::Sell(slot->Item);
    } else if (const int item =
                   Pages::GetItemTypeIdByPosition(Page(), highlightedCell_.column, highlightedCell_.row)) {
        ShopRequests::Buy(item);
    }
}

void BattleShopPanel::OnClick_MoreRecomBtn() {
    if (const Ref<BattleEquip> equip = Equip())
        Core()->UI().Show(
            "LobbyPreWarRecomEquipMoreRecomPanel",
            {offeredPages = equip->HeroRecomEquip.Customs, usedPageIndex = equip->SelectedIndex});
}

void BattleShopPanel::OnRename() {
    // The player's name and level come from the hero's owner, so without one the window can't be
    // filled.
    if (!hero_ || !hero_->Owner) return;
    const ::SummonerInfo& player = *hero_->Owner->SummonerInfo;
    const BattleChangeRecomArgs args{.heroID = DynamicCharacterRiderExtension::GetHeroRelateID(*hero_),
                                     .vipLv = player.VipLevel,
                                     .name = player.Name,
                                     .sex = player.Look().sex};
    Core()->UI().Show("BattleChangeRecomEquipPanel", {shownEquipment = args});
}

void BattleShopPanel::OnEvent_UseMoreRecom(int index) {
    MsgActionRecordDataArgs args{BattleEquipBusiness::SelectedPage, index};
    Raise(BattleEvent::Battle_RecordData, args);
    BattleEquipBusiness::StoreOnServer(BattleEquipBusiness::SelectedPage, index);
    // Reads the equipment's SelectedIndex, so it comes after the new index has been passed on.
    RefreshRecomName();
    // The highlighted cell was a position on the old page and could now name another item.
    // Selections on other tabs are unaffected.
    if (currItemType_ == BattleItemType::Recommend) UnSelect();
}

// There is a single order at a time: a new item replaces the last one, and 0 cancels it.
void BattleShopPanel::SetAdvanceOrder(int item) {
    const Ref<BattleEquip> equip = Equip();
    if (!equip) return;
    equip->AdvanceOrder = item;
    // Raised after the assignment, so that listeners already read the new order.
    Raise(BattleEvent::BATTLE_SHOP_ADVANCEORDER_CHANGED);
    if (currItemType_ == BattleItemType::Recommend) UnSelect();
    Refresh();
}

// ---- A cell

ShopSelectInfo BattleShopPanel::ShopListItemBusiness::Cell() const {
    const auto lists = panel.ShopLists();
    // The column isn't stored in the row but found by comparing its list with the panel's four;
    // the row is its index in that list.
    return {int(std::ranges::find(lists, Item()->Context()) - lists.begin()), Index()};
}

void BattleShopPanel::ShopListItemBusiness::OnRefresh() {
    const ShopSelectInfo cell = Cell();
    // Kept for OnUpdate and the order buttons, which work on the item between refreshes. The
    // setters below use it without a check, so they must follow the null test.
    item_ = Pages::GetItemDataByPosition(panel.Page(), cell.column, cell.row);
    if (!item_) return;
    imageIcon->SetSprite(item_->iconPath);
    nameText->SetText(item_->Name());
    selectedImage->SetActive(cell == panel.highlightedCell_);
    SetCheckMark();
    SetBuyStatus();
    SetAdvanceBtn();
    // Shows the cooldown at once, instead of leaving that of the row's previous item until the
    // next frame.
    OnUpdate(0);
}

void BattleShopPanel::ShopListItemBusiness::SetCheckMark() {   // marks items that the hero or the pet owns
    const Ref<BattleBag> heroBag = HeroBag(), petBag = PetBag();
    // The hero's bag takes precedence, so a row never shows both marks.
    const bool isOwned = heroBag && heroBag->HasPropType(item_->id),
               isWithPet = !isOwned && petBag && petBag->HasPropType(item_->id);
    imageCheck->SetActive(isOwned);
    checkPetImage->SetActive(isWithPet);
    if (isWithPet && panel.pet_) checkPetImage->SetSprite(panel.pet_->CurSkin->IconPath());
}

void BattleShopPanel::ShopListItemBusiness::SetBuyStatus() {
    const Ref<BattleEquip> equip = Equip();
    if (!equip) return;
    const EquipBuyPrice price = equip->GetEquipBuyPrice(*item_);
    // A full bag doesn't grey the item out; only a full stack, too little gold or a barred item
    // does. The hint about room appears in the details once the item is selected.
    const bool grey = equip->IsEquipCanAddedToGrid(*item_, price) == EquipBuyCode::STACK_FULL ||
                      panel.Money() < price.buyPrice || panel.IsBarred(*item_);
    moneyText->SetText(std::to_string(price.buyPrice));
    moneyText->SetColor(grey ? Color{1, 0, 0, 1} : GlobalDefine::ColorYellow);
    UITools::SetGray(*imageIcon, grey);
}

void BattleShopPanel::ShopListItemBusiness::SetAdvanceBtn() {
    const Ref<BattleEquip> equip = Equip();
    const bool ordered = equip && equip->AdvanceOrder == item_->id;
    // The highlighted cell alone isn't enough, as it also marks the shop's cell of an item
    // selected in the bag.
    const bool selected = panel.selectedType_ == Shop && Cell() == panel.highlightedCell_;
    // Cancelling is possible without selecting the item first, while ordering needs the selection
    // and is not offered for consumables.
    advanceCancelButton->SetActive(ordered);
    advanceButton->SetActive(!ordered && selected && item_->type != BattleItemType::Consume);
}

void BattleShopPanel::ShopListItemBusiness::OnUpdate(float) {   // shows the time until it can be bought again
    const bool isCoolingDown = item_ && item_->IsInCD && item_->BuyCD > 0;
    const std::int64_t left =
        isCoolingDown ? item_->BuyCD - (Clocks::Battle().Now() - item_->BuyCDStartTime) : 0;
    buyCdImage->SetActive(left > 0);
    buyCdText->SetActive(left > 0);
    if (left > 0) {
        buyCdImage->SetFillAmount(float(left) / float(item_->BuyCD));
        buyCdText->SetText(left >= 1000 ? std::to_string(left / 1000) : Format("{0:F1}", float(left) / 1000));
    } else if (isCoolingDown) {
        // Ends the cooldown in the item's data, which CheckTrade reads; the refresh then lets the
        // item be bought again without another click.
        item_->IsInCD = false;
        panel.Refresh();
    }
}

// ---- A slot of the bag

void BattleShopPanel::BagListItemBusiness::OnRefresh() {
    const Ref<BattleItemSlot> slot = panel.BagSlot(Index());
    imageIcon->SetActive(bool(slot));
    countText->SetActive(slot && slot->ItemCount > 1);
    selectedImage->SetActive(slot && panel.selectedType_ == Bag && panel.selectedBagIndex_ == Index());
    if (slot) {
        imageIcon->SetSpriteAsync(slot->Data().iconPath);
        countText->SetText(std::to_string(slot->ItemCount));
    }
    OnUpdate(0);
}

// The state that the item keeps active, if any.
static const HeroBuffData* StateOf(const BattleItem& item) {
    HeroBuffPack* const pack = item.StaticData.state > 0 && item.Actor
                                   ? HeroBuffDataMgr::Instance().GetBuff(item.Actor->InstanceID())
                                   : nullptr;
    if (!pack) return nullptr;
    const auto found = std::ranges::find_if(pack->listBuff, [&](const HeroBuffData& buff) {
        return buff.StaticBuffData->m_ID == item.StaticData.state;
    });
    return found == pack->listBuff.end() ? nullptr : &*found;
}

// Shows the remaining time of the item's state, or its cooldown.
void BattleShopPanel::BagListItemBusiness::OnUpdate(float) {
    const Ref<BattleItemSlot> slot = panel.BagSlot(Index());
    const Ref<HeroSkillModel> skill = slot ? slot->PropItem->Skill() : nullptr;
    const HeroBuffData* const state = slot ? StateOf(*slot->PropItem) : nullptr;
    // Starts with the cooldown of the item's skill, in seconds; an active state replaces both
    // values below.
    float left = skill ? skill->CD.Value() : 0, duration = skill ? skill->MaxCDTime : 0;
    if (state) {
        // States count in milliseconds on the client's clock. With 12500 left of 20000, the values
        // become 12.5 and 20, the image is filled to 0.625 and the text reads 12.
        left = float(state->EndTime - Clocks::Client().Now()) / 1000;
        duration = float(state->TotalTime) / 1000;
        stateText->SetText(state->Level >= 1 ? std::to_string(state->Level) : "");
    }
    stateText->SetActive(state && slot->Data().showLevel);
    constexpr float permanentSeconds = 1000;
    // A duration of 1000 seconds or more counts as permanent and shows no countdown.
    cdImage->SetActive(left > 0 && duration < permanentSeconds);
    // Also keeps the division below from a duration of zero.
    if (left <= 0 || duration <= 0) return;
    cdImage->SetFillAmount(left / duration);
    cdText->SetText(std::to_string(int(left)));
}
