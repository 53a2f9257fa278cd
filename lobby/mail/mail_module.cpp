#include "lobby/mail/mail_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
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
    UniverseClasses::AddData<EmailDataMgr>("EmailDataMgr");
    UniverseClasses::AddData<QuestionMgr>("QuestionMgr");
    UniverseClasses::AddData<QuestionDataMgr>("QuestionDataMgr");
    UniverseClasses::AddData<UserMessageDataMgr>("UserMessageDataMgr");
    UniverseClasses::AddData<UserReportDataMgr>("UserReportDataMgr");
    UniverseClasses::AddBusiness<EmailBusiness>("EmailBusiness");
    UniverseClasses::AddBusiness<QuestionBusiness>("QuestionBusiness");
    UniverseClasses::AddBusiness<UserMessageBusiness>("UserMessageBusiness");
    UniverseClasses::AddBusiness<UserReportBusinesss>("UserReportBusinesss");
    using namespace GameUI;
    PanelClasses::Add<UserCheckPanel, UserReportPanel, BattleEndComplainPanel,
                      LobbyCustomHeadReportLookFacePanel, LobbyEmailPanelTab, LobbyEmailPanel,
                      LobbyLegionEmailPanel, LobbyBattleTeamEmailPanel, MessageSystemEmailPanel,
                      MessageImgPanel, MessageLookPlayerInfoPanel>();
}
