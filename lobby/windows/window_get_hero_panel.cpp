/*
 * Presents gained heroes and skins, either a single one or a list that is worked off from the
 * front. OnShow stores the input and ShowEntry displays the current entry; OK removes it and shows
 * the next. After the last one the window closes, may give the hint about ranked games and runs
 * the opener's callback. Hero and skin updates also refresh the count on display.
 */
#include "lobby/windows/window_get_hero_panel.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/start/events.h"
#include "core/ui/actions/ua_component.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/heropages/events.h"
#include "lobby/profile/rank_names.h"
#include "lobby/share/events.h"
#include "lobby/windows/events.h"

using namespace GameUI;

void WindowGetHeroPanel::OnInit(UIPanel&) {
    shareButton->SetActive(DefineConfigMgr::SupporSharePermission);
    // This subscription is held in listening_ until OnDeinit, so the callback can be dropped at
    // any time in between, not just after OnShow.
    ListenTo<&WindowGetHeroPanel::ClearOkCallBack>(listening_, this, LobbyEvent::LOBBY_USER_MESSAGE_CLEAR);
}

void WindowGetHeroPanel::OnShow() {
    const auto input = GetIntentValue(heroWindow);
    // An id of 0 is fine when there is a list, because the entries then come from the list.
    if (input.id == 0 && input.dataList.empty()) return;
    heroData_ = input;
    Listen<&WindowGetHeroPanel::OnRefreshCount>(LobbyEvent::UPDATE_HERO_UPSERT_VIEW);
    Listen<&WindowGetHeroPanel::OnRefreshCount>(LobbyEvent::UPDATE_SKIN_UPSERT_VIEW);
    ShowEntry();
}

void WindowGetHeroPanel::ShowEntry() {
    // Without a list, the input itself is the one entry.
    shown_ = heroData_.dataList.empty() ? GetHeroOrSkinWindow{heroData_.id, heroData_.type}
                                        : heroData_.dataList.front();
    // Set again for each entry, but called only after the last one.
    okAction_ = heroData_.callBack;
    WwiseHelper::PostUISoundEvent("ui_pop_tips");
    if (shown_.type == HeroType::Hero) ShowGetItemHeroPanel(shown_.id);
    if (shown_.type == HeroType::Skin) ShowGetItemSkinPanel(shown_.id);
    if (UAComponent* const action = bottomLayer->GetTool<UAComponent>()) action->Play(1);
    showEffect->Play(1186);
}

void WindowGetHeroPanel::ShowLayers(bool isHero) {
    for (UIComponent* const control : {titleHeroImage.get(), subNameLayer.get()}) control->SetActive(isHero);
    for (UIComponent* const control : {titleSkinImage.get(), subNameLayerSkin.get()})
        control->SetActive(!isHero);
    posIconImage->SetActive(isHero);
    // The count depends on shown_, so ShowEntry must set that before it comes here.
    OnRefreshCount();
}

void WindowGetHeroPanel::ShowGetItemHeroPanel(int heroId) {
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(heroId);
    if (!hero)
        return GameLogging::Error("Can't show a reward: hero {0} is missing from the hero table", heroId);
    heroNameText->SetText(hero->Name());
    heroPosText->SetText(hero->FixedPos1() + "/" + hero->FixedPos2());
    if (!hero->jobIconPath.empty()) posIconImage->SetSprite(hero->jobIconPath);
    tagImage->SetActive(false);
    ShowLayers(true);
    const int skinId = HeroIDDataMgr::Instance().GetHeroDefaultSkinId(heroId);
    const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(skinId);
    // The name, position and layers are set by now, so a missing skin leaves out only the picture.
    if (!skin)
        return GameLogging::Error("Can't show a reward: skin {0} is missing from the skin table", skinId);
    heroPicture->SetTexture(skin->skinPicturePath);
}

void WindowGetHeroPanel::ShowGetItemSkinPanel(int skinId) {
    const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(skinId);
    if (!skin)
        return GameLogging::Error("Can't show a reward: skin {0} is missing from the skin table", skinId);
    // Both table rows are looked up before a control is touched, so a missing one can't leave a
    // skin's name beside another hero's.
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(skin->heroID);
    if (!hero)
        return GameLogging::Error("Can't show a reward: hero {0} is missing from the hero table",
                                  skin->heroID);
    heroNameText->SetText(skin->Name());
    subNameSkinText->SetText(hero->Name());
    heroPicture->SetTexture(skin->skinPicturePath);
    // The tag's place is worked out from the size of the picture. If that fails, the tag is
    // hidden, so one from an earlier skin doesn't remain.
    if (!SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(
            *tagImage, skin, heroPicture->rectTransform().Size(),
            SkinItemTagPosRatiodataMgr::WindowGetHeroPanel))
        tagImage->SetActive(false);
    ShowLayers(false);
}

void WindowGetHeroPanel::OnRefreshCount() {
    const auto show = [&](const char* key, int count) {
        // A count given by the opener wins over the player's own: with HeroCount 12 and 30 heroes
        // owned the text says 12, with HeroCount 0 it says 30.
        heroCountText->SetText(LocalText(key, heroData_.HeroCount != 0 ? heroData_.HeroCount : count));
    };
    if (shown_.type == HeroType::Hero)
        show("WindowGetHero.Count.Hero", SummonerUserHeroManager::Instance().OwnHeroCount());
    if (shown_.type == HeroType::Skin)
        show("WindowGetHero.Count.Skin", SummonerUserHeroManager::Instance().OwnSkinCount());
}

void WindowGetHeroPanel::OnClickOK() {
    auto& left = heroData_.dataList;
    // With three entries, the first two clicks show the next one and the third closes the window.
    // A single entry has no list and closes at once.
    if (!left.empty()) left.erase(left.begin());
    if (!left.empty()) return ShowEntry();
    CloseUI();

    const bool isHero = shown_.type == HeroType::Hero;
    const UserInfoManager& user = UserInfoManager::Instance();
    // The hero count must equal the configured one, while the level may be higher. If 5 heroes are
    // required, the hint comes at 5 owned heroes and not again at 6.
    const RankConfig* const rank = UserRankNameIconDataMgr::Instance().GetRankConfig();
    // Tells players that they can now play ranked games.
    if (isHero && rank &&
        SummonerUserHeroManager::Instance().OwnHeroCount() ==
            rank->GetIntParam(ERankConfigType::RankHeroCount) &&
        user.Level.Value() >= rank->GetIntParam(ERankConfigType::RankLevel))
        Window::GetRankDataHint(0, user.RankLevel.Value());
    // The member is emptied before the call, so a callback that opens this window again can store
    // a new one without losing it afterwards.
    std::exchange(okAction_, {})();
    if (isHero && shown_.id >= 1) Raise(LobbyEvent::SELECT_DYE_HERO, shown_.id);
}

void WindowGetHeroPanel::OnShareClick() {
    if (shown_.type == HeroType::Skin) Raise(LobbyEvent::SHARE_TYPE_GETSKIN_SHARE, shown_.id);
    if (shown_.type == HeroType::Hero && shown_.id) Raise(LobbyEvent::SHARE_TYPE_GETHERO_SHARE, shown_.id);
}
