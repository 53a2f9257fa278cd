#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include <map>
#include <memory>
#include <string>
#include <vector>

// The words that players may not use: the lines of XML/SensitiveText.txt. Words in simplified Chinese are
// also found in traditional characters, except by IsContainsFilterChar.
class SensitiveWord : public TDataSingleton<SensitiveWord>, public IReLoad {
public:
    std::string FilterString(std::string_view text, char mask = '*') const;   // masks each letter
    bool IsContainsFilterChar(std::string_view text) const;
    std::vector<std::string> GetContainsFilterChar(std::string_view text) const;   // every occurrence
    void AddKey(std::string_view word);
    bool NeedLoad() const override { return true; }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    struct TrieNode {
        bool isEnd = false;
        std::map<char32_t, TrieNode> next;

        const TrieNode* Find(char32_t c) const {
            const auto found = next.find(c);
            return found == next.end() ? nullptr : &found->second;
        }
    };

    char32_t GetSimp(char32_t c) const;
    TrieNode words_;
    std::map<char32_t, char32_t> tradToSimp_;
};
