#pragma once
#include "core/app/port.h"
#include "lobby/profile/custom_type.h"
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// TODO(profile): asked of the nameplate, of what a player wears, and of his credit; see core/app/port.h.
namespace Ports {
PORT(CustomManager, OnRefresh, void(CustomType page));
PORT(CustomServerManager, LsHeadgear, std::vector<int>());   // honours that the player has
PORT(CustomServerManager, SetHeadgears, void(const std::vector<int>& ids));
PORT(CustomServerManager, AddNewHead, void(int id));      // marked new until the player has seen it
PORT(CustomServerManager, RemoveNewHead, bool(int id));   // false: it wasn't
PORT(CustomServerManager, AddNewHeadBox, void(int id));   // once
PORT(CustomServerManager, RemoveNewHeadBox, void(int id));
PORT(CustomStaticManger, SetMainOrSetPanelRedPos, bool());
PORT(CustomStaticManger, SetNamePlateBoxRedPos, bool());
PORT(CustomStaticManger, SetCustomWindowHeadRedPos, bool());
PORT(CustomStaticManger, SetCustomHeadBoxRedPos, bool());
PORT(CustomStaticManger, SetNpDecorateRedPos, bool());

// What the tables of nameplates say of a frame, a decoration and a label; none: there is no such.
struct CustomNameplateData {
    std::string IconPath, ScoreBgPath;
};
struct CustomNpDecorateData {
    std::string NPDecoratePath;
    int PartsType = 0;   // its place on the card
};
PORT(CustomStaticManger, GetNameplate, std::optional<CustomNameplateData>(int id));
PORT(CustomStaticManger, GetDecorate, std::optional<CustomNpDecorateData>(int id));
PORT(CustomStaticManger, GetInterestLabel, std::optional<std::string>(int id));

namespace CreditStateDataMgr {
struct Award {
    int maxReputation;
    std::int64_t timeLimit, currTime;   // in seconds
    int skinID, closeTime;
};
}   // namespace CreditStateDataMgr
PORT(CreditStateDataMgr, SetData, void(const Award&));
PORT(CreditStateDataMgr, UpdateData, void(const Award&, int reputation));
PORT(CreditStateDataMgr, IsHaveShowRedPoint, bool());
struct CreditRecord {
    int reason, score;
    std::int64_t date;   // seconds since 1970
};
PORT(CreditDataManager, SetRecords, void(std::vector<CreditRecord>));   // the newest first
}   // namespace Ports
