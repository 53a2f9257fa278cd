/*
 * Fills the tips that explain skills and items, once for the skills of the player's hero and once
 * for the details of a death. The hero's tip follows the attributes that affect its numbers and is
 * rewritten when they change. The death tip takes its numbers from the skill table and uses an
 * attacker's attributes for the description if that attacker still exists. Both are placed next to
 * what was touched, on the side with more room.
 */
#include "battle/panels/hero/skill_tips.h"
#include "battle/actors/character_director.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/actors/skills/skill_action_mgr.h"
#include "battle/panels/events.h"
#include "core/ui/ui_root.h"
#include "lobby/actors/skill_descriptions.h"
#include "lobby/guide/events.h"
#include "lobby/items/battle_item_data.h"
#include "lobby/rooms/room_mgr.h"
#include "protocol/messages/battle_kinds.h"
#include "protocol/mode_rules.h"

using namespace GameUI;

// The order of these conditions must match the order of the marks. At most one of the three damage
// marks is lit, while control and passive are independent of them.
void SkillMarks::Show(SkillDamageType damage, bool control, bool passive) {
    const bool shown[] = {damage == SkillDamageType::Physic, damage == SkillDamageType::Magic,
                          damage == SkillDamageType::Real, control, passive};
    for (std::size_t i = 0; i < marks.size(); ++i) marks[i]->SetActive(shown[i]);
}

// Looks the skill up, loads the role's skills if that fails, and tries once more. Should it still
// be missing, the error is logged and an empty result returned, which callers must check.
FoundSkill FindSkill(int skillId, int roleId) {
    SkillDataMgr& skills = SkillDataMgr::Instance();
    const auto find = [&] { return FoundSkill{skills.GetSkillData(skillId), skills.GetSkillLevel(skillId)}; };
    if (const FoundSkill found = find()) return found;
    skills.GetSkillDataSet(roleId);   // loads the skills of that role
    const FoundSkill found = find();
    if (!found) GameLogging::Error("Skill {1} of role {0} is missing from the skill table", roleId, skillId);
    return found ? found : FoundSkill();
}

// The part shared by both tips. The caller passes the final cooldown and cost, so reductions have
// to be applied before.
void SkillTip::ShowSkill(const SkillModel& skill, float cooldown, int cost) {
    nameText->SetText(skill.Name());
    marks.Show(skill);
    cdText->SetText(LocalText("PropStatusPanel.second", cooldown));
    costText->SetText(std::to_string(cost));
}

// ---- Skills of the player's hero

void BattleSingleSkillDesPanel::OnShow() {
    Listen<&BattleSingleSkillDesPanel::OnRefreshSkillDesUI>(BattleEvent::BATTLE_SINGLESKILLDES_TIP_REFRESH);
}

// Changes the tip to another skill. Without a skill or its hero, the request is ignored and the
// tip stays as it was.
void BattleSingleSkillDesPanel::OnRefreshSkillDesUI(const SkillGestureExTipsArgs& args) {
    if (!args.m_skill || !args.m_skill->Context()) return;
    // Drops the listeners of the previous skill's hero, whose changes would otherwise go on
    // refreshing this tip.
    following_.Clear();
    skill_ = args.m_skill;
    Place(args.m_position);
    // Registering these listeners also fills the tip, as they receive the present values. That is
    // why the skill must be set before.
    for (const int type : {HERO_CURR_MAGIC_ATTACK, HERO_CURR_MIN_ATTACK, HERO_CURR_ARMOR,
                           HERO_CURR_COOLING_DOWN, HERO_CURR_TALENT_COOLING_DOWN})
        skill_->Context()->DynamicData.AddDataChangeListener(type, following_.listener(this));
}

// Runs again on later changes, when the hero or the level data may be gone, so both are checked
// here too.
void BattleSingleSkillDesPanel::RefreshSkillPanel() {
    if (!skill_->Context() || !skill_->LevelModel) return;
    const float cooldown = Cooldown();
    const bool isFree = IsFireMatch(MobaRoom::RoomMgr::Instance().CurRoomType());
    const int cost = isFree ? 0 : skill_->LevelModel->ExpandMP;
    // Cut off after two digits; 1.5 s may be a little less as a float.
    ShowSkill(skill_->Model(), std::floor(cooldown * 100 + 0.01f) / 100, cost);
    // A cooldown or cost of zero is hidden rather than displayed as 0, which includes the cost in
    // matches where skills are free.
    skillCd->SetActive(cooldown > 0);
    skillCost->SetActive(cost > 0);
    descText->SetText(Description());
}

// Reductions are in hundredths of a percent: 3000 turns 8 s into (1 - 0.3) x 8 = 5.6 s. Talents
// have a reduction of their own, and skills not subject to reductions keep the time from the
// table.
float BattleSingleSkillDesPanel::Cooldown() const {
    const float seconds = skill_->LevelModel->CDTime;
    if (!skill_->Model().IsCoolDownEffect) return seconds;
    const bool isTalent = skill_->Type >= SK_SUMMOR && skill_->Type <= SK_SUMMOR_2;
    const int reduction =
        skill_->Context()->Value(isTalent ? HERO_CURR_TALENT_COOLING_DOWN : HERO_CURR_COOLING_DOWN);
    return (1 - float(reduction) / 10000) * seconds;
}

// Combines the descriptions of all skills that share a button and belong to the same step.
std::string BattleSingleSkillDesPanel::Description() const {
    const DynamicCharacter& hero = *skill_->Context();
    // Other skill types don't share a button, so their description consists of this one skill.
    const bool sharesButton = skill_->Type >= SK_SKILL_1 && skill_->Type <= SK_SKILL_4;
    std::string all;
    for (const Ref<HeroSkillModel>& skill :
         sharesButton ? ActorSkillHelper::GetSkillList(hero, skill_->Type) : std::vector{skill_}) {
        if (skill->Model().DescriptionStep != skill_->Model().DescriptionStep) continue;
        // The level of the displayed skill applies to all skills in the list. One that lacks this
        // level gives no text and is skipped, so no blank line appears.
        const SkillLevel* const level = skill->Data.GetSkillLevelByLevel(skill_->LevelModel->Level);
        std::string text = level ? skill->ExplainSkillFormula(*level) : "";
        if (text.empty()) continue;
        // This skill has additional effects, depending on its hero's states.
        constexpr std::pair<int, int> more[] = {{2941200, 941200}, {2941900, 941900}, {2941700, 941700}};
        if (skill->SkillID.Value() == SkillDefine::SKILL_Talent_Discipline)
            for (const auto& [state, told] : more)
                if (SkillActionDataMgr::Instance().GetState(state, hero.InstanceID()))
                    if (const SkillData* const data = SkillDataMgr::Instance().GetSkillData(told))
                        text += data->SkillModel.Description();
        all += (all.empty() ? "" : "\n") + text;
    }
    return all;
}

// Extends from the finger towards the center of the screen.
void BattleSingleSkillDesPanel::Place(const Vector2& finger) {
    // Converts the finger's position to the units of the UI before comparing it with the middle.
    // At the lower right, the pivot becomes (1, 0), and the tip's lower right corner lies 60 to
    // the left of the finger and 40 above it.
    const Vector2 at = finger / UIRoot::Instance().Scale(), middle = UIRoot::Instance().Mount().Size() / 2;
    const bool right = at.x > middle.x, upper = at.y > middle.y;
    UIRect rect = mainPanel->UiRect();
    rect.SetPivot({right ? 1.f : 0.f, upper ? 1.f : 0.f});
    rect.SetPositionUi(at + Vector2(right ? -60 : 60, upper ? -40 : 40));
}

// ---- Skills and items in the death details

void BattleDeathDetailsSkillDesPanel::OnShow() {
    Listen<&BattleDeathDetailsSkillDesPanel::OnSkill>(
        UILogicEventDefine::UILogicEvent_BattleDeath_Details_SKillDes);
}

// Places the tip beside the touched row and then fills it according to the type, as a skill or as
// an item.
void BattleDeathDetailsSkillDesPanel::OnSkill(const SKillDesArgs& args) {
    // Placed on the side of the row that has more space.
    constexpr float halfRow = 172;
    UIRect rect = mainPanel->UiRect();
    // Setting the world position first lets the same point be read back in UI units, which the
    // comparison and the shift below need.
    rect.SetPositionWorld(args.pos);
    const bool left = rect.PositionUi().x > UIRoot::Instance().Mount().Size().x * 0.6f;
    rect.SetPivot({left ? 1.f : 0.f, 0.5f});
    rect.SetPositionUi(rect.PositionUi() + Vector2(left ? -halfRow : halfRow, 0));
    const bool isSkill = args.skillType == DamageInfo::Skill;
    // Items have no marks, so those of the previous skill are removed. For a skill, ShowSkill sets
    // them again.
    marks.Hide();
    skillCd->SetActive(isSkill);
    skillCost->SetActive(isSkill);
    if (isSkill) SetSkillItemView(args);
    if (args.skillType == DamageInfo::Item) SetEquipItemView(args.skillId);
}

// The role id finds the skill in the table, while the player id finds the attacker in the battle.
// Cooldown and cost are the table's values, without the attacker's reductions.
void BattleDeathDetailsSkillDesPanel::SetSkillItemView(const SKillDesArgs& args) {
    const FoundSkill found = FindSkill(args.skillId, args.heroId);
    if (!found) return;
    ShowSkill(found.data->SkillModel, found.level->CDTime, found.level->ExpandMP);
    // An attacker that has died in the meantime may be gone, along with its attributes.
    const DynamicCharacter* const actor = DynamicCharacterDirector::Find(args.playerId);
    // Null if the attacker is gone or doesn't have this skill. The description then comes from the
    // table alone, without the attacker's numbers.
    const Ref<HeroSkillModel> skill = actor ? ActorSkillHelper::GetSkill(*actor, args.skillId) : nullptr;
    descText->SetText(skill ? skill->ExplainSkillFormula(*found.level)
                            : BattleSkillDesHelper::GetSkillDesc(*found.data));
}

// Items need just a name and a description; the cooldown and cost fields were hidden by OnSkill.
// An unknown id leaves both texts unchanged.
void BattleDeathDetailsSkillDesPanel::SetEquipItemView(int itemId) {
    const BattleItemData* const item = BattleItemDataMgr::Instance().GetBattleItemData(itemId);
    if (!item) return;
    nameText->SetText(item->Name());
    descText->SetText(item->Description());
}
