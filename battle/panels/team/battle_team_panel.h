/*
 * Two lists of portraits share one item class, and each list draws on an id vector that the panel
 * owns. The panel decides which heroes appear and in what order, while a portrait follows its
 * hero's data by itself. The vectors are the state they share: the panel writes them, then
 * refreshes the list so that the portraits read them again.
 */
#pragma once
#include "battle/actors/character.h"
#include "battle/hud/arranged_panel.h"
#include "battle/world/battle_record.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/touch/ui_gesture.h"

namespace GameUI {
// Portraits of the other heroes: teammates with their life and ultimate, enemies while they are dead.
class BattleTeamPanel final : public ArrangedPanel {
    using This = BattleTeamPanel;
    using Ids = std::vector<int>;
    using Records = std::vector<Ref<BattleRecordData>>;

public:
    // A portrait for either list. It is tied to its hero through SetContext alone, which keeps
    // hero_, isAlly_ and the subscriptions consistent.
    class BattleTeamHeroIndex final : public UIListItemBusiness, public IDataEvent, public IAliveEvent {
        using Image = Ctl<UIImage>;
        Ctl<UISpriteText> deadTimeText{this, "Time"}, levelText{this, "Level"};
        Image mainPanel{this, "MainPanel"}, selectFrame{this, "SelectFrame"}, imgHead{this, "Head"},
            imgHPBackground{this, "imgHPBackground"}, imgHP{this, "imgHP"}, imgDark{this, "imgDark"},
            skillReady{this, "SkillIndicator_Green"}, skillLearnt{this, "SkillIndicator"};
        Ctl<UIGesture> area{this, "Area"};

        void OnInit() override;
        void OnRefresh() override;
        // Unbinding takes the same path as binding, so a cleared row stops listening to its former
        // hero.
        void OnClear() override { SetContext(nullptr); }
        void OnDispose() override;
        void OnDataChange(int type, int value, int lastValue) override;
        void OnAliveChange(bool isAlive, bool wasAlive) override;

        void SetContext(const ActorRef& hero);
        void OnWatched(int watched);
        void OnAliveTime(int milliseconds);
        void SetImgHP();
        void UpdateActiveSkill() { ShowSkill(); }
        void UpdateCDChangeSkill() { ShowSkill(); }
        void ShowSkill();
        void OnLongPress();
        void CancelFixedTarget();

        // Refers to the panel's allyHero_ or rivalHero_, which must outlive the portrait.
        const Ids& heroes_;
        ActorRef hero_;
        // Also true for enemies if the viewer sees all.
        bool isAlly_ = false;
        // The first is emptied with every change of hero, the second lasts until the portrait is
        // disposed of.
        Subscriptions heroListening_, listening_;

    public:
        explicit BattleTeamHeroIndex(const Ids& heroes) : heroes_(heroes) {}
    };

private:
    Ctl<UIList> allyList{this, "AllyScrollRect"}, rivalList{this, "RivalScrollRect"};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnAllyHero(const Records& heroes) { RefreshList(heroes, *allyList, allyHero_); }
    void OnRivalHero(const Records& heroes) { RefreshList(heroes, *rivalList, rivalHero_); }
    static void RefreshList(const Records& heroes, UIList& list, Ids& ids);
    void OnSwapTarget();
    // Just notes the change; the portrait that raised the event is still in its callback, so the
    // list is reordered in OnUpdate.
    void OnRivalDead() { hasRivalDied_ = true; }
    void OnChangeTransTarget(const ActorRef& target);
    bool IsEnableQJVoip() const;

    Ids allyHero_, rivalHero_;    // in the displayed order
    bool hasRivalDied_ = false;   // moves dead enemies to the front in the next frame
};
}   // namespace GameUI
