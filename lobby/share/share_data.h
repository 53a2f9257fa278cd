#pragma once
#include "base/singleton.h"
#include "core/app/intent.h"
#include "engine/render/texture.h"
#include "lobby/achievements/medals.h"
#include <map>

// What players can share as a picture. LobbySharePanel has a section for each kind.
enum class ShareType : int {
    None,
    RankUpgradeShare,
    RecordShare,
    HonorShare,
    ActivityShare,
    GetHeroShare,
    GetSkinShare,
    GetAlchemy,
    NamePlateMedal,
    EasterEggActive,
    CouponShare,
    FriendInvite,
    NamePlateUpgradeShare,
    LastSeasonBaseInfo,
    LastSeasonDetailInfo,
    NewSeasonAdvertise,
    BetGame,
    HeroBooking,
    FullScaleTask,
    BestWizardActive
};

inline constexpr PanelValue<ShareType> sharedKind{"Share"};

// The icon of the honor that the player views after a battle.
enum class ShareHonourIconType : int { None = -1, Godly, PentaKill, UltraKill, TripleKill, Mvp };
enum class EShareLogoPos : int { Unknown, LeftTop, RightTop };

// The data for a section.
struct ShareBaseData : Object {
    std::string userName;
};

struct ShareHonorData : ShareBaseData {
    Ref<Sprite> GloryImage;
    std::string moldName, results;   // the kind of battle; the result
    std::string scoreDes, battleHonorDes, rankLevel;
    std::string HonorTime;   // a sentence about the player's own honor; empty if there is none
    std::string skinIDPath, heroIconImagePath, headImagePath, headBoxImagePath;
    std::vector<bool> lsImgInfosState;   // badges in the section's order; empty if not in the battle
};

struct ShareActivityData : ShareBaseData {
    std::string shareImgPath;
    EShareLogoPos eLogoPos{};   // on that picture
};

struct ShareRankUpgradeData : ShareBaseData {
    int effect_Id = 0, rankLevel = 0;
    std::string rankIcon;
};

struct ShareGetHeroOrSkinData : ShareBaseData {
    std::string name, haveCount, Picture, Des;
    std::string FixedPos;   // the hero's best positions; for a skin, its hero
    int skinID = 0;
};

struct ShareGetAlchemyData : ShareBaseData {
    int GetAlchemyNumber = 0;
};

struct ShareGotMedalData : ShareBaseData {
    std::optional<::MedalData> medalData;
};

struct ShareCouponData : ShareBaseData {
    int coupon = 0;
};

struct ShareFriendInviteData : ShareBaseData {
    std::string shareImgPath;       // empty: the card's own picture
    Ref<Texture> shareInviteCode;   // for other players' cameras
    std::string inviteCode;
};

// Passes the data to the panel.
class ShareManage : public TSingleton<ShareManage> {
public:
    std::map<ShareType, Ref<ShareBaseData>> DicShareData;
    ShareHonourIconType shareHonourIconType = ShareHonourIconType::None;

    template <class T> Ref<T> GetShareHonorData(ShareType type) const {   // null if there is none
        const auto found = DicShareData.find(type);
        return found == DicShareData.end() ? nullptr : dynamic_cast<T*>(found->second.get());
    }

    // Opens the panel with this record only.
    static void Open(ShareType type, const Ref<ShareBaseData>& data);
    static void Open(ShareType type);                                        // with the records already there
    static Ref<Sprite> GetShareHonourIconSprite(ShareHonourIconType type);   // null if it has none

    void Dispose() override {
        TSingleton::Dispose();
        DicShareData.clear();
    }
};
