#pragma once
#include "battle/scene/pre_cache_data.h"
#include "core/app/progress.h"
#include "core/app/universe_parts.h"
#include "engine/rect_object.h"
#include "engine/routine.h"

// Preloads a battle's tables, models, behavior trees, sounds and panels while the loading screen is visible,
// as soon as the players are known. Its progress is part of the loading bar.
class BasePreCacheDataBusiness : public BaseSceneBusiness, private IProgressor {
protected:
    void OnInit() override;
    void OnStart() override;
    void OnEnd() override;
    void OnDispose() override;

    virtual void InitUIPanelElement();   // adds the panels to load
    virtual void BatchUIAtlas() {}       // adds the images to batch in one atlas
    void AddUIPanels(std::initializer_list<const char*> panels);
    static PreCacheDataCollection& Data() { return PreCacheDataCollection::Instance(); }

private:
    int Weight() const override { return 250; }
    const ProgressPercent& Progress() const override { return progress_; }
    ProgressorIdentify Identify() const override { return ProgressorIdentify::BattleLoading; }

    void OnEvent_AllUser();
    void OnBattleEndStopLoad();
    void Stop();
    Routine LoadPreCacheElement();
    void LoadTables();
    void LoadPanel(const std::string& panel);
    void LoadShopIcons();
    void LoadKillFrames();
    void LoadLatePictures();
    void LoadEffect(const PreCacheDataCollection::LoadActorInfo& entry);
    void LoadActor(const PreCacheDataCollection::LoadActorInfo& entry);
    void Count(int units = 1) { progress_.Tick((loaded_ += units) * 100 / std::max(total_, 1)); }

    ProgressPercent progress_;
    int total_ = 0, loaded_ = 0;   // units of work
    bool started_ = false, isBattleEnd_ = false;
    std::vector<std::string> panels_;
    RoutineId routine_;
};

// For players: also loads the icons of their buttons and of the other heroes.
class NormalPreCacheDataBusiness final : public BasePreCacheDataBusiness {
    void InitUIPanelElement() override;
    void BatchUIAtlas() override;
};

class WatchPreCacheDataBusiness final : public BasePreCacheDataBusiness {
    void InitUIPanelElement() override;
};

// A pool of objects that a battle needs repeatedly. They are hidden while unused.
class CacheGODataMgr : public TDataSingleton<CacheGODataMgr> {
public:
    void PreCacheGo(const std::string& path, int count = 1);
    // Returns it visible; returns null and logs an error if the template doesn't exist.
    Ref<SceneObject> GetGO(const std::string& path);
    void RecycleGo(const std::string& path, const Ref<SceneObject>& object);

protected:
    void OnLoad() override {}
    void OnUnload() override;

private:
    static Ref<SceneObject> Load(const std::string& path, std::string_view caller);
    // By JavaHashCodeIgnoreCase of their paths.
    std::unordered_map<std::int32_t, std::vector<Ref<SceneObject>>> idleObjects_;
};
