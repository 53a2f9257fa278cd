/*
 * Holds what the player owns and what is marked as new, and connects the kinds with the lists on
 * their pages. CreateView ties a list to its kind when a page opens, and OnRefresh repeats the
 * update after changes. Both first let the kind drop unconfirmed choices, then sort, show and
 * select the worn thing. Rows find their id in sortList, draw its state and pass taps to the kind.
 * Selecting a row clears its new mark and announces that red points may have changed. Init must
 * come before any use of the pages.
 */
#include "lobby/profile/nameplate/custom_manager.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/items/events.h"
#include "lobby/items/prop_manager.h"
#include "lobby/profile/events.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/nameplate/custom_kinds.h"
#include "lobby/profile/rank_names.h"
#include "lobby/profile/society.h"
#include "lobby/shop/shop_items.h"

using namespace GameUI;

// ---- What the player has

void CustomServerManager::AddNew(CustomType kind, int id) {
    // Keeps the marks free of duplicates.
    if (!IsNew(kind, id)) new_.emplace_back(kind, id);
}

bool CustomServerManager::RemoveNew(CustomType kind, int id) {
    return std::erase(new_, std::pair(kind, id)) > 0;
}

bool CustomServerManager::IsNew(CustomType kind, int id) const {
    return std::ranges::count(new_, std::pair(kind, id)) > 0;
}

void CustomServerManager::SetCustomHeads(std::vector<std::string> photos, bool withPresent) {
    const UserHeadData* const head =
        UserHeadGenerateMgr::Instance().GetGenerateHead(UserInfoManager::Instance().LookFace.Value());
    // Goes to the front, and only if the portrait in use is a photo that the list lacks.
    if (withPresent && head && !std::ranges::count(photos, head->headPath))
        photos.insert(photos.begin(), head->headPath);
    // Comes after the insertion, so an empty path added above is dropped as well.
    std::erase(photos, "");
    customHead = std::move(photos);
}

bool CustomServerManager::GetIsOpenCustomState() {
    const RankConfig* const rules = UserRankNameIconDataMgr::Instance().GetRankConfig();
    const UserInfoManager& player = UserInfoManager::Instance();
    // Either level is enough. Without the rules, photos stay closed.
    return rules && (player.Level.Value() >= rules->GetIntParam(ERankConfigType::CustomHeadLevel) ||
                     player.vipLevel.Value() >= rules->GetIntParam(ERankConfigType::CustomHeadVipLevel));
}

void CustomServerManager::Clear() {
    lsHeadgear.clear();
    lsCustomNp.clear();
    lsCustomNpDecorates.clear();
    customHead.clear();
    new_.clear();
}

void UseFromBag(int itemId) {
    const Ref<LobbyItemSlot> slot = PropManager::Instance().GetPropByItemId(itemId);
    const PropItemData* const item = slot ? slot->PropItem->StaticData() : nullptr;
    if (!item) return;
    LobbyBagItemViewData row = LobbyBagItemViewData::Of(*slot, *item);
    Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND, row);
}

// ---- The pages

void CustomManager::Init() { pages_ = MakeCustomKinds(); }

static void Show(CustomBase& kind) {
    // Stored before the list is shown, as the rows look up their ids in it. It is updated even if
    // no page is open.
    kind.sortList = kind.Sort();
    const Ref<UIList> list = kind.list.get();
    if (!list) return;
    list->Show(kind.sortList);
    const auto worn = std::ranges::find_if(kind.sortList, [&](int id) { return kind.IsWorn(id); });
    // Without this, the old selection could stay on a position that now holds something else.
    if (worn == kind.sortList.end())
        list->UnSelect();
    else
        list->SelectAtIndex(int(worn - kind.sortList.begin()));
}

void CustomManager::CreateView(CustomType type, UIList& list) {
    CustomBase& kind = Kind(type);
    kind.list = &list;
    // Must precede Show, which asks IsWorn: decorations and interests answer from a copy that this
    // call rebuilds.
    kind.OnRefresh();
    Show(kind);
    if (kind.store != GoodsType::None) ShopItemManager::Instance().QueryShopStoreItemsData(kind.store);
}

void CustomManager::OnRefresh(CustomType type) {
    const auto kind = pages_.find(type);
    // A kind without a page is ignored here, whereas Kind would throw.
    if (kind == pages_.end()) return;
    kind->second->OnRefresh();
    Show(*kind->second);
}

bool CustomManager::HasNew(CustomType type) const {
    const CustomServerManager& player = CustomServerManager::Instance();
    // Sorts afresh, since sortList is empty until the page has been opened. A mark on an id that
    // the page wouldn't list doesn't count.
    return std::ranges::any_of(Kind(type).Sort(), [&](int id) { return player.IsNew(type, id); });
}

bool CustomManager::HasNew() const {
    using enum CustomType;
    // Marks on photos, interests and emblems aren't considered.
    return HasNew(Head) || HasNew(HeadBox) || HasNew(NameplateBox) || HasNew(DecorationBox);
}

// ---- Rows

CustomRow::CustomRow(CustomType kind, const char* newMark) : kind_(kind), newImage(this, newMark, optional) {}

void CustomRow::OnRefresh() {
    const CustomBase& kind = CustomManager::Instance().Kind(kind_);
    const auto shown = Entry(kind.sortList);
    id_ = shown ? *shown : 0;
    // The test of id_ comes first because the kinds look up a row for the id, and 0 stands for an
    // empty row in the list.
    const bool usable = id_ && kind.IsUsable(id_);
    headImage->SetActive(id_);
    if (id_)
        headImage->SetSpriteAsync(kind.Picture(id_),
                                  kind_ == CustomType::HeadCustom ? LoadType::Http : LoadType::Normal);
    UITools::SetGray(*headImage, !usable);
    signImage->SetActive(id_ && kind.IsWorn(id_));
    if (lockImage) lockImage->SetActive(id_ && !usable);
    if (newImage) newImage->SetActive(CustomServerManager::Instance().IsNew(kind_, id_));
}

void CustomRow::OnSelected(bool selected) {
    background->SetActive(selected);
    // RemoveNew is false if there was no mark, so the event is raised only when one has
    // disappeared.
    if (!selected || !CustomServerManager::Instance().RemoveNew(kind_, id_)) return;
    if (newImage) newImage->SetActive(false);
    Raise(LobbyEvent::REFRESH_CUSTOM_REDPOS);
}

void CustomRow::OnClick() {
    if (id_) CustomManager::Instance().Kind(kind_).Choose(id_);
}
