/*
 * Lets the player change a practice battle from a menu, and shows the damage a wooden hero has
 * taken. A click or tick goes through a template handler to Notification, which adds the affected
 * actor's id and passes the command to BattleTrainingHelper. Option boxes enter themselves in
 * boxes_ while their view is constructed, and UpdateBoxes later copies the model's state back into
 * them. The damage panel gives its view a model on start and takes it away at the end.
 */
#pragma once
#include "battle/lessons/battle_training.h"
#include "core/panels/panel.h"
#include "core/ui/base_view.h"
#include "core/ui/forms/ui_check_box.h"

namespace GameUI {
// The commands in the practice menu. Each view has a large and a simple form; the simple one has fewer
// controls.
class TrainingOptionsView : public GameData::BaseView<BattleTrainingModel> {
public:
    void UpdateBoxes() {   // the other form may have changed the state
        // Without a context there is no state to read and no actor id, so the boxes stay as they
        // are.
        if (!model().Context()) return;
        for (const auto& [box, action] : boxes_)
            (*box)->Set(model().Context()->IsOn(action, actorID()), false);
    }

protected:
    using Button = UIButton;
    using Box = UICheckBox;
    using Action = BattleTrainingAction;

    // Uses the context without a check, so callers must test it first, as UpdateBoxes and
    // Notification do. Overriding this aims the inherited controls at another actor.
    virtual int actorID() { return model().Context()->allyID; }   // the affected actor

    // The action is a template argument, so every command has its own handler and needs no lookup
    // at run time. A button has no state, hence the fixed false.
    template <Action action> void Press() { Notification(action, false); }
    template <Action action> void Tick(Box&, bool on) { Notification(action, on); }
    template <Action action> static constexpr auto press = click<&TrainingOptionsView::Press<action>>;

    // Ties a check box to its action. An Option must stay where it was constructed, because boxes_
    // keeps the address of its box.
    template <Action action> struct Option {
        Ctl<Box> box;

        Option(TrainingOptionsView* view, const char* name)
            : box(view, name, click<&TrainingOptionsView::Tick<action>>) {
            view->boxes_.push_back({&box, action});
        }
    };

private:
    // Buttons and boxes both end up here. A click without a context is dropped, which also keeps
    // actorID() from using a null pointer.
    void Notification(Action action, bool isOn) {
        if (model().Context()) BattleTrainingHelper::Notification(action, actorID(), isOn);
    }

    // Belongs to the base class, so it already exists when the Option members of subclasses add
    // themselves.
    std::vector<std::pair<Ctl<Box>*, Action>> boxes_;
};

// Commands for the player's hero.
class SimpleAllyOptionsView : public TrainingOptionsView {
    Ctl<Button> addGold{this, "AddGold", press<Action::ADDGOLD>},
        upLevel{this, "UpLevel", press<Action::UPLEVEL>};
    Option<Action::INVINCIBLE> Invincible{this, "Invincible"};

protected:
    // Protected, unlike the other controls, because RivalView has to reach it to hide it.
    Option<Action::CD> CD{this, "CD"};
};

class AllyOptionsView : public SimpleAllyOptionsView {
    Ctl<Button> smallBossBuff{this, "SmallBossBuff", press<Action::SMALLBOSSBUFF>},
        bigBossBuff{this, "BigBossBuff", press<Action::BIGBOSSBUFF>},
        resetGold{this, "ResetGold", press<Action::RESETGOLD>},
        resetLevel{this, "ResetLevel", press<Action::RESETLEVEL>},
        resetHp{this, "ResetHP", press<Action::RESETHP>}, resetMp{this, "ResetMP", press<Action::RESETMP>};
};

// Commands for the opponent, whose cooldowns can't be disabled.
template <class View> class RivalView final : public View {
    // Redirects all inherited commands. With allyID 5 and rivalID 9, the AddGold button sends
    // ADDGOLD for actor 9 here and for actor 5 in the base view. The base is a template parameter,
    // so its members need this->.
    int actorID() override { return this->model().Context()->rivalID; }
    void OnSetContext(BattleTrainingModel*) override { this->CD.box->SetActive(false); }
};

using SimpleRivalOptionsView = RivalView<SimpleAllyOptionsView>;
using RivalOptionsView = RivalView<AllyOptionsView>;

// Commands for the whole battle.
class SimpleCommonOptionsView : public TrainingOptionsView {
    // actorID() isn't overridden here, so these commands carry the ally's id too.
    Option<Action::FOG> Fog{this, "Fog"};
    Ctl<Button> transfer{this, "Transfer", press<Action::TRANSFER>};
};

class CommonOptionsView final : public SimpleCommonOptionsView {
    Option<Action::SOLDIERS> Soldiers{this, "Soldiers"};
    Ctl<Button> bigBoss{this, "BigBoss", press<Action::BIGBOSS>},
        smallBoss{this, "SmallBoss", press<Action::SMALLBOSS>}, animal{this, "Animal", press<Action::ANIMAL>},
        exitGame{this, "ExitGame", press<Action::EXITGAME>};
};

// The menu for practicing with a hero.
class BattleTrainingPanel final : public UIPanelBusinessBase {
    using This = BattleTrainingPanel;
    Ctl<UIComponent> mainPanel{this, "MainPanel"}, simpleView{this, "SimpleView"}, bigView{this, "BigView"},
        tips{this, "Tips"};
    Ctl<UIText> tipsText{this, "TipsText"};
    Ctl<UICheckBox> openMenu{this, "OpenMenu", click<&This::OnOpenMenu>};
    Ctl<UIButton> exitGameButton{this, "ExitGame", click<&This::OnExitGame>},
        moreMenuButton{this, "MoreMenu", click<&This::OnMoreMenu>},
        simpleMenuButton{this, "SimpleMenu", click<&This::OnSimpleMenu>};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnEnd() override;
    void OnOpenMenu(UICheckBox&, bool open);
    // Bypasses the views and passes 0 as the actor, so leaving works even if no context is set.
    void OnExitGame() { BattleTrainingHelper::Notification(BattleTrainingAction::EXITGAME, 0); }
    void OnMoreMenu() { ShowFullMenu(true); }
    void OnSimpleMenu() { ShowFullMenu(false); }
    void ShowFullMenu(bool big);
    void HideTip();

    // Held by their common base, so the ally, rival and common forms can be handled in one loop.
    std::vector<Ref<TrainingOptionsView>> views_;
};

// Shows the damage that a wooden hero takes, next to the player's hero.
class HeroBeHurtStatisticsView final : public GameData::BaseView<BattleTrainingModel> {
    using This = HeroBeHurtStatisticsView;
    Ctl<UIText> timeText{this, "time"}, totalText{this, "total"}, physicsText{this, "physics"},
        magicText{this, "magic"}, realText{this, "real"}, averageText{this, "average"};
    void OnSetContext(BattleTrainingModel* model) override;
    // Ends the subscriptions together with the context, so a model that was taken away no longer
    // updates the texts.
    void OnRemoveContext(BattleTrainingModel*) override { listening_.Clear(); }
    void OnTime(int seconds);

    // The text control is a template argument, so one handler serves several numbers, and each
    // instance can be subscribed on its own.
    template <Ctl<UIText> HeroBeHurtStatisticsView::* Text> void OnNumber(int number) {
        (this->*Text)->SetText(std::to_string(number));
    }

    void OnPlace(float);
    Subscriptions listening_;
};

class BattleHeroBeHurtPanel final : public UIPanelBusinessBase {
    void OnInit(UIPanel& panel) override { view_->Init(panel, "HeroBeHurtStatisticsView"); }
    void OnStart() override { view_->model().SetContext(BattleTrainingDataMgr::Instance().Get()); }
    void OnEnd() override { view_->model().SetContext(nullptr); }
    // Created with the panel, so it exists before OnInit binds it to the layout. The context must
    // come after that, in OnStart.
    const Ref<HeroBeHurtStatisticsView> view_ = make<HeroBeHurtStatisticsView>();
};
}   // namespace GameUI
