#pragma once
#include "core/panels/panel.h"

struct TrainingPlayerInfo;

namespace GameUI {
// The screen on which heroes are chosen for practice. It shows nothing itself: it opens the panels that make
// it up.
class LobbyTrainingArenaGroupPanel final : public UIPanelBusinessBase {
    void OnShow() override;
    void OnHide() override;
};

// The steps of the choice: the player's hero, his skin, then the enemy, who is drawn by lot first.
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
