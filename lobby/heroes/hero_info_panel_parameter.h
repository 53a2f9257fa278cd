#pragma once
#include "core/app/intent.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"

// The heroes or skins that the player can browse in LobbyHeroInfoPanel, and the one to begin with.
struct HeroInfoPanelParameter {
    std::vector<int> allHeroes;   // if there are skins: the hero of each
    std::vector<int> allSkins;
    int currHeroId = 0, currSkinId = 0;

    HeroInfoPanelParameter() = default;

    HeroInfoPanelParameter(const std::vector<const HeroItemData*>& heroes, int heroId, int skinId = 0)
        : currHeroId(heroId), currSkinId(skinId) {
        for (const HeroItemData* const hero : heroes) allHeroes.push_back(hero->heroID);
    }

    HeroInfoPanelParameter(const std::vector<const SkinItemData*>& skins, int heroId, int skinId)
        : currHeroId(heroId), currSkinId(skinId) {
        for (const SkinItemData* const skin : skins) {
            allHeroes.push_back(skin->heroID);
            allSkins.push_back(skin->id);
        }
    }

    std::vector<int> FindIndexesById() const {   // of the current hero
        std::vector<int> places;
        for (std::size_t i = 0; i < allHeroes.size(); ++i)
            if (allHeroes[i] == currHeroId) places.push_back(int(i));
        return places;
    }

    int FindIndexByCurrent() const {   // of the current skin, otherwise the hero's first; -1 if none
        const std::vector<int> places = FindIndexesById();
        for (const int place : places)
            if (place < int(allSkins.size()) && allSkins[place] == currSkinId) return place;
        return places.empty() ? -1 : places[0];
    }
};

inline constexpr PanelValue<HeroInfoPanelParameter> browsedHeroes{"HeroInfoData"};
