/*
 * Runs the practice menu, which has a simple and a full form, and the display of damage taken. The
 * panel creates the option views of both forms once and gives them the shared training model from
 * OnStart to OnEnd. The damage view follows the model by itself: listeners write each number into
 * its text and move the box when the wooden hero's position changes.
 */
#include "battle/lessons/battle_training_panel.h"
#include "battle/lessons/lessons_module.h"
#include "battle/lessons/victory_requirement.h"
#include "battle/world/battle_time_mgr.h"
#include "core/panels/panel_classes.h"
#include "core/ui/ui_root.h"
#include "engine/text/localization.h"

using namespace GameUI;

// Hides parts by scaling them to zero, so that they keep their state.
static void ShowPart(UIComponent& part, bool show) {
    part.Owner().SetScale(show ? Vector3{1, 1, 1} : Vector3{});
}

void BattleTrainingPanel::OnInit(UIPanel& panel) {
    const auto add = [&]<class View>(const Ref<View>& view, const char* name) {
        view->Init(panel, name);
        views_.push_back(view);
    };
    add(make<AllyOptionsView>(), "AllyOptionsView");
    add(make<RivalOptionsView>(), "RivalOptionsView");
    add(make<CommonOptionsView>(), "CommonOptionsView");
    add(make<SimpleAllyOptionsView>(), "SimpleAllyOptionsView");
    add(make<SimpleRivalOptionsView>(), "SimpleRivalOptionsView");
    add(make<SimpleCommonOptionsView>(), "SimpleCommonOptionsView");
}

void BattleTrainingPanel::OnStart() {
    openMenu->Set(true, false);
    ShowPart(*mainPanel, true);
    // The views get their model before ShowFullMenu, which updates their boxes.
    for (const auto& view : views_) view->model().SetContext(BattleTrainingDataMgr::Instance().Get());
    ShowFullMenu(false);
    constexpr int tipsTime = 5000;
    tipsText->SetText(LocalText("BattleTraining.TipsText"));
    // The tip belongs to the start of the battle. Opened at 3000, the panel shows it until 8000,
    // as the timer runs for the full 5000; opened at 6000, it shows none.
    const bool isEarly = BattleTimeMgr::Instance().BusinessNow() < tipsTime;
    ShowPart(*tips, isEarly);
    if (isEarly) Core()->Timer().AddTimer(tipsTime, bind<&This::HideTip>(this));
}

void BattleTrainingPanel::OnEnd() {
    for (const auto& view : views_) view->model().SetContext(nullptr);
}

void BattleTrainingPanel::OnOpenMenu(UICheckBox&, bool open) { ShowPart(*mainPanel, open); }

void BattleTrainingPanel::ShowFullMenu(bool big) {
    ShowPart(*simpleView, !big);
    ShowPart(*bigView, big);
    // Updates the views of both forms, so that a command switched in one is shown correctly in the
    // other.
    for (const auto& view : views_) view->UpdateBoxes();
}

void BattleTrainingPanel::HideTip() { ShowPart(*tips, false); }

void HeroBeHurtStatisticsView::OnSetContext(BattleTrainingModel* model) {
    model->time.AddListener(listening_.bind<&This::OnTime>(this));
    // One handler serves the five plain numbers; the text to fill is its template argument.
    model->total.AddListener(listening_.bind<&This::OnNumber<&This::totalText>>(this));
    model->physics.AddListener(listening_.bind<&This::OnNumber<&This::physicsText>>(this));
    model->magic.AddListener(listening_.bind<&This::OnNumber<&This::magicText>>(this));
    model->real.AddListener(listening_.bind<&This::OnNumber<&This::realText>>(this));
    model->average.AddListener(listening_.bind<&This::OnNumber<&This::averageText>>(this));
    // Only the horizontal position matters, as it decides the side on which the box appears.
    model->uiPosition_X.AddListener(listening_.bind<&This::OnPlace>(this));
}

void HeroBeHurtStatisticsView::OnTime(int seconds) {
    timeText->SetText(Format("{0} {1}", seconds, LocalText("Time.Second")));
}

// Placed next to the player's hero, who is in the middle of the screen, on the side away from the wooden
// hero: below the menu and the courier's text, and above the buttons.
void HeroBeHurtStatisticsView::OnPlace(float x) {
    if (!mainPanel()) return;
    const Vector2 screen = UIRoot::Instance().Mount().Size();
    constexpr float offsetX = 48, offsetY = 342;
    // On a screen 1280 wide, a wooden hero at 900 is right of the middle, so the box lies to the
    // left with its right edge at 640 - 48 = 592. At 300 its left edge is at 688. The pivot moves
    // to the edge that faces the middle, so the gap doesn't depend on the box's width.
    const bool left = x > screen.x / 2;
    RectObject& box = mainPanel()->OwnerRect();
    box.SetPivot({left ? 1.f : 0.f, 1});
    box.SetAnchoredPosition({screen.x / 2 + (left ? -offsetX : offsetX), screen.y - offsetY});
}

void RegisterTrainingPanels() {
    PanelClasses::Add<BattleTrainingPanel, BattleHeroBeHurtPanel, BattleVictoryRequirementPanel>();
}
