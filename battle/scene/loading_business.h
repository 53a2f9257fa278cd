#pragma once
#include "battle/scene/progressors.h"
#include "core/app/core_util.h"
#include "core/app/universe_parts.h"
#include "lobby/players/summoner.h"
#include "net/waiting.h"
#include <optional>

struct MapData;

// Loads a battle behind the loading screen, reports the progress to the server, and closes its scene when the
// battle starts.
class BaseLoadingBusiness : public BaseSceneBusiness, public IUpdate {
    using This = BaseLoadingBusiness;

protected:
    explicit BaseLoadingBusiness(SceneType scene) : scene_(scene) {}
    virtual void SetScene();
    void SetScene(int mapId, const char* panel);
    const MapData* terrain_ = nullptr;   // null if the map is unknown

private:
    void OnInit() override;
    void OnStart() override;
    void OnEnd() override;
    void OnDispose() override;
    void OnUpdate(float) override;

    void OnMapObject() { mapObjects_.Tick(1); }
    void OnMapObjectsDone();
    void OnBattleStart();
    void OnInsEnd();
    void AddBattleScene();
    void ReportProgress();

    const SceneType scene_;
    MapObjProgressor mapObjects_;
    std::optional<ProgressorProgress> progress_;
    const IProgressor* preCache_ = nullptr;   // null until the battle's scene exists
    bool mustReportEnd_ = true, addedBattle_ = false, done_ = false;
    int yieldFrame_ = 0, sendInterval_ = 0;
};

struct MobaLoadingBusiness final : BaseLoadingBusiness {
    MobaLoadingBusiness() : BaseLoadingBusiness(SceneType::MobaLoading) {}
};

class TrainingLoadingBusiness final : public BaseLoadingBusiness {
public:
    TrainingLoadingBusiness() : BaseLoadingBusiness(SceneType::TrainingLoading) {}

private:
    void SetScene() override;
};

struct WatchLoadingBusiness final : BaseLoadingBusiness {
    WatchLoadingBusiness() : BaseLoadingBusiness(SceneType::WatchLoadingScene) {}
};

// Tells the player why a battle has ended early, and returns to the lobby.
class BSEndBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float) override;
    void OnBattleError(const struct BattleErrorInfo& error);
    void OnConfirmed();
    Waiting waiting_;
    std::int64_t confirmedAt_ = 0;   // milliseconds; 0: not yet, or the player has gone on
};

// Closes the lobby's loading screens if nothing else has done so.
class LoadingBusiness final : public BaseAppBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float) override;
    void OnLoading();
    bool isWaiting_ = false;
    std::int64_t startTime_ = 0;
};
