#pragma once
#include "core/app/universe_parts.h"

struct LegionLuckyMoneyInfoData;
class EventArg;
namespace GameMsg {
struct LegionQueryRedEnvelopeInfoResponse;
struct LegionQueryRedEnvelopeListResponse;
struct LegionSnatchRedEnvelopeResponse;
struct PushLegionRedSend;
}   // namespace GameMsg

void OpenLuckyMoneySending();   // who has too low a level for it is told so

// The legion's red envelopes: screens ask by its events, and it shows a new one as soon as the player has
// time.
class LegionLuckyMoneyBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnQueryInfo(const std::string& redId);
    void OnQueryInfoCallback(const GameMsg::LegionQueryRedEnvelopeInfoResponse& answer);
    void OnQueryList();
    void OnEndDragRefresh();
    void Query(int offset);
    void OnQueryListCallback(const GameMsg::LegionQueryRedEnvelopeListResponse& answer);

    void OnSendLuckyMoney(const LegionLuckyMoneyInfoData& envelope);
    void OnSendAgainLuckyMoney(const LegionLuckyMoneyInfoData& envelope);
    void OnSendAgainLuckyMoneyCallbackSucceed();
    void OnSendAgainLuckyMoneyCallbackFails();
    void OnPushNewRed(const GameMsg::PushLegionRedSend& push);
    void CheckLegionLuckyMoneyShow();
    void OnSendGetLuckyMoney(const std::string& redId);
    void OnSendGetLuckyMoneyCallback(const GameMsg::LegionSnatchRedEnvelopeResponse& answer);

    std::int64_t nextPage_ = 0;   // when another one may be, by the client's clock
};
