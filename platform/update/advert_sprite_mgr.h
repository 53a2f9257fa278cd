#pragma once
#include "base/singleton.h"
#include "core/assets/asset_class.h"

// The advert pictures that the scenes before the login show in turn.
class AdvertSpriteMgr : public TDataSingleton<AdvertSpriteMgr> {
public:
    int Count() const { return int(sprites_.size()); }

    Ref<Sprite> GetAdviceSprite(int index) const { return index < Count() ? sprites_[index] : nullptr; }

    void Reload();   // when newer ones have arrived

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    std::vector<Ref<Sprite>> sprites_;
};
