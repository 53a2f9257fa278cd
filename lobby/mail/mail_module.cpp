#include "lobby/mail/mail_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/mail/user_check_panel.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/mail/user_report.h"

void RegisterMail() {
    UniverseClasses::AddData<UserMessageDataMgr>("UserMessageDataMgr");
    UniverseClasses::AddData<UserReportDataMgr>("UserReportDataMgr");
    UniverseClasses::AddBusiness<UserMessageBusiness>("UserMessageBusiness");
    UniverseClasses::AddBusiness<UserReportBusinesss>("UserReportBusinesss");
    PanelClasses::Add<UserCheckPanel, UserReportPanel, BattleEndComplainPanel,
                      LobbyCustomHeadReportLookFacePanel>();
}
