#pragma once
#include "base/subscriptions.h"
#include "net/remote_parts.h"
#include <deque>

// Adds or removes a callback that the battle map runs for each frame it has reached; argument of the event
// RTS_MODULE_REGISTER_ONFRAME.
struct RTSEventArgs {
    Callback<void(std::uint32_t frame)> onFrameDelegate;
    enum RegisterType { None, Add, Remove } registerType = None;
};

// Applies battle messages once the battle map has passed their frame, so that a blow lands where everybody
// stood when the server dealt it.
class CombatMsgHandler : public MsgHandler {
public:
    explicit CombatMsgHandler(Remote& remote);
    void AddMessage(ReceiverMeta meta) override;
    void OnUpdate() override;
    void Clear() override { held_.clear(); }
    void Dispose() override;

private:
    void OnMapInit() { Follow(RTSEventArgs::Add); }
    void Follow(RTSEventArgs::RegisterType type);
    void OnFrame(std::uint32_t frame);
    bool IsDue(const ReceiverMeta& meta) const;

    Subscriptions listening_;
    std::deque<ReceiverMeta> held_;
    std::int64_t frame_ = 0;   // the frame that the map has reached
};

// For watched battles, whose messages come in blocks, long before they are due: holds them until the
// spectator reaches their frame.
class FlowControlMsgHandler final : public CombatMsgHandler {
public:
    using CombatMsgHandler::CombatMsgHandler;
    void AddMessage(ReceiverMeta meta) override { waiting_.push_back(std::move(meta)); }
    void OnUpdate() override;
    void Clear() override;

private:
    std::vector<ReceiverMeta> waiting_;
};
