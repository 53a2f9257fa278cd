/*
 * Lets the player choose a name, a portrait and a sex, then connects to the lobby and requests the
 * role. Each show fills the list of portraits and offers a random name. Until the player opens the
 * portraits, a change of sex also picks a matching portrait, and it replaces the name while the
 * offered one is untouched. The start button guards against a second request: sending one disables
 * it, and a failure, a timeout or the next show enables it again.
 */
#include "lobby/login/screens/lobby_create_role_panel.h"
#include "base/regex_tools.h"
#include "core/assets/id_manifest.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/forms/text_white_list.h"
#include "lobby/chat/sensitive_word.h"
#include "lobby/login/events.h"
#include "lobby/login/user_enter_mgr.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/np_score_tables.h"
#include "lobby/profile/user_name.h"
#include "net/events.h"
#include "protocol/messages/login.h"

using namespace GameUI;

namespace {
constexpr int maxWidth = 12;   // of a name: 12 letters, or 6 ideographs
bool FitsWidth(const std::string& name) { return RegexTools::CheckStrLen(name, maxWidth); }
void HintTooLong() { Window::Hint(LocalText("Login.RoleNameToLong", maxWidth / 2, maxWidth)); }

// An id without data leaves the image as it was.
void ShowHead(UIImage& image, int id) {
    if (const UserHeadData* const head = UserHeadDataMgr::Instance().GetUserHeadData(id))
        image.SetSpriteAsync(head->headPath);
}
}   // namespace

void LobbyCreateRolePanel::CreateRoleUIListItemBusiness::OnRefresh() { ShowHead(*headImage, Id()); }

// The row that loses the selection just clears its checkmark; the one that gains it passes its
// portrait on to the panel.
void LobbyCreateRolePanel::CreateRoleUIListItemBusiness::OnSelected(bool selected) {
    checkmark->SetActive(selected);
    if (selected) panel.SelectHead(Id());
}

void LobbyCreateRolePanel::OnInit(UIPanel&) {
    roleNameInput->SetValueChangeListener(bind<&LobbyCreateRolePanel::OnNameChanged>(this));
}

void LobbyCreateRolePanel::OnStart() {
    ListenTo<&LobbyCreateRolePanel::OnLoginResult>(whileStarted_, this, LobbyEvent::LOGIN_RESULT);
}

void LobbyCreateRolePanel::OnLoginResult(const GameMsg::GateQueryEnterResponse& answer) {
    // Any code but 0 ends the attempt, so the player may try again. With 0, the button stays as it
    // is.
    if (answer.Code != 0) EnableStart();
}

void LobbyCreateRolePanel::OnShow() {
    // A request from an earlier show may have left the button disabled.
    EnableStart();
    Listen<&LobbyCreateRolePanel::EnableStart>(UILogicEventDefine::UILogicEvent_CreateRoleFailed);
    Listen<&LobbyCreateRolePanel::EnableStart>(LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT);
    CreateHeads();
    Core()->UI().Hide("LobbyHomePanel");
    if (DefineConfigMgr::SupportOfficialAccount) Core()->UI().Hide("WinMoniSDKPanel");
    if (const NpScoreIconData* const lowest = NpScoreIconDataMgr::Instance().Get(0))
        npTitleImage->SetSprite(lowest->iconPath);
    if (NoviceBehaviorPlayer* const player = NoviceBehaviorPlayer::Focused())
        player->StartBehavior("Assets/EditorResources/configs/GuideBehaviour/CreateRole/CreateRole");
}

void LobbyCreateRolePanel::OnHide() { scrollList->UnSelect(); }

// Starts the choices over. The list must show the new ids before a row is selected, and sexType_
// must be set before OfferName, which draws a name for that sex.
void LobbyCreateRolePanel::CreateHeads() {
    const std::vector<int> heads = IdManifestHelper::LoadIds(UserHeadDataMgr::manifest);
    if (heads.empty()) return GameLogging::Error("There are no portraits to choose from");
    hasLookedAtHeads_ = false;
    createUserHeadList_.clear();
    constexpr int newPlayerHeadType = 1;
    // Keeps the ids that have data and the wanted type. Their order matters, as a row finds its
    // portrait by its place in createUserHeadList_.
    for (const int id : heads)
        if (const UserHeadData* const head = UserHeadDataMgr::Instance().GetUserHeadData(id);
            head && head->type == newPlayerHeadType)
            createUserHeadList_.push_back(id);
    scrollList->Show(createUserHeadList_);
    if (!createUserHeadList_.empty()) {
        // The portrait and the sex are also set directly, so they don't depend on whether the list
        // and the radio group report a selection made by code.
        SelectHead(createUserHeadList_[0]);
        scrollList->SelectAtIndex(0);
        sexRadioGroup->SelectRadio("Male");
        sexType_ = UserName::Male;
    }
    OfferName();
    headBgButton->SetActive(false);
    RectObject& picker = headRoot->rectTransform();
    picker.SetAnchoredPosition({picker.Size().x / 2, -186});
}

void LobbyCreateRolePanel::SelectHead(int id) {
    lookFace_ = id;
    ShowHead(*headBg, id);
}

// Leaves offeredName_ alone: a name drawn with the button counts as the player's choice, and a
// change of sex doesn't replace it unless it happens to equal the offered one.
void LobbyCreateRolePanel::OnClickRandomName() { roleNameInput->SetText(UserName::GetRoleName(sexType_)); }

void LobbyCreateRolePanel::OfferName() {
    OnClickRandomName();
    // Read back from the field, because OnSexSelected compares it with the field's text.
    offeredName_ = roleNameInput->Text();
}

void LobbyCreateRolePanel::OnSexSelected(UIRadio& radio) {
    sexType_ = radio.Key == "Male" ? UserName::Male : UserName::Female;
    if (roleNameInput->Text() == offeredName_) OfferName();
    // Opening the portraits is enough to count as a choice, even if none is picked.
    if (hasLookedAtHeads_) return;
    const auto found = std::ranges::find_if(createUserHeadList_, [&](int id) {
        // The result isn't checked for null, because CreateHeads lists only ids that have data.
        return UserHeadDataMgr::Instance().GetUserHeadData(id)->sex == sexType_;
    });
    if (found == createUserHeadList_.end()) return;
    SelectHead(*found);
    // The distance from the start is the row: 4 if the fifth id is the first match.
    scrollList->SelectAtIndex(int(found - createUserHeadList_.begin()));
}

void LobbyCreateRolePanel::OnClickHead() {
    hasLookedAtHeads_ = true;
    headBgButton->SetActive(true);
    PlayHeads(1);
}

void LobbyCreateRolePanel::OnClickHeadBg() {
    headBgButton->SetActive(false);
    PlayHeads(-1);
}

// One animation serves both ways: 1 opens the portraits and -1 closes them.
void LobbyCreateRolePanel::PlayHeads(float timeScale) {
    if (auto* const action = headRoot->GetTool<UAComponent>()) action->Play(timeScale);
}

// This only hints. The text stays in the field, and OnClickCreateRole checks the width again.
void LobbyCreateRolePanel::OnNameChanged(const std::string& name) {
    if (!FitsWidth(name)) HintTooLong();
}

std::vector<std::string> LobbyCreateRolePanel::WrongParts(const std::string& name) {
    // Forbidden words take precedence: single characters are looked at only if there are none.
    if (auto words = SensitiveWord::Instance().GetContainsFilterChar(name); !words.empty()) return words;
    std::vector<std::string> wrongParts;
    for (std::string_view rest = name; !rest.empty();) {
        const std::string_view before = rest;
        const char32_t c = TakeCharacter(rest);
        // TakeCharacter shortens rest by what it has read. If 5 bytes were left before and 2
        // after, the character is the first 3.
        const std::string character(before.substr(0, before.size() - rest.size()));
        if (std::ranges::count(wrongParts, character)) continue;
        if (!TextWhiteList::Instance().IsCharInWhiteList(c) && !RegexTools::CheckSpecialChar(character))
            wrongParts.push_back(character);
    }
    return wrongParts;
}

// Joins at most three parts, adding one per round, and then "..." if there are more: "!", "?", "."
// and "," become "!, ?, ., ...".
std::string LobbyCreateRolePanel::WordsOf(const std::vector<std::string>& wrongParts) {
    constexpr std::size_t shown = 3;
    std::string words;
    for (std::size_t i = 0; i < std::min(wrongParts.size(), shown); ++i) {
        const std::string word = wrongParts[i] == " " ? LocalText("Text.Blank") : wrongParts[i];
        words = words.empty() ? word : LocalText("Text.List", words, word);
    }
    return wrongParts.size() > shown ? LocalText("Text.List", words, "...") : words;
}

void LobbyCreateRolePanel::OnClickBack() { Raise(UILogicEventDefine::UILogicEvent_Return_LoginScene); }

void LobbyCreateRolePanel::OnClickCreateRole() {
    const std::string& name = roleNameInput->Text();
    if (name.empty()) return Window::Hint("Login.RoleNameNull");
    if (const auto wrongParts = WrongParts(name); !wrongParts.empty())
        return Window::Alert(LocalText("RoleNameFormatNotCorrect", WordsOf(wrongParts)));
    if (!FitsWidth(name)) return HintTooLong();
    UserEnterMgr::ConnectLobbyServer(bind<&LobbyCreateRolePanel::OnLobbyConnected>(this));
}

void LobbyCreateRolePanel::OnLobbyConnected() {
    if (!startButton->Interactable()) return;   // a role has been requested already
    // Disabled before sending, so that a further connection callback ends at the check above.
    startButton->SetInteractable(false);
    UserEnterMgr::SendCreateRoleMsg(roleNameInput->Text(), lookFace_, sexType_);
}
