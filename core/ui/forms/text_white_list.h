#pragma once
#include "base/singleton.h"
#include <string>

// Characters that players' names may contain besides letters and digits: those of "XML/TextWhiteList.txt".
class TextWhiteList : public TSingleton<TextWhiteList> {
public:
    bool IsCharInWhiteList(char32_t c) const { return whiteContent_.find(c) != whiteContent_.npos; }
    void Init() override;

private:
    std::u32string whiteContent_;
};
