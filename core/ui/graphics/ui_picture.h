#pragma once
#include "base/game_logging.h"
#include "core/assets/core_res.h"
#include "core/ui/graphics/ui_maskable_graphic.h"

namespace GameUI {
// Common code of images and raw images. A picture is either set directly, or loaded by its path; in that case
// it is given back when another one replaces it.
template <class Picture> class UIPicture : public UIMaskableGraphic {
public:
    using Loaded = Callback<void(const Ref<Picture>&)>;

    void StopAsyncLoad() {
        if (!asyncId_) return;
        Resource().StopAsync(std::exchange(asyncId_, 0));
        if (path_ == loading_) path_.clear();   // so that the next request loads it again
    }

protected:
    const Ref<Picture>& picture() const { return picture_; }
    virtual void OnPicture() = 0;   // called when the picture has changed

    void SetPicture(const Ref<Picture>& picture) {
        if (picture == picture_) return;
        const Ref<Picture> old = std::exchange(picture_, picture);
        if (std::exchange(isDynaRes_, false) && old) Resource().RecycleRes(old);
        path_.clear();
        OnPicture();
    }

    void Load(const std::string& path, bool nativeSize) {
        if (path.empty()) return GameLogging::Error("{0}: a picture's path is empty", GetPath(Owner()));
        if (path == path_) return;   // it is shown or being loaded
        StopAsyncLoad();
        Take(path, Resource().template GetRes<Picture>(path), nativeSize);
    }

    void LoadAsync(const std::string& path, bool nativeSize, const Loaded& callBack, LoadType loadMethod) {
        if (path.empty() || path == path_) return;
        StopAsyncLoad();
        path_ = loading_ = path;
        nativeSize_ = nativeSize;
        callBack_ = callBack;
        // A loaded picture arrives during the call, and its callback may have requested the next one.
        if (const int id =
                Resource().template GetResAsync<Picture>(path, bind<&UIPicture::OnLoaded>(this), loadMethod))
            asyncId_ = id;
    }

    void OnDispose() override {
        UIMaskableGraphic::OnDispose();
        SetPicture(nullptr);
        StopAsyncLoad();
    }

    Ref<Picture> picture_;   // set by the layout, or by the functions above

private:
    void OnLoaded(Ref<Picture> picture) {
        asyncId_ = 0;
        const Loaded callBack = std::exchange(callBack_, {});
        Take(std::string(loading_), picture, nativeSize_);
        if (callBack) callBack(picture);
    }

    void Take(const std::string& path, const Ref<Picture>& picture, bool nativeSize) {
        SetPicture(picture);
        isDynaRes_ = true;
        path_ = path;
        if (nativeSize) SetNativeSize();
        SetVerticesDirty();
        SetMaterialDirty();
    }

    std::string path_;   // shown or being loaded; empty if the picture was set directly
    std::string loading_;
    int asyncId_ = 0;
    Loaded callBack_;
    bool isDynaRes_ = false;   // loaded by its path, and must be given back
    bool nativeSize_ = false;
};

// Adds a rectangle. Positions and texture coordinates have x and y of the lower left and the upper right
// corner.
inline void AddQuad(VertexBuilder& to, const Vector4& bounds, const Vector4& uv, const Color& color) {
    to.AddQuad({bounds.x, bounds.y}, {bounds.z, bounds.w}, color, {uv.x, uv.y}, {uv.z, uv.w});
}

// The largest part of an area with the proportions of `size`; the pivot determines on which sides the rest is
// left free.
inline Rect Fitted(Rect area, const Vector2& size, const Vector2& pivot) {
    if (size.x <= 0 || size.y <= 0) return area;
    const float ratio = size.x / size.y;
    if (const Rect whole = area; ratio > whole.w / whole.h) {
        area.h = whole.w / ratio;
        area.y += (whole.h - area.h) * pivot.y;
    } else {
        area.w = whole.h * ratio;
        area.x += (whole.w - area.w) * pivot.x;
    }
    return area;
}
}   // namespace GameUI
