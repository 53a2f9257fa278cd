/*
 * Builds a scene from its SceneKind and passes page requests on to its page manager. OnInit
 * creates the pages, opens the scene's own panels and loads the map; Dispose takes all of this
 * down again. The page functions do nothing, or return null or false, while there is no page
 * manager.
 */
#include "core/app/scene_universe.h"
#include "core/panels/page_universe.h"

// Only a reference to the kind is kept, so it must outlive the scene.
SceneUniverse::SceneUniverse(const SceneKind& kind) : UIUniverseOwner(EUIPanelType::Scene), kind_(kind) {}
// Defined here because the header only declares PageUniverseManager, and unique_ptr needs the
// complete type to delete it.
SceneUniverse::~SceneUniverse() = default;

void SceneUniverse::OnInit() {
    pages_ = std::make_unique<PageUniverseManager>(*this, kind_.mainPage);
    Open(*this);
    map_ = std::make_unique<Map>(kind_.type);
    map_->Load();
}

void SceneUniverse::OnInitDatas(GameDataSet& set) { UniverseClasses::Fill(set, kind_.datas); }
void SceneUniverse::OnInitTools(GameToolSet& set) { UniverseClasses::Fill(set, kind_.tools); }
void SceneUniverse::OnInitBusiness(GameBusinessSet& set) { UniverseClasses::Fill(set, kind_.businesses); }

void SceneUniverse::OnStart() {
    if (pages_) pages_->OnStart();
    // The kind's own start runs after that of the pages, and its end before theirs, so both find
    // the pages started.
    if (kind_.start) kind_.start(*this);
}

void SceneUniverse::OnEnd() {
    if (kind_.end) kind_.end(*this);
    if (pages_) pages_->OnEnd();
}

void SceneUniverse::Dispose() {
    // Keeps the scene alive until the function returns, even if the steps below release the last
    // other reference to it.
    const Ref<SceneUniverse> alive = this;
    Close();
    pages_ = nullptr;
    if (map_) map_->Unload();
    map_ = nullptr;
    BaseUniverse::Dispose();
}

PageUniverse* SceneUniverse::FocusPage() const { return pages_ ? pages_->FocusPage() : nullptr; }

bool SceneUniverse::HasPage(bool (*isWanted)(const std::string& name)) const {
    return pages_ && pages_->Has(isWanted);
}

void SceneUniverse::SwitchPage(const std::string& pageName) {
    if (pages_) pages_->SwitchPage(pageName);
}

void SceneUniverse::Back() {
    if (pages_) pages_->Back();
}

void SceneUniverse::UnloadNotimportantPages() {
    if (pages_) pages_->UnloadNotimportantPages();
}

SceneType GameUniverseHelper::GetSceneType(BaseUniverse* universe) {
    const SceneUniverse* const scene = universe ? universe->FindParent<SceneUniverse>() : nullptr;
    return scene ? scene->sceneType() : SceneType::Root;
}
