#pragma once
#include "core/app/map.h"
#include "core/app/scene_type.h"
#include "core/app/universe.h"
#include "core/app/universe_classes.h"
#include "core/app/universe_ui.h"

class PageUniverse;
class PageUniverseManager;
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
class SceneUniverse : public BaseUniverse, public UIUniverseOwner {
public:
    explicit SceneUniverse(const SceneKind& kind);
    ~SceneUniverse() override;
    SceneType sceneType() const { return kind_.type; }
    const SceneKind& Kind() const { return kind_; }
    void Dispose() override;

    // Its pages, each opened from the one before. The last one has the focus and is seen.
    PageUniverse* FocusPage() const;
    bool HasPage(bool (*isWanted)(const std::string& name)) const;   // the focused one, or one behind it
    void SwitchPage(const std::string& pageName);                    // back to it, or a new one
    void Back();
    void UnloadNotimportantPages();   // those that are only kept for another time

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
    std::unique_ptr<PageUniverseManager> pages_;
};

struct GameUniverseHelper {
    // The type of the scene around a universe; Root outside of all scenes.
    static SceneType GetSceneType(BaseUniverse* universe);
};

struct SceneUniverseCreator {
    // A new scene, initialised and not started. Throws when there is no such scene.
    static Ref<SceneUniverse> Create(SceneType type);
    static void FindMissing(std::set<std::string>& names);   // see UniverseClasses
};
