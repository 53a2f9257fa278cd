/*
 * Runs four shop tabs: a new hero and a new skin, both with a prize wheel, and two lists of goods
 * for fragments. Choosing a tab queries the shop, and the answer fills the tab only if it is for
 * the store which that tab waits for. A draw goes from SendNewStoreLottery to ShowRotaryAward,
 * then through one Spin and RotateEnd per prize to FinishDraw. Two fields guard this path:
 * isDrawing_ keeps the draw buttons off until Release, and targetPrize_ is the prize the wheel is
 * turning to, negative when there is none.
 */
#include "lobby/lottery/lobby_shop_panel_new_goods.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/events/args.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/red_point_config_mgr.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/hero_info_panel_parameter.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/heropages/events.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/items/prop_manager.h"
#include "lobby/login/events.h"
#include "lobby/lottery/events.h"
#include "lobby/select/events.h"
#include "lobby/shop/buy_parameters.h"
#include "lobby/shop/events.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "platform/sdk/client_op_record_util.h"
#include "protocol/messages/lotteries.h"

using namespace GameUI;
namespace Event = LobbyEvent;

static ShopItemManager& Shop() { return ShopItemManager::Instance(); }
static NewMallRotaryDataManager& Wheels() { return NewMallRotaryDataManager::Instance(); }

// Holds what differs between the new hero and the new skin, so that one Featured type and one set
// of handlers serve both.
struct LobbyShopPanelNewGoods::Kind {
    GoodsType store;
    ShopRewardType counter;   // counts the draws left
    const char *buy, *one, *five, *left, *onePrice, *fivePrice, *priceType;
};

constexpr int faultCode = FatalDefine::LobbyShopPanelNewGoodsNullException;
const LobbyShopPanelNewGoods::Kind LobbyShopPanelNewGoods::Hero{
    .store = GoodsType::NewHero,
    .counter = ShopRewardType::NewHero,
    .buy = "BuyHeroButton",
    .one = "GetHeroBtn",
    .five = "GetHero5Btn",
    .left = "HeroText",
    .onePrice = "GetHeroBtnText",
    .fivePrice = "GetHero5BtnNumber",
    .priceType = "PriceTypeHero",
};
const LobbyShopPanelNewGoods::Kind LobbyShopPanelNewGoods::Skin{
    .store = GoodsType::NewSkin,
    .counter = ShopRewardType::NewSkin,
    .buy = "BuySkinButton",
    .one = "GetSkinBtn",
    .five = "GetSkin5Btn",
    .left = "SkinText",
    .onePrice = "GetSkinBtnText",
    .fivePrice = "GetSkinBtn5Text",
    .priceType = "PriceTypeSkin",
};

// The controls belong to the panel and are found by the names in kind. Both sets share the panel's
// click handlers, which ask ShownFeatured whose button it was.
LobbyShopPanelNewGoods::Featured::Featured(This* panel, const Kind& kind)
    : kind(kind),
      buyButton(panel, kind.buy, click<&This::OnBuy>),
      oneButton(panel, kind.one, click<&This::OnOne>),
      fiveButton(panel, kind.five, click<&This::OnFive>),
      leftText(panel, kind.left),
      onePriceText(panel, kind.onePrice),
      fivePriceText(panel, kind.fivePrice),
      priceType(panel, kind.priceType) {}

void LobbyShopPanelNewGoods::Featured::SetActive(bool active) {
    for (UIComponent* const part :
         {static_cast<UIComponent*>(buyButton.get()), static_cast<UIComponent*>(oneButton.get()),
          static_cast<UIComponent*>(fiveButton.get()), static_cast<UIComponent*>(leftText.get()),
          priceType.get()})
        part->SetActive(active);
}

void LobbyShopPanelNewGoods::OnInit(UIPanel& panel) {
    view_->Init(panel);
    priceHeroPanel->SetActive(false);
    HideSkillDesc();
    // The wheel may be absent, so it is tested wherever it is used. This callback is what leads
    // from one prize to the next.
    if (LobbyNewGuy* const wheel = Wheel()) wheel->endRotateCallBack = bind<&This::RotateEnd>(this);
}

void LobbyShopPanelNewGoods::OnStart() {
    // These three subscriptions are held by whileStarted_, apart from those that OnShow makes.
    ListenTo<&This::OnQueryStoreData>(whileStarted_, this, Event::SHOP_QUERY_FINISHED_CALLBACK);
    ListenTo<&This::ShowRotaryOldView>(whileStarted_, this, Event::STOP_REWARD);
    ListenTo<&This::Release>(whileStarted_, this, Event::Lobby_AllMsg_Done);
}

void LobbyShopPanelNewGoods::OnShow() {
    Listen<&This::ShowRotaryAward>(Event::SELECT_ROTARY);
    Listen<&This::Release>(Event::LOBBY_MESSAGE_RECV_TIMEOUT);
    Listen<&This::OnRefreshChipNumber>(Event::SHOP_NEW_WALL_REFRESH);
    Listen<&This::OnOwnershipChanged>(Event::UPDATE_HERO_UPSERT_VIEW);
    Listen<&This::OnOwnershipChanged>(Event::UPDATE_SKIN_UPSERT_VIEW);
    Listen<&This::RefreshDraws>(Event::SHOP_REFRESH_REWARD_NUMBER);
    Listen<&This::OnSkill>(Event::ROOM_SHOW_DES);
    Listen<&This::HideSkillDesc>(Event::ROOM_HIDE_DES);
    OnRefreshChipNumber();
    // Runs the selected tab again as if it were clicked, which queries its goods anew.
    if (UIRadio* const tab = typeToggle->SelectedRadio()) OnToggleNewGoods(*tab);
    // The wheel doesn't turn for these: FinishDraw empties the list and shows the prizes straight
    // away.
    if (!Wheels().lsGetNewMallRewardData.empty()) FinishDraw();   // won while the player was elsewhere
}

void LobbyShopPanelNewGoods::OnHide() {
    // A turn under way is finished at once, so its prizes are shown. If the answer to a draw is
    // still to come, there is no turn to finish, and OnShow picks those prizes up later.
    CloseUIRotateEnd();
    isDrawing_ = false;
    view_->ShowSkin(0);
    view_->ResetVoice();
    WwiseHelper::PostUISoundEvent("stop_lobby_select_vo");
}

void LobbyShopPanelNewGoods::OnSkill(const ArenaSelectDescArgs& skill) {
    heroSkillView->Show(skill.HeroId, skill.SkillId);
}

// ---- Tabs

void LobbyShopPanelNewGoods::OnToggleNewGoods(UIRadio& radio) {
    using Point = RedPointConfigDefine;
    constexpr struct {
        std::string_view key;
        NewMallType type;
        Point point;
    } tabs[] = {{"NewHero", NewMallType::Hero, Point::NewShopHero},
                {"NewSkin", NewMallType::Skin, Point::NewShopSkin},
                {"HeroChip", NewMallType::HeroChip, Point::ShopHeroChip},
                {"SkinChip", NewMallType::SkinChip, Point::ShopSkinChip}};
    const auto* const tab = std::ranges::find(tabs, radio.Key, [](const auto& one) { return one.key; });
    // An unknown key leaves the present tab as it is.
    if (tab == std::end(tabs)) return;
    // Must come before tab_ changes, so that a running draw ends on the tab where it was made.
    CloseUIRotateEnd();
    tab_ = tab->type;
    newHeroSkinPanel->SetActive(ShownFeatured());
    heroListView->SetActive(tab_ == NewMallType::HeroChip);
    skinListView->SetActive(tab_ == NewMallType::SkinChip);
    RedPointConfigMgr::Instance().RestRedPointConfig(RedPointConfigType::LobbyShop, tab->point);
    if (ShownFeatured()) {
        hero_.SetActive(ShownFeatured() == &hero_);
        skin_.SetActive(ShownFeatured() == &skin_);
        // Puts the wheel at the last target angle, which both tabs share.
        if (LobbyNewGuy* const wheel = Wheel()) wheel->StopAt(angle_);
        RefreshDraws();
    } else {
        view_->ShowSkin(0);
        WwiseHelper::PostUISoundEvent("stop_lobby_select_vo");
    }
    // Comes last because the choice of stores depends on the new tab_.
    QueryGoods();
}

void LobbyShopPanelNewGoods::QueryGoods() const {
    // The new hero tab needs its own store only. The new skin tab asks for Hero and NewSkin, and
    // both fragment tabs ask for Hero and then Skin.
    if (tab_ != NewMallType::Hero) Shop().QueryShopStoreItemsData(GoodsType::Hero);
    Shop().QueryShopStoreItemsData(tab_ == NewMallType::Hero   ? GoodsType::NewHero
                                   : tab_ == NewMallType::Skin ? GoodsType::NewSkin
                                                               : GoodsType::Skin);
}

void LobbyShopPanelNewGoods::OnQueryStoreData(GoodsType store) {
    Featured* const shown = ShownFeatured();
    // An answer for a tab the player has left changes nothing: NewHero arriving while the skin tab
    // is open is ignored.
    if (shown && store == shown->kind.store) ShowGoods(*shown);
    // The fragment lists wait for the Skin answer, which is requested after the Hero one.
    if (!shown && store == GoodsType::Skin) ShowChips();
}

// ---- The new hero and the new skin

void LobbyShopPanelNewGoods::ShowGoods(Featured& featured) {
    const std::vector<ShopItem>& goods = Shop().GetAllShopItemByType(featured.kind.store);
    if (goods.empty())
        return GameLogging::Error("The shop has no new goods of type {0}", int(featured.kind.store));
    // Only the first item of the store is featured.
    const ShopItem& item = goods.front();
    featured.look = Look::Of(item, faultCode);
    // With no look, the buy and draw handlers return early, so nothing can be bought from this
    // tab.
    if (!featured.look) return;
    featured.look->allowPatch = true;
    const Look& look = *featured.look;
    const int heroId = look.hero->heroID,
              defaultSkinId = HeroIDDataMgr::Instance().GetHeroDefaultSkinId(heroId);
    view_->ShowHero(heroId, defaultSkinId);
    // A new hero appears in the default skin, a new skin on the hero it belongs to.
    view_->ShowSkin(look.skin ? look.skin->id : defaultSkinId);
    constexpr int appearActionId = 1134;
    if (auto* const action = heroPicture->Owner().Get<UAComponent>()) action->Play(appearActionId, 1);

    buyCoinText->SetText(std::to_string(item.nowMoney));
    diamondText->SetText(std::to_string(item.nowEmoney));
    chipText->SetText(std::to_string(item.nowChip));
    // A price of 0 means that the goods aren't sold for that currency. The word between the prices
    // depends on the coin price, as it has nothing to separate without it.
    price1->SetActive(item.nowMoney != 0);
    orText->SetActive(item.nowMoney != 0);
    price3->SetActive(item.nowChip != 0);
    RefreshSign();

    Wheels().SelectNewMallType = item.id;
    Wheels().QueryLotteryList(item.id);
    // Draws whatever wheel is already known, or empty places. The same method runs again on
    // STOP_REWARD.
    ShowRotaryOldView();
}

void LobbyShopPanelNewGoods::RefreshSign() {
    const Featured* const shown = ShownFeatured();
    if (!shown || !shown->look) return;
    const Look& look = *shown->look;
    const SummonerUserHero* const hero =
        SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(look.hero->heroID);
    // A hero without an entry counts as not owned, just like one whose IsOwn is false.
    const bool needsHeroFirst =
        look.skin && !(hero && hero->IsOwn);   // the skin can't be worn without the hero
    priceHeroPanel->SetActive(needsHeroFirst);
    // There are three outcomes: a skin without its hero shows the hero panel, goods already owned
    // show neither panel, and the rest show the prices.
    priceFramePanel->SetActive(!needsHeroFirst && !look.Has());
}

void LobbyShopPanelNewGoods::OnBuy() {
    const Featured* const shown = ShownFeatured();
    if (!shown || !shown->look) return;
    if (shown->look->skin) return shown->look->BuySkin();
    shown->look->BuyHero();
}

void LobbyShopPanelNewGoods::OnBuyHero() {
    if (const Featured* const shown = ShownFeatured(); shown && shown->look) shown->look->BuyHero();
}

void LobbyShopPanelNewGoods::OnOwnershipChanged() {
    // Hero and skin changes both come here. A featured tab only needs its panels switched, while a
    // fragment list is rebuilt because the state of its rows depends on ownership.
    if (ShownFeatured())
        RefreshSign();
    else
        ShowChips();
    OnRefreshChipNumber();
}

// ---- The wheel

int LobbyShopPanelNewGoods::DrawsLeft(const Featured& featured) const {
    const auto& left = Shop().DicShopRewardNumber;
    const auto found = left.find(featured.kind.counter);
    // A counter that hasn't arrived counts as 0, which keeps both draw buttons gray.
    return found == left.end() ? 0 : found->second;
}

void LobbyShopPanelNewGoods::ShowRotaryOldView() {
    const auto* const wheel = Wheels().GetLsNewMallRotary();
    for (std::size_t i = 0; i < std::size(prizes_); ++i) {
        // Places beyond the end of the wheel's list, or all of them without a wheel, lose their
        // icon and name.
        const NewMallRotaryData* const prize =
            wheel && i < wheel->prizes.size() ? &wheel->prizes[i] : nullptr;
        const PropItemData* const item = prize ? PropItemDataMgr::Instance().Get(prize->winItem) : nullptr;
        prizes_[i].icon->SetActive(item != nullptr);
        prizes_[i].nameText->SetActive(item != nullptr);
        if (!item) continue;
        prizes_[i].icon->SetSpriteAsync(item->iconPath);
        // The number is added only above 1: three of an item read "Name*3", one reads "Name".
        prizes_[i].nameText->SetText(prize->num > 1 ? Format("{0}*{1}", item->Name(), prize->num)
                                                    : item->Name());
    }
    // Hero and skin get the same prices, as they share the wheel and only one set of controls is
    // visible.
    for (const Featured* const featured : {&hero_, &skin_}) {
        featured->onePriceText->SetText(wheel ? std::to_string(wheel->emoney) : "");
        featured->fivePriceText->SetText(wheel ? std::to_string(wheel->multiTimeEmoney) : "");
    }
    RefreshDraws();
}

void LobbyShopPanelNewGoods::RefreshDraws() {
    const bool ready = !isDrawing_ && Wheels().GetLsNewMallRotary();
    constexpr int drawCount = 5;
    for (const Featured* const featured : {&hero_, &skin_}) {
        const int left = DrawsLeft(*featured);
        featured->leftText->SetText(LocalText("ShopRewardNumberHint", left));
        // Gray has two causes. While a draw runs or no wheel is known, ready is false; with too
        // few draws left it is true, so a press still leads to the hint. With 3 left, the single
        // draw is normal and the five is gray.
        UITools::SetRootGray(*featured->oneButton, !ready || left < 1, ready);   // if gray, it says why
        UITools::SetRootGray(*featured->fiveButton, !ready || left < drawCount, ready);
    }
}

void LobbyShopPanelNewGoods::SendNewStoreLottery(LotteryNumber number) {
    const Featured* const shown = ShownFeatured();
    const auto* const wheel = Wheels().GetLsNewMallRotary();
    if (!shown || !shown->look || !wheel) return;
    const bool one = number == LotteryNumber::ONE;
    UserInfoManager& player = UserInfoManager::Instance();
    // Diamonds are checked before the draws left, so a player short of both is sent to the
    // recharge window.
    if (player.EMoney.Value() < (one ? wheel->emoney : wheel->multiTimeEmoney))
        return Raise(Event::SHOW_RechargePanel_WindowConfirm);
    if (DrawsLeft(*shown) < (one ? 1 : 5)) return Window::Hint("LobbyNewGoodNoodNoNumerHint", 2);
    // Takes the result of the request, so if AskLobby returns false the buttons stay usable.
    isDrawing_ = AskLobby<&GameMsg::StoreNewLotteryRequest::TypeId, &GameMsg::StoreNewLotteryRequest::Type>(
        shown->look->item.id, int(number));
    RefreshDraws();
    if (!one) return;
    const bool isHero = shown == &hero_;
    ClientOpRecordUtil::Instance().RecordBrowseOperation(unsigned(player.Level.Value()), isHero ? 8 : 9,
                                                         isHero ? 4 : 3);
}

void LobbyShopPanelNewGoods::ShowRotaryAward() {
    if (Wheels().lsGetNewMallRewardData.empty()) return Release();   // the draw was refused
    // Set before Spin, which uses it as an index. From here on, Release does nothing until
    // FinishDraw makes it negative again.
    targetPrize_ = 0;
    Spin();
}

// The angle to a prize, after several full turns.
float LobbyShopPanelNewGoods::AngleOf(const NewRewardRotaryData& reward) const {
    // Indexed by the prize's sequence, 1 to 4. Whole turns plus a quarter position: 2880 is 8
    // turns, 2790 is 7 and 270 degrees, 2250 is 6 and 90, 2700 is 7 and 180. Entry 0 serves as the
    // fallback.
    constexpr float anglesByPlace[] = {0, 2880, 2790, 2250, 2700};
    const auto* const wheel = Wheels().GetLsNewMallRotary();
    if (!wheel) return 0;
    const NewMallRotaryData* found = nullptr;   // the same item may be there twice, in different numbers
    for (const NewMallRotaryData& prize : wheel->prizes)
        if (prize.winItem == reward.winItem && (!found || prize.num == reward.winNumber)) found = &prize;
    const int place = found ? found->sequence : 0;
    return place > 0 && place < int(std::size(anglesByPlace)) ? anglesByPlace[place] : 0;
}

void LobbyShopPanelNewGoods::Spin() {
    // The sign reverses the direction, so place 2 becomes -2790. The angle is kept for StopAt,
    // which needs it when a turn is cut short or a tab is opened.
    angle_ = -AngleOf(Wheels().lsGetNewMallRewardData.at(targetPrize_));
    WwiseHelper::PostUISoundEvent("ui_new_store_start");
    if (LobbyNewGuy* const wheel = Wheel()) wheel->SetAngle(angle_);
}

void LobbyShopPanelNewGoods::RotateEnd() {
    // Ignores the end of a turn that belongs to no draw.
    if (targetPrize_ < 0) return;
    // Moves on before comparing: with three prizes the index goes 0, 1, 2, and the third end finds
    // 3 < 3 false and finishes the draw.
    if (std::size_t(++targetPrize_) < Wheels().lsGetNewMallRewardData.size()) return Spin();
    FinishDraw();
}

void LobbyShopPanelNewGoods::CloseUIRotateEnd() {
    if (targetPrize_ < 0) return;
    if (LobbyNewGuy* const wheel = Wheel()) wheel->StopAt(angle_);
    // Prizes the wheel hasn't turned to yet are included, since FinishDraw shows the whole list.
    FinishDraw();
}

void LobbyShopPanelNewGoods::FinishDraw() {
    // Has to come first, because Release at the end returns early while a prize is still targeted.
    targetPrize_ = -1;
    std::vector<GetItemData> prizes;
    // Taking the list out of the manager leaves it empty, so the next OnShow doesn't present the
    // same prizes again. Rewards whose item isn't in the table are left out of the window.
    for (const auto& reward : std::exchange(Wheels().lsGetNewMallRewardData, {}))
        if (PropItemDataMgr::Instance().Get(reward.winItem))
            prizes.push_back({GetItemDataGoodsType::Prop, reward.winItem, reward.winNumber, {}, {}});
    Raise(Event::SHOP_NEW_WALL_REFRESH);
    Window::GetItemHint({.title = LocalText("WindowGetItem.Title.SussesGet"), .itemData = std::move(prizes)});
    WwiseHelper::PostUISoundEvent("ui_new_store_end");
    Release();
}

void LobbyShopPanelNewGoods::Release() {
    // The events that call this can arrive while the wheel is still turning. The buttons must then
    // stay off, and FinishDraw calls it again when the last prize is done.
    if (targetPrize_ >= 0) return;
    isDrawing_ = false;
    RefreshDraws();
}

// ---- Goods for fragments

void LobbyShopPanelNewGoods::OnRefreshChipNumber() {
    UserInfoManager& player = UserInfoManager::Instance();
    // The fragment counts are taken from the player's items and written to the shared player
    // values.
    player.HeroPiece.SetValue(
        PropManager::Instance().GetPropCountByItemId(GetItemDataSpecialPropID::HeroFrag));
    player.SkinPiece.SetValue(
        PropManager::Instance().GetPropCountByItemId(GetItemDataSpecialPropID::SkinFrag));
}

void LobbyShopPanelNewGoods::ShowChips() {
    if (ShownFeatured()) return;
    const bool showsHeroes = tab_ == NewMallType::HeroChip;
    // Both lists use looks_, as only one of them is visible. It is filled completely before Show,
    // because rows find their entry by position in it, and items without a look are skipped, so
    // positions can differ from the shop's list.
    looks_.clear();
    for (const ShopItem& item : showsHeroes ? Shop().GetHeroChipData() : Shop().GetSkinChipData())
        if (auto look = Look::Of(item, faultCode)) {
            look->allowPatch = true;
            looks_.push_back(std::move(*look));
        }
    UIList& list = showsHeroes ? *heroChipList : *skinChipList;
    list.Show(looks_);
}

void LobbyShopPanelNewGoods::LobbyHeroChipUIlistBusiness::OnRefresh() {
    const auto look = Entry(panel.looks_);
    if (!look) return;
    const bool owned = look->Has(), hasHero = look->HasHero();
    itemImage->SetTextureAsync(look->skin ? look->skin->skinCardPath : look->hero->heroCardPath);
    nameText->SetText(look->skin ? look->SkinAndHero() : look->hero->Name());
    priceText->SetText(std::to_string(look->item.nowChip));
    chipTypeImage->SetSpriteAsync(
        Format("Assets/RawResources/DynamicUI/ItemIcon/Prop/{0}.png",
               int(look->skin ? GetItemDataSpecialPropID::SkinFrag : GetItemDataSpecialPropID::HeroFrag)));
    // An owned row shows only that it is owned. One not owned shows its price and either the hint
    // to get the hero first, for a skin without its hero, or the buy title.
    buyButton->SetInteractable(!owned);
    priceComponent->SetActive(!owned);
    ownText->SetActive(owned);
    ownText->SetText(LocalText("Shop.GetWay0"));
    wayText->SetActive(look->skin && !owned && !hasHero);
    wayText->SetText(LocalText("Shop.TipBuyThisHero"));
    buyTitleText->SetActive(!owned && (!look->skin || hasHero));
    look->ShowTag(*tagImage, Item()->UiRect().Size(), SkinItemTagPosRatiodataMgr::LobbyShopPanelSkin,
                  !owned && look->item.getWay == 0);
}

void LobbyShopPanelNewGoods::LobbyHeroChipUIlistBusiness::OnClickBuyButton() {
    const auto look = Entry(panel.looks_);
    if (!look) return;
    const int hero = look->hero->heroID;
    panel.Core()->UI().Show(
        "LobbyHeroInfoPanel",
        {browsedHeroes = look->skin ? HeroInfoPanelParameter(Shop().GetChipSkinItem(), hero, look->skin->id)
                                    : HeroInfoPanelParameter(Shop().GetChipHeroItem(), hero)});
}

void LobbyShopPanelNewGoods::LobbyHeroChipUIlistBusiness::SendBuyHeroSkinData() {
    const auto shown = Entry(panel.looks_);
    if (!shown) return;
    // The purchase works on its own copy, since a change of ownership makes ShowChips clear and
    // refill looks_.
    const Look look = *shown;
    // For a skin whose hero the player lacks, the same button buys the hero instead.
    if (look.skin && look.HasHero()) {
        look.BuySkin();
        Shop().autoPutOnSkin = false;
    } else {
        look.BuyHero();
    }
}
