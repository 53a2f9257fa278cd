#include "lobby/profile/profile_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "engine/template.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/info/info_module.h"
#include "lobby/profile/nameplate/nameplate_module.h"
#include "lobby/profile/nameplate_cards.h"
#include "lobby/profile/np_score_tables.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/profile/observe_user_info_business.h"
#include "lobby/profile/photos/photo_area.h"
#include "lobby/profile/photos/photos_module.h"
#include "lobby/profile/photos/storage_signing.h"
#include "lobby/profile/rank_names.h"
#include "lobby/profile/society.h"

void RegisterProfile() {
    RegisterStorageSigning();
    RegisterNameplate();
    RegisterProfileInfo();
    RegisterPhotos();
    RegisterComponent<GameUI::UINameBar>("UINameBar");
    RegisterComponent<GameUI::UINameBarElement>("UINameBarElement");
    RegisterComponent<GameUI::UIPlayVoice>("UIPlayVoice");
    RegisterComponent<GameUI::UINamePlate>("UINamePlate");
    RegisterComponent<GameUI::UINamePlateInvite>("UINamePlateInvite");
    RegisterComponent<GameUI::UINamePlateRefloat>("UINamePlateRefloat");
    RegisterComponent<GameUI::UIPhotoAreaBase>("UIPhotoArea");
    RegisterComponent<GameUI::UIPhotoForm>("UIPhotoForm");
    RegisterComponent<GameUI::UIPhotoArea_1x3>("UIPhotoArea_1x3");
    UniverseClasses::AddData<BattleStatisticsManager>("BattleStatisticsManager");
    UniverseClasses::AddData<ClickGoodLevelDataMgr>("ClickGoodLevelDataMgr");
    UniverseClasses::AddData<NpScoreGetDataMgr>("NpScoreGetDataMgr");
    UniverseClasses::AddData<NpScoreIconDataMgr>("NpScoreIconDataMgr");
    UniverseClasses::AddData<NpScoreRewardDataMgr>("NpScoreRewardDataMgr");
    UniverseClasses::AddData<ObserveUserInfoMgr>("ObserveUserInfoMgr");
    UniverseClasses::AddData<PlayerExpMgr>("PlayerExpMgr");
    UniverseClasses::AddData<SocietyMgr>("SocietyMgr");
    UniverseClasses::AddData<StatusBehaviorDataMgr>("StatusBehaviorDataMgr");
    UniverseClasses::AddData<SummonUpgradeDataMgr>("SummonUpgradeDataMgr");
    UniverseClasses::AddData<UserHeadGenerateMgr>("UserHeadGenerateMgr");
    UniverseClasses::AddData<UserRankNameIconDataMgr>("UserRankNameIconDataMgr");
    UniverseClasses::AddData<UserRankNameIconDataMgr>("LoadingUserRankNameIconDataMgr");
    UniverseClasses::AddBusiness<ObserveUserInfoBusiness>("ObserveUserInfoBusiness");
    Ports::PlayerExpMgr::GetExp = [](int level) -> std::optional<int> {
        const PlayerExpData* const row = PlayerExpMgr::Instance().Get(level);
        return row ? std::optional(row->exp) : std::nullopt;
    };
}
