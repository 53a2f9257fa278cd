#include "lobby/legion/screens/legion_editors.h"
#include "core/panels/windows/window.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/signal_colors.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_requests.h"
#include "lobby/legion/legion_tables.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legions.h"

namespace GameUI {
namespace E = LobbyEvent;

// ---- Badges

void IconListBusiness::OnRefresh() {
    const std::string icon = LegionBadgeItemDataMgr::IconPath(Index() + 1);
    BtnIcon->SetActive(!icon.empty());
    if (!icon.empty()) BtnIcon->SetSpriteAsync(icon);
    ImgSelected->SetActive(Item()->Context()->SelectedIndex() == Index());
}

void LobbyLegionCreatePanel::OnInit(UIPanel&) {
    Limit(InputName, 12);
    Limit(InputDeclaration, 100);
}
void LobbyLegionCreatePanel::OnShow() {
    Listen<&LobbyLegionCreatePanel::OnCreated>(E::LEGION_REBUILD_LEGION_PANEL_VIEW);
    badges->SetCount(LegionBadgeItemDataMgr::Instance().Count());
    if (badges->Count() > 0 && badges->SelectedIndex() < 0) badges->SelectAtIndex(0);
    const LegionItemData* const first = LegionItemDataMgr::Instance().GetLegionItemById(1);
    if (!first) return;
    TxtNeedMoney->SetText(std::to_string(first->upgradeEMoney));
    const bool enough = UserInfoManager::Instance().EMoney.Value() >= first->upgradeEMoney;
    TxtNeedMoney->SetColor(enough ? Color{1, 1, 1, 1} : amissColor);
}
void LobbyLegionCreatePanel::OnCreate() {
    UIKeyboard::Instance().Give(*InputName);   // in case the name is refused
    const std::string& name = InputName->Text();
    if (name.empty()) return Window::Hint("LobbyLegionCreate.NeedName");
    if (!CheckName(name)) return;
    GameMsg::LegionCreateLegionRequest request;
    request.Name = name;
    request.Manifesto = Legion().myLegionInfoData.Declaration = InputDeclaration->Text();
    request.Qq = request.Wx = "";
    request.Medal = badges->SelectedIndex() + 1;
    LegionRequests::AskInTurn(request);
}
void LobbyLegionCreatePanel::OnCreated() {
    InputName->SetText("");
    InputDeclaration->SetText("");
}
void LobbyLegionCreatePanel::OnLocation() { Window::Hint("Msg_NoDevelop"); }

void LobbyLegionChangeBadgePanel::OnShow() {
    Listen<&This::OnChanged>(E::LEGION_INFOPANEL_REFRESH_ChangeBadge);
    badges->SetCount(LegionBadgeItemDataMgr::Instance().Count());
    if (badges->Count() > 0) badges->SelectAtIndex(std::max(0, Legion().myLegionInfoData.Medal - 1));
}
void LobbyLegionChangeBadgePanel::OnOk() {
    GameMsg::LegionChangeLegionMedalRequest request;
    request.NewMedal = badges->SelectedIndex() + 1;
    if (LegionRequests::Ask(request)) asked_ = request.NewMedal;
}
void LobbyLegionChangeBadgePanel::OnChanged() {
    Legion().myLegionInfoData.Medal = asked_;
    Raise(E::LEGION_INFOPANEL_REFRESH_INFO);
    CloseUI();
}

// ---- Texts. Both editors listen to the same event; each applies what it has sent.

void LobbyLegionAnnouEidtPanel::OnInit(UIPanel&) {
    Limit(InputAnnou, 260);
    Limit(InputQQ, 20);
    Limit(InputWC, 100);
}
void LobbyLegionAnnouEidtPanel::OnShow() {
    Listen<&This::OnTaken>(E::UI_EVENT_LEGION_INFO_EDITCOMMIT_CALLBACK);
    const LegionInfoData& legion = Legion().myLegionInfoData;
    InputAnnou->SetText(legion.Announcement);
    InputQQ->SetText(legion.LegionQQ);
    InputWC->SetText(legion.LegionWC);
}
void LobbyLegionAnnouEidtPanel::OnCommit() {
    GameMsg::LegionChangeLegionAnnouncementRequest request;
    request.NewAnnouncement = InputAnnou->Text();
    request.NewQQ = InputQQ->Text();
    request.NewWx = InputWC->Text();
    if (LegionRequests::Ask(request)) sent_ = {InputAnnou->Text(), InputQQ->Text(), InputWC->Text()};
}
void LobbyLegionAnnouEidtPanel::OnTaken() {
    LegionInfoData& legion = Legion().myLegionInfoData;
    legion.Announcement = sent_.announcement;
    legion.LegionQQ = sent_.qq;
    legion.LegionWC = sent_.wc;
    Raise(E::LEGION_INFOPANEL_REFRESH_INFO_ANNOU);
    CloseUI();
}

void LobbyLegionDeclarationEidtPanel::OnShow() {
    Listen<&This::OnTaken>(E::UI_EVENT_LEGION_INFO_EDITCOMMIT_CALLBACK);
    InputDeclaration->SetText(Legion().myLegionInfoData.Declaration);
}
void LobbyLegionDeclarationEidtPanel::OnCommit() {
    if (LegionRequests::Ask<&GameMsg::LegionChangeLegionManifestoRequest::NewManifesto>(
            InputDeclaration->Text()))
        sent_ = InputDeclaration->Text();
}
void LobbyLegionDeclarationEidtPanel::OnTaken() {
    Legion().myLegionInfoData.Declaration = sent_;
    Raise(E::LEGION_INFOPANEL_REFRESH_INFO_MANIFESTO);
    CloseUI();
}

// ---- Letters to all members

void LobbyLegionSendEmailPanel::OnInit(UIPanel&) {
    Limit(InputTitle, 40);
    Limit(InputContent, 200);
}
int LobbyLegionSendEmailPanel::Paid() const {
    const LegionItemData* const level =
        LegionItemDataMgr::Instance().GetLegionItemById(Legion().myLegionInfoData.LegionLevel);
    return Legion().myMemberInfoData.EmailCount - (level ? level->mailCount : 0);
}
void LobbyLegionSendEmailPanel::OnShow() {
    Listen<&LobbyLegionSendEmailPanel::OnSent>(E::LEGION_MAIL_SENT);
    Listen<&LobbyLegionSendEmailPanel::OnNews>(E::LEGION_UPDATE_VIEW);
    sentBefore_ = Legion().myMemberInfoData.EmailCount;
    ShowLettersLeft();
    const std::string job = Legion().myMemberInfoData.LegionJobName();
    InputTitle->SetText(job + (job.empty() ? "" : " ") + LocalText("Title.Email"));
}
void LobbyLegionSendEmailPanel::ShowLettersLeft() {
    const int left = -Paid();
    TxtReamian->SetActive(left > 0);
    TxtReamian->SetText(LocalText("LobbyLegionMember.SendEmailRemainTime", left));
}
void LobbyLegionSendEmailPanel::OnNews() {
    ShowLettersLeft();
    // If the count has risen, the letter was sent and only its response was lost. It mustn't be sent and paid
    // for again.
    if (LostRequests<GameMsg::LegionGroupSendingMailRequest>().empty() ||
        Legion().myMemberInfoData.EmailCount <= sentBefore_)
        return;
    Window::Hint("LobbyLegionMember.HasSendLegionEmail");
    OnSent();
}
void LobbyLegionSendEmailPanel::OnSend() {
    const std::string title = InputTitle->Text(), content = InputContent->Text();
    if (title.empty()) return Window::Hint("Legion.InputEmailTitleIsNull");
    if (content.empty()) return Window::Hint("Legion.InputEmailIsNull");
    const auto send = [title, content](bool pays) {
        GameMsg::LegionGroupSendingMailRequest request;
        request.Title = title;
        request.Content = content;
        request.UseEmoney = pays;
        LegionRequests::AskInTurn(request);
    };
    const int paid = Paid();
    if (paid < 0) return send(false);
    const LegionEmailItemData* const price =
        LegionEmailItemDataMgr::Instance().GetLegionEmailItemById(std::min(paid + 1, LastPriceStep));
    if (!price) return GameLogging::Error("Mail {0} to the legion has no price", paid + 1);
    Window::Confirm(LocalText("LobbyLegionMember.SendEmailNeedEMoney", price->emoney),
                    {.title = "Message.Title", .okCallback = [send](bool yes) {
                         if (yes) send(true);
                     }});
}
void LobbyLegionSendEmailPanel::OnSent() {
    InputContent->SetText("");
    CloseUI();
}
}   // namespace GameUI
