/*
 * Turns the battle server's messages about actors into game events. Handlers copy a message's
 * numbers into an argument struct, converting ids to int and places to world coordinates, and then
 * raise it for the whole battle through RaiseBattleEvent or on one actor's channel through
 * RaiseChannelEvent. They keep no state between messages; what they need besides the message comes
 * from the battle clock and the terrain. The table at the end ties each message type to its
 * handler, and BattleActorReceivers hands that table out.
 */
#include "base/game_time.h"
#include "battle/actors/events.h"
#include "battle/buttons/events.h"
#include "battle/control/events.h"
#include "battle/effects/events.h"
#include "battle/events/actor_args.h"
#include "battle/events/battle_args.h"
#include "battle/events/skill_args.h"
#include "battle/items/events.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/panels/events.h"
#include "battle/scene/events.h"
#include "battle/scene/receivers.h"
#include "battle/world/terrain.h"
#include "battle/world/world_place.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "native/battle/skin_ids.h"
#include "net/battle/events.h"
#include "net/message_args.h"
#include "protocol/messages/battle_actions.h"
#include "protocol/messages/battle_actors.h"
#include "protocol/messages/battle_attributes.h"
#include "protocol/messages/battle_damage.h"
#include "protocol/messages/battle_items.h"
#include "protocol/messages/battle_skills.h"

// Handlers for the server's messages about actors.
using namespace GameMsg;

namespace {
namespace Event = LevelEventDefine;

// Raises an event on the channel of a single actor, so the choice of `actor` decides who hears it:
// the caster for a skill, but the defender for an immunity.
template <class Args>
void RaiseChannelEvent(std::uint32_t actor, EventWith<Args, DynamicCharacter> event, Args& args) {
    ActorMsgChannelEventManager::Instance().RaiseEvent(event, int(actor), args);
}

// Raises an event for the whole battle. Handlers for states, kills and items also name an actor as
// the raiser; creation and death details leave it empty.
template <class Args>
void RaiseBattleEvent(EventWith<Args, GameEventManager> event, Args& args, const EventArg& raiser = {}) {
    GameEventManager::Instance().RaiseEvent(event, raiser, args);
}

// The braces select the vector's range constructor, because iterators don't convert to int. An
// empty list gives an empty vector.
template <class List> std::vector<int> Ids(const List& list) { return {list.begin(), list.end()}; }

// ---- Creation

template <class Message> CharacterCreateInfo HeroInfo(const Message& hero) {
    // Serves both MsgHero and MsgPlayer, whose fields have the same names. The parent and the name
    // aren't set here and keep the defaults of CharacterCreateInfo; only OnMonster fills them in.
    CharacterCreateInfo info;
    info.mActorId = int(hero.Iduser);
    info.mRoleId = int(hero.Heroid);
    info.mSkinId = SkinNumber(hero.LookFace);
    info.mTeamId = TeamType(hero.UsCamp);
    info.position = WorldPlace(hero.PosX, hero.PosY, hero.PosZ);
    info.fRotate = WorldYaw(hero.Dir);
    info.isDead = hero.Isdead;
    return info;
}

// The attributes differ only slightly; those of heroes and players have the same names.
template <class Message> std::map<int, int> HeroAttributes(const Message& hero) {
    // The base attack speed is the one value that doesn't come from the message: it is a constant
    // for heroes, and OnMonster uses another one. If a key were listed twice, the map would keep
    // the first value.
    return {{HERO_CURR_MOVE_SPEED, int(hero.Speed)},
            {HERO_BASE_ATK_SPEED, BlowTime::ofHeroes},
            {HERO_CURR_ATK_SPEED_IBS, hero.Bat},
            {HERO_CURR_HP_LIMIT, int(hero.MaxLife)},
            {HERO_CURR_HP, int(hero.Life)},
            {HERO_CURR_MP_LIMIT, int(hero.MaxMana)},
            {HERO_CURR_MP, int(hero.Mana)},
            {HERO_CURR_LEVEL, int(hero.Level)},
            {HERO_CURR_ARMOR_PENETRATION, int(hero.ArmorThrough)},
            {HERO_CURR_MAGIC_PENETRATION, int(hero.MagicArmorThrough)},
            {HERO_CURR_PHYSICAL_VAMPIRE, int(hero.Vampire)},
            {HERO_CURR_MAGIC_VAMPIRE, int(hero.MagicVampire)},
            {HERO_CURR_CRITICAL_STRIKE, int(hero.CritRate)},
            {HERO_CURR_COOLING_DOWN, int(hero.DecCdModulus)},
            {HERO_CURR_HP_RAT, hero.RestoreLife},
            {HERO_CURR_MP_RAT, hero.RestoreMana},
            {HERO_CURR_MAGIC_ATTACK, hero.Magicattack},
            {HERO_CURR_MIN_ATTACK, int(hero.MinAttack)},
            {HERO_CURR_MAX_ATTACK, int(hero.MaxAttack)},
            {HERO_CURR_ARMOR, int(hero.Armor)},
            {HERO_CURR_MAGIC_ARMOR, hero.MagicArmor},
            {HERO_CURR_STR, int(hero.Power)},
            {HERO_CURR_DEXTERITY, int(hero.Agility)},
            {HERO_CURR_INTELLIGENCE, int(hero.Brains)},
            {HERO_CURR_CRITICAL, int(hero.CritModulus)}};
}

void OnHero(const MsgHero& hero) {
    ActorCreateArgs args{HeroInfo(hero), ActorCreateArgs::Hero, HeroAttributes(hero)};
    // Added afterwards because HeroAttributes is shared with players, whose map doesn't get this
    // key.
    args.attribs[HERO_CURR_TALENT_COOLING_DOWN] = int(hero.TalentDecCdModulus);
    RaiseBattleEvent(Event::ELE_ACTOR_CREATE, args);
}

void OnPlayer(const MsgPlayer& player) {
    // The type is what tells this actor from a hero, as both arrive with the same event.
    ActorCreateArgs args{HeroInfo(player), ActorCreateArgs::Player, HeroAttributes(player)};
    RaiseBattleEvent(Event::ELE_ACTOR_CREATE, args);
}

void OnMonster(const MsgMonster& monster) {
    // Monsters have other field names than heroes, so the two templates above can't be used and
    // the arguments are filled in by hand.
    ActorCreateArgs args;
    CharacterCreateInfo& info = args.info;
    info.mActorId = int(monster.Idmonster);
    info.mRoleId = int(monster.Monstertype);
    info.mSkinId = SkinNumber(monster.Look);
    info.mTeamId = TeamType(monster.Camp);
    info.position = WorldPlace(monster.X, monster.Y, monster.Z);
    info.fRotate = WorldYaw(monster.Orientation);
    info.mParentActorID = int(monster.Idparent);
    // The name is looked up by role, not by actor: role 301 uses the text "ActorName.301", so all
    // monsters of a role share a name.
    info.mName = LocalText(Format("ActorName.{0}", info.mRoleId));
    info.isDead = monster.Isdead;
    args.type = ActorCreateArgs::Monster;
    // Shorter than the map for heroes: penetration, vampirism, critical hits and regeneration are
    // absent, so listeners can't count on those keys. In return it has the remaining and the
    // longest lifetime.
    args.attribs = {{HERO_CURR_MOVE_SPEED, int(monster.Speed)},
                    {HERO_BASE_ATK_SPEED, BlowTime::ofOthers},
                    {HERO_CURR_ATK_SPEED_IBS, monster.Bat},
                    {HERO_CURR_HP_LIMIT, int(monster.Maxhealth)},
                    {HERO_CURR_HP, int(monster.Health)},
                    {HERO_CURR_MP_LIMIT, int(monster.Maxmana)},
                    {HERO_CURR_MP, int(monster.Mana)},
                    {HERO_CURR_ARMOR, int(monster.Armor)},
                    {HERO_CURR_MIN_ATTACK, int(monster.Minattack)},
                    {HERO_CURR_MAX_ATTACK, int(monster.Maxattack)},
                    {HERO_CURR_MAGIC_ATTACK, int(monster.Magicattack)},
                    {HERO_CURR_LEVEL, int(monster.Level)},
                    {HERO_ALIVE_TIME, int(monster.Lefttime)},
                    {HERO_MAX_ALIVE_TIME, int(monster.Maxlifetime)},
                    {HERO_CURR_MAGIC_ARMOR, int(monster.Magicarmor)}};
    RaiseBattleEvent(Event::ELE_ACTOR_CREATE, args);
}

// ---- Actions

void OnState(const MsgState& message) {
    // One message can hold several states of the same actor. Each becomes an event of its own, in
    // the order of the list, and an empty list raises nothing.
    for (const MsgState::State& state : message.StateContent) {
        ActorStateArgs args;
        args.InstanceID = int(state.Id);
        args.action = state.Action;
        args.actorID = int(state.Idcreator);
        // The bearer of the state is the target and comes from the message; the actor is whoever
        // created the state and can differ from one entry to the next.
        args.targetID = int(message.PlayerID);
        args.stateID = int(state.Idstate);
        args.interval = int(state.Interval);
        args.timeleft = int(state.Timeleft);
        args.duration = int(state.Totaltime);
        // A removal passes 0 whatever the message contains, so listeners can't use the parameter
        // to learn what was removed.
        args.nParam = state.Action == MsgState::acition_del ? 0 : int(state.NParam);
        // A state has only X and Y, so the height is looked up in the terrain at that point.
        args.position = WorldPlace(state.X, state.Y, TerrainDataMgr::Instance().GetHeight(state.X, state.Y));
        args.rotation = state.Ori;
        args.power = int(state.Power);
        args.simulate = state.Simulate;
        RaiseBattleEvent(Event::ELE_ACTOR_STATE, args, message.PlayerID);
    }
}

void OnMasterAction(const MsgMasterAction& cast) {
    SkillMasterArgs args;
    args.actor = int(cast.PlayerID);
    args.id = int(cast.Skill);
    args.pos = WorldPlace(cast.Mousrx, cast.Mousry, cast.Mousrz);
    args.stage = SkillStage(cast.Action);
    // A FromID of 0 means that the skill starts at the caster: PlayerID 12 with FromID 0 gives 12,
    // and with FromID 40 gives 40.
    args.fromActor = int(cast.FromID ? cast.FromID : cast.PlayerID);
    args.skill_0_random = int(cast.UParam);
    // Only the ids of the targets are known at this stage; their damage comes later through
    // RaiseDamage. A cast without targets is still raised.
    for (const auto& target : cast.TargetInfo) args.targetList.push_back({.id = int(target.Idtarget)});
    RaiseChannelEvent(cast.PlayerID, Event::ELE_SKILL_MASTER, args);
}

void OnForcedTarget(const MsgForceUnitTargetEvent& forced) {
    MoveTargetChangeArgs args{int(forced.Idunit), int(forced.Idtarget)};
    // Goes to the unit that has to change its target, not to the new target.
    RaiseChannelEvent(forced.Idunit, Event::ELE_ACTOR_MOVE_TARGET, args);
}

// A player signals a place on the map. Only in this message, the height is in the middle, as in the world.
void OnMapWarning(const MsgAction& action) {
    constexpr float seconds = 3;
    const auto type = MinimapMessageType(action.DwData);
    const int sender = int(action.IdUser);
    // The place goes in as it is, without WorldPlace, which would take the height as its last
    // number.
    MinimapHelper::AddSignal(sender, type, {action.PosX, action.PosY, action.PosZ}, seconds);
    MinimapHelper::AddBattleNotice(sender, int(action.DwData2), type);
}

// The meaning of DwData and DwData2 depends on the action: a guide step, a frame number, a key or
// a type of signal. Each case therefore does its own conversion, and actions without a case are
// ignored.
void OnAction(const MsgAction& action) {
    switch (action.Action) {
    case MsgAction::actionOffline: return Raise(UILogicEventDefine::UILogicEvent_OffLine, int(action.IdUser));
    case MsgAction::actionOnline: return Raise(UILogicEventDefine::UILogicEvent_OnLine, int(action.IdUser));
    case MsgAction::actionHangTip:
        return GameUI::Window::Alert(
            "action.HangTip", {.title = "action.HangTitle", .priority = UIEnum::WindowsPriority::Error});
    case MsgAction::actionSmallMapWarning: return OnMapWarning(action);
    // The answer to BattleGuideBusiness::RequestGuideStep, which sends the same action as a
    // question.
    case MsgAction::actionGetNewbieInsStep: {
        GuideCursorArgs args{int(action.DwData)};
        return Raise(NormalEvent::GuideCursor_Event, args);
    }
    case MsgAction::actionReconnectNotifyFrameNum:
        // Sets the battle clock from the server's frame number after a reconnect. The number is
        // widened to 64 bits before the multiplication, since the product could overflow 32 bits
        // in a long battle.
        return Clocks::Battle().Calibration(std::int64_t(action.DwData) * VirtualTime::ONE_FRAME_TIME);
    case MsgAction::actionStartNetworkCollect: return Raise(Event::Remote_ActionStartNetworkCollect);
    case MsgAction::actionGetRecordData: {
        // The second number is passed on reduced by one: 3 becomes 2, and 0 becomes -1.
        MsgActionRecordDataArgs args{int(action.DwData), int(action.DwData2) - 1};
        return Raise(BattleEvent::Battle_RecordData, args);
    }
    default: return;
    }
}

// ---- Damage and kills

// `life` returns the target's remaining life, or a special value of SkillDamageArgs.
template <class Message, class Life> void RaiseDamage(const Message& damage, Life life) {
    // A default message without targets has nothing to tell and is dropped. With any other action
    // the event is raised even though its target list is empty.
    if (damage.TargetInfo.empty() && damage.Action == Message::Action_Default) return;
    SkillDamageArgs args{.actor = int(damage.PlayerID), .id = int(damage.Skill)};
    for (const auto& target : damage.TargetInfo)
        args.targetList.push_back({.id = int(target.Idtarget),
                                   .power = target.Power,
                                   .life = life(target),
                                   .type = DamageType(target.Type),
                                   .effect = int(target.Effect)});
    // One event holds all targets and goes to the channel of the attacker; listeners find the
    // victims in targetList.
    RaiseChannelEvent(damage.PlayerID, Event::ELE_SKILL_DAMAGE, args);
}

void OnDamage(const MsgDamage& damage) {
    // For an effect, the special value replaces the life in the message, so listeners must compare
    // `life` with the constants of SkillDamageArgs before they use it as a number.
    RaiseDamage(damage, [&](const MsgDamage::Target& target) {
        return damage.Action == MsgDamage::Action_Effect ? SkillDamageArgs::onlyShown : int(target.Curlife);
    });
}

void OnDamageUnorder(const MsgDamageUnorder& damage) {
    // No target gets a life from this message; all of them get the special value instead.
    RaiseDamage(damage, [](const MsgDamageUnorder::Target&) { return SkillDamageArgs::unordered; });
}

void OnSpecialEvent(const MsgSpecialEvent& message) {
    // Each entry is reported as complete immunity, with no amount of damage. Unlike in
    // RaiseDamage, the event goes to the defender.
    for (const auto& event : message.EventInfo) {
        ActorDamageArgs args;
        args.attacker = int(event.AttackerId);
        args.defender = int(event.IdUser);
        args.effect = DamageEffect_AllImmune;
        RaiseChannelEvent(event.IdUser, Event::ELE_ACTOR_DAMAGE, args);
    }
}

// Finds the kind of kill from the event type and a subtype, which is a position or a count
// depending on that type. Pairs that match nothing give KT_Unknown.
KillType KindOfKill(const MsgKillEvent& kill) {
    const int subType = int(kill.EventSubType);
    // Picks from a list whose first entry belongs to the subtype `first`. With first = 3, subtype
    // 4 has index 1 and gives the second kind; subtype 2 has index -1 and gives KT_Unknown. The
    // subtype is converted to int above so that this index can be negative.
    const auto among = [&](std::initializer_list<KillType> kinds, int first) {
        const int index = subType - first;
        return index >= 0 && index < int(kinds.size()) ? kinds.begin()[index] : KT_Unknown;
    };
    switch (kill.EventType) {
    case MsgKillEvent::eventBaseKillInfo: return KT_Normal_Kill;
    case MsgKillEvent::eventKillHeroSpecial: return among({KT_First_Blood, KT_ShutDown}, 1);
    case MsgKillEvent::eventKillHeroNotStatic: return among({KT_ACE}, 1);
    // The subtype is the length of the streak. 3 to 6 choose from the list, 7 and more all give
    // KT_Holy_Shit, and less than 3 is unknown.
    case MsgKillEvent::eventSerialKill:
        return subType >= 7 ? KT_Holy_Shit
                            : among({KT_Killing_Spree, KT_Dominating, KT_Unstoppable, KT_God_Like}, 3);
    // Here 2, 3 and 4 are the double, triple and ultra kill. Every other number gives KT_Rampage,
    // so this case never returns KT_Unknown.
    case MsgKillEvent::eventOnceKill:
        return subType >= 2 && subType <= 4 ? among({KT_Double_Kill, KT_Triple_Kill, KT_Ultra_Kill}, 2)
                                            : KT_Rampage;
    case MsgKillEvent::eventKillOtherSpecial:
        return among({KT_Killing_SmallBoss, KT_Killing_BigBoss, KT_Killing_Building}, 1);
    }
    return KT_Unknown;
}

void OnKillEvent(const MsgKillEvent& kill) {
    const int killer = int(kill.IdKiller), victim = int(kill.IdBeKill);
    ActorKillInfoArgs args{KindOfKill(kill), killer, victim, Ids(kill.IdAssistUser)};
    // The first of two events: this one, with the kind of kill, is for the whole battle. The
    // second goes to the killer's channel alone and has no kind.
    RaiseBattleEvent(Event::ELE_ACTOR_KILLEVENT, args, killer);
    if (kill.EventType == MsgKillEvent::eventKillHeroNotStatic) return;   // for the announcement only
    KillInfoArgs info{killer, victim, Ids(kill.IdAssistUser)};
    RaiseChannelEvent(kill.IdKiller, Event::ELE_ACTOR_KILL_INFO, info);
}

void OnKillPlayBack(const MsgKillPlayBack& death) {
    // The shares below are parts of the damage of the whole death, not of one attacker's damage.
    const float total = float(int(death.PhyDamage + death.MagicDamage + death.RealDamage));
    const auto percent = [&](std::uint32_t damage) {
        // Gives whole percents from 1 to 100, rounded down: 250 of 1000 is 25, while 1 of 1000
        // would be 0.1 and is raised to 1. A total of 0 would divide by zero, so any damage then
        // counts as 100 and none as 1. Because of the minimum, the shares can add up to more than
        // 100.
        const float part = total != 0 ? float(damage) / total * 100 : damage != 0 ? 100 : 1;
        return int(std::clamp(part, 1.f, 100.f));
    };
    DeathDetailArgs args{
        {int(death.PhyDamage), int(death.MagicDamage), int(death.RealDamage), {}, int(death.DeathTime)}};
    for (const auto& attacker : death.AttackerList) {
        // The reference points into the list and holds only until the next emplace_back, so this
        // attacker has to be completed within the loop's current step.
        AttackerInfo& info = args.data.attackerList.emplace_back();
        info.AttackerId = int(attacker.AttackerId);
        info.bagsId = Ids(attacker.ItemIds);
        for (const auto& damage : attacker.DamageList)
            info.damageInfo.push_back(
                {int(damage.DamageSourceId), DamageInfo::DamageSourceType(damage.DamageSource),
                 int(damage.DamageValue), percent(damage.DamageValue), int(damage.DamageType)});
    }
    RaiseBattleEvent(Event::RESPONSE_HERO_DEATH_DATA, args);
}

void OnMoney(const MsgMoneyEvent& money) {
    MoneyEventArgs args{money.Action, int(money.IdUser), int(money.Money), int(money.IdTarget),
                        MsgMoneyEvent::AWARDMONEYTYPE(money.NType)};
    RaiseChannelEvent(money.IdUser, Event::ELE_ACTOR_MONEY, args);
}

// ---- Skills, attributes and items

void OnUserSkill(const MsgUserSkill& skill) {
    UserSkillArgs args{int(skill.IdUser), skill.Action, {skill.Skill.begin(), skill.Skill.end()}};
    RaiseChannelEvent(skill.IdUser, Event::ELE_USER_SKILL, args);
}

void OnSkillCD(const MsgSkillCD& message) {
    // The cooldowns were right at the message's frame, so the time since then is subtracted. A
    // clock at frame 0 gives no usable difference, and a message from the current or a later frame
    // would make the unsigned subtraction wrap round to a huge number; both count as no time
    // passed.
    const auto now = std::uint32_t(Clocks::Battle().Frame());
    const std::uint32_t passed =
        now != 0 && message.Framenum < now ? (now - message.Framenum) * VirtualTime::ONE_FRAME_TIME : 0;
    ActorSkillCDArgs args{int(message.PlayerID), int(message.Framenum), {}};
    // Converts milliseconds to seconds: a cooldown of 5000 with 1000 passed leaves 4.0. One that
    // has run out in the meantime becomes 0, never negative.
    for (const auto& skill : message.SkillInfo)
        args.SkillInfo.push_back(
            {int(skill.SkillId), passed < skill.SkillCd ? float(skill.SkillCd - passed) / 1000 : 0});
    RaiseChannelEvent(message.PlayerID, Event::ELE_ACTOR_SKILL_CD, args);
}

template <class Message> void RaiseAttributes(const Message& message, int order) {
    // Shared by both attribute messages, which differ only in the order. It is copied to each
    // attribute, because listeners get them as separate entries. An attribute has an integer and a
    // float value, and both are passed on.
    UserAttribArgs args{.ActorID = int(message.IdUser), .AttribInfos = {}};
    for (const auto& attribute : message.AttribInfo)
        args.AttribInfos.push_back({UserAttribArgs::USERATTR(attribute.AttributeType),
                                    std::int64_t(attribute.AttributeData), attribute.FAttributeData, order});
    RaiseChannelEvent(message.IdUser, Event::ELE_ACTOR_ATTRIB, args);
}

void OnUserAttrib(const MsgUserAttrib& message) { RaiseAttributes(message, int(message.IdOrder)); }
// This message has no order number; -1 marks that.
void OnUserAttribUnre(const MsgUserAttribUnre& message) { RaiseAttributes(message, -1); }

void OnItem(const MsgItem& item) {
    ActorItemArgs args;
    // Right for a player's own bag only; the loop below replaces the action for pets.
    args.Action = ItemAction(item.Action);
    args.ActorItemTypeInfo.Id = int(item.IdItem);
    args.ActorItemTypeInfo.IdItemType = int(item.IdItemType);
    args.Amount = int(item.Amount);
    args.IdUser = int(item.IdUser);
    args.Position = int(item.Position);
    for (const auto& type : item.IdItemTypeList)
        args.IdItemTypeList.push_back(
            {int(type.Id), int(type.IdItemType), int(type.Amount), int(type.BuyCD)});
    // Actions for a pet's bag.
    constexpr std::pair<MsgItem::Actiontype, ItemAction> ofPets[] = {
        {MsgItem::ITEMACT_PETASSIST_ADD, ITEMACT_ADD},
        {MsgItem::ITEMACT_PETASSIST_DEL, ITEMACT_DEL},
        {MsgItem::ITEMACT_PETASSIST_UPDATE, ITEMACT_UPDATE},
        {MsgItem::ITEMACT_PETASSIST_CLEAR, ITEMACT_CLEAR}};
    auto event = item.Action == MsgItem::ITEMACT_SYNC ? Event::ELE_ACTOR_ITEM_SYNC : Event::ELE_ACTOR_ITEM;
    // For a pet, the action becomes the ordinary one and the owner becomes the NPC, so listeners
    // to ELE_PET_ITEM need no actions of their own. The pairs have different first values, so at
    // most one of them applies.
    for (const auto& [pets, own] : ofPets)
        if (item.Action == pets) {
            args.Action = own;
            args.IdUser = int(item.IdNpc);
            event = Event::ELE_PET_ITEM;
        }
    // Must come after the loop, so that for a pet the raiser is the pet and not the player.
    RaiseBattleEvent(event, args, args.IdUser);
}

// Stands below the handlers because Call takes them as template arguments. AtFrame names the field
// with the message's frame number, which is spelled differently from message to message. A new
// message needs an entry here to reach its handler.
constexpr Receiver receivers[] = {
    Receive<MsgHero>().Call<OnHero>(),
    Receive<MsgPlayer>().Call<OnPlayer>(),
    Receive<MsgMonster>().AtFrame<&MsgMonster::FramNum>().Call<OnMonster>(),

    Receive<MsgState>().AtFrame<&MsgState::FrameNum>().Call<OnState>(),
    Receive<MsgMasterAction>().AtFrame<&MsgMasterAction::FrameNum>().Call<OnMasterAction>(),
    Receive<MsgForceUnitTargetEvent>().AtFrame<&MsgForceUnitTargetEvent::FrameNum>().Call<OnForcedTarget>(),
    Receive<MsgAction>().Call<OnAction>(),

    Receive<MsgDamage>().AtFrame<&MsgDamage::FrameNum>().Call<OnDamage>(),
    Receive<MsgDamageUnorder>().AtFrame<&MsgDamageUnorder::FrameNum>().Call<OnDamageUnorder>(),
    Receive<MsgSpecialEvent>().Call<OnSpecialEvent>(),
    Receive<MsgKillEvent>().Call<OnKillEvent>(),
    Receive<MsgKillInfo>(),   // contains nothing that MsgKillEvent doesn't
    Receive<MsgKillPlayBack>().Call<OnKillPlayBack>(),
    Receive<MsgMoneyEvent>().Call<OnMoney>(),

    Receive<MsgUserSkill>().Call<OnUserSkill>(),
    Receive<MsgSkillCD>().AtFrame<&MsgSkillCD::Framenum>().Call<OnSkillCD>(),
    Receive<MsgUserAttrib>().Call<OnUserAttrib>(),
    Receive<MsgUserAttribUnre>().Call<OnUserAttribUnre>(),
    Receive<MsgItem>().Call<OnItem>(),
};
}   // namespace

// The span points to the static table, so callers can keep it without a copy.
std::span<const Receiver> BattleActorReceivers() { return receivers; }
