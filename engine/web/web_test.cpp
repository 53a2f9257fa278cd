#include "engine/engine.h"
#include "engine/files.h"
#include "engine/web/web.h"
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
// Answers with the method and body; /big with 100,000 bytes, /gone with 404, /away with a redirection.
constexpr char server[] = R"(
import http.server, ssl, sys
class H(http.server.BaseHTTPRequestHandler):
    def answer(self):
        body = self.rfile.read(int(self.headers.get('Content-Length') or 0))
        big = self.path == '/big'
        self.send_response({'/gone': 404, '/away': 302}.get(self.path, 200))
        if self.path == '/away': self.send_header('Location', 'http://localhost:1/')
        text = b'x' * 100000 if big else self.command.encode() + b' ' + body + (self.headers.get('X-Test') or '').encode()
        self.send_header('Content-Length', str(len(text)))
        self.end_headers()
        self.wfile.write(text)
    do_GET = do_POST = do_PUT = answer
    def log_message(self, *a): pass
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
    EXPECT_EQ(Ask({url + "/gone"})->Status(), 404);
    EXPECT_EQ(Ask({url + "/gone"})->Error(), "HTTP status 404");
    EXPECT_TRUE(Ask({url + "/away"})->Failed());   // away from https
    EXPECT_EQ(Ask({.url = url + "/big", .largest = 99999})->Error(), "the answer is too large");
    const std::string file = folder + "/big";
    EXPECT_FALSE(Ask({.url = url + "/big", .toFile = file})->Failed());
    EXPECT_EQ(std::filesystem::file_size(file), 100000u);
    EXPECT_EQ(Ask({"file://" + file})->Body().size(), 100000u);
    EXPECT_TRUE(Ask({.url = url + "/gone", .toFile = folder + "/none"})->Failed());
    EXPECT_FALSE(std::filesystem::exists(folder + "/none") || std::filesystem::exists(folder + "/none.part"));
    EXPECT_TRUE(Ask({"ftp://localhost/"})->Failed());
}

TEST_F(WebThreads, ACancelledTaskIsNeverDone) {
    Trust();
    const auto task = web.Start({url + "/big"});
    web.Cancel(*task);
    EXPECT_FALSE(Ask({url + "/"})->Failed());
    EXPECT_FALSE(task->Done());
}
}   // namespace
