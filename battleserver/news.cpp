/*
 * Turns what happens in a battle into network messages and appends them, encoded, to the output
 * buffers of the clients. Event handlers fill a message and pass it to Tell, which broadcasts it
 * to clients whose knows flag is set. Hits are gathered in harm_ first, and Tell sends them before
 * a broadcast of another kind. A client that joins or returns gets a snapshot from TellEverything
 * instead: while only_ points to it, the same handlers write to that client alone. Recording uses
 * the same two paths, with a temporary client for snapshots and watcher_ for the running frames.
 */
#include "battleserver/session.h"
#include "native/battle/skin_ids.h"
#include "net/manner.h"
#include "net/messages/battle_actions.h"
#include "net/messages/battle_actors.h"
#include "net/messages/battle_instance.h"
#include "net/messages/battle_items.h"
#include "net/messages/battle_login.h"
#include "net/messages/battle_map.h"
#include "net/messages/battle_msg_proto.h"
#include "net/messages/battle_results.h"
#include "net/messages/battle_skills.h"
#include "net/transport/package.h"
#include <algorithm>

using namespace GameMsg;

// Messages to the clients.
namespace Combat {
namespace {
using General = EPublicMsgProto;
using Fight = ECombatMsgProto;
using Game = EGameMsgProto;

// The limit leaves room for the header, so that header and body together come to at most 0xFFFF
// (65535) bytes.
std::string Packed(int id, std::string_view body) {
    constexpr std::size_t largest = 0xFFFF - CombatPackage::HeaderLength;
    return CombatPackage::encode(id, body, largest);
}

// Height goes into the third output, which the callers bind to the Z field; x and y are the
// position on the ground.
void Locate(const WalkMap& map, Point at, float& x, float& y, float& height) {
    x = Metres(at.x);
    y = Metres(at.y);
    height = Metres(map.Height(at));
}
// M may be MsgHero or MsgPlayer, as both use the same field names. The unit must be a hero,
// because its name is looked up among the players.
template <class M> void Describe(const Session::Setup& setup, const WalkMap& map, const Unit& unit, M& hero) {
    const Numbers& now = unit.now;
    hero.Iduser = unit.id;
    hero.LookFace = unit.skin;
    hero.MaxAttack = hero.MinAttack = std::uint32_t(now.attack);
    hero.Armor = std::uint32_t(now.armour);
    // second is the number of frames in a second. Multiplying before dividing keeps digits that
    // whole numbers would lose: 25 at 30 frames gives 25 * 30 / 10 = 75, whereas 25 / 10 * 30
    // would give 60.
    hero.Speed = std::uint32_t(now.speed * second / 10);
    hero.Bat = Haste(now, now.haste);
    hero.Life = std::uint32_t(unit.life);
    hero.MaxLife = std::uint32_t(now.life);
    hero.Mana = std::uint32_t(unit.mana);
    hero.MaxMana = std::uint32_t(now.mana);
    hero.Level = std::uint32_t(unit.level);
    hero.Dir = Radians(unit.mover.face);
    Locate(map, unit.mover.at, hero.PosX, hero.PosY, hero.PosZ);
    hero.UsCamp = std::uint32_t(unit.camp);
    // Hero ids start at 1 and follow the order of setup.players, so hero 1 is players[0].
    // TellResult relies on the same rule.
    hero.Name = setup.players[unit.id - 1].name;
    hero.Heroid = std::uint32_t(unit.role);
    hero.MagicArmor = now.resist;
    hero.RestoreLife = PerSecond(now.lifeRegen);
    hero.RestoreMana = PerSecond(now.manaRegen);
    hero.Magicattack = now.magic;
    hero.ArmorThrough = std::uint32_t(now.pierce);
    hero.MagicArmorThrough = std::uint32_t(now.magicPierce);
    hero.Vampire = std::uint32_t(Share(now.drain));
    hero.CritRate = std::uint32_t(Share(now.crit));
    hero.DecCdModulus = std::uint32_t(Share(now.cooldown));
    hero.Isdead = !unit.IsAlive();
}
// For units without a player. The frame is the current one, as for a unit that appears now;
// TellEverything overwrites it for units that are already there.
void Describe(const Battle& battle, const Unit& unit, MsgMonster& monster) {
    monster.FramNum = std::uint32_t(battle.Frame());
    monster.Idmonster = unit.id;
    monster.Name = "";
    Locate(battle.Map(), unit.mover.at, monster.X, monster.Y, monster.Z);
    monster.Orientation = Radians(unit.mover.face);
    monster.Health = std::uint32_t(unit.life);
    monster.Maxhealth = std::uint32_t(unit.now.life);
    monster.Minattack = monster.Maxattack = std::uint32_t(unit.now.attack);
    monster.Armor = std::uint32_t(unit.now.armour);
    monster.Magicarmor = std::uint32_t(unit.now.resist);
    monster.Idparent = unit.owner;
    monster.Monstertype = std::uint32_t(unit.role);
    monster.Camp = std::uint32_t(unit.camp);
    monster.Speed = std::uint32_t(unit.now.speed * second / 10);
    monster.Level = std::uint32_t(unit.level);
    // A unit without a blow period leaves Bat unset.
    if (unit.now.period) monster.Bat = Haste(unit.now, unit.now.haste, BlowTime::ofOthers);
    // An until of 0 means that the unit has no limited lifetime. Otherwise clients get the rest
    // and the whole span: with until 900 and lasts 600, at frame 500, that is 400 of 600 frames.
    if (unit.until) {
        monster.Lefttime = MsOf(unit.until - battle.Frame());
        monster.Maxlifetime = MsOf(unit.lasts);
    }
}
}   // namespace

// ---- Sending

void Session::TellOne(Client& client, int id, const WireMessage& message) {
    // Writes at once, without looking at knows and without sending pending hits. A caller that
    // needs the hits to arrive first has to call TellHarm itself, as OnGold does.
    client.out += Packed(id, Spoken(message));
}
// A camp below 0 addresses both sides. While only_ is set, the message goes to that client
// whatever the camp, and pending hits stay where they are.
void Session::Tell(int id, const WireMessage& message, int camp) {
    if (only_) return TellOne(*only_, id, message);
    // TellHarm comes back here with _MSG_DAMAGE, which this test lets pass, so the nesting ends
    // after one step.
    if (harm_ && id != Fight::_MSG_DAMAGE) TellHarm();   // to keep the order
    // Encoded once, then copied to each receiver. Clients without a player (below 0) get the
    // general broadcasts but not those for a single camp.
    const std::string package = Packed(id, Spoken(message));
    for (Client* const client : clients_)
        if (client->knows && (camp < 0 || (client->player >= 0 && HeroOf(*client).camp == camp)))
            client->out += package;
}
// The bodies are already packed by Frames and just need their header. Naming a client in only
// skips the knows test, which lets TellEverything send map data before that flag is set.
void Session::TellMap(int id, const std::vector<std::string>& bodies, Client* only) {
    for (const std::string& body : bodies)
        for (Client* const client : clients_)
            if (only ? client == only : client->knows) client->out += Packed(id, body);
}
// Null if no connected client plays this hero. The test of player comes first, as HeroOf needs a
// valid player index.
Session::Client* Session::ClientOf(Id hero) const {
    const auto client = std::ranges::find_if(clients_, [&](const Client* each) {
        return each->player >= 0 && battle_.HeroOf(each->player) == hero;
    });
    return client == clients_.end() ? nullptr : *client;
}

// ---- Units

Frames::MapObject Session::ObjectOf(const Unit& unit) const {
    using Frames::MapObject;
    // A dead unit is still described, but with sight 0.
    MapObject object{.id = unit.id,
                     .camp = std::uint8_t(unit.camp),
                     .sight = std::uint16_t(unit.IsAlive() ? unit.now.sight : 0),
                     .radius = std::uint16_t(unit.now.radius)};
    // The flags add up: a building both obstructs and is always seen, and a unit may be hidden and
    // led at once.
    if (unit.Is(Kinds::buildings | EROLE_FXWALL | EROLE_SHOP)) object.flags |= MapObject::Obstructs;
    if (unit.Is(Kinds::buildings | Kinds::untouchable) || unit.Has(EffectKind::reveal))
        object.flags |= MapObject::AlwaysSeen;
    if (unit.Has(EffectKind::hide)) object.flags |= MapObject::Hidden;
    if (unit.Has(EffectKind::taunt) || battle_.IsSent(unit)) object.flags |= MapObject::Led;
    return object;
}
void Session::OnAppear(const Unit& unit) {
    // The map object merely joins objects_ here, while the description of the monster goes out
    // through Tell right away.
    objects_.push_back(ObjectOf(unit));
    MsgMonster news;
    Describe(battle_, unit, news);
    Tell(Fight::_MSG_MONSTER, news);
}
void Session::OnDisappear(const Unit& unit) {
    // The last object for this unit carries Gone. Its remembered attributes are dropped too, so
    // nothing stale is compared if the id is told again.
    Frames::MapObject object = ObjectOf(unit);
    object.flags |= Frames::MapObject::Gone;
    objects_.push_back(object);
    attributes_.Forget(unit.id);
    // Clients learn of a death as a state, so a unit that leaves while it still has life gets one
    // here, with no time left on it. One that is dead and has no life left is skipped.
    if (unit.IsAlive() || unit.life > 0) OnDeath(unit, 0);   // its lifetime has ended
}
// Flags, sight and radius are worked out afresh from the unit as it is now, so the caller needn't
// say what has changed.
void Session::OnLooksChange(const Unit& unit) { objects_.push_back(ObjectOf(unit)); }

// attributes_ remembers what has been told and yields null if there is nothing to send. With only
// set, the result goes to that client alone.
void Session::TellNumbers(const Unit& unit, Client* only) {
    const auto news = attributes_.Take(unit, battle_, only);
    if (!news) return;
    only ? TellOne(*only, Game::_MSG_USERATTRIB, *news) : Tell(Game::_MSG_USERATTRIB, *news);
}

// ---- Events of the battle

void Session::OnStage(const Unit& unit, const Action& action, SkillStage stage) {
    MsgMasterAction news;
    news.FrameNum = Frame();
    news.PlayerID = unit.id;
    news.Skill = std::uint32_t(action.skillId);
    Locate(battle_.Map(), action.place, news.Mousrx, news.Mousry, news.Mousrz);
    news.Action = std::uint32_t(stage);
    // An action without a target (0) leaves TargetInfo empty instead of naming unit 0.
    if (action.target) news.TargetInfo.emplace_back().Idtarget = action.target;
    news.UParam = action.random;
    Tell(Fight::_MSG_MASTERACTION, news);
}

// Gathers consecutive hits of one attacker with one skill into a single message. If unit 3 hits
// three targets with skill 40, that makes one message with three rows; a hit with skill 41 sends
// it and starts another.
void Session::OnHarm(Id by, int skill, const Unit& target, int amount, DamageType type, int effect) {
    if (harm_ && (harm_->PlayerID != by || harm_->Skill != std::uint32_t(skill))) TellHarm();
    // The frame is that of the first hit and holds for the rows added later, until the message is
    // sent.
    if (!harm_) {
        harm_ = make<MsgDamage>();
        harm_->FrameNum = Frame();
        harm_->PlayerID = by;
        harm_->Skill = std::uint32_t(skill);
    }
    auto& one = harm_->TargetInfo.emplace_back();
    one.Idtarget = target.id;
    one.Power = amount;
    // Life may have dropped below 0, and as an unsigned number -5 would read as 4294967291.
    one.Curlife = std::uint32_t(std::max(target.life, 0));
    one.Type = std::uint32_t(type);
    one.Effect = std::uint32_t(effect);
    // The row above changes the life that clients know of, so the value remembered for TellNumbers
    // no longer holds.
    attributes_.ForgetLife(target.id);
}
void Session::TellHarm() {
    if (!harm_) return;
    // harm_ is already null when Tell runs, so the hits can't be sent twice and the next one
    // starts a new message.
    Tell(Fight::_MSG_DAMAGE, *std::exchange(harm_, nullptr));
}

void Session::TellState(const Unit& unit, const State& told, Change change, Client* only) {
    // Indexed by Change, so the order has to match the values of that type, and a new value needs
    // an entry here.
    static constexpr MsgState::Actiontype actions[] = {MsgState::acition_del, MsgState::acition_add,
                                                       MsgState::acition_reset};
    MsgState news;
    news.FrameNum = Frame();
    news.PlayerID = unit.id;
    auto& state = news.StateContent.emplace_back();
    state.Action = actions[change];
    state.Id = told.id;
    state.Idstate = std::uint32_t(told.kind);
    // Both times come from frame numbers. A state from frame 100 until 250 has, at frame 160, 90
    // of its 150 frames left.
    state.Timeleft = MsOf(told.until - battle_.Frame());
    state.Totaltime = MsOf(told.until - told.since);
    state.Power = state.NParam = std::uint32_t(told.value);
    state.Idcreator = told.from;
    // The place is that of the unit which bears the state, not of the one who caused it.
    state.X = Metres(unit.mover.at.x);
    state.Y = Metres(unit.mover.at.y);
    only ? TellOne(*only, Fight::_MSG_STATE, news) : Tell(Fight::_MSG_STATE, news);
}
void Session::OnState(const Unit& unit, const State& state, Change change) { TellState(unit, state, change); }
// Death is shown to clients as a state whose id and creator are the unit's own id. Because the id
// is the same in OnDeath and OnRevive, the removal there names the state that was added here.
State Session::DeathOf(const Unit& unit, int frames) const {
    const int now = battle_.Frame();
    return {.kind = EffectKind(SkillActionDefine::ACTION_DEATH),
            .until = now + frames,
            .from = unit.id,
            .id = unit.id,
            .since = now};
}
void Session::OnDeath(const Unit& unit, int frames) {
    // deaths_ takes note of the death, so that OnDeathDetails can answer from it later.
    deaths_.OnDeath(unit, battle_.Frame());
    TellState(unit, DeathOf(unit, frames), Added);
}
void Session::OnRevive(const Unit& unit) {
    // No frames are left to tell, since the state is being taken away.
    TellState(unit, DeathOf(unit, 0), Removed);
    attributes_.Forget(unit.id);   // all of them are sent again
}

void Session::OnSkill(const Unit& unit, const SkillSlot& slot, int before) {
    // before is the skill's id before an upgrade, or 0 for a new skill. An upgrade from 1101 to
    // 1102 sends 1101 as IdSkill and 1102 as Data; a new skill sends its current id and Data 0.
    MsgUserSkill news;
    news.Action = before ? MsgUserSkill::Upgrade_Skill : MsgUserSkill::Add_Skill;
    news.IdUser = unit.id;
    auto& skill = news.Skill.emplace_back();
    skill.IdSkill = std::uint32_t(before ? before : slot.CurrentId());
    skill.Skilllev = std::uint32_t(slot.level);
    skill.Data = before ? std::uint32_t(slot.CurrentId()) : 0;
    Tell(Game::_MSG_USER_SKILL, news);
}
// Has to be called while the slot still has its old level, because the id is taken from the slot
// as it stands.
void Session::OnSkillRemoved(const Unit& unit, const SkillSlot& slot) {
    MsgUserSkill news;
    news.Action = MsgUserSkill::Delete_Skill;
    news.IdUser = unit.id;
    news.Skill.emplace_back().IdSkill = std::uint32_t(slot.CurrentId());
    Tell(Game::_MSG_USER_SKILL, news);
}
// First adds the enhanced skill and then switches from the plain one to it, so the switch names
// two skills that the client has been told of. The id in IdSkill is the one replaced, Data the one
// that takes its place.
void Session::OnEnhanced(const Unit& unit, const SkillSlot& slot, const SkillSlot& before) {
    OnSkill(unit, slot, 0);
    MsgUserSkill news;
    news.Action = MsgUserSkill::Switch_Skill;
    news.IdUser = unit.id;
    auto& skill = news.Skill.emplace_back();
    skill.IdSkill = std::uint32_t(before.CurrentId());
    skill.Skilllev = std::uint32_t(slot.level);
    skill.Data = std::uint32_t(slot.CurrentId());
    Tell(Game::_MSG_USER_SKILL, news);
}
// frames is the rest still to go, counted from now; 0 tells clients that the skill is ready.
void Session::OnCooldown(const Unit& unit, int skill, int frames) {
    MsgSkillCD news;
    news.PlayerID = unit.id;
    news.Framenum = Frame();
    auto& one = news.SkillInfo.emplace_back();
    one.SkillId = std::uint32_t(skill);
    one.SkillCd = MsOf(frames);
    Tell(Fight::_MSG_SKILLCD, news);
}
// Clients see charges as a state, which the skill's own tree displays.
void Session::OnCharges(const Unit& unit, const SkillSlot& slot) {
    MsgState news;
    news.FrameNum = Frame();
    news.PlayerID = unit.id;
    auto& state = news.StateContent.emplace_back();
    // Each change of the charges is sent as an added state with the same chargesId, and NParam
    // holds the number now available.
    state.Action = MsgState::acition_add;
    state.Id = slot.chargesId;
    // Here the kind of state is the skill's own id, unlike in TellState, where it is an effect
    // kind.
    state.Idstate = std::uint32_t(slot.skill->id);
    // With full charges nothing is being restored, so nextCharge has no meaning and 0 is sent.
    // With 1 of 3 charges and the next one 40 frames away, the client gets the time of 40 frames.
    state.Timeleft = slot.charges == slot.skill->charges ? 0 : MsOf(slot.nextCharge - battle_.Frame());
    state.Totaltime = MsOf(slot.chargeTakes);
    state.NParam = std::uint32_t(slot.charges);
    state.Idcreator = unit.id;
    Tell(Fight::_MSG_STATE, news);
}

// The exchange notes the current frame for this unit and yields the former one. Further calls in
// the same frame therefore send nothing, and the event names the attacker of the first.
void Session::OnResisted(const Unit& unit, Id by) {
    // Each skill is reported once.
    if (std::exchange(withstoodAt_[unit.id], battle_.Frame()) == battle_.Frame()) return;
    MsgSpecialEvent news;
    auto& one = news.EventInfo.emplace_back();
    one.IdUser = unit.id;
    one.EventType = MsgSpecialEvent::UserEventInfo::EVENT_TYPE_MAGIC_IMMUNE;
    one.AttackerId = by;
    Tell(Fight::_MSG_SPECIAL_EVENT, news);
}
void Session::OnGold(const Unit& unit, int amount, const Unit& from) {
    // Gold from a hero or a building is marked as shared; gold from other units belongs to the one
    // who earned it.
    const bool shared = from.own || from.Is(Kinds::buildings);
    // Nobody but the hero's own player hears of the amount. A client that isn't up to date yet is
    // skipped.
    if (Client* const client = ClientOf(unit.id); client && client->knows) {
        MsgMoneyEvent news;
        news.Action = MsgMoneyEvent::ACTION_AWARDMONEY;
        news.IdUser = unit.id;
        news.Money = std::uint32_t(amount);
        news.IdTarget = from.id;
        news.NType = shared ? MsgMoneyEvent::AWARDMONEYTYPE_ALL : MsgMoneyEvent::AWARDMONEYTYPE_OWNER;
        // TellOne doesn't send pending hits, so without this the reward could arrive before the
        // blow that earned it.
        TellHarm();
        TellOne(*client, Game::_MSG_MONEYEVENT, news);
    }
    if (shared) return;
    // Gold that isn't shared comes from a soldier or another creature, so the hero's count of
    // these is sent, to both camps.
    MsgPvpBattleData count;
    auto& row = count.UserData.emplace_back();
    row.UserId = unit.id;
    row.DataType = MsgPvpBattleData::PvpUserBattleData::PVP_DATA_TYPE_KILL_MONSTER_NUM;
    row.Data = std::uint32_t(unit.own->record.soldiers + unit.own->record.wild);
    Tell(Game::_MSG_PVP_BATTLE_DATA, count);
}

// how selects the kind of event, and count is its subtype where the table has none of its own.
void Session::OnKill(Killed how, int count, Id killer, Id victim, const std::vector<Id>& helpers) {
    struct Row {
        MsgKillEvent::KillEventType type;
        int sub;   // 0: the count is used
    };
    // Indexed by Killed, so the order of rows has to match that type. The serial kill row has sub
    // 0, so a count of 5 is sent as subtype 5; the row after the first sends 1 whatever the count.
    static constexpr Row rows[] = {
        {MsgKillEvent::eventBaseKillInfo, 0},     {MsgKillEvent::eventKillHeroSpecial, 1},
        {MsgKillEvent::eventKillHeroSpecial, 2},  {MsgKillEvent::eventKillHeroNotStatic, 1},
        {MsgKillEvent::eventSerialKill, 0},       {MsgKillEvent::eventOnceKill, 0},
        {MsgKillEvent::eventKillOtherSpecial, 1}, {MsgKillEvent::eventKillOtherSpecial, 2},
        {MsgKillEvent::eventKillOtherSpecial, 3}};
    // A lost building counts for the other side: a victim of camp 0 raises towers_[1]. The victim
    // is looked up here, so it must still be among the units. TellStandings passes these totals
    // on.
    if (how == Building) ++towers_[std::size_t(1 - battle_.Find(victim)->camp)];
    MsgKillEvent news;
    news.EventType = rows[how].type;
    news.EventSubType = std::uint32_t(rows[how].sub ? rows[how].sub : count);
    news.IdKiller = killer;
    news.IdBeKill = victim;
    news.IdAssistUser.assign(helpers.begin(), helpers.end());
    Tell(Game::_MSG_KILL_EVENT, news);
}

// The item must have a type, which is why TellBag leaves out empty places before it calls this.
static void AddRow(MsgItem& news, const BagItem& item) {
    auto& row = news.IdItemTypeList.emplace_back();
    row.Id = item.id;
    row.IdItemType = std::uint32_t(item.item->id);
    row.Amount = std::uint32_t(item.amount);
}
// before is the former amount, and comparing it with the present one gives the action: 0 to 1
// adds, 2 to 0 deletes, 2 to 1 updates.
void Session::OnItem(const Unit& unit, const BagItem& item, int before) {
    MsgItem news;
    news.IdUser = unit.id;
    // Items that are with the courier are sent as a row together with its pet's id, while items in
    // the bag use the plain fields of the message.
    if (item.away) {
        news.Action = !before        ? MsgItem::ITEMACT_PETASSIST_ADD
                      : !item.amount ? MsgItem::ITEMACT_PETASSIST_DEL
                                     : MsgItem::ITEMACT_PETASSIST_UPDATE;
        news.IdNpc = unit.own->courier.pet;
        AddRow(news, item);
        return Tell(Game::_MSG_ITEM, news);
    }
    news.Action = !before        ? MsgItem::ITEMACT_ADD
                  : !item.amount ? MsgItem::ITEMACT_DEL
                                 : MsgItem::ITEMACT_UPDATE;
    news.IdItem = item.id;
    news.IdItemType = std::uint32_t(item.item->id);
    news.Amount = std::uint32_t(item.amount);
    Tell(Game::_MSG_ITEM, news);
}
void Session::OnUsed(const Unit& unit, const BagItem& item) {
    MsgItem news;
    news.Action = MsgItem::ITEMACT_USE;
    news.IdUser = unit.id;
    news.IdItem = item.id;
    news.IdItemType = std::uint32_t(item.item->id);
    Tell(Game::_MSG_ITEM, news);
}
void Session::OnPath(const Unit& unit) {
    // The path goes to the hero's own player and nobody else. knows is tested here because TellMap
    // doesn't look at it for a named client.
    if (Client* const client = ClientOf(unit.id); client && client->knows)
        TellMap(Frames::Path, {Frames::PackPath(unit.id, unit.way)}, client);
}

// ---- For players who join or return

void Session::TellPlayers(Client& client) {
    MsgLoginBSRate all;
    all.Action = MsgLoginBSRate::ACTION_ALL_USER;
    // The client finds itself in the list by this id.
    all.Iduser = HeroIdOf(client);
    // i is the index in both setup_.players and rates_, so the two must have the same order and
    // length.
    for (int i = 0; i < int(setup_.players.size()); ++i) {
        const Player& player = setup_.players[std::size_t(i)];
        auto& user = (player.camp == 0 ? all.CampA : all.CampB).emplace_back();
        user.Iduser = battle_.HeroOf(i);
        user.Rate = std::uint32_t(rates_[std::size_t(i)]);
        user.PsId = player.uid;
        user.Hero = std::uint32_t(player.hero);
        // The chosen skin is an offset from the hero's default one, and 0 keeps the default.
        user.Skin = std::uint32_t(DefaultSkin(player.hero) + player.skin);
        user.TalentSkill = std::uint32_t(player.talent);
        // The hero's unit must already exist at this point, but its courier may be missing;
        // PetType then stays unset.
        if (const Unit* const pet = battle_.Find(battle_.Find(user.Iduser)->own->courier.pet))
            user.PetType = std::uint32_t(pet->role);
        user.HeroMastery = std::uint32_t(player.mastery);
        user.EyeSkin = std::uint32_t(player.lamp);
        user.UserName = player.name;
    }
    TellOne(client, Game::_MSG_LOGIN_BS, all);
}

// Brings one client up to date, in a fixed order: general facts, units, map data, numbers and
// states, then skills and bags. Later parts refer to units named by earlier ones. A client without
// a hero has an own id of 0 and skips what concerns a single player.
void Session::TellEverything(Client& client) {
    const Id own = HeroIdOf(client);
    MsgAction back;
    back.Action = MsgAction::actionOnline;
    back.IdUser = own;
    // erase tells whether this player was on the other client's list, so just the clients that
    // were missing the player hear of the return, and they hear of it once.
    for (Client* const other : clients_)
        if (other->misses.erase(client.player)) TellOne(*other, General::_MSG_ACTION, back);
    MsgNotifyInsBaseInfo info;
    info.AllowCapitulateTime = MsOf(SurrenderVote::firstAfter);
    info.GrantsFavours = favours_;
    TellOne(client, Game::_MSG_NOTIFY_INS_BASE_INFO, info);
    // The frame clock matters only if the battle is already running.
    if (runs_) {
        MsgAction clock;
        clock.Action = MsgAction::actionReconnectNotifyFrameNum;
        clock.DwData = Frame();
        TellOne(client, General::_MSG_ACTION, clock);
    }
    std::vector<Frames::MapObject> objects;
    std::vector<MoverPlace> places;
    if (own) {
        MsgHero hero;
        Describe(setup_, battle_.Map(), HeroOf(client), hero);
        TellOne(client, Fight::_MSG_HERO, hero);   // the client waits for the hero
    }
    // Other heroes are sent dead or alive, other units only while alive. Map objects and places
    // are collected for every unit, the client's own hero and the dead included.
    for (const auto& [id, unit] : battle_.Units()) {
        if (unit.own && id != own) {
            MsgPlayer player;
            Describe(setup_, battle_.Map(), unit, player);
            TellOne(client, Fight::_MSG_PLAYER, player);
        }
        if (!unit.own && unit.IsAlive()) {
            MsgMonster monster;
            Describe(battle_, unit, monster);
            monster.FramNum = 0;   // at once, as it already exists
            TellOne(client, Fight::_MSG_MONSTER, monster);
        }
        objects.push_back(ObjectOf(unit));
        places.push_back(unit.mover);
    }
    // knows is still false, so the client is named explicitly. Done marks the end of this map
    // data.
    TellMap(Frames::Objects, Frames::PackObjects(Frame(), objects), &client);
    TellMap(Frames::Movers, Frames::PackMovers(Frame(), places), &client);
    TellMap(Frames::Done, {Frames::PackDone(Frame())}, &client);
    // From here on, broadcasts reach this client too. What follows is still addressed to it alone,
    // so that the others don't hear old news again.
    client.knows = true;
    // A second pass, since numbers and states refer to units that the client must have been told
    // of first.
    for (const auto& [id, unit] : battle_.Units()) {
        if (unit.own || unit.target) TellNumbers(unit, &client);   // includes towers, for their target
        if (unit.own && !unit.IsAlive())
            TellState(unit, DeathOf(unit, unit.returns - battle_.Frame()), Added, &client);
        for (const State& state : unit.states) TellState(unit, state, Added, &client);
    }
    // Turns the event handlers below into messages for this client. It has to be null again after
    // the loop, or later broadcasts would go to nobody else.
    only_ = &client;
    for (const auto& [id, unit] : battle_.Units()) {
        if (!unit.own) continue;
        if (runs_) TellBag(client, unit);
        // A player is told the skills of their own camp only; a client without a hero gets those
        // of both camps.
        if (own && unit.camp != HeroOf(client).camp) continue;
        for (const SkillSlot& slot : unit.own->skills) {
            // An unlearned skill isn't shown, and neither is a plain one whose enhanced form has
            // taken its place.
            if (!slot.level || Battle::IsReplaced(unit, slot)) continue;
            const auto tellRest = [&] {
                if (slot.ready > battle_.Frame())
                    OnCooldown(unit, slot.CurrentId(), slot.ready - battle_.Frame());
            };
            if (!slot.skill->slot) {   // the client adds talents by itself
                tellRest();
                continue;
            }
            // For an enhanced skill, looks for the plain form in the same slot. The client is then
            // told the plain skill, the enhanced one and the switch between them, as if it had
            // seen them happen. For other skills nothing is found and the slot itself is sent.
            const auto plain = std::ranges::find_if(unit.own->skills, [&](const SkillSlot& other) {
                return slot.skill->form == "enhanced" && other.skill->slot == slot.skill->slot &&
                       other.skill->form.empty();
            });
            OnSkill(unit, plain == unit.own->skills.end() ? slot : *plain, 0);
            if (plain != unit.own->skills.end()) OnEnhanced(unit, slot, *plain);
            tellRest();
            if (slot.skill->charges) OnCharges(unit, slot);
        }
    }
    only_ = nullptr;
    for (const Den& den : battle_.Dens()) TellDen(den, &client);
    if (runs_) TellStandings(client);
    // The rest concerns one player: mutes, an open vote of the own camp to surrender, and the
    // final message that the client has been told everything.
    if (!own) return;
    chat_.TellMutes(own);
    const int camp = HeroOf(client).camp;
    if (const SurrenderVote& vote = votes_[std::size_t(camp)]; vote.IsOpen())
        TellOne(client, Game::_MSG_CAPITULATE, *vote.StateFor(own, battle_.Frame(), VotersOf(camp)));
    MsgClientReconnect done;
    done.Action = MsgClientReconnect::ACTION_MAP_OBJ_DONE;
    TellOne(client, Fight::_MSG_CLIENT_RECONNECT, done);
}

// Takes a snapshot for the recording by treating a temporary client as one who has just joined;
// its output buffer is the state.
void Session::RecordState() {
    if (!setup_.chronicle || !setup_.chronicle->WantsState()) return;
    Client late;
    // TellMap walks through clients_, so the temporary client has to be in the list to get the map
    // data. It must be out again before this method returns, or the list would keep a pointer to a
    // dead object.
    clients_.push_back(&late);
    TellEverything(late);
    clients_.pop_back();
    setup_.chronicle->AddState(std::move(late.out));
    // After a first snapshot the watcher receives broadcasts, so recorded frames follow on a known
    // state.
    watcher_.knows = true;
}
void Session::RecordFrame() {
    if (!setup_.chronicle) return;
    // Moves out what the watcher has heard since the last call and leaves an empty buffer for the
    // next frame.
    setup_.chronicle->AddFrame(std::exchange(watcher_.out, {}));
    if (IsOver()) setup_.chronicle->End();
}

// Bosses have marks on the minimap, with a countdown until they appear.
void Session::TellDen(const Den& den, Client* only) {
    const bool big = den.row->roleType == EROLE_BOSS;
    if (!big && den.row->roleType != EROLE_SMALL_BOSS) return;
    const auto tell = [&](int id, const WireMessage& news) {
        only ? TellOne(*only, id, news) : Tell(id, news);
    };
    MsgMapMark marks;
    auto& mark = marks.MarkInfoList.emplace_back();
    mark.IdGroup = big ? MsgMapMark::BigBoss : MsgMapMark::SmallBoss;
    // A next of 0 means that the den isn't waiting, so the mark is shown. Otherwise next is the
    // frame when the boss appears, and its time is sent as well.
    mark.BMark = !den.next;
    Locate(battle_.Map(), den.place, mark.FPosX, mark.FPosY, mark.FPosZ);
    tell(Fight::_MSG_MAP_MARK, marks);
    if (!den.next) return;
    MsgCreatureBornTime born;
    born.IdGroup = mark.IdGroup;
    // Counted from the start of the battle, not from now: with next 3000 at frame 2400, the time
    // of 3000 frames is sent, not of 600.
    born.BornTime = MsOf(den.next);
    tell(Fight::_MSG_CREATURE_BORNTIME, born);
}

void Session::TellStandings(Client& client) {
    MsgUserReconnectBaseInfo info;
    info.IdUser = HeroIdOf(client);
    // Both camps get their row before the heroes are counted, because the loop below finds the
    // rows by camp number.
    for (std::uint32_t camp = 0; camp < 2; ++camp) {
        auto& row = info.CampInfo.emplace_back();
        row.Camp = camp;
        row.CapitulateRemainCd = MsOf(votes_[camp].FramesToWait(battle_.Frame()));
        row.TeamDestroyTower = towers_[camp];
    }
    for (const auto& [id, unit] : battle_.Units()) {
        if (!unit.own) continue;
        const Record& record = unit.own->record;
        auto& row = info.UserData.emplace_back();
        row.UserId = id;
        row.HeroLevel = std::uint32_t(unit.level);
        row.KillNum = std::uint32_t(record.kills);
        row.DieNum = std::uint32_t(record.deaths);
        row.AssistNum = std::uint32_t(record.assists);
        row.KillMonsterNum = std::uint32_t(record.soldiers + record.wild);
        row.KillSerialNum = std::uint32_t(record.serial);
        row.DestroyTower = std::uint32_t(record.towers);
        row.DestroyBuild = std::uint32_t(record.buildings);
        auto& camp = info.CampInfo[std::size_t(unit.camp)];
        // Bosses are summed from the heroes' records, whereas the camp's towers come from towers_,
        // which OnKill counts.
        camp.LittleDragon += std::uint32_t(record.smallBosses);
        camp.BigDragon += std::uint32_t(record.bosses);
        (unit.camp == 0 ? info.KillTotalNumCampa : info.KillTotalNumCampb) += std::uint32_t(record.kills);
    }
    TellOne(client, Game::_MSG_USER_RECONNECT_BASE_INFO, info);
}

void Session::TellBag(Client& client, const Unit& unit) {
    const HeroPart& hero = *unit.own;
    // Three messages are prepared: the bag as a whole, an order to empty the courier's list, and
    // the items that the courier has.
    MsgItem all, pets, nothing;
    all.Action = MsgItem::ITEMACT_SYNC;
    pets.Action = MsgItem::ITEMACT_PETASSIST_ADD;
    nothing.Action = MsgItem::ITEMACT_PETASSIST_CLEAR;
    all.IdUser = pets.IdUser = nothing.IdUser = unit.id;
    pets.IdNpc = nothing.IdNpc = hero.courier.pet;
    for (const BagItem& place : hero.bag)
        if (place.item) AddRow(place.away ? pets : all, place);
    TellOne(client, Game::_MSG_ITEM, all);
    // OnCooldown sends through Tell, so only_ has to name this client. The former value is put
    // back afterwards, since TellEverything has set it already and still needs it.
    Client* const others = std::exchange(only_, &client);   // to this client, all items are new and ready
    for (const auto& [skill, until] : hero.rests)
        if (until > battle_.Frame()) OnCooldown(unit, skill, until - battle_.Frame());
    only_ = others;
    if (!hero.courier.pet) return;
    // The courier's list is emptied before it is filled, so items the client still remembers don't
    // appear twice.
    TellOne(client, Game::_MSG_ITEM, nothing);
    TellOne(client, Game::_MSG_ITEM, pets);
}

void Session::OnDeathDetails(Client& client, const MsgKillPlayBack&) {
    // The answer is built from what OnDeath has noted for the player's hero; the request adds
    // nothing to it.
    TellOne(client, Game::_MSG_KILL_PLAY_BACK, *deaths_.Of(HeroOf(client), battle_));
}

// ---- The end

void Session::TellResult() {
    // Kept in the session as well as sent.
    result_ = make<MsgPvpBattleResult>();
    MsgPvpBattleResult& result = *result_;
    result.IdPSBattle = setup_.id;
    result.BattleTime = Frame() / second;
    result.WinCamp = std::uint32_t(battle_.Winner());
    // Example: 5 kills, 4 assists, 3 deaths, 2 buildings and 9000 damage to heroes give 50 + 40 +
    // 20 - 18 + 12 + 6 = 110, or 11.0 points.
    const auto score = [](const Unit& unit) {   // tenths of a point
        const Record& record = unit.own->record;
        return 50 + record.kills * 8 + record.assists * 5 - record.deaths * 6 + record.buildings * 6 +
               record.damageToHeroes / 1500;
    };
    // The hero with the highest value; none if nobody has any.
    const auto best = [&](auto value, int camp = -1, int most = 0) {
        std::uint32_t id = 0;
        for (const auto& [each, unit] : battle_.Units()) {
            if (!unit.own || (camp >= 0 && unit.camp != camp)) continue;
            // Only a higher value replaces the best so far, so on a tie the hero who comes first
            // in Units() wins.
            if (const int has = value(unit); has > most) id = each, most = has;
        }
        return id;
    };
    // A score can fall below 0: ten deaths and nothing else give 50 - 60 = -10. Starting from the
    // lowest number still finds a best player in such a camp.
    constexpr int lowest = std::numeric_limits<int>::min();
    result.MvpUser = best(score, battle_.Winner(), lowest);
    result.LoseMvpUser = best(score, 1 - battle_.Winner(), lowest);
    result.KillMaxUser = best([](const Unit& unit) { return unit.own->record.kills; });
    result.AssistMaxUser = best([](const Unit& unit) { return unit.own->record.assists; });
    result.DetroyBuildMaxUser = best([](const Unit& unit) { return unit.own->record.buildings; });
    result.MoneyMaxUser = best([](const Unit& unit) { return unit.own->earned; });
    result.BeHurtMaxUser = best([](const Unit& unit) { return unit.own->record.taken; });
    result.KillMonsterMaxUser =
        best([](const Unit& unit) { return unit.own->record.soldiers + unit.own->record.wild; });
    result.DpsMaxUser = best([](const Unit& unit) { return unit.own->record.damage; });
    for (const auto& [id, unit] : battle_.Units()) {
        if (!unit.own) continue;
        const Player& player = setup_.players[id - 1];
        const Record& record = unit.own->record;
        // The fields are unsigned, so negative values become 0 instead of huge numbers.
        const auto set = [](std::uint32_t& field, int value) { field = std::uint32_t(std::max(value, 0)); };
        auto& total = unit.camp == battle_.Winner() ? result.WinTotalBattleInfo : result.LoseTotalBattleInfo;
        total.TotalKill += std::uint32_t(record.kills);
        total.TotalBekill += std::uint32_t(record.deaths);
        total.TotalAssist += std::uint32_t(record.assists);
        // The score shown is kept between 10 and 160, that is 1.0 to 16.0 points, while the choice
        // of the best players above uses the unlimited one.
        auto& row = result.UserData.emplace_back();
        set(row.BattleLevel, unit.level);
        set(row.MaxOnceKill, record.mostOnce);
        set(row.DestroyBuild, record.buildings);
        set(row.DestroyTower, record.towers);
        set(row.BattleScore, std::clamp(score(unit), 10, 160));
        set(row.MaxSerialKill, record.longestSerial);
        set(row.KillNum, record.kills);
        set(row.DieNum, record.deaths);
        set(row.AssistNum, record.assists);
        set(row.LittleDragon, record.smallBosses);
        set(row.BigDragon, record.bosses);
        set(row.DamageAmount, record.damage);
        set(row.DamageHeroAmount, record.damageToHeroes);
        set(row.CureHeroAmount, record.healed);
        set(row.BeHurtAmount, record.taken);
        set(row.KillSoldiers, record.soldiers);
        set(row.KillWildmonster, record.wild);
        set(row.KillMonsterNum, record.soldiers + record.wild);
        set(row.MoneyAmount, unit.own->earned);
        row.Psid = player.uid;
        row.UserName = player.name;
        row.UserId = id;
        set(row.HeroId, unit.role);
        set(row.Camp, unit.camp);
        // Includes items that are with the courier, as away isn't looked at; amounts are left out.
        for (const BagItem& place : unit.own->bag)
            if (place.item) row.Itemtype.push_back(std::uint32_t(place.item->id));
    }
    Tell(Game::_MSG_PVP_BATTLE_RESULT, result);
}
}   // namespace Combat
