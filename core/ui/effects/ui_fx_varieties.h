#pragma once
#include "base/event_arg.h"
#include "engine/animation/animation.h"

// These let screens change a running effect. They sit on objects of its template, and screens call them by
// their keys: image->fxSprite()->SetVariety("OpenDoor", {}).
namespace GameUI {
class UIFxVarietyBase : public Component {
public:
    HAS_FIELDS;
    const std::string& Key() const { return key_; }
    virtual void SetParameter(const EventArg& argument) = 0;

private:
    std::string key_;
};

// Plays a clip by name.
class UIFxVarietyPlayAnimation : public UIFxVarietyBase {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg& argument) override;

protected:
    Weak<Animation> animation_;
};

class UIFxVarietyPlayAnimation_Const : public UIFxVarietyPlayAnimation {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg&) override;

private:
    std::string animationName_;
};

void RegisterVarieties();
}   // namespace GameUI
