/*
 * Tests uploads from the queue up to UploadMgr against a local web server that writes what it
 * receives into a folder. Tests replace the port RequestSign to play the lobby: most raise the
 * signing event inside the call, so signatures arrive at once, while transfers need engine frames
 * to finish. The fixture's Ear notes each result as text, and WaitFor runs frames until enough
 * text is there and compares it. In these texts, state 2 is Success and 3 is Fail.
 */
#include "base/log.h"
#include "base/system_time.h"
#include "core/app/ports.h"
#include "core/assets/events.h"
#include "core/assets/resources_mgr.h"
#include "core/assets/test_assets.h"
#include "core/events/game_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "engine/web/test_server.h"
#include "platform/uploads/storage_helper.h"
#include "platform/uploads/upload_mgr.h"
#include <gmock/gmock.h>

namespace {
// Records the results of uploads: "key state waiting".
struct Ear : Object {
    void Hear(CollectTask& task, CollectTaskState state, int waiting) {
        heard += Format("{0} {1} {2}, ", task.key, state, waiting);
        // Emptied before the call, so that it runs once even if the call leads to another result.
        if (then) std::exchange(then, nullptr)();
    }

    std::string heard;
    std::function<void()> then;
};

// A cloud storage that keeps what is written to it, and a service that signs.
class Uploads : public testing::Test {
protected:
    Uploads() {
        // Requests with a signed header go to an https address, so the engine has to accept the
        // test server's certificate.
        engine.Web().TrustAuthority(cloud.Authority());
        tool->SetUploadListener(bind<&Ear::Hear>(ear.get()));
    }

    // The managers outlive a test, and so would their listeners and unfinished tasks.
    ~Uploads() override { ResetSingletons(); }

    Ref<CollectTask> Task(const std::string& key, const std::string& data, bool isSigned = true) {
        const auto task = make<CollectTask>();
        task->key = key;
        task->data = data;
        // Both kinds of slashes become "_", so the server can store everything in one flat folder:
        // "a\1" ends up in "a_1". Without a signature the queue reports a failure.
        if (isSigned) task->sign = cloud.Url() + "/" + Replaced(Replaced(key, "\\", "_"), "/", "_");
        return task;
    }

    // Returns quietly when the time is up; the checks that follow then show what is missing.
    template <class Condition> void Until(Condition condition) {
        for (int i = 0; i < 4000 && !condition(); ++i) {   // 20 seconds
            usleep(5000);
            engine.Frame(0.01f);
        }
    }

    void WaitFor(const std::string& expected) {
        // Waits for the length and not for the text, so a wrong result of equal length ends the
        // wait and shows up in the comparison. The record is emptied for the next call.
        Until([&] { return ear->heard.size() >= expected.size(); });
        EXPECT_EQ(std::exchange(ear->heard, {}), expected);
    }

    std::string Stored(const std::string& name) {
        return ReadFile(cloud.Folder() + "/" + name).value_or("none");
    }

    Engine engine;
    TestFiles files;
    // A PUT to a path with "refused" gets 403. Others are stored under their path without the
    // query, and "told" keeps the three signing headers, with "-" for a missing one. A POST stores
    // the question in "asked" and gets a signature ending in "=", which has to be escaped in a
    // URL.
    TestServer cloud{R"(
    def answer(self, code, text):
        self.send_response(code)
        self.send_header('Content-Length', str(len(text)))
        self.end_headers()
        self.wfile.write(text)
    def do_PUT(self):
        body = self.rfile.read(int(self.headers['Content-Length']))
        if 'refused' in self.path: return self.answer(403, b'')
        open(folder + self.path.split('?')[0], 'wb').write(body)
        told = [self.headers.get(name, '-') for name in ('Authorization', 'Date', 'Content-MD5')]
        open(folder + '/told', 'w').write(', '.join(told))
        self.answer(200, b'')
    def do_POST(self):
        asked = self.rfile.read(int(self.headers['Content-Length']))
        open(folder + '/asked', 'wb').write(asked)
        self.answer(200, b'STS account:signature=')
)"};
    const Ref<Ear> ear = make<Ear>();
    const Ref<StorageUploadTool> tool = make<StorageUploadTool>();
};

TEST_F(Uploads, GoOneAfterTheOther) {
    // Paused until the four tasks are in the queue, which makes the numbers of waiting tasks
    // predictable.
    tool->PauseUpload(false);
    files.Write("log.txt", "from a file");
    tool->Upload(Task("a\\1", "one"));
    tool->Upload(Task("refused", "two"));
    const auto file = Task("b", "");
    // Removes the data, so the content has to come from the file.
    file->data = {};
    file->file = files / "app/log.txt";
    tool->Upload(file);
    tool->Upload(Task("unsigned", "three", false));
    ear->then = [&] { tool->Upload(Task("c", "by a listener")); };
    tool->ResumeUpload();
    // After "a/1" three tasks wait. The listener then adds "c", so "refused" starts and again
    // leaves three. Neither the 403 nor the missing signature stops the queue.
    WaitFor("a/1 2 3, refused 3 3, b 2 2, unsigned 3 1, c 2 0, ");
    EXPECT_EQ(Stored("a_1") + "," + Stored("b") + "," + Stored("c"), "one,from a file,by a listener");

    tool->Upload(Task("d", "goes on"));
    tool->Upload(Task("e", "is dropped"));
    // "d" has already left the queue and is being sent, so just "e" is dropped.
    tool->AbortUpload();
    WaitFor("d 2 0, ");
}

TEST_F(Uploads, AnAbandonedOneReportsItsOwnKey) {
    tool->Upload(Task("slow", "1"));
    tool->PauseUpload(true);
    tool->Upload(Task("next", "2"));
    tool->ResumeUpload();
    // One record has 10 characters, so 16 are reached only when both are there. Their order isn't
    // fixed, as the two transfers run side by side.
    Until([&] { return ear->heard.size() >= 16; });
    EXPECT_THAT(ear->heard,
                testing::AllOf(testing::HasSubstr("slow 2 0, "), testing::HasSubstr("next 2 0, ")));
}

// The lobby signs what players upload.
TEST_F(Uploads, WaitForASignedAddress) {
    std::string request;
    Ports::StorageHelper::RequestSign = [&](const std::string& method, const std::string& key,
                                            const std::string& md5) {
        request = method + " " + md5;
        // Nobody waits for "another", so that entry must be skipped without disturbing the second
        // one.
        StorageSignArgs answer{method, {{"another", "https://nowhere"}, {key, cloud.Url() + "/picture"}}};
        Raise(SocialityEventDefine::StorageSignUrl, answer);
    };
    files.Write("face.png", "hello");
    std::string ended;
    const auto note = [&](const std::string& key, CollectTaskState state) {
        EXPECT_THAT(key, testing::HasSubstr("7"));
        ended += std::to_string(int(state));
    };
    LogCapture log;
    // Without a picture the task has no content, so the callback hears of the failure before
    // UploadFile returns.
    EXPECT_FALSE(UploadMgr::Instance().UploadFile(files / "app/none.png", "7", note));
    EXPECT_EQ(ended, "3");
    // The next upload ends the pause.
    DataCollectMgr::Instance().PauseUpload(UploadToolType::ServerSign, true);
    EXPECT_FALSE(UploadMgr::Instance().UploadFile(files / "app/face.png", "7"));   // it isn't a picture
    EXPECT_TRUE(UploadMgr::Instance().UploadSound(files / "app/face.png", "7", note));
    // The text is the MD5 of "hello" in Base64. It can be checked right away, as the request is
    // made within UploadSound.
    EXPECT_EQ(request, "PUT XUFAKrxLKna5cZ2REBfFkg==");
    Until([&] { return ended != "3"; });
    // "3" is left from the missing picture, and "2" comes from the sound.
    EXPECT_EQ(ended + Stored("picture"), "32hello");
    UploadMgr::Instance().Delete("old");
    EXPECT_EQ(request, "Delete ");
    EXPECT_FALSE(DataCollectMgr::Instance().Upload(UploadToolType::UnKnown, Task("x", "")));
}

// Some lobbies sign the request to the storage instead of its URL.
TEST_F(Uploads, SignedRequestsSendTheSignedHeaders) {
    SettingMgr::Instance().ServerSetting().StorageHost = "test.localhost:" + std::to_string(cloud.Port());
    Ports::StorageHelper::RequestSign = [&](const std::string& method, const std::string& key,
                                            const std::string&) {
        // This signature doesn't begin with "http", so the queue builds the URL from the key and
        // sends the signature, the date and the digest as headers.
        StorageSignArgs answer{method, {{key, "STS me:seal", "today"}}};
        Raise(SocialityEventDefine::StorageSignUrl, answer);
    };
    DataCollectMgr::Instance().SetUploadListener(UploadToolType::ServerSign, bind<&Ear::Hear>(ear.get()));
    DataCollectMgr::Instance().Upload(UploadToolType::ServerSign, Task("face", "hello", false));
    WaitFor("face 2 0, ");
    EXPECT_EQ(Stored("face") + ": " + Stored("told"), "hello: STS me:seal, today, XUFAKrxLKna5cZ2REBfFkg==");
}

// If such an upload didn't fail, the button that started it would wait forever.
TEST_F(Uploads, FailIfTheLobbyRefusesAnAddress) {
    Ports::StorageHelper::RequestSign = [](const std::string& method, const std::string&,
                                           const std::string&) {
        StorageSignArgs refusal{method, {}};
        Raise(SocialityEventDefine::StorageSignUrl, refusal);
    };
    files.Write("face.png", "hello");
    auto ended = CollectTaskState::Success;
    UploadMgr::Instance().UploadSound(files / "app/face.png", "7",
                                      [&](const std::string&, CollectTaskState state) { ended = state; });
    // No frames are needed: the refusal arrives within the request, and the unsigned task fails in
    // the queue at once.
    EXPECT_EQ(ended, CollectTaskState::Fail);
}

// If pictures were cached, uploading a photo again after a change would send the old one.
TEST_F(Uploads, PicturesArentCachedAfterAnUpload) {
    // Never answers, so nothing is sent; the test is about the texture cache alone.
    Ports::StorageHelper::RequestSign = [](const std::string&, const std::string&, const std::string&) {};
    int read = 0;
    NativeImageMgr& images = ResourcesMgr::Instance().NativeImages();
    images.GetImageSize = [](const std::string&) { return Vector2(1, 1); };
    images.GetThumbImageDatas = [&](const std::string&, int, int) {
        ++read;
        return std::vector<std::uint8_t>(4);
    };
    UploadMgr::Instance().UploadFile("photo", "7");
    const auto shown = images.GetNativeTexture("photo");
    // One read for the upload and one for the screen, because the upload has given its texture
    // back.
    EXPECT_EQ(read, 2);
    // Now "shown" is a further owner of the texture, so this upload must leave it in the cache.
    UploadMgr::Instance().UploadFile("photo", "8");
    EXPECT_EQ(images.GetNativeTexture("photo"), shown);   // a screen is using it
}

TEST_F(Uploads, TheWebServerSignsDownloadAddresses) {
    // This is 1700000000.6 in seconds. The expected expiry, 1700001801, lies 1800 seconds after
    // the next full second.
    const FakeTime time(1'700'000'000'600);
    ServerConfig& servers = SettingMgr::Instance().ServerSetting();
    servers.WebServer = cloud.Url() + "/";
    std::string address = "?";
    const auto note = [&](const std::string& url) { address = url; };
    StorageHelper::QueryStorageFileURL("a b", note);
    // Without a storage host the answer is an empty address, given at once.
    EXPECT_EQ(std::exchange(address, "?"), "");   // no storage is configured
    servers.StorageHost = "storage.test";
    StorageHelper::QueryStorageFileURL("Ping/1", note);
    Until([&] { return address != "?"; });
    EXPECT_EQ(address,
              "Orvanta.storage.test/Ping/1?AccessKeyId=account&Expires=1700001801&Signature=signature%3D");
    EXPECT_EQ(Stored("asked"), "method=GET&resource=/Orvanta/Ping/1&request=%0A%0A1700001801%0A");
    EXPECT_THROW(StorageHelper::ParseStorageUrl("k", "1", "no"), std::invalid_argument);
}
}   // namespace
