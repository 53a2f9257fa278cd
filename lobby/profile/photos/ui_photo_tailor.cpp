/*
 * Crops a photo that moves below a fixed frame. Touches and the wheel end up in Drag or Pinch,
 * which place the photo and then have Adjust correct it until the frame is covered again. The
 * photo and window_.rect are both measured in the control's units from its lower left corner, so
 * the frame must be measured before a photo is placed. widthByHeight_ holds the texture's shape,
 * from which one side is derived from the other.
 */
#include "lobby/profile/photos/ui_photo_tailor.h"
#include "base/game_logging.h"
#include "core/ui/ui_control.h"

namespace GameUI {
FIELDS_ON(UIPhotoTailor, UIInteractableComponent, FIELD_AS("photoGraphic", photo_),
          FIELD_AS("maskMesh", window_.mask), FIELD_AS("clipArea", window_.clipArea),
          FIELD_AS("dragSpeed", dragSpeed_), FIELD_AS("pinchSpeed", pinchSpeed_))

void ClipWindow::Measure(const RectObject& owner) {
    if (!mask || !clipArea) return;
    const auto system = ECoordinateSystemType::UISystem;
    Rect open;
    // The frame is measured twice: relative to the mask for the hole in the cover, then relative
    // to the owner for cropping.
    ClipTextureHelper::CalculateRect(&mask->OwnerRect(), clipArea.get(), open, system);
    mask->SetInnerRect(open);
    ClipTextureHelper::CalculateRect(&owner, clipArea.get(), rect, system);
    lastArea_ = clipArea->Area();
    lastPlace_ = clipArea->Position();
}

void ClipWindow::MeasureIfMoved(const RectObject& owner) {
    // Comparing with the last measurement lets this run on every update while an unmoved frame
    // costs almost nothing.
    if (clipArea && (clipArea->Area() != lastArea_ || clipArea->Position() != lastPlace_)) Measure(owner);
}

Ref<UIPhotoTailor> UIPhotoTailor::Create() {
    return dynamic_cast<UIPhotoTailor*>(CreateUIComponent(UIPath).get());
}

void UIPhotoTailor::OnStart() {
    UIInteractableComponent::OnStart();
    // This must come before SetTexture below, which centres the photo on the measured frame.
    window_.Measure(rectTransform());
    if (!photo_) return;
    RectObject& photo = photo_->rectTransform();
    // Without scaling, and with both anchors in the lower left corner, the positions and sizes
    // that Place sets are plain units of this control.
    photo.SetScale({1, 1, 0});
    photo.SetAnchors({0, 0}, {0, 0});
    SetTexture(photo_->texture());
}

void UIPhotoTailor::WhenResized() {
    UIInteractableComponent::WhenResized();
    window_.Measure(rectTransform());
}

void UIPhotoTailor::OnUpdate(float elapse) {
    UIInteractableComponent::OnUpdate(elapse);
    window_.MeasureIfMoved(rectTransform());
}

void UIPhotoTailor::SetTexture(const Ref<Texture>& texture) {
    if (!photo_) return;
    photo_->SetTexture(texture);
    // A missing texture or one without height counts as square, which avoids dividing by zero.
    widthByHeight_ = texture && texture->Height() ? float(texture->Width()) / float(texture->Height()) : 1;
    // The photo starts as high as the control. In a control of 300 x 600 with a frame 200 wide, a
    // 400 x 300 texture becomes 800 x 600. One of 100 x 400 would be 150 wide, too narrow for the
    // frame, so it becomes 200 x 800.
    float height = rectTransform().Size().y, width = height * widthByHeight_;
    const Rect& frame = window_.rect;
    if (width < frame.w) {
        width = frame.w;
        height = width / widthByHeight_;
    }
    Place({frame.Center().x - width / 2, frame.Center().y - height / 2, width, height});
}

Ref<Texture> UIPhotoTailor::GetTailoredTexture() const {
    // Callers must expect null when the template names no photo or no frame.
    if (!photo_ || !window_.clipArea) return nullptr;
    return ClipTextureHelper::GetTailoredTexture(*photo_, *window_.clipArea);
}

bool UIPhotoTailor::OnUITouchDown(const Gesture& gesture) {
    OnUITouchUp(gesture);   // the finger may have been lifted elsewhere
    // A third finger isn't recorded, so OnUITouchMotion ignores it.
    if (fingers_.size() < 2) fingers_.push_back({gesture.finger, gesture.position});
    return true;
}

bool UIPhotoTailor::OnUITouchUp(const Gesture& gesture) {
    std::erase_if(fingers_, [&](const Finger& finger) { return finger.index == gesture.finger; });
    return true;
}

bool UIPhotoTailor::OnUITouchMotion(const Gesture& gesture) {
    const auto finger = std::ranges::find(fingers_, gesture.finger, &Finger::index);
    if (finger == fingers_.end()) return true;
    const Vector2 before = std::exchange(finger->position, gesture.position);
    if (fingers_.size() == 1) {
        Drag(gesture.position - before);
    } else {
        // The comparison gives the other finger's index: 1 if the first one moved, otherwise 0.
        const Vector2 other = fingers_[finger == fingers_.begin()].position;
        // The last argument is how much the gap has grown. It is negative when the fingers close,
        // which shrinks the photo.
        Pinch(gesture.position, other, Distance(gesture.position, other) - Distance(before, other));
    }
    return true;
}

// Works like two fingers on either side of the pointer.
void UIPhotoTailor::Turn(float notches) {
    constexpr float step = 0.1f;   // part of its size
    const Vector2 pointer = Engine::Get().Input().PointerPosition(), aside{50, 0};
    // The imagined fingers are 100 apart, so one notch widens the gap by 100 * 0.1 = 10, and a
    // negative notch narrows it.
    Pinch(pointer - aside, pointer + aside, 2 * aside.x * step * notches);
}

// The photo's area in this control's own units, from its lower left corner.
Rect UIPhotoTailor::Photo() const {
    Rect photo;
    if (photo_)
        ClipTextureHelper::CalculateRect(&rectTransform(), &photo_->rectTransform(), photo,
                                         ECoordinateSystemType::UISystem);
    return photo;
}

void UIPhotoTailor::Place(const Rect& photo) {
    // The rectangle starts at its lower left corner, but the position is that of the centre.
    // photo_ isn't checked here: SetTexture, Drag and Pinch return early without it.
    photo_->UiRect().SetPositionUi(photo.Center());
    photo_->UiRect().SetSize({photo.w, photo.h});
}

void UIPhotoTailor::Drag(const Vector2& move) {
    if (!photo_) return;
    // UIRect refers to the control, so changing this local one moves the photo itself, and Photo()
    // then reads the new place.
    UIRect photo = photo_->UiRect();
    photo.SetPositionUi(photo.PositionUi() + move * dragSpeed_);
    Adjust(Photo());
}

void UIPhotoTailor::Pinch(const Vector2& one, const Vector2& other, float wider) {
    const float gap = Distance(one, other);
    const Camera* const camera = UIControl::Instance().UIRenderCamera();
    // A gap of zero would be a divisor below, and a tiny change isn't worth placing the photo
    // again.
    if (std::abs(wider) < 0.0001f || gap == 0 || !photo_ || !camera) return;
    // The point between the fingers goes from the screen to the world, at the control's own depth,
    // and from there into the control.
    const Vector3 middle = rectTransform().ToWorld().Inverse().Point(
        camera->ScreenToWorld({(one.x + other.x) / 2, (one.y + other.y) / 2,
                               camera->WorldToScreen(rectTransform().WorldPosition()).z}));
    // Adding half the size makes the point count from the lower left corner, as the photo's
    // rectangle does.
    const Vector2 fixed = middle.XY() + rectTransform().Size() / 2;

    Rect photo = Photo();
    // Growth follows the photo's diagonal. With a photo of 800 x 600, a gap of 100 that has grown
    // by 10, and speed 1, it is 1000 / 100 * 10 = 100. The photo then grows by 133 x 100, which
    // keeps it at 4:3.
    const float growth = Vector2(photo.w, photo.h).Length() / gap * pinchSpeed_ * wider;
    const bool wide = widthByHeight_ >= 1;
    const float growthX = wide ? widthByHeight_ * growth : growth,
                growthY = wide ? growth : growth / widthByHeight_;
    // Keeps the point between the fingers in place: if it lies halfway across the photo, the left
    // edge moves out by half the growth. This needs the old width and height, so they are changed
    // afterwards.
    photo.x += growthX * (photo.x - fixed.x) / photo.w;
    photo.y += growthY * (photo.y - fixed.y) / photo.h;
    photo.w += growthX;
    photo.h += growthY;
    if (const float now = photo.w / photo.h; std::abs(now - widthByHeight_) > 0.0001f) {
        GameLogging::Warn("The photo is distorted: its aspect ratio is {1}, not {0}", widthByHeight_, now);
        photo.h = photo.w / widthByHeight_;
    }
    Place(photo);
    Adjust(Photo());
}

void UIPhotoTailor::Adjust(Rect photo) {
    const Rect &frame = window_.rect, before = photo;
    // Both checks are needed in this order. With a frame of 200 x 200, a 4:3 photo that is too
    // small first becomes 200 x 150, which is still too low, and then 267 x 200.
    if (photo.w < frame.w) {
        photo.w = frame.w;
        photo.h = frame.w / widthByHeight_;
    }
    if (photo.h < frame.h) {
        photo.w = frame.h * widthByHeight_;
        photo.h = frame.h;
    }
    // The photo is now at least as large as the frame, so both limits can hold. For a frame from
    // 50 to 250 and a photo 800 wide, x stays between -550 and 50.
    photo.x = std::min(photo.x, frame.x);
    photo.x = std::max(photo.x, frame.Right() - photo.w);
    photo.y = std::min(photo.y, frame.y);
    photo.y = std::max(photo.y, frame.Top() - photo.h);
    if (photo != before) Place(photo);
}
}   // namespace GameUI
