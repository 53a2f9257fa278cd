/*
 * Implements what the legion's pages share: checks and limits for typed text, a player's portrait,
 * a legion's details, the search field and the sliding list of friends. The parts don't send
 * requests themselves: a search goes to the callback given by the page, and an invitation is
 * raised as an event. Both parts need Init before anything else, since it binds their controls.
 * Friend rows look up their entry in SummonerMgr's live list, so Refresh should follow a change to
 * that list.
 */
#include "lobby/legion/screens/legion_parts.h"
#include "base/regex_tools.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/sensitive_word.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/friends/cross_server_data.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/login/screens/lobby_create_role_panel.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"

namespace GameUI {
namespace {
// Listens to one input field, passes the text on to the page's own listener and then cuts it if it
// is too wide.
class TextLimit final : public Object {
public:
    TextLimit(UIInputField& field, int widest, const UIInputField::Listener& listener)
        : field_(&field), maxWidth_(widest), listener_(listener) {}

    void OnTyped(const std::string& text) {
        // The page's listener comes first and gets the text as typed, before any cut.
        if (listener_) listener_(text);
        // Tested after the listener has run, as the field may be gone by then.
        if (RegexTools::CheckCharLen(text, maxWidth_) || !field_) return;
        Window::Hint("Chat.ContentToLong");
        // With a limit of 6, four ideographs have a width of 8 and are cut to three, while six
        // Latin letters fit.
        field_->SetText(RegexTools::TrimString(text, maxWidth_));
    }

private:
    Weak<UIInputField> field_;
    const int maxWidth_;
    const UIInputField::Listener listener_;
};
}   // namespace

LegionUIDataMgr& LegionPanel::Legion() { return LegionUIDataMgr::Instance(); }

void LegionPanel::Limit(const Ctl<UIInputField>& field, int widest, const UIInputField::Listener& listener) {
    const Ref<TextLimit> limit = make<TextLimit>(*field, widest, listener);
    field->SetValueChangeListener(bind<&TextLimit::OnTyped>(limit.get()));
    // The listener is bound to a plain pointer, so this reference keeps the TextLimit alive once
    // the function returns.
    limits_.push_back(limit);
}

bool LegionPanel::CheckText(const std::string& text) {
    const std::vector<std::string> wrongParts = SensitiveWord::Instance().GetContainsFilterChar(text);
    // Also called when nothing is wrong, so it has to accept an empty list.
    LobbyPanelManager::ShowAlertMsg(wrongParts);
    return wrongParts.empty();
}

bool LegionPanel::CheckName(const std::string& name) {
    // A space ends the check at once, so the player gets one hint and not two. An empty name
    // passes this test and is left to WrongParts.
    if (name.find(' ') != name.npos) {
        Window::Hint("Hint.NoInput");
        return false;
    }
    const std::vector<std::string> wrongParts = LobbyCreateRolePanel::WrongParts(name);
    LobbyPanelManager::ShowAlertMsg(wrongParts);
    return wrongParts.empty();
}

void ShowFace(UIImage& head, UIImage& frame, const std::string& headPath, const std::string& headBoxPath) {
    PlayerRow::ShowHead(head, headPath);
    // Without a path the frame is hidden, or the one of the player shown before would stay.
    frame.SetActive(!headBoxPath.empty());
    if (!headBoxPath.empty()) frame.SetSpriteAsync(headBoxPath);
}

// ---- A legion

LegionDetailView::LegionDetailView(ControlOwner* panel)
    : info(panel, "Info"),
      declarationText(panel, "TxtDeclaration"),
      levelText(panel, "TxtLevel"),
      name(panel, "TextName"),
      head(panel, "ImageUserHead"),
      headBox(panel, "HeadBoxImage") {}

void LegionDetailView::Show(const LegionRowData& legion) {
    // Only reveals the details. Hiding them is left to the page, through the public info.
    info->SetActive(true);
    declarationText->SetText(legion.Declaration.empty() ? LocalText("LobbyLegionInfo.EmptyString")
                                                        : legion.Declaration);
    levelText->SetText(std::to_string(legion.LeaderLevel));
    name->SetPlayer(legion.LeaderRoleId, legion.Leader());
    ShowFace(*head, *headBox, legion.LeaderIconPath, legion.LeaderHeadBoxPath);
}

// The caption is the name of a node, not the text to show.
LegionSearchPart::LegionSearchPart(UIPanelBusinessBase& panel, const std::string& caption, Search search)
    : caption_(this, caption), panel_(panel), search_(std::move(search)) {}

void LegionSearchPart::Init(UIPanel& panel) {
    BindControls(panel);
    input->SetValueChangeListener(bind<&LegionSearchPart::OnTyped>(this));
    // The field starts out empty, and OnTyped only runs once the text changes.
    cancelButton->SetActive(false);
    coolDown_ = make<CoolDownButton>(panel_, button, caption_, "Lobby.Legion.SearchBtn", 3);
}

void LegionSearchPart::OnSearch() {
    const std::string name = input->Text();
    // An empty name makes the same request as OnCancel, and neither starts the cool-down.
    if (!name.empty()) coolDown_->Start();
    search_(name);
}

void LegionSearchPart::OnCancel() {
    cancelButton->SetActive(false);
    Clear();
    search_("");
}

void LegionSearchPart::OnLocation() { Window::Hint("Msg_InDeveloping"); }

// ---- Friends

static const std::vector<Ref<Summoner>>& Friends() { return SummonerMgr::Instance().FriendList; }

void LegionFriendsPart::Refresh() {
    list->Show(Friends());
    countText->SetText(SummonerHelper::GetFriendStateCountString());
}

// Serves both the invite and the close button, so it works out the direction from where the panel
// is now. Clicks during a slide are ignored.
void LegionFriendsPart::OnSlide() {
    constexpr int slideInId = 1200, slideOutId = 1201;
    auto* const action = panel_->GetTool<UAComponent>();
    if (!action || action->IsPlaying()) return;
    // Rounding to tenths absorbs small leftovers of the animation: an x of 0.04 gives 0 and counts
    // as visible, 0.2 gives 2 and counts as hidden.
    const bool isHidden = std::round(panel_->UiRect().PositionUi().x * 10) > 0;
    action->Play(isHidden ? slideInId : slideOutId, 1);
    // Also records that the list is open, which SlideOut relies on.
    closeButton->SetActive(isHidden);
}

void LegionFriendsPart::SlideOut() {
    if (closeButton->Active()) OnSlide();
}

void LegionFriendsPart::FriendListBusiness::OnRefresh() {
    // Null if the row has no entry. OnInvite and ShowState test for that too.
    friend_ = Entry(Friends()).get();
    if (!friend_) return;
    const std::string& uid = friend_->InstanceID();
    const SummonerInfo& info = *friend_->SummonerInfo;
    const bool isOffline = friend_->SummonerState == SummonerState::OutLine;
    nameBar->SetPlayer(info.Look());
    if (isOffline) nameBar->SetGray(true);
    ShowFace(*userHeadImage, *headBoxImage, LegionFace::HeadPath(info.LookFace),
             LegionFace::HeadBoxPath(info.HeadBox));
    UITools::SetGray(*userHeadImage, isOffline);
    // Level 0 means no rank, so the text takes the place of the icon.
    rankSignImage->SetActive(info.LadderLevel != 0);
    rankSignText->SetActive(info.LadderLevel == 0);
    if (info.LadderLevel)
        rankSignImage->SetSpriteAsync(
            UserRankNameIconDataMgr::Instance().GetRankIconPath(info.LadderLevel, info.LadderStatusFlag));
    onlineBg->SetActive(!isOffline);
    // An offline friend can be invited from the member page but not from the prepare list. Members
    // of the legion don't get the button on either.
    inviteButton->SetActive((part_.state_ == LegionPanelState::LobbyLegionMemberPanel || !isOffline) &&
                            !LegionUIDataMgr::Instance().GetMyLegionMember(uid));
    UITools::SetButtonGray(inviteButton.get(), !CrossServerDataMgr::Instance().IsRealmEqual(uid));
    inviteButton->SetInteractable(true);   // still clickable for friends in other realms, to explain why
    ShowState();
}

void LegionFriendsPart::FriendListBusiness::ShowState() {
    if (friend_)
        stateText->SetText(
            SummonerHelper::GetSummonStateString(friend_->SummonerState, *friend_->SummonerInfo));
}

void LegionFriendsPart::FriendListBusiness::OnUpdate(float elapse) {
    // The count restarts from 0 and drops the excess: with steps of 0.3 the text is renewed at
    // 1.2, then 1.2 later.
    if ((elapsed_ += elapse) < 1) return;
    elapsed_ = 0;
    ShowState();
}

void LegionFriendsPart::FriendListBusiness::OnInvite() {
    if (!friend_) return;
    // Needed because the gray button still reacts to clicks.
    if (!CrossServerDataMgr::Instance().IsRealmEqual(friend_->InstanceID()))
        return Window::Hint("CrossServer.LegionNotSupport");
    // Stays gray until the next OnRefresh sets it by realm again.
    UITools::SetButtonGray(inviteButton.get(), true);
    Raise(LobbyEvent::LEGION_INVATE_FRIEND_CLICK, friend_->InstanceID());
}
}   // namespace GameUI
