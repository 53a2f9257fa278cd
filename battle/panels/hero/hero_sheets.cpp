/*
 * Fills attribute sheets from tables that pair a control with an attribute and a number format. A
 * panel hands its table to ActorSheet, which finds the texts when the layout is ready, listens to
 * the followed actor, and rewrites a single text when its attribute changes. Table, controls and
 * texts share one order, so an index found in one is valid in the others. The panels differ in
 * where their actor comes from: the active player, the value passed on opening, or an event.
 */
#include "battle/panels/hero/hero_sheets.h"
#include "battle/actors/models/role_skin.h"
#include "battle/control/rider_helper.h"
#include "battle/panels/events.h"
#include "battle/world/battle_data_manager.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/players/hero_pictures.h"

using namespace GameUI;
using Form = ActorSheet::Form;

// Keeps references to the table and the pattern without copying them, so both must outlive the
// panel; the tables here are static for this reason. The controls are built in place in a deque,
// which doesn't move them as it grows.
ActorSheet::ActorSheet(std::span<const Number> numbers, const char* pattern)
    : numbers_(numbers), pattern_(pattern) {
    for (const Number& number : numbers) controls_.emplace_back(this, number.control);
}

// Looks up the text for each number. A container stands for its part "value", and other controls
// must be texts themselves. A missing text is logged but keeps its place as null, because
// OnDataChange uses the position in the table as an index.
void ActorSheet::OnInit(UIPanel&) {
    texts_.clear();
    for (const Ctl<UIComponent>& control : controls_) {
        UIComponent* found = control.get();
        if (const auto* const area = dynamic_cast<UIContainer*>(found)) found = area->DicComponent()["value"];
        texts_.emplace_back(dynamic_cast<UIText*>(found));
        if (!texts_.back()) GameLogging::Error("The attribute sheet has no text for {0}", control.Name());
    }
}

// Switches to another actor, dropping the old listeners first so that two actors never write into
// the same texts. The base attack speed is registered ahead of the table: new listeners receive
// the present values, and the attack speed needs the base for its division.
void ActorSheet::Follow(const ActorRef& actor) {
    if (actor == actor_) return;
    actorListening_.Clear();
    actor_ = actor;
    if (!actor_) return;
    // The displayed attack speed depends on this value.
    actor_->DynamicData.AddDataChangeListener(HERO_BASE_ATK_SPEED, actorListening_.listener(this));
    for (const Number& number : numbers_)
        actor_->DynamicData.AddDataChangeListener(number.type, actorListening_.listener(this));
}

// Handles changes of the followed actor. The first row with the type is used, so a table should
// name an attribute once. The base attack speed is kept for Write even though no table lists it.
void ActorSheet::OnDataChange(int type, int value, int) {
    if (type == HERO_BASE_ATK_SPEED) baseAtkSpeed_ = value;
    const auto number = std::ranges::find(numbers_, type, &Number::type);
    if (number == numbers_.end()) return;
    if (UIText* const text = texts_[number - numbers_.begin()].get())
        text->SetText(Format(pattern_, Write(number->form, value)));
}

// Turns a raw value into text. 1250 becomes 12.50% as Percent, and 310 becomes 3.10/s as
// PerSecond, with the unit taken from the localized texts.
std::string ActorSheet::Write(Form form, int value) const {
    // Dividing by a floating-point number keeps the decimals that an integer division would cut
    // off.
    const double part = value / 100.;
    switch (form) {
    case Form::WholePercent: return Format("{0}%", value);
    case Form::Hundredths: return Format("{0:0.00}", part);
    case Form::Percent: return Format("{0:0.00}%", part);
    case Form::PerSecond: return Format("{0:0.00}/{1}", part, LocalText("Time.Second"));
    // The bonus is in percent and the base in hundredths of a second, so the result is attacks per
    // second: (50 + 100) / 150 = 1.00. The lower limit of 1 prevents a division by zero while the
    // base is still unknown.
    case Form::AttackSpeed: return Format("{0:0.00}", (value + 100.) / std::max(1, baseAtkSpeed_));
    default: return std::to_string(value);
    }
}

// ---- The player's hero

static constexpr ActorSheet::Number ofPlayer[] = {
    {"HERO_CURR_HP_LIMIT", HERO_CURR_HP_LIMIT},
    {"HERO_CURR_MAX_ATTACK", HERO_CURR_MAX_ATTACK},
    {"HERO_CURR_ARMOR", HERO_CURR_ARMOR},
    {"HERO_CURR_ATK_SPEED_IBS", HERO_CURR_ATK_SPEED_IBS, Form::AttackSpeed},
    {"HERO_CURR_ARMOR_PENETRATION", HERO_CURR_ARMOR_PENETRATION, Form::WholePercent},
    {"HERO_CURR_PHYSICAL_VAMPIRE", HERO_CURR_PHYSICAL_VAMPIRE, Form::Percent},
    {"HERO_CURR_MP_LIMIT", HERO_CURR_MP_LIMIT},
    {"HERO_CURR_MAGIC_ATTACK", HERO_CURR_MAGIC_ATTACK},
    {"HERO_CURR_MAGIC_ARMOR", HERO_CURR_MAGIC_ARMOR},
    {"HERO_CURR_COOLING_DOWN", HERO_CURR_COOLING_DOWN, Form::Percent},
    {"HERO_CURR_MAGIC_PENETRATION", HERO_CURR_MAGIC_PENETRATION, Form::WholePercent},
    {"HERO_CURR_MAGIC_VAMPIRE", HERO_CURR_MAGIC_VAMPIRE, Form::Percent},
    {"HERO_CURR_HP_RAT", HERO_CURR_HP_RAT, Form::PerSecond},
    {"HERO_CURR_MP_RAT", HERO_CURR_MP_RAT, Form::PerSecond},
    {"HERO_CURR_MOVE_SPEED", HERO_CURR_MOVE_SPEED},
    {"HERO_CURR_CRITICAL_STRIKE", HERO_CURR_CRITICAL_STRIKE, Form::Percent}};
// The tags around each number are markup for the panel's text style. The tables of the other two
// panels use the plain number.
BattlePlayerHeroInfoPanel::BattlePlayerHeroInfoPanel() : ActorSheet(ofPlayer, "<value>{0}</value>") {}

// The listener also receives the present hero, which fills the panel on opening. OnHide stops
// following, so the next opening doesn't mistake the same hero for one already displayed.
void BattlePlayerHeroInfoPanel::OnShow() {
    BattleDataManager::Instance().ActivePlayer.AddListener(whileShown.listener(this));
}

// Follows the new hero and then updates picture, names and specialties. Without a hero, the sheet
// stops following and keeps what it last showed.
void BattlePlayerHeroInfoPanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    if (hero == Actor()) return;
    Follow(hero);
    if (!hero) return;
    // Skins are numbered from the role's default skin: the relative id is added to it, and a hero
    // without a current skin counts as 0, the default.
    const int role = DynamicCharacterRiderExtension::GetHeroRelateID(*hero),
              skinId = DefaultSkin(role) + (hero->CurSkin ? hero->CurSkin->RelativeSkinID() : 0);
    // Without a card for this skin, the previous picture stays.
    if (const CharacterCardData* const card = CharacterCardDataMgr::Instance().Get(skinId))
        heroCard->SetTexture(card->cardPath);
    std::string name = Format("<wname>{0}</wname>", hero->StaticData().Name());
    // The tag is placed in relation to the size of the card. A skin missing from the table leaves
    // the tag as it is and the hero's name alone.
    if (const SkinItemData* const skin = SkinItemDataMgr::Instance().Need(skinId)) {
        SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(
            *tagImage, skin, heroCard->rectTransform().Size(),
            SkinItemTagPosRatiodataMgr::BattlePlayerHeroInfoPanel);
        // The default skin isn't named, so just the hero's name appears for it.
        if (!SkinItemDataMgr::IsDefaultSkin(skinId)) name += Format("   <skinb>{0}</skinb>", skin->Name());
    }
    heroNameAndSkinNameText->SetText(name);
    heroTechniqueText->SetText(LocalText(Format("HeroTechnique.{0}", role)));
}

// ---- For developers

static constexpr ActorSheet::Number everything[] = {{"HPMAX", HERO_CURR_HP_LIMIT},
                                                    {"HeroHP", HERO_CURR_HP},
                                                    {"HPRate", HERO_CURR_HP_RAT, Form::Hundredths},
                                                    {"AttackMin", HERO_CURR_MIN_ATTACK},
                                                    {"AttackMax", HERO_CURR_MAX_ATTACK},
                                                    {"HeroArmor", HERO_CURR_ARMOR},
                                                    {"HeroArmorPenetration", HERO_CURR_ARMOR_PENETRATION},
                                                    {"HeroPhysicalVampire", HERO_CURR_PHYSICAL_VAMPIRE},
                                                    {"HeroCriticalStrike", HERO_CURR_CRITICAL_STRIKE},
                                                    {"HeroAttackSpeed", HERO_CURR_ATK_SPEED_IBS},
                                                    {"HeroSTR", HERO_CURR_STR},
                                                    {"HeroDexterity", HERO_CURR_DEXTERITY},
                                                    {"HeroEXP", HERO_CURR_EXP},
                                                    {"EXPMax", HERO_CURR_EXP_LIMIT},
                                                    {"MPMAX", HERO_CURR_MP_LIMIT},
                                                    {"HeroMP", HERO_CURR_MP},
                                                    {"HeroMPRate", HERO_CURR_MP_RAT, Form::Hundredths},
                                                    {"HeroMagic", HERO_CURR_MAGIC_ATTACK},
                                                    {"HeroMagicArmor", HERO_CURR_MAGIC_ARMOR},
                                                    {"HeroMagicPenetration", HERO_CURR_MAGIC_PENETRATION},
                                                    {"HeroMagicVampire", HERO_CURR_MAGIC_VAMPIRE},
                                                    {"HeroCoolingDown", HERO_CURR_COOLING_DOWN},
                                                    {"HeroMoveSpeed", HERO_CURR_MOVE_SPEED},
                                                    {"HeroIntelliqence", HERO_CURR_INTELLIGENCE},
                                                    {"HeroCritical", HERO_CURR_CRITICAL},
                                                    {"TotalMoneyText", HERO_STATICS_TOTAL_MONEY}};
// Most rows have no format and display the raw value, so attack speed appears here as the bare
// bonus and not as attacks per second.
BattleHeroInfoPanel::BattleHeroInfoPanel() : ActorSheet(everything) {}

// The actor comes with the request to open the panel. If it is null, the sheet follows nobody and
// the id keeps its old text.
void BattleHeroInfoPanel::OnShow() {
    Follow(GetIntentValue(shownActor));
    if (Actor()) heroNameText->SetText(std::to_string(Actor()->InstanceID()));
}

// ---- Summary

static constexpr ActorSheet::Number inShort[] = {{"Attack", HERO_CURR_MAX_ATTACK},
                                                 {"Magic", HERO_CURR_MAGIC_ATTACK},
                                                 {"Armor", HERO_CURR_ARMOR},
                                                 {"MagicArmor", HERO_CURR_MAGIC_ARMOR},
                                                 {"AttackSpeed", HERO_CURR_ATK_SPEED_IBS, Form::AttackSpeed},
                                                 {"MoveSpeed", HERO_CURR_MOVE_SPEED}};
BattleHeroDetailPanel::BattleHeroDetailPanel() : ActorSheet(inShort) {}

// The base has to find the texts first, since an event may lead to Follow at any time afterwards,
// and the values it delivers are written through them. Listening lasts until OnDeinit, so the
// sheet also follows while it is hidden.
void BattleHeroDetailPanel::OnInit(UIPanel& panel) {
    ActorSheet::OnInit(panel);
    ListenTo<&BattleHeroDetailPanel::Follow>(listening_, this, BattleEvent::BATTLE_SET_CURR_HERO);
}

// Stops listening before the base lets go of the actor, so that no later event can make the sheet
// follow one again.
void BattleHeroDetailPanel::OnDeinit() {
    listening_.Clear();
    ActorSheet::OnDeinit();
}
