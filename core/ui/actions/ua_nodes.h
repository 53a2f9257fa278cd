#pragma once
#include "base/vector.h"
#include "core/ui/actions/easer.h"

// The nodes of a UI action: what moves, fades, turns and fills a control, one after another or together. A
// node has its time on one clock, which may run backwards and jump; from the clock alone it knows what to do.
// Actions are written in assets/configs/UAItems/, see ua_script.h, and played by a UAComponent.
namespace GameUI {
class UAComponent;

enum class UA_POSITION_TYPE : int { POS_LOCAL, POS_WORLD, POS_ANCHORED };
std::span<const EnumText> EnumTexts(UA_POSITION_TYPE);
enum class UA_VALUE_TYPE : int { SET_VALUE, SET_OFFSET };   // the value itself, or from where the control is
std::span<const EnumText> EnumTexts(UA_VALUE_TYPE);
enum class UA_LOGTYPE : int { LOG_DEBUG, LOG_WARING, LOG_ERROR, LOG_FATAL };
std::span<const EnumText> EnumTexts(UA_LOGTYPE);

class UABase : public Object {
public:
    virtual float Init(UAComponent& target, float start);   // lays it out from there; gives its end
    virtual void Reset();   // forgets the clock, and leaves the control as it is
    void Update(float time);
    bool IsRun(float time) const;   // whether Update(time) would do anything

    float MinTime() const { return minTime_; }
    float MaxTime() const { return maxTime_; }

protected:
    enum class NodeState { Begin, Running, End };   // the clock was before its time, in it, after it
    virtual void OnEnter() {}
    virtual void OnUpdate(float) {}
    virtual void OnStep() {}
    virtual void OnExit() {}

    UAComponent* target_ = nullptr;
    float minTime_ = 0, maxTime_ = 0;
    NodeState state_ = NodeState::Begin;   // still the old one in OnEnter
    int enterCount_ = 0;                   // since the last Init or Reset
};

// These happen whenever the clock passes them, also backwards.
struct UACallFunc : UABase {   // tells those who listen to the component
    std::string parameter;
    HAS_FIELDS;
    void OnStep() override;
};
struct UALog : UABase {
    UA_LOGTYPE logType{};
    std::string logStr;
    HAS_FIELDS;
    void OnStep() override;
};

struct UAIntervalBase : UABase {
    float duration = 0.5f;
    HAS_FIELDS;
    float Init(UAComponent& target, float start) override;

protected:
    void OnUpdate(float time) override;
    float progress_ = 0;
};
struct UAWait : UAIntervalBase {};
struct UAEaseBase : UAIntervalBase {
    Easer easer;
    HAS_FIELDS;

protected:
    void OnUpdate(float time) override;
};

// Takes something of the control from one value to another.
template <class T> struct UATweenBase : UAEaseBase {
    void OnStep() override { Set(from_ + (to_ - from_) * progress_); }
    void OnExit() override {
        if (state_ == NodeState::Begin && before_) Set(*before_);
    }

protected:
    virtual T Get() const = 0;
    virtual void Set(const T& value) = 0;

    // Goes from `value` to what the control has when the clock reaches the node from before it. Rewound, the
    // node gives that back, so that the next time ends there, too.
    void StartFrom(const T& value) {
        if (state_ != NodeState::Begin) return;
        before_ = to_ = Get();
        from_ = value;
    }
    void StartTo(const T& value) {
        if (state_ != NodeState::Begin) return;
        from_ = Get();
        to_ = value;
    }
    T from_{}, to_{};
    std::optional<T> before_;
};

struct UAAlphaBase : UATweenBase<float> {
protected:
    float Get() const override;
    void Set(const float& value) override;
};
struct UAAlphaFrom : UAAlphaBase {
    float from = 0;
    HAS_FIELDS;
    void OnEnter() override { StartFrom(from); }
};
struct UAAlphaTo : UAAlphaBase {
    float to = 0;
    HAS_FIELDS;
    void OnEnter() override { StartTo(to); }
};
struct UAFillAmountTo : UATweenBase<float> {
    float to = 0;
    HAS_FIELDS;
    void OnEnter() override { StartTo(to); }

protected:
    float Get() const override;
    void Set(const float& value) override;
};
struct UAColorTo : UATweenBase<Color> {
    Color to;
    HAS_FIELDS;
    void OnEnter() override { StartTo(to); }

protected:
    Color Get() const override;
    void Set(const Color& value) override;
};

// Takes the control from one place, angle or size to another.
struct UAPlaceBase : UATweenBase<Vector3> {
    UA_VALUE_TYPE valueType{};

protected:
    // What a member of the script means for a control that is there now.
    Vector3 Meant(const Vector3& value) const {
        return valueType == UA_VALUE_TYPE::SET_OFFSET ? value + Get() : value;
    }
    void StartFromPlace(const Vector3& value) { StartFrom(Meant(value)); }
    void StartToPlace(const Vector3& value) {   // each time from where it was at first
        if (enterCount_ == 1) StartTo(Meant(value));
    }
};
struct UAMoveBase : UAPlaceBase {
    UA_POSITION_TYPE posType{};
    HAS_FIELDS;

protected:
    Vector3 Get() const override;
    void Set(const Vector3& value) override;
};
struct UAMoveFrom : UAMoveBase {
    Vector3 target;
    HAS_FIELDS;
    void OnEnter() override { StartFromPlace(target); }
};
struct UAMoveTo : UAMoveBase {
    Vector3 target;
    HAS_FIELDS;
    void OnEnter() override { StartToPlace(target); }
};
struct UAMoveFromTo : UAMoveBase {
    Vector3 from, to;
    HAS_FIELDS;
    void OnEnter() override {
        StartFromPlace(from);
        if (state_ == NodeState::Begin) to_ = Meant(to);
    }
};
struct UARotateBase : UAPlaceBase {   // in degrees
    Vector3 rotation;
    HAS_FIELDS;

protected:
    Vector3 Get() const override;
    void Set(const Vector3& value) override;
};
struct UARotateFrom : UARotateBase {
    void OnEnter() override { StartFromPlace(rotation); }
};
struct UARotateTo : UARotateBase {
    void OnEnter() override { StartToPlace(rotation); }
};
struct UAScaleBase : UAPlaceBase {
    Vector3 scale;
    HAS_FIELDS;

protected:
    Vector3 Get() const override;
    void Set(const Vector3& value) override;
};
struct UAScaleFrom : UAScaleBase {
    void OnEnter() override { StartFromPlace(scale); }
};
struct UAScaleTo : UAScaleBase {
    void OnEnter() override { StartToPlace(scale); }
};

struct UASequnce : UABase {   // one after another
    std::vector<Ref<UABase>> actions;
    HAS_FIELDS;
    float Init(UAComponent& target, float start) override;
    void Reset() override;

protected:
    void OnUpdate(float time) override;

private:
    std::size_t curIndex_ = 0;
};
struct UASpan : UABase {   // all at once
    std::vector<Ref<UABase>> actions;
    HAS_FIELDS;
    float Init(UAComponent& target, float start) override;
    void Reset() override;

protected:
    void OnUpdate(float time) override;
};
struct UARepeat : UABase {
    Ref<UABase> InnerAction;
    int RepeatNum = 2;
    HAS_FIELDS;
    float Init(UAComponent& target, float start) override;
    void Reset() override;

protected:
    void OnUpdate(float time) override;

private:
    int curIndex_ = 0;
    float innerDuration_ = 0;
};
}   // namespace GameUI
