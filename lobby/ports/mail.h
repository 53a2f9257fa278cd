#pragma once
#include "base/notifier.h"
#include "core/app/port.h"
#include "engine/render/texture.h"
#include <optional>
#include <string>

// TODO(mail): asked of it and of the questionnaires, see core/app/port.h.
namespace Ports {
struct MessageImgArgs {   // what MessageImgPanel shows, by LOBBY_COMMON_WINDOW_IMG_LIST
    std::string str;
    std::vector<Ref<Sprite>> ImgList;
};
PORT(EmailDataMgr, HasNewEmail, bool());
PORT(EmailDataMgr, CheckHasNew_System, bool());
PORT(EmailDataMgr, CheckHasNew_Legion, bool());
PORT(EmailDataMgr, CheckHasNew_Team, bool());
PORT(EmailDataMgr, SetEmailIndexRedPointState, bool(int index));
PORT(QuestionMgr, questionnaireBtnState, TSimpleNotifier<bool>*());
PORT(QuestionMgr, GetState, bool());
PORT(QuestionMgr, GetQuestionUrl, std::optional<std::string>());
}   // namespace Ports
