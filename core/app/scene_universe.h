#pragma once
#include "core/app/map.h"
#include "core/app/scene_type.h"
#include "core/app/universe.h"
#include "core/app/universe_classes.h"
#include "core/app/universe_ui.h"

class SceneUniverse;

// What makes one scene: a row of the table in scene_kinds.cpp, or of the battles' in battle_universe.cpp.
struct SceneKind {
    SceneType type;
    const char* name;
    std::string mainPage;   // the panel that its first page shows; may be empty
    UniverseClasses::List datas, tools, businesses;
    void (*start)(SceneUniverse&) = nullptr;
    void (*end)(SceneUniverse&) = nullptr;
};

// A scene of the client: login, lobby, loading, a battle. Beside what every universe has, it holds the
// scene's map, its pages and its own panels.
class SceneUniverse : public BaseUniverse, public IPageUniverseMgr, public UIUniverseOwner {
public:
    explicit SceneUniverse(const SceneKind& kind);
    SceneType sceneType() const { return kind_.type; }
    const SceneKind& Kind() const { return kind_; }
    void Dispose() override;

    BaseUniverse* FoucusPage() const override { return pages_ ? pages_->FoucusPage() : nullptr; }
    void SwitchPage(const std::string& pageName) override;
    void Back() override;
    void UnloadNotimportantPages() override;

protected:
    void OnInit() override;
    void OnInitDatas(GameDataSet& set) override;
    void OnInitTools(GameToolSet& set) override;
    void OnInitBusiness(GameBusinessSet& set) override;
    void OnStart() override;
    void OnEnd() override;

private:
    const SceneKind& kind_;
    std::unique_ptr<Map> map_;
    std::unique_ptr<IPageStack> pages_;
};

struct GameUniverseHelper {
    // Of the scene around a universe; Root outside of all scenes.
    static SceneType GetSceneType(BaseUniverse* universe);
};

struct SceneUniverseCreator {
    // Initialised, and not started. Throws when there is no such scene.
    static Ref<SceneUniverse> Create(SceneType type);
    static void FindMissing(std::set<std::string>& names);   // see UniverseClasses
};
