/*
 * Turns calls such as Window::Confirm into panels on the screen. Alerts and questions are packed
 * into a WindowConfirmStruct and handed by Queue to CommonWindowMgr, which decides when they
 * appear; hints, prompts, rewards and the small question go straight to UIHelper::ShowPanel with
 * their data in an intent. UIHelper passes panel names on to UIUniverseManager, so a panel must be
 * hidden by the name it was shown with. If player or reader of Window is set, questions or hints
 * go there and no panel is opened for them.
 */
#include "core/panels/windows/window.h"
#include "base/game_time.h"
#include "core/app/scene_universe_mgr.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/events.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/common_window_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tables.h"
#include "engine/text/localization.h"
#include "protocol/messages/answer_codes.h"

namespace GameUI {
namespace {
using enum UIEnum::WindowsType;

void Queue(UIEnum::WindowsType type, const std::string& msg, const WindowOptions& options,
           const char* panelName = "WindowConfirmPanel") {
    const auto request = make<WindowConfirmStruct>(type, msg, options);
    // This returns before panelName and pushTime are set, so player sees the default panel and a
    // time of 0, even for StartSourcesWindow.
    if (Window::player) return Window::player(*request);
    // WindowConfirmPanel hides itself by this name, so the request must have it before the queue
    // gets it.
    request->panelName = panelName;
    request->pushTime = Clocks::Lobby().Now();
    CommonWindowMgr::Instance().ShowCommonWindow(request);
}

void ShowHero(const char* panelName, const char* sound, const HeroData& hero) {
    WwiseHelper::PostUISoundEvent(sound);
    UIHelper::ShowPanel(panelName, {heroWindow = hero});
}
}   // namespace

void Window::Alert(const std::string& msg, const WindowOptions& options) {
    // Inside Window, a plain Alert would mean this function, so the enum value is qualified.
    // MatchRoom in ConfirmHint has no such namesake.
    Queue(UIEnum::WindowsType::Alert, msg, options);
}

void Window::Confirm(const std::string& msg, const WindowOptions& options) {
    Queue(UIEnum::WindowsType::Confirm, msg, options);
}

void Window::ConfirmClose(const std::string& msg, const WindowOptions& options) {
    Queue(UIEnum::WindowsType::ConfirmClose, msg, options);
}

void Window::ConfirmHint(const std::string& msg, const WindowOptions& options) {
    Queue(MatchRoom, msg, options);
}

void Window::CloseAlert() {
    // The waiting windows go first: hiding a panel runs its OnHide, whose events could otherwise
    // bring up the next one. Both panels are hidden because they share the queue.
    Raise(LobbyEvent::LOBBY_COMMON_WINDOW_CLEAR_WINDOW_LIST);
    for (const char* panel : {"WindowConfirmPanel", "UIWindowConfirmPanel"}) UIHelper::HidePanel(panel);
}

void Window::SmallConfirm(const std::string& msg, const WindowOptions& options) {
    const auto request = make<WindowConfirmStruct>(UIEnum::WindowsType::Confirm, msg, options);
    if (player)
        player(*request);
    else
        UIHelper::ShowPanel("WindowSmallConfirmPanel", {confirmWindow = request});
}

void Window::Prompt(const WindowPromptParameter& parameter) {
    UIHelper::ShowPanel("WindowPromptPanel", {promptWindow = parameter});
}

void Window::ClosePrompt() { UIHelper::HidePanel("WindowPromptPanel"); }

void Window::Hint(const std::string& msg, float time, const Answer<>& timeCallBack) {
    // The reader gets the text alone; timeCallBack isn't called then.
    if (reader) return reader(msg);
    // Replaces the last one.
    if (UIUniverseManager::Instance().IsShow("WindowHintPanel")) UIHelper::HidePanel("WindowHintPanel");
    UIHelper::ShowPanel("WindowHintPanel", {hintWindow = {msg, time, "WindowHintPanel", timeCallBack}});
}

void Window::GetItemHint(const ItemWindowStruct& items) {
    UIHelper::ShowPanel("WindowGetItemPanel", {itemWindow = items});
}

void Window::CloseGetItem() { UIHelper::HidePanel("WindowGetItemPanel"); }

void Window::GetHeroHint(int heroId, const Answer<>& callBack, int heroCount) {
    ShowHero("WindowGetHeroPanel", "ui_buy_hero", {heroId, HeroType::Hero, callBack, heroCount});
}

void Window::GetHeroSkinHint(int skinId, const Answer<>& callBack, int heroCount) {
    ShowHero("WindowGetHeroPanel", "ui_buy_heroskin", {skinId, HeroType::Skin, callBack, heroCount});
}

void Window::GetRankDataHint(int heroId, int rankLevel) {
    // HeroData is filled by position, so the empty callback and the count of 0 are needed to reach
    // rankLevel.
    ShowHero("WindowGetRankUpgaredPanel", "ui_buy_heroskin", {heroId, HeroType::Rank, {}, 0, rankLevel});
}

void Window::CloseGetHero() { UIHelper::HidePanel("WindowGetHeroPanel"); }

void Window::CloseAllTipPanel() {
    CloseAlert();
    ClosePrompt();
    CloseGetHero();
    CloseGetItem();
}

void Window::ShowErrorCodeTip(int code) {
    // The number as text is both the key of the message and the name by which the queue finds it:
    // 8151 becomes "8151", and a second 8151 is dropped while the first is still there. A code of
    // 0 isn't filtered here; ShowIfRefused does that.
    const std::string key = std::to_string(code);
    if (AnswerCode::IsMarked(code)) return Hint(key);   // it isn't an error
    if (!CommonWindowMgr::Instance().HasWindow(key))
        Alert(key);   // otherwise another request got the same error
}

void StartSourcesWindow::Alert(const std::string& msg, const WindowOptions& options) {
    Queue(UIEnum::WindowsType::Alert, msg, options, "UIWindowConfirmPanel");
}

void StartSourcesWindow::Confirm(const std::string& msg, const WindowOptions& options) {
    Queue(UIEnum::WindowsType::Confirm, msg, options, "UIWindowConfirmPanel");
}

void UIHelper::ShowPanel(const std::string& panelName, const Intent& param) {
    UIUniverseManager::Instance().Show(panelName, SceneUniverseMgr::Instance().FocusScene(), param);
}

void UIHelper::HidePanel(const std::string& panelName) { UIUniverseManager::Instance().HideUI(panelName); }

void UIHelper::UISkip(int skipId) {
    const UISkipData* const skip = UISkipDataManager::Instance().Get(skipId);
    // A missing row is logged and then leaves the player null, so nothing is started. Without a
    // focused player, nothing happens either.
    if (!skip) GameLogging::Error("Jump {0} is missing from assets/configs/UISkip/", skipId);
    if (NoviceBehaviorPlayer* const player = skip ? NoviceBehaviorPlayer::Focused() : nullptr)
        player->StartBehavior(Format("{0}{1}.asset", UISkipDataManager::BehaviourBase, skip->Behavior));
}
}   // namespace GameUI
