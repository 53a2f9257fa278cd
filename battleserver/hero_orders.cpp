#include "battleserver/battle.h"
#include "native/battle/steering.h"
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

// While the attack key is held, the client repeats the order at a steady pace: all of that is one chase. A
// new one begins with each new press or click, when the player has done something else, and when the target
// no longer flees. Presses and clicks at just that pace count as a held key, too.
void HeroOrders::Attack(Order order, bool flees) {
    constexpr int repeatFrames = FramesOf(Steering::attackRepeatMs), minRepeatFrames = repeatFrames - 1,
                  maxRepeatFrames = repeatFrames + 2;   // the line and the client's own frames make it uneven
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

// Whoever only turns, or changes from one key to the next without an attack in between, begins no new step.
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
    static_assert(keyChangeFrames > FramesOf(Steering::sendingPauseMs), "the next direction may come later");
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

// ---- What heroes do

namespace {
Chase ChaseOf(const Unit& hero, const Unit* target) {
    constexpr int minDistance = 6000, extraDistance = 3000;   // mm
    const int distance = target ? Distance(hero.mover.at, target->mover.at) : 0;
    return {hero.mover.at, std::max(distance + extraDistance, minDistance)};
}

// From nobody, no direction leads away.
bool LeadsAway(Face direction, const Unit& hero, const Unit* enemy) {
    constexpr int quarter = 0x4000;   // of a circle
    if (!enemy) return false;
    const auto turn = std::int16_t(FaceOf(enemy->mover.at - hero.mover.at) - direction);
    return std::abs(turn) > quarter * 5 / 4;   // not just aside
}

// Where the hero is steered, else where it looks. These differ during a blow, when it looks at the target.
Face DirectionOf(const Unit& hero) { return hero.own->orders.Direction().value_or(hero.mover.face); }

// A fleeing hero doesn't step back while the player changes keys.
bool MayFlee(const Unit& hero, const Unit& enemy, int frame) {
    return LeadsAway(hero.mover.face, hero, &enemy) && hero.own->orders.HasJustLetGo(frame);
}
}   // namespace

void OrderExecutor::TakeOrder(Unit& hero, const Command& command) {
    HeroOrders& orders = hero.own->orders;
    const int frame = battle_.Frame();
    const bool steers = command.kind == Command::Steer || command.kind == Command::Hold,
               fights = command.kind == Command::Attack || command.kind == Command::Cast;
    if (!hero.IsAlive() && !steers) return;
    // Blows and skills that a broken line has held back would surprise the player: the enemy has moved on.
    // But the player no longer wants the hero to go where they have sent it before.
    if (fights && orders.AreLate(frame)) {
        if (orders.Current().kind != Order::GoTo) return;
        orders.ForgetOrder();
        return battle_.Stop(hero);
    }
    if (EndsAction(hero, command)) battle_.Interrupt(hero);
    switch (command.kind) {
    case Command::Steer:
        hero.way.clear();
        return orders.Steer(command.face, frame,
                            [&](Id id) { return LeadsAway(command.face, hero, battle_.Find(id)); });
    case Command::Hold:
        if (command.letsGo)
            orders.LetGo(frame);
        else
            orders.Stop();
        if (orders.Current().kind != Order::GoTo) battle_.Stop(hero);
        return;
    case Command::GoTo: return orders.Send({Order::GoTo, battle_.FreePlaceNear(command.place)});
    case Command::Attack: {
        const Unit* const target = battle_.Find(command.target);
        const bool isInFlight = orders.IsSteered() && LeadsAway(DirectionOf(hero), hero, target);
        return orders.Attack({Order::Attack, {}, command.target, 0, frame, ChaseOf(hero, target), isInFlight},
                             target && target->mover.IsMoving());
    }
    case Command::Cast: return TakeSkill(hero, command);
    default: return;
    }
}

// Whether the command ends what the hero is doing. Blows and most skills always come once they have begun.
bool OrderExecutor::EndsAction(const Unit& hero, const Command& command) const {
    const Action& action = hero.action;
    switch (command.kind) {
    case Command::Steer: {
        const bool onlyTurns = hero.own->orders.IsSteered();
        return action.IsSlow() || (action.hit && !(onlyTurns && action.Channels()));
    }
    case Command::GoTo: return action.IsSlow() || action.Channels();
    case Command::Attack: return action.IsSlow();
    case Command::Cast: {
        const SkillSlot* const slot = hero.own->FindSkill(command.skill);
        const bool isReady = slot && slot->level && battle_.Frame() >= slot->readyFrame;
        return action.IsSlow() && isReady && slot->skill != action.skill;
    }
    default: return false;
    }
}

void OrderExecutor::TakeSkill(Unit& hero, const Command& command) {
    HeroOrders& orders = hero.own->orders;
    const SkillSlot* const slot = hero.own->FindSkill(command.skill);
    if (!slot) return;
    const Skill& skill = *slot->skill;
    const Unit* const target = battle_.Find(command.target);
    Order order{Order::Cast,   command.place,   command.target,
                command.skill, battle_.Frame(), ChaseOf(hero, target)};
    if (orders.Direction() && LeadsAway(*orders.Direction(), hero, target)) order.chase.maxDistance = 0;
    if (!skill.IsSlow()) return orders.Cast(order, EndsOthers(hero, skill, command));
    if (&skill != hero.action.skill) orders.Send(order);   // else it has already begun
}

// Whether the hero may want to leave, or has to go to somebody else.
bool OrderExecutor::EndsOthers(const Unit& hero, const Skill& skill, const Command& command) const {
    const Unit* const enemy = battle_.Find(hero.own->orders.Current().target);   // whom the hero fights
    const Unit* const target = skill.aim == ESOP_TARGET ? battle_.Find(command.target) : nullptr;
    if (target && target != enemy && !hero.Reaches(*target, skill.rangeMm)) return true;
    if (!skill.MovesCaster()) return enemy && skill.Has(EffectKind::hide);
    const Face direction = FaceOf(command.place - hero.mover.at);
    const bool isAtEnemy = target ? target == enemy : !LeadsAway(direction, hero, enemy);
    return !(enemy && enemy->IsHero() && isAtEnemy);
}

void OrderExecutor::FollowOrders(Unit& hero) {
    if (hero.action.IsRunning() || hero.pushFrames) return;
    HeroOrders& orders = hero.own->orders;
    std::vector skills = orders.Skills();   // a copy, as it changes meanwhile
    if (orders.Current().kind == Order::Cast) skills.push_back(orders.Current());
    for (const Order& skill : skills)
        if (CastAsOrdered(hero, skill)) return;
    if (hero.Has(EffectKind::stun)) return;
    if (const Unit* const taunter = battle_.TauntedBy(hero)) return battle_.Fight(hero, *taunter);
    if (orders.Current().kind == Order::Attack) return AttackAsOrdered(hero);
    if (orders.Current().kind == Order::GoTo) {
        battle_.WalkTo(hero, orders.Current().place, goalRadiusMm);
        if (hero.way.empty()) orders.ForgetOrder();
    } else if (!hero.own->playedByComputer)
        battle_.Stop(hero);   // it may still be on its way to a skill's target
}

const Unit* OrderExecutor::FindVisible(const Unit& hero, Id id) const {
    const Unit* const target = battle_.Find(id);
    return target && target->CanBeHit() && battle_.Sees(hero, *target) ? target : nullptr;
}

bool OrderExecutor::CastAsOrdered(Unit& hero, const Order& order) {
    HeroOrders& orders = hero.own->orders;
    SkillSlot* const slot = hero.own->FindSkill(order.skill);
    const bool isHeld = hero.Has(EffectKind::stun) || battle_.TauntedBy(hero);
    if (isHeld && !(slot && slot->skill->FreesCaster())) return false;
    if (!slot || !slot->level) {
        orders.ForgetSkill(order.skill);
        return false;
    }
    const int frame = battle_.Frame();
    const bool needsTarget = slot->skill->aim == ESOP_TARGET;
    const Unit* const target = needsTarget ? FindVisible(hero, order.target) : nullptr;
    const bool goesElsewhere = orders.IsSteered() || orders.Current().kind == Order::GoTo,
               mayFollow = needsTarget && !goesElsewhere && order.chase.Includes(hero.mover.at),
               isWanted = mayFollow || !HeroOrders::IsOld(order, frame);
    if (target && !hero.Reaches(*target, slot->skill->rangeMm)) {
        if (mayFollow) {
            if (!MayFlee(hero, *target, frame)) battle_.WalkTo(hero, target->mover.at);
            return true;
        }
        if (isWanted) return false;   // the target may come nearer
    }
    orders.ForgetSkill(order.skill);
    // Another skill may have moved the hero since then. The direction stays.
    const Point moved = slot->skill->aim == ESOP_DIR ? hero.mover.at - order.chase.from : Point{};
    if (isWanted && battle_.Cast(hero, *slot, order.place + moved, order.target)) {
        orders.OnCast(order, frame);
        return true;
    }
    Action failed{.skill = slot->skill, .skillId = slot->CurrentId()};
    audience_.OnActionStage(hero, failed, SK_FAIL);
    audience_.OnCooldown(hero, slot->CurrentId(), std::max(slot->readyFrame - frame, 0));
    return false;
}

void OrderExecutor::AttackAsOrdered(Unit& hero) {
    // How long a steered hero, who doesn't walk to its target, waits for a chance to strike. If the target is
    // out of reach, the player may be about to let go. Whoever has turned away since the order, or has only
    // held the attack key, wants to flee without a last blow.
    constexpr int outOfReachFrames = 4, fleeingFrames = 8, inReachFrames = 30;
    HeroOrders& orders = hero.own->orders;
    const Order order = orders.Current();
    const Unit* const target = FindVisible(hero, order.target);
    const bool isSteered = orders.IsSteered(),
               reaches = target && hero.Reaches(*target, hero.RangeTo(*target)),
               flees = LeadsAway(DirectionOf(hero), hero, target) && !order.isInFlight;
    const int frame = battle_.Frame();
    const int waitFrames = !reaches ? outOfReachFrames : flees ? fleeingFrames : inReachFrames;
    const bool mayStrike =
        isSteered ? frame - order.givenFrame < waitFrames : reaches || order.chase.Includes(hero.mover.at);
    if (!target || !AreFoes(hero, *target) || !mayStrike) {
        orders.ForgetOrder();
        return battle_.Stop(hero);
    }
    if (isSteered && reaches)
        battle_.Strike(hero, *target);
    else if (!isSteered && (reaches || !MayFlee(hero, *target, frame)))
        battle_.Fight(hero, *target);
    if (hero.action.IsRunning()) orders.OnBlow();
}
}   // namespace Combat
