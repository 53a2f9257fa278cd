#pragma once
#include <string>

// Makes what is shipped of a folder of assets: packages, and the manifests by which assets are found. Each
// folder in it becomes one package, "configs.pkg"; but those that the engine opens itself, and single files,
// stay as they are. Fonts of this machine that fonts/fonts.txt names come along. "dependencies.txt" names
// what an asset needs besides itself, in lines FILE<tab>FILE<tab>…  What an earlier call made there goes.
// Throws std::exception.
void PackAssets(const std::string& from, const std::string& to);

// Makes the update from one such folder to a newer one, for players who have the older one: the archive
// "VERSION.7z" and "answer.json", what the update server says then. `url` is where the archive will lie.
// See platform/update/README.md. Throws std::exception.
void MakeUpdate(const std::string& older, const std::string& newer, int version, const std::string& url,
                const std::string& to);
