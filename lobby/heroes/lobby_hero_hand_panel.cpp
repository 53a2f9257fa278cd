/*
 * Shows the hero cards of the role chosen in the radio group. Fill copies the shop's list for
 * curToggleType_ into heroes_, and the list's rows take their hero from there, both when they draw
 * and when they are tapped. News about the player's heroes or mastery just redraws the rows, while
 * a new role or an answer from the shop fetches the list again. A row combines the hero's fixed
 * data with the player's record of the hero, and leaves out what needs the record if there is
 * none.
 */
#include "lobby/heroes/lobby_hero_hand_panel.h"
#include "base/fatal_define.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_state.h"
#include "core/ui/ui_tools.h"
#include "lobby/activities/all_hero_activity.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/hero_info_panel_parameter.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/select/events.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_items.h"
#include "lobby/shop/shop_tables.h"

using namespace GameUI;

namespace {
// The sprite that marks heroes which the player can use but doesn't own permanently.
std::optional<int> SignOf(HeroSlotState state) {
    // The numbers are indexes in the panel's sprite set. States without a sign, such as Own_Really
    // and DayFree, give no value.
    switch (state) {
    case HeroSlotState::WeekFree: return 0;
    case HeroSlotState::Own_Taste: return 2;
    case HeroSlotState::IsAllHeroAndSkin: return 4;
    default: return {};
    }
}

// The skin shown on the hero; null for the default one.
const SkinItemData* WornSkin(const SummonerUserHero& hero) {
    // A hero held just for a time also gets null, whatever PutOnSkinId says, so that the card
    // falls back to the hero's own picture.
    return hero.IsOwnedForever() ? SkinItemDataMgr::Instance().GetSkinItemData(hero.PutOnSkinId) : nullptr;
}
}   // namespace

void LobbyHeroHandPanel::OnShow() {
    if (const auto* const activity = AllHeroAndSkinActivity::Current())
        activity->CheckAllHeroAndSkinOpenTimes();
    WwiseStateDataMgr::Instance().PlayerState.SetValue(WwisePlayerStateEnum::Menu_Hero);
    Listen<&LobbyHeroHandPanel::OnHeroes>(LobbyEvent::UPDATE_HERO_UPSERT_VIEW);
    Listen<&LobbyHeroHandPanel::OnHeroes>(LobbyEvent::REFRESH_ALL_HERO_VIEW);   // other heroes are free now
    Listen<&LobbyHeroHandPanel::OnHeroes>(LobbyEvent::HERO_MASTERY_DATA);
    Listen<&LobbyHeroHandPanel::OnGoods>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    // Whoever opens the page can name a role in firstRole; without one the radio group keeps its
    // selection.
    if (const auto role = GetIntentValue(firstRole); !role.empty()) radioGroup->SelectRadio(role);
    // The answer arrives as SHOP_QUERY_FINISHED_CALLBACK, upon which OnGoods fills the list.
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Hero);
}

void LobbyHeroHandPanel::OnHide() {
    // Sets the menu's default state, not the one that was there before OnShow.
    WwiseStateDataMgr::Instance().PlayerState.SetValue(WwisePlayerStateEnum::Menu_Def);
}

void LobbyHeroHandPanel::OnRole(UIRadio& role) {
    // Must come before Fill, which picks the heroes by curToggleType_.
    ParseField(shapeOf<GameData::HeroOccupationType>, role.Key, &curToggleType_);
    Fill();
}

void LobbyHeroHandPanel::OnGoods(GoodsType type) {
    // The hall asks for pets too; their answer would refill this list for nothing and could play
    // its animation again.
    if (type != GoodsType::Pet) Fill();
}

void LobbyHeroHandPanel::Fill() {
    heroes_ = ShopItemManager::Instance().GetHeroItemData(curToggleType_);
    OnHeroes();
    // Two fills in short order, such as a chosen role and then the shop's answer, don't restart an
    // animation that is still running.
    if (auto* const comeIn = heroScrollView->GetTool<UAComponent>(); comeIn && !comeIn->IsPlaying())
        comeIn->Play();
}

void LobbyHeroHandPanel::HeroListItemBusiness::OnRefresh() {
    const int id = Hero().heroID;
    nameText->SetText(Hero().Name());
    // Has to follow SetText, since the preferred width depends on the name. The height stays
    // fixed.
    nameText->UiRect().SetSize({nameText->preferredWidth(), 46});
    const SummonerUserHero* const hero = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(id);
    if (!hero)
        return GameLogging::Fatal(FatalDefine::LobbyHeroHandPanelNullException,
                                  "The lobby sent no data for hero {0}", id);
    ShowCard(*hero);
    ShowSign(*hero);
    ShowSource(*hero);
    ShowMastery(id);
}

void LobbyHeroHandPanel::HeroListItemBusiness::ShowCard(const SummonerUserHero& hero) {
    const SkinItemData* skin = WornSkin(hero);
    // The new picture loads asynchronously, so the old one is let go first rather than left on the
    // card meanwhile.
    cardImage->RecycleTexture();
    cardImage->SetTextureAsync(skin ? skin->skinCardPath : Hero().heroCardPath);

    // The card's picture is already chosen; from here on the default skin stands in just to supply
    // the tag.
    if (!skin) skin = SkinItemDataMgr::Instance().Need(hero.DefaultSkinId);
    const bool tagged = SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(
        *tagImage, skin, Item()->UiRect().Size(), SkinItemTagPosRatiodataMgr::HeroHandPanel);
    // IsAllHero is passed as isLent, so a lent hero counts as IsAllHeroAndSkin even if it is also
    // free this week.
    const HeroSlotState state = hero.State(hero.IsAllHero);
    // Tests whether there is a sign, not its number: WeekFree has index 0 and still counts as
    // usable. DayFree, DayFreeLock and None have no sign and turn the card gray.
    const bool usable = state == HeroSlotState::Own_Really || SignOf(state);
    UITools::SetGray(*cardImage, !usable);
    if (tagged) UITools::SetGray(*tagImage, !usable);
}

void LobbyHeroHandPanel::HeroListItemBusiness::ShowSign(const SummonerUserHero& hero) {
    const std::optional<int> sign = SignOf(hero.State(hero.IsAllHero));
    signImage->SetActive(sign.has_value());
    const auto* const signs = panel.spriteSet->Owner().Get<UISpriteSet>();
    if (sign && signs) signImage->SetUISpriteSetIndex(*signs, *sign);
}

void LobbyHeroHandPanel::HeroListItemBusiness::ShowSource(const SummonerUserHero& hero) {
    // IsOwn also holds for heroes owned for a time, so their source is hidden as well.
    getWayText->SetActive(!hero.IsOwn);
    if (hero.IsOwn) return;
    const ShopItem* const goods =
        ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Hero, hero.HeroId);
    // A hero without shop goods gets an empty text, which also removes what the row said before.
    getWayText->SetText(goods ? ShopGetWayItemDataMgr::Instance().GetWayDes(goods->getWay) : "");
}

void LobbyHeroHandPanel::HeroListItemBusiness::ShowMastery(int heroId) {
    constexpr int firstNumberedLevel = 5;
    const MasteryItemData* const level =
        MasteryItemDataMgr::Instance().GetMasteryItemByValue(MasteryMgr::Instance().Mastery(heroId));
    if (!level) return;
    // Level 4, for example, gets the first background and no number; level 5 gets the second one
    // with masteryLevel on it.
    const bool numbered = level->level >= firstNumberedLevel;
    masterIconImage->SetActive(true);
    masterIconImage->SetSpriteAsync(level->iconPath);
    masterBg1Image->SetActive(!numbered);
    masterBg2Image->SetActive(numbered);
    masterText->SetActive(numbered);
    masterText->SetText(level->masteryLevel != 0 ? std::to_string(level->masteryLevel) : "");
}

void LobbyHeroHandPanel::HeroListItemBusiness::OnClick() {
    // Passes on the whole list of the current role, so that the details can move between its
    // heroes.
    UIHelper::ShowPanel("LobbyHeroInfoPanel", {browsedHeroes = {panel.heroes_, Hero().heroID}});
}
