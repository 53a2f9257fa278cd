#include "battle/input/battle_gamepad.h"
#include "battle/input/battle_input_business.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/minimap/minimap_helper.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe_mgr.h"
#include "core/events/listen.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/events.h"
#include "core/ui/touch/engine_key_detector.h"
#include "lobby/prepare/buttons/button_layouts.h"

using enum KeyboardEvent::KeyCode;
using Pad = GamepadEvent::PadKeyCode;

namespace {
constexpr std::pair<Pad, KeyboardEvent::KeyCode> buttons[] = {
    {Pad::A, Skill1},  {Pad::B, Skill2},           {Pad::X, Skill3},        {Pad::Y, Skill4},
    {Pad::R1, Attack}, {Pad::R2, SummonerSkill_1}, {Pad::L1, Item1},        {Pad::L2, Item2},
    {Pad::Left, Eye},  {Pad::Right, TownPortal},   {Pad::Up, AttackSignal}, {Pad::Down, DefenceSignal}};

// The keys for the buttons on the screen, in the order of the buttons.
constexpr KeyboardEvent::KeyCode defaultKeyRule[SkillDiyInfo::buttons] = {
    Skill1, Skill2, Skill3, Skill4, Item1, Item2, Item3, Item4, Item5, Item6, Eye, SummonerSkill_1};

constexpr float minDeflection = 0.5f;   // of a stick
}   // namespace

void BattleGamepad::Start() {
    GamePadMgr::Instance().Mode.AddListener(whileRunning_.bind<&This::OnGamepadModeChange>(this));
    SettingMgr::Instance().CurrentSetting().DiySkillMode.AddListener(
        whileRunning_.bind<&This::OnDiySkillMode>(this));
}

void BattleGamepad::End() {
    whileRunning_.Clear();
    OnGamepadModeChange(GamePadMode::None, GamePadMode::None);
    GamePadMgr::Instance().IsBattleCovered = false;
}

void BattleGamepad::UpdateCover() {
    GamePadMgr& pad = GamePadMgr::Instance();
    // Until a little after its start, the battle is also covered by the loading screen, which has a scene of
    // its own, and by what blocks touches.
    const auto isOpening = [&] {
        return SceneUniverseMgr::Instance().AllScenes().size() > 1 ||
               input_.Core().UI().IsShow("AutoHideableRaycastPanel");
    };
    // Where a hero travels is chosen on the map, which hides the attack button.
    const Ref<SkillInput> attack = SkillInputMgr::Instance().FindSkillType(SK_ATTACK);
    const bool isCovered =
        BattleMinimapDataMgr::Instance().usingTalentDeliver() || (attack && attack->IsCovered());
    pad.IsBattleCovered = pad.RecvTime && isCovered && !isOpening();
}

// While the gamepad is in use, skills are aimed with its stick.
void BattleGamepad::OnGamepadModeChange(GamePadMode mode, GamePadMode last) {
    const bool usesGamepad = mode == GamePadMode::GamePad && !GamePadMgr::Instance().TimeOut();
    auto& aims = SettingMgr::Instance().CurrentSetting().OperatorMode;
    whileUsed_.Clear();
    // Releases all held buttons, as their events are no longer handled.
    for (const auto& [button, meant] : std::exchange(heldButtons_, {}))
        if (meant == Attack) input_.StopAttack();
    if (!usesGamepad) {
        if (const auto before = std::exchange(aimBefore_, std::nullopt)) aims.SetValue(*before);
        return;
    }
    if (!aimBefore_) aimBefore_ = aims.Value();
    aims.SetValue(ESkillInputType::ESIT_Gamepad);
    // The button that leaves cursor mode may have moved the stick.
    stickWasCentered_ =
        last != GamePadMode::Cursor ||
        EngineKeyDetector::Stick(GamepadEvent::PadJoystickIndex::RightJoystick).Length() < minDeflection;
    ListenTo<&This::OnGamepadKeyEvent>(whileUsed_, this, LevelEventDefine::ELE_GAMEPAD_KEY_EVENT);
    ListenTo<&This::OnGamepadJoystickEvent>(whileUsed_, this, LevelEventDefine::ELE_GAMEPAD_JOYSTICK_EVENT);
}

void BattleGamepad::OnGamepadKeyEvent(const GamepadKeyArgs& args) {
    const auto* const button = std::ranges::find(buttons, args.keyCode, &std::pair<Pad, KeyCode>::first);
    if (args.keyEvent == GamepadEvent::PadKeyEvent::Press || button == std::end(buttons)) return;
    // Releases what it has pressed, regardless of other buttons.
    if (args.keyEvent == GamepadEvent::PadKeyEvent::Up) {
        if (const auto ended = heldButtons_.extract(args.keyCode))
            input_.OnKey(ended.mapped(), KeyEvent::KeyUp);
        return;
    }
    const auto isHeld = [](Pad key) { return EngineKeyDetector::IsKeyDown(key); };
    const bool isCancelling = args.keyCode == Pad::R1 && isHeld(Pad::R2) &&
                              (isHeld(Pad::A) || isHeld(Pad::B) || isHeld(Pad::X) || isHeld(Pad::Y));
    const KeyCode keyCode = heldButtons_[args.keyCode] =
        GetDiyKeyCode(isCancelling ? Cancel : button->second);
    input_.OnKey(keyCode, KeyEvent::KeyDown);
}

// The right stick aims while a skill's button is held, even if the skill can't be used now. Otherwise a push
// learns the skill in that direction: one level per push, and only if it starts from the stick's center.
void BattleGamepad::OnGamepadJoystickEvent(const GamepadJoystickArgs& args) {
    if (args.index != GamepadEvent::PadJoystickIndex::RightJoystick) return;
    const bool isAiming = SkillInputMgr::Instance().CurrentSkillInput() != nullptr;
    if (isAiming) SceneUniverseMgr::Instance().OnGamepadJoystick(args.index, {args.x, args.y}, args.angle);
    if (args.angle < 0) {
        stickWasCentered_ = true;
        return;
    }
    if (isAiming ||
        std::ranges::any_of(heldButtons_, [](const auto& entry) { return entry.second != Attack; }))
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
BattleGamepad::KeyCode BattleGamepad::GetDiyKeyCode(KeyCode defaultKeyCode) const {
    const auto index =
        std::size_t(std::ranges::find(defaultKeyRule, defaultKeyCode) - std::begin(defaultKeyRule));
    return index < buttonAtPosition_.size() ? defaultKeyRule[buttonAtPosition_[index]] : defaultKeyCode;
}

void BattleGamepad::OnDiySkillMode(DiySkillMode mode) {
    const SkillDiyInfo* const page =
        SkillButtonDiyManager::Instance().GetSkillDiyInfo(SkillDiyHelper::EncodePage(int(mode)));
    buttonAtPosition_ = page && page->HasEachButton() ? page->DiySkillLst : std::vector<int>();
}
