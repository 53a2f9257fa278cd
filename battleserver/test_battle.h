/*
 * Runs a real battle from the game's own files and lets tests step it, give commands and change
 * units. The battle reports to TestBattle through the private Audience base, which notes events as
 * words in `said`. Trial goes further and prepares heroes for trying out skills.
 */
#pragma once
#include "battleserver/battle.h"
#include <fstream>
#include <set>

// A unit of the battle. Tests change it to bring about what they need.
inline Combat::Unit& UnitOf(const Combat::Battle& battle, Combat::Id id) {
    // The id has to belong to a unit of the battle, as the pointer is used unchecked.
    return const_cast<Combat::Unit&>(*battle.Find(id));
}

// A battle for tests that remembers what it reported.
class TestBattle : private Combat::Audience {
public:
    // The path is relative to the working directory. A file that can't be opened gives an empty
    // string.
    static std::string ReadFile(const std::string& path) {
        std::ifstream file(path, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(file), {});
    }

    static const std::string& ContentText() {
        static const std::string text = ReadFile("assets/configs/Battle/world.json");
        return text;
    }

    // Read on first use, then shared by the battles of all tests in the process.
    static const Combat::Content& Content() {
        static const Combat::Content content = Combat::Content::Read(ContentText());
        return content;
    }

    static std::string MapText(const std::string& name) {
        return ReadFile("assets/LocalConfigs/Maps/" + name + ".map");
    }

    explicit TestBattle(std::vector<Combat::Player> players, const std::string& map = "SingleWay1v1",
                        int random = 7)
        : map_(MapText(map)), battle_(Content(), map_, {std::move(players), std::uint64_t(random)}, *this) {
        battle_.Begin();
    }

    // After a frame that is a multiple of 100, the digest is stored under the hundreds: that of
    // frame 300 under 3. Tests can compare two runs by these.
    void Step(int frames = 1) {
        while (frames--) {
            battle_.Step({});
            if (battle_.Frame() % 100 == 0) digests[battle_.Frame() / 100] = battle_.Digest();
        }
    }

    // Takes one step with this command, without recording a digest.
    void Do(const Combat::Command& command) { battle_.Step({&command, 1}); }
    const Combat::Battle* operator->() const { return &battle_; }
    Combat::Unit& operator[](Combat::Id id) { return UnitOf(battle_, id); }

    // Counts repeated events. It is declared before battle_, so it already exists when the battle
    // starts to report.
    std::multiset<std::string> said;
    std::map<int, std::uint64_t> digests;   // every 100 frames

private:
    void OnAppear(const Combat::Unit&) override { said.insert("appears"); }

    void OnActionStage(const Combat::Unit& unit, const Combat::Action&, SkillStage stage) override {
        if (unit.IsHero() && stage == SK_CAST) said.insert("casts");
        if (unit.IsHero() && stage == SK_FAIL) said.insert("fails");
    }

    void OnDamage(const Combat::Unit&, const Damage&) override { said.insert("harm"); }
    void OnResisted(const Combat::Unit&, Combat::Id) override { said.insert("withstands"); }
    void OnState(const Combat::Unit&, const Combat::State&, Change) override { said.insert("state"); }

    void OnKill(const Kill& kill) override {
        if (kill.kind == FirstBlood) said.insert("first blood");
    }

    // Has to stay before battle_, which is constructed with it: members are initialised in the
    // order of their declaration.
    const WalkMap map_;
    Combat::Battle battle_;
};

// Heroes that stand next to each other, with every skill at level 1.
struct Trial : TestBattle {
    explicit Trial(std::vector<Combat::Player> players) : TestBattle(std::move(players)) {
        // Relies on the heroes having the first ids without a gap, and stops at the first id that
        // is missing or no hero's.
        for (Combat::Id id = 1; (*this)->Find(id) && (*this)[id].IsHero(); ++id) {
            Combat::Unit& hero = (*this)[id];
            // Hero 1 stands at x = 61000, hero 2 at 62000, so neighbours are 1000 mm apart.
            hero.mover.at = {60000 + int(id) * 1000, 13000};
            hero.mana = hero.now.maxMana = 5000;
            for (Combat::SkillSlot& slot : hero.own->skills)
                if (slot.skill->form == Combat::SkillForm::plain) slot.level = 1;
        }
        Step();   // from now on they see each other
    }
};
