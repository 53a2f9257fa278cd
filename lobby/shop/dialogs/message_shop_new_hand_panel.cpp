#include "lobby/shop/dialogs/message_shop_new_hand_panel.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/prop_manager.h"
#include "lobby/runes/rune_tables.h"

using namespace GameUI;

void MessageShopNewHandPanel::OnShow() {
    MessageBuyItemPanel::OnShow();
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
    constexpr int firstSkinId = 100000;
    const auto shown = Entry(PropManager::Instance().lsPropNewHandID);
    if (!shown) return;
    const int id = *shown;
    int skinId = id;
    if (id < firstSkinId) {
        const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(id);
        if (!hero) return;
        cardImage->SetTextureAsync(hero->heroCardPath, false);
        nameText->SetText(hero->Name());
        const auto* const owned = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(id);
        skinId = owned ? owned->DefaultSkinId : HeroIDDataMgr::Instance().GetHeroDefaultSkinId(id);
    }
    const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(skinId);
    if (!skin)
        return GameLogging::Error("Skin {0} is missing from the skin table; its mark isn't shown", skinId);
    if (id >= firstSkinId) {
        cardImage->SetTextureAsync(skin->skinCardPath, false);
        nameText->SetText(skin->Name());
    }
    SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(
        *tagImage, skin, tagParent->UiRect().Size(), SkinItemTagPosRatiodataMgr::MessageShopNewHandPanel);
}

void MessageShopNewHandPanel::NewHandUIListPropItemBusiness::OnRefresh() {
    const PropManager& pack = PropManager::Instance();
    const auto id = Entry(pack.lsPropNewHandID), count = Entry(pack.lsPropNewHandNumber);
    if (!id) return;
    numberText->SetText(count && *count >= 2 ? std::to_string(*count) : "");
    if (panel_.parameter->newHandType == PropNewHandType::Rune) {
        const RuneItemData* const rune = RuneItemDataMgr::Instance().GetRuneItemData(*id);
        if (!rune) return;
        cardImage->SetSprite(rune->iconPath);
        levelText->SetText(std::to_string(rune->level));
        nameText->SetText(rune->Name());
        captionText->SetText(rune->Description());
        return;
    }
    const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(*id);
    if (!item) return;
    cardImage->SetSprite(item->iconPath);
    captionText->SetText(item->Name());
    levelText->SetText("");
    nameText->SetText("");
}
