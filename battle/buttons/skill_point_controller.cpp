/*
 * Shows the level-up button of a skill button and asks for the upgrade when it is clicked or its
 * key is pressed. The widgets and the click and key listeners last from OnEnter to OnExit, while a
 * change of skill replaces the listeners on the skill and its hero. Hero level, skill points and
 * enhancement points arrive through OnDataChange and are kept in fields, from which
 * RefreshSkillPoint decides whether the button shows. Showing and hiding go through
 * SetSkillLevelUp, so that the skill's type text follows.
 */
#include "battle/buttons/skill_point_controller.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/buttons/events.h"
#include "battle/input/events.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/effects/ui_effect_define.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/ui_component_helper.h"
#include "engine/text/localization.h"

using namespace GameUI;
namespace Event = LevelEventDefine;

// Entry h of the result is the number of skill levels unlocked at hero level h. The list must be
// in ascending order. With {6, 11, 16}, entries 0 to 5 get 0, 6 to 10 get 1, 11 to 15 get 2, and
// the last loop gives 16 to 18 the full 3. If no list applies, each entry is 0 and the skill can't
// be upgraded.
SkillButtonSkillPointController::Caps
SkillButtonSkillPointController::CapsOf(SkillType type, const std::vector<int>& unlockedAt) {
    static const std::vector<int> skill{1, 3, 5, 7, 9}, ultimate{6, 11, 16}, none;
    const std::vector<int>& levels = !unlockedAt.empty()                        ? unlockedAt
                                     : type == SK_SKILL_4                       ? ultimate
                                     : type >= SK_SKILL_1 && type <= SK_SKILL_3 ? skill
                                                                                : none;
    Caps caps{};
    std::size_t hero = 0;
    for (std::size_t i = 0; i < levels.size(); ++i)
        while (hero < caps.size() && int(hero) < levels[i]) caps[hero++] = int(i);
    while (hero < caps.size()) caps[hero++] = int(levels.size());
    return caps;
}

void SkillButtonSkillPointController::OnEnter() {
    UIComponent* const root = Model().Root();
    levelUp_ = root->AddChild("LevelUp", "");
    levelUpEffect_ = root->AddChild("LevelUpEffect", "");
    recommended_ = UIComponentHelper::GetUIComponent<UIComponent>(levelUp_.get(), "UIEffectRecomm", true);
    local_ = UIComponentHelper::GetUIComponent<UIComponent>(levelUp_.get(), "Local", false);
    levelUpButton_ = UIComponentHelper::GetUIComponent<UIButton>(levelUp_.get(), "LevelUp", true);
    if (recommended_) {
        const bool isUltimate = Button().StaticData().ESkillType == SK_SKILL_4;
        for (UIRawImage* const image : recommended_->Owner().GetAllBelow<UIRawImage>())
            image->SetColor(isUltimate ? Color{1, 0.52f, 0, 1} : Color{0.125f, 0.56f, 1, 1});
        recommended_->SetActive(false);
    }
    if (levelUpButton_) levelUpButton_->onClick.Add(whileEntered_.bind<&This::OnSkillLevelUpClick>(this));
    ListenTo<&This::OnLevelUpSkill>(whileEntered_, this, BattleEvent::BATTLE_KEY_LEVEL_UP_SKILL);
}

void SkillButtonSkillPointController::OnExit() {
    // Listeners go first, so that no click or key reaches widgets that are already recycled.
    whileEntered_.Clear();
    UIComponent::RecycleUIComponent(std::exchange(levelUp_, nullptr));
    UIComponent::RecycleUIComponent(std::exchange(levelUpEffect_, nullptr));
}

void SkillButtonSkillPointController::OnEnable() {
    if (!IsActivePlayers()) return Deactivate();
    Button().AddEventListener(Event::ELE_SKILLBUTTON_MODEL_LEVELUP_ENABLE,
                              listening_.bind<&This::OnLevelUpEnable>(this));
    Button().ContextNotifier.AddListener(listening_.bind<&This::OnChangeSkillModel>(this));
}

void SkillButtonSkillPointController::OnDisable() {
    SkillButtonController::OnDisable();
    skillListening_.Clear();
}

void SkillButtonSkillPointController::OnChangeSkillModel(Ref<HeroSkillModel> skill) {
    // The old skill may belong to the same hero, so its listeners are dropped before new ones are
    // added; otherwise a change would be handled twice. Without a skill or hero it stays at that.
    skillListening_.Clear();
    DynamicCharacter* const hero = skill ? skill->Context() : nullptr;
    if (!hero) return;
    skillMaxLevel_ = CapsOf(skill->Type, skill->Model().SkillEnableUpgradeLevel);
    for (const int number : {HERO_CURR_LEVEL, HERO_CURR_SKILL_POINT, HERO_CURR_SKILL_ENHANCE_POINT})
        hero->DynamicData.AddDataChangeListener(number, skillListening_.listener(this));
    hero->AddEventListener(Event::ELE_USER_SKILL, skillListening_.bind<&This::RefreshSkillPoint>(this));
    hero->RecommendSkillPoint.AddListener(skillListening_.bind<&This::OnRecommendSkillPoint>(this));
    skill->Level.AddListener(skillListening_.bind<&This::RefreshSkillPoint>(this));
}

void SkillButtonSkillPointController::OnDataChange(int type, int value, int) {
    // The clamp keeps the level a valid index for skillMaxLevel_, whose entries run from 0 to 18.
    if (type == HERO_CURR_LEVEL) heroLevel_ = std::clamp(value, 0, maxHeroLevel);
    if (type == HERO_CURR_SKILL_POINT) skillPoints_ = value;
    if (type == HERO_CURR_SKILL_ENHANCE_POINT) {
        isSkillEnhance_ = value > 0;
        // An enhancement comes before an upgrade: the button stays hidden until the points are
        // back at 0, when the refresh below decides again.
        if (isSkillEnhance_) return SetSkillLevelUp(false);
    }
    RefreshSkillPoint();
}

void SkillButtonSkillPointController::RefreshSkillPoint() {
    if (isSkillEnhance_ || !levelUp_ || !Skill()) return;
    // With unlock levels {1, 3, 5, 7, 9}, a skill at level 2 is at its cap for a hero of level 4;
    // at hero level 5 the cap is 3, and the button shows if there is a point to spend.
    SetSkillLevelUp(skillPoints_ > 0 && Skill()->Level.Value() < skillMaxLevel_[heroLevel_]);
}

void SkillButtonSkillPointController::SetSkillLevelUp(bool show) {
    if (levelUp_) levelUp_->SetActive(show);
    OnSkillTypeText(show);
}

// Shows the type of a skill that isn't learned yet.
void SkillButtonSkillPointController::OnSkillTypeText(bool show) {
    if (!Skill()) return;
    View().OnUITransformers(Model().Passive.Value() ? TransformersEnum::LayoutB : TransformersEnum::LayoutA);
    const SkillLevel* const level = Skill()->LevelModel;
    // A null LevelModel makes this false, so the next line reads the description only when there
    // is one.
    const bool isVisible = show && level && !level->SkillTypeDes.empty() && Skill()->Level.Value() == 0;
    View().SetSkillTypeText(isVisible ? LocalTextOr(level->SkillTypeDes) : "");
    View().OnImageShow(isVisible, Img_SkillTypeText);
}

void SkillButtonSkillPointController::OnLevelUpEnable(const SkillButtonSkillPointArgs& args) {
    if (local_) local_->SetActive(args.levelUpShow);
}

void SkillButtonSkillPointController::OnRecommendSkillPoint(int type) {
    if (recommended_ && Skill()) recommended_->SetActive(type == Skill()->Type);
}

void SkillButtonSkillPointController::OnLevelUpSkill(SkillType type) {
    // The key works only while the button is visible, so it obeys the same conditions as a click.
    if (levelUp_ && levelUp_->Visiable() && Skill() && Skill()->Type == type) OnSkillLevelUpClick();
}

// Upgrades all sections of the skill together, except enhancements that aren't active. The server sends the
// result.
void SkillButtonSkillPointController::OnSkillLevelUpClick() {
    if (!Skill() || !Hero()) return;
    using GameMsg::MsgUserSkill;
    std::vector<Ref<HeroSkillModel>> skills = ActorSkillHelper::GetSkillList(*Hero(), Skill()->Model().Type);
    std::erase_if(skills, [](const Ref<HeroSkillModel>& skill) {
        return skill->Model().learnWay == Learn_Enhance && !skill->Active.Value();
    });
    // If the filter leaves nothing, the button's own skill is still sent.
    if (skills.empty()) skills.push_back(Skill());
    SkillButtonActorHelper::SkillLevelUp(skills, Skill()->Level.Value() < 1 ? MsgUserSkill::Learn_Skill
                                                                            : MsgUserSkill::Upgrade_Skill);
    if (levelUpEffect_) levelUpEffect_->PlayUIEffect(UIEffectDefine::EFFECT_LEVEL_UP_A);
    WwiseHelper::PostUISoundEvent("ui_skillbutton_levelup");
}
