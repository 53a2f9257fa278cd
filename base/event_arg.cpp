/*
 * Logs which type a handler expected when an argument has another.
 */
#include "base/event_arg.h"
#include "base/class_name.h"
#include "base/game_logging.h"

void LogWrongArgument(const std::type_info& expected) {
    GameLogging::Error("An event carries something other than the expected {0}", ClassName(expected));
}
