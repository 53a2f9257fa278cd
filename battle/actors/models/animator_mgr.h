/*
 * Maps animators to their actors by address and with weak references, so an entry doesn't keep its
 * actor alive.
 */
#pragma once
#include "base/singleton.h"
#include "battle/actors/character.h"
#include "engine/animation/animation.h"
#include <map>

// Finds the actor that an animator belongs to.
class AnimatorMgr : public TDataSingleton<AnimatorMgr> {
public:
    void SetMapping(const Animator& animator, DynamicCharacter& actor) {
        // Mappings are ignored before OnLoad and after OnUnload, so a late call can't refill the
        // table once it has been cleared.
        if (loaded_) owners_[&animator] = &actor;
    }

    DynamicCharacter* GetCharacter(const Animator& animator) const {   // null if none
        const auto found = owners_.find(&animator);
        return found == owners_.end() || !found->second ? nullptr : found->second.get();
    }

protected:
    void OnLoad() override { loaded_ = true; }

    void OnUnload() override {
        loaded_ = false;
        owners_.clear();
    }

private:
    bool loaded_ = false;
    std::map<const Animator*, Weak<DynamicCharacter>> owners_;
};
