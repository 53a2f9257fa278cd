/*
 * Drives the photo cropper and the QR scanner on a stage without a display, with posted finger
 * positions and fake cameras, and checks QR codes by encoding and decoding them. Photos holds the
 * layout and finger helpers on which the fixtures Tailor and Scanner build. Crops are checked as
 * the photo's place relative to the frame, scans as text collected by a listener.
 */
#include "base/test_listener.h"
#include "core/panels/panel_stage.h"
#include "core/ui/photos/qr_helper.h"
#include "core/ui/photos/ui_qr_camera_scanner.h"
#include "engine/video/fake_camera.h"
#include <gtest/gtest.h>
#include <thread>

namespace {
using namespace GameUI;

struct Photos : testing::Test, TestStage {
    static std::string Layout(const char* control, const char* frame) {
        // `control` is indented by one blank and the lines after it by two, so Photo, Cover and
        // Frame belong to its last line; Scanner passes two lines.
        return Format("UIPanel P\n {0}\n  UIRawImage Photo\n  UIImage Cover anchor=fill sprite=ui/window\n"
                      "   + UISlice49Mesh\n  Object Frame size={1}",
                      control, frame);
    }

    void Move(int finger, const Vector2& to) {
        device_.PostFinger(finger, true, to);
        Frames(2);
    }

    void Lift(int finger, const Vector2& at) {
        device_.PostFinger(finger, false, at);
        Frames(2);
    }

    Input& device_ = engine.Input();
};

// A photo of 400 x 300 in a control of 300 x 600 with a frame of 200 x 200.
struct Tailor : Photos {
    Tailor() {
        Show(Layout("UIPhotoTailor Tailor size=300,600 photoGraphic=Photo maskMesh=Cover clipArea=Frame",
                    "200,200"));
        Shown().SetTexture(make<Texture>(400, 300));
    }

    Rect Place() {   // from the frame's lower left corner
        Rect place;
        ClipTextureHelper::CalculateRect(&dynamic_cast<RectObject&>(Object("Frame")),
                                         &dynamic_cast<RectObject&>(Object("Photo")), place,
                                         ECoordinateSystemType::UISystem);
        return {std::round(place.x), std::round(place.y), std::round(place.w), std::round(place.h)};
    }

    UIPhotoTailor& Shown() { return Find<UIPhotoTailor>("Tailor"); }
};

TEST_F(Tailor, ThePhotoIsSeenWhileItIsCropped) {
    Frames(2);
    const auto drawn =
        std::ranges::find(device.calls, Find<UIRawImage>("Photo").texture(), &DrawCall::texture);
    ASSERT_NE(drawn, device.calls.end());
    // At twice its size the photo is 800 wide and is drawn whole, not cut to the frame's 200; 1 is
    // left for rounding.
    EXPECT_GE(drawn->mesh->Max().x - drawn->mesh->Min().x, 799);
}

TEST_F(Tailor, ThePhotoAlwaysFillsTheFrame) {
    // Filling 300 x 600 takes the larger of 300/400 and 600/300, so 400 x 300 grows by 2 to 800 x
    // 600. Centered on the frame, it starts at (200 - 800) / 2 = -300 and (200 - 600) / 2 = -200.
    EXPECT_EQ(Place(), Rect(-300, -200, 800, 600));
    const Vector2 middle = Middle("Tailor");
    Move(0, middle);
    Move(0, middle + Vector2(50, -30));
    EXPECT_EQ(Place(), Rect(-250, -230, 800, 600));
    Move(0, middle + Vector2(900, 0));   // no gap opens
    // x stops at 0, where the photo's left edge meets the frame's.
    EXPECT_EQ(Place(), Rect(0, -200, 800, 600));
    Move(1, middle);   // two fingers move together: the photo shrinks until it just fills the frame
    Move(0, middle + Vector2(30, 0));
    // The least scale that covers the frame is the larger of 200/400 and 200/300, which makes 267
    // x 200.
    EXPECT_EQ(Place().h, 200);
    EXPECT_NEAR(Place().w, 267, 1);
    Lift(0, middle);
    Lift(1, middle);

    Shown().SetTexture(make<Texture>(300, 400));
    // Scaled by 600/400 = 1.5 to 450 x 600 and centered again: (200 - 450) / 2 = -125.
    EXPECT_EQ(Place(), Rect(-125, -200, 450, 600));
    const Ref<Texture> cut = Shown().GetTailoredTexture();
    EXPECT_EQ(std::pair(cut->Width(), cut->Height()), std::pair(200, 200));
}

TEST_F(Photos, QrCodesAreWrittenAndRead) {
    const std::string text = "1001+8ad58312*LongestName小明";
    const auto toImage = [](const Texture& picture) {
        return Image{picture.Width(), picture.Height(), picture.Pixels()};
    };
    const Ref<Texture> code = QRHelper::Encode(text, 200, 200);
    EXPECT_EQ(QRHelper::Decode(toImage(*code)), text);
    // A white border: without one, cameras miss the code on a dark screen.
    for (std::size_t i = 0; i < 5; ++i) EXPECT_EQ(code->Pixels()[(i * 200 + i) * 4], 255);

    const Ref<Texture> head = make<Texture>(50, 100);
    const Ref<Texture> wide =
        QRHelper::Encode(text, 300, 200, {.codeColor = {20, 40, 90}, .headTexture = head, .headRate = 0.2f});
    EXPECT_EQ(QRHelper::Decode(toImage(*wide)), text);
    EXPECT_EQ(QRHelper::Decode({100, 100, std::vector<std::uint8_t>(40'000, 255)}), "");
}

struct Scanner : Photos {
    const decltype(DeviceCamera::AskPermission) ask_ = DeviceCamera::AskPermission;
    const decltype(DeviceCamera::Open) open_ = DeviceCamera::Open;

    ~Scanner() override {
        // The hooks are static, so a test's fakes would otherwise stay in place for later tests.
        DeviceCamera::AskPermission = ask_;
        DeviceCamera::Open = open_;
    }

    // Shows the scanner for a number of seconds, or until it ends.
    std::string Scan(int seconds) {
        if (!scanner_) {
            Show(Layout(
                "UIComponent Place\n UIQRCameraScanner Scanner size=400,400 active=false maskMesh=Cover "
                "clipArea=Frame",
                "400,400"));
            scanner_ = &Find<UIQRCameraScanner>("Scanner");
            scanner_->Event.Add(onResult_);
        }
        results_.clear();
        scanner_->SetActive(true);
        // 50 frames of 0.02 s make a second of engine time; the loop ends early once the scanner
        // is inactive.
        for (int i = 0; i < seconds * 50 && scanner_->Active(); ++i) {
            Frames();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return results_;
    }

    UIQRCameraScanner* scanner_ = nullptr;
    std::string results_;
    const TestListener<void(int, const std::string&)> onResult_ = [this](int result, const auto& text) {
        results_ += std::to_string(result) + text;
    };
};

TEST_F(Scanner, ReportsItsResultOnce) {
    const Ref<Texture> code = QRHelper::Encode("hello", 400, 400);
    DeviceCamera::Open = [&](int, int, int) { return std::make_unique<FakeCamera>(code); };
    EXPECT_EQ(Scan(4), "0hello");
    EXPECT_FALSE(scanner_->Active());

    DeviceCamera::Open = [&](int, int, int) { return std::make_unique<FakeCamera>(make<Texture>(64, 64)); };
    EXPECT_EQ(Scan(7), "3");
    DeviceCamera::Open = [](int, int, int) { return nullptr; };
    EXPECT_EQ(Scan(1), "2");
    DeviceCamera::AskPermission = [](const auto& answer) { answer(false); };
    // Open still gives no camera, yet the result is 1 and not 2: the refusal comes first.
    EXPECT_EQ(Scan(1), "1");
}
}   // namespace
