/*
 * Fills the map at the start of a battle and then advances it by one frame per call of Step. Step
 * first lets the movers go on as clients expect, then carries out commands, brings soldiers, wild
 * creatures and the tide, lands shots and lets each unit act. At its end it erases removed units
 * and collects those whose movement clients couldn't foresee. The shared state is units_, which is
 * ordered by id, so loops over it run in the same order on every machine. Once winner_ is set,
 * Step does nothing.
 */
#include "battleserver/minds.h"
#include "protocol/messages/named_goods.h"
#include <algorithm>
#include <set>

// How a battle begins, and what happens in each of its frames.
namespace Combat {
namespace {
// The lane that passes nearest to a place.
int NearestLane(const WalkMap& map, Point place) {
    int best = -1, distance = 0;
    for (int lane = 0; lane < int(map.Ways().size()); ++lane) {
        const std::vector<Point>& way = map.Ways()[lane];
        for (std::size_t i = 0; i + 1 < way.size(); ++i)
            for (int part = 0; part <= 16; ++part) {
                // Each stretch is tried at 17 points, in sixteenths of its length. Multiplying
                // before dividing keeps the precision: for a step of 100, part 3 gives 18.
                const Point step = way[i + 1] - way[i],
                            at = way[i] + Point{step.x * part / 16, step.y * part / 16};
                const int newDistance = Distance(at, place);
                if (best < 0 || newDistance < distance) {
                    best = lane;
                    distance = newDistance;
                }
            }
    }
    return best;
}
}   // namespace

Battle::Battle(const Content& content, const WalkMap& map, const Setup& setup, Audience& audience)
    : content_(content),
      map_(map),
      setup_(setup),
      mode_(ModeOf(setup, map)),
      audience_(audience),
      random_{setup.random},
      sight_(map) {
    // The homes have to be known before Begin, as AddHero places heroes around them before
    // PopulateMap goes through the markers again.
    for (const WalkMap::Marker& marker : map.Markers())
        if (const UnitRow* const row = content.FindUnit(marker.letter); row && row->type == EROLE_BASE) {
            homes_[marker.camp] = marker.place;
            kettleRangeMm_ = row->rangeMm;
        }
}

// The order matters: a practice dummy outranks the number of players, and two players make a duel
// even on a map with a single lane.
Battle::Mode Battle::ModeOf(const Setup& setup, const WalkMap& map) {
    if (setup.hasPracticeDummy) return Mode::Practice;
    if (setup.players.size() == 2) return Mode::Duel;
    return map.Ways().size() == 1 ? Mode::OneLane : Mode::ThreeLanes;
}

// Heroes come first, because AddHero derives their ids from the number of units, and PlayerOf
// relies on ids that follow the order of players. AssignLanes reads the hero row of each unit, so
// it has to run while there are only heroes. Pets come last, as they start at the shops that
// PopulateMap finds.
void Battle::Begin() {
    const std::vector<Player>& players = setup_.players;
    for (const Player& player : players) AddHero(player);
    if (map_.Ways().size() > 1) AssignLanes();
    PopulateMap();
    ProtectBuildings();
    if (mode_ == Mode::Practice && !players.empty()) AddPracticeTargets(players[0].camp);
    for (std::size_t i = 0; i < players.size(); ++i)
        if (!players[i].isComputer) AddPet(*Get(HeroOf(int(i))), players[i]);
    for (auto& [id, unit] : units_) unit.mover.kind = MoveKind::PutThere;
}

void Battle::AddHero(const Player& player) {
    const auto seat =
        std::ranges::count_if(units_, [&](const auto& each) { return each.second.camp == player.camp; });
    const Id id = HeroOf(int(units_.size()));
    Unit& unit = units_[id];
    unit.id = unit.mover.id = id;
    unit.camp = player.camp;
    const Hero* const hero = content_.FindHero(player.hero);
    unit.heroRow = hero ? hero : &content_.heroes.front();
    unit.role = unit.heroRow->id;
    unit.skin = player.skin;
    unit.kind = EROLE_HERO;
    unit.own = std::make_unique<HeroPart>();
    HeroPart& own = *unit.own;
    own.playedByComputer = player.isComputer;
    own.runes = player.runes;
    for (const int skill : player.runes.skills)
        if (const RuneNumbers* const numbers = content_.FindRuneSkill(skill))
            own.powers.push_back({*numbers});
    own.gold = own.goldEarned = content_.rules.heroes.startGold;
    own.lampRole = UnitRole::HandLamp;
    for (const UnitRow& row : content_.units)
        if (row.item && row.item == player.lampItem) own.lampRole = row.id;
    for (const Skill& skill : unit.heroRow->skills) {
        own.skills.push_back({&skill});
        own.isRiding |= skill.form == SkillForm::ridden;
    }
    // Clients have no button for the way home if teams fight on one lane. Those who are alone there have one,
    // as a lesson teaches it.
    const bool walksHome = mode_ == Mode::OneLane && setup_.players.size() > 1;
    for (const Talent& talent : content_.talents) {
        const Skill* const skill = content_.FindTalent(talent.id);
        if (walksHome && skill->Has(EffectKind::home)) continue;
        // Talents without an unlock level go to everybody, of the others only the chosen one.
        if (!talent.unlockLevel || talent.id == player.talent) own.skills.push_back({skill, 1});
    }
    UpdateAttributes(unit);
    unit.life = unit.now.maxLife;
    unit.mana = unit.now.maxMana;
    ShowRiding(unit);
    // The place below is turned from this direction: seat 0 by 8192, seat 1 by 13107 + 8192 =
    // 21299.
    unit.mover.face = FaceOfCamp(unit.camp);
    // Around the kettle; those of one side are the mirror image of the other.
    unit.home = HomeOf(unit.camp) + Toward(Face(unit.mover.face + seat * 13107 + 8192), 2200);
    Teleport(unit, unit.home);
}

void Battle::AddPet(Unit& hero, const Player& player) {
    const UnitRow* row = content_.FindUnit(player.pet);
    // An unknown pet, or a unit that isn't a pet, is replaced by the fox. The types are bits, so
    // one mask covers all pets.
    if (!row || !(int(row->type) & Kinds::pets)) row = content_.FindUnit(GoodsId::Fox);
    if (!row) return;
    // Added quietly, so that the audience is told only once owner, speed and courier are set.
    Unit& pet = AddQuietly(row->id, hero.camp, shops_[hero.camp]);
    pet.owner = hero.id;
    pet.now.speed += pet.now.speed * player.petSpeed / 100;
    hero.own->courier.pet = pet.id;
    audience_.OnAppear(pet);
}

// A dummy on the way to the middle, slightly to the side. As its map has no woods, one creature of each kind
// lives further along.
void Battle::AddPracticeTargets(int camp) {
    const Point home = HomeOf(camp), way = HomeOf(1 - camp) - home;
    const auto beside = [&](int distance, int sideDistance) {
        return home + WithLength(way, distance) + WithLength({way.y, -way.x}, sideDistance);
    };
    Add(UnitRole::PracticeDummy, 1 - camp, beside(11000, 1500));
    for (const auto& [kind, distance] :
         {std::pair(EROLE_MONSTER, 18000), {EROLE_SMALL_BOSS, 30000}, {EROLE_BOSS, 54000}}) {
        const auto row = std::ranges::find(content_.units, kind, &UnitRow::type);
        if (row != content_.units.end())
            dens_.push_back({&*row, beside(distance, 5500), row->appearsAtSecond * second});
    }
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
        // In the first two rounds heroes ask for their first and second usual place, in the order
        // of ids. If two want place 1 and have no second wish, the later one gets the lowest place
        // left in the last round, which is 0 if nobody took it.
        for (const std::size_t wish : {0, 1, 2})   // 2: whatever is left
            std::erase_if(waiting, [&](Unit* unit) {
                const std::vector<int>& home = unit->heroRow->lanes;
                int place = wish < home.size() ? home[wish] - 1 : -1;
                if (wish == 2 && !left.empty()) place = *left.begin();
                // Erasing both tests and takes the place; -1, for no wish, is never in the set. A
                // sixth hero finds the set empty and keeps its lane as it was.
                if (!left.erase(place)) return false;
                unit->own->lane = lanes[place];
                unit->own->roamsWoods = place == woods;
                return true;
            });
    }
}

void Battle::PlayAutomatically() {
    for (auto& [id, unit] : units_)
        if (unit.IsHero()) {
            unit.own->playedByComputer = true;
            unit.own->lane = 1;
            unit.own->roamsWoods = false;
        }
}

void Battle::PopulateMap() {
    for (const WalkMap::Marker& marker : map_.Markers()) {
        const UnitRow* const row = content_.FindUnit(marker.letter);
        if (!row) continue;
        // Units that return after their death aren't created here: the den waits for its first
        // frame, and RefillDens brings them.
        if (row->returnsAfterSeconds) {
            dens_.push_back({row, marker.place, row->appearsAtSecond * second});
            continue;
        }
        if (row->type == EROLE_SHOP) {
            shops_[marker.camp] = marker.place;
            shopRangeMm_ = row->rangeMm;
        }
        Unit& unit = Add(row->id, marker.camp, marker.place);
        unit.lane = NearestLane(map_, marker.place);
    }
}

void Battle::Step(std::span<const Command> commands) {
    // A decided battle stands still: the frame number and MovedUnits keep their last values.
    if (winner_ >= 0) return;
    ++frame_;
    std::vector<MoverPlace> knownPlaces;   // positions as clients know them
    // Advanced before anything else can change them, the movers are where clients expect them; the
    // comparison at the end of this method finds those that then deviate.
    for (auto& [id, unit] : units_) {
        ::Step(unit.mover, map_, obstacles_);
        knownPlaces.push_back(unit.mover);
    }
    for (const Command& command : commands) ExecuteCommand(command);
    SendWaves();
    if (frame_ % second == 0) {
        RefillDens();
        RaiseTide();
    }
    LandShots();
    Minds minds(*this);
    for (auto& [id, unit] : units_) {
        // The ids spread the work over the frames: unit 1003 has its turn in frames 3, 23, 43 and
        // so on.
        if (frame_ % second == int(id) % second) UpdateEachSecond(unit);
        if (unit.reviveFrame && frame_ >= unit.reviveFrame) Revive(unit);
        if (unit.expireFrame && frame_ >= unit.expireFrame) Remove(unit);
        if (!unit.IsAlive()) continue;
        UpdateStates(unit);
        if (!unit.IsAlive()) continue;
        const bool thinks = frame_ % 5 == int(id) % 5 && !unit.action.IsRunning() && !unit.pushFrames;
        if (thinks) {
            if (unit.Is(Kinds::pets))
                couriers_.Update(unit, *Get(unit.owner));
            else
                minds.Think(unit);
        }
        if (unit.IsHero()) executor_.FollowOrders(unit);
        ContinueAction(unit);
        Move(unit);
    }
    // Erased only here, since erasing a unit inside the loop above would invalidate its iterator.
    // Units may be added there, as a std::map keeps its iterators valid then.
    for (const Id id : std::exchange(removedIds_, {})) units_.erase(id);

    movedUnits_.clear();
    // Both lists are sorted by id, so one pass is enough. A unit added in this frame has no
    // counterpart and counts as moved.
    auto known = knownPlaces.begin();
    for (auto& [id, unit] : units_) {
        unit.mover.speed = std::uint16_t(CurrentSpeedOf(unit));
        const bool suspended = IsSteeringSuspended(unit);
        if (unit.IsHero() && std::exchange(unit.own->reportedSuspended, suspended) != suspended)
            audience_.OnLooksChange(unit);
        while (known != knownPlaces.end() && known->id < id) ++known;
        const bool same = known != knownPlaces.end() && known->id == id && *known == unit.mover;
        if (!same) movedUnits_.push_back(unit.mover);
        if (unit.now.sight && unit.IsAlive()) sight_.Look(id, unit.camp, unit.mover.at, unit.now.sight);
    }
}

void Battle::SendWaves() {
    const Rules::Soldiers& rules = content_.rules.soldiers;
    const int sinceFirstWave = frame_ - rules.firstWaveSecond * second,
              waveFrames = rules.waveSeconds * second;
    // A wave sends one soldier per lane and side every 12 frames. With waves 30 seconds apart,
    // frame 636 after the first is wave 1, place 3.
    const int wave = sinceFirstWave / waveFrames, placeInWave = sinceFirstWave % waveFrames / 12,
              last = int(rules.wave.size());
    if (wavesHeld_ || sinceFirstWave < 0 || placeInWave > last || sinceFirstWave % 12)
        return;   // one after the other
    const bool withBarrow =
        (wave + 1) % rules.barrowEveryWave == 0 || frame_ / minute >= rules.barrowsAlwaysFromMinute;
    for (int camp = 0; camp < 2; ++camp) {
        const int barrows = withBarrow + (extraBarrowWaves_[camp] > 0);
        const int role = placeInWave == last ? rules.barrow : rules.wave[placeInWave];
        for (int lane = 0; lane < int(map_.Ways().size()); ++lane)
            for (int i = 0; i < (placeInWave == last ? barrows : 1); ++i) {
                const std::vector<Point>& way = map_.Ways()[lane];
                // Camp 1 follows the way forwards, camp 0 backwards; this takes a way of at least
                // two points.
                const Point from = camp == 1 ? way[0] : way.back(),
                            to = camp == 1 ? way[1] : way[way.size() - 2];
                const Point side{to.y - from.y, from.x - to.x};
                // Soldiers come in three columns, at -700, 0 and 700 to the side: place 5 gives 5
                // % 3 * 700 - 700 = 700.
                Unit& unit = Add(role, camp,
                                 from + WithLength(to - from, 3500) +
                                     WithLength(side, (placeInWave + i) % 3 * 700 - 700));
                unit.lane = lane;
                unit.corner = camp == 1 ? 1 : int(way.size()) - 2;
            }
        if (placeInWave == last && extraBarrowWaves_[camp]) --extraBarrowWaves_[camp];
    }
}

void Battle::RefillDens() {
    for (Den& den : dens_) {
        if (den.next) {
            if (frame_ < den.next) continue;
            den.next = 0;
            // All get the den's place as home, though they stand apart, because the test below
            // recognizes them by it.
            for (int i = 0; i < den.row->count; ++i)
                Add(den.row->id, neutral, den.place + Point{i * 1200, i * 500}).home = den.place;
            audience_.OnDenChange(den);
            continue;
        }
        const bool isInhabited = std::ranges::any_of(units_, [&](const auto& each) {
            return each.second.row == den.row && each.second.IsAlive() && each.second.home == den.place;
        });
        if (isInhabited) continue;
        // The wait starts when the death of the last creature is noticed, up to a second after it.
        den.next = frame_ + den.row->returnsAfterSeconds * second;
        audience_.OnDenChange(den);
    }
}

void Battle::RaiseTide() {
    const Rules::Tide& tide = content_.rules.tide;
    const int sinceTide = frame_ - tide.minute * minute;
    if (mode_ == Mode::Practice || sinceTide < -tide.warnMinutes * minute) return;
    // Before the tide the state lasts until it begins: 1200 frames ahead give 1200 * 1000 / 20 =
    // 60000 ms. After that, the next call adds it for good.
    for (auto& [id, unit] : units_)
        if (unit.IsHero() && unit.IsAlive() && !unit.Has(EffectKind::tide))
            AddState(unit, EffectKind::tide, 0, sinceTide < 0 ? -sinceTide * 1000 / second : forever, unit);
    if (sinceTide < 0) return;
    // Starts at 1, so a base that isn't touched yet counts as standing.
    std::array<int, 2> left{1, 1};
    for (auto& [id, unit] : units_) {
        if (!unit.IsAlive() || !unit.Is(Kinds::buildings)) continue;
        const bool isBase = unit.kind == EROLE_HOME;
        if (isBase && sinceTide < tide.basesAfterMinutes * minute) continue;
        const int damage =
            std::max(unit.now.maxLife * (isBase ? tide.basesPerMille : tide.towersPerMille) / 1000, 1);
        unit.life -= damage;
        audience_.OnDamage(unit, {.by = unit.id, .amount = damage, .type = DamageType_RealDamage});
        if (isBase) left[unit.camp] = unit.life;
        // A fallen base doesn't die here; the lines below decide the battle after both bases have
        // had their damage.
        if (unit.life <= 0 && !isBase) Die(unit, nullptr);
    }
    if (left[0] > 0 && left[1] > 0) return;
    std::array<int, 2> earned{};
    for (const auto& [id, unit] : units_)
        if (unit.IsHero()) earned[unit.camp] += unit.own->goldEarned;
    // Reached when a base has fallen. If both fell in the same second, the gold earned decides,
    // and a tie goes to camp 0.
    winner_ = left[0] > 0 ? 0 : left[1] > 0 ? 1 : earned[0] >= earned[1] ? 0 : 1;   // the richer one
}

const Unit* Battle::Find(Id id) const {
    const auto unit = units_.find(id);
    return unit == units_.end() ? nullptr : &unit->second;
}

Unit* Battle::Get(Id id) {
    const auto unit = units_.find(id);
    return unit == units_.end() ? nullptr : &unit->second;
}

bool Battle::NearShop(const Unit& unit) const {
    const std::size_t camp = unit.camp;
    // Dead heroes may shop from anywhere. The camp is an index here, so a living unit must belong
    // to one of the two sides.
    return !unit.IsAlive() || Distance(unit.mover.at, shops_[camp]) <= shopRangeMm_ ||
           Distance(unit.mover.at, homes_[camp]) <= kettleRangeMm_;
}

bool Battle::Sees(const Unit& unit, const Unit& other) const {
    if (other.Is(Kinds::buildings) || !AreFoes(unit, other)) return true;
    if (other.Has(EffectKind::hide) && !other.Has(EffectKind::reveal)) return false;
    // Reveal beats both hiding and the fog, and wild creatures aren't bound by the fog at all.
    return unit.camp == neutral || other.Has(EffectKind::reveal) || sight_.Sees(unit.camp, other.mover.at);
}

std::uint64_t Battle::Digest() const {
    std::uint64_t digest = std::uint64_t(frame_) * 31 + random_.state;
    // Each step depends on those before it, so the order of values counts, too. Overflow simply
    // wraps, as the type is unsigned.
    const auto add = [&](std::int64_t value) { digest = (digest ^ std::uint64_t(value)) * 0x100000001b3; };
    for (const auto& [id, unit] : units_) {
        for (const int value :
             {int(id), unit.mover.at.x, unit.mover.at.y, int(unit.mover.face), unit.life, unit.mana,
              unit.level, int(unit.target), int(unit.states.size()), unit.reviveFrame})
            add(value);
        // The factor keeps gold and experience apart in the sum, and its ll suffix moves the
        // product to 64 bits.
        if (unit.IsHero()) add(unit.own->gold * 1000003ll + unit.own->experience);
    }
    return digest;
}
}   // namespace Combat
