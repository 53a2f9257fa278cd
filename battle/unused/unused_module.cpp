/*
 * Registers this folder's scene businesses, data managers, pet controller and components in one
 * call. Each kind goes to its own registry.
 */
#include "battle/actors/creators.h"
#include "battle/battle_module.h"
#include "battle/unused/actor_state_behaviours.h"
#include "battle/unused/byte_memory.h"
#include "battle/unused/fly_pet_height_controller.h"
#include "battle/unused/long_press_event_trigger.h"
#include "battle/unused/map_components.h"
#include "battle/unused/minimap_skill_group.h"
#include "battle/unused/pointing_businesses.h"
#include "core/app/universe_classes.h"
#include "engine/template.h"

using namespace GameUI;

// Must run before a layout names one of these components, which is why the fixture of the tests
// calls it in its constructor.
void RegisterUnusedBattle() {
    UniverseClasses::Add<BattleLayerBusiness, BattlePCBusiness, FramePackageDataMgr, ByteMemoryManager,
                         UnmanagedDataManager>();
    // Kept apart from the components below because it belongs to actors, not to scene objects.
    ActorCreators::Add<FlyPetHeightController>();
    RegisterComponents<ActionStateMachineBehaviour, CasualStateMachineBehaviour_Pet,
                       ChangeActorAlphaForMatName, RaiseEventStateBehaviour, SwitchSeatStateBehaviour,
                       LongPressEventTrigger, MinimapSkillGroup, EffectCameraShake, MapEffectManager,
                       FogMudulator, ParticlesStop>();
}
