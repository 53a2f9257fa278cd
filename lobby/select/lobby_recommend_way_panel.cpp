/*
 * Shows which teammates want which lane and lets the player choose one. OnRefreshRecommendWay
 * redraws the lane lists, the choice rows and the lights from RecommendWayMgr and OwnChoice. A
 * click on a choice row sends the lane to the lobby, after a question if it doesn't suit the hero.
 * The panel keeps no state of its own about the choice, so the display moves only with the next
 * refresh.
 */
#include "lobby/select/lobby_recommend_way_panel.h"
#include "core/panels/windows/window.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/select/events.h"
#include "lobby/select/own_choice.h"

namespace GameUI {
using GameData::RecommendWay::RecommendWayMgr;

namespace {
RecommendWayMgr& Ways() { return RecommendWayMgr::Instance(); }
}   // namespace

void LobbyRecommendWayPanel::OnShow() {
    Listen<&LobbyRecommendWayPanel::OnRefreshRecommendWay>(LobbyEvent::LOBBY_ROOM_REFRESH_RECOMMEND_WAY);
    Listen<&LobbyRecommendWayPanel::CloseUI>(
        LobbyEvent::CONFIRMED_SELECT_HERO);   // the skins appear and would cover it
    // Draws the present state at once, since the event only reports later changes.
    OnRefreshRecommendWay();
}

void LobbyRecommendWayPanel::OnRefreshRecommendWay() {
    // Way values start at 1, so lists[0] shows Way(1) and lists[4] shows Way(5). The lists must be
    // declared in that order.
    for (int lane = 0; lane < laneCount; ++lane)
        lists[lane]->Show(Ways().GetWayView(Way(lane + 1))->ViewLs());
    selectWayList->SetCount(laneCount);
    const Way ownWay = OwnChoice().CurWay;
    // There are six lights for five lanes: the jungle has two, which go on and off together.
    for (const auto& [light, way] : {std::pair(&upEffect, Way::Way_Up),
                                     {&middleEffect, Way::Way_Middle},
                                     {&downEffect, Way::Way_Down},
                                     {&assistEffect, Way::Way_Assist},
                                     {&upJungleEffect, Way::Way_Jungle},
                                     {&downJungleEffect, Way::Way_Jungle}})
        (*light)->SetActive(ownWay == way);
}

void LobbyRecommendWayPanel::RecommendWayListUIListItemBusiness::OnRefresh() {
    const auto one = Entry(Ways().GetWayView(way)->ViewLs());
    if (!one) return;
    hasBar->SetActive(!one->Empty());
    emptyBar->SetActive(one->Empty());
    // An empty entry has no hero or teammate to show, so it fills the note and returns before the
    // code that reads them.
    if (one->Empty()) {
        // The support's bubble is mirrored, but not its texts.
        const Vector3 scale{way == Way::Way_Assist ? -1.f : 1.f, 1, 1};
        // The texts get the same scale as the bubble, which cancels its mirroring for them: -1
        // times -1 is 1.
        for (UIComponent* const part : {bubble.get(), static_cast<UIComponent*>(wayText.get()),
                                        static_cast<UIComponent*>(descText.get())})
            part->UiRect().SetScale(scale);
        if (const auto* const row = Ways().GetRecommendWayDesData(way)) {
            wayText->SetText(row->LackWay());
            descText->SetText(row->LackWayDes());
        }
        return;
    }
    if (const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(one->HeroId))
        headIcon->SetSprite(hero->roundHeadPath);
    const bool isOwn = one->SummonerUid == SummonerMgr::Instance().PlayerUid;
    selfFrame->SetActive(isOwn);
    otherFrame->SetActive(!isOwn);
}

void LobbyRecommendWayPanel::SelectWayListUIListItemBusiness::OnRefresh() {
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(OwnChoice().HeroId());
    // Without a known hero there are no lanes to compare, and the tip stays hidden.
    tip->SetActive(hero && std::ranges::find(hero->ways, RowWay()) != hero->ways.end());
    if (const auto* const row = Ways().GetRecommendWayDesData(RowWay())) wayText->SetText(row->WayDes());
    selected->SetActive(OwnChoice().CurWay == RowWay());
}

void LobbyRecommendWayPanel::SelectWayListUIListItemBusiness::OnSelectBtnClick() {
    const HeroItemData* const hero = HeroItemDataMgr::Instance().Need(OwnChoice().HeroId());
    if (!hero) return;
    // A lane that suits the hero is sent without asking.
    if (std::ranges::find(hero->ways, RowWay()) != hero->ways.end()) return SendProtocolToLobby(RowWay());
    std::string betterLanes;
    // Joins the names pair by pair: for three lanes, the text for the first two becomes the first
    // part of the next one. A lane without a table row is skipped.
    for (const Way way : hero->ways)
        if (const auto* const row = Ways().GetRecommendWayDesData(way))
            betterLanes =
                betterLanes.empty() ? row->WayDes() : LocalText("Text.List", betterLanes, row->WayDes());
    Window::Confirm(LocalText("ChangeRecommendWayConfirm", hero->Name(), hero->FixedPos1(), betterLanes),
                    {.okCallback =
                         [way = RowWay()](bool sure) {
                             // Uses only the copied lane and a static method, so the answer still
                             // works if the row or the panel has gone in the meantime.
                             if (sure) SendProtocolToLobby(way);
                         },
                     .fromLanguage = false});
}

void LobbyRecommendWayPanel::SelectWayListUIListItemBusiness::SendProtocolToLobby(Way way) {
    // Only sends the choice. The selected mark follows OwnChoice().CurWay when the rows are next
    // refreshed.
    MobaRoom::RoomHelper::SendSelected(MobaRoom::ConfirmDataType::way, int(way));
}
}   // namespace GameUI
