/*
 * Connects the controls of the settings pages with the current SettingConfig. When a page starts
 * or is shown, a view puts its controls at the positions of the current values; a moved control is
 * turned into a step or an enum value and set in the config. Many views add listeners in OnShow,
 * and these write the new value to PrefsDataManager, so setting and saving are separate steps.
 * Picture options are saved when their page closes instead. Higher quality or frame rate can first
 * need a confirmation, whose answer arrives in a callback. Two switches are stored by the lobby
 * and send it a request.
 */
#include "lobby/settings/setting_views.h"
#include "base/fatal_define.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "engine/engine.h"
#include "engine/text/localization.h"
#include "lobby/mail/message_panels.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/role/settings.h"
#include "lobby/role/user_save_mgr.h"
#include "lobby/settings/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/setting_flags.h"
#include "protocol/messages/settings.h"
#include "protocol/messages/teammate_catching.h"

namespace GameUI {
using Prefs = PrefsDefine;

// The middle step is drawn at a third of the maximum, not at half. On a slider from 0 to 1 that is
// 0.33, which SliderSteps::Third reads as step 1 again, since it lies between 1/6 and 2/3.
void SliderSteps::ShowThird(UISlider& slider, int step) {
    slider.Set(step <= 0 ? slider.minValue() : step == 1 ? slider.maxValue() / 3 : slider.maxValue(), false);
}

// ---- Graphics

namespace {
// Passing values as int lets one table type serve options whose settings have different types.
template <auto Choice> int Get() { return int((CurrentSetting().*Choice).Value()); }

// Casts the int back to the setting's own type, which is taken from Value() without its const and
// reference.
template <auto Choice> void Set(int value) {
    auto& choice = CurrentSetting().*Choice;
    choice.SetValue(std::remove_cvref_t<decltype(choice.Value())>(value));
}

// Picks one limit from the device's quality data, so that a table row can name its limit as a
// plain function pointer.
template <auto Limit> int MaxAllowed(const QualityData& level) { return int(level.*Limit); }
}   // namespace

// Fills the get and set columns from one name, so a row can't read one setting and write another.
#define OPTION(choice) &Get<&SettingConfig::choice>, &Set<&SettingConfig::choice>
// The header's extern declarations give these constants external linkage, which constexpr alone
// wouldn't. PictureView keeps a reference to its row, so rows have to be static objects. Foliage
// has no limit and never asks. Full HD is a plain field without Value(), hence its lambdas, and
// has no key because BaseSettingPanelTab::OnHide saves it.
constexpr PictureOption characterEffectView{"CharacterEffectView", "CharacterEffectSlider",
                                            Prefs::SettingOutline, 2,
                                            OPTION(Outline),       &MaxAllowed<&QualityData::outline>},
    setCameraView{"SetCameraView",          "CameraSlider",
                  Prefs::SettingHighCamera, 2,
                  OPTION(HighCamera),       &MaxAllowed<&QualityData::highCamera>},
    realShadowView{"RealShadowView",
                   "RealShadowSlider",
                   Prefs::SettingRealShadow,
                   2,
                   OPTION(RealShadow),
                   &MaxAllowed<&QualityData::shadow>,
                   true},
    foliageView{"FoliageView",          "FoliageSlider", Prefs::SettingDynamicFoliage, 2,
                OPTION(DynamicFoliage), nullptr},
    fullHDView{"FullHDView",
               "FullHDSlider",
               {},
               2,
               [] { return int(CurrentSetting().FulHD); },
               [](int on) { CurrentSetting().FulHD = on; },
               &MaxAllowed<&QualityData::hd>},
    viewQualityView{"ViewQualityView",         "ViewQualitySlider",
                    Prefs::SettingRoleQuality, 3,
                    OPTION(ViewQuality),       &MaxAllowed<&QualityData::role>},
    effectQualityView{"EffectQualityView",   "EffectQualitySlider",         Prefs::SettingEffectQuality, 3,
                      OPTION(EffectQuality), &MaxAllowed<&QualityData::sfx>};
#undef OPTION

// Remembers the value at opening, so that OnHide can tell whether there is anything to save.
void PictureView::OnShow() {
    initialValue_ = option_.get();
    Refresh();
}

void PictureView::OnHide() {
    SettingView::OnHide();
    // Compares the final value with the first: a player who switches an option on and off again
    // causes no write.
    if (option_.key.empty() || option_.get() == initialValue_) return;
    PrefsDataManager::WriteData(option_.key, option_.get());
    PrefsDataManager::Save();
}

// Moves the handle to the exact position of the current value, which also undoes a refused or
// imprecise move.
void PictureView::Refresh() {
    if (option_.steps == 2)
        SliderSteps::Show(*slider_, option_.get());
    else
        SliderSteps::ShowThird(*slider_, option_.get());
}

void PictureView::OnSlider(UISlider&, float value) {
    // While a question is open, requestedValue_ must stay as it is, because OnCallBack will apply
    // it. Options without a limit never ask and can go on.
    if (option_.allowed && UIUniverseManager::Instance().IsShow("WindowConfirmPanel")) return;
    requestedValue_ = option_.steps == 2 ? SliderSteps::IsOn(value) : SliderSteps::Third(value);
    // The value stays, but the handle may rest between two steps. With three steps, 0.4 is step 1;
    // if that is already set, the handle goes back to a third.
    if (requestedValue_ == option_.get()) return Refresh();
    SettingMgr& settings = SettingMgr::Instance();
    // Asks when the request exceeds both the current value and the device's limit. With a current
    // value of 0 and a limit of 1, step 2 asks and step 1 doesn't. With a current value of 2,
    // nothing asks, since going down needs no consent. Until the answer comes, the setting keeps
    // its old value.
    if (option_.allowed && (option_.alwaysConfirms || settings.RequireConfirm()) &&
        requestedValue_ > std::max(option_.get(), option_.allowed(settings.AppSetting().CurrentQualityData)))
        return Window::Confirm(
            "Content.SettingQualityConfirm",
            {.title = "Title.DynamicQuality", .okCallback = bind<&PictureView::OnCallBack>(this)});
    option_.set(requestedValue_);
    Refresh();
}

// Runs with the answer to the question from OnSlider. Refresh comes last in both cases: after a
// refusal it takes the handle back to the unchanged value.
void PictureView::OnCallBack(bool agreed) {
    if (agreed) {
        // This flag is shared by all picture options through SettingMgr, so one consent also
        // covers later ones, except those with alwaysConfirms, such as the shadows.
        SettingMgr::Instance().SetRequireConfirm(false);
        option_.set(requestedValue_);
    }
    Refresh();
}

// ---- Radio buttons

static constexpr TargetSelectedView::Row targets[] = {{"AttackOfDistance", SearchType::Nearest},
                                                      {"AttackOfHP", SearchType::BloodFirst}};

// RadioView keeps just a span of the rows, so the tables passed here and below have to outlive the
// views; as static constants they do.
TargetSelectedView::TargetSelectedView()
    : RadioView("TargetSelectedGroup", Prefs::SettingTargetSearchType, targets) {}

static constexpr FriRemindSetView::Row reminders[] = {{"FriSetting_All", RemindOptions::ALL},
                                                      {"FriSetting_Focus", RemindOptions::FOCUS},
                                                      {"FriSetting_None", RemindOptions::NONE}};
FriRemindSetView::FriRemindSetView() : RadioView("FriSettingGrounp", Prefs::RemindType, reminders) {}

static constexpr ShoppingOptionsView::Row sides[] = {{"LeftShopping", ShoppingOptions::LeftShopping},
                                                     {"RightShopping", ShoppingOptions::RightShopping}};
ShoppingOptionsView::ShoppingOptionsView() : RadioView("ShoppingOptions", Prefs::ShoppingOptions, sides) {}

// Setting the value is left to RadioView; this override adds the copy for the lobby. The table is
// indexed with the enum's number, so its rows must stay in the enum's order, starting at 0.
void ShoppingOptionsView::Choose(::ShoppingOptions side) {
    RadioView::Choose(side);
    UserSaveMgr::Instance().Save(UserSaveSettingDefine::ShoppingParam, std::string(sides[int(side)].radio),
                                 false, int(side));
}

static constexpr FPSOptionsView::Row rates[] = {{"FPSSetting_NONE", BattleFPSType::NONE},
                                                {"FPSSetting_HIGH", BattleFPSType::HIGH}};
FPSOptionsView::FPSOptionsView() : RadioView("FPSSettingGrounp", Prefs::SettingBattleFPS, rates) {}

// Looks the layout component up once. It is held weakly and may be absent, in which case OnStart
// skips the layout.
void FPSOptionsView::OnInit(UIPanel& panel) {
    SettingView::OnInit(panel);
    transformers_ = panel.DicComponent()["uiTransformers"];
}

// Chooses between two layouts by the recommended quality, then selects the radio button as
// RadioView::OnStart would.
void FPSOptionsView::OnStart() {
    const bool isFastDevice = SettingMgr::Instance().AppSetting().RecommendQuality == AppQuality::High;
    if (auto* const layout = dynamic_cast<UITransformers*>(transformers_.get()))
        layout->OnTransformation(isFastDevice ? TransformersEnum::LayoutA : TransformersEnum::LayoutB);
    SelectRadio();
}

// Going back to NONE takes effect at once. For the higher rate the setting isn't touched until
// OnCallBack, though the player has already pressed the button.
void FPSOptionsView::Choose(BattleFPSType rate) {
    if (rate == BattleFPSType::NONE) return RadioView::Choose(rate);
    Window::Confirm("BattleFPS.Tips",
                    {.title = "Title.DynamicQuality", .okCallback = bind<&FPSOptionsView::OnCallBack>(this)});
}

// SelectRadio follows the setting, so after a refusal the selection returns to the old rate. After
// consent, the listener added by RadioView::OnShow writes the new one.
void FPSOptionsView::OnCallBack(bool agreed) {
    if (agreed) CurrentSetting().BattleFPS.SetValue(BattleFPSType::HIGH);
    SelectRadio();
}

void RecommendSettingView::OnInit(UIPanel& panel) {
    SettingView::OnInit(panel);
    // Collects the radio buttons with the suffixes _0, _1 and so on, until a name has none. The
    // number of buttons found so far is the next suffix, so a gap ends the list: with _0, _1 and
    // _3, two are kept. A button's position is later used as the number of its RecommendMode.
    while (auto* const radio = dynamic_cast<UIRadio*>(
               panel.DicComponent()["RecommendSettingUIRadio_" + std::to_string(radios_.size())])) {
        radio->Value = std::to_string(radios_.size());
        radios_.emplace_back(radio);
    }
}

void RecommendSettingView::OnStart() {
    // A stored mode without a button selects nothing. The unsigned cast makes a negative number
    // huge, so it fails the same test.
    if (const auto mode = std::size_t(CurrentSetting().RecommendMode.Value()); mode < radios_.size())
        group->SelectRadio(*radios_[mode]);
}

// Finds the button by its address, not its key; its position is the mode. An unknown button or the
// mode already set changes nothing.
void RecommendSettingView::OnSelected(UIRadio& radio) {
    const auto found = std::ranges::find(radios_, &radio, &Ref<UIRadio>::get);
    if (found == radios_.end()) return;
    const int mode = int(found - radios_.begin());
    if (mode == int(CurrentSetting().RecommendMode.Value())) return;
    CurrentSetting().RecommendMode.SetValue(RecommendMode(mode));
    // The mode is already set at this point. Without a local player it is just not written.
    if (!SummonerMgr::Instance().Player())
        return GameLogging::Fatal(FatalDefine::SettingDiySkillSaveError,
                                  "Can't save a setting: the local player is unknown");
    // The key is a pattern that the account's UID completes, which keeps the accounts on one
    // device apart.
    PrefsDataManager::WriteData(Format(Prefs::SettingRecommendMode, UserInfoManager::Instance().UID.Value()),
                                mode);
}

// ---- Battles

void CameraMoveView::OnStart() {
    SliderSteps::ShowThird(*mode_, int(CurrentSetting().CameraMoveMode.Value()));
    dragSpeed->Set(CurrentSetting().CameraDragMoveSpeed.Value(), false);
    joystickSpeed->Set(CurrentSetting().CameraJoystickMoveSpeed.Value(), false);
}

void CameraMoveView::OnShow() {
    CurrentSetting().OperatorMode.AddListener(whileShown.bind<&CameraMoveView::OnDevice>(this));
    CurrentSetting().CameraMoveMode.AddListener(whileShown.bind<&CameraMoveView::OnMode>(this));
}

// Only in battles does the device change with a desktop's touch screen.
static bool UsesFingers(ESkillInputType device) {
    using enum ESkillInputType;
    // A click counts as a finger only while the "Touch" axis isn't 0. A gamepad never counts, and
    // other input types always do.
    return device == ESIT_Click ? Engine::Get().Input().Axis("Touch") != 0 : device != ESIT_Gamepad;
}

// Hides both lines in a single case: ESIT_Click with the "Touch" axis at 0.
void CameraMoveView::OnDevice(ESkillInputType device) {
    // A mouse only points at the ground, and can't drag it.
    const bool isOfUse = device == ESkillInputType::ESIT_Gamepad || UsesFingers(device);
    modeLine->SetActive(isOfUse);
    speedLine->SetActive(isOfUse);
}

// Snaps the handle to the chosen step: 0.5 is step 1, drawn at a third of the maximum.
void CameraMoveView::OnToggle(UISlider& slider, float value) {
    CurrentSetting().CameraMoveMode.SetValue(CameraMoveMode(SliderSteps::Third(value)));
    SliderSteps::ShowThird(slider, SliderSteps::Third(value));
}

// Saves the mode and swaps the speed sliders, of which one is visible at a time. In a mode that is
// neither Move nor Joystick, the joystick's slider is visible but can't be moved.
void CameraMoveView::OnMode(::CameraMoveMode mode) {
    PrefsDataManager::WriteData(Prefs::SettingCameraMoveMode, int(mode));
    const bool isDragMode = mode == CameraMoveMode::Move;
    dragSpeed->SetActive(isDragMode);
    dragSpeed->SetInteractable(isDragMode);
    joystickSpeed->SetActive(!isDragMode);
    joystickSpeed->SetInteractable(mode == CameraMoveMode::Joystick);
}

// Speeds have no listener here, so the handler both sets and writes the value. The flush to
// storage comes with a later Save, such as the one in BaseSettingPanelTab::OnHide.
void CameraMoveView::OnDragSpeed(UISlider&, float value) {
    CurrentSetting().CameraDragMoveSpeed.SetValue(value);
    PrefsDataManager::WriteData(Prefs::SettingCameraDragMoveSpeed, value);
}

void CameraMoveView::OnJoystickSpeed(UISlider&, float value) {
    CurrentSetting().CameraJoystickMoveSpeed.SetValue(value);
    PrefsDataManager::WriteData(Prefs::SettingCameraJoystickMoveSpeed, value);
}

// Pairs radio keys with modes and is read both ways: OnStart looks for the mode, OnSelected for
// the key. The order of the rows has no meaning.
static constexpr struct {
    std::string_view radio;
    ETargetLockType mode;
} locks[] = {{"ToggleFree", ETargetLockType::None},
             {"ToggleLock", ETargetLockType::TargetLock},
             {"TogglePrecise", ETargetLockType::TargetPrecise},
             {"ToggleLockHead", ETargetLockType::TargetLockHead}};

// The beginners' guide reads the player's choice there.
void NotifyGuide(int lock) {
    constexpr BehaviorDataDicDef lockOfGuide{1005};
    if (NoviceBehaviorPlayer* const guide = NoviceBehaviorPlayer::Focused())
        guide->SetData(lockOfGuide, lock);
}

void TargetLockView::OnInit(UIPanel& panel) {
    SettingView::OnInit(panel);
    // Write needs the panel to find out in which scene the page is open.
    panel_ = &panel;
}

void TargetLockView::OnStart() {
    const SettingConfig& setting = CurrentSetting();
    SliderSteps::Show(*lastHit, setting.LastHit.Value());
    SliderSteps::Show(*reSearch, setting.ReSearch.Value());
    for (const auto& [radio, mode] : locks)
        if (mode == setting.TargetLockMode.Value()) group->SelectRadio(radio);
}

// LastHit and TargetLockMode are written by their listeners, while ReSearch has none and is
// written by its slider's handler.
void TargetLockView::OnShow() {
    CurrentSetting().LastHit.AddListener(whileShown.bind<&TargetLockView::OnLastHit>(this));
    CurrentSetting().TargetLockMode.AddListener(whileShown.bind<&TargetLockView::OnTargetLockMode>(this));
    CurrentSetting().OperatorMode.AddListener(whileShown.bind<&TargetLockView::OnDevice>(this));
}

// "Precise" needs gestures, which only fingers make. Who has chosen it before still sees the choice.
void TargetLockView::OnDevice(ESkillInputType device) {
    // The mode is read when this runs. A player who leaves "Precise" on a device without fingers
    // can therefore still return to it until OnDevice runs again.
    const bool isOfUse =
        UsesFingers(device) || CurrentSetting().TargetLockMode.Value() == ETargetLockType::TargetPrecise;
    preciseRadio->SetActive(isOfUse);
    preciseImage->SetActive(isOfUse);
}

// Does nothing for the mode already set, so selecting the stored radio button in OnStart isn't
// taken for a choice.
void TargetLockView::OnSelected(UIRadio& radio) {
    for (const auto& [key, mode] : locks)
        if (key == radio.Key && mode != CurrentSetting().TargetLockMode.Value()) {
            // The mode has to be set first, because RefreshAuxiliaryMode derives its result from
            // it.
            CurrentSetting().TargetLockMode.SetValue(mode);
            RefreshAuxiliaryMode();
            NotifyGuide(int(mode));
        }
}

void TargetLockView::OnLastHitSlider(UISlider&, float value) {
    const bool on = SliderSteps::IsOn(value);
    // Without a change, neither the auxiliary mode nor the guide needs to hear of it.
    if (on == CurrentSetting().LastHit.Value()) return;
    CurrentSetting().LastHit.SetValue(on);
    RefreshAuxiliaryMode();
    NotifyGuide(on);
}

void TargetLockView::OnReSearchSlider(UISlider&, float value) {
    CurrentSetting().ReSearch.SetValue(SliderSteps::IsOn(value));
    Write(Prefs::SettingReSearch, SliderSteps::IsOn(value));
}

// Saves the mode and locks the switches that don't apply to it. Last hit is blocked under
// TargetLock, where RefreshAuxiliaryMode ignores it; searching again is open under None alone.
void TargetLockView::OnTargetLockMode(ETargetLockType mode) {
    Write(Prefs::SettingTargetLockMode, int(mode));
    lastHit->SetInteractable(mode != ETargetLockType::TargetLock);
    reSearch->SetInteractable(mode == ETargetLockType::None);
}

void TargetLockView::OnLastHit(bool on) { Write(Prefs::SettingLastHitMode, on); }

// Only called after a choice: just opening the page doesn't change the player's battles.
void TargetLockView::RefreshAuxiliaryMode() {
    SettingConfig& setting = CurrentSetting();
    // TargetLock takes precedence over last hit. TargetLock with last hit on gives Switch,
    // TargetPrecise with last hit on gives LastHit, and None with last hit off gives None.
    setting.AuxiliaryMode.SetValue(setting.TargetLockMode.Value() == ETargetLockType::TargetLock
                                       ? AuxiliaryMode::Switch
                                   : setting.LastHit.Value() ? AuxiliaryMode::LastHit
                                                             : AuxiliaryMode::None);
    Write(Prefs::SettingAuxiliaryMode, int(setting.AuxiliaryMode.Value()));
}

// In hero practice the stored value stays untouched and a flag asks for it to be read again; the
// config in memory has changed all the same. Without a panel the value is written normally.
void TargetLockView::Write(std::string_view key, int value) {
    if (panel_ && panel_->ViewLogic()->Core()->SceneType() == SceneType::BattleHeroPractice)
        SettingMgr::Instance().ReReadForPractice = true;
    else
        PrefsDataManager::WriteData(key, value);
}

// Shows the images that are active, so one hidden by OnDevice is left out. The panel is opened
// first and gets its list through the event afterwards; keep that order.
void TargetLockView::OnLockedTargetBtn() {
    MessageImgArgs message{.str = LocalText("LockefTarget.Title"), .ImgList = {}};
    for (const Ctl<UIImage>& image : images)
        if (image->Active()) message.ImgList.push_back(image->sprite());
    UIHelper::ShowPanel("MessageImgPanel");
    Raise(LobbyEvent::LOBBY_COMMON_WINDOW_IMG_LIST, message);
}

// ---- Stored by the lobby

namespace Id = GameMsg::ELobbyMsgProto;
CatchSwitchView::CatchSwitchView() : LobbySwitchView("CatchSwitchSlider", Id::ChangeCatchSwitch) {}
bool CatchSwitchView::IsOn() const { return UserInfoManager::Instance().catchFlag.Value(); }

// The template argument names the request's field that receives the value.
void CatchSwitchView::SendRequest(bool on) {
    AskLobbyInTurn<&GameMsg::ChangeCatchSwitchRequest::SwitchFlag>(on);
}

BattleRequestsView::BattleRequestsView() : LobbySwitchView("BattleRequestsSlider", Id::SetSwitchFlag) {}
// The stored bit means the opposite of the switch: NoInvitations set is off. Other bits in
// switchFlag have no influence.
bool BattleRequestsView::IsOn() const {
    return !(UserInfoManager::Instance().switchFlag.Value() & SwitchFlag::NoInvitations);
}

// Sends one bit and what to do with it, not the whole set of flags. Switching on clears
// NoInvitations, switching off sets it. The arguments follow the order of the fields in the
// template.
void BattleRequestsView::SendRequest(bool on) {
    AskLobbyInTurn<&GameMsg::SetSwitchFlagRequest::Flag, &GameMsg::SetSwitchFlagRequest::Action>(
        SwitchFlag::NoInvitations, on ? FlagAction::Clear : FlagAction::Set);
}

// ---- Live

LivePushView::LivePushView() : SwitchView("LivePushSlider", Prefs::SettingLivePushBall) {}

void LivePushView::OnInit(UIPanel& panel) {
    SettingView::OnInit(panel);
    // Stays empty if the panel's logic isn't a SettingPage; OnNotOpen checks for that.
    page_ = dynamic_cast<SettingPage*>(panel.ViewLogic().get());
}

void LivePushView::OnStart() {
    if (!DefineConfigMgr::SupportLivePush) slider->SetInteractable(false);
    SwitchView::OnStart();
}

// An edition without live streams shows the button in place of the slider. With live streams and
// AppStoreApprovalVersion set, neither is visible. The base call must remain, since it adds the
// listener that saves the switch.
void LivePushView::OnShow() {
    const bool isInReview = SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion;
    slider->SetActive(!isInReview && DefineConfigMgr::SupportLivePush);
    notOpenButton->SetActive(!DefineConfigMgr::SupportLivePush);
    SwitchView::OnShow();
}

// Unlike other switches, this one is flushed at once and doesn't wait for the page to close.
void LivePushView::OnChange(bool on) {
    SwitchView::OnChange(on);
    PrefsDataManager::Save();
}

void LivePushView::OnNotOpen() {
    // Takes a strong reference for the call, as the page is held weakly. The hint appears even
    // without a page.
    if (const Ref<SettingPage> page = page_.get()) page->DelayedBtn(*notOpenButton, 1000);
    Window::Hint("Tip.WaitDo");
}
}   // namespace GameUI
