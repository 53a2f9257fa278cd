#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

enum class GoodsType : int;
namespace GameUI {
class UIImage;
}

// Pictures, sounds and texts of a hero's skin.
struct SkinItemData {
    int heroID = 0, id = 0;
    std::string name;   // a text key
    std::string skinCardPath, skinPicturePath, headSquareIconPath, skinSquareIconPath;
    // The hero's sounds with this skin, and the sound for selecting it.
    std::string skinSound, selectEvent, soundGrounp;
    // Special features: for each an icon, a text key, and a format that colors the text.
    std::vector<std::string> skinIdentityType, skinIdentityDes, skinIdentityColorFomat;

    // A small image over its pictures; see SkinItemTagPosRatiodataMgr.
    int skinTab = 0;   // 0: none
    std::string tagImg;
    std::vector<int> enviroment, skinTabPosType, skinTabSpecialPosType;   // all of the same length
    HAS_FIELDS;

    std::string Name() const;   // in the player's language
    void PlayVoice() const;     // the sound for selecting it
};

struct SkinItemDataObject {
    std::vector<SkinItemData> staticData;
    HAS_FIELDS;
};

class SkinItemDataMgr : public TableMgr<SkinItemDataMgr, &SkinItemDataObject::staticData, &SkinItemData::id>,
                        public IReLoad {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Skin/skinitems.asset";
    static constexpr bool lastRowWins = true;
    bool NeedLoad() const override { return true; }

    const SkinItemData* GetSkinItemData(int skinId) const { return Get(skinId); }   // null if there is none
    int Count() const { return int(All().size()); }
    static bool IsDefaultSkin(int skinId);   // of its hero

    // Tells the player that friends have received a gift.
    static void WindowsGiveFriendsHintData(GoodsType store, int itemId, std::span<const MaybeText> friUids);
};

// The tag's position on a picture, as fractions of its size.
struct SkinItemTagPosRatioData {
    int posType = 0;
    Vector2 posRatio;
    HAS_FIELDS;
};

struct SkinItemTagPosRatioDataObject {
    SkinItemTagPosRatioData staticData;
    HAS_FIELDS;
};

class SkinItemTagPosRatiodataMgr
    : public RowFilesMgr<SkinItemTagPosRatiodataMgr, &SkinItemTagPosRatioDataObject::staticData> {
public:
    static constexpr const char* path =
        "Assets/EditorResources/configs/Item/SkinItemTag/SkinItemTagPosRatio_{0}.asset";

    enum Environment {   // the screen that shows the skin
        HeroHandPanel = 1,
        LobbyBPHeroInfoPanel = 2,
        LobbyShopPanelHero = 3,
        LobbyShopPanelSkin = 4,
        MessageShopNewHandPanel = 5,
        LobbyPersonalInfoRecordPanel = 6,
        LobbyArenaSelectSkinPanel = 7,
        BattlePlayerHeroInfoPanel = 8,
        WindowGetHeroPanel = 9,
        LobbyDiscountShopPanel = 13,
        LobbyShopPanelRecommend = 14
    };

    // Shows a skin's tag at its place on a picture of that size. False if the skin has no tag, or no place
    // for it there, which is logged.
    bool SetTargetImgPos(GameUI::UIImage& showTagImg, const SkinItemData* skin, const Vector2& parentSize,
                         int enviroment, bool specialPos = false);
};
