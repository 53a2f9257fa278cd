#pragma once
#include "battle/actors/character.h"
#include "battle/actors/skills/skill_reactables.h"
#include "battle/actors/skills/skill_tiers.h"
#include "lobby/actors/skill_tables.h"

// One skill of one actor. It follows the server's messages and measures time by the battle's clock. Buttons
// and panels listen to it.
class HeroSkillModel : public Object {
public:
    HeroSkillModel(const SkillData& data, DynamicCharacter& actor, bool active);

    const SkillData& Data;
    const SkillModel& Model() const { return Data.SkillModel; }
    const SkillLevel* LevelModel = nullptr;   // the row of the current level; of level 1 until learned
    DynamicCharacter* Context() const { return context_.get(); }

    SkillType Type;
    TSimpleNotifier<int> Level;             // 0: not learned
    TSimpleNotifier<bool> Active;           // learned and visible
    TSimpleNotifier<int> SkillID;           // id of the current level or enhancement
    TSimpleNotifier<float> CD;              // seconds left
    TSimpleNotifier<int> CBSTime, CPTime;   // milliseconds left; may be negative
    TSimpleNotifier<int> AbsorbValue;
    TSimpleNotifier<bool> SectionActive;   // true if it is the one shown, of the skills that share a button
    TSimpleNotifier<bool> Useable{true};   // false: blocked while the actor is in STATE_UNUSABLE
    TSimpleNotifierEnum<SkillState> State;
    SkillStateHandler skillTierStateHandler;

    int RootID = 0;           // the skill's first id
    int ItemID = 0;           // the item that grants it
    int SkillRandomNum = 0;   // selects the animation of the latest cast
    float RangeLength = 0;    // meters
    float MaxCDTime = 0;      // seconds; length of the current cooldown
    float TierCD = 0;         // seconds per additional charge
    bool Hide;                // doesn't draw the cooldown
    bool CanShowCD;
    float LockRange() const { return RangeLength + (RangeLength < 5 ? 3 : RangeLength < 20 ? 2 : 0); }
    float SearchRange() const { return RangeLength + (RangeLength < 5 ? 5 : 2.5f); }
    float LastHitRange() const { return RangeLength; }

    bool HasSkillID(int id) const { return Data.HasSkillID(id); }
    // The behavior trees that show the skill, by effect id.
    const std::vector<const SkillLevelReactable*>& ReactableList() const { return reactables_; }
    bool HasReactableID(int id) const { return FindReactable(id); }
    const std::string& GetBehaviorPath(int reactableID) const;   // empty if there is none
    int GetSkillLevelID(int actionID) const;                     // 0 if it isn't an effect of this skill

    // ---- Updates from the server and from behavior trees
    void StartCP();
    void StartCBS();
    void StartCD();
    void StartIDLE();
    void StartCDTime(float seconds);   // seconds left; 0: cooled down, -1: the table's cooldown
    void ClearCBSTime();
    void ResetSkillState();                           // cancels the current cast
    void Update();                                    // called every frame
    void Clear();                                     // called when the actor loses the skill
    void CopyValueTo(HeroSkillModel& target) const;   // for the same skill of a rider's next form
    void CopyCooldownTo(HeroSkillModel& target) const;
    void OnSkillEnhanceSucceed(int oldSkillID) const;
    void Dispose();

    // ---- Can it be used?
    bool Ready() const { return State.Value() == SkillState::IDLE; }
    bool CoolDone() const { return CD.Value() <= 0; }
    bool CanUse() const;
    bool IsDeadState() const;
    bool IsDisable() const;        // the actor can't act freely
    bool IsSustained() const;      // the actor is still casting another skill
    bool IsSilence() const;        // the actor is silenced
    bool IsImprisonment() const;   // the actor can't move
    bool IsUnUseable() const;      // STATE_UNUSABLE blocks this skill
    bool ManaEnough() const;
    bool IsVisibleItemSkill() const { return !Model().Passive; }

    float GetInputRangeLength() const;   // for its indicator, which is scaled with the actor
    bool IsInAttackRange(const DynamicCharacter* target) const { return IsWithin(target, RangeLength); }
    bool IsInLockRange(const DynamicCharacter* target) const { return IsWithin(target, LockRange()); }
    bool IsInSearchRange(const DynamicCharacter* target) const { return IsWithin(target, SearchRange()); }
    // Whether the hero strikes or casts from here; else it first walks to the target. Calculated as on the
    // server (Unit::Reaches).
    bool Reaches(const DynamicCharacter* target) const;
    // True if the target has all required states and none of the excluded ones.
    bool SelectTargetStateExist(const DynamicCharacter& target) const;
    // The description, with the actor's values.
    std::string ExplainSkillFormula(const SkillLevel& level) const;

private:
    void OnLevel(int level);
    const SkillLevelReactable* FindReactable(int id) const;
    bool IsWithin(const DynamicCharacter* target, float range) const;

    Weak<DynamicCharacter> context_;
    std::vector<const SkillLevelReactable*> reactables_;
    std::int64_t startCDTime_ = 0, startCBSTime_ = 0, startCPTime_ = 0;
};
