/*
 * Fills the scoreboard pages, whose rows are split into the player's side and the other. The page
 * sorts the records into summoners_ once, and a row resolves its entry from record to actor to
 * summoner to hero. SetSummoner and OnHero each detach the old object before attaching the new
 * one, with separate subscriptions, because a summoner's hero can change while the row stays.
 * Derived rows add their own values in OnSetSummoner and OnSetHero, which run after summoner_ or
 * hero_ is set.
 */
#include "battle/panels/score/battle_record_rows.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/hud/events.h"
#include "battle/hud/hero_buff_data.h"
#include "battle/panels/events.h"
#include "battle/panels/team/battle_talk_log.h"
#include "battle/world/battle_data_manager.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/events.h"
#include "lobby/chat/voice_rooms.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_chat.h"

using namespace GameUI;

namespace Event = QJChatEventDefine;
static QJChatManager& Voices() { return QJChatManager::Instance(); }

// ---- Page

void BattleRecordSummonerInfoPanel::OnStart() {
    const std::vector<Ref<BattleRecordData>> all = BattleRecordDataMgr::Instance().GetAll();
    const auto ownRecord = std::ranges::find(all, ActorCreateArgs::Hero, &BattleRecordData::type);
    // Referees have no hero; the blue team counts as their own.
    const bool isReferee = SummonerMgr::Instance().IsReferee();
    if (ownRecord == all.end() && !isReferee)
        GameLogging::Error("The player isn't in the battle records; showing blue as their side");
    const int camp = ownRecord != all.end() ? (*ownRecord)->Camp : int(blueTeam);
    // The comparison is the index: true, or 1, is the player's side and false, or 0, the other.
    // OnShow and OnRefreshBuff depend on this.
    for (const Ref<BattleRecordData>& record : all) summoners_[record->Camp == camp].push_back(record);
    allyJyText->SetActive(false);   // until a row has a button to mute its player
    rivalJyText->SetActive(false);
}

void BattleRecordSummonerInfoPanel::OnShow() {
    allyList->Show(summoners_[1]);
    rivalList->Show(summoners_[0]);
}

void BattleRecordSummonerInfoPanel::OnHide() {
    allyList->SetCount(0);
    rivalList->SetCount(0);
}

void BattleRecordBattleInfoPanel::OnShow() {
    BattleRecordSummonerInfoPanel::OnShow();
    Listen<&BattleRecordBattleInfoPanel::OnRefreshBuff>(BattleEvent::Battle_RefreshBuff);
}

void BattleRecordBattleInfoPanel::OnRefreshBuff(const HeroBuffPack& buffs) {
    for (const bool ally : {true, false}) {
        const auto& side = summoners_[ally];
        const auto found =
            std::ranges::find(side, buffs.instanceID, &BattleRecordData::DynamicCharacter_InstanceID);
        if (found == side.end()) continue;
        // The lists were filled from these same vectors, so a position in side is also the row's
        // index. The row may still be missing, hence the check.
        if (auto* const row = (ally ? allyList : rivalList)->GetListItemAtIndex(int(found - side.begin())))
            row->Refresh(row->Index());
    }
}

// ---- Row

void BattleRecordBattleInfoItemBusiness::OnInit() { microphoneButton->SetActive(false); }

void BattleRecordBattleInfoItemBusiness::OnRefresh() {
    // Detaches first, so that a row without an entry or actor is left with no summoner to follow.
    SetSummoner(nullptr);
    const auto shown = Entry(page_.summoners_[isAlly]);
    if (!shown) return;
    const int id = shown->DynamicCharacter_InstanceID;
    const DynamicCharacter* const actor = DynamicCharacterDirector::Find(id);
    if (!actor) return GameLogging::Error("Actor {0} on the scoreboard not found", id);
    SetSummoner(actor->Owner);
}

void BattleRecordBattleInfoItemBusiness::OnUpdate(float) {
    // The flag is cleared before the rebuild, and several requests between two updates cost only
    // one rebuild.
    if (std::exchange(mustRefresh_, false)) OnRefresh();
}

void BattleRecordBattleInfoItemBusiness::SetSummoner(const Ref<Summoner>& summoner) {
    summonerListening_.Clear();
    // Has to run while summoner_ is still the old one, so that OnRemoveHero doesn't see the next
    // player.
    if (summoner_) OnHero(nullptr);
    summoner_ = summoner;
    if (!summoner_) return;
    playerImage->SetActive(summoner_->IsPlayer());
    ListenTo<&This::RefreshTalk>(summonerListening_, this, BattleEvent::BATTLETALK_LOGVIEW_REFRESH);
    RefreshTalk();
    OnSetSummoner();
    // Comes last, because OnSetHero builds on what OnSetSummoner has done, such as the name whose
    // colour it checks.
    summoner_->hero.AddListener(summonerListening_.bind<&This::OnHero>(this));
}

void BattleRecordBattleInfoItemBusiness::OnHero(const Ref<Object>& hero) {
    heroListening_.Clear();
    if (hero_) OnRemoveHero();
    // A hero object of another class counts as none, as a null one does.
    hero_ = dynamic_cast<DynamicCharacter*>(hero.get());
    if (!hero_) return;
    data_ = BattleRecordDataMgr::Instance().Get(hero_->InstanceID());
    // The limit comes before the countdown, because OnDataChange divides the countdown by the
    // limit it has stored.
    for (const int type : {HERO_CURR_LEVEL, HERO_ALIVE_CD_LIMIT, HERO_ALIVE_CD}) Follow(type);
    if (hero_->CurSkin) headImage->SetSprite(hero_->CurSkin->SquareIconPath());
    OnSetHero();
    hero_->Alive.AddListener(heroListening_.listener(this));
    hero_->Visiable.AddListener(heroListening_.listener(this));
    mustRefresh_ = false;   // AddListener above has requested it
    if (isAlly)
        ListenTo<&This::RefreshMicrophone>(heroListening_, this, Event::QJCHAT_UPDATE_VIEW,
                                           Event::QJCHAT_UPDATE_SPEAKER_VIEW);
    RefreshMicrophone();
}

void BattleRecordBattleInfoItemBusiness::OnDataChange(int type, int value, int) {
    if (type == HERO_CURR_LEVEL) levelText->SetText(std::to_string(value));
    if (type == HERO_ALIVE_CD_LIMIT) aliveCD_ = float(value);
    if (type != HERO_ALIVE_CD) return;
    // With a limit of 20000 and a value of 5400, the text shows 5 and the shade covers 0.27. Below
    // 1000 the text would read 0, so it is hidden while the shade runs out.
    deadTimeText->SetText(std::to_string(value / 1000));
    deadTimeText->SetActive(value >= 1000);
    darkImage->SetFillAmount(aliveCD_ > 0 ? float(value) / aliveCD_ : 0);
}

void BattleRecordBattleInfoItemBusiness::OnAliveChange(bool isAlive, bool) {
    darkImage->SetActive(!isAlive);
    UITools::SetGray(*headImage, !isAlive);
}

// ---- Muting a player, in the room's voice chat and in the battle's chat

void BattleRecordBattleInfoItemBusiness::RefreshMicrophone() {
    if (!isAlly || !summoner_) return microphoneButton->SetActive(false);
    const bool open = Voices().IsVoipOpened;
    if (summoner_->IsPlayer()) microphoneButton->SetActive(open);
    // In the player's own row the button stands for the microphone, in the others for whether that
    // player's voice is unmuted; it is gray when that is off.
    const bool isVoiceOn =
        summoner_->IsPlayer() ? Voices().IsMicrophoneOpened : !Voices().IsMuteUser(summoner_->InstanceID());
    UITools::SetRootGray(*microphoneButton, !isVoiceOn, true);
}

void BattleRecordBattleInfoItemBusiness::OnMicrophone() {
    if (!summoner_) return;
    if (summoner_->IsPlayer())
        return Raise(Voices().IsMicrophoneOpened ? Event::QJCHAT_CLOSE_MICROPHONE
                                                 : Event::QJCHAT_OPEN_MICROPHONE);
    OperateMuteArgs mute{summoner_->InstanceID(), !Voices().IsMuteUser(summoner_->InstanceID())};
    Raise(Event::QJCHAT_VOIP_MUTE_USER, mute);
}

// Needs a summoner and doesn't check for one: SetSummoner drops this subscription before it lets
// summoner_ become null.
void BattleRecordBattleInfoItemBusiness::RefreshTalk() {
    const bool canBeMuted = !summoner_->IsPlayer() && summoner_->SummonerType != SummonerType::AI &&
                            Core()->SceneType() != SceneType::BattleHeroPractice &&
                            !SummonerMgr::Instance().IsReferee();
    talkButton->SetActive(canBeMuted);
    // Only switched on here: one player who can be muted is enough for the text, and rows that
    // can't be muted must not hide it again.
    if (canBeMuted) (isAlly ? page_.allyJyText : page_.rivalJyText)->SetActive(true);
    mutedIcon->SetActive(BattleTalkLogDataMgr::Instance().IsDontChat(summoner_->UserInfo.Iduser));
}

void BattleRecordBattleInfoItemBusiness::OnTalk() {
    if (!summoner_) return GameLogging::Error("Can't mute: the row has no player");
    using GameMsg::MsgTalkAction;
    // Read once before the request, so that chat and voice are switched the same way. The chat
    // mask goes by the user's id, the voice by the instance id.
    const bool muted = BattleTalkLogDataMgr::Instance().IsDontChat(summoner_->UserInfo.Iduser);
    MsgTalkAction request;
    request.Maskuserid = summoner_->UserInfo.Iduser;
    request.Actiontype = muted ? MsgTalkAction::actionRemoveMask : MsgTalkAction::actionMask;
    TellBattle(request);
    if (!Voices().IsWorking()) return;
    OperateMuteArgs voice{summoner_->InstanceID(), !muted};
    Raise(Event::QJCHAT_VOIP_MUTE_USER, voice);
}

// ---- Attributes

void BattleRecordBattleAttributeInfoItemBusiness::OnSetHero() {
    if (!data_) return;
    Follow<&This::UpdateCurrentAtk>(data_->currentAtk);
    Follow<&This::UpdateCurrentLaw>(data_->currentMagicAtk);
    Follow<&This::UpdateCurrentArmor>(data_->currentArmor);
    Follow<&This::UpdateCurrentMagicArmor>(data_->currentMagicArmor);
    Follow<&This::UpdateCurrentAtkSpeed>(data_->currentAtkSpeedIbs);
}

void BattleRecordBattleAttributeInfoItemBusiness::UpdateCurrentAtkSpeed(int bonus) {
    // With a bonus of 20 and a base of 80 this gives 120 / 80 = 1.50. The max guards against a
    // base of 0.
    atkSpeedText->SetText(
        Format("{0:0.00}", float(bonus + 100) / float(std::max(1, data_->baseAtkSpeed.Value()))));
}

// ---- Results

void BattleRecordKillInfoItemBusiness::OnSetSummoner() {
    userNameText->SetPlayer(summoner_->SummonerInfo->Look());
}

void BattleRecordKillInfoItemBusiness::OnSetHero() {
    actorNameText->SetText(hero_->StaticData().Name());
    // A colour other than the default is kept. Otherwise the active player's hero gets a yellow
    // name and the rest of the side light blue.
    if (isAlly && userNameText->NameText().color() == Color())
        userNameText->NameText().SetColor(
            hero_->IsActivePlayerHero() ? Color{1, 1, 0, 1} : Color{0.09803922f, 0.8862745f, 0.95686275f, 1});
    if (const Ref<HeroSkillModel> talent =
            ActorSkillHelper::GetSkill(*hero_, summoner_->UserInfo.TalentSkill)) {
        summonerSkillImage->SetActive(true);
        summonerSkillImage->SetSpriteAsync(talent->Model().IconPath);
    }
    for (const int type : {HERO_STATICS_KILL_HERO_NUM, HERO_STATICS_DEAD_NUM, HERO_STATICS_ASSIST_NUM})
        Follow(type);
    if (!data_) return;
    Follow<&BattleRecordKillInfoItemBusiness::UpdateCurrentCreeps>(data_->currentCreeps);
    Follow<&BattleRecordKillInfoItemBusiness::UpdateCurrentGold>(data_->currentGold);
    playerBag->SetBattlePlayerBag(data_->bag);
}

void BattleRecordKillInfoItemBusiness::OnDataChange(int type, int value, int last) {
    // The base class handles level and respawn time; without this call, those would stop updating
    // in these rows.
    BattleRecordBattleInfoItemBusiness::OnDataChange(type, value, last);
    // Reads all three numbers anew whichever one changed, in the order kills, deaths, assists: 3,
    // 1 and 7 give 3/1/7.
    killText->SetText(Format("{0}/{1}/{2}", hero_->Value(HERO_STATICS_KILL_HERO_NUM),
                             hero_->Value(HERO_STATICS_DEAD_NUM), hero_->Value(HERO_STATICS_ASSIST_NUM)));
}
