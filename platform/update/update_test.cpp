#include "base/log.h"
#include "platform/update/update_road.h"
#include <gtest/gtest.h>

namespace {
// Gives the files of its folder; the update server's answer is "answer.json". Of "broken-…" only half comes
// at first, and "tampered-…" is something else at first.
constexpr char handler[] = R"(
    asked = set()
    def do_GET(self):
        path = self.path.split('?')[0]
        name = 'answer.json' if path.endswith('dynamicUpdate.act.php') else path[1:]
        first = name not in self.asked
        self.asked.add(name)
        try: text = open(folder + '/' + name, 'rb').read()
        except OSError: return self.send_error(404)
        if first and name.startswith('tampered'): text = b'x' * len(text)
        start = int((self.headers.get('Range') or 'bytes=0-')[6:-1])
        self.send_response(206 if start else 200)
        if start: self.send_header('Content-Range', 'bytes %d-%d/%d' % (start, len(text) - 1, len(text)))
        self.send_header('Content-Length', str(len(text) - start))
        self.end_headers()
        self.wfile.write(text[start:len(text) // 2 if first and name.startswith('broken') else len(text)])
)";

class Update : public testing::Test {
protected:
    static void SetUpTestSuite() { server = new TestServer(handler); }
    static void TearDownTestSuite() { delete server; }

    Update() {
        folder.Write("app/XML/ResVersionConfig.xml", ResVersion(7));
        folder.Write("app/a", "packaged");
    }
    static std::string ResVersion(int code) {
        return Format("<r><version name=\"versionCode\" value=\"{0}\"/></r>", code);
    }
    // A file on the server, as its lists name it.
    static std::string Item(const std::string& name, int version = 1) {
        const std::string path = server->Folder() + "/" + name;
        return Format(R"({{"urls": ["{0}/{1}"], "size": {2}, "version": "{3}", "md5": "{4}"}})",
                      server->Url(), name, std::filesystem::file_size(path), version, IFS_MD5_File(path));
    }
    void Serve(const std::string& name, const std::map<std::string, std::string>& files) {
        folder.Archive(files, "archive");
        std::filesystem::copy_file(folder / "archive", server->Folder() + "/" + name,
                                   std::filesystem::copy_options::overwrite_existing);
    }
    static void Answer(const std::string& json) { WriteFile(server->Folder() + "/answer.json", json); }
    void Start(UpdateRoad& road) {
        road.engine.Web().TrustAuthority(server->Authority());
        UpdatePorts::GetUpdateServer = [](const std::string&) {
            return std::optional(UpdateServer{"localhost", server->Port()});
        };
    }
    std::string Read(const std::string& name) { return IFS_LoadFileContent(name).value_or("none"); }

    static inline TestServer* server;
    TestFolder folder{"app", "data"};
};

TEST_F(Update, WithoutServersAndArchivesTheScenesPassAtOnce) {
    UpdateRoad road(folder / "");
    road.Run();
    EXPECT_EQ(road.scenes, (std::vector{-3, -2, -4, 1}));
    EXPECT_EQ(road.steps, "2000 ");
    EXPECT_EQ(road.end, "login");
}

TEST_F(Update, ArchivesOfThePackageAreUnpackedOnce) {
    folder.Archive({{"TempSourcesVersion.av", "1"}, {"a", "unpacked"}}, "app/SourcesAssets.7z");
    folder.Archive({{"b", "more"}}, "app/0SourcesAssets.7z");
    folder.Archive({{"c", "not asked for"}}, "app/2SourcesAssets.7z");
    for (const char* steps : {"1012 ", "2000 "}) {
        UpdateRoad road(folder / "");
        road.Run();
        EXPECT_EQ(road.end, "login");
        EXPECT_EQ(road.steps, steps);
        EXPECT_EQ(Read("a") + Read("b") + Read("c"), "unpackedmorenone");
    }
}

TEST_F(Update, AssetsAreFetchedCheckedAndPutInPlace) {
    Serve("broken-1.7z", {{"a", "old update"}, {"b", std::string(100000, 'b')}, {"gone/x", ""}});
    Serve("tampered-2.7z", {{"a", "new update"},
                            {"XML/TempResVersionConfig.xml", ResVersion(8)},
                            {"XML/DeleteUpdateList.xml",
                             R"(<l><define path="gone" type="Directory"/><define path="b" type="file"/>
               <define path="../DownloadAssets" type="Directory"/><define path="." type="Directory"/></l>)"}});
    Answer(R"({"code": 1, "sutype": "4", "patch": [)" + Item("tampered-2.7z", 2) + "," + Item("broken-1.7z") +
           "]}");
    UpdateRoad road(folder / "");
    Start(road);
    road.Run();
    EXPECT_EQ(road.end, "login");
    EXPECT_EQ(road.steps, "2000 1014 2002 2004 1018 2010 1019 2012 1020 2014 ");
    EXPECT_EQ(Read("a"), "new update");
    EXPECT_EQ(Read("b").size(), 100000u);
    EXPECT_EQ(Read("gone/x"), "none");
    EXPECT_EQ(APKAssetVersion::Instance().ResVersion(), 8);
    FileManager& files = FileManager::Instance();
    EXPECT_TRUE(std::filesystem::is_empty(files.GetDownloadPath()));
    EXPECT_FALSE(files.IsFileExist(files.GetIFSUpdatePath(DeleteUpdateFile::DeleteUpdateListPath)));
}
}   // namespace
