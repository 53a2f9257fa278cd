#pragma once
#include "battle/actors/character.h"
#include "battle/events/interface_args.h"
#include "battle/hud/arranged_panel.h"
#include "battle/minimap/minimap_helper.h"
#include "core/panels/panel.h"

namespace GameUI {
// The buttons around the minimap: signals to the team, and what a tap on the large minimap does.
class BattleMinimapControlPanel final : public ArrangedPanel, public IAliveEvent, public IActivePlayerEvent {
    using This = BattleMinimapControlPanel;
    using Button = Ctl<UIButton>;
    using Image = Ctl<UIImage>;

    void OnScale();
    void OnClose();
    void OnWarning();
    void OnPathFind();
    void OnOpen();
    void OnFreeEnter();
    void OnAttack();
    void OnDefence();
    void OnMassTeam();

    Button scaleBtn{this, "ScaleBtn", click<&This::OnScale>},
        closeBtn{this, "ScalStrikeBtn", click<&This::OnClose>},
        warning{this, "Warning", click<&This::OnWarning>},
        pathFind{this, "PathFind", click<&This::OnPathFind>}, open{this, "OpenBtn", click<&This::OnOpen>},
        attack{this, "AttackButton", click<&This::OnAttack>},
        defence{this, "DefenceButton", click<&This::OnDefence>},
        massTeam{this, "MassTeamBtn", click<&This::OnMassTeam>};
    Image warnCircle{this, "CircleWarning"}, pathFindCircle{this, "CirclePathFind"},
        pathFindImg{this, "PathFindImg"};
    Image cooldowns_[3] = {{this, "AttackCD"}, {this, "DefenceCD"}, {this, "MassTeamCD"}};
    // `talk` is around OpenBtn, and hides it for a while after each phrase.
    Ctl<UIComponent> ofTeams{this, "NotShowBySceneTypeUI"},
        notInPractice{this, "NotShowByBattleHeroPractice"}, hint{this, "TPHint"}, talk{this, "TalkWait"};
    Ctl<UIText> hintTravelText{this, "TPHint_1"}, hintQuickText{this, "TPHint_2"};

    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;
    void OnAliveChange(bool isAlive, bool wasAlive) override;

    void Refresh();
    void OnOperation(LargeMapOperation operation);
    void OnTravel(const TalentDeliverArgs& args);
    void OnShrink();
    void OnDamaged();
    void OnFingerUp();
    void OnTalentCast(int actor) { SetCasting(actor, true); }
    void OnTalentCastEnd(int actor) { SetCasting(actor, false); }
    void SetCasting(int actor, bool isCasting);
    void StartCD();   // for all signals, including those sent by keys

    ActorRef hero_;
    Subscriptions listening_, heroListening_;
    float cooldownLeft_ = 0;                          // seconds
    bool isCasting_ = false, isTravelling_ = false;   // isTravelling_: the player is choosing where to travel
};
}   // namespace GameUI
