#pragma once
#include "base/files.h"
#include "engine/text/localization.h"

// Lets a test use another asset folder for as long as this lives. Afterwards the texts are the English ones
// again.
struct TestAssetFolder {
    explicit TestAssetFolder(std::string folder) { SetAssetFolder(std::move(folder)); }

    ~TestAssetFolder() {
        SetAssetFolder(previousFolder);
        LoadTexts("en");
    }

    const std::string previousFolder = AssetFolder();
};
