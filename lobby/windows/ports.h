#pragma once
#include "core/app/port.h"
#include "core/panels/windows/window_structs.h"
#include <optional>

namespace GameUI {
class UIImage;
}

// TODO: what the lobby's windows ask of features that aren't built yet; see core/app/port.h. Each is named as
// the feature names it. Whoever builds the feature calls it in place of the port, which then goes.
namespace WindowSources {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

// TODO(items)
enum class PropTypeID : int {
    Special = 1,
    MoneyCard,
    ExpCard,
    NormalItem,
    RuneRelative,
    HeroEpCard,
    SkinEpCard,
    HeroExCard,
    SkinExCard,
    Gift,
    Vip,
    HeadBox,
    VoicePackageExCard,
    PetExchange,
    NpBox,
    NpDecorate,
    EyeSkin,
    EyeSkinEpCard = 19,
    PetEpCard
};
struct PropItemData {
    enum { UseInBag = 1, OptionalReward = 12 };   // UseType
    int ID = 0;
    std::string Name, IconPath, Description;
    PropTypeID TypeID{};
    int UseType = 0;
    std::string SubTypeString, HeroAndSkinId, BuyNumber;   // of an optional reward, with commas between them
    bool SpecialShow = false;
};
struct PropItemDataMgr {
    PORT(PropItemDataMgr, GetPropItemById, const PropItemData*(int id));
};
struct PropManager {
    struct Prop {
        int Item, ItemCount;   // its place in the bag, as the server numbers it
    };
    PORT(PropManager, GetPropByItemId, std::optional<Prop>(int id));   // none: he has no such item
};
// What the bag is to use, in LOBBY_USEITEM_BEFORESEND and LOBBY_USEITEM_BEFORESEND_Multi.
struct LobbyBagItemViewData {
    int ItemType = 0, ItemId = 0;
    const PropItemData* Data = nullptr;
    int Count = 0, Level = 0, UseType = 0, GoingToUseNum = 0;
};
// The rewards of which the player takes one.
struct GoodsTypeData {
    int id = 0;
    PropTypeID typeId{};
    std::string iconPath, name, des;
    int number = 0;
    bool isSelect = false;
};
struct PropOptionalRewardHelp {
    PORT(PropOptionalRewardHelp, AddPropOptionalItems,
         void(const std::string& types, const std::string& ids, const std::string& counts));
    PORT(PropOptionalRewardHelp, SetPropServerId, void(int id));
    PORT(PropOptionalRewardHelp, GetPropServerId, int());
    PORT(PropOptionalRewardHelp, GetPropOptionalItemsCount, int());
    PORT(PropOptionalRewardHelp, GetGoodsTypeDatas, GoodsTypeData*(int index));
    PORT(PropOptionalRewardHelp, RestGoodsTypeDataSelectState, void());
    PORT(PropOptionalRewardHelp, CheckIsSelectState, bool());   // one of them is selected
};
struct GetSizeDataMgr {
    PORT(GetSizeDataMgr, GetScaleByTypeId, std::optional<float>(int key));
};
struct PetItemData {
    std::string Name, HeadPath, Descripts;
};
struct PetItemDataMgr {
    PORT(PetItemDataMgr, GetPetItemData, const PetItemData*(int id));
};

// TODO(runes)
struct RuneItemData {
    int Level = 0;
    std::string Name, Description, IconPath;
};
struct RuneItemDataMgr {
    PORT(RuneItemDataMgr, GetRuneItemData, const RuneItemData*(int id));
};

// TODO(shop)
struct VoiceItemData {
    std::string Name, IconPath, Description;
};
struct VoiceItemDataMgr {
    PORT(VoiceItemDataMgr, GetVoiceItemData, const VoiceItemData*(int id, int kind));
};

// TODO(seasons)
struct LadderDataManager {
    struct Reward {
        int index, ladderLevel;
    };
    PORT(LadderDataManager, GetRewardInfoByRankLevel, std::optional<Reward>(int rankLevel));
    PORT(LadderDataManager, IsReceived, bool(int index));
    PORT(LadderDataManager, SetRewardIndex, void(int index));
};
struct MedalData {
    std::string MedalName, MedalDes, MedalPath;
};
struct NamePlateMedalDataMgr {
    PORT(NamePlateMedalDataMgr, TakeMedal, std::optional<MedalData>());   // of completeMedalShowQueue
    PORT(NamePlateMedalDataMgr, HasMedals, bool());
    PORT(NamePlateMedalDataMgr, ClearMedals, void());
    PORT(NamePlateMedalDataMgr, SetInShow, void(bool));
};

// TODO(chat)
struct ChatTools {   // the refused words in a text
    PORT(ChatTools, CheckChatStringDes, std::vector<std::string>(const std::string& text));
};
// TODO(friends)
struct FriendInviteInfo {
    std::string uid, name, lookFace;   // the path of his head
    int level = 0;
};
struct FriendInviteMgr {
    PORT(FriendInviteMgr, GetFriendInviteInfoData, std::optional<FriendInviteInfo>());
};

// Windows that the lobby opens by itself. True: it has something to show, and has raised LOBBY_POP_SHOWWIND.
using PopUnit = Port<bool(const std::string& panelName)>;
struct LobbyActivityPopUnit {   // TODO(activities), like the weekly one
    PORT(LobbyActivityPopUnit, OnPop, bool(const std::string& panelName));
};
struct LobbyPerWeekPopUnit {
    PORT(LobbyPerWeekPopUnit, OnPop, bool(const std::string& panelName));
};
struct LobbyHeroBookingUnit {   // TODO(heroes)
    PORT(LobbyHeroBookingUnit, OnPop, bool(const std::string& panelName));
};
struct LobbyIntroducePopUnit {   // TODO(lobby)
    PORT(LobbyIntroducePopUnit, OnPop, bool(const std::string& panelName));
};
struct LobbyTournamentPopUnit {   // TODO(teams)
    PORT(LobbyTournamentPopUnit, OnPop, bool(const std::string& panelName));
};
#undef PORT
}   // namespace WindowSources
