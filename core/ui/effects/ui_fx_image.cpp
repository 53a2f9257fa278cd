/*
 * Shows a pooled effect sprite on a control. Play gets the sprite through Take, which counts the
 * images that share it, and ReleaseEffect gives it back when it ends, is replaced, or the control
 * is hidden or disposed. Ordinary sprites are drawn by OnPopulateMesh; direct ones are not, and
 * instead follow the owner's position and scale. MultipleUIFXImage and PlayUIEffect create or
 * reuse such images for their callers.
 */
#include "core/ui/effects/ui_fx_image.h"
#include "core/app/core_util.h"
#include "core/ui/graphics/ui_picture.h"
#include "core/ui/ui_panel.h"
#include "core/ui/ui_tools.h"

namespace GameUI {
FIELDS_ON(UIFxImage, UIMaskableGraphic, FIELD_AS("fxId", fxId_), FIELD_AS("async", async_),
          FIELD_AS("autoNativeSize", autoNativeSize_), FIELD_AS("playOnShow", playOnShow_),
          FIELD_AS("preserveAspect", preserveAspect_))

namespace {
UIFxPlayer& FxPlayer() { return Singleton<UIFxPlayer>::Instance(); }

// The pool of controls outside the universe tree, in tools and tests.
struct OwnPool {
    std::unique_ptr<IReuseProxy<UIFxSprite, int>> proxy = ReuseProxyCreator::Create<UIFxSpriteFactory>();
};
}   // namespace

Ref<UIFxImage> UIFxImage::Create(const std::string& name) {
    const Ref<UIFxImage> image = &RectObject::Create(name).Add<UIFxImage>();
    image->Initialize();
    return image;
}

UIFxImage::Pool& UIFxImage::Effects() const {
    return Core() ? Core()->Proxy<UIFxSpriteFactory>() : *Singleton<OwnPool>::Instance().proxy;
}

void UIFxImage::OnInit() {
    UIMaskableGraphic::OnInit();
    if (!ownMaterial()) SetMaterial(UITools::UIEffect());
}

void UIFxImage::SetPreserveAspect(bool preserve) {
    if (preserve == preserveAspect_) return;
    preserveAspect_ = preserve;
    SetVerticesDirty();
}

// Each non-null result must be matched by one ReleaseEffect. If two images take the same sprite,
// the count goes to 1 and then 2, and only the first call initialises and starts it; the releases
// bring it to 1 and then 0, and only the last stops it.
Ref<UIFxSprite> UIFxImage::Take(int effectId, bool async) const {
    if (!UIFxDataManager::Instance().Need(effectId)) return nullptr;
    const Ref<UIFxSprite> sprite = Effects().Get(effectId, {async});
    // Another image is playing it already.
    if (!sprite || ++sprite->ReferenceCount > 1) return sprite;
    sprite->InitModel(async);
    FxPlayer().Play(sprite);
    return sprite;
}

bool UIFxImage::ReleaseEffect() {
    const Ref<UIFxSprite> sprite = std::exchange(sprite_, nullptr);
    if (!sprite) return false;
    if (--sprite->ReferenceCount <= 0) {
        // Stopped before it is recycled, so that the player does not go on driving a sprite that
        // the pool may hand out again.
        FxPlayer().Stop(sprite);
        Effects().Recycle(sprite);
    }
    SetVerticesDirty();
    SetMaterialDirty();
    return true;
}

void UIFxImage::Play(int effectId, bool async) {
    // A hidden image only remembers the id. OnShow starts it if playOnShow_ is set, with async_
    // instead of the argument given here.
    if (!Visiable()) {
        fxId_ = effectId;
        return;
    }
    if (sprite_ && sprite_->FxId() == effectId) return sprite_->RePlay();
    ReleaseEffect();
    fxId_ = effectId;
    sprite_ = Take(effectId, async);
    // On a panel of order 10, RM_Above gives 11 and other modes give 9. The panel's order is read
    // only here, when a new sprite is taken.
    if (sprite_ && sprite_->Direct())
        if (const UIPanel* const panel = UIPanel::GetRootPanel(Owner()))
            sprite_->SetFxGroupOrder(panel->Order() +
                                     (sprite_->StaticData().renderMode == UIFXData::RM_Above ? 1 : -1));
    if (autoNativeSize_) SetNativeSize();
    SetVerticesDirty();
    SetMaterialDirty();
}

void UIFxImage::OnShow() {
    UIMaskableGraphic::OnShow();
    if (!playOnShow_) return;
    if (fxId_ == 0)
        ReleaseEffect();
    else if (!sprite_ || sprite_->FxId() != fxId_)
        Play();
    if (nativeSize_) SetNativeSize();
    SetVerticesDirty();
}

void UIFxImage::OnHide() {
    UIMaskableGraphic::OnHide();
    ReleaseEffect();
}

void UIFxImage::OnDispose() {
    UIMaskableGraphic::OnDispose();
    ReleaseEffect();
}

void UIFxImage::OnUpdate(float elapse) {
    UIMaskableGraphic::OnUpdate(elapse);
    if (!sprite_) return;
    if (sprite_->Direct()) {
        sprite_->SetWorldPosition(Owner().WorldPosition());
        sprite_->SetLocalScale(Owner().Scale());
    }
    // Comes last, because OnFinish by default clears sprite_.
    if (!sprite_->IsPlaying()) OnFinish();
}

void UIFxImage::SetNativeSize() {
    nativeSize_ = !Visiable();
    if (nativeSize_ || !sprite_) return;
    RectObject& rect = rectTransform();
    // Equal anchors end any stretching, so the size delta below is the whole size and not an
    // addition to the parent's.
    rect.SetAnchors(rect.AnchorMin(), rect.AnchorMin());
    rect.SetSizeDelta(sprite_->Size());
    rect.SetPivot(sprite_->Pivot());
    const float scale = sprite_->Scale();
    rect.SetScale({scale, scale, scale});
}

Ref<Texture> UIFxImage::mainTexture() const {
    return sprite_ && sprite_->Texture() ? sprite_->Texture() : materialTexture();
}

Rect UIFxImage::DrawingRect() const {
    const Rect area = GetPixelAdjustedRect();
    // Keeping the proportions needs a sprite; OnPopulateMesh checks for one before it calls this.
    return preserveAspect_ ? Fitted(area, sprite_->Size(), rectTransform().Pivot()) : area;
}

void UIFxImage::OnPopulateMesh(VertexBuilder& toFill) {
    toFill.Clear();
    if (!Visiable() || !sprite_ || sprite_->Direct() || !sprite_->Texture()) return;
    const auto& uv = sprite_->UV();
    AddArea(toFill, BoundsOf(DrawingRect()), {uv[0].x, uv[0].y, uv[2].x, uv[2].y});
}

UIFxImage* MultipleUIFXImage::Play(int effectID) {
    // An image without a sprite counts as idle and is reused, so a pointer returned earlier may
    // play another effect later. The list grows only when no idle image is found.
    const auto idle =
        std::ranges::find_if(images_, [](const auto& image) { return image && !image->IsPlaying(); });
    Ref<UIFxImage> image = idle == images_.end() ? nullptr : *idle;
    if (!image) {
        image = UIFxImage::Create();
        image->SetIsPlayOnShow(false);
        AddChild(image.get(), "");
        images_.push_back(image);
    }
    image->SetActive(true);
    image->Play(effectID);
    image->SetNativeSize();
    return image.get();
}

UIFxImage* UIComponent::PlayUIEffect(int effectId, bool async, bool nativeSize) {
    constexpr const char* name = "frontFxImage";
    // The fixed name lets later calls find the same image, so a new effect replaces the one
    // playing there.
    UIFxImage* image = UIComponentHelper::GetUIComponent<UIFxImage>(this, name, false);
    if (!image) {
        const Ref<UIFxImage> created = UIFxImage::Create(name);
        AddChild(created.get(), "");
        image = created.get();
    }
    image->Play(effectId, async);
    if (nativeSize) image->SetNativeSize();
    // Keeps the effect from starting again whenever the image is shown.
    image->SetIsPlayOnShow(false);
    return image;
}
}   // namespace GameUI
