/*
 * Owns the player's room, legion and battle chats and pairs each with the function that sends its
 * messages. Creating or disposing of a room or legion chat also sets the flag in chatModel that
 * tells the screens about it. A share waits in typeAhead, with its tags in customFlagString; the
 * room and legion senders read those tags to choose the message's type, so they must still be set
 * while SendMessage() runs.
 */
#include "lobby/chat/chat_manager.h"
#include "base/regex_tools.h"
#include "engine/text/localization.h"
#include "lobby/chat/events.h"
#include "lobby/chat/private_chat.h"
#include "lobby/chat/public_chat.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ask_lobby.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_chat.h"
#include "protocol/messages/chat.h"

namespace {
using namespace MobaRoom;
using enum eChatChannelType;

// A false result reaches ChatChannel::SendMessage(), which then starts no cooldown and keeps the
// previous lastSelfContent_.
bool SendToRoom(const std::string& content) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room) GameLogging::Error("Can't send a room message: there is no room");
    return room && RoomHelper::SendRoomChat(room->InstanceID(), content,
                                            ChatTypeWith(ChatManager::Instance().customFlagString));
}

bool SendToLegion(const std::string& content) {
    if (!LegionUIDataMgr::Instance().IsFormed()) {
        GameLogging::Error("Can't send a legion message: there is no legion");
        return false;
    }
    GameMsg::LegionChatRequest request;
    request.Content = content;
    request.Flag = ChatTypeWith(ChatManager::Instance().customFlagString);
    return AskLobby(request);
}

// Kind::send is a plain function pointer that gets only the text, so the channel has to be a
// template argument. The result is true as soon as the message is handed to TellBattle().
template <GameMsg::MsgTalk::ChannelType channel> bool SendToBattle(const std::string& content) {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!player) return false;
    GameMsg::MsgTalk talk;
    talk.Channel = channel;
    talk.TalkerFromUserid = player->UserInfo.Iduser;
    talk.TalkerFromName = player->SummonerInfo->Name;
    talk.Words = content;
    TellBattle(talk);
    return true;
}

constexpr ChatChannel::Kind RoomChannelKind(eChatChannelType type) {
    return {type, 2, LobbyEvent::LOBBY_ROOM_CHAT_PLACEHOLDER_UPDATE, 30, SendToRoom};
}

// A ChatChannel keeps a reference to its Kind, so these must outlive every channel. Battle chats
// hold one message, have no cooldown and therefore need no event for it.
constexpr ChatChannel::Kind
    roomKinds[] = {RoomChannelKind(CustomRoom),     RoomChannelKind(Match5V5Room),
                   RoomChannelKind(MatchAI5V5Room), RoomChannelKind(RankRoom),
                   RoomChannelKind(CustomSingle),   RoomChannelKind(MatchSingle)},
    legionKind = {Legion, 10, LobbyEvent::LOBBY_LEGION_CHAT_PLACEHOLDER_UPDATE, 30, SendToLegion},
    battleTeamKind = {BattleTeam, 0, {}, 1, SendToBattle<GameMsg::MsgTalk::channelTeam>, true},
    battleWorldKind = {BattleWorld, 0, {}, 1, SendToBattle<GameMsg::MsgTalk::channelBattle>, true};

// Null if rooms of that type have no chat.
const ChatChannel::Kind* KindOf(RoomType type) {
    const auto kind = std::ranges::find(roomKinds, ModeOf(type).chat, &ChatChannel::Kind::type);
    return kind == std::end(roomKinds) ? nullptr : kind;
}
}   // namespace

// Both strings have to change together: CheckFinalString() compares the input with the first, the
// senders look at the second.
void ChatManager::SetTypeAhead(const std::string& text) {
    typeAhead = text;
    customFlagString = RegexTools::MatchValue(text, "<Custom>.*</Custom>");
}

// A share's label is in brackets. If the player edits it, the share is dropped, and only the rest is sent.
std::string ChatManager::CheckFinalString(std::string input) {
    // With no share pending, the shown text has no label, and the input only loses its rich text.
    const std::string shown = ChatTools::TypeAheadToInputText(typeAhead);
    const std::size_t begin = shown.find('['), end = shown.rfind(']');
    if (begin != shown.npos && end != shown.npos && begin < end) {
        const std::string label = shown.substr(begin, end + 1 - begin);
        if (input.find(label) == input.npos) {
            // The two parts are the label without its last and without its first bracket. If "Come
            // in[Join]" was cut to "Come in[Join", the part "[Join" is found and "Come in"
            // remains.
            for (const std::string& part : {label.substr(0, label.size() - 1), label.substr(1)})
                if (const std::size_t at = input.find(part); at != input.npos) input.erase(at, part.size());
            ClearTypeAhead();
        }
    }
    RegexTools::FilterRichText(input);
    return input;
}

void ChatManager::CreateRoomChannel(std::int64_t id) {
    const Ref<Room> room = RoomMgr::Instance().GetRoom(id);
    // An unknown id leaves the present channel untouched.
    if (!room) return;
    DisposeRoomChannel();
    // The flag is set even if the room's type has no chat, so TeamingRoomChannel() can still be
    // null while it is true.
    chatModel.TeamingRoomChannel.SetValue(true);
    if (const ChatChannel::Kind* const kind = KindOf(room->RoomInfo->Type))
        teamingRoomChannel_ = make<ChatChannel>(*kind, room->InstanceID());
}

void ChatManager::DisposeRoomChannel() {
    // When the last reference goes, the channel's destructor stops its timer, which would
    // otherwise call a destroyed object.
    teamingRoomChannel_ = nullptr;
    chatModel.TeamingRoomChannel.SetValue(false);
}

void ChatManager::CreateLegionChannel() {   // also called after a lost connection: messages stay
    // No room stands behind this chat, so the value of its type, 7, serves as the id.
    if (!legionChannel_) legionChannel_ = make<ChatChannel>(legionKind, int(Legion));
    chatModel.LegionChannel.SetValue(true);
}

void ChatManager::DisposeLegionChannel() {
    legionChannel_ = nullptr;
    chatModel.LegionChannel.SetValue(false);
}

Ref<ChatChannel> ChatManager::BattleChannel(eChatChannelType type) const {
    return type == BattleTeam ? battleTeamChannel_ : type == BattleWorld ? battleWorldChannel_ : nullptr;
}

void ChatManager::CreateBattleChannel() {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room) return;
    // New channels replace those of the previous battle, along with their last lines.
    battleTeamChannel_ = make<ChatChannel>(battleTeamKind, room->InstanceID());
    battleWorldChannel_ = make<ChatChannel>(battleWorldKind, room->InstanceID());
}

eChatChannelType ChatManager::GetRoomChannelType() const {
    return teamingRoomChannel_ ? teamingRoomChannel_->GetChannelType() : None;
}

void ChatManager::RefreshUnreadNum() {
    // The numbers are counted afresh from the messages, so this can be called at any time, but
    // only after read marks have changed does it show the change.
    chatModel.RoomUnreadNum.SetValue(GetRoomUnreadNum());
    chatModel.LegionUnreadNum.SetValue(GetLegionUnreadNum());
    chatModel.PublicUnreadNum.SetValue(PublicChatDataMgr::Instance().GetPublicUnreadNum());
    chatModel.AllFriendUnreadNum.SetValue(PrivateChatDataMgr::Instance().GetFriendMessageSum());
}

void ChatManager::ClearRoomUnreadNum() {
    if (teamingRoomChannel_) teamingRoomChannel_->SetRead();
    RefreshUnreadNum();
}

void ChatManager::ClearLegionUnreadNum() {
    if (legionChannel_) legionChannel_->SetRead();
    RefreshUnreadNum();
}

// Also runs on unload. Disposing of a channel during a cooldown can still raise its event with 0.
void ChatManager::Clear() {
    chatModel.Clear();
    DisposeRoomChannel();
    DisposeLegionChannel();
    DisposeBattleChannel();
    ClearTypeAhead();
}
