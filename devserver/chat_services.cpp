/*
 * Handles public channels and private letters, which work differently. A channel is only an entry
 * in world.channels, and Talk pushes a message to the other members without storing it. Write
 * stores a letter in the database before pushing it; Unread lists the stored letters without
 * removing them, and they stay until SetRead deletes those of one sender. A player is in one
 * channel at most, and 0 stands for none.
 */
#include "base/system_time.h"
#include "base/text.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "protocol/limits.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/chat_types.h"

// Chat in the public channels and between players. Unread messages are stored.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
constexpr int channels = 5, playersPerChannel = 100;
constexpr std::size_t maxMessageLength = 1000;   // including links

// Entries stay in the map when world.Find no longer finds their player, so those are left out and
// take up no place.
int CountInChannel(const World& world, int channel) {
    return int(std::ranges::count_if(world.channels, [&](const auto& member) {
        return member.second == channel && world.Find(member.first);
    }));
}

int ChannelOf(const World& world, const Connection& client) {
    const auto found = world.channels.find(*client.role);
    return found == world.channels.end() ? 0 : found->second;
}

template <class M>
void FillMessage(const Player& player, const MaybeText& content, ChatType flag, M& message) {
    Describe(player, message);
    message.Content = content;
    message.Flag = flag == ChatType::SHARE ? flag : ChatType::COMMON;   // only the lobby sends others
    message.Time = int(SystemTime::UtcSeconds());
}

Code Enter(World& world, Connection& client, const ChatEnterPubChannelRequest& request,
           ChatEnterPubChannelResponse& answer) {
    using Answer = ChatEnterPubChannelResponse;
    if (request.ChannelId < 1 || request.ChannelId > channels) return Refused;
    if (ChannelOf(world, client) == request.ChannelId) return Code(Answer::ChatAlreadyInChannel);
    if (CountInChannel(world, request.ChannelId) >= playersPerChannel) return Code(Answer::ChatChannelToFull);
    // Overwrites the earlier entry, so entering a channel also leaves the previous one.
    world.channels[*client.role] = answer.ChannelId = request.ChannelId;
    return Done;
}

Code EnterAny(World& world, Connection& client, const ChatQuicklyEnterPubChannelRequest&,
              ChatQuicklyEnterPubChannelResponse& answer) {
    using Answer = ChatQuicklyEnterPubChannelResponse;
    // The answer's field also controls the search: 0 means that nothing has been found yet. A
    // player who is already in a channel gets its number along with the error.
    answer.ChannelId = ChannelOf(world, client);
    if (answer.ChannelId) return Code(Answer::ChatAlreadyInChannel);
    // Takes the lowest channel with room, so channels fill up in order.
    for (int channel = 1; channel <= channels && !answer.ChannelId; ++channel)
        if (CountInChannel(world, channel) < playersPerChannel) answer.ChannelId = channel;
    if (!answer.ChannelId) return Code(Answer::ChatTotalChanneslFull);
    world.channels[*client.role] = answer.ChannelId;
    return Done;
}

Code List(World& world, Connection&, const ChatQueryPubChannelListRequest& request,
          ChatQueryPubChannelListResponse& answer) {
    if (request.CurPage < 1 || request.PrePageNum < 1 || request.PrePageNum > 100) return Refused;
    answer.Res.CurPage = request.CurPage;
    answer.Res.ChannelNum = channels;
    // With three per page, page 2 starts at channel 4 and lists 4 and 5. Limiting the page before
    // multiplying keeps the product small, whatever number the client sends.
    const int first = (std::min(request.CurPage, channels) - 1) * request.PrePageNum + 1;
    for (int channel = first; channel <= std::min(channels, first + request.PrePageNum - 1); ++channel) {
        auto& row = answer.Res.Channels.emplace_back();
        row.ChannelId = channel;
        row.UserNum = CountInChannel(world, channel);
    }
    return Done;
}

Code Talk(World& world, Connection& client, const ChatPubChannelChatRequest& request,
          ChatPubChannelChatResponse&) {
    using Answer = ChatPubChannelChatResponse;
    const auto player = FindPlayer(world.database, *client.role);
    const int channel = ChannelOf(world, client);
    // The client names the channel it believes it is in; if that differs from the entry here, the
    // message is refused instead of reaching the wrong players.
    if (!player || !channel || channel != request.ChnId) return Code(Answer::ChatNotInChannel);
    if (Utf16Length(*request.Content) > maxMessageLength) return Code(Answer::ChatContentToLong2);
    PushChatPubChannel push;
    FillMessage(*player, request.Content, request.Flag, push.Msg.emplace_back());
    // The sender is left out and gets only the answer.
    for (const auto& [role, otherChannel] : world.channels)
        if (otherChannel == channel && role != player->id) Push(world, role, push);
    return Done;
}

Code Write(World& world, Connection& client, const ChatPrivateChatRequest& request,
           ChatPrivateChatResponse&) {
    const auto player = FindPlayer(world.database, *client.role),
               target = FindPlayer(world.database, *request.TargetId);
    if (!player || !target || player->id == target->id || request.Content->empty()) return Refused;
    if (Utf16Length(*request.Content) > maxMessageLength)
        return Code(ChatPrivateChatResponse::ChatContentToLong);
    PushChatPrivate push;
    FillMessage(*player, request.Content, request.Flag, push);
    // Counting and inserting are one statement. When the target already has maxPrivateMessages
    // unread letters from this sender, nothing is inserted and the letter isn't pushed either.
    if (!world.database.Do(
            "INSERT INTO letters (role, sender, content, flag, time) SELECT ?1, ?2, ?3, ?4, ?5 "
            "WHERE (SELECT count(*) FROM letters WHERE role = ?1 AND sender = ?2) < ?6",
            target->id, player->id, *request.Content, int(push.Flag), push.Time, maxPrivateMessages))
        return LettersWait;
    constexpr int maxUnread = 500;   // beyond that, the sender with the most messages loses the oldest one
    // Removes at most one letter, which is enough because each call adds only one: with 501
    // stored, the total returns to 500.
    world.database.Do("DELETE FROM letters WHERE (SELECT count(*) FROM letters WHERE role = ?1) > ?2 AND "
                      "rowid = (SELECT min(rowid) FROM letters WHERE role = ?1 GROUP BY sender "
                      "ORDER BY count(*) DESC LIMIT 1)",
                      target->id, maxUnread);
    Push(world, target->id, push);
    return Done;
}

Code Unread(World& world, Connection& client, const ChatUnreadMessageRequest&,
            ChatUnreadMessageResponse& answer) {
    std::string sender;
    for (Rows row = world.database.Query("SELECT sender, content, flag, time FROM letters WHERE role = ? "
                                         "ORDER BY sender, rowid",
                                         *client.role);
         row.Next();) {
        // The letters come sorted by sender, so a changed sender begins a new group and each
        // sender has just one. The exchange returns the previous sender while storing the current
        // one. Without the sorting, a sender could appear in several groups.
        if (std::exchange(sender, row.Text(0)) != row.Text(0))
            answer.ChatContents.emplace_back().Uid = sender;
        auto& letter = answer.ChatContents[answer.ChatContents.size() - 1].Chat.emplace_back();
        row.Into(std::ignore, letter.Content, letter.Flag, letter.Time);
    }
    return Done;
}

Code SetRead(World& world, Connection& client, const ChatSetReadContentRequest& request,
             ChatSetReadContentResponse& answer) {
    answer.TargetId = request.TargetId;
    // An unknown player isn't an error: nothing is deleted, and the answer is still Done.
    if (const auto sender = FindPlayer(world.database, *request.TargetId))
        world.database.Do("DELETE FROM letters WHERE role = ? AND sender = ?", *client.role, sender->id);
    return Done;
}

constexpr Service services[] = {
    On<Enter>(), On<EnterAny>(), On<List>(), On<Talk>(), On<Write>(), On<Unread>(), On<SetRead>(),
};
}   // namespace

std::span<const Service> ChatServices() { return services; }
}   // namespace DevServer
