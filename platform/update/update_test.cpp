/*
 * Plays the client's start, from unpacking the package's archives to login, restart, quit or
 * installation, against a local server. A test puts files and an answer on the server, creates an
 * UpdateRoad on its folder, points it to the server and runs it. Then it compares the recorded
 * step numbers, the way the road ended and the files that can be read. A later road in the same
 * test finds the data of the one before, unless the test removes it, which is how repeated starts
 * are tested. The server is shared by the suite, while the folder belongs to one test.
 */
#include "base/log.h"
#include "core/settings/setting_mgr.h"
#include "engine/test_asset_folder.h"
#include "native/packages/pack_assets.h"
#include "platform/update/advert_sprite_mgr.h"
#include "platform/update/native_libraries.h"
#include "platform/update/update_ports.h"
#include "platform/update/update_road.h"
#include <gtest/gtest.h>

namespace {
// Serves the files in its folder; the update server's response is "answer.json". At the first request, only
// half of "broken-…" arrives, and "tampered-…" has other content.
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
        breaks = first and name.startswith('broken')
        self.wfile.write(text[start:len(text) // 2 if breaks else len(text)])
        if breaks: self.close_connection = True
)";

// A picture in a single color.
std::string Picture(std::uint8_t red, std::uint8_t green) {
    // Each of the 16 * 9 = 144 pixels takes four bytes, 576 in all. Blue and alpha are fixed, so
    // two pictures differ only in red and green.
    Image image{16, 9, {}};
    for (int i = 0; i < 16 * 9; ++i) image.rgba.insert(image.rgba.end(), {red, green, 80, 255});
    const auto png = EncodePng(image);
    return {png.begin(), png.end()};
}

// The folder is a member, so it exists before the constructor's body writes the package into it.
// That package has the resource version 7 and a file "a", whose content tells whether an update
// has replaced it.
class Update : public testing::Test {
protected:
    // The handler remembers requested names as long as this server lives, so a "broken" or
    // "tampered" file misbehaves only at its first request in the suite.
    static void SetUpTestSuite() { server = new TestServer(handler); }
    static void TearDownTestSuite() { delete server; }

    Update() {
        folder.Write("app/XML/ResVersionConfig.xml", ResVersion(7));
        // Without the server's certificate in the package, the road rejects the server, see
        // UntrustedServersAreRejected.
        folder.Write("app/XML/IFS.crt", server->Authority());
        folder.Write("app/a", "packaged");
        UpdateRoad::Pack(folder / "app");
    }

    static std::string ResVersion(int code) {
        return Format("<r><version name=\"versionCode\" value=\"{0}\"/></r>", code);
    }

    // The entry of a file on the server, as in its lists.
    static std::string Item(const std::string& name, int version = 8) {
        // Size and digest are taken from the served file, so it has to be on the server before
        // Item is called. The doubled braces come out of Format as single ones.
        const std::string path = server->Folder() + "/" + name;
        return Format(R"({{"urls": ["{0}/{1}"], "size": {2}, "version": "{3}", "md5": "{4}"}})",
                      server->Url(), name, std::filesystem::file_size(path), version, IFS_MD5_File(path));
    }

    // The archive is built in the test's folder and then copied, replacing a file that an earlier
    // test may have left under this name.
    void Serve(const std::string& name, const std::map<std::string, std::string>& files) {
        folder.Archive(files, "archive");
        std::filesystem::copy_file(folder / "archive", server->Folder() + "/" + name,
                                   std::filesystem::copy_options::overwrite_existing);
    }

    // The handler opens this file at each request, so a new answer holds from the next request on,
    // without a restart of the server.
    static void Answer(const std::string& json) { WriteFile(server->Folder() + "/answer.json", json); }
    static void Start(UpdateRoad& road) { road.UseServer(server->Port()); }
    // Runs until the player is asked, and returns the question.
    static std::string Offered(UpdateRoad& road) { return Asked(road, "UpdateNoticeTxt"); }
    static std::string Failed(UpdateRoad& road) { return Asked(road, "CheckTxt"); }

    // Stops as soon as the control has a text, so the road is left at that question and can go on
    // with Tap and Run.
    static std::string Asked(UpdateRoad& road, const char* control) {
        road.Run([&] { return !road.Text(control).empty(); });
        return road.Text(control);
    }

    // A missing file reads as "none", so one comparison covers both presence and content.
    std::string Read(const std::string& name) { return IFS_LoadFileContent(name).value_or("none"); }

    static inline TestServer* server;
    TestFolder folder{"app", "data"};
};

// Start isn't called, so the road ends after 2000, without the step 1014 that the tests with a
// server have.
TEST_F(Update, IsSkippedWithoutServersAndArchives) {
    UpdateRoad road(folder / "");
    road.Run();
    EXPECT_EQ(road.steps, "1010 1011 2000 ");
    EXPECT_EQ(road.end, "login");
}

TEST_F(Update, ArchivesOfThePackageAreUnpackedOnce) {
    folder.Archive({{"TempSourcesVersion.av", "1"}, {"a", "unpacked"}}, "app/SourcesAssets.7z");
    folder.Archive({{"b", "more"}}, "app/0SourcesAssets.7z");
    // There is an archive without a number and one with 0, but none with 1. This one has to stay
    // packed, so "c" reads as "none".
    folder.Archive({{"c", "not asked for"}}, "app/2SourcesAssets.7z");
    // The folder outlives both roads, so the second start finds what the first has unpacked: 2000
    // takes the place of 1012, with the same contents.
    for (const char* steps : {"1010 1011 1012 ", "1010 1011 2000 "}) {
        UpdateRoad road(folder / "");
        road.Run();
        EXPECT_EQ(road.end, "login");
        EXPECT_EQ(road.steps, steps);
        EXPECT_EQ(Read("a") + Read("b") + Read("c"), "unpackedmorenone");
    }
}

TEST_F(Update, AssetsAreFetchedCheckedAndPutInPlace) {
    // Without this layout, the player can't see the progress.
    std::filesystem::remove(folder / "app/layouts/UIUpdateProgressView.layout");
    // Only half of this archive arrives at first, so a second request has to complete it. Both
    // archives contain "a", which shows the one that was applied last.
    Serve("broken-1.7z", {{"a", "old update"}, {"b", std::string(100000, 'b')}, {"gone/x", ""}});
    // The first response has the right length but other bytes, so only the digest can reveal it.
    // Of the entries to delete, just "gone" may take effect: "b" has to survive, and so do the
    // download folder and the update folder itself.
    Serve("tampered-2.7z", {{"a", "new update"},
                            {"XML/TempResVersionConfig.xml", ResVersion(8)},
                            {"XML/DeleteUpdateList.xml",
                             R"(<l><define path="gone" type="Directory"/><define path="b" type="file"/>
               <define path="../DownloadAssets" type="Directory"/><define path="." type="Directory"/></l>)"}});
    // Version 9 is listed before version 8, yet "a" has to end with the content from version 9, so
    // the archives must be applied by version and not in the order of the list. Here sutype is a
    // string, in other tests a number; both have to work.
    Answer(R"({"code": 1, "sutype": "4", "patch": [)" + Item("tampered-2.7z", 9) + "," + Item("broken-1.7z") +
           "]}");
    UpdateRoad road(folder / "");
    Start(road);
    road.Run();
    EXPECT_EQ(road.end, "login");
    EXPECT_EQ(road.steps, "1010 1011 2000 1014 2002 2004 1018 2010 1019 2012 1020 2014 ");
    EXPECT_EQ(Read("a"), "new update");
    EXPECT_EQ(Read("b").size(), 100000u);
    EXPECT_EQ(Read("gone/x"), "none");
    // The 8 comes from the configuration inside the archive, not from the 9 in the server's list.
    EXPECT_EQ(APKAssetVersion::Instance().ResVersion(), 8);
    FileManager& files = FileManager::Instance();
    // is_empty throws if there is no such folder, so this also shows that the download folder
    // still exists.
    EXPECT_TRUE(std::filesystem::is_empty(files.GetDownloadPath()));
    // The list has to be gone once it is carried out, or a later start would find it again.
    EXPECT_FALSE(files.IsFileExist(files.GetIFSUpdatePath(DeleteUpdateFile::DeleteUpdateListPath)));
}

// The finished part counts even while the server doesn't respond.
TEST_F(Update, ResumedDownloadsIncludeTheFinishedPart) {
    // This road is never run; the test uses the downloader directly, and asks FileManager for
    // paths only once the road exists.
    UpdateRoad road(folder / "");
    const std::string path = FileManager::Instance().GetDownloadPath("8.7z");
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    // 300 of the 1000 listed bytes are there already, under the final name with ".part" behind it.
    // Nothing below waits for the server, so the 300 can come only from this file.
    WriteFile(path + ".part", std::string(300, 'x'));
    const auto downloader = make<IFSDownloader>(10.f);
    AssetItemInfo file;
    file.fileName = "8.7z";
    file.urls = {server->Url() + "/8.7z"};
    file.size = 1000;
    downloader->AddDownloadUrl(file);
    downloader->StartDownload();
    EXPECT_EQ(downloader->GetFinishedSize(), 300);
}

// The shipped files are made from a folder, and so is the update to the next version.
TEST_F(Update, PackagedClientsGetWhateverHasChanged) {
    // Taken before TestAssetFolder is created below, as the copies have to come from the assets
    // the test started with.
    const std::string before = AssetFolder();
    UpdateRoad::Pack(folder / "old");
    // A recursive copy creates its target folder but not that folder's parent, so "texts" has to
    // exist before "texts/en" is copied.
    std::filesystem::create_directory(folder / "old/texts");
    for (const char* const part : {"/fonts", "/shaders", "/texts/en"})
        std::filesystem::copy(before + part, folder / "old" + part, std::filesystem::copy_options::recursive);
    folder.Write("old/XML/ResVersionConfig.xml", *ReadFile(before + "/XML/ResVersionConfig.xml"));
    folder.Write("old/XML/VersionConfig.xml", *ReadFile(before + "/XML/VersionConfig.xml"));
    folder.Write("old/XML/IFS.crt", server->Authority());
    folder.Write("old/Audio/Music_Lobby.bank", "Click click.wav");
    folder.Write("old/Audio/click.wav", "click");
    folder.Write("old/texts/en/gone.txt", "Hero.Name Ann");
    folder.Write("old/layouts/Gone.layout", "UIPanel Gone");
    PackAssets(folder / "old", folder / "players/app");
    // The new version starts as a copy of the old one, so the two differ only by the changes made
    // below.
    std::filesystem::copy(folder / "old", folder / "new", std::filesystem::copy_options::recursive);
    std::filesystem::remove(folder / "new/texts/en/gone.txt");
    std::filesystem::remove(folder / "new/layouts/Gone.layout");
    // The key moves from the removed gone.txt to this file and gets another value, so a single
    // text covers a removed and a written file.
    folder.Write("new/texts/en/heroes.txt", "Hero.Name Anna");
    folder.Write("new/ui/emblem.png", Picture(200, 0));
    folder.Write("new/ui/emblem2.png", Picture(0, 200));
    folder.Write("new/layouts/Hello.layout", "UIPanel Hello");
    folder.Write("new/Audio/click.wav", "clack");
    // Compares the two unpacked folders, not the packed client, and also provides the server's
    // answer; hence there is no call of Answer before the first round.
    MakeUpdate(folder / "old", folder / "new", 8, server->Url(), server->Folder());

    const TestAssetFolder assets(folder / "players/app");
    LoadTexts("en");
    // The first round takes the update, so the text is still "Ann" before Run. The second is a
    // later start for which the server has nothing new: the updated files must be in use before
    // the road runs, hence "Anna" at once.
    for (const bool again : {false, true}) {
        UpdateRoad road(folder / "players/");
        Start(road);
        EXPECT_EQ(LocalText("Hero.Name"), again ? "Anna" : "Ann");
        EXPECT_NE(road.engine.Root().Find("GameApp"), nullptr);
        road.Run();
        EXPECT_EQ(road.end, "login");
        EXPECT_EQ(LocalText("Hero.Name"), "Anna");
        EXPECT_EQ(APKAssetVersion::Instance().ResVersion(), 8);
        EXPECT_EQ(Read("layouts/Hello.layout"), "UIPanel Hello");
        EXPECT_EQ(Read("Audio/click.wav"), "clack");
        for (const char* const name : {"emblem", "emblem2"}) {
            const auto picture = ResourcesMgr::Instance().Share<Sprite>(std::string("ui/") + name);
            // Ends the test if the picture is missing, as the next line reads its texture.
            ASSERT_TRUE(picture) << name;
            EXPECT_EQ(picture->texture->Width(), 16) << name;
        }
        Answer(R"({"code": 0})");
    }
}

// The server decides, whatever the version. But if it gives everybody the same answer, that must not cause
// endless restarts.
TEST_F(Update, TheSameArchivesAreTakenOnce) {
    Serve("one.7z", {{"a", "one"}});
    Serve("two.7z", {{"a", "two"}});
    // Four starts in the same folder: one.7z is new, then known; two.7z is new, then taken again
    // because the update folder was emptied. All are listed with version 6, below the package's 7,
    // and have to be taken nonetheless.
    const struct {
        const char *archive, *end, *read;
        bool repaired = false;
    } starts[] = {{"one.7z", "restart", "one"},
                  {"one.7z", "login", "one"},
                  {"two.7z", "restart", "two"},
                  {"two.7z", "restart", "two", true}};
    for (const auto& [archive, end, read, repaired] : starts) {
        Answer(R"({"code": 1, "sutype": 4, "restartApp": 1, "patch": [)" + Item(archive, 6) + "]}");
        UpdateRoad road(folder / "");
        Start(road);
        FileManager& files = FileManager::Instance();
        // Emptying the folder must also make the client forget which archives it has taken, or
        // this start would end with "login".
        if (repaired) files.ClearDirectory(files.GetIFSUpdatePath());
        road.Run();
        EXPECT_EQ(road.end, end) << archive;
        EXPECT_EQ(Read("a"), read) << archive;
    }
}

// The listed size may be wrong; the digest decides whether it is the right file.
TEST_F(Update, AnArchiveMayBeLongerThanListed) {
    Serve("long.7z", {{"a", "long"}});
    std::string item = Item("long.7z");
    // The 7 is the length of the searched text including its space, so the replaced range starts
    // at the number and ends before the comma. A size of 140, for example, becomes 5, while the
    // digest stays right.
    item.replace(item.find("size\": ") + 7, item.find(", \"version") - item.find("size\": ") - 7, "5");
    Answer(R"({"code": 1, "sutype": 4, "patch": [)" + item + "]}");
    UpdateRoad road(folder / "");
    Start(road);
    road.Run();
    EXPECT_EQ(Read("a"), "long");
}

// On a desktop, the player is sent to a page, or can play on.
TEST_F(Update, DesktopsDontInstallNewPackages) {
    WriteFile(server->Folder() + "/new.apk", "a whole package");
    for (const std::string page : {"", "https://a/new"}) {
        Answer(R"({"code": 1, "sutype": 0, "notice": "New", "jumpURL": ")" + page + R"(", "lastest": )" +
               Item("new.apk") + "}");
        UpdateRoad road(folder / "");
        Start(road);
        Ports::Device::InstallsPackages = [] { return false; };
        road.Run([&] { return !road.Text("UpdateNoticeTxt").empty(); });
        // Without a page there is nothing to offer, so the road goes on to the login without a
        // question. With a page it stops at the question, and the end is still empty.
        EXPECT_EQ(road.end, page.empty() ? "login" : "");
    }
}

// The package is installed even if the adverts that should come first are no longer on the server.
TEST_F(Update, WholePackagesAreInstalled) {
    WriteFile(server->Folder() + "/new.apk", "a whole package");
    Answer(
        R"({"code": 1, "sutype": 0, "notice": "Now! {size}", "param3": "News", "param4": 1, "param5": true,
            "lastest": )" +
        Item("new.apk") + R"(, "advert": {"urls": [")" + server->Url() + R"(/gone.7z"], "size": 5}})");
    UpdateRoad road(folder / "");
    Start(road);
    // The package has 15 bytes, and 15 / 1024 = 0.0146 is shown as 0.01KB. The advert's 5 bytes
    // aren't included: 20 / 1024 = 0.0195 would be nearer to 0.02KB.
    EXPECT_EQ(Offered(road), "Now! 0.01KB");
    EXPECT_EQ(SettingMgr::Instance().ServerSetting().ServerNotice.Title, "News");
    EXPECT_TRUE(SettingMgr::Instance().ServerSetting().ServerNotice.Show);
    EXPECT_FALSE(SettingMgr::Instance().ServerSetting().TCPDataCollect);   // only the value 1 enables it
    road.Tap("UpdateOK");
    road.Run();
    EXPECT_EQ(road.end, "install " + FileManager::Instance().GetDownloadPath("new.apk"));
    EXPECT_EQ(road.steps, "1010 1011 2000 1014 2002 2004 1015 2022 1017 ");
}

TEST_F(Update, AdvertsAreDownloadedAndRotate) {
    LoadTexts("en");
    const char* const list = "configs/Common/AdvertImage.json";
    const char* const path = "Assets/EditorResources/adverts/{0}.png";
    // Gives the list with the paths of the adverts 1 to `last`; a comma precedes each path but the
    // first.
    const auto listed = [&](int last) {
        std::string paths;
        for (int i = 1; i <= last; ++i) paths += Format("{0}\"{1}\"", i > 1 ? "," : "", Format(path, i));
        return R"({"staticData": {"values": [)" + paths + "]}}";
    };
    folder.Write(std::string("app/") + list, listed(1));
    folder.Write("app/adverts/1.png", Picture(200, 0));
    // The package has one advert. This archive lists three, but has pictures only for 1 and 3, and
    // its first one has another color. So the count has to go from 1 to 2, and the first sprite
    // has to change.
    Serve("adverts.7z",
          {{list, listed(3)}, {"adverts/1.png", Picture(60, 40)}, {"adverts/3.png", Picture(0, 120)}});
    WriteFile(server->Folder() + "/new.apk", "a whole package");
    Answer(
        R"({"code": 1, "sutype": 0, "notice": "New heroes, new maps and a faster start. The download has {size}.", "lastest": )" +
        Item("new.apk") + R"(, "advert": )" + Item("adverts.7z") + "}");
    UpdateRoad road(folder / "");
    Start(road);
    EXPECT_NE(Offered(road), "");
    const AdvertSpriteMgr& adverts = AdvertSpriteMgr::Instance();
    EXPECT_EQ(adverts.Count(), 1);
    // Holding this reference keeps the old sprite alive, so a new one can't get its address and
    // pass for the same in the comparison below.
    const Ref<Sprite> old = adverts.GetAdviceSprite(0);
    road.Run([&] { return adverts.Count() == 2; });   // the second one's file is missing
    ASSERT_EQ(adverts.Count(), 2);
    EXPECT_NE(adverts.GetAdviceSprite(0), old);
    EXPECT_FALSE(adverts.GetAdviceSprite(2));
    road.Draw("offer");   // SHOW=FOLDER saves it
    const auto shown = [&] { return road.Find<GameUI::UIImage>("imgAdv")->sprite(); };
    Ref<Sprite> before = shown();
    // The first change may come after any part of the interval, so it is only awaited, and the
    // frames are counted from there to the next one. 50 frames of a tenth of a second are 5
    // seconds; the limit of 100 ends the loop if the picture stays.
    road.Run([&] { return shown() != before; });
    before = shown();
    int frames = 0;
    road.Run([&] { return shown() != before || ++frames > 100; });
    EXPECT_NEAR(frames, 50, 2);   // of a tenth of a second
    // The archive with the adverts has to be deleted after use, even before the player has decided
    // about the package.
    EXPECT_TRUE(std::filesystem::is_empty(FileManager::Instance().GetDownloadPath()));
    road.Tap("UpdateOK");
    road.Run([&] { return !road.Text("ProcessText").empty(); });
    EXPECT_TRUE(road.Text("ProcessText").starts_with("Downloading")) << road.Text("ProcessText");
    road.Draw("download");
}

TEST_F(Update, AFailedPatchFallsBackToTheWholePackage) {
    std::string text;
    // The largest square, 19999 * 19999 = 399960001, still fits into an int.
    for (int i = 0; i < 20000; ++i) text += std::to_string(i * i);
    folder.Write("old.apk", text);
    WriteFile(server->Folder() + "/new.apk", text + "news" + text.substr(0, 5000));
    // zstd's patch describes new.apk relative to the file `from`, so it can be applied only with
    // that same file at hand. The option f lets it overwrite an existing patch.
    const auto make = [&](const std::string& from, const std::string& to) {
        const std::string command =
            "cd " + server->Folder() + " && zstd -qf --patch-from=" + from + " new.apk -o " + to;
        ASSERT_EQ(std::system(command.c_str()), 0);
    };
    make(folder / "old.apk", "good.patch");
    folder.Write("other.apk", text + "another end");
    // Made from other.apk, while the client has old.apk, so this patch can't produce the listed
    // package, and the client has to download the whole one.
    make(folder / "other.apk", "wrong.patch");
    for (const std::string patch : {"good", "wrong"}) {
        Answer(R"({"code": 1, "sutype": 1, "notice": "New", "percent": 50, "version": 1000, "lastest": )" +
               Item("new.apk") + R"(, "patch": [)" + Item(patch + ".patch") + "]}");
        // Otherwise the second round would start with the files of the first, the finished new.apk
        // among them.
        std::filesystem::remove_all(folder / "data");
        UpdateRoad road(folder / "");
        Start(road);
        Ports::Device::GetPackagePath = [this] { return folder / "old.apk"; };
        EXPECT_EQ(Offered(road), "New");
        road.Tap("UpdateOK");
        road.Run();
        const std::string package = FileManager::Instance().GetDownloadPath("new.apk");
        EXPECT_EQ(road.end, "install " + package);
        EXPECT_EQ(IFS_MD5_File(package), IFS_MD5_File(server->Folder() + "/new.apk"));
        // A step takes five characters, so 30 skips the first six, 1010 to 2004. With the wrong
        // patch, 2008 comes instead of 2006, and 1015 and 2022 follow once more for the whole
        // package.
        EXPECT_EQ(road.steps.substr(30),
                  patch == "good" ? "1015 2022 1016 2006 1017 " : "1015 2022 1016 2008 1015 2022 1017 ");
    }
}

TEST_F(Update, PatchesAreOfferedOnlyIfSmallAndApplicable) {
    // Filled by snprintf and not by Format, so its braces needn't be doubled. 100 << 10 bytes are
    // shown as 100.00KB and 150 << 10 as 150.00KB, so the notice tells which of the two files is
    // offered.
    const char* const item = R"({"urls": ["https://a/x"], "size": %d})";
    // Only the second case leads to the patch. Each of the others differs from it in one thing:
    // the percentage, the version, or whether the installed package can be read. The test above
    // uses version 1000, which is accepted, so the limit lies between that and 1001.
    struct {
        int percent, version;
        bool readable;
        EAssetUpdatePackageType type;
    } cases[] = {{80, 0, true, SUTYPE_FULL},
                 {50, 0, true, SUTYPE_PATCH},
                 {50, 1001, true, SUTYPE_FULL},
                 {50, 0, false, SUTYPE_FULL}};
    for (const auto& c : cases) {
        char full[99], patch[99];
        std::snprintf(full, sizeof full, item, 100 << 10);
        std::snprintf(patch, sizeof patch, item, 150 << 10);
        Answer(Format(
            R"({{"code": 1, "sutype": 1, "notice": "{{size}}", "percent": {0}, "version": {1}, "lastest": {2}, "patch": [{3}]}})",
            c.percent, c.version, full, patch));
        UpdateRoad road(folder / "");
        Start(road);
        Ports::Device::GetPackagePath = [&] { return folder / (c.readable ? "app/a" : "none"); };
        EXPECT_EQ(Offered(road), c.type == SUTYPE_FULL ? "100.00KB" : "150.00KB");
    }
}

TEST_F(Update, ThePlayerIsAskedIfTheServerFails) {
    LoadTexts("en");
    // Each answer arrives with the HTTP status 200 but can't be used, so the message shows 200.
    // The first five aren't JSON, aren't an object or lack usable fields. In the sixth, the last
    // part of the URL is "..", which can't name a file; in the last, two patches from different
    // hosts share the name "y".
    for (
        const char* answer :
        {"", "[]", "{}", R"({"code": "x"})", R"({"code": 1})",
         R"({"code": 1, "lastest": {"urls": ["http://a/.."]}})",
         R"({"code": 1, "lastest": {"urls": ["http://a/x"]}, "patch": [{"urls": ["http://a/y"]}, {"urls": ["http://b/y"]}]})"}) {
        Answer(answer);
        UpdateRoad road(folder / "");
        Start(road);
        EXPECT_NE(Failed(road).find("(200)"), std::string::npos) << answer << road.Text("CheckTxt");
    }
    UpdateRoad road(folder / "");
    // No test server listens on port 1, so there is no HTTP status, and the message shows 1024
    // instead. Step 1014 comes four times: the request is repeated three times before the player
    // is asked.
    road.UseServer(1);
    road.answers = false;
    EXPECT_NE(Failed(road).find("(1024)"), std::string::npos) << road.Text("CheckTxt");
    road.Draw("failed");
    EXPECT_EQ(road.steps, "1010 1011 2000 1014 1014 1014 1014 ");
    road.Tap("CheckSkip");
    road.Run();
    EXPECT_EQ(road.end, "login");
}

TEST_F(Update, UntrustedServersAreRejected) {
    // Replaces the certificate from the fixture. The answer itself is usable, so only the
    // certificate can be the reason for the failure.
    folder.Write("app/XML/IFS.crt", TestServer(handler).Authority());   // certifies another server
    Answer(R"({"code": 0})");
    UpdateRoad road(folder / "");
    Start(road);
    Failed(road);
    // An accepted answer would lead from 1014 to 2002. Here 1014 is repeated as if the server were
    // unreachable.
    EXPECT_EQ(road.steps, "1010 1011 2000 1014 1014 1014 1014 ");
}

TEST_F(Update, NativeLibrariesNeedASignature) {
    const auto run = [&](const std::string& command) {
        ASSERT_EQ(std::system((command + " > /dev/null").c_str()), 0) << command;
    };
    run("openssl genpkey -algorithm ed25519 -out " + (folder / "key"));
    folder.Write("in/so/arm/liba.so", "code");
    // Signs once, while the library contains "code"; the four rounds below use this result. The
    // tool's path is relative, so the test depends on the working directory.
    run("tools/sign_libraries " + (folder / "in/so") + " " + (folder / "key"));
    const std::string library = folder / "libs/so/arm/liba.so";
    enum { NoKey, Changed, Added, Signed };
    // The order matters, as the folders carry over from round to round: the key comes in the
    // second and stays, libb.so comes in the third and goes in the fourth. So each round but the
    // last has exactly one reason to be refused.
    for (const int state : {NoKey, Changed, Added, Signed}) {
        if (state == Changed) {
            // openssl doesn't create folders, so writing this empty file makes sure that app/XML
            // exists.
            folder.Write("app/XML/none", "");
            run("openssl pkey -in " + (folder / "key") + " -pubout -out " +
                (folder / "app/XML/UpdateKey.pem"));
        }
        folder.Write("in/so/arm/liba.so", state == Changed ? "evil" : "code");
        if (state == Added) folder.Write("in/so/libb.so", "evil");
        if (state == Signed) std::filesystem::remove(folder / "in/so/libb.so");
        // An ordinary file in the same archive: if a library is refused, the whole update has to
        // be dropped, and "a" keeps its packaged content.
        folder.Write("in/a", "of the same update");
        folder.Archive("in", "archive");
        std::filesystem::copy(folder / "archive", server->Folder() + "/so.7z",
                              std::filesystem::copy_options::overwrite_existing);
        Answer(R"({"code": 1, "sutype": 4, "restartApp": true, "patch": [)" + Item("so.7z") + "]}");
        UpdateRoad road(folder / "");
        Start(road);
        road.Run();
        EXPECT_EQ(road.end, state == Signed ? "restart" : "quit");
        EXPECT_EQ(std::filesystem::exists(library), state == Signed);
        EXPECT_EQ(Read("a"), state == Signed ? "of the same update" : "packaged");
        // Whatever the outcome, no libraries may stay among the updated files; accepted ones are
        // in libs instead.
        EXPECT_FALSE(std::filesystem::exists(FileManager::Instance().GetIFSUpdatePath("so")));
        EXPECT_EQ(MayLoadLibrary(folder / "libs/so", "arm/liba.so"), state == Signed);
    }
}
}   // namespace
