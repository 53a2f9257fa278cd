#pragma once
#include <string_view>

// Paths of assets by name, all of which there are. Most code names its own in place. One with {0} is a
// pattern for Format().
struct AssetsDefine {
    using Path = std::string_view;

    struct Image {
        static constexpr Path SkillSketch003 =
                                  "Assets/EditorResources/StaticImage/TowerWarn/SkillSketch003.png",
                              SkillSketch006 =
                                  "Assets/EditorResources/StaticImage/TowerWarn/SkillSketch006.png",
                              share10 = "Assets/EditorResources/StaticImage/Share/share10.png",
                              share11 = "Assets/EditorResources/StaticImage/Share/share11.png",
                              share12 = "Assets/EditorResources/StaticImage/Share/share12.png",
                              share13 = "Assets/EditorResources/StaticImage/Share/share13.png",
                              shareMvp = "Assets/EditorResources/StaticImage/Share/shareMvp.png",
                              MainMap050 = "Assets/EditorResources/StaticImage/UI/MainMap050.png",
                              MainMap055 = "Assets/EditorResources/StaticImage/UI/MainMap055.png",
                              MainMap056 = "Assets/EditorResources/StaticImage/UI/MainMap056.png",
                              MainMap057 = "Assets/EditorResources/StaticImage/UI/MainMap057.png",
                              Unknown2 = "Assets/EditorResources/StaticImage/UI/Unknown2.png",
                              guide020 = "Assets/EditorResources/StaticImage/UI/guide020.png",
                              task021 = "Assets/RawResources/NewUI/LobbyUI/Task/task021.png",
                              task022 = "Assets/RawResources/NewUI/LobbyUI/Task/task022.png",
                              task023 = "Assets/RawResources/NewUI/LobbyUI/Task/task023.png",
                              task025 = "Assets/RawResources/NewUI/LobbyUI/Task/task025.png",
                              Hero012_Card = "Assets/RawResources/DynamicUI/Hero_Card/Hero012_Card.png",
                              Hero022_Pic = "Assets/RawResources/DynamicUI/Skin_Picture/Hero022_Pic.jpg",
                              NewRoom9 = "Assets/EditorResources/StaticImage/Room/newroom1.png",
                              NewRoom10 = "Assets/EditorResources/StaticImage/Room/newroom2.png",
                              AnalysImage = "Assets/EditorResources/StaticImage/BattleAnalys/{0}.png",
                              PetFrames = "Assets/RawResources/DynamicUI/LobbyUI/PetFrame/xing{0}.png",
                              TrainingImages =
                                  "Assets/EditorResources/StaticImage/TrainingItem/training{0}.png";
    };

    struct Prefab {
        static constexpr Path GameApp = "Assets/Resources/GameApp.prefab",
                              DebugConsole = "Assets/EditorResources/Prefabs/Debug/DebugConsole.prefab",
                              ShowRange = "Assets/EditorResources/Prefabs/Debug/ShowRange.prefab";
    };

    struct Material {
        static constexpr Path Sprite_Default = "Assets/EditorResources/Materials/Sprite-Default.mat",
                              Sprite_Gray = "Assets/EditorResources/Materials/Sprite-Gray.mat",
                              Sprite_Gray_AlphaSplit =
                                  "Assets/EditorResources/Materials/Sprite-Gray_AlphaSplit.mat",
                              UIEffectImage = "Assets/EditorResources/Materials/UIEffectImage.mat",
                              CopyShader = "Assets/EditorResources/Materials/CopyShader.mat";
    };

    struct JsonableObject {
        static constexpr Path TalentSkillsExcelPath =
                                  "Assets/EditorResources/configs/Common/TalentSkills.asset",
                              RecommendWayDesPath =
                                  "Assets/EditorResources/configs/Common/RecommendWayDes.asset";
    };
};
