/*
 * Hands out queued notices and looks up the timed ones. Priority notices wait in their own queue,
 * which Dequeue empties before the normal one; the timed table is filled by OnLoad and searched by
 * second.
 */
#include "battle/panels/team/battle_notices.h"

FIELDS(BattleNoticeByTimeData, FIELD(m_time), FIELD(m_text), FIELD(m_iconGlintType), FIELD(m_Position),
       FIELD(m_SoundEvent_2d), FIELD(m_SoundEvent_3d))
FIELDS(BattleNoticeByTimeDataObj, FIELD(minTime), FIELD(maxTime), FIELD(m_datas))
FIELDS(BattleNoticeSkinData::NoticeSkinInfo, FIELD(index), FIELD(path_Level1_blue), FIELD(path_Level1_red),
       FIELD(path_Level2_blue), FIELD(path_Level2_red), FIELD(path_Level3_blue), FIELD(path_Level3_red))
FIELDS(BattleNoticeSkinData, FIELD(SkinDataList))

Ref<NoticeInfo> BattleNoticeDataMgr::Dequeue() {
    auto& from = priorityNotices_.empty() ? notices_ : priorityNotices_;
    const Ref<NoticeInfo> notice = from.front();
    from.pop_front();
    return notice;
}

void BattleNoticeDataMgr::OnUnload() {
    Clear();
    curNoticeInfo.Clear();
    ServerBusinessTime.Clear();
}

// Both conditions must hold: a row at second 90 isn't returned if maxTime is 60. Of several rows
// for one second, the first wins.
const BattleNoticeByTimeData* BattleNoticeByTimeDataMgr::Get(int second) const {
    const auto row = std::ranges::find(table_.m_datas, second, &BattleNoticeByTimeData::m_time);
    return InTime(second) && row != table_.m_datas.end() ? &*row : nullptr;
}

void BattleNoticeByTimeDataMgr::OnLoad() {
    auto table = ResourcesMgr::Instance().GetRes<BattleNoticeByTimeDataObj>(
        "Assets/EditorResources/configs/BattleNoticeByTime/BattleNoticeByTime.asset");
    // Without the asset, table_ stays empty and Get returns null for every second.
    if (table)
        table_ = std::move(*table);
    else
        GameLogging::Error("The timed notice table is missing");
}
