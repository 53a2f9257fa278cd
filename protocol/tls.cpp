/*
 * Hashes a certificate with SHA-256 and spells the digest's first 16 bytes as 32 digits; a null
 * certificate or a failed hash gives an empty string.
 */
#include "protocol/tls.h"
#include "base/format.h"
#include <openssl/x509.h>
#include <span>

std::string FingerprintOf(const X509* certificate) {
    constexpr unsigned length = 16;
    unsigned char digest[EVP_MAX_MD_SIZE] = {};
    if (!certificate || !X509_digest(certificate, EVP_sha256(), digest, nullptr)) return {};
    std::string digits;
    for (const unsigned char byte : std::span(digest).first<length>()) digits += Format("{0:x2}", byte);
    return digits;
}
