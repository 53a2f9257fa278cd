/*
 * Presents the result of a gold store draw. OnShow reads the passed data and chooses between a
 * hero view and an alchemy view by switching two groups of controls in opposite ways. The same
 * choice later decides which share event is raised and with which number.
 */
#include "lobby/windows/window_get_gold_store_panel.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/share/events.h"
#include "lobby/windows/events.h"

using namespace GameUI;

void WindowGetGoldStorePanel::OnInit(UIPanel&) {
    shareButton->SetActive(DefineConfigMgr::SupporSharePermission);
}

void WindowGetGoldStorePanel::OnShow() {
    const auto input = GetIntentValue(drawnHero);
    // Data of another type is ignored, and the panel keeps its former state.
    if (input.type != HeroType::GoldStore) return;
    heroData_ = input;
    WwiseHelper::PostUISoundEvent("ui_pop_tips");
    // This field is a code, not an amount: 2 selects the alchemy view and other values the hero
    // view. The amount is in alchemyNumber.
    alchemy_ = heroData_.alchemy == 2;
    leftLayer->SetActive(!alchemy_);
    getAlchemyPanel->SetActive(alchemy_);
    // The casts give the list one pointer type, which a braced list in a loop needs.
    for (UIComponent* const control :
         {static_cast<UIComponent*>(heroNameText.get()), static_cast<UIComponent*>(getHeroImage.get())})
        control->SetActive(!alchemy_);
    for (UIComponent* const control :
         {static_cast<UIComponent*>(alchemyText.get()), static_cast<UIComponent*>(getAlchemyImage.get())})
        control->SetActive(alchemy_);
    if (alchemy_)
        getAlchemyNumberText->SetText(std::to_string(heroData_.alchemyNumber));
    else
        ShowHero(heroData_.id);
}

void WindowGetGoldStorePanel::ShowHero(int heroId) {
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(heroId);
    if (!hero) return;
    // A missing skin costs only the large picture; the icon and the name are still set.
    if (const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(
            HeroIDDataMgr::Instance().GetHeroDefaultSkinId(heroId)))
        heroPicture->SetTextureAsync(skin->skinPicturePath);
    heroImage->SetSpriteAsync(hero->squareHeadPath);
    heroNameText->SetText(hero->Name());
    descText->SetText(LocalText("WindowGoldStoreGetHeroHint"));
}

void WindowGetGoldStorePanel::OnClickOK() {
    CloseUI();
    Raise(LobbyEvent::SHOP_REFRESH_GOLD_HERO_STATE);
}

void WindowGetGoldStorePanel::OnShareClick() {
    if (alchemy_)
        Raise(LobbyEvent::SHARE_TYPE_GETALCHEMY, heroData_.alchemyNumber);
    else
        Raise(LobbyEvent::SHARE_TYPE_GETHERO_SHARE, heroData_.id);
}
