#pragma once
#include "base/multicast.h"
#include "battle/actors/character_director.h"
#include "battle/events/rts_args.h"
#include "core/events/event_with.h"

// Runs the battle's map: feeds it the server's frames, notifies actors of their positions, and tells the
// server where the player steers the hero. Use RTS_MODULE_REGISTER_ONFRAME to listen to its frames.
class RTSModule final : public BaseSceneBusiness, public IUpdate, private BattleMap::Events {
public:
    RTSModule() : map_(*this) {}

    // The map of the current battle; null if there is none.
    static const BattleMap* Map() { return Current(); }
    static BattleMap* Current() { return current_ ? &current_->map_ : nullptr; }
    // True once RTS_Init has been raised.
    static bool IsInitialized() { return current_ && current_->isInitialized_; }
    static void OnSync(std::string_view package);   // called on the connection's thread
    static void Rts_Reset();                        // called before the server sends everything again

private:
    void OnInit() override;
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnDispose() override;

    void OnAllUser();
    void OnRegisterFrame(const struct RTSEventArgs& request);
    void OnRegisterPath(const RTSPathArgs& request);
    void OnForward(const RTSForwardArgs& steer);
    void OnBattleEnd() { ended_ = true; }
    void OnWatchPause(bool paused) { paused_ = paused; }

    void OnFrame(std::uint32_t frame) override { onFrame_(frame); }
    void OnRelation(const BattleMap::Position& mover) override;
    void OnGoal(const BattleMap::Position& mover) override;
    void OnPause(std::uint32_t id, MoveKind type) override;
    void OnFace(std::uint32_t id, float face) override;
    void OnPath(const BattleMap::Position& place, PathStep step) override { onPath_(place, step); }
    void OnRemove(std::uint32_t) override {}
    void OnGoForward(std::uint32_t id, float direction, bool go) override;
    void OnSyncDone() override;
    bool IsShown(std::uint32_t id) override;
    void RaiseMoveEvent(std::uint32_t id, EventWith<struct RTSMoveArgs, class DynamicCharacter> event,
                        RTSMoveArgs args);

    static inline RTSModule* current_ = nullptr;   // written while holding the mutex
    BattleMap map_;
    DynamicCharacterDirector* director_ = nullptr;
    Multicast<std::uint32_t> onFrame_;
    Multicast<const BattleMap::Position&, PathStep> onPath_;
    bool ended_ = false, paused_ = false, isMapCreated_ = false, isInitialized_ = false;
};
