#pragma once
#include <string>

// Makes the shipped version of a folder of assets: packages, and the manifests that list the assets. Each
// folder in it becomes one package, "configs.pkg", except those that the engine opens directly; single files
// remain as they are. It includes fonts of this machine that fonts/fonts.txt names. "dependencies.txt" lists
// what an asset needs besides itself, in lines FILE<tab>FILE<tab>…  Files from an earlier call are removed.
// Throws std::exception.
void PackAssets(const std::string& from, const std::string& to);

// Makes the update from one such folder to a newer one, for players who have the older one: the archive
// "VERSION.7z", and "answer.json", the update server's response. `url` is where the archive will be. See
// platform/update/README.md. Throws std::exception.
void MakeUpdate(const std::string& older, const std::string& newer, int version, const std::string& url,
                const std::string& to);
