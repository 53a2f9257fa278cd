/*
 * Loads the medal tables, keeps what the lobby reports about the player's medals and tasks, and
 * answers the panels' questions about order, date and progress. The tables pair two lists by
 * position: a key is looked up in one, and its index picks the entry in the other. A new medal is
 * queued by SetNewMedalData, and LOBBY_MEDAL_ADD then makes LobbyNamePlateMedalBusiness open the
 * window for it.
 */
#include "lobby/achievements/medals.h"
#include "core/app/core_util.h"
#include "core/settings/lobby_timer_format.h"
#include "engine/text/localization.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/profile/events.h"
#include "lobby/profile/society.h"
#include "net/ask_lobby.h"
#include "protocol/messages/nameplates.h"

FIELDS(MedalData, FIELD(id), FIELD(medalName), FIELD(medalType), FIELD(medalDes), FIELD(medalPath))
FIELDS(MedalScriptObj, FIELD(staticData))
FIELDS(MedalIDCollectOfType, FIELD(type), FIELD(idList))
FIELDS(MedalManifest, FIELD(typeList), FIELD(collectList))
FIELDS(MedalTaskData, FIELD(taskID), FIELD(description), FIELD(taskType), FIELD(numList), FIELD(targetMedal),
       FIELD(totalNum))
FIELDS(MedalToTask, FIELD(medal), FIELD(taskData))
FIELDS(MedalTaskManifest, FIELD(medals), FIELD(medalToTask))

std::string MedalData::MedalName() const { return LocalTextOr(medalName); }
std::string MedalData::MedalDes() const { return LocalTextOr(medalDes); }

void NamePlateMedalDataMgr::OnLoad() {
    const std::string folder = "Assets/EditorResources/configs/Item/np_medal/";
    ResourcesMgr& files = ResourcesMgr::Instance();
    // If a file can't be loaded, its table stays as it was, at first empty; lookups then log an
    // error and return their fallback.
    if (const auto file = files.GetRes<MedalManifest>(folder + "MedalManifest.asset")) manifest_ = *file;
    if (const auto file = files.GetRes<MedalTaskManifest>(folder + "MedalTaskManifest.asset")) tasks_ = *file;
}

const std::vector<int>& NamePlateMedalDataMgr::GetMedalOfType(const std::string& type) const {
    static const std::vector<int> none;
    // For an unknown type, find returns the end and place equals typeList.size(). As collectList
    // has one entry for each type, the one check below catches this as well as a collectList that
    // is too short.
    const auto place = std::size_t(std::ranges::find(manifest_.typeList, type) - manifest_.typeList.begin());
    if (place < manifest_.collectList.size()) return manifest_.collectList[place].idList;
    GameLogging::Error("No medals are listed for type {0}", type);
    return none;
}

std::vector<int> NamePlateMedalDataMgr::AllMedalAfterSort() const {
    std::vector<int> medals;
    for (const std::string& type : manifest_.typeList)
        std::ranges::copy(GetMedalOfType(type), std::back_inserter(medals));
    // Sorts by a pair: 0 or 1 for owned or not, then the id, negated for owned medals. With 1001
    // and 1005 owned and 1002 and 1003 not, the order is 1005, 1001, 1002, 1003.
    std::ranges::sort(medals, {},
                      [&](int id) { return MedalBeGot(id) ? std::pair(0, -id) : std::pair(1, id); });
    return medals;
}

std::vector<int> NamePlateMedalDataMgr::GetCustomMedalData() {
    std::vector<int> shown;
    if (const Ref<SocietyInfo> player = SocietyMgr::Instance().Player())
        for (const NpMedalData& medal : player->Nameplate.Medal) shown.push_back(medal.Id);
    return shown;
}

// Leaves reportedMedals_ alone, so a medal reported before this call still counts as a repeat
// after it. Only Clear forgets those ids.
void NamePlateMedalDataMgr::ClearGotMedalData() {
    degreeDataDic_.clear();
    newMedalList_.clear();
    completeMedalShowQueue.clear();
}

void NamePlateMedalDataMgr::Clear() {
    ClearGotMedalData();
    ClearMedalTask();
    reportedMedals_.clear();
}

void NamePlateMedalDataMgr::SetNewMedalData(int medalID) {
    if (!reportedMedals_.insert(medalID).second) return;
    if (!IsNewMedal(medalID)) newMedalList_.push_back(medalID);
    // Until the novice guide is finished, or if the medal table lacks the id, the medal is marked
    // as new but not queued for the window.
    if (NoviceGuideManager::IsGuideFinished() && GetMedalData(medalID) &&
        !std::ranges::count(completeMedalShowQueue, medalID))
        completeMedalShowQueue.push_back(medalID);
}

std::string NamePlateMedalDataMgr::GetMetalGetDate(int medalID) const {
    const auto found = degreeDataDic_.find(medalID);
    if (found == degreeDataDic_.end()) return "";
    const DateTime day = LobbyTimerFormat::StampToDateTime(found->second);
    return LocalText("NamePlate.CustomMetalGetDateFormat", day.Year(), day.Month(), day.Day());
}

float NamePlateMedalDataMgr::GetMedalDegree(int medalID) const {
    const auto place = std::size_t(std::ranges::find(tasks_.medals, medalID) - tasks_.medals.begin());
    if (place >= tasks_.medalToTask.size()) {
        GameLogging::Error("Medal {0} has no task", medalID);
        // Tells a medal without tasks apart from one with no progress, which gives 0.
        return -1;
    }
    int doneCount = 0, total = 0;
    // Adds up all tasks before dividing: 3 of 10 and 5 of 10 give 8 / 20 = 0.4. A task without a
    // report still counts in the total. Counts aren't capped, which is how the result can exceed
    // 1.
    for (const MedalTaskData& task : tasks_.medalToTask[place].taskData) {
        total += task.totalNum;
        if (const auto found = taskCacheDic_.find(task.taskID); found != taskCacheDic_.end())
            doneCount += found->second;
    }
    // Without anything to do the total is 0, and the division is skipped.
    return total ? float(doneCount) / float(total) : 0;
}

void NamePlateMedalDataMgr::SendChangeMedalToServer(const std::vector<int>& medals) const {
    AskLobbyInTurn<&GameMsg::ChangeMedalRequest::Medal>(medals);
}

void LobbyNamePlateMedalBusiness::OnStart() {
    Listen<&LobbyNamePlateMedalBusiness::OnMedalAdd>(LobbyEvent::LOBBY_MEDAL_ADD);
}

void LobbyNamePlateMedalBusiness::OnMedalAdd() {
    // While the window is open, a further medal just waits in completeMedalShowQueue.
    if (!NamePlateMedalDataMgr::Instance().inShow) Core().UI().Show("WindowGetMedalPanel");
}
