/*
 * Runs the window in which a player words a friend request and sends it. AskToBeFriend passes the
 * recipient as panel values, OnShow copies the uid into uuid_ and fills in the first ready-made
 * phrase, and OnOk sends whatever the input then holds. Phrases are found in two steps: the
 * manifest gives a list of ids, and the data table gives the text for an id, so either step can
 * come up empty. OnOk and OnHide work together through requestSent_, which tells a sent request
 * from a cancelled one.
 */
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "base/regex_tools.h"
#include "core/panels/windows/window.h"
#include "lobby/friends/friend_requests.h"
#include "lobby/friends/friend_tips.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"

namespace GameUI {
namespace {
using namespace GameData::Friend;
constexpr int maxWidth = 30;   // letters, or half as many Chinese characters

const std::vector<int>& Tips() { return FriendTipInfoManifestMgr::Instance().FriendTipIds(); }
const FriendTipData* FindTip(int id) { return FriendTipDataMgr::Instance().GetFriendTipById(id); }
// Null has two causes here: no ids at all, or a first id without an entry in the table. OnShow
// logs them separately, while OnOk treats them alike.
const FriendTipData* FirstTip() { return Tips().empty() ? nullptr : FindTip(Tips().front()); }
}   // namespace

void AskToBeFriend(const std::string& uid, const std::string& name) {
    UIHelper::ShowPanel("LobbyFriendTipInfoPanel", {recipientUid = uid, recipientName = name});
}

void LobbyFriendTipInfoPanel::OnInit(UIPanel&) {
    messageInput->SetValueChangeListener(bind<&LobbyFriendTipInfoPanel::OnInput>(this));
}

void LobbyFriendTipInfoPanel::OnShow() {
    if (Tips().empty()) return GameLogging::Error("The friend request phrases are missing");
    const FriendTipData* const first = FirstTip();
    if (!first) return GameLogging::Error("The first friend request phrase is missing");
    uuid_ = GetIntentValue(recipientUid);
    contentText->SetText(LocalText("Lobby.Message.AddFriend.Box", GetIntentValue(recipientName)));
    // Filling in the first phrase means that pressing OK without typing sends that phrase.
    messageInput->SetText(LocalText(first->info));
    messagePanel->SetActive(false);
}

// If no request was sent, the next one doesn't belong to the rating that opened this panel.
void LobbyFriendTipInfoPanel::OnHide() {
    // The exchange also resets the flag, so the next opening starts as not sent.
    if (!std::exchange(requestSent_, false)) RefloatTeammatesMgr::Instance().AppraiseAndFriend = false;
}

// Runs on a change of the text and returns at once if it fits. For example, 16 Chinese characters
// count as 32, which is over 30, so the player gets a hint and the text is cut.
void LobbyFriendTipInfoPanel::OnInput(const std::string& text) {
    if (RegexTools::CheckCharLen(text, maxWidth)) return;
    Window::Hint("Chat.ContentToLong");
    messageInput->SetText(RegexTools::TrimString(text, maxWidth));
}

// Serves both the drop button and the area beside the list, so it toggles. The list is filled on
// opening, which also refreshes its rows.
void LobbyFriendTipInfoPanel::OnDrop() {
    const bool open = !messagePanel->Active();
    messagePanel->SetActive(open);
    if (open) listItem->Show(Tips());
}

void LobbyFriendTipInfoPanel::OnOk() {
    const FriendTipData* const first = FirstTip();
    const std::string& message = messageInput->Text();
    SummonerArenaManager::Instance().curAddSummonerUid = uuid_;
    // Must be set before Close, because hiding the panel leads to OnHide, which reads it.
    requestSent_ = true;
    // A cleared input falls back to the first phrase. If that is missing too, the empty message is
    // sent as it is.
    FriendRequests::MakeFriend(uuid_, message.empty() && first ? LocalText(first->info) : message);
    Close();
}

void LobbyFriendTipInfoPanel::Choose(int id) {
    // The list closes even if the phrase turns out to be missing; the input then keeps its text.
    messagePanel->SetActive(false);
    if (const FriendTipData* const tip = FindTip(id)) return messageInput->SetText(LocalText(tip->info));
    GameLogging::Error("Friend request phrase {0} is missing", id);
}

void LobbyFriendTipInfoPanel::LobbyFriendTipInfoIndex::OnRefresh() {
    const auto& tips = Tips();
    const auto shown = Entry(tips);
    if (!shown)
        return GameLogging::Error("There is no friend request phrase at index {1} of {0}", tips.size(),
                                  Index());
    // Stored before the lookup, so that a click on this row passes the id now at its index and not
    // one from an earlier refresh.
    id_ = *shown;
    if (const FriendTipData* const tip = FindTip(id_)) return infoText->SetText(LocalText(tip->info));
    GameLogging::Error("Friend request phrase {0} is missing", id_);
}
}   // namespace GameUI
