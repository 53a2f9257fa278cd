#pragma once
#include "engine/render/texture.h"
#include "platform/sdk/sdk.h"

// The desktop's own dialog for choosing files.
struct FileDialog {
    using Chosen =
        std::function<void(const std::vector<std::string>& paths)>;   // none: the player chose none
    // Files of that kind, such as "image/*". Tests answer in its place.
    static std::function<void(const std::string& mime, bool several, const Chosen& chosen)> Open;
};

// Photos that lie on a desktop. It has no camera that the game could ask.
class StandalonePhotographSDK : public IPhotographSDK {
public:
    void OpenPhotoAlbum(int maxCount, const std::vector<Text>& selectedPath) override;
    void OpenTakePhoto() override;
    Text GetImageSize(const Text& path) override;
    // The picture's middle, as much of it as has these proportions.
    Bytes GetThumbImageDatas(const Text& path, int width, int height) override;

private:
    std::optional<Image> Load(const std::string& path);
    std::pair<std::string, Image> measured_;   // will be asked for next
};

class StandaloneFileExploreSDK : public IFileExploreSDK {
public:
    void OpenFileExplore(const Text& path, FileType type) override;
};
