#pragma once
#include <string>

// Which build of the program, of its resources and of the local battle server is installed, as the files of
// the packages tell. What they don't tell keeps its first value, and the log says which file is missing.
struct VersionConfig {
    int SvnVersion = 0;   // the revision of the sources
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
