#pragma once
#include "base/notifier.h"
#include "battle/events/battle_args.h"
#include "core/assets/table_mgr.h"
#include <deque>

// Kinds of notices shown to everybody on a banner: kills, destroyed towers, new soldiers.
enum class NoticeType {
    NONE,
    NOTICE_KILLEVENT,
    NOTICE_ARMYCHARGE,
    NOTICE_SUPERSOLDIER,
    NOTICE_SUPERSOLDIER_ENEMY,
    NOTICE_SURRENDER,
    NOTICE_SURRENDER_ENEMY,
    NOTICE_AUTO   // at a fixed time
};

struct NoticeInfo : Object {
    NoticeType type{};
    std::string contentText;   // text key
    int BKGIndex = 0;   // index of the background: 2 * importance (0 to 2), plus 1 for the enemy's notices
    std::string UISoundEvent, SoundEvent;   // SoundEvent: the announcer's voice
    KillType killType = KT_Unknown;
    int KillerID = 0, VictimID = 0;
    std::vector<int> ListAssistUser;
};

// Queue of notices; they are shown one after another.
class BattleNoticeDataMgr : public TDataSingleton<BattleNoticeDataMgr> {
public:
    TSimpleNotifier<Ref<NoticeInfo>> curNoticeInfo;   // the one being shown; null: none
    // Seconds since the battle started; only if it has timed announcements.
    TSimpleNotifier<int> ServerBusinessTime;

    void Enqueue(const Ref<NoticeInfo>& notice, bool isPrior = false) {
        (isPrior ? priorityNotices_ : notices_).push_back(notice);
    }

    bool IsQueued(const std::string& text) const {
        return std::ranges::any_of(notices_, [&](const auto& notice) { return notice->contentText == text; });
    }

    bool NextEvent() const {
        return !curNoticeInfo.Value() && !(priorityNotices_.empty() && notices_.empty());
    }

    Ref<NoticeInfo> Dequeue();   // the queue must not be empty

    void Clear() {
        priorityNotices_.clear();
        notices_.clear();
    }

protected:
    void OnUnload() override;

private:
    std::deque<Ref<NoticeInfo>> notices_, priorityNotices_;
};

// A notice at a fixed second of the battle.
struct BattleNoticeByTimeData {
    int m_time = 0;
    std::string m_text;
    int m_iconGlintType = 0;   // whose icons flash on the minimap, as EACTORROLETYPE; 0: none
    Vector3 m_Position;        // another place that flashes; zero: none
    std::string m_SoundEvent_2d, m_SoundEvent_3d;   // m_SoundEvent_3d: the announcer's voice
    HAS_FIELDS;
};

struct BattleNoticeByTimeDataObj {
    int minTime = 0, maxTime = 0;
    std::vector<BattleNoticeByTimeData> m_datas;
    HAS_FIELDS;
};

class BattleNoticeByTimeDataMgr : public TDataSingleton<BattleNoticeByTimeDataMgr> {
public:
    const BattleNoticeByTimeData* Get(int second) const;   // null if there is none
    bool InTime(int second) const { return table_.minTime <= second && second <= table_.maxTime; }

protected:
    void OnLoad() override;
    void OnUnload() override { table_ = {}; }

private:
    BattleNoticeByTimeDataObj table_;
};

// Backgrounds for the kill notice styles that players can choose in the lobby.
struct BattleNoticeSkinData {
    struct NoticeSkinInfo {
        int index = 0;
        std::string path_Level1_blue, path_Level1_red, path_Level2_blue, path_Level2_red, path_Level3_blue,
            path_Level3_red;
        HAS_FIELDS;
    };

    std::vector<NoticeSkinInfo> SkinDataList;
    HAS_FIELDS;
    static constexpr const char* path =
        "Assets/EditorResources/configs/BattleUISkin/BattleNoticeSkinData.asset";
};
