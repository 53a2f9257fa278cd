/*
 * Registers the classes of the battle effects with their factories: data managers, tools and
 * businesses with the universe, controllers with the actors, components for prefabs, and the
 * number panel. It has to run before a scene, actor or panel asks for one of them by class. Audio,
 * sound and tower controllers are registered by their own functions.
 */
#include "battle/effects/effects_module.h"
#include "battle/actors/creators.h"
#include "battle/battle_module.h"
#include "battle/effects/actor_res_statistics.h"
#include "battle/effects/battle_number_effect_panel.h"
#include "battle/effects/battle_special_sound.h"
#include "battle/effects/effect_controllers.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"

using namespace GameUI;

void RegisterBattleEffects() {
    UniverseClasses::Add<FXDataMgr, FXSkinDataMgr, FXModelDataMgr, FXActorDirector, FXActorBusiness,
                         ActorResStatisticsManager, BattleSpecialSoundDataMgr, BattleSpecialSoundBusiness>();
    ActorCreators::Add<CharacterEffectController, HeroEffectController, SoldierEffectController,
                       TowerEffectController, EyeEffectController>();
    RegisterAudioControllers();
    RegisterSoundControllers();
    RegisterTowerControllers();
    RegisterComponents<GameUtil::NumberEffectEntity, GameUtil::UINumberEffectSet>();
    PanelClasses::Add<BattleNumberEffectPanel>();
}
