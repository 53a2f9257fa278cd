/*
 * Declares the sprite image, its three ways of drawing, and the interface through which a mesh
 * tool shows part of an image. Setters for the sprite hand it to UIPicture, whose OnPicture hook
 * leads to Activate; setters for the look go through Change and ask only for new vertices. Drawing
 * and measuring use the active sprite, while sprite() keeps returning the image's own.
 */
#pragma once
#include "core/assets/ui_asset_set.h"
#include "core/ui/graphics/ui_picture.h"
#include "core/ui/layout_element.h"

namespace GameUI {
enum class UIImageType : int { Simple, Sliced, Tiled };
std::span<const EnumText> EnumTexts(UIImageType);

// A mesh tool that shows a part of its image: for progress bars, or skills on cooldown.
class IUIFillMesh {
public:
    virtual float FillAmount() const = 0;   // 0 to 1
    virtual void SetFillAmount(float amount) = 0;

protected:
    // Neither public nor virtual: a fill tool can't be deleted through this interface.
    ~IUIFillMesh() = default;
};

// Shows a sprite: stretched, with borders that keep their size, or tiled. Shows nothing without a sprite.
class UIImage : public UIPicture<Sprite>, public ILayoutElement {
public:
    HAS_FIELDS;

    const Ref<Sprite>& sprite() const { return picture(); }
    void SetSprite(const Ref<Sprite>& sprite) { SetPicture(sprite); }
    // Without this overload, nullptr would fit both a null sprite and a path.
    void SetSprite(std::nullptr_t) { SetPicture(nullptr); }
    void SetSprite(const std::string& path, bool nativeSize = false) { Load(path, nativeSize); }

    void SetSpriteAsync(const std::string& path, bool nativeSize, const Loaded& callBack,
                        LoadType loadMethod = LoadType::Normal) {
        LoadAsync(path, nativeSize, callBack, loadMethod);
    }

    void SetSpriteAsync(const std::string& path, LoadType loadMethod = LoadType::Normal) {
        LoadAsync(path, false, {}, loadMethod);
    }

    void SetUISpriteSetIndex(const UISpriteSet& set, int index) { SetSprite(set.Get(index)); }
    const Ref<Sprite>& OverrideSprite() const { return overrideSprite_; }   // temporarily shown instead
    // Null ends the override and brings back the image's own sprite, so an override can't be used
    // to show nothing.
    void SetOverrideSprite(const Ref<Sprite>& sprite);

    UIImageType type() const { return type_; }
    void SetType(UIImageType type) { Change(type_, type); }
    bool preserveAspect() const { return preserveAspect_; }
    void SetPreserveAspect(bool preserve) { Change(preserveAspect_, preserve); }
    bool fillCenter() const { return fillCenter_; }
    void SetFillCenter(bool fill) { Change(fillCenter_, fill); }
    float fillAmount() const;   // 1 without a fill tool
    void SetFillAmount(float amount);
    // Looks at the active sprite, so an override without borders turns a sliced image into a
    // simple one.
    bool hasBorder() const { return activeSprite_ && activeSprite_->border != Vector4(); }
    float pixelsPerUnit() const;

    // A sprite with a separate alpha texture needs another material, so an override can change the
    // material too.
    Ref<Material> material() const override { return MaterialFor(activeSprite_); }
    Ref<Texture> mainTexture() const override;
    void SetNativeSize() override;
    float preferredWidth() override { return PreferredSize().x; }
    float preferredHeight() override { return PreferredSize().y; }

protected:
    // The new sprite may be behind an override; Activate finds out whether anything visible
    // changes.
    void OnPicture() override { Activate(); }
    void OnInit() override;
    void OnPopulateMesh(VertexBuilder& toFill) override;
    void UpdateMaterial() override;

private:
    template <class T> void Change(T& field, const T& value) {
        // Setting the same value again costs no rebuild.
        if (value == field) return;
        field = value;
        SetVerticesDirty();
    }

    Vector2 PreferredSize() const;
    void Activate();
    Vector4 DrawingDimensions(bool shouldPreserveAspect) const;
    void DrawSimple(VertexBuilder& toFill, bool preserveAspect);
    void DrawSliced(VertexBuilder& toFill);
    void DrawTiled(VertexBuilder& toFill);

    // Activate alone sets activeSprite_ and compares it with the new choice to see whether a
    // rebuild is needed.
    Ref<Sprite> overrideSprite_, activeSprite_;   // the active one is drawn
    UIImageType type_ = UIImageType::Simple;
    bool preserveAspect_ = false;
    bool fillCenter_ = true;
};
}   // namespace GameUI
