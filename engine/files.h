#pragma once
#include <optional>
#include <span>
#include <string>

// Where the program's own files lie; "assets" below the working folder, unless the program says otherwise.
const std::string& AssetFolder();
void SetAssetFolder(std::string folder);

std::optional<std::string> ReadFile(const std::string& path);
// The file is the old one or the new one, never a part: also when the power fails. False, with a line in the
// log, when it can't be written.
bool WriteFile(const std::string& path, std::string_view content);
