/*
 * Runs the forms for founding a legion and for changing its badge, texts and letters to members.
 * The editors of an existing legion work in the same way: showing the form fills it from the
 * shared legion data and starts listening, the button sends a request, and the event for the
 * answer closes the form. The badge and text events bring no values with them, so those editors
 * remember what they sent and copy it into the shared data when the event comes. Prices and free
 * letters come from tables.
 */
#include "lobby/legion/screens/legion_editors.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/signal_colors.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_requests.h"
#include "lobby/legion/legion_tables.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legions.h"

namespace GameUI {
namespace Event = LobbyEvent;

// ---- Badges

void IconListBusiness::OnRefresh() {
    // Rows count from 0 and badges from 1, so row 0 shows badge 1. A badge without an icon path
    // leaves its button hidden.
    const std::string icon = LegionBadgeItemDataMgr::IconPath(Index() + 1);
    buttonIcon->SetActive(!icon.empty());
    if (!icon.empty()) buttonIcon->SetSpriteAsync(icon);
    // OnSelected handles a change of choice. This line sets the mark when the row is drawn again,
    // for example for another badge.
    selectedImage->SetActive(Item()->Context()->SelectedIndex() == Index());
}

void LobbyLegionCreatePanel::OnInit(UIPanel&) {
    Limit(nameInput, 12);
    Limit(declarationInput, 100);
}

void LobbyLegionCreatePanel::OnShow() {
    badgeList->SetCount(LegionBadgeItemDataMgr::Instance().Count());
    // Chooses the first badge only if none is chosen, so that a valid choice is there for
    // OnCreate, which sends the selected index plus 1.
    if (badgeList->Count() > 0 && badgeList->SelectedIndex() < 0) badgeList->SelectAtIndex(0);
    // The price of founding a legion is the upgrade price in the row for level 1. Without that row
    // the price text stays as it was.
    const LegionItemData* const first = LegionItemDataMgr::Instance().GetLegionItemById(1);
    if (!first) return;
    needMoneyText->SetText(std::to_string(first->upgradeEMoney));
    // Having exactly the price is enough: with 200 diamonds and a price of 200 the text stays
    // white.
    const bool canAfford = UserInfoManager::Instance().EMoney.Value() >= first->upgradeEMoney;
    needMoneyText->SetColor(canAfford ? Color{1, 1, 1, 1} : amissColor);
}

void LobbyLegionCreatePanel::OnCreate() {
    UIKeyboard::Instance().Give(*nameInput);   // in case the name is refused
    const std::string& name = nameInput->Text();
    if (name.empty()) return Window::Hint("LobbyLegionCreate.NeedName");
    // An empty name has its own hint above, so CheckName gets only names with some text.
    if (!CheckName(name)) return;
    GameMsg::LegionCreateLegionRequest request;
    request.Name = name;
    // The text is stored in the shared data as the request is built, before any answer. The form
    // is the source here, since there is no legion yet to read it from.
    request.Manifesto = Legion().myLegionInfoData.Declaration = declarationInput->Text();
    request.Qq = request.Wx = "";
    request.Medal = badgeList->SelectedIndex() + 1;
    LegionRequests::AskInTurn(request);
}

void LobbyLegionCreatePanel::OnHide() {
    badgeList->SetCount(0);
    if (!Legion().IsInLegion) return;   // the player has only looked at another tab
    nameInput->SetText("");
    declarationInput->SetText("");
}

void LobbyLegionCreatePanel::OnLocation() { Window::Hint("Msg_NoDevelop"); }

void LobbyLegionChangeBadgePanel::OnShow() {
    Listen<&This::OnChanged>(Event::LEGION_INFOPANEL_REFRESH_ChangeBadge);
    badgeList->SetCount(LegionBadgeItemDataMgr::Instance().Count());
    // Turns the badge's number into a row: badge 3 selects row 2. A legion with badge number 0
    // gets row 0 instead of -1.
    if (badgeList->Count() > 0) badgeList->SelectAtIndex(std::max(0, Legion().myLegionInfoData.Medal - 1));
}

void LobbyLegionChangeBadgePanel::OnOk() {
    GameMsg::LegionChangeLegionMedalRequest request;
    request.NewMedal = badgeList->SelectedIndex() + 1;
    // Remembered only if Ask accepts the request, so a refused one can't replace the number that
    // OnChanged will apply.
    if (LegionRequests::Ask(request)) requestedMedal_ = request.NewMedal;
}

void LobbyLegionChangeBadgePanel::OnChanged() {
    // The shared data must change before the event is raised, because its listeners redraw from
    // that data.
    Legion().myLegionInfoData.Medal = requestedMedal_;
    Raise(Event::LEGION_INFOPANEL_REFRESH_INFO);
    CloseUI();
}

// ---- Texts. Both editors listen to the same event; each applies what it has sent.

void LobbyLegionAnnouEidtPanel::OnInit(UIPanel&) {
    Limit(announcementInput, 260);
    Limit(qqInput, 20);
    Limit(wcInput, 100);
}

void LobbyLegionAnnouEidtPanel::OnShow() {
    Listen<&This::OnCommitted>(Event::UI_EVENT_LEGION_INFO_EDITCOMMIT_CALLBACK);
    const LegionInfoData& legion = Legion().myLegionInfoData;
    announcementInput->SetText(legion.Announcement);
    qqInput->SetText(legion.LegionQQ);
    wcInput->SetText(legion.LegionWC);
}

void LobbyLegionAnnouEidtPanel::OnCommit() {
    GameMsg::LegionChangeLegionAnnouncementRequest request;
    request.NewAnnouncement = announcementInput->Text();
    request.NewQQ = qqInput->Text();
    request.NewWx = wcInput->Text();
    // Copied when the request goes out. What the player types while waiting for the answer
    // therefore doesn't get into the legion's data.
    if (LegionRequests::Ask(request)) sent_ = {announcementInput->Text(), qqInput->Text(), wcInput->Text()};
}

// Stores all three texts, changed or not, as the request has sent all three.
void LobbyLegionAnnouEidtPanel::OnCommitted() {
    LegionInfoData& legion = Legion().myLegionInfoData;
    legion.Announcement = sent_.announcement;
    legion.LegionQQ = sent_.qq;
    legion.LegionWC = sent_.wc;
    Raise(Event::LEGION_INFOPANEL_REFRESH_INFO_ANNOU);
    CloseUI();
}

void LobbyLegionDeclarationEidtPanel::OnShow() {
    Listen<&This::OnCommitted>(Event::UI_EVENT_LEGION_INFO_EDITCOMMIT_CALLBACK);
    declarationInput->SetText(Legion().myLegionInfoData.Declaration);
}

void LobbyLegionDeclarationEidtPanel::OnCommit() {
    // As in the other editor, the text is kept only if the request was accepted.
    if (LegionRequests::Ask<&GameMsg::LegionChangeLegionManifestoRequest::NewManifesto>(
            declarationInput->Text()))
        sent_ = declarationInput->Text();
}

void LobbyLegionDeclarationEidtPanel::OnCommitted() {
    Legion().myLegionInfoData.Declaration = sent_;
    Raise(Event::LEGION_INFOPANEL_REFRESH_INFO_MANIFESTO);
    CloseUI();
}

// ---- Letters to all members

void LobbyLegionSendEmailPanel::OnInit(UIPanel&) {
    Limit(titleInput, 40);
    Limit(contentInput, 200);
}

// Compares the letters sent with the free ones of the legion's level. With 3 free letters, 1 sent
// gives -2, so two are left; 3 sent gives 0, so the next one is paid; 5 sent gives 2 paid ones. If
// the level has no row, none are free.
int LobbyLegionSendEmailPanel::PaidLetters() const {
    const LegionItemData* const level =
        LegionItemDataMgr::Instance().GetLegionItemById(Legion().myLegionInfoData.LegionLevel);
    return Legion().myMemberInfoData.EmailCount - (level ? level->mailCount : 0);
}

void LobbyLegionSendEmailPanel::OnShow() {
    Listen<&LobbyLegionSendEmailPanel::OnSent>(Event::LEGION_MAIL_SENT);
    Listen<&LobbyLegionSendEmailPanel::OnNews>(Event::LEGION_UPDATE_VIEW);
    // The mark against which OnNews later sees whether a letter has gone out since the form was
    // opened.
    sentCountBefore_ = Legion().myMemberInfoData.EmailCount;
    ShowLettersLeft();
    const std::string job = Legion().myMemberInfoData.LegionJobName();
    // The title starts with the sender's job in the legion. The space is added only if there is a
    // job, so the title never begins with a blank.
    titleInput->SetText(job + (job.empty() ? "" : " ") + LocalText("Title.Email"));
}

void LobbyLegionSendEmailPanel::ShowLettersLeft() {
    // The sign is turned around: -2 becomes 2 letters left. At 0 or below the text is hidden.
    const int left = -PaidLetters();
    remainText->SetActive(left > 0);
    remainText->SetText(LocalText("LobbyLegionMember.SendEmailRemainTime", left));
}

void LobbyLegionSendEmailPanel::OnNews() {
    ShowLettersLeft();
    // If the count has risen, the letter was sent and only its response was lost. It mustn't be sent and paid
    // for again.
    if (LostRequests<GameMsg::LegionGroupSendingMailRequest>().empty() ||
        Legion().myMemberInfoData.EmailCount <= sentCountBefore_)
        return;
    // Both signs are present: a request without an answer and a higher count. The form then ends
    // as if the answer had come.
    Window::Hint("LobbyLegionMember.HasSendLegionEmail");
    OnSent();
}

void LobbyLegionSendEmailPanel::OnSend() {
    const std::string title = titleInput->Text(), content = contentInput->Text();
    if (title.empty()) return Window::Hint("Legion.InputEmailTitleIsNull");
    if (content.empty()) return Window::Hint("Legion.InputEmailIsNull");
    // The title and content are copied into the lambda, because for a paid letter it runs only
    // after the player confirms, when this method has long returned.
    const auto send = [title, content](bool pays) {
        GameMsg::LegionGroupSendingMailRequest request;
        request.Title = title;
        request.Content = content;
        request.UseEmoney = pays;
        LegionRequests::AskInTurn(request);
    };
    const int paidLetters = PaidLetters();
    if (paidLetters < 0) return send(false);
    // Prices go by steps, the first paid letter being step 1. With 2 paid letters sent, the next
    // is step 3. Beyond LastPriceStep the price stays that of the last step.
    const LegionEmailItemData* const price =
        LegionEmailItemDataMgr::Instance().GetLegionEmailItemById(std::min(paidLetters + 1, LastPriceStep));
    // Without a price nothing is sent, since the player couldn't be told what the letter costs.
    if (!price) return GameLogging::Error("Mail {0} to the legion has no price", paidLetters + 1);
    Window::Confirm(LocalText("LobbyLegionMember.SendEmailNeedEMoney", price->emoney),
                    {.title = "Message.Title", .okCallback = [send](bool yes) {
                         if (yes) send(true);
                     }});
}

void LobbyLegionSendEmailPanel::OnSent() {
    // The content is cleared so that the same letter isn't offered again. The title needs no
    // clearing, as OnShow writes it anew.
    contentInput->SetText("");
    CloseUI();
}
}   // namespace GameUI
