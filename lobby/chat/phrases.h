#pragma once
#include "base/clear.h"
#include "core/assets/table_mgr.h"
#include <map>

// Ready-made lines that players send with one tap, and lines of heroes. Their texts are text keys; anything
// else is shown unchanged.

// A phrase for the selection of heroes.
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
    static constexpr const char* path = "Assets/EditorResources/configs/Item/QuickChat/quickchat.asset";
    std::vector<std::string> GetQuickChatList() const;   // their texts, in display order
};

enum class BattleTalkType : int { Defense, Attack, Communion };

// Phrases for battles. Each player chooses eight of them; the server stores their ids.
struct BattleTalkData {
    int m_Id = 0;
    BattleTalkType m_type{};
    std::string m_contentStr, m_voice;
    bool m_isDefult = false;   // part of the choice for players who haven't made one
    HAS_FIELDS;
    std::string ContentStr() const;
};

struct BattleTalkDataObj {
    std::vector<BattleTalkData> m_datas;
    HAS_FIELDS;
};

struct BattleTalkDataMgr : TableMgr<BattleTalkDataMgr, &BattleTalkDataObj::m_datas, &BattleTalkData::m_Id>,
                           IReLoad {
    static constexpr const char* path = "Assets/EditorResources/configs/battletalk/battletalkdata.asset";
    static constexpr int chosenCount = 8;
    bool NeedLoad() const override { return true; }
    std::string DefaultChoice() const;   // ids as they are stored: "3|5|8|0|0|0|0|0"
};

enum class SpeedyType : int { Normal = 1, Detach };   // in the room itself; beside other screens

// Phrases for the chats of rooms.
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
    // Null and logged if there is no table. Read on first use.
    const std::vector<SpeedyChatData>* GetSpeedy(SpeedyType type);

protected:
    void OnUnload() override { rows_.clear(); }

private:
    std::map<SpeedyType, std::vector<SpeedyChatData>> rows_;
};

// Lines that heroes say to other players.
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
    std::string GetHeroTalkContent(int id);   // empty and logged if there is none

protected:
    void OnUnload() override { talks_.clear(); }

private:
    std::map<int, std::string> talks_;   // text keys
};

// Greetings from players who have just joined, and words of comfort for players whose invitation was refused.
struct IntelligentGreetingsObject {
    std::vector<std::string> staticData;   // text keys
    HAS_FIELDS;
};

class IntelligentGreetingsDataMgr : public TDataSingleton<IntelligentGreetingsDataMgr> {
public:
    // A random text key; empty and logged if there is none.
    std::string RandomGreeting() {
        return Choose(greetings_, "NpIntelligentGreetings", "IntelligentGreetings");
    }

    std::string RandomConsolingWords() { return Choose(consoling_, "ConsolingWords", "ConsolingWords"); }

protected:
    void OnUnload() override;

private:
    static std::string Choose(std::vector<std::string>& phrases, const char* folder, const char* table);
    std::vector<std::string> greetings_, consoling_;   // each is read on first use
};
