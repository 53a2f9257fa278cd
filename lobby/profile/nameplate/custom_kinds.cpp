/*
 * Defines how portraits, frames, decorations, interests and emblems are ordered, when they count
 * as worn or locked, and what a tap on them does. CustomManager calls OnRefresh and then Sort, and
 * the rows ask IsWorn and IsUsable and pass taps to Choose. Choose sends a request to the lobby,
 * or leads from a locked thing to a purchase, a description or a hint. Decorations and interests
 * keep a local copy that changes as soon as the request is sent, and OnRefresh sets it back to
 * what the nameplate says. The other kinds look up the worn thing in the player's data whenever
 * they are asked.
 */
#include "lobby/profile/nameplate/custom_kinds.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/items/item_ids.h"
#include "lobby/items/prop_manager.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/nameplate/custom_tables.h"
#include "lobby/profile/profile_records.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/shop_business.h"
#include "lobby/shop/tabs/prop_goods.h"
#include "net/ask_lobby.h"
#include "protocol/messages/nameplate_types.h"
#include "protocol/messages/nameplates.h"

using namespace GameMsg;
using GameUI::Window;

namespace {
UserInfoManager& User() { return UserInfoManager::Instance(); }

// Gives an empty nameplate while the player's data is missing, so callers needn't test for null.
// The result is a reference into that data: read it at once and don't keep it.
const Nameplate& Plate() {
    static const Nameplate none;
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    return player ? player->Nameplate : none;
}

bool Has(const std::vector<int>& ids, int id) { return std::ranges::count(ids, id) > 0; }

// The ids that the table has, sorted by `key` of their rows.
template <class Find, class Key>
std::vector<int> InOrder(const std::vector<int>& ids, const Find& row, const Key& key) {
    std::vector<int> knownIds;
    // The pointer from `row` is the test itself, so an id without a row is dropped here. The sort
    // below can then dereference row(id), and so can the methods that get their ids from sortList.
    std::ranges::copy_if(ids, std::back_inserter(knownIds), row);
    // Stable, so ids with equal keys keep the order they came in. The emblems depend on this, as
    // their key is the same for all.
    std::ranges::stable_sort(knownIds, {}, [&](int id) { return key(*row(id)); });
    return knownIds;
}

// The item in the bag that unlocks it; 0 if there is none.
template <class Unlocks> int FindItem(const Unlocks& unlocks) {
    // The first match in the order of the bag wins. Slots whose item has no static data are passed
    // over.
    for (const auto& slot : PropManager::Instance().PlayerLobbyBag().ListSlots())
        if (const PropItemData* const item = slot->PropItem->StaticData(); item && unlocks(*item))
            return item->id;
    return 0;
}

void ShowHowToGet(CustomType kind, int id, int item) {
    // With item 0, IsUnlockActivity is false and LobbyHeadBoxDesPanel hides its button for using
    // the item.
    const PanelData data{.Id = id, .IsUnlockActivity = item != 0, .UnLockId = item, .Type = kind};
    GameUI::UIHelper::ShowPanel("LobbyHeadBoxDesPanel", {describedThing = data});
}

void Buy(GoodsType store, int id) {
    const ShopItem* const goods = ShopItemManager::Instance().GetTypeShopItemById(store, id);
    const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(id);
    // A tap does nothing if the store doesn't offer the id or the item table lacks it.
    if (!goods || !item) return;
    // The goods are copied into the callback, because it can run after this function has returned
    // and shouldn't depend on a pointer into the store's list.
    const auto buy = [bought = *goods, store](int currency, int count) {
        // Frames for portraits have their own purchase call, which takes the server's kind of
        // currency. Other stores go through the ordinary one.
        if (store != GoodsType::HeadBox) return PropGoods::BuyNormal(bought, currency, count);
        // A currency that the server has no counterpart for buys nothing.
        if (ToServer(currency) != BuyServerType::None)
            PropManager::BuyHeadBox(bought, ToServer(currency), count);
    };
    MessageBox::MessageBuyBox(
        *item, goods, {.buyTypeFlg = BuyType::Diamond, .panelStyle = BuyItemParameter::Panel::StyleNoneInput},
        buy);
}

// Buys a frame or decoration, or shows how to get it.
void Get(CustomType kind, GoodsType store, int id, int type) {
    // Here the item has the same id as the thing it unlocks. For portraits and their frames, the
    // item's intParam holds that id instead.
    const int item = FindItem([id](const PropItemData& each) { return each.id == id; });
    // An item in the bag goes before a purchase: for a sold decoration that the player already
    // holds as an item, the description opens with the button to use it, and the shop isn't
    // offered.
    if (item || type != CustomSource::Sold)
        ShowHowToGet(kind, id, item);
    else
        Buy(store, id);
}

// ---- Portraits

void WearHead(int head, const std::string& photo) {
    // Both fields go into one request. A listed portrait comes with an empty photo, and a photo
    // comes with CustomId and its storage key.
    AskLobbyInTurn<&NameplateChangeLookFaceRequest::LookFace,
                   &NameplateChangeLookFaceRequest::CustomLookFace>(head, photo);
}

class CustomWindowHead final : public CustomBase {
    enum Type { Activity = 2, Vip };   // 1: for everybody
    static const UserHeadData* Row(int id) { return UserHeadDataMgr::Instance().GetUserHeadData(id); }

public:
    std::vector<int> Sort() const override {
        // Tuples compare from left to right, and false sorts before true: the worn portrait, then
        // by type, within Activity the unlocked before the locked, then by sortId. For example, an
        // unlocked one with sortId 9 gives (true, 2, false, 9) and comes before a locked one with
        // (true, 2, true, 1).
        return InOrder(ItemIDDataMgr::Instance().UserHeadData(), Row, [this](const UserHeadData& head) {
            return std::tuple(!IsWorn(head.id), head.type, head.type == Activity && !IsUsable(head.id),
                              head.sortId);
        });
    }

    bool IsWorn(int id) const override { return id == User().LookFace.Value(); }

    bool IsUsable(int id) const override {
        const UserHeadData* const head = Row(id);
        return (head && head->type < Activity) || Has(LobbyPanelManager::UnlockHeadId, id);
    }

    // Needs an id that has a row, which holds for ids from Sort.
    std::string Picture(int id) const override { return Row(id)->headPath; }

    int UnlockingItem(int id) const override {
        return FindItem([id](const PropItemData& item) { return item.intParam == id; });
    }

    void Choose(int id) override {
        if (IsWorn(id)) return;
        const int type = Row(id)->type;
        if (type == Activity && !IsUsable(id)) return ShowHowToGet(CustomType::Head, id, UnlockingItem(id));
        // VIP portraits go by the player's VIP level here, not by IsUsable. The 0 means that no
        // item is offered to unlock them.
        if (type == Vip && User().vipLevel.Value() < 1) return ShowHowToGet(CustomType::Head, id, 0);
        WearHead(id, "");
    }
};

class CustomHead final : public CustomBase {   // photos
    // The result is dereferenced untested, so pass only ids that Sort has obtained from HeadId.
    static const UserHeadData& Row(int id) { return *UserHeadGenerateMgr::Instance().GetGenerateHead(id); }

public:
    std::vector<int> Sort() const override {
        std::vector<int> heads;
        // Photos are known by their storage keys, but the pages work with numbers, so HeadId
        // supplies an id for each photo.
        for (const std::string& photo : CustomServerManager::Instance().customHead)
            heads.push_back(HeadId(UserHeadGenerateMgr::CustomId, photo));
        // The key has just two values, so the worn photo moves to the front and the others keep
        // their order in customHead.
        std::ranges::stable_sort(heads, {}, [this](int id) { return !IsWorn(id); });
        return heads;
    }

    bool IsWorn(int id) const override { return id == User().LookFace.Value(); }
    bool IsUsable(int) const override { return true; }
    std::string Picture(int id) const override { return Row(id).headPath; }

    void Choose(int id) override {
        // The request names the photo by its storage key, together with CustomId. The id from
        // HeadId isn't sent.
        if (!IsWorn(id)) WearHead(UserHeadGenerateMgr::CustomId, Row(id).headPath);
    }
};

class CustomHeadBox final : public CustomBase {
    enum Type { Free, Shop, Vip, Activity };

    static const UserHeadBoxData* Row(int id) {
        return UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(id);
    }

public:
    CustomHeadBox() : CustomBase(GoodsType::HeadBox) {}

    std::vector<int> Sort() const override {
        // The worn frame first, then free ones, then those the player can use, then the locked
        // ones; sortId decides within a group.
        return InOrder(ItemIDDataMgr::Instance().UserHeadBoxData(), Row, [this](const UserHeadBoxData& box) {
            return std::tuple(!IsWorn(box.id), box.type != Free, !IsUsable(box.id), box.sortId);
        });
    }

    bool IsWorn(int id) const override { return id == User().HeadBox.Value(); }
    // Free frames are usable even though the player's list of frames may not contain them.
    bool IsUsable(int id) const override { return Row(id)->type == Free || Has(User().lsHeadBoxId, id); }
    std::string Picture(int id) const override { return Row(id)->headBoxPath; }

    int UnlockingItem(int id) const override {
        // Other types skip the search of the bag, so their description has no button for using an
        // item.
        if (Row(id)->type != Activity) return 0;
        return FindItem([id](const PropItemData& item) { return item.intParam == id; });
    }

    bool IsSold(int id) const override { return Row(id)->type == Shop; }

    void Choose(int id) override {
        if (IsWorn(id)) return;
        if (IsUsable(id)) {
            return AskLobbyInTurn<&NameplateChangeHeadFrameRequest::HeadFrame>(id);
        }
        // Free frames don't get this far, as they are usable. What remains is sold in the shop or
        // is explained in the description panel.
        const int type = Row(id)->type;
        if (type == Shop)
            Buy(store, id);
        else
            ShowHowToGet(CustomType::HeadBox, id, UnlockingItem(id));
    }
};

// ---- The nameplate

class CustomNameplate final : public CustomBase {
    static const CustomNameplateData* Row(int id) { return CustomNameplateMgr::Instance().Get(id); }

public:
    CustomNameplate() : CustomBase(GoodsType::Nameplate) {}

    std::vector<int> Sort() const override {   // the worn one, then the player's own, latest first
        return InOrder(CustomStaticManager::Instance().Ids().customNamePlateItemId.customNamePlateId, Row,
                       [this](const CustomNameplateData& frame) {
                           // A free frame that is neither worn nor in the player's list counts as
                           // not owned here, although IsUsable accepts it.
                           const bool isOwned = IsWorn(frame.id) || Owned(frame.id);
                           // The sign of sortId turns the order round for owned frames: 3 and 8
                           // become -3 and -8, so 8 comes first. Among the others, 3 comes before
                           // 8.
                           return std::tuple(!IsWorn(frame.id), !isOwned,
                                             isOwned ? -frame.sortId : frame.sortId);
                       });
    }

    bool IsWorn(int id) const override {
        const int wornId = Plate().FrameId;
        // FrameId 0 means that no frame has been chosen, and then a free frame counts as worn. A
        // tap on it therefore sends nothing.
        return id == wornId || (wornId == 0 && Row(id)->type == CustomSource::Free);
    }

    static bool Owned(int id) { return Has(CustomServerManager::Instance().lsCustomNp, id); }
    bool IsUsable(int id) const override { return Owned(id) || Row(id)->type == CustomSource::Free; }
    std::string Picture(int id) const override { return Row(id)->iconPath; }

    void Choose(int id) override {
        if (IsWorn(id)) return;
        if (!IsUsable(id)) return Get(CustomType::NameplateBox, store, id, Row(id)->type);
        // Nothing changes locally. The mark moves when CustomBusiness::OnFrame refreshes the page.
        AskLobbyInTurn<&NameplateChangeNpFrameRequest::NpFrame>(id);
    }
};

class CustomNpDecorate final : public CustomBase {
    std::vector<int> decorations_;   // worn, including unconfirmed changes
    static const CustomNpDecorateData* Row(int id) { return CustomNpDecorateMgr::Instance().Get(id); }

public:
    CustomNpDecorate() : CustomBase(GoodsType::HotSell) {}

    std::vector<int> Sort() const override {   // worn ones first, or those that belong to the frame
        const Nameplate& plate = Plate();
        return InOrder(CustomStaticManager::Instance().Ids().customNpDecorateId.customNpDecorateItemId, Row,
                       [&](const CustomNpDecorateData& row) {
                           const bool first =
                               plate.Decorate.empty()
                                   ? row.nPId == plate.FrameId
                                   : std::ranges::count(plate.Decorate, row.id, &NpDecorateData::Id) > 0;
                           // As with frames, the leading group runs from the highest sortId down
                           // and the rest from the lowest up.
                           return std::tuple(!first, first ? -row.sortId : row.sortId);
                       });
    }

    bool IsWorn(int id) const override { return Has(decorations_, id); }

    bool IsUsable(int id) const override {
        const CustomNpDecorateData& row = *Row(id);
        const int frame = Plate().FrameId;
        // Usable in three cases: the player owns it, it is free and no frame is chosen, or it
        // belongs to the current frame and isn't a sold one. With frame 12, an unsold decoration
        // whose nPId is 12 is usable without being owned, while a free one whose nPId is 5 is
        // locked unless owned.
        return Has(CustomServerManager::Instance().lsCustomNpDecorates, id) ||
               (frame == 0 && row.type == CustomSource::Free) ||
               (row.nPId == frame && row.type != CustomSource::Sold);
    }

    std::string Picture(int id) const override { return Row(id)->nPDecoratePath; }

    void Choose(int id) override {
        const CustomNpDecorateData& row = *Row(id);
        const bool isWorn = IsWorn(id);   // it stays when another frame is chosen, and can still be taken off
        if (!isWorn && !IsUsable(id)) return Get(CustomType::DecorationBox, store, id, row.type);
        // The limit holds only for putting on, so a player who has reached it can still take one
        // off.
        if (!isWorn && decorations_.size() >= maxDecorations) return Window::Hint("Msg_DecorateLimit");
        using Request = NameplateChangeDecorateRequest;
        // A request sets one position, and id 0 empties it. If it can't be sent, the local copy
        // stays as it was.
        if (!AskLobby<&Request::Pos, &Request::Id>(row.partsType, isWorn ? 0 : id)) return;
        // Changed without waiting for the lobby, so that the next tap already counts this one
        // towards the limit.
        if (isWorn)
            std::erase(decorations_, id);
        else
            decorations_.push_back(id);
        // Redraws the rows without sorting again, so things keep their places under the player's
        // finger. The list is a weak reference and is null when its page is gone.
        if (list) list->RefreshAll();
    }

    void OnRefresh() override {
        // IsWorn reads this copy, so it must be rebuilt before the page looks for the worn things.
        decorations_.clear();
        for (const NpDecorateData& decoration : Plate().Decorate) decorations_.push_back(decoration.Id);
    }
};

// ---- Emblems

class CustomGeneralCamp final : public CustomBase {
public:
    std::vector<int> Sort() const override {
        return InOrder(
            GeneralCampDataMgr::GetGeneralCampIdData(),
            [](int id) { return GeneralCampDataMgr::Instance().Need(id); },
            [](const GeneralCampData&) { return 0; });
    }

    bool IsWorn(int id) const override {
        // While the player's data is missing, no emblem counts as worn.
        const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
        return player && player->Headgear() == id;
    }

    bool IsUsable(int id) const override { return Has(CustomServerManager::Instance().lsHeadgear, id); }

    void Choose(int id) override {
        using enum HeadgearAction;
        // A worn emblem passes even if it isn't in lsHeadgear, so it can be taken off.
        if (!IsWorn(id) && !IsUsable(id)) return Window::Hint("Legion.Name.NotGet");
        // A tap on the worn emblem takes it off, and a tap on another puts that one on.
        AskLobbyInTurn<&UserActiveHeadgearRequest::GeneralCampId, &UserActiveHeadgearRequest::Type>(
            id, IsWorn(id) ? TakeOff : PutOn);
    }
};
}   // namespace

std::vector<int> CustomNpInterestLabel::Sort() const {
    // Chosen interests aren't moved to the front, so a refresh leaves the rows where they were.
    return InOrder(
        CustomStaticManager::Instance().Ids().customNpInterestLabelId.customNpInterestLabelId,
        [](int id) { return CustomNpInterestMgr::Instance().Get(id); },
        [](const CustomNpInterestLabelData& label) { return label.sortId; });
}

void CustomNpInterestLabel::Choose(int id) {
    // Works on a copy, so that countList stays unchanged if the limit is reached or the request
    // can't be sent.
    auto interests = countList;
    // Erasing doubles as the test: with 4 and 9 chosen, a tap on 9 removes it and leaves 4, while
    // a tap on 6 removes nothing and so adds 6.
    if (!std::erase(interests, id)) {
        if (interests.size() >= maxInterests) return Window::Hint("NamePlate.InterestNumLimit");
        interests.push_back(id);
    }
    NameplateChangeInterestRequest request;
    // The request carries the whole list, not just the interest that was tapped.
    request.Interest = interests;
    request.HasInterest = true;   // even if it is empty
    if (!AskLobby(request)) return;
    countList = interests;
    // Other rows change too: reaching the limit greys those that aren't chosen, and dropping below
    // it makes them available again.
    if (list) list->RefreshAll();
}

// Replaces choices that the lobby hasn't confirmed with those on the nameplate.
void CustomNpInterestLabel::OnRefresh() { countList = Plate().Interests; }

// CustomManager::Kind uses at(), which throws for a missing key, so a kind that a page or row asks
// for must be listed here.
std::map<CustomType, Ref<CustomBase>> MakeCustomKinds() {
    return {{CustomType::HeadBox, make<CustomHeadBox>()},
            {CustomType::Head, make<CustomWindowHead>()},
            {CustomType::HeadCustom, make<CustomHead>()},
            {CustomType::NameplateBox, make<CustomNameplate>()},
            {CustomType::DecorationBox, make<CustomNpDecorate>()},
            {CustomType::InterestLable, make<CustomNpInterestLabel>()},
            {CustomType::GeneralCamp, make<CustomGeneralCamp>()}};
}
