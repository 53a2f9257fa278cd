#pragma once
#include "battle/scene/pre_cache_data.h"
#include "core/app/progress.h"
#include "core/app/universe_parts.h"
#include "engine/rect_object.h"

// Loads a battle's tables, bodies, trees, sounds and screens while its players look at the loading screen, as
// soon as it is known who they are. How far it is shows on their loading bar.
class BasePreCacheDataBusiness : public BaseSceneBusiness, private IProgressor {
protected:
    void OnInit() override;
    void OnStart() override;
    void OnEnd() override;
    void OnDispose() override;

    virtual void InitUIPanelElement();   // which screens
    virtual void BatchUIAtlas() {}       // which pictures are drawn in one go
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
    void LoadEffect(const PreCacheDataCollection::LoadActorInfo& entry);
    void LoadActor(const PreCacheDataCollection::LoadActorInfo& entry);
    void Count(int units = 1) { progress_.Tick((loaded_ += units) * 100 / std::max(total_, 1)); }

    ProgressPercent progress_;
    int total_ = 0, loaded_ = 0;   // units of work
    bool started_ = false, isBattleEnd_ = false;
    std::vector<std::string> panels_;
    RoutineId routine_;
};

// What a player needs: also the pictures of his buttons and of the other heroes.
class NormalPreCacheDataBusiness final : public BasePreCacheDataBusiness {
    void InitUIPanelElement() override;
    void BatchUIAtlas() override;
};
class WatchPreCacheDataBusiness final : public BasePreCacheDataBusiness {
    void InitUIPanelElement() override;
};

// Objects of templates that a battle needs again and again. They wait here, unseen.
class CacheGODataMgr : public TDataSingleton<CacheGODataMgr> {
public:
    void PreCacheGo(const std::string& path, int count = 1);
    Ref<SceneObject> GetGO(const std::string& path);   // seen; none, with a line in the log: there is no such
    void RecycleGo(const std::string& path, const Ref<SceneObject>& object);

protected:
    void OnLoad() override {}
    void OnUnload() override;

private:
    static Ref<SceneObject> Load(const std::string& path, std::string_view asked);
    std::unordered_map<std::int32_t, std::vector<Ref<SceneObject>>> idle_;   // by JavaHashCodeIgnoreCase
};
