#pragma once
#include <string>

// Libraries from an update are only trusted if its list of them is signed with the key in the application
// package, "XML/UpdateKey.pem"; without that key, none are. tools/sign_libraries makes both files:
//
//     libraries.txt   their SHA-256 digests and names, as sha256sum writes them
//     libraries.sig   its signature
//
// Both functions log an error and return false for anything that isn't signed.
bool MayMoveLibraries(const std::string& folder);   // for all files in the folder
bool MayLoadLibrary(const std::string& folder, const std::string& name);
