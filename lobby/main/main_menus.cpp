/*
 * Connects the main screen's menu buttons with their panels and decides which of them are visible,
 * gray or marked with a red point. Switching between the left menu and the rank is a set of
 * parallel animations: SwitchMenuPanelType starts them, and OnUENotify records their begin and end
 * in three flags that block another switch meanwhile. Those flags must be at rest before the first
 * switch, which OnStart makes without animation. The other buttons follow the player's level, the
 * server's settings and the date.
 */
#include "lobby/main/main_menus.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/legion/legion_module.h"
#include "lobby/rooms/events.h"
#include "lobby/teams/screens/team_panels.h"
#include "lobby/teams/team_model.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/global_sdk_data.h"
using namespace GameUI;

namespace {
// Used twice: the constructor creates a button for each row, and OnClickPanel finds the panel by
// the button's name. A new row therefore needs no handler of its own.
constexpr struct {
    const char *button, *panel;
} opened[] = {
    {"HeroButton", "LobbyHeroHallPanel"},      {"RuneButton", "LobbyRunePanel"},
    {"PerpareButton", "LobbyPrepareWarPanel"}, {"BagButton", "LobbyBagPanel"},
    {"RankListButton", "LobbyRankListPanel"},  {"ShopButton", "LobbyShopPanel"},
    {"ActiveButton", "LobbyActivityPanel"},
};

// Ids of actions. Those for the buttons are the first of several, one for each button.
enum UEDefine {
    MainPanel_Menu_Show = 2014,
    MainPanel_Menu_Hide,
    MainPanel_Menu_Button_Show = 2017,
    MainPanel_Menu_Button_Hide = 2023,
    MainPanel_Menu_Rank_Show = 2029,
    MainPanel_Menu_Rank_Hide,
    MainPanel_Menu_RankLine_Show,
    MainPanel_Menu_RankLine_Hide
};

// The order matters, since the index is added to the first action id: HeroButton, at index 5,
// plays 2017 + 5 = 2022 to appear and 2023 + 5 = 2028 to vanish. A seventh name would run into the
// ids that hide the first button.
constexpr const char* leftButtons[] = {"ArmyButton",    "BattleTeamButton", "BagButton",
                                       "PerpareButton", "RuneButton",       "HeroButton"};

int Level() { return UserInfoManager::Instance().Level.Value(); }

// Packs the date into one number that grows from day to day, so that dates compare with <. For
// example, 7 March 2024 becomes 20240000 + 300 + 7 = 20240307.
int Today() {
    const DateTime now = DateTime::Now();
    return now.Year() * 10000 + now.Month() * 100 + now.Day();
}

void Hint(const char* text, int limit) { Window::Hint(LocalText(text, limit)); }

void Play(const Ref<UAComponent>& action, int id) {
    if (action) action->Play(id, 1);
}
}   // namespace

MainMenus::MainMenus(const UIPanelBusinessBase& screen) : LobbyMainPart(screen) {
    // A deque leaves its elements in place while it grows at the end, so the buttons created
    // earlier keep their addresses.
    for (const auto& [button, panel] : opened)
        panels_.emplace_back(this, button, click<&MainMenus::OnClickPanel>);
}

void MainMenus::OnInit(UIPanel& panel) {
    uaSwitchButton_ = switchImage->GetTool<UAComponent>();
    uaRank_ = menuRank->GetTool<UAComponent>();
    uaLine_ = lineImage->GetTool<UAComponent>();
    // A button without an animation still gets its entry, even if null, because the index must
    // stay in step with leftButtons.
    for (const char* const name : leftButtons)
        leftButtonAnimations_.push_back(UITools::FindUiTool<UAComponent>(name, panel.DicComponent()));
}

void MainMenus::OnStart() {
    // These must be set before SwitchMenuPanelType, which does nothing unless all three flags say
    // that nothing moves.
    isPlayingLine_ = isRankListType_ = false;
    isPlayRank_ = isPlaySwitch_ = true;
    for (const Ref<UAComponent>& action : {uaSwitchButton_, uaRank_, uaLine_})
        if (action) action->OnStageAction.Add(whileStarted.bind<&MainMenus::OnUENotify>(this));
    // Flips isRankListType_ from false to true, so the screen starts with the rank and a folded
    // menu.
    SwitchMenuPanelType(false);
    complainButton->SetActive(false);
}

void MainMenus::OnShow() {
    Follow<&MainMenus::OnBattleTeamMainStateCtr>(whileShown, &UserInfoManager::Instance().Level);
    Listen<&MainMenus::OnBattleTeamMainStateCtr>(whileShown, BattleTeamEvent::LOBBYBATTLETEAM_TEAM_MAINSTATE);
    Listen<&MainMenus::OnModelCtrListener>(whileShown, LobbyEvent::LOBBY_MODEL_CTR);
    Follow<&MainMenus::RefreshGW_ButtonView>(whileShown, &GlobalSDKDataMgr::Instance().GW_Status);
    RefreshGW_ButtonView();
    OnModelCtrListener();   // the lobby sends it once per login, but this screen is new after each battle
}

void MainMenus::OnUpdate() {
    // No day of the month is 0, so the first update always refreshes. Later ones do so when the
    // date changes, which brings the daily red point back at midnight while the screen stays open.
    const int day = DateTime::Now().Day();
    if (std::exchange(day_, day) != day) RefreshGW_ButtonView();
}

void MainMenus::SwitchMenuPanelType(bool animate) {
    // Clicks during a running switch are dropped, not queued. The first two flags mean standing
    // still, the third means moving.
    if (!isPlaySwitch_ || !isPlayRank_ || isPlayingLine_) return;
    isRankListType_ = !isRankListType_;
    // Lays out the rank's side whatever the new value is, so it suits a switch from the menu to
    // the rank, as in OnStart.
    if (!animate) {
        for (const Ref<UAComponent>& button : leftButtonAnimations_)
            if (button) button->Rect().SetScale({});
        lineImage->SetFillAmount(0);
        return;
    }
    const bool rank = isRankListType_;
    // The menu's parts move against the rank: when the rank appears, the switch button, the left
    // buttons and the line play their hiding actions.
    Play(uaSwitchButton_, rank ? MainPanel_Menu_Hide : MainPanel_Menu_Show);
    for (std::size_t i = 0; i < leftButtonAnimations_.size(); ++i)
        Play(leftButtonAnimations_[i],
             int(i) + (rank ? MainPanel_Menu_Button_Hide : MainPanel_Menu_Button_Show));
    Play(uaLine_, rank ? MainPanel_Menu_RankLine_Hide : MainPanel_Menu_RankLine_Show);
    Play(uaRank_, rank ? MainPanel_Menu_Rank_Show : MainPanel_Menu_Rank_Hide);
}

void MainMenus::OnUENotify(UAComponent&, UAComponent::EPlayStage stage, int id) {
    // Any stage other than Begin counts as standing still. The left buttons' ids end in the
    // default case, so a switch doesn't wait for them. A missing component never reports, and its
    // flag keeps the resting value from OnStart.
    const bool isMoving = stage == UAComponent::EPlayStage::Begin;
    switch (id) {
    case MainPanel_Menu_Show:
    case MainPanel_Menu_Hide: isPlaySwitch_ = !isMoving; break;
    case MainPanel_Menu_Rank_Show:
    case MainPanel_Menu_Rank_Hide: isPlayRank_ = !isMoving; break;
    case MainPanel_Menu_RankLine_Show:
    case MainPanel_Menu_RankLine_Hide: isPlayingLine_ = isMoving; break;
    default: break;
    }
}

void MainMenus::OnClickPanel(UIButton& button) {
    for (const auto& [name, panel] : opened)
        if (button.Name() == name) Open(panel);
}

void MainMenus::OnClickLegion() { OpenLegion(); }

void MainMenus::BattleTeamOperation() {
    using Team = BattleTeamDataMgr;
    // Reaching a limit exactly is enough. The level is checked before the heroes, so a player who
    // lacks both is told about the level.
    if (Level() < Team::LevelLimit()) return Hint("BattleTeam_LevelNotEnoughAlertMsg", Team::LevelLimit());
    if (SummonerUserHeroManager::Instance().OwnHeroCount() < Team::HeroNumLimit())
        return Hint("BattleTeam_HeroNumNotEnoughAlertMsg", Team::HeroNumLimit());
    const BattleTeamBaseInfo* const team = Team::Instance().TeamBaseInfo();
    if (!team)
        Open("LobbyBattleTeamJoinPanel", {joinTabIndex = 0});
    else if (team->CanManage())
        Open("LobbyBattleTeamPanel_Captain", {asksToRecruit = false, teamTab = "BaseInfoTab"});
    else
        Open("LobbyBattleTeamPanel_Member", {teamTab = "BaseInfoTab"});
}

// Even when gray, the button says what is missing.
void MainMenus::OnBattleTeamMainStateCtr() {
    // The same two conditions as in BattleTeamOperation; if they drift apart, the button's look
    // contradicts what a click does.
    const bool closed =
        Level() < BattleTeamDataMgr::LevelLimit() ||
        SummonerUserHeroManager::Instance().OwnHeroCount() < BattleTeamDataMgr::HeroNumLimit();
    UITools::SetButtonGray(battleTeamButton.get(), closed);
    // Has to follow the graying, so that this call has the last word and the click still arrives.
    battleTeamButton->SetInteractable(true);
}

void MainMenus::OnClickOfficialButton() {
    // Written before the refresh, which reads it back to put out the red point. The visit counts
    // for today even if there is no page to open.
    PrefsDataManager::WriteData(PrefsDefine::OpenGWTime, Today());
    RefreshGW_ButtonView();
    const CommunityItemData* const page = CommunityItemDataMgr::Instance().GetData(0);
    if (!page || page->url.empty()) return Window::Hint("Tip.WaitDo");
    AnySDK::Instance().WebLoadUrl(AnySDK::WebViewStyle::NewPageWebView, AnySDK::WebUrlType::WebLink,
                                  page->url);
}

void MainMenus::RefreshGW_ButtonView() {
    const ServerConfig& server = SettingMgr::Instance().ServerSetting();
    using Open = ServerConfig::GW_OpenType;
    officialButton->SetActive(!server.AppStoreApprovalVersion && server.ShowGW != Open::None &&
                              server.ShowGW != Open::Close);
    // Without a stored visit, -1 is less than any date and the point is lit. A visit stored as
    // 20240307 puts it out for that day, and on 20240308 it is lit again.
    officialRedPoint->SetActive(server.GWRedType == ServerConfig::GW_RedpointType::EveryDay &&
                                PrefsDataManager::ReadInt(PrefsDefine::OpenGWTime, -1) < Today());
}

void MainMenus::OnModelCtrListener() {
    complainButton->SetActive(GameCtrMgr::Instance().IsModelOpen(CtrModel::Tease) &&
                              !SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion);
}
