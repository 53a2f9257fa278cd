#include "platform/update/update_ports.h"
#include "base/game_logging.h"
#include "core/app/ports.h"

namespace {
void Ask(UpdatePorts::Question question, UpdatePorts::Closed closed) {
    if (UpdatePorts::Ask) return UpdatePorts::Ask(std::move(question), std::move(closed));
    GameLogging::Warn("Nobody answers: {0}", question.text);
    closed(false);
}
}   // namespace

void ReportStep(int code) { Ports::AnySDK::SetValue("1", std::to_string(code)); }

void Alert(std::string text, std::string title, std::function<void()> closed, float seconds) {
    Ask({std::move(text), std::move(title), {}, seconds}, [closed = std::move(closed)](bool) { closed(); });
}
void Confirm(std::string text, std::string ok, std::function<void(bool agreed)> closed) {
    Ask({std::move(text), "Notice.Friendly", std::move(ok)}, std::move(closed));
}
