#include "battle/effects/effects_module.h"
#include "battle/actors/creators.h"
#include "battle/effects/actor_res_statistics.h"
#include "battle/effects/battle_number_effect_panel.h"
#include "battle/effects/effect_controllers.h"
#include "battle/ports.h"
#include "core/app/universe.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"

using namespace GameUI;

// Connects the ports for camera and water.
static void ConnectView() {
    static const auto find = [] {
        const auto* const actors = DynamicCharacterDirector::Current();
        return actors ? actors->Context()->FindTool<FXActorDirector>() : nullptr;
    };
    Ports::FXActorDirector::PlayCommonEffect = [](int effect, DynamicCharacter& actor) -> Ref<Object> {
        FXActorDirector* const director = find();
        return director ? director->PlayCommonEffect(effect, &actor) : nullptr;
    };
    Ports::FXActorDirector::PlayUnder = [](int effect, SceneObject& parent,
                                           const Vector3& place) -> Ref<Object> {
        FXActorDirector* const director = find();
        const auto played = director ? director->PlayCommonEffect(effect, place) : nullptr;
        if (!played) return nullptr;
        played->SetParent(&parent);
        if (SceneObject* const object = played->Model()->engineObject()) object->SetPosition(place);
        return played;
    };
    Ports::FXActorDirector::PendingStop = [](const Ref<Object>& effect) {
        FXActorDirector* const director = find();
        auto* const played = dynamic_cast<FXActor*>(effect.get());
        if (director && played) director->Stop(played);
    };
}

void RegisterBattleEffects() {
    ConnectView();
    UniverseClasses::Add<FXDataMgr, FXSkinDataMgr, FXModelDataMgr, FXActorDirector, FXActorBusiness,
                         ActorResStatisticsManager>();
    ActorCreators::Add<CharacterEffectController, HeroEffectController, SoldierEffectController,
                       TowerEffectController, EyeEffectController>();
    RegisterAudioControllers();
    RegisterSoundControllers();
    RegisterTowerControllers();
    PanelClasses::Add<BattleNumberEffectPanel>();
}
