/*
 * Chooses the commands of one hero from the state of the battle, either like somebody who knows
 * the game or like a beginner. Decide and DecideAsBeginner first empty the commands and look the
 * hero up again, which the helpers rely on; these append their commands through Do. Both work as a
 * ladder: learning and buying come first, then the first rule that applies gives its order and
 * returns, so moving a rule changes its priority. Between calls the hero remembers whether it is
 * going home and when it last tried each skill.
 */
#include "tools/balance_player.h"
#include "battleserver/minds.h"
#include <algorithm>

using namespace Combat;

void BalancePlayer::Do(Command command) {
    command.unit = id_;
    commands_.push_back(command);
}

// The enemy with the lowest score within that many millimeters.
template <class Score> const Unit* BalancePlayer::Best(int kinds, int range, Score score) const {
    const Unit* best = nullptr;
    int leastScore = 0;
    for (const auto& [id, unit] : battle_.Units()) {
        if (!unit.Is(kinds) || !unit.IsAlive() || unit.camp == me_->camp || !Sees(unit)) continue;
        // Buildings are measured to their edge, by adding their radius to the range.
        if (Distance(unit.mover.at, me_->mover.at) >
            range + (unit.Is(Kinds::buildings) ? unit.now.radius : 0))
            continue;
        // leastScore means nothing until there is a candidate, hence the first test. On a tie the
        // unit met first stays.
        if (const int value = score(unit); !best || value < leastScore) {
            best = &unit;
            leastScore = value;
        }
    }
    return best;
}

bool BalancePlayer::Sees(const Unit& foe) const {
    // Whoever stands in weed is seen only from weed with the same number; 0 is open ground.
    const int weed = battle_.Map().Weed(foe.mover.at);
    return !foe.Has(EffectKind::hide) && (!weed || weed == battle_.Map().Weed(me_->mover.at));
}

// Whether an enemy post makes the place too dangerous. A post is ignored while two soldiers or two
// other heroes of the own side are in its range; one of each isn't enough. If it already aims at
// this hero, who has less than half of their life, the company doesn't help.
bool BalancePlayer::IsGuarded(Point place) const {
    for (const auto& [id, post] : battle_.Units()) {
        if (!post.Is(Kinds::towers) || !post.IsAlive() || post.camp == me_->camp) continue;
        if (Distance(post.mover.at, place) > post.now.range + 500) continue;
        const Unit* const aim = battle_.Find(post.target);
        int soldiers = 0, friends = 0;
        for (const auto& [other, unit] : battle_.Units()) {
            if (unit.camp != me_->camp || !unit.IsAlive() ||
                Distance(unit.mover.at, post.mover.at) > post.now.range)
                continue;
            soldiers += unit.Is(Kinds::soldiers);
            friends += unit.IsHero() && other != id_;
        }
        if ((aim && aim->id == id_ && me_->life * 2 < me_->now.maxLife) || (soldiers < 2 && friends < 2))
            return true;
    }
    return false;
}

void BalancePlayer::Learn() {
    // The first round asks only for skills that haven't been learned, the second for all, each
    // time starting with slot 4. The number of points isn't looked at, so the order of the
    // commands sets the priority.
    for (const bool first : {true, false})
        for (const int slot : {4, 1, 2, 3})
            for (const SkillSlot& skill : me_->own->skills)
                if (skill.skill->slot == slot && (!first || !skill.level))
                    Do({.kind = Command::Learn, .skill = skill.skill->id});
}

// Buys what the computer would buy next; the pet delivers it. At first, also potions.
void BalancePlayer::Shop() {
    // Returns after one purchase, so potions are only considered when there is no next item to
    // buy.
    if (const Item* const item = Minds::NextItem(battle_, *me_))
        return Do({.kind = Command::Buy, .itemType = item->id});
    const bool hasPotion = std::ranges::any_of(
        me_->own->bag, [](const BagItem& place) { return place.item && place.item->id == ItemType::Potion; });
    if (battle_.Frame() < 6 * minute && !hasPotion && battle_.NearShop(*me_))
        Do({.kind = Command::Buy, .itemType = ItemType::Potion});
}

// Casts a skill that reaches the enemy, at its future position if that takes a while.
bool BalancePlayer::Cast(const Unit& foe) {
    const int frame = battle_.Frame(), distance = Distance(me_->mover.at, foe.mover.at);
    if (me_->action.IsRunning()) return false;
    for (const SkillSlot& slot : me_->own->skills) {
        const Skill& skill = *slot.skill;
        int& tried = tried_[skill.id];   // refused skills aren't tried again at once
        const bool isReady = slot.level && frame >= slot.readyFrame && frame >= tried + 2 * second;
        const bool moves =
            skill.Has(EffectKind::dash) || skill.Has(EffectKind::blink) || skill.Has(EffectKind::hide);
        const bool hasOtherUse = skill.id == SkillDefine::SKILL_TOWN_PORTAL ||
                                 skill.Has(EffectKind::travel) || skill.Has(EffectKind::ride) ||
                                 (skill.Has(EffectKind::summon) && !skill.slot);
        // A skill without a range of its own is used up to 6000 mm.
        if (!isReady || hasOtherUse || distance > (skill.rangeMm ? skill.rangeMm : 6000)) continue;
        // Soldiers and other lesser targets only get the skill in slot 1, and only while at least
        // half of the mana is left; heroes and bosses may get the others too.
        if (foe.IsHero() ? skill.creaturesOnly
                         : !foe.Is(Kinds::bosses) && (skill.slot != 1 || me_->mana * 2 < me_->now.maxMana))
            continue;
        if (moves && (me_->now.range > 3000 || IsGuarded(foe.mover.at))) continue;   // kept for escaping
        // Healing waits until life is down to three quarters.
        if (skill.Has(EffectKind::heal) && me_->life * 4 > me_->now.maxLife * 3) continue;
        // Set only when a cast is ordered, so a skill that was passed over above remains available
        // at the next call.
        tried = frame;
        const int waitFrames = FramesOf(skill.castMs + skill.delayMs) + 1;
        // Speed is a distance per frame: at 120 and a wait of 10 frames, it aims 1200 ahead.
        // Enemies who stand still are aimed at directly.
        const Point ahead =
            foe.mover.IsMoving() ? Toward(foe.mover.face, foe.mover.speed * waitFrames) : Point{};
        Do({.kind = Command::Cast,
            .place = foe.mover.at + ahead,
            .target = skill.effects[0].to == Whom::foes ? foe.id : id_,
            .skill = slot.CurrentId()});
        return true;
    }
    return false;
}

// Gets the hero home, with a skill that moves or hides if they were hurt within the last second,
// otherwise on foot. Skills that need a target are left out, since the aim is a place.
bool BalancePlayer::Leave() {
    for (const SkillSlot& slot : me_->own->skills) {
        const bool moves = std::ranges::any_of(slot.skill->effects, [](const Effect& effect) {
            return effect.kind == EffectKind::dash || effect.kind == EffectKind::blink ||
                   effect.kind == EffectKind::hide;
        });
        if (!moves || !slot.level || battle_.Frame() < slot.readyFrame || slot.skill->aim == ESOP_TARGET ||
            me_->hurtAt < battle_.Frame() - second)
            continue;
        Do({.kind = Command::Cast, .place = me_->home, .target = id_, .skill = slot.CurrentId()});
        return true;
    }
    Do({.kind = Command::GoTo, .place = me_->home});
    return true;
}

// Heroes that shoot step back between two blows.
void BalancePlayer::Fight(const Unit& foe) {
    if (Cast(foe)) return;
    const int distance = Distance(me_->mover.at, foe.mover.at);
    // Only while the next blow is more than 6 frames away, so that no blow is lost. With a range
    // of 6000 and an enemy at 4000, a step of 1500 leads to 5500, from where the hero still
    // reaches them.
    if (me_->now.range > 3000 && foe.IsHero() && distance < me_->now.range - 1200 &&
        me_->nextBlowFrame > battle_.Frame() + 6 && !me_->action.IsRunning())
        return Do(
            {.kind = Command::GoTo, .place = me_->mover.at + WithLength(me_->mover.at - foe.mover.at, 1500)});
    // An attack that is already the current order isn't ordered again.
    if (const Order& order = me_->own->orders.Current();
        order.kind != Order::Attack || order.target != foe.id)
        Do({.kind = Command::Attack, .target = foe.id});
}

// The next building that can fall: the base when the way is open, else the nearest post.
const Combat::Unit* BalancePlayer::Prize() const {
    const Unit* best = nullptr;
    std::vector<const Unit*> posts(battle_.Map().Ways().size());   // the outermost of each lane
    const Unit* base = nullptr;
    for (const auto& [id, unit] : battle_.Units()) {
        if (unit.camp == me_->camp || !unit.IsAlive()) continue;
        if (unit.kind == EROLE_HOME) base = &unit;
        if (!unit.Is(Kinds::towers)) continue;
        // A reference to the lane's entry, so the assignment below changes the list. The lowest
        // role is taken as the outermost post.
        const Unit*& outer = posts[unit.lane];
        if (!outer || unit.role < outer->role) outer = &unit;
    }
    for (const Unit* const post : posts) {
        // One lane without posts opens the way, whatever still stands in the others.
        if (!post) return base;
        if (!best || Distance(post->mover.at, me_->mover.at) < Distance(best->mover.at, me_->mover.at))
            best = post;
    }
    return best;
}

const Combat::Unit* BalancePlayer::FightingFriend() const {
    const Point at = me_->mover.at;
    const Unit* nearest = nullptr;
    for (const auto& [id, unit] : battle_.Units()) {
        // Friends within 12000 of their home aren't worth the way.
        if (!unit.IsHero() || !unit.IsAlive() || unit.camp != me_->camp || id == id_ ||
            Distance(unit.mover.at, unit.home) < 12000)
            continue;
        const int distance = Distance(unit.mover.at, at);
        const bool fights = std::ranges::any_of(battle_.Units(), [&](const auto& each) {
            return each.second.IsHero() && each.second.IsAlive() && each.second.camp != me_->camp &&
                   Distance(each.second.mover.at, unit.mover.at) < 9000;
        });
        // The way may be longer after minute 7. Within 9000 the hero is already there, and the
        // other rules of Decide take over.
        const int reach = battle_.Frame() < 7 * minute ? 22000 : 60000;
        if (fights && distance > 9000 && distance < reach &&
            (!nearest || distance < Distance(nearest->mover.at, at)))
            nearest = &unit;
    }
    return nearest;
}

// Its own; later, with friends, the one where the posts of a side have least life left.
int BalancePlayer::LaneToPush() const {
    if (battle_.Frame() < 7 * minute) return me_->own->lane;
    // The life of the posts, summed by lane and side.
    std::vector<std::array<int, 2>> lives(battle_.Map().Ways().size());
    for (const auto& [id, unit] : battle_.Units())
        if (unit.Is(Kinds::towers) && unit.IsAlive()) lives[unit.lane][unit.camp] += unit.life;
    // The weaker side decides, whichever it is, so a lane may also be chosen to defend it: 9000
    // against 2000 goes before 5000 against 4000.
    const auto least = [](const auto& each) { return std::min(each[0], each[1]); };
    return int(std::ranges::min_element(lives, {}, least) - lives.begin());
}

std::vector<Command> BalancePlayer::Decide() {
    commands_.clear();
    me_ = battle_.Find(id_);
    const HeroPart& own = *me_->own;
    const int frame = battle_.Frame();
    if (own.points) Learn();
    // Play asks on every fifth frame, so exactly one call falls into these five frames of each
    // second.
    if (frame % second < 5 && own.gold >= 300) Shop();
    // Learning and buying stand above this line because they also go on while the hero is dead.
    if (!me_->IsAlive()) return commands_;
    const int health = me_->life * 100 / me_->now.maxLife;
    const Point at = me_->mover.at;
    // Gives no further orders while the portal is being cast.
    if (me_->action.IsRunning() && me_->action.skill &&
        me_->action.skill->id == SkillDefine::SKILL_TOWN_PORTAL)
        return commands_;

    if (health < 60)
        for (const BagItem& place : own.bag)
            if (place.item && place.item->id == ItemType::Potion && !place.carriedByPet &&
                !me_->Has(EffectKind::heal))
                Do({.kind = Command::Use, .item = place.id});

    // The life of all heroes within 9000, this one included, measures which side is stronger here.
    int friendLife = 0, enemyLife = 0;
    for (const auto& [id, unit] : battle_.Units()) {
        if (!unit.IsHero() || !unit.IsAlive()) continue;
        if (Distance(unit.mover.at, at) >= 9000) continue;
        int& life = unit.camp == me_->camp ? friendLife : enemyLife;
        life += unit.life;
    }
    // The weakest enemy within reach, or else the nearest one.
    const Unit* const weakest =
        Best(Kinds::heroes, std::max(me_->now.range, 3000) + 2500, [&](const Unit& unit) {
            // Each millimeter beyond range plus 500 costs as much as two points of life. With a
            // range of 1500, an enemy with 1000 life at 4000 scores 5000 and loses to one with
            // 3000 life at 1800.
            return unit.life + std::max(Distance(unit.mover.at, at) - me_->now.range - 500, 0) * 2;
        });

    // Two thresholds keep the hero from turning back too early: at 60 percent they continue on the
    // way home, but wouldn't set out.
    isGoingHome_ = health < 25 || (isGoingHome_ && health < 90);
    if (isGoingHome_) {
        if (Distance(at, me_->home) < 1500) return commands_;
        // The portal needs quiet: no enemy hero nearby, no wound for three seconds, and a way long
        // enough to be worth it. Otherwise the hero leaves as from a fight.
        if (enemyLife == 0 && frame - me_->hurtAt > 3 * second && Distance(at, me_->home) > 25000) {
            if (me_->own->orders.Current().kind != Order::Cast)
                Do({.kind = Command::Cast, .place = at, .skill = SkillDefine::SKILL_TOWN_PORTAL});
            return commands_;
        }
        Leave();
        return commands_;
    }
    // A won fight opens the way to the next building, and a base that is about to fall is worth a life.
    int advantage = 0;
    for (const auto& [id, unit] : battle_.Units())
        if (unit.IsHero() && unit.reviveFrame < frame + 8 * second)
            advantage += unit.camp == me_->camp ? 1 : -1;
    if (const Unit* const prize = Prize(); prize && prize->kind == EROLE_HOME) {
        const int distance = Distance(prize->mover.at, at) - prize->now.radius;
        // Stands above the rules for retreat, so posts and stronger enemies don't stop this
        // attack; only going home does.
        if (distance < me_->now.range + 3000 && (advantage >= 2 || prize->life * 4 < prize->now.maxLife)) {
            Do({.kind = Command::Attack, .target = prize->id});
            return commands_;
        }
    }
    const bool canKill = weakest && weakest->life * 5 < weakest->now.maxLife && health > 50;
    // A sure kill excuses standing near a post, but not facing more than twice the own side's life
    // while being hurt.
    if ((IsGuarded(at) && !canKill) || (enemyLife > friendLife * 2 && frame - me_->hurtAt < 2 * second)) {
        Leave();
        return commands_;
    }
    if (weakest && (canKill || !IsGuarded(weakest->mover.at))) {
        Fight(*weakest);
        return commands_;
    }

    // Until minute 14 it takes three heroes more than the enemy has, later two.
    if (const Unit* const prize =
            frame > 7 * minute && advantage >= (frame < 14 * minute ? 3 : 2) ? Prize() : nullptr) {
        Do({.kind = Command::Attack, .target = prize->id});
        return commands_;
    }

    // Friends who fight are more important than soldiers.
    if (const Unit* const ally = FightingFriend()) {
        Do({.kind = Command::GoTo, .place = ally->mover.at});
        return commands_;
    }
    const int blow = me_->now.attack * 9 / 10;
    const Unit* const soldier =
        Best(Kinds::soldiers | Kinds::wild, std::max(me_->now.range, 3000) + 3000, [&](const Unit& unit) {
            // Steps larger than usual distances make an order: targets that die within one and a
            // half blows first, soldiers before wild creatures in each group, then the nearest.
            // With an attack of 100 the limit is 135 life.
            return (unit.life < blow * 3 / 2 ? 0 : 100000) + (unit.Is(Kinds::wild) ? 50000 : 0) +
                   Distance(unit.mover.at, at);
        });
    if (soldier && !IsGuarded(soldier->mover.at) &&
        !(soldier->Is(Kinds::bosses) && friendLife < 3 * me_->life)) {
        Fight(*soldier);
        return commands_;
    }
    const Unit* const post = Best(Kinds::buildings, me_->now.range + 6000,
                                  [&](const Unit& unit) { return Distance(unit.mover.at, at); });
    if (post && !IsGuarded(post->mover.at)) {
        Do({.kind = Command::Attack, .target = post->id});
        return commands_;
    }

    Follow(LaneToPush());
    return commands_;
}

// Acts only on full seconds and attacks whatever is nearest. Unlike Decide, it pays no heed to
// posts or stronger enemies, goes home only below 15 percent, and always on foot.
std::vector<Command> BalancePlayer::DecideAsBeginner() {
    commands_.clear();
    me_ = battle_.Find(id_);
    const int frame = battle_.Frame();
    if (frame % second) return commands_;
    if (me_->own->points) Learn();
    if (battle_.NearShop(*me_)) Shop();
    if (!me_->IsAlive()) return commands_;
    const int health = me_->life * 100 / me_->now.maxLife;
    isGoingHome_ = health < 15 || (isGoingHome_ && health < 90);
    if (isGoingHome_) {
        Do({.kind = Command::GoTo, .place = me_->home});
        return commands_;
    }
    const Unit* const foe =
        Best(Kinds::heroes | Kinds::soldiers | Kinds::wild | Kinds::buildings, me_->now.range + 3000,
             [&](const Unit& unit) { return Distance(unit.mover.at, me_->mover.at); });
    if (!foe) {
        Follow(me_->own->lane);
        return commands_;
    }
    // Every third second the first ready skill is cast at where the enemy stands now, without
    // checking its range or leading the aim. If none is ready, a plain attack follows.
    if (frame % (3 * second) == 0)
        for (const SkillSlot& slot : me_->own->skills)
            if (slot.skill->slot && slot.level && frame >= slot.readyFrame) {
                Do({.kind = Command::Cast,
                    .place = foe->mover.at,
                    .target = slot.skill->effects[0].to == Whom::foes ? foe->id : id_,
                    .skill = slot.CurrentId()});
                return commands_;
            }
    Do({.kind = Command::Attack, .target = foe->id});
    return commands_;
}

// Walks behind the own soldier or post of the lane that is furthest from home, 2500 nearer to home
// than it, so that the others meet the enemy first. Without any, the goal is home.
void BalancePlayer::Follow(int lane) {
    Point goal = me_->home;
    const Unit* ahead = nullptr;
    for (const auto& [id, unit] : battle_.Units())
        if (unit.camp == me_->camp && unit.IsAlive() && unit.lane == lane &&
            unit.Is(EROLE_SOLIDER | Kinds::towers) &&
            (!ahead || Distance(unit.mover.at, me_->home) > Distance(ahead->mover.at, me_->home)))
            ahead = &unit;
    if (ahead) goal = ahead->mover.at + WithLength(me_->home - ahead->mover.at, 2500);
    // Small differences are ignored, so the hero doesn't get a new order for each step of the
    // soldiers.
    if (Distance(goal, me_->mover.at) > 1500) Do({.kind = Command::GoTo, .place = goal});
}
