#pragma once
#include "core/mono_singleton.h"
#include "core/ui/effects/ui_fx_sprite.h"
#include "core/ui/graphics/ui_graphic.h"

namespace GameUI {
// Effects are measured in world units of 50 pixels.
struct UIFxConstant {
    static constexpr float unit2Pixel = 50, pixel2Unit = 0.02f;
    static constexpr float Unit2Pixel(float unit) { return unit * unit2Pixel; }
    static constexpr float Pixel2Unit(float pix) { return pix * pixel2Unit; }
};

enum class PlayResultCode : int { Failed = -1, Success, Played, OffCapacity };

// A texture on which its own camera draws many small effects side by side. Each effect gets a block of cells,
// and images show these blocks. An empty sheet has no texture, and its camera is off.
class UIFxSheet : public Component {
public:
    static constexpr int ElementPixelSize = 20;                   // width and height of a cell
    static Ref<UIFxSheet> Create(int id, int sizeX, int sizeY);   // in pixels
    static void Destroy(const Ref<UIFxSheet>& sheet);

    PlayResultCode PlayEffect(const Ref<UIFxSprite>& fxSprite);   // in the first free block of the right size
    void RemoveFx(int instanceId);                                // does nothing while an image shows it
    bool ContainsFxActor(int fxInstanceId) const;
    const std::vector<Ref<UIFxSprite>>& Effects() const { return effects_; }
    void Clear();

    int SheetId() const { return sheetId_; }
    int SheetCountX() const { return countX_; }   // size in cells
    int SheetCountY() const { return countY_; }
    int SheetCountFree() const { return int(std::ranges::count(taken_, 0)); }
    bool IsFree(int x, int y) const { return !taken_[y * countX_ + x]; }
    const Vector2& SpaceUnitSize() const { return spaceUnitSize_; }
    bool Empty() const { return effects_.empty(); }

    void WhenDestroyed() override { ReleaseTexture(); }

private:
    static constexpr float elementUnitSize = UIFxConstant::Pixel2Unit(ElementPixelSize);
    void TakeTexture();
    void ReleaseTexture();
    bool Fits(int x, int y, int countX, int countY) const;
    void Mark(const UIFxSprite& fxSprite, bool isTaken);
    void AddFx(int x, int y, int countX, int countY, const Ref<UIFxSprite>& fxSprite);

    int sheetId_ = 0, countX_ = 0, countY_ = 0;
    Vector2 initSize_, spaceUnitSize_;
    std::vector<std::uint8_t> taken_;   // by row, starting at the bottom
    std::vector<Ref<UIFxSprite>> effects_;
    Ref<RenderTarget> texture_;
    Weak<Camera> camera_;
};

// The parent objects of effects in the scene.
class UIFxRoot : public MonoSingleton<UIFxRoot> {
public:
    void Init() override;
    SceneObject& FxRendererRoot() const { return *rendererRoot_; }   // parent of the sheets
    SceneObject& TransRecycled() const { return *recycled_; }        // idle effects
    SceneObject& NoRenderTxtRoot() const;   // effects between the screens, in the screens' scale
    UIFxSheet& DefaultFxSheet();

private:
    Ref<SceneObject> rendererRoot_, recycled_, noRenderTxtRoot_;
    Ref<UIFxSheet> defaultFxSheet_;
};

// Finds a place for each effect: on the common sheet, on additional sheets that are created for large or many
// effects, or between the screens.
class UIFxPlayer {
public:
    void Play(const Ref<UIFxSprite>& fxSprite);
    void Stop(const Ref<UIFxSprite>& fxSprite);
    Ref<UIFxSprite> Find(int fxId) const;     // searches the sheets
    std::vector<Ref<UIFxSprite>> StopAll();   // stops and returns all effects on sheets
    const std::vector<Ref<UIFxSheet>>& SheetEx() const { return sheetEx_; }

private:
    static constexpr int maxSheets = 16;   // in addition to the common one
    void Place(const Ref<UIFxSprite>& fxSprite);
    void Close(Ref<UIFxSheet> sheet);

    std::vector<Ref<UIFxSheet>> sheetEx_;
    std::vector<int> stackSheetIds_ = [] {
        std::vector<int> ids;
        for (int id = maxSheets; id > 0; --id) ids.push_back(id);
        return ids;
    }();
};

// For developers: shows which cells of the common sheet are in use.
class UIFxSheetViewer : public UIGraphic {
public:
    HAS_FIELDS;
    void OnUpdate(float elapse) override;

protected:
    void OnPopulateMesh(VertexBuilder& toFill) override;
};
}   // namespace GameUI
