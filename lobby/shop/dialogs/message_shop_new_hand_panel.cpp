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
    constexpr int fullLine = 4;
    const bool heroes = parameter->newHandType == PropNewHandType::Hero;
    const int count = int(PropManager::Instance().lsPropNewHandID.size());
    Grid->SetActive(heroes);
    ItemGrid->SetActive(!heroes);
    if (auto* const cards = dynamic_cast<UIGridLayout*>(Grid->layout()))
        cards->SetChildAlignment(count < fullLine ? TextAnchor::UpperCenter : TextAnchor::UpperLeft);
    (heroes ? Grid : ItemGrid)->SetCount(count);
}

void MessageShopNewHandPanel::NewHandUIListItemBusiness::OnRefresh() {
    constexpr int firstSkin = 100000;
    const auto shown = Entry(PropManager::Instance().lsPropNewHandID);
    if (!shown) return;
    const int id = *shown;
    int skinId = id;
    if (id < firstSkin) {
        const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(id);
        if (!hero) return;
        imgCard->SetTextureAsync(hero->heroCardPath, false);
        txtName->SetText(hero->Name());
        const auto* const owned = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(id);
        skinId = owned ? owned->DefaultSkinId : HeroIDDataMgr::Instance().GetHeroDefaultSkinId(id);
    }
    const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(skinId);
    if (!skin)
        return GameLogging::Error("Skin {0} is missing from the skin table; its mark isn't shown", skinId);
    if (id >= firstSkin) {
        imgCard->SetTextureAsync(skin->skinCardPath, false);
        txtName->SetText(skin->Name());
    }
    SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(
        *TagImg, skin, TagParent->UiRect().Size(), SkinItemTagPosRatiodataMgr::MessageShopNewHandPanel);
}

void MessageShopNewHandPanel::NewHandUIListPropItemBusiness::OnRefresh() {
    const PropManager& pack = PropManager::Instance();
    const auto id = Entry(pack.lsPropNewHandID), count = Entry(pack.lsPropNewHandNumber);
    if (!id) return;
    NumberTxt->SetText(count && *count >= 2 ? std::to_string(*count) : "");
    if (panel_.parameter->newHandType == PropNewHandType::Rune) {
        const RuneItemData* const rune = RuneItemDataMgr::Instance().GetRuneItemData(*id);
        if (!rune) return;
        imgCard->SetSprite(rune->iconPath);
        LevelTxt->SetText(std::to_string(rune->level));
        NameTxt->SetText(rune->Name());
        txtName->SetText(rune->Description());
        return;
    }
    const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(*id);
    if (!item) return;
    imgCard->SetSprite(item->iconPath);
    txtName->SetText(item->Name());
    LevelTxt->SetText("");
    NameTxt->SetText("");
}
