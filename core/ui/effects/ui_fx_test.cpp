/*
 * Checks how effects are packed on the common sheet, spill over to additional ones, are shown and
 * shared by images, and are drawn directly above a panel. The sheet tests use sprites from made-up
 * rows and never call InitModel, so they test placing without a model. The image tests open panels
 * from template text, step frames and look at the draw calls and the state of the sheet.
 */
#include "core/sound/wwise_controller.h"
#include "core/ui/effects/ui_effect_define.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/test_stage.h"
#include "core/ui/ui_button.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// The pivot is in the centre, so it adds no offset when the effect is placed.
UIFXData Row(int id, Vector2 size, UIFXData::RenderMode mode = UIFXData::RM_RenderTarget) {
    return {.Id = id,
            .Path = "Assets/EditorResources/effects/touch.prefab",
            .Size = size,
            .Pivot = {0.5f, 0.5f},
            .Scale = 1,
            .renderMode = mode};
}

struct Effects : testing::Test, TestStage {
    Effects() { UIFxDataManager::Instance().Load(); }

    UIFxImage& Open(const std::string& settings, const char* name = "Fx") {
        Show(Format("UIPanel P{0}\n UIFxImage {0} {1}", name, settings));
        return Find<UIFxImage>(name);
    }

    UIFxSheet& Sheet() { return UIFxRoot::Instance().DefaultFxSheet(); }
    // All these sprites have the FxId 1 and differ only by their instance ids.
    static Ref<UIFxSprite> Sprite(Vector2 size) { return make<UIFxSprite>(Row(1, size)); }
};

TEST_F(Effects, AreArrangedOnASheet) {
    UIFxSheet& sheet = Sheet();
    // 512 / 20 rounds down to 25 cells a side, and 25 * 25 = 625.
    EXPECT_EQ(sheet.SheetCountFree(), 625);
    // A width of 0.4 needs two cells because 20 * 0.02f is slightly less than 0.4f, so the
    // quotient is just above 1; a width of 2 takes 6 cells for the same reason. The height of 50
    // would need 125 cells or more and is cut to 25.
    const std::pair<Vector2, std::pair<int, int>> sizes[] = {{{0.39f, 0.39f}, {1, 1}},
                                                             {{0.4f, 0.39f}, {2, 1}},
                                                             {{1, 1}, {3, 3}},
                                                             {{2, 0.3f}, {6, 1}},
                                                             {{0.1f, 50}, {1, 25}}};
    int x = 0;
    std::vector<Ref<UIFxSprite>> placed;
    for (const auto& [size, cells] : sizes) {
        const auto sprite = Sprite(size);
        EXPECT_EQ(sheet.PlayEffect(sprite), PlayResultCode::Success);
        EXPECT_EQ(std::pair(sprite->CountX, sprite->CountY), cells);
        // The bottom row has room for all five, so each starts where the one before it ends.
        EXPECT_EQ(std::pair(sprite->PosX, sprite->PosY), std::pair(x, 0));
        x += cells.first;
        placed.push_back(sprite);
    }
    // This needs 23 columns and 25 rows, but 1 + 2 + 3 + 6 + 1 = 13 of the 25 columns are in use
    // at the bottom.
    EXPECT_EQ(sheet.PlayEffect(Sprite({9, 9.9f})), PlayResultCode::OffCapacity);
    placed[0]->ReferenceCount = 1;
    sheet.RemoveFx(placed[0]->InstanceId());   // an image shows it
    EXPECT_FALSE(sheet.IsFree(0, 0));
    placed[0]->ReferenceCount = 0;
    for (const auto& sprite : placed) sheet.RemoveFx(sprite->InstanceId());
    EXPECT_EQ(sheet.SheetCountFree(), 625);
    // Removing the last effect gave the texture back and cleared the camera's target.
    EXPECT_FALSE(Engine::Get().Find<Camera>()->target);
}

TEST_F(Effects, OpenAnotherSheetWhenOneIsFull) {
    UIFxPlayer& player = Singleton<UIFxPlayer>::Instance();
    std::vector<Ref<UIFxSprite>> large;
    for (int i = 0; i < 2; ++i) {
        // At 15 units these are too wide for the common sheet's 10.24, and the second doesn't fit
        // beside the first, so each opens its own sheet.
        large.push_back(Sprite({15, 10}));
        player.Play(large.back());
    }
    ASSERT_EQ(player.SheetEx().size(), 2u);
    EXPECT_EQ(player.SheetEx()[1]->SheetId(), 2);
    // Id 2 gives -40 * 2 - 40 = -120 and -30 * 2 - 30 = -90.
    EXPECT_EQ(player.SheetEx()[1]->Owner().Position(), (Vector3{0, -120, -90}));
    // Both effects have the FxId 1, and the sheet opened first is searched first.
    EXPECT_EQ(player.Find(1), large[0]);
    player.Stop(large[0]);
    ASSERT_EQ(player.SheetEx().size(), 1u);
    player.Play(large[0]);
    // Stopping the first effect gave back id 1, which is used again, but the new sheet goes to the
    // end of the list.
    EXPECT_EQ(player.SheetEx()[1]->SheetId(), 1);
    player.Play(Sprite({1, 1}));
    // The small effect went to the common sheet, so the three are that one and the two large ones.
    EXPECT_EQ(player.StopAll().size(), 3u);
    EXPECT_TRUE(player.SheetEx().empty());
}

TEST_F(Effects, AreShownByImages) {
    auto& image = Open("fxId=1000 autoNativeSize");
    ASSERT_TRUE(image.IsPlaying());
    EXPECT_EQ(image.rectTransform().Size(), (Vector2{200, 200}));
    const auto drawn = DrawnBy("Fx");
    ASSERT_EQ(drawn.size(), 1u);
    EXPECT_EQ(drawn[0].texture, image.fxSprite()->Texture());
    EXPECT_FALSE(device.targetCalls.empty());   // drawn by the sheet's camera
    const int instance = image.fxSprite()->InstanceId();
    Frames(10);
    image.Play(1000);   // restarts the effect
    // Playing the same id again keeps the instance instead of creating another.
    EXPECT_EQ(image.fxSprite()->InstanceId(), instance);
    Frames(60);
    EXPECT_FALSE(image.IsPlaying());   // it has ended
    EXPECT_TRUE(Sheet().Empty());

    image.SetActive(false);
    // An inactive image remembers the request and starts the effect when it is activated. As the
    // effect loops, it is still playing after 200 frames.
    image.Play(UIEffectDefine::EFFECT_MATCH_LOOP);
    EXPECT_FALSE(image.IsPlaying());
    image.SetActive(true);
    Frames(200);
    EXPECT_TRUE(image.IsPlaying());
    // An id that yields no effect must also end the one that was playing.
    image.Play(99999);
    EXPECT_FALSE(image.IsPlaying());
}

TEST_F(Effects, MayBeShared) {
    auto &a = Open("fxId=1174", "A"), &b = Open("fxId=1174", "B");
    const Ref<UIFxSprite> shared = a.fxSprite();
    EXPECT_EQ(b.fxSprite(), shared.get());
    // Hiding one of the two images must not stop the effect for the other. Only when the last one
    // is hidden does it stop and leave the sheet.
    a.SetActive(false);
    Frames();
    EXPECT_TRUE(shared->IsPlaying());
    EXPECT_EQ(DrawnBy("B").size(), 1u);
    b.SetActive(false);
    EXPECT_FALSE(shared->IsPlaying());
    EXPECT_TRUE(Sheet().Empty());
    a.SetActive(true);
    EXPECT_EQ(a.fxSprite(), shared.get());
    EXPECT_TRUE(shared->IsPlaying());
}

TEST_F(Effects, MayLieAboveAPanel) {
    Show("UIPanel P");
    auto rows = make<UIFxSprite>(Row(5, {4, 4}, UIFXData::RM_Above));
    // The synchronous load makes the model available for the frame drawn below.
    rows->InitModel(false);
    rows->SetFxGroupOrder(11);
    Singleton<UIFxPlayer>::Instance().Play(rows);
    // This follows Play, which moves the effect under another parent.
    rows->SetWorldPosition(Object("P").WorldPosition());
    Frames();
    bool found = false;
    for (const DrawCall& call : device.calls) found |= call.order == 11;
    EXPECT_TRUE(found);
}

TEST_F(Effects, SeveralCanPlayAtOnce) {
    Show("UIPanel P\n MultipleUIFXImage Many\n UIButton Ok");
    auto& many = Find<MultipleUIFXImage>("Many");
    UIFxImage* const first = many.Play(1000);
    // The first image is still busy, so a second one is created; after 80 frames the first is free
    // and is used again.
    EXPECT_NE(many.Play(1000), first);
    EXPECT_EQ(many.Children().size(), 2u);
    Frames(80);
    EXPECT_EQ(many.Play(1000), first);
    auto& button = Find<UIButton>("Ok");
    UIFxImage* const front = button.PlayUIEffect(1122);
    // The button keeps one image for its effects, even when the ids differ.
    EXPECT_EQ(button.PlayUIEffect(1000), front);
}
}   // namespace
