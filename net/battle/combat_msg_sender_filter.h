#pragma once
#include "net/remote_parts.h"

// Blocks all messages but the login itself until the battle server has accepted it.
class CombatMsgSenderFilter final : public IMsgSenderFilter {
public:
    explicit CombatMsgSenderFilter(Remote&) {}
    bool FilterMsg(const Outgoing& message, std::uint32_t) override;
    void Clear() override { authed_ = false; }

private:
    bool authed_ = false;
};
