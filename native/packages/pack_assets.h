#pragma once
#include <string>

// Makes what is shipped of a folder of assets: packages, and the manifests by which assets are found. Each
// folder in it becomes one package, "configs.pkg"; but those that the engine opens itself, and single files,
// stay as they are. "dependencies.txt" names what an asset needs besides itself, in lines FILE<tab>FILE<tab>…
// Throws std::exception.
void PackAssets(const std::string& from, const std::string& to);
