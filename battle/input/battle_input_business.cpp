#include "battle/input/battle_input_business.h"
#include "battle/actors/items/battle_bag.h"
#include "battle/events/actor_args.h"
#include "battle/events/battle_ui_panel_helper.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/items/events.h"
#include "battle/minimap/events.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/events.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/touch/input_dispatcher.h"
#include "engine/engine.h"
#include "lobby/prepare/buttons/button_layouts.h"

using enum KeyboardEvent::KeyCode;
using Pad = GamepadEvent::PadKeyCode;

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

constexpr std::pair<Pad, KeyboardEvent::KeyCode> buttons[] = {
    {Pad::A, Skill1},  {Pad::B, Skill2},           {Pad::X, Skill3},        {Pad::Y, Skill4},
    {Pad::R1, Attack}, {Pad::R2, SummonerSkill_1}, {Pad::L1, Item1},        {Pad::L2, Item2},
    {Pad::Left, Eye},  {Pad::Right, TownPortal},   {Pad::Up, AttackSignal}, {Pad::Down, DefenceSignal}};

// The keys for the buttons on the screen, in the order of the buttons.
constexpr KeyboardEvent::KeyCode defaultKeyRule[SkillDiyInfo::buttons] = {
    Skill1, Skill2, Skill3, Skill4, Item1, Item2, Item3, Item4, Item5, Item6, Eye, SummonerSkill_1};

// Keys for the pages of the statistics panel.
constexpr std::pair<KeyboardEvent::KeyCode, const char*> pages[] = {
    {TAB, "BattleInfo"},
    {ShowBattleRecordPanel_BattleInfo, "BattleInfo"},
    {ShowBattleRecordPanel_AttributeInfo, "AttributeInfo"},
    {ShowBattleRecordPanel_HeroInfo, "HeroInfo"}};

constexpr std::pair<KeyboardEvent::KeyCode, EventWith<>> events[] = {
    {Cancel, BattleEvent::BATTLE_KEY_CANCEL_SKILL},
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

constexpr float minDeflection = 0.5f;   // of a stick
}   // namespace

void BattleInputBusiness::OnStart() {
    GamePadMgr::Instance().Mode.AddListener(whileRunning.bind<&This::OnGamepadModeChange>(this));
    SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
    settings.DiySkillMode.AddListener(whileRunning.bind<&This::OnDiySkillMode>(this));
    settings.OperatorMode.AddListener(whileRunning.bind<&This::OnOperatorMode>(this));
    GameUI::UIKeyboard::Instance().onEscape = bind<&This::OnFreeEscape>(this);
    Listen<&This::OnBattleOver>(LevelEventDefine::BATTLE_INS_END);
}

void BattleInputBusiness::OnEnd() {
    GameUI::UIKeyboard::Instance().onEscape = {};
    OnGamepadModeChange(GamePadMode::None, GamePadMode::None);
    GamePadMgr::Instance().IsBattleCovered = false;
    SetTouches(false);
    InputDispatcher::Instance().sceneFinger = -1;
}

// ---- The keyboard

void BattleInputBusiness::OnUpdate(float elapse) {
    const Input& input = Engine::Get().Input();
    SetTouches(input.Axis("Touch") != 0);
    if (!std::exchange(wasAway_, IsAway()) && wasAway_) Raise(BattleEvent::BATTLE_KEY_CANCEL_SKILL);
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
    const Ref<SkillInput> attack = SkillInputMgr::Instance().FindSkillType(SK_ATTACK);
    GamePadMgr& pad = GamePadMgr::Instance();
    // Until a little after its start, the battle is also covered by the loading screen, which has a scene of
    // its own, and by what blocks touches.
    const auto isOpening = [&] {
        return SceneUniverseMgr::Instance().AllScenes().size() > 1 ||
               Core().UI().IsShow("AutoHideableRaycastPanel");
    };
    // Where a hero travels is chosen on the map, which hides the attack button.
    const bool isCovered =
        BattleMinimapDataMgr::Instance().usingTalentDeliver() || (attack && attack->IsCovered());
    pad.IsBattleCovered = pad.RecvTime && isCovered && !isOpening();
    constexpr float attackIntervalSeconds = 0.25f;
    // The desktop may keep to itself that the mouse was released while another window was in front.
    const bool attacks = attack && (attack->IsAttackHeld() || isAttackKeyHeld_) && !over_ && !IsAway();
    secondsSinceAttack_ = attacks ? secondsSinceAttack_ + elapse : 0;
    if (secondsSinceAttack_ < attackIntervalSeconds) return;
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
}

// On a desktop with a touch screen, fingers steer and aim with sticks until a mouse or key is used again.
void BattleInputBusiness::SetTouches(bool touches) {
    using enum ESkillInputType;
    auto& aims = SettingMgr::Instance().CurrentSetting().OperatorMode;
    if (touches == touchReplacesMouse_ || aims.Value() != (touches ? ESIT_Click : ESIT_Joystick)) return;
    touchReplacesMouse_ = touches;
    aims.SetValue(touches ? ESIT_Joystick : ESIT_Click);
}

// ---- The gamepad

// While the gamepad is in use, skills are aimed with its stick.
void BattleInputBusiness::OnGamepadModeChange(GamePadMode mode, GamePadMode last) {
    const bool usesGamepad = mode == GamePadMode::GamePad && !GamePadMgr::Instance().TimeOut();
    auto& aims = SettingMgr::Instance().CurrentSetting().OperatorMode;
    pad_.Clear();
    // Releases all held buttons, as their events are no longer handled.
    for (const auto& [button, meant] : std::exchange(heldPadButtons_, {}))
        if (meant == Attack) isAttackKeyHeld_ = false;
    if (!usesGamepad) {
        if (const auto fingers = std::exchange(fingers_, std::nullopt)) aims.SetValue(*fingers);
        return;
    }
    if (!fingers_) fingers_ = aims.Value();
    aims.SetValue(ESkillInputType::ESIT_Gamepad);
    // The button that leaves cursor mode may have moved the stick.
    stickWasCentered_ =
        last != GamePadMode::Cursor ||
        EngineKeyDetector::Stick(GamepadEvent::PadJoystickIndex::RightJoystick).Length() < minDeflection;
    ListenTo<&This::OnGamepadKeyEvent>(pad_, this, LevelEventDefine::ELE_GAMEPAD_KEY_EVENT);
    ListenTo<&This::OnGamepadJoystickEvent>(pad_, this, LevelEventDefine::ELE_GAMEPAD_JOYSTICK_EVENT);
}

void BattleInputBusiness::OnGamepadKeyEvent(const GamepadKeyArgs& args) {
    const auto* const button = std::ranges::find(buttons, args.keyCode, &std::pair<Pad, KeyCode>::first);
    if (args.keyEvent == GamepadEvent::PadKeyEvent::Press || button == std::end(buttons)) return;
    // Releases what it has pressed, regardless of other buttons.
    if (args.keyEvent == GamepadEvent::PadKeyEvent::Up) {
        if (const auto ended = heldPadButtons_.extract(args.keyCode)) OnKey(ended.mapped(), KeyEvent::KeyUp);
        return;
    }
    const auto isHeld = [](Pad key) { return EngineKeyDetector::IsKeyDown(key); };
    const bool isCancelling = args.keyCode == Pad::R1 && isHeld(Pad::R2) &&
                              (isHeld(Pad::A) || isHeld(Pad::B) || isHeld(Pad::X) || isHeld(Pad::Y));
    const KeyCode keyCode = heldPadButtons_[args.keyCode] =
        GetDiyKeyCode(isCancelling ? Cancel : button->second);
    OnKey(keyCode, KeyEvent::KeyDown);
}

// The right stick aims while a skill's button is held, even if the skill can't be used now. Otherwise a push
// learns the skill in that direction: one level per push, and only if it starts from the stick's center.
void BattleInputBusiness::OnGamepadJoystickEvent(const GamepadJoystickArgs& args) {
    if (args.index != GamepadEvent::PadJoystickIndex::RightJoystick) return;
    const bool isAiming = SkillInputMgr::Instance().CurrentSkillInput() != nullptr;
    if (isAiming) SceneUniverseMgr::Instance().OnGamepadJoystick(args.index, {args.x, args.y}, args.angle);
    if (args.angle < 0) {
        stickWasCentered_ = true;
        return;
    }
    if (isAiming ||
        std::ranges::any_of(heldPadButtons_, [](const auto& entry) { return entry.second != Attack; }))
        stickWasCentered_ = false;
    if (!stickWasCentered_ || Vector2(args.x, args.y).Length() < minDeflection) return;
    stickWasCentered_ = false;
    const SkillType skill = args.angle <= 45 || args.angle > 315 ? SK_SKILL_2
                            : args.angle <= 135                  ? SK_SKILL_4
                            : args.angle <= 225                  ? SK_SKILL_3
                                                                 : SK_SKILL_1;
    Raise(BattleEvent::BATTLE_KEY_LEVEL_UP_SKILL, skill);
}

// The gamepad's buttons refer to positions on the screen, where the player may have put another skill.
BattleInputBusiness::KeyCode BattleInputBusiness::GetDiyKeyCode(KeyCode defaultKeyCode) const {
    const auto index =
        std::size_t(std::ranges::find(defaultKeyRule, defaultKeyCode) - std::begin(defaultKeyRule));
    return index < buttonAtPosition_.size() ? defaultKeyRule[buttonAtPosition_[index]] : defaultKeyCode;
}

void BattleInputBusiness::OnDiySkillMode(DiySkillMode mode) {
    const SkillDiyInfo* const page =
        SkillButtonDiyManager::Instance().GetSkillDiyInfo(SkillDiyHelper::EncodePage(int(mode)));
    buttonAtPosition_ = page && page->HasEachButton() ? page->DiySkillLst : std::vector<int>();
}
