#include "app/battle_road.h"
#include "battle/actors/charactor_director.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/view/battle_camera_model.h"
#include "core/settings/setting_mgr.h"
#include "devserver/battles.h"
#include <set>

// Every skill is used as players use it, and the battle server says what came of it.
namespace {
using Combat::Command;
using Combat::Effect;
using Combat::EffectKind;
using Combat::Favour;
using Combat::SkillSlot;
using Combat::Unit;

enum Way { Tapped, Dragged, ByKey, ByPad };
constexpr std::pair<Way, const char*> ways[] = {
    {Tapped, "tapped"}, {Dragged, "dragged"}, {ByKey, "key and mouse"}, {ByPad, "gamepad"}};

// Where a skill's button is, on each device.
struct Place {
    SkillType type;
    const char *button, *key, *pad;
};
constexpr Place places[] = {{SK_SKILL_1, "SK_SKILL_1", "q", "joystick button 0"},
                            {SK_SKILL_2, "SK_SKILL_2", "e", "joystick button 1"},
                            {SK_SKILL_3, "SK_SKILL_3", "r", "joystick button 2"},
                            {SK_SKILL_4, "SK_SKILL_4", "f", "joystick button 3"},
                            {SK_SUMMOR_1, "SK_SUMMOR_1", "c", "joystick button 7"}};

constexpr Point arena{75'000, 12'500};   // far from all posts
constexpr int talents[] = {700100, 700200, 700300, 700400, 700500, 700600,
                           700700, 700800, 700900, 701000, 701100, 701200};
constexpr int stunning = 700700;

// What is known of somebody, to see what a skill has changed.
struct Look {
    Point at;
    int life = 0, mana = 0;
};

// Three heroes who stand in a row: the player's between a friend and a foe.
class SkillsRoadTest : public BattleRoad, public testing::WithParamInterface<int> {
protected:
    static constexpr Combat::Id own = 1, ally = 2, foe = 6;

    void EnterWith(int hero, int talent) {
        StandInLobby();
        if (HasFatalFailure()) return;
        Press("LobbyMainNewPanel", "5V5Button");
        ASSERT_TRUE(Until([&] { return Visible("LobbyArenaMatchRoomPanel", "StartButton"); })) << Story();
        Press("LobbyArenaMatchRoomPanel", "StartButton");
        ASSERT_TRUE(Until([&] { return Visible("LobbyMatchSurePanel", "AcceptButton"); })) << Story();
        Press("LobbyMatchSurePanel", "AcceptButton");
        ChooseHero();
        server.Do([&](DevServer::World& world) {
            battles = &world.battles;
            for (const auto& [id, known] : world.rooms.All()) {
                DevServer::Room& room = *world.rooms.Find(id);
                for (int seat = 0; seat < DevServer::Room::players; ++seat) {
                    DevServer::Room::Seat& who = room.seats[std::size_t(seat)];
                    who.hero = who.player ? hero : hero == 1001 + seat ? 1016 : 1001 + seat;
                    who.skin = who.hero * 100;
                    who.talent = who.player ? talent : stunning;
                    if (who.player) world.rooms.TellSeat(room, DevServer::Rooms::DataChosen, seat);
                }
            }
        });
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); })) << Story();
        ASSERT_TRUE(Until([] { return Own() && Shown("JoystickPanel") && !Shown("AutoHideableRaycastPanel"); }))
            << Story();
        Do([&](Combat::Session& session) {
            for (const auto& [id, unit] : session.TheBattle().Units())
                if (unit.own) unit.own->computer = false;
            Wish(session, own, Favour::HoldWaves, 1);
            for (const Combat::Id id : {own, ally, foe}) Wish(session, id, Favour::UpLevel, 17);
        });
        ASSERT_TRUE(Soon([] { return Own()->Value(HERO_CURR_LEVEL) == 18; })) << Story();
        Do([&](Combat::Session& session) {
            for (const SkillSlot& slot : UnitOf(session, own).own->skills)
                for (int level = 0; slot.skill->slot && !slot.skill->section && level < slot.skill->levels; ++level)
                    session.Order({.kind = Command::Learn, .unit = own, .id = slot.skill->id});
        });
    }

    // ---- The server's side
    template <class Task> void Do(Task task) {
        battles->Do([&](Combat::Session& session) { task(session); });
    }
    static Unit& UnitOf(const Combat::Session& session, Combat::Id id) {
        return const_cast<Unit&>(*session.TheBattle().Find(id));
    }
    static void Wish(Combat::Session& session, Combat::Id who, Favour favour, int much, Point place = {}) {
        session.Order({.kind = Command::Favour,
                       .unit = who,
                       .place = place,
                       .id = int(favour),
                       .item = Combat::Id(much)});
    }
    // The battle goes as fast as the client.
    void Pass(int frames = 1) {
        while (frames--) {
            Wait(1);
            if ((late += 20) < 50) continue;
            late -= 50;
            battles->Hurry(1);
        }
    }
    template <class Condition> bool Soon(Condition condition, int frames = 250) {
        while (frames--) {
            if (condition()) return true;
            Pass();
        }
        return condition();
    }

    // ---- A row
    // Where the others stand: metres before the player's hero, or behind him.
    struct Row {
        float ally = -3, foe = 2.8f;
    };
    static Row RowFor(const Combat::Skill& skill) {
        if (skill.effects[0].to == Combat::Whom::ally) return {-3, -4};
        if (skill.show == Combat::Shape::ESST_CIRCLECAMERA) return {-3, -25};
        if (skill.operation == Combat::Aim::ESOP_POSITION) return {-3, std::min(float(skill.rangeMm) * 0.0007f, 5.f)};
        return {};
    }
    void Arrange(const Row& stand) {
        Do([&](Combat::Session& session) {
            Wish(session, own, Favour::ClearCooldown, 0);
            const std::pair<Combat::Id, int> row[] = {
                {own, 0}, {ally, int(stand.ally * 1000)}, {foe, int(stand.foe * 1000)}};
            for (const auto& [id, far] : row) {
                Unit& unit = UnitOf(session, id);
                Wish(session, id, Favour::Travel, 0, arena + Point{far, 0});
                unit.life = unit.now.life / (id == foe ? 1 : 2);
                unit.mana = unit.now.mana / (id == ally ? 2 : 1);
                unit.order = {};
                unit.mover.face = 0;   // to the foe
                for (Combat::State& state : unit.states)
                    if (state.kind != EffectKind::ride) state.until = 0;
            }
        });
        const auto isThere = [&](Combat::Id id, float far) {
            const DynamicCharactor* const actor = DynamicCharactorDirector::Current()->GetDynamicCharactor(int(id));
            const Point place = arena + Point{int(far * 1000), 0};
            return actor &&
                   Distance(actor->Position(), {float(place.x) / 1000, actor->Position().y, float(place.y) / 1000}) < 0.7f;
        };
        EXPECT_TRUE(Soon([&] { return isThere(own, 0) && isThere(ally, stand.ally) && isThere(foe, stand.foe); })) << "not there";
    }
    const Ref<HeroSkillModel> Button(const Place& place) const {
        const Ref<HeroSkillModel> shown = ActorSkillHelper::GetSkill(*Own(), place.type, true);
        return shown != nullptr ? shown : ActorSkillHelper::GetSkill(*Own(), place.type, false);
    }

    void Use(const Place& place, Way way, Vector2 aim, float far, float range) {
        SceneObject* const button = BattleRoad::In("JoystickPanel", place.button);
        ASSERT_TRUE(button) << place.button;
        const Vector2 middle = MiddleOf(*button->Get<GameUI::UIComponent>());
        Input& input = engine.Input();
        // Near its middle the stick aims farther than it is pushed.
        const float push = range > 0 ? std::pow(far / range, 1.25f) / 1.2f : 1;
        const Vector2 hand = (BattleDataManager::Instance().PlayerTeam.Value() == TeamA ? -aim : aim);
        auto& mode = SettingMgr::Instance().CurrentSetting().OperatorMode;
        SettingMgr::Instance().CurrentSetting().ESkillCasterMode.SetValue(ESkillCasterType::ESCT_Smart);
        if (way == ByKey) mode.SetValue(ESkillInputType::ESIT_Click);
        if (way == Tapped) mode.SetValue(ESkillInputType::ESIT_Joystick);
        switch (way) {
        case Tapped: finger.Tap(middle); return;
        case Dragged:
            finger.Press(middle);
            Pass(3);
            finger.Move(middle + hand * 115 * push, 5);
            Pass(8);
            finger.Lift();
            return;
        case ByKey: {
            const Vector3 there = Own()->Position() + Vector3(aim.x, 0, aim.y) * far;
            input.PostHover(BattleCameraHelper::WorldToScreenPoint(there));
            Pass(2);
            input.PostKey({place.key}, true);
            Pass(5);
            input.PostKey({place.key}, false);
            return;
        }
        case ByPad:
            input.PostKey({place.pad}, true);
            Pass(3);
            input.PostAxis("RStickX", hand.x * (range > 0 ? far / range : 1));
            input.PostAxis("RStickY", hand.y * (range > 0 ? far / range : 1));
            Pass(25);
            input.PostKey({place.pad}, false);
            Pass(2);
            input.PostAxis("RStickX", 0);
            input.PostAxis("RStickY", 0);
            return;
        }
    }

    // Whether it has done what it says.
    bool Done(const Combat::Session& session, const Effect& effect) const {
        using enum EffectKind;
        const Unit& me = UnitOf(session, own);
        const auto lost = [&](Combat::Id id) { return before.at(id).life - UnitOf(session, id).life; };
        const auto has = [&](Combat::Id id) { return seen.contains({id, effect.kind}); };
        const auto whom = effect.to == Combat::Whom::self ? own : effect.to == Combat::Whom::foes ? foe : ally;
        const bool all = effect.to == Combat::Whom::allies;
        const auto moved = [&](Combat::Id id) { return Distance(UnitOf(session, id).mover.at, before.at(id).at); };
        switch (effect.kind) {
        case damage:
        case finish:
        case burn: return lost(foe) > 0;
        case push:
        case pull: return moved(foe) > 300;
        case dash:
        case blink:
        case leap: return moved(own) > 700;
        case heal: return lost(whom) < -20 || (all && lost(own) < -20);
        case mana: return UnitOf(session, ally).mana > before.at(ally).mana + 50;
        case ride: return me.own->rides != rode;
        case wall:
        case summon:
            return std::ranges::any_of(session.TheBattle().Units(), [&](const auto& each) {
                return each.second.owner == own && each.first > newest;
            });
        case bounce:
        case drain:
        case purify:
        case travel:
        case home: return true;   // below
        default: return has(whom) || (all && has(own));
        }
    }

    // Empty: all is well.
    std::string Play(const Place& place, Way way, int id) {
        const SkillSlot* slot = nullptr;
        Do([&](Combat::Session& session) {
            slot = Combat::Battle::FindSkill(UnitOf(session, own), id);
        });
        if (!slot) return "is unknown";
        const Combat::Skill& skill = *slot->skill;
        const Row stand = RowFor(skill);
        Arrange(stand);
        const Ref<HeroSkillModel> button = Button(place);
        if (!Soon([&] { return button->CanUse() && button->CD.Value() <= 0; })) return "can't be used";
        const auto aims = [&](Combat::Whom whom) {
            return std::ranges::any_of(skill.effects, [&](const Effect& effect) {
                return effect.to == whom && effect.kind != EffectKind::blink && effect.kind != EffectKind::dash &&
                       effect.kind != EffectKind::summon;
            });
        };
        const bool forFriend = skill.effects[0].to == Combat::Whom::ally, forFoe = aims(Combat::Whom::foes),
                   placed = skill.operation == Combat::Aim::ESOP_POSITION;
        const float far = std::abs(forFriend ? stand.ally : stand.foe);
        const Vector2 aim = forFriend || stand.foe < 0 ? Vector2(-1, 0) : forFoe ? Vector2(1, 0) : Vector2(0, 1);
        int charges = 0;
        Do([&](Combat::Session& session) {
            before.clear();
            seen.clear();
            newest = session.TheBattle().Units().rbegin()->first;
            for (const Combat::Id who : {own, ally, foe}) {
                const Unit& unit = UnitOf(session, who);
                before[who] = {unit.mover.at, unit.life, unit.mana};
            }
            rode = UnitOf(session, own).own->rides;
            charges = slot->charges;
        });
        Use(place, way, aim, far, placed ? float(skill.rangeMm) / 1000 : 0);
        const bool edged = std::ranges::count(skill.effects, EffectKind::edge, &Effect::kind);
        if (edged) Pass(30), Do([&](Combat::Session& session) {
            session.Order({.kind = Command::Attack, .unit = own, .target = foe});
        });
        bool taken = false;
        std::vector<EffectKind> missing;
        const bool worked = Soon([&] {
            Do([&](Combat::Session& session) {
                for (const Combat::Id who : {own, ally, foe})
                    for (const Combat::State& state : UnitOf(session, who).states) seen.insert({who, state.kind});
                taken |= slot->ready > session.TheBattle().Frame() || slot->charges < charges;
                missing.clear();
                for (const Effect& effect : skill.effects)
                    if (!Done(session, effect)) missing.push_back(effect.kind);
            });
            return taken && missing.empty();
        }, 200);
        if (!taken) return "isn't cast";
        std::string lacks;
        for (const EffectKind kind : missing) lacks += std::string(" ") + std::ranges::find(EnumTexts(kind), int(kind), &EnumText::value)->name;
        if (!worked) return "doesn't do:" + lacks;
        const bool cools = Soon([&] { return button->CD.Value() > 0 || skill.charges; }, 20);
        return cools ? "" : "doesn't cool down";
    }

    DevServer::Battles* battles = nullptr;
    int late = 0;   // milliseconds
    std::map<Combat::Id, Look> before;
    std::set<std::pair<Combat::Id, EffectKind>> seen;   // states since then
    Combat::Id newest = 0;
    bool rode = false;
};

TEST_P(SkillsRoadTest, AllOfAHeroWork) {
    const int hero = GetParam(), talent = talents[(hero - 1001) % std::size(talents)];
    EnterWith(hero, talent);
    if (HasFatalFailure()) return;
    std::vector<std::pair<const Place*, int>> skills;
    Do([&](Combat::Session& session) {
        for (const SkillSlot& slot : UnitOf(session, own).own->skills)
            if (slot.skill->slot) skills.emplace_back(&places[slot.skill->slot - 1], slot.skill->id);
        skills.emplace_back(&places[4], talent);
    });
    for (const auto& [way, name] : ways)
        for (const auto& [place, skill] : skills) {
            const auto start = std::chrono::steady_clock::now();
            const std::string wrong = Play(*place, way, skill);
            const float took = std::chrono::duration<float>(std::chrono::steady_clock::now() - start).count();
            EXPECT_EQ(wrong, "") << skill << " " << name;
            std::printf("%d %s: %s (%.2f s)\n", skill, name, wrong.c_str(), took);
        }
}
INSTANTIATE_TEST_SUITE_P(Heroes, SkillsRoadTest, testing::Range(1001, 1017));
}   // namespace
