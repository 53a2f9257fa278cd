#pragma once
#include <string>

// The installed versions of the program, its resources and the local battle server, read from files of the
// packages. Values that aren't found keep their defaults, and missing files are logged.
struct VersionConfig {
    int SvnVersion = 0;   // revision of the source code
    std::string VersionName;
    int VersionCode = 0;

    static VersionConfig Read();   // "XML/VersionConfig.xml"
};

struct ResVersionConfig {
    std::string VersionName = "1.0";
    int VersionCode = 0, SvnVersion = 0;

    static ResVersionConfig Read();   // "XML/ResVersionConfig.xml"
};

struct BSVersionConfig {
    int Version = 0;

    static BSVersionConfig Read();   // "XML/BSVersion.txt"
};
