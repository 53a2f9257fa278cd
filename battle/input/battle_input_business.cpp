#include "battle/input/battle_input_business.h"
#include "battle/actors/items/battle_bag.h"
#include "battle/events/actor_args.h"
#include "battle/events/battle_ui_panel_helper.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/items/events.h"
#include "battle/minimap/events.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/records/record_helper.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/touch/input_dispatcher.h"
#include "engine/engine.h"
#include "native/battle/steering.h"

using enum KeyboardEvent::KeyCode;

namespace {
// Keyboard layout. The key that drops an aim comes first, so that a skill's key that is released in the same
// frame casts nothing.
constexpr std::pair<const char*, KeyboardEvent::KeyCode> keys[] = {{"x", Cancel},
                                                                   {"w", Up},
                                                                   {"a", Left},
                                                                   {"s", Down},
                                                                   {"d", Right},
                                                                   {"up", Up},
                                                                   {"left", Left},
                                                                   {"down", Down},
                                                                   {"right", Right},
                                                                   {"q", Skill1},
                                                                   {"e", Skill2},
                                                                   {"r", Skill3},
                                                                   {"f", Skill4},
                                                                   {"space", Attack},
                                                                   {"b", TownPortal},
                                                                   {"t", Eye},
                                                                   {"c", SummonerSkill_1},
                                                                   {"v", SummonerSkill_2},
                                                                   {"1", Item1},
                                                                   {"2", Item2},
                                                                   {"3", Item3},
                                                                   {"4", Item4},
                                                                   {"5", Item5},
                                                                   {"6", Item6},
                                                                   {"f1", AddSkillPoint_1},
                                                                   {"f2", AddSkillPoint_2},
                                                                   {"f3", AddSkillPoint_3},
                                                                   {"f4", AddSkillPoint_4},
                                                                   {"g", AttackSignal},
                                                                   {"h", DefenceSignal},
                                                                   {"n", ShopItem1},
                                                                   {"m", ShopItem2},
                                                                   {"p", ShowBattleShopPanel},
                                                                   {"tab", TAB},
                                                                   {"y", ShowBattleRecordPanel_BattleInfo},
                                                                   {"u", ShowBattleRecordPanel_AttributeInfo},
                                                                   {"i", ShowBattleRecordPanel_HeroInfo}};

// Keys for the pages of the statistics panel.
constexpr std::pair<KeyboardEvent::KeyCode, const char*> pages[] = {
    {TAB, "BattleInfo"},
    {ShowBattleRecordPanel_BattleInfo, "BattleInfo"},
    {ShowBattleRecordPanel_AttributeInfo, "AttributeInfo"},
    {ShowBattleRecordPanel_HeroInfo, "HeroInfo"}};

constexpr std::pair<KeyboardEvent::KeyCode, EventWith<>> events[] = {
    {AttackSignal, BattleEvent::BATTLE_KEY_SIGNAL_ATTACK},
    {DefenceSignal, BattleEvent::BATTLE_KEY_SIGNAL_DEFENCE},
    {ShopItem1, BattleEvent::BATTLE_KEY_BUY_SHOPITEM_1},
    {ShopItem2, BattleEvent::BATTLE_KEY_BUY_SHOPITEM_2}};

// Item keys stand for the slots of the bag: returns the key of the button for the item there. If that item
// can't be used, the key stands for a button, in the order in which they were added.
KeyboardEvent::KeyCode ButtonKeyFor(KeyboardEvent::KeyCode code) {
    if (code < Item1 || code > Item6) return code;
    const Ref<BattleBag> bag = BattlePlayerBagManager::ActivePlayerBag();
    const auto slot = bag ? bag->GetPropByIndex(int(code) - int(Item1)) : nullptr;
    const Ref<HeroSkillModel> skill = slot ? slot->PropItem->Skill() : nullptr;
    if (!skill || skill->Type < SK_ITEM_1 || skill->Type > SK_ITEM_6) return code;
    return KeyboardEvent::KeyCode(int(Item1) + skill->Type - SK_ITEM_1);
}

// While the battle loads, its scene already runs behind the loading screen.
bool IsLoading() { return UserInfoManager::Instance().UserState.Value() == UIEnum::UserState::BattleLoading; }

// Another window has the keyboard. That releases all keys, though the player hasn't let go of them.
bool IsAway() { return Engine::Get().Input().Axis("Away") != 0; }
}   // namespace

void BattleInputBusiness::OnStart() {
    gamepad_->Start();
    SettingMgr::Instance().CurrentSetting().OperatorMode.AddListener(
        whileRunning.bind<&This::OnOperatorMode>(this));
    GameUI::UIKeyboard::Instance().onEscape = bind<&This::OnFreeEscape>(this);
    Listen<&This::OnBattleOver>(LevelEventDefine::BATTLE_INS_END);
}

void BattleInputBusiness::OnEnd() {
    GameUI::UIKeyboard::Instance().onEscape = {};
    gamepad_->End();
    SetTouches(false);
    InputDispatcher::Instance().sceneFinger = -1;
}

void BattleInputBusiness::OnUpdate(float elapse) {
    SetTouches(Engine::Get().Input().Axis("Touch") != 0);
    if (!std::exchange(wasAway_, IsAway()) && wasAway_) Raise(BattleEvent::BATTLE_KEY_CANCEL_SKILL);
    ReadKeys(elapse);
    gamepad_->UpdateCover();
    ContinueAttack(elapse);
}

void BattleInputBusiness::ReadKeys(float elapse) {
    const Input& input = Engine::Get().Input();
    // Includes the key that ends typing. Keys are also ignored while the settings or the loading screen hide
    // the battle.
    const bool ignoresKeysNow = GameUI::UIKeyboard::FocusedField() || IsLoading() ||
                                Core().UI().IsShow("BattleSettingPanelTab"),
               ignoresKeys = ignoresKeysNow || secondsSinceIgnored_ == 0;
    secondsSinceIgnored_ = ignoresKeysNow ? 0 : secondsSinceIgnored_ + elapse;
    for (const auto& [key, code] : keys) {
        // Directions count while held, even if they were pressed while keys were ignored. But the last letter
        // of a line is often released just after Enter.
        constexpr float releaseSeconds = 0.15f;
        const bool isDirectionHeld = code <= Right && input.Held(key) && !heldKeys_.contains(key) &&
                                     secondsSinceIgnored_ > releaseSeconds;
        if ((input.Pressed(key) || isDirectionHeld) && !ignoresKeys) {
            heldKeys_[key] = ButtonKeyFor(code);
            OnKey(heldKeys_[key], KeyEvent::KeyDown);
        }
        if (const auto held = heldKeys_.find(key); input.Released(key) && held != heldKeys_.end()) {
            const KeyCode keyCode = held->second;
            heldKeys_.erase(held);
            OnKey(keyCode, KeyEvent::KeyUp);
        }
    }
}

void BattleInputBusiness::OnBattleOver() {
    over_ = true;
    Raise(BattleEvent::BATTLE_KEY_CANCEL_SKILL);
}

void BattleInputBusiness::ContinueAttack(float elapse) {
    constexpr float intervalSeconds = Steering::attackRepeatMs / 1000.f;
    const Ref<SkillInput> attack = SkillInputMgr::Instance().FindSkillType(SK_ATTACK);
    // The desktop may keep to itself that the mouse was released while another window was in front.
    const bool attacks = attack && (attack->IsAttackHeld() || isAttackKeyHeld_) && !over_ && !IsAway();
    secondsSinceAttack_ = attacks ? secondsSinceAttack_ + elapse : 0;
    if (secondsSinceAttack_ < intervalSeconds) return;
    secondsSinceAttack_ = 0;
    attack->ContinueAttack();
}

void BattleInputBusiness::OnKey(KeyCode keyCode, KeyEvent keyEvent) {
    // Panels need resources that aren't loaded yet.
    if (over_ || !UserInfoManager::Instance().IsInBattleWithoutLoading()) return;
    if (keyCode <= Right) {
        KeyboardArgs args{keyCode, keyEvent};
        for (const auto& [key, meant] : heldKeys_)
            if (meant <= Right) args.held[std::size_t(meant)] = true;
        return GameEventManager::Instance().RaiseEvent(
            LevelEventDefine::ELE_KEY_EVENT, BattleDataManager::Instance().ActivePlayer.Value(), args);
    }
    if (keyEvent == KeyEvent::KeyDown)
        for (const auto& [key, page] : pages)
            if (key == keyCode) ShowRecord(page);
    if (keyCode == Cancel && keyEvent == KeyEvent::KeyDown) Raise(BattleEvent::BATTLE_KEY_CANCEL_SKILL);
    if (keyCode == Attack) isAttackKeyHeld_ = keyEvent == KeyEvent::KeyDown;
    if (keyEvent == KeyEvent::KeyUp) {
        // The panel is only open while the key is held.
        if (keyCode == TAB) Core().UI().Hide("BattleRecordPanel");
        if (IsAway()) return;
        for (const auto& [key, event] : events)
            if (key == keyCode) Raise(event);
        if (keyCode >= AddSkillPoint_1 && keyCode <= AddSkillPoint_4)
            Raise(BattleEvent::BATTLE_KEY_LEVEL_UP_SKILL,
                  SkillType(SK_SKILL_1 + int(keyCode) - int(AddSkillPoint_1)));
        if (keyCode == ShowBattleShopPanel) TogglePanel("BattleShopPanel");
    }
    InputDispatcher::OnKey(keyCode, keyEvent);
}

void BattleInputBusiness::ShowRecord(const char* page) {
    if (!Core().UI().IsShow("BattleRecordPanel"))
        BattleUIPanelHelper::BattleUIPanel("BattleRecordPanel", true);
    Raise(BattleEvent::BATTLE_RECORDPANEL_MENU_SELECT_SAMECLOSE, std::string(page));
}

void BattleInputBusiness::OnFreeEscape() {
    if (over_ || IsLoading()) return;
    if (BattleMinimapDataMgr::Instance().IsEnlargeMinimap()) return Raise(BattleEvent::Minimap_ShrinkMinimap);
    TogglePanel("BattleSettingPanelTab");
}

void BattleInputBusiness::TogglePanel(const char* name) {
    BattleUIPanelHelper::BattleUIPanel(name, !Core().UI().IsShow(name));
}

// With a mouse, the right button moves the hero, so it must not press buttons on the way.
void BattleInputBusiness::OnOperatorMode(ESkillInputType mode) {
    InputDispatcher::Instance().sceneFinger = mode == ESkillInputType::ESIT_Click ? 1 : -1;
    // Replays aim with the same.
    RecordHelper::RecSettingConfig(SettingMgr::Instance().CurrentSetting());
}

// On a desktop with a touch screen, fingers steer and aim with sticks until a mouse or key is used again.
void BattleInputBusiness::SetTouches(bool touches) {
    using enum ESkillInputType;
    auto& aims = SettingMgr::Instance().CurrentSetting().OperatorMode;
    if (touches == touchReplacesMouse_ || aims.Value() != (touches ? ESIT_Click : ESIT_Joystick)) return;
    touchReplacesMouse_ = touches;
    aims.SetValue(touches ? ESIT_Joystick : ESIT_Click);
}
