#include "base/fields.h"
#include "base/vector.h"
#include <gtest/gtest.h>

namespace {
struct Hero {
    int id = 0;
    std::vector<int> skills;
    HAS_FIELDS;
};
FIELDS(Hero, FIELD(id), FIELD(skills))

class Named : public Hero {
public:
    HAS_FIELDS;

private:
    std::string name_;
};
FIELDS_ON(Named, Hero, FIELD_AS("name", name_))

TEST(Fields, FoundByKeyInTheClassAndItsBase) {
    EXPECT_STREQ(Named::fields.Find("name")->name, "name_");
    EXPECT_EQ(Named::fields.Find("skills")->shape->element->kind, Kind::I32);
    EXPECT_EQ(Named::fields.Find("Name"), nullptr);
}

enum class Side : int { Left = 1, Right };
constexpr EnumText sideTexts[] = {{"Left", 1}, {"Right", 2}};
std::span<const EnumText> EnumTexts(Side) { return sideTexts; }

struct All {
    bool flag = false;
    std::uint8_t small = 0;
    float real = 0;
    std::string text;
    Side side = Side::Left;
    Vector2 point;
    std::vector<Vector2> path;
    std::vector<Hero> heroes;
    HAS_FIELDS;
};
FIELDS(All, FIELD(flag), FIELD(small), FIELD(real), FIELD(text), FIELD(side), FIELD(point), FIELD(path),
       FIELD(heroes))

TEST(Fields, ParseAndPrintValues) {
    struct {
        const char *key, *text, *back;   // no `back`: the text is refused
    } rows[] = {{"flag", "true", "true"},   {"flag", "yes", nullptr},       {"small", "255", "255"},
                {"small", "256", nullptr},  {"small", "-1", nullptr},       {"small", "1x", nullptr},
                {"real", "0.1", "0.1"},     {"real", "inf", nullptr},       {"text", " a b ", " a b "},
                {"side", "Right", "Right"}, {"side", "2", "Right"},         {"side", "right", nullptr},
                {"point", "1,2", "1,2"},    {"path", "1,2 3,4", "1,2 3,4"}, {"heroes", "1", nullptr}};
    for (const auto& row : rows) {
        All all;
        const Field& field = *All::fields.Find(row.key);
        EXPECT_EQ(ParseField(*field.shape, row.text, At(&all, field)), row.back != nullptr) << row.text;
        if (row.back) {
            EXPECT_EQ(PrintField(*field.shape, At(&all, field)), row.back);
        }
    }
}

TEST(Fields, CopiesAreDeep) {
    All all, copy;
    all.text = "x";
    all.path = {{1, 2}, {3, 4}};
    all.heroes.resize(2);
    all.heroes[1].skills = {7, 8};
    copy.heroes.resize(5);
    CopyFields(All::fields, &copy, &all);
    EXPECT_EQ(copy.text, "x");
    EXPECT_EQ(copy.path, all.path);
    ASSERT_EQ(copy.heroes.size(), 2u);
    EXPECT_EQ(copy.heroes[1].skills, (std::vector{7, 8}));
}
}   // namespace
