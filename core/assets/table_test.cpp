/*
 * Checks two ways to get tables: JSON files that TableMgr and RowFilesMgr load as objects, and
 * binary files that DataTypeConvertManager makes from rows of text. Prop and the types around it
 * form a small table that serves both. Tests that need files write them through TestAssets, call
 * Open() and then load the manager. Log lines are compared as a whole list, so an extra message
 * fails a test too.
 */
#include "base/files.h"
#include "base/log.h"
#include "base/vector.h"
#include "core/assets/data_table.h"
#include "core/assets/samples/prop_item_data.h"
#include "core/assets/table_mgr.h"
#include "core/assets/test_assets.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;

enum class Kinds : std::int32_t { Gift = 1, Vip = 4 };

// The values are separate bits, so that a cell can combine them: "Gift | Vip" is read as 1 | 4 =
// 5.
std::span<const EnumText> EnumTexts(Kinds) {
    static constexpr EnumText texts[] = {{"Gift", 1}, {"Vip", 4}};
    return texts;
}

struct Prop {
    int id = 0;
    std::string name;
    float price = 0;
    Kinds kinds{};
    std::int64_t sold = 0;
    Vector3 place;
    HAS_FIELDS;
};
FIELDS(Prop, FIELD(id), FIELD(name), FIELD(price), FIELD(kinds), FIELD(sold), FIELD(place))

struct Props {
    std::vector<Prop> staticData;
    HAS_FIELDS;
};
FIELDS(Props, FIELD(staticData))

struct OneProp {
    Prop staticData;
    HAS_FIELDS;
};
FIELDS(OneProp, FIELD(staticData))

struct PropMgr : TableMgr<PropMgr, &Props::staticData, &Prop::id> {
    static constexpr const char* path = "Assets/EditorResources/configs/props.asset";
};

struct PropFileMgr : RowFilesMgr<PropFileMgr, &OneProp::staticData> {
    static constexpr const char* path = "Assets/EditorResources/configs/prop_{0}.asset";
};

TEST(Tables, AreLoadedWithTheirManagers) {
    TestAssets assets;
    PropMgr& props = PropMgr::Instance();
    LogCapture log;
    props.Load();
    EXPECT_THAT(log.Lines(), ElementsAre("The table is missing: Assets/EditorResources/configs/props.asset"));
    props.Unload();
    assets.Write("configs/props.json",
                 R"({"staticData": [{"id": 5, "name": "a"}, {"id": 3, "kinds": "Vip"}]})");
    // The row has no id of its own: RowFilesMgr finds it by the 7 in the file's name.
    assets.Write("configs/prop_7.json", R"({"staticData": {"name": "b"}})");
    assets.Open();
    // From here on the managers are fetched anew, because `props` refers to the instance from
    // before the reset.
    ResetSingletons();
    PropMgr::Instance().Load();
    EXPECT_EQ(PropMgr::Instance().Get(5)->name, "a");
    // Id 3 comes second although it is less than 5, since All() keeps the order of the file.
    EXPECT_EQ(PropMgr::Instance().All()[1].kinds, Kinds::Vip);
    EXPECT_EQ(PropFileMgr::Instance().Get(7)->name, "b");
}

// Both managers are without rows here, so all lookups miss. Need stays silent for id 0, which
// leaves one line for 7 and one for 8.
TEST(Tables, OnlyNeedLogsAMissingRow) {
    const LogCapture log;
    EXPECT_FALSE(PropMgr::Instance().Get(7));
    EXPECT_FALSE(PropFileMgr::Instance().Get(8));
    for (const int id : {0, 7}) EXPECT_FALSE(PropMgr::Instance().Need(id));
    for (const int id : {0, 8}) EXPECT_FALSE(PropFileMgr::Instance().Need(id));
    EXPECT_THAT(log.Lines(), ElementsAre("Row 7 is missing from Assets/EditorResources/configs/props.asset",
                                         "The row is missing: Assets/EditorResources/configs/prop_8.asset"));
}

TEST(DataTables, WriteAndReadRows) {
    const std::vector<DataTypeConvertManager::Row> rows{
        {"1", "ward", "2.5", "Gift | Vip", "7000000000", "1,2,3"}, {"x", "lost"}, {"2", "", "?", "Vip"}};
    std::vector<DataTypeConvertManager::Row> complete = rows;
    // Now the id "x" is all that is wrong with this row. It is missing from the result, so read[1]
    // is the row with id 2.
    complete[1] = {"x", "lost", "0", "Vip", "0", "0,0,0"};
    const std::string file = DataTypeConvertManager::Ser(Prop::fields, "id", complete);
    // The length must be given because the text contains zero bytes; without it the string would
    // end after its first byte.
    EXPECT_EQ(file.substr(0, 11), std::string("\2\0\0\0\2\r\n\1\0\0\0", 11));
    const auto read = DataTypeConvertManager::ReadData<Prop>(file);
    ASSERT_EQ(read.size(), 2u);
    EXPECT_EQ(read[0].name, "ward");
    EXPECT_EQ(read[0].price, 2.5f);
    EXPECT_EQ(int(read[0].kinds), 5);
    EXPECT_EQ(read[0].sold, 7000000000);
    EXPECT_EQ(read[0].place, Vector3(1, 2, 3));
    // The cell "?" isn't a number, and is read as 0 instead of failing.
    EXPECT_EQ(read[1].price, 0);
    // The second row without its last four cells makes the call throw. The third row is short too
    // but passes above, so a missing cell isn't an error in every column.
    EXPECT_THROW(DataTypeConvertManager::Ser(Prop::fields, "id", rows), std::invalid_argument);
    EXPECT_THROW(DataTypeConvertManager::ReadData<Prop>(file.substr(0, 30)), std::runtime_error);
}

// The same steps as in the tool make_table.
TEST(DataTables, MakeTheirClassesFromASheet) {
    const auto config = DataClassConfig::Parse(
        "PropItemData\tID",
        "ID int\tName string\tTypeName string\tTypeID PropTypeID\tDescription string\tIconPath string\t"
        "icoScale float\tPrice int\tUseType int\tAddType int\tItemType PropItemType\tIntParam int\t"
        "SubTypeString string\tHeroAndSkinId int\tBuyNumber int\tMaxUseNum int\tMaxSellNum int\t"
        "exclusiveIcon string\tSpecialShow SpecialShowType\tSailMoneyType SailMoneyType\t"
        "ExpendCoinType SailMoneyType\tExpendCoinNum int");
    const GeneratedCode code = GenerateDataClass(config, "core/assets/samples");
    // The class used below is this sample, so a change to the generator needs new sample files
    // too.
    EXPECT_EQ(code.header, ReadFile("core/assets/samples/prop_item_data.h"));
    EXPECT_EQ(code.source, ReadFile("core/assets/samples/prop_item_data.cpp"));

    const std::vector<DataTypeConvertManager::Row> rows{
        {"7", "ward", "",  "Gift", "",  "",  "1.5", "20",      "1",      "0",    "Prop",
         "0", "",     "0", "0",    "1", "1", "",    "Special", "Dimond", "None", "0"}};
    TestAssets assets;
    assets.Write("configs/Data/PropItemData.data", DataTypeConvertManager::Ser(config, rows));
    assets.Open();
    auto& props = GameData::PropItemDataManager::Instance();
    props.Load();
    const GameData::PropItemData* const ward = props.GetData(7);
    ASSERT_TRUE(ward);
    EXPECT_EQ(ward->Name(), "ward");
    EXPECT_EQ(ward->SailMoneyType(), SailMoneyType::Dimond);
    LogCapture log;
    // Unlike TableMgr::Get, GetData logs a missing row itself.
    EXPECT_FALSE(props.GetData(8));
    EXPECT_THAT(log.Lines(), ElementsAre("Row 8 is missing from its table"));
    // The key column ID isn't among the columns.
    EXPECT_THROW(DataClassConfig::Parse("Hero\tID", "Name string"), std::invalid_argument);
}
}   // namespace
