#pragma once
#include "base/vector.h"
#include "engine/layers.h"

// Names and colors that battles, sounds and screens share.
struct GlobalDefine {
    static constexpr int PVP_BAG_CAPACITY = 7;   // slots of the bag in battle
    static constexpr std::string_view strike = "strike";

    // Layers of the scene: hidden objects, the player's own hero, particles and controls.
    static constexpr std::string_view layerHide = "Hide", layerMainHero = "MainHero",
                                      layerParticle = "Particle", layerLightedParticle = "LightedParticle",
                                      layerUI = "UI";
    // Layer numbers; -1 if the program has no such layer.
    static int hideLayer() { return LayerByName(layerHide); }
    static int mainHeroLayer() { return LayerByName(layerMainHero); }
    static int particleLayer() { return LayerByName(layerParticle); }
    static int lightedParticleLayer() { return LayerByName(layerLightedParticle); }

    static constexpr Color ColorYellow{1, 0.86f, 0.36f, 1};   // the player's own line in a list
    static constexpr Color INDICATOR_GREEN_COLOR{0, 1, 0, 0.25f}, INDICATOR_RED_COLOR{1, 0, 0, 0.38f},
        INDICATOR_YELLOW_COLOR{1, 1, 0, 0.25f};

    // Sound events: the prefix for other players' actors, and the attack of the base fountain.
    static constexpr std::string_view AudioPrefixOther = "others_",
                                      spring_attack_start = "spring_attack_start",
                                      spring_attack_end = "spring_attack_end";

    // A skin's code in the names of sound banks; empty for a skin without sounds of its own.
    static constexpr std::string_view SoundBankSkinCode(int skinId) {
        constexpr std::string_view codes[] = {"DEF", "A", "B", "C"};
        const int skin = skinId % 10;
        return skin >= 0 && skin < 4 ? codes[skin] : std::string_view();
    }

    struct Shader {
        static constexpr std::string_view Korvan_UI_GrayScale = "UI/GrayScale";
    };
};
