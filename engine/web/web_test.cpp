/*
 * Runs Web against a local HTTPS server whose Python handler chooses its answer by path. Ask
 * starts a request and then plays the part of the engine, calling OnFrame until the task is done,
 * since responses arrive only there. The server and its folder are shared by the whole suite, so
 * files left by one test are seen by the others. Each test has a Web of its own, which knows
 * nothing of the server's certificate until Trust is called.
 */
#include "engine/engine.h"
#include "engine/web/test_server.h"
#include "engine/web/web.h"
#include <gtest/gtest.h>

namespace {
// Responds with the method and body; /big with 100,000 bytes, /gone with 404, /slow never. /away and /moved
// redirect. /broken sends digits and breaks off after 30,000 bytes.
constexpr char handler[] = R"(
    def answer(self):
        body = self.rfile.read(int(self.headers.get('Content-Length') or 0))
        big = self.path == '/big'
        if self.path == '/slow': time.sleep(60)
        if self.path == '/broken': return self.broken()
        self.send_response({'/gone': 404, '/away': 302, '/moved': 302}.get(self.path, 200))
        if self.path == '/away': self.send_header('Location', 'http://localhost:1/')
        if self.path == '/moved': self.send_header('Location', '/')
        text = b'x' * 100000 if big else self.command.encode() + b' ' + body + (self.headers.get('X-Test') or '').encode()
        self.send_header('Content-Length', str(len(text)))
        self.end_headers()
        self.wfile.write(text)
    def broken(self):
        text = b''.join(b'%10d' % i for i in range(7000))
        start = int((self.headers.get('Range') or 'bytes=0-')[6:-1])
        self.send_response(206 if start else 200)
        if start: self.send_header('Content-Range', 'bytes %d-%d/%d' % (start, len(text) - 1, len(text)))
        self.send_header('Content-Length', str(len(text) - start))
        self.end_headers()
        self.wfile.write(text[start:start + 30000])
        self.close_connection = True
    do_GET = do_POST = do_PUT = answer
)";

class WebThreads : public testing::Test {
protected:
    static void SetUpTestSuite() {
        server = new TestServer(handler);
        folder = server->Folder();
        url = server->Url();
    }

    static void TearDownTestSuite() { delete server; }

    // Waits at most 1000 times 5 ms, about 5 seconds, and returns the task even if it isn't done
    // by then.
    Ref<WebTask> Ask(WebRequest request) {
        auto task = web.Start(std::move(request));
        for (int i = 0; i < 1000 && !task->Done(); ++i) {
            usleep(5000);
            web.OnFrame();
        }
        return task;
    }

    void Trust() { web.TrustAuthority(server->Authority()); }
    static inline TestServer* server;
    static inline std::string folder, url;
    Web web;
};

TEST_F(WebThreads, CertificatesAreChecked) {
    EXPECT_TRUE(Ask({url + "/"})->Failed());
    Trust();
    const auto task = Ask({.url = url + "/", .method = "POST", .headers = {"X-Test: yes"}, .body = "hello "});
    EXPECT_EQ(task->Body(), "POST hello yes") << task->Error();
    std::string wrongName = url;
    wrongName.replace(8, 9, "127.0.0.1");
    EXPECT_TRUE(Ask({wrongName})->Failed());
}

TEST_F(WebThreads, ResponsesAreCompleteOrFail) {
    Trust();
    const std::string file = folder + "/100% big #1";
    struct {
        WebRequest request;
        std::string error, body;
    } cases[] = {
        {{.url = url + "/gone"}, "HTTP status 404", "GET "},
        {{.url = url + "/big", .maxResponseBytes = 99999}, "the response is too large"},
        {{.url = url + "/gone", .toFile = folder + "/none"}, "HTTP status 404"},
        {{.url = url + "/moved"}, "", "GET "},
        {{.url = url + "/moved", .method = "POST", .body = "x"}, "", "GET "},
        {{.url = url + "/moved", .method = "PUT", .body = "x"}, "", "PUT x"},
        {{.url = url + "/", .method = "DELETE"}, "unsupported method: DELETE"},
        {{.url = url + "/", .headers = {"X-Test: a\r\nX-Other: b"}}, "a header contains a line break"},
        {{.url = "ftp://localhost/"}, "not a web address"},
        {{.url = "file://" + file, .method = "PUT", .body = "x"}, "unsupported method: PUT"},
        {{.url = url + "/big", .toFile = file}, ""},
        {{.url = "file://" + file}, "", std::string(100000, 'x')},
    };
    for (auto& c : cases) {
        const auto task = Ask(c.request);
        EXPECT_EQ(task->Error(), c.error) << c.request.url;
        EXPECT_EQ(task->Body(), c.body) << c.request.url;
        // Failed requests must end at 1 as well, even those refused for their method or headers.
        EXPECT_EQ(task->Progress(), 1);
    }
    EXPECT_TRUE(Ask({url + "/away"})->Failed());   // a redirect from HTTPS to HTTP is refused
    int files = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) files += entry.is_regular_file();
    EXPECT_EQ(files, 4);   // the certificate, its key, the port and the big response: no partial files
}

TEST_F(WebThreads, InterruptedDownloadsAreResumed) {
    Trust();
    const std::string file = folder + "/resumed";
    const WebRequest request{.url = url + "/broken", .toFile = file, .resumes = true};
    // The handler's text is 7000 numbers of 10 characters, 70,000 bytes, sent in pieces of at most
    // 30,000. The tries thus end at 30,000, 60,000 and 70,000 bytes, and only the third is
    // complete.
    EXPECT_NE(Ask(request)->TransferError(), 0);   // 18 or 56, depending on curl's version
    EXPECT_FALSE(std::filesystem::exists(file));
    EXPECT_EQ(std::filesystem::file_size(file + ".part"), 30000u);
    EXPECT_NE(Ask(request)->TransferError(), 0);
    EXPECT_EQ(Ask(request)->Error(), "");
    const std::string content = *ReadFile(file);
    EXPECT_EQ(content.size(), 70000u);
    // Each number equals its position divided by 10, so a gap or a repeated piece where two tries
    // meet would show: at byte 30,000 the number has to be 3000.
    for (std::size_t i = 0; i < content.size(); i += 10) ASSERT_EQ(std::stoul(content.substr(i, 10)), i / 10);

    // The handler ignores the range for /big and sends all of it with status 200, which can't
    // continue the 15 bytes written here. The first try fails, and the next has to succeed from
    // the start.
    WriteFile(file + ".part", "of another file");   // the server can't send partial files
    EXPECT_TRUE(Ask({.url = url + "/big", .toFile = file, .resumes = true})->Failed());
    EXPECT_EQ(Ask({.url = url + "/big", .toFile = file, .resumes = true})->Error(), "");
    EXPECT_TRUE(Ask({.url = url + "/gone", .toFile = file + "2", .resumes = true})->Failed());
    // The text of the 404 page mustn't be kept here, or a later try would continue after it.
    EXPECT_EQ(ReadFile(file + "2.part"), "");
    // ResponsesAreCompleteOrFail counts the files in the shared folder, so leftovers would break
    // it if it ran later.
    for (const char* name : {"/resumed", "/resumed2.part"}) std::filesystem::remove(folder + name);
}

TEST_F(WebThreads, UnreachableOrSlowServersFail) {
    Trust();
    EXPECT_EQ(Ask({"http://localhost:1/"})->TransferError(), 7);
    // The timeout has to be shorter than the 5 seconds that Ask waits; the default of 30 would
    // outlast it.
    EXPECT_EQ(Ask({.url = url + "/slow", .seconds = 1})->TransferError(), 28);
}

// Each response repeats the number that was sent, so responses given to the wrong task would be
// noticed.
TEST_F(WebThreads, ManyAtOnce) {
    Trust();
    std::vector<Ref<WebTask>> tasks;
    for (int i = 0; i < 20; ++i)
        tasks.push_back(web.Start({.url = url + "/", .method = "POST", .body = std::to_string(i)}));
    for (int i = 0; i < 20; ++i) {
        for (int wait = 0; wait < 12'000 && !tasks[i]->Done(); ++wait) {   // each checks certificates
            usleep(5000);
            web.OnFrame();
        }
        EXPECT_EQ(tasks[i]->Body(), "POST " + std::to_string(i));
    }
}

TEST_F(WebThreads, ACancelledTaskIsNeverDone) {
    Trust();
    const auto task = web.Start({url + "/big"});
    web.Cancel(*task);
    // The second request keeps OnFrame running for a while, which gives the cancelled response a
    // chance to arrive wrongly.
    EXPECT_FALSE(Ask({url + "/"})->Failed());
    EXPECT_FALSE(task->Done());
}
}   // namespace
