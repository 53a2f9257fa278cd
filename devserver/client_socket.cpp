/*
 * Lets callers receive and send in the same way with and without TLS. ReadCertificate() prepares
 * the context from which each ClientSocket creates its own session; if the context is null, bytes
 * go directly through the socket. Failed TLS reads and writes pass through HandleError(), which
 * turns them into the results and `errno` values that callers know from recv() and send().
 */
#include "devserver/client_socket.h"
#include "base/format.h"
#include "protocol/tls.h"
#include <cstring>
#include <openssl/err.h>
#include <openssl/ssl.h>
#include <stdexcept>
#include <sys/socket.h>

namespace DevServer {

Certificate ReadCertificate(const std::string& file, const std::string& keyFile) {
    // A single missing name isn't enough to do without TLS: loading then fails and throws.
    if (file.empty() && keyFile.empty()) return nullptr;
    Certificate certificate(SSL_CTX_new(TLS_server_method()), SSL_CTX_free);
    const auto check = [](int result, const char* text, const std::string& name) {
        if (result == 1) return;
        // This is the oldest error in the thread's queue, which is why the queue is cleared before
        // the first call. Errors of the system have no reason string in OpenSSL; their reason is
        // an `errno` value.
        const unsigned long error = ERR_peek_error();
        const char* const reason = ERR_reason_error_string(error);
        throw std::runtime_error(Format(text, name, reason ? reason : std::strerror(ERR_GET_REASON(error))));
    };
    ERR_clear_error();
    // The key comes first. OpenSSL refuses a key that doesn't match a certificate loaded earlier,
    // which would look like an unreadable key file. In this order, the mismatch gets its own
    // message below.
    check(SSL_CTX_use_PrivateKey_file(certificate.get(), keyFile.c_str(), SSL_FILETYPE_PEM),
          "Can't read the key of the certificate from '{0}': {1}", keyFile);
    check(SSL_CTX_use_certificate_chain_file(certificate.get(), file.c_str()),
          "Can't read the certificate from '{0}': {1}", file);
    check(SSL_CTX_check_private_key(certificate.get()),
          "The key doesn't belong to the certificate in '{0}': {1}", file);
    SSL_CTX_set_min_proto_version(certificate.get(), TLS1_3_VERSION);
    // Others cost the server up to a hundred times as much.
    SSL_CTX_set1_groups_list(certificate.get(), "X25519");
    SSL_CTX_set_num_tickets(certificate.get(), 0);   // clients don't resume sessions
    // Returns after each record, so that a client can't keep the server busy with records that say nothing.
    SSL_CTX_clear_mode(certificate.get(), SSL_MODE_AUTO_RETRY);
    // Partial writes let Send() report fewer bytes than it was given, as send() may. The rest may
    // have moved in memory by the time it is sent again.
    SSL_CTX_set_mode(certificate.get(), SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER |
                                            SSL_MODE_RELEASE_BUFFERS);
    return certificate;
}

std::string FingerprintOf(const Certificate& certificate) {
    return ::FingerprintOf(SSL_CTX_get0_certificate(certificate.get()));
}

ClientSocket::ClientSocket(Descriptor socket, const Certificate& certificate)
    : socket_(std::move(socket)), tls_(certificate ? SSL_new(certificate.get()) : nullptr, SSL_free) {
    if (!certificate) return;
    if (!tls_ || !SSL_set_fd(tls_.get(), socket_.Get())) throw std::bad_alloc();   // never plain text instead
    SSL_set_accept_state(tls_.get());
}

bool ClientSocket::IsHandshaking() const { return tls_ && !SSL_is_init_finished(tls_.get()); }

ssize_t ClientSocket::Receive(char* bytes, std::size_t size) {
    if (!tls_) return recv(socket_.Get(), bytes, size, 0);
    // Read beforehand, because SSL_read() itself advances the handshake.
    const bool isHandshaking = IsHandshaking();
    ERR_clear_error();
    const int read = SSL_read(tls_.get(), bytes, int(size));
    if (read > 0) return read;
    const ssize_t result = HandleError(read);
    if (isHandshaking && result < 0 && errno != EAGAIN) {
        // Data that nobody has read would make the system drop the answer.
        recv(socket_.Get(), bytes, size, 0);
        // Bypasses TLS, since no encryption has been agreed on. `errno` is set again afterwards
        // because these two calls may change it.
        send(socket_.Get(), tlsRequired.data(), tlsRequired.size(), MSG_NOSIGNAL);
        errno = EPROTO;
    }
    return result;
}

ssize_t ClientSocket::Send(std::string_view bytes) {
    if (!tls_) return send(socket_.Get(), bytes.data(), bytes.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
    ERR_clear_error();
    const int sent = SSL_write(tls_.get(), bytes.data(), int(bytes.size()));
    return sent > 0 ? sent : HandleError(sent);
}

ssize_t ClientSocket::HandleError(int result) {
    switch (SSL_get_error(tls_.get(), result)) {
    case SSL_ERROR_ZERO_RETURN: return 0;
    // Either direction can be needed for reading as well as writing, so both mean that the caller
    // should try again later.
    case SSL_ERROR_WANT_READ:
    case SSL_ERROR_WANT_WRITE: errno = EAGAIN; return -1;
    default: errno = EPROTO; return -1;
    }
}
}   // namespace DevServer
