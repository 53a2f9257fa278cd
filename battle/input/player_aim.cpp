#include "battle/input/player_aim.h"
#include <algorithm>
#include <utility>

void PlayerAim::Press(AimedSkill& skill, const Act& begin) {
    // Nobody changes their mind so soon: the release of the first skill is still to come.
    if (IsJustPressed() && waiting_.empty() && skill.NeedsAim()) pressedAt_ = clock_();
    Do([=, this, pressed = Ref<AimedSkill>(&skill), at = clock_()] {
        if (!pressed->Enable()) return;
        const Ref<AimedSkill> last = Skill();
        const bool isAgain = last == pressed;
        if (last && !isAgain && !pressed->NeedsAim()) return beside_.push_back(pressed);
        if (last && !isAgain && !last->NeedsAim()) beside_.push_back(last);
        const bool closes = isAgain && IsOpen();   // by the second click on its button
        SetSkill(nullptr);
        if (closes) return;
        begin();
        SetSkill(pressed.get());
        pressedAt_ = at;
    });
}

void PlayerAim::Release(AimedSkill& skill, const std::function<bool()>& cast) {
    const auto release = [=, this, released = Ref<AimedSkill>(&skill)] {
        if (std::erase(beside_, released)) return void(cast());
        if (Skill() != released.get()) return;   // it was dropped
        pressedAt_.reset();
        if (cast()) End(*released);
    };
    waiting_.push_back({release, &skill});
    Update();
}

void PlayerAim::Do(const Act& act) {
    waiting_.push_back({act});
    Update();
}

void PlayerAim::Drop() {
    do {
        beside_.clear();
        SetSkill(nullptr);
        Update();   // blows that waited still come; skills that waited begin, and are dropped, too
    } while (Skill() || !beside_.empty());
}

// A skill's own release comes before all that waited for it. As long as it may only be tapped, nothing else
// counts.
void PlayerAim::Update() {
    for (;;) {
        auto next = Skill() ? std::ranges::find(waiting_, Skill(), &Waiting::released) : waiting_.begin();
        if (next == waiting_.end() && !IsJustPressed()) next = waiting_.begin();
        if (next == waiting_.end()) return;
        const Act act = std::move(next->act);
        waiting_.erase(next);
        act();
    }
}

void PlayerAim::SetSkill(AimedSkill* skill) {
    if (skill == Skill()) return;
    pressedAt_.reset();
    if (const Ref<AimedSkill> last = std::exchange(skill_, {}).get()) last->OnAim(false);
    skill_ = skill;
    if (skill) skill->OnAim(true);
}

void PlayerAim::End(const AimedSkill& skill) {
    std::erase_if(beside_, [&](const Ref<AimedSkill>& pressed) { return pressed.get() == &skill; });
    if (Skill() == &skill) SetSkill(nullptr);
}

bool PlayerAim::IsJustPressed() const {
    constexpr double tapSeconds = 0.2;
    return Skill() && pressedAt_ && clock_() - *pressedAt_ < tapSeconds;
}
