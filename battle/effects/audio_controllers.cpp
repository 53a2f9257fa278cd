/*
 * Turns the audio events of an actor into 3D sounds at the character that the event names as its
 * sounder. The shared base listens, switches the sound bank group and resolves the sounder; its
 * subclasses decide whether the sound counts as the player's own and whether it must be heard, and
 * hand that to Post. RegisterAudioControllers must run before actors can be given one of these
 * controllers.
 */
#include "battle/actors/character_controller.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/creators.h"
#include "battle/effects/effects_module.h"
#include "battle/effects/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/sound/wwise_controller.h"

// Sounds of casts. Code that shows a cast requests them from the actor; depending on the kind of actor, it
// plays the player's own version, that for others, or nothing.
namespace {
class CharacterAudioController : public DynamicCharacterController {
protected:
    void OnEnable() override {
        Listen<&CharacterAudioController::OnActorAudioEvent>(LevelEventDefine::ELE_ACTOR_AUDIO_EVENT);
    }

    // The sounder may be another actor than Actor(); subclasses differ in which of the two they
    // ask about.
    virtual void OnPlayActorAudio(const PlayAudioArgs& args, DynamicCharacter& sounder) = 0;

    static void Post(const PlayAudioArgs& args, const DynamicCharacter& sounder, bool isOwn,
                     bool isAlwaysHeard, bool everywhere) {
        // The owner flag chooses between the two event names of the cast.
        Post3DSoundEvent(sounder, isOwn ? args.audioEventName : args.audioEventNameOther, isAlwaysHeard,
                         everywhere, 2);
    }

private:
    void OnActorAudioEvent(const PlayAudioArgs& args) {
        // Happens before the sounder is checked, so the bank group is switched even if the event
        // has no character to sound from.
        SwitchBankGroup(Actor(), args.goSwitcher.get());
        if (auto* const sounder = dynamic_cast<DynamicCharacter*>(args.sounder.get()))
            OnPlayActorAudio(args, *sounder);
    }
};

class HeroAudioController final : public CharacterAudioController {
    void OnInit() override { SetOptimize(OptimizeType::None); }

    void OnPlayActorAudio(const PlayAudioArgs& args, DynamicCharacter& sounder) override {
        // Judged by the actor that has this controller, not by the sounder. The player's own casts
        // are heard even without args.must.
        const bool isOwn = Actor().IsActivePlayerHero();
        Post(args, sounder, isOwn, args.must || isOwn, false);
    }
};

class SoldierAudioController final : public CharacterAudioController {   // only if the player is involved
    void OnPlayActorAudio(const PlayAudioArgs& args, DynamicCharacter& sounder) override {
        // Casts of other sounders stay silent here, so there is no use of audioEventNameOther.
        if (sounder.IsActivePlayerHero()) Post(args, sounder, true, args.must, false);
    }
};

class BuildingAudioController final : public CharacterAudioController {
    void OnPlayActorAudio(const PlayAudioArgs& args, DynamicCharacter& sounder) override {
        const bool isOwn = sounder.IsActivePlayerHero();
        Post(args, sounder, isOwn, args.must, isOwn);
    }
};

class CommonlyAudioController final : public CharacterAudioController {
    void OnPlayActorAudio(const PlayAudioArgs& args, DynamicCharacter& sounder) override {
        Post(args, sounder, true, args.must, false);
    }
};

// Sounds like the player's own if they have summoned it.
class SummonedAudioController final : public CharacterAudioController {
    void OnPlayActorAudio(const PlayAudioArgs& args, DynamicCharacter& sounder) override {
        const ActorRef& player = BattleDataManager::Instance().ActivePlayer.Value();
        // Without an active player, the sound counts as someone else's.
        const bool isOwn = player && player->HasChild(Actor().InstanceID());
        Post(args, sounder, isOwn, args.must, isOwn);
    }
};
}   // namespace

void RegisterAudioControllers() {
    ActorCreators::Add<HeroAudioController, SoldierAudioController, BuildingAudioController,
                       CommonlyAudioController, SummonedAudioController>();
}
