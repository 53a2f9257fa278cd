#pragma once
#include "battle/scene/progressors.h"
#include "core/app/universe_parts.h"
#include "lobby/players/summoner.h"
#include <optional>

struct MapData;

// Brings a battle in while the player looks at the loading screen, tells the server how far it is, and goes
// with its own scene when the battle begins.
class BaseLoadingBusiness : public BaseSceneBusiness, public IUpdate {
protected:
    explicit BaseLoadingBusiness(SceneType own) : own_(own) {}
    virtual void SetScene();
    void SetScene(int mapId, const char* panel);
    const MapData* terrain_ = nullptr;   // null: nobody knows the map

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
    void TellServer();

    const SceneType own_;
    MapObjProgressor mapObjects_;
    std::optional<ProgressorProgress> progress_;
    const IProgressor* preCache_ = nullptr;   // once the battle's scene is there
    bool showEnd_ = true, addedBattle_ = false, done_ = false;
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

// Says why a battle is over before its end, and leads back to the lobby.
class BSEndBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnBattleError(const struct BattleErrorInfo& error);
    void OnConfirmed();
};

// Takes the lobby's loading screens away when nobody has done so.
class LoadingBusiness final : public BaseAppBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float) override;
    void OnLoading();
    bool working_ = false;
    std::int64_t startTime_ = 0;
};

void RegisterBattleScene();
