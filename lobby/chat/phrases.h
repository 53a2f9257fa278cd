#pragma once
#include "base/clear.h"
#include "core/assets/table_mgr.h"
#include <map>

// Ready-made lines that players send with one tap, and what heroes say. Their texts are keys; what is no key
// is shown as it stands.

// A phrase for the time in which heroes are chosen.
struct QuickChatData {
    int m_Id = 0;
    std::string m_Text;
    HAS_FIELDS;
    std::string Text() const;
};
struct QuickChatDataObj {
    std::vector<QuickChatData> m_datas;
    HAS_FIELDS;
};
struct QuickChatDataMgr : TableMgr<QuickChatDataMgr, &QuickChatDataObj::m_datas, &QuickChatData::m_Id> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/QuickChat/quickchat.asset",
                                *missing = "There are no quick phrases: {0}";
    std::vector<std::string> GetQuickChatList() const;   // their texts, as they are shown
};

// Phrases for battles. Each player chooses eight of them; the server is told their ids.
enum class BattleTalkType : int { Defense, Attack, Communion };
struct BattleTalkData {
    int m_Id = 0;
    BattleTalkType m_type{};
    std::string m_contentStr, m_voice;
    bool m_isDefult = false;   // chosen for who hasn't chosen himself
    HAS_FIELDS;
    std::string ContentStr() const;
};
struct BattleTalkDataObj {
    std::vector<BattleTalkData> m_datas;
    HAS_FIELDS;
};
struct BattleTalkDataMgr : TableMgr<BattleTalkDataMgr, &BattleTalkDataObj::m_datas, &BattleTalkData::m_Id>,
                           IReLoad {
    static constexpr const char *path = "Assets/EditorResources/configs/battletalk/battletalkdata.asset",
                                *missing = "There are no phrases for battles: {0}";
    static constexpr int chosen = 8;
    bool NeedLoad() const override { return true; }
    std::string DefaultChoice() const;   // their ids as they are stored: "3|5|8|0|0|0|0|0"
};

// Phrases for the chats of rooms.
enum class SpeedyType : int { Normal = 1, Detach };   // in the room itself, and beside other screens
struct SpeedyChatData {
    SpeedyType m_Type{};
    std::string m_Content;
    HAS_FIELDS;
    std::string Content() const;
};
struct SpeedyChatObject {
    std::vector<SpeedyChatData> staticData;
    HAS_FIELDS;
};
class SpeedyChatDataMgr : public TDataSingleton<SpeedyChatDataMgr> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/NpSpeedyChat/SpeedyChat";
    // Null, with a line in the log: there is no table. It is read when it is first asked for.
    const std::vector<SpeedyChatData>* GetSpeedy(SpeedyType type);

protected:
    void OnUnload() override { rows_.clear(); }

private:
    std::map<SpeedyType, std::vector<SpeedyChatData>> rows_;
};

// What heroes say to the other players.
struct HeroTalkItem {
    int id = 0;
    std::string content;
    HAS_FIELDS;
};
struct HeroTalkData {
    std::vector<HeroTalkItem> heroTalkItems;
    HAS_FIELDS;
};
struct HeroTalkDataObject {
    HeroTalkData staticData;
    HAS_FIELDS;
};
class HeroTalkDataMgr : public TDataSingleton<HeroTalkDataMgr> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/HeroTalk/HeroTalk.asset";
    std::string GetHeroTalkContent(int id);   // empty, with a line in the log: there is none

protected:
    void OnUnload() override { talks_.clear(); }

private:
    std::map<int, std::string> talks_;   // keys
};

// What somebody says who has just come to play together, and what comforts a player whose invitation was
// refused.
struct IntelligentGreetingsObject {
    std::vector<std::string> staticData;   // keys
    HAS_FIELDS;
};
class IntelligentGreetingsDataMgr : public TDataSingleton<IntelligentGreetingsDataMgr> {
public:
    // A key by chance; empty, with a line in the log: there is none.
    std::string RandomGreeting() {
        return Choose(greetings_, "NpIntelligentGreetings", "IntelligentGreetings");
    }
    std::string RandomConsolingWords() { return Choose(consoling_, "ConsolingWords", "ConsolingWords"); }

protected:
    void OnUnload() override;

private:
    static std::string Choose(std::vector<std::string>& phrases, const char* folder, const char* table);
    std::vector<std::string> greetings_, consoling_;   // each is read when it is first asked for
};
