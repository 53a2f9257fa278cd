/*
 * Drives the bar that accompanies the player through the lobby while a room is matching or
 * teaming. The base class runs the clock, puts the bar in a fitting place on the focused page, and
 * swaps the buttons when the focus enters or leaves a room screen. The subclasses supply the
 * clock's start value, the title's key and the event that leads back to the room. They have to set
 * startTimes and call SetViewState before the base OnShow, which starts the clock and presumes the
 * buttons of the Viewing state.
 */
#include "lobby/rooms/screens/lobby_room_bars.h"
#include "base/game_time.h"
#include "core/app/scene_universe.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/page_universe.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_root.h"
#include "lobby/common/top_bar.h"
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
std::string KeyOf(const Ref<Room>& room, const char* Mode::* key) {
    return room ? ModeOf(room->RoomInfo->Type).*key : "";
}

constexpr float wantedPlace = 48;   // preferred left edge of the bar, from the middle of the screen

// The place along the upper edge nearest to wantedPlace where the bar covers no text and no button. It stays
// where it is now if that place is free.
float FreePlace(const UIPanel& screen, float width, float now) {
    // x and y are counted from the middle of the canvas, so its upper edge is at half.y. top and
    // height describe the strip the bar fills and have to agree with top in SpotFor and the height
    // of 54 in PlaceBar.
    constexpr float gap = 8, top = 13, height = 54, widestButton = 300;
    const RectObject& canvas = UIRoot::Instance().Mount();
    const Matrix4 toCanvas = canvas.ToWorld().Inverse();
    const Vector2 half = canvas.Size() / 2;
    std::vector<std::pair<float, float>> taken;
    const auto take = [&](const Vector2& low, const Vector2& high) {
        if (low.y < half.y - top && high.y > half.y - top - height)
            taken.emplace_back(low.x - gap, high.x + gap);
    };
    const auto cornersOf = [&](const UIComponent& control) {
        const auto corners = control.OwnerRect().WorldCorners();
        const Vector3 low = toCanvas.Point(corners[0]), high = toCanvas.Point(corners[2]);
        return std::pair(Vector2(low.x, low.y), Vector2(high.x, high.y));
    };
    for (UIText* const text : screen.Owner().GetAllBelow<UIText>()) {
        if (!text->Visiable() || text->text().empty()) continue;
        const auto [low, high] = cornersOf(*text);
        // A text's rectangle can be larger than its words, so the unused space is cut off
        // according to the alignment. For a rectangle 200 wide and words of 80, centred text loses
        // 60 on both sides, and left-aligned text loses 120 on the right.
        const Vector2 spare{std::max(high.x - low.x - text->preferredWidth(), 0.f),
                            std::max(high.y - low.y - text->preferredHeight(), 0.f)};
        // Counted from the left, and from the top.
        const int column = int(text->alignment()) % 3, row = int(text->alignment()) / 3;
        take({low.x + spare.x * column / 2, low.y + spare.y * (2 - row) / 2},
             {high.x - spare.x * (2 - column) / 2, high.y - spare.y * row / 2});
    }
    // Buttons 300 wide or wider don't block a place, so the bar may lie over them.
    for (const UIButton* const button : screen.Owner().GetAllBelow<UIButton>())
        if (const auto [low, high] = cornersOf(*button); button->Visiable() && high.x - low.x < widestButton)
            take(low, high);

    // If the wanted place is taken, the nearest free one within the screen touches an obstacle, so
    // the two sides of each obstacle serve as candidates. A button from 100 to 180 is taken as 92
    // to 188. For a width of 264 that gives -172 and 188, and 188 is tried first, being 140 away
    // from 48 instead of 220.
    std::vector<float> places{wantedPlace};
    for (const auto& [begin, end] : taken) places.insert(places.end(), {begin - width, end});
    std::ranges::stable_sort(places, {}, [](float place) { return std::abs(place - wantedPlace); });
    // The current place goes first regardless of its distance, which keeps the bar from moving
    // while nothing gets in its way.
    places.insert(places.begin(), now);
    const auto isFree = [&](float place) {
        return place >= gap - half.x && place + width <= half.x - gap &&
               std::ranges::none_of(taken, [&](const auto& other) {
                   // Strict comparisons let the bar touch the widened edge of an obstacle;
                   // otherwise the candidates right beside it would be rejected.
                   return other.first < place + width && other.second > place;
               });
    };
    const auto free = std::ranges::find_if(places, isFree);
    return free == places.end() ? wantedPlace : *free;
}

// The bar's place on a page, from the upper left corner or from the middle, and its width.
constexpr float narrowWidth = 264;

struct Spot {
    float anchor;
    Vector2 position;
    float width = narrowWidth;
};

// The anchor decides what position.x is counted from: 0 is the left edge, 0.5 the middle.
// FreePlace counts from the middle, so its result needs 0.5. now matters in that last case only.
Spot SpotFor(const std::string& page, const UIPanel& screen, float now) {
    constexpr float top = -13;
    if (IsRoomScreen(page)) return {0, {28, -102}, 530};            // the page has a place for it
    if (page == "LobbyMainNewPanel") return {0, {12, -116}, 258};   // the events are beside it
    if (page == "LobbyHeroInfoPanel") return {0, {90, top}};
    if (const auto bars = screen.Owner().GetAllBelow<UINavigation>(); !bars.empty())
        return {0, {bars[0]->PlaceFor(narrowWidth), top}};
    return {0.5f, {FreePlace(screen, narrowWidth, now), top}};
}
}   // namespace

Ref<Room> LobbyRoomBaseShrinkingPanel::CurRoom() { return RoomMgr::Instance().CurRoom(); }

// Forgetting the page makes the next PlaceBar treat it as new and place the bar at once, rather
// than up to 30 frames later.
void LobbyRoomBaseShrinkingPanel::OnShow() {
    placedPage_ = nullptr;
    lastFocus_ = true;   // matches the buttons' current state; the bar may also reappear on another page
    OnSetRoomClock();
    Listen<&LobbyRoomBaseShrinkingPanel::OnSubstitutionMaster>(LobbyEvent::ROOM_SUBSTITUTION_MASTER_VIEW);
}

void LobbyRoomBaseShrinkingPanel::OnHide() {
    if (Clock()) Clock()->StopClock();
    for (const auto* const button : {&mainButton, &closeButton, &roomButton}) (*button)->SetActive(false);
}

void LobbyRoomBaseShrinkingPanel::OnSetRoomClock() {
    if (!CurRoom()) return;
    if (const std::string key = GetRoomTypeKey(); !key.empty()) tipTitleText->SetText(LocalText(key));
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

// The bar lies on the page, below all windows that open there. It covers nothing but a title that leaves no
// space.
void LobbyRoomBaseShrinkingPanel::PlaceBar() {
    const PageUniverse* const page = Page();
    const UIUniverse* const screen = page ? UIUniverseManager::Instance().FindUI(page->Name()) : nullptr;
    if (!screen || !screen->View()) return;
    if (UIUniverse& universe = *Proxy()->Context(); universe.Order() < screen->Order()) universe.Bring2Top();
    constexpr int framesBetweenChecks = 30;   // the page may change when the lobby responds
    const bool isSamePage = std::exchange(placedPage_, page) == page;
    // A new page is handled at once. On the same page one frame in 30 goes on to the search, which
    // walks through the texts and buttons of the screen.
    if (isSamePage && ++framesOnPage_ % framesBetweenChecks) return;
    RectObject& place = bar->rectTransform();
    // On an unchanged page the bar's own x is handed over as the place to keep. An x from another
    // page would say nothing about this one, so there the search starts from wantedPlace.
    const Spot spot =
        SpotFor(page->Name(), *screen->View(), isSamePage ? place.AnchoredPosition().x : wantedPlace);
    place.SetAnchors({spot.anchor, 1}, {spot.anchor, 1});
    place.SetSizeDelta({spot.width, 54});
    place.SetAnchoredPosition(spot.position);
    tipTitleText->SetActive(Focus());   // the bar is too small elsewhere
}

// The buttons are switched only when the focus changes, so what SetViewState chose stays until the
// player enters or leaves a room screen.
void LobbyRoomBaseShrinkingPanel::OnUpdate() {
    PlaceBar();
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

// RoomViewEvent comes from the subclass and tells the room which state's view to enter. If there
// is no room any more, the bar closes and the main page opens instead.
void LobbyRoomBaseShrinkingPanel::OnClickBack() {
    SetViewState(ViewState::Viewing);
    if (const Ref<Room> room = CurRoom())
        return room->RaiseEvent(RoomViewEvent(), RoomFSMArgs{FSMAction::Enter});
    CloseUI();
    Core()->UI().Show("LobbyMainNewPanel");
}

// ---- Matching

void LobbyMatchPanel::OnShow() {
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby_Matching);
    if (const Ref<Room> room = CurRoom()) startTimes = room->RoomInfo->StartMatchTime;
    if (startTimes == 0) startTimes = Clocks::Client().Now();
    SetViewState(ViewState::Viewing);
    LobbyRoomBaseShrinkingPanel::OnShow();
    Listen<&LobbyMatchPanel::OnStartMatch>(RefloatMateEventDefine::ShowRoomStartMatchFx);
}

void LobbyMatchPanel::OnHide() {
    LobbyRoomBaseShrinkingPanel::OnHide();
    matchingEffect->SetActive(false);
    effectRoot->SetActive(false);
}

void LobbyMatchPanel::OnUpdate() {
    // A solo bar has mainButton and roomButton off, as SetViewState leaves them. The base OnUpdate
    // would switch one of them on again when the focus changes, so it is bypassed.
    if (RoomHelper::IsSolo())
        PlaceBar();
    else
        LobbyRoomBaseShrinkingPanel::OnUpdate();
    effectRoot->SetActive(Focus());   // a small bar has room for the time only
}

void LobbyMatchPanel::OnStartMatch() {
    matchingEffect->SetActive(true);
    matchingEffect->Play();
}

void LobbyMatchPanel::SetViewState(ViewState state) {
    LobbyRoomBaseShrinkingPanel::SetViewState(state);
    if (!RoomHelper::IsSolo()) return;
    roomButton->SetActive(false);
    mainButton->SetActive(false);
}

void LobbyMatchPanel::OnClickClose() { Raise(RoomEventDefine::ROOM_REQUEST_CANCEL_MATCH); }

EventWith<RoomFSMArgs, Room> LobbyMatchPanel::RoomViewEvent() const {
    return RoomEventDefine::ROOM_FSM_VIEW_STATE_MATCHING;
}

std::string LobbyMatchPanel::GetRoomTypeKey() const { return KeyOf(CurRoom(), &Mode::matching); }

// ---- Teaming

void LobbyTimeSurplusPanel::OnStart() {
    bgImage->SetColor({180 / 255.f, 180 / 255.f, 180 / 255.f, 250 / 255.f});
}

// The time left has to be read again first, since OnSetRoomClock just hands startTimes to the
// clock.
void LobbyTimeSurplusPanel::OnTime() {
    if (const Ref<Room> room = CurRoom()) startTimes = room->RoomInfo->SurplusLeftTime();
    OnSetRoomClock();
}

void LobbyTimeSurplusPanel::OnShow() {
    if (const Ref<Room> room = CurRoom()) startTimes = room->RoomInfo->SurplusLeftTime();
    SetViewState(ViewState::Viewing);
    LobbyRoomBaseShrinkingPanel::OnShow();
    // The player's answer when another screen asks what to do with the room.
    Listen<&LobbyTimeSurplusPanel::OnClickBack>(LobbyEvent::ROOM_MAIN_BACK_ROOM);
    Listen<&LobbyTimeSurplusPanel::OnUaPlay>(LobbyEvent::LOBBY_ROOM_STATE_UA);
    // A tournament's room starts earlier once everybody is there.
    Listen<&LobbyTimeSurplusPanel::OnTime>(BattleTeamEvent::LOBBYBATTLETEAM_SHOWROOMALERTMSG);
}

void LobbyTimeSurplusPanel::OnUaPlay() { WwiseHelper::PostUISoundEvent("ui_pipei_show"); }
void LobbyTimeSurplusPanel::OnClickClose() { Raise(RoomEventDefine::ROOM_REQUEST_EXIT_TEAMING_ROOM); }

EventWith<RoomFSMArgs, Room> LobbyTimeSurplusPanel::RoomViewEvent() const {
    return RoomEventDefine::ROOM_FSM_VIEW_STATE_TEAMING;
}

std::string LobbyTimeSurplusPanel::GetRoomTypeKey() const {
    const Ref<Room> room = CurRoom();
    // The social variant has a title of its own in place of the mode's teaming text, and applies
    // to Match5V5 alone.
    const bool isSocial = room && room->RoomInfo->Type == RoomType::Match5V5 &&
                          room->RoomInfo->RoomTarget == RoomTarget::Soclial;
    return isSocial ? "Room.BattleType.Match5V5Soclial" : KeyOf(room, &Mode::teaming);
}
}   // namespace GameUI
