#include "core/assets/test_assets.h"
#include "engine/engine.h"
#include "platform/unused/ftp_helper.h"
#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
// An FTP server with one folder, in memory.
class FtpServer {
public:
    FtpServer() {
        child_ = fork();
        if (child_ == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            execlp("python3", "python3", "-c", program, folder_.c_str(), nullptr);
            _exit(1);
        }
        while (!ReadFile(folder_ + "/port")) usleep(10000);
    }

    ~FtpServer() {
        kill(child_, SIGKILL);
        waitpid(child_, nullptr, 0);
    }

    std::string Url() const { return "ftp://127.0.0.1:" + *ReadFile(folder_ + "/port") + "/"; }

private:
    static constexpr char program[] = R"(
import os, socket, sys
files = {}
door = socket.create_server(('127.0.0.1', 0))
open(sys.argv[1] + '/new', 'w').write(str(door.getsockname()[1]))
os.rename(sys.argv[1] + '/new', sys.argv[1] + '/port')
while True:
    c = door.accept()[0]
    say = lambda text: c.sendall((text + '\r\n').encode())
    say('220 hello')
    for line in c.makefile(encoding='utf-8', newline='\r\n'):
        word, _, rest = line.strip().partition(' ')
        name = rest.strip('/')
        if word == 'USER': say('331 and?')
        elif word == 'PASS': say('230 in' if rest == 'secret' else '530 no')
        elif word == 'PWD': say('257 "/"')
        elif word in ('CWD', 'TYPE'): say('200 yes')
        elif word == 'EPSV':
            d = socket.create_server(('127.0.0.1', 0))
            say('229 (|||%d|)' % d.getsockname()[1])
        elif word in ('STOR', 'RETR', 'NLST', 'LIST'):
            if word == 'RETR' and name not in files:
                say('550 none'); continue
            say('150 go')
            s = d.accept()[0]
            if word == 'STOR': files[name] = b''.join(iter(lambda: s.recv(9999), b''))
            elif word == 'RETR': s.sendall(files[name])
            else: s.sendall(''.join(('-rw ' if word == 'LIST' else '') + f + '\r\n' for f in files).encode())
            s.close(); say('226 done')
        elif word == 'DELE': say('250 gone' if files.pop(name, None) is not None else '550 none')
        elif word == 'MKD': say('257 made' if name == 'new' else '550 no')
        elif word == 'SIZE': say('213 %d' % len(files[name]) if name in files else '550 no')
        elif word == 'QUIT': break
        else: say('502 what')
    c.close()
)";
    TestFolder folder__{"ftp"};
    std::string folder_ = folder__ / "";
    pid_t child_;
};

TEST(FtpHelper, UploadsListsAndDownloadsFiles) {
    Engine engine;
    TestFiles files;
    const FtpServer server;
    FtpHelper& ftp = FtpHelper::Instance();
    files.Write("Stats.TXT", "12 34");
    ftp.Upload("ann", "secret", files / "app/Stats.TXT", server.Url());
    EXPECT_EQ(ftp.GetFilePath("ann", "secret", server.Url()), std::vector<std::string>{"stats.txt"});
    EXPECT_EQ(ftp.GetFileList(server.Url(), "ann", "secret"),
              (std::vector<std::string>{"-rw stats.txt", ""}));
    ftp.Download("ann", "secret", server.Url(), files / "data", "stats.txt");
    EXPECT_EQ(ReadFile(files / "data/stats.txt"), "12 34");
    EXPECT_TRUE(ftp.CreateDirectory(server.Url() + "new/", "ann", "secret"));
    EXPECT_FALSE(ftp.CreateDirectory(server.Url() + "old", "ann", "secret"));
    ftp.Delete("ann", "secret", server.Url(), "stats.txt");
    EXPECT_FALSE(ftp.GetFilePath("ann", "secret", server.Url()));
    EXPECT_FALSE(ftp.DirectoryIsExist(server.Url(), "ann", "wrong"));
}
}   // namespace
