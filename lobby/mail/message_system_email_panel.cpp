/*
 * Shows one letter and turns clicks into events or requests to the lobby. OnShow takes the letter
 * from the intent and fills in texts, attachments and buttons. The player whom it concerns is
 * either stored in the letter already or requested, and then arrives in OnPlayer. The click
 * handlers share data_, which is null if no letter was given, so they check it first. Deleting a
 * letter and fetching its gifts are left to the listeners of two events.
 */
#include "lobby/mail/message_system_email_panel.h"
#include "base/date_time.h"
#include "base/game_time.h"
#include "base/string_helper.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/sound/wwise_controller.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/items/goods_look.h"
#include "lobby/mail/events.h"
#include "lobby/mail/user_report.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/records/personal_records.h"
#include "lobby/teams/team_model.h"
#include "net/ask_lobby.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/legion_types.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/observe.h"

namespace GameUI {

void MessageSystemEmailPanel::OnShow() {
    data_ = GetIntentValue(openedLetter);
    // Hidden until ShowPlayer has decided, as the player's data may still have to come from the
    // lobby.
    heroIcon->SetActive(false);
    if (!data_) return GameLogging::Error("Can't show a letter: none given");
    Listen<&This::OnRecordReady>(LobbyEvent::LOBBY_PERSONAL_SHOW_BATTLERESULT);
    Listen<&This::OnPlayer>(LobbyEvent::LOBBY_QUERYROLESTATEDATAEVENT);
    backTitleText->SetText(LocalText(data_->tag == EmailData::BattleTeam ? "BattleTeam_Email"
                                     : data_->tag == EmailData::Legion   ? "Legion.Email"
                                                                         : "System.Email"));
    for (UIText* const text : std::initializer_list<UIText*>{titleText.get(), contentText.get()})
        text->SetSupportRichText(data_->SupportsRichText());
    titleText->SetText(data_->title);
    contentText->SetText(data_->content);
    ShowItems();
    WwiseHelper::PostUISoundEvent("ui_action_email");
    ShowButtons();
    // A letter without a roleID isn't about a player: nothing is requested, and the head stays
    // hidden.
    if (data_->roleID.empty()) return;
    // OnPlayer stores both in the letter, so opening it again needs no second request. A player
    // without a status leaves punishData empty and is requested each time.
    if (data_->heroData && data_->punishData) return ShowPlayer();
    TellLobby<&GameMsg::ObserverUserSimpleInfoAndStatusByUidRequest::Uid>(data_->roleID);
}

// ---- Attachments

void MessageSystemEmailPanel::ShowItems() {
    const auto items = data_->attachments.value_or(std::vector<EmailAttachments>());
    const std::size_t count = std::min(items.size(), go.size());
    // Row n has the x positions for n items, symmetrical about 0: two items stand at -80 and 80,
    // three at -180, 0 and 180. Row 0 is never read, since no slot is visible then. More slots
    // would need more rows.
    constexpr float positions[][slots] = {{}, {0}, {-80, 80}, {-180, 0, 180}};
    for (std::size_t i = 0; i < go.size(); ++i) {
        go[i]->SetActive(i < count);
        if (i >= count) continue;
        UIRect area = go[i]->UiRect();
        area.SetPositionUi({positions[count][i], area.PositionUi().y});
        ShowItem(i, items[i]);
    }
}

void MessageSystemEmailPanel::ShowItem(std::size_t slot, const EmailAttachments& item) {
    const auto look = LookOf(item.type, item.data);
    numText[slot]->SetText(item.num > 1 ? std::to_string(item.num) : "");
    // A single item shows neither number nor background; five show "5" on one.
    numBg[slot]->SetActive(item.num > 1);
    runeLevel[slot]->SetText(look ? look->Level() : "");
    // Emptied first, because an unknown item returns early and a known one gets its sprite later.
    // Otherwise the slot could go on showing what it held before.
    itemIcon[slot]->SetSprite(nullptr);
    nameText[slot]->SetText("");
    if (!look) return;
    itemIcon[slot]->SetSpriteAsync(look->icon, true, {});
    itemIcon[slot]->UiRect().SetScale({look->scale, look->scale, look->scale});
    const bool isRune = look->kind == GetItemDataGoodsType::Rune;
    nameText[slot]->SetText(isRune ? look->name + '\n' + look->description : look->name);
}

// ---- The buttons

void MessageSystemEmailPanel::ShowButtons() {
    // Gifts take precedence: an invitation that also has attachments offers only the button to
    // fetch them. So the player sees either that button, or the one to delete, or the pair to
    // agree and refuse.
    const bool hasGifts = data_->HasAttachments(),
               invites = !hasGifts && (data_->legionInviteData || data_->TeamInvitation);
    getItemButton->SetActive(hasGifts);
    deleteButton->SetActive(!hasGifts && !invites);
    agreeButton->SetActive(invites);
    refuseButton->SetActive(invites);
    appealButton->SetActive(data_->isAppeal);
    bool record = data_->isPunishEmail || data_->isAppeal;
    // The command overrides the flags: credit_punish hides the button even if isPunishEmail is
    // set, and evil_report_punish shows it even if neither flag is.
    switch (data_->emailCommand) {
    case EmailCommand::credit_punish:
    case EmailCommand::credit_deduct:
    case EmailCommand::evil_report_warning: record = false; break;
    case EmailCommand::evil_report_punish: record = true; break;
    default: break;
    }
    recordButton->SetActive(record);
}

// Serves the button, but also ends OnRefuse and, once LOBBY_INVITATION_TAKEN arrives, OnAgree.
void MessageSystemEmailPanel::OnDelete() {
    if (data_) Raise(LobbyEvent::LOBBY_EMAIL_DEL_REQUEST, data_);
    CloseUI();
}

void MessageSystemEmailPanel::OnGetItem() {
    if (data_) Raise(LobbyEvent::LOBBY_EMAIL_FETCH_REQUEST, data_);
    CloseUI();
}

// Keeps the letter until the lobby has admitted the player.
void MessageSystemEmailPanel::OnAgree() {
    // Not earlier, as the event could be about another invitation, shown above the letter.
    Listen<&This::OnDelete>(LobbyEvent::LOBBY_INVITATION_TAKEN);
    // A legion's invitation is tried first, a team's only if there is none. The panel stays open
    // in both cases, since OnDelete closes it later.
    if (data_ && data_->legionInviteData) {
        GameMsg::LegionAgreeInviteLegionRequest request;
        request.LegionId = data_->legionInviteData->legionId;
        request.Invitor = data_->legionInviteData->playerUid;
        AskLobbyInTurn(request);
    } else if (data_ && data_->TeamInvitation) {
        GameMsg::AgreeInvitationOfJoinTeamRequest request;
        request.BattleTeamId = data_->TeamInvitation->BattleTeamId;
        request.RecId = data_->TeamInvitation->RecId;
        request.RecContent = data_->TeamInvitation->RecContent;
        // The letter doesn't say whether a plain member invites; the response only names the team if the
        // player is in it now.
        BattleTeamDataMgr::Instance().wasRecommended = true;
        AskLobbyInTurn(request);
    }
}

void MessageSystemEmailPanel::OnRefuse() {
    if (data_ && data_->legionInviteData) {
        GameMsg::LegionRefuseInviteRequest request;
        request.Type = LegionType::Formed;   // an invitation to join, not to support the founding
        // The player who sent the invitation, not the one who refuses it.
        request.RoleId = data_->legionInviteData->playerUid;
        TellLobby(request);
    } else if (data_ && data_->TeamInvitation) {
        GameMsg::RefuseInvitationOfJoinTeamRequest request;
        request.BattleTeamId = data_->TeamInvitation->BattleTeamId;
        request.RecId = data_->TeamInvitation->RecId;
        TellLobby(request);
    }
    // A refusal waits for no answer, so unlike in OnAgree the letter goes at once.
    OnDelete();
}

void MessageSystemEmailPanel::OnRecord() {
    // The panel isn't closed here but in OnRecordReady, so the letter stays readable until the
    // event for the record arrives.
    if (!data_ || data_->battleID.empty()) return;
    ChatManager::Instance().selectSharePlayerUid = SummonerMgr::Instance().PlayerUid;
    DetailsHelper::OnQueryBattleRecordBefore(data_->battleID);
}

void MessageSystemEmailPanel::OnRecordReady() {
    CloseUI();
    UIHelper::ShowPanel("LobbyDetailsPanel");
}

void MessageSystemEmailPanel::OnAppeal() {
    if (!data_) return;
    UIHelper::ShowPanel("UserReportPanel");
    // The appeal is made for the player's own uid and passes on the letter's battleID, even an
    // empty one.
    UserReportHelper::UIEvent(ReportType::APPEAL, "", SummonerMgr::Instance().PlayerUid, data_->battleID);
}

// ---- The player whom it is about

void MessageSystemEmailPanel::OnPlayer(const EventArg& argument) {
    using User = GameMsg::ObserverUserSimpleInfoAndStatusByUidResponse::MsgUser;
    const auto* const user = argument.As<User>();
    // A payload of another type brings no player to show.
    if (!user) return heroIcon->SetActive(false);
    if (*user->Uid != data_->roleID) return;   // the response to another request
    // isAI comes from the letter, not from the response. OnHead reads it from here.
    data_->heroData = {PlayerLook::Of(*user), *user->Uid, data_->isAI};
    // Reset first, since an empty StatusInfo skips the loop and would leave an earlier punishment
    // in the letter.
    data_->punishData.reset();
    for (const auto& status : user->StatusInfo) {
        data_->punishData = {status.Status, status.Time};
        break;   // only the first one counts
    }
    ShowPlayer();
}

// Runs from OnShow with data that the letter has kept, or from OnPlayer with data that has just
// arrived. It shows the head with either the name or the punishment beside it.
void MessageSystemEmailPanel::ShowPlayer() {
    const bool shown = data_->isPunishEmail && data_->emailDataType == EmailDataType::PushByAttachHeroInfo;
    heroIcon->SetActive(shown);
    if (!shown) return;
    if (const auto& player = data_->heroData) {
        PlayerRow::ShowHead(*heroIcon, *heroIconBox, *player);
        heroNameBar->SetPlayer(*player);
    }
    const auto& punishment = data_->punishData;
    // Despite its name, leftFreezeTime is the moment when the punishment ends, in seconds, whereas
    // Now() gives milliseconds. A value of 5000 holds as long as Now() is below 5000000.
    const bool isPunished = punishment && punishment->leftFreezeTime * 1000 > Clocks::Lobby().Now();
    const StatusBehaviorData* const status =
        isPunished ? StatusBehaviorDataMgr::Instance().Get(punishment->punishType) : nullptr;
    // status is null without a current punishment, so the name and the punishment never appear
    // together.
    heroNameBar->SetActive(!status);
    punishData->SetActive(status != nullptr);
    if (status)
        punishMessageText->SetText(
            StringHelper::Format(status->Des(), LobbyTimerFormat::StampToDateTime(punishment->leftFreezeTime)
                                                    .ToString(LocalText("PunishTimeFormat"))));
}

void MessageSystemEmailPanel::OnHead() {
    if (!data_ || !data_->heroData) return;
    if (data_->heroData->isAI) return Window::ShowErrorCodeTip(AnswerCode::NotToBeSeen);
    GameMsg::ObserverUserSimpleNpInfoRequest request;
    request.TargetId = data_->heroData->RoleID;
    // The request has its id already, so data_ isn't needed once the panel has closed.
    CloseUI();
    AskLobbyInTurn(request);
}
}   // namespace GameUI
