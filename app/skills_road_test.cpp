/*
 * Presses the buttons of skills, talents and items as a player would, then compares the battle
 * server's state with a snapshot from before. EnterWith must come first: it starts a battle, sets
 * `battles` and teaches the skills. Try then goes through the ways of input, and for each skill
 * Play arranges the units, takes the snapshot, calls Use and waits until Has confirms the effects.
 * Pass moves client and server on together, and Do is how tests reach the server's state. The
 * steering test at the end uses the same helpers to compare where the hero walks on both sides.
 */
#include "app/battle_road.h"
#include "battle/actors/character_director.h"
#include "battle/actors/items/battle_bag.h"
#include "battle/buttons/skill_button_manager.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/view/battle_camera_model.h"
#include "core/gamepad/game_pad_mgr.h"
#include "core/settings/setting_mgr.h"
#include "devserver/battles.h"
#include "devserver/heroes.h"
#include <set>

// Uses every skill in all the ways in which players can, and checks the result on the battle server.
namespace {
using namespace Combat;

enum Way { Tapped, Dragged, ByKey, ByPad };
// The order matters. Dragging has no setup of its own in Prepare and keeps the setting made for
// tapping, and the gamepad comes last because it blocks the other devices for a while.
constexpr std::pair<Way, const char*> ways[] = {
    {Tapped, "tapped"}, {Dragged, "dragged"}, {ByKey, "by key and mouse"}, {ByPad, "by gamepad"}};

// Where a skill's button is: on the screen, the keyboard and the gamepad, whose directional pad is an axis.
struct Place {
    SkillType type;
    // These names go to Key, which takes a leading + or - as a direction on an axis.
    const char *button, *key, *pad;
};

// Indexed by a skill's slot minus 1, so slot 3 is places[2]. That entry is also the button with
// which heroes mount and dismount.
constexpr Place places[] = {{SK_SKILL_1, "SK_SKILL_1", "q", "joystick button 0"},
                            {SK_SKILL_2, "SK_SKILL_2", "e", "joystick button 1"},
                            {SK_SKILL_3, "SK_SKILL_3", "r", "joystick button 2"},
                            {SK_SKILL_4, "SK_SKILL_4", "f", "joystick button 3"}};
// PlayItem copies itemPlace and replaces its key, because the key depends on where the item lies
// in the bag.
constexpr Place talentPlace{SK_SUMMOR_1, "SK_SUMMOR_1", "c", "joystick button 7"},
    lampPlace{SK_EYE, "SK_EYE", "t", "-DPadX"}, homePlace{SK_TOWN_PORTAL, "SK_TOWN_PORTAL", "b", "+DPadX"},
    itemPlace{SK_ITEM_1, "SK_ITEM_1", "1", "joystick button 4"};

// In millimeters, as other points on the server: 75 m and 12.5 m. The client's positions are in
// meters, hence the factors of 1000 below.
constexpr Point arena{75'000, 12'500};   // far from all posts
constexpr int talents[] = {700100, 700200, 700300, 700400, 700500, 700600,
                           700700, 700800, 700900, 701000, 701100, 701200};
constexpr int stuns = SkillDefine::SKILL_Talent_Stun, shoo = SkillDefine::SKILL_Talent_Discipline,
              handLamp = SkillDefine::SKILL_EYE, goesHome = SkillDefine::SKILL_TOWN_PORTAL;

// A hero between a friend and an enemy, who only do what they are told.
class SkillsRoad : public BattleRoad {
protected:
    // A unit's number is its seat's index plus 1, so the enemy with number 6 sits at index 5.
    static constexpr Id own = 1, ally = 2, otherFriend = 3, enemy = 6, otherFoe = 7;

    // Goes from the lobby into a battle and returns when client and server agree that the hero has
    // level 18 and its skills are learnt. Without enemyHero, the enemy gets the usual hero of its
    // seat.
    void EnterWith(int hero, int talent, int enemyHero = 0) {
        AwaitLobby();
        Press("LobbyMainNewPanel", "5V5Button");
        Press("LobbyArenaMatchRoomPanel", "StartButton");
        Press("LobbyMatchSurePanel", "AcceptButton");
        ChooseHero();
        server.Do([&](DevServer::World& world) {
            battles = &world.battles;
            for (const auto& [id, known] : world.rooms.All()) {
                DevServer::Room& room = *world.rooms.Find(id);
                for (int i = 0; i < DevServer::Room::players; ++i) {
                    DevServer::Room::Seat& seat = room.seats[i];
                    // Keeps the tested hero from appearing twice. If 1004 is tested, the seat with
                    // index 3 would get 1004 as well, so it gets 1016 instead; the seat with index
                    // 4 keeps 1005.
                    seat.hero = seat.player ? hero : hero == 1001 + i ? 1016 : 1001 + i;
                    if (enemyHero && i + 1 == int(enemy)) seat.hero = enemyHero;
                    seat.skin = DefaultSkin(seat.hero);
                    // The others carry the stun because BeStunned lets the enemy cast it at the
                    // hero.
                    seat.talent = seat.player ? talent : stuns;
                    if (seat.player)
                        world.rooms.TellSeat(room, DevServer::Rooms::Action::ConfirmSelectData, i);
                }
            }
        });
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); }));
        ASSERT_TRUE(
            Until([] { return Own() && Shown("JoystickPanel") && !Shown("AutoHideableRaycastPanel"); }));
        Do([&](Session& session) {
            // Heroes that the computer plays would walk off or fight, and spoil the places and
            // life that the checks compare.
            for (const auto& [id, unit] : session.GetBattle().Units())
                if (unit.IsHero()) unit.own->playedByComputer = false;
            Grant(session, own, Cheat::HoldWaves, 1);
            for (const Id id : {own, ally, otherFriend, enemy, otherFoe})
                Grant(session, id, Cheat::UpLevel, 17);
        });
        ASSERT_TRUE(Soon([] { return Own()->Value(HERO_CURR_LEVEL) == 18; }));
        Do([&](Session& session) {
            // Orders one level at a time. Where the slot also has an enhanced form, it stops after
            // three levels, as the test later buys levels 4 and 5 with the button. Ridden and
            // enhanced forms get no order of their own.
            for (const SkillSlot& slot : UnitOf(session, own).own->skills) {
                if (slot.skill->form != SkillForm::plain) continue;
                for (int level = 0; level < slot.skill->levels; ++level)
                    if (level < 3 || !IsEnhanced(session, slot.skill->slot))
                        session.Order({.kind = Command::Learn, .unit = own, .skill = slot.skill->id});
            }
        });
        // Enhanced forms may still be at level 0 here; the others must have a level, or Play would
        // report them as not learnt.
        ASSERT_TRUE(SoonThere([](const Session& session) {
            return std::ranges::all_of(UnitOf(session, own).own->skills, [](const SkillSlot& slot) {
                return slot.level || slot.skill->form == SkillForm::enhanced;
            });
        }));
        SettingMgr::Instance().CurrentSetting().ESkillCasterMode.SetValue(ESkillCasterType::ESCT_Smart);
    }

    // ---- The server's side
    template <class Task> void Do(Task task) {
        // Callers read variables that the task has filled as soon as this returns, so they rely on
        // the task being finished by then.
        battles->Do([&](Session& session) { task(session); });
    }

    // Drops const so that checks, which get a const session, and tasks that change units can share
    // it. The unit must exist, as the result of Find isn't tested.
    static Unit& UnitOf(const Session& session, Id id) {
        return const_cast<Unit&>(*session.GetBattle().Find(id));
    }

    // The cheat decides what counts: Teleport uses the place, UpLevel takes a number of levels,
    // and HoldWaves takes 1 to stop the waves and 0 to let them come.
    static void Grant(Session& session, Id unit, Cheat cheat, int amount, Point place = {}) {
        session.Order(
            {.kind = Command::Cheat, .unit = unit, .place = place, .cheat = cheat, .amount = amount});
    }

    static bool HasForm(const Session& session, int slot, SkillForm form) {
        return std::ranges::any_of(UnitOf(session, own).own->skills, [&](const SkillSlot& each) {
            return each.skill->slot == slot && each.skill->form == form;
        });
    }

    static bool IsEnhanced(const Session& session, int slot) {
        return HasForm(session, slot, SkillForm::enhanced);
    }

    // The battle runs as fast as the client.
    void Pass(int frames = 1) {
        // A client frame counts as 20 ms and a server frame as 50 ms, and late_ keeps the rest
        // between calls. Five client frames from 0 give 20, 40, 60, 30 and 50, so the server runs
        // one frame after the third and one after the fifth.
        while (frames--) {
            Wait(1);
            if ((late_ += 20) < 50) continue;
            late_ -= 50;
            battles->RunFramesAndStop(1);
        }
    }

    template <class Condition> bool Soon(Condition condition, int frames = 250) {
        while (frames-- && !condition()) Pass();
        // Asks again after the loop, so a condition that has just been met is evaluated twice in a
        // row. Conditions must bear repetition. The default of 250 frames is 5 seconds of battle.
        return condition();
    }

    // The same for a condition on the server.
    template <class Condition> bool SoonThere(Condition condition, int frames = 250) {
        // The condition runs inside Do, but time passes between the calls, outside of it.
        return Soon(
            [&] {
                bool isMet = false;
                Do([&](Session& session) { isMet = condition(session); });
                return isMet;
            },
            frames);
    }

    // ---- The player's side
    SkillButtonActor* ButtonOf(const Place& place) const {
        return Own()->Core->Context()->ToolSet().Find<SkillButtonManager>()->FindActor(place.type);
    }

    // Gives the zero vector if the button or its part is missing or hidden, and callers compare
    // with that to learn whether it can be pressed.
    Vector2 MiddleOfButton(const Place& place, const char* part = nullptr) {
        SceneObject* object = BattleRoad::In("JoystickPanel", place.button);
        if (object && part) object = object->Find(part);
        auto* const control = object ? object->Get<GameUI::UIComponent>() : nullptr;
        return control && control->Visiable() ? MiddleOf(*control) : Vector2();
    }

    void Key(const char* name, bool down) {
        // "-DPadX" posts -1 on the axis DPadX and "+DPadX" posts 1; letting go posts 0 for both.
        // Names without a sign are posted as keys.
        const float end = name[0] == '-' ? -1.f : 1.f;
        if (name[0] == '-' || name[0] == '+')
            engine.Input().PostAxis(name + 1, down ? end : 0);
        else
            engine.Input().PostKey({name}, down);
    }

    // What a skill is aimed at: a direction on the ground, and meters. The stick is pushed as far as the
    // place is away.
    struct Target {
        Vector2 direction;
        // With a distance of 0, stick and camera get no time to aim. With a range of 0, the push
        // isn't scaled, and the stick goes all the way.
        float distance = 0, range = 0;
    };

    // Presses, aims and lets go in the given way; letting go is what casts. It doesn't wait for a
    // result, which is the caller's task.
    void Use(const Place& place, Way way, const Target& target) {
        // Team A sees the ground turned by half a circle, so a direction on the ground is the
        // opposite one on its screen. Without the sign, its aims would go the wrong way.
        const Vector2 middle = MiddleOfButton(place),
                      hand = BattleDataManager::Instance().PlayerTeam.Value() == TeamA ? -target.direction
                                                                                       : target.direction;
        switch (way) {
        case Tapped: return finger.Tap(middle);
        case Dragged: {
            // The push grows faster than the distance. At half the range it is 0.5^1.25 / 1.2,
            // about 0.35, which moves the finger by 40 pixels; at the full range it is 0.83, or 96
            // pixels.
            const float push = target.range > 0 ? std::pow(target.distance / target.range, 1.25f) / 1.2f : 1;
            finger.Press(middle);
            Pass(2);
            finger.Move(middle + hand * 115 * push, 5);
            Pass(target.distance > 10 ? 40 : target.distance > 0 ? 8 : 1);   // the camera flies there
            // Taken while the finger is still down, so the aim is in the picture. Lifting it ends
            // the aim.
            if (target.distance > 0) Picture(std::to_string(ButtonOf(place)->Context()->SkillID.Value()));
            return finger.Lift();
        }
        case ByKey: {
            const Vector3 point =
                Own()->Position() + Vector3(target.direction.x, 0, target.direction.y) * target.distance;
            // A place more than 10 m away is given relative to the middle of the screen: at the
            // full range, the pointer is half the screen's height from it. Nearer places are
            // converted with the battle's camera.
            engine.Input().PostHover(target.distance > 10
                                         ? Size() / 2 + hand * (Size().y / 2 * target.distance / target.range)
                                         : BattleCameraHelper::WorldToScreenPoint(point));
            Pass(2);
            Key(place.key, true);
            Pass(target.distance > 10 ? 40 : 5);
            return Key(place.key, false);
        }
        case ByPad: {
            const Vector2 stick = target.range > 0 ? hand * (target.distance / target.range) : hand;
            Key(place.pad, true);
            Pass(3);
            // The stick moves only while the button is held, and returns to the middle only after
            // the button is let go. Centered earlier, it would change the aim before the cast.
            if (target.distance > 0) {
                engine.Input().PostAxis("RStickX", stick.x);
                engine.Input().PostAxis("RStickY", stick.y);
                Pass(25);
            }
            Key(place.pad, false);
            Pass(2);
            engine.Input().PostAxis("RStickX", 0);
            engine.Input().PostAxis("RStickY", 0);
        }
        }
    }

    // ---- Before a skill
    struct Look {
        // What Has needs to know about a unit from before the skill: its place, life and mana.
        Point at;
        int life = 0, mana = 0;
    };

    // The others are weaker, but a skill that is aimed must not choose them. Without `others`, they are far
    // away.
    void PlaceAll(float friendAt, float foeAt, Vector2 facing, bool others) {
        const Point away{0, others ? 3000 : 30'000};
        // The hero, the friend and the foe must stay the first three, because the check at the end
        // looks only at those when the others are far away.
        const std::pair<Id, Point> row[] = {{own, arena},
                                            {ally, arena + Point{int(friendAt * 1000), 0}},
                                            {foe, arena + Point{int(foeAt * 1000), 0}},
                                            {otherFriend, arena + away},
                                            {otherFoe, arena + away}};
        const Face face = FaceOf({int(facing.x * 1000), int(facing.y * 1000)});
        // Steering turns the hero to the wanted side, and Hold then stops it. Both come before the
        // teleport, so the steps it takes meanwhile don't matter.
        for (const auto order : {Command::Steer, Command::Hold}) {
            Do([&](Session& session) { session.Order({.kind = order, .unit = own, .face = face}); });
            Pass(10);
        }
        Do([&](Session& session) {
            Grant(session, own, Cheat::ClearCooldown, 0);
            for (const auto& [id, place] : row) {
                Unit& unit = UnitOf(session, id);
                // The foe may be a soldier, see MeetASoldier. It is moved directly instead of by
                // the cheat, and pushed by a few millimeters.
                if (unit.IsHero())
                    Grant(session, id, Cheat::Teleport, 0, place);
                else {
                    unit.mover.at = place;
                    unit.pushStep = {10, 0};
                    unit.pushFrames = 2;   // notifies the client
                }
                // Hero and friend have half their life, so that healing shows, and the friend has
                // half its mana for the same reason. The foe has all its life, which leaves room
                // for damage.
                unit.life = unit.now.maxLife / (id == foe ? 1 : id == own || id == ally ? 2 : 3);
                unit.mana = unit.now.maxMana / (id == ally ? 2 : 1);
                if (unit.IsHero()) unit.own->orders = {};
                // Ends what earlier skills left behind, such as shields or stuns, which would
                // otherwise be taken for effects of the next skill. Riding stays, as Ride compares
                // it with what the skill needs.
                for (State& state : unit.states)
                    if (state.kind != EffectKind::ride) state.until = 0;
            }
        });
        const auto areThere = [&] {
            // Waits until the client shows the units within 300 mm of their places. Aims start
            // from what the client knows, so an old position would make a skill miss.
            return std::ranges::all_of(std::span(row).first(others ? 5 : 3), [](const auto& each) {
                const auto* const actor = DynamicCharacterDirector::Find(int(each.first));
                if (!actor) return false;
                const Vector3 position = actor->Position();
                return Distance(Point{int(position.x * 1000), int(position.z * 1000)}, each.second) < 300;
            });
        };
        EXPECT_TRUE(Soon(areThere));
        Pass(5);   // new arrivals are seen a little later
    }

    // Mounts or dismounts, if the skill requires it.
    void Ride(const Skill& skill) {
        // Needed only if the slot has a ridden form and the hero is now in the other state. A slot
        // that is the same in both states is used as it is.
        bool isNeeded = false;
        Do([&](Session& session) {
            isNeeded = HasForm(session, skill.slot, SkillForm::ridden) &&
                       UnitOf(session, own).own->isRiding != (skill.form == SkillForm::ridden);
        });
        if (!isNeeded) return;
        // The third skill may still be cooling down from the last change, so this waits for it
        // before tapping.
        Soon([&] { return ButtonOf(places[2])->Context()->CanUse(); });
        Use(places[2], Tapped, {});
        Pass(60);
    }

    // Lets the waves come and makes an enemy soldier the foe for the rest of the test. It must be
    // called while foe is still the enemy hero, because a different number is what ends the wait,
    // of up to a minute of battle.
    void MeetASoldier() {
        Do([&](Session& session) { Grant(session, own, Cheat::HoldWaves, 0); });
        ASSERT_TRUE(SoonThere(
            [&](const Session& session) {
                for (const auto& [id, unit] : session.GetBattle().Units())
                    if (unit.Is(EROLE_SOLIDER) && unit.camp != UnitOf(session, own).camp) foe = id;
                return foe != enemy;
            },
            3000));
        // The maximum is raised too, since PlaceAll sets the foe's life from it before each try.
        // So the soldier survives them all.
        Do([&](Session& session) { UnitOf(session, foe).now.maxLife = UnitOf(session, foe).life = 100'000; });
    }

    void BeStunned() {
        Do([&](Session& session) {
            Grant(session, foe, Cheat::ClearCooldown, 0);
            session.Order({.kind = Command::Cast, .unit = foe, .target = own, .skill = stuns});
        });
        EXPECT_TRUE(Soon([] { return Own()->State.Is(STATE_STUN); }));
        // Remembers when the stun would end by itself. Play compares this with the current frame,
        // because a skill that only seems to free the hero after that has done nothing.
        Do([&](Session& session) {
            const auto& states = UnitOf(session, own).states;
            const auto state = std::ranges::find(states, EffectKind::stun, &State::kind);
            if (state != states.end()) stunned_ = state->until;
        });
    }

    // ---- After a skill
    bool Has(const Session& session, const Effect& effect, const Target& target) const {
        using enum EffectKind;
        const Unit& hero = UnitOf(session, own);
        // The unit on which the effect is measured. An effect for all allies is measured on the
        // friend, and toAll then requires it on the hero as well.
        const Id unit = effect.to == Whom::self ? own : effect.to == Whom::foes ? foe : ally;
        const auto healed = [&](Id id) { return UnitOf(session, id).life - before_.at(id).life; };
        const auto moved = [&](Id id) { return UnitOf(session, id).mover.at - before_.at(id).at; };
        const auto toAll = [&](auto isAffected) {
            return isAffected(unit) || (effect.to == Whom::allies && isAffected(own));
        };
        switch (effect.kind) {
        case damage:
        case finish:
        case burn: return healed(foe) < 0;
        case push:
        case pull: return Length(moved(foe)) > 300;
        case dash:
        case blink: {
            // The direction has length 1, so the sum is how far the hero went along it. A dash of
            // 2000 mm passes if more than 1600 of them lead there, which allows about 37 degrees
            // to either side; it must also be longer than 700 mm.
            const Point move = moved(own);
            return float(move.x) * target.direction.x + float(move.y) * target.direction.y >
                       0.8f * float(Length(move)) &&
                   Length(move) > 700;
        }
        case leap: return Length(moved(own)) > 700;
        case heal: return toAll([&](Id id) { return healed(id) > 20; });
        case mana: return UnitOf(session, ally).mana > before_.at(ally).mana + 50;
        case ride: return hero.own->isRiding != rode_;
        case wall:
        // The unit with the highest number is taken as the newest one, and must belong to the
        // hero.
        case summon: return session.GetBattle().Units().rbegin()->second.owner == own;
        case purify: return !hero.Has(stun);
        case home: return Distance(hero.mover.at, hero.home) < 1000;
        case travel: return Distance(hero.mover.at, post_) < 4000;
        // Only the second foe shows a bounce, so this counts as met when that foe was placed far
        // away.
        case bounce: return healed(otherFoe) < 0 || !others_;
        case drain: return healed(own) > 20;
        // Other effects leave a state on the unit. They are looked up among those seen since the
        // cast, as a short one may be over before the remaining effects are complete.
        default: return toAll([&](Id id) { return seen_.contains({id, effect.kind}); });
        }
    }

    // What is wrong with the skill; empty if it works.
    std::string Play(const Place& place, Way way, int id) {
        // The slot stays in use after this task, for its level, its charges and the frame at which
        // it is ready.
        const SkillSlot* slot = nullptr;
        Do([&](Session& session) { slot = UnitOf(session, own).own->FindSkill(id); });
        if (!slot || !slot->level) return "isn't learnt";
        const Skill& skill = *slot->skill;
        const EffectKind first = skill.effects[0].kind;
        // The first effect decides whether the skill is aimed at a friend. Any effect on foes
        // makes it one for the foe, except for dashes, blinks and summoned units, which need
        // nobody to hit.
        const bool forFriend = skill.effects[0].to == Whom::ally,
                   forFoe = std::ranges::any_of(skill.effects, [](const Effect& effect) {
                       using enum EffectKind;
                       return effect.to == Whom::foes && effect.kind != dash && effect.kind != blink &&
                              effect.kind != summon;
                   });
        // Skills for escaping go north, past everybody.
        const bool placed = skill.aim == ESOP_POSITION,
                   flies = skill.shape == ESST_CIRCLECAMERA && way != Tapped;
        // In meters along the x axis, where negative means behind the arena's middle. A placed
        // skill has its foe at half its range, but between 4 and 6 m: a range of 10,000 mm gives 5
        // m, and one of 7,000 mm gives 4 instead of 3.5. Far skills must go beyond the friend at
        // 23 m to the foe at 25 m.
        const float friendAt = flies ? -23 : -3,
                    foeAt = flies       ? -25
                            : forFriend ? -4
                            : placed    ? std::clamp(float(skill.rangeMm) / 2000, 4.f, 6.f)
                                        : 2.8f;
        const Target target{.direction = {forFriend || flies ? -1.f
                                          : forFoe           ? 1.f
                                                             : 0.f,
                                          forFriend || forFoe ? 0.f : 1.f},
                            .distance = skill.aim == ESOP_INST ? 0
                                        : forFriend            ? 3
                                                               : std::abs(foeAt),
                            .range = placed ? float(skill.rangeMm) / 1000 : 0};
        // A tap leaves the choice of a target to the game, so weaker units nearby would draw it
        // away. They also stay away when the skill goes north, as that is where they would stand.
        others_ = way != Tapped && target.direction.x != 0;
        // For a tap, the hero already looks at its target. Otherwise it looks south, where no
        // target is, so only a correct aim can hit.
        PlaceAll(friendAt, foeAt, way == Tapped ? target.direction : Vector2(0, -1), others_);
        Ride(skill);
        if (first == EffectKind::purify) BeStunned();

        const SkillButtonActor* const button = ButtonOf(place);
        if (!button || MiddleOfButton(place) == Vector2()) return "has no button";
        if (!Soon([&] { return button->SkillInput() && button->SkillInput()->Enable(); }, 60))
            return "can't be pressed";
        int charges = 0;
        // The snapshot comes after mounting and after the stun, so that their effects aren't
        // counted as the skill's own.
        Do([&](Session& session) {
            before_.clear();
            seen_.clear();
            for (const Id unitId : {own, ally, foe, otherFoe}) {
                const Unit& unit = UnitOf(session, unitId);
                before_[unitId] = {unit.mover.at, unit.life, unit.mana};
            }
            rode_ = UnitOf(session, own).own->isRiding;
            charges = slot->charges;
        });
        Use(place, way, target);
        if (first == EffectKind::travel) ChoosePost(way);
        // Some skills only take effect with the next blow.
        if (std::ranges::count(skill.effects, EffectKind::edge, &Effect::kind)) {
            Pass(20);
            Do([&](Session& session) {
                session.Order({.kind = Command::Attack, .unit = own, .target = foe});
            });
        }

        // What the button shows after the cast: one charge less, such as 2 after 3, or a running
        // cooldown if the skill has no charges.
        const auto cools = [&] {
            const HeroSkillModel& shown = *button->Context();
            const SkillStateInfo* const left = shown.skillTierStateHandler.MaxLevelState();
            return skill.charges ? left && left->TierLevel == charges - 1 : shown.CD.Value() > 0;
        };
        // Holds the reason for the last stage that failed. Once the skill is cast, each look
        // writes the list of missing effects anew, so a timeout reports only what is missing at
        // the end.
        std::string wrong = "isn't cast";
        bool isCast = false, isCooling = false;
        const bool works = SoonThere(
            [&](const Session& session) {
                // Collected on each look, even before the cast is noticed, so that short states
                // aren't missed.
                for (const Id unitId : {own, ally, foe})
                    for (const State& state : UnitOf(session, unitId).states)
                        seen_.insert({unitId, state.kind});
                const int now = session.GetBattle().Frame();
                // Both flags stay set once they are true, because a short cooldown may end while a
                // slow effect is still awaited.
                isCast |= slot->readyFrame > now || slot->charges < charges;
                isCooling |= cools();
                if (!isCast) return false;
                wrong = "doesn't do:";
                for (const Effect& effect : skill.effects)
                    if (!Has(session, effect, target))
                        wrong += Format(" {0}", std::ranges::find(EnumTexts(effect.kind), int(effect.kind),
                                                                  &EnumText::value)
                                                    ->name);
                if (first == EffectKind::purify && now >= stunned_) wrong += " in time";
                // The text still ends with the colon only if no effect was added to it, and
                // nothing after it either.
                return wrong.ends_with(':');
            },
            skill.castMs > 1000 ? 450 : 200);
        if (!works) return wrong;
        // The client may learn of the cooldown later than the server shows the effects, so it gets
        // more time.
        return isCooling || Soon(cools) ? "" : "doesn't cool down on its button";
    }

    // The same for an item that the hero carries.
    std::string PlayItem(Way way, int type) {
        // Looks the item up anew on each call, since the bag changes when items are bought or
        // used. The result may be read only if hasItem is true.
        const auto inBag = [&](const Session& session) {
            return std::ranges::find_if(UnitOf(session, own).own->bag, [&](const BagItem& item) {
                return item.item && item.item->id == type;
            });
        };
        const auto hasItem = [&](const Session& session) {
            return inBag(session) != UnitOf(session, own).own->bag.end();
        };
        Do([&](Session& session) {
            if (hasItem(session)) return;
            constexpr int sword = 1101;   // comes first, and has no button
            // The hero gets money and goes home before it buys. PlaceAll brings it back to the
            // arena afterwards.
            Grant(session, own, Cheat::Money, 5000);
            Grant(session, own, Cheat::Teleport, 0, UnitOf(session, own).home);
            if (!UnitOf(session, own).own->bag[0].item)
                session.Order({.kind = Command::Buy, .unit = own, .itemType = sword});
            session.Order({.kind = Command::Buy, .unit = own, .itemType = type});
        });
        if (!SoonThere(hasItem)) return "can't be bought";
        const auto framesLeft = [&](const Session& session) {   // frames until it can be used again
            // Counts from the item's own skill, and gives zero or less once it is ready.
            return UnitOf(session, own).own->itemReadyFrames[inBag(session)->item->skill.id] -
                   session.GetBattle().Frame();
        };
        int waitFrames = 0, amount = 0;
        Do([&](Session& session) { waitFrames = framesLeft(session); });
        // The server skips a cooldown from the last way in one go. The client catches up during
        // PlaceAll and the wait for the button.
        if (waitFrames > 0) battles->RunFramesAndStop(waitFrames);
        const Target target{.direction = {1, 0}, .distance = 3, .range = 6};
        PlaceAll(-3, 2.8f, {0, 1}, false);
        const auto canUse = [&] {
            const SkillButtonActor* const button = ButtonOf(itemPlace);
            return button && button->SkillInput() && button->SkillInput()->Enable();
        };
        if (!Soon(canUse)) return "can't be pressed";
        Do([&](Session& session) {
            amount = inBag(session)->amount;
            before_[own].life = UnitOf(session, own).life;
        });
        Place place = itemPlace;
        const auto& bag = BattlePlayerBagManager::ActivePlayerBag()->ListSlots();
        const auto bagSlot =
            std::ranges::find_if(bag, [&](const auto& slot) { return slot->PropItem->ID() == type; });
        static constexpr const char* keys[] = {"1", "2", "3", "4", "5", "6"};
        // The number key follows the slot: after the sword in the first slot, an item in the
        // second has index 1 and key "2".
        place.key = keys[(bagSlot - bag.begin()) % std::ssize(keys)];
        Use(place, way, target);
        const bool works = SoonThere([&](const Session& session) {
            const Unit &hero = UnitOf(session, own), &newest = session.GetBattle().Units().rbegin()->second;
            // PlaceAll has halved the hero's life, so a potion has something to heal. Things other
            // than potions and lamps must give a shield and show a cooldown.
            if (type == ItemType::Potion) return hero.life > before_[own].life + 20;
            if (type != ItemType::Lamp)
                return hero.Has(EffectKind::shield) && ButtonOf(itemPlace)->Context()->CD.Value() > 0;
            // Without an aim, the lamp belongs at the hero's feet; otherwise 3 m to the east,
            // where the target was.
            const Point place = arena + Point{way == Tapped ? 0 : 3000, 0};
            // The lamp stands close to its place.
            return newest.owner == own && newest.Is(Kinds::lamps) && Distance(newest.mover.at, place) < 800;
        });
        if (!works) return "does nothing";
        // A used item may be gone, be fewer, or stay and cool down. Each of these counts.
        return SoonThere([&](const Session& session) {
            return !hasItem(session) || inBag(session)->amount < amount || framesLeft(session) > 0;
        })
                   ? ""
                   : "stays in the bag";
    }

    // Chooses a post on the map, but not the nearest one.
    void ChoosePost(Way way) {
        // Keeps the last tower of the hero's own side in the battle's order. Has later measures
        // the hero's distance to post_, so this must run before that check.
        Do([&](Session& session) {
            for (const auto& [id, unit] : session.GetBattle().Units())
                if (unit.Is(Kinds::towers) && unit.camp == UnitOf(session, own).camp) post_ = unit.mover.at;
        });
        Pass(40);
        const Vector2 post = MinimapHelper::WorldToScreen({float(post_.x) / 1000, 0, float(post_.y) / 1000});
        if (way != ByPad) return finger.Tap(post);
        // There is no finger with a gamepad, so its cursor is put on the post, and a button
        // confirms it.
        GamePadMgr::Instance().GamePadCursor.CurPos = post;
        for (const bool down : {true, false}) {
            Key("joystick button 5", down);
            Pass(3);
        }
    }

    // The gamepad blocks other devices for a while.
    void LayPadAway() {
        while (GamePadMgr::Instance().Mode.Value() != GamePadMode::None) Pass(50);
    }

    void Prepare(Way way) {
        auto& mode = SettingMgr::Instance().CurrentSetting().OperatorMode;
        if (way == Tapped) mode.SetValue(ESkillInputType::ESIT_Joystick);
        if (way == ByKey) mode.SetValue(ESkillInputType::ESIT_Click);
        // No setting selects the gamepad; moving one of its sticks halfway and back lets the
        // client notice it.
        if (way == ByPad) {
            engine.Input().PostAxis("Horizontal", 0.5f);
            Pass(3);
            engine.Input().PostAxis("Horizontal", 0);
        }
        Pass(10);
    }

    void Try(const std::vector<std::pair<Place, int>>& skills) {
        // An earlier round may have ended with the gamepad, and touches would be ignored until the
        // client has let go of it.
        LayPadAway();
        for (const auto& [way, name] : ways) {
            Prepare(way);
            for (const auto& [place, skill] : skills) {
                EXPECT_EQ(Play(place, way, skill), "") << skill << " " << name;
            }
        }
    }

    void DieAndReturn() {
        PlaceAll(-3, 1, {1, 0}, false);
        Do([&](Session& session) {
            // One blow from the foe, who stands 1 m away, is enough then. The return is brought
            // forward to one second after death, so the test needn't wait for the usual time.
            UnitOf(session, own).life = 1;
            session.Order({.kind = Command::Attack, .unit = foe, .target = own});
        });
        ASSERT_TRUE(Soon([] { return !Own()->Alive.Value(); }));
        Do([&](Session& session) {
            UnitOf(session, own).reviveFrame = session.GetBattle().Frame() + Combat::second;
        });
        ASSERT_TRUE(Soon([] { return Own()->Alive.Value(); }));
    }

    // Casts between blows, while the attack's key is held.
    void CastWhileStriking(const Place& place, int skill) {
        LayPadAway();
        Prepare(ByKey);
        // Each step is 7 client frames, or 140 ms, so the five casts fall into different moments
        // of a blow.
        for (const int phase : {0, 7, 14, 21, 28}) {
            PlaceAll(-3, 1.5f, {1, 0}, false);
            Key("space", true);
            Pass(40 + phase);
            Use(place, ByKey, {.direction = {1, 0}, .distance = 1.5f});
            EXPECT_TRUE(SoonThere(
                [&](const Session& session) {
                    return UnitOf(session, own).own->FindSkill(skill)->readyFrame >
                           session.GetBattle().Frame();
                },
                60))
                << phase;
            Key("space", false);
            Pass(3);
        }
    }

    // Drops aims, but lets go of the skill's key first. Nothing is cast then.
    void DropAims(const Place& place, int skill, int talent) {
        const char* const cancel = "joystick button 5";
        // Waits 30 client frames, which are 12 on the server, so that a mistaken cast would have
        // arrived. PlaceAll has cleared the cooldowns, so a frame in the future can only come from
        // a new cast.
        const auto expectNoCast = [&](const char* way) {
            Pass(30);
            Do([&](Session& session) {
                for (const int id : {skill, talent})
                    EXPECT_LE(UnitOf(session, own).own->FindSkill(id)->readyFrame,
                              session.GetBattle().Frame())
                        << id << " " << way;
            });
        };
        LayPadAway();
        Prepare(ByKey);
        PlaceAll(-3, 2.8f, {1, 0}, false);
        const std::pair<const char*, std::function<void(bool)>> ways[] = {
            {"X", [&](bool down) { Key("x", down); }},
            {"right mouse button", [&](bool down) { engine.Input().PostFinger(1, down, Size() / 2); }},
            {"another window", [&](bool down) { engine.Input().PostAxis("Away", down ? 1.f : 0.f); }}};
        for (const auto& [way, drop] : ways) {
            Key(place.key, true);
            Pass(15);   // longer than a tap, which always casts
            // Shows that there was an aim to drop; without it, the missing cast would prove
            // nothing.
            EXPECT_TRUE(ButtonOf(place)->SkillInput()->Show()) << way;
            drop(true);
            Key(place.key, false);
            Pass(5);
            drop(false);
            expectNoCast(way);
        }
        Prepare(ByPad);
        // Two aims are held at once, and a single cancel must drop both. The cancel button is let
        // go last, so it is still down when the others are released.
        for (const char* const button : {place.pad, talentPlace.pad, cancel}) {
            Key(button, true);
            Pass(15);
        }
        for (const char* const button : {talentPlace.pad, place.pad, cancel}) {
            Key(button, false);
            Pass(3);
        }
        expectNoCast("gamepad");
    }

    // Afterwards, the server sends everything again.
    void LoseConnection() {
        const ActorRef before = Own();
        battles->BreakConnections();
        // After the reconnection the client has a new actor for the hero, so a different reference
        // shows that the old state is gone. The button is awaited as well, because it is built
        // again.
        ASSERT_TRUE(Soon([&] { return Own() && Own() != before && ButtonOf(places[0]); }, 3000));
        Pass(20);
    }

    // Set by EnterWith; Do and Pass can't be used before that.
    DevServer::Battles* battles = nullptr;
    // The unit at which skills are aimed: the enemy hero, until MeetASoldier replaces it.
    Id foe = enemy;

private:
    int late_ = 0;      // milliseconds
    int stunned_ = 0;   // until that frame
    std::map<Id, Look> before_;
    std::set<std::pair<Id, EffectKind>> seen_;   // since the skill was used
    bool rode_ = false, others_ = false;
    // The post chosen on the map, in millimeters.
    Point post_;
};

struct SkillsRoadTest : SkillsRoad, testing::WithParamInterface<int> {};

TEST_P(SkillsRoadTest, AllSkillsOfAHeroWork) {
    // Hero 1001 gets the first talent and 1012 the last. With 1013 the list starts again, so later
    // heroes don't repeat the talent's test below.
    const int hero = GetParam(), talent = talents[(hero - 1001) % std::size(talents)];
    EnterWith(hero, talent);
    std::vector<std::pair<Place, int>> skills, enhanced;
    Do([&](Session& session) {
        // Skills without a slot have no button among the places. Enhanced forms are kept apart, as
        // they can't be used before they are bought below.
        for (const SkillSlot& slot : UnitOf(session, own).own->skills)
            if (slot.skill->slot)
                (slot.skill->form == SkillForm::enhanced ? enhanced : skills)
                    .emplace_back(places[slot.skill->slot - 1], slot.skill->id);
    });
    // The talent `shoo` is left out here because it needs a soldier as its foe, and is tried at
    // the very end.
    if (talent != shoo && hero <= 1012) skills.emplace_back(talentPlace, talent);
    if (hero == 1013) skills.emplace_back(lampPlace, handLamp);
    if (hero == 1014) skills.emplace_back(homePlace, goesHome);
    Try(skills);
    if (hero == 1001) {
        CastWhileStriking(skills[0].first, skills[0].second);
        DropAims(skills[0].first, skills[0].second, talent);
    }
    for (const auto& [place, skill] : enhanced) {
        const auto level = [&] { return ButtonOf(place)->Context()->Level.Value(); };
        // One point for the enhancement and one each for levels 4 and 5.
        Do([&](Session& session) { UnitOf(session, own).own->points = 3; });
        ASSERT_TRUE(Soon([&] { return MiddleOfButton(place, "EnhanceBtn") != Vector2(); }));
        finger.Tap(MiddleOfButton(place, "EnhanceBtn"));
        for (const int next : {4, 5}) {   // it continues from level 3
            ASSERT_TRUE(Soon([&] { return MiddleOfButton(place, "LevelUp") != Vector2(); }));
            finger.Tap(MiddleOfButton(place, "LevelUp"));
            EXPECT_TRUE(Soon([&] { return level() == next; })) << level();
        }
        Try({{place, skill}});
    }
    // Death and a new connection both make the client set up its buttons again, so the skills are
    // tried after each of them.
    if (hero == 1007 || hero == 1008 || hero == 1016) {   // heroes whose buttons change
        DieAndReturn();
        Try(enhanced.empty() ? skills : enhanced);
        LoseConnection();
        Try(enhanced.empty() ? skills : enhanced);
    }
    if (hero == 1015)
        for (const int item : {ItemType::Potion, ItemType::Lamp, 1307}) {
            LayPadAway();
            for (const auto& [way, name] : ways) {
                Prepare(way);
                EXPECT_EQ(PlayItem(way, item), "") << item << " " << name;
            }
        }
    if (talent != shoo) return;
    // Must stay last: from here on the waves run and the foe is a soldier, which would disturb the
    // other tries.
    MeetASoldier();
    Try({{talentPlace, talent}});
}
INSTANTIATE_TEST_SUITE_P(Heroes, SkillsRoadTest, testing::ValuesIn(DevServer::AllHeroes()),
                         testing::PrintToStringParamName());

// Whatever happens in between, the hero keeps walking while the player holds a key.
struct SteeringRoadThreadsTest : SkillsRoad {
    static constexpr int rider = 1007, taunts = 1003;

    // The hero's current direction, on the client and on the server.
    std::pair<Vector2, Vector2> Goes() {
        // Lets a change of direction take effect before it measures. The 25 frames that follow are
        // 500 ms, or 10 frames on the server.
        Pass(15);
        Point before, after;
        const Vector3 from = Own()->Position();
        Do([&](Session& session) { before = UnitOf(session, own).mover.at; });
        Pass(25);
        Do([&](Session& session) { after = UnitOf(session, own).mover.at; });
        // Turns a move into one of eight directions as the player sees them, or zero below 0.3 m.
        // A diagonal has about 0.71 on each axis, which is rounded to 1, so two keys give (1, 1).
        const auto rounded = [](Vector2 move) {
            const float far = move.Length(),
                        side = BattleDataManager::Instance().PlayerTeam.Value() == TeamA ? -1.f : 1.f;
            return far < 0.3f ? Vector2()
                              : Vector2(std::round(move.x / far * side), std::round(move.y / far * side));
        };
        const Vector3 move = Own()->Position() - from;
        const Point serverMove = after - before;
        return {rounded({move.x, move.z}), rounded({float(serverMove.x) / 1000, float(serverMove.y) / 1000})};
    }

    void ExpectGoing(float x, float y, const char* when) {
        // Client and server must both go there. A difference between them fails as well.
        const std::pair expected{Vector2(x, y), Vector2(x, y)};
        EXPECT_EQ(Goes(), expected) << when;
    }

    void Die() {
        // The burn is far stronger than any life and has practically no end, so the hero dies
        // wherever it is, without a foe nearby.
        Do([&](Session& session) {
            UnitOf(session, own)
                .states.push_back({.kind = EffectKind::burn,
                                   .value = 1'000'000,
                                   .until = 1 << 30,
                                   .from = foe,
                                   .since = session.GetBattle().Frame()});
        });
        ASSERT_TRUE(Soon([] { return !Own()->Alive.Value(); }));
        Pass(10);
    }

    void Return() {
        // Five server frames are enough for the test, and the hero then goes on from the arena
        // instead of from home.
        Do([&](Session& session) { UnitOf(session, own).reviveFrame = session.GetBattle().Frame() + 5; });
        ASSERT_TRUE(Soon([] { return Own()->Alive.Value(); }));
        Do([&](Session& session) { Grant(session, own, Cheat::Teleport, 0, arena); });
    }
};

TEST_F(SteeringRoadThreadsTest, ContinuesAfterInterruptions) {
    EnterWith(rider, stuns, taunts);
    int sheltered = 0;   // towers that can't be hit yet aren't shown as targets
    Do([&](Session& session) {
        for (const auto& [id, unit] : session.GetBattle().Units()) {
            if (!unit.Is(Kinds::towers)) continue;
            const auto* const tower = DynamicCharacterDirector::Find(int(id));
            ASSERT_TRUE(tower);
            // The client must mark exactly those towers that the server shelters. The count
            // afterwards makes sure that there were some, as the comparison would also hold with
            // none.
            EXPECT_EQ(tower->State.Is(STATE_GOD), unit.Has(EffectKind::sheltered)) << unit.role;
            sheltered += tower->State.Is(STATE_GOD);
        }
    });
    EXPECT_GT(sheltered, 2);
    constexpr int highGround = 1003041;
    Do([&](Session& session) { session.Order({.kind = Command::Learn, .unit = foe, .skill = highGround}); });
    PlaceAll(-3, 8, {0, 1}, false);
    // The key stays down through the taunt and the first death. No new press helps the hero, so it
    // must remember the direction by itself.
    Key("a", true);
    ExpectGoing(-1, 0, "steered");
    // Puts the enemy 4 m behind the hero, whichever side it plays on. Being taunted then means
    // turning around, which can't be mistaken for walking on.
    const int back = BattleDataManager::Instance().PlayerTeam.Value() == TeamA ? -4000 : 4000;
    Do([&](Session& session) {
        Grant(session, foe, Cheat::Teleport, 0, UnitOf(session, own).mover.at + Point{back, 0});
        session.Order({.kind = Command::Cast, .unit = foe, .skill = highGround});
    });
    ExpectGoing(1, 0, "taunted: it must hit the enemy");
    Pass(60);
    ExpectGoing(-1, 0, "free again");
    Die();
    Return();
    ExpectGoing(-1, 0, "back");
    Die();
    // Let go while the hero is dead, so a direction kept from before the death would show after
    // the return.
    Key("a", false);
    Return();
    ExpectGoing(0, 0, "let go while it was dead");

    const auto toTheMiddle = [&] {
        Do([&](Session& session) { Grant(session, own, Cheat::Teleport, 0, arena); });
    };
    toTheMiddle();
    Key("w", true);
    Key("d", true);
    ExpectGoing(1, 1, "both keys");
    toTheMiddle();
    Use(places[2], Tapped, {});   // the hero dismounts
    // Changes the hero's form while both keys are down, and only then lets go of one. The new form
    // must know about both to continue with the other.
    Pass(20);
    Key("d", false);
    ExpectGoing(0, 1, "one of them let go in the other form");
    Key("w", false);
}
}   // namespace
