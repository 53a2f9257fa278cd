#pragma once
#include "core/ui/graphics/ui_image.h"

namespace GameUI {
// Shows a short text with a picture for each character: a player's achievement in a battle, in big letters.
class UICharacterContent : public Component {
public:
    HAS_FIELDS;
    static constexpr float CharWidth = 48, CharHeight = 43;

    // The characters by their pronunciation; _1 and _2 distinguish those that sound alike.
    enum CharacterEnum : int {
        CHAR_DI,
        CHAR_YI,
        CHAR_DI_1,
        CHAR_XUE,
        CHAR_NI,
        CHAR_BEI,
        CHAR_JI,
        CHAR_SHA,
        CHAR_WO,
        CHAR_FANG,
        CHAR_YOU,
        CHAR_DI_2,
        CHAR_SHUANG,
        CHAR_SAN,
        CHAR_SI,
        CHAR_WU,
        CHAR_DA,
        CHAR_TE,
        CHAR_WU_1,
        CHAR_REN,
        CHAR_NENG,
        CHAR_DANG,
        CHAR_RU,
        CHAR_TONG,
        CHAR_SHEN,
        CHAR_BAN,
        CHAR_CHAO,
        CHAR_ZHONG,
        CHAR_JIE,
        CHAR_BING,
        CHAR_YING,
        CHAR_CUI,
        CHAR_HUI,
        CHAR_PAO,
        CHAR_TA,
        CHAR_ZHU,
        CHAR_ZAI,
        CHAR_BI,
        CHAR_SAI,
        CHAR_TUAN,
        CHAR_MIE,
        CHAR_HONG,
        CHAR_HUANG,
        CHAR_SHOU,
        CHAR_JU,
        CHAR_HUN,
        CHAR_PAI,
        CHAR_CHU,
        CHAR_JI_1,
        CHAR_YI_1,
        CHAR_TOU,
        CHAR_XIANG,
        CHAR_QUAN,
        CHAR_JUN
    };

    void SetString(std::span<const CharacterEnum> text);   // cut off if there aren't enough images
    void ClearChar(int startIndex);                        // hides the images from there on

private:
    std::vector<Ref<Sprite>> charSprites_;   // one for each character
    std::vector<Weak<UIImage>> charImgs_;
    bool clear_ = false;
};
}   // namespace GameUI
