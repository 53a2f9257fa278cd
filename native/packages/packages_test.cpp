/*
 * Tests the package file system from end to end, on real files in a test folder. The Packages
 * fixture opens two roots in it, "app" for what is shipped and "update" for newer files, and the
 * tests write into them, reopen where packages have changed, and look at contents, error codes and
 * log lines. The two derived fixtures cover reading during a manifest reload and the background
 * module, whose main thread is played by the test itself.
 */
#include "base/log.h"
#include "base/singleton.h"
#include "base/test_listener.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "native/packages/ifs_module.h"
#include "native/packages/manifest.h"
#include "native/packages/pack_assets.h"
#include "native/packages/package_file.h"
#include "native/packages/test_folder.h"
#include <atomic>
#include <gtest/gtest.h>
#include <mutex>
#include <random>
#include <thread>

namespace {
class Packages : public testing::Test {
protected:
    Packages() { Open(); }
    // Runs before `folder` is destroyed, so the file system is closed while its files still exist.
    ~Packages() override { IFS_Uninit(); }
    bool Open() { return IFS_Init(folder / "app", "APKAssets", folder / "update"); }

    // The text that a name refers to, or the error.
    std::string Load(std::string_view name) {
        // ZFE_OK is zero, so only a real error ends here, and it comes back as its decimal number.
        if (const zFileError error = IFS_Exist(name)) return std::to_string(error);
        return IFS_LoadFileContent(name).value_or("unreadable");
    }

    void Pack(const std::string& name, std::map<std::string, std::string> files) {
        PackageWriter writer(folder / ("app/" + name));
        for (const auto& [path, content] : files) writer.Add(path, content);
        writer.Finish();
    }

    TestFolder folder{"app", "update"};
};

TEST_F(Packages, UpdatesOverridePackagedFiles) {
    Pack("a.pkg", {{"XML/a.xml", "packed"}, {"XML/b.xml", "packed b"}, {"empty", ""}});
    folder.Write("app/plain.txt", "plain");
    EXPECT_TRUE(Open());
    EXPECT_EQ(Load("XML/a.xml"), "packed");
    // No Open() follows: a file in the update folder counts at once.
    folder.Write("update/XML/a.xml", "updated");
    EXPECT_EQ(Load("XML/a.xml"), "updated");
    // The prefix from IFS_Init asks for the shipped file, past the update.
    EXPECT_EQ(Load("APKAssets/XML/a.xml"), "packed");
    EXPECT_EQ(Load("XML/b.xml"), "packed b");
    EXPECT_EQ(Load("plain.txt"), "plain");
    EXPECT_EQ(Load((folder / "update/XML/a.xml").c_str()), "updated");
    EXPECT_EQ(Load("empty"), "");
    // A folder isn't a file, although files with this prefix exist in both roots.
    EXPECT_EQ(Load("XML"), std::to_string(ZFE_NO_PATH));
    LogCapture log;
    // The path would lead to an existing file, so it is refused for its form and not for lack of a
    // file.
    EXPECT_EQ(Load("../update/XML/a.xml"), std::to_string(ZFE_ARGS));
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"Path outside the package: ../update/XML/a.xml"});
}

TEST_F(Packages, AssetsAreFoundByKey) {
    folder.Write("app/configs/Common/Advert.json", "{}");
    folder.Write("app/hero/a.json", "a");
    // Without manifests, loading succeeds too and the files found in the folder get keys; both
    // ways must give the same answers except for dependencies and resources.
    for (const bool withManifest : {false, true}) {
        if (withManifest) {
            folder.Write("app/Android/manifest.dat",
                         "assets 1\nhero/a.json\nconfigs/Common/Advert.json\thero/a.json\n");
            folder.Write("app/ResManifest.dat", "assets 1\nhero/a.json\n");
        }
        EXPECT_TRUE(IFS_LoadManifest("Android/manifest.dat"));
        EXPECT_TRUE(IFS_LoadResManifest("ResManifest.dat"));
        std::int32_t hash = 0;
        std::string path;
        // Differs from the file in case and extension, both of which the key ignores.
        ASSERT_EQ(IFS_ExistHash("Assets/EditorResources/CONFIGS/Common/Advert.asset", hash, path), ZFE_OK);
        EXPECT_EQ(Load(path), "{}");
        EXPECT_EQ(Load(std::to_string(hash)), "{}");
        EXPECT_EQ(Load(FileManager::AssemblyAssetBundlePath("Assets/RawResources/hero/a")), "a");
        EXPECT_EQ(IFS_ExistHash("Assets/EditorResources/none", hash, path), ZFE_NO_INDEX);
        EXPECT_EQ(IFS_GetDependencies(Manifest::BundleKey("configs/Common/Advert")),
                  withManifest ? std::vector{Manifest::BundleKey("hero/a")} : std::vector<std::int32_t>());
        EXPECT_TRUE(IFS_ExistRes(Manifest::ResourceKey("hero/a")));
        // ResManifest.dat lists only hero/a.json, so the other file is a resource just in the
        // round without it.
        EXPECT_EQ(IFS_ExistRes(Manifest::ResourceKey("configs/Common/Advert")), !withManifest);
    }
}

TEST_F(Packages, FoldersOfAssetsAreShippedAsPackages) {
    folder.Write("assets/configs/a.json", "a");
    folder.Write("assets/configs/sub/b.json", "b");
    folder.Write("assets/fonts/f.ttf", "f");
    folder.Write("assets/dependencies.txt", "configs/a.json\tfonts/f.ttf\tconfigs/sub/b.json\n");
    PackAssets(folder / "assets", folder / "app");
    EXPECT_TRUE(Open() && IFS_LoadManifest("Android/manifest.dat") && IFS_LoadResManifest("ResManifest.dat"));
    EXPECT_FALSE(IFS_ExistDirectory(folder / "app/configs"));
    EXPECT_EQ(folder.Read("app/fonts/f.ttf"), "f");
    std::int32_t hash = 0;
    std::string path;
    ASSERT_EQ(IFS_ExistHash("Assets/EditorResources/configs/a.asset", hash, path), ZFE_OK);
    EXPECT_EQ(Load(path), "a");
    const auto needed = IFS_GetDependencies(hash);
    ASSERT_EQ(needed.size(), 2u);
    EXPECT_EQ(Load(std::to_string(needed[1])), "b");

    std::filesystem::remove(folder / "assets/fonts/f.ttf");
    folder.Write("assets/dependencies.txt", "");
    PackAssets(folder / "assets", folder / "app");
    // The second call removes what the first one wrote and the assets no longer contain.
    EXPECT_FALSE(IFS_ExistFile(folder / "app/fonts/f.ttf"));

    // Has the same key as configs/a.json. The manifest check throws before the target is touched,
    // so the earlier package can still be read.
    folder.Write("assets/configs/A.png", "");
    EXPECT_THROW(PackAssets(folder / "assets", folder / "app"), std::runtime_error);
    EXPECT_EQ(Load(path), "a");
}

TEST_F(Packages, HostileManifestsAreRefused) {
    const std::pair<const char*, const char*> cases[] = {
        {"", "line 1: not a manifest of this version"},
        {"assets 2\n", "line 1: not a manifest of this version"},
        {"assets 1\na\n../b\n", "line 3: path outside the package: ../b"},
        {"assets 1\n/etc/passwd\n", "line 2: path outside the package: /etc/passwd"},
        {"assets 1\na.json\nA.png\n", "line 3: A.png has the same key as a.json"}};
    for (const auto& [text, line] : cases) {
        folder.Write("update/m.dat", text);
        LogCapture log;
        EXPECT_FALSE(IFS_LoadManifest("m.dat"));
        EXPECT_EQ(log.Lines(), std::vector{std::string("m.dat: ") + line});
    }
}

TEST_F(Packages, DamagedPackagesAreLoggedAndSkipped) {
    Pack("good.pkg", {{"good", "yes"}});
    Pack("z.pkg", {{"a", std::string(1000, 'a')}});
    const std::string intact = folder.Read("app/z.pkg");
    const auto head = [&](const std::string& line) {
        std::string changed = intact;
        return changed.replace(0, 64, line + std::string(64 - line.size(), ' '));
    };
    // Replaces the index.
    const auto index = [&](const std::string& lines) {
        const std::string frame = IFS_CompressBuffer(lines);
        // Keeps only the header, which places the new index right behind itself, at offset 64; the
        // files are gone.
        return head("package 1 64 " + std::to_string(frame.size())).substr(0, 64) + frame;
    };
    // At 65 the index would begin one byte into a frame, and without its last byte the file is
    // shorter than the index claims; "64 1 a" lacks the third number.
    const std::pair<std::string, const char*> cases[] = {
        {"", "not a package"},
        {head("package 2 64 10"), "unsupported package version"},
        {head("package 1 64 x"), "the header is damaged"},
        {head("package 1 64 99999"), "a part lies beyond the end of the file"},
        {head("package 1 18446744073709551615 2"), "a part lies beyond the end of the file"},
        {head("package 1 65 10"), "a part is damaged"},
        {intact.substr(0, intact.size() - 1), "a part lies beyond the end of the file"},
        {index("64 1 a\n"), "the index is damaged"},
        {index("64 1 1 ../a\n"), "path outside the package: ../a"},
        {index("64 1 9999999999999 a\n"), "a file is too large: a"}};
    for (const auto& [content, line] : cases) {
        folder.Write("app/z.pkg", content);
        LogCapture log;
        EXPECT_FALSE(Open());
        EXPECT_EQ(log.Lines(), std::vector{folder / "app/z.pkg" + ": " + line});
        // One bad package doesn't keep the others from being used.
        EXPECT_EQ(Load("good"), "yes");
    }
    std::string changed = intact;
    // The first frame starts at 64, so this damages a file and not the index: opening works, and
    // only reading fails.
    changed[70] ^= 1;
    folder.Write("app/z.pkg", changed);
    EXPECT_TRUE(Open());
    LogCapture log;
    EXPECT_EQ(Load("a"), "unreadable");
    EXPECT_EQ(log.Lines().size(), 1u);
}

TEST_F(Packages, BuffersUnpackToWhatTheyWere) {
    const std::string text(100000, 'x');
    const std::string packed = IFS_CompressBuffer(text);
    EXPECT_LT(packed.size(), 1000u);
    EXPECT_EQ(IFS_DecompressBuffer(packed), text);
    EXPECT_FALSE(IFS_DecompressBuffer(packed, 99999));
    EXPECT_FALSE(IFS_DecompressBuffer("no frame"));
    EXPECT_EQ(IFS_DecompressBuffer(IFS_CompressBuffer("")), "");
}

TEST_F(Packages, Digests) {
    folder.Write("empty", "");
    EXPECT_EQ(IFS_MD5_File(folder / "empty"), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(IFS_MD5_String("abc"), "900150983cd24fb0d6963f7d28e17f72");
    // A digest that can't be computed is 32 zero bytes, not an empty string.
    EXPECT_EQ(IFS_MD5_File(folder / "none"), std::string(32, '\0'));
    EXPECT_EQ(IFS_MD5_File(folder / "app"), std::string(32, '\0'));
}

TEST_F(Packages, ArchivesUnpackWholeOrFail) {
    // Random bytes hardly compress, so the archive is large enough for progress in several steps.
    // The generator has its default seed, so they are the same in each run.
    std::string noise(300000, '\0');
    std::generate(noise.begin(), noise.end(), std::minstd_rand());
    folder.Write("in/XML/a.xml", noise);
    folder.Write("in/b", "new");
    folder.Archive("in", "app/x.7z");
    folder.Write("out/b", "old");
    std::vector<float> percentages;
    EXPECT_TRUE(IFS_Extract("APKAssets/x.7z", folder / "out", [&](float percent) {
        percentages.push_back(percent);
        return true;
    }));
    // The first value comes before any data is unpacked, the last one after the final block.
    EXPECT_TRUE(std::is_sorted(percentages.begin(), percentages.end()) && percentages.front() < 0.5f &&
                percentages.back() > 0.5f && percentages.back() <= 1);
    EXPECT_EQ(folder.Read("out/b"), "new");
    EXPECT_EQ(folder.Read("out/XML/a.xml"), noise);

    LogCapture log;
    EXPECT_FALSE(IFS_Extract("x.7z", folder / "out", [](float) { return false; }));
    EXPECT_FALSE(IFS_Extract("none.7z", folder / "out"));
    // A 7z archive has its list of contents at the end, which this cuts off.
    folder.Write("app/x.7z", folder.Read("app/x.7z").substr(0, 100));
    EXPECT_FALSE(IFS_Extract("x.7z", folder / "out"));
    EXPECT_EQ(log.Lines().size(), 3u);
}

TEST_F(Packages, ArchivesStayInTheirFolder) {
    for (const char* name : {"../evil", "/tmp/evil", "a/../../evil", "link"}) {
        folder.Archive({{name, "x"}}, "evil.7z");
        LogCapture log;
        EXPECT_FALSE(IFS_Extract(folder / "evil.7z", folder / "out")) << name;
        ASSERT_EQ(log.Lines().size(), 1u);
        EXPECT_NE(log.Lines()[0].find(std::string(name) == "link" ? "the archive contains a link"
                                                                  : "outside the folder"),
                  std::string::npos)
            << log.Lines()[0];
        // Where "../evil" and "a/../../evil" would end up, seen from "out".
        EXPECT_FALSE(IFS_ExistFile(folder / "evil"));
    }
}

class PackagesThreads : public Packages {};

TEST_F(PackagesThreads, AreReadWhileTheirManifestIsReloaded) {
    Pack("a.pkg", {{"a", std::string(10000, 'a')}});
    folder.Write("app/b", "b");
    Open();
    IFS_LoadManifest("none");
    std::vector<std::thread> readers;
    std::atomic<int> wrong = 0;
    for (int i = 0; i < 4; ++i)
        readers.emplace_back([&] {
            std::int32_t hash = 0;
            std::string path;
            // A failed check is counted instead of reported here, and looked at after the threads
            // have joined.
            for (int round = 0; round < 200; ++round)
                wrong += IFS_ExistHash("Assets/EditorResources/a", hash, path) != ZFE_OK ||
                         Load(path).size() != 10000 || Load("b") != "b";
        });
    // Runs while the readers are busy. A reload must leave the key findable at every moment.
    for (int round = 0; round < 50; ++round) IFS_LoadManifest("none");
    for (std::thread& reader : readers) reader.join();
    EXPECT_EQ(wrong, 0);
}

class IFSModuleThreads : public Packages {
protected:
    // Must happen here and not in the base class: the workers still use `mutex` and `posted`,
    // which are gone by then.
    ~IFSModuleThreads() override { ResetSingletons(); }   // waits for the workers

    void RunTasks() {
        std::vector<std::function<void()>> now;
        {
            const std::lock_guard lock(mutex);
            now.swap(posted);
        }
        // The lock is released before the tasks run, so a task may post another one without a
        // deadlock.
        for (const auto& task : now) task();
    }

    std::mutex mutex;
    std::vector<std::function<void()>> posted;
};

TEST_F(IFSModuleThreads, ResultsArriveOnTheMainThread) {
    IFSModule::SetMainThread([&](std::function<void()> task) {
        const std::lock_guard lock(mutex);
        posted.push_back(std::move(task));
    });
    using Lines = std::vector<std::string>;
    Lines heard;
    const TestListener onLoad = [&](const std::string& name, const std::string& bytes) {
        heard.push_back(name + "=" + bytes);
    };
    const TestListener onExtract = [&](float percent, bool success) {
        // Progress is ignored, as its number of reports varies; only the final 1.1 or a failure
        // counts.
        if (!success || percent > 1) heard.push_back(success ? "unpacked" : "failed");
    };
    auto& module = IFSModule::Instance();
    module.OnLoadFinishCallBack.Add(onLoad);
    module.OnExtractCallBack.Add(onExtract);
    const auto wait = [&](std::size_t lines) {
        // Gives up after 2000 rounds of 2 ms, at least 4 seconds, so a missing result fails the
        // test instead of blocking it.
        for (int i = 0; i < 2000 && heard.size() < lines; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            RunTasks();
        }
        return std::exchange(heard, {});
    };
    folder.Write("app/a", "content");
    module.LoadBytesFromFileAsync("a");
    EXPECT_EQ(wait(1), Lines{"a=content"});
    module.LoadBytesFromFileAsync("-123");   // there is always a response
    EXPECT_EQ(wait(1), Lines{"-123="});
    folder.Archive({{"b", "c"}}, "app/b.7z");
    module.DecompressFileAsync("APKAssets/b.7z", folder / "out");
    EXPECT_EQ(wait(1), Lines{"unpacked"});
    module.DecompressFileAsync("none", folder / "out");
    EXPECT_EQ(wait(1), Lines{"failed"});

    module.LoadBytesFromFileAsync("a");
    module.Dispose();
    // Gives the worker time to queue its result. The task then finds no receiver when it runs, and
    // nothing is heard.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    RunTasks();
    EXPECT_EQ(heard, Lines{});
}
}   // namespace
