#pragma once
#include "base/vector.h"
#include "engine/layers.h"

// Names and colours that battles, sounds and screens share.
struct GlobalDefine {
    static constexpr int PVP_BAG_CAPACITY = 7;   // of the bag in battle
    static constexpr std::string_view strike = "strike";

    // Layers of the scene: of what is hidden, of the player's own hero, of particles and of controls.
    static constexpr std::string_view layerHide = "Hide", layerMainHero = "MainHero",
                                      layerParticle = "Particle", layerLightedParticle = "LightedParticle",
                                      layerUI = "UI";
    // Their numbers; -1: the program has no such layer.
    static int hideLayer() { return LayerByName(layerHide); }
    static int mainHeroLayer() { return LayerByName(layerMainHero); }
    static int particleLayer() { return LayerByName(layerParticle); }
    static int lightedParticleLayer() { return LayerByName(layerLightedParticle); }

    static constexpr Color ColorYellow{1, 0.86f, 0.36f, 1};   // the player's own line in a list
    static constexpr Color INDICATOR_GREEN_COLOR{0, 1, 0, 0.25f}, INDICATOR_RED_COLOR{1, 0, 0, 0.38f},
        INDICATOR_YELLOW_COLOR{1, 1, 0, 0.25f};

    // Sound events: the prefix of those of other players' actors, and the base fountain's attack.
    static constexpr std::string_view AudioPrefixOther = "others_",
                                      spring_attack_start = "spring_attack_start",
                                      spring_attack_end = "spring_attack_end";

    // What the sound banks call a hero's skin; empty for one that has no sounds of its own.
    static constexpr std::string_view SoundBankSkinCode(int skinId) {
        constexpr std::string_view codes[] = {"DEF", "A", "B", "C"};
        const int skin = skinId % 10;
        return skin >= 0 && skin < 4 ? codes[skin] : std::string_view();
    }

    struct Shader {
        static constexpr std::string_view Korvan_UI_GrayScale = "UI/GrayScale";
    };
};
