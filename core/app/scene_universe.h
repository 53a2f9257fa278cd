#pragma once
#include "core/app/map.h"
#include "core/app/scene_type.h"
#include "core/app/universe.h"
#include "core/app/universe_classes.h"
#include "core/app/universe_ui.h"

class PageUniverse;
class PageUniverseManager;
class SceneUniverse;

// Defines one scene: a row of the tables in lobby_scenes.cpp and, for the start, in scene_kinds.cpp. Battles
// have more in theirs, in battle/scene/battle_universe.cpp.
struct SceneKind {
    SceneType type;
    const char* name;
    std::string mainPage;   // the panel that its first page shows; may be empty
    UniverseClasses::List datas, tools, businesses;
    void (*start)(SceneUniverse&) = nullptr;
    void (*end)(SceneUniverse&) = nullptr;
};

// A scene of the client: login, lobby, loading, a battle. In addition to what every universe has, it holds
// the scene's map, its pages and its own panels.
class SceneUniverse : public BaseUniverse, public UIUniverseOwner {
public:
    explicit SceneUniverse(const SceneKind& kind);
    ~SceneUniverse() override;
    SceneType sceneType() const { return kind_.type; }
    const SceneKind& Kind() const { return kind_; }
    void Dispose() override;

    // The scene's pages, each opened from the one before. The last one has the focus and is visible.
    PageUniverse* FocusPage() const;
    // Checks the focused page and those behind it.
    bool HasPage(bool (*isWanted)(const std::string& name)) const;
    void SwitchPage(const std::string& pageName);   // returns to an open page, or opens a new one
    void Back();
    void UnloadNotimportantPages();   // pages that are only kept for reuse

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
    // The type of the scene that a universe belongs to; Root outside all scenes.
    static SceneType GetSceneType(BaseUniverse* universe);
};

// Knows all scenes.
struct SceneUniverseCreator {
    // The scenes of one library, which it adds by its Register...(). Those with a class of their own are
    // created by the library itself.
    struct Scenes {
        std::function<Ref<SceneUniverse>(SceneType)> create;       // null if it has no such scene
        std::function<void(std::set<std::string>&)> findMissing;   // see UniverseClasses
    };

    static void Add(Scenes scenes);
    static void Add(std::span<const SceneKind> kinds);

    // Creates and initializes a scene, but doesn't start it. Throws if there is no such scene.
    static Ref<SceneUniverse> Create(SceneType type);
    static void FindMissing(std::set<std::string>& names);   // see UniverseClasses
};
