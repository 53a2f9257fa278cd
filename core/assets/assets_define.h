#pragma once
#include <string_view>

// Paths of assets by name, also for plug-ins; some files don't exist yet. Most code names its assets in
// place. A path with {0} is a pattern for Format().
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
                              pebbleSpritePath = "Assets/EditorResources/StaticImage/UI/pebble.png",
                              diamondSpritePath = "Assets/EditorResources/StaticImage/UI/diamond.png",
                              goldCoinSpritePath = "Assets/EditorResources/StaticImage/UI/goldCoin.png",
                              RankNoActive = "Assets/EditorResources/StaticImage/UI/RankNoActive.png",
                              BattleTalk022 = "Assets/EditorResources/StaticImage/UI/BattleTalk022.png",
                              BattleTalk023 = "Assets/EditorResources/StaticImage/UI/BattleTalk023.png",
                              MainMap050 = "Assets/EditorResources/StaticImage/UI/MainMap050.png",
                              MainMap055 = "Assets/EditorResources/StaticImage/UI/MainMap055.png",
                              MainMap056 = "Assets/EditorResources/StaticImage/UI/MainMap056.png",
                              MainMap057 = "Assets/EditorResources/StaticImage/UI/MainMap057.png",
                              Unknown2 = "Assets/EditorResources/StaticImage/UI/Unknown2.png",
                              SkillComm = "Assets/EditorResources/StaticImage/UI/SkillComm.png",
                              guide020 = "Assets/EditorResources/StaticImage/UI/guide020.png",
                              Assets_wenli_Bossbuff =
                                  "Assets/EditorResources/StaticImage/UI/wenli_Bossbuff.png",
                              Assets_Flow = "Assets/EditorResources/StaticImage/UI/Flow.png",
                              task021 = "Assets/RawResources/NewUI/LobbyUI/Task/task021.png",
                              task022 = "Assets/RawResources/NewUI/LobbyUI/Task/task022.png",
                              task023 = "Assets/RawResources/NewUI/LobbyUI/Task/task023.png",
                              task025 = "Assets/RawResources/NewUI/LobbyUI/Task/task025.png",
                              Hero012_Card = "Assets/RawResources/DynamicUI/Hero_Card/Hero012_Card.png",
                              Hero022_Pic = "Assets/RawResources/DynamicUI/Skin_Picture/Hero022_Pic.jpg",
                              Prop103030 = "Assets/RawResources/DynamicUI/Prop/Prop103030.png",
                              Prop103020 = "Assets/RawResources/DynamicUI/Prop/Prop103020.png",
                              NewRoom9 = "Assets/EditorResources/StaticImage/Room/newroom1.png",
                              NewRoom10 = "Assets/EditorResources/StaticImage/Room/newroom2.png",
                              AnalysImage = "Assets/EditorResources/StaticImage/BattleAnalys/{0}.png",
                              CouponImage = "Assets/RawResources/NewUI/DiscountShop/shenmi00{0}.png",
                              CouponImage11 = "Assets/RawResources/NewUI/DiscountShop/shenmi011.png",
                              PetFrames = "Assets/RawResources/DynamicUI/LobbyUI/PetFrame/xing{0}.png",
                              TrainingImages =
                                  "Assets/EditorResources/StaticImage/TrainingItem/training{0}.png",
                              BattleLoading5V5 = "Assets/RawResources/NewUI/LobbyUI/Loading/loading001.png",
                              BattleLoadingSingle =
                                  "Assets/RawResources/NewUI/LobbyUI/Loading/loading016.jpg";
    };

    struct Prefab {
        static constexpr Path
            GameApp = "Assets/Resources/GameApp.prefab",
            UIFriend = "Assets/EditorResources/Prefabs/UI/UIFriend.prefab",
            DebugConsole = "Assets/EditorResources/Prefabs/Debug/DebugConsole.prefab",
            UI_SkillGesture = "Assets/EditorResources/Prefabs/SkillInput/UI_SkillGesture.prefab",
            MoveJoystickPrefab = "Assets/EditorResources/Prefabs/UI/Battle/Main/MoveJoystick.prefab",
            ArrowIndicator = "Assets/EditorResources/Prefabs/SkillInput/Indicator/ArrowIndicator.prefab",
            CircleIndicator = "Assets/EditorResources/Prefabs/SkillInput/Indicator/CircleIndicator.prefab",
            RangeIndicator = "Assets/EditorResources/Prefabs/SkillInput/Indicator/RangeIndicator.prefab",
            RectangleIndicator =
                "Assets/EditorResources/Prefabs/SkillInput/Indicator/RectangleIndicator.prefab",
            SectorialIndicator_30 =
                "Assets/EditorResources/Prefabs/SkillInput/Indicator/SectorialIndicator_30.prefab",
            SectorialIndicator_45 =
                "Assets/EditorResources/Prefabs/SkillInput/Indicator/SectorialIndicator_45.prefab",
            SectorialIndicator_60 =
                "Assets/EditorResources/Prefabs/SkillInput/Indicator/SectorialIndicator_60.prefab",
            SectorialIndicator_90 =
                "Assets/EditorResources/Prefabs/SkillInput/Indicator/SectorialIndicator_90.prefab",
            SectorialIndicator_Target =
                "Assets/EditorResources/Prefabs/SkillInput/Indicator/SectorialIndicator_Target.prefab",
            TTTIndicator = "Assets/EditorResources/Prefabs/SkillInput/Indicator/TTTIndicator.prefab",
            CrossIndicator = "Assets/EditorResources/Prefabs/SkillInput/Indicator/CrossIndicator.prefab",
            WallIndicator = "Assets/EditorResources/Prefabs/SkillInput/Indicator/WallIndicator.prefab",
            Minimap_SkillSketch = "Assets/EditorResources/Prefabs/UI/Battle/Normal/MinimapSkillGroup.prefab",
            PathRender = "Assets/EditorResources/Prefabs/Debug/PathRender.prefab",
            ShowRange = "Assets/EditorResources/Prefabs/Debug/ShowRange.prefab",
            ManaDamageTextPrefab = "Assets/EditorResources/Prefabs/UI/Battle/ManaDamageText.prefab",
            Coroutine = "Assets/Resources/StartSources/Prefabs/Empty/Coroutine.prefab",
            GameObject = "Assets/Resources/StartSources/Prefabs/Empty/GameObject.prefab",
            FxRenderer = "Assets/Resources/StartSources/Prefabs/Empty/FxRenderer",
            InputField = "Assets/Resources/StartSources/Prefabs/InputField.prefab";
    };

    struct Material {
        static constexpr Path FogBlur = "Assets/EditorResources/Materials/FogBlur.mat",
                              SkyboxIBL = "Assets/EditorResources/Materials/SkyboxIBL.mat",
                              GreyOut = "Assets/EditorResources/Materials/GreyOut.mat",
                              GreyOutSimple = "Assets/EditorResources/Materials/GreyOutSimple.mat",
                              TextShader = "Assets/EditorResources/Materials/TextShader.mat",
                              RoundUIMat = "Assets/EditorResources/Materials/RoundUIMat.mat",
                              Standard = "Assets/EditorResources/Materials/Standard.mat",
                              Standard_AlphaSplit =
                                  "Assets/EditorResources/Materials/Standard_AlphaSplit.mat",
                              MinimapTextShader = "Assets/EditorResources/Materials/MinimapTextShader.mat",
                              Minimap = "Assets/EditorResources/Materials/Minimap.mat",
                              MaterialMapMask = "Assets/EditorResources/Materials/MaterialMapMask.mat",
                              Sprite_Default = "Assets/EditorResources/Materials/Sprite-Default.mat",
                              Sprite_Gray = "Assets/EditorResources/Materials/Sprite-Gray.mat",
                              Sprite_Gray_AlphaSplit =
                                  "Assets/EditorResources/Materials/Sprite-Gray_AlphaSplit.mat",
                              Sprite_AlphaSplit = "Assets/EditorResources/Materials/Sprite-AlphaSplit.mat",
                              UIEffectImage = "Assets/EditorResources/Materials/UIEffectImage.mat",
                              UILine = "Assets/EditorResources/Materials/UILine.mat",
                              CopyShader = "Assets/EditorResources/Materials/CopyShader.mat",
                              FlipShader = "Assets/EditorResources/Materials/FlipShader.mat",
                              CharShadow = "Assets/EditorResources/Materials/CharShadow.mat",
                              CharOutter = "Assets/EditorResources/Materials/CharOutter.mat",
                              Char = "Assets/EditorResources/Materials/Char.mat",
                              DefaultIceMat = "Assets/RawResources/3DModel/Material/IcedMat.mat";
    };

    struct JsonableObject {
        static constexpr Path TalentSkillsExcelPath =
                                  "Assets/EditorResources/configs/Common/TalentSkills.asset",
                              RecommendWayDesPath =
                                  "Assets/EditorResources/configs/Common/RecommendWayDes.asset";
    };
};
