#pragma once
#include "battle/actors/character.h"
#include "battle/events/skill_args.h"
#include "core/ui/ui_events.h"

class SkillInput;

// One of the heads beside the skills' buttons: an enemy hero. Who touches it attacks him, a skill that is
// dragged to it is cast at him.
struct LockedHeadData {
    ActorRef hero, faker;                                            // who stands in for him
    bool Visiable = false;                                           // he is near
    bool Selected = false;                                           // he was attacked just now
    bool moved = false;                                              // a button has its place
    const ActorRef& actor() const { return faker ? faker : hero; }   // none: there is none so far
};

class BattleLockedHeadDataMgrNew : public TDataSingleton<BattleLockedHeadDataMgrNew> {
public:
    static constexpr int dataCount = 5;
    std::array<LockedHeadData, dataCount> ListData;
    void SelectedData(int index) {   // -1: none
        for (int i = 0; i < dataCount; ++i) ListData[std::size_t(i)].Selected = i == index;
    }

protected:
    void OnUnload() override { ListData = {}; }
};

struct LockHeadDragEventArgs {   // BATTLE_LOCKEDHEAD_DRAG_EVENT: a skill is dragged to a head, or away
    GameUI::GestureDragInPhase Phase{};
    int index = 0;
};

// Keeps the heads for players who choose their targets by them.
class BattleLockedHeadBusinessNew final : public BaseSceneBusiness, public IUpdate {
    static constexpr float searchRange = 22;   // metres: heroes who are nearer have a head

    void OnStart() override;
    void OnUpdate(float elapse) override;

    void FindHeroes();
    void FindPlaces();
    bool IsNear(const DynamicCharacter& enemy) const;
    int IndexOf(int actorID) const;   // or -1
    void OnFaker(int id, bool there);
    void OnFakerAdd(int id) { OnFaker(id, true); }
    void OnFakerDel(int id) { OnFaker(id, false); }

    void Select(int index, int milliseconds);   // -1: nobody
    void Unselect() { Select(-1, 0); }
    void OnAttackSend(const EventArg& args);
    void OnAbnormal(bool on);
    void OnTap(int index);
    void OnDrag(const LockHeadDragEventArgs& args);
    void DropSkill();
    void OnTouchUp();

    std::int64_t until_ = 0;   // then nobody is selected any more, by the battle's clock
    int dragged_ = -1;         // the head to which a skill is being dragged
};
