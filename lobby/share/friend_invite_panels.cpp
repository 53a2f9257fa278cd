/*
 * Shows the player's invitations, from their own code to the rewards, scans codes with the camera,
 * and displays equipment shared in a chat. The invitation panels send a request when they start,
 * draw what FriendInviteMgr already holds when shown, and draw again when an event announces news.
 * They must therefore cope with data that hasn't come yet. Typed and scanned invitation codes meet
 * in QueryInviter. The equipment panel stands apart: it takes everything from the chat message it
 * was opened with.
 */
#include "lobby/share/friend_invite_panels.h"
#include "base/text.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/lists/row_place.h"
#include "core/ui/ui_tools.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/items/battle_item_data.h"
#include "lobby/items/goods_look.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/prepare/events.h"
#include "lobby/prepare/items/recom_equip_helper.h"
#include "lobby/share/events.h"
#include "lobby/share/share_data.h"
#include "net/ask_lobby.h"
#include "platform/device/device.h"
#include "protocol/messages/invite_codes.h"
#include "protocol/messages/tasks.h"

namespace GameUI {
static FriendInviteMgr& Invites() { return FriendInviteMgr::Instance(); }

static void QueryInviter(const std::string& code) {   // the answer opens WindowFriendInviteCodePanel
    // Stored before asking, so that the code is already in the manager when the answer arrives.
    Invites().InviteCode = code;
    AskLobbyInTurn<&GameMsg::UserGetUserSimpleInfobyCodeRequest::InviteCode>(code);
}

// ---- The player's own code

void LobbyFriendToInvitePanel::OnStart() { TellLobby(GameMsg::UserGetInviteCodeRequest()); }

void LobbyFriendToInvitePanel::OnShow() {
    shareButton->SetActive(DefineConfigMgr::SupporSharePermission);
    Listen<&This::SetData>(LobbyEvent::LOBBY_REFRESH_INVITE_TO_SHARE_VIEW);
    SetData();
}

// Runs on showing, possibly before the answer to the request, and again on the event. Without data
// it only hides the picture and leaves the rest as it is.
void LobbyFriendToInvitePanel::SetData() {
    const auto& share = Invites().share;
    inviteCodeImage->SetActive(share && share->inviteImgCode);
    if (!share) return;
    inviteCodeImage->SetTexture(share->inviteImgCode);
    inviteCodeText->SetText(Format("{0} {1}", LocalText("LobbyFriendInviteCodeHint"), share->inviteCode));
    // The required level itself is enough: if 10 is required, level 9 sees the tip and level 10
    // the panel for sharing.
    const bool isLevelTooLow = UserInfoManager::Instance().Level.Value() < share->level;
    searchTipPanel->SetActive(isLevelTooLow);
    sharePanel->SetActive(!isLevelTooLow);
}

void LobbyFriendToInvitePanel::OnBtCopyInviteCodeClick() {
    if (!Invites().share) return;
    Device::Instance().CopyTextToClipboard(Invites().share->inviteCode);
    Window::Hint("Setting.CopyUserRoleID");
}

void LobbyFriendToInvitePanel::OnBtShareClick() {
    const Ref<ShareFriendInviteData> data = make<ShareFriendInviteData>();
    data->shareInviteCode = FriendInviteHelp::Picture();
    // Sharing also opens before the code has arrived; the data then goes without it.
    if (Invites().share) data->inviteCode = Invites().share->inviteCode;
    ShareManage::Open(ShareType::FriendInvite, data);
}

// ---- Who invited whom

void LobbyFriendHasInvitePanel::OnInit(UIPanel&) {
    messageInput->SetValueChangeListener(bind<&This::OnInput>(this));
}

void LobbyFriendHasInvitePanel::OnStart() { TellLobby(GameMsg::UserGetInviteInfoRequest()); }

void LobbyFriendHasInvitePanel::OnShow() {
    Listen<&This::OnRefreshHasInvite>(LobbyEvent::LOBBY_REFRESH_INVITE_HAS_VIEW);
    Listen<&This::OnRefreshToInvite>(LobbyEvent::LOBBY_REFRESH_INVITE_TO_VIEW);
    OnRefreshHasInvite();
    OnRefreshToInvite();
    messageInput->SetText("");
    // Called directly, so the button turns grey on every showing, whether or not SetText informs
    // the listener.
    OnInput("");
}

void LobbyFriendHasInvitePanel::OnRefreshHasInvite() {
    const bool invited = bool(Invites().GetHasFriendInviteData());
    scanPanel->SetActive(!invited);
    gridHasInviteList->SetActive(invited);   // it covers the field for the code
    // The flag serves as the number of rows: one for the inviter, or none.
    gridHasInviteList->SetCount(invited);
}

void LobbyFriendHasInvitePanel::OnRefreshToInvite() {
    const auto invited = Invites().GetInvited();
    // Only part of the text, as in "(3/50)". The list isn't cut to this length.
    constexpr int maxInvited = 50;
    gridToInviteList->Show(invited);
    searchTipPanel->SetActive(invited.empty());
    toInviteText->SetText(
        Format("{0} ({1}/{2})", LocalText("LobbyFriendInviteMeHint"), invited.size(), maxInvited));
}

void LobbyFriendHasInvitePanel::OnInput(const std::string& text) {
    UITools::SetButtonGray(okButton.get(), text.empty());
}

void LobbyFriendHasInvitePanel::OnOK() {
    // Checks the text again and doesn't depend on the button being grey.
    if (!messageInput->Text().empty()) QueryInviter(messageInput->Text());
}

void LobbyFriendHasInvitePanel::OnScan() { Raise(LobbyEvent::LOBBY_OPEN_QR_SCANNER, true); }

// Shared by both lists; each kind of row supplies its people through Shown. The buttons are
// switched off after Show, so that they stay hidden whatever Show does with them.
void LobbyFriendHasInvitePanel::Row::OnRefresh() {
    const auto invites = Shown();
    const auto shown = Entry(invites);
    if (!shown) return;
    Show(shown.get());
    for (const auto* const button : {&deleteButton, &followFriendButton, &focusVaButton})
        (*button)->SetActive(false);
}

// Wraps the single inviter in a list of one or none, so that the row can be refreshed like those
// of the invited players.
std::vector<Ref<FriendInviteData>> LobbyFriendHasInvitePanel::InviterRow::Shown() const {
    const Ref<FriendInviteData> invitor = Invites().GetHasFriendInviteData();
    return invitor ? std::vector{invitor} : std::vector<Ref<FriendInviteData>>();
}

std::vector<Ref<FriendInviteData>> LobbyFriendHasInvitePanel::InvitedRow::Shown() const {
    return Invites().GetInvited();
}

void LobbyFriendHasInvitePanel::InvitedRow::OnChat() {
    // Someone invited needn't be a friend. A player whom SummonerMgr doesn't know gets a hint in
    // place of a chat.
    if (shown_ && !SummonerMgr::Instance().GetSummoner(shown_->Uid))
        return Window::Hint("LobbyFriendInviteFriendNoFriendHint");
    CompanionRow::OnChat();
}

// ---- Rewards

using State = FriendInviteTaskState;

void LobbyFriendInviteRwardPanel::OnStart() {
    // Comes before the request, so the manager has its task entries before an answer can arrive.
    Invites().AddFriendInviteTaskItem();
    TellLobby(GameMsg::QueryAllInviteRewardTasksRequest());
}

void LobbyFriendInviteRwardPanel::OnShow() {
    Listen<&This::OnRefreshView>(LobbyEvent::LOBBY_REFRESH_INVITE_REWARD_VIEW);
    Listen<&This::OnShowRewardData>(LobbyEvent::LOBBY_SHOW_INVITE_REWARD_DATA);
    OnRefreshView();
}

// Rewards to collect come first, collected ones last.
void LobbyFriendInviteRwardPanel::OnRefreshView() {
    // Sorts the panel's own list and leaves the manager's order alone. The rows read from this
    // list, so it must be ready before Show.
    panelData_ = Invites().tasks;
    std::ranges::sort(panelData_, {}, [](const auto& task) {
        const int order = task->state == State::CompleteNotGet ? 0
                          : task->state == State::NotComplete  ? 1
                                                               : 2;
        // Collected rewards run backwards by id, the others forwards. With 7 ready, 2 and 5
        // unfinished, and 1 and 3 collected, the order is 7, 2, 5, 3, 1.
        return std::pair(order, order == 2 ? -task->data.id : task->data.id);
    });
    gameFriendList->Show(panelData_);
}

// The event carries no task, so the one remembered by OnGet is looked up by its id. If it isn't in
// the list, or no item can be created for it, no window appears.
void LobbyFriendInviteRwardPanel::OnShowRewardData() {
    const auto task = std::ranges::find(panelData_, id_, [](const auto& item) { return item->data.id; });
    if (task == panelData_.end()) return;
    const FriendInviteTaskData& data = (*task)->data;
    if (auto reward = ItemHelper::CreateItemData(data.type, data.rewardIcon, data.rewardNum))
        Window::GetItemHint(
            {.title = LocalText("WindowGetItem.Title.SussesGet"), .itemData = {std::move(*reward)}});
}

void LobbyFriendInviteRwardPanel::GameFriendListUIListItemBusiness::OnRefresh() {
    // Null for a row without an entry; OnGet checks this too, so such a row can't request a
    // reward.
    data_ = Entry(panel.panelData_).get();
    if (!data_) return;
    const FriendInviteTaskData& task = data_->data;
    nameText->SetText(Format("{0} ({1}/{2})", LocalText(task.des), data_->completed, task.progress));
    headIcon->SetSpriteAsync(task.iconPath);
    const auto reward = LookOf(task.type, task.rewardIcon);
    rewardImage->SetActive(reward.has_value());
    if (reward) {
        const bool isRune = reward->kind == GetItemDataGoodsType::Rune;
        rewardImage->SetSpriteAsync(reward->icon);
        rewardImage->UiRect().SetScale(isRune ? Vector3{0.55f, 0.6f, 1} : Vector3{0.8f, 0.8f, 1});
        tip->SetText(reward->name, reward->description);
    }
    numberText->SetText(std::to_string(task.rewardNum));

    const bool isReceived = data_->state == State::CompleteAndGet,
               ready = data_->state == State::CompleteNotGet;
    // Three cases: a collected reward has no button and shows its state as text instead, an
    // unfinished one has a grey button, and a finished one has a normal button.
    getButton->SetActive(!isReceived);
    UITools::SetButtonGray(getButton.get(), !ready);
    const std::string state = LocalText(isReceived ? "LobbyFriendInviteRewardCompleteHint"
                                        : ready    ? "LobbyFriendInviteRewardGetCompleteHint"
                                                   : "LobbyFriendInviteRewardNotCompleteHint");
    stateText->SetText(state);
    rewardText->SetText(isReceived ? state : "");
}

void LobbyFriendInviteRwardPanel::GameFriendListUIListItemBusiness::OnGet() {
    // The id is kept only if AskLobby reports success, so a failed request doesn't change which
    // reward will be announced.
    if (data_ && AskLobby<&GameMsg::TaskRewardInviteRewardTaskRequest::TaskId>(data_->data.id))
        panel.id_ = data_->data.id;
}

// ---- Cameras

void LobbySaoIniviteCodePanel::OnInit(UIPanel&) {
    qrScanner->Event.Add(bind<&LobbySaoIniviteCodePanel::InviteCallback>(this));
}

// Whatever the code contains, the player has to confirm it first.
void LobbySaoIniviteCodePanel::InviteCallback(int result, const std::string& text) {
    const auto read = result == UIQRCameraScanner::Found ? FriendInviteHelp::Read(text) : std::nullopt;
    // Read before CloseUI, while the panel still has the values it was opened with.
    const bool invites = GetIntentValue(isInvitation);
    CloseUI();
    // An invitation needs a code, but a friend request only needs readable content. If the camera
    // worked and the text is unusable, the last hint applies.
    if (!read || (invites && read->code.empty()))
        return Window::Hint(result == UIQRCameraScanner::NoCamera     ? "Invite.NoCamera"
                            : result == UIQRCameraScanner::NotAllowed ? "VaApprove_PermissionConfirm"
                                                                      : "Invite.NoCode");
    if (read->uid == UserInfoManager::Instance().UID.Value()) return Window::Hint("8825");   // own code
    if (invites)
        QueryInviter(read->code);
    else
        AskToBeFriend(read->uid, read->name);
}

// ---- Equipment in a chat

void LobbyShowShareHeroEquipPanel::OnInit(UIPanel&) {
    list->CreateBusinessHandler = [this] { return make<LobbySimpleEquipItemBusiness>(equips_); };
}

void LobbyShowShareHeroEquipPanel::OnShow() {
    Listen<&This::OnChanged>(LobbyEvent::Lobby_HeroRecom_EquipChanged);
    // Takes only the height from the chat row and keeps the other coordinates. The shift of 140 up
    // or 60 down comes afterwards, because it starts from the position just set.
    UIRect place = operateList->UiRect();
    Vector3 world = place.PositionWorld();
    world.y = GetIntentValue(rowY);
    place.SetPositionWorld(world);
    place.SetPositionUi(place.PositionUi() + Vector2(0, GetIntentValue(opensUpward) ? 140 : -60));

    const std::vector<std::string> parameters =
        GetIntentValue(sharedMessage).GetClickInfoParams().clickInfoParams;
    // A missing parameter counts as 0, so a short message is still displayed. For "12", "101,102"
    // and "3", the hero is 12, the battle type 3, and the items are 101 and 102.
    const auto number = [&](std::size_t index) {
        return index < parameters.size() ? int(ChatTools::NumberOf(parameters[index])) : 0;
    };
    heroId_ = number(0);
    battleType_ = number(2);
    // The panel can be shown again for another message, whose items mustn't be added to the
    // earlier ones. Ids without a known item are left out.
    equips_.clear();
    if (parameters.size() > 1)
        for (const std::string& id : SplitNonEmpty(parameters[1], ","))
            if (const auto* const item =
                    BattleItemDataMgr::Instance().GetBattleItemData(int(ChatTools::NumberOf(id))))
                equips_.push_back(item->id);
    list->Show(equips_);
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(heroId_);
    heroText->SetText(hero ? hero->Name() : "");
    if (hero) headImage->SetSpriteAsync(hero->squareHeadPath);
}

void LobbyShowShareHeroEquipPanel::OnUse() {
    // Without a hero or any known item there is nothing to apply, and the click has no effect.
    if (heroId_ && !equips_.empty())
        RecomEquipHelper::Use(heroId_, RecomEquipHelper::BattleType(battleType_), equips_);
}

// Closing waits for the event instead of happening in OnUse, so the panel stays open until the
// equipment has really changed.
void LobbyShowShareHeroEquipPanel::OnChanged() {
    Window::Hint("PreWar.Equip.Share.UseSuccess");
    CloseUI();
}
}   // namespace GameUI
