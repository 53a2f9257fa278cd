/*
 * Checks in which order PlayerAim carries out presses, releases, blows and drops. Play feeds it
 * one character at a time, on a clock that moves only with the dots, and each cast appends its
 * letter to a string. A case is therefore a text of hands and the casts expected from it; their
 * order is compared, not their times.
 */
#include "battle/input/player_aim.h"
#include <gtest/gtest.h>
#include <map>

namespace {
struct AimedLetter final : AimedSkill {
    bool needsAim = true;
    bool Enable() const override { return true; }
    bool NeedsAim() const override { return needsAim; }
    void OnAim(bool) override {}
};

// Plays a text, and returns what was ordered. Each dot is 0.05 s.
//     Q W E R    presses a skill that is aimed            q w e r    releases it
//     P          presses a potion, with another finger    p          releases it
//     !          strikes, or walks by a right click       x          drops the aim
std::string Play(const std::string& hands) {
    double now = 0;
    std::string ordered;
    // Declared before aim and so destroyed after it. A letter keeps its object for the whole play,
    // so that q releases what Q pressed.
    std::map<char, Ref<AimedLetter>> skills;
    PlayerAim aim([&] { return now; });
    for (const char act : hands) {
        const char name = char(std::toupper(act));
        const auto cast = [&ordered, name] {
            ordered += name;
            return true;
        };
        Ref<AimedLetter>& skill = skills[name];
        if (skill.Empty()) skill = make<AimedLetter>();
        skill->needsAim = name != 'P';
        // The dot and ! must be tested before act == name: toupper leaves them unchanged, so they
        // would count as presses.
        if (act == '.')
            now += 0.05;
        else if (act == '!')
            aim.Do(cast);
        else if (act == 'x')
            aim.Drop();
        else if (act == name)
            aim.Press(*skill, [] {});
        else
            aim.Release(*skill, cast);
        aim.Update();
    }
    return ordered;
}

TEST(PlayerAim, ATapComesBeforeWhatFollowsAndAnAimOnlyByItsRelease) {
    // In "Q.!.q" the blow comes at 0.05 s and the release at 0.1 s, yet Q is expected first. In
    // "!..R..!...!....r!" R is held for 0.45 s, which makes it an aim, and the blows at 0.2 s and
    // 0.35 s go ahead of it.
    const struct {
        const char *what, *hands, *ordered;
    } cases[] = {
        {"a tap", "Q..q", "Q"},
        {"an aim", "Q........q", "Q"},
        {"a blow while a tapped key is still down", "Q.!.q", "Q!"},
        {"blows while an aim begins, and later", "!..R..!...!....r!", "!!!R!"},
        {"the next skill while a tapped key is still down", "Q.W.q.w", "QW"},
        {"its key is up first", "Q.Ww.q", "QW"},
        {"both keys are down for longer than a tap", "Q...W..q..w", "QW"},
        {"three at once", "Q.W.E.qwe", "QWE"},
        {"a blow between two taps", "Q!W.q.w", "Q!W"},
        {"another aim takes the place of the first", "Q......W......qw", "W"},
        {"also if it begins soon", "Q.W......wq", "W"},
        {"a potion while aiming", "R......Pp...r", "PR"},
        {"a potion while an aim begins", "R.Pp.....r", "PR"},
        {"an aim that begins while a finger is on a potion", "P.....R....p..r", "PR"},
        {"a potion and a blow", "P.!.p", "P!"},
        {"a dropped aim", "Q......xq", ""},
        {"a dropped tap, and what came after it", "Q.!xq", "!"},
        {"a skill that waited is dropped with the first", "Q.W.xqw", ""},
        {"an aim and a potion that are dropped together", "R......Pxpr", ""},
        {"the same skill again", "Q..q..Q..q", "QQ"},
    };
    for (const auto& c : cases) EXPECT_EQ(Play(c.hands), c.ordered) << c.what << ": " << c.hands;
}
}   // namespace
