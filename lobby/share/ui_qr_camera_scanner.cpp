/*
 * Shows the camera's picture in a control and looks for a QR code in the part under its frame.
 * Showing the control asks for permission, and a positive answer opens the camera; each update
 * then refreshes the picture and now and then copies out the framed part. A job in the thread pool
 * decodes these copies one by one and leaves the text in a Reader, where a later update finds it.
 * Whatever the outcome, Finish raises the event and hides the control. Each showing has a Reader
 * of its own, shared with the job, so leftovers of an earlier scan can't reach a later one.
 */
#include "lobby/share/ui_qr_camera_scanner.h"
#include "base/thread_pool.h"
#include "lobby/share/qr_helper.h"
#include <deque>
#include <mutex>

namespace GameUI {
// The quoted names are those that layouts use to set the fields. They need not match the members,
// as "timout" shows, and changing one would cut off the layouts that use it.
FIELDS_ON(UIQRCameraScanner, UIGraphic, FIELD_AS("uvRect", uvRect_), FIELD_AS("maskMesh", window_.mask),
          FIELD_AS("clipArea", window_.clipArea), FIELD_AS("timout", timeout_),
          FIELD_AS("scanDelay", scanDelay_))

// Shared with the worker thread that reads the pictures, one after another.
struct UIQRCameraScanner::Reader {
    // Guards all the fields below.
    std::mutex mutex;
    std::deque<Image> waiting;
    std::string text;   // text of the first code that was found
    // While working is true, a job is queued or running and will take new pictures by itself;
    // ended tells it that nobody waits for the text any more.
    bool working = false, ended = false;

    // The job holds the Reader by a shared pointer, so it can finish its picture even after the
    // scanner has let go.
    static void Work(const std::shared_ptr<Reader>& reader) {
        std::unique_lock lock(reader->mutex);
        while (!reader->waiting.empty() && !reader->ended && reader->text.empty()) {
            const Image next = std::move(reader->waiting.front());
            reader->waiting.pop_front();
            // Decoding is slow, so it runs without the lock; otherwise OnUpdate would have to wait
            // for it.
            lock.unlock();
            std::string text = QRHelper::Decode(next);
            lock.lock();
            // Empty if the picture held no code, and then the loop goes on with the next one.
            reader->text = std::move(text);
        }
        // Still under the lock that saw the queue empty, so Capture can't add a picture in between
        // that no job would take.
        reader->working = false;
    }
};

void UIQRCameraScanner::SetTexture(const Ref<Texture>& texture) {
    if (texture == texture_) return;
    texture_ = texture;
    SetVerticesDirty();
    SetMaterialDirty();
}

void UIQRCameraScanner::OnShow() {
    // Otherwise the last picture of the previous scan would show until the camera opens.
    SetTexture(nullptr);
    UIGraphic::OnShow();
    passed_ = secondsSinceCapture_ = 0;
    const Weak<UIQRCameraScanner> self = this;
    // The new Reader also marks this showing: an answer that belongs to an earlier one finds a
    // different Reader and is ignored. It has to be set before the question, because the answer
    // may come during the call itself.
    const auto reader = reader_ = std::make_shared<Reader>();
    DeviceCamera::AskPermission([self, reader](bool allowed) {
        // The scanner may no longer be waiting for the answer.
        if (self && self->reader_ == reader) self->OnAllowed(allowed);
    });
}

void UIQRCameraScanner::OnAllowed(bool allowed) {
    if (!allowed) return Finish(NotAllowed);
    const Vector2 screen = Engine::Get().ScreenSize();
    constexpr int height = 720, rate = 30;
    // The picture gets the screen's proportions at a fixed height: a screen of 2000 by 1000 asks
    // for 1440 by 720.
    camera_ = DeviceCamera::Open(int(screen.x / screen.y * height), height, rate);
    if (!camera_) return Finish(NoCamera);
    SetTexture(camera_->Picture());
}

void UIQRCameraScanner::OnHide() {
    UIGraphic::OnHide();
    if (reader_) {
        const std::lock_guard lock(reader_->mutex);
        // The job stops after the picture it is decoding, and the waiting ones are dropped with
        // the Reader.
        reader_->ended = true;
    }
    reader_ = nullptr;
    camera_ = nullptr;
}

void UIQRCameraScanner::Finish(Result result, const std::string& text) {
    // A listener may let go of the scanner during the event; this reference keeps it alive until
    // it is hidden.
    const Ref<UIQRCameraScanner> alive = this;
    Event(result, text);
    SetActive(false);
}

void UIQRCameraScanner::WhenResized() {
    UIGraphic::WhenResized();
    window_.Measure(rectTransform());
}

void UIQRCameraScanner::OnUpdate(float elapse) {
    UIGraphic::OnUpdate(elapse);
    window_.MeasureIfMoved(rectTransform());
    // Time spent on the permission question doesn't count towards the timeout, since the clocks
    // below run only with an open camera.
    if (!camera_) return;
    camera_->Update();
    // The mesh is rebuilt only when the orientation changes.
    if (std::exchange(upsideDown_, camera_->IsUpsideDown()) != camera_->IsUpsideDown()) SetVerticesDirty();

    std::unique_lock lock(reader_->mutex);
    // The text is copied and the lock released before Finish, because hiding locks the same mutex
    // in OnHide and then drops the Reader.
    if (const std::string text = reader_->text; !text.empty()) {
        lock.unlock();
        return Finish(Found, text);
    }
    lock.unlock();
    passed_ += elapse;
    secondsSinceCapture_ += elapse;
    // A frame that takes a picture doesn't check the timeout; the check waits for a frame without
    // one.
    if (secondsSinceCapture_ > scanDelay_) {
        secondsSinceCapture_ = 0;
        Capture();
    } else if (passed_ > timeout_) {
        Finish(TimeOut);
    }
}

// The visible part of the camera's picture: it fills the control without distortion, and the rest is cut off.
Rect UIQRCameraScanner::VisibleArea() const {
    // Needs a texture, which both callers check first. With a picture of 1280 by 720 in a square
    // control the ratio is 1.78, so the width shrinks from 1 to 0.5625 around the middle and
    // starts at 0.21875.
    const Vector2 size = rectTransform().Size();
    Rect area = uvRect_;
    const float relativeAspect =
        area.w * float(texture_->Width()) * size.y / (area.h * float(texture_->Height()) * size.x);
    const Vector2 middle = area.Center();
    if (relativeAspect > 1)
        area.w *= 1 / relativeAspect;
    else
        area.h *= relativeAspect;
    area.x = middle.x - area.w / 2;
    area.y = middle.y - area.h / 2;
    return area;
}

// Takes the part of the camera's picture within the frame.
void UIQRCameraScanner::Capture() {
    const Vector2 size = rectTransform().Size();
    if (size.x <= 0 || size.y <= 0 || !texture_) return;
    const int width = texture_->Width(), height = texture_->Height();
    const Rect &frame = window_.rect, shown = VisibleArea();
    // Turns a position in the control into a column of the picture. In the example above, x = 100
    // of 400 gives (0.21875 + 0.25 * 0.5625) * 1280 = 460. Clamping keeps a frame that sticks out
    // of the control within the pixels.
    const auto column = [&](float x) {
        return std::clamp(int((shown.x + x / size.x * shown.w) * float(width)), 0, width);
    };
    const auto line = [&](float y) {
        return std::clamp(int((shown.y + y / size.y * shown.h) * float(height)), 0, height);
    };
    const int left = column(frame.x), right = column(frame.Right()), bottom = line(frame.y),
              top = line(frame.Top());
    // Nothing of the frame lies on the picture.
    if (left >= right || bottom >= top) return;
    Image image{right - left, top - bottom, {}};
    image.rgba.reserve(std::size_t(image.width) * image.height * 4);
    for (int y = bottom; y < top; ++y) {
        // Rows are stored at full width with 4 bytes per pixel, so each one is copied separately
        // from its left edge.
        const std::uint8_t* const row = &texture_->Pixels()[(std::size_t(y) * width + left) * 4];
        image.rgba.insert(image.rgba.end(), row, row + std::size_t(image.width) * 4);
    }
    // Held while the job is started too, so the job can't clear working before it is set here. If
    // the pool doesn't take the job, working stays false and the next picture tries again.
    const std::lock_guard lock(reader_->mutex);
    reader_->waiting.push_back(std::move(image));
    if (!reader_->working)
        reader_->working = ThreadPoolMgr::Instance().DoJob([reader = reader_] { Reader::Work(reader); });
}

void UIQRCameraScanner::OnPopulateMesh(VertexBuilder& toFill) {
    toFill.Clear();
    if (!Visiable() || !texture_) return;
    Vector4 uv = BoundsOf(VisibleArea());
    // Swapping the opposite corners turns the picture by half a turn.
    if (upsideDown_) uv = {uv.z, uv.w, uv.x, uv.y};
    AddArea(toFill, BoundsOf(GetPixelAdjustedRect()), uv);
}
}   // namespace GameUI
