#pragma once
#include "battle/actors/character.h"
#include "battle/actors/skills/skill_reactables.h"
#include "battle/actors/skills/skill_tiers.h"
#include "lobby/actors/skill_tables.h"

// One skill of one actor. The server decides; this follows what it says, and counts the time by the battle's
// clock. Buttons and panels listen to it.
class HeroSkillModel : public Object {
public:
    HeroSkillModel(const SkillData& data, DynamicCharacter& actor, bool active);

    const SkillData& Data;
    const SkillModel& Model() const { return Data.SkillModel; }
    const SkillLevel* LevelModel = nullptr;   // the row of its level; of the first until it is learnt
    DynamicCharacter* Context() const { return context_.get(); }

    SkillType Type;
    TSimpleNotifier<int> Level;             // 0: not learnt
    TSimpleNotifier<bool> Active;           // it is learnt, and shown
    TSimpleNotifier<int> SkillID;           // of its level, or of what it was enhanced to
    TSimpleNotifier<float> CD;              // seconds that are left
    TSimpleNotifier<int> CBSTime, CPTime;   // milliseconds that are left, also below 0
    TSimpleNotifier<int> AbsorbValue;
    TSimpleNotifier<bool> SectionActive;   // among those that share its place, it is the one shown
    TSimpleNotifier<bool> Useable{true};   // also while its actor can use nothing
    TSimpleNotifierEnum<SkillState> State;
    SkillStateHandler skillTierStateHandler;

    int RootID = 0;           // the first id that it had
    int ItemID = 0;           // what gave it
    int SkillRandomNum = 0;   // the animation of the latest cast
    float RangeLength = 0;    // metres
    float MaxCDTime = 0;      // seconds, of the present cooldown
    float TierCD = 0;         // seconds for one more charge
    bool Hide;                // the cooldown isn't drawn
    bool CanShowCD;
    float LockRange() const { return RangeLength + (RangeLength < 5 ? 3 : RangeLength < 20 ? 2 : 0); }
    float SearchRange() const { return RangeLength + (RangeLength < 5 ? 5 : 2.5f); }
    float LastHitRange() const { return RangeLength; }

    bool HasSkillID(int id) const { return Data.HasSkillID(id); }
    // The trees that show it, by the ids of its effects.
    const std::vector<const SkillLevelReactable*>& ReactableList() const { return reactables_; }
    bool HasReactableID(int id) const { return FindReactable(id); }
    const std::string& GetBehaviorPath(int reactableID) const;   // empty: there is none
    int GetSkillLevelID(int actionID) const;                     // 0: it is none of its effects

    // ---- What the server and the trees say
    void StartCP();
    void StartCBS();
    void StartCD();
    void StartIDLE();
    void StartCDTime(float seconds);   // as much is left; 0: it has cooled down, -1: as its table says
    void ClearCBSTime();
    void ResetSkillState();                           // no cast goes on
    void Update();                                    // each frame
    void Clear();                                     // its actor has it no longer
    void CopyValueTo(HeroSkillModel& target) const;   // which goes on in its place
    void CopyCooldownTo(HeroSkillModel& target) const;
    void OnSkillEnhanceSucceed(int oldSkillID) const;
    void Dispose();

    // ---- Whether it can be used
    bool Ready() const { return State.Value() == SkillState::IDLE; }
    bool CoolDone() const { return CD.Value() <= 0; }
    bool CanUse() const;
    bool IsDeadState() const;
    bool IsDisable() const;        // its actor can't do as it likes,
    bool IsSustained() const;      // is still at another one,
    bool IsSilence() const;        // is silent,
    bool IsImprisonment() const;   // can't move,
    bool IsUnUseable() const;      // or can use nothing
    bool ManaEnough() const;
    bool IsVisibleItemSkill() const { return !Model().Passive; }

    float GetInputRangeLength() const;   // for its indicator, which grows with the actor
    bool IsInAttackRange(const DynamicCharacter* target) const { return IsWithin(target, RangeLength); }
    bool IsInLockRange(const DynamicCharacter* target) const { return IsWithin(target, LockRange()); }
    bool IsInSearchRange(const DynamicCharacter* target) const { return IsWithin(target, SearchRange()); }
    // The target has none of the states that rule it out, and all that it must have.
    bool SelectTargetStateExist(const DynamicCharacter& target) const;
    std::string ExplainSkillFormula(const SkillLevel& level) const;   // its text, with the actor's numbers

private:
    void OnLevel(int level, int);
    const SkillLevelReactable* FindReactable(int id) const;
    bool IsWithin(const DynamicCharacter* target, float range) const;

    Weak<DynamicCharacter> context_;
    std::vector<const SkillLevelReactable*> reactables_;
    std::int64_t startCDTime_ = 0, startCBSTime_ = 0, startCPTime_ = 0;
};
