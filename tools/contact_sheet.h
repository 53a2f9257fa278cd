/*
 * Shrinks each picture to a quarter of its width and height, sets the results out in a grid with
 * their names below, and saves one frame of it. The layout text places empty picture controls by
 * index, and the textures go into them once the layout is shown, so pictures and names must stay
 * in the same order. A picture that can't be read keeps its cell.
 */
#pragma once
#include "core/panels/panel_stage.h"
#include "core/ui/graphics/ui_raw_image.h"
#include <cmath>

// Puts small copies of all pictures in a folder side by side, with their names: folder/sheet.png. No stage
// may be open.
inline bool DrawContactSheet(const std::string& folder, const std::vector<std::string>& names) {
    constexpr int scale = 4;
    std::vector<Ref<Texture>> pictures;
    int width = 1, height = 1;
    for (const std::string& name : names) {
        // A missing or unreadable file becomes a single transparent pixel, so that later pictures
        // don't move up to the wrong name.
        const auto file = ReadFile(folder + "/" + name + ".png");
        const auto image =
            file ? DecodeImage({reinterpret_cast<const std::uint8_t*>(file->data()), file->size()})
                 : std::nullopt;
        Image thumbnail{image ? image->width / scale : 1, image ? image->height / scale : 1, {}};
        // Each value is the average of a square.
        for (int i = 0; image && i < thumbnail.width * thumbnail.height * 4; ++i) {
            // Here i / 4 is the pixel and i % 4 its channel. With a thumbnail 320 wide, i = 1285
            // is channel 1 of pixel 321, at column 1 and row 1: the average of the source square
            // from 4,4 to 7,7.
            int sum = 0;
            for (int p = 0; p < scale * scale; ++p)
                sum += image->At(i / 4 % thumbnail.width * scale + p % scale,
                                 i / 4 / thumbnail.width * scale + p / scale)[i % 4];
            thumbnail.rgba.push_back(std::uint8_t(sum / (scale * scale)));
        }
        thumbnail.rgba.resize(thumbnail.width * thumbnail.height * 4);
        pictures.push_back(make<Texture>(thumbnail));
        width = std::max(width, thumbnail.width);
        height = std::max(height, thumbnail.height);
    }
    // About as wide as high, since textures have a limited size.
    const int lineHeight = height + 20, count = int(names.size()),
              columns = std::max(1, int(std::sqrt(float(count * lineHeight) / float(width + 6)))),
              rows = (count + columns - 1) / columns;
    // Thirty thumbnails of 320 by 180 give the root of 30 * 200 / 326, so 4 columns and 8 rows on
    // a stage of 1304 by 1600.
    GameUI::TestStage stage({float(columns * (width + 6)), float(rows * lineHeight)});
    // Cancels the scale of the UI root, so that a cell's numbers are pixels of the sheet.
    const float unit = 1 / UIRoot::Instance().Scale();
    std::string layout =
        "UIPanel Sheet\n    UIImage Back anchor=fill margin=-20 sprite=ui/white color=#3c3c3c\n";
    // Rows go down from the top, hence the negative y: with 4 columns, number 5 is at column 1 and
    // -5 / 4 = -1 row.
    for (int i = 0; i < int(names.size()); ++i)
        layout += Format(
            "    Object At{0} anchor=topleft at={1},{2} size={3},{4} scale={6}\n"
            "        UIRawImage Picture{0} anchor=fill margin=3,20,3,0\n"
            "        UIText Name{0} anchor=bottombar size=0,20 fontSize=14 alignment=MiddleCenter text={5}\n",
            i, float(i % columns * (width + 6)) * unit, float(-i / columns * lineHeight) * unit, width + 6,
            lineHeight, names[i], unit);
    stage.Show(layout);
    for (int i = 0; i < int(names.size()); ++i)
        stage.Find<GameUI::UIRawImage>("Picture" + std::to_string(i)).SetTexture(pictures[i]);
    PictureScreen screen(stage.device.ScreenSize());
    stage.Frames(2);
    return screen.Save(folder + "/sheet.png");
}
