#pragma once
#include "platform/device/java_side.h"

// A Java side for tests: records its calls, "getNetState[]", and returns the answers that the test has set.
class TestJavaSide : public JavaSide {
public:
    static TestJavaSide& Connect() {
        const auto side = std::make_shared<TestJavaSide>();
        JavaSide::Connect(side);
        return *side;
    }

    bool Has(std::string_view) override { return true; }

    std::string Call(std::string_view, std::string_view method, const std::string& arguments) override {
        calls.push_back(std::string(method) + arguments);
        const auto answer = answers.find(method);
        return answer == answers.end() ? "null" : answer->second;
    }

    std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }

    std::map<std::string, std::string, std::less<>> answers;
    std::vector<std::string> calls;
};
