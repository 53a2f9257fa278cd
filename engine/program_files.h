#pragma once
#include <string>
#include <vector>

// The program's own files (AssetFolder), of which an update may have installed newer versions.

void SetUpdateFolder(std::string folder);   // where the newer files are; none at first
// The path of a program file by its name; and the paths of all files in a folder, sorted by name.
std::string ProgramFile(const std::string& name);
std::vector<std::string> ProgramFiles(const std::string& folder);
