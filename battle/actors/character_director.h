#pragma once
#include "battle/actors/character.h"
#include "core/app/universe_parts.h"
#include <map>

// All actors of a battle, by id and in the order of their creation. Creates, removes and updates them.
class DynamicCharacterDirector final : public BaseGameTool, public IUpdate {
public:
    // The current battle's director, for code without access to a universe; null if there is no battle.
    static DynamicCharacterDirector* Current() { return current_ ? current_.get() : nullptr; }

    static DynamicCharacter* Find(int id) {   // in the current battle; null if not found
        const auto* const director = Current();
        return director ? director->GetDynamicCharacter(id) : nullptr;
    }

    // Replaces an existing actor with the same id. Returns null and logs an error if the role or skin doesn't
    // exist.
    Ref<DynamicCharacter> AddDynamicCharacter(CharacterCreateInfo& info);
    void RemoveDynamicCharacter(DynamicCharacter& actor);

    DynamicCharacter* GetDynamicCharacter(int id) const {   // null if not found
        const auto found = actors_.find(id);
        return found == actors_.end() ? nullptr : found->second.get();
    }

    DynamicCharacter* FindRole(int roleID) const;   // the first actor with that role; null if none
    int Count() const { return int(actors_.size()); }

    // Calls use(DynamicCharacter&) for all actors of these roles, in the order of their creation. The
    // callback may add and remove actors: removed ones are skipped, new ones included.
    template <class Do> void ForEach(int roles, Do use) const {
        for (std::size_t i = 0; i < orderedActors_.size(); ++i)
            if (const Ref<DynamicCharacter> actor = orderedActors_[i]; actor && actor->Is(roles)) use(*actor);
    }

    template <class Do> void ForEach(Do use) const { ForEach(~0, use); }

    // Swaps the ids of two actors, when a rider changes its form.
    void SwapInstanceID(DynamicCharacter& a, DynamicCharacter& b);
    // The client's own id for a form of a rider; it stays the same if the rider is created again.
    int LocalInstanceID(EACTORROLETYPE form, const DynamicCharacter& rider);

    bool Enable() const { return enable_; }
    void SetEnable(bool enable);   // false: all actors pause
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override { current_ = this; }
    void OnDispose() override;

private:
    Ref<DynamicCharacter> Create(CharacterCreateInfo& info);

    static inline Weak<DynamicCharacterDirector> current_;
    std::map<int, Ref<DynamicCharacter>> actors_;
    std::vector<Ref<DynamicCharacter>> orderedActors_;   // removed actors leave gaps until the next update
    std::map<std::pair<int, int>, int> forgeryIDs_;      // by form and rider
    bool enable_ = true;
};
