#pragma once
#include "lobby/heroes/exhibition/exhibition_data.h"

class ExhibitionActor;
struct Gesture;

// What a finger does to the stage.
enum class ExhibitionSkillInputType : int {
    None,
    EnterScene,   // nothing: the hero comes onto it
    TouchDown,
    TouchUp,
    TouchClick,
    TouchLongPress,
    TouchLongPressRelease,
    TouchDrag
};

// Something that a hero shows: a movement, with what belongs to it.
class ExhibitionSkill {
public:
    explicit ExhibitionSkill(const ExhibitionSkillData& data) : StaticData(data) {}
    const ExhibitionSkillData& StaticData;
    void Play(ExhibitionActor& actor);
    void Stop();
    void Update(float elapse, const ExhibitionActor& actor);
    bool IsCasting() const { return state_ == WaitingCast || state_ == Casting; }
    bool IsCDing() const { return state_ == CDing; }

private:
    enum ExhibitionSkillState { Ready = 1, WaitingCast, Casting, CDing } state_ = Ready;
    float CDTime_ = 0, LifeTime_ = 0;   // seconds
};

// Something invisible on a model that a finger can hit, as a ball around its place.
struct ExhibitionInputClickCollider : Component {
    HAS_FIELDS;
    float radius = 0.5f;
    bool IsTriggered(ExhibitionSkillInputType input, const Gesture* gesture) const;
};

// Decides what a hero shows: one skill at a time.
class ExhibitionSkillController {
public:
    explicit ExhibitionSkillController(ExhibitionActor& actor) : actor_(actor) {}
    void Init();   // his model is there
    void OnInput(ExhibitionSkillInputType input, const Gesture* gesture = nullptr);
    void PlaySkill(const std::string& key);
    void Stop() { SetCurSkill(nullptr); }
    void Update(float elapse);
    void Dispose();
    const ExhibitionSkill* CurSkill() const { return m_curSkill; }

private:
    void SetCurSkill(ExhibitionSkill* skill);   // the one before stops
    struct ExhibitionSkillTrigger {
        std::string skillKey;
        Ref<SceneObject> object;
    };
    ExhibitionActor& actor_;
    std::map<std::string, ExhibitionSkill> DicSkill;
    std::vector<ExhibitionSkillTrigger> skillTriggers;
    ExhibitionSkill* m_curSkill = nullptr;
};
