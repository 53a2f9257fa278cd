#include "base/fields.h"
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
}   // namespace
