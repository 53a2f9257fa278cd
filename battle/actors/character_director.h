#pragma once
#include "battle/actors/character.h"
#include "core/app/universe_parts.h"
#include <map>

// All actors of a battle, by their ids and by what they are. It makes and removes them, and steps them each
// frame.
class DynamicCharacterDirector final : public BaseGameTool, public IUpdate {
public:
    // That of the battle that is on, for who has no universe to ask; null: there is none.
    static DynamicCharacterDirector* Current() { return current_ ? current_.get() : nullptr; }
    static DynamicCharacter* Find(int id) {   // in that battle; null: nobody has it
        const auto* const director = Current();
        return director ? director->GetDynamicCharacter(id) : nullptr;
    }

    // Takes the place of one who has its id. Null, with a line in the log: there is no such role or skin.
    Ref<DynamicCharacter> AddDynamicCharacter(CharacterCreateInfo& info);
    void RemoveDynamicCharacter(DynamicCharacter& actor);

    DynamicCharacter* GetDynamicCharacter(int id) const {   // null: nobody has it
        const auto found = dicAll_.find(id);
        return found == dicAll_.end() ? nullptr : found->second.get();
    }
    DynamicCharacter* FindRole(int roleID) const;   // the first one of that role; or null
    int Count() const { return int(dicAll_.size()); }

    // Calls do(DynamicCharacter&) for all of these roles, in the order in which they came. It may add and
    // remove some: those who have left aren't called, those who come are.
    template <class Do> void ForEach(int roles, Do use) const {
        for (std::size_t i = 0; i < inOrder_.size(); ++i)
            if (const Ref<DynamicCharacter> actor = inOrder_[i]; actor && actor->Is(roles)) use(*actor);
    }
    template <class Do> void ForEach(Do use) const { ForEach(~0, use); }

    // Riders change their shape: each then has the other's id.
    void SwapInstanceID(DynamicCharacter& a, DynamicCharacter& b);
    // The id of a rider's form, which the client makes up; the same when he comes again.
    int ForgeryInstanceID(EACTORROLETYPE form, const DynamicCharacter& rider);

    bool Enable() const { return enable_; }
    void SetEnable(bool enable);   // all stand still
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override { current_ = this; }
    void OnDispose() override;

private:
    Ref<DynamicCharacter> Create(CharacterCreateInfo& info);

    static inline Weak<DynamicCharacterDirector> current_;
    std::map<int, Ref<DynamicCharacter>> dicAll_;
    std::vector<Ref<DynamicCharacter>> inOrder_;      // with holes while they are stepped
    std::map<std::pair<int, int>, int> forgeryIDs_;   // by form and rider
    bool enable_ = true;
};
