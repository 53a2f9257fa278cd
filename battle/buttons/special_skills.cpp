/*
 * Drives the parts of a skill button that enhanced, charged and filled skills need. The
 * enhancement controller shows its button while the hero has points, sends a request on a click or
 * key press, and switches sections when a hero skill event reports the added skill. The charge
 * controller takes charges and times from the skill's notifier and redraws them in each update,
 * while the last one only reacts to a changed value. Controllers whose hero or skill doesn't
 * qualify deactivate themselves in OnEnable.
 */
#include "battle/buttons/special_skills.h"
#include "base/game_time.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/buttons/events.h"
#include "battle/input/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/settings/events.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/effects/ui_effect_define.h"
#include "core/ui/ui_component_helper.h"
#include "net/tell_battle.h"

using namespace GameUI;
namespace Event = LevelEventDefine;
using GameMsg::MsgUserSkill;

// ---- Enhanced skills

void SkillButtonSkillEnhanceController::OnEnter() {
    enhance_ = Model().Root()->AddChild("SkillEnhance", "");
    enhanceButton_ = UIComponentHelper::GetUIComponent<UIButton>(enhance_.get(), "EnhanceBtn", true);
    if (enhanceButton_) enhanceButton_->onClick.Add(whileEntered_.bind<&This::OnSkillEnhanceBtnClick>(this));
    if (enhance_) enhance_->SetActive(false);
    ListenTo<&This::OnLevelUpSkill>(whileEntered_, this, BattleEvent::BATTLE_KEY_LEVEL_UP_SKILL);
}

// The key for learning the skill.
void SkillButtonSkillEnhanceController::OnLevelUpSkill(SkillType type) {
    // SkillButtonSkillPointController listens to the same key. It hides its button while there are
    // enhancement points, and this one is hidden at 0 points, so a press triggers one of them at
    // most.
    if (enhance_ && enhance_->Active() && Skill() && Skill()->Type == type) OnSkillEnhanceBtnClick();
}

void SkillButtonSkillEnhanceController::OnExit() {
    whileEntered_.Clear();
    UIComponent::RecycleUIComponent(std::exchange(enhance_, nullptr));
}

void SkillButtonSkillEnhanceController::OnEnable() {
    if (!IsActivePlayers()) return Deactivate();
    Hero()->AddEventListener(Event::ELE_USER_SKILL, listening_.bind<&This::OnHeroSkill>(this));
    Hero()->DynamicData.AddDataChangeListener(HERO_CURR_SKILL_ENHANCE_POINT, listening_.listener(this));
    // After a reconnect, another section may be active.
    const auto active = ActorSkillHelper::GetSkill(*Hero(), Skill()->Type, true);
    if (active && active->SkillID.Value() != Skill()->SkillID.Value())
        active->OnSkillEnhanceSucceed(active->SkillID.Value());
}

// The type isn't tested because this listener is registered for one number only. A skill can be
// enhanced while its section is below MaxEnhanceNum: with a maximum of 2, section 1 shows the
// button and section 2 hides it.
void SkillButtonSkillEnhanceController::OnDataChange(int, int points, int) {
    const SkillLevel* const level = Skill()->LevelModel;
    if (enhance_)
        enhance_->SetActive(points != 0 && level && level->MaxEnhanceNum > float(Skill()->Model().Section));
}

// The ultimate is what enhances the other skills.
void SkillButtonSkillEnhanceController::OnSkillEnhanceBtnClick() {
    if (!Skill() || !Hero()) return;
    const auto ultimate = ActorSkillHelper::GetSkill(*Hero(), SK_SKILL_4, false);
    if (!ultimate) return GameLogging::Error("Can't enhance a skill: the hero has no ultimate");
    const SkillModel& row = Skill()->Model();
    const auto enhancement = ActorSkillHelper::GetSkillOfSection(*Hero(), row.Type, row.Section);
    if (!enhancement)
        return GameLogging::Error("Can't enhance a skill: the hero has none of type {0}, section {1}",
                                  int(row.Type), row.Section);
    // The request names the ultimate as the skill and passes the root ID of the enhancement as
    // data. The button keeps its skill for now; OnHeroSkill handles the added one.
    MsgUserSkill request;
    request.Action = MsgUserSkill::Switch_Skill;
    request.IdUser = std::uint32_t(BattleDataManager::Instance().PlayerHeroID);
    MsgUserSkill::SkillInfo& entry = request.Skill.emplace_back();
    entry.IdSkill = std::uint32_t(ultimate->SkillID.Value());
    entry.Data = std::uint32_t(enhancement->RootID);
    TellBattle(request);
    // enhance_ needs no test here: the button was found inside it, and the key handler checks it.
    enhance_->PlayUIEffect(UIEffectDefine::EFFECT_LEVEL_UP_A, false, false);
    WwiseHelper::PostUISoundEvent("ui_skillbutton_levelup");
}

void SkillButtonSkillEnhanceController::OnHeroSkill(const UserSkillArgs& args) {
    if (args.userID != Hero()->InstanceID() || args.action != MsgUserSkill::Add_Skill ||
        Skill()->Model().learnWay != Learn_Enhance)
        return;
    for (const MsgUserSkill::SkillInfo& info : args.skillInfo) {
        const auto found = ActorSkillHelper::GetSkill(*Hero(), int(info.IdSkill));
        if (!found)
            return GameLogging::Error("Can't add skill {0} to a button: the hero doesn't have it",
                                      info.IdSkill);
        // Another section of the same skill type takes over; the section that the button already
        // has is passed over.
        if (Skill()->Type == found->Model().Type && Skill()->Model().Section != found->Model().Section)
            found->OnSkillEnhanceSucceed(Skill()->SkillID.Value());
    }
}

// ---- Charged skills

int SkillButtonTierDisplayController::MaxTierLevel() const {
    return Skill() && Skill()->LevelModel ? Skill()->LevelModel->MaxTierLevel : 0;
}

void SkillButtonTierDisplayController::OnEnable() {
    if (!Skill()) return Deactivate();
    Button().ContextNotifier.AddListener(listening_.bind<&This::OnContext>(this));
    ListenTo<&This::OnEnd>(listening_, this, Event::BATTLE_INS_END);
}

void SkillButtonTierDisplayController::OnDisable() {
    SkillButtonController::OnDisable();
    skillListening_.Clear();
    isInsEnd_ = false;
}

void SkillButtonTierDisplayController::OnContext(Ref<HeroSkillModel> skill) {
    skillListening_.Clear();
    // Charges of the previous skill must not count for the new one.
    curLevel_ = 0;
    endTime_ = 0;
    if (skill)
        skill->skillTierStateHandler.AddListener(skillListening_.bind<&This::OnSkillTierStateHandler>(this));
}

void SkillButtonTierDisplayController::OnSkillTierStateHandler(const SkillStateInfo* info) {
    if (!info) return;
    endTime_ = info->TierEndTime;
    curLevel_ = info->TierLevel;
    // The state's own time is in milliseconds and comes first. The table's is in seconds, so 8
    // becomes 8000. If there is no table entry either, 1 keeps the division in OnUpdate defined.
    totalCooldown_ = info->TierCD > 0      ? float(info->TierCD)
                     : Skill()->LevelModel ? Skill()->LevelModel->TierCD * 1000
                                           : 1;
    View().OnDigit(float(curLevel_), ESkillButtonDigitType::Trie);
}

void SkillButtonTierDisplayController::OnUpdate(float) {
    const int maxLevel = MaxTierLevel();   // the button may have another skill by now
    if (isInsEnd_ || maxLevel == 0) return;
    HeroSkillModel& skill = *Skill();
    const bool hasCharge = curLevel_ > 0, isCoolingDown = skill.State.Value() == SkillState::FINISH;
    // Starts from no cooldown; the end of this method sets one again if the next charge is what
    // the player waits for.
    Model().ShowCD(0, 0);
    View().OnImageShow(!hasCharge && !isCoolingDown, Img_Dark);
    if (SkillInput* const input = Button().SkillInput())
        input->SetEnable(hasCharge && !isCoolingDown && Hero() && Hero()->Alive.Value(),
                         SkillInputEnableEnum::TIER_DISPLAY_ENABLE);
    if (curLevel_ >= maxLevel) return View().OnFillAmount(0, Img_TierRing);
    // Milliseconds until the next charge: 3000 left of 12000 fill the ring to 0.25.
    const float left = float(endTime_ - Clocks::Battle().Now());
    View().OnFillAmount(left / totalCooldown_, Img_TierRing);
    // Without a charge, the longer wait is shown. With 3 seconds to the next charge and a CD of 1,
    // the CD is set to 0 and the charge time is shown; a CD of 5 stays as it is.
    if (left < 0 || hasCharge || skill.CD.Value() >= left / 1000) return;
    skill.CD.SetValue(0);
    Model().ShowCD(left / 1000, totalCooldown_ / 1000);
}

// ---- Skills that must be filled

void SkillButtonAbsorbValueDisplayController::OnEnable() {
    const SkillLevel* const level = Skill() ? Skill()->LevelModel : nullptr;
    if (!level || level->AbsorbValue == 0 || !Hero() || !Hero()->IsPlayerHero()) return Deactivate();
    maxAbsorbValue_ = level->AbsorbValue;
    Skill()->AbsorbValue.AddListener(
        listening_.bind<&SkillButtonAbsorbValueDisplayController::OnAbsorbValue>(this));
}

void SkillButtonAbsorbValueDisplayController::OnAbsorbValue(int value) {
    Model().ShowAbsorbValue(value, maxAbsorbValue_);
    // Plays again with each reported value at or above the maximum.
    if (value >= maxAbsorbValue_) Model().Root()->PlayUIEffect(UIEffectDefine::EFFECT_RETRY);
}
