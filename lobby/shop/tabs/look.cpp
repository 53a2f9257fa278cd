/*
 * Joins goods of the shop with the hero and skin tables and with the lobby's data about the
 * player, and answers from them what is owned, which tag to show and which dialog to open.
 * Look::Of is the way in: it checks the tables and the lobby's records first, so the other methods
 * can use the hero without a check. Ownership is looked up again at each call and not stored, so a
 * Look stays right after a purchase. Filters and the choice of skin are passed on through the
 * shared ShopItemManager. GoodsMarks needs only the goods themselves.
 */
#include "lobby/shop/tabs/look.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "engine/text/localization.h"
#include "lobby/heroes/hero_info_panel_parameter.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/price_views.h"
#include "platform/sdk/client_op_record_util.h"

using namespace GameUI;

static SummonerUserHeroManager& OwnedHeroes() { return SummonerUserHeroManager::Instance(); }

std::optional<Look> Look::Of(const ShopItem& item, int faultCode, bool toldSkins) {
    // The goods are copied, so a Look doesn't depend on the caller's item; hero and skin stay
    // pointers to table data.
    Look look{.item = item};
    // Ends a failed lookup in one place: logs it, as fatal if there is an error code, and gives
    // the empty result that Of returns.
    const auto missing = [&](const char* fault, int id) {
        if (faultCode)
            GameLogging::Fatal(faultCode, fault, id);
        else
            GameLogging::Error(fault, id);
        return std::nullopt;
    };
    const bool isSkin = item.goodsType == GoodsType::Skin || item.goodsType == GoodsType::NewSkin;
    if (isSkin && !(look.skin = SkinItemDataMgr::Instance().GetSkinItemData(item.id)))
        return missing("Skin {0}, sold in the shop, is missing from the skin table", item.id);
    // The id of the goods means a skin or a hero, depending on their type. For a skin, the hero
    // comes from the skin's table entry, which was checked just above.
    const int heroId = isSkin ? look.skin->heroID : item.id;
    look.hero = HeroItemDataMgr::Instance().GetHeroItemData(heroId);
    if (!look.hero) return missing("Hero {0}, sold in the shop, is missing from the hero table", heroId);
    // A record here means only that the lobby has sent data about the hero, not that the player
    // owns it; HasHero() asks the record for that.
    const SummonerUserHero* const owned = OwnedHeroes().GetSummonerUserHeroByID(heroId);
    if (!owned) return missing("The lobby sent no data for hero {0}, sold in the shop", heroId);
    if (isSkin && toldSkins && !owned->GetHeroSkin(item.id))
        return missing("The lobby sent no data for skin {0}, sold in the shop", item.id);
    return look;
}

bool Look::HasHero() const {
    const auto* const owned = OwnedHeroes().GetSummonerUserHeroByID(hero->heroID);
    return owned && owned->IsOwnedForever();
}

// Null for a hero, and also for a skin without a record. Has() and OnTrial() take both as not
// owned.
static const SummonerHeroSkin* SkinOf(const Look& look) {
    const auto* const owned = OwnedHeroes().GetSummonerUserHeroByID(look.hero->heroID);
    return owned && look.skin ? owned->GetHeroSkin(look.skin->id) : nullptr;
}

bool Look::Has() const {
    if (!skin) return HasHero();
    const SummonerHeroSkin* const ownedSkin = SkinOf(*this);
    return ownedSkin && ownedSkin->IsOwnedForever();
}

// A trial is a skin that the player has now but with an end: ExpireTime 0 means no end, so it
// doesn't count. False for a hero, which has no skin record here.
bool Look::OnTrial() const {
    const SummonerHeroSkin* const ownedSkin = SkinOf(*this);
    return ownedSkin && ownedSkin->IsOwn && ownedSkin->ExpireTime != 0;
}

// Only for a skin, since skin is dereferenced. The hero's name comes first, and the skin's follows
// in colour.
std::string Look::SkinAndHero() const {
    return Format("{0}  <color=#ffdb5c>{1}</color>", hero->Name(), skin->Name());
}

void Look::ShowTag(UIImage& tag, const Vector2& picture, SkinItemTagPosRatiodataMgr::Environment screen,
                   bool free) const {
    const SkinItemData* shown = skin;
    if (!shown) {
        // Goods that are a hero have no skin of their own, so the tag is that of the default skin
        // in the lobby's record, or of id 0 if there is no record.
        const auto* const owned = OwnedHeroes().GetSummonerUserHeroByID(hero->heroID);
        const int skinId = owned ? owned->DefaultSkinId : 0;
        shown = SkinItemDataMgr::Instance().GetSkinItemData(skinId);
        if (!shown)
            GameLogging::Error("Hero {0} has no skin {1}; its mark isn't shown", hero->heroID, skinId);
    }
    // Hidden first, so that a tag left from an earlier picture doesn't stay unless the next call
    // shows it.
    tag.SetActive(false);
    SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(tag, shown, picture, screen, free);
}

void Look::BuyHero(const std::function<void()>& action) const {
    // A skin's own goods don't sell its hero, so the hero's goods are looked up in the shop. They
    // may not be there, which is why the check gets the pointer before it is dereferenced.
    const ShopItem* const shopItem =
        skin ? ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Hero, hero->heroID) : &item;
    if (LobbyBuyHelper::CheckHeroIsSell(shopItem))
        MessageBox::BuyHero(LobbyBuyHelper::CreateBuyHeroCommon(*shopItem, *hero, allowPatch, action));
}

void Look::BuySkin(const std::function<void()>& action) const {
    if (!LobbyBuyHelper::CheckSkinIsSell(&item)) return;
    // Set after the check and before the dialog opens, so a skin that isn't for sale leaves the
    // shared choice as it was.
    ShopItemManager::Instance().skinId = skin->id;
    ShopItemManager::Instance().autoPutOnSkin = true;
    MessageBox::BuyHero(LobbyBuyHelper::CreateBuySkinCommon(item, *skin, allowPatch, action));
}

// Skin id 0 stands for no skin and lets the player browse heroes; any other id lets them browse
// skins, starting at that one.
static void ShowInfo(int heroId, int skinId) {
    const ShopItemManager& shop = ShopItemManager::Instance();
    UIHelper::ShowPanel("LobbyHeroInfoPanel",
                        {browsedHeroes = skinId
                                             ? HeroInfoPanelParameter(shop.GetAllSkinItem(), heroId, skinId)
                                             : HeroInfoPanelParameter(shop.GetAllHeroItem(), heroId)});
}

void Look::OpenInfo() const {
    ShopItemManager& shop = ShopItemManager::Instance();
    auto& shownRole = skin ? shop.curSkinOccu : shop.curHeroOccu;
    // A filter that already fits the hero is kept. This has to come before ShowInfo, which takes
    // the goods to browse from the same manager.
    if (hero->occupationType != shownRole) shownRole = {};   // it was chosen on another page
    ClientOpRecordUtil::Instance().RecordBrowseOperation(unsigned(UserInfoManager::Instance().Level.Value()),
                                                         unsigned(item.goodsType), unsigned(hero->heroID));
    ShowInfo(hero->heroID, skin ? skin->id : 0);
}

// Any kind but Hero is treated as a skin, whose hero is found in the table; a skin that isn't
// there opens nothing. The filter is always cleared, as the hero's occupation isn't looked up.
void Look::Open(ShopItemType kind, int id) {
    ShopItemManager& shop = ShopItemManager::Instance();
    if (kind == ShopItemType::Hero) {
        shop.curHeroOccu = {};
        ShowInfo(id, 0);
    } else if (const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(id)) {
        shop.curSkinOccu = {};
        ShowInfo(skin->heroID, id);
    }
}

// Mark and text are switched together, and off as well as on, so a row that is used again keeps
// nothing from its earlier goods.
void GoodsMarks::ShowLimitTime(UIComponent& mark, UIText& text, const ShopItem& item, bool isWanted) {
    const bool limited = isWanted && item.IsGoodsHasTimeLimit();
    mark.SetActive(limited);
    text.SetActive(limited);
    if (limited) text.SetText(LocalText("Shop.GoodLimitDay", Format("\n{0}", item.GetDayInterval())));
}

void GoodsMarks::ShowDiscount(UIComponent& mark, UIText& text, const ShopItem& item, bool isWanted) {
    const bool reduced = isWanted && item.IsGoodDiscountTimeOK();
    mark.SetActive(reduced);
    text.SetActive(reduced);
    if (reduced) text.SetText(DiscountLabel("Shop.DiscountNum", item.discount));
}

// Each currency is one flag in the result: flags 1 and 2 together would give 3. Goods without a
// currency give None.
int GoodsMarks::BuyTypes(const ShopItem& item) {
    int types = BuyType::None;
    for (const ShopCurrency* const currency : CurrenciesOf(item)) types |= currency->type;
    return types;
}

// The currency's entry holds a pointer to the ShopItem member with its original price, which is
// read from the item here. Without a currency the result is 0 too.
int GoodsMarks::OriginalPrice(const ShopItem& item) {
    const auto currencies = CurrenciesOf(item);
    return currencies.size() == 1 ? item.*currencies[0]->originalPrice : 0;
}
