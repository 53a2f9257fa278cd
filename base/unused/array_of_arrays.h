#pragma once
#include "base/fields.h"

// A data asset: a table of numbers by row and column. Its rows may be replaced, and may then differ in
// length.
class ArrayOfArrays {
public:
    struct CustomArray {
        std::vector<int> array;

        CustomArray() = default;
        explicit CustomArray(int x) : array(x) {}
        int& operator[](int i) { return array.at(i); }
        int operator[](int i) const { return array.at(i); }
        HAS_FIELDS;
    };

    std::vector<CustomArray> array;

    ArrayOfArrays() = default;
    ArrayOfArrays(int x, int y) : array(x, CustomArray(y)), x_(x), y_(y) {}
    // The size given to the constructor.
    int X() const noexcept { return x_; }
    int Y() const noexcept { return y_; }
    CustomArray& operator[](int i) { return array.at(i); }
    const CustomArray& operator[](int i) const { return array.at(i); }
    HAS_FIELDS;

private:
    int x_ = 0, y_ = 0;
};
