#pragma once
#include <string>
#include <vector>

// The program's own files (AssetFolder), where an update may have brought newer ones.

void SetUpdateFolder(std::string folder);   // where those lie; nowhere at first
// The path of such a file, by its name; and of all that lie in a folder, in the order of their names.
std::string ProgramFile(const std::string& name);
std::vector<std::string> ProgramFiles(const std::string& folder);
