#pragma once
#include <optional>
#include <span>
#include <string>

// The folder of the program's own files; "assets" below the working folder, unless the program sets another.
const std::string& AssetFolder();
void SetAssetFolder(std::string folder);

std::optional<std::string> ReadFile(const std::string& path);
// The file is either the old one or the new one, never a part, even after a power failure. If it can't be
// written, this logs an error and returns false.
bool WriteFile(const std::string& path, std::string_view content);
