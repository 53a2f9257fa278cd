/*
 * Tests four small stores: saved preferences, the XML reader, the notes about unfinished scene
 * unloads, and the manifests of ids and web pages. Each test goes through the public calls only,
 * and those that need files write them into a TestAssets folder first.
 */
#include "base/log.h"
#include "core/assets/id_manifest.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/pugi_xml_parser.h"
#include "core/assets/test_assets.h"
#include "core/assets/unload_scene_data_mgr.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;

TEST(PrefsDataManager, KeepsWhatWasSaved) {
    TestAssets assets;
    using Prefs = PrefsDataManager;
    const std::string file = assets / "prefs";
    Prefs::Open(file);
    Prefs::WriteData("on", true);
    Prefs::WriteData("two", 2);
    Prefs::WriteData("text", "hello");
    // Values convert between types: true reads as 1. The number 2 reads as false even though the
    // default is true, so the default counts only for a missing key.
    EXPECT_EQ(Prefs::ReadInt("on", 0), 1);
    EXPECT_FALSE(Prefs::ReadBool("two", true));
    EXPECT_TRUE(Prefs::ReadBool("none", true));
    Prefs::Save();
    // Written after Save(), so it can be read until the file is opened again, which brings back
    // the saved state and leaves only the default 7.
    Prefs::WriteData("lost", 1.5f);
    EXPECT_EQ(Prefs::ReadFloat("lost", 0), 1.5f);
    Prefs::Open(file);
    EXPECT_EQ(Prefs::ReadFloat("lost", 7), 7);
    EXPECT_EQ(Prefs::ReadString("text") + Prefs::ReadString("none"), "hello");
    Prefs::DeleteData("text");
    EXPECT_EQ(Prefs::ReadString("text"), "");
    Prefs::Erase();
    EXPECT_EQ(Prefs::ReadInt("two", 0), 0);
}

TEST(PugiXmlParser, WalksElementsAndAttributes) {
    PugiXmlParser xml;
    ASSERT_TRUE(
        xml.Load("<?xml version='1.0'?><!-- --><defines><define name='A' value='3'/><Define/></defines>"));
    // The first node is the root element: the declaration and the comment before it are skipped.
    const NodeElement root = xml.FirstNode(), define = root.FirstNode();
    EXPECT_EQ(root.GetName() + "/" + define.GetName(), "defines/define");
    // Two child elements plus two attributes make 4.
    EXPECT_EQ(root.GetChildNodeCount() + define.GetAttributeCount(), 4);
    EXPECT_EQ(define.Attribute("name") + define.Attribute("none"), "A");
    EXPECT_EQ(define.AttributeInt("value"), 3);
    // Names are case-sensitive: "Name" doesn't find "name", and `Define` is a different element
    // from `define`.
    EXPECT_FALSE(define.HasAttribute("Name") || define.FirstNode().IsValid());
    EXPECT_EQ(define.FirstAttribute().NextAttribute().GetValue(), "3");
    EXPECT_FALSE(define.NextSibling().NextSibling().IsValid());
    LogCapture log;
    EXPECT_FALSE(xml.Load("<a>\n<b></a>"));
    EXPECT_THAT(log.Lines(), ElementsAre("Can't read an XML file: Start-end tags mismatch (line 2)"));
}

TEST(UnloadSceneDataMgr, CountsUnfinishedUnloads) {
    auto& notes = UnloadSceneDataMgr::Instance();
    EXPECT_EQ(notes.GetInfo(), "NullInfo");
    notes.AddInfo(1, 1000);
    notes.AddInfo(1, 1000);
    notes.AddInfo(2, 2000);
    // A repeated note raises its number by one: 1000 added twice shows as 1001, while 2000 added
    // once stays 2000.
    EXPECT_EQ(notes.GetInfo(), "1001__2000__");
    EXPECT_TRUE(notes.UnLoading().Value());
    notes.ClearInfo();
    EXPECT_FALSE(notes.UnLoading().Value());
    ResetSingletons();
}

TEST(Manifests, IdsAndWebPages) {
    TestAssets assets;
    assets.Write("configs/Ids.json", R"({"staticData": {"ids": [3, 5]}})");
    assets.Write("configs/Item/H5Path/H5Path.json", R"({"data": [{"type": 1, "path": "https://camp"}]})");
    LogCapture log;
    // The asset path is mapped to the JSON file written above: the leading folders are dropped and
    // the extension is changed.
    EXPECT_THAT(IdManifestHelper::LoadIds("Assets/EditorResources/configs/Ids.asset"), ElementsAre(3, 5));
    EXPECT_THAT(IdManifestHelper::LoadIds("none"), ElementsAre());
    EXPECT_THAT(log.Lines(), ElementsAre("The id list is missing: none"));
    // Static, so that the lambda can use it without a capture.
    static std::string opened;
    H5PathHelp::WebLoadUrl = [](const std::string& url) { opened = url; };
    H5PathHelp::SetH5URL(H5PathType::CampWill);
    // Types 0 and 2 have no row in the data, so the page opened before must remain the last one.
    H5PathHelp::SetH5URL(H5PathType(0));
    H5PathHelp::SetH5URL(H5PathType(2));
    EXPECT_EQ(opened, "https://camp");
    // The hook is static and would otherwise stay set after this test.
    H5PathHelp::WebLoadUrl = nullptr;
}
}   // namespace
