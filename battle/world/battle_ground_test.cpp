/*
 * Renders two battle scenes off screen and checks that the ground appears and that less than a
 * third of the meshes are in view. The camera first looks at two known places, then at the map's
 * western end, where the meshes are counted. The file system is opened and the components are
 * registered before the scenes are loaded.
 */
#include "battle/battle_module.h"
#include "battle/world/battle_ground.h"
#include "core/assets/resources_mgr.h"
#include "core/ui/controls.h"
#include "engine/engine.h"
#include "engine/render/picture_screen.h"
#include "engine/template.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include <gtest/gtest.h>

// Set SHOW=folder to save the pictures.
TEST(BattleGrounds, OnlyVisiblePartsAreDrawn) {
    Engine engine;
    IFS_Init(AssetFolder(), FileManager::GetIFSWorkPath(), AssetFolder());
    GameUI::RegisterControls();
    RegisterBattleWorld();
    PictureScreen screen({1560, 720});
    for (const char* const name : {"Battle", "SingleWay1v1"})
        LoadTemplate(*ReadFile(AssetFolder() + "/scenes/" + name + ".scene"), name, &engine.Root());
    SceneObject& eye = SceneObject::Create("Eye");
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 45;
    camera.background = {0.62f, 0.72f, 0.75f, 1};
    const char* const folder = std::getenv("SHOW");
    for (const auto& [name, x, z] : {std::tuple("bridge", 62.f, 12.f), {"base", 14.f, 13.f}}) {
        // Looking 55 degrees down from a height of 13 meets the ground 13 / tan(55), about 9.1,
        // further north, so z - 9 puts the place in the middle of the picture.
        eye.SetPosition({x, 13, z - 9});
        eye.SetRotation(Quaternion::Euler({55, 0, 0}));
        for (int i = 0; i < 3; ++i) engine.Frame(0.02f);
        if (folder) screen.Save(std::string(folder) + "/ground_" + name + ".png");
        const Image image = screen.Read();
        const std::uint8_t* const middle = image.At(780, 360);
        EXPECT_GT(middle[0], middle[2]) << "sand or wood, not the sky";
    }
    eye.SetPosition({2, 13, 4});   // a player stands at the western end of the map
    engine.Frame(0.02f);
    const Image west = screen.Read();
    if (folder) screen.Save(std::string(folder) + "/ground_west.png");
    // The background's blue is 0.75 * 255, about 191, well above the limit.
    for (const int y : {0, west.height - 1}) EXPECT_LT(west.At(0, y)[2], 150) << "rock, not the sky";
    int pieces = 0, drawn = 0;
    for (const MeshRenderer* const piece : MeshRenderer::All()) {
        ++pieces;
        drawn += piece->mesh->IsSeen(camera.ToScreen() * piece->Owner().ToWorld());
    }
    EXPECT_GT(drawn, 0);
    // Integer division: of 100 pieces, at most 32 may be in view.
    EXPECT_LT(drawn, pieces / 3);
    IFS_Uninit();
}
