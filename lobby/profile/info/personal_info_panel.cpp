/*
 * Runs the two profile panels on a shared frame. ProfileFrame listens for the events that switch
 * tabs or open smaller panels, and puts a blurred skin picture behind the tabs; its subclasses
 * choose the skin through SkinId. Showing and hiding form a pair: OnShow takes a blurred texture
 * from the camera, and OnHide gives it back, closes the smaller panels and clears the battle
 * statistics.
 */
#include "lobby/profile/info/personal_info_panel.h"
#include "core/ui/ui_camera.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/common/top_bar.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/profile/events.h"
#include "lobby/profile/info/battle_notes.h"
#include "lobby/records/battle_statistics.h"
#include "lobby/seasons/events.h"

using namespace GameUI;
namespace Event = LobbyEvent;

void ProfileFrame::OnInit(UIPanel& panel) {
    UINavigation::AddTo(panel, "Title.PersonalInfo");
    tabs->AddParameter("Notes", {notesOpenType = NotesOpenType::TabClick});
}

void ProfileFrame::OnShow() {
    Listen<&ProfileFrame::OnWantedTab>(Event::LOBBY_PERSONAL_PAGE_TAB);
    Listen<&ProfileFrame::OnHistory>(Event::LOBBY_HISTORYRANK_UPDATE);
    Listen<&ProfileFrame::OnShowHistory>(Event::LOBBY_PERSONAL_SHOW_HISTORYRANK);
    Listen<&ProfileFrame::OnShowCredit>(Event::LOBBY_PERSONAL_SHOW_CREDITDES);
    Listen<&ProfileFrame::OnShowKda>(Event::LOBBY_PERSONAL_SHOW_KDADES);
    ShowBackground();
}

// This merely asks for the ranks. Their panel opens in OnHistory, when LOBBY_HISTORYRANK_UPDATE
// comes in.
void ProfileFrame::OnShowHistory() { Raise(Event::LOBBY_REQUEST_LADDER_HISTORYRANK); }

void ProfileFrame::ShowBackground() {
    constexpr int defaultSkinId = 102200;
    const SkinItemDataMgr& skins = SkinItemDataMgr::Instance();
    const int wantedSkinId = SkinId();
    const SkinItemData* skin = skins.Get(wantedSkinId);
    // An id below 1 asks for the default picture, so it isn't reported; a positive id that the
    // table lacks is. Both then fall back to the default skin, and after that to the first one in
    // the table.
    if (!skin && wantedSkinId > 0)
        GameLogging::Fatal(faultCode_, "Skin {0}, shown behind the profile, is missing from the skin table",
                           wantedSkinId);
    if (!skin) skin = skins.Get(defaultSkinId);
    if (!skin && !skins.All().empty()) skin = &skins.All().front();
    GameLogic::UICamera* const camera = GameLogic::UICamera::Instance();
    // Needs the skin and the camera, as the camera does the blurring. Without either there is no
    // picture and the background is hidden, so the call below can use the camera without another
    // check.
    const Ref<Texture> picture =
        skin && camera ? Core()->Resource().GetRes<Texture>(skin->skinPicturePath) : nullptr;
    bgHeroBlur->SetActive(bool(picture));
    constexpr float timeStep = 0.05f, blurAmount = 1.2f, darken = 0.8f;
    constexpr int iterations = 25;   // as many of them as the camera does
    if (picture)
        bgHeroBlur->SetTexture(camera->GetBlurredTexture(picture, timeStep, iterations, blurAmount, darken));
}

void ProfileFrame::OnHide() {
    // The texture is set if ShowBackground got a blurred one, so there is something to give back.
    // The camera is fetched anew, as it may be gone by now.
    if (bgHeroBlur->texture()) {
        bgHeroBlur->RecycleTexture();
        if (GameLogic::UICamera* const camera = GameLogic::UICamera::Instance()) camera->ReleaseTexture();
    }
    for (const char* const panel : {"LobbyPersonalInfoHistoryRankPanel", "LobbyPersonalInfoCreditDesPanel",
                                    "LobbyPersonalInfoKDAStatePanel"})
        if (Core()->UI().IsShow(panel)) Core()->UI().Hide(panel);
    BattleStatisticsManager::Instance().Clear();
}

void LobbyPersonalInfoPanel::OnShow() {
    ProfileFrame::OnShow();
    Listen<&LobbyPersonalInfoPanel::RefreshRed>(Event::REFRESH_CUSTOM_REDPOS, Event::LOBBY_CREDIT_REDREFRESH,
                                                SocialityEventDefine::RefreshNameplate);
    // The events tell of later changes; this call sets the red points as they are on opening.
    RefreshRed();
}

void LobbyPersonalInfoPanel::RefreshRed() {
    RedPointMgr& points = RedPointMgr::Instance();
    attributeRedImage->SetActive(points.GetRedTypeState(RedPointType::NamePlateRed));
    creditRedImage->SetActive(points.GetRedTypeState(RedPointType::Credit));
}

int LobbyPersonalInfoPanel::SkinId() const {   // worn by the player's most practiced hero
    const MasteryNetWorkData* const best = MasteryMgr::Instance().GetTopMasteryHero();
    const SummonerUserHero* const hero =
        best ? SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(best->heroId) : nullptr;
    // Without a hero, or with one the player doesn't own, 0 leads ShowBackground to the default
    // picture.
    return hero && hero->IsOwn ? hero->PutOnSkinId : 0;
}

void LobbyObserveUserInfoPanel::OnShow() {
    ProfileFrame::OnShow();
    // The exchange returns the old id by value, while the right side refers to the member and is
    // read after it has been replaced, so this compares the old player with the new one. Another
    // player starts on the first page named here; reopening the same player leaves the tab as it
    // was.
    if (std::exchange(recordRoleId_, ObserveUserInfoMgr::Instance().UID()) != recordRoleId_)
        tabs->SelectRadio("Attribute");
}

int LobbyObserveUserInfoPanel::SkinId() const {
    const Ref<UserSundryData> player = ObserveUserInfoMgr::Instance().curData;
    return player ? player->baseData->skinId : 0;
}
