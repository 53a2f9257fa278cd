#include "battleserver/minds.h"
#include <algorithm>
#include <set>

// Which units exist, and what their attributes are.
namespace Combat {
namespace {
constexpr int wild = 2;   // the camp of neutral units

constexpr int woodenHero = 4701, plainLamp = 4601, firstPet = 1;

int Whole(int hundredths) { return (hundredths + 50) / 100; }

// The lane that passes nearest to a place.
int LaneAt(const WalkMap& map, Point place) {
    int best = -1, distance = 0;
    for (int lane = 0; lane < int(map.Ways().size()); ++lane) {
        const std::vector<Point>& way = map.Ways()[std::size_t(lane)];
        for (std::size_t i = 0; i + 1 < way.size(); ++i)
            for (int part = 0; part <= 16; ++part) {
                const Point step = way[i + 1] - way[i],
                            at = way[i] + Point{step.x * part / 16, step.y * part / 16};
                const int far = Distance(at, place);
                if (best < 0 || far < distance) best = lane, distance = far;
            }
    }
    return best;
}
}   // namespace

Battle::Battle(const World& world, const WalkMap& map, const Setup& setup, Audience& audience)
    : world_(world),
      map_(map),
      audience_(audience),
      random_{setup.random},
      sight_(map),
      isPractice_(setup.woodenHero),
      isDuel_(setup.players.size() == 2 && !isPractice_),
      isQuick_(setup.quick) {
    for (const WalkMap::Thing& thing : map.Things())
        if (const UnitRow* const row = world.FindUnit(thing.letter);
            row && row->roleType == RoleType::EROLE_BASE)
            homes_[std::size_t(thing.camp)] = thing.place;
    Id id = 0;
    std::array<int, 2> seats{};
    for (const Player& player : setup.players) {
        const Hero* const hero = world.FindHero(player.hero);
        Unit& unit = units_[++id];
        unit.id = unit.mover.id = id;
        unit.camp = player.camp;
        unit.hero = hero ? hero : &world.heroes.front();
        unit.role = unit.hero->id;
        unit.skin = player.skin;
        unit.kind = RoleType::EROLE_HERO;
        unit.own = std::make_unique<HeroPart>();
        unit.own->computer = player.computer;
        unit.own->runes = player.runes;
        for (const int skill : player.runes.skills)
            if (skill) unit.own->powers.push_back({skill});
        unit.own->gold = unit.own->earned = world.rules.startGold;
        unit.own->lamp = plainLamp;
        for (const UnitRow& row : world.units)
            if (row.item && row.item == player.lamp) unit.own->lamp = row.id;
        for (const Skill& skill : unit.hero->skills) {
            unit.own->skills.push_back({&skill});
            unit.own->rides |= skill.form == "ridden";
        }
        for (const Talent& talent : world.talents)
            if (!talent.unlockLevel || talent.id == player.talent)
                unit.own->skills.push_back({world.FindCommon(talent.id), 1});
        UpdateNumbers(unit);
        unit.life = unit.now.life;
        unit.mana = unit.now.mana;
        ShowRiding(unit);
        const int seat = seats[std::size_t(player.camp)]++;
        // Heroes start around the kettle.
        unit.home = homes_[std::size_t(player.camp)] + Toward(Face(seat * 13107 + 8192), 2200);
        Teleport(unit, unit.home);
        if (player.camp == 0) unit.mover.face = 32768;
    }
    if (map.Ways().size() > 1) AssignLanes();
    PopulateMap();
    ProtectBuildings();
    if (setup.woodenHero && !setup.players.empty()) {   // on the way to the middle, slightly to the side
        const int camp = setup.players[0].camp;
        const Point home = homes_[std::size_t(camp)], way = homes_[std::size_t(1 - camp)] - home;
        const auto beside = [&](int far, int aside) {
            return home + WithLength(way, far) + WithLength({way.y, -way.x}, aside);
        };
        Add(woodenHero, 1 - camp, beside(11000, 1500));
        // This map has no woods, so one creature of each kind stands further along.
        for (const auto& [kind, far] : {std::pair(RoleType::EROLE_MONSTER, 18000),
                                        {RoleType::EROLE_SMALL_BOSS, 30000},
                                        {RoleType::EROLE_BOSS, 54000}}) {
            const auto row = std::ranges::find(world.units, kind, &UnitRow::roleType);
            if (row != world.units.end())
                dens_.push_back({&*row, beside(far, 5500), row->bornSecond * second});
        }
    }
    for (std::size_t i = 0; i < setup.players.size(); ++i) {
        const Player& player = setup.players[i];
        const UnitRow* pet = player.computer ? nullptr : world.FindUnit(player.pet);
        if (!pet || !(int(pet->roleType) & Kinds::pets))
            pet = player.computer ? nullptr : world.FindUnit(firstPet);
        if (!pet) continue;
        Unit& unit = AddQuietly(pet->id, player.camp, shops_[std::size_t(player.camp)]);
        unit.owner = HeroOf(int(i));
        unit.now.speed += unit.now.speed * player.petSpeed / 100;
        Get(unit.owner)->own->courier.pet = unit.id;
    }
    for (auto& [each, unit] : units_) unit.mover.kind = Going::PutThere;
}

// Each hero goes to its usual lane unless somebody is already there; heroes without a place take what is
// left.
void Battle::AssignLanes() {
    // Top, middle, bottom, the woods next to the middle; the fifth helps at the bottom.
    constexpr int lanes[] = {0, 1, 2, 1, 2}, woods = 3;
    for (int camp = 0; camp < 2; ++camp) {
        std::vector<Unit*> waiting;
        for (auto& [id, unit] : units_)
            if (unit.camp == camp) waiting.push_back(&unit);
        std::set<int> left{0, 1, 2, 3, 4};
        for (const std::size_t wish : {0, 1, 2})   // 2: whatever is left
            std::erase_if(waiting, [&](Unit* unit) {
                const std::vector<int>& home = unit->hero->lanes;
                int place = wish < home.size() ? home[wish] - 1 : -1;
                if (wish == 2 && !left.empty()) place = *left.begin();
                if (!left.erase(place)) return false;
                unit->own->lane = lanes[place];
                unit->own->roams = place == woods;
                return true;
            });
    }
}

void Battle::PlayAutomatically() {
    for (auto& [id, unit] : units_)
        if (unit.own) unit.own->computer = true, unit.own->lane = 1, unit.own->roams = false;
}

void Battle::PopulateMap() {
    for (const WalkMap::Thing& thing : map_.Things()) {
        const UnitRow* const row = world_.FindUnit(thing.letter);
        if (!row) continue;
        if (row->againSeconds) {
            dens_.push_back({row, thing.place, row->bornSecond * second});
            continue;
        }
        if (row->roleType == RoleType::EROLE_SHOP) shops_[std::size_t(thing.camp)] = thing.place;
        Unit& unit = Add(row->id, thing.camp, thing.place);
        unit.lane = LaneAt(map_, thing.place);
    }
}

Unit& Battle::AddQuietly(int role, int camp, Point place) {
    Unit& unit = units_[++lastId_];
    unit.id = unit.mover.id = lastId_;
    unit.role = role;
    unit.row = world_.FindUnit(role);
    unit.kind = unit.row->roleType;
    unit.camp = camp;
    unit.level = frame_ / minute + 1;
    unit.home = place;
    unit.mover.face = camp == 0 ? 32768 : 0;
    UpdateNumbers(unit);
    unit.life = unit.now.life;
    unit.mana = unit.now.mana;
    const bool blocks = unit.Is(Kinds::buildings | int(RoleType::EROLE_FXWALL) | int(RoleType::EROLE_SHOP));
    if (blocks) ::Add(obstacles_, {unit.id, place, unit.now.radius});
    unit.mover.at = blocks ? place : FreePlace(place, map_, obstacles_);
    unit.mover.kind = Going::PutThere;
    unit.mover.speed = std::uint16_t(SpeedOf(unit));
    if (unit.now.sight) sight_.Look(unit.id, camp, place, unit.now.sight);
    return unit;
}
Unit& Battle::Add(int role, int camp, Point place) {
    Unit& unit = AddQuietly(role, camp, place);
    if (frame_) audience_.OnAppear(unit);
    return unit;
}
void Battle::Summon(int role, const Unit& owner, Point place, int ms, int life, int attack) {
    const UnitRow* const row = world_.FindUnit(role);
    if (!row) return;
    const bool lamp = int(row->roleType) & Kinds::lamps;
    Unit& unit = AddQuietly(lamp && owner.own ? owner.own->lamp : role, owner.camp, place);
    unit.owner = owner.id;
    unit.lasts = FramesOf(ms);
    unit.until = frame_ + unit.lasts;
    unit.life = unit.now.life += life;
    unit.now.attack += attack;
    audience_.OnAppear(unit);
}
void Battle::Remove(Unit& unit) {
    if (unit.own || std::ranges::find(gone_, unit.id) != gone_.end()) return;
    std::erase_if(obstacles_, [&](const Obstacle& obstacle) { return obstacle.id == unit.id; });
    sight_.Forget(unit.id);
    unit.returns = 1 << 30;
    gone_.push_back(unit.id);   // deleted later, as code in this step may still use it
    audience_.OnDisappear(unit);
}
void Battle::Teleport(Unit& unit, Point place) {
    unit.mover.at = FreePlace(place, map_, obstacles_);
    unit.mover.kind = Going::PutThere;
    unit.putAt = frame_;
    unit.way.clear();
    unit.pushes = 0;
}

void Battle::UpdateNumbers(Unit& unit) {
    const Numbers before = unit.now;
    Numbers& now = unit.now;
    now = {};
    if (unit.hero) {
        const Hero::Values& values = unit.hero->values;
        const int grown = unit.level - 1;
        const auto at = [&](int base, int grow) { return base + grow * grown / 10; };
        const bool oneLane = map_.Ways().size() == 1 && !isPractice_;
        const int share = isDuel_ ? unit.hero->duel : oneLane ? unit.hero->oneLane : 100;
        now.life = at(values.life, values.lifeGrow) * share / 100;
        now.mana = at(values.mana, values.manaGrow);
        now.attack = at(values.attack, values.attackGrow) * share / 100;
        now.magic = at(values.magic, values.magicGrow) * share / 100;
        now.armour = at(values.armour, values.armourGrow);
        now.resist = at(values.resist, values.resistGrow);
        now.haste = 2 * grown;
        now.speed = values.speedMmFrame;
        now.range = values.rangeMm;
        now.sight = values.sightMm;
        now.radius = values.radiusMm;
        now.period = values.blowFrames;
        now.lifeRegen = at(values.lifeRegen, values.regenGrow);
        now.manaRegen = at(values.manaRegen, values.regenGrow);
        for (const BagItem& place : unit.own->bag) {
            if (!place.item || place.away) continue;
            const Item::Values& item = place.item->values;
            now.life += item.life;
            now.mana += item.mana;
            now.attack += item.attack;
            now.magic += item.magic;
            now.armour += item.armour;
            now.resist += item.resist;
            now.haste += item.haste;
            now.crit += item.crit;
            now.pierce += item.pierce;
            now.magicPierce += item.magicPierce;
            now.drain += item.drain;
            now.cooldown += item.cooldown;
            now.speed += item.speed * 10 / second;
        }
        const Runes& runes = unit.own->runes;
        now.life += Whole(runes.life);
        now.mana += Whole(runes.mana);
        now.attack += Whole(runes.attack);
        now.magic += Whole(runes.magic);
        now.armour += Whole(runes.armour);
        now.resist += Whole(runes.resist);
        now.haste += Whole(runes.haste);
        now.crit += Whole(runes.crit);
        now.pierce += Whole(runes.pierce);
        now.magicPierce += Whole(runes.magicPierce);
        now.drain += Whole(runes.drain);
        now.cooldown += Whole(runes.cooldown);
        now.lifeRegen += Whole(runes.lifeRegen);
        now.manaRegen += now.manaRegen * runes.manaRegen / 10'000;
        constexpr int grassFire = 12;
        if (frame_ < unit.own->burnsUntil) now.attack += grassFire, now.magic += grassFire;
        now.speed += now.speed * runes.speed / 10'000;
        now.cooldown = std::min(now.cooldown, 40);
    } else {
        const UnitRow& row = *unit.row;
        const int twice = world_.rules.soldiersGrowTwiceFromMinute;
        const int grown = unit.level - 1 + std::max(unit.level - 1 - twice, 0);
        now.life = row.life + row.lifeMinute * grown;
        now.attack = row.attack + row.attackMinute * grown;
        if (unit.Is(Kinds::buildings) && map_.Ways().size() == 1)
            now.life =
                now.life * (isDuel_ ? world_.rules.duelBuildings : world_.rules.oneLaneBuildings) / 100;
        now.armour = row.armour;
        now.resist = row.resist;
        now.speed = row.speedMmFrame;
        now.range = row.rangeMm;
        now.sight = unit.camp == wild ? 0 : row.sightMm;
        now.radius = row.radiusMm;
        now.period = row.blowFrames;
    }
    if (unit.IsAlive()) {
        unit.life = std::clamp(unit.life + std::max(now.life - before.life, 0), 1, now.life);
        unit.mana = std::clamp(unit.mana + std::max(now.mana - before.mana, 0), 0, now.mana);
    }
}

// ---- Scheduled events

void Battle::SendWaves() {
    const Rules& rules = world_.rules;
    const int since = frame_ - rules.firstWaveSecond * second, pause = rules.waveSeconds * second;
    const int wave = since / pause, place = since % pause / 12, last = int(rules.wave.size());
    if (wavesHeld_ || since < 0 || place > last || since % 12) return;   // one after the other
    const bool withBarrow =
        (wave + 1) % rules.barrowEveryWave == 0 || frame_ / minute >= rules.barrowsAlwaysFromMinute;
    for (int camp = 0; camp < 2; ++camp) {
        const int barrows = withBarrow + (barrows_[std::size_t(camp)] > 0);
        const int role = place == last ? rules.barrow : rules.wave[std::size_t(place)];
        for (int lane = 0; lane < int(map_.Ways().size()); ++lane)
            for (int i = 0; i < (place == last ? barrows : 1); ++i) {
                const std::vector<Point>& way = map_.Ways()[std::size_t(lane)];
                const Point from = camp == 1 ? way[0] : way.back(),
                            to = camp == 1 ? way[1] : way[way.size() - 2];
                const Point side{to.y - from.y, from.x - to.x};
                Unit& unit =
                    Add(role, camp,
                        from + WithLength(to - from, 3500) + WithLength(side, (place + i) % 3 * 700 - 700));
                unit.lane = lane;
                unit.corner = camp == 1 ? 1 : int(way.size()) - 2;
            }
        if (place == last && barrows_[std::size_t(camp)]) --barrows_[std::size_t(camp)];
    }
}

void Battle::RefillDens() {
    for (Den& den : dens_) {
        if (den.next) {
            if (frame_ < den.next) continue;
            den.next = 0;
            for (int i = 0; i < den.row->count; ++i)
                Add(den.row->id, wild, den.place + Point{i * 1200, i * 500}).home = den.place;
            audience_.OnDen(den);
            continue;
        }
        const bool lives = std::ranges::any_of(units_, [&](const auto& each) {
            return each.second.row == den.row && each.second.IsAlive() && each.second.home == den.place;
        });
        if (lives) continue;
        den.next = frame_ + den.row->againSeconds * second;
        audience_.OnDen(den);
    }
}

void Battle::RaiseTide() {
    const Rules& rules = world_.rules;
    const int since = frame_ - rules.tideMinute * minute;
    if (isPractice_ || since < -rules.tideWarnsMinutes * minute) return;
    for (auto& [id, unit] : units_)
        if (unit.own && unit.IsAlive() && !unit.Has(EffectKind::tide))
            AddState(unit, EffectKind::tide, 0, since < 0 ? -since * 1000 / second : forever, unit, 0);
    if (since < 0) return;
    std::array<int, 2> left{1, 1};
    for (auto& [id, unit] : units_) {
        if (!unit.IsAlive() || !unit.Is(Kinds::buildings)) continue;
        const bool base = unit.kind == RoleType::EROLE_HOME;
        if (base && since < rules.tideBaseAfter * minute) continue;
        const int taken = std::max(
            unit.now.life * (base ? rules.tideTakesBasePerMille : rules.tideTakesPerMille) / 1000, 1);
        unit.life -= taken;
        audience_.OnHarm(unit.id, 0, unit, taken, int(DamageType::Real), 0);
        if (base) left[std::size_t(unit.camp)] = unit.life;
        if (unit.life <= 0 && !base) Die(unit, nullptr);
    }
    if (left[0] > 0 && left[1] > 0) return;
    std::array<int, 2> earned{};
    for (const auto& [id, unit] : units_)
        if (unit.own) earned[std::size_t(unit.camp)] += unit.own->earned;
    winner_ = left[0] > 0 ? 0 : left[1] > 0 ? 1 : earned[0] >= earned[1] ? 0 : 1;   // the richer one
}

// Called once a second.
void Battle::UpdateEachSecond(Unit& unit) {
    if (unit.own) Earn(unit, world_.rules.goldSecond, world_.rules.experienceSecond);
    if (unit.own && unit.own->burnsUntil && frame_ >= unit.own->burnsUntil) {
        unit.own->burnsUntil = 0;
        UpdateNumbers(unit);
    }
    if (!unit.IsAlive()) return;
    if (frame_ % minute < second && unit.Is(Kinds::towers)) {
        unit.level = frame_ / minute + 1;
        UpdateNumbers(unit);
    }
    const auto grow = [&](int& value, int most, int by) {
        value = std::min(value + by, std::max(most, value));
    };
    if (unit.own) {
        if (!NearShop(unit) && !unit.own->PetIsLoaded()) unit.own->undo.clear();
        std::erase_if(unit.own->wounds,
                      [&](const Wound& wound) { return wound.frame < frame_ - 15 * second; });
        const int seconds = frame_ / second;   // the regeneration of 5 seconds, in even parts
        const auto part = [&](int five) { return five * (seconds % 5 + 1) / 5 - five * (seconds % 5) / 5; };
        int life = part(unit.now.lifeRegen);
        if (const Effect* const mend = WornEffect(unit, EffectKind::mend))
            life += unit.now.life * mend->percent * 10 / mend->ms;
        for (const Effect& passive : unit.hero->passive)
            if (passive.kind == EffectKind::mend &&
                frame_ - std::max(unit.hurtAt, unit.foughtAt) > 6 * second)
                life += unit.now.life * passive.percent / 100;
        const int kettle = NearKettle(unit, unit.camp) ? 8 : 0;
        grow(unit.life, unit.now.life, life + unit.now.life * kettle / 100);
        grow(unit.mana, unit.now.mana, part(unit.now.manaRegen) + unit.now.mana * kettle / 100);
        if (NearKettle(unit, 1 - unit.camp))
            Hurt(nullptr, unit, unit.now.life * 15 / 100, DamageType::Real, 0);
    } else if (unit.kind == RoleType::EROLE_HOME && frame_ - unit.hurtAt > 5 * second)
        grow(unit.life, unit.now.life, 4);
    else if (unit.kind == RoleType::EROLE_WOOD_HERO && frame_ - unit.hurtAt > 3 * second)
        unit.life = unit.now.life;
}

void Battle::Step(std::span<const Command> commands) {
    if (winner_ >= 0) return;
    ++frame_;
    std::vector<MoverPlace> told;   // positions as clients know them
    for (auto& [id, unit] : units_) {
        ::Step(unit.mover, map_, obstacles_);
        told.push_back(unit.mover);
    }
    for (const Command& command : commands) Obey(command);
    SendWaves();
    if (frame_ % second == 0) {
        RefillDens();
        RaiseTide();
    }
    LandShots();
    Minds minds(*this);
    for (auto& [id, unit] : units_) {
        if (frame_ % second == int(id) % second) UpdateEachSecond(unit);
        if (unit.returns && frame_ >= unit.returns) {
            unit.returns = 0;
            unit.life = unit.now.life;
            unit.mana = unit.now.mana;
            Teleport(unit, unit.home);
            audience_.OnRevive(unit);
            audience_.OnLooksChange(unit);
            ShowRiding(unit);
            for (SkillSlot& slot : unit.own->skills)
                if (slot.level && slot.charges < slot.skill->charges)
                    SetCharges(unit, slot, slot.skill->charges);
        }
        if (unit.until && frame_ >= unit.until) Remove(unit);
        if (!unit.IsAlive()) continue;
        UpdateStates(unit);
        if (!unit.IsAlive()) continue;
        const bool thinks = frame_ % 5 == int(id) % 5 && !unit.action.Runs() && !unit.pushes;
        if (thinks) unit.Is(Kinds::pets) ? RunErrand(unit) : minds.Think(unit);
        FollowOrder(unit);
        ContinueAction(unit);
        Move(unit);
    }
    for (const Id id : std::exchange(gone_, {})) units_.erase(id);

    moved_.clear();
    auto known = told.begin();
    for (auto& [id, unit] : units_) {
        unit.mover.speed = std::uint16_t(SpeedOf(unit));
        const bool sent = IsSent(unit);
        if (unit.own && std::exchange(unit.own->sent, sent) != sent) audience_.OnLooksChange(unit);
        while (known != told.end() && known->id < id) ++known;
        const bool same = known != told.end() && known->id == id && *known == unit.mover;
        if (!same) moved_.push_back(unit.mover);
        if (unit.now.sight && unit.IsAlive()) sight_.Look(id, unit.camp, unit.mover.at, unit.now.sight);
    }
}

const Unit* Battle::Find(Id id) const {
    const auto unit = units_.find(id);
    return unit == units_.end() ? nullptr : &unit->second;
}
Unit* Battle::Get(Id id) { return const_cast<Unit*>(Find(id)); }

bool Battle::Sees(const Unit& unit, const Unit& other) const {
    if (other.Is(Kinds::buildings) || !AreFoes(unit, other)) return true;
    if (other.Has(EffectKind::hide) && !other.Has(EffectKind::reveal)) return false;
    return unit.camp == wild || other.Has(EffectKind::reveal) || sight_.Sees(unit.camp, other.mover.at);
}

std::uint64_t Battle::Digest() const {
    std::uint64_t digest = std::uint64_t(frame_) * 31 + random_.state;
    const auto add = [&](std::int64_t value) { digest = (digest ^ std::uint64_t(value)) * 0x100000001b3; };
    for (const auto& [id, unit] : units_) {
        for (const int value :
             {int(id), unit.mover.at.x, unit.mover.at.y, int(unit.mover.face), unit.life, unit.mana,
              unit.level, int(unit.target), int(unit.states.size()), unit.returns})
            add(value);
        if (unit.own) add(unit.own->gold * 1000003ll + unit.own->experience);
    }
    return digest;
}
}   // namespace Combat
