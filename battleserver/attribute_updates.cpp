/*
 * Turns the state of a unit into the list of numbers that clients show for it. A table pairs each
 * attribute type with a function that reads its value from the battle. Take walks through the
 * table, compares the values with those remembered for the unit and puts the differences into one
 * message. The memory is one vector per unit whose positions match the table's rows, so Take and
 * ForgetLife both depend on the order of rows.
 */
#include "battleserver/attribute_updates.h"

using namespace GameMsg;

namespace Combat {
int AttackSpeedBonus(const Attributes& now, int percent, int usualBlowTime) {
    constexpr int frame = 100 / second;   // hundredths of a second
    // A blow takes blowFrames of 5 hundredths each, as a second has 20 frames. With 20 blowFrames,
    // a usual time of 120 and 10 percent, this is 120 * 110 / 100 - 100 = 32. The max keeps a blow
    // time of 0 from dividing by zero.
    return usualBlowTime * (100 + percent) / std::max(now.blowFrames * frame, 1) - 100;
}

namespace {
using Attribute = MsgUserAttrib::USERATTR;

// The attributes that clients show for a unit.
struct NumberRow {
    Attribute type;
    // Rows that read unit.own need true here, because Take calls the functions of the other rows
    // for units of any kind.
    bool heroes;   // only heroes have it
    int (*get)(const Battle& battle, const Unit& unit);
};

constexpr NumberRow numberRows[] = {
    {Attribute::_USERATTRIB_MAXLIFE, false, [](const Battle&, const Unit& unit) { return unit.now.maxLife; }},
    {Attribute::_USERATTRIB_LIFE, false, [](const Battle&, const Unit& unit) { return unit.life; }},
    {Attribute::_USERATTRIB_TARGET, false, [](const Battle&, const Unit& unit) { return int(unit.target); }},
    {Attribute::_USERATTRIB_USERLEV, true, [](const Battle&, const Unit& unit) { return unit.level; }},
    {Attribute::_USERATTRIB_UPLEVEL_EXP, true,
     [](const Battle& battle, const Unit& unit) { return battle.ExperienceForNextLevel(unit.level); }},
    {Attribute::_USERATTRIB_USEREXP, true,
     [](const Battle&, const Unit& unit) { return unit.own->experience; }},
    {Attribute::_USERATTRIB_MONEY, true, [](const Battle&, const Unit& unit) { return unit.own->gold; }},
    {Attribute::_USERATTRIB_TOTAL_MONEY, true,
     [](const Battle&, const Unit& unit) { return unit.own->goldEarned; }},
    {Attribute::_USERATTRIB_SKILL_POINT, true,
     [](const Battle&, const Unit& unit) { return unit.own->points; }},
    {Attribute::_USERATTRIB_MAXMANA, true, [](const Battle&, const Unit& unit) { return unit.now.maxMana; }},
    {Attribute::_USERATTRIB_MANA, true, [](const Battle&, const Unit& unit) { return unit.mana; }},
    {Attribute::_USERATTRIB_SPEED, true,
     [](const Battle& battle, const Unit& unit) { return battle.UnhinderedSpeedOf(unit) * second / 10; }},
    {Attribute::_USERATTRIB_USERIBS, true,
     [](const Battle&, const Unit& unit) {
         return AttackSpeedBonus(unit.now, unit.now.attackSpeed + unit.Total(EffectKind::rage));
     }},
    {Attribute::_USERATTRIB_RESTORELIFE, true,
     [](const Battle&, const Unit& unit) { return PerSecond(unit.now.lifePerFiveSeconds); }},
    {Attribute::_USERATTRIB_RESTOREMANA, true,
     [](const Battle&, const Unit& unit) { return PerSecond(unit.now.manaPerFiveSeconds); }},
    {Attribute::_USERATTRIB_MINATTACK, true, [](const Battle&, const Unit& unit) { return unit.now.attack; }},
    {Attribute::_USERATTRIB_MAXATTACK, true, [](const Battle&, const Unit& unit) { return unit.now.attack; }},
    {Attribute::_USERATTRIB_MAGIC_ATTACK, true,
     [](const Battle&, const Unit& unit) { return unit.now.magic; }},
    {Attribute::_USERATTRIB_ARMOR, true,
     [](const Battle&, const Unit& unit) { return unit.now.armour + unit.Total(EffectKind::armour); }},
    {Attribute::_USERATTRIB_MAGIC_ARMOR, true,
     [](const Battle&, const Unit& unit) { return unit.now.magicResistance; }},
    {Attribute::_USERATTRIB_ARMOR_THROUGH, true,
     [](const Battle&, const Unit& unit) { return unit.now.armourPenetration; }},
    {Attribute::_USERATTRIB_MAGIC_ARMOR_THROUGH, true,
     [](const Battle&, const Unit& unit) { return unit.now.magicPenetration; }},
    {Attribute::_USERATTRIB_VAMPIRE, true,
     [](const Battle&, const Unit& unit) { return Share(unit.now.lifeSteal); }},
    {Attribute::_USERATTRIB_CRI_RATE, true,
     [](const Battle&, const Unit& unit) { return Share(unit.now.criticalHits); }},
    {Attribute::_USERATTRIB_DEC_CD_MODULUS, true,
     [](const Battle&, const Unit& unit) { return Share(unit.now.cooldownReduction); }},
    {Attribute::_USERATTRIB_ATTACK_DIST, true,
     [](const Battle&, const Unit& unit) { return unit.Range() / 10; }},
    {Attribute::_USERATTRIB_PROTECT_VALUE, true,
     [](const Battle&, const Unit& unit) {
         return unit.Total(EffectKind::shield) + unit.Total(EffectKind::absorb);
     }},
    {Attribute::_USERATTRIB_BACKOUT_STATE, true,
     [](const Battle& battle, const Unit& unit) {   // as in Shop::Undo
         // NearShop also holds for a dead hero, so this is 1 for one anywhere as long as a
         // purchase can be undone.
         return int(!unit.own->undoablePurchases.empty() &&
                    (battle.NearShop(unit) || unit.own->PetIsLoaded()));
     }},
    {Attribute::_USERATTRIB_IS_IN_SHOP_RANGE, true,
     [](const Battle& battle, const Unit& unit) { return int(battle.NearShop(unit)); }},
    {Attribute::_USERATTRIB_PET_ASSIST_STATE, true,
     [](const Battle&, const Unit& unit) { return int(unit.own->courier.state); }},
    {Attribute::_USERATTRIB_IS_IN_FOUNTAIN, true,
     [](const Battle& battle, const Unit& unit) { return int(battle.NearKettle(unit, unit.camp)); }},
};
// Index of the _USERATTRIB_LIFE row; it has to change when a row is added or removed above that
// one.
constexpr std::size_t lifeRow = 1;
}   // namespace

Ref<MsgUserAttrib> AttributeUpdates::Take(const Unit& unit, const Battle& battle, bool all) {
    // Creates an empty entry for a unit that comes here for the first time; isNew has to be read
    // before the resize fills it.
    std::vector<int>& sent = sent_[unit.id];
    const bool isNew = sent.empty();
    constexpr int unknown = std::numeric_limits<int>::min();   // 0 has to be sent, too
    sent.resize(std::size(numberRows), unknown);
    const auto message = make<MsgUserAttrib>();
    for (std::size_t i = 0; i < std::size(numberRows); ++i) {
        const NumberRow& row = numberRows[i];
        if (row.heroes && !unit.IsHero()) continue;
        // Damage messages also carry the remaining life, for their own frame: until clients have shown them,
        // this value would be too early.
        if (i == lifeRow && !all && battle.Frame() - unit.hurtAt < 10) continue;
        // When life is held back above, its remembered value stays as it was, so a later call
        // still finds the difference.
        const int value = row.get(battle, unit);
        // The new value is stored before `all` is looked at, so a full message also brings the
        // memory up to date.
        if (std::exchange(sent[i], value) == value && !all) continue;
        auto& number = message->AttribInfo.emplace_back();
        number.AttributeType = row.type;
        // Negative values keep their sign in 64 bits: -20 becomes 2^64 - 20, which reads as -20
        // again when signed.
        number.AttributeData = std::uint64_t(std::int64_t(value));
    }
    // For a new unit that isn't a hero the values are remembered by now, though not sent, so the
    // next call reports only what differs from them.
    if (message->AttribInfo.empty() || (isNew && !all && !unit.IsHero())) return nullptr;
    message->IdUser = unit.id;
    message->IdOrder = std::uint32_t(battle.Frame()) + 1;   // never 0
    return message;
}

void AttributeUpdates::ForgetLife(Id unit) {
    // Uses find, as operator[] would create an empty entry without a place for life. The -1
    // differs from any life of 0 or more, so Take sends the life again once the wait after a hit
    // is over or `all` is set.
    if (const auto sent = sent_.find(unit); sent != sent_.end()) sent->second[lifeRow] = -1;
}
}   // namespace Combat
