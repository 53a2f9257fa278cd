/*
 * Runs a Python HTTPS server as a child process for as long as a test needs it. The constructor
 * creates a temporary folder, has openssl write a key and a certificate there, and starts python3
 * with the handler between `before` and `after`. The folder also connects the two processes: the
 * server writes its port into a file, which the constructor waits for and Port reads.
 */
#pragma once
#include "base/files.h"
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

// An HTTPS server on this machine, with its own certificate, which runs for as long as the object lives. For
// tests. `handler` determines its responses: it is the body of a Python class derived from
// BaseHTTPRequestHandler, in which `folder` is the server's folder.
class TestServer {
public:
    explicit TestServer(const std::string& handler)
        : folder_(std::filesystem::temp_directory_path() / "serverXXXXXX") {
        // Replaces the X's in folder_ itself, which then holds the real name.
        if (!mkdtemp(folder_.data())) throw std::runtime_error("can't create the server's folder");
        const std::string make =
            "openssl req -x509 -newkey rsa:2048 -nodes -days 2 -subj /CN=localhost -addext "
            "subjectAltName=DNS:localhost,DNS:*.test.localhost -keyout " +
            folder_ + "/key -out " + folder_ + "/cert 2>/dev/null";
        if (std::system(make.c_str()) != 0) throw std::runtime_error("openssl can't create a certificate");
        const std::string program = before + handler + after;
        child_ = fork();
        if (child_ == 0) {
            // The server dies with the thread that started it, even if a crash skips the
            // destructor.
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            execlp("python3", "python3", "-c", program.c_str(), folder_.c_str(), nullptr);
            // Reached only if python3 can't be started. The parent notices it by waitpid.
            _exit(1);
        }
        while (!std::filesystem::exists(folder_ + "/port")) {
            // 0 means that the child is still running. If it has ended, the port would never
            // appear.
            if (waitpid(child_, nullptr, WNOHANG) != 0) throw std::runtime_error("the server didn't start");
            usleep(10000);
        }
    }

    ~TestServer() {
        kill(child_, SIGKILL);
        // Collects the ended process, which would otherwise remain as a zombie.
        waitpid(child_, nullptr, 0);
        std::filesystem::remove_all(folder_);
    }

    // A copy would kill the same process and remove the same folder again.
    TestServer(const TestServer&) = delete;

    const std::string& Folder() const { return folder_; }
    std::string Url() const { return "https://localhost:" + std::to_string(Port()); }
    int Port() const { return std::stoi(*ReadFile(folder_ + "/port")); }
    std::string Authority() const { return *ReadFile(folder_ + "/cert"); }

private:
    // The handler continues class H, so its lines must be indented by four blanks.
    static constexpr char before[] = R"(
import http.server, json, os, ssl, sys, time
folder = sys.argv[1]
class H(http.server.BaseHTTPRequestHandler):
    protocol_version = "HTTP/1.1"
    disable_nagle_algorithm = True
    def log_message(self, *a): pass
)";
    // Port 0 lets the system choose a free one. Renaming the finished file keeps Port from reading
    // half a number, and by then the socket is already listening.
    static constexpr char after[] = R"(
http.server.ThreadingHTTPServer.request_queue_size = 100
s = http.server.ThreadingHTTPServer(('127.0.0.1', 0), H)
c = ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER)
c.load_cert_chain(folder + '/cert', folder + '/key')
s.socket = c.wrap_socket(s.socket, server_side=True)
open(folder + '/port.new', 'w').write(str(s.server_port))
os.rename(folder + '/port.new', folder + '/port')
s.serve_forever()
)";
    std::string folder_;
    pid_t child_;
};
