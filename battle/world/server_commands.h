#pragma once
#include <string_view>

// What developers, and the training, let the battle server do. It gets them as talk on no channel.
struct PMHelper {
    // "wtf_all", "1,2" goes out as "/wtf_all 1 2"; for that actor, or 0 for none in particular.
    static void PM(std::string_view commandName, std::string_view args = {}, int targetID = 0);
    static void Talk(std::string_view words, int targetID = 0);   // as it stands
};

// The commands of the training.
struct PMDefine {
    using Text = const char*;
    static constexpr Text win = "win", lose = "lose", money = "money", life = "life", mana = "mana",
                          god = "god", uplevel = "uplevel", resetlevel = "resetlevel",
                          resetskill = "resetskill", clearcd = "clearcd", wtf = "wtf",
                          stopsolider = "stopsolider", clearsolider = "clearsolider", refresh = "refresh",
                          refreshboss = "refreshboss", creaturebuff = "creaturebuff", clearbuff = "clearbuff";
    static constexpr Text param_0 = "0", param_1 = "1", param_2 = "2", param_3 = "3", param_4 = "4";
    static constexpr int BigBossBuffID = 2300018, SmallBossBuffID = 4300016;
};
