#pragma once
#include "base/descriptor.h"
#include <memory>
#include <openssl/types.h>
#include <string>
#include <string_view>
#include <sys/types.h>

namespace DevServer {

// The server's certificate and its key.
using Certificate = std::shared_ptr<SSL_CTX>;
// Reads two PEM files. Without their names, there is no certificate. Throws std::runtime_error if a file
// can't be used.
Certificate ReadCertificate(const std::string& file, const std::string& keyFile);
std::string FingerprintOf(const Certificate& certificate);

// A socket connected to a client. If the server has a certificate, the client has to use TLS. Nothing here
// waits for the client.
class ClientSocket {
public:
    ClientSocket(Descriptor socket, const Certificate& certificate);

    int Handle() const { return socket_.Get(); }
    bool IsHandshaking() const;   // must agree on the encryption first, which takes the server time
    // The same results as from recv() and send().
    ssize_t Receive(char* bytes, std::size_t size);
    ssize_t Send(std::string_view bytes);

private:
    ssize_t HandleError(int result);

    const Descriptor socket_;
    const std::unique_ptr<SSL, void (*)(SSL*)> tls_;   // null without a certificate
};
}   // namespace DevServer
