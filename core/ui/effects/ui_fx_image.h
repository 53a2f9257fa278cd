#pragma once
#include "core/ui/effects/ui_fx_player.h"
#include "core/ui/graphics/ui_maskable_graphic.h"

namespace GameUI {
class UIPanel;

// Plays an effect by its id while it is visible. All effects are in assets/configs/UIEffect/uieffects.json.
//
//     UIFxImage Shine anchor=fill fxId=1122          # as soon as it is shown
//     shine->Play(1155, true);
class UIFxImage : public UIMaskableGraphic {
public:
    HAS_FIELDS;
    static Ref<UIFxImage> Create(const std::string& name = "UIFxImage");
    int UIType() const override { return 13; }

    virtual void Play(int effectId, bool async = false);   // if hidden, plays it when it is shown
    void Play() { Play(fxId_, async_); }
    void Stop() { ReleaseEffect(); }
    bool IsPlaying() const { return bool(sprite_); }
    int fxId() const { return fxId_; }
    UIFxSprite* fxSprite() const { return sprite_.get(); }   // for changing it: SetVariety
    bool IsPlayOnShow() const { return playOnShow_; }
    void SetIsPlayOnShow(bool play) { playOnShow_ = play; }
    bool preserveAspect() const { return preserveAspect_; }
    void SetPreserveAspect(bool preserve);

    void SetNativeSize() override;   // the effect's size; if hidden, applied when it is shown
    Ref<Texture> mainTexture() const override;
    void OnUpdate(float elapse) override;

protected:
    virtual void OnFinish() { ReleaseEffect(); }
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;
    void OnPopulateMesh(VertexBuilder& toFill) override;

private:
    using Pool = IReuseProxy<UIFxSprite, int>;
    Pool& Effects() const;
    Ref<UIFxSprite> Take(int effectId, bool async) const;
    bool ReleaseEffect();   // false if there was no effect
    Rect DrawingRect() const;

    int fxId_ = 0;   // 0: none
    bool async_ = false, autoNativeSize_ = false, playOnShow_ = true, preserveAspect_ = false;
    bool nativeSize_ = false;   // SetNativeSize was called while it was hidden
    Ref<UIFxSprite> sprite_;
};

// Plays several effects at the same time, each on its own image.
class MultipleUIFXImage : public UIComponent {
public:
    UIFxImage* Play(int effectID);

private:
    std::vector<Ref<UIFxImage>> images_;
};
}   // namespace GameUI
