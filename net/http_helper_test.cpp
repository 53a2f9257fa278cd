/*
 * Tests HttpHelper against a small local web server that answers with the path it was asked for,
 * so a body shows which address arrived. Downloads run as routines on a Host component, and Until
 * runs frames until their effect is seen.
 */
#include "core/start/app_fixture.h"
#include "engine/scene_object.h"
#include "engine/web/test_server.h"
#include "net/http_helper.h"

namespace {
struct Host : Component {};

class HttpHelperTest : public App {
protected:
    template <class Condition> bool Until(Condition condition) {
        // Gives up after 5000 frames with a pause of 1 ms each, so after at least 5 seconds.
        for (int i = 0; i < 5000 && !condition(); ++i) {
            engine.Frame(0.001f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }
};

TEST_F(HttpHelperTest, UrlEncodingKeepsSeparators) {
    EXPECT_EQ(HttpHelper::URLEncode("http://h:8/a b?n=\xC3\xA9&m=1#x"), "http://h:8/a%20b?n=%C3%A9&m=1#x");
    // The first percent sign is followed by /% and becomes %25; the second starts the escape %41
    // and stays.
    EXPECT_EQ(HttpHelper::URLEncode("100%/%41"), "100%25/%41");
    for (const int code : {0, 22}) EXPECT_TRUE(HttpHelper::IsResponseOK(code));
    for (const int code : {5, 6, 7, 28}) EXPECT_FALSE(HttpHelper::IsResponseOK(code));
}

TEST_F(HttpHelperTest, DownloadsReportTheirContentOrFailure) {
    const TestServer server("    def do_GET(self):\n"
                            "        body = b'' if self.path == '/empty' else self.path.encode()\n"
                            "        self.send_response(404 if '/none' in self.path else 200)\n"
                            "        self.send_header('Content-Length', str(len(body)))\n"
                            "        self.end_headers()\n"
                            "        self.wfile.write(body)\n");
    engine.Web().TrustAuthority(server.Authority());
    Host& host = SceneObject::Create("host").Add<Host>();
    std::string received;
    const auto load = [&](const char* path) {
        engine.Routines().Start(host, HttpHelper::DownLoad(server.Url() + path, [&](std::string_view bytes) {
                                    received = bytes;
                                }));
    };
    load("/file");
    EXPECT_TRUE(Until([&] { return received == "/file"; }));
    // The status 404 counts as a failure even though a body comes with it. Of the path and query,
    // the log keeps /none alone.
    load("/ticket/none?sid=1");
    EXPECT_TRUE(Until([&] { return received == HttpHelper::notReadyBytes; }));
    EXPECT_TRUE(Logged("/none: "));
    EXPECT_FALSE(Logged("ticket"));
    // Otherwise notReadyBytes would still be there, and the check below that the callback wasn't
    // called would fail.
    received.clear();
    load("/empty");
    EXPECT_TRUE(Until([&] { return Logged("/empty is empty"); }));
    EXPECT_EQ(received, "");

    const Ref<WebTask> page = HttpHelper::Get(server.Url() + "/a b");
    EXPECT_TRUE(Until([&] { return page->Done(); }));
    EXPECT_EQ(page->Body(), "/a%20b");
}
}   // namespace
