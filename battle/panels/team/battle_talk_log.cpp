/*
 * Turns battle events into lines of the log and keeps the set of muted players. Chat messages,
 * kills, phrases and new surrender votes pass through OnBattleChatLog, which stamps a line with
 * the time, lets the matching Write fill it, appends it to the shared list and raises the refresh
 * event. Mute changes pass through OnDontChat, which updates the set first, then the flags copied
 * into existing lines, then voice chat, and refreshes the view last. Names and sides are copied
 * when a line is written; UpdateBattleLogData later changes nothing but IsMute.
 */
#include "battle/panels/team/battle_talk_log.h"
#include "battle/panels/events.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/battle_time_mgr.h"
#include "core/app/universe.h"
#include "core/events/ui_event_manager.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/chat/events.h"
#include "lobby/chat/voice_rooms.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"

static BattleTalkLogDataMgr& TalkLogData() { return BattleTalkLogDataMgr::Instance(); }

static Ref<Summoner> PlayerOf(int id) { return SummonerMgr::Instance().GetSummoner(std::uint32_t(id)); }

std::string BattleTalkLogDataMgr::GetHeroNameByPlayerID(int id) {
    const Ref<Summoner> player = PlayerOf(id);
    const auto* const hero =
        player ? HeroItemDataMgr::Instance().GetHeroItemData(player->UserInfo.Hero) : nullptr;
    return hero ? hero->Name() : "";
}

// False doesn't mean teammate: an unknown player and a referee give false, too. Callers that need
// a known player also go through FillPlayerNames.
bool BattleTalkLogDataMgr::IsRivalByID(int id) {
    const Ref<Summoner> player = PlayerOf(id);
    return player && !player->IsReferee() && player->Camp != SummonerHelper::GetAllyCamp();
}

// Lines hold a copy of the mute state, so this has to run after a change to DontChatIdHs, or old
// lines keep the former state.
void BattleTalkLogDataMgr::UpdateBattleLogData() {
    for (BattleTalkLogData& line : BattleTalkLogList) line.IsMute = IsDontChat(line.Maskuserid);
}

void BattleTalkLogDataMgr::Clear() {
    BattleTalkLogList.clear();
    DontChatIdHs.clear();
}

// ---- Events

static std::string BattleTimeText() {
    return UIToolsOld::GetTime(BattleTimeMgr::Instance().BusinessNow() / 1000);
}

void BattleTalkBusiness::OnStart() {
    director_ = Context()->FindTool<DynamicCharacterDirector>();
    Listen<&BattleTalkBusiness::OnBattleChatLog>(BattleEvent::BATTLE_CHAT_LOG);
    Listen<&BattleTalkBusiness::OnDontChat>(BattleEvent::BATTLE_DONT_CHAT);
    Listen<&BattleTalkBusiness::OnTalk>(BattleEvent::BATTLE_TALK);
}

void BattleTalkBusiness::OnBattleChatLog(const EventArg& item) {
    if (!BattleDataManager::Instance().bIsInsStart()) return;
    // True means that the type matched, even if Write rejected the line. The chain of attempts
    // below then stops, and a rejected line raises no refresh.
    const auto add = [&](const auto* event) {   // returns false if the event has another type
        if (!event) return false;
        BattleTalkLogData line;
        line.Time = BattleTimeText();
        if (!Write(line, *event)) return true;
        TalkLogData().BattleTalkLogList.push_back(std::move(line));
        Raise(BattleEvent::BATTLETALK_LOGVIEW_REFRESH);
        return true;
    };
    const auto* const vote = item.As<SurrenderArgs>();
    // Only the start of a vote becomes a line. Later vote events skip the attempts to add one and
    // just refresh the view.
    const bool isVoteUpdate = vote && vote->Action != SurrenderArgs::ACTION_START;
    if (isVoteUpdate || !(add(item.As<BattleChatData>()) || add(item.As<ActorKillInfoArgs>()) ||
                          add(item.As<TalkInfoArgs>()) || add(vote)))
        Raise(BattleEvent::BATTLETALK_LOGVIEW_REFRESH);
}

// False if the player is unknown.
static bool FillPlayerNames(BattleTalkLogData& line, int id) {
    const Ref<Summoner> player = PlayerOf(id);
    if (!player) GameLogging::Error("No player found for actor {0}; not added to the chat log", id);
    if (!player) return false;
    line.chatFromName = player->SummonerInfo->Name;
    line.chatHeroName = BattleTalkLogDataMgr::GetHeroNameByPlayerID(id);
    line.Uid = player->SummonerInfo->Uid;
    line.Maskuserid = std::uint32_t(id);
    line.IsRival = BattleTalkLogDataMgr::IsRivalByID(id);
    // The player may already be muted when a new line arrives, so the flag can't be left to the
    // next mute change.
    line.IsMute = TalkLogData().IsDontChat(line.Maskuserid);
    // An empty name rejects the line as well. By then the line is partly filled, so callers must
    // discard it on false.
    return !line.chatFromName.empty();
}

bool BattleTalkBusiness::Write(BattleTalkLogData& line, const BattleChatData& message) {
    line.content = message.content;
    line.chatChannelType = message.type;
    return FillPlayerNames(line, message.fromUserid);
}

bool BattleTalkBusiness::Write(BattleTalkLogData& line, const TalkInfoArgs& phrase) {
    line.logType = BattleTalkLogData::BattleTalk;
    line.content = phrase.StrContent;
    // Rivals' phrases are dropped quietly. An unknown speaker passes the rival test, but then
    // FillPlayerNames logs an error and rejects the line.
    return !BattleTalkLogDataMgr::IsRivalByID(phrase.IdSpeaker) && FillPlayerNames(line, phrase.IdSpeaker);
}

bool BattleTalkBusiness::Write(BattleTalkLogData& line, const SurrenderArgs& vote) {
    line.logType = BattleTalkLogData::SURRENDER;
    return !BattleTalkLogDataMgr::IsRivalByID(vote.UserId) && FillPlayerNames(line, vote.UserId);
}

// Buildings are named after their positions.
static std::string GetRoad(const DynamicCharacter& victim) {
    static constexpr std::pair<int, const char*> roads[] = {
        {EROLE_TOWER_OUTTER, "BattleChat_Building_Out_One_Tower"},
        {EROLE_TOWER_MIDDLE, "BattleChat_Building_Out_Two_Tower"},
        {EROLE_TOWER_HEIGHT, "BattleChat_Building_High_Tower"},
        {EROLE_TOWER_HOME, "BattleChat_Building_Base_Tower"},
        {EROLE_CAMP, "BattleChat_Building_Military_Camp"}};
    // The first matching role wins. Other victims, heroes included, get their actor name.
    for (const auto& [role, key] : roads)
        if (victim.Is(role)) return LocalText(key);
    return victim.ActorName.Value();
}

bool BattleTalkBusiness::Write(BattleTalkLogData& line, const ActorKillInfoArgs& kill) const {
    const DynamicCharacter* const killer = director_->GetDynamicCharacter(kill.killerId);
    const DynamicCharacter* const victim = director_->GetDynamicCharacter(kill.beKillerId);
    // Only kills by heroes are logged. FillPlayerNames comes last because it writes into the line
    // and logs an error for an unknown player.
    if (!killer || !victim || !killer->Is(EROLE_HEROS) || !FillPlayerNames(line, kill.killerId)) return false;
    line.logType = BattleTalkLogData::KILL;
    line.killType = kill.killType;
    // For a hero with an owner, the second name is replaced below by the hero's name; buildings
    // and other victims keep the actor name in both.
    line.beKillerName = line.beKillerHeroName = victim->ActorName.Value();
    if (victim->Is(EROLE_HEROS) && victim->Owner)
        line.beKillerHeroName = BattleTalkLogDataMgr::GetHeroNameByPlayerID(kill.beKillerId);
    line.Road = GetRoad(*victim);
    return true;
}

// ---- Muting

void BattleTalkBusiness::OnDontChat(const DontChatInfoArgs& mute) {
    enum { actionMask, actionRemoveMask, actionReturn };
    std::set<std::uint32_t>& muted = TalkLogData().DontChatIdHs;
    const auto id = std::uint32_t(mute.maskuserid);
    // A copy, not a reference: it is compared with the changed set below to find newly muted
    // players, and it still holds those who have just been unmuted.
    std::set<std::uint32_t> before = muted;
    if (mute.actionType == actionMask) muted.insert(id);
    if (mute.actionType == actionRemoveMask) muted.erase(id);
    if (mute.actionType == actionReturn) {   // the complete list, after a reconnect or restart
        muted = {mute.maskuserlist.begin(), mute.maskuserlist.end()};
        // Adds a line only for players who weren't muted before. With {3, 5} before and a list of
        // {5, 8}, only 8 gets one.
        for (const std::uint32_t each : muted) {
            BattleTalkLogData line;
            line.Time = BattleTimeText();
            line.logType = BattleTalkLogData::DISCONNECTION;
            if (!before.contains(each) && FillPlayerNames(line, int(each)))
                TalkLogData().BattleTalkLogList.push_back(std::move(line));
        }
    }
    TalkLogData().UpdateBattleLogData();
    // Also mutes them in voice chat for when the player turns it on.
    before.insert(muted.begin(), muted.end());
    QJChatManager& voices = QJChatManager::Instance();
    // The set now joins old and new, so unmuted players are reached as well: {3, 5} and {5, 8}
    // give 3, 5 and 8, of which 3 is unmuted and the others muted.
    for (const std::uint32_t each : before)
        if (const Ref<Summoner> player = PlayerOf(int(each)); player && !voices.IsVoipOpened)
            voices.SetUserMute(player->SummonerInfo->Uid, muted.contains(each));
    Raise(BattleEvent::BATTLETALK_LOGVIEW_REFRESH);
}
