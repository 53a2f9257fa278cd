/*
 * Decides each frame whether and where a unit goes. WalkTo and Push only store a way or a step,
 * and Move later turns them into a kind of movement and a face. A push beats everything but a
 * fresh teleport, then comes a direction ordered by the player, then the stored way. Whatever
 * holds a unit works through a current speed of 0.
 */
#include "battleserver/battle.h"
#include <algorithm>

// How units walk where they want to, and how others move them.
namespace Combat {
int Battle::CurrentSpeedOf(const Unit& unit) const {
    // A blow roots the unit until it has hit. Afterwards it may walk off, unless the action
    // channels.
    const bool busy = unit.action.IsRunning() && (!unit.action.hit || unit.action.Channels());
    const bool isHeld = !unit.IsAlive() || unit.pushFrames || busy || unit.Has(EffectKind::stun) ||
                        unit.Has(EffectKind::root);
    return isHeld ? 0 : UnhinderedSpeedOf(unit);
}

int Battle::UnhinderedSpeedOf(const Unit& unit) const {
    int slowPercent = 0;   // slowing effects don't add up
    for (const State& state : unit.states)
        if (state.kind == EffectKind::slow) slowPercent = std::max(slowPercent, state.value);
    int hastePercent = unit.Total(EffectKind::haste) + unit.Total(EffectKind::redlegs);
    const bool isOutOfCombat =
        frame_ - std::max(unit.hurtAt, unit.foughtAt) > content_.rules.fighting.outOfCombatSeconds * second;
    if (const RunePower* const drift = RuneSkills::Find(unit, RuneSkillId::drift); drift && isOutOfCombat)
        hastePercent += drift->percent;
    // Slowing and haste are set against each other before the floor applies: 40 slow and 15 haste
    // leave 75 percent.
    return unit.now.speed *
           std::max(100 - slowPercent + hastePercent, content_.rules.fighting.minSpeedPercent) / 100;
}

void Battle::Stop(Unit& unit, MoveKind kind) {
    unit.way.clear();
    // A unit that isn't moving keeps its kind, so a PutThere isn't lost.
    if (unit.mover.IsMoving()) unit.mover.kind = kind;
}

void Battle::WalkTo(Unit& unit, Point goal, int near) {
    if (Distance(unit.mover.at, goal) <= near) return Stop(unit, MoveKind::Arrived);
    // Units that follow a distant target look for a new path only now and then.
    const int tolerance = std::max(600, Distance(unit.mover.at, goal) / 8);
    // Keeps the old way while its end is close enough to the goal: within 1000 mm for a target
    // 8000 mm away, and 600 mm for those nearer than 4800.
    if (!unit.way.empty() && Distance(unit.way.back(), goal) < tolerance) return;
    goal = FreePlaceNear(goal);
    unit.way = map_.FindWay(unit.mover.at, goal, obstacles_);
    if (unit.IsHero()) audience_.OnPath(unit);
}

void Battle::Push(Unit& unit, Point offset, int frames) {
    // `frames` must not be 0. The division drops remainders, so 1000 mm in 3 frames moves 999.
    unit.pushStep = {offset.x / frames, offset.y / frames};
    unit.pushFrames = frames;
    unit.way.clear();
}

void Battle::Move(Unit& unit) {
    MoverPlace& mover = unit.mover;
    if (unit.teleportFrame == frame_)
        return;   // clients must learn that the unit was moved, not that it walks
    // Comes before the speed is asked for, which is 0 during a push.
    if (unit.pushFrames) {
        mover.at = FreePlaceNear(mover.at + unit.pushStep);
        mover.kind = --unit.pushFrames ? MoveKind::Follows : MoveKind::Stands;
        return;
    }
    const int speed = CurrentSpeedOf(unit);
    // A taunted hero loses control, so his ordered direction is ignored.
    const auto direction = unit.IsHero() && !TauntedBy(unit) ? unit.own->orders.Direction() : std::nullopt;
    if (!speed || (unit.way.empty() && !direction)) {
        if (mover.IsMoving())
            mover.kind = speed && !unit.action.IsRunning() ? MoveKind::Arrived : MoveKind::Stands;
        return;
    }
    if (direction) {
        mover.kind = MoveKind::Walks;
        mover.face = *direction;
        return;
    }
    RemoveReached(unit.way, mover.at, speed);
    if (unit.way.empty()) {
        mover.kind = MoveKind::Arrived;
        return;
    }
    mover.kind = MoveKind::Follows;
    Face face = FaceOf(unit.way.front() - mover.at);
    // Keeps soldiers from walking inside one another.
    if (!unit.IsHero() && frame_ % 5 == int(unit.id) % 5)
        ForEachNear(units_, mover.at, 700, Kinds::soldiers, [&](Unit& other) {
            // Only the unit with the higher id yields, or both would turn aside. Each looks around
            // in one frame of five, spread by id.
            if (other.id >= unit.id || other.camp != unit.camp) return;
            const Point away = mover.at - other.mover.at;
            // Two units on the same point have no direction between them, so a fixed one is used.
            face = FaceOf(Toward(face, 1000) + (away == Point{} ? Point{0, 700} : WithLength(away, 700)));
        });
    constexpr int minTurn = 400;   // about 2 degrees
    // The cast takes the short way round the circle: from 65400 to 100 is a turn of 236, not
    // -65300, and so too small to send.
    if (std::abs(std::int16_t(face - mover.face)) > minTurn) mover.face = face;
}
}   // namespace Combat
