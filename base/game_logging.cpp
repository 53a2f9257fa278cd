#include "base/game_logging.h"
#include "base/log.h"

void GameLogging::Write(Level, std::string_view message, std::initializer_list<FormatArg> args) {
    std::string line;
    if (args.size() == 0)
        line = message;
    else
        AppendFormat(line, message, args);
    EngineLog(line);
}
void GameLogging::Report(int code, std::string_view message, std::initializer_list<FormatArg> args) {
    std::string text = Format("{0}:->", code);
    if (args.size() == 0)
        text += message;
    else
        AppendFormat(text, message, args);
    EngineLog(text);
}
