#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

enum class GoodsType : int;
namespace GameUI {
class UIImage;
}

// What is shown and heard of a skin of a hero.
struct SkinItemData {
    int heroID = 0, id = 0;
    std::string name;   // a key; see below
    std::string skinCardPath, skinPicturePath, headSquareIconPath, skinSquareIconPath;
    // The hero's sounds in this skin, and what is heard when it is chosen.
    std::string skinSound, selectEvent, soundGrounp;
    // What is special about it: for each an icon, the key of a text, and a format that colours that text.
    std::vector<std::string> skinIdentityType, skinIdentityDes, skinIdentityColorFomat;

    // A small image over its pictures; see SkinItemTagPosRatiodataMgr.
    int skinTab = 0;   // 0: it has none
    std::string tagImg;
    std::vector<int> enviroment, skinTabPosType, skinTabSpecialPosType;   // the same number of each
    HAS_FIELDS;

    std::string Name() const;   // in the player's language
    void PlayVoice() const;     // what is heard when it is chosen
};
struct SkinItemDataObject {
    std::vector<SkinItemData> staticData;
    HAS_FIELDS;
};
class SkinItemDataMgr : public TableMgr<SkinItemDataMgr, &SkinItemDataObject::staticData, &SkinItemData::id>,
                        public IReLoad {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/Item/Skin/skinitems.asset",
                                *missing = "There is no skin {0}";
    static constexpr bool lastCounts = true;
    bool NeedLoad() const override { return true; }

    const SkinItemData* GetSkinItemData(int skinId) const { return Get(skinId); }   // null: there is none
    int Count() const { return int(All().size()); }
    static bool IsDefaultSkin(int skinId);   // of its hero

    // Tells the player that his friends have got what he gave them.
    static void WindowsGiveFriendsHintData(GoodsType store, int itemId, std::span<const MaybeText> friUids);
};

// Where the tag stands on a picture, as parts of its size.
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
    static constexpr const char
        *path = "Assets/EditorResources/configs/Item/SkinItemTag/SkinItemTagPosRatio_{0}.asset",
        *missing = "";
    enum Environment {   // which screen shows the skin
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

    // Shows a skin's tag at its place on a picture of that size; false: it has none, or, with a line in the
    // log, no place there.
    bool SetTargetImgPos(GameUI::UIImage& showTagImg, const SkinItemData* skin, const Vector2& parentSize,
                         int enviroment, bool specialPos = false);
};
