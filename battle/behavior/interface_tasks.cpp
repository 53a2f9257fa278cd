/*
 * Raises interface events and plays minimap signals for the skills and states that trees are
 * played for. The panel tasks turn their fields into one event, which starts, adds to or ends a
 * combo, or adds or removes a singing bar. The minimap tasks note a signal on the blackboard under
 * the state's instance id, so that the tree for the state's end can find and hide it; without a
 * state it is played but not noted.
 */
#include "base/fatal_define.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/behavior/behavior_module.h"
#include "battle/behavior/skill_node.h"
#include "battle/events/interface_args.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/panels/events.h"
#include "core/behavior/tree_tasks.h"
#include "core/events/ui_event_manager.h"

using namespace GameUI;

// Tasks that show skills and states on panels and on the minimap.
namespace {
struct RaiseUIEvent : SkillNode {
    bool actor = false, pos = false, FirstTarget = false;
    int eventOfUI = 0;
    HAS_FIELDS;

    void Do() override {
        UIEventManager& events = UIEventManager::Instance();
        // The three flags are independent: with actor and pos both set, the same event number is
        // raised twice, with a different argument each time.
        if (actor) events.RaiseUIEvent(eventOfUI, context->actor);
        if (pos) events.RaiseUIEvent(eventOfUI, EventArg::Record(context->pos));
        if (FirstTarget) events.RaiseUIEvent(eventOfUI, context->FirstTarget());
    }
};

struct ShowBattleCombPanel : SkillActorAction {
    bool play = true, addComb = false;
    int feverComb = 0;
    HAS_FIELDS;

    void Do() override {
        // addComb wins over play, and feverComb is sent only with the start.
        if (addComb) return Raise(BattleEvent::BATTLE_COMB_ADD);
        if (!play) return Raise(BattleEvent::BATTLE_COMB_END);
        BattleCombArgs args{.feverComb = feverComb};
        Raise(BattleEvent::BATTLE_COMB_START, args);
    }
};

struct ShowMagicSingingPanel : SkillActorAction {
    bool play = true;
    int skillID = 0;
    SkillType skillType = SK_ATTACK;
    HAS_FIELDS;

    void Do() override {
        const auto playerHero = std::ranges::find_if(
            targets, [](const Ref<DynamicCharacter>& actor) { return actor && actor->IsActivePlayerHero(); });
        if (playerHero == targets.end()) return;   // only the player's own casts show a bar
        // An id of 0 means that the skill is looked up by its type, which is SK_ATTACK unless the
        // tree sets another.
        const Ref<HeroSkillModel> skill = skillID
                                              ? ActorSkillHelper::GetSkill(**playerHero, skillID)
                                              : ActorSkillHelper::GetSkill(**playerHero, skillType, false);
        if (!skill)
            return GameLogging::Fatal(FatalDefine::ShowMagicSingingPanelNullException,
                                      "The player's hero has no skill with id {0} or type {1}", skillID,
                                      skillType);
        Raise(play ? BattleEvent::BATTLE_MAGIC_SINGING_ADD : BattleEvent::BATTLE_MAGIC_SINGING_DEL,
              skill.get());
    }
};

struct BlackBoardInfoUIEffect : BlackBoardInfo {
    Ref<UIFxImage> FXImage;
    int SkillActionID = 0;
};

// Shows a signal at the actor while a state lasts: the tree for its start plays it, the one for its end stops
// it.
struct PlayMinimapSignal : SkillNode {
    bool play = false;
    int effect = 0;
    HAS_FIELDS;

    // Fails without an actor or a place, or if no image could be played. Stopping succeeds even if
    // no signal was noted.
    bool Holds() override {
        const auto place = context->actor ? Place() : std::nullopt;
        if (!place) return false;
        const int state = context->skillAction ? context->skillAction->InstanceID : 0;
        BlackBoard* const board = context->skillAction ? Context->blackBoard.get() : nullptr;
        if (play) {
            const auto image = MinimapHelper::PlayMinimapEffect(context->actor, effect, *place, -1);
            if (!image) return false;
            if (board) {
                const auto info = make<BlackBoardInfoUIEffect>();
                info->FXImage = image;
                info->SkillActionID = state;
                board->Write(info);
            }
        } else if (board) {
            const auto mine = [&](const BlackBoardInfoUIEffect& info) {
                return info.SkillActionID == state && IsMine(*info.FXImage);
            };
            // The image is hidden before the notes are cleared, since the note is what leads to
            // it.
            if (const auto info = board->Read<BlackBoardInfoUIEffect>(mine)) info->FXImage->SetActive(false);
            board->Clear<BlackBoardInfoUIEffect>(mine);
        }
        return true;
    }

protected:
    virtual std::optional<Vector3> Place() const {
        const DynamicCharacter* const actor = Actor();
        return actor ? std::optional(actor->Position()) : std::nullopt;
    }

    // Here a signal is matched by its state alone; PlayMinimapSignalPosition also compares the
    // effect id.
    virtual bool IsMine(const UIFxImage&) const { return true; }
};

struct PlayMinimapSignalPosition : PlayMinimapSignal {   // at the position of the event
protected:
    // The place is known without looking up the actor, but Holds still asks for an actor id other
    // than 0.
    std::optional<Vector3> Place() const override { return context->pos; }
    bool IsMine(const UIFxImage& image) const override { return image.fxId() == effect; }
};

FIELDS(RaiseUIEvent, FIELD(actor), FIELD(pos), FIELD(FirstTarget), FIELD(eventOfUI))
FIELDS_ON(ShowBattleCombPanel, SkillActorAction, FIELD(play), FIELD(feverComb), FIELD(addComb))
FIELDS_ON(ShowMagicSingingPanel, SkillActorAction, FIELD(play), FIELD(skillID), FIELD(skillType))
FIELDS(PlayMinimapSignal, FIELD(play), FIELD(effect))
}   // namespace

void RegisterBattleInterfaceTasks() {
    TreeTasks::Add<RaiseUIEvent, ShowBattleCombPanel, ShowMagicSingingPanel, PlayMinimapSignal,
                   PlayMinimapSignalPosition>();
}
