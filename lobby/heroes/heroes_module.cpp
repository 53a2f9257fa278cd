/*
 * Plugs the heroes' share of the lobby into the program's registries: components, panels,
 * receivers of lobby messages, and data managers. Nothing is loaded or opened here; the one
 * function hands over types, receiver lists and a factory for others to use. The booking of heroes
 * has its own list of receivers, added next to the general one.
 */
#include "lobby/heroes/heroes_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/render/shape.h"
#include "engine/template.h"
#include "lobby/heroes/exhibition/exhibition_director.h"
#include "lobby/heroes/eye_skins.h"
#include "lobby/heroes/hero_sorting.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/lobby_hero_hall_panel.h"
#include "lobby/heroes/lobby_hero_hand_panel.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/heropages/hero_booking.h"
#include "lobby/heropages/lobby_eye_skin_panel.h"
#include "lobby/heropages/lobby_hero_booking_panels.h"
#include "lobby/heropages/lobby_hero_info_panel.h"
#include "lobby/heropages/lobby_hero_story_panel.h"
#include "lobby/lobby_module.h"

using namespace GameUI;

void RegisterHeroes() {
    RegisterComponent<SolidShape>("Shape");
    RegisterComponents<ExhibitionSceneModel, ExhibitionInputClickCollider>();
    // Fills the port through which others make a director knowing just the interface; without a
    // core they get null.
    Ports::ExhibitionDirector::Create = [](CoreUtil* core) -> Ref<IExhibitionDirector> {
        return core ? make<ExhibitionDirector>(*core) : nullptr;
    };
    PanelClasses::Add<LobbyHeroHallPanel, LobbyHeroHandPanel, LobbyHeroInfoPanel, LobbyHeroStoryPanel,
                      LobbyEyeSkinPanel, LobbyHeroBookingTabPanel, LobbyHeroBookingPanel>();
    GameMsg::Receivers::Add(HeroReceivers());
    GameMsg::Receivers::Add(HeroBookingReceivers());
    UniverseClasses::Add<EyeSkinDataMgr, ExhibitionDataManager, HeroBookingDataMgr, HeroEXPDataMgr,
                         HeroIDDataMgr, HeroItemDataMgr, HeroSortViewDataMgr, MasteryItemDataMgr>();
    // The class is already in the list above; this adds it a second time, under an explicit name.
    UniverseClasses::Add<MasteryItemDataMgr>("LoadingMasteryItemDataMgr");
    UniverseClasses::Add<MasteryMgr, SkinItemDataMgr, SummonerUserHeroManager, HeroBookingBusiness>();
}
