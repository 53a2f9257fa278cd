#pragma once
#include "base/clear.h"
#include "base/event_arg.h"
#include "base/fields.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "protocol/messages/player_states.h"

// Something that the server keeps for the player for a time or a number of battles: the effect of a card, a
// bonus, a penalty, a ban. Callers may keep the object: updates change it.
struct PropStatus : Object {
    PropStatus(int type, int timeBar, int effect1) : type(type), timeBar(timeBar), effect1(effect1) {}

    const int type;      // a PropStatusType
    int timeBar;         // remaining uses, or the end in seconds since 1970
    const int effect1;   // the strength; several statuses of one type may differ in it

    bool IsCounted() const {
        return type == PropStatusType::GoldTimes || type == PropStatusType::ExpTimes ||
               type == PropStatusType::FirstWin;
    }
    std::int64_t SurplusTimes() const;   // remaining uses or seconds; 0 once it is over
};

// The player's statuses, in the order in which they were added. Only the server removes one.
class PropStatusManager : public TDataSingleton<PropStatusManager>, public IClear {
public:
    const std::vector<Ref<::PropStatus>>& PropStatus() const { return statuses_; }
    Ref<::PropStatus> GetPropStatusByType(int type) const;   // the first one; null if there is none
    Ref<::PropStatus> GetPropStatusByType(int type, int effect1) const;

    void AddPropStatus(int type, int timeBar, int effect1);   // updates an existing one
    void DeletePropStatus(int type);                          // the first one

    std::int64_t GetPropStatusSurplusTime(int type, int effect1) const;
    bool IsBanned() const { return Has(PropStatusType::ChatBan); }
    bool MayWrite() const;   // in chats; if not, the player is told when the ban ends
    bool IsBanWar() const { return Has(PropStatusType::BattleBan); }
    int GetPunishTime() const;   // end of the ban from playing, in seconds since 1970; 0 if there is none

    void Clear() override { statuses_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    bool Has(int type) const;
    std::vector<Ref<::PropStatus>> statuses_;
};

// Not used yet. How a status is shown.
struct PropStatusItemData {
    int id = 0;   // its type
    int posId = 0;
    std::string iconName, tipId;
    HAS_FIELDS;
};

struct PropStatusItemDataObject {
    PropStatusItemData staticData;
    HAS_FIELDS;
};

struct PropStatusItemMgr : RowFilesMgr<PropStatusItemMgr, &PropStatusItemDataObject::staticData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Status/item_{0}.asset";
};

// Tells players who are banned from chats or battles when the ban ends, once they try.
class PropStatusBusines final : public BaseSceneBusiness {
protected:
    void OnStart() override;

private:
    void OnBanned() { ShowBan(PropStatusType::ChatBan, "ServerUserBannedHint"); }
    void OnBanWar() { ShowBan(PropStatusType::BattleBan, "ServerBanWarHint"); }
    static void ShowBan(int type, const char* hint);
};
