/*
 * Makes the players' profiles known to the rest of the program: their UI components, their tables
 * and data holders, and the business that fetches other players' records. It also fills the port
 * through which other code asks for a level's experience without including the profile's tables.
 */
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "engine/template.h"
#include "lobby/lobby_module.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/nameplate_cards.h"
#include "lobby/profile/np_score_tables.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/profile/observe_user_info_business.h"
#include "lobby/profile/photos/photo_area.h"
#include "lobby/profile/photos/storage_signing.h"
#include "lobby/profile/rank_names.h"
#include "lobby/profile/society.h"

using namespace GameUI;

void RegisterProfile() {
    RegisterStorageSigning();
    RegisterNameplate();
    RegisterProfileInfo();
    RegisterPhotos();
    RegisterComponents<UINameBar, UIPlayVoice, UINamePlate, UINamePlateInvite, UINamePlateRefloat>();
    // Registered by hand because the name for the UI differs from the name of the class.
    RegisterComponent<UIPhotoAreaBase>("UIPhotoArea");
    RegisterComponents<UIPhotoForm, UIPhotoArea_1x3>();
    UniverseClasses::Add<BattleStatisticsManager, ClickGoodLevelDataMgr, NpScoreGetDataMgr,
                         NpScoreIconDataMgr, NpScoreRewardDataMgr, ObserveUserInfoMgr, PlayerExpMgr,
                         SocietyMgr, StatusBehaviorDataMgr, SummonUpgradeDataMgr, UserHeadGenerateMgr,
                         UserRankNameIconDataMgr>();
    // The same class again, under a second name.
    UniverseClasses::Add<UserRankNameIconDataMgr>("LoadingUserRankNameIconDataMgr");
    UniverseClasses::Add<ObserveUserInfoBusiness>();
    // A level without a row gives an empty optional rather than 0, so the caller can tell the two
    // apart.
    Ports::PlayerExpMgr::GetExp = [](int level) -> std::optional<int> {
        const PlayerExpData* const row = PlayerExpMgr::Instance().Get(level);
        return row ? std::optional(row->exp) : std::nullopt;
    };
}
