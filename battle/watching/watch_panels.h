/*
 * Declares the spectator's panels, each binding its controls by name and its clicks to member
 * functions. Subscriptions that must last for a whole battle sit in members cleared by OnEnd,
 * separate from those made in OnShow. The hero panels hang together through
 * BattleWatchProgressPanel, which mounts the attribute panel as one of its parts. The other panels
 * stand alone and meet only in shared battle data and events.
 */
#pragma once
#include "battle/actors/character.h"
#include "battle/panels/hero/ui_battle_player_bag.h"
#include "core/panels/panel.h"
#include "core/panels/parts/ui_switch_image.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/forms/ui_check_box.h"
#include "lobby/scoreboard/battle_details_panel.h"
#include "lobby/scoreboard/trend_line.h"

inline constexpr PanelValue<bool> showsExperience{"IsExp"};   // of BattleWatchAnalyticalPanel

namespace GameUI {
// Options for spectators: camera height, fog, pause, visible panels, and leaving.
class BattleWatchOptionsPanel final : public UIPanelBusinessBase, public IActivePlayerEvent {
    using This = BattleWatchOptionsPanel;
    // Unscoped, so that SetHeight can subtract two states and use the result as the distance to
    // move.
    enum CameraOffsetState { low = 0, mid = 5, hig = 10 };   // meters

    // The control names must match those in the panel's layout; the three camera buttons share
    // OnHeight, which finds out which one was clicked.
    Ctl<UIButton> exitButton{this, "ExitButton", click<&This::OnExitButton>},
        statisticsButton{this, "StatisticsButton", click<&This::OnStatistics>},
        pauseOnButton{this, "PauseOn", click<&This::OnPauseOn>},
        pauseOffButton{this, "PauseOff", click<&This::OnPauseOff>},
        cameraLowButton{this, "camera_low", click<&This::OnHeight>},
        cameraMidButton{this, "camera_mid", click<&This::OnHeight>},
        cameraHigButton{this, "camera_hig", click<&This::OnHeight>};
    // Box handlers receive the new state, so OnStart can also call OnCameraModel itself with a
    // chosen value.
    Ctl<UICheckBox> boxCamera{this, "CameraModel", click<&This::OnCameraModel>},
        boxFog{this, "FogSettting", click<&This::OnFog>}, model{this, "UIModel", click<&This::OnUIModel>};
    Ctl<UISwitchImage> uiswitchimage{this, "uiswitchimage"};
    Ctl<UIText> cameraMoveSpeedText{this, "uiText_CameraMoveSpeed"};

    void OnStart() override;
    void OnShow() override;
    void OnEnd() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
    void OnRefereeExit();
    void OnCameraMoveSpeed(float speed);

    void OnExitButton();
    void OnStatistics();
    void OnPauseOn();
    void OnPauseConfirmed(bool isConfirmed);
    // Needs no confirmation, unlike pausing.
    void OnPauseOff() { Pause(false); }
    void Pause(bool pause);
    void OnHeight(UIButton& button);
    void SetHeight(CameraOffsetState height);
    void OnCameraModel(UICheckBox&, bool on);
    void OnFog(UICheckBox&, bool on);
    void OnUIModel(UICheckBox&, bool on);

    // The height the camera has now, relative to low. SetHeight computes its moves from it, so
    // change it only there or when the camera starts afresh.
    CameraOffsetState curState_ = low;
    // Holds the active player and camera speed subscriptions; cleared in OnEnd, or they would call
    // into a panel whose battle is over.
    Subscriptions whileStarted_;
};

// Container for the panels about the hero that the spectator follows.
class BattleWatchProgressPanel final : public UIPanelBusinessBase {
    Ctl<UICheckBox> checkBox{this, "CheckBox", click<&BattleWatchProgressPanel::OnCheckBox>};
    Ctl<UIComponent> viewPort{this, "ViewPort"};

    // Parts are mounted from the start; OnCheckBox takes over from there.
    void OnStart() override { Mount(); }
    void OnEnd() override;
    void Mount();
    void OnCheckBox(UICheckBox&, bool hides);
    // The parts mounted now; empty while they are hidden. Weak, as this panel doesn't keep them
    // alive, so test each one before use.
    std::vector<Weak<UIUniverse>> parts_;
};

// Shows that hero's attributes and items.
class UIBattleWatchPlayerAttributePanel final : public UIPanelBusinessBase,
                                                public IActivePlayerEvent,
                                                public IDataEvent {
    Ctl<UIText> attackPowerText{this, "AttackPowerText"}, armorPowerText{this, "ArmorPowerText"},
        spellPowerText{this, "SpellPowerText"}, magicResistanceText{this, "MagicResistanceText"};
    Ctl<UIBattlePlayerBag> playerBag{this, "UIBattlePlayerBag"};

    void OnStart() override;
    void OnEnd() override;
    // Called with null too, when nobody is followed; OnEnd does so itself to let go of the hero.
    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
    void OnDataChange(int type, int value, int) override;
    // Two lifetimes: whileStarted_ lasts from OnStart to OnEnd, while heroListening_ is renewed
    // whenever the followed hero changes.
    Subscriptions whileStarted_, heroListening_;
};

// Shows the statistics of both teams, and the time.
class BattleWatchStatisticsPanel final : public UIPanelBusinessBase {
    // The controls of one team. Both teams use the same set of names behind a prefix: "Blue" gives
    // "BlueKill", "BlueTower" and so on.
    struct Side {
        Side(ControlOwner* panel, const std::string& name)
            : killText(panel, name + "Kill"),
              towerText(panel, name + "Tower"),
              bossText(panel, name + "Boss"),
              smallBossText(panel, name + "SmallBoss"),
              goldText(panel, name + "Gold") {}

        Ctl<UISpriteText> killText;
        Ctl<UIText> towerText, bossText, smallBossText, goldText;
    };

    Ctl<UISpriteText> battleTimeText{this, "BattleTime"};
    // Refresh takes the address of these two, pairing each with its team.
    Side blue_{this, "Blue"}, red_{this, "Red"};

    void OnStart() override;
    void OnEnd() override;
    // Rewrites both sides in full, whichever value has changed.
    void Refresh();
    void OnTime();
    Subscriptions whileStarted_;
    // Repeats until OnEnd removes it; null outside a battle.
    Ref<ITimer> battleTimer_;
};

// Shows which team is ahead in gold or experience, as a page of the battle's statistics.
class BattleWatchAnalyticalPanel final : public UIPanelBusinessBase {
    // Lives as long as the panel and draws into it. OnHide clears the lines but keeps the view for
    // the next Show; OnDeinit disposes of it for good.
    const Ref<AnalysesDrawLineView> trend_ = make<AnalysesDrawLineView>(this, this, 30);
    void OnShow() override;
    void OnHide() override { trend_->Clear(); }
    void OnDeinit() override { trend_->Dispose(); }
    // Switches the line while the page is open; kind_ isn't touched, so it is no record of what is
    // on screen.
    void OnExp() { Show(AnalysesType::EXP_TREND); }
    void OnMoney() { Show(AnalysesType::MONEY_TREND); }
    void Show(AnalysesType type);

    // Kept, as the page may be reopened without specifying it.
    AnalysesType kind_ = AnalysesType::MONEY_TREND;
};

// The scoreboard for spectators; closing it leads to the lobby.
class BattleWatchDetailsPanel final : public BattleDetailsPanelNew {
    void BackUI() override;
};
}   // namespace GameUI
