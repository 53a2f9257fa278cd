#pragma once
#include "core/ui/graphics/ui_picture.h"

namespace GameUI {
// Shows a whole texture, or a part of it: large pictures, photos, portraits from the network.
class UIRawImage : public UIPicture<Texture> {
public:
    HAS_FIELDS;

    const Ref<Texture>& texture() const { return picture(); }
    void SetTexture(const Ref<Texture>& texture) { SetPicture(texture); }
    void SetTexture(std::nullptr_t) { SetPicture(nullptr); }
    void SetTexture(const std::string& path, bool nativeSize = false) { Load(path, nativeSize); }

    void SetTextureAsync(const std::string& path, bool nativeSize = false, const Loaded& callBack = {},
                         LoadType loadMethod = LoadType::Normal) {
        LoadAsync(path, nativeSize, callBack, loadMethod);
    }

    void RecycleTexture() { SetPicture(nullptr); }

    const Rect& uvRect() const { return uvRect_; }   // the part that is shown

    Ref<Texture> mainTexture() const override;
    void SetNativeSize() override;

protected:
    void OnPicture() override;
    void OnPopulateMesh(VertexBuilder& toFill) override;

private:
    Rect uvRect_{0, 0, 1, 1};
};
}   // namespace GameUI
