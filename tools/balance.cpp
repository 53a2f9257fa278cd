/*
 * Plays many battles on several threads, gathers one Outcome from each and prints statistics about
 * them. main reads the content, the map and perhaps a room; a worker takes the next index, Draw
 * derives the setup from it, and Play steps the battle to its end while the battle reports events
 * to the Outcome. The workers share the content, the map and the room as constant input and an
 * atomic counter, and each result has its own element. The reports start once all workers have
 * been joined, and they need at least one battle.
 */
#include "base/fields_json.h"
#include "battle/offline/simulate_lobby_data.h"
#include "battleserver/line_up.h"
#include "tools/balance_player.h"
#include <algorithm>
#include <atomic>
#include <ctime>
#include <fmt/format.h>
#include <fstream>
#include <thread>

// balance [five|fire|lane|duel|guide] [BATTLES] [player|beginner]: plays battles without drawing them, and
// reports whether they are fair and fun. Run it after each change of a number in content/, from the project's
// folder:
//
//     tools/content.py && tools/build -p release balance && build/release/balance five 300
//
// The computer plays all heroes, which are chosen at random as for any match. With "player", somebody who
// knows the game controls the first one, and with "beginner" somebody who plays for the first time. "guide"
// is the first whole battle of new players, which two out of three beginners should win. A battle always has
// the same heroes and random numbers, so two runs differ only by what was changed.
namespace Combat {
namespace {
// One choice of the command line. The number of players is that of both sides together; without a
// room, Draw picks the heroes.
struct Match {
    const char *name, *map;
    int players;
    bool quick = false;
    const char* room = nullptr;   // the file that defines who plays there
};

constexpr Match matches[] = {{"five", "BattleScene5V5", 10},
                             {"fire", "BattleScene5V5", 10, true},
                             {"lane", "SingleWay1v1", 10},
                             {"duel", "SingleWay1v1", 2},
                             {"guide", "BattleScene5V5", 10, false, "NewPlayerMap5V5"}};
// A battle that is cut off here keeps the winner -1, which TellBattles counts as "without an end".
constexpr int maxFrames = 40 * minute;   // a battle that lasts longer will never end

// The result of one battle.
struct Outcome : Audience {
    // Play fills this in when the battle is over, except for the idle seconds, which it counts on
    // the way.
    struct Fighter {
        int hero = 0, camp = 0, level = 0, experience = 0, earned = 0, idle = 0;   // idle: seconds
        HeroStatistics statistics;
    };

    int frames = 0, winner = -1;
    std::vector<Fighter> fighters;
    std::map<int, int> leads;                    // side A's lead in gold, by minute
    std::map<int, int> cast, bought, fallen;     // how often, by id
    int firstPost = 0, posts = 0, drowned = 0;   // posts that fell, and those that the tide destroyed
    double seconds = 0, slowest = 0;             // of processor time
    // Points to a local variable of Play, which sets it after Begin and clears it before
    // returning. OnKill needs it for the frame and the killer.
    const Battle* battle = nullptr;

    void OnActionStage(const Unit& unit, const Action& action, SkillStage stage) override {
        if (unit.IsHero() && stage == SK_CAST && action.skill) ++cast[action.skill->id];
    }

    void OnItemChange(const Unit&, const BagItem& item, int before) override {
        // Only a growing amount counts; using up part of a stack is reported as a change as well,
        // but not as a purchase.
        if (item.amount > before) ++bought[item.item->id];
    }

    // Counts units of all kinds by role. TellBattles looks for the base in here, and PrintRare for
    // the creatures.
    void OnDeath(const Unit& unit, int) override { ++fallen[unit.role]; }

    void OnKill(const Kill& kill) override {
        if (kill.kind != Building) return;
        // posts++ yields the old count, so only the first post sets the frame.
        if (!posts++) firstPost = battle->Frame();
        const Unit* const attacker = battle->Find(kill.killer);
        // The killer may no longer be found. A post whose killer is a home counts as destroyed by
        // the tide.
        drowned += attacker && attacker->kind == EROLE_HOME;
    }
};

// The clock of the calling thread alone, so neither waiting nor the battles of other threads
// count.
double ProcessorTime() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// Six of each kind, at level three, as players have them after some weeks.
Runes RunesFor(const Hero& hero) {
    // Magic above zero selects the magic set, otherwise the one with attack and critical hits;
    // life and speed are the same in both.
    const bool usesMagic = hero.values.magic > 0;
    return {.attack = usesMagic ? 0 : 900,
            .life = 10'800,
            .magic = usesMagic ? 1260 : 0,
            .cooldownReduction = usesMagic ? 600 : 0,
            .criticalHits = usesMagic ? 0 : 810,
            .speed = 162};
}

// Everything random follows from the number, so battle 3 has the same setup in each run. The
// heroes are drawn from a seed of their own, here 3 * 7919 = 23757, while the battle itself gets
// 3.
Setup Draw(const Content& content, const Match& match, const std::vector<Roomer>& room, int number,
           bool withPlayer) {
    Random random{std::uint64_t(number) * 7919};
    Setup setup{.random = std::uint64_t(number), .hasQuickSkills = match.quick};
    std::vector<int> taken, sides[2];
    for (int i = 0; i < match.players; ++i) {
        // Without a room the first half is side 0: of ten players, 0 to 4 against 5 to 9. A room
        // must list at least as many roomers as the match has players.
        const RoomerInfo roomer =
            room.empty() ? RoomerInfo{.camp = i >= match.players / 2} : room[i].roomerInfo;
        // A room may prescribe the hero; 0 means that one is drawn. DrawHero is given the heroes
        // chosen so far, overall and on this side, so both lists must be updated before the next
        // turn.
        const DrawnHero drawn = roomer.heroId ? DrawnHero{roomer.heroId, roomer.geniusSkillId}
                                              : DrawHero(content, taken, sides[roomer.camp], random);
        taken.push_back(drawn.hero);
        sides[roomer.camp].push_back(drawn.hero);
        const RuneInfo& runes = roomer.runeInfo;
        setup.players.push_back(
            {.hero = drawn.hero,
             .talent = drawn.talent,
             .camp = roomer.camp,
             .isComputer = i || !withPlayer,
             .runes = {.attack = runes.attack, .life = runes.health, .magic = runes.magicAttack}});
    }
    // A room brings its own runes, which stay as they are.
    if (withPlayer && room.empty()) setup.players[0].runes = RunesFor(*content.FindHero(taken[0]));
    return setup;
}

using Decide = std::vector<Command> (BalancePlayer::*)();

// Steps one battle until somebody wins or maxFrames is reached. The first hero gets commands from
// `decide` only if the setup doesn't leave it to the computer, and then on every fifth frame.
Outcome Play(const Content& content, const WalkMap& map, const Setup& setup, Decide decide) {
    Outcome outcome;
    Battle battle(content, map, setup, outcome);
    battle.Begin();
    outcome.battle = &battle;
    BalancePlayer player(battle, battle.HeroOf(0));
    struct Stand {
        Point at;
        int since = 0;
    };
    std::vector<Stand> stands(setup.players.size());
    outcome.fighters.resize(setup.players.size());
    while (battle.Winner() < 0 && battle.Frame() < maxFrames) {
        const bool playerActs = !setup.players[0].isComputer && battle.Frame() % 5 == 0;
        const std::vector<Command> commands = playerActs ? (player.*decide)() : std::vector<Command>();
        // The commands are already decided here, so the player's thinking isn't part of the
        // measured step.
        const double before = ProcessorTime();
        battle.Step(commands);
        const double stepSeconds = ProcessorTime() - before;
        outcome.seconds += stepSeconds;
        outcome.slowest = std::max(outcome.slowest, stepSeconds);

        const int frame = battle.Frame();
        // The test for a full second is part of the loop's condition, so in other frames the body
        // doesn't run at all.
        for (std::size_t i = 0; i < stands.size() && frame % second == 0; ++i) {
            const Unit& hero = *battle.Find(battle.HeroOf(int(i)));
            if (frame % minute == 0)
                outcome.leads[frame / minute] += hero.camp ? -hero.own->goldEarned : hero.own->goldEarned;
            constexpr int nearMm = 2000, idleFrames = 10 * second;
            // Whoever is dead, fought or was hurt in the last ten seconds, or is more than 2000 mm
            // from the remembered place isn't idle. The distance is taken from that place and not
            // from the last second, so slow walking counts as moving too.
            const bool isBusy = !hero.IsAlive() ||
                                std::max(hero.foughtAt, hero.hurtAt) > frame - idleFrames ||
                                Distance(hero.mover.at, stands[i].at) > nearMm;
            if (isBusy) stands[i] = {hero.mover.at, frame};
            // Adds one for each second beyond the first ten: a hero last busy at second 20 who
            // stands until second 35 gets 5, for the seconds 31 to 35.
            outcome.fighters[i].idle += frame - stands[i].since > idleFrames;
        }
    }
    // The battle ends with this function, but the outcome outlives it.
    outcome.battle = nullptr;
    // Creates an entry, even for those that nobody beat.
    for (const Den& den : battle.Dens()) outcome.fallen[den.row->id];
    outcome.frames = battle.Frame();
    outcome.winner = battle.Winner();
    for (std::size_t i = 0; i < stands.size(); ++i) {
        const Unit& hero = *battle.Find(battle.HeroOf(int(i)));
        Outcome::Fighter& fighter = outcome.fighters[i];
        // Replaces the whole entry, so the idle seconds counted above have to be passed on.
        fighter = {hero.role,    hero.camp,           hero.level, hero.own->experience, hero.own->goldEarned,
                   fighter.idle, hero.own->statistics};
        // Adds what the earlier levels took, so that heroes of different levels can be compared:
        // at level 3, the amounts for levels 1 and 2.
        for (int level = 1; level < hero.level; ++level)
            fighter.experience += battle.ExperienceForNextLevel(level);
    }
    return outcome;
}

// ---- Evaluation

double Minutes(const Outcome& battle) { return double(battle.frames) / minute; }

// A condition counts as 0 or 1, so its mean is a share. The battles must not be empty, because
// their number is the divisor.
template <class Value> double Mean(const std::vector<Outcome>& battles, Value value) {
    double sum = 0;
    for (const Outcome& battle : battles) sum += double(value(battle));
    return sum / double(battles.size());
}

void TellBattles(const std::vector<Outcome>& battles) {
    std::vector<double> minutes;
    for (const Outcome& battle : battles) minutes.push_back(Minutes(battle));
    std::ranges::sort(minutes);
    const auto percentile = [&](int percent) {
        // Needs the sorted list and rounds the index down: of 100 battles, the median is element
        // 99 * 50 / 100 = 49.
        return minutes[(minutes.size() - 1) * std::size_t(percent) / 100];
    };
    const auto share = [&](auto condition) { return 100 * Mean(battles, condition); };
    fmt::print(
        "  minutes     {:.1f}, most from {:.1f} to {:.1f}; 12 to 20: {:.0f} %, shorter {:.0f} %; without an "
        "end: {}\n",
        percentile(50), percentile(10), percentile(90),
        share([](const Outcome& each) { return Minutes(each) >= 12 && Minutes(each) <= 20; }),
        share([](const Outcome& each) { return Minutes(each) < 12; }),
        std::ranges::count(battles, -1, &Outcome::winner));
    fmt::print("  won         by side A {:.0f} %, by blows rather than by the tide {:.0f} %",
               share([](const Outcome& each) { return each.winner == 0; }),
               share([](const Outcome& each) { return each.fallen.contains(UnitRole::Base); }));
    for (const int atMinute : {5, 10}) {
        int leadCount = 0, winCount = 0;
        for (const Outcome& battle : battles) {
            const auto lead = battle.leads.find(atMinute);
            // Battles that were over before this minute, or in which both sides had the same, tell
            // nothing and aren't part of the divisor.
            if (lead == battle.leads.end() || !lead->second) continue;
            ++leadCount;
            // The comparison in brackets gives the side in front: a lead of -300 gives 1, which is
            // side B. A battle without a winner has -1 and matches neither.
            winCount += battle.winner == (lead->second < 0);
        }
        if (leadCount)
            fmt::print(", by who has more gold at minute {} {:.0f} %", atMinute, 100. * winCount / leadCount);
    }
    fmt::print("\n  posts       {:.1f} fall, {:.1f} of them to the tide, the first at {:.1f}\n",
               Mean(battles, [](const Outcome& each) { return each.posts; }),
               Mean(battles, [](const Outcome& each) { return each.drowned; }),
               Mean(battles, [](const Outcome& each) { return double(each.firstPost) / minute; }));
    // Each battle counts alike, however long it was, and the slowest step is the mean of each
    // battle's slowest, not the slowest of all.
    fmt::print("  a step      {:.3f} ms, the slowest {:.1f}\n",
               Mean(battles, [](const Outcome& each) { return each.seconds * 1000 / each.frames; }),
               Mean(battles, [](const Outcome& each) { return each.slowest * 1000; }));
}

// Whether battles go well for the player, and whether the player can turn them.
void PrintPlayer(const std::vector<Outcome>& battles) {
    const auto mean = [&](int HeroStatistics::* field) {
        return Mean(battles, [&](const Outcome& each) { return each.fighters[0].statistics.*field; });
    };
    int won = 0, behind = 0, turned = 0;
    for (const Outcome& battle : battles) {
        const auto lead = battle.leads.find(10);
        const int side = battle.fighters[0].camp;
        won += battle.winner == side;
        // The lead is side A's, so its sign is turned for a player on side B. The win is counted
        // before this line, because the share of wins is about all battles.
        if (lead == battle.leads.end() || (side ? -lead->second : lead->second) >= 0) continue;
        ++behind;
        turned += battle.winner == side;
    }
    fmt::print("  the player  wins {:.0f} %, kills {:.1f}, dies {:.1f}, helps {:.1f}; turns {} of {} battles "
               "in which their side is behind at minute 10\n",
               100. * won / double(battles.size()), mean(&HeroStatistics::kills),
               mean(&HeroStatistics::deaths), mean(&HeroStatistics::assists), turned, behind);
}

void PrintHeroes(const Content& content, const std::vector<Outcome>& battles) {
    fmt::print("\n  hero               battles  won %  level   kills deaths assists   a minute: gold  exp.  "
               "idle s\n");
    for (const Hero& hero : content.heroes) {
        // The first sum counts the hero's appearances and is the divisor for the others.
        std::array<double, 9> sum{};
        for (const Outcome& battle : battles)
            for (const Outcome::Fighter& each : battle.fighters) {
                if (each.hero != hero.id) continue;
                const HeroStatistics& statistics = each.statistics;
                const double minutes = Minutes(battle);
                const double values[] = {1,
                                         100. * (battle.winner == each.camp),
                                         double(each.level),
                                         double(statistics.kills),
                                         double(statistics.deaths),
                                         double(statistics.assists),
                                         each.earned / minutes,
                                         each.experience / minutes,
                                         each.idle / minutes};
                for (std::size_t i = 0; i < sum.size(); ++i) sum[i] += values[i];
            }
        // Heroes that never appeared get no row, which also avoids dividing by zero.
        if (!sum[0]) continue;
        fmt::print("  {} {:13} {:7}", hero.id, hero.role, sum[0]);
        // Pairs of an index into the sums and the width of its column. The share of wins, gold and
        // experience are printed without decimals, the rest with one.
        for (const auto& [i, width] :
             {std::pair(1, 7), {2, 7}, {3, 8}, {4, 7}, {5, 8}, {6, 17}, {7, 6}, {8, 8}})
            fmt::print("{:{}.{}f}", sum[i] / sum[0], width, i == 1 || i == 6 || i == 7 ? 0 : 1);
        fmt::print("\n");
    }
}

// What hardly ever occurred: less than once in ten battles.
void PrintRare(const Content& content, const std::vector<Outcome>& battles) {
    const auto tell = [&](const char* title, const std::vector<int>& ids,
                          std::map<int, int> Outcome::* counts) {
        fmt::print("\n  {}", title);
        for (const int id : ids) {
            int times = 0;
            for (const Outcome& battle : battles)
                if (const auto count = (battle.*counts).find(id); count != (battle.*counts).end())
                    times += count->second;
            // Compares the total and not the number of battles: with 300 battles, an id needs 30
            // uses, even if they fall into a few of them.
            if (times * 10 < int(battles.size())) fmt::print(" {}", id);
        }
    };
    std::vector<int> skills, items, creatures;
    for (const Hero& hero : content.heroes)
        for (const Skill& skill : hero.skills) skills.push_back(skill.id);
    for (const Item& item : content.items) items.push_back(item.id);
    // One battle is enough to know the creatures, since Play enters each den even if nobody beat
    // it. The map also holds heroes, soldiers and buildings, hence the filter.
    for (const auto& [id, times] : battles[0].fallen)
        if (const UnitRow* const row = content.FindUnit(id); row && int(row->type) & Kinds::wild)
            creatures.push_back(id);
    tell("hardly cast:  ", skills, &Outcome::cast);
    tell("hardly bought:", items, &Outcome::bought);
    tell("hardly beaten:", creatures, &Outcome::fallen);
    fmt::print("\n");
}

std::string ReadFile(const std::string& path) {
    // A file that can't be opened gives an empty string; nothing is reported here.
    std::ifstream file(path, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
}
}   // namespace
}   // namespace Combat

int main(int count, char** arguments) {
    using namespace Combat;
    const std::vector<std::string> options(arguments + 1, arguments + count);
    // The conditional yields a std::string, so names are compared as text and not as pointers.
    const auto match = std::ranges::find(matches, options.empty() ? "five" : options[0], &Match::name);
    if (match == std::end(matches)) {
        std::fputs("balance [five|fire|lane|duel|guide] [BATTLES] [player|beginner]\n", stderr);
        return 1;
    }
    // The vector has its final size before the threads start, so they can write to its elements
    // without a lock.
    std::vector<Outcome> battles(options.size() > 1 ? std::stoul(options[1]) : 100);
    const bool withPlayer = options.size() > 2;
    // Any third option brings a player; every word but "beginner" means the one who knows the
    // game.
    const Decide decide =
        withPlayer && options[2] == "beginner" ? &BalancePlayer::DecideAsBeginner : &BalancePlayer::Decide;

    const Content content = Content::Read(ReadFile("assets/configs/Battle/world.json"));
    const WalkMap map(ReadFile(std::string("assets/LocalConfigs/Maps/") + match->map + ".map"));
    SimulateLobbyMapData room;
    if (match->room) {
        const std::string file = std::string("assets/LocalConfigs/VirtualRoom/") + match->room + ".txt";
        ReadJson(room, ReadFile(file), file);
    }
    std::atomic<std::size_t> next = 0;
    // Half of the processor's threads, but at least one: hardware_concurrency may return 0.
    std::vector<std::jthread> threads(std::max(std::thread::hardware_concurrency() / 2, 1u));
    for (std::jthread& thread : threads)
        thread = std::jthread([&] {
            // The counter hands out each index once. Battle numbers depend on the index and not on
            // the thread, so the results don't change with the number of threads.
            for (std::size_t i; (i = next++) < battles.size();)
                battles[i] = Play(content, map,
                                  Draw(content, *match, room.roomersInfo, int(i) + 1, withPlayer), decide);
        });
    // Destroying a jthread waits for it. The reports below read what the threads write, so this
    // must come first.
    threads.clear();

    fmt::print("{}, {} heroes, {} battles\n", match->map, match->players, battles.size());
    TellBattles(battles);
    if (withPlayer) PrintPlayer(battles);
    PrintHeroes(content, battles);
    PrintRare(content, battles);
}
