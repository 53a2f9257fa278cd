/*
 * Parses XML text with pugixml and logs the reason and line of a failure.
 */
#include "core/assets/pugi_xml_parser.h"
#include "base/game_logging.h"
#include <algorithm>

bool PugiXmlParser::Load(std::string_view text) {
    const pugi::xml_parse_result result = document_.load_buffer(text.data(), text.size());
    if (result) return true;
    const auto before = text.substr(0, result.offset);
    GameLogging::Error(
        "Can't read an XML file: {0}",
        Format("{0} (line {1})", result.description(), 1 + std::count(before.begin(), before.end(), '\n')));
    return false;
}
