#pragma once
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "engine/component.h"
#include "engine/render/texture.h"
#include "engine/scene_object.h"

// Assets that a layout lists for code that selects one by its number, such as a status icon:
//
//     + UISpriteSet assets=ui/online,ui/away,ui/offline
template <class T> class TUIAssetSet : public Component {
public:
    int Count() const { return int(assets.size()); }
    Ref<T> Get(int index) const { return Has(index) ? assets[index] : nullptr; }

    void Set(int index, const Ref<T>& asset) {
        if (Has(index)) assets[index] = asset;
    }

protected:
    std::vector<Ref<T>> assets;

private:
    bool Has(int index) const {
        if (index >= 0 && index < Count()) return true;
        GameLogging::Fatal(FatalDefine::TUIAssetSet_Array_Out_Of_Range, "A control requests asset {0} of {1}",
                           index, Count());
        return false;
    }
};

class UISpriteSet : public TUIAssetSet<Sprite> {
public:
    HAS_FIELDS;
};

// Not used yet: layouts have UISpriteSet.
class UITextureSet : public TUIAssetSet<Texture> {
public:
    HAS_FIELDS;
};

// Not used yet. Objects in the layout.
class UIObjectSet : public TUIAssetSet<SceneObject> {
public:
    HAS_FIELDS;
};
