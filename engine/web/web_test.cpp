#include "engine/engine.h"
#include "engine/files.h"
#include "engine/web/web.h"
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
// Answers with the method and body; /big with 100,000 bytes, /gone with 404, /slow never. /away and /moved
// send on to another place.
constexpr char server[] = R"(
import http.server, ssl, sys, time
class H(http.server.BaseHTTPRequestHandler):
    def answer(self):
        body = self.rfile.read(int(self.headers.get('Content-Length') or 0))
        big = self.path == '/big'
        if self.path == '/slow': time.sleep(60)
        self.send_response({'/gone': 404, '/away': 302, '/moved': 302}.get(self.path, 200))
        if self.path == '/away': self.send_header('Location', 'http://localhost:1/')
        if self.path == '/moved': self.send_header('Location', '/')
        text = b'x' * 100000 if big else self.command.encode() + b' ' + body + (self.headers.get('X-Test') or '').encode()
        self.send_header('Content-Length', str(len(text)))
        self.end_headers()
        self.wfile.write(text)
    do_GET = do_POST = do_PUT = answer
    def log_message(self, *a): pass
http.server.ThreadingHTTPServer.request_queue_size = 100
s = http.server.ThreadingHTTPServer(('127.0.0.1', 0), H)
c = ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER)
c.load_cert_chain(sys.argv[1] + '/cert', sys.argv[1] + '/key')
s.socket = c.wrap_socket(s.socket, server_side=True)
open(sys.argv[1] + '/port.new', 'w').write(str(s.server_port))
import os; os.rename(sys.argv[1] + '/port.new', sys.argv[1] + '/port')
s.serve_forever()
)";

class WebThreads : public testing::Test {
protected:
    static void SetUpTestSuite() {
        folder = std::filesystem::temp_directory_path() / ("web" + std::to_string(getpid()));
        std::filesystem::create_directories(folder);
        const std::string make =
            "openssl req -x509 -newkey rsa:2048 -nodes -days 2 -subj /CN=localhost -addext "
            "subjectAltName=DNS:localhost -keyout " +
            folder + "/key -out " + folder + "/cert 2>/dev/null";
        ASSERT_EQ(std::system(make.c_str()), 0);
        child = fork();
        if (child == 0) {
            execlp("python3", "python3", "-c", server, folder.c_str(), nullptr);
            _exit(1);
        }
        while (!std::filesystem::exists(folder + "/port")) usleep(10000);
        url = "https://localhost:" + *ReadFile(folder + "/port");
    }
    static void TearDownTestSuite() {
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        std::filesystem::remove_all(folder);
    }
    Ref<WebTask> Ask(WebRequest request) {
        auto task = web.Start(std::move(request));
        for (int i = 0; i < 1000 && !task->Done(); ++i) {
            usleep(5000);
            web.OnFrame();
        }
        return task;
    }
    void Trust() { web.TrustAuthority(*ReadFile(folder + "/cert")); }
    static inline std::string folder, url;
    static inline pid_t child;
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

TEST_F(WebThreads, AnswersAreWholeOrFail) {
    Trust();
    const std::string file = folder + "/100% big #1";
    struct {
        WebRequest request;
        std::string error, body;
    } cases[] = {
        {{.url = url + "/gone"}, "HTTP status 404", "GET "},
        {{.url = url + "/big", .largest = 99999}, "the answer is too large"},
        {{.url = url + "/gone", .toFile = folder + "/none"}, "HTTP status 404"},
        {{.url = url + "/moved"}, "", "GET "},
        {{.url = url + "/moved", .method = "POST", .body = "x"}, "", "GET "},
        {{.url = url + "/moved", .method = "PUT", .body = "x"}, "", "PUT x"},
        {{.url = url + "/", .method = "DELETE"}, "not a way to ask: DELETE"},
        {{.url = url + "/", .headers = {"X-Test: a\r\nX-Other: b"}}, "a header of several lines"},
        {{.url = "ftp://localhost/"}, "no address of the web"},
        {{.url = "file://" + file, .method = "PUT", .body = "x"}, "not a way to ask: PUT"},
        {{.url = url + "/big", .toFile = file}, ""},
        {{.url = "file://" + file}, "", std::string(100000, 'x')},
    };
    for (auto& c : cases) {
        const auto task = Ask(c.request);
        EXPECT_EQ(task->Error(), c.error) << c.request.url;
        EXPECT_EQ(task->Body(), c.body) << c.request.url;
        EXPECT_EQ(task->Progress(), 1);
    }
    EXPECT_TRUE(Ask({url + "/away"})->Failed());   // from a checked server to one that isn't
    int files = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) files += entry.is_regular_file();
    EXPECT_EQ(files, 4);   // the certificate, its key, the port and the big one: no parts
}

TEST_F(WebThreads, WhoCanNotBeReachedIsGivenUp) {
    Trust();
    EXPECT_EQ(Ask({"http://localhost:1/"})->TransferError(), 7);
    EXPECT_EQ(Ask({.url = url + "/slow", .seconds = 1})->TransferError(), 28);
}

TEST_F(WebThreads, ManyAtOnce) {
    Trust();
    std::vector<Ref<WebTask>> tasks;
    for (int i = 0; i < 20; ++i)
        tasks.push_back(web.Start({.url = url + "/", .method = "POST", .body = std::to_string(i)}));
    for (int i = 0; i < 20; ++i) {
        for (int wait = 0; wait < 2000 && !tasks[std::size_t(i)]->Done(); ++wait) {
            usleep(5000);
            web.OnFrame();
        }
        EXPECT_EQ(tasks[std::size_t(i)]->Body(), "POST " + std::to_string(i));
    }
}

TEST_F(WebThreads, ACancelledTaskIsNeverDone) {
    Trust();
    const auto task = web.Start({url + "/big"});
    web.Cancel(*task);
    EXPECT_FALSE(Ask({url + "/"})->Failed());
    EXPECT_FALSE(task->Done());
}
}   // namespace
