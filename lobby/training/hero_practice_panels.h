#pragma once
#include "core/panels/panel.h"

struct TrainingPlayerInfo;

namespace GameUI {
// The screen for choosing heroes for practice. Shows nothing itself, but opens the panels that make up the
// screen.
class LobbyTrainingArenaGroupPanel final : public UIPanelBusinessBase {
    void OnShow() override;
    void OnHide() override;
};

// The steps of the selection: the player's hero, its skin, then the enemy, who is first drawn at random.
class LobbyTrainingSelectHeroPanel final : public UIPanelBusinessBase {
    using This = LobbyTrainingSelectHeroPanel;

    struct PlayerItem final : Object, ControlOwner {
        void Init(UIContainer& container) { BindControls(container); }
        void Refresh(const TrainingPlayerInfo& player) const;
        Ctl<UIImage> headImage{this, "imgHead"}, talentImage{this, "imgTalent"};
        Ctl<UIComponent> talentPanel{this, "comTalent"};
        Ctl<UIText> nameText{this, "txtName"}, stateText{this, "txtState"};
    };

    Ctl<UIContainer> itemSelf{this, "itemSelf"}, itemEnemy{this, "itemEnemy"};
    Ctl<UIButton> confirmMyHeroButton{this, "btnConfirmMyHero", click<&This::OnConfirmMyHero>},
        confirmMySkinButton{this, "btnConfirmMySkin", click<&This::OnConfirmMySkin>},
        confirmEnemyButton{this, "btnConfirmEnemy", click<&This::OnConfirmEnemy>},
        enterButton{this, "btnEnter", click<&This::OnEnter>},
        backStepButton{this, "btnLastStep", click<&This::OnBackStep>},
        resetButton{this, "btnReset", click<&This::OnReset>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnRefresh();
    void ShowHeroes();
    void ShowSkins();
    void ShowButtons();
    void OnConfirmMyHero();
    void OnConfirmMySkin();
    void OnConfirmEnemy();
    void OnEnter();
    void OnBackStep();
    void OnReset();

    Ref<PlayerItem> self_ = make<PlayerItem>(), enemy_ = make<PlayerItem>();
};
}   // namespace GameUI
