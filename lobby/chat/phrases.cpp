/*
 * Reads tables of ready-made phrases and hands out their texts or, for greetings, their text keys.
 * Tables for rooms, heroes and greetings are read on first use and kept until they are unloaded; a
 * missing one is logged and tried again at the next call.
 */
#include "lobby/chat/phrases.h"
#include "engine/text/localization.h"
#include <random>

FIELDS(QuickChatData, FIELD(m_Id), FIELD(m_Text))
FIELDS(QuickChatDataObj, FIELD(m_datas))
FIELDS(BattleTalkData, FIELD(m_Id), FIELD(m_type), FIELD(m_contentStr), FIELD(m_voice), FIELD(m_isDefult))
FIELDS(BattleTalkDataObj, FIELD(m_datas))
FIELDS(SpeedyChatData, FIELD(m_Type), FIELD(m_Content))
FIELDS(SpeedyChatObject, FIELD(staticData))
FIELDS(HeroTalkItem, FIELD(id), FIELD(content))
FIELDS(HeroTalkData, FIELD(heroTalkItems))
FIELDS(HeroTalkDataObject, FIELD(staticData))
FIELDS(IntelligentGreetingsObject, FIELD(staticData))

std::string QuickChatData::Text() const { return LocalTextOr(m_Text); }
std::string BattleTalkData::ContentStr() const { return LocalTextOr(m_contentStr); }
std::string SpeedyChatData::Content() const { return LocalTextOr(m_Content); }

// Comparing addresses, not contents, is what drops a later row with an id that has already been
// used.
std::vector<std::string> QuickChatDataMgr::GetQuickChatList() const {
    std::vector<std::string> texts;
    for (const QuickChatData& row : All())
        if (Get(row.m_Id) == &row) texts.push_back(row.Text());   // if two share an id, the first one counts
    return texts;
}

// The first id gets no bar before it, as count is still 0 then. Default rows beyond the eighth are
// dropped, and zeros fill the places that remain.
std::string BattleTalkDataMgr::DefaultChoice() const {
    std::string ids;
    int count = 0;
    const auto add = [&](int id) { ids += (count++ ? "|" : "") + std::to_string(id); };
    for (const BattleTalkData& row : All())
        if (row.m_isDefult && count < chosenCount) add(row.m_Id);
    while (count < chosenCount) add(0);
    return ids;
}

// Keeps just the rows of the wanted type, so each type reads the table once for itself. A type
// without rows gives an empty list, not null. The pointer stays valid while other types are added
// to the map, until OnUnload clears it.
const std::vector<SpeedyChatData>* SpeedyChatDataMgr::GetSpeedy(SpeedyType type) {
    if (const auto found = rows_.find(type); found != rows_.end()) return &found->second;
    auto table = ResourcesMgr::Instance().GetRes<SpeedyChatObject>(path);
    if (!table) GameLogging::Error("The quick phrase table is missing: {0}", path);
    if (!table) return nullptr;
    if (table->staticData.empty()) GameLogging::Error("The quick phrase table is empty: {0}", path);
    if (table->staticData.empty()) return nullptr;
    std::erase_if(table->staticData, [type](const SpeedyChatData& row) { return row.m_Type != type; });
    return &(rows_[type] = std::move(table->staticData));
}

// If two rows share an id, the last one counts.
std::string HeroTalkDataMgr::GetHeroTalkContent(int id) {
    if (talks_.empty()) {
        const auto table = ResourcesMgr::Instance().GetRes<HeroTalkDataObject>(path);
        if (!table) GameLogging::Error("The hero phrase table is missing: {0}", path);
        if (table)
            for (const HeroTalkItem& row : table->staticData.heroTalkItems) talks_[row.id] = row.content;
    }
    if (const auto talk = talks_.find(id); talk != talks_.end()) return LocalTextOr(talk->second);
    GameLogging::Error("Phrase {0} is missing from the hero phrase table", id);
    return "";
}

// The caller's list serves as the cache: it is filled here when empty.
std::string IntelligentGreetingsDataMgr::Choose(std::vector<std::string>& phrases, const char* folder,
                                                const char* table) {
    if (phrases.empty()) {
        const std::string path = Format("Assets/EditorResources/configs/{0}/{1}", folder, table);
        auto read = ResourcesMgr::Instance().GetRes<IntelligentGreetingsObject>(path);
        if (!read) GameLogging::Error("The greeting table is missing: {0}", path);
        if (!read) return "";
        phrases = std::move(read->staticData);
    }
    if (phrases.empty()) {
        GameLogging::Error("The greeting table is empty: {0}", table);
        return "";
    }
    // One generator, seeded on first use, serves both kinds of phrases.
    static std::mt19937 random{std::random_device()()};
    // Both bounds are included, hence the size less 1. The check for an empty list must come
    // first, or 0 - 1 would wrap around to a huge index.
    return phrases[std::uniform_int_distribution<std::size_t>(0, phrases.size() - 1)(random)];
}

// An empty list makes the next choice read its table again.
void IntelligentGreetingsDataMgr::OnUnload() {
    greetings_.clear();
    consoling_.clear();
}
