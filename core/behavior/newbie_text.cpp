#include "core/behavior/newbie_text.h"
#include "engine/text/localization.h"

FIELDS(NewbieTextData, FIELD(m_key), FIELD(m_value))
FIELDS(NewbieTextDataObj, FIELD(m_datas))

std::string NewbieTextDataMgr::GetText(const std::string& key) const {
    const NewbieTextData* const text = Get(key);
    return text ? LocalTextOr(text->m_value) : "";
}
