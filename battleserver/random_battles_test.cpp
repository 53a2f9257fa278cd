/*
 * Plays whole battles at random and checks them after each step. One seed decides the map, the
 * setup, who comes and leaves, and what they order, so a failed battle can be repeated. After a
 * step, the units must keep the rules, and what each connected client has gathered from its
 * messages must match the battle. For that, Knowledge turns both the client's messages and a
 * complete retelling of the battle into the same kind of facts, which can then be compared.
 */
#include "base/format.h"
#include "battleserver/test_player.h"
#include "protocol/messages/battle_instance.h"
#include "protocol/messages/battle_items.h"
#include "protocol/messages/battle_results.h"
#include "protocol/messages/battle_skills.h"
#include "protocol/server_style.h"
#include <gmock/gmock.h>

// Battles in which players do whatever comes to mind. BATTLES=200 ./test battleserver Random plays that many,
// SEED=57 begins with that one.
namespace {
using namespace Combat;
using namespace GameMsg;

constexpr int players = 10;
// Odd ids from 1 to 9 are in camp 1, even ones from 2 to 10 in camp 0. Units with higher ids count
// as neutral, so About drops facts about them for both sides.
int CampOf(Id hero) { return hero > players ? neutral : int(hero % 2); }

// What a client has been told about the heroes. 0 stands for what is gone.
class Knowledge {
public:
    // A later message replaces what an earlier one said, except for states, which are counted. So
    // each message must be learned exactly once.
    void Learn(int id, std::string_view body) {
        On<MsgUserAttrib>(id, body, [&](const auto& attributes) {
            for (const auto& row : attributes.AttribInfo)
                if (row.AttributeType != MsgUserAttrib::_USERATTRIB_LIFE)   // damage changes it, too
                    facts_[{attributes.IdUser, "attribute", row.AttributeType}] = int(row.AttributeData);
        });
        On<MsgState>(id, body, [&](const auto& states) {
            // Counts instead of setting: a state added twice and removed once is still there.
            // Actions other than adding and removing change nothing.
            for (const auto& state : states.StateContent)
                if (state.Idstate / 1'000'000 != 1)   // that would be the charges of a skill
                    facts_[{Id(states.PlayerID), "states of kind", state.Idstate}] +=
                        (state.Action == MsgState::acition_add) - (state.Action == MsgState::acition_del);
        });
        On<MsgUserSkill>(id, body, [&](const auto& skills) {   // their ids end with the level
            for (const auto& skill : skills.Skill) {
                const bool isGone = skills.Action == MsgUserSkill::Delete_Skill;
                // If Data is set, it is the id that the skill has now. Dividing by 10 drops the
                // level, so 1001021 and 1001022 are the same fact, 100102.
                const Id now = skill.Data ? skill.Data : skill.IdSkill;
                facts_[{skills.IdUser, "skill", now / 10}] = isGone ? 0 : int(skill.Skilllev);
                if (isGone || skills.Action == MsgUserSkill::Switch_Skill)
                    facts_[{skills.IdUser, cooldown, skill.IdSkill / 10}] = 0;
            }
        });
        On<MsgSkillCD>(id, body, [&](const auto& cooldowns) {
            for (const auto& row : cooldowns.SkillInfo)
                facts_[{cooldowns.PlayerID, cooldown, row.SkillId / 10}] =
                    int(cooldowns.Framenum) + FramesOf(int(row.SkillCd));
        });
        On<MsgPvpBattleData>(id, body, [&](const auto& counts) {
            for (const auto& row : counts.UserData) facts_[{row.UserId, "last hits", 0}] = int(row.Data);
        });
        // Uses the same key as the running counts above, so that the two kinds of message can be
        // compared.
        On<MsgUserReconnectBaseInfo>(id, body, [&](const auto& standings) {
            for (const auto& row : standings.UserData)
                facts_[{row.UserId, "last hits", 0}] = int(row.KillMonsterNum);
        });
        On<MsgItem>(id, body, [&](const auto& items) {
            // Packs type and amount into one number: two of type 1105 make 110502. Amounts must
            // stay below 100, or different items could look the same. An amount of 0 means that
            // the item is gone.
            const auto learn = [&](const char* where, std::uint64_t item, Id type, Id amount) {
                facts_[{items.IdUser, where, Id(item)}] = amount ? int(type * 100 + amount) : 0;
            };
            if (items.IdItem && items.Action != MsgItem::ITEMACT_USE)
                learn("item", items.IdItem, items.IdItemType, items.Amount);
            for (const auto& row : items.IdItemTypeList)
                learn(items.Action == MsgItem::ITEMACT_SYNC ? "item" : "pet's item", row.Id, row.IdItemType,
                      row.Amount);
        });
    }

    // What still holds in this frame, for the heroes on one side: clients needn't know the skills of others.
    auto About(int camp, int frame) const {
        auto facts = facts_;
        // Works on a copy, as facts_ must go on growing. Zeros are dropped because a retelling
        // doesn't mention what is gone, while the client may have heard of its end. The same goes
        // for cooldowns that are over.
        std::erase_if(facts, [&](const auto& fact) {
            const auto& [hero, what, id] = fact.first;
            return !fact.second || CampOf(hero) != camp || (what == cooldown && fact.second <= frame);
        });
        return facts;
    }

private:
    // Reads the body only if the id belongs to M, so Learn can offer each message to all its
    // handlers.
    template <class M> static void On(int id, std::string_view body, auto learn) {
        if (id == receivedId<M>) learn(*TestPlayer::Read<M>(body));
    }

    static constexpr std::string_view cooldown = "cooldown until frame";
    std::map<std::tuple<Id, std::string_view, Id>, int> facts_;   // by hero, kind and id
};

struct Dice : Random {
    bool OneIn(int count) { return !Below(count); }
    // The list must not be empty: Below(0) gives 0, and the end would be dereferenced. Stepping
    // with std::next makes this work for maps, too.
    template <class List> auto& Any(List& list) {
        return *std::next(std::begin(list), Below(int(std::size(list))));
    }
};

class RandomBattle {
public:
    explicit RandomBattle(int number) : dice_{std::uint64_t(number)} {}

    void Play() {   // until the first fault
        // A negative winner means that the battle is undecided.
        while (battle_.Frame() < 3 * minute && battle_.Winner() < 0 && !testing::Test::HasFailure()) {
            for (int i = 0; i < players; ++i)
                if (!setup_.players[i].isComputer) Act(i);
            if (battle_.Frame() % (20 * second) == 1) Meet();
            session_.Step();
            for (const auto& [id, unit] : battle_.Units()) CheckRules(unit);
            for (int i = 0; i < players; ++i)
                if (guests_[i].client) CheckClient(guests_[i], *battle_.Find(Battle::HeroOf(i)));
        }
    }

private:
    // The client and what it knows go together: whoever comes back is told everything anew, so old
    // facts would be counted twice.
    struct Guest {
        std::unique_ptr<NearPlayer> client;   // null: not there
        Knowledge known;
        int item = 0;        // what they buy at the moment: often several of it
        int nextFrame = 0;   // when they do something again
    };

    Session::Setup AnySetup() {
        Session::Setup setup;
        setup.random = dice_.Next();
        setup.hasQuickSkills = dice_.OneIn(3);
        for (int i = 0; i < players; ++i) {
            // Player 0 is never a computer, so at least one client can be checked in each battle.
            const bool isComputer = i && dice_.OneIn(3);
            setup.tokens.push_back(isComputer ? "" : "t");
            // Lists in braces are evaluated from left to right, so the dice are thrown in a fixed
            // order. With another order, the same seed would give another battle.
            setup.players.push_back({.uid = std::to_string(i),
                                     .hero = dice_.Any(content_.heroes).id,
                                     .talent = dice_.Any(content_.talents).id,
                                     .pet = dice_.Below(12),
                                     .camp = CampOf(Battle::HeroOf(i)),
                                     .isComputer = isComputer,
                                     .lampItem = dice_.Any(content_.units).item,
                                     .runes = {.cooldownReduction = dice_.Below(3000)}});
            for (const RuneNumbers& skill : content_.runeSkills)
                if (dice_.OneIn(3)) setup.players[i].runes.skills.push_back(skill.id);
        }
        return setup;
    }

    // Players come, leave and return, and order something every now and then.
    void Act(int player) {
        Guest& guest = guests_[player];
        if (battle_.Frame() < guest.nextFrame) return;
        // The inner throw limits the outer one, so waits are mostly short but can come close to 3
        // s.
        guest.nextFrame = battle_.Frame() + dice_.Below(1 + dice_.Below(3 * second));
        if (!guest.item || dice_.OneIn(150)) guest.item = dice_.Any(content_.items).id;
        if (!guest.client) {
            guest.client = std::make_unique<NearPlayer>(session_, mapName_);
            guest.client->LogIn(setup_.players[player].uid, "t");
            guest.client->Load();
            guest.client->map.SetCamp(setup_.players[player].camp);
        } else if (dice_.OneIn(200)) {
            // Leaves without a word to the session. The next time this player acts, a new client
            // logs in.
            guest.client.reset();
            guest.known = {};
        } else
            session_.Order(AnyCommand(*battle_.Find(Battle::HeroOf(player)), guest.item));
    }

    Command AnyCommand(const Unit& hero, int item) {
        static constexpr Cheat cheats[] = {Cheat::ClearCooldown, Cheat::ResetLevel, Cheat::AddBuff};
        // The hero itself is in the list, so there is something to choose even if nobody is near.
        std::vector<const Unit*> near{&hero};
        ForEachNear(battle_.Units(), hero.mover.at, 12'000, ~0,
                    [&](const Unit& unit) { near.push_back(&unit); });
        const Unit& target = *dice_.Any(near);
        const Point aside{dice_.Below(4000) - 2000, dice_.Below(4000) - 2000};
        const SkillSlot& slot = dice_.Any(hero.own->skills);
        // Relies on Cheat coming right after the ordinary kinds: Below(Cheat) leaves it out, and
        // one more lets it in for practice.
        const int kind = dice_.Below(isPractice_ ? Command::Cheat + 1 : Command::Cheat);
        return {.kind = dice_.OneIn(6) ? Command::Buy : Command::Kind(kind),
                .unit = hero.id,
                .face = Face(dice_.Below(65536)),
                .place = dice_.OneIn(5) ? hero.home : target.mover.at + aside,
                .target = target.id,
                .skill = Battle::IsReplaced(hero, slot) ? 0 : slot.CurrentId(),   // it has no button then
                .itemType = item,
                .item = dice_.Any(hero.own->bag).id,
                .cheat = dice_.Any(cheats)};
    }

    // Everybody comes to the same place, richer and stronger than before, so that more happens.
    void Meet() {
        const Point place = dice_.Any(battle_.Units()).second.mover.at;
        // All ten heroes come, including those of computers and of players who aren't there at the
        // moment.
        for (Id hero = 1; hero <= players; ++hero)
            for (const auto& [cheat, amount] :
                 {std::pair(Cheat::Money, battle_.Find(hero)->own->gold + dice_.Below(9000)),
                  {Cheat::UpLevel, dice_.Below(3)},
                  {Cheat::Teleport, 0}})
                session_.Order({.kind = Command::Cheat,
                                .unit = hero,
                                .place = place + Point{dice_.Below(5000), dice_.Below(5000)},
                                .cheat = cheat,
                                .amount = amount});
    }

    void CheckRules(const Unit& unit) {
        if (!unit.IsAlive()) return;
        EXPECT_TRUE(unit.life > 0 && unit.life <= unit.now.maxLife) << "life" << Of(unit);
        EXPECT_TRUE(unit.mana >= 0 && unit.mana <= unit.now.maxMana) << "mana" << Of(unit);
        // Units that can't move are left out, as the ground they stand on needn't be free.
        if (unit.now.speed) EXPECT_TRUE(map_.IsFree(unit.mover.at)) << "place" << Of(unit);
        if (!unit.IsHero()) return;
        // Gold plus the full price of what is in the bag can't exceed what was ever earned: 500
        // gold and two items at 50 need at least 600. It may be less, since items get used up.
        int value = unit.own->gold;
        for (const BagItem& place : unit.own->bag) value += place.item ? place.item->price * place.amount : 0;
        EXPECT_LE(value, unit.own->goldEarned) << "gold and items" << Of(unit);
    }

    // The player's client must know what is, as one that logs in just now.
    void CheckClient(Guest& guest, const Unit& hero) {
        NearPlayer& client = *guest.client;
        client.Hear();
        // Takes the messages out of the client, so that none is learned again in the next frame.
        // This also happens before the client is synced, or those facts would be missing later.
        for (const auto& [id, body] : std::exchange(client.heard, {})) guest.known.Learn(id, body);
        const int frame = battle_.Frame();
        if (!client.synced) return;
        EXPECT_EQ(int(client.map.Frame()), frame) << "the player" << Of(hero);
        for (const auto& [id, unit] : battle_.Units()) {
            const MoverPlace* const place = client.map.Find(id);
            EXPECT_TRUE(place && place->at == unit.mover.at) << "place" << Of(unit);
            if (!unit.IsAlive() || unit.Is(Kinds::untouchable)) continue;
            int cause = 0;
            EXPECT_EQ(client.map.IsVisible(int(hero.id), int(id), cause), battle_.Sees(hero, unit))
                << Of(unit);
            // Clients learn of regained life once a second.
            if (frame - unit.hurtAt > second && (frame + int(id)) % second == 0)
                EXPECT_EQ(client.life[id], unit.life) << "life" << Of(unit);
        }
        if (frame % second) return;
        Knowledge truth;
        // Produces what a client that logs in now would be told, but hands it to truth instead of
        // sending it.
        ClientNews news(battle_, setup_.players,
                        [&](int id, std::string_view body, Id) { truth.Learn(id, body); });
        news.TellEverything(hero.id, true);
        // The standings are a separate message, so they are learned here by hand.
        truth.Learn(receivedId<MsgUserReconnectBaseInfo>, SerializeAsServer(*news.Standings()));
        EXPECT_THAT(guest.known.About(hero.camp, frame), testing::ContainerEq(truth.About(hero.camp, frame)))
            << "for the player" << Of(hero);
    }

    std::string Of(const Unit& unit) const {
        return Format(" of {0}, a {1}, in frame {2}", unit.id, unit.role, battle_.Frame());
    }

    // The order of these members matters. The dice come first because the map, the mode and the
    // setup are drawn from them, and the session needs content, map and setup. The guests come
    // last, so that their clients are destroyed before the session they use.
    Dice dice_;
    const Content& content_ = TestBattle::Content();
    const std::string mapName_ = dice_.OneIn(2) ? "SingleWay1v1" : "BattleScene5V5";
    const WalkMap map_{TestBattle::MapText(mapName_)};
    const bool isPractice_ = dice_.OneIn(4);
    const Session::Setup setup_ = AnySetup();
    Session session_{content_, map_, setup_};
    const Battle& battle_ = session_.GetBattle();
    std::array<Guest, players> guests_;
};

// Text that isn't a number counts as 0, as atoi gives that.
int Number(const char* name, int otherwise) {
    const char* const value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

TEST(RandomBattles, KeepTheRulesAndTheClientsInSync) {
    // SEED=57 with BATTLES=200 plays the battles 57 to 256, unless one fails. The trace names the
    // battle, so it can be played again alone with its number as SEED and BATTLES=1.
    const int first = Number("SEED", 1), last = first + Number("BATTLES", 3);
    for (int seed = first; seed < last && !HasFailure(); ++seed) {
        SCOPED_TRACE(Format("battle {0}", seed));
        RandomBattle(seed).Play();
    }
}
}   // namespace
