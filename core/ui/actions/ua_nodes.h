#pragma once
#include "base/vector.h"
#include "core/ui/actions/easer.h"

// The nodes of a UI action. They move, fade, rotate and fill a control, one after another or at the same
// time. All nodes follow one clock, which may run backwards and jump; their state depends on it alone.
// Actions are written in assets/configs/UAItems/, see ua_script.h, and played by a UAComponent.
namespace GameUI {
class UAComponent;

enum class UA_POSITION_TYPE : int { POS_LOCAL, POS_WORLD, POS_ANCHORED };
std::span<const EnumText> EnumTexts(UA_POSITION_TYPE);
// Absolute, or relative to the control's current value.
enum class UA_VALUE_TYPE : int { SET_VALUE, SET_OFFSET };
std::span<const EnumText> EnumTexts(UA_VALUE_TYPE);
enum class UA_LOGTYPE : int { LOG_DEBUG, LOG_WARING, LOG_ERROR, LOG_FATAL };
std::span<const EnumText> EnumTexts(UA_LOGTYPE);

class UABase : public Object {
public:
    // Prepares it to begin at `start`, and returns its end.
    virtual float Init(UAComponent& target, float start);
    virtual void Reset();   // resets its state, but not the control
    void Update(float time);
    bool IsRun(float time) const;   // whether Update(time) would do anything

    float MinTime() const { return minTime_; }
    float MaxTime() const { return maxTime_; }

protected:
    enum class NodeState { Begin, Running, End };   // the clock is before, within or after its time
    virtual void OnEnter() {}
    virtual void OnUpdate(float) {}
    virtual void OnStep() {}
    virtual void OnExit() {}

    UAComponent* target_ = nullptr;
    float minTime_ = 0, maxTime_ = 0;
    NodeState state_ = NodeState::Begin;   // OnEnter still sees the previous state
    int enterCount_ = 0;                   // since the last Init or Reset
};

// These are executed whenever the clock passes them, also backwards.
struct UACallFunc : UABase {   // raises the component's UaCallAction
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

// Changes a property of the control from one value to another over time.
template <class T> struct UATweenBase : UAEaseBase {
    void OnStep() override { Set(from_ + (to_ - from_) * progress_); }

    void OnExit() override {
        if (state_ == NodeState::Begin && before_) Set(*before_);
    }

protected:
    virtual T Get() const = 0;
    virtual void Set(const T& value) = 0;

    // Starts at `value` and ends at the control's own value when the node begins. Rewinding the clock
    // restores that value, so that the next run ends there, too.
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

// Changes the control's position, rotation or scale.
struct UAPlaceBase : UATweenBase<Vector3> {
    UA_VALUE_TYPE valueType{};

protected:
    // Converts a value of the script to an absolute one, based on the control's current state.
    Vector3 ToAbsolute(const Vector3& value) const {
        return valueType == UA_VALUE_TYPE::SET_OFFSET ? value + Get() : value;
    }

    void StartFromPlace(const Vector3& value) { StartFrom(ToAbsolute(value)); }

    void StartToPlace(const Vector3& value) {   // always from where it was the first time
        if (enterCount_ == 1) StartTo(ToAbsolute(value));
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
        if (state_ == NodeState::Begin) to_ = ToAbsolute(to);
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

struct UASequnce : UABase {   // plays its actions one after another
    std::vector<Ref<UABase>> actions;
    HAS_FIELDS;
    float Init(UAComponent& target, float start) override;
    void Reset() override;

protected:
    void OnUpdate(float time) override;

private:
    std::size_t curIndex_ = 0;
};

struct UASpan : UABase {   // all at the same time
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
