#pragma once
#include "core/assets/table_mgr.h"
#include "protocol/messages/legion_types.h"
#include <map>

// The limits and prices of one level of a legion.
struct LegionItemData {
    int level = 0;
    int maxActive = 0;       // total activity needed for the next level
    int memberCount = 0;     // limit for the number of members
    int mailCount = 0;       // free letters to all members a week, for each sender
    int upgradeEMoney = 0;   // price of this level, from the funds; level 1: diamonds from the founder
    float lmoneyAward = 0;   // extra legion gold from battles, as a fraction
    HAS_FIELDS;
};

struct LegionItemDataObject {
    LegionItemData legionItemData;
    HAS_FIELDS;
};

struct LegionItemDataMgr : RowFilesMgr<LegionItemDataMgr, &LegionItemDataObject::legionItemData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/LegionItem/item_{0}.asset";
    // Null if there is no such level.
    const LegionItemData* GetLegionItemById(int level) { return Get(level); }

    static int MemberCount(int level) {
        const LegionItemData* const item = Instance().GetLegionItemById(level);
        return item ? item->memberCount : 0;
    }
};

// The name of a rank in a legion.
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
    static constexpr const char* path = "Assets/EditorResources/configs/Item/LegionMember/item_{0}.asset";
    static std::string MemberName(int job);   // empty if there is no such rank
};

// The badges that a legion can have, numbered from 1 without gaps.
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
    static constexpr const char* path = "Assets/EditorResources/configs/Item/LegionBadge/item_{0}.asset";
    static std::string IconPath(int badge);          // empty if there is no such badge
    static std::string IconPathOrFirst(int badge);   // falls back to the first badge
    int Count();

private:
    int count_ = 0;
};

// The price of a member's nth paid letter to all members; the last price applies to all further ones.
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
    static constexpr const char* path = "Assets/EditorResources/configs/Item/LegionEmail/item_{0}.asset";
    const LegionEmailItemData* GetLegionEmailItemById(int step) { return Get(step); }
};

// The price of new goods in the legion's shop.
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
    static constexpr const char* path = "Assets/EditorResources/configs/Item/LegionRefresh/item_{0}.asset";
    const LegionShopRefreshData* GetLegionShopRefreshItemById(int id) { return Get(id); }
};

constexpr int LastPriceStep = 5;   // the last row of both price tables

enum class ELegionRuleType : int { CREATE, LEVEL, DONATE, JOB, SHOP, MONEY, ACTIVE, INVITE };

// The rules of legions: one section for each id, starting at 1.
struct LegionRuleData {
    int id = 0;
    std::string type, text;   // text keys of the tab's title and its content
    HAS_FIELDS;
};

struct LegionRuleDataObject {
    std::vector<LegionRuleData> legionRuleDataList;
    HAS_FIELDS;
};

struct LegionRuleDataMgr
    : TableMgr<LegionRuleDataMgr, &LegionRuleDataObject::legionRuleDataList, &LegionRuleData::id> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/LegionRule/LegionRule.asset";
    static constexpr bool lastRowWins = true;
    static void ShowRules(ELegionRuleType first);   // opens them at this section
};

// ---- Red envelopes

// The limits for sending red envelopes.
struct LegionLuckyMoneyLimitConfigData {
    int minPicee = 0, minSumNum = 0;   // minimum number of shares, minimum total
    int toActive = 0;                  // activity that the legion gains for each unit
    // The range of what a sender may require of takers.
    int minLevelLimit = 0, maxLevelLimit = 0, minActiveLimit = 0, maxActiveLimit = 0;
    int noVipCmoneyMaxPiece = 0, noVipCmoneyMaxSumNum = 0;   // without VIP: envelopes a day, amount in each
    HAS_FIELDS;
};

struct LegionLuckyMoneyLimitConfigDataObject {
    LegionLuckyMoneyLimitConfigData staticData;
    HAS_FIELDS;
};

class LegionLuckyMoneyLimitConfigDataMgr : public TDataSingleton<LegionLuckyMoneyLimitConfigDataMgr> {
public:
    const LegionLuckyMoneyLimitConfigData* GetItemData(LuckyMoneyType type);   // null if missing; logs it

protected:
    void OnUnload() override { items_.clear(); }

private:
    std::map<LuckyMoneyType, LegionLuckyMoneyLimitConfigData> items_;
};

// Ready-made replies to an envelope.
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
    static constexpr const char* path =
        "Assets/EditorResources/configs/Item/LegionLuckyMoneyReply/item_{0}.asset";
    static std::string Content(int id);   // in the player's language; empty if there is none
    int GetItemCount();                   // -1 if unknown

private:
    int count_ = -1;
};
