/*
 * Tests the QR helper by itself, and then the scanner with a fake camera on a small test stage.
 * Scan shows the control, runs frames until it hides or the time is up, and returns everything
 * that its event reported. The functions for permission and for opening the camera are global, so
 * tests replace them and the fixture puts them back.
 */
#include "base/test_listener.h"
#include "core/ui/test_stage.h"
#include "engine/template.h"
#include "engine/video/fake_camera.h"
#include "lobby/share/qr_helper.h"
#include "lobby/share/ui_qr_camera_scanner.h"
#include <gtest/gtest.h>
#include <thread>

namespace {
using namespace GameUI;

struct Scanner : testing::Test, TestStage {
    // Copied before the test's body runs, so these are the functions that were in place before it.
    const decltype(DeviceCamera::AskPermission) ask_ = DeviceCamera::AskPermission;
    const decltype(DeviceCamera::Open) open_ = DeviceCamera::Open;

    ~Scanner() override {
        DeviceCamera::AskPermission = ask_;
        DeviceCamera::Open = open_;
    }

    // Shows the scanner for a number of seconds, or until it ends.
    std::string Scan(int seconds) {
        // Built on the first call only; later calls show the same scanner again, which also tests
        // that a scan leaves nothing behind for the next.
        if (!scanner_) {
            RegisterComponents<UIQRCameraScanner>();
            Show(R"(
UIPanel P
    UIQRCameraScanner Scanner size=400,400 active=false maskMesh=Cover clipArea=Frame
        UIImage Cover anchor=fill sprite=ui/window
            + UISlice49Mesh
        Object Frame size=400,400)");
            scanner_ = &Find<UIQRCameraScanner>("Scanner");
            scanner_->Event.Add(onResult_);
        }
        results_.clear();
        scanner_->SetActive(true);
        // Counts 50 frames to a second and stops early once the scanner has hidden itself.
        for (int i = 0; i < seconds * 50 && scanner_->Active(); ++i) {
            Frames();
            // Frames pass much faster than real time here; the pause lets the worker thread decode
            // its picture.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return results_;
    }

    UIQRCameraScanner* scanner_ = nullptr;
    std::string results_;
    // Results are strung together as number and text, so a second report would make the string
    // longer and fail the comparison.
    const TestListener<void(int, const std::string&)> onResult_ = [this](int result, const auto& text) {
        results_ += std::to_string(result) + text;
    };
};

TEST_F(Scanner, QrCodesAreWrittenAndRead) {
    // Has the separators of an invitation and characters outside ASCII.
    const std::string text = "1001+8ad58312*LongestName小明";
    const auto toImage = [](const Texture& picture) {
        return Image{picture.Width(), picture.Height(), picture.Pixels()};
    };
    const Ref<Texture> code = QRHelper::Encode(text, 200, 200);
    EXPECT_EQ(QRHelper::Decode(toImage(*code)), text);
    // A white border: without one, cameras miss the code on a dark screen.
    for (std::size_t i = 0; i < 5; ++i) EXPECT_EQ(code->Pixels()[(i * 200 + i) * 4], 255);

    const Ref<Texture> head = make<Texture>(50, 100);
    // Other colours, a picture that isn't square and a head drawn with the code must leave it
    // readable.
    const Ref<Texture> wide =
        QRHelper::Encode(text, 300, 200, {.codeColor = {20, 40, 90}, .headTexture = head, .headRate = 0.2f});
    EXPECT_EQ(QRHelper::Decode(toImage(*wide)), text);
    // 100 by 100 white pixels of 4 bytes. No code gives an empty text, which the scanner takes as
    // a sign to go on.
    EXPECT_EQ(QRHelper::Decode({100, 100, std::vector<std::uint8_t>(40'000, 255)}), "");
}

TEST_F(Scanner, ReportsItsResultOnce) {
    // The expected strings start with the number of the Result: 0 for Found up to 3 for TimeOut.
    const Ref<Texture> code = QRHelper::Encode("hello", 400, 400);
    DeviceCamera::Open = [&](int, int, int) { return std::make_unique<FakeCamera>(code); };
    EXPECT_EQ(Scan(4), "0hello");
    EXPECT_FALSE(scanner_->Active());

    DeviceCamera::Open = [&](int, int, int) { return std::make_unique<FakeCamera>(make<Texture>(64, 64)); };
    // 7 seconds are longer than the default timeout of 5, while the 4 above are shorter, so there
    // the code had to be found in time.
    EXPECT_EQ(Scan(7), "3");
    DeviceCamera::Open = [](int, int, int) { return nullptr; };
    EXPECT_EQ(Scan(1), "2");
    // Answers at once, while the scanner is still being shown.
    DeviceCamera::AskPermission = [](const auto& answer) { answer(false); };
    EXPECT_EQ(Scan(1), "1");
}
}   // namespace
