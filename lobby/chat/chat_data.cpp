/*
 * Builds messages from players the client knows and converts their text for display, for the input
 * field and for following links. A link travels as tags inside the content: ShowText() cuts them
 * off and colors the label in brackets, GetClickInfoParams() reads their values with the table in
 * Links(), and TypeAheadToInputText() puts a label in their place. The rest resets the state
 * shared by the screens, opens the chat panel and passes text through the word filter.
 */
#include "lobby/chat/chat_data.h"
#include "base/fields.h"
#include "base/player_text.h"
#include "base/regex_tools.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe.h"
#include "core/app/scene_universe_mgr.h"
#include "core/panels/page_universe.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "engine/text/localization.h"
#include "lobby/chat/screens/lobby_chat_panel.h"
#include "lobby/chat/sensitive_word.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_helper.h"

namespace {
constexpr std::string_view opening = "<Custom>", closing = "</Custom>";
const std::string voiceSign(16, ' ');   // as wide as the voice icon

// The tags of each kind of link. The first one identifies the kind; for equipment, the second.
struct Link {
    ClickIdType type;
    std::vector<const char*> tags;
    std::size_t kindIndex = 0;
};

// The order of the tags is the order of the values in clickInfoParams, so changing it shifts the
// positions for whoever reads them. Equipment is recognized by EquipIds, and a HeroId alone
// doesn't make a link.
const std::vector<Link>& Links() {
    static const std::vector<Link> links = {
        {ClickIdType::Record, {"RecordId"}},
        {ClickIdType::Legion, {"LegionId"}},
        {ClickIdType::Room, {"RoomId", "Password", "RoomsId", "RoomType", "LadderLevel", "MaxPlayerNum"}},
        {ClickIdType::ShareNp, {"ShareNpUid", "ShareNpName"}},
        {ClickIdType::Red, {"RedId"}},
        {ClickIdType::PreWarEquip, {"HeroId", "EquipIds", "BattleType"}, 1},
        {ClickIdType::RuneShare, {"RuneShareUid", "RuneShareName"}},
        {ClickIdType::FullScaleTask, {"FullScaleTaskShare", "FullScaleTaskShareName"}},
    };
    return links;
}

// Returns `text` with `label` in place of its tags.
std::string WithLabel(const std::string& text, const std::string& label) {
    // Text around the tags is kept: with the label "Join", a text "Come in" followed by tags
    // becomes "Come in[Join]". Without a complete pair the text comes back unchanged.
    const std::size_t begin = text.find(opening), end = text.rfind(closing);
    if (begin == text.npos || end == text.npos || end < begin) return text;
    return text.substr(0, begin) + "[" + label + "]" + text.substr(end + closing.size());
}
}   // namespace

std::string ChatTools::Tag(std::string_view text, std::string_view name) {
    const std::string tag(name);
    // The angle brackets are part of the search, so RoomId doesn't match RoomsId. For RoomId with
    // the value 7 at the start of the text, begin is 0, value is 0 + 6 + 2 = 8 and end is 9, which
    // leaves the one character "7".
    const std::size_t begin = text.find("<" + tag + ">"), end = text.rfind("</" + tag + ">");
    if (begin == text.npos || end == text.npos) return "";
    const std::size_t value = begin + tag.size() + 2;
    // If the closing tag comes before the opening one, end - value would wrap around to a huge
    // length and return the rest of the text.
    return end < value ? "" : std::string(text.substr(value, end - value));
}

std::int64_t ChatTools::NumberOf(const std::string& value) {
    std::int64_t number = 0;
    return ParseField(shapeOf<std::int64_t>, value, &number) ? number : 0;
}

std::optional<ChatData> ChatData::CreateText(const std::string& uid, const std::string& content,
                                             std::int64_t time) {
    const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(uid);
    // The message starts out unread, as read keeps its default of 1.
    if (!player || content.empty()) return {};
    const SummonerInfo& info = *player->SummonerInfo;
    ChatData message;
    message.uid = uid;
    message.SetLook(info.Look());
    message.content = content;
    message.time = time;
    message.level = info.Level;
    return message;
}

std::optional<ChatData> ChatData::CreateVoice(const std::string& uid, const std::string& audioPath,
                                              int seconds, std::int64_t time) {
    // The blank sign serves as content because CreateText() returns nothing for an empty text.
    auto message = CreateText(uid, voiceSign, time);
    if (message) message->ConvertToVoice(audioPath, seconds);
    return message;
}

void ChatData::ConvertToVoice(const std::string& path, int seconds) {
    content = voiceSign;
    qjTalk = true;
    audioPath = path;
    audioLength = seconds;
}

// Colors and sizes that players put into their text aren't shown.
std::string ChatData::ShowText() const {
    // In "Come in [Enter]" with tags behind it, the tags start at 15, so the line is cut to 15
    // characters. Without tags tagStart is npos, and the minimum keeps the whole line. Tags after
    // a line break are cut off with their line, and then no link is colored.
    std::string line = content.substr(0, content.find('\n'));
    const std::size_t tagStart = line.find(opening);
    line.resize(std::min(tagStart, line.size()));
    if (chatType != ChatType::SYSTEM) {
        // Players' own marks have to go before the link is colored below, or the link's color
        // would be removed with them.
        RegexTools::FilterRichText(line);
        line = WithoutTextMarks(line);   // marks that are left, or that removing others has created
    }
    if (tagStart != line.npos) {
        // Brackets are colored only in messages with tags; in others they are ordinary text. In
        // "Come in [Enter]" begin is 8 and end is 14, so the brackets get the color too.
        const std::size_t begin = line.find('['), end = line.rfind(']');
        if (begin != line.npos && end != line.npos && begin < end)   // the link: green until it was followed
            line = line.substr(0, begin) + (hasClick ? "<color=#888888>" : "<color=#6bd680>") +
                   line.substr(begin, end + 1 - begin) + "</color>" + line.substr(end + 1);
    }
    return line;
}

ChatClickData ChatData::GetClickInfoParams() const {
    ChatClickData found;
    for (const Link& link : Links()) {
        if (ChatTools::Tag(content, link.tags[link.kindIndex]).empty()) continue;
        found.clickIdType = link.type;
        // A tag that is absent adds an empty string, so the other values keep their positions: a
        // room link with just RoomId 7 gives "7" and five empty strings.
        for (const char* const tag : link.tags) found.clickInfoParams.push_back(ChatTools::Tag(content, tag));
    }
    return found;
}

void ChatModel::SetCurChatTabType(EChatTabType type) {
    // Choosing the current tab again must not overwrite prevTabType, or GoBack() would stay on the
    // same tab.
    if (type == EChatTabType::None || type == CurChatTabType.Value()) return;
    prevTabType = CurChatTabType.Value();
    CurChatTabType.SetValue(type);
}

void ChatModel::Clear() {
    for (Number* const number :
         {&broadNumber, &PublicUnreadNum, &AllFriendUnreadNum, &RoomUnreadNum, &LegionUnreadNum, &PubChatCD})
        number->SetValue(0);
    PublicChannelId.SetValue(-1);
    LegionChannel.SetValue(false);
    TeamingRoomChannel.SetValue(false);
    // Both tabs are reset, so that GoBack() can't lead to a tab from before the reset.
    CurChatTabType.SetValue(EChatTabType::Public);
    prevTabType = EChatTabType::Public;
}

void ChatTools::Open(CoreUtil& core, EChatTabType tab, eChatOpenFromType from, bool sharesRunes) {
    // Without a focused scene or page the name stays empty, and the panel has to rely on
    // chatOpenedFrom.
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    const PageUniverse* const page = scene ? scene->FocusPage() : nullptr;
    core.UI().Show("LobbyChatPanel", {chatTab = tab, chatOpenedFrom = from, sharesRunePage = sharesRunes,
                                      pageBelowChat = page ? page->Name() : ""});
}

std::string ChatTools::CheckChatString(const std::string& text) {
    if (text.empty()) GameUI::Window::Hint("Chat.String.IsNullOrEmpty");
    return SensitiveWord::Instance().FilterString(text);
}

std::vector<std::string> ChatTools::CheckChatStringDes(const std::string& text) {
    if (text.empty()) GameUI::Window::Hint("Chat.String.IsNullOrEmpty");
    return SensitiveWord::Instance().GetContainsFilterChar(text);
}

std::string ChatTools::GetChatTime(std::int64_t seconds) {
    return LobbyTimerFormat::StampToDateTime(seconds).ToString("HH:mm");
}

std::string ChatTools::TypeAheadToInputText(std::string text) {
    // A tag with an empty value counts as absent. The first kind found decides the label, and a
    // text without any of these tags is returned as it is. ChatManager::CheckFinalString() finds
    // the label by its brackets.
    const auto has = [&](const char* tag) { return !Tag(text, tag).empty(); };
    if (has("RecordId")) return WithLabel(text, LocalText("Share.Text.CheckShare"));
    if (has("LegionId")) return WithLabel(text, LocalText("LobbyLegionMember.ChatJoinBtn"));
    if (has("RoomId")) {
        return MobaRoom::RoomHelper::GetRoomDescByType(MobaRoom::RoomType(NumberOf(Tag(text, "RoomType")))) +
               WithLabel(text, LocalText("Share.Text.JionRoom"));
    }
    if (has("ShareNpUid")) return WithLabel(text, Tag(text, "ShareNpName"));
    if (has("RedId")) {
        const std::string kind = Tag(text, "LuckyMoneyType");
        // Any other kind leaves an empty pair of brackets.
        return WithLabel(text, kind == "2"   ? LocalText("Legion.LuckyMoney.CMoneyLuckyMoneyType")
                               : kind == "1" ? LocalText("Legion.LuckyMoney.EMoneyLuckyMoneyType")
                                             : "");
    }
    if (has("EquipIds")) return WithLabel(text, LocalText("Share.Text.PreWarEquip"));
    if (has("RuneShareUid")) return WithLabel(text, Tag(text, "RuneShareName"));
    if (has("FullScaleTaskShare")) return WithLabel(text, Tag(text, "FullScaleTaskShareName"));
    return text;
}
