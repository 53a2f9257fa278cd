/*
 * Shows the skins of one player's hero in a 3D scroll view and keeps them in step with that
 * player. Setting the viewer subscribes to the player's notifiers; a new hero leads to
 * RefreshSkins, which replaces the shared list of ids and rebuilds the view. The items then read
 * their skin from that list by index, and work out from the viewer, the local player's heroes and
 * the referee role what to show and which button to offer. Clicks go to the panel's skin delegate.
 */
#include "lobby/select/draft/lobby_bp_hero_info_panel.h"
#include "core/ui/ui_tools.h"
#include "lobby/activities/all_hero_activity.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/heropages/events.h"
#include "lobby/items/prop_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/select/draft/events.h"
#include "lobby/select/draft/lobby_bp_helper.h"
#include "lobby/shop/events.h"

namespace GameUI {

static bool IsReferee() { return SummonerMgr::Instance().IsReferee(); }

// The view gets the list object once. RefreshSkins later changes the ids inside that object, so
// replacing skins_ itself would leave the items with the old list.
void LobbyBPHeroInfoPanel::OnInit(UIPanel&) {
    skinScrollView->CreateUI3DBusinessHandler = [this] { return make<LobbyBPHeroInfoSkinIndex>(*this); };
    skinScrollView->param = skins_;
}

void LobbyBPHeroInfoPanel::OnShow() {
    Listen<&This::Refresh>(LobbyEvent::UPDATE_HERO_UPSERT_VIEW);
    Listen<&This::OnRefereeSelectWatcher>(LobbyBPEventDefine::NotifyView_BPReferee_SelectWatcher);
    Listen<&This::Refresh>(LobbyBPEventDefine::NotifyView_RespHeroSkinInfo);
    Listen<&This::RefreshSkins>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    viewer_.SetContext(LobbyBPHelper::ShownPlayer());
}

// Each subscription goes through watching_, so OnRemoveViewer can drop them together when the
// viewer changes or the panel hides.
void LobbyBPHeroInfoPanel::OnSetViewer(Summoner* viewer) {
    viewer->SummonerViewNotifier.AddListener(watching_.listener(this));
    viewer->SummonerInfo->HeroIDNotifier.AddListener(watching_.bind<&This::OnHeroID>(this));
    viewer->SummonerInfo->HeroSkinIDNotifier.AddListener(watching_.bind<&This::OnHeroSkinID>(this));
}

// With 0 no hero is chosen yet, and the list stays as it is. For a referee the skins are drawn at
// once, and the items are refreshed again on NotifyView_RespHeroSkinInfo.
void LobbyBPHeroInfoPanel::OnHeroID(int heroId) {
    if (heroId == 0) return;
    if (IsReferee()) LobbyBPHelper::RequestHeroSkin(Viewer()->InstanceID(), heroId);
    RefreshSkins();
}

// The table lookup also guards the later uses of Viewer(): without a viewer the id is 0, which
// must not be a hero in the table.
void LobbyBPHeroInfoPanel::RefreshSkins() {
    const int heroId = Viewer() ? Viewer()->SummonerInfo->HeroId() : 0;
    if (!HeroItemDataMgr::Instance().GetHeroItemData(heroId)) return;
    // The ids must be in place before the view is created, because its items read them by index.
    std::vector<int>& ids = skins_->ids = HeroIDDataMgr::Instance().GetHeroSkinsIdByServer(heroId);
    skinScrollView->CreateScrollView(int(ids.size()));
    const auto worn = std::ranges::find(ids, Viewer()->SummonerInfo->SkinId());
    // With the ids 11, 12 and 13 and 13 worn, item 2 is centred. If the worn skin isn't listed, no
    // centre is set here.
    if (worn != ids.end()) skinScrollView->SetCenterItem(int(worn - ids.begin()));
}

void LobbyBPHeroInfoPanel::OnHeroSkinID(int skinId) {
    if (const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(skinId))
        skin->PlayVoice();
}

// ---- A skin

void LobbyBPHeroInfoPanel::LobbyBPHeroInfoSkinIndex::OnInit() { classicsName->SetActive(false); }

void LobbyBPHeroInfoPanel::LobbyBPHeroInfoSkinIndex::OnRefresh(Object* parameter) {
    const auto* const skins = dynamic_cast<Skins*>(parameter);
    if (!skins || Item()->Index() >= int(skins->ids.size())) return;
    skinId_ = skins->ids[Item()->Index()];
    const SkinItemData* const row = SkinItemDataMgr::Instance().GetSkinItemData(skinId_);
    const SummonerUserHero* const hero =
        SummonerUserHeroManager::Instance().GetSummonerUserHeroBySkinID(skinId_);
    // If one of these is missing, the item keeps the look it had before.
    if (!row || !hero || !panel_.Viewer()) return;
    const bool isDefaultSkin = skinId_ == hero->DefaultSkinId, center = Item()->IsCenter(),
               worn = panel_.Viewer()->SummonerInfo->SkinId() == skinId_;
    ShowName(*row, isDefaultSkin);
    skinImage->SetTextureAsync(row->skinCardPath);
    SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(*tagImage, row, tagContent->UiRect().Size(),
                                                           SkinItemTagPosRatiodataMgr::LobbyBPHeroInfoPanel);

    const std::vector<int>& viewerSkins =
        panel_.Viewer()->SummonerBPInfo->OwnSkins;   // only for other players
    // A referee's answer comes from the watched player's list, a player's from their own hero
    // data. The default skin counts as owned in both cases.
    const bool owned = IsReferee() && !isDefaultSkin
                           ? std::ranges::find(viewerSkins, skinId_) != viewerSkins.end()
                           : isDefaultSkin || hero->IsOwnThisSkin(skinId_);
    // A skin can be usable without being owned. A lent one in the centre that isn't worn keeps its
    // colours and gets the put-on button, but its tip stays empty.
    const bool usable = owned || (!IsReferee() && (PropManager::Instance().HasAllHeroCard ||
                                                   AllHeroAndSkinActivity::LendsSkin(skinId_)));
    UITools::SetGray(*skinImage, !usable);
    tipText->SetText(worn                    ? LocalText("Skin.Dressed")
                     : owned && !IsReferee() ? LocalText("Shop.GetWay0")
                                             : "");
    putOnButton->SetActive(!IsReferee() && center && usable && !worn);
    buyButton->SetActive(!IsReferee() && center && !usable);
    // Only the centred item reports its skin, so listeners don't hear of its neighbours.
    if (center) Raise(LobbyEvent::REFRESH_CENTER_HERO_SKIN, skinId_);
}

// The default skin has a title of its own with two texts, while other skins use skinNameText; just
// one of the two is active. If the default skin is named like its hero, the second text stays
// empty.
void LobbyBPHeroInfoPanel::LobbyBPHeroInfoSkinIndex::ShowName(const SkinItemData& skin, bool isDefaultSkin) {
    classicsName->SetActive(isDefaultSkin);
    skinNameText->SetActive(!isDefaultSkin);
    skinNameText->SetText(skin.Name());
    if (!isDefaultSkin) return;
    const HeroItemData* const hero = HeroItemDataMgr::Instance().Need(skin.heroID);
    classicsHeadText->SetText(skin.Name());
    classicsNameText->SetText(hero && hero->Name() != skin.Name() ? hero->Name() : "");   // once is enough
}

void LobbyBPHeroInfoPanel::LobbyBPHeroInfoSkinIndex::OnClickPutOnSkin() {
    panel_.choice_->SelectSkin(skinId_);
}

void LobbyBPHeroInfoPanel::LobbyBPHeroInfoSkinIndex::OnClickBuySkin() { panel_.choice_->TipBuySkin(skinId_); }
}   // namespace GameUI
