/*
 * Reacts to the view events that the room's state controller raises when a state is entered or
 * left. Apart from the idle one, the handlers first hide what belongs to other stages, on Enter
 * and Exit alike; a panel is opened only on Enter, and only if RoomMgr allows the view to change.
 * SetFSMViewPanel works out the room's own screen and keeps its name in teamingPanelName_, which
 * later events use to show or hide that screen.
 */
#include "lobby/rooms/room_fsm_view_controller.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/lobby_arena_group_panel.h"

namespace MobaRoom {
namespace {
namespace Event = RoomEventDefine;
using GameUI::UIHelper;

constexpr const char* mainPanel = "LobbyMainNewPanel";
constexpr const char* socialPanel = "LobbyDetachedRoomPanel";
// Bars that lead back to the room from other screens.
constexpr const char* teamingBar = "LobbyRoomShrinkingPanel_Teaming";
constexpr const char* matchBar = "LobbyRoomShrinkingPanel_Match";

// True comes only from the hero selection handler; the other stages pass false.
void CloseConfirm(bool accepted) { Raise(LobbyEvent::LOBBY_EXIT_MATCHSURE, accepted); }

// Hiding comes first so that a panel that is already open is opened anew.
void Reopen(const char* panel) {
    UIHelper::HidePanel(panel);
    UIHelper::ShowPanel(panel);
}

// Stages with a time limit bring players back from the last battle's results; the lobby then shows the stage.
bool ReturnToLobby(const RoomFSMArgs& args) {
    const UserInfoManager& user = UserInfoManager::Instance();
    const bool seesResults =
        user.IsInBattleDetail() || user.UserState.Value() == UIEnum::UserState::BattleEnd;
    // On Exit this is false too, but the callers then stop at IsEntering, so false alone doesn't
    // mean that a panel opens.
    if (args.action != FSMAction::Enter || !seesResults) return false;
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    return true;
}

bool IsEntering(const RoomFSMArgs& args, const char* handler) {
    // CanUpdateView is asked only on Enter, as the first condition already ends the check for
    // Exit.
    return args.action == FSMAction::Enter && RoomMgr::Instance().CanUpdateView(handler);
}

// Empty if there is none for a ranked team of that size.
const char* PanelOf(const RoomInfo& room) {
    // The target is checked before the type, so a ranked room with this target gets the social
    // panel as well.
    if (room.RoomTarget == RoomTarget::Soclial) return socialPanel;
    if (IsRanked(room.Type)) {
        switch (MaxPlayerNumType(room.MaxPlayerNum)) {
        case MaxPlayerNumType::fiveType: return "LobbyArena5RankRoomPanel";
        case MaxPlayerNumType::doubleType: return "LobbyArenaRankRoomPanel";
        case MaxPlayerNumType::singleType: return "LobbyArenaRankInfoPanel";
        default: return "";
        }
    }
    const char* const panel = ModeOf(room.Type).panel;
    return *panel ? panel : mainPanel;
}
}   // namespace

void HideRoomWindows() {
    // Goes through the accept panels of all modes rather than the current room's, so it needs no
    // current room.
    for (const Mode& mode : Modes()) UIHelper::HidePanel(mode.acceptPanel);
    UIHelper::HidePanel(teamingBar);
    UIHelper::HidePanel(matchBar);
}

void RoomFSMViewController::OnEnable() {
    using This = RoomFSMViewController;
    Listen<&This::OnFSMStateViewIdle>(Event::ROOM_FSM_VIEW_STATE_IDLE);
    Listen<&This::OnFSMStateViewTeaming>(Event::ROOM_FSM_VIEW_STATE_TEAMING);
    Listen<&This::OnFSMStateViewMatching>(Event::ROOM_FSM_VIEW_STATE_MATCHING);
    Listen<&This::OnFSMStateViewConfirmMatch>(Event::ROOM_FSM_VIEW_STATE_CONFIRMMATCH);
    // Both hero stages share one handler, so moving from choosing to ready shows the panel again
    // and raises its events again.
    Listen<&This::OnFSMStateViewSelectHero>(Event::ROOM_FSM_VIEW_STATE_SELECTHERO_SELECT);
    Listen<&This::OnFSMStateViewSelectHero>(Event::ROOM_FSM_VIEW_STATE_SELECTHERO_READY);
    Listen<&This::OnFSMStateViewEnterBS>(Event::ROOM_FSM_VIEW_STATE_ENTERBS);
}

void RoomFSMViewController::SetFSMViewPanel() {
    // An empty result keeps the earlier name. The name can therefore still be empty if none was
    // ever found, which is why the handlers test it before use.
    if (const std::string panel = PanelOf(Info()); !panel.empty()) teamingPanelName_ = panel;
}

bool RoomFSMViewController::HasOneSeat() const {
    return Info().MaxPlayerNum == int(MaxPlayerNumType::singleType) || Info().Type == RoomType::Match1V1;
}

void RoomFSMViewController::OnFSMStateViewIdle(const RoomFSMArgs& args) {
    if (!IsEntering(args, "OnFSMStateViewIdle")) return;
    UIHelper::HidePanel(teamingBar);
    UIHelper::HidePanel(matchBar);
    CloseConfirm(false);
    UIHelper::HidePanel(socialPanel);
    UIHelper::ShowPanel(mainPanel);
}

void RoomFSMViewController::OnFSMStateViewTeaming(const RoomFSMArgs& args) {
    // These two calls come before IsEntering, so they also run on Exit and when RoomMgr doesn't
    // allow the view to change.
    UIHelper::HidePanel(matchBar);
    CloseConfirm(false);
    if (args.action == FSMAction::Exit && !teamingPanelName_.empty()) UIHelper::HidePanel(teamingBar);
    if (!IsEntering(args, "OnFSMStateViewTeaming")) return;
    SetFSMViewPanel();
    // staysOnPage holds back only the room's screen; the bar and the chat still start.
    if (!teamingPanelName_.empty() && !This().staysOnPage) UIHelper::ShowPanel(teamingPanelName_);
    if (!HasOneSeat()) Reopen(teamingBar);
    Raise(LobbyEvent::LOBBY_ENTER_ROOM_CHAT);
}

void RoomFSMViewController::OnFSMStateViewMatching(const RoomFSMArgs& args) {
    UIHelper::HidePanel(teamingBar);
    if (args.action == FSMAction::Enter) {
        if (!RoomMgr::Instance().CanUpdateView("OnFSMStateViewMatching")) return;
        SetFSMViewPanel();
        Reopen(matchBar);
        // Players without teammates wait on the main screen, the others on the room's own.
        if (!teamingPanelName_.empty() && !This().staysOnPage)
            UIHelper::ShowPanel(HasOneSeat() ? mainPanel : teamingPanelName_);
        Raise(LobbyEvent::LOBBY_ENTER_ROOM_CHAT);
    } else if (args.action == FSMAction::Exit) {
        UIHelper::HidePanel(matchBar);
    }
    Raise(LobbyEvent::ROOM_TEAM_MATCH_VIEW, args.action);
}

void RoomFSMViewController::OnFSMStateViewConfirmMatch(const RoomFSMArgs& args) {
    UIHelper::HidePanel(teamingBar);
    UIHelper::HidePanel(matchBar);
    UIHelper::HidePanel(socialPanel);
    // Not on Enter, when the question is about to be shown.
    if (args.action == FSMAction::Exit) CloseConfirm(false);
    if (ReturnToLobby(args) || !IsEntering(args, "OnFSMStateViewConfirmMatch")) return;
    UIHelper::ShowPanel(ModeOf(Info().Type).acceptPanel);
    // Works the name out again, since the earlier handlers may have been stopped before they set
    // it, and the screen to hide next would then be unknown.
    SetFSMViewPanel();
    if (!teamingPanelName_.empty()) UIHelper::HidePanel(teamingPanelName_);
    Raise(LobbyEvent::LOBBY_EXIT_ROOM_CHAT);
}

void RoomFSMViewController::OnFSMStateViewSelectHero(const RoomFSMArgs& args) {
    UIHelper::HidePanel(teamingBar);
    UIHelper::HidePanel(matchBar);
    CloseConfirm(true);
    if (ReturnToLobby(args) || !IsEntering(args, "OnFSMStateViewSelectHero")) return;
    // Referees open the same panel as the players, but as observers.
    UIHelper::ShowPanel("LobbyArenaGroupPanel", {isObserving = Info().IsPlayerReferee()});
    Raise(LobbyEvent::ROOM_BS_COUNTDOWNTIME_VIEW);
    Raise(LobbyEvent::LOBBY_EXIT_ROOM_CHAT);
}

void RoomFSMViewController::OnFSMStateViewEnterBS() {
    UIHelper::HidePanel(teamingBar);
    UIHelper::HidePanel(matchBar);
    CloseConfirm(false);
}
}   // namespace MobaRoom
