/*
 * Turns rows of the config assets into answers for the legion screens: rank names, badge icons,
 * rule tabs, envelope limits and ready-made replies. The static text lookups go through
 * Instance().Get and give an empty string where no row exists. The two counts and the envelope
 * limits are cached here once loaded, while a failed load is tried again at the next call.
 */
#include "lobby/legion/legion_tables.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/main/rule_panels.h"

FIELDS(LegionItemData, FIELD(level), FIELD(maxActive), FIELD(memberCount), FIELD(mailCount),
       FIELD(upgradeEMoney), FIELD(lmoneyAward))
FIELDS(LegionItemDataObject, FIELD(legionItemData))
FIELDS(LegionMemberItemData, FIELD(memberName))
FIELDS(LegionMemberItemDataObject, FIELD(legionMemberItemData))
FIELDS(LegionBadgeItemData, FIELD(iconPath))
FIELDS(LegionBadgeItemDataObject, FIELD(badgeItemData))
FIELDS(LegionBadgeIdData, FIELD(legionBadgeItemId))
FIELDS(LegionBadgeIdDataObject, FIELD(legionBadgeIdData))
FIELDS(LegionEmailItemData, FIELD(emoney))
FIELDS(LegionEmailItemDataObject, FIELD(emailItemData))
FIELDS(LegionShopRefreshData, FIELD(refreshNumber))
FIELDS(LegionShopRefreshDataObject, FIELD(legionShopRefreshData))
FIELDS(LegionRuleData, FIELD(id), FIELD(type), FIELD(text))
FIELDS(LegionRuleDataObject, FIELD(legionRuleDataList))
FIELDS(LegionLuckyMoneyLimitConfigData, FIELD(minPicee), FIELD(minSumNum), FIELD(toActive),
       FIELD(minLevelLimit), FIELD(maxLevelLimit), FIELD(minActiveLimit), FIELD(maxActiveLimit),
       FIELD(noVipCmoneyMaxPiece), FIELD(noVipCmoneyMaxSumNum))
FIELDS(LegionLuckyMoneyLimitConfigDataObject, FIELD(staticData))
FIELDS(LegionLuckyMoneyReplyData, FIELD(content))
FIELDS(LegionLuckyMoneyReplyDataObject, FIELD(staticData))
FIELDS(LegionLuckyMoneyReplyDataCountObject, FIELD(Count))

std::string LegionMemberItemData::MemberName() const { return LocalTextOr(memberName); }

std::string LegionMemberItemDataMgr::MemberName(int job) {
    // Job 0 and negative values are turned away before the table is asked.
    const LegionMemberItemData* const rank = job > 0 ? Instance().Get(job) : nullptr;
    return rank ? rank->MemberName() : "";
}

std::string LegionBadgeItemDataMgr::IconPath(int badge) {
    const LegionBadgeItemData* const item = badge > 0 ? Instance().Get(badge) : nullptr;
    return item ? item->iconPath : "";
}

std::string LegionBadgeItemDataMgr::IconPathOrFirst(int badge) {
    const std::string path = IconPath(badge);
    // A row with an empty path falls back too. The result is still empty if badge 1 has no icon
    // either.
    return path.empty() ? IconPath(1) : path;
}

int LegionBadgeItemDataMgr::Count() {
    // Zero doubles as "not counted yet", so an empty id list is looked up again on each call.
    if (!count_)
        if (const auto ids = ResourcesMgr::Instance().GetRes<LegionBadgeIdDataObject>(
                "Assets/EditorResources/configs/Item/LegionBadge/LegionBadgeIdData.asset"))
            count_ = int(ids->legionBadgeIdData.legionBadgeItemId.size());
    return count_;
}

void LegionRuleDataMgr::ShowRules(ELegionRuleType first) {
    const Ref<RuleTabData> rules = make<RuleTabData>();
    for (int id = 1; id <= int(Instance().All().size()); ++id)
        if (const LegionRuleData* const rule = Instance().Get(id)) {
            // Both lists grow together, so one index finds a tab's title and its content.
            rules->Type.push_back(LocalTextOr(rule->type));
            rules->Text.push_back(LocalTextOr(rule->text));
        }
    // The enum starts at 0 and the ids at 1, so SHOP (4) opens id 5. This needs ids without gaps,
    // because a missing row adds no tab: without id 2, DONATE (2) would land on id 4 instead of 3.
    rules->Index = int(first);
    rules->Title = LocalText("Title_Legion_Rule");
    GameUI::UIHelper::ShowPanel("LobbyRuleTabPanel", {ruleTabs = rules});
}

const LegionLuckyMoneyLimitConfigData* LegionLuckyMoneyLimitConfigDataMgr::GetItemData(LuckyMoneyType type) {
    if (const auto found = items_.find(type); found != items_.end()) return &found->second;
    // Any type but EMoney reads the Pebble table.
    const char* const name = type == LuckyMoneyType::EMoney ? "EMoney" : "Pebble";
    const auto file = ResourcesMgr::Instance().GetRes<LegionLuckyMoneyLimitConfigDataObject>(
        Format("Assets/EditorResources/configs/Item/LegionLuckyMoneyLimitConfig/item_{0}.asset", name));
    // std::map keeps its elements in place, so pointers handed out earlier stay valid when another
    // type is added. They end when OnUnload clears the map.
    if (file) return &items_.emplace(type, file->staticData).first->second;
    GameLogging::Error("The envelope limit table is missing: {0}", name);
    return nullptr;
}

std::string LegionLuckyMoneyReplyDataMgr::Content(int id) {
    const LegionLuckyMoneyReplyData* const reply = Instance().Get(id);
    return reply ? LocalTextOr(reply->content) : "";
}

int LegionLuckyMoneyReplyDataMgr::GetItemCount() {
    // Only a negative count means unknown here, so a loaded count of 0 is kept. The number comes
    // from item_Count.asset, next to the replies themselves.
    if (count_ < 0)
        if (const auto file =
                ResourcesMgr::Instance().GetRes<LegionLuckyMoneyReplyDataCountObject>(Format(path, "Count")))
            count_ = file->Count;
    return count_;
}
