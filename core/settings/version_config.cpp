/*
 * Reads the installed versions from files that ResourcesMgr finds. Both XML files go through one
 * template, which starts with a config of defaults and overwrites a field when the file has a
 * usable value for it; the battle server's version is a bare number in a text file.
 */
#include "core/settings/version_config.h"
#include "base/game_logging.h"
#include "base/numbers.h"
#include "base/revision.h"
#include "core/assets/pugi_xml_parser.h"
#include "core/assets/resources_mgr.h"

namespace {
// <root><version name="versionCode" value="12"/> ...</root>
template <class Config> Config ReadXml(const char* path, Config config = {}) {
    const MaybeText text = ResourcesMgr::Instance().GetBytesFromExternal(path);
    if (!text) {
        GameLogging::Error("The client's version is unknown: {0} is missing", path);
        return config;
    }
    PugiXmlParser xml;
    if (!xml.Load(*text)) return config;
    // The first FirstNode gives the root, the second its first child.
    for (NodeElement node = xml.FirstNode().FirstNode(); node.IsValid(); node = node.NextSibling()) {
        if (node.GetName() != "version") continue;
        const std::string name = node.Attribute("name"), value = node.Attribute("value");
        if (name == "versionName" && !value.empty()) config.VersionName = value;
        // Text that isn't a number gives no value here, so the field keeps what it had.
        const auto number = ParseNumber<int>(value);
        if (name == "versionCode" && number) config.VersionCode = *number;
        if (name == "svnVersion" && number) config.SvnVersion = *number;
    }
    return config;
}
}   // namespace

VersionConfig VersionConfig::Read() {
    // `revision` stays in force unless the file has a numeric svnVersion.
    return ReadXml("XML/VersionConfig.xml", VersionConfig{.SvnVersion = revision});
}

ResVersionConfig ResVersionConfig::Read() { return ReadXml<ResVersionConfig>("XML/ResVersionConfig.xml"); }

BSVersionConfig BSVersionConfig::Read() {
    constexpr const char* path = "XML/BSVersion.txt";
    const MaybeText text = ResourcesMgr::Instance().GetStreamReaderFromExternal(path);
    if (!text) {
        GameLogging::Error("The battle server's version is unknown: {0} is missing", path);
        return {};
    }
    const auto version = ParseNumber<int>(*text);
    // Unreadable text ends as version 0, like a missing file.
    if (!version) GameLogging::Error("{0} contains no battle server version: {1}", path, *text);
    return {version.value_or(0)};
}
