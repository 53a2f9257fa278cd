#include "lobby/rooms/screens/lobby_room_bars.h"
#include "core/app/scene_universe.h"
#include "core/app/scene_universe_mgr.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/page_universe.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"
#include "lobby/home/top_bar.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/tournaments/events.h"

namespace GameUI {
using namespace MobaRoom;

namespace {
std::string KeyOf(const Ref<Room>& room, const char* Mode::*key) {
    return room ? ModeOf(room->RoomInfo->Type).*key : "";
}
// How the bar lies on a page: at which of its upper corners, or in the middle, and how wide it is.
constexpr float narrow = 264;
struct Spot {
    float anchor;
    Vector2 at;
    float width = narrow;
};
Spot SpotOn(const std::string& page, const UIPanel& screen) {
    constexpr float top = -13;
    if (IsRoomScreen(page)) return {0, {16, -102}, 530};            // it has a place for it
    if (page == "LobbyMainNewPanel") return {0, {12, -116}, 258};   // beside it are the events
    if (page == "LobbyHeroInfoPanel") return {0, {90, top}};
    const bool titleInTheMiddle = page == "BattleDetailsPanel" || page == "LobbyBattleTeamPromotedTablePanel";
    if (titleInTheMiddle) return {1, {-280, top}};
    if (const auto bars = screen.Owner().GetAllBelow<UINavigation>(); !bars.empty())
        return {0, {bars[0]->PlaceFor(narrow), top}};
    return {0.5f, {48, top}};
}
// Such a match has no room's screen to go back to.
bool IsSolo() { return RoomHelper::IsRankSingle() || RoomHelper::IsMatch1V1(); }
}   // namespace

Ref<Room> LobbyRoomBaseShrinkingPanel::CurRoom() { return RoomMgr::Instance().CurRoom(); }

void LobbyRoomBaseShrinkingPanel::OnShow() {
    placedOn_ = nullptr;
    OnSetRoomClock();
    Listen<&LobbyRoomBaseShrinkingPanel::OnSubstitutionMaster>(LobbyEvent::ROOM_SUBSTITUTION_MASTER_VIEW);
}
void LobbyRoomBaseShrinkingPanel::OnHide() {
    if (Clock()) Clock()->StopClock();
    for (const auto* const button : {&mainButton, &closeButton, &roomButton}) (*button)->SetActive(false);
}
void LobbyRoomBaseShrinkingPanel::OnSetRoomClock() {
    if (!CurRoom()) return;
    if (const std::string key = GetRoomTypeKey(); !key.empty()) tipTitle->SetText(LocalText(key));
    if (!Clock()) return;
    Clock()->SetClock(startTimes, ClockType::HourMinSec);
    Clock()->StartClock();
}
void LobbyRoomBaseShrinkingPanel::OnSubstitutionMaster() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (player && player->IsMaster()) Window::Hint("Room.BecomeNewMaster");
}

const PageUniverse* LobbyRoomBaseShrinkingPanel::Page() {
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    return scene ? scene->FocusPage() : nullptr;
}
bool LobbyRoomBaseShrinkingPanel::Focus() { return Page() && IsRoomScreen(Page()->Name()); }
// It stands on the page, below all windows that open there, and covers nothing but a title that leaves no
// room.
void LobbyRoomBaseShrinkingPanel::Place() {
    const PageUniverse* const page = Page();
    const UIUniverse* const screen = page ? UIUniverseManager::Instance().FindUI(page->Name()) : nullptr;
    if (!screen || !screen->View()) return;
    if (UIUniverse& own = *Proxy()->Context(); own.Order() < screen->Order()) own.Bring2Top();
    if (std::exchange(placedOn_, page) == page) return;
    const Spot spot = SpotOn(page->Name(), *screen->View());
    RectObject& place = bar->rectTransform();
    place.SetAnchors({spot.anchor, 1}, {spot.anchor, 1});
    place.SetSizeDelta({spot.width, 54});
    place.SetAnchoredPosition(spot.at);
    tipTitle->SetActive(Focus());   // elsewhere it is small
}
void LobbyRoomBaseShrinkingPanel::OnUpdate() {
    Place();
    const bool focus = Focus();
    if (std::exchange(lastFocus_, focus) == focus) return;
    roomButton->SetActive(!focus);
    mainButton->SetActive(focus);
}
void LobbyRoomBaseShrinkingPanel::SetViewState(ViewState state) {
    mainButton->SetActive(state == ViewState::Viewing);
    closeButton->SetActive(true);
    roomButton->SetActive(state == ViewState::Shrinking);
}

void LobbyRoomBaseShrinkingPanel::OnClickMain() {
    Core()->UI().Show("LobbyMainNewPanel");
    SetViewState(ViewState::Shrinking);
    if (!CurRoom()) CloseUI();
}
void LobbyRoomBaseShrinkingPanel::OnClickBack() {
    SetViewState(ViewState::Viewing);
    if (const Ref<Room> room = CurRoom()) return room->RaiseEvent(RoomView(), RoomFSMArgs{FSMAction::Enter});
    CloseUI();
    Core()->UI().Show("LobbyMainNewPanel");
}

// ---- Matching

void LobbyMatchPanel::OnShow() {
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby_Matching);
    if (const Ref<Room> room = CurRoom()) startTimes = room->RoomInfo->StartMatchTime;
    if (startTimes == 0) startTimes = GameApp::ClientTime().Now();
    SetViewState(ViewState::Viewing);
    LobbyRoomBaseShrinkingPanel::OnShow();
    Listen<&LobbyMatchPanel::OnStartMatch>(RefloatMateEventDefine::ShowRoomStartMatchFx);
}
void LobbyMatchPanel::OnHide() {
    LobbyRoomBaseShrinkingPanel::OnHide();
    fxMatching->SetActive(false);
    fxRoot->SetActive(false);
}
void LobbyMatchPanel::OnUpdate() {
    IsSolo() ? Place() : LobbyRoomBaseShrinkingPanel::OnUpdate();
    fxRoot->SetActive(Focus());   // a small bar has room for the time only
}
void LobbyMatchPanel::OnStartMatch() {
    fxMatching->SetActive(true);
    fxMatching->Play();
}
void LobbyMatchPanel::SetViewState(ViewState state) {
    LobbyRoomBaseShrinkingPanel::SetViewState(state);
    if (!IsSolo()) return;
    roomButton->SetActive(false);
    mainButton->SetActive(false);
}
void LobbyMatchPanel::OnClickClose() { Raise(RoomEventDefine::ROOM_REQUEST_CANCEL_MATCH); }
int LobbyMatchPanel::RoomView() const { return RoomEventDefine::ROOM_FSM_VIEW_STATE_MATCHING; }
std::string LobbyMatchPanel::GetRoomTypeKey() const { return KeyOf(CurRoom(), &Mode::matching); }

// ---- Teaming

void LobbyTimeSurplusPanel::OnStart() {
    bgImg->SetColor({180 / 255.f, 180 / 255.f, 180 / 255.f, 250 / 255.f});
}
void LobbyTimeSurplusPanel::OnTime() {
    if (const Ref<Room> room = CurRoom()) startTimes = room->RoomInfo->SurplusLeftTime();
    OnSetRoomClock();
}
void LobbyTimeSurplusPanel::OnShow() {
    if (const Ref<Room> room = CurRoom()) startTimes = room->RoomInfo->SurplusLeftTime();
    SetViewState(ViewState::Viewing);
    LobbyRoomBaseShrinkingPanel::OnShow();
    // The player's answer when another screen asks him what becomes of his room.
    Listen<&LobbyTimeSurplusPanel::OnClickBack>(LobbyEvent::ROOM_MAIN_BACK_ROOM);
    Listen<&LobbyTimeSurplusPanel::OnUaPlay>(LobbyEvent::LOBBY_ROOM_STATE_UA);
    // A tournament's room begins sooner once all are there.
    Listen<&LobbyTimeSurplusPanel::OnTime>(BattleTeamEvent::LOBBYBATTLETEAM_SHOWROOMALERTMSG);
}
void LobbyTimeSurplusPanel::OnUaPlay() { WwiseHelper::PostUISoundEvent("ui_pipei_show"); }
void LobbyTimeSurplusPanel::OnClickClose() { Raise(RoomEventDefine::ROOM_REQUEST_EXIT_TEAMING_ROOM); }
int LobbyTimeSurplusPanel::RoomView() const { return RoomEventDefine::ROOM_FSM_VIEW_STATE_TEAMING; }
std::string LobbyTimeSurplusPanel::GetRoomTypeKey() const {
    const Ref<Room> room = CurRoom();
    const bool social = room && room->RoomInfo->Type == RoomType::Match5V5 &&
                        room->RoomInfo->RoomTarget == RoomTarget::Soclial;
    return social ? "Room.BattleType.Match5V5Soclial" : KeyOf(room, &Mode::teaming);
}
}   // namespace GameUI
