/*
 * Tries the places of the entry template in turn, the update's before the installed ones, and
 * keeps the first whose object has a GameApp.
 */
#include "core/start/game_loader.h"
#include "base/files.h"
#include "base/log.h"
#include "core/assets/assets_define.h"
#include "core/start/game_app.h"
#include "engine/template.h"
#include "native/packages/file_manager.h"

// The packages aren't open yet; the entry object opens them.
GameApp* GameLoader::GameAPP() {
    const std::string_view name = FileManager::NoPrefix(AssetsDefine::Prefab::GameApp);
    const FileManager& files = FileManager::Instance();
    for (const std::string& file : {files.GetIFSUpdatePath(name), files.GetStreamingPath(name),
                                    FileManager::CombinePath(AssetFolder(), name)}) {
        const auto text = ReadFile(file);
        SceneObject* const object = text ? LoadTemplate(*text, file, nullptr) : nullptr;
        if (!object) continue;
        if (GameApp* const app = object->Get<GameApp>()) return app;
        // A template without the component has already created an object, which must go before the
        // next file is tried.
        object->Destroy();
    }
    EngineError("The entry object {0} is missing", AssetsDefine::Prefab::GameApp);
    return nullptr;
}
