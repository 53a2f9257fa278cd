#pragma once
#include "net/remote_parts.h"

// Until the battle's login is through, its server takes nothing but the login.
class CombatMsgSenderFilter final : public IMsgSenderFilter {
public:
    explicit CombatMsgSenderFilter(Remote&) {}
    bool FilterMsg(const Outgoing& message, std::uint32_t) override;
    void Clear() override { authed_ = false; }

private:
    bool authed_ = false;
};
