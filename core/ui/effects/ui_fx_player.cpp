/*
 * Packs effects into blocks of cells on render textures and picks the sheet for each one. A
 * sheet-drawn effect goes to the common sheet if it may, else to the first additional sheet with
 * room, else to a new sheet whose id comes from a stack. Placing an effect parents it under the
 * sheet, hands it its block and texture corners and marks the cells; removing it reverses this,
 * and the last removal gives up the texture. UIFxRoot::Init must run before a sheet is created,
 * because sheets hang below the object it makes.
 */
#include "core/ui/effects/ui_fx_player.h"
#include "core/ui/ui_root.h"

namespace GameUI {
constinit const FieldTable UIFxSheetViewer::fields{"UIFxSheetViewer", &UIGraphic::fields, {}};

namespace {
// The layer that only the sheets' cameras see, and the only one that the screens' camera sees.
constexpr int sheetLayer = 30, screenLayer = 31;
}   // namespace

// A 512 pixel side gives 10.24 units and 512 / 20 = 25 cells; the remaining 12 pixels belong to no
// cell.
Ref<UIFxSheet> UIFxSheet::Create(int id, int sizeX, int sizeY) {
    SceneObject& object = SceneObject::Create("FxRenderer", &UIFxRoot::Instance().FxRendererRoot());
    object.SetLayer(sheetLayer);
    UIFxSheet& sheet = object.Add<UIFxSheet>();
    sheet.sheetId_ = id;
    sheet.initSize_ = {float(sizeX), float(sizeY)};
    sheet.spaceUnitSize_ = sheet.initSize_ * UIFxConstant::pixel2Unit;
    sheet.countX_ = sizeX / ElementPixelSize;
    sheet.countY_ = sizeY / ElementPixelSize;
    sheet.taken_.resize(sheet.countX_ * sheet.countY_);
    SceneObject& eye = SceneObject::Create("Camera", &object);
    eye.SetPosition({0, 0, -10});
    Camera& camera = eye.Add<Camera>();
    camera.orthographic = true;
    // This is half the visible height, so the view spans exactly the sheet, with the sheet's
    // origin in the middle. AddFx relies on that.
    camera.orthographicSize = sheet.spaceUnitSize_.y / 2;
    camera.farPlane = 20;
    camera.cullingMask = 1u << sheetLayer;
    camera.onlyIfShown = true;   // effects go on playing behind a full screen
    camera.SetEnabled(false);
    sheet.camera_ = &camera;
    return &sheet;
}

void UIFxSheet::Destroy(const Ref<UIFxSheet>& sheet) {
    if (sheet) sheet->Owner().Destroy();
}

void UIFxSheet::TakeTexture() {
    // A texture already held is kept, so AddFx can call this for every effect.
    if (texture_ || !camera_) return;
    texture_ = RenderTarget::GetTemporary(int(initSize_.x), int(initSize_.y));
    camera_->target = texture_;
    camera_->SetEnabled(true);
}

void UIFxSheet::ReleaseTexture() {
    if (!texture_) return;
    // The camera is detached before the texture goes back, or it could draw into a texture that
    // has a new user. The weak pointer may already be empty when the sheet is being destroyed.
    if (Camera* const camera = camera_.get()) {
        camera->target = nullptr;
        camera->SetEnabled(false);
    }
    RenderTarget::ReleaseTemporary(std::exchange(texture_, nullptr));
}

// The block must lie inside the grid, since IsFree does not check its indices. The loop limits in
// PlayEffect ensure this.
bool UIFxSheet::Fits(int x, int y, int countX, int countY) const {
    for (int cy = y; cy < y + countY; ++cy)
        for (int cx = x; cx < x + countX; ++cx)
            if (!IsFree(cx, cy)) return false;
    return true;
}

PlayResultCode UIFxSheet::PlayEffect(const Ref<UIFxSprite>& fxSprite) {
    if (!fxSprite) return PlayResultCode::Failed;
    const Vector2 size = fxSprite->UnitSize() / elementUnitSize;
    // Sizes round up to whole cells: 1 unit / 0.4 = 2.5 takes 3 cells. A larger effect is cut to
    // the grid, so it can still have an empty sheet to itself.
    const int countX = std::min(countX_, int(std::ceil(size.x))),
              countY = std::min(countY_, int(std::ceil(size.y)));
    // Rows are tried from the bottom and columns from the left.
    for (int y = 0; y + countY <= countY_; ++y)
        for (int x = 0; x + countX <= countX_; ++x)
            if (Fits(x, y, countX, countY)) {
                AddFx(x, y, countX, countY, fxSprite);
                return PlayResultCode::Success;
            }
    return PlayResultCode::OffCapacity;
}

void UIFxSheet::AddFx(int x, int y, int countX, int countY, const Ref<UIFxSprite>& fxSprite) {
    // This comes first because InitSprite below stores texture_ in the effect.
    TakeTexture();
    // The centre is measured from the sheet's lower left corner: a block at x = 1 that is 3 cells
    // wide has it at (1.5 + 1) * 0.4 = 1 unit.
    const Vector2 center =
        Vector2{float(countX) * 0.5f + float(x), float(countY) * 0.5f + float(y)} * elementUnitSize;
    const Vector2 &size = fxSprite->UnitSize(), aside = fxSprite->Pivot() - Vector2{0.5f, 0.5f};
    fxSprite->SetParent(Owner());
    // Positions count from the sheet's middle, so half its size is subtracted: 1 - 5.12 = -4.12. A
    // pivot off the centre shifts the effect by that share of its size; a pivot of 0.5 adds
    // nothing.
    fxSprite->SetPosition(center - spaceUnitSize_ / 2 + Vector2{aside.x * size.x, aside.y * size.y});
    fxSprite->Play();
    fxSprite->InitSprite(x, y, countX, countY, texture_, center, size / 2, spaceUnitSize_);
    // Mark reads the block from the effect, so InitSprite must have stored it by now.
    Mark(*fxSprite, true);
    effects_.push_back(fxSprite);
}

void UIFxSheet::Mark(const UIFxSprite& fx, bool isTaken) {
    for (int y = fx.PosY; y < fx.PosY + fx.CountY; ++y)
        for (int x = fx.PosX; x < fx.PosX + fx.CountX; ++x) taken_[y * countX_ + x] = isTaken;
}

bool UIFxSheet::ContainsFxActor(int fxInstanceId) const {
    return std::ranges::any_of(effects_, [&](const auto& fx) { return fx->InstanceId() == fxInstanceId; });
}

void UIFxSheet::RemoveFx(int instanceId) {
    const auto found =
        std::ranges::find_if(effects_, [&](const auto& fx) { return fx->InstanceId() == instanceId; });
    if (found == effects_.end() || (*found)->ReferenceCount >= 1) return;
    // This reference keeps the effect alive once the list has dropped its own.
    const Ref<UIFxSprite> fx = *found;
    effects_.erase(found);
    Mark(*fx, false);
    fx->SetParent(UIFxRoot::Instance().TransRecycled());
    if (effects_.empty()) ReleaseTexture();
}

// Unlike RemoveFx, this takes effects off the sheet whatever their ReferenceCount.
void UIFxSheet::Clear() {
    for (const Ref<UIFxSprite>& fx : std::exchange(effects_, {}))
        fx->SetParent(UIFxRoot::Instance().TransRecycled());
    std::ranges::fill(taken_, 0);
    ReleaseTexture();
}

void UIFxRoot::Init() {
    const auto create = [this](const char* name, int layer, const Vector3& position) {
        SceneObject& object = SceneObject::Create(name, &Owner());
        object.SetLayer(layer);
        object.SetPosition(position);
        return Ref(&object);
    };
    rendererRoot_ = create("FxRendererRoot", sheetLayer, {});
    recycled_ = create("Recycled", sheetLayer, {0, 1000, 0});   // outside the view of all sheets
    noRenderTxtRoot_ = create("NoRenderTxtRoot", screenLayer, {});
    // Effects that are drawn directly lie on this layer, so the screens' camera has to include it.
    if (Camera* const screens = UIRoot::Instance().GetCanvas().camera.get())
        screens->cullingMask |= 1u << screenLayer;
}

// The scale is computed anew on each call, so it follows the canvas: a world scale of 0.01 gives
// 0.5, which makes one effect unit as wide as 50 screen units.
SceneObject& UIFxRoot::NoRenderTxtRoot() const {
    const float unit = UIRoot::Instance().Mount().ToWorld().Scale().x * UIFxConstant::unit2Pixel;
    noRenderTxtRoot_->SetScale({unit, unit, unit});
    return *noRenderTxtRoot_;
}

UIFxSheet& UIFxRoot::DefaultFxSheet() {
    if (!defaultFxSheet_) {
        // Id 0 is reserved for this sheet; the player's stack holds 1 to 16.
        defaultFxSheet_ = UIFxSheet::Create(0, 512, 512);
        defaultFxSheet_->Owner().SetPosition({0, -40, -30});
    }
    return *defaultFxSheet_;
}

void UIFxPlayer::Play(const Ref<UIFxSprite>& fxSprite) {
    if (!fxSprite) return;
    if (fxSprite->Direct())
        fxSprite->SetParent(UIFxRoot::Instance().NoRenderTxtRoot());
    else
        Place(fxSprite);
    // On a sheet, AddFx has already started the effect, and a second Play has no effect while it
    // is playing.
    fxSprite->Play();
}

void UIFxPlayer::Place(const Ref<UIFxSprite>& fxSprite) {
    const auto playOn = [&](UIFxSheet& sheet) {
        return sheet.PlayEffect(fxSprite) != PlayResultCode::OffCapacity;
    };
    const Vector2 screen = UIRoot::Instance().Mount().Size(), &size = fxSprite->UnitSize();
    UIFxSheet& common = UIFxRoot::Instance().DefaultFxSheet();
    // An effect 15 units wide, for example, is never tried here, because the common sheet is 10.24
    // units wide.
    if (size.x < common.SpaceUnitSize().x && size.y < UIFxConstant::Pixel2Unit(screen.y) && playOn(common))
        return;
    if (std::ranges::any_of(sheetEx_, [&](const auto& sheet) { return playOn(*sheet); })) return;
    if (stackSheetIds_.empty()) return GameLogging::Error("Too many UI effect sheets; an effect isn't drawn");
    // The stack is filled from 16 down to 1, so 1 comes out first, and an id given back by Close
    // is the next to be used.
    const int id = stackSheetIds_.back();
    stackSheetIds_.pop_back();
    const Ref<UIFxSheet> sheet = UIFxSheet::Create(id, int(screen.x), int(screen.y));
    // Sheets are spaced 40 units in y and 30 in z, more than the cameras' depth of 20. Id 1 lies
    // at (0, -80, -60), next to the common sheet at (0, -40, -30).
    sheet->Owner().SetPosition({0, float(-40 * id - 40), float(-30 * id - 30)});
    sheetEx_.push_back(sheet);
    playOn(*sheet);
}

void UIFxPlayer::Stop(const Ref<UIFxSprite>& fxSprite) {
    if (!fxSprite) return;
    // The effect stops even if images still show it; RemoveFx then leaves it in its cells, and the
    // sheet stays open.
    fxSprite->Stop();
    if (fxSprite->Direct()) return;
    const int id = fxSprite->InstanceId();
    if (UIFxSheet& common = UIFxRoot::Instance().DefaultFxSheet(); common.ContainsFxActor(id))
        return common.RemoveFx(id);
    const auto found =
        std::ranges::find_if(sheetEx_, [&](const auto& sheet) { return sheet->ContainsFxActor(id); });
    if (found == sheetEx_.end()) return;
    const Ref<UIFxSheet> sheet = *found;
    sheet->RemoveFx(id);
    if (sheet->Empty()) Close(sheet);
}

// The sheet is passed by value because the erase below removes the list's own reference. Clear
// moves remaining effects away before the sheet's object is destroyed.
void UIFxPlayer::Close(const Ref<UIFxSheet> sheet) {
    stackSheetIds_.push_back(sheet->SheetId());
    std::erase(sheetEx_, sheet);
    sheet->Clear();
    UIFxSheet::Destroy(sheet);
}

// Several effects can have the same FxId; the first one found wins, with the common sheet searched
// before the others.
Ref<UIFxSprite> UIFxPlayer::Find(int fxId) const {
    const auto findIn = [&](const UIFxSheet& sheet) -> Ref<UIFxSprite> {
        for (const Ref<UIFxSprite>& fx : sheet.Effects())
            if (fx->FxId() == fxId) return fx;
        return nullptr;
    };
    if (const Ref<UIFxSprite> found = findIn(UIFxRoot::Instance().DefaultFxSheet())) return found;
    for (const Ref<UIFxSheet>& sheet : sheetEx_)
        if (const Ref<UIFxSprite> found = findIn(*sheet)) return found;
    return nullptr;
}

std::vector<Ref<UIFxSprite>> UIFxPlayer::StopAll() {
    std::vector<Ref<UIFxSprite>> stopped;
    const auto empty = [&](UIFxSheet& sheet) {
        // The loop runs over a copy because RemoveFx erases from the sheet's list.
        for (const Ref<UIFxSprite>& fx : std::vector(sheet.Effects())) {
            sheet.RemoveFx(fx->InstanceId());
            stopped.push_back(fx);
            fx->Stop();
        }
    };
    empty(UIFxRoot::Instance().DefaultFxSheet());
    while (!sheetEx_.empty()) {
        const Ref<UIFxSheet> sheet = sheetEx_.front();
        empty(*sheet);
        // Close takes the sheet off the list even if RemoveFx left effects on it, so the loop
        // ends.
        Close(sheet);
    }
    return stopped;
}

void UIFxSheetViewer::OnUpdate(float elapse) {
    UIGraphic::OnUpdate(elapse);
    // Cells change without any notice to this graphic, so it is rebuilt on every update.
    SetVerticesDirty();
}

void UIFxSheetViewer::OnPopulateMesh(VertexBuilder& toFill) {
    toFill.Clear();
    constexpr float cell = UIFxSheet::ElementPixelSize;
    const UIFxSheet& sheet = UIFxRoot::Instance().DefaultFxSheet();
    for (int y = 0; y < sheet.SheetCountY(); ++y)
        for (int x = 0; x < sheet.SheetCountX(); ++x) {
            const Vector2 corner = Vector2{float(x), float(y)} * cell;
            // Free cells are green and taken ones red.
            const Color color = sheet.IsFree(x, y) ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1};
            toFill.AddQuad(corner, corner + Vector2{cell, cell}, color, {0, 0}, {1, 1});
        }
}
}   // namespace GameUI
