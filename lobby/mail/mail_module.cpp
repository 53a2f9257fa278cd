/*
 * Hooks mail, questionnaires, player messages and reports into the program by adding their
 * receivers, shared classes and panels to the common registries.
 */
#include "lobby/mail/mail_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/mail/email_business.h"
#include "lobby/mail/email_data_mgr.h"
#include "lobby/mail/mailboxes.h"
#include "lobby/mail/message_panels.h"
#include "lobby/mail/message_system_email_panel.h"
#include "lobby/mail/questions.h"
#include "lobby/mail/user_check_panel.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/mail/user_report.h"
#include "net/receivers.h"

void RegisterMail() {
    GameMsg::Receivers::Add(MailReceivers());
    UniverseClasses::Add<EmailDataMgr, QuestionMgr, QuestionDataMgr, UserMessageDataMgr, UserReportDataMgr,
                         EmailBusiness, QuestionBusiness, UserMessageBusiness, UserReportBusinesss>();
    using namespace GameUI;
    // Panels are opened by name, as a mailbox row does with "MessageSystemEmailPanel", so a new
    // panel of this module belongs in this list.
    PanelClasses::Add<UserCheckPanel, UserReportPanel, LobbyCustomHeadReportLookFacePanel, LobbyEmailPanelTab,
                      LobbyEmailPanel, LobbyLegionEmailPanel, LobbyBattleTeamEmailPanel,
                      MessageSystemEmailPanel, MessageImgPanel>();
}
