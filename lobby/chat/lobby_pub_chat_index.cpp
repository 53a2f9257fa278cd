/*
 * Shows one message of a room's, legion's or public chat in a list row and follows the link in it.
 * A refresh looks the message up by the row's index, turns on one of three views and fits its
 * bubble to the text. Updates mark the message as read and watch for the moment when its sender
 * can be asked for friendship again. Taps look the message up anew, because a row keeps no pointer
 * to it, and end in a redraw once a link has been followed.
 */
#include "lobby/chat/lobby_pub_chat_index.h"
#include "base/fatal_define.h"
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/lists/row_place.h"
#include "engine/text/localization.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/chat/public_chat.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/heropages/lobby_hero_booking_panels.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/personal_records.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/share/friend_invite_panels.h"
#include "lobby/tasks/world_task.h"
#include "net/ask_lobby.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/observe.h"

namespace GameUI {

// The views needn't have every button, so each is checked. The handlers are added once and name no
// message; they find the current one when the tap comes.
void LobbyPubChatIndex::OnInit() {
    if (chatOtherView->headButton)
        chatOtherView->headButton->onClick.Add(bind<&LobbyPubChatIndex::OnHead>(this));
    for (UIChatBar* const view :
         {chatSelfView.get(), chatOtherView.get(), static_cast<UIChatBar*>(chatSystemView.get())})
        if (view->clickButton) view->clickButton->onClick.Add(bind<&LobbyPubChatIndex::OnClickText>(this));
}

// The channel decides which manager is asked. The pointer leads into that manager's data, so
// callers use it at once and don't keep it. Other channels give null, which hides the row, unless
// a derived class supplies its own messages.
ChatData* LobbyPubChatIndex::GetCurrentChatData() const {
    switch (channelType) {
    case ChannelType::Room: return ChatManager::Instance().GetRoomMessageByIndex(Index());
    case ChannelType::Legion: return ChatManager::Instance().GetLegionMessageByIndex(Index());
    case ChannelType::Public: return PublicChatDataMgr::Instance().GetPubChatDataByIndex(Index());
    default: return nullptr;
    }
}

// A value of 1 or more means unread, and 0 means seen. It is cleared before the event, so
// listeners already find the new state, and the early return keeps later updates from raising the
// event again.
void LobbyPubChatIndex::SetRead(ChatData& message) {
    if (message.read < 1) return;
    message.read = 0;
    Raise(LobbyEvent::LOBBY_LobbyChat_ChatRead, channelType);
}

void LobbyPubChatIndex::OnRefresh() {
    ChatData* const message = GetCurrentChatData();
    mainPanel->SetActive(message);
    if (!message) return;
    // Makes sure that the sender has an entry, which OnUpdate later looks up for the state of a
    // friend request.
    SummonerArenaManager::Instance().FindOrAdd(message->uid);
    // System messages are sorted out first, so one that carries the player's id still isn't shown
    // as their own. Exactly one of the three views is active afterwards.
    const bool isSystem = message->chatType == ChatType::SYSTEM,
               isOwn = !isSystem && message->uid == SummonerMgr::Instance().PlayerUid;
    chatSystemView->SetActive(isSystem);
    chatSelfView->SetActive(isOwn);
    chatOtherView->SetActive(!isSystem && !isOwn);
    if (isSystem && chatSystemView->nameText)
        chatSystemView->nameText->SetText("[" + LocalText("System.Notice") + "]");
    if (isSystem)
        Show(*chatSystemView, *message, 10);
    else if (isOwn)
        Show(*chatSelfView, *message, -10);
    else
        Show(*chatOtherView, *message, 10);
}

// Fills whichever parts the view has; the three views differ in them. The width for the text is
// the list's width less what stays free: a list of 600 with 200 free leaves 400.
void LobbyPubChatIndex::Show(UIChatBar& view, const ChatData& message, float timeGap) {
    if (view.clickButton)
        view.clickButton->SetActive(message.GetClickInfoParams().clickIdType != ClickIdType::None);
    if (view.levelText) view.levelText->SetText(std::to_string(message.level));
    if (view.nameBar) view.nameBar->SetPlayer(message.uid, message);
    // Without a face number the head keeps the picture it had.
    if (view.userHead && message.lookFace) PlayerRow::ShowHead(*view.userHead, message.lookFace);
    if (view.headBoxImage) PlayerRow::ShowHeadBox(*view.headBoxImage, message.headFrame);
    if (view.playVoice) {
        view.playVoice->SetActive(message.qjTalk);
        if (message.qjTalk)
            view.playVoice->SetVoiceInfo(message.audioLength, message.audioPath, UIPlayVoice::talkType);
    }
    Fit(view, message.ShowText(), ChatTools::GetChatTime(message.time),
        barW_ - (textMaxW_ > 0 ? textMaxW_ : view.TextMaxW()), timeGap);
}

void LobbyPubChatIndex::Fit(UIChatBar& view, const std::string& content, const std::string& time,
                            float maxWidth, float timeGap) {
    if (!view.chatText) return;
    UIText& text = *view.chatText;
    text.SetText(content);
    // Short texts get their own width and long ones the limit: a text that wants 500 gets 400 if
    // that is the maximum. A negative maximum counts as 0, since clamp needs its upper bound to be
    // no less than the lower.
    const float width = std::clamp(text.preferredWidth(), 0.f, std::max(maxWidth, 0.f));
    // The width has to be set before the height is asked for, because the height depends on where
    // the lines break.
    text.UiRect().SetSize({width, text.UiRect().Size().y});
    const Vector2 size{width, text.preferredHeight()};
    text.UiRect().SetSize(size);
    const Vector4& back = view.BackOffset();   // left, right, top, bottom
    // Left and bottom offsets are subtracted, so negative ones widen the bubble. With offsets of
    // -10, 15, 8 and -6, a text of 200 by 40 gets a bubble of 225 by 54.
    const Vector2 bubble{size.x + back.y - back.x, size.y + back.z - back.w};
    if (view.chatBg) {
        const Vector2 pivot = text.UiRect().Pivot(), position = text.UiRect().PositionUi();
        // Sharing the text's pivot lets both positions refer to the same point. Horizontally, a
        // pivot of 0 moves the bubble by the left offset and a pivot of 1 by the right one.
        view.chatBg->UiRect().SetPivot(pivot);
        view.chatBg->UiRect().SetPositionUi({position.x + (1 - pivot.x) * back.x + pivot.x * back.y,
                                             position.y + (pivot.y - 1) * back.w + pivot.y * back.z});
        view.chatBg->UiRect().SetSize(bubble);
    }
    // The area for taps is at least 60 high, so a bubble of 54 still gets 60.
    if (view.clickButton) view.clickButton->UiRect().SetSize({bubble.x, std::max(bubble.y, 60.f)});
    if (!view.timeText) return;
    // The gap's sign picks the side: for a bubble 225 wide, a gap of 10 gives 235 and one of -10
    // gives -235. The height of the time's position stays as it was.
    view.timeText->SetText(time);
    view.timeText->UiRect().SetPositionUi(
        {timeGap + std::copysign(bubble.x, timeGap), view.timeText->UiRect().PositionUi().y});
}

void LobbyPubChatIndex::OnUpdate(float) {
    ChatData* const message = GetCurrentChatData();
    if (!message) return;
    SetRead(*message);   // the player sees it
    // After a while, another friend request can be sent.
    const Ref<SummonerArena> recipient = SummonerArenaManager::Instance().GetSummonerArena(message->uid);
    if (!recipient || !recipient->isRequestFriend) return;
    // Called for its effect, not its result: it may end the waiting time and clear
    // isRequestFriend. The event follows just in the update in which that happens, as later ones
    // return above.
    recipient->SecondsLeft();
    if (!recipient->isRequestFriend) Raise(LobbyEvent::ROOM_PUB_CHAT_ADD_FRIEND_STATE);
}

void LobbyPubChatIndex::OnHead() {
    if (const ChatData* const message = GetCurrentChatData()) PlayerRow::ShowNameplate(message->uid);
}

void LobbyPubChatIndex::OnClickText() {
    if (ChatData* const message = GetCurrentChatData()) Follow(*message, message->GetClickInfoParams());
}

// Expects as many values as the kind of link uses: a room's link six, the others that read values
// at least the first. A message without a link returns before the redraw; the other cases reach
// it, even if they merely gave a hint.
void LobbyPubChatIndex::Follow(ChatData& message, const ChatClickData& link) {
    const auto& values = link.clickInfoParams;
    message.hasClick = true;
    switch (link.clickIdType) {
    case ClickIdType::None: return;
    case ClickIdType::Record:
        ChatManager::Instance().selectSharePlayerUid = message.uid;
        if (message.uid.empty())
            GameLogging::Fatal(FatalDefine::ChatViewNullException,
                               "Can't show a shared battle: it has no player id");
        else
            DetailsHelper::OnQueryBattleRecordBefore(values[0]);
        break;
    case ClickIdType::Legion: {
        // An empty id doesn't replace the one remembered earlier.
        if (!values[0].empty()) LegionUIDataMgr::Instance().recordInviteLegionId = values[0];
        GameMsg::LegionQueryLegionInfoRequest request;
        request.LegionId = values[0];
        AskLobbyInTurn(request);
        break;
    }
    case ClickIdType::Room:
        // A player who is already in a room stays there and gets a hint.
        if (MobaRoom::RoomMgr::Instance().CurRoom()) {
            Window::Hint("Room.IsInRoom");
            break;
        }
        MobaRoom::RoomHelper::EnterRoom(ChatTools::NumberOf(values[0]), values[1], values[2],
                                        MobaRoom::RoomType(ChatTools::NumberOf(values[3])),
                                        int(ChatTools::NumberOf(values[4])),
                                        int(ChatTools::NumberOf(values[5])), 1, true);
        break;
    case ClickIdType::ShareNp:
        // The player's own card opens their personal page instead of a nameplate.
        if (values[0] == SummonerMgr::Instance().PlayerUid)
            Core()->UI().Show("LobbyPersonalInfoPanel");
        else
            PlayerRow::ShowNameplate(values[0]);
        break;
    case ClickIdType::Red: Raise(LobbyEvent::LOBBY_LobbyChat_ShowLegionRed); break;
    case ClickIdType::PreWarEquip:
        // The row's height on the screen and its direction go along, so that the panel can be
        // placed beside the row.
        Core()->UI().Show("LobbyShowShareHeroEquipPanel",
                          {sharedMessage = message, opensUpward = OpensUpward(*Item()),
                           rowY = Item()->UiRect().PositionWorld().y});
        break;
    case ClickIdType::RuneShare: {
        // The value joins a player's id and a page number: "123*4" asks for page 4 of player 123.
        // Without a star nothing is asked.
        const std::size_t star = values[0].find('*');
        if (star == values[0].npos) break;
        GameMsg::RuneObserveSingleRunePageRequest request;
        request.TargetId = values[0].substr(0, star);
        request.RunePageId = int(ChatTools::NumberOf(values[0].substr(star + 1)));
        AskLobbyInTurn(request);
        break;
    }
    case ClickIdType::FullScaleTask:
        if (const auto state = FullScaleTaskMgr::Instance().PanelState.Value();
            state == PanelActiveState::Close || state == PanelActiveState::OutOfDate) {
            Window::Hint("LobbyFullTaskClose");
            break;
        }
        Core()->UI().Show("LobbyHeroBookingTabPanel", {bookingTab = "FullScale"});
        break;
    }
    OnRefresh();
}
}   // namespace GameUI
