#pragma once
#include "base/notifier.h"
#include "battle/events/battle_args.h"
#include "core/assets/table_mgr.h"
#include "lobby/actors/character_define.h"
#include <deque>

// What a battle tells everybody on a banner: kills, towers that fall, soldiers that set out.
enum class NoticeType {
    NONE,
    NOTICE_KILLEVENT,
    NOTICE_ARMYCHARGE,
    NOTICE_SUPERSOLDIER,
    NOTICE_SUPERSOLDIER_ENEMY,
    NOTICE_SURRENDER,
    NOTICE_SURRENDER_ENEMY,
    NOTICE_AUTO   // at its time
};
struct NoticeInfo : Object {
    NoticeType type{};
    std::string contentText;   // a text's key
    int BKGIndex = 0;   // of the six backgrounds: twice how great it is, 0 to 2, and 1 more for the enemy's
    std::string UISoundEvent, SoundEvent;   // the latter: what the announcer says
    KillType killType = KT_Unknown;
    int KillerID = 0, VictimID = 0;
    std::vector<int> ListAssistUser;
};

// The notices that wait; they are shown one after the other.
class BattleNoticeDataMgr : public TDataSingleton<BattleNoticeDataMgr> {
public:
    TSimpleNotifier<Ref<NoticeInfo>> curNoticeInfo;   // the one that is shown, or none
    TSimpleNotifier<int> ServerBusinessTime;   // seconds of the battle, where announcements have their time

    void Enqueue(const Ref<NoticeInfo>& notice, bool isPrior = false) {
        (isPrior ? prior_ : notices_).push_back(notice);
    }
    bool Waits(const std::string& text) const {
        return std::ranges::any_of(notices_, [&](const auto& notice) { return notice->contentText == text; });
    }
    bool NextEvent() const { return !curNoticeInfo.Value() && !(prior_.empty() && notices_.empty()); }
    Ref<NoticeInfo> Dequeue();   // only if there is one
    void Clear() { prior_.clear(), notices_.clear(); }

protected:
    void OnUnload() override;

private:
    std::deque<Ref<NoticeInfo>> notices_, prior_;
};

// What is announced at a second of the battle.
struct BattleNoticeByTimeData {
    int m_time = 0;
    std::string m_text;
    int m_iconGlintType = 0;   // whose icons flash on the minimap: an EACTORROLETYPE, 0 for nobody's
    Vector3 m_Position;        // what else does; zero: nothing
    std::string m_SoundEvent_2d, m_SoundEvent_3d;   // the second: what the announcer says
    HAS_FIELDS;
};
struct BattleNoticeByTimeDataObj {
    int minTime = 0, maxTime = 0;
    std::vector<BattleNoticeByTimeData> m_datas;
    HAS_FIELDS;
};
class BattleNoticeByTimeDataMgr : public TDataSingleton<BattleNoticeByTimeDataMgr> {
public:
    const BattleNoticeByTimeData* Get(int second) const;   // null: nothing
    bool InTime(int second) const { return table_.minTime <= second && second <= table_.maxTime; }

protected:
    void OnLoad() override;
    void OnUnload() override { table_ = {}; }

private:
    BattleNoticeByTimeDataObj table_;
};

// The backgrounds for each way of telling kills that players can choose in the lobby.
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
