/*
 * Describes the scenes from the login to the battle results: which data and business classes each
 * one gets, and what runs as it starts and ends. The lists are strings of class names, and a name
 * followed by "?" and a switch counts only while that feature switch is on. Kinds() joins lists
 * and callbacks in one table, which RegisterLobbyScenes hands to SceneUniverseCreator. The
 * callbacks work on managers that outlive a scene, such as sound, input and uploads, so what a
 * start function loads or resumes is mostly undone in the matching end function.
 */
#include "core/app/app_universe.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe.h"
#include "core/app/user_info_manager.h"
#include "core/assets/font_mgr.h"
#include "core/events/ui_event_manager.h"
#include "core/models/shader_mgr.h"
#include "core/panels/ui_universe_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/start/events.h"
#include "core/start/game_app.h"
#include "core/ui/touch/input_dispatcher.h"
#include "core/ui/ui_root.h"
#include "lobby/lobby_module.h"
#include "lobby/lottery/gold_store.h"
#include "platform/uploads/data_collect_mgr.h"

namespace {
void StartLogin(SceneUniverse& scene) {
    ShaderMgr::Instance().Precache();
    DefineConfigMgr::Instance().StartConsole();
    // Goes to the app's UI and not to the scene's, and EndLogin doesn't take it away.
    if (DefineConfigMgr::SupportPM) AppUniverse::Instance().Core().UI().Show("WaterMarkPanel");
    WwiseController::Instance().Start();
    InputDispatcher::Instance().Clear();
    // Both banks are loaded before the event is posted, since Wwise can play an event only when
    // the bank that holds it is loaded.
    WwiseController::Instance().LoadBank("Music_Login", BankType::LevelMusic);
    WwiseController::Instance().LoadBank("Login", BankType::Login);
    WwiseHelper::PostGlobalSoundEvent("Login_Start");
    Raise(LobbyEvent::ENTER_LOGIN_SCENE);
    // The login runs at 60 frames a second. EndLogin goes back to 30, which StartLobby sets again
    // for itself.
    GameApp::Instance().SetTargetFrameRate(60);
    // Without clearing, the UI camera draws over what is already on the screen instead of wiping
    // it. A canvas may have no camera, hence the test.
    if (const Canvas& ui = UIRoot::Instance().GetCanvas(); ui.camera) ui.camera->clearColor = false;
    // UnLoadingTipPanel takes this panel being shown as the sign that the player is at the login,
    // so renaming or replacing it affects that panel too.
    scene.Core().UI().Show("LobbyHomePanel");
    scene.Core().UI().Show("StartingBackgroundPanel");
    FontMgr::Instance().RebuildFontTexture();
}

void EndLogin(SceneUniverse& scene) {
    // Posted while the login's banks are still loaded; after the next two lines the event might
    // have nothing left to play.
    WwiseHelper::PostGlobalSoundEvent("Login_Exit");
    WwiseController::Instance().UnloadBank("Music_Login", BankType::LevelMusic);
    WwiseController::Instance().UnloadBanks(BankType::Login, 3);
    // The repair panel is opened only on some runs, so it is looked up before it is destroyed.
    if (scene.Core().UI().HasPanel("GameRepairPanel"))
        UIUniverseManager::Instance().Destroy("GameRepairPanel");
    GameApp::Instance().SetTargetFrameRate(30);
}

// Uploads that only run in the lobby.
constexpr UploadToolType lobbyUploads[] = {
    UploadToolType::ClientSignCommon, UploadToolType::ClientSignMeomoryDatasOnly, UploadToolType::ServerSign};

// Prepares input, sound, frame rate and uploads first and announces the new user state last, so
// that whoever reacts to the state finds the lobby set up.
void StartLobby(SceneUniverse&) {
    InputDispatcher::Instance().Clear();
    WwiseController::Instance().LoadBank("Lobby", BankType::Lobby);
    GameApp::Instance().SetTargetFrameRate(30);
    if (DefineConfigMgr::SupportDataCollect)
        for (const UploadToolType upload : lobbyUploads) DataCollectMgr::Instance().ResumeUpload(upload);
    // At most two bones move each vertex of a skinned model, which costs less than more bones
    // would. EndLobby doesn't change the value back.
    SettingMgr::Instance().AppSetting().BonesPerVertex = 2;
    WwiseController::Instance().PostUIEvent("ui_lobby_anime");
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby_Main);
}

// Mirrors StartLobby. Both walk the same lobbyUploads array under the same switch, so an upload
// added there is resumed and paused without further changes.
void EndLobby(SceneUniverse&) {
    WwiseHelper::PostGlobalSoundEvent("Lobby_Exit");
    WwiseController::Instance().UnloadBanks(BankType::Limit, 0);
    WwiseController::Instance().UnloadBanks(BankType::Lobby, 5);
    Raise(LobbyEvent::LOBBY_USER_MESSAGE_CLEAR);
    // The manager isn't in the lobby's list of data classes, so its contents have to be dropped by
    // hand.
    GoldStoreManager::Instance().Clear();
    if (DefineConfigMgr::SupportDataCollect)
        for (const UploadToolType upload : lobbyUploads) DataCollectMgr::Instance().PauseUpload(upload, true);
}

// Runs for MobaLoading only; the training and watch loading scenes have no start function and so
// don't raise battleNum.
void StartLoading(SceneUniverse&) {
    InputDispatcher::Instance().Clear();
    ++UserInfoManager::Instance().battleNum;
}

void StartResult(SceneUniverse&) {
    // Set before the event, so that its listeners already see the player at the results.
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::BattleResult);
    Raise(NormalEvent::Check_Unload_Scene);
}

// Each scene lists all it needs, even if the scene before had it: QuestionDataMgr, UserHeadDataMgr
// and FXDataMgr appear here and again for the lobby.
constexpr UniverseClasses::List loginDatas =
    "QuestionDataMgr UserHeadDataMgr UserNameDataMgr LobbyHelpDataMgr FXDataMgr";
// The raw strings contain line breaks, also right after the opening bracket, so names are
// separated by any white space and not just by single spaces. With SupportLivePush off,
// LivePushBusiness is left out and the others stay.
constexpr UniverseClasses::List loginBusinesses = R"(
LobbyAuxBusiness?SupportDataCollect WitnessBattleBusiness LobbyGateAPI UIEndBusiness ServerInfoBusiness
LivePushBusiness?SupportLivePush UnloadSceneTipBusiness NoviceGuideManager AndroidBackBusiness)";

// Spelling counts, however odd: a name changed here without its class, or the other way round,
// still compiles.
constexpr UniverseClasses::List lobbyDatas = R"(
LobbyLuckyDialDataMgr LobbyAdRewardDataMgr LobbyPowerfulShooterDataMgr RunePageMgr RuneMgr
RuneBagCategoryMgr RuneComposeDataMgr PropStatusItemMgr LobbyItemMgr FXDataMgr FXModelDataMgr FXSkinDataMgr
UserHeadDataMgr PropItemDataMgr RuneItemDataMgr PetItemDataMgr TaskItemDataMgr QuickChatDataMgr
AchievementDataMrg RewardBoxItemDataMgr RedPointDefaultConfigDataMgr RunePageItemDataMgr
NoticeRadioMgr NetDataManager QuestionDataMgr RefereeManager WeeklyLoginDataObjectMgr LadderSeasonDataMgr SummonerArenaManager
RankListUIDataMgr NameplatePointRankListItemDataMgr RankListGreatPlayerUIDataMgr RuneSkillDataMgr
MasteryItemDataMgr LobbySkillDataMgr HeroIDDataMgr ActivityDataMgr SummonUpgradeDataMgr
ShopGetWayItemDataMgr RuleDataManager HeroTalkDataMgr ItemKillBroadcastDataMgr ChannelNameMgr
ObserveUserInfoMgr TrainingItemDataMgr VoiceItemDataMgr LobbyVoicePackagesManager CharacterSkinDataMgr
CharacterModelDataMgr DynamicCharacterDataMgr LegionBadgeItemDataMgr LegionEmailItemDataMgr
LegionShopRefreshDataMgr LegionMemberItemDataMgr LegionRuleDataMgr HeroSortViewDataMgr
IntelligentGreetingsDataMgr SpeedyChatDataMgr NearbyFriendDataMgr LobbyBPDataManager BattleMapItemDataMgr
HeroRecomEquipHeroMgr BattleStatisticsManager GiveMgr RuneShopMgr RuneShopAttributeItemDataMgr RuneChipMgr
RuneSellMgr RuneUpgradeDataMgr PartnersMgr ClickGoodLevelDataMgr ExhibitionDataManager TaskBindActiveDataMgr
NamePlateMedalDataMgr PlayerExpMgr RedPointConfigMgr FriendInviteMgr FriendInviteTaskDataMgr
RoomCompetitionDataMgr RecruitDataMgr NewSeasonMgr RuneShareMgr RuneGreatShareMgr H5PathMgr
PropOptionalRewardMgr DiscountActivityManager CommunityItemDataMgr VipItemDataMgr)";
// UIEndBusiness is in the lists of all six scenes, while AndroidBackBusiness is only in those of
// the login and the lobby. Keep such shared names in mind when splitting or merging lists.
constexpr UniverseClasses::List lobbyBusinesses = R"(
LobbyLuckyDialBusiness LobbyAdRewardBusiness PowerfulShooterBusiness UserReportBusinesss
LegionLuckyMoneyBusiness LobbyPersonalRecordsBusiness UserMessageBusiness UnloadSceneTipBusiness
MobaRoom.RoomBusiness LobbyBusiness RuneBusiness PublicChatBusiness ActivityController
ShopBusiness WeeklyLoginBusiness ObserveUserInfoBusiness RechargeBusiness FriendBusiness MainTaskBusiness
EmailBusiness RefereeBusiness WitnessBattleBusiness LadderBusiness NoviceGuideManager TrainingBusiness
UIEndBusiness AndroidBackBusiness GoldStoreBusines PropStatusBusines NetDetectBusiness
LobbyVoicePackageBusiness ShareBusiness CustomBusiness HeroRecomEquipHeroBusiness QuestionBusiness
PreWarHeroSortBusiness LobbyNamePlateMedalBusiness ObserverNpBusiness ItemKillBroadcastBusiness
QJFriendTalkBusiness TaskDayBusiness RuneChipBusiness RuneSellBusiness GiveBusiness
RankListGreatPlayerBusiness CreditStateBuness LivePushBusiness?SupportLivePush
LogFileManager?SupportLogCollect LobbyBPBusiness LobbyBPSoundBusiness
FunctionGuideBusiness PartnerBusiness TrainingArenaSelectBusiness BattleTeamBusiness FriendInviteBusiness
RuneShareBusiness HeroBookingBusiness FullScaleTaskBusiness PopWindShowBusiness NewSeasonBusiness
BetGameBusiness)";

// Data of the bag and the pets may arrive while a player reconnects, also to the results.
#define LOADING_DATAS                                                                                        \
    "EyePreCacheDataMgr LoadingUserRankNameIconDataMgr LoadingDynamicCharacterDataMgr "                      \
    "LoadingCharacterCardDataMgr LoadingTipDataMgr LoadingMasteryItemDataMgr LoadingSkillDataMgr "           \
    "BattleLoadingData ClickGoodLevelDataMgr PetItemDataMgr PropItemDataMgr"
// Used by MobaLoading alone. The training and watch scenes write their shorter lists directly into
// the table, so a business meant for every loading scene has to be added in three places.
constexpr UniverseClasses::List loadingBusinesses = R"(
MobaLoadingBusiness PublicChatBusiness FriendBusiness LivePushBusiness?SupportLivePush UIEndBusiness
MobaRoom.RoomBusiness BSEndBusiness)";

// PropItemDataMgr and PetItemDataMgr are here and in LOADING_DATAS for the reason given above that
// macro; remove them from neither.
constexpr UniverseClasses::List resultDatas = R"(
RuneItemDataMgr PropItemDataMgr PetItemDataMgr UserReportDataMgr PlayerExpMgr CharacterSkinDataMgr CharacterModelDataMgr
DynamicCharacterDataMgr ClickGoodLevelDataMgr)";
// UnloadSceneTipBusiness belongs to the login, the lobby and the results, but not to the loading
// scenes.
constexpr UniverseClasses::List resultBusinesses = R"(
UserReportBusinesss UserMessageBusiness NoviceGuideManager UIEndBusiness ActivityController
UnloadSceneTipBusiness BattleResultBusiness ShareBusiness FriendBusiness PartnerBusiness)";

// All scenes between the updates and the battles.
std::span<const SceneKind> Kinds() {
    using enum SceneType;
    constexpr const char* guide = "NoviceBehaviorPlayer";
    // The array is static because the returned span only points to it and would dangle otherwise.
    // LOADING_DATAS is a macro because the watch scene extends it by joining string literals, and
    // the space before "WatchDataMgr" keeps that name apart from the last one in the macro.
    static const SceneKind kinds[] = {
        {Login, "LoginSceneUniverse", "LoginEffectPanel", loginDatas, guide, loginBusinesses, StartLogin,
         EndLogin},
        {Lobby, "LobbySceneUniverse", "LobbyMainNewPanel", lobbyDatas, guide, lobbyBusinesses, StartLobby,
         EndLobby},
        {MobaLoading, "MobaLoadingUniverse", "", LOADING_DATAS, "", loadingBusinesses, StartLoading},
        {TrainingLoading, "TrainingLoadingUniverse", "", LOADING_DATAS, "",
         "TrainingLoadingBusiness UIEndBusiness BSEndBusiness"},
        {WatchLoadingScene, "WatchLoadingUniverse", "", LOADING_DATAS " WatchDataMgr Timeline", "",
         "WatchReadyBusiness WatchLoadingBusiness UIEndBusiness FriendBusiness PublicChatBusiness"},
        {BattleResult, "BattlResultSceneUniverse", "BattleResultMainPanel", resultDatas, guide,
         resultBusinesses, StartResult},
    };
    return kinds;
}
}   // namespace

// Needs no other registration to have run: the tests call it on its own.
void RegisterLobbyScenes() { SceneUniverseCreator::Add(Kinds()); }
