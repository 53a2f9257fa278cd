/*
 * Queues requests from other players, decides when UserCheckPanel may show them, and leads through
 * the notices of a new level or rank and the screens after a battle. Requests are stored in
 * UserMessageDataMgr; CheckShowMessage copies those that may be shown now to showMessageList_, and
 * the panel gets the last of them by event. What has to wait is marked by canShowPending_, which
 * OnUpdate checks until the player is free. After a battle, OnTask picks the screen that follows
 * the finished one.
 */
#include "lobby/mail/user_message_business.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/start/events.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/mail/events.h"
#include "lobby/profile/rank_names.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/tournaments/events.h"
#include "lobby/training/hero_practice.h"

using namespace GameUI;
using MessageType = IUserMessageData::MessageType;

static UserInfoManager& User() { return UserInfoManager::Instance(); }

// ---- Waiting requests

void UserMessageDataMgr::ShowWhenFree(const Message& message) {
    Instance().AddMessageData(message);   // nobody listens to the event while a battle loads
    // If OnMessage stores it a second time, AddMessageData replaces the entry made above, so it
    // isn't doubled.
    Raise(LobbyEvent::LOBBY_USER_MESSAGE_ADD, message);
}

// Both must agree: a friend request and an invitation with the id 7 are two requests and stay side
// by side.
static bool IsSame(const UserMessageDataMgr::Message& a, const UserMessageDataMgr::Message& b) {
    return a->MsgID() == b->MsgID() && a->MsgType() == b->MsgType();
}

void UserMessageDataMgr::AddMessageData(const Message& message) {
    const auto same =
        std::ranges::find_if(messages_, [&](const Message& other) { return IsSame(other, message); });
    // A repeated request replaces the old one in its place, so it doesn't move to the end of the
    // queue.
    if (same == messages_.end())
        messages_.push_back(message);
    else
        *same = message;
}

// The result is a list of its own, so callers can go through it while messages_ changes.
std::vector<UserMessageDataMgr::Message> UserMessageDataMgr::GetDataForType(MessageType type) const {
    std::vector<Message> found;
    for (const Message& message : messages_)
        if (type == IUserMessageData::All || message->MsgType() == type) found.push_back(message);
    return found;
}

void UserMessageDataMgr::Clear() {
    ClearData();
    announcedLevel = 0;
    UIHelper::HidePanel("UserCheckPanel");
}

void UserMessageDataMgr::RemoveDataByItem(const Message& message) {
    std::erase_if(messages_, [&](const Message& other) { return IsSame(other, message); });
}

void UserMessageDataMgr::RemoveByIndex(int index) {
    // An index outside the list is ignored.
    if (index >= 0 && index < int(messages_.size())) messages_.erase(messages_.begin() + index);
}

void UserMessageDataMgr::RemoveDataByType(MessageType type) {
    std::erase_if(messages_, [=](const Message& message) { return message->MsgType() == type; });
}

void UserMessageBusiness::OnStart() {
    Listen<&This::OnMessage>(LobbyEvent::LOBBY_USER_MESSAGE_ADD);
    // Invitations into rooms take the same path as requests from elsewhere.
    Listen<&This::OnMessage>(LobbyEvent::ROOM_INVITEGAME);
    Listen<&This::OnRemove>(LobbyEvent::LOBBY_USER_MESSAGE_REMOVE);
    Listen<&This::OnRemoveAt>(LobbyEvent::LOBBY_USER_MESSAGE_REMOVEBYINDEX);
    Listen<&This::OnRemoveType>(LobbyEvent::LOBBY_USER_MESSAGE_CLEAR_BYTYPE);
    Listen<&This::Clear>(LobbyEvent::LOBBY_USER_MESSAGE_CLEAR);
    Listen<&This::OnLastMessageRequest>(LobbyEvent::LOBBY_USER_MESSAGE_GETLASTMESSAGE);
    Listen<&This::OnUpgrade>(LobbyEvent::USER_UPGRADE);
    Listen<&This::OnCheckShowPanel>(LobbyEvent::USER_UPGRADE_CHECK_SHOW_PANEL);
    Listen<&This::OnRankLevelUpgrade>(LobbyEvent::USER_DAN_UPGRADE);
    Listen<&This::OnBattleEnd>(UILogicEventDefine::UILogicEvent_BattleEndPanelNew);
    Listen<&This::OnNextTask>(LobbyEvent::LOBBY_USER_MESSAGE_NEXT_TASK);
    Listen<&This::OnPraised>(LobbyEvent::BATTLE_END_BE_CLICK_GOOD);
    User().UserState.AddListener(whileRunning.bind<&This::OnUserState>(this));
}

void UserMessageBusiness::OnPraised(const std::string& text) { Window::Hint(text); }

// ---- Showing requests

bool UserMessageBusiness::IsEnteringBattle() {
    using enum MobaRoom::RoomStates;
    constexpr MobaRoom::RoomStates states[] = {SelectHeroReady, SelectHeroSelect, ConfirmMatch, EnterBS};
    return std::ranges::any_of(states, [](auto state) { return MobaRoom::RoomMgr::Instance().Is(state); });
}

// The first check that applies decides, so the order matters. Hero practice comes after the battle
// states, so it can't hide a real battle, but before the screens, so it counts as free even if one
// of them is shown.
bool UserMessageBusiness::IsBusy() {
    if (User().IsInBattleDetail()) return false;   // the room may not know yet that the battle is over
    if (User().IsInBattle() || IsEnteringBattle()) return true;
    if (TrainingArenaSelectInfoMgr::bTrainSelect) return false;   // hero practice can wait
    const UIUniverseManager& screens = UIUniverseManager::Instance();
    return screens.IsShow("LobbyArenaInfoPanel") || screens.IsShow("LobbyBPPanel") ||
           std::ranges::any_of(MobaRoom::Modes(),
                               [&](const auto& mode) { return screens.IsShow(mode.acceptPanel); });
}

static bool IsInvitation(const UserMessageDataMgr::Message& message) {
    return message->MsgType() == IUserMessageData::InviteGame;
}

static void KeepForLater(const UserMessageDataMgr::Message& message) {
    SummonerFriendMgr::Instance().KeepRequest({message->MsgID(), message->MsgName(), message->MsgContent()});
}

void UserMessageBusiness::OnMessage(const Message& message) {
    // Friend requests can wait in a box of their own.
    if (message->MsgType() == IUserMessageData::MakeFriend && IsBusy()) return KeepForLater(message);
    // Invitations are stored even while the player is busy; CheckShowMessage then returns at once
    // and leaves them for later.
    UserMessageDataMgr::Instance().AddMessageData(message);
    CheckShowMessage();
}

void UserMessageBusiness::CheckShowMessage() {
    if (IsBusy()) return;
    const auto shown = [this](const MobaRoom::Mode& mode) {
        // The first character is tested, so a mode with an empty panel name is skipped.
        return *mode.panel && Core().UI().IsShow(mode.panel);
    };
    const MobaRoom::RoomMgr& rooms = MobaRoom::RoomMgr::Instance();
    // Built anew from the store each time. An invitation left out below is still stored and can be
    // shown by a later check, when the player has left the room.
    showMessageList_ = UserMessageDataMgr::Instance().GetDataForType(IUserMessageData::All);
    // Players in a room aren't invited into another one.
    if (rooms.IsTeaming() || rooms.IsMatching() || std::ranges::any_of(MobaRoom::Modes(), shown))
        std::erase_if(showMessageList_, IsInvitation);
    // An open panel is told to fetch the last request again, and a closed one does so in OnShow,
    // so the list must be ready before either. If the list is empty, the refresh hides the open
    // panel.
    if (Core().UI().IsShow("UserCheckPanel"))
        Raise(LobbyEvent::LOBBY_MESSAGE_REFRESH, true);
    else if (!showMessageList_.empty())
        Core().UI().Show("UserCheckPanel");
}

void UserMessageBusiness::OnUpdate(float elapse) {
    // Goes on falling below zero, which does no harm, as only values above zero hold anything
    // back.
    levelUpSecondsLeft_ -= elapse;
    // canShowPending_ stays set when this returns, so the check is repeated with the next update
    // until nothing is in the way.
    if (!canShowPending_ || levelUpSecondsLeft_ > 0 || IsBusy() ||
        Core().UI().IsShow("LobbyUserUpgradePanel"))
        return;
    // Must be cleared before the calls, because OnCheckShowPanel sets it again when there is a new
    // level to celebrate.
    canShowPending_ = false;
    // The main screen requests this as it opens, before anybody listens.
    if (UIUniverseManager::Instance().IsShow("LobbyMainNewPanel"))
        OnCheckShowPanel();
    else
        CheckShowMessage();
}

void UserMessageBusiness::OnLastMessageRequest(const UserLastMessageArgs& args) {
    // data can be written although args is const, and this is how the answer gets back to the
    // panel. Without a request it stays as the caller made it.
    if (!showMessageList_.empty()) args.data = showMessageList_.back();
}

void UserMessageBusiness::OnRemove(const Message& message) {
    // Both places must forget the request. Left in the list, it would be handed to the panel
    // again; left in the store, it would return with the next CheckShowMessage.
    UserMessageDataMgr::Instance().RemoveDataByItem(message);
    std::erase(showMessageList_, message);
}

// The index counts in the store, not in showMessageList_, which may leave out invitations.
void UserMessageBusiness::OnRemoveAt(int index) { UserMessageDataMgr::Instance().RemoveByIndex(index); }

void UserMessageBusiness::OnRemoveType(MessageType type) {
    UserMessageDataMgr::Instance().RemoveDataByType(type);
    std::erase_if(showMessageList_, [=](const Message& message) { return message->MsgType() == type; });
}

// Screens with a time limit mustn't be covered by requests that can wait.
void UserMessageBusiness::OnUserState(UIEnum::UserState current) {
    using enum UIEnum::UserState;
    if (current == Lobby_SureMatch || current == Lobby_SelectHero || current == Lobby_BP) Clear();
    // Also set in states in which the player is busy, since OnUpdate asks IsBusy itself before it
    // shows anything.
    canShowPending_ = current != BattleResult;   // the result comes first
}

// Called when a battle is coming up. Unanswered requests are kept, except for invitations into rooms, which
// will be out of date.
void UserMessageBusiness::Clear() {
    showMessageList_.clear();
    UIHelper::HidePanel("UserCheckPanel");
    UserMessageDataMgr& waiting = UserMessageDataMgr::Instance();
    // The friend manager gets the friend requests before they are removed from the store, so none
    // is lost. Other types remain in the store.
    for (const Message& request : waiting.GetDataForType(IUserMessageData::MakeFriend)) KeepForLater(request);
    waiting.RemoveDataByType(IUserMessageData::MakeFriend);
    waiting.RemoveDataByType(IUserMessageData::InviteGame);
}

// ---- A higher level, or rank

void UserMessageBusiness::OnUpgrade() {
    User().isUpgradeLevel = true;
    // With the item window open, the level-up waits for its OK button. Otherwise the flag set
    // above waits for the next call of OnCheckShowPanel.
    if (User().IsInBattle() || !Core().UI().IsShow("WindowGetItemPanel")) return;
    Answer<> callback = [] { Raise(LobbyEvent::USER_UPGRADE_CHECK_SHOW_PANEL); };
    Raise(LobbyEvent::WINDOW_GET_SET_OK_CALLBACK, EventArg::Record(callback));
}

void UserMessageBusiness::OnCheckShowPanel() {
    // Reads and resets the flag in one step, so a new level has its effects only once. Without
    // one, the requests have their turn straight away.
    if (!std::exchange(User().isUpgradeLevel, false)) return CheckShowMessage();
    Raise(LobbyEvent::USER_UPGRADE_EFFECTS);
    canShowPending_ = true;
    // In seconds. OnUpdate holds the requests back for so long, so they don't cover the effects.
    levelUpSecondsLeft_ = 2;
}

void UserMessageBusiness::OnRankLevelUpgrade(int rankLevel) {
    // During a battle the new rank is only noted; ShowRank presents it among the screens that
    // follow.
    if (User().SeesBattle()) {
        UserMessageDataMgr::Instance().ShowRankLevelUpgrade = true;
        return;
    }
    const RankConfig* const rules = UserRankNameIconDataMgr::Instance().GetRankConfig();
    // Outside the lobby, without a valid rank or without the rules there is nothing to announce.
    if (!User().IsInLobby() || rankLevel <= 0 || !rules) return;
    const int level = User().Level.Value(), requiredLevel = rules->GetIntParam(ERankConfigType::RankLevel);
    // If level 6 were required, a player at level 5 would stop here and one at level 6 would go
    // on.
    if (level < requiredLevel)
        return GameLogging::Info("Ranked matches aren't open yet: the player has level {0} of {1}", level,
                                 requiredLevel);
    const int heroes = SummonerUserHeroManager::Instance().OwnHeroCount(),
              requiredHeroes = rules->GetIntParam(ERankConfigType::RankHeroCount);
    if (heroes < requiredHeroes)
        return GameLogging::Info("Ranked matches aren't open yet: the player has {0} of {1} heroes", heroes,
                                 requiredHeroes);
    // A window with a new hero or item has precedence, and the hint isn't repeated after it.
    if (!Core().UI().IsShow("WindowGetHeroPanel") && !Core().UI().IsShow("WindowGetItemPanel"))
        Window::GetRankDataHint(0, rankLevel);
}

// ---- After a battle

void UserMessageBusiness::OnBattleEnd() {
    SceneUniverseMgr::Instance().RunWithScene(SceneType::BattleResult);
}

void UserMessageBusiness::OnNextTask(const EventArg& argument) {
    // True means that another screen of the sequence has been opened. Otherwise the sequence is
    // over, and the lobby or the battle's details follow.
    if (OnTask(argument)) return;
    // That room has a button for the scoreboard.
    if (MobaRoom::RoomMgr::Instance().HasSocialRoom() && NoviceGuideManager::IsGuideFinished())
        SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    else
        Core().UI().Show("BattleDetailsPanel");
}

// Shows what follows the screen that has finished; false if there is nothing.
bool UserMessageBusiness::OnTask(const EventArg& argument) {
    // A reference, so the assignments below change the state that BattleEndDataMgr keeps between
    // the screens.
    BattleEndShowType& showType = BattleEndDataMgr::Instance().curShowType;
    // The argument comes in two kinds: a show type, of which only CACHE_HONOUR leads on to a
    // screen, or the name of the panel that has finished.
    if (const auto* const type = argument.As<BattleEndShowType>()) {
        if (*type != BattleEndShowType::CACHE_HONOUR) return false;
        showType = *type;
        Core().UI().Show("BattleEndHonourPanel");
        return true;
    }
    const std::string* const panel = argument.As<std::string>();
    if (!panel) return false;
    // After the honours only a new rank can follow.
    if (*panel == "BattleEndHonourPanel")
        return ShowRank(LobbyEvent::UI_Event_User_Message_Show_Rank_Upgrade);
    if (*panel != "BattleEndPanelNew") return false;
    constexpr auto next = LobbyEvent::UI_Event_BattleEndHonourPanel_OnShow;
    // Honours come before the rank, but only if there are some and they are still marked as
    // CACHE_HONOUR. Setting HONOUR below keeps them from being announced twice.
    if (!BattleEndDataMgr::Instance().HasHonor() || showType != BattleEndShowType::CACHE_HONOUR)
        return ShowRank(next);
    showType = BattleEndShowType::HONOUR;
    Raise(next, showType);
    return true;
}

// The caller names the event, as the rank can follow either of two panels. False means that there
// is no new rank or that it is already on show, so the caller goes on to what comes next.
bool UserMessageBusiness::ShowRank(EventWith<BattleEndShowType> event) {
    BattleEndDataMgr& end = BattleEndDataMgr::Instance();
    bool& hasUpgrade = UserMessageDataMgr::Instance().ShowRankLevelUpgrade;
    if (!hasUpgrade || end.curShowType == BattleEndShowType::RANK) return false;
    // Clears the flag in UserMessageDataMgr itself, so the same rank isn't presented after the
    // next battle.
    hasUpgrade = false;
    end.curShowType = BattleEndShowType::RANK;
    // The rank is read now, because OnRankLevelUpgrade kept only the flag and not the level.
    end.CreatorRankData(HonorType::RankUpgarde, User().RankLevel.Value());
    Raise(event, end.curShowType);
    return true;
}
