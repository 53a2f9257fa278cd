/*
 * Checks arithmetic on integers in which 10000 stands for 1, then the rotations, comparison and
 * stable sort that come with it. The expected values pin down rounding and the results for unusual
 * input.
 */
#include "base/unused/logic_math.h"
#include <gtest/gtest.h>

using namespace GameLogic::LogicTransform;
using Math = DecimalMath;

TEST(LogicMath, CalculatesInFixedPoint) {
    for (const auto& [angle, sine] :
         {std::pair{0, 0}, {1, 17}, {900, 10000}, {2700, -10000}, {-300, -5000}, {3900, 5000}})
        EXPECT_EQ(Math::SinD4(angle), sine) << angle;
    // 3600000 is a full turn: -1 wraps to just below it, but 7200000 gives the full turn itself
    // and not 0.
    EXPECT_EQ(Math::clampAngleD4(-1), 3599999);
    EXPECT_EQ(Math::clampAngleD4(3600001), 1);
    EXPECT_EQ(Math::clampAngleD4(7200000), 3600000);
    EXPECT_EQ(Math::FramesToTimeD4(15), 10000);
    // For the same arguments, a factor of 0 gives the second value here and the first in the next
    // line.
    EXPECT_EQ(Math::LerpD4(1, 2, 0), 2);
    EXPECT_EQ(Math::LerpD4Ext(1, 2, 0), 1);
    EXPECT_EQ(Math::Divide(5, -1), -50000);
    EXPECT_EQ(Math::Div(1, 0), 0);
    for (const auto& [text, number] : {std::pair{"1.5", 15000}, {" 2 ", 20000}, {"0.001", 10}})
        EXPECT_EQ(Math::StringD3ToIntD4(text), number) << text;
    EXPECT_THROW(Math::StringD3ToIntD4("two"), std::invalid_argument);
    EXPECT_EQ(Math::FloatD3ToIntD4(1.2345f), 12340);
}

TEST(LogicMath, RotationsAndSorting) {
    EXPECT_EQ(Math::AngleD4ToDir(900000), LogicVector3(9999, 0, 2));
    EXPECT_EQ(LogicVector3::forward.GetRotationTo(LogicVector3::back).y, -10000);
    const QuaternionD4 turn = LogicVector3::forward.GetRotationTo(LogicVector3::right);
    EXPECT_NEAR((turn * LogicVector3::forward).x, 10000, 20);
    EXPECT_FLOAT_EQ(Math::DirToAngleFloat({0, 0, -10000}), 270);
    EXPECT_TRUE(LogicVector3::Approximate({0, 500, 0}, {9, -500, 9}));
    std::vector<std::pair<int, char>> list{{2, 'a'}, {1, 'b'}, {2, 'c'}, {1, 'd'}};
    Math::StableSort<std::pair<int, char>>(list,
                                           [](const auto& a, const auto& b) { return a.first - b.first; });
    // Equal keys keep their order: b before d, then a before c.
    EXPECT_EQ(std::string({list[0].second, list[1].second, list[2].second, list[3].second}), "bdac");
}
