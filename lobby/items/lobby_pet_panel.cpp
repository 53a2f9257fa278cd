/*
 * Fills the pet list and the details of the selected pet, and handles buying, upgrading and
 * renaming it; a second, smaller panel presents a newly received pet. Data comes in steps: OnShow
 * asks for the shop's pets, OnShopPage then asks for the player's, and ShowPets fills the list.
 * Selecting a row stores its id in curSelectPetId_, from which the details and the buttons look up
 * the table row, the owned pet and the shop entry afresh. Later events redraw the list and the
 * details together.
 */
#include "lobby/items/lobby_pet_panel.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/jumps.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/items/events.h"
#include "lobby/items/prop_manager.h"
#include "lobby/shop/buy_parameters.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_tables.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/named_goods.h"
#include "protocol/messages/pets.h"
#include "protocol/messages/store.h"

using namespace GameUI;
namespace ELobbyMsgProto = GameMsg::ELobbyMsgProto;

namespace {
// Shows the pet's stars, centered.
void ShowStars(UIImage& stars, const PetItemData& pet) {
    constexpr float maxStars = 5;
    // The pivot is put at the middle of the filled part, so that part stays centered however many
    // stars there are: 3 stars give a fill of 0.6 and a pivot of 0.3.
    const float part = float(pet.star) / maxStars;
    stars.SetFillAmount(part);
    stars.rectTransform().SetPivot({part / 2, stars.rectTransform().Pivot().y});
}

int SpeedOf(const PetItemData& pet, int level) {
    // Levels count from 1 but the table from 0, so level 1 reads entry 0. A level outside the
    // table takes the nearest entry: with 10 levels, 12 reads entry 9. An empty table must leave
    // first, as clamp would get an upper bound below its lower one.
    if (pet.levelsData.empty()) return 0;
    return pet.levelsData[std::clamp(level, 1, int(pet.levelsData.size())) - 1].moveSpeed;
}

int TopSpeed(const PetItemData& pet) { return SpeedOf(pet, int(pet.levelsData.size())); }

void ShowSpeed(const PetItemData& pet, int level, UIText& text, UIImage& fill) {
    const int speed = SpeedOf(pet, level);
    text.SetText(std::to_string(speed));
    // The bar is relative to the pet's own top speed: 30 of 120 fills a quarter. The max keeps a
    // top speed of 0 from dividing by zero.
    fill.SetFillAmount(float(speed) / float(std::max(1, TopSpeed(pet))));
}

bool IsMaxLevel(const PetItemData& pet, int level) { return level >= int(pet.levelsData.size()); }

int StonesFor(const PetItemData& pet, int level) {
    // An entry's needCount is the cost of leaving that level, so level 2 reads entry 1. The
    // highest level costs nothing, and neither does a pet without levels, which IsMaxLevel reports
    // as finished from level 0 up.
    return IsMaxLevel(pet, level) ? 0 : pet.levelsData[std::max(level, 1) - 1].needCount;
}

int OwnedStones() { return PropManager::Instance().GetPropCountByItemId(GoodsId::PetStone); }
}   // namespace

// ---- The list

void LobbyPetPanel::PetListItemBusiness::OnInit() {
    uplevel->SetActive(false);
    if (auto* const action = uplevel->GetTool<UAComponent>())
        action->OnStageAction.Add(bind<&PetListItemBusiness::OnUplevel>(this));
}

void LobbyPetPanel::PetListItemBusiness::OnUplevel(UAComponent&, UAComponent::EPlayStage stage) {
    // The flash is hidden as soon as the animation reports any stage but its beginning.
    if (stage != UAComponent::EPlayStage::Begin) uplevel->SetActive(false);
}

void LobbyPetPanel::PetListItemBusiness::OnRefresh() {
    const auto shown = Entry(PetManager::Instance().PetIds());
    if (!shown) return;
    const int id = *shown;
    const PetItemData* const row = PetItemDataMgr::Instance().Get(id);
    if (!row) return;
    cardImage->SetSpriteAsync(row->cardPath);
    const Ref<Pet> pet = PetManager::Instance().GetPetById(id);
    const PetGetState state = pet ? pet->petGetState() : PetGetState::NoGet;
    const ShopItem* const goods = ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Pet, id);
    if (!goods) return GameLogging::Error("Pet {0} isn't in the shop", id);

    nameText->SetText(pet ? pet->name : row->Name());
    levelText->SetText(pet ? LocalText("Chat.Level", pet->level) : "");
    ShowSpeed(*row, pet ? pet->level : 1, *speedText, *speedFillImage);
    maxLevelImage->SetActive(pet && IsMaxLevel(*row, pet->level));
    stateTipText->SetText(state == PetGetState::Tasting ? LocalText("Tip.Tasting")
                          : state == PetGetState::Gotten || goods->getWay == ShopGetWay::Ladder
                              ? ""
                              : LocalText("Tip.NoBuy"));
    selectedImage->SetActive(id == panel.curSelectPetId_);
    ShowStars(*qualityBoxImage, *row);
    UITools::SetGray(*cardImage, state == PetGetState::NoGet);
    // The panel's id is 0 except while OnPetUpgraded refreshes the list, so ordinary refreshes
    // stop here without flash or sound.
    if (id != panel.curPlayUplevelPetId_) return;
    uplevel->SetActive(true);
    if (auto* const action = uplevel->GetTool<UAComponent>()) action->Play();
    WwiseHelper::PostUISoundEvent("ui_pet_upgrade");
}

void LobbyPetPanel::PetListItemBusiness::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    if (selected) panel.Choose(Index());
}

const ShopItem* LobbyPetPanel::Goods() const {
    return ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Pet, curSelectPetId_);
}

void LobbyPetPanel::OnInit(UIPanel&) { RefreshSelectedPanelView(); }

void LobbyPetPanel::OnShow() {
    Listen<&LobbyPetPanel::OnPetAdded>(LobbyEvent::SHOP_PET_Add);
    Listen<&LobbyPetPanel::OnPetUpgraded>(LobbyEvent::SHOP_PET_UPGRADE);
    Listen<&LobbyPetPanel::Refresh>(LobbyEvent::SHOP_PET_UPDATE, LobbyEvent::SHOP_PET_REFRESH_STONE,
                                    LobbyEvent::LOBBY_PUSH_ITEM_ADD, LobbyEvent::LOBBY_PUSH_ITEM_DEL);
    Listen<&LobbyPetPanel::OnShopPage>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    // The shop is asked first because both the rows and the details need each pet's shop entry;
    // OnShopPage goes on to the pet list once the answer is there.
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Pet);
}

void LobbyPetPanel::OnShopPage(GoodsType store) {
    if (store == GoodsType::Pet)
        PetManager::Instance().QueryPetListData([self = Weak(this)] {
            // The panel may be gone by the time the pet list arrives, hence the weak reference.
            if (self) self->ShowPets();
        });
    // The exchange ends the wait, so a later page of the same store doesn't open the dialog again.
    if (store == GoodsType::OtherProp && std::exchange(waitsForStore_, false)) OfferStones();
}

void LobbyPetPanel::ShowPets() {
    contentList->Show(PetManager::Instance().PetIds());
    contentList->SelectAtIndex(0);
    Refresh();
}

void LobbyPetPanel::Choose(int index) {
    const std::vector<int>& ids = PetManager::Instance().PetIds();
    if (index < 0 || index >= int(ids.size())) return;
    curSelectPetId_ = ids[index];
    RefreshSelectedPanelView();
}

void LobbyPetPanel::Refresh() {
    contentList->RefreshAll();
    RefreshSelectedPanelView();
}

void LobbyPetPanel::OnPetAdded(const Pet& pet) {
    const std::vector<int>& ids = PetManager::Instance().PetIds();
    const auto place = std::ranges::find(ids, pet.petId);
    contentList->Show(ids);
    contentList->SelectAtIndex(place == ids.end() ? 0 : int(place - ids.begin()));
    RefreshSelectedPanelView();
}

void LobbyPetPanel::OnPetUpgraded() {
    // The id is set for this one refresh only, so the flash plays once. This relies on RefreshAll
    // redrawing the rows before it returns.
    curPlayUplevelPetId_ = curSelectPetId_;
    Refresh();
    curPlayUplevelPetId_ = 0;
}

// ---- One pet

void LobbyPetPanel::Upgrade::Show(const PetItemData& pet, int level) {
    layer->SetActive(!IsMaxLevel(pet, level));
    if (IsMaxLevel(pet, level)) return;
    nowText->SetText(std::to_string(SpeedOf(pet, level)));
    nextText->SetText(std::to_string(SpeedOf(pet, level + 1)));
    const int ownedStones = OwnedStones(), neededStones = StonesFor(pet, level);
    // Exactly enough stones counts as enough: 10 of 10 takes the second color, 9 of 10 the first.
    stonesText->SetText(LocalText("Color.Type1", ownedStones < neededStones ? "FF7361FF" : "6BD680FF",
                                  LocalText(material, ownedStones, neededStones)));
}

void LobbyPetPanel::Offer::Show(const PetItemData& pet, const ShopItem& goods) {
    const ShopGetWayItemData* const way = ShopGetWayItemDataMgr::Instance().Get(goods.getWay);
    // An entry in the way table means that the pet isn't priced here, so exactly one of the two
    // layers is shown.
    priceLayer->SetActive(!way);
    wayLayer->SetActive(way);
    wayButton->SetActive(way && way->uiSkip != 0);
    speedText->SetText(way ? "" : LocalText("Pet.InitSpeed", SpeedOf(pet, 1), TopSpeed(pet)));
    if (way) return wayText->SetText(way->GetWayDes());
    std::size_t shownCount = 0;
    for (const ShopCurrency* const currency : CurrenciesOf(goods)) {
        if (shownCount == frames.size()) break;
        images[shownCount]->SetSprite(currency->picture);
        prices[shownCount++]->SetText(std::to_string(goods.*currency->price));
    }
    // Clears what a pet with more prices may have left: with one currency the second frame goes,
    // and so does orText.
    for (std::size_t i = 0; i < frames.size(); ++i) frames[i]->SetActive(i < shownCount);
    orText->SetActive(shownCount > 1);
}

void LobbyPetPanel::RefreshSelectedPanelView() {
    // All four go off first and only those that fit the pet's state come back, so an early return
    // leaves none from the pet shown before.
    for (const auto* const view : {&upgradeView, &tasteView, &offer_.priceLayer, &offer_.wayLayer})
        (*view)->SetActive(false);
    const PetItemData* const row = SelectedPetData();
    if (!row) return;
    const Ref<Pet> pet = OwnedPet();
    const PetGetState state = pet ? pet->petGetState() : PetGetState::NoGet;
    descNameText->SetText(state == PetGetState::Gotten ? pet->name : row->Name());
    descText->SetText(row->Description());
    featureText->SetText(row->FeatureDes());
    offer_.speedText->SetText("");
    if (state == PetGetState::Gotten) {
        titleText->SetText(LocalText("Pet.UpgradeEffect"));
        resultText0->SetText(LocalText("Pet.UpgradeSpeed", ""));
        upgradeView->SetActive(true);
        return upgrade_.Show(*row, pet->level);
    }
    const ShopItem* const goods = Goods();
    // On trial the pet gets both its next level and its offer. At the highest level there is
    // nothing to upgrade, so it falls through to the plain offer. The pet can't be null here, as
    // the state is Tasting only if there is one.
    if (state == PetGetState::Tasting && !IsMaxLevel(*row, pet->level)) {
        tasteView->SetActive(true);
        tasteUpgrade_.Show(*row, pet->level);
        if (goods) tasteOffer_.Show(*row, *goods);
    } else if (goods) {
        offer_.Show(*row, *goods);
    } else {
        GameLogging::Error("Pet {0} isn't in the shop", row ? row->id : 0);
    }
}

void LobbyPetPanel::OnUpdate() {
    const auto isOnTrial = [](const Ref<Pet>& pet) {
        return pet && pet->petGetState() == PetGetState::Tasting;
    };
    PetManager& pets = PetManager::Instance();
    const auto onTrial =
        std::ranges::count_if(pets.PetIds(), isOnTrial, [&](int id) { return pets.GetPetById(id); });
    // Comparing counts keeps the list from being redrawn at each update. The count starts at 0, so
    // a trial that is already running causes one refresh when it is first seen.
    if (std::exchange(trialPetCount_, onTrial) != onTrial) Refresh();   // a trial has begun or ended
    const Ref<Pet> pet = OwnedPet();
    remainTimeText->SetText(isOnTrial(pet) ? LocalText("Lobby.PetExperienceTime",
                                                       LobbyTimerFormat::GetCutDownTime(pet->expireTime))
                                           : "");
}

// ---- What the player does

void LobbyPetPanel::OnBuy() {
    const PetItemData* const row = SelectedPetData();
    const ShopItem* const goods = Goods();
    if (!row || !goods) return GameLogging::Error("Can't buy a pet: none selected");
    MessageBox::BuyPet(LobbyBuyHelper::CreateBuyPetCommon(*goods, *row, {}));
}

void LobbyPetPanel::OnUpgrade() {
    const PetItemData* const row = SelectedPetData();
    const Ref<Pet> pet = OwnedPet();
    if (!row || !pet) return GameLogging::Error("Can't upgrade a pet: none selected");
    if (OwnedStones() < StonesFor(*row, pet->level)) return BuyStones();
    AskLobbyInTurn<&GameMsg::PetUpgradeRequest::PetId>(pet->petId);
}

void LobbyPetPanel::OnRename() {
    if (!SelectedPetData()) return GameLogging::Error("Can't rename a pet: none selected");
    LobbyPanelManager::ChangePetName(curSelectPetId_, descNameText->text());
}

void LobbyPetPanel::OnLook() {
    const ShopItem* const goods = Goods();
    if (!goods) return GameLogging::Error("Can't show a pet's source: it isn't in the shop");
    const ShopGetWayItemData* const way = ShopGetWayItemDataMgr::Instance().Get(goods->getWay);
    if (way && way->uiSkip >= lowestJump) UIHelper::UISkip(way->uiSkip);
}

void LobbyPetPanel::BuyStones() {
    if (OfferStones()) return;
    // Set before the query so that an answer arriving during the call still finds it. The result
    // then replaces it, so a query that returns false leaves no wait behind.
    waitsForStore_ = true;
    waitsForStore_ = ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::OtherProp);
}

bool LobbyPetPanel::OfferStones() {
    const ShopItem* const stone =
        ShopItemManager::Instance().GetTypeShopItemById(GoodsType::OtherProp, GoodsId::PetStone);
    const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(GoodsId::PetStone);
    if (!stone || !item) return false;
    BuyItemParameter parameter;
    parameter.Init(*item, stone, BuyType::Coin | BuyType::Diamond, PreferentialType::Prop);
    // The dialog calls this later, so it holds its own copy of the shop entry and doesn't depend
    // on the pointer staying valid. The inner action copies the count and currency for the same
    // reason.
    parameter.BuyAction = [goods = *stone](int buyType, int count) {
        const int id = goods.id;
        const BuyServerType currency = ToServer(buyType);
        ShopBusiness::Buy(ELobbyMsgProto::StoreBuyPreferentialStoreItem,
                          {.id = id,
                           .num = count,
                           .buyType = currency,
                           .storeType = GoodsType::Pet,
                           .action = [goods, count, currency] {
                               LobbyPanelManager::ShowGetItemHint(
                                   {{GetItemDataGoodsType::Prop, goods.id, count}});
                               AnySDK::Instance().OnShopItemBuy(goods, count, currency);
                           }});
    };
    MessageBox::MessageBuyBox(parameter);
    return true;
}

void MessageRewardPetPanel::OnShow() {
    WwiseHelper::PostUISoundEvent("ui_xinshi_get");
    const auto pet = GetIntentValue(receivedPet);
    // Whoever opens the panel passes the pet in; without one the lookup is skipped and the error
    // below logs id 0.
    const PetItemData* const row = pet ? PetItemDataMgr::Instance().Get(pet->petId) : nullptr;
    if (!row) return GameLogging::Error("Pet {0} is missing from the pet table", pet ? pet->petId : 0);
    cardImage->SetSpriteAsync(row->cardPath);
    ShowStars(*frameImage, *row);
    ShowSpeed(*row, pet->level, *speedText, *fillSpeed);
    featureText->SetText(row->FeatureDes());
    nameText->SetText(pet->name);
    countText->SetText(LocalText("WindowGetPet.Count", GetIntentValue(ownedPetCount)));
}
