#pragma once
#include "lobby/heroes/exhibition/exhibition_data.h"

class ExhibitionActor;
struct Gesture;

// Kinds of input on the stage.
enum class ExhibitionSkillInputType : int {
    None,
    EnterScene,   // not a touch: the hero enters the stage
    TouchDown,
    TouchUp,
    TouchClick,
    TouchLongPress,
    TouchLongPressRelease,
    TouchDrag
};

// Something that a hero shows: an animation with its effects.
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
    float cooldown_ = 0, lifeTime_ = 0;   // seconds
};

// An invisible sphere on a model that reacts to taps.
struct ExhibitionInputClickCollider : Component {
    HAS_FIELDS;
    float radius = 0.5f;
    bool IsTriggered(ExhibitionSkillInputType input, const Gesture* gesture) const;
};

// Decides what a hero shows: one skill at a time.
class ExhibitionSkillController {
public:
    explicit ExhibitionSkillController(ExhibitionActor& actor) : actor_(actor) {}
    void Init();   // called when the model is loaded
    void OnInput(ExhibitionSkillInputType input, const Gesture* gesture = nullptr);
    void PlaySkill(const std::string& key);
    void Stop() { SetCurSkill(nullptr); }
    void Update(float elapse);
    void Dispose();
    const ExhibitionSkill* CurSkill() const { return current_; }

private:
    void SetCurSkill(ExhibitionSkill* skill);   // stops the previous one

    struct ExhibitionSkillTrigger {
        std::string skillKey;
        Ref<SceneObject> object;
    };

    ExhibitionActor& actor_;
    std::map<std::string, ExhibitionSkill> skills_;
    std::vector<ExhibitionSkillTrigger> triggers_;
    ExhibitionSkill* current_ = nullptr;
};
