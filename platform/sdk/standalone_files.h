#pragma once
#include "engine/render/texture.h"
#include "platform/sdk/sdk.h"

// The desktop's own dialog for selecting files.
struct FileDialog {
    // `paths` is empty if the player selected nothing.
    using Chosen = std::function<void(const std::vector<std::string>& paths)>;
    // Lets the player select files of a type, such as "image/*". Tests replace this function.
    static std::function<void(const std::string& mime, bool several, const Chosen& chosen)> Open;
};

// Photos that are stored on a desktop. The game can't use a desktop's camera.
class StandalonePhotographSDK : public IPhotographSDK {
public:
    void OpenPhotoAlbum(int maxCount, const std::vector<Text>& selectedPath) override;
    void ForgetPhotoAlbum() override;
    void OpenTakePhoto() override;
    Text GetImageSize(const Text& path) override;
    // The center of the picture, as large as these proportions allow.
    Bytes GetThumbImageDatas(const Text& path, int width, int height) override;

private:
    std::optional<Image> Load(const std::string& path);
    std::pair<std::string, Image> measured_;   // the picture measured last, as it is probably requested next
};

class StandaloneFileExploreSDK : public IFileExploreSDK {
public:
    void OpenFileExplore(const Text& path, FileType type) override;
};
