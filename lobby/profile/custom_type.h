#pragma once

// The pages on which players choose what others see of them.
enum class CustomType : int {
    Head,
    HeadBox,
    NameplateBox,
    Medal,
    InterestLable,
    DecorationBox,
    Sign,
    HeadCustom,   // a photo
    GeneralCamp
};
