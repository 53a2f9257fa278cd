#pragma once
#include "devserver/client_socket.h"
#include <cstdlib>
#include <stdexcept>

namespace DevServer {

// Makes a certificate for a server of a test, and stores it in this file, together with its key.
inline Certificate MakeCertificate(const std::string& file) {
    const std::string make = "openssl req -x509 -newkey ed25519 -noenc -subj /CN=test -keyout " + file +
                             " -out " + file + " 2> /dev/null";
    if (std::system(make.c_str()) != 0) throw std::runtime_error("openssl can't make a certificate");
    return ReadCertificate(file, file);
}
}   // namespace DevServer
