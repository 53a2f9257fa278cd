/*
 * Turns what happens in a battle into messages for clients and passes them to send_. Event
 * handlers fill one message each and send it through Tell, while hits are gathered in
 * pendingDamage_ and changes of map objects in objects_ until something flushes them. TellStep
 * closes a frame: it sends the damage, then objects and movements, then changed attributes.
 * TellEverything replays the current situation to a client that joins, largely through the same
 * handlers, and TellResult sums up the battle when there is a winner.
 */
#include "battleserver/client_news.h"
#include "protocol/messages/battle_actors.h"
#include "protocol/messages/battle_items.h"
#include "protocol/messages/battle_map.h"
#include "protocol/messages/battle_skills.h"
#include "protocol/server_style.h"
#include <algorithm>

using namespace GameMsg;

namespace Combat {
namespace {
// The height is looked up on the map, as a unit's place has just x and y.
void Locate(const WalkMap& map, Point at, float& x, float& y, float& height) {
    x = Metres(at.x);
    y = Metres(at.y);
    height = Metres(map.Height(at));
}

// Serves both MsgHero and MsgPlayer, which share these field names. The unit must be a hero,
// because its name is looked up in players by the index derived from its id.
template <class M>
void Describe(const std::vector<Player>& players, const WalkMap& map, const Unit& unit, M& hero) {
    const Attributes& now = unit.now;
    hero.Iduser = unit.id;
    hero.LookFace = unit.skin;
    hero.MaxAttack = hero.MinAttack = std::uint32_t(now.attack);
    hero.Armor = std::uint32_t(now.armour);
    hero.Speed = std::uint32_t(now.speed * second / 10);
    hero.Bat = AttackSpeedBonus(now, now.attackSpeed);
    hero.Life = std::uint32_t(unit.life);
    hero.MaxLife = std::uint32_t(now.maxLife);
    hero.Mana = std::uint32_t(unit.mana);
    hero.MaxMana = std::uint32_t(now.maxMana);
    hero.Level = std::uint32_t(unit.level);
    hero.Dir = Radians(unit.mover.face);
    Locate(map, unit.mover.at, hero.PosX, hero.PosY, hero.PosZ);
    hero.UsCamp = std::uint32_t(unit.camp);
    hero.Name = players[Battle::PlayerOf(unit.id)].name;
    hero.Heroid = std::uint32_t(unit.role);
    hero.MagicArmor = now.magicResistance;
    hero.RestoreLife = PerSecond(now.lifePerFiveSeconds);
    hero.RestoreMana = PerSecond(now.manaPerFiveSeconds);
    hero.Magicattack = now.magic;
    hero.ArmorThrough = std::uint32_t(now.armourPenetration);
    hero.MagicArmorThrough = std::uint32_t(now.magicPenetration);
    hero.Vampire = std::uint32_t(Share(now.lifeSteal));
    hero.CritRate = std::uint32_t(Share(now.criticalHits));
    hero.DecCdModulus = std::uint32_t(Share(now.cooldownReduction));
    hero.Isdead = !unit.IsAlive();
}

// Describes a unit that isn't a hero. The frame is the current one; TellEverything replaces it
// with 0 afterwards.
void Describe(const Battle& battle, const Unit& unit, MsgMonster& monster) {
    monster.FramNum = std::uint32_t(battle.Frame());
    monster.Idmonster = unit.id;
    monster.Name = "";
    Locate(battle.Map(), unit.mover.at, monster.X, monster.Y, monster.Z);
    monster.Orientation = Radians(unit.mover.face);
    monster.Health = std::uint32_t(unit.life);
    monster.Maxhealth = std::uint32_t(unit.now.maxLife);
    monster.Minattack = monster.Maxattack = std::uint32_t(unit.now.attack);
    monster.Armor = std::uint32_t(unit.now.armour);
    monster.Magicarmor = std::uint32_t(unit.now.magicResistance);
    monster.Idparent = unit.owner;
    monster.Monstertype = std::uint32_t(unit.role);
    monster.Camp = std::uint32_t(unit.camp);
    monster.Speed = std::uint32_t(unit.now.speed * second / 10);
    monster.Level = std::uint32_t(unit.level);
    // Bat keeps its default for units whose blowFrames is 0.
    if (unit.now.blowFrames)
        monster.Bat = AttackSpeedBonus(unit.now, unit.now.attackSpeed, BlowTime::ofOthers);
    // An expireFrame of 0 means that the unit has no limited lifetime. One that expires at frame
    // 900 has 300 frames left at frame 600, sent in milliseconds.
    if (unit.expireFrame) {
        monster.Lefttime = MsOf(unit.expireFrame - battle.Frame());
        monster.Maxlifetime = MsOf(unit.lifetimeFrames);
    }
}

Frames::MapObject MapObjectOf(const Unit& unit) {
    using Frames::MapObject;
    // A dead unit stays an object but sees nothing, so its sight is 0.
    MapObject object{.id = unit.id,
                     .camp = std::uint8_t(unit.camp),
                     .sight = std::uint16_t(unit.IsAlive() ? unit.now.sight : 0),
                     .radius = std::uint16_t(unit.now.radius)};
    // The flags are independent of each other, and one unit can have several.
    if (unit.Is(Kinds::buildings | EROLE_FXWALL | EROLE_SHOP)) object.flags |= MapObject::Obstructs;
    if (unit.Is(Kinds::buildings | Kinds::untouchable) || unit.Has(EffectKind::reveal))
        object.flags |= MapObject::AlwaysSeen;
    if (unit.Has(EffectKind::hide)) object.flags |= MapObject::Hidden;
    // A unit counts as led while it is dead, taunted or its steering is suspended.
    if (!unit.IsAlive() || unit.Has(EffectKind::taunt) || Battle::IsSteeringSuspended(unit))
        object.flags |= MapObject::Led;
    return object;
}
}   // namespace

// ---- Sending

void ClientNews::Tell(const BattlePush& push, Id hero) {
    // TellDamage calls Tell in turn, but it empties pendingDamage_ first, so the inner call finds
    // nothing and the recursion ends after one level.
    TellDamage();   // to keep the order
    send_(push.id, SerializeAsServer(push.message), hero);
}

void ClientNews::TellStep() {
    // TellFrame goes to send_ directly and wouldn't flush the damage, so this must come first. It
    // also keeps hits of different frames out of one message.
    TellDamage();
    TellFrame(battle_.Frame(), battle_.MovedUnits());
    // Heroes, buildings and bases are checked in each frame, the others once in every second
    // frames. Adding the id spreads these over the frames: units with ids 7 and 8 get their turn
    // in neighbouring frames instead of all at once.
    for (const auto& [id, unit] : battle_.Units()) {
        if (unit.IsHero() || unit.Is(Kinds::buildings | EROLE_BASE) ||   // they have targets
            (battle_.Frame() + int(id)) % second == 0)
            if (const auto message = attributes_.Take(unit, battle_, false)) Tell(*message);
        if (unit.IsHero()) TellLastHits(unit);
    }
}

void ClientNews::TellLastHits(const Unit& hero) {
    const int count = hero.own->statistics.soldiers + hero.own->statistics.wild;
    // The exchange stores the new count and yields the old one, so a message goes out just when
    // the count has changed: after 7, another 7 is silent and 8 is sent.
    if (std::exchange(lastHits_[hero.id], count) == count) return;
    MsgPvpBattleData message;
    auto& row = message.UserData.emplace_back();
    row.UserId = hero.id;
    row.DataType = MsgPvpBattleData::PvpUserBattleData::PVP_DATA_TYPE_KILL_MONSTER_NUM;
    row.Data = std::uint32_t(count);
    Tell(message);
}

void ClientNews::TellFrame(int frame, std::span<const MoverPlace> moved) {
    // Objects go before movers, so that a unit which has just appeared is known before its
    // movement arrives. The exchange leaves objects_ empty for the next frame. Packing may give
    // several bodies, each sent by itself.
    if (!objects_.empty())
        for (const std::string& body : Frames::PackObjects(Frame(), std::exchange(objects_, {})))
            send_(Frames::Objects, body, 0);
    for (const std::string& body : Frames::PackMovers(std::uint32_t(frame), moved))
        send_(Frames::Movers, body, 0);
}

// ---- Units

void ClientNews::OnAppear(const Unit& unit) {
    // The object waits for the next TellFrame, while the message below goes out at once.
    objects_.push_back(MapObjectOf(unit));
    MsgMonster message;
    Describe(battle_, unit, message);
    Tell(message);
}

void ClientNews::OnDisappear(const Unit& unit) {
    // The object is sent one last time with the flag Gone. It has to be built now, since TellFrame
    // runs later and doesn't look at the unit.
    Frames::MapObject object = MapObjectOf(unit);
    object.flags |= Frames::MapObject::Gone;
    objects_.push_back(object);
    attributes_.Forget(unit.id);
    // A unit that leaves with life left still needs a death for the clients, here one that lasts 0
    // frames.
    if (unit.IsAlive() || unit.life > 0) OnDeath(unit, 0);   // its lifetime has ended
}

// The whole object is queued again, not just the change. If it changes twice in a frame, both
// entries are sent in order, the latest last.
void ClientNews::OnLooksChange(const Unit& unit) { objects_.push_back(MapObjectOf(unit)); }

// ---- Events of the battle

void ClientNews::OnActionStage(const Unit& unit, const Action& action, SkillStage stage) {
    MsgMasterAction message;
    message.FrameNum = Frame();
    message.PlayerID = unit.id;
    message.Skill = std::uint32_t(action.skillId);
    Locate(battle_.Map(), action.place, message.Mousrx, message.Mousry, message.Mousrz);
    message.Action = std::uint32_t(stage);
    // Without a target the list stays empty, and only the place tells where the action goes.
    if (action.target) message.TargetInfo.emplace_back().Idtarget = action.target;
    message.UParam = action.random;
    Tell(message);
}

void ClientNews::OnDamage(const Unit& target, const Damage& damage) {
    // Hits in a row by the same attacker with the same skill share one message. A blow that
    // strikes three units gives three rows; a hit by somebody else then sends these and starts a
    // new message.
    if (pendingDamage_ &&
        (pendingDamage_->PlayerID != damage.by || pendingDamage_->Skill != std::uint32_t(damage.skill)))
        TellDamage();
    if (!pendingDamage_) {
        pendingDamage_ = make<MsgDamage>();
        pendingDamage_->FrameNum = Frame();
        pendingDamage_->PlayerID = damage.by;
        pendingDamage_->Skill = std::uint32_t(damage.skill);
    }
    auto& row = pendingDamage_->TargetInfo.emplace_back();
    row.Idtarget = target.id;
    row.Power = damage.amount;
    // Life can drop below zero, and as an unsigned number -30 would look like more than four
    // billion.
    row.Curlife = std::uint32_t(std::max(target.life, 0));
    row.Type = std::uint32_t(damage.type);
    row.Effect = std::uint32_t(damage.effects);
    attributes_.ForgetLife(target.id);
}

void ClientNews::TellDamage() {
    if (!pendingDamage_) return;
    // The pointer must be cleared before Tell runs, because Tell calls this method again and would
    // otherwise never come to an end.
    Tell(*std::exchange(pendingDamage_, nullptr));
}

void ClientNews::OnState(const Unit& unit, const State& state, Change change) {
    // Indexed by change, so the order has to match the values of Change.
    static constexpr MsgState::Actiontype actions[] = {MsgState::acition_del, MsgState::acition_add,
                                                       MsgState::acition_reset};
    MsgState message;
    message.FrameNum = Frame();
    message.PlayerID = unit.id;
    auto& row = message.StateContent.emplace_back();
    row.Action = actions[change];
    row.Id = state.id;
    row.Idstate = std::uint32_t(state.kind);
    // Both times are durations, not frames of the battle. A state from frame 100 until 300 has 50
    // of its 200 frames left at frame 250.
    row.Timeleft = MsOf(state.until - battle_.Frame());
    row.Totaltime = MsOf(state.until - state.since);
    row.Power = row.NParam = std::uint32_t(state.value);
    row.Idcreator = state.from;
    row.X = Metres(unit.mover.at.x);
    row.Y = Metres(unit.mover.at.y);
    Tell(message);
}

// Clients see death as a state.
static State DeathStateOf(const Unit& unit, int now, int frames) {
    // The unit's own id serves as the id of the state. OnRevive can therefore remove the very
    // state that OnDeath added, without having stored anything.
    return {.kind = EffectKind(SkillActionDefine::ACTION_DEATH),
            .until = now + frames,
            .from = unit.id,
            .id = unit.id,
            .since = now};
}

// The number of frames is how long the death lasts from now on. For a dead hero TellEverything
// passes what is left until the revival.
void ClientNews::OnDeath(const Unit& unit, int frames) {
    deaths_.OnDeath(unit, battle_.Frame());
    OnState(unit, DeathStateOf(unit, battle_.Frame(), frames), Added);
}

void ClientNews::OnRevive(const Unit& unit) {
    // Only the ids and the kind matter for finding the state again, so the duration is 0.
    OnState(unit, DeathStateOf(unit, battle_.Frame(), 0), Removed);
    attributes_.Forget(unit.id);   // all of them are sent again
}

// The skill's id changes with its level, and before is the earlier id, or 0 for a new skill. Going
// from 501 to 502 sends IdSkill 501 with Data 502, while learning 501 sends IdSkill 501 with Data
// 0.
void ClientNews::OnSkillLearned(const Unit& unit, const SkillSlot& slot, int before) {
    MsgUserSkill message;
    message.Action = before ? MsgUserSkill::Upgrade_Skill : MsgUserSkill::Add_Skill;
    message.IdUser = unit.id;
    auto& skill = message.Skill.emplace_back();
    skill.IdSkill = std::uint32_t(before ? before : slot.CurrentId());
    skill.Skilllev = std::uint32_t(slot.level);
    skill.Data = before ? std::uint32_t(slot.CurrentId()) : 0;
    Tell(message);
}

void ClientNews::OnSkillRemoved(const Unit& unit, const SkillSlot& slot) {
    MsgUserSkill message;
    message.Action = MsgUserSkill::Delete_Skill;
    message.IdUser = unit.id;
    message.Skill.emplace_back().IdSkill = std::uint32_t(slot.CurrentId());
    Tell(message);
}

// Takes two messages: the enhanced skill is added first, and then the client is told to switch
// from the old id to the new one, which it must know by then.
void ClientNews::OnSkillEnhanced(const Unit& unit, const SkillSlot& slot, const SkillSlot& before) {
    OnSkillLearned(unit, slot, 0);
    MsgUserSkill message;
    message.Action = MsgUserSkill::Switch_Skill;
    message.IdUser = unit.id;
    auto& skill = message.Skill.emplace_back();
    skill.IdSkill = std::uint32_t(before.CurrentId());
    skill.Skilllev = std::uint32_t(slot.level);
    skill.Data = std::uint32_t(slot.CurrentId());
    Tell(message);
}

void ClientNews::OnCooldown(const Unit& unit, int skill, int frames) {
    MsgSkillCD message;
    message.PlayerID = unit.id;
    message.Framenum = Frame();
    auto& row = message.SkillInfo.emplace_back();
    row.SkillId = std::uint32_t(skill);
    row.SkillCd = MsOf(frames);
    Tell(message);
}

// Clients see charges as a state, which the skill's own tree displays.
void ClientNews::OnCharges(const Unit& unit, const SkillSlot& slot) {
    MsgState message;
    message.FrameNum = Frame();
    message.PlayerID = unit.id;
    auto& row = message.StateContent.emplace_back();
    row.Action = MsgState::acition_add;
    // The id of the state belongs to the slot, so each report refers to the same state. Unlike in
    // OnState, Idstate is the skill's id here and not an effect kind.
    row.Id = slot.chargesStateId;
    row.Idstate = std::uint32_t(slot.skill->id);
    // With all charges present no recharge is running, so no time is left. With 2 of 3 charges and
    // the next due at frame 500, frame 440 gives 60 frames.
    row.Timeleft = slot.charges == slot.skill->charges ? 0 : MsOf(slot.nextChargeFrame - battle_.Frame());
    row.Totaltime = MsOf(slot.chargeFrames);
    row.NParam = std::uint32_t(slot.charges);
    row.Idcreator = unit.id;
    Tell(message);
}

// The frame of the last report is kept for each unit. A second call in the same frame gets that
// frame back from the exchange and stops, so the message names the attacker of the first call.
void ClientNews::OnResisted(const Unit& unit, Id attacker) {
    // Each skill is reported once.
    if (std::exchange(resistedAt_[unit.id], battle_.Frame()) == battle_.Frame()) return;
    MsgSpecialEvent message;
    auto& row = message.EventInfo.emplace_back();
    row.IdUser = unit.id;
    row.EventType = MsgSpecialEvent::UserEventInfo::EVENT_TYPE_MAGIC_IMMUNE;
    row.AttackerId = attacker;
    Tell(message);
}

void ClientNews::OnGold(const Unit& unit, int amount, const Unit& from) {
    // Gold for a hero or a building is marked as AWARDMONEYTYPE_ALL, other gold as the owner's.
    // Either way the message is sent with the receiving unit's id as its hero.
    const bool shared = from.IsHero() || from.Is(Kinds::buildings);
    MsgMoneyEvent message;
    message.Action = MsgMoneyEvent::ACTION_AWARDMONEY;
    message.IdUser = unit.id;
    message.Money = std::uint32_t(amount);
    message.IdTarget = from.id;
    message.NType = shared ? MsgMoneyEvent::AWARDMONEYTYPE_ALL : MsgMoneyEvent::AWARDMONEYTYPE_OWNER;
    Tell(message, unit.id);
}

void ClientNews::OnKill(const Kill& kill) {
    struct Row {
        MsgKillEvent::KillEventType type;
        int subType;   // 0: the count is used
    };
    // Indexed by kind, so rows must stay in the order of that enum. A row with 0 passes on the
    // count: the fifth row with a count of 5 sends subtype 5, whereas the third sends 2 whatever
    // the count is.
    static constexpr Row rows[] = {
        {MsgKillEvent::eventBaseKillInfo, 0},     {MsgKillEvent::eventKillHeroSpecial, 1},
        {MsgKillEvent::eventKillHeroSpecial, 2},  {MsgKillEvent::eventKillHeroNotStatic, 1},
        {MsgKillEvent::eventSerialKill, 0},       {MsgKillEvent::eventOnceKill, 0},
        {MsgKillEvent::eventKillOtherSpecial, 1}, {MsgKillEvent::eventKillOtherSpecial, 2},
        {MsgKillEvent::eventKillOtherSpecial, 3}};
    const auto& [kind, count, killer, victim, helpers] = kill;
    // Credits the camp opposite to the victim's: a building of camp 0 counts for camp 1. The
    // victim must still be found in the battle at this moment.
    if (kind == Building) ++destroyedTowers_[1 - battle_.Find(victim)->camp];
    MsgKillEvent message;
    message.EventType = rows[kind].type;
    message.EventSubType = std::uint32_t(rows[kind].subType ? rows[kind].subType : count);
    message.IdKiller = killer;
    message.IdBeKill = victim;
    message.IdAssistUser.assign(helpers.begin(), helpers.end());
    Tell(message);
}

static void AddRow(MsgItem& message, const BagItem& item) {
    auto& row = message.IdItemTypeList.emplace_back();
    row.Id = item.id;
    row.IdItemType = std::uint32_t(item.item->id);
    row.Amount = std::uint32_t(item.amount);
}

void ClientNews::OnItemChange(const Unit& unit, const BagItem& item, int before) {
    MsgItem message;
    message.IdUser = unit.id;
    // Items carried by the pet have actions of their own and travel as a row with the pet's id,
    // not in the message's own fields.
    if (item.carriedByPet) {
        message.Action = !before        ? MsgItem::ITEMACT_PETASSIST_ADD
                         : !item.amount ? MsgItem::ITEMACT_PETASSIST_DEL
                                        : MsgItem::ITEMACT_PETASSIST_UPDATE;
        message.IdNpc = unit.own->courier.pet;
        AddRow(message, item);
        return Tell(message);
    }
    // Going from 0 to 3 adds the item, from 3 to 2 updates it and from 3 to 0 deletes it. The test
    // of before comes first, so a new item is an addition in any case.
    message.Action = !before        ? MsgItem::ITEMACT_ADD
                     : !item.amount ? MsgItem::ITEMACT_DEL
                                    : MsgItem::ITEMACT_UPDATE;
    message.IdItem = item.id;
    message.IdItemType = std::uint32_t(item.item->id);
    message.Amount = std::uint32_t(item.amount);
    Tell(message);
    // An item can come back while its skill is still cooling down. The cooldown has to follow the
    // message that adds the item.
    if (!before) TellItemCooldown(unit, item.item->skill.id);
}

void ClientNews::OnItemUsed(const Unit& unit, const BagItem& item) {
    MsgItem message;
    message.Action = MsgItem::ITEMACT_USE;
    message.IdUser = unit.id;
    message.IdItem = item.id;
    message.IdItemType = std::uint32_t(item.item->id);
    Tell(message);
}

void ClientNews::OnPath(const Unit& unit) {
    // The body is packed already, so it bypasses Tell, and pending damage stays pending.
    send_(Frames::Path, Frames::PackPath(unit.id, unit.way), unit.id);
}

// Bosses have marks on the minimap, with a countdown until they appear.
void ClientNews::OnDenChange(const Den& den) {
    const bool isBigBoss = den.row->type == EROLE_BOSS;
    // Dens of other creatures have no mark.
    if (!isBigBoss && den.row->type != EROLE_SMALL_BOSS) return;
    MsgMapMark marks;
    auto& mark = marks.MarkInfoList.emplace_back();
    mark.IdGroup = isBigBoss ? MsgMapMark::BigBoss : MsgMapMark::SmallBoss;
    // The mark is set while no next appearance is scheduled, that is while den.next is 0.
    mark.BMark = !den.next;
    Locate(battle_.Map(), den.place, mark.FPosX, mark.FPosY, mark.FPosZ);
    Tell(marks);
    if (!den.next) return;
    MsgCreatureBornTime time;
    time.IdGroup = mark.IdGroup;
    // Converted as it is, without subtracting the current frame as the other times here do.
    time.BornTime = MsOf(den.next);
    Tell(time);
}

// ---- For clients that join

void ClientNews::TellEverything(Id ownHero, bool withBags) {
    // With ownHero 0 there is no hero of one's own: all heroes are sent as MsgPlayer, and the
    // skills of both camps are told. Otherwise the id must belong to a unit in the battle, as the
    // result of Find is used unchecked.
    if (ownHero) {
        MsgHero hero;
        Describe(players_, battle_.Map(), *battle_.Find(ownHero), hero);
        Tell(hero);   // the client waits for the hero
    }
    std::vector<MoverPlace> places;
    for (const auto& [id, unit] : battle_.Units()) {
        if (unit.IsHero() && id != ownHero) {
            MsgPlayer player;
            Describe(players_, battle_.Map(), unit, player);
            Tell(player);
        }
        // Dead units other than heroes get no MsgMonster, yet they are still listed among the
        // objects and places below.
        if (!unit.IsHero() && unit.IsAlive()) {
            MsgMonster monster;
            Describe(battle_, unit, monster);
            monster.FramNum = 0;   // at once, as it already exists
            Tell(monster);
        }
        objects_.push_back(MapObjectOf(unit));
        places.push_back(unit.mover);
    }
    // All units go out as if they had moved in this frame, since a new client has no earlier
    // places to build on.
    TellFrame(battle_.Frame(), places);
    send_(Frames::Done, Frames::PackDone(Frame()), 0);
    // Attributes, deaths and states refer to units by id, so they wait until the first loop has
    // introduced all of them.
    for (const auto& [id, unit] : battle_.Units()) {
        // With true as the last argument Take has to return a message, as the result is used
        // without a check, unlike in TellStep.
        if (unit.IsHero() || unit.target)   // includes towers, for their target
            Tell(*attributes_.Take(unit, battle_, true));
        // Death isn't among unit.states and has to be made up again. A hero who revives at frame
        // 1300 is dead for another 300 frames at frame 1000.
        if (unit.IsHero() && !unit.IsAlive()) OnDeath(unit, unit.reviveFrame - battle_.Frame());
        for (const State& state : unit.states) OnState(unit, state, Added);
    }
    for (const auto& [id, unit] : battle_.Units()) {
        if (!unit.IsHero()) continue;
        if (withBags) TellBag(unit);
        // A player's client learns the skills of its own camp only, so that it doesn't get to know
        // those of the opponents.
        if (!ownHero || unit.camp == battle_.Find(ownHero)->camp) TellSkills(unit);
    }
    for (const Den& den : battle_.Dens()) OnDenChange(den);
}

// For clients that may not know of the cooldown. They take the first time for the whole one, and the second
// for what is left of it.
void ClientNews::TellCooldown(const Unit& hero, int skill, int frames, int readyFrame) {
    // For a cooldown of 200 frames that ends at frame 1050, frame 1000 sends 200 and then 50. Once
    // it is over nothing is sent.
    if (readyFrame <= battle_.Frame()) return;
    OnCooldown(hero, skill, frames);
    OnCooldown(hero, skill, readyFrame - battle_.Frame());
}

// Clients take new items for ready.
void ClientNews::TellItemCooldown(const Unit& hero, int skill) {
    // The ready frames are stored by skill, not by item, so the whole cooldown has to be looked up
    // through the item to which the skill belongs. Nothing is sent if there is no such item or the
    // skill has no entry.
    const auto ready = hero.own->itemReadyFrames.find(skill);
    const Item* const item = battle_.GetContent().FindItem(ItemOfSkill(skill));
    if (item && ready != hero.own->itemReadyFrames.end())
        TellCooldown(hero, skill, FramesOf(item->cooldownMs), ready->second);
}

void ClientNews::TellSkills(const Unit& hero) {
    const auto& skills = hero.own->skills;
    for (const SkillSlot& slot : skills) {
        // Skills that aren't learned yet are left out, and so are those which another one replaces
        // at the moment.
        if (!slot.level || Battle::IsReplaced(hero, slot)) continue;
        if (slot.skill->form == SkillForm::enhanced) {
            // An enhanced skill takes the place of the plain one in the same slot. The client has
            // to know the plain one before it can switch, so the order is add plain, add enhanced,
            // switch. Every enhanced skill needs a plain partner in the list, as the result of the
            // search is used unchecked.
            const SkillSlot& plain = *std::ranges::find_if(skills, [&](const SkillSlot& other) {
                return other.skill->slot == slot.skill->slot && other.skill->form == SkillForm::plain;
            });
            OnSkillLearned(hero, plain, 0);
            OnSkillEnhanced(hero, slot, plain);
        } else if (slot.skill->slot)   // the client adds talents by itself
            OnSkillLearned(hero, slot, 0);
        // The cooldown and the charges refer to the skill by id, so they come after the messages
        // that add it.
        TellCooldown(hero, slot.CurrentId(), slot.cooldownFrames, slot.readyFrame);
        if (slot.skill->charges) OnCharges(hero, slot);
    }
}

void ClientNews::TellBag(const Unit& unit) {
    const HeroPart& hero = *unit.own;
    // The bag is split in two, since the pet's items need another action and the pet's id. The
    // third message has no rows and just clears what the client believed the pet to carry.
    MsgItem all, pets, nothing;
    all.Action = MsgItem::ITEMACT_SYNC;
    pets.Action = MsgItem::ITEMACT_PETASSIST_ADD;
    nothing.Action = MsgItem::ITEMACT_PETASSIST_CLEAR;
    all.IdUser = pets.IdUser = nothing.IdUser = unit.id;
    pets.IdNpc = nothing.IdNpc = hero.courier.pet;
    for (const BagItem& place : hero.bag)
        if (place.item) AddRow(place.carriedByPet ? pets : all, place);
    Tell(all);
    // Goes through the cooldowns and not through the bag, so an item that is no longer carried is
    // covered as well.
    for (const auto& [skill, readyFrame] : hero.itemReadyFrames) TellItemCooldown(unit, skill);
    if (!hero.courier.pet) return;
    // Clearing must come before adding, or the client would lose the items it has just received.
    Tell(nothing);
    Tell(pets);
}

// ---- How the players do

Ref<MsgUserReconnectBaseInfo> ClientNews::Standings() const {
    const auto info = make<MsgUserReconnectBaseInfo>();
    // Both rows are made before the heroes are counted, because these add to CampInfo by using
    // their camp as the index. Camps are therefore 0 and 1.
    for (std::uint32_t camp = 0; camp < 2; ++camp) {
        auto& row = info->CampInfo.emplace_back();
        row.Camp = camp;
        row.TeamDestroyTower = destroyedTowers_[camp];
    }
    for (const auto& [id, unit] : battle_.Units()) {
        if (!unit.IsHero()) continue;
        const HeroStatistics& statistics = unit.own->statistics;
        auto& row = info->UserData.emplace_back();
        row.UserId = id;
        row.HeroLevel = std::uint32_t(unit.level);
        row.KillNum = std::uint32_t(statistics.kills);
        row.DieNum = std::uint32_t(statistics.deaths);
        row.AssistNum = std::uint32_t(statistics.assists);
        row.KillMonsterNum = std::uint32_t(statistics.soldiers + statistics.wild);
        row.KillSerialNum = std::uint32_t(statistics.streak);
        row.DestroyTower = std::uint32_t(statistics.towers);
        row.DestroyBuild = std::uint32_t(statistics.buildings);
        // The bosses of a camp are the sum over its heroes, while the towers above come from the
        // counter that OnKill keeps.
        auto& camp = info->CampInfo[unit.camp];
        camp.LittleDragon += std::uint32_t(statistics.smallBosses);
        camp.BigDragon += std::uint32_t(statistics.bosses);
        std::uint32_t& kills = unit.camp == 0 ? info->KillTotalNumCampa : info->KillTotalNumCampb;
        kills += std::uint32_t(statistics.kills);
    }
    return info;
}

// With 5 kills, 4 assists, 3 deaths, 2 buildings and 30000 damage to heroes, this is 50 + 40 + 20
// - 18 + 12 + 20 = 124, or 12.4 points. It can be negative; DescribeResult limits what is
// displayed to between 1 and 16 points.
static int ScoreOf(const Unit& unit) {   // tenths of a point
    const HeroStatistics& statistics = unit.own->statistics;
    const int start =
        statistics.damage ? 50 : 0;   // else players who did nothing would beat those who fought
    return start + statistics.kills * 8 + statistics.assists * 5 - statistics.deaths * 6 +
           statistics.buildings * 6 + statistics.damageToHeroes / 1500;
}

static void DescribeResult(const Unit& unit, MsgPvpBattleResult::PvpUserBattleResult& row) {
    const HeroStatistics& statistics = unit.own->statistics;
    // Negative values become 0, as -1 would turn into the largest unsigned number.
    const auto set = [](std::uint32_t& field, int value) { field = std::uint32_t(std::max(value, 0)); };
    set(row.BattleLevel, unit.level);
    set(row.MaxOnceKill, statistics.largestMultiKill);
    set(row.DestroyBuild, statistics.buildings);
    set(row.DestroyTower, statistics.towers);
    set(row.BattleScore, std::clamp(ScoreOf(unit), 10, 160));
    set(row.MaxSerialKill, statistics.longestStreak);
    set(row.KillNum, statistics.kills);
    set(row.DieNum, statistics.deaths);
    set(row.AssistNum, statistics.assists);
    set(row.LittleDragon, statistics.smallBosses);
    set(row.BigDragon, statistics.bosses);
    set(row.DamageAmount, statistics.damage);
    set(row.DamageHeroAmount, statistics.damageToHeroes);
    set(row.CureHeroAmount, statistics.healed);
    set(row.BeHurtAmount, statistics.damageTaken);
    set(row.KillSoldiers, statistics.soldiers);
    set(row.KillWildmonster, statistics.wild);
    set(row.KillMonsterNum, statistics.soldiers + statistics.wild);
    set(row.MoneyAmount, unit.own->goldEarned);
    set(row.HeroId, unit.role);
    set(row.Camp, unit.camp);
    // Empty places in the bag are skipped, so a position in the list says nothing about the place.
    for (const BagItem& place : unit.own->bag)
        if (place.item) row.Itemtype.push_back(std::uint32_t(place.item->id));
}

Ref<MsgPvpBattleResult> ClientNews::TellResult(std::uint64_t battle) {
    const auto result = make<MsgPvpBattleResult>();
    result->IdPSBattle = battle;
    // Whole seconds, rounded down.
    result->BattleTime = Frame() / second;
    result->WinCamp = std::uint32_t(battle_.Winner());
    // The hero with the highest value; none if nobody has any.
    const auto best = [&](auto value, int camp = -1, int most = 0) {
        // Values have to exceed most, so the first of several equal heroes wins: of 3, 5 and 5 it
        // is the second. With the default of 0 a hero without kills can't be the one with the
        // most. A camp of -1 admits both camps.
        std::uint32_t id = 0;
        for (const auto& [each, unit] : battle_.Units()) {
            if (!unit.IsHero() || (camp >= 0 && unit.camp != camp)) continue;
            if (const int unitValue = value(unit); unitValue > most) {
                id = each;
                most = unitValue;
            }
        }
        return id;
    };
    // Scores can be 0 or less, and each camp shall have its best hero even then, so the search
    // starts from the lowest number.
    constexpr int lowest = std::numeric_limits<int>::min();
    result->MvpUser = best(ScoreOf, battle_.Winner(), lowest);
    // The other camp is 1 minus the winner's, which requires a winner of 0 or 1.
    result->LoseMvpUser = best(ScoreOf, 1 - battle_.Winner(), lowest);
    result->KillMaxUser = best([](const Unit& unit) { return unit.own->statistics.kills; });
    result->AssistMaxUser = best([](const Unit& unit) { return unit.own->statistics.assists; });
    result->DetroyBuildMaxUser = best([](const Unit& unit) { return unit.own->statistics.buildings; });
    result->MoneyMaxUser = best([](const Unit& unit) { return unit.own->goldEarned; });
    result->BeHurtMaxUser = best([](const Unit& unit) { return unit.own->statistics.damageTaken; });
    result->KillMonsterMaxUser =
        best([](const Unit& unit) { return unit.own->statistics.soldiers + unit.own->statistics.wild; });
    result->DpsMaxUser = best([](const Unit& unit) { return unit.own->statistics.damage; });
    for (const auto& [id, unit] : battle_.Units()) {
        if (!unit.IsHero()) continue;
        const Player& player = players_[Battle::PlayerOf(id)];
        const HeroStatistics& statistics = unit.own->statistics;
        // A reference, so that the sums below go straight into the total of the hero's side.
        auto& total =
            unit.camp == battle_.Winner() ? result->WinTotalBattleInfo : result->LoseTotalBattleInfo;
        total.TotalKill += std::uint32_t(statistics.kills);
        total.TotalBekill += std::uint32_t(statistics.deaths);
        total.TotalAssist += std::uint32_t(statistics.assists);
        auto& row = result->UserData.emplace_back();
        row.Psid = player.uid;
        row.UserName = player.name;
        row.UserId = id;
        DescribeResult(unit, row);
    }
    // Sent through Tell, so damage still pending reaches the clients before the result. The caller
    // gets the same object.
    Tell(*result);
    return result;
}
}   // namespace Combat
