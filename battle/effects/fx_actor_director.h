#pragma once
#include "battle/effects/fx_actor.h"
#include "core/app/universe_parts.h"

// Plays the visual effects of a battle, each by its id in the table of effects
// (lobby/actors/effect_tables.h):
//
//     director.Play(FXDataDefine::UPGRADE, hero);
//
// What plays one gets it, or none: there is no such effect, the player wants fewer, or there are enough of
// them. A lasting one on an actor is there once; whoever asks for it has to stop it as often.
class FXActorDirector final : public BaseGameTool {
public:
    using Effect = Ref<FXActor>;

    // Plays an effect on an actor. mapPosition is where the cast was aimed; on a mount it sits on who rides
    // it, or on the mount.
    Effect Play(int id, DynamicCharacter* target, int creatorID = 0, const Vector3& mapPosition = {},
                bool onDriver = false);
    Effect PlayCommonEffect(int id, DynamicCharacter* target) { return Play(id, target); }
    // Plays an effect at a place, turned by so many radians.
    Effect Play(int id, const Vector3& position, float rotation, int creatorID);
    Effect PlayCommonEffect(int id, const Vector3& position);   // whatever quality the player has chosen
    // Plays an effect between two actors, or from one to a place.
    Effect PlayLinkEffect(int id, int fromID, int toID);
    Effect PlayLinkEffectMap(int id, int fromID, const Vector3& position);
    // Plays an effect below an object of a screen.
    Effect PlayUIEffect(int id, SceneObject* parent, const Vector2& pivot = {0.5f, 0.5f});
    Effect PlayUIEffectRefreshOrder(int id, SceneObject* parent);

    void Stop(const Effect& effect, bool immediate = false);   // it ends in its own way, or is gone at once
    void PendingStop(const Effect& effect);   // one less wants it; who plays it ends it later
    void RemoveActor(FXActor& effect);
    bool SetFxActorVisible(int instanceID, bool visible);   // false: there is none such

    FXActor* FindActor(int instanceID) const;   // null: it has gone
    const std::vector<Effect>& FXActorAll() const { return actors_; }
    void Update(float elapse);

protected:
    void OnEnd() override;

private:
    static constexpr int most = 11;   // of one kind
    template <class Fits> int Count(const Fits& fits) const {
        return int(std::ranges::count_if(actors_, fits));
    }
    static const FXData* Find(int id);
    Effect GetFXActor(const FXData* data, FXActorCreateInfo info);
    bool Admits(const FXData& data, const FXActorCreateInfo& info) const;
    std::vector<Effect> actors_;
};

class FXActorBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnUpdate(float elapse) override;
};
