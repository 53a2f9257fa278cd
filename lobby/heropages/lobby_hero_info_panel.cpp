/*
 * Fills the hero screen in stages, driven by events. Showing it queries the shop for heroes and
 * skins, and once both are there the current hero is laid out and its skin cards are created. The
 * card in the centre raises an event with its skin, which changes the picture and decides whether
 * the hero's or the skin's price is shown. Later news from the lobby repeats just the price and
 * card steps. The price steps share shopItem_ and skinItemData_, so the price lookup has to
 * succeed before the buttons are set.
 */
#include "lobby/heropages/lobby_hero_info_panel.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/assets/id_manifest.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "lobby/actors/skill_tables.h"
#include "lobby/common/top_bar.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/exhibition/exhibition_data.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/heropages/events.h"
#include "lobby/heropages/lobby_hero_story_panel.h"
#include "lobby/items/reward_items.h"
#include "lobby/prepare/items/hero_recom_equip.h"
#include "lobby/select/events.h"
#include "lobby/select/recommend_way_mgr.h"
#include "lobby/shop/buy_parameters.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/events.h"
#include "lobby/shop/gifts/lobby_give_friends_panel.h"
#include "lobby/shop/shop_tables.h"

using namespace GameUI;
namespace Event = LobbyEvent;
using Currency = GetItemDataSpecialPropID;

static ShopItemManager& Shop() { return ShopItemManager::Instance(); }
static SummonerUserHeroManager& Heroes() { return SummonerUserHeroManager::Instance(); }

// Returns a copy instead of the manager's pointer, so that shopItem_ can be kept between events.
// An empty result means that the shop has no goods with this id in that store.
static std::optional<ShopItem> Goods(GoodsType store, int id) {
    const ShopItem* const shopItem = Shop().GetTypeShopItemById(store, id);
    return shopItem ? std::optional(*shopItem) : std::nullopt;
}

void LobbyHeroInfoPanel::OnInit(UIPanel&) {
    // The cards get a reference to this panel because they read their skin ids from its skins_.
    skinScrollView->CreateUI3DBusinessHandler = [this] { return make<LobbyHeroSkinIndex>(*this); };
    // The handlers take no argument, so the skill's index is passed as a template argument and
    // can't come from a loop variable.
    skillButtons[0]->onLongPress.Add(bind<&This::OnSkill<0>>(this));
    skillButtons[1]->onLongPress.Add(bind<&This::OnSkill<1>>(this));
    skillButtons[2]->onLongPress.Add(bind<&This::OnSkill<2>>(this));
    skillButtons[3]->onLongPress.Add(bind<&This::OnSkill<3>>(this));
    // With skills = 4 the ordinary buttons use the indexes 0 to 3, and the passive skill uses 4,
    // the one after them.
    talentSkillButton->onLongPress.Add(bind<&This::OnSkill<skills>>(this));
    // Releasing the button closes the description, so it stays open only while the player holds
    // the skill.
    for (const auto& button : skillButtons) button->onRelease.Add(bind<&This::CloseSkillDesPanel>(this));
    talentSkillButton->onRelease.Add(bind<&This::CloseSkillDesPanel>(this));
    goldGesture->onTouchDown.Add(bind<&This::OnCurrencyDown<Currency::Gold, &This::goldAnchor>>(this));
    diamondGesture->onTouchDown.Add(bind<&This::OnCurrencyDown<Currency::Money, &This::diamondAnchor>>(this));
    pebbleGesture->onTouchDown.Add(bind<&This::OnCurrencyDown<Currency::Pebble, &This::pebbleAnchor>>(this));
    // One handler is enough for all three currencies, since hiding the description doesn't depend
    // on which one was touched.
    for (UIGesture* const gesture : {goldGesture.get(), diamondGesture.get(), pebbleGesture.get()})
        gesture->onTouchUp.Add(bind<&This::OnCurrencyUp>(this));
    skillDescPanel->SetActive(false);
    skilledLevelText->SetActive(false);
}

void LobbyHeroInfoPanel::OnShow() {
    // An empty list leaves parameter_ as it was, so showing the screen again without a new list
    // goes on with the hero browsed last.
    if (const auto parameter = GetIntentValue(browsedHeroes); !parameter.allHeroes.empty())
        parameter_ = parameter;
    // Leaving here means that nothing is listened to or queried, so the handlers that use
    // parameter_ without a check aren't reached.
    if (!parameter_) return GameLogging::Error("The hero screen was opened without a hero");
    Listen<&This::OnRefreshHeroInfo>(Event::UPDATE_HERO_UPSERT_VIEW);
    Listen<&This::OnRefreshHeroInfo>(Event::UPDATE_SKIN_UPSERT_VIEW);
    Listen<&This::ShowOwned>(Event::REFRESH_ALL_HERO_VIEW);   // new data from the lobby
    Listen<&This::OnRefreshHeroSkinData>(Event::REFRESH_CENTER_HERO_SKIN);
    Listen<&This::OnQueryStoreData>(Event::SHOP_QUERY_FINISHED_CALLBACK);
    // Both halves stay hidden until OnQueryStoreData has data to fill them with.
    leftPanel->SetActive(false);
    rightPanel->SetActive(false);
    // Has to be cleared before the queries, because OnQueryStoreData ignores answers while it is
    // set.
    hasShopData_ = false;
    for (const GoodsType store : {GoodsType::Hero, GoodsType::Skin}) Shop().QueryShopStoreItemsData(store);
    UserInfoManager& player = UserInfoManager::Instance();
    player.Money.AddListener(whileShown.bind<&This::OnBalance<&This::goldText>>(this));
    player.EMoney.AddListener(whileShown.bind<&This::OnBalance<&This::diamondText>>(this));
    player.PebbleNum.AddListener(whileShown.bind<&This::OnBalance<&This::pebbleText>>(this));
}

// The screen can be left while a skill is held, and OnShow doesn't close the description, so it
// would still be open the next time.
void LobbyHeroInfoPanel::OnHide() { CloseSkillDesPanel(); }

// Shows the hero once the shop has sent both heroes and skins.
void LobbyHeroInfoPanel::OnQueryStoreData() {
    // The event doesn't tell which store has answered, so both are checked. If heroes are there
    // but skins aren't, this returns and waits for the next event. Once both have been handled,
    // the flag turns further answers away until the next OnShow.
    if (hasShopData_ || !Shop().IsHasQueryShopStoreItems(GoodsType::Hero) ||
        !Shop().IsHasQueryShopStoreItems(GoodsType::Skin))
        return;
    // From here on ShowOwned and OnRefreshHeroInfo may work on prices and cards; before this they
    // return at once.
    hasShopData_ = true;
    heroIdIndex_ = parameter_->FindIndexByCurrent();
    // A negative index must not get further, since CreateHeroSkinView indexes allSkins with it and
    // checks only the upper end.
    if (heroIdIndex_ >= 0) SetHeroDataView();
    for (UIComponent* const half : {leftPanel.get(), rightPanel.get()}) {
        half->SetActive(true);
        if (auto* const comesIn = half->GetTool<UAComponent>()) comesIn->Play();
    }
}

void LobbyHeroInfoPanel::Turn(int step) {
    // The description belongs to the hero being left.
    CloseSkillDesPanel();
    const int index = heroIdIndex_ + step;
    // A step past either end is ignored. With 3 heroes and index 2, a step of 1 gives 3, which
    // isn't below the size, so the last hero stays.
    if (!parameter_ || index < 0 || index >= int(parameter_->allHeroes.size())) return;
    heroIdIndex_ = index;
    // The id has to change together with the index: the arrows and allSkins go by the index, the
    // hero's data and price by the id.
    parameter_->currHeroId = parameter_->allHeroes[index];
    SetHeroDataView();
}

// ---- The hero

void LobbyHeroInfoPanel::SetHeroDataView() {
    constexpr int faultCode = FatalDefine::Exception_LobbyHeroInfoPanel;
    // The arrows disappear at the ends of the list. With a single hero both are hidden, as neither
    // 0 > 0 nor 0 + 1 < 1 holds.
    preButton->SetActive(heroIdIndex_ > 0);
    nextButton->SetActive(heroIdIndex_ + 1 < int(parameter_->allHeroes.size()));
    const int id = parameter_->currHeroId;
    if (id == 0) return GameLogging::Fatal(faultCode, "The hero screen was opened without a hero");
    // The prices need the hero's goods, so the shop is asked before anything of the hero is shown.
    if (!Goods(GoodsType::Hero, id)) return GameLogging::Fatal(faultCode, "Hero {0} isn't in the shop", id);
    // Stored before the check on purpose of the other handlers: for an unknown hero the member
    // becomes null, and they test it before opening skills, the story or a purchase.
    heroItemData_ = HeroItemDataMgr::Instance().GetHeroItemData(id);
    if (!heroItemData_) return GameLogging::Fatal(faultCode, "Hero {0} is missing from the hero table", id);
    posNameText->SetText(heroItemData_->FixedPos1());
    heroNameText->SetText(heroItemData_->Name());
    SetMasteryData();
    // Shows the hero's own price first. skinItemData_ may still hold a skin of the previous hero
    // here, which SetPriceView allows for by comparing hero ids.
    SetPriceView(false);
    SetFixedData();
    for (const auto& [attribute, value] : {std::pair(defenseAttri.get(), heroItemData_->defenseAttri),
                                           {atkAttri.get(), heroItemData_->atkAttri},
                                           {magicAttri.get(), heroItemData_->magicAttri},
                                           {diffAttri.get(), heroItemData_->diffAttri}})
        if (auto* const stars = UITools::FindChild<UIImage>("Star", *attribute)) {
            constexpr float maxStars = 8;
            // The fill is a share of the 8 stars: a value of 6 gives 6 / 8 = 0.75. Without the
            // cast this would depend on the type of value.
            stars->SetFillAmount(float(value) / maxStars);
        }
    ShowSkills();
    // Comes last because the centred card reports its skin when it is refreshed, and that may
    // replace the hero's price set above with the skin's.
    CreateHeroSkinView();
}

void LobbyHeroInfoPanel::SetFixedData() {
    constexpr float gapAfterName = 20, gapBetween = 30;
    // The texts are set before the positions are worked out, since preferredWidth depends on the
    // text.
    fixedPosText1->SetText(heroItemData_->FixedPos1());
    fixedPosText2->SetText(heroItemData_->FixedPos2());
    heroDescText->SetText(Format("<color=#FFFFFF>{0}</color>", heroItemData_->Name()));
    occuImage->SetSprite(heroItemData_->jobIconPath);
    const float y = fixedPosText1->UiRect().PositionUi().y;   // placed side by side
    // If the name starts at 100 and is 80 wide, the first position starts at 100 + 80 + 20 = 200.
    // If that one is 60 wide, the second starts at 200 + 60 + 30 = 290.
    float x = heroDescText->UiRect().PositionUi().x + heroDescText->preferredWidth() + gapAfterName;
    fixedPosText1->UiRect().SetPositionUi({x, y});
    x += fixedPosText1->preferredWidth() + gapBetween;
    fixedPosText2->UiRect().SetPositionUi({x, y});

    const auto& ways = heroItemData_->ways;
    wayImage->SetActive(!ways.empty());
    if (ways.empty()) return;
    using GameData::RecommendWay::RecommendWayMgr;
    // A hero can have several ways, but just the first one is named.
    if (const auto* const way = RecommendWayMgr::Instance().GetRecommendWayDesData(ways.front()))
        wayText->SetText(way->WayDes());
}

void LobbyHeroInfoPanel::SetMasteryData() {
    const int mastery = MasteryMgr::Instance().Mastery(parameter_->currHeroId);
    const MasteryItemData* const level = MasteryItemDataMgr::Instance().GetMasteryItemByValue(mastery);
    // Without a level for this value the mastery controls are left untouched.
    if (!level) return;
    skilledNameText->SetText(level->Name());
    skilledImage->SetSprite(level->loadingIconPath);
    const std::vector<int>& levels = MasteryMgr::Instance().MasteryData();
    // The level's own number serves as the index of the value after the slash, so it is checked
    // against both ends. With 5 entries, level 4 still shows levels[4], whereas level 5 is past
    // the end and gets the text for the top level.
    const bool hasNextLevel = level->level >= 0 && level->level < int(levels.size());
    skilledValueText->SetText(hasNextLevel ? Format("{0}/{1}", mastery, levels[level->level])
                                           : LocalText("Word.TopLevel"));
}

void LobbyHeroInfoPanel::ShowSkills() {
    const SkillDataSet* const set = SkillDataMgr::Instance().GetSkillDataSet(heroItemData_->heroID);
    if (!set) return;
    // Sets the icon only if there is a path, and returns the skill so that the caller can set the
    // name. Null means that the set has no such skill.
    const auto show = [&](SkillType type, UIImage& icon) {
        const SkillData* const skill = set->GetSkillDataObject(type, 0);
        if (skill && !skill->SkillModel.IconPath.empty()) icon.SetSprite(skill->SkillModel.IconPath);
        return skill;
    };
    for (int i = 0; i < skills; ++i) {
        // Relies on the four skill types having consecutive values: i = 2 gives SK_SKILL_1 + 2.
        const SkillData* const skill = show(SkillType(SK_SKILL_1 + i), *skillImages[i]);
        skillNames[i]->SetText(skill ? skill->SkillModel.Name() : "");
    }
    const SkillData* const talent = show(SK_TALENT, *talentSkillImage);
    skillNames[skills]->SetText(talent ? talent->SkillModel.Name() : "");
    // A missing passive skill hides its icon and button, while a missing ordinary skill just loses
    // its name.
    talentSkillImage->SetActive(talent);
    talentSkillButton->SetActive(talent);
}

void LobbyHeroInfoPanel::OnClickOpenSkillDesPanel(int index) {
    // exchange stores the new index and returns the old one. If skill 1 is open, another call with
    // 1 returns, while a call with 2 compares 1 with 2 and goes on. After closing, Active() is
    // false, so the same skill can be opened again.
    if (!heroItemData_ || (std::exchange(preDesIndex_, index) == index && skillDescPanel->Active())) return;
    skillDescPanel->SetActive(true);
    skillView->Show(heroItemData_->heroID, index == skills ? SK_TALENT : SkillType(SK_SKILL_1 + index));
}

void LobbyHeroInfoPanel::CloseSkillDesPanel() {
    skillDescPanel->SetActive(false);
    skillView->Hide();
}

// ---- Skins

const SummonerUserHero* LobbyHeroInfoPanel::HeroOfShownSkin() const {
    // Null either if no skin is selected or if the lobby has no data for its hero. A result that
    // isn't null therefore also proves that skinItemData_ is set.
    return skinItemData_ ? Heroes().GetSummonerUserHeroByID(skinItemData_->heroID) : nullptr;
}

void LobbyHeroInfoPanel::CreateHeroSkinView() {
    // Must be filled before the cards are created, because a card looks up its skin here by its
    // own index.
    skins_ = HeroIDDataMgr::Instance().GetHeroSkinsIdByServer(parameter_->currHeroId);
    skinScrollView->CreateScrollView(int(skins_.size()));
    // Selects the current skin if the screen was opened with a list of skins, otherwise the one the hero
    // wears.
    const SummonerUserHero* const hero = Heroes().GetSummonerUserHeroByID(parameter_->currHeroId);
    // 0 is the value for no particular skin. Unless the list contains it, the search below fails
    // and the first card is chosen.
    int wantedSkinId = 0;
    if (parameter_->currSkinId < 1)
        wantedSkinId = hero && hero->IsOwn ? hero->PutOnSkinId : 0;
    else if (heroIdIndex_ < int(parameter_->allSkins.size()))
        wantedSkinId = parameter_->allSkins[heroIdIndex_];
    // With skins 11, 12 and 13, a wanted 13 is found at distance 2 and centres card 2. A skin that
    // isn't among them falls back to card 0.
    const auto found = std::ranges::find(skins_, wantedSkinId);
    skinScrollView->SetCenterItem(found == skins_.end() ? 0 : int(found - skins_.begin()));
}

// Runs when the centre card reports its skin, and again when the 3D box is clicked.
void LobbyHeroInfoPanel::OnRefreshHeroSkinData(int skinId) {
    skinItemData_ = SkinItemDataMgr::Instance().GetSkinItemData(skinId);
    if (skinItemData_) {
        // The model needs both an actor for this skin and a ticked box. A skin without an actor
        // shows its picture even if the box is still ticked, and the tick counts again for the
        // next skin that has one.
        const bool hasModel = ExhibitionDataManager::Instance().HasActor(skinId),
                   shown = hasModel && check3DBox->isOn();
        check3DBox->SetActive(hasModel);
        // The model and the picture exclude each other, so exactly one of them gets the skin
        // below.
        fx3DHero->SetActive(shown);
        heroPicture->SetActive(!shown);
        if (shown)
            fx3DHero->SetActorId(skinId);
        else
            heroPicture->SetTextureAsync(skinItemData_->skinPicturePath);
        if (auto* const comesIn = leftPanel->GetTool<UAComponent>()) comesIn->Play();
        constexpr int campSkinTab = 5;
        campWillButton->SetActive(skinItemData_->skinTab == campSkinTab);
    }
    // A default skin belongs to the hero, so the hero's price is shown for it; for other skins it
    // is the skin's own.
    SetPriceView(!SkinItemDataMgr::IsDefaultSkin(skinId));
}

void LobbyHeroInfoPanel::OnCheckbox3DHero() {
    if (!skinItemData_) return;
    // The reference is taken first because the call below assigns skinItemData_ anew.
    const SkinItemData& skin = *skinItemData_;
    // Going through the full refresh switches between model and picture. No card is refreshed by
    // this, so the voice has to be played here.
    OnRefreshHeroSkinData(skin.id);
    skin.PlayVoice();
}

void LobbyHeroInfoPanel::ShowOwned() {
    // Lobby events can arrive before the shop's answers, when there are no goods to take a price
    // from.
    if (!hasShopData_) return;
    SetPriceView(false);
    // The hero's price is just the starting point: the refreshed centre card raises its event
    // again, and OnRefreshHeroSkinData then chooses between hero and skin.
    skinScrollView->Refresh();
}

void LobbyHeroInfoPanel::OnRefreshHeroInfo() {   // the player has got another skin or hero
    if (!hasShopData_) return;
    ShowOwned();
    // REFRESH_ALL_HERO_VIEW leads directly to ShowOwned, so a plain update of the lobby's data
    // stays silent.
    WwiseHelper::PostUISoundEvent("ui_pop_tips");
}

// Looks up the hero and skin anew on each update, so the countdown follows changes in the lobby's
// data without an event. A missing parameter, hero or skin ends up as 0 and hides the countdown.
void LobbyHeroInfoPanel::OnUpdate() {
    const SummonerUserHero* const hero =
        parameter_ ? Heroes().GetSummonerUserHeroByID(parameter_->currHeroId) : nullptr;
    const SummonerHeroSkin* const skin =
        hero && skinItemData_ ? hero->GetHeroSkin(skinItemData_->id) : nullptr;
    int expireTime = 0;
    // Follows the price on display: with a skin's price the skin's trial counts down, otherwise
    // the hero's. Something that isn't owned gives 0.
    if (isShowSkin_)
        expireTime = skin && skin->IsOwn ? skin->ExpireTime : 0;
    else
        expireTime = hero && hero->IsOwn ? hero->ExpireTime : 0;
    expireTimeImage->SetActive(expireTime != 0);
    expireTimeText->SetText(
        expireTime ? LocalText(isShowSkin_ ? "Lobby.HeroSkinExperienceTime" : "Lobby.HeroExperienceTime",
                               LobbyTimerFormat::GetCutDownTime(expireTime))
                   : "");
}

void LobbyHeroInfoPanel::SwitchAttribution(int skinId) {
    // Set before the list gets its count, since the rows read their content from special_.
    special_ = SkinItemDataMgr::Instance().GetSkinItemData(skinId);
    // The number of rows comes from the icon list alone. A skin without entries shows messageBase
    // instead of messageSpecial.
    const int count = special_ ? int(special_->skinIdentityType.size()) : 0;
    skinSpecialAttrList->SetCount(count);
    messageBase->SetActive(count == 0);
    messageSpecial->SetActive(count > 0);
}

void LobbyHeroInfoPanel::SkinSpecialAttrListBusiness::OnRefresh() {
    if (!panel.special_) return;
    const SkinItemData& skin = *panel.special_;
    const auto icon = Entry(skin.skinIdentityType), text = Entry(skin.skinIdentityDes),
               format = Entry(skin.skinIdentityColorFomat);
    // The three lists belong together by position, but just the first one decided the number of
    // rows, so the other two may be too short for this row.
    if (!icon || !text || !format)
        return GameLogging::Error("Skin {0} ({1}) has incomplete special attributes", skin.Name(), skin.id);
    headImage->SetSprite(*icon);
    // The pattern comes from the skin's data, and the localized text is its argument.
    descriptionText->SetText(Format(*format, LocalTextOr(*text)));
}

// ---- A skin's card

void LobbyHeroInfoPanel::LobbyHeroSkinIndex::OnRefresh(Object*) {
    // The cast also turns a negative index into a huge number, so one comparison covers both ends.
    if (std::size_t(Item()->Index()) >= panel.skins_.size()) return;
    skinId = panel.skins_[Item()->Index()];
    const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(skinId);
    const SummonerUserHero* const hero = Heroes().GetSummonerUserHeroBySkinID(skinId);
    if (!skin || !hero) return;
    const bool isDefault = skinId == hero->DefaultSkinId;
    // The card has two captions and shows one of them: a plain name for ordinary skins, the
    // classic one with the hero's name for the default skin.
    skinNameText->SetActive(!isDefault);
    classicsName->SetActive(isDefault);
    const HeroItemData* const heroData = HeroItemDataMgr::Instance().Need(skin->heroID);
    skinNameText->SetText(skin->Name());
    classicsHeadText->SetText(heroData && skin->Name() == heroData->Name() ? ""
                                                                           : skin->Name());   // not twice
    classicsNameText->SetText(heroData ? heroData->Name() : "");
    skinImage->SetTextureAsync(skin->skinCardPath);
    constexpr auto carousel = SkinItemTagPosRatiodataMgr::Environment(2);
    // Hidden anew on each refresh, so a tag from the card's previous skin can't stay on by itself.
    tagImage->SetActive(false);
    SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(*tagImage, skin, tagContent->UiRect().Size(),
                                                           carousel);

    const std::optional<Tip> tip = TipOf(*skin, *hero);
    // Also skips the event below, so a skin without a tip isn't reported as selected.
    if (!tip) return GameLogging::Error("Skin {0} isn't in the shop", skin->id);
    tipText->SetText(tip->text);
    putOnButton->SetActive(tip->canPutOn);
    // Cards at the sides stop here. If they reported too, the picture and price would follow
    // whichever card was refreshed last.
    if (!Item()->IsCenter()) return;
    Raise(Event::REFRESH_CENTER_HERO_SKIN, skinId);
    skin->PlayVoice();
}

// Whether a skin is worn or owned, or how to get it. Empty if the shop doesn't know it.
std::optional<LobbyHeroInfoPanel::LobbyHeroSkinIndex::Tip>
LobbyHeroInfoPanel::LobbyHeroSkinIndex::TipOf(const SkinItemData& skin, const SummonerUserHero& hero) const {
    const auto way = [](const ShopItem& goods) {
        return Tip{ShopGetWayItemDataMgr::Instance().GetWayDes(goods.getWay)};
    };
    const bool isDefault = skin.id == hero.DefaultSkinId;
    if (hero.IsOwn) {
        // Covers skins that are missing or on trial although the hero is owned. The result here is
        // at worst a Tip without text, not an empty optional, so goods missing from the shop
        // aren't treated as an error.
        if (!hero.IsOwnThisSkinForever(skin.id)) {
            const auto goods = Goods(GoodsType::Skin, skin.id);
            return goods && goods->getWay != 0 ? way(*goods) : Tip();
        }
        if (skin.id == hero.PutOnSkinId) return Tip{LocalText("Skin.Dressed")};
        // An owned skin that isn't worn gets the button if its card is in the centre, and a text
        // otherwise.
        return Item()->IsCenter() ? Tip{"", true} : Tip{LocalText("Shop.GetWay0")};
    }
    // A hero that is free to use isn't owned, but its default skin still counts as worn.
    if (hero.HeroPer != FreeType::None && isDefault) return Tip{LocalText("Skin.Dressed")};
    // A default skin is obtained by getting the hero, so the hero's goods decide its tip.
    const auto goods = isDefault ? Goods(GoodsType::Hero, skin.heroID) : Goods(GoodsType::Skin, skin.id);
    if (!goods) return {};
    if (goods->getWay == 0) return Tip{LocalText("Shop.TipBuyThisHero")};
    // The player may own a skin without owning its hero; then there is no way left to name.
    return hero.IsOwnThisSkin(skin.id) ? Tip() : way(*goods);
}

void LobbyHeroInfoPanel::LobbyHeroSkinIndex::OnClickPutOnSkin() {
    const SummonerUserHero* const hero = Heroes().GetSummonerUserHeroBySkinID(skinId);
    if (hero) return ShopBusiness::HeroPutOnHeroSkin(hero->HeroId, skinId);
    constexpr int faultCode = FatalDefine::LobbyHeroSkinIndexNullException;
    GameLogging::Fatal(faultCode, "Can't equip skin {0}: the lobby sent no data for its hero", skinId);
}

// ---- Prices

constexpr int priceFaultCode = FatalDefine::LobbyHeroInfoPanelNullException;

void LobbyHeroInfoPanel::SetPriceView(bool isSkin) {
    // Set before the lookup, and also read by OnUpdate to choose the countdown.
    isShowSkin_ = isSkin;
    // After a failure shopItem_ may be empty, and the code below dereferences it.
    if (!(isSkin ? SetSkinPriceView() : SetHeroPriceView())) return;
    priceItem->SetActive(true);
    // The price belongs to the button beside it: a skin's button buys the hero as long as the player doesn't
    // own it.
    const SummonerUserHero* const hero = Heroes().GetSummonerUserHeroByID(parameter_->currHeroId);
    // If a skin is shown, the hero isn't owned and the hero's getWay is 0, the hero's goods are
    // priced. If the hero's getWay is 3, say, missing is set but not used, and the price stays
    // with shopItem_.
    const auto missing = hero && !hero->IsOwn ? Goods(GoodsType::Hero, hero->HeroId) : std::nullopt;
    const ShopItem& goods = missing && missing->getWay == 0 ? *missing : *shopItem_;
    const bool isForSale = goods.Is(ShopState::Sell);
    vip->SetActive(false);
    presentButton->SetActive(!isForSale);
    // When the goods aren't for sale, this button just carries the name of the way to get them and
    // can't be clicked.
    presentButton->SetInteractable(false);
    if (isForSale) {
        static constexpr Vector3 places[] = {{-388, -11, 0}, {-168, -11, 0}, {-168, -11, 0}};
        PriceFrame views[2];
        for (std::size_t i = 0; i < std::size(views); ++i)
            views[i] = {.frame = frames[i].get(),
                        .text = priceTexts[i].get(),
                        .frameImg = priceImages[i].get(),
                        .priceBeforeDiscountText = originPrices[i].get()};
        PriceViewHandler::SetItemPrice(&goods, views, places, orText.get());
    } else
        presentText->SetText(goods.GetWayName());
    // Right after turning to another hero the selected skin is still the previous hero's. Its id
    // is replaced by 0, so it isn't used to judge ownership.
    const int skin = skinItemData_ && skinItemData_->heroID == parameter_->currHeroId ? skinItemData_->id : 0;
    // Comes last because, for goods that aren't owned, it overrides what was set above for vip and
    // presentButton.
    SetGetWayState(hero &&
                   ((hero->IsOwnedForever() && skin == hero->DefaultSkinId) || hero->IsOwnThisSkin(skin)));
}

// Sets all three together, so nothing stays visible from the goods shown before.
void LobbyHeroInfoPanel::SetPricePanelActive(bool hero, bool skin, bool prices) {
    buyHeroButton->SetActive(hero);
    buySkinButton->SetActive(skin);
    price->SetActive(prices);
}

bool LobbyHeroInfoPanel::SetHeroPriceView() {
    const int id = parameter_->currHeroId;
    shopItem_ = Goods(GoodsType::Hero, id);
    const SummonerUserHero* const hero = Heroes().GetSummonerUserHeroByID(id);
    if (!shopItem_ || !hero) {
        GameLogging::Fatal(priceFaultCode, "Hero {0} has no price: {1} has no data for it", id,
                           shopItem_ ? "the lobby" : "the shop");
        return false;
    }
    // A hero has no special attributes of its own here; those of its default skin are listed.
    SwitchAttribution(hero->DefaultSkinId);
    // Being on trial doesn't count as owned forever, so such a hero can still be bought. A getWay
    // of 0 means that it is bought directly.
    const bool buyable = !hero->IsOwnedForever() && shopItem_->getWay == 0;
    SetPricePanelActive(buyable, false, buyable);
    return true;
}

bool LobbyHeroInfoPanel::SetSkinPriceView() {
    const int id = skinItemData_ ? skinItemData_->id : 0;
    shopItem_ = Goods(GoodsType::Skin, id);
    const SummonerUserHero* const hero = HeroOfShownSkin();
    if (!shopItem_ || !hero) {
        GameLogging::Fatal(priceFaultCode, "Skin {0} has no price: {1} has no data for it", id,
                           shopItem_ ? "the lobby" : "the shop");
        return false;
    }
    SwitchAttribution(id);
    const SummonerHeroSkin* const skin = hero->GetHeroSkin(id);
    const bool onTrial = skin && skin->ExpireTime != 0;
    // None of these cases shows a price. A skin on trial keeps its buy button, while an owned skin
    // or one with another way to get it has no button at all.
    if (onTrial || (skin && skin->IsOwn) || shopItem_->getWay != 0) {
        SetPricePanelActive(false, onTrial, false);
        return true;
    }
    // The player needs the hero first. If it isn't for sale, the button leads to how to get it.
    const auto heroGoods = Goods(GoodsType::Hero, hero->HeroId);
    // Owned hero: skin button and price. Hero not owned with getWay 0: hero button and price. Hero
    // not owned with getWay 3: hero button without a price.
    SetPricePanelActive(!hero->IsOwn, hero->IsOwn, hero->IsOwn || !heroGoods || heroGoods->getWay == 0);
    return true;
}

void LobbyHeroInfoPanel::SetGetWayState(bool owned) {
    // Giving to a friend doesn't depend on ownership, so this is set before the return for owned
    // goods.
    giveFriendButton->SetActive(shopItem_->Is(ShopState::Give));
    if (owned) return;
    const ShopGetWayItemData* const way =
        shopItem_->getWay ? ShopGetWayItemDataMgr::Instance().Get(shopItem_->getWay) : nullptr;
    // If the way isn't in the table, what SetPriceView has set remains in place.
    if (shopItem_->getWay && !way) return;
    presentButton->SetActive(false);
    vip->SetActive(way != nullptr);
    if (!way) return;
    constexpr int activitiesWayId = 2;   // there isn't one place for all of them
    getWayDescText->SetText(way->GetWayDes());
    // Kept for OnClickBtnLook, which runs later and has no access to way.
    waySkipId_ = way->uiSkip;
    lookButton->SetActive(way->id != activitiesWayId && way->uiSkip != 0);
}

void LobbyHeroInfoPanel::OnClickPriceButton() {
    // Serves the buy button of the hero and the button beside the price.
    const SummonerUserHero* const hero = HeroOfShownSkin();
    if (!hero)
        return GameLogging::Fatal(priceFaultCode, "Can't buy hero {0}: the lobby sent no data for it",
                                  skinItemData_ ? skinItemData_->heroID : 0);
    // Looked up again because shopItem_ may hold a skin's goods, while this button buys the hero.
    const std::optional<ShopItem> goods = Goods(GoodsType::Hero, hero->HeroId);
    if (!goods || !heroItemData_) return;
    // If the hero isn't for sale, its default skin is shown first.
    if (skinItemData_->id != hero->DefaultSkinId && !hero->IsOwn && goods->getWay != 0)
        return skinScrollView->SetCenterItem(0);
    if (LobbyBuyHelper::CheckHeroIsSell(&*goods))
        MessageBox::BuyHero(LobbyBuyHelper::CreateBuyHeroCommon(*goods, *heroItemData_, false, {}));
}

void LobbyHeroInfoPanel::OnBuySkin() {
    if (!shopItem_ || !skinItemData_) return;
    // The shop needs to know the skin, and that it is to be put on, before the dialog opens.
    Shop().skinId = shopItem_->id;
    Shop().autoPutOnSkin = true;
    MessageBox::BuyHero(LobbyBuyHelper::CreateBuySkinCommon(*shopItem_, *skinItemData_, false, {}));
}

void LobbyHeroInfoPanel::OnGiveFriends() {
    if (!skinItemData_) return;
    const SummonerUserHero* const hero = HeroOfShownSkin();
    if (!hero)
        return GameLogging::Fatal(priceFaultCode, "Can't give hero {0}: the lobby sent no data for it",
                                  skinItemData_->heroID);
    const GoodsType kind = skinItemData_->id == hero->DefaultSkinId ? GoodsType::Hero : GoodsType::Skin;
    Core()->UI().Show("LobbyGiveFriendsPanel", {giftId = skinItemData_->id, giftStore = kind});
}

void LobbyHeroInfoPanel::OnClickBtnLook() {
    if (!skinItemData_)
        return GameLogging::Fatal(priceFaultCode, "Can't show a skin's source: no skin selected");
    if (!HeroOfShownSkin())
        return GameLogging::Fatal(priceFaultCode,
                                  "Can't show the source of hero {0}: the lobby sent no data for it",
                                  skinItemData_->heroID);
    // 0 means that there is nowhere to lead to.
    if (waySkipId_ > 0) UIHelper::UISkip(waySkipId_);
}

// ---- Leading to other screens

void LobbyHeroInfoPanel::OnClickOpenStoryPanel() {
    if (!heroItemData_) return;
    // The picture is that of the selected skin, or empty if none is selected yet.
    const StoryData story{heroItemData_->Name(), heroItemData_->HeroStory(),
                          skinItemData_ ? skinItemData_->skinPicturePath : "", heroItemData_->HeroSlogan()};
    Core()->UI().Show("LobbyHeroStoryPanel", {heroStory = story});
}

void LobbyHeroInfoPanel::OnClickEquipPanel() {
    constexpr int equipmentSkipId = 1430;
    // Set before the skip, so that the equipment screen can find the hero when it opens.
    HeroRecomEquipHeroMgr::Instance().WillSelectHero = parameter_ ? parameter_->currHeroId : 0;
    UIHelper::UISkip(equipmentSkipId);
}

void LobbyHeroInfoPanel::OnClickBackButton() {
    BackUI();
    // Both events are raised whenever the player goes back, so for their listeners they are no
    // proof that something was bought.
    Raise(Event::UPDATE_HERO_UPSERT_VIEW);
    Raise(Event::UPDATE_SKIN_UPSERT_VIEW);
}

void LobbyHeroInfoPanel::OnBtnCampWillClick() { H5PathHelp::SetH5URL(H5PathType::CampWill); }
void LobbyHeroInfoPanel::OnDiamonds() { Raise(Event::SHOW_RechargePanel); }

void LobbyHeroInfoPanel::ShowCurrency(int item, const UIComponent& anchor) {
    // The description is placed at the anchor, not at the point that was touched.
    ShowItemDescription(*Core(), item, anchor.rectTransform().WorldPosition());
}

void LobbyHeroInfoPanel::OnCurrencyUp() { Core()->UI().Hide("LobbySmallDescriptionPanel"); }
