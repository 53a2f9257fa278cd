#pragma once
#include "core/mono_singleton.h"
#include "core/ui/effects/ui_fx_sprite.h"
#include "core/ui/graphics/ui_graphic.h"

namespace GameUI {
// Effects are measured in units of the world, of 50 pixels.
struct UIFxConstant {
    static constexpr float unit2Pixel = 50, pixel2Unit = 0.02f;
    static constexpr float Unit2Pixel(float unit) { return unit * unit2Pixel; }
    static constexpr float Pixel2Unit(float pix) { return pix * pixel2Unit; }
};

enum class PlayResultCode : int { Failed = -1, Success, Played, OffCapacity };

// A texture on which many small effects are drawn side by side, by a camera of its own: each has a block of
// its cells, and images show these blocks. An empty sheet has neither texture nor a camera that works.
class UIFxSheet : public Component {
public:
    static constexpr int ElementPixelSize = 20;                   // of a cell
    static Ref<UIFxSheet> Create(int id, int sizeX, int sizeY);   // in pixels
    static void Destroy(const Ref<UIFxSheet>& sheet);

    PlayResultCode PlayEffect(const Ref<UIFxSprite>& fxSprite);   // where it first fits
    void RemoveFx(int instanceId);                                // unless an image shows it
    bool ContainsFxActor(int fxInstanceId) const;
    const std::vector<Ref<UIFxSprite>>& Effects() const { return effects_; }
    void Clear();

    int SheetId() const { return sheetId_; }
    int SheetCountX() const { return countX_; }   // cells; 0 before the first effect
    int SheetCountY() const { return countY_; }
    int SheetCountFree() const { return int(std::ranges::count(taken_, 0)); }
    bool IsFree(int x, int y) const { return !taken_[std::size_t(y * countX_ + x)]; }
    const Vector2& SpaceUnitSize() const { return spaceUnitSize_; }
    bool Empty() const { return effects_.empty(); }

    void WhenDestroyed() override { GiveTexture(); }

private:
    static constexpr float elementUnitSize = UIFxConstant::Pixel2Unit(ElementPixelSize);
    void TakeTexture();
    void GiveTexture();
    bool Fits(int x, int y, int countX, int countY) const;
    void Mark(const UIFxSprite& fxSprite, bool taken);
    void AddFx(int x, int y, int countX, int countY, const Ref<UIFxSprite>& fxSprite);

    int sheetId_ = 0, countX_ = 0, countY_ = 0;
    Vector2 initSize_, spaceUnitSize_;
    std::vector<std::uint8_t> taken_;   // row by row from the bottom
    std::vector<Ref<UIFxSprite>> effects_;
    Ref<RenderTarget> texture_;
    Weak<Camera> camera_;
};

// Where effects stand in the scene.
class UIFxRoot : public MonoSingleton<UIFxRoot> {
public:
    void Init() override;
    SceneObject& FxRendererRoot() const { return *rendererRoot_; }   // the sheets
    SceneObject& TransRecycled() const { return *recycled_; }        // those that wait for their next use
    SceneObject& NoRenderTxtRoot() const;   // those between the screens, as large as there
    UIFxSheet& DefaultFxSheet();

private:
    Ref<SceneObject> rendererRoot_, recycled_, noRenderTxtRoot_;
    Ref<UIFxSheet> defaultFxSheet_;
};

// Finds each effect its place: on the common sheet, on further ones that come and go with large or many
// effects, or between the screens.
class UIFxPlayer {
public:
    void Play(const Ref<UIFxSprite>& fxSprite);
    void Stop(const Ref<UIFxSprite>& fxSprite);
    Ref<UIFxSprite> Find(int fxId) const;     // one that is on a sheet
    std::vector<Ref<UIFxSprite>> StopAll();   // those on sheets
    const std::vector<Ref<UIFxSheet>>& SheetEx() const { return sheetEx_; }

private:
    static constexpr int mostSheets = 16;   // beside the common one
    void Place(const Ref<UIFxSprite>& fxSprite);
    void Close(Ref<UIFxSheet> sheet);

    std::vector<Ref<UIFxSheet>> sheetEx_;
    std::vector<int> stackSheetIds_ = [] {
        std::vector<int> ids;
        for (int id = mostSheets; id > 0; --id) ids.push_back(id);
        return ids;
    }();
};

// For developers: shows which cells of the common sheet are taken.
class UIFxSheetViewer : public UIGraphic {
public:
    HAS_FIELDS;
    void OnUpdate(float elapse) override;

protected:
    void OnPopulateMesh(VertexBuilder& toFill) override;
};
}   // namespace GameUI
