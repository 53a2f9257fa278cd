/*
 * Keeps the current layout mode and the page assigned to the active hero in step, in both
 * directions. When a hero with a new id becomes active, the business looks up its page and writes
 * the mode into the settings. The settings view writes the same mode as soon as the player picks a
 * layout, but raises BATTLE_SKILLPOSITION_CHANGE just once, on closing, and the business then
 * passes the page and the hero on as lobby events.
 */
#include "battle/buttons/battle_skill_position.h"
#include "battle/buttons/events.h"
#include "battle/control/rider_helper.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "lobby/prepare/buttons/button_layouts.h"
#include "lobby/prepare/buttons/events.h"

using namespace GameUI;

static TSimpleNotifier<DiySkillMode>& Mode() { return SettingMgr::Instance().CurrentSetting().DiySkillMode; }

void BattleSkillPositionBusiness::OnStart() {
    // Forgets the hero of an earlier run, so that the first one of this run gets its page even if
    // it has the same id.
    arrangedHeroId_ = 0;
    BattleDataManager::Instance().ActivePlayer.AddListener(whileRunning.listener(this));
    Listen<&BattleSkillPositionBusiness::OnSkillPositionChange>(BattleEvent::BATTLE_SKILLPOSITION_CHANGE);
}

// Dereferences activePlayer_, so callers check it first.
int BattleSkillPositionBusiness::HeroId() const {
    return DynamicCharacterRiderExtension::GetHeroRelateID(*activePlayer_);
}

// The exchange stores the new id and compares the old one with it. Going from 0 to 101 applies the
// page of hero 101; a second call with 101 leaves the mode alone, and with it a layout chosen in
// the meantime. activePlayer_ is set first because HeroId() reads it.
void BattleSkillPositionBusiness::OnActivePlayerChange(ActorRef hero, ActorRef) {
    activePlayer_ = hero;
    // If the id is the same, the hero has only changed its form.
    if (hero && std::exchange(arrangedHeroId_, HeroId()) != HeroId())
        Mode().SetValue(DiySkillMode(
            SkillPositionHelper::ModeOf(SkillPositionDataMgr::Instance().GetBindPage(HeroId()))));
}

void BattleSkillPositionBusiness::OnSkillPositionChange() {
    namespace Event = LobbyEvent;
    if (!activePlayer_)
        return GameLogging::Error("Can't arrange the skill buttons: the player's hero doesn't exist yet");
    const int mode = int(Mode().Value());
    Raise(Event::LOBBYSKILLPOSITION_CURSELECTPAGE, SkillPositionHelper::GetDiyPage(mode));
    // Mode 0 is the default layout, so it removes the hero's assignment instead of making one. The
    // page and the hero are sent before the confirmation that concludes them.
    Raise(mode ? Event::LOBBYSKILLPOSITION_SELECTHEROID : Event::LOBBYSKILLPOSITION_CANCELHEROID, HeroId());
    Raise(Event::LOBBYSKILLPOSITION_CONFIRMBTN);
}

void DiySkillSettingView::OnStart() {
    // Pages that aren't saved keep the layout's text.
    for (int page = 0; page < int(diySkillSettingText.size()); ++page)
        if (const SkillDiyInfo* const info =
                SkillButtonDiyManager::Instance().GetSkillDiyInfo(SkillDiyHelper::EncodePage(page + 1)))
            diySkillSettingText[page]->SetText(info->PageName);
    // A radio's Value is the number of its mode as text, such as "2" for DiySkillMode_2.
    for (const Ref<UIRadio>& radio : std::vector(group->Radios()))
        if (radio->Value == std::to_string(int(Mode().Value()))) group->SelectRadio(*radio);
}

void DiySkillSettingView::OnShow() { pageId_ = Mode().Value(); }

void DiySkillSettingView::OnHide() {
    SettingView::OnHide();
    // Compares with the mode at opening, so switching from 1 to 2 and back to 1 reports nothing.
    if (Mode().Value() != pageId_) Raise(BattleEvent::BATTLE_SKILLPOSITION_CHANGE);
}

// Text that isn't a number is logged, while a number outside the range from 0 to DiySkillMode_4 is
// ignored silently. Setting the mode notifies its listeners, which is how the buttons move while
// the view is still open.
void DiySkillSettingView::OnDiySkillToggle(UIRadio& radio) {
    int mode = 0;
    if (!ParseField(shapeOf<int>, radio.Value, &mode))
        return GameLogging::Error("Invalid skill button layout: {0}", radio.Value);
    if (mode >= 0 && mode <= int(DiySkillMode::DiySkillMode_4)) Mode().SetValue(DiySkillMode(mode));
}
