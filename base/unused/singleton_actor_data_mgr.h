#pragma once
#include "base/game_logging.h"
#include "base/object.h"
#include "base/ordered_map.h"
#include "base/singleton.h"
#include <vector>

// Not used yet: DynamicCharacterDirector has all actors (battle/actors/character_director.h).
// All actors of one kind, T, by their InstanceID(). Derive a class Registry from it. It keeps the actors as
// long as somebody has it loaded.
template <class T, class Registry> class TSingletonActorDataMgr : public TDataSingleton<Registry> {
public:
    bool AddCharacter(const Ref<T>& actor) { return actors_.try_emplace(actor->InstanceID(), actor).second; }

    T* FindCharacter(int instanceID) const {
        const auto found = actors_.find(instanceID);
        return found == actors_.end() ? nullptr : found->second.get();
    }

    bool RemoveCharacter(const Ref<T>& actor) {
        if (!actor.Empty() && actors_.erase(actor->InstanceID())) return true;
        if (!actor.Empty()) GameLogging::Warn("Can't remove actor {0}: actor not found", actor->InstanceID());
        return false;
    }

    int ActorCount() const { return int(actors_.size()); }
    const OrderedMap<int, Ref<T>>& ActorDic() const { return actors_; }

    // Adds the actors that pass the filter to `found`.
    template <class Filter> void GetActorByFilterFun(const Filter& filter, std::vector<Ref<T>>& found) const {
        for (const auto& [id, actor] : actors_)
            if (filter(*actor)) found.push_back(actor);
    }

protected:
    void OnUnload() override {
        for (const auto& [id, actor] : std::exchange(actors_, {})) actor->Dispose();
    }

private:
    OrderedMap<int, Ref<T>> actors_;
};
