#pragma once
#include "battleserver/kinds.h"
#include <string_view>

// Sends commands of developers and the training to the battle server, as chat without a channel.
struct PMHelper {
    // "wtf_all", "1,2" is sent as "/wtf_all 1 2". The command is for the actor targetID; 0: no particular
    // actor.
    static void PM(std::string_view commandName, std::string_view args = {}, int targetID = 0);
    static void Talk(std::string_view words, int targetID = 0);   // sends the text unchanged
};

// Commands of the training.
struct PMDefine {
    using Text = const char*;
    static constexpr Text win = "win", lose = "lose", money = "money", life = "life", mana = "mana",
                          god = "god", uplevel = "uplevel", resetlevel = "resetlevel",
                          resetskill = "resetskill", clearcd = "clearcd", wtf = "wtf",
                          stopsolider = "stopsolider", clearsolider = "clearsolider", refresh = "refresh",
                          refreshboss = "refreshboss", creaturebuff = "creaturebuff", clearbuff = "clearbuff";
    static constexpr Text param_0 = "0", param_1 = "1", param_2 = "2", param_3 = "3", param_4 = "4";
    static constexpr int BigBossBuffID = int(Combat::EffectKind::barnacle),
                         SmallBossBuffID = int(Combat::EffectKind::redlegs);
};
