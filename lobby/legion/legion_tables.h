#pragma once
#include "core/assets/table_mgr.h"
#include <map>

// What a legion of a level may and what it costs.
struct LegionItemData {
    int level = 0;
    int maxActive = 0;       // activity in all that the next level needs
    int memberCount = 0;     // it may have so many
    int mailCount = 0;       // to all members, that a member sends for nothing
    int upgradeEMoney = 0;   // funds for this level; for the first one diamonds of who founds it
    float lmoneyAward = 0;   // what battles bring more of legion gold, as a part of one
    HAS_FIELDS;
};
struct LegionItemDataObject {
    LegionItemData legionItemData;
    HAS_FIELDS;
};
struct LegionItemDataMgr : RowFilesMgr<LegionItemDataMgr, &LegionItemDataObject::legionItemData> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/LegionItem/item_{0}.asset",
                                *missing = "";
    // Null: there is no such level.
    const LegionItemData* GetLegionItemById(int level) { return Get(level); }
    static int MemberCount(int level) {
        const LegionItemData* const item = Instance().GetLegionItemById(level);
        return item ? item->memberCount : 0;
    }
};

// What a rank in a legion is called.
struct LegionMemberItemData {
    std::string memberName;
    HAS_FIELDS;
    std::string MemberName() const;   // in the player's language
};
struct LegionMemberItemDataObject {
    LegionMemberItemData legionMemberItemData;
    HAS_FIELDS;
};
struct LegionMemberItemDataMgr
    : RowFilesMgr<LegionMemberItemDataMgr, &LegionMemberItemDataObject::legionMemberItemData> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/LegionMember/item_{0}.asset",
                                *missing = "";
    static std::string MemberName(int job);   // empty: there is no such rank
};

// The badges that a legion can have: from 1 on, without gaps.
struct LegionBadgeItemData {
    std::string iconPath;
    HAS_FIELDS;
};
struct LegionBadgeItemDataObject {
    LegionBadgeItemData badgeItemData;
    HAS_FIELDS;
};
struct LegionBadgeIdData {
    std::vector<int> legionBadgeItemId;
    HAS_FIELDS;
};
struct LegionBadgeIdDataObject {
    LegionBadgeIdData legionBadgeIdData;
    HAS_FIELDS;
};
class LegionBadgeItemDataMgr
    : public RowFilesMgr<LegionBadgeItemDataMgr, &LegionBadgeItemDataObject::badgeItemData> {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/Item/LegionBadge/item_{0}.asset",
                                *missing = "";
    static std::string IconPath(int badge);          // empty: there is no such one
    static std::string IconPathOrFirst(int badge);   // the first one in its place
    int Count();

private:
    int count_ = 0;
};

// What a mail to all members costs, by how many the member has paid for; the last one for all that follow.
struct LegionEmailItemData {
    int emoney = 0;
    HAS_FIELDS;
};
struct LegionEmailItemDataObject {
    LegionEmailItemData emailItemData;
    HAS_FIELDS;
};
struct LegionEmailItemDataMgr
    : RowFilesMgr<LegionEmailItemDataMgr, &LegionEmailItemDataObject::emailItemData> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/LegionEmail/item_{0}.asset",
                                *missing = "";
    const LegionEmailItemData* GetLegionEmailItemById(int step) { return Get(step); }
};

// What it costs to get new goods into the legion's shop.
struct LegionShopRefreshData {
    int refreshNumber = 0;
    HAS_FIELDS;
};
struct LegionShopRefreshDataObject {
    LegionShopRefreshData legionShopRefreshData;
    HAS_FIELDS;
};
struct LegionShopRefreshDataMgr
    : RowFilesMgr<LegionShopRefreshDataMgr, &LegionShopRefreshDataObject::legionShopRefreshData> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/LegionRefresh/item_{0}.asset",
                                *missing = "";
    const LegionShopRefreshData* GetLegionShopRefreshItemById(int id) { return Get(id); }
};
constexpr int LastPriceStep = 5;   // of both

// The rules of legions: a text for each section, from id 1 on.
enum class ELegionRuleType : int { CREATE, LEVEL, DONATE, JOB, SHOP, MONEY, ACTIVE, INVITE };
struct LegionRuleData {
    int id = 0;
    std::string type, text;   // keys: what stands on the tab, and behind it
    HAS_FIELDS;
};
struct LegionRuleDataObject {
    std::vector<LegionRuleData> legionRuleDataList;
    HAS_FIELDS;
};
struct LegionRuleDataMgr
    : TableMgr<LegionRuleDataMgr, &LegionRuleDataObject::legionRuleDataList, &LegionRuleData::id> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/LegionRule/LegionRule.asset",
                                *missing = "There are no rules for legions: {0}";
    static constexpr bool lastCounts = true;
    static void ShowRules(ELegionRuleType first);   // on the page that the player sees
};

// ---- Red envelopes

enum class LuckyMoneyType : int { EMoney = 1, Pebble };   // what is in one: diamonds or pebbles

// What a member may choose for the envelopes that he sends.
struct LegionLuckyMoneyLimitConfigData {
    int minPicee = 0, minSumNum = 0;   // shares, and what is in all of them
    int toActive = 0;                  // activity that each unit brings the legion
    int minLevelLimit = 0, maxLevelLimit = 0, minActiveLimit = 0, maxActiveLimit = 0;   // for who opens it
    int noVipCmoneyMaxPiece = 0, noVipCmoneyMaxSumNum = 0;   // without VIP: so many envelopes, so much in one
    HAS_FIELDS;
};
struct LegionLuckyMoneyLimitConfigDataObject {
    LegionLuckyMoneyLimitConfigData staticData;
    HAS_FIELDS;
};
class LegionLuckyMoneyLimitConfigDataMgr : public TDataSingleton<LegionLuckyMoneyLimitConfigDataMgr> {
public:
    const LegionLuckyMoneyLimitConfigData* GetItemData(LuckyMoneyType type);   // null, and the log says so

protected:
    void OnUnload() override { items_.clear(); }

private:
    std::map<LuckyMoneyType, LegionLuckyMoneyLimitConfigData> items_;
};

// Ready-made thanks for one.
struct LegionLuckyMoneyReplyData {
    std::string content;
    HAS_FIELDS;
};
struct LegionLuckyMoneyReplyDataObject {
    LegionLuckyMoneyReplyData staticData;
    HAS_FIELDS;
};
struct LegionLuckyMoneyReplyDataCountObject {
    int Count = 0;
    HAS_FIELDS;
};
class LegionLuckyMoneyReplyDataMgr
    : public RowFilesMgr<LegionLuckyMoneyReplyDataMgr, &LegionLuckyMoneyReplyDataObject::staticData> {
public:
    static constexpr const char
        *path = "Assets/EditorResources/configs/Item/LegionLuckyMoneyReply/item_{0}.asset",
        *missing = "";
    static std::string Content(int id);   // in the player's language; empty: there is no such one
    int GetItemCount();                   // -1: nobody knows

private:
    int count_ = -1;
};
