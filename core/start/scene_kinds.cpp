/*
 * Creates scenes by their type from a list of libraries, each a pair of functions: one makes a
 * scene or returns null, the other reports missing class names. The first library is the table of
 * scenes before the login; others are appended with Add(). Create() asks them from the last to the
 * first and then initializes what it got.
 */
#include "base/singleton.h"
#include "core/app/core_util.h"
#include "core/app/ports.h"
#include "core/app/scene_universe.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include <ranges>

namespace {
void StartUnpacking(SceneUniverse& scene) {
    Ports::Device::GameStart();
    // 1: the program was closed while it was repairing itself, which deletes all downloads. A new version
    // deletes them anyway.
    const bool broken = PrefsDataManager::ReadInt(PrefsDefine::GameRepairing, 0) == 1;
    scene.Core().UI().Show(broken && !Ports::Device::IsNewVersion() ? "GameRepairPanel"
                                                                    : "UnZipPackagePanel");
}

// The scenes before the login, which every start passes.
std::span<const SceneKind> StartKinds() {
    using enum SceneType;
    constexpr const char *adverts = "AdvertSpriteMgr", *businesses = "UIEndBusiness";
    // Static, because the returned span and the functions made from it point to these rows for as
    // long as the program runs.
    static const SceneKind kinds[] = {
        {UnZipPackage, "UnZipPackageUniverse", "", adverts, "", businesses, StartUnpacking},
        {CheckApkUpdate, "CheckApkUpdateUniverse", "", adverts, "", businesses,
         [](SceneUniverse& scene) { scene.Core().UI().Show("CheckUpdatePanel_APK"); }},
        {CheckAssetUpdate, "CheckAssetUpdateUniverse", "", adverts, "", businesses,
         [](SceneUniverse& scene) { scene.Core().UI().Show("CheckUpdatePanel_Asset"); }},
    };
    return kinds;
}

using Scenes = SceneUniverseCreator::Scenes;

Scenes ScenesOf(std::span<const SceneKind> kinds) {
    // The lambdas copy the span, not the rows, so a table that is passed to Add() must outlive the
    // library.
    return {.create = [=](SceneType type) -> Ref<SceneUniverse> {
                const auto found = std::ranges::find(kinds, type, &SceneKind::type);
                return found == kinds.end() ? nullptr : make<SceneUniverse>(*found);
            },
            .findMissing =
                [=](std::set<std::string>& names) {
                    for (const SceneKind& kind : kinds)
                        UniverseClasses::FindMissing(kind.datas, kind.tools, kind.businesses, names);
                }};
}

std::vector<Scenes>& Libraries() {
    static std::vector<Scenes> libraries{ScenesOf(StartKinds())};
    return libraries;
}

// Keeps the first entry, the scenes before the login, and drops whatever was added later.
const AtReset reset([] { Libraries().resize(1); });
}   // namespace

void SceneUniverseCreator::Add(Scenes scenes) { Libraries().push_back(std::move(scenes)); }
void SceneUniverseCreator::Add(std::span<const SceneKind> kinds) { Add(ScenesOf(kinds)); }

Ref<SceneUniverse> SceneUniverseCreator::Create(SceneType type) {
    Ref<SceneUniverse> scene;
    // The newest library wins: one that also knows UnZipPackage would replace the scene of the
    // table above.
    for (const Scenes& scenes : Libraries() | std::views::reverse)
        if (!scene) scene = scenes.create(type);
    if (!scene) throw std::invalid_argument(Format("Unknown scene {0}", ToString(type)));
    try {
        scene->Initialize();
    } catch (...) {
        // A scene whose start fails halfway is ended here, so that what it has already started
        // doesn't stay behind; the caller still gets the exception.
        scene->Dispose();
        throw;
    }
    return scene;
}

void SceneUniverseCreator::FindMissing(std::set<std::string>& names) {
    for (const Scenes& scenes : Libraries()) scenes.findMissing(names);
}
