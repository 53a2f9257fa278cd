/*
 * Checks that ReadCertificate() throws for unusable files and that its message names the file at
 * fault.
 */
#include "devserver/client_socket.h"
#include "devserver/test_certificate.h"
#include "native/packages/test_folder.h"
#include <gtest/gtest.h>

namespace {
using namespace DevServer;

TEST(Certificate, FaultyFilesAreNamed) {
    const TestFolder folder;
    const std::string own = folder / "own", other = folder / "other", missing = folder / "gone",
                      rubbish = folder / "rubbish";
    EXPECT_TRUE(MakeCertificate(own));
    EXPECT_TRUE(MakeCertificate(other));
    folder.Write("rubbish", "rubbish");
    // `says` is only a part of the message. The row with the empty key shows that one name is
    // enough to ask for a certificate, and the one with rubbish leaves the reason open, as its
    // wording comes from OpenSSL.
    const struct {
        std::string certificate, key, says;
    } rows[] = {
        {missing, own, "certificate from '" + missing + "': No such file"},
        {own, missing, "key of the certificate from '" + missing + "': No such file"},
        {own, "", "key of the certificate from ''"},
        {rubbish, own, "certificate from '" + rubbish},
        {own, other, "The key doesn't belong to the certificate in '" + own},
    };
    for (const auto& row : rows) {
        try {
            ReadCertificate(row.certificate, row.key);
            // Reached only if nothing was thrown.
            ADD_FAILURE() << row.says;
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string_view(error.what()).find(row.says), std::string::npos) << error.what();
        }
    }
}
}   // namespace
