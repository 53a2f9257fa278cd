/*
 * Keeps the top bar and the red points in step with the selected shop tab. OnInit adds the bar,
 * OnShow can select the tab that the caller asked for, and OnTab looks up the tab's key in a table
 * for its style and red points.
 */
#include "lobby/shop/tabs/lobby_shop_panel.h"
#include "lobby/common/red_point_config_mgr.h"
#include "lobby/shop/shop_items.h"

using namespace GameUI;

namespace {
using Style = UINavigationStyle;
using Part = ShopRedPointPanelType;

// For each tab, the balances that the bar shows, and the red points that appear with it.
constexpr struct {
    // Must equal the part of a LeftTab key before the equals sign. A misspelt key raises no error;
    // its tab just gets the defaults.
    const char* key;
    int style;
    Part part;
} tabs[] = {{"GoldStore", Style::NormalStyle | Style::GoldStore, Part::AlchemyShopPanel},
            {"NewGoods", Style::NormalStyle | Style::SkinPiece | Style::HeroPiece, Part::NewShopPanel},
            {"Prop", Style::NormalStyle, Part::PropShopPanel},
            {"VoicePackage", Style::NormalStyle, Part::ShopBattlePanel},
            {"Recommend", Style::NormalStyle, Part::ShopRecommendPanel}};
RedPointConfigMgr& RedPoints() { return RedPointConfigMgr::Instance(); }
}   // namespace

void LobbyShopPanel::OnInit(UIPanel& panel) {
    navigation_ = UINavigation::AddTo(panel, "Title.Shop");
    ShowSub("LobbyShopRedPointPanel");
}

void LobbyShopPanel::OnShow() {
    RedPoints().ClearLsHaveTrueRedPoint();
    redPoint->SetActive(ShopItemManager::Instance().IsShowRedPoint);
    // Without a wanted tab the current selection stays as it is.
    if (const auto tab = GetIntentValue(shopTab); !tab.empty()) leftTab->SelectRadio(tab);
}

void LobbyShopPanel::OnTab(UIRadio& radio) {
    const auto* const tab = std::ranges::find(tabs, std::string_view(radio.Key),
                                              [](const auto& t) { return std::string_view(t.key); });
    // Hero and Skin aren't in the table, so they get the normal style and Part::None.
    const bool isKnown = tab != std::end(tabs);
    if (navigation_) navigation_->SetStyle(isKnown ? tab->style : Style::NormalStyle);
    RedPoints().SetShopOpenRedPointPanelType(RedPointConfigType::LobbyShop, isKnown ? tab->part : Part::None);
    if (radio.Key == "Hero")
        RedPoints().RestRedPointConfig(RedPointConfigType::LobbyShop, RedPointConfigDefine::ShopHero);
    if (radio.Key == "Skin")
        RedPoints().RestRedPointConfig(RedPointConfigType::LobbyShop, RedPointConfigDefine::ShopSkin);
    if (radio.Key == "Recommend") {
        // The flag lives in the manager, so the red point stays hidden at the next OnShow too,
        // unless the flag is set again.
        ShopItemManager::Instance().IsShowRedPoint = false;
        redPoint->SetActive(false);
    }
}
