#pragma once
#include "core/app/universe_parts.h"

struct LegionLuckyMoneyInfoData;
namespace GameMsg {
struct LegionQueryRedEnvelopeInfoResponse;
struct LegionQueryRedEnvelopeListResponse;
struct LegionSnatchRedEnvelopeResponse;
struct PushLegionRedSend;
}   // namespace GameMsg

void OpenLuckyMoneySending();   // or shows a hint if the player's level is too low

// Handles the legion's red envelopes: screens make requests by its events, and it shows new envelopes as soon
// as the player is free.
class LegionLuckyMoneyBusiness final : public BaseSceneBusiness, public IUpdate {
    using This = LegionLuckyMoneyBusiness;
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

    // When to request the next page if the last one has brought nothing new, by the client's clock.
    std::int64_t nextPageAt_ = 0;
};
