#include "battleserver/hero_orders.h"
#include <algorithm>
#include <utility>

namespace Combat {
// ---- What the player does

void HeroOrders::Steer(Face face, int frame, const std::function<bool(Id target)>& leadsAwayFrom) {
    constexpr int stepMm = 1000;   // by which the hero may go back for the blow
    BeginStep(frame);
    if (hasStepped_ && leadsAwayFrom(order_.target))
        order_.chase.maxDistance = std::min(order_.chase.maxDistance, stepMm);
    for (Order& skill : skills_)
        if (leadsAwayFrom(skill.target)) skill.chase.maxDistance = 0;
    isSteered_ = true;
    face_ = face;
}

void HeroOrders::LetGo(int frame) {
    if (!isSteered_)
        BeginStep(frame);   // the key was pressed so briefly that the server hasn't learned of it
    isSteered_ = false;
    letGoFrame_ = frame;
}

void HeroOrders::Stop() {
    if (!IsSteeringSuspended()) order_ = {};   // else only the direction ends
    isSteered_ = false;
    EndChases();
}

void HeroOrders::Send(const Order& order) {
    KeepOnlyNextBlow();
    EndChases();
    order_ = order;
}

// While the attack key is held, the order is repeated every quarter of a second: all of that is one chase. A
// new one begins with each new press or click, when the player has done something else, and when the target
// no longer flees. Presses and clicks at just that pace count as a held key, too.
void HeroOrders::Attack(Order order, bool flees) {
    constexpr int minRepeatFrames = 4, maxRepeatFrames = 7;
    const int pauseFrames = order.givenFrame - std::exchange(attackFrame_, order.givenFrame);
    const bool isNewPress = pauseFrames < minRepeatFrames || pauseFrames > maxRepeatFrames,
               isNewTarget = std::exchange(attackTarget_, order.target) != order.target;
    if (!isNewPress) order.isInFlight = order_.isInFlight;
    const bool isSameChase = attack_.kind && !isSteered_ && !isNewPress;
    if (isSameChase && flees) order.chase = attack_.chase;
    if (!isSameChase || order.target != attack_.target) hasStruck_ = false;
    // The hero stops following other targets for its skills: at once, or after a second if the attack key is
    // held, as that goes from soldier to soldier, or if the player goes on striking the same enemy.
    for (Order& skill : skills_)
        if (skill.target != order.target && ((isNewPress && isNewTarget) || IsOld(skill, order.givenFrame)))
            skill.chase.maxDistance = 0;
    hasStepped_ = false;
    order_ = attack_ = order;
}

// The hero doesn't walk to the targets of earlier skills. It goes on to the place, or, if it isn't steered,
// with the fight.
void HeroOrders::Cast(const Order& order, bool endsOthers) {
    const Order before = order_;
    KeepOnlyNextBlow();
    ForgetSkill(order.skill);
    EndChases();
    const bool goesOn = before.kind == Order::GoTo || (before.kind == Order::Attack && !isSteered_);
    if (goesOn && !endsOthers) order_ = before;
    skills_.push_back(order);
}

void HeroOrders::KeepOnlyNextBlow() {
    if (order_.kind != Order::Attack || hasStruck_) order_ = {};
    attack_ = {};
}

// Or only turns, or changes from one key to the next, without an attack in between.
void HeroOrders::BeginStep(int frame) {
    KeepOnlyNextBlow();
    const bool changesKeys = HasJustLetGo(frame) && order_.givenFrame < letGoFrame_;
    if (!isSteered_ && !changesKeys) hasStepped_ = true;
}

void HeroOrders::EndChases() {
    order_.chase.maxDistance = 0;
    for (Order& skill : skills_) skill.chase.maxDistance = 0;
}

// ---- What the hero is to do

bool HeroOrders::IsOld(const Order& skill, int frame) {
    constexpr int waitFrames = 20;
    return frame - skill.givenFrame >= waitFrames;
}

std::optional<Face> HeroOrders::Direction() const {
    const bool walks = isSteered_ && !isLineBroken_ && !IsSteeringSuspended();
    return walks ? std::optional(face_) : std::nullopt;
}

bool HeroOrders::HasJustLetGo(int frame) const {
    constexpr int keyChangeFrames = 4;
    return frame - letGoFrame_ < keyChangeFrames;
}

void HeroOrders::OnCast(const Order& skill, int frame) {
    for (Order& next : skills_)
        if (next.givenFrame >= skill.givenFrame) next.givenFrame = frame;
    if (order_.kind == Order::Cast) order_.givenFrame = frame;
}

void HeroOrders::ForgetSkill(int id) {
    std::erase_if(skills_, [&](const Order& skill) { return skill.skill == id; });
    if (order_.kind == Order::Cast && order_.skill == id) order_ = {};
}

void HeroOrders::OnDeath() {
    skills_.clear();
    order_ = {};
}

void HeroOrders::OnBlow() {
    order_.isInFlight = false;
    if (isSteered_ || hasStepped_)
        order_ = attack_ = {};   // one blow in passing
    else
        hasStruck_ = true;
}

// ---- The player's line

void HeroOrders::SetLineBroken(bool isBroken, int frame) {
    // Orders from the time of a broken line arrive within 350 ms after it is back. Later ones come from
    // players who see the fight again.
    constexpr int lateOrderFrames = 8;
    isLineBroken_ = isBroken;
    lateUntil_ = frame + lateOrderFrames;
}

bool HeroOrders::AreLate(int frame) const { return isLineBroken_ || frame < lateUntil_; }
}   // namespace Combat
