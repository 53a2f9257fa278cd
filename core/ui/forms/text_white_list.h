#pragma once
#include "base/singleton.h"
#include <string>

// What names of players may contain besides letters and digits: the characters of "XML/TextWhiteList.txt".
class TextWhiteList : public TSingleton<TextWhiteList> {
public:
    bool IsCharInWhiteList(char32_t c) const { return whiteContent_.find(c) != whiteContent_.npos; }
    void Init() override;

private:
    std::u32string whiteContent_;
};
