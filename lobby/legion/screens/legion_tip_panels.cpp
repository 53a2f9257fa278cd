/*
 * Fills two legion dialogs from a value that is passed in when they open, and turns their buttons
 * into requests. The card draws a finished query response, but applying uses the ids recorded in
 * Legion(), so these must be set while the card is open; hiding it clears them. The code dialog
 * makes a new code on every show and asks for the transfer only after a matching entry.
 */
#include "lobby/legion/screens/legion_tip_panels.h"
#include "base/player_text.h"
#include "core/panels/windows/window.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_requests.h"
#include "lobby/legion/legion_tables.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legions.h"
#include <random>

namespace GameUI {

void LobbyLegionInfoTipPanel::OnShow() {
    Listen<&This::OnJoined>(LobbyEvent::LEGION_JUMP_TO_LEGION_INFO);
    Listen<&This::OnApplied>(LobbyEvent::LEGION_LIST_REFRESH_JoinCallBack);
    const auto answer = GetIntentValue(shownLegion);
    if (!answer) return;
    const auto& legion = answer->LegionInfo;
    // A player who already belongs to a legion sees the card without the apply button.
    applyButton->SetActive(!Legion().IsInLegion);
    badgeImage->SetSpriteAsync(LegionBadgeItemDataMgr::IconPathOrFirst(legion.Medal));
    legionNameText->SetText(*legion.Name);
    legionLevelText->SetText(std::to_string(legion.Level));
    countText->SetText(Format("{0}/{1}", legion.CurrNum, LegionItemDataMgr::MemberCount(legion.Level)));
    activeText->SetText(std::to_string(legion.ThisWeekActiveness));
    levelText->SetText(std::to_string(legion.CommanderLevel));
    decText->SetText(legion.Manifesto->empty() ? LocalText("LobbyLegionInfo.EmptyString")
                                               : WithoutTextMarks(*legion.Manifesto));
    nameBar->SetPlayer({.name = *legion.CommanderName,
                        .vipLevel = legion.CommanderVipLev,
                        .headgear = legion.CommanderHeadgear,
                        .sex = SexType(legion.CommanderSex),
                        .auth = SocietyType(legion.CommanderAuth)});
    // A head frame below 1 is raised to 1, so a leader with frame 0 gets the box of frame 1.
    ShowFace(*userHeadImage, *headBoxImage1,
             LegionFace::HeadPath(HeadId(legion.CommanderLookFace, legion.CommanderCustomLookFace,
                                         legion.CommanderSignCustomLookFace)),
             LegionFace::HeadBoxPath(std::max(1, legion.CommanderHeadFrame)));
}

// Drops both ids, so that an invitation can't leak into the next card.
void LobbyLegionInfoTipPanel::OnHide() {
    Legion().recordInviteLegionId.clear();
    Legion().recordInviteRoleId.clear();
}

void LobbyLegionInfoTipPanel::OnApply() {
    LegionRequests::Apply(Legion().recordInviteLegionId, Legion().recordInviteRoleId);
}

void LobbyLegionInfoTipPanel::OnApplied() { applyButton->SetActive(false); }

void LobbyLegionInfoTipPanel::OnJoined() {
    CloseUI();
    UIHelper::ShowPanel("LobbyLegionPanel");
}

void LobbyLegionLeaderCheckPanel::OnShow() {
    // May be null; the tip then shows an empty name, and OnOk closes without a request.
    member_ = GetIntentValue(nextLeader);
    static std::mt19937 random{std::random_device()()};
    // The sum lies between 10000 and 19998, and cutting its first digit leaves four digits with
    // their leading zeros: 10042 becomes "0042".
    checkCode_ = std::to_string(10000 + std::uniform_int_distribution(0, 9998)(random)).substr(1);
    titleText->SetText(LocalText("Message.Title"));
    contentText->SetText(LocalText("LobbyLegionMember.TransferTip", member_ ? member_->PlayerName : ""));
    codeText->SetText(LocalText("Legion.CheckCodeIs", checkCode_));
    codeInput->SetText("");
}

void LobbyLegionLeaderCheckPanel::OnOk() {
    // Compares text, not numbers: "42" doesn't match "0042". After a mismatch the dialog stays
    // open with the same code.
    if (codeInput->Text() != checkCode_) return Window::Hint("Legion.InputCheckCode");
    if (member_) {
        LegionRequests::AskInTurn<&GameMsg::LegionTransferPositionRequest::ToMember>(member_->PlayerUID);
    }
    CloseUI();
}
}   // namespace GameUI
