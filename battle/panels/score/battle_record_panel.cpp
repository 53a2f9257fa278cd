/*
 * Runs the statistics window: which tabs it offers, how keys select them, and what a selection
 * sets off. Two events select a page by key; one of them also closes the panel when its page is
 * already open. OnMenu reacts to the chosen radio with a sound, a signal to the novice guide or an
 * event for the trend view.
 */
#include "battle/panels/score/battle_record_panel.h"
#include "battle/events/battle_ui_panel_helper.h"
#include "battle/input/events.h"
#include "battle/panels/events.h"
#include "battle/watching/watch_panels.h"
#include "battle/world/battle_record.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/sound/wwise_controller.h"
#include "lobby/players/summoner_mgr.h"

using namespace GameUI;

void BattleRecordPanel::OnStart() {
    const bool isReferee = SummonerMgr::Instance().IsReferee();
    // Referees get the two trend tabs in place of the HeroInfo page.
    heroInfoRadio->SetActive(!isReferee);
    expRadio->SetActive(isReferee);
    moneyRadio->SetActive(isReferee);
    menu->AddParameter("ExpTrend", {showsExperience = true});   // both tabs open the same panel
}

void BattleRecordPanel::OnShow() {
    BattleRecordDataMgr::Instance().UIActive.SetValue(true);
    Listen<&BattleRecordPanel::OnMenuSelect>(BattleEvent::BATTLE_RECORDPANEL_MENU_SELECT);
    Listen<&BattleRecordPanel::OnMenuSelectSameClose>(BattleEvent::BATTLE_RECORDPANEL_MENU_SELECT_SAMECLOSE);
}

void BattleRecordPanel::OnHide() {
    BattleRecordDataMgr::Instance().UIActive.SetValue(false);
    // Without this reset, the first key press after reopening could close the panel, if the tab
    // still has that page selected.
    isMenuSelected_ = false;
}

void BattleRecordPanel::OnClose() { BattleUIPanelHelper::BattleUIPanel("BattleRecordPanel", false); }

// Pressing the same key again closes the panel.
void BattleRecordPanel::OnMenuSelectSameClose(const std::string& key) {
    const UIRadio* const selected = menu->SelectedRadio();
    if (isMenuSelected_ && selected && selected->Key == key) return OnClose();
    // Neither OnMenuSelect nor a click sets the flag: after those, the first press of the page's
    // key selects it again, and the second closes the panel.
    isMenuSelected_ = true;
    OnMenuSelect(key);
}

void BattleRecordPanel::OnMenu(UIRadio& radio) {
    const std::string& key = radio.Key;
    const auto guide = [](const char* button) {
        if (NoviceBehaviorPlayer* const player = NoviceBehaviorPlayer::Focused())
            player->SetEvent(BehaviorEventDef::ButtonEvent, button);
    };
    if (key == "BattleInfo") {
        WwiseHelper::PostUISoundEvent("ui_pvp_common_btn");
        guide("Battle");
    }
    if (key == "AttributeInfo") guide("BattleHero");
    if (key == "HeroInfo") guide("PlayerHero");
    if (key == "MoneyTrend") Raise(BattleEvent::WATCH_ShowAnalyticalPanel_MONEY, true);
    if (key == "ExpTrend") Raise(BattleEvent::WATCH_ShowAnalyticalPanel_EXP, true);
}
