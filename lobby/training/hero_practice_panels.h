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
        Ctl<UIImage> imgHead{this, "imgHead"}, imgTalent{this, "imgTalent"};
        Ctl<UIComponent> comTalent{this, "comTalent"};
        Ctl<UIText> txtName{this, "txtName"}, txtState{this, "txtState"};
    };
    Ctl<UIContainer> itemSelf{this, "itemSelf"}, itemEnemy{this, "itemEnemy"};
    Ctl<UIButton> btnConfirmMyHero{this, "btnConfirmMyHero", click<&This::OnConfirmMyHero>},
        btnConfirmMySkin{this, "btnConfirmMySkin", click<&This::OnConfirmMySkin>},
        btnConfirmEnemy{this, "btnConfirmEnemy", click<&This::OnConfirmEnemy>},
        btnEnter{this, "btnEnter", click<&This::OnEnter>},
        btnBackStep{this, "btnLastStep", click<&This::OnBackStep>},
        btnReset{this, "btnReset", click<&This::OnReset>};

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
