#pragma once
#include <string>

// Libraries that an update brings are trusted only if its list of them is signed with the key that the
// application package holds, "XML/UpdateKey.pem"; without a key none is. tools/sign_libraries makes both
// files:
//
//     libraries.txt   their SHA-256 digests and names, as sha256sum writes them
//     libraries.sig   its signature
//
// Both answer false, with a line in the log, for what isn't signed.
bool MayMoveLibraries(const std::string& folder);   // all that lies in there
bool MayLoadLibrary(const std::string& folder, const std::string& name);
