/*
 * Fills the contents part of a pack offer, on top of what the base buy dialog shows. OnShow picks
 * one of two lists by the kind of pack and gives it as many rows as PropManager has ids. Each row
 * then reads its own entry from the same PropManager lists when it refreshes, so these must stay
 * in place while the dialog is open.
 */
#include "lobby/shop/dialogs/message_shop_new_hand_panel.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/goods_look.h"
#include "lobby/items/prop_manager.h"
#include "native/battle/skin_ids.h"

using namespace GameUI;

void MessageShopNewHandPanel::OnShow() {
    MessageBuyItemPanel::OnShow();
    // Without a kind of pack only the base dialog's part is updated.
    if (!parameter || parameter->newHandType == PropNewHandType::None) return;
    constexpr int itemsPerLine = 4;
    const bool showsHeroes = parameter->newHandType == PropNewHandType::Hero;
    const int count = int(PropManager::Instance().lsPropNewHandID.size());
    gridList->SetActive(showsHeroes);
    itemList->SetActive(!showsHeroes);
    if (auto* const cards = dynamic_cast<UIGridLayout*>(gridList->layout()))
        cards->SetChildAlignment(count < itemsPerLine ? TextAnchor::UpperCenter : TextAnchor::UpperLeft);
    (showsHeroes ? gridList : itemList)->SetCount(count);
}

void MessageShopNewHandPanel::NewHandUIListItemBusiness::OnRefresh() {
    const auto shown = Entry(PropManager::Instance().lsPropNewHandID);
    if (!shown) return;
    const int id = *shown;
    // Heroes and skins share one list of ids, told apart by range: ids from firstSkinId on are
    // skins.
    const bool isHero = id < firstSkinId;
    const auto look = LookOf(isHero ? ShopItemType::Hero : ShopItemType::Skin, id);
    if (!look) return;
    cardImage->SetTextureAsync(look->card);
    nameText->SetText(look->name);
    int skinId = id;
    if (isHero) {
        const auto* const owned = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(id);
        // A hero has no tag position of its own, so that of a skin is used: the default skin of
        // the player's own hero, or the table's default if the hero isn't owned.
        skinId = owned ? owned->DefaultSkinId : HeroIDDataMgr::Instance().GetHeroDefaultSkinId(id);
    }
    const SkinItemData* const skin = SkinItemDataMgr::Instance().Need(skinId);
    if (!skin) return;
    SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(
        *tagImage, skin, tagParent->UiRect().Size(), SkinItemTagPosRatiodataMgr::MessageShopNewHandPanel);
}

void MessageShopNewHandPanel::NewHandUIListPropItemBusiness::OnRefresh() {
    const PropManager& pack = PropManager::Instance();
    // The two lists run in parallel. A missing number only leaves the number blank, as does a
    // count of 1, while a missing id leaves the row untouched.
    const auto id = Entry(pack.lsPropNewHandID), count = Entry(pack.lsPropNewHandNumber);
    if (!id) return;
    numberText->SetText(count && *count >= 2 ? std::to_string(*count) : "");
    const bool isRune = panel.parameter->newHandType == PropNewHandType::Rune;
    const auto look = LookOf(isRune ? ShopItemType::Rune : ShopItemType::Prop, *id);
    if (!look) return;
    cardImage->SetSprite(look->icon);
    levelText->SetText(look->Level());
    nameText->SetText(isRune ? look->name : "");
    // Runes use both texts, for name and description; other items have just their name, which goes
    // into the caption.
    captionText->SetText(isRune ? look->description : look->name);
}
