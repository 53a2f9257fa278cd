/*
 * Keeps the questionnaire that the lobby announces and tells whether it is open; a separate table
 * of questionnaires is loaded from the installed assets. The event's page goes to QuestionMgr,
 * where GetState compares its times with the server's and passes the result to the notifier.
 */
#include "lobby/mail/questions.h"
#include "core/app/user_info_manager.h"
#include "lobby/mail/events.h"
#include "protocol/messages/server_config.h"

FIELDS(QuestionItemData, FIELD(startTime), FIELD(endTime), FIELD(addr))
FIELDS(QuestionDataObject, FIELD(boxItemData))

void QuestionMgr::OnLoad() { questionnaireBtnState.SetValue(true); }

bool QuestionMgr::GetOpenTimeState() const {
    const std::int64_t now = UserInfoManager::Instance().ServerTime.Value();
    // The start belongs to the open time, the end doesn't: from 100 to 200, it is open at 100 and
    // 199 but closed at 200.
    return page_ && now >= page_->startTime && now < page_->endTime;
}

bool QuestionMgr::GetState() {
    const bool open = GetOpenTimeState();
    questionnaireBtnState.SetValue(open);
    return open;
}

void QuestionBusiness::OnStart() {
    Listen<&QuestionBusiness::OnQuestionnaire>(LobbyEvent::LOBBY_GET_QUESTION_DATA);
}

void QuestionBusiness::OnQuestionnaire(const EventArg& argument) {
    if (const auto* const page = argument.As<GameMsg::QueryServerConfigResponse::UserQueryImqaInfo>())
        QuestionMgr::Instance().Announce({page->StartTime, page->EndTime, *page->Url});
}

void QuestionDataMgr::OnLoad() {
    if (auto table = ResourcesMgr::Instance().GetRes<QuestionDataObject>(path))
        boxItemData_ = std::move(table->boxItemData);
}

const QuestionItemData* QuestionDataMgr::GetData(int index) const {
    if (index >= 0 && index < int(boxItemData_.size())) return &boxItemData_[index];
    GameLogging::Error("There is no question at index {1} of {0}", boxItemData_.size(), index);
    return nullptr;
}
