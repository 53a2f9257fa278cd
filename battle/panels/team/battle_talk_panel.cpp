/*
 * Runs the chat window of a battle: it sends typed messages and quick phrases, and shows the log
 * with its mute buttons. Messages leave as an event, phrases and mute requests as messages to the
 * battle server; none of them is written to the log here. Rows read BattleTalkLogDataMgr by index,
 * and BATTLETALK_LOGVIEW_REFRESH makes the list take the log's current length. OnStart loads the
 * phrases, while OnShow chooses the channel again and adds the listeners.
 */
#include "battle/panels/team/battle_talk_panel.h"
#include "base/numbers.h"
#include "base/regex_tools.h"
#include "base/text.h"
#include "battle/input/events.h"
#include "battle/minimap/events.h"
#include "battle/minimap/image_show_cd_helper.h"
#include "battle/panels/events.h"
#include "battle/panels/team/battle_talk_log.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/scene_type.h"
#include "core/assets/prefs_data_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/setting_mgr.h"
#include "lobby/chat/events.h"
#include "lobby/chat/phrases.h"
#include "lobby/chat/voice_rooms.h"
#include "lobby/items/prop_status.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/role/events.h"
#include "net/ask_lobby.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_chat.h"
#include "protocol/messages/role.h"

using namespace GameUI;
using GameMsg::MsgTalkAction;
static BattleTalkLogDataMgr& Log() { return BattleTalkLogDataMgr::Instance(); }

// ---- Writing

void BattleTalkPanel::OnInit(UIPanel&) {
    scroll->IsScrollBottom = scroll->KeepBottom = true;
    inputField->SetValueChangeListener(bind<&This::OnValueChange>(this));
}

void BattleTalkPanel::OnStart() {
    RefreshTalkSettings();
    // OnValueChange applies a limit of its own, which ideographs reach sooner: 50 letters fit, but
    // only 25 ideographs.
    inputField->SetLengthLimit(50);
    inputField->SetFinishListener(bind<&This::OnInputEndEdit>(this));
    inputField->SetHint(LocalText("BattleChat.Placeholder"));
}

void BattleTalkPanel::OnShow() {
    chatView->SetActive(true);
    talkList->SetActive(!GetIntentValue(onlyToWrite));
    // There is no team in a one-on-one battle.
    channel_ = SceneHelper::IsBattle1v1(Core()->SceneType()) ? eChatChannelType::BattleWorld
                                                             : eChatChannelType::BattleTeam;
    RefreshFocusChannelName();
    // The statuses are requested only while none are known. BATTLE_QUERY_STATUSES then updates the
    // ban button through the listener below.
    if (PropStatusManager::Instance().PropStatus().empty())
        AskLobbyInTurn(GameMsg::UserQueryStatusesRequest());
    Listen<&This::OnBattlefieldTouched>(BattleEvent::BATTLE_FINGER_DOWN_EMPTY);
    Listen<&This::RefreshBannedBtn>(BattleEvent::BATTLE_QUERY_STATUSES);
    Listen<&This::OnLogViewRefresh>(BattleEvent::BATTLETALK_LOGVIEW_REFRESH);
    // The listeners only report later changes, so the log and the ban button are brought up to
    // date once here.
    OnLogViewRefresh();
    RefreshBannedBtn();
    // The lock keeps its state from the last time the panel was open, so the check mark is set
    // from it and not to a fixed value.
    checkMark->SetActive(!isMutingLocked_);
}

// With a mouse, a click there is often an order. If it closed the chat in the middle of a line, the rest of
// the line would give orders, too.
void BattleTalkPanel::OnBattlefieldTouched() {
    const bool hasMouse =
        SettingMgr::Instance().CurrentSetting().OperatorMode.Value() == ESkillInputType::ESIT_Click;
    // Without a mouse, a touch closes the panel even if text has been typed. With one, it does so
    // only while the field is empty.
    if (!hasMouse || inputField->Text().empty()) HidePanel();
}

void BattleTalkPanel::OnUpdate() {
    // Checked on each update and not in OnValueChange, so the overlay also follows text that the
    // code itself sets or clears.
    if (chatView->Visiable()) frontInput->SetActive(inputField->Text().empty());
}

void BattleTalkPanel::OnValueChange(const std::string& text) {
    constexpr int maxLength = 50;   // letters; ideographs count twice
    if (RegexTools::CheckCharLen(text, maxLength)) return;
    Window::Hint("Chat.ContentToLong");
    inputField->SetText(RegexTools::TrimString(text, maxLength));
}

void BattleTalkPanel::OnInputEndEdit(const std::string& text) {
    // The player may have left the field to select the channel.
    if (text.empty() || !inputField->Confirmed) return;
    if (!PropStatusManager::Instance().MayWrite()) return;
    BattleChatArgs line{channel_, text};
    // A listener can set refused in this same object. It is read right after Raise, so the
    // listener has to set it before Raise returns.
    Raise(BattleEvent::BATTLE_CHAT_SEND, line);
    if (!line.refused) inputField->SetText("");   // otherwise the text stays for another try
    // Reached after a refusal, too: the panel closes either way, and only the text in the field
    // differs. The timer lets this callback of the input field finish first.
    Core()->Timer().AddTimer(1, bind<&This::OnTimerHide>(this));
}

void BattleTalkPanel::OnClickChannelBtn() {
    using enum eChatChannelType;
    // Anything other than the team channel switches to the team, so the button alternates between
    // just these two.
    channel_ = channel_ == BattleTeam ? BattleWorld : BattleTeam;
    RefreshFocusChannelName();
}

void BattleTalkPanel::RefreshFocusChannelName() {
    const bool isTeamChannel = channel_ == eChatChannelType::BattleTeam;
    channelNameText->SetText(LocalText(isTeamChannel ? "BattleChat.SelfTeam" : "BattleChat.World"));
}

void BattleTalkPanel::RefreshBannedBtn() { bannedBtn->SetActive(PropStatusManager::Instance().IsBanned()); }
void BattleTalkPanel::OnBannedBtnClick() { Raise(LobbyEvent::LOBBY_USER_BANNED); }

// ---- Quick phrases

void BattleTalkPanel::RefreshTalkSettings() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!player) return GameLogging::Error("Can't load the player's phrases: the local player is unknown");
    // The key contains the player's Uid, so accounts that share a device keep separate choices.
    std::string chosen = PrefsDataManager::ReadString(player->SummonerInfo->Uid + "_talk_data");
    if (chosen.empty()) chosen = BattleTalkDataMgr::Instance().DefaultChoice();
    // Entries that aren't positive numbers are dropped: "3|x|0|12" gives 3 and 12, since x fails
    // to parse and counts as 0. The phrases are appended, so talks_ should be empty before this.
    for (const std::string& id : Split(chosen, "|"))
        if (const int phrase = ParseNumber<int>(id).value_or(0); phrase > 0) talks_.push_back(phrase);
    talkList->Show(talks_);
}

void BattleTalkPanel::TalkItemBusiness::OnRefresh() {
    const BattleTalkData* const phrase = BattleTalkDataMgr::Instance().Get(*Entry(panel.talks_));
    // A phrase that isn't in the table leaves its row blank; setting the empty text also clears
    // what a reused row showed before.
    contentText->SetText(phrase ? phrase->ContentStr() : "");
}

void BattleTalkPanel::TalkItemBusiness::OnClick() {
    // Without an active hero there is no speaker, so nothing is sent and no cooldown starts, but
    // the panel still closes.
    if (const ActorRef& hero = BattleDataManager::Instance().ActivePlayer.Value()) {
        GameMsg::MsgSpeak phrase;
        phrase.DwTime = std::uint32_t(LobbyTimerFormat::GetTimeStamp());
        phrase.IdSpeaker = std::uint32_t(hero->InstanceID());
        // The phrase's number is sent as text, not its words: phrase 12 goes out as "12".
        phrase.SzContent = std::to_string(*Entry(panel.talks_));
        TellBattle(phrase);
        ImageExArgs cooldown{4, ImageExArgs::ImageEvent::TalkCD};
        Raise(BattleEvent::BATTLE_IMAGEEX_FILLAMOUNT, cooldown);
    }
    panel.HidePanel();
}

// ---- The log

void BattleTalkPanel::OnLogViewRefresh() { logList->SetCount(Log().BattleTalkLogCount()); }

void BattleTalkPanel::OnPingBiBtnClick() {
    isMutingLocked_ = !isMutingLocked_;
    checkMark->SetActive(!isMutingLocked_);
    // Rows decide in OnRefresh whether to show their mute button, so the list has to be refreshed
    // when the lock changes.
    OnLogViewRefresh();
}

// Empty if that kind of kill isn't logged.
static std::string KillText(const BattleTalkLogData& line) {
    // The kind selects the arguments for LocalText. The order of the arguments in the switch below
    // must fit the placeholders of the texts: streaks take the killer's names twice, bosses start
    // with the time, and buildings use the road.
    struct Row {
        KillType kill;
        const char* name;
        enum { Plain, Streak, Boss, Building } kind = Plain;
    };
    // The names become part of the text keys, so their spelling has to match the keys in the
    // localization. A new kind of kill needs a row here to get any text.
    static constexpr Row rows[] = {{KT_Normal_Kill, "Nomal"},
                                   {KT_First_Blood, "First"},
                                   {KT_ShutDown, "ShutDown"},
                                   {KT_ACE, "Ace"},
                                   {KT_Double_Kill, "Double"},
                                   {KT_Triple_Kill, "Triple"},
                                   {KT_Ultra_Kill, "Ultra"},
                                   {KT_Rampage, "Rampage"},
                                   {KT_Killing_Spree, "KillingSpree", Row::Streak},
                                   {KT_Dominating, "Dominating", Row::Streak},
                                   {KT_Unstoppable, "Unstoppable", Row::Streak},
                                   {KT_God_Like, "GodLike", Row::Streak},
                                   {KT_Holy_Shit, "HolyShit", Row::Streak},
                                   {KT_Killing_SmallBoss, "SmallBoss", Row::Boss},
                                   {KT_Killing_BigBoss, "BigBoss", Row::Boss},
                                   {KT_Killing_Building, "Building", Row::Building}};
    const auto row = std::ranges::find(rows, line.killType, &Row::kill);
    // The line still counts in the log, so it keeps its row, with empty text.
    if (row == std::end(rows)) return "";
    // The side is the killer's, not the victim's: a double kill by an enemy gives
    // "BattleChat.KillType.Double.Rival".
    const std::string key =
        Format("BattleChat.KillType.{0}.{1}", row->name, line.IsRival ? "Rival" : "Friend");
    const std::string &killer = line.chatFromName, &hero = line.chatHeroName;
    switch (row->kind) {
    case Row::Streak:
        return LocalText(key, killer, hero, killer, hero, line.beKillerName, line.beKillerHeroName);
    case Row::Boss: return LocalText(key, line.Time, killer, hero, line.beKillerName);
    case Row::Building: return LocalText(key, killer, hero, line.Road);
    default: return LocalText(key, killer, hero, line.beKillerName, line.beKillerHeroName);
    }
}

static std::string TextOf(const BattleTalkLogData& line) {
    if (line.logType == BattleTalkLogData::KILL) return KillText(line);
    const auto key = [&] {
        switch (line.logType) {
        case BattleTalkLogData::SURRENDER: return "BattleChat.Surrender";
        case BattleTalkLogData::BattleTalk: return "BattleChat.BattleTalk";
        case BattleTalkLogData::DISCONNECTION:
            // The current state is used, not the one at the time of the event, so the same line
            // changes its wording once the player is unmuted.
            if (line.IsMute)
                return line.IsRival ? "BattleChat.DisConnection.PingBi.Rival"
                                    : "BattleChat.DisConnection.PingBi.Friend";
            return line.IsRival ? "BattleChat.DisConnection.JieChu.Rival"
                                : "BattleChat.DisConnection.JieChu.Friend";
        default:
            // Team messages need no rival variant; only messages to everybody tell the sides
            // apart.
            if (line.chatChannelType == eChatChannelType::BattleTeam) return "BattleChat.Team";
            return line.IsRival ? "BattleChat.World.Rival" : "BattleChat.World.Friend";
        }
    };
    // All these texts get the same three arguments. The content stays empty for votes and mute
    // lines.
    return LocalText(key(), line.chatFromName, line.chatHeroName, line.content);
}

void BattleTalkPanel::BattleChatLogUIListItemBusiness::OnRefresh() {
    const BattleTalkLogData* const line = Log().GetBattleTalkData(Index());
    // The log may have become shorter since the list was filled, for example through Clear. The
    // row is then left as it was.
    if (!line) return;
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    // Only messages and mute notices offer the button; kills, votes and phrases don't. The
    // player's own lines are excluded by Uid below.
    const bool isMessage =
        line->logType == BattleTalkLogData::CHAT || line->logType == BattleTalkLogData::DISCONNECTION;
    const bool isOwn = player && line->Uid == player->SummonerInfo->Uid;
    button->SetActive(isMessage && !isOwn && !panel.isMutingLocked_);
    image->SetSpriteAsync(
        Format("Assets/EditorResources/StaticImage/UI/{0}.png", line->IsMute ? "talk0023" : "talk0022"));
    text->SetText(TextOf(*line));
}

// The server answers with the new list of muted players.
void BattleTalkPanel::BattleChatLogUIListItemBusiness::OnMute() {
    const BattleTalkLogData* const line = Log().GetBattleTalkData(Index());
    if (!line) return;
    MsgTalkAction mute;
    mute.Maskuserid = line->Maskuserid;
    // Asks for the opposite of the state shown. The line itself isn't changed here;
    // BattleTalkBusiness::OnDontChat does that when the mute event arrives.
    mute.Actiontype = line->IsMute ? MsgTalkAction::actionRemoveMask : MsgTalkAction::actionMask;
    TellBattle(mute);
    if (!QJChatManager::Instance().IsWorking()) return;
    // Voice chat is told at once, without waiting for the server. IsMute still has the old value
    // here, so its negation is the state wanted, as in the request above.
    OperateMuteArgs voice{line->Uid, !line->IsMute};
    Raise(QJChatEventDefine::QJCHAT_VOIP_MUTE_USER, voice);
}
