#pragma once
#include <functional>

// Calculates a value from a base value, a current value and a fixed number.
class DataValueComponent {
public:
    using Calculation = std::function<int(int iBase, int iCurValue, int iCalNum)>;

    DataValueComponent(Calculation calculation, int iCalNum)
        : calculation_(std::move(calculation)), number_(iCalNum) {}

    void setParam(Calculation calculation, int iCalNum) { *this = {std::move(calculation), iCalNum}; }

    int GetBaseValue() const { return 0; }

    int GetValue(int iBase, int iCurValue) const {
        return calculation_ ? calculation_(iBase, iCurValue, number_) : iCurValue;
    }

    void Clear() { calculation_ = nullptr; }

private:
    Calculation calculation_;
    int number_;
};
