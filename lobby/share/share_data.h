#pragma once
#include "base/singleton.h"
#include "engine/render/texture.h"
#include "lobby/achievements/medals.h"
#include <map>

// What players can show to others as a picture: LobbySharePanel has a section for each. It is opened with
// the number as its intent "Share".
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
// The sign of the honour that the player looks at after a battle.
enum class ShareHonourIconType : int { None = -1, Godly, PentaKill, UltraKill, TripleKill, Mvp };
enum class EShareLogoPos : int { Unknown, LeftTop, RightTop };

// What a section shows.
struct ShareBaseData : Object {
    std::string userName;
};
struct ShareHonorData : ShareBaseData {
    Ref<Sprite> GloryImage;
    std::string moldName, results;   // what kind of battle it was, and who won
    std::string scoreDes, battleHonorDes, rankLevel;
    std::string HonorTime;   // of the player's own honour; empty: he has none
    std::string skinIDPath, heroIconImagePath, headImagePath, headBoxImagePath;
    std::vector<bool> lsImgInfosState;   // his badges, in the order of the section's; empty: he wasn't there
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
    std::string FixedPos;   // what the hero is good for; of a skin its hero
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

// Brings them from where the player shares to the panel.
class ShareManage : public TSingleton<ShareManage> {
public:
    std::map<ShareType, Ref<ShareBaseData>> DicShareData;
    ShareHonourIconType shareHonourIconType = ShareHonourIconType::None;

    template <class T> Ref<T> GetShareHonorData(ShareType type) const {   // none: nobody has brought one
        const auto found = DicShareData.find(type);
        return found == DicShareData.end() ? nullptr : dynamic_cast<T*>(found->second.get());
    }
    // Opens the panel for this record; the table has all else.
    static void Open(ShareType type, const Ref<ShareBaseData>& data);
    static void Open(ShareType type);                                        // with the table as it is
    static Ref<Sprite> GetShareHonourIconSprite(ShareHonourIconType type);   // none: it has none

    void Dispose() override {
        TSingleton::Dispose();
        DicShareData.clear();
    }
};
