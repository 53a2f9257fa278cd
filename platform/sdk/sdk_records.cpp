/*
 * Gives the records' fields their outside names, and creates records that already hold the
 * player's data. The values are copied at the time of the call, so a record doesn't follow later
 * changes. A new member has to be added to its record's list here to get an outside name.
 */
#include "platform/sdk/sdk_records.h"
#include "core/app/ports.h"
#include "core/app/user_info_manager.h"
#include "engine/text/localization.h"
#include "net/recovery/server_info_manager.h"
#include "platform/device/device.h"

// The text is the outside key and needn't match the member: GuildName goes out as "partyName". A
// MaybeText without a value is written as null.
FIELDS(LogRoleInfo, FIELD_AS("accountName", AccountName), FIELD_AS("roleName", RoleName),
       FIELD_AS("deviceType", DeviceType), FIELD_AS("tutorialId", TutorialId), FIELD_AS("result", Result),
       FIELD_AS("itemId", ItemId), FIELD_AS("itemQuantity", ItemQuantity), FIELD_AS("itemPrice", ItemPrice),
       FIELD_AS("itemTotalPrice", ItemTotalPrice), FIELD_AS("desc", Desc))
FIELDS(PayOrder, FIELD_AS("payOrderId", PayOrderId), FIELD_AS("payAmount", PayAmount),
       FIELD_AS("coinName", CoinName), FIELD_AS("coinRate", CoinRate), FIELD_AS("coinBalance", CoinBalance),
       FIELD_AS("accountId", AccountId), FIELD_AS("roleId", RoleId), FIELD_AS("roleName", RoleName),
       FIELD_AS("roleLevel", RoleLevel), FIELD_AS("roleVip", RoleVip), FIELD_AS("partyName", GuildName),
       FIELD_AS("serverId", ServerId), FIELD_AS("serverName", ServerName), FIELD_AS("cpInfo", CpInfo),
       FIELD_AS("channelInfo", ChannelInfo))
FIELDS(TalkContent, FIELD_AS("msgId", MsgId), FIELD_AS("msgSeq", MsgSeq), FIELD_AS("sendTime", SendTime),
       FIELD_AS("from", From), FIELD_AS("to", To), FIELD_AS("type", Type), FIELD_AS("content", Content),
       FIELD_AS("channel", Channel), FIELD_AS("length", Length))

LogRoleInfo LogRoleInfo::AutoCreateInstance() {
    const UserInfoManager& user = UserInfoManager::Instance();
    LogRoleInfo info;
    info.AccountName = user.accountid;
    info.RoleName = user.Name.Value();
    info.DeviceType = Device::GetDeviceName();
    return info;
}

PayOrder PayOrder::AutoCreateInstance() {
    const UserInfoManager& user = UserInfoManager::Instance();
    const std::string legion = Ports::LegionUIDataMgr::LegionName();
    PayOrder order;
    order.AccountId = user.accountid;
    order.RoleId = user.RoleId;
    // The role's name gets a space on either side, "Kai" becoming " Kai "; the guild's name below
    // is treated alike.
    order.RoleName = " " + user.Name.Value() + " ";
    order.RoleLevel = user.Level.Value();
    order.RoleVip = user.vipLevel.Value();
    // Without a realm the id stays unset, which differs from an empty text.
    if (!user.Realm.empty()) order.ServerId = user.Realm;
    order.ServerName = ServerInfoManager::GetName(user.LoginServerInfo);
    order.CoinName = LocalText("Dan.Diamond");
    order.CoinRate = 10;
    order.CoinBalance = user.EMoney.Value();
    // Without this check, a player who has no legion would get a guild name of two spaces.
    if (!legion.empty()) order.GuildName = " " + legion + " ";
    return order;
}
