#include "core/behavior/newbie_text.h"
#include "base/text.h"
#include "core/app/user_info_manager.h"
#include "engine/text/localization.h"

FIELDS(NewbieTextData, FIELD(m_key), FIELD(m_value))
FIELDS(NewbieTextDataObj, FIELD(m_datas))

std::string NewbieTextDataMgr::GetText(const std::string& key) const {
    const NewbieTextData* const text = Get(key);
    return text ? LocalTextOr(text->m_value) : "";
}
std::string NewbieTextDataMgr::Say(const std::string& keyOrText) const {
    const std::string said = Get(keyOrText) ? GetText(keyOrText) : keyOrText,
                      player = UserInfoManager::Instance().Name.Value();
    return player.empty() ? said : Replaced(said, "[player]", player);
}
