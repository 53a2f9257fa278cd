/*
 * Supplies the application-wide universe with its data managers and its businesses, both named in
 * text lists. UniverseClasses turns each list into entries of the set that the matching OnInit
 * method receives. The same lists serve FindMissing, so filling and checking can't drift apart.
 * Opening on init is paired with closing in Dispose.
 */
#include "core/app/app_universe.h"
#include "core/app/universe_classes.h"
#include "core/assets/memory_mgr.h"

namespace {
// These are names in a string, so renaming a class elsewhere doesn't change them here. Some
// contain a dot or end in a part after a question mark, which belongs to the entry and must stay
// attached to it.
constexpr UniverseClasses::List datas = R"(
RuneMasterUIDataMgr UIUniverseInfoMgr DefineConfigMgr LobbyFriendDataMgr BattleResultData BattleEndDataMgr
GameMemoryDataMgr UnloadSceneDataMgr ClientDayMgr MapDataMgr APKAssetVersion DeleteUpdateFile UIManifestMgr
ShaderMgr FontMgr CommonAssetsMgr VoicePackageDataMgr ServerInfoManager SensitiveWord
NewbieTextDataMgr DeviceBenchmarkingMgr SettingDataMgr ItemIDDataMgr TaskRewardDataMgr LevelRewardDataMgr
UnlockFunctionDataMgr MainTaskItemDataMgr TalentSkillsMgr HeroRecomEquipDataMgr BattleItemDataMgr
FunctionGuideDataMgr TimeHelper UIFxDataManager HeroItemDataMgr SkinItemDataMgr BattleTeamDataMgr
StatusBehaviorDataMgr ThemeManager BaseDetailsDataMgr SummonerUserHeroManager SummonerFriendMgr PropManager
PropStatusManager EmailDataMgr ChatManager PrivateChatDataMgr PublicChatDataMgr ShopItemManager PetManager
EyeSkinDataMgr LobbyPersonalRecordsMgr BattleStatisticsManager TaskDataMgr MasteryMgr UserHeadGenerateMgr
NoticeMgr AchievementMgr LegionItemDataMgr LegionUIDataMgr WeeklyLoginMgr NewMallRotaryDataManager FriendMgr
ActivityManager WitnessBattleManager LadderDataManager ProgressorMgr SkillPositionDataMgr SkillDataMgr
SocietyMgr UserInfoManager UserMessageDataMgr UserSaveMgr SkillButtonDiyManager GoldStoreManager
QJChatManager UISkipDataManager LivePushManager?SupportLivePush RechargeUIDataMgr BattleTalkDataMgr
UserRankNameIconDataMgr VipPrivilegeItemDataMgr UAManager RefloatTeammatesMgr QuestionMgr RefloatAIDataMgr
CustomStaticManager CustomServerManager CreditDataManager CreditStateDataMgr
GlobalSDKDataMgr NpScoreGetDataMgr NpScoreRewardDataMgr NpScoreIconDataMgr
QJFriendTalkMgr HeroBookingDataMgr FullScaleTaskMgr WwiseStateDataMgr RedPointsMgr BroadcastMgr
BroadcastWorldChannelMgr GameRoom.RoomMgr BatteryMgr RecommendWayMgr TrainingGlobalInfoMgr
FramePackageDataMgr?SupportRecord RecordDataMgr?SupportRecord RecordInfoManager?SupportRecord
ByteMemoryManager?SupportRecord UnmanagedDataManager?SupportRecord
GamePadMgr BetGameDataMgr CompetitionEndDataMgr CrossServerDataMgr)";

// Kept apart from the managers above because it fills a different set. An entry may have more than
// one part after a question mark, as QJChatBusiness does.
constexpr UniverseClasses::List businesses = R"(
ClientDayBusiness GameMemoryBusiness BaseDetailsBusiness SkillPositionBusiness WaitSplashBusiness
LoadingBusiness DiySkillBusiness BaseSettingBusiness ChatBusiness PrivateChatBusiness LegionBusiness UserLoginBusiness
NpPhotoWallBusiness RefloatTeammatesBusiness LobbyMsgBusiness RedPointBusiness WwiseStateBusiness
PropBusiness HeroRecomEquipBusiness BatteryBusiness BroadcastBusiness PopWindBusiness
SimulationPlayBusiness?SupportRecord MobaRoom.EnterRoomBusiness RoomCompetitionBusiness
QJChatBusiness?!Simulator?SupportVoip GlobalSDKDataBusiness HeadsetBusiness
GamePadBusiness?SupportGamepad CompetitionEndBusiness PaymentBusiness)";
}   // namespace

AppUniverse::AppUniverse() : UIUniverseOwner(EUIPanelType::Global) {}

// Registers this object as the open one, which Dispose has to undo.
void AppUniverse::OnInit() { Open(*this); }
void AppUniverse::OnInitDatas(GameDataSet& set) { UniverseClasses::Fill(set, datas); }
void AppUniverse::OnInitBusiness(GameBusinessSet& set) { UniverseClasses::Fill(set, businesses); }
// The elapsed time isn't needed: the memory manager is simply driven once per update.
void AppUniverse::OnUpdate(float) { MemoryMgr::Instance().Update(); }

void AppUniverse::FindMissing(std::set<std::string>& names) {
    // Adds to the caller's set. The empty argument stands where a further list would go, as this
    // universe has just two.
    UniverseClasses::FindMissing(datas, {}, businesses, names);
}

// Closes first, while the object is still whole, then lets both bases clean up, the singleton
// last. Each base call must be qualified: a plain Dispose() would call this method again without
// end.
void AppUniverse::Dispose() {
    Close();
    BaseUniverse::Dispose();
    TSingleton::Dispose();
}
