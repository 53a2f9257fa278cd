/*
 * Loads the kill broadcast styles, works out which are unlocked and which is chosen, and shows
 * them in a panel. A choice always travels through the setting: the panel or the honors handler
 * sets its value, the listener hands the style to curItem_, and that context's callbacks move
 * IsUse from the old style to the new one. The event raised there makes the panel refresh its
 * rows. The style objects are shared, so the panel reads the same flags that the business changes.
 */
#include "lobby/main/broadcasts/kill_broadcasts.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/settings/setting_mgr.h"
#include "lobby/main/events.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/role/events.h"

using namespace GameUI;

FIELDS(ItemKillBroadcastStaticData, FIELD(id), FIELD(lstHonorID), FIELD(summary), FIELD(describe),
       FIELD(iconPath))
FIELDS(ItemKillBroadcastAssetData, FIELD(lstItemKillBroadcastData))

static auto& Setting() { return SettingMgr::Instance().CurrentSetting().KillBroadcast; }
// The panel saves the choice under this key. The plain SettingKillBroadcast is only read here, as
// the fallback when this key has no value.
static std::string ChosenKey() { return SettingHelper::GetKey(PrefsDefine::SettingKillBroadcast); }

std::string ItemKillBroadcastStaticData::Summary() const { return LocalText(summary); }
std::string ItemKillBroadcastStaticData::Describe() const { return LocalText(describe); }

bool ItemKillBroadcastStaticData::HasHonorID(int honor) const {
    return std::find(lstHonorID.begin(), lstHonorID.end(), honor) != lstHonorID.end();
}

void ItemKillBroadcastDataMgr::OnLoad() {
    const auto table = ResourcesMgr::Instance().GetRes<ItemKillBroadcastAssetData>(
        "Assets/EditorResources/configs/Item/KillBroadcast/ItemKillBroadcastAsset.asset");
    // A missing table leaves items_ empty, a case that OnPushLsHeadgearData allows for.
    if (!table) return GameLogging::Error("The kill broadcast table is missing");
    for (const auto& row : table->lstItemKillBroadcastData) items_.push_back(make<ItemKillBroadcast>(row));
    if (!items_.empty()) items_.front()->IsActive = true;
}

Ref<ItemKillBroadcast> ItemKillBroadcastDataMgr::GetItemKillBroadcast(int id) const {
    for (const auto& item : items_)
        if (item->StaticData.id == id) return item;
    return nullptr;
}

// Searches in table order, so an honor listed by two rows finds the earlier one only.
Ref<ItemKillBroadcast> ItemKillBroadcastDataMgr::GetItemKillBroadcastByHonorID(int honor) const {
    for (const auto& item : items_)
        if (item->StaticData.HasHonorID(honor)) return item;
    return nullptr;
}

void ItemKillBroadcastDataMgr::SetItemKillBroadcastActive(const std::vector<int>& honors) {
    // Locks everything but the first style before unlocking, so a style whose honor is gone from
    // the list is locked again.
    for (const auto& item : items_) item->IsActive = item == items_.front();
    for (const int honor : honors)
        if (const auto item = GetItemKillBroadcastByHonorID(honor)) item->IsActive = true;
}

void ItemKillBroadcastBusiness::OnStart() {
    // Subscribed before the first OnPushLsHeadgearData, so that the value set there already
    // reaches the listener.
    Setting().AddListener(whileRunning.bind<&ItemKillBroadcastBusiness::OnSettingKillBroadcast>(this));
    Listen<&ItemKillBroadcastBusiness::OnPushLsHeadgearData>(LobbyEvent::LOBBY_OnPushLsHeadgearData);
    OnPushLsHeadgearData();
}

// An id that is not in the table leaves the current style as it is.
void ItemKillBroadcastBusiness::OnSettingKillBroadcast(int id) {
    if (const auto item = ItemKillBroadcastDataMgr::Instance().GetItemKillBroadcast(id))
        curItem_.SetContext(item);
}

void ItemKillBroadcastBusiness::OnPushLsHeadgearData() {
    ItemKillBroadcastDataMgr& styles = ItemKillBroadcastDataMgr::Instance();
    styles.SetItemKillBroadcastActive(CustomServerManager::Instance().lsHeadgear);
    // Each player keeps their own style, as long as they have the honor for it.
    const int preset = SettingMgr::Instance().SettingData().killbroadcast,
              previousId =
                  PrefsDataManager::ReadInt(PrefsDefine::SettingKillBroadcast, preset),   // the device's
        id = PrefsDataManager::ReadInt(ChosenKey(), previousId);
    const Ref<ItemKillBroadcast> style = styles.GetItemKillBroadcast(id);
    // The preset needs no honor. With preset 1, 3 stored for the device and nothing for the
    // player, id is 3; if style 3 is locked, the first style is set instead. The check for an
    // empty list keeps front() from being called on it.
    const bool isOwned = id == preset || (style && style->IsActive) || styles.LstItemKillBroadcast().empty();
    Setting().SetValue(isOwned ? id : styles.LstItemKillBroadcast().front()->StaticData.id);
}

void ItemKillBroadcastBusiness::OnSetItemKillBroadcast(ItemKillBroadcast* item) {
    item->IsUse = true;
    Raise(LobbyKillBroadcastEventDefine::RefreshKillBroadcastList);
}

void LobbyBroadcastPanel::BroadcastListItemBusiness::OnRefresh() {
    item_ = Entry(ItemKillBroadcastDataMgr::Instance().LstItemKillBroadcast()).get();
    expireText->SetText(item_->StaticData.Summary());
    cardImage->SetSpriteAsync(item_->StaticData.iconPath);
    RefreshItemState();
    // Selecting the row in use also fills the details, as OnSelected passes its style to SetItem.
    if (item_->IsUse) panel.listContent->SelectAtIndex(Index());
}

void LobbyBroadcastPanel::BroadcastListItemBusiness::OnSelected(bool selected) {
    selectImage->SetActive(selected);
    if (!selected || !item_) return;
    panel.SetItem(item_);
    RefreshItemState();
}

void LobbyBroadcastPanel::BroadcastListItemBusiness::RefreshItemState() {
    // A chosen style that has been locked again does not count as in use.
    const bool isInUse = item_->IsUse && item_->IsActive;
    activeImage->SetActive(isInUse);
    bgImage->SetActive(!isInUse);
    stateText->SetText(LocalText(isInUse           ? "KillVoice.Using"
                                 : item_->IsActive ? "KillVoice.Own"
                                                   : "Rune.NotOwn"));
}

void LobbyBroadcastPanel::OnShow() {
    Listen<&LobbyBroadcastPanel::OnRefreshKillBroadcastList>(
        LobbyKillBroadcastEventDefine::RefreshKillBroadcastList);
    listContent->Show(ItemKillBroadcastDataMgr::Instance().LstItemKillBroadcast());
}

void LobbyBroadcastPanel::SetItem(const Ref<ItemKillBroadcast>& item) {
    item_ = item;
    nameText->SetText(item->StaticData.Summary());
    descText->SetText(item->StaticData.Describe());
    useButton->SetActive(item->IsActive && !item->IsUse);
}

void LobbyBroadcastPanel::OnUseButton() {
    if (!item_) return;
    useButton->SetActive(false);
    // Saved as well as set: the next push of honors reads the stored id again and would otherwise
    // return to the earlier style.
    PrefsDataManager::WriteData(ChosenKey(), item_->StaticData.id);
    Setting().SetValue(item_->StaticData.id);
}
