/*
 * Fills the maps by hand and checks which requests get a signature, what happens to the headers,
 * and the exact log lines of the refusals.
 */
#include "base/log.h"
#include "base/unused/server_auth_listener.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;
using testing::Pair;

TEST(ServerAuthListener, HandsOutTheServersSignatures) {
    const auto puts = std::make_shared<ServerAuthListener::Signs>(),
               deletes = std::make_shared<ServerAuthListener::Signs>();
    // Created while both maps are still empty: the listener shares them, so the entries added
    // below count.
    const ServerAuthListener listener(puts, deletes);
    (*puts)["photos/1.png"] = {"photos/1.png", "signature", "today"};
    (*puts)["unsigned"] = {"unsigned", "", "today"};
    (*puts)[""] = {"", "for nothing", "today"};

    ServerAuthListener::Headers headers;
    EXPECT_EQ(listener.onCalAuthRequest("PUT", "/bucket/photos/1.png", headers), "signature");
    EXPECT_THAT(headers,
                ElementsAre(Pair("Content-Type", "application/octet-stream"), Pair("Date", "today")));

    // Emptied so that the check below proves that none of the three refused requests adds a
    // header.
    headers.clear();
    const LogCapture log;
    EXPECT_EQ(listener.onCalAuthRequest("Delete", "/bucket/photos/1.png", headers), "");
    EXPECT_EQ(listener.onCalAuthRequest("put", "/bucket/photos/1.png", headers), "");
    EXPECT_EQ(listener.onCalAuthRequest("PUT", "/bucket/unsigned", headers), "");
    EXPECT_THAT(headers, ElementsAre());
    // Three requests give four lines, as an empty signature is logged by itself and then as
    // missing.
    EXPECT_THAT(log.Lines(), ElementsAre("No signature for Delete of /bucket/photos/1.png (photos/1.png)",
                                         "No signatures for put requests",
                                         "The signature for PUT of /bucket/unsigned (unsigned) is empty",
                                         "No signature for PUT of /bucket/unsigned (unsigned)"));
}
}   // namespace
