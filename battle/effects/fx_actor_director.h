#pragma once
#include "battle/effects/fx_actor.h"
#include "core/app/universe_parts.h"

// Plays the visual effects of a battle. Ids refer to the effect table (lobby/actors/effect_tables.h):
//
//     director.Play(FXDataDefine::UPGRADE, hero);
//
// Functions that play an effect return null if it doesn't exist, if the player has reduced effects, or if too
// many are playing. A looping effect exists only once per actor: every caller that plays it must also stop
// it.
class FXActorDirector final : public BaseGameTool {
public:
    using Effect = Ref<FXActor>;
    static FXActorDirector* Current();   // that of the running battle; null if there is none

    // Plays an effect on an actor. mapPosition is the target position of the cast. If the actor is on a
    // mount, the effect is attached to the rider, or with onDriver to the mount.
    Effect Play(int id, DynamicCharacter* target, int creatorID = 0, const Vector3& mapPosition = {},
                bool onDriver = false);
    Effect PlayCommonEffect(int id, DynamicCharacter* target) { return Play(id, target); }
    // Plays an effect at a position; the rotation is in radians.
    Effect Play(int id, const Vector3& position, float rotation, int creatorID);
    Effect PlayCommonEffect(int id, const Vector3& position);   // ignores the player's quality setting
    // The same as a child of a scene object, at a position relative to it.
    Effect PlayUnder(int id, SceneObject& parent, const Vector3& place);
    // Plays an effect between two actors, or between an actor and a position.
    Effect PlayLinkEffect(int id, int fromID, int toID);
    Effect PlayLinkEffectMap(int id, int fromID, const Vector3& position);
    // Plays an effect as a child of a UI object.
    Effect PlayUIEffect(int id, SceneObject* parent, const Vector2& pivot = {0.5f, 0.5f});
    Effect PlayUIEffectRefreshOrder(int id, SceneObject* parent);

    // `immediate` removes it at once, unless it fades out or leaves a trail.
    void Stop(const Effect& effect, bool immediate = false);
    void PendingStop(const Effect& effect);   // releases a shared effect without ending it
    void RemoveActor(FXActor& effect);
    bool SetFxActorVisible(int instanceID, bool visible);   // returns false if there is no such effect

    FXActor* FindActor(int instanceID) const;   // null if it is gone
    const std::vector<Effect>& FXActorAll() const { return actors_; }
    void Update(float elapse);

protected:
    void OnEnd() override;

private:
    static constexpr int maxWithSameId = 11;

    template <class Fits> int Count(const Fits& fits) const {
        return int(std::ranges::count_if(actors_, fits));
    }

    static const FXData* Find(int id);
    Effect GetFXActor(const FXData* data, FXActorCreateInfo info);
    bool CanPlayEffect(const FXData& data, const FXActorCreateInfo& info) const;
    std::vector<Effect> actors_;
};

class FXActorBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnUpdate(float elapse) override;
};
