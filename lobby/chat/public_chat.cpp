/*
 * Keeps the list of public channels and the latest messages of the current one, and publishes the
 * channel id, unread number and cooldown through LobbyChatModel. The channel list is loaded in
 * pages: a refresh empties it and asks for page 1, dragging asks for the next page, and answers
 * are merged by channel id. Entering another channel empties the messages before the new id is
 * published. The player's own text is added when the lobby answers, which also starts the cooldown
 * that OnUpdate counts down.
 */
#include "lobby/chat/public_chat.h"
#include "base/fatal_define.h"
#include "base/game_time.h"
#include "base/put_by_key.h"
#include "core/app/user_info_manager.h"
#include "core/assets/resources_mgr.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "net/ask_lobby.h"

using GameUI::Window;
static PublicChatDataMgr& PublicChats() { return PublicChatDataMgr::Instance(); }

// The id is kept in the model, not in this class; OnEnterChannelRefreshId sets it.
int PublicChatDataMgr::CurChannelId() const { return LobbyChatModel().PublicChannelId.Value(); }

const ChannelInfo* PublicChatDataMgr::GetChannelInfoByIndex(int index) const {
    return index >= 0 && index < GetChannelsCount() ? &channels_[index] : nullptr;
}

void PublicChatDataMgr::AddChannel(const ChannelInfo& channel) {
    // Keyed by id, so a channel that moves to another page between two answers isn't listed twice.
    PutByKey(channels_, channel, &ChannelInfo::channelId);
}

ChatData* PublicChatDataMgr::GetPubChatDataByIndex(int index) {
    return index >= 0 && index < GetCurPubChatCount() ? &curPubChatData_[index] : nullptr;
}

ChatData& PublicChatDataMgr::AddPubChatData(ChatData message) {
    curPubChatData_.push_back(std::move(message));
    // The 31st message pushes out the oldest. References to the others stay valid, including the
    // one returned.
    if (curPubChatData_.size() > maxMessages) curPubChatData_.pop_front();
    return curPubChatData_.back();
}

int PublicChatDataMgr::GetPublicUnreadNum() const {
    int unread = 0;
    for (const ChatData& message : curPubChatData_) unread += message.read;
    return unread;
}

void PublicChatDataMgr::ClearPublicUnreadNum() {
    for (ChatData& message : curPubChatData_) message.read = 0;
    // The model holds a copy of the number, which doesn't follow the messages by itself.
    LobbyChatModel().PublicUnreadNum.SetValue(0);
}

void PublicChatDataMgr::Clear() {
    ChannelsClear();
    ClearPubChatData();
}

// ---- Names

FIELDS(ChannelNameData, FIELD(listName), FIELD(NumFew), FIELD(NumMuch))
FIELDS(ChannelNameDataObject, FIELD(staticData))

const ChannelNameData& ChannelNameMgr::GetChannelNameData() {
    if (data_) return *data_;
    if (const auto table = ResourcesMgr::Instance().GetRes<ChannelNameDataObject>(path))
        data_ = table->staticData;
    else {
        GameLogging::Error("The channel name table is missing");
        // An empty table is kept after a failure, so the error is logged once and loading isn't
        // tried again until OnUnload.
        data_.emplace();
    }
    return *data_;
}

std::string LobbyChannelHelper::GetChannelName(int channelId) {
    if (channelId < 1) return LocalText("Chat.CompositeChannel");
    const auto& names = ChannelNameMgr::Instance().GetChannelNameData().listName;
    // Ids start at 1 and the list at 0: channel 3 uses names[2]. With 5 names, channel 5 is the
    // last to find one, and channel 6 is logged and gets the general text.
    if (channelId <= int(names.size())) return LocalTextOr(names[channelId - 1]);
    GameLogging::Fatal(FatalDefine::NotFindChannelName, "Channel {0} has no name", channelId);
    return LocalText("Chat.CompositeChannel", channelId);
}

// ---- Messages and channels

void PublicChatBusiness::OnStart() {
    using This = PublicChatBusiness;
    Listen<&This::OnEnterChannelRefreshId>(LobbyEvent::LOBBY_PUBCHAT_ENTERCHANNEL_REFRESH_ID);
    Listen<&This::OnQueryPubChannelListResponse>(LobbyEvent::LOBBY_PUBCHAT_QueryPubChannelListResponse);
    Listen<&This::OnPubChatSend>(LobbyEvent::LOBBY_PUBCHAT_SEND);
    Listen<&This::OnPubChatReceive>(LobbyEvent::LOBBY_PUBCHAT_ADDCHATDATA);
    Listen<&This::OnPubChannelChatResponse>(LobbyEvent::LOBBY_PublicChatBusiness_PubChannelChatResponse);
    Listen<&This::OnEndDragRefresh>(LobbyEvent::LOBBY_PublicChatBusiness_OnEndDragRefresh);
    Listen<&This::OnRefreshChannelsList>(LobbyEvent::LOBBY_PublicChatBusiness_RefreshChannelsList);
    Listen<&This::DoQuicklyEnterPubChannel>(LobbyEvent::LOBBY_PublicChatBusiness_DoQuicklyEnterPubChannel);
}

static void AskForChannels(int page) {
    // The page size must be the one that OnQueryPubChannelListResponse divides by, or lastPage_
    // would be wrong.
    TellLobby<&GameMsg::ChatQueryPubChannelListRequest::CurPage,
              &GameMsg::ChatQueryPubChannelListRequest::PrePageNum>(page,
                                                                    PublicChatBusiness::channelsPerPage);
}

void PublicChatBusiness::OnRefreshChannelsList() {
    // Answers add or update channels but don't remove them, so channels that are gone would
    // otherwise stay listed.
    PublicChats().ChannelsClear();
    AskForChannels(1);
}

void PublicChatBusiness::OnEndDragRefresh() {
    // The page is counted when it is asked for, so a second drag before the answer asks for the
    // following page. Before the first answer both numbers are 0 and nothing is sent.
    if (curPage_ < lastPage_) AskForChannels(++curPage_);
}

void PublicChatBusiness::OnQueryPubChannelListResponse(
    const GameMsg::ChatQueryPubChannelListResponse& answer) {
    const auto& page = answer.Res;
    // Rounds up: 30 channels give 44 / 15 = 2 pages, 31 give 45 / 15 = 3, and none give 0.
    lastPage_ = (page.ChannelNum + channelsPerPage - 1) / channelsPerPage;
    // The answer's page number replaces the one counted in OnEndDragRefresh.
    curPage_ = page.CurPage;
    for (const auto& channel : page.Channels) PublicChats().AddChannel({channel.ChannelId, channel.UserNum});
    Raise(LobbyEvent::LOBBY_CHATCHANNEL_REFRESH);
}

void PublicChatBusiness::DoQuicklyEnterPubChannel() {
    TellLobby(GameMsg::ChatQuicklyEnterPubChannelRequest());
}

void PublicChatBusiness::OnEnterChannelRefreshId(int channelId) {
    // Must come before SetValue, which replaces the id compared here. Entering the same channel
    // again keeps its messages and just marks them read.
    if (channelId != PublicChats().CurChannelId()) PublicChats().ClearPubChatData();
    PublicChats().ClearPublicUnreadNum();
    LobbyChatModel().PublicChannelId.SetValue(channelId);
}

void PublicChatBusiness::OnPubChatSend(const SendChatDataArgs& message) {
    if (ChatTools::CheckAllSpace(message.curMessage)) return Window::Hint("Chat.String.IsNullOrEmpty");
    GameMsg::ChatPubChannelChatRequest request;
    request.Content = ChatTools::CheckChatString(message.curMessage) + message.customFlagString;
    request.Flag = ChatTypeWith(message.customFlagString);
    request.ChnId = PublicChats().CurChannelId();
    // On a refusal the sender finds refused set in its arguments, and pubMessage_ keeps the
    // previous text for an answer still due.
    message.refused = !AskLobby(request);
    if (!message.refused) pubMessage_ = *request.Content;
}

void PublicChatBusiness::OnPubChannelChatResponse() {
    // A later message may already be on its way.
    const MaybeText content = AnsweredRequest<&GameMsg::ChatPubChannelChatRequest::Content>(pubMessage_);
    auto message =
        ChatData::CreateText(SummonerMgr::Instance().PlayerUid, *content, Clocks::Lobby().NowSeconds());
    if (message) {
        // The player's own message must not raise the unread number.
        message->read = 0;
        AddCurPubChatData(std::move(*message));
    }
    // The cooldown runs from the lobby's answer, not from sending, and starts even if no message
    // could be created.
    wait_ = float(UserInfoManager::Instance().GetChatCd());
    LobbyChatModel().PubChatCD.SetValue(int(wait_));
}

void PublicChatBusiness::OnPubChatReceive(const std::vector<ChatData>& messages) {
    for (const ChatData& message : messages) AddCurPubChatData(message);
}

void PublicChatBusiness::AddCurPubChatData(ChatData message) {
    // Checked first, so an empty message sets no red point and pushes no older message out.
    if (message.content.empty()) return;
    message.content = ChatTools::CheckChatString(message.content);
    RedPointMgr::Instance().SetInitSourceRedData(RedPointType::ChatPublic,
                                                 RedPointInitStateSource::BusinessServer);
    ChatData& added = PublicChats().AddPubChatData(std::move(message));
    Raise(LobbyEvent::LOBBY_CHAT_REFRESH, added);
    // Counted anew, as adding may have dropped an unread message: with 30 unread ones stored,
    // another leaves 30. Counting after the event also includes what its listeners have marked
    // read.
    LobbyChatModel().PublicUnreadNum.SetValue(PublicChats().GetPublicUnreadNum());
}

void PublicChatBusiness::OnUpdate(float elapse) {
    wait_ = std::max(wait_ - elapse, 0.f);
    // Cut to whole seconds: 4.9 is published as 4, and 0.5 as 0.
    LobbyChatModel().PubChatCD.SetValue(int(wait_));
}
