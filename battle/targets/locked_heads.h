#pragma once
#include "battle/actors/character.h"
#include "battle/events/skill_args.h"
#include "core/ui/ui_events.h"

// One of the portraits next to the skill buttons, for an enemy hero. Touching it attacks the hero; a skill
// dragged onto it is cast at the hero.
struct LockedHeadData {
    ActorRef hero, faker;                                            // faker: an actor that poses as the hero
    bool Visiable = false;                                           // the hero is nearby
    bool Selected = false;                                           // the hero was just attacked
    bool moved = false;                                              // moved aside to make room for a button
    bool pointed = false;                                            // the mouse is on it
    const ActorRef& actor() const { return faker ? faker : hero; }   // null if there is none yet
};

class BattleLockedHeadDataMgrNew : public TDataSingleton<BattleLockedHeadDataMgrNew> {
public:
    static constexpr int dataCount = 5;
    std::array<LockedHeadData, dataCount> ListData;

    void SelectedData(int index) {   // -1: none
        for (int i = 0; i < dataCount; ++i) ListData[i].Selected = i == index;
    }

protected:
    void OnUnload() override { ListData = {}; }
};

// BATTLE_LOCKEDHEAD_DRAG_EVENT: a skill is dragged onto a portrait, or away from it.
struct LockHeadDragEventArgs {
    GameUI::GestureDragInPhase Phase{};
    int index = 0;
};

// Manages the portraits, for players who select targets with them.
class BattleLockedHeadBusinessNew final : public BaseSceneBusiness, public IUpdate {
    using This = BattleLockedHeadBusinessNew;
    static constexpr float searchRange = 22;   // meters; closer heroes get a portrait

    void OnStart() override;
    void OnUpdate(float elapse) override;

    void FindHeroes();
    void FindPlaces();
    bool IsNear(const DynamicCharacter& enemy) const;
    int IndexOf(int actorID) const;   // -1 if not found
    void OnFaker(int id, bool isThere);
    void OnFakerAdd(int id) { OnFaker(id, true); }
    void OnFakerDel(int id) { OnFaker(id, false); }

    void Select(int index, int milliseconds);   // -1: none
    void Unselect() { Select(-1, 0); }
    void OnAttackSend(const EventArg& args);
    void OnAbnormal(bool on);
    void OnTap(int index);
    void OnDrag(const LockHeadDragEventArgs& args);
    void CancelSkillDrag();
    void OnTouchUp();

    std::int64_t selectedUntil_ = 0;   // by the battle's clock
    int dragTargetIndex_ = -1;         // the portrait that a skill is being dragged to
};
