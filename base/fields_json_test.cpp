#include "base/fields_json.h"
#include "base/vector.h"
#include <gtest/gtest.h>

namespace {
enum class Side : int { Left = 1, Right };
constexpr EnumText sideTexts[] = {{"Left", 1}, {"Right", 2}};
std::span<const EnumText> EnumTexts(Side) { return sideTexts; }

struct Mark {
    int id = 7;
    std::string icon = "none";
    Vector3 position;
    HAS_FIELDS;
};
FIELDS(Mark, FIELD(id), FIELD(icon), FIELD(position))

struct Gate {
    int width = 0;
    HAS_FIELDS;
};
FIELDS(Gate, Required(FIELD(width)))

struct MapTable {
    Side side = Side::Left;
    float scale = 1;
    std::vector<std::uint8_t> open;
    std::vector<Mark> marks;
    Mark first;
    std::vector<Gate> gates;
    HAS_FIELDS;
};
FIELDS(MapTable, FIELD(side), FIELD(scale), FIELD(open), FIELD(marks), FIELD(first), FIELD(gates))

TEST(FieldsJson, AbsentFieldsKeepTheirValues) {
    MapTable table;
    table.marks.resize(3);
    table.first.icon = "kept";
    ReadJson(table, R"({"side": "Right", "unknown": {"a": [1]}, "open": [true, 0], "scale": null,
                        "marks": [{"id": 1, "position": {"x": 1, "y": 2.5, "z": 3}}, {"icon": "tower"}],
                        "first": {"id": 2}})",
             "map.json");
    EXPECT_EQ(table.side, Side::Right);
    EXPECT_EQ(table.scale, 1);
    EXPECT_EQ(table.open, (std::vector<std::uint8_t>{1, 0}));
    ASSERT_EQ(table.marks.size(), 2u);
    EXPECT_EQ(table.marks[0].position, Vector3(1, 2.5f, 3));
    EXPECT_EQ(table.marks[1].id, 7);
    EXPECT_EQ(table.first.icon, "kept");
    EXPECT_EQ(table.first.id, 2);

    MapTable back;
    ReadJson(back, WriteJson(table), "back.json");
    EXPECT_EQ(WriteJson(back), WriteJson(table));
    EXPECT_EQ(back.marks[0].position, Vector3(1, 2.5f, 3));
}

TEST(FieldsJson, ErrorsNameTheirLineAndChangeNothing) {
    const struct {
        const char *json, *error;
    } rows[] = {
        {"{\"scale\": 2,\n\"marks\": [{},\n{\"id\":\n\"x\"}]}",
         "map.json:3: marks[1].id must be a whole number from -2147483648 to 2147483647, not \"x\""},
        {R"({"scale": 2, "open": [1, 300]})",
         "map.json:1: open[1] must be a whole number from 0 to 255, not 300"},
        {R"({"scale": 2, "side": "Up"})", "map.json:1: side must be a known name, not \"Up\""},
        {R"({"scale": 2, "first": []})", "map.json:1: first must be an object, not []"},
        {R"({"scale": 2, "first": {"position": "1,2"}})",
         "map.json:1: first.position must be a valid value, not \"1,2\""},
        {R"({"scale": 1e300})", "map.json:1: scale must be a number, not 1e300"},
        {R"({"scale": 2, "gates": [{"width": 3}, {}]})", "map.json:1: gates[1].width is missing"},
        {"[1]", "map.json:1: MapTable must be an object, not [1]"},
        {"{\"scale\": 2,\n\n\"side\" 1}", "map.json:3: Missing a colon after a name of object member."},
        {"", "map.json:1: The document is empty."},
    };
    for (const auto& row : rows) {
        MapTable table;
        try {
            ReadJson(table, row.json, "map.json");
            ADD_FAILURE() << row.json;
        } catch (const JsonError& error) {
            EXPECT_STREQ(error.what(), row.error);
        }
        EXPECT_EQ(WriteJson(table), WriteJson(MapTable()));
    }
}
}   // namespace
