/*
 * Constants for the categories and events that are reported while the client starts and introduces
 * functions; there is no logic here. The codes are C strings, not numbers, so == between two of
 * them compares addresses rather than digits. A changed value would be counted as a different
 * event.
 */
#pragma once

// Names under which the developers' server counts how far players get: at startup, in the guide for new
// players, and in the introduction of functions. The guide's events are the numbers of its steps.
struct AnalyticsLogDefine {
    using Key = const char*;
    // Only categories 1 and 3 have event constants below.
    static constexpr Key category_login = "1", category_newplayerguide = "2", category_funcIntroduce = "3";

    // The codes from 1010 to 1025 appear once each, in ascending order, with 20xx codes between
    // them for particular outcomes. A 20xx code doesn't imply a failure: 2006 and 2014 are
    // successes. Position doesn't give the number either: 2022 stands between 2005 and 2006. A new
    // event therefore needs a code that no other constant has, not simply the next one after its
    // neighbor.
    static constexpr Key event_login_splash_start = "1010", event_login_splash_ok = "1011",
                         event_login_decompression = "1012", event_login_no_decompression = "2000",
                         event_login_decompression_no_space = "2001", event_login_check_net = "1013",
                         event_login_check_update = "1014", event_login_update_response_correct = "2002",
                         event_login_update_response_error = "2003",
                         event_login_check_update_need_update = "2004", event_login_update_download = "1015",
                         event_login_update_cancel = "2005", event_login_update_download_finish = "2022",
                         event_login_update_merge = "1016", event_login_update_merge_success = "2006",
                         event_login_update_merge_fail_md5error = "2007",
                         event_login_update_merge_fail_nofile = "2008",
                         event_login_update_merge_fail_write_channel_error = "2009",
                         event_login_update_install = "1017", event_login_check_asset = "1018",
                         event_login_check_asset_response_correct = "2010",
                         event_login_check_asset_response_error = "2011", event_login_asset_download = "1019",
                         event_login_asset_download_finish = "2012", event_login_asset_decompression = "1020",
                         event_login_asset_decompression_fail = "2013",
                         event_login_asset_decompression_success = "2014",
                         event_login_login_sdk_start = "1021", event_login_login_sdk_success = "1022",
                         event_login_login_sdk_cancel = "2015", event_notice_close = "1023",
                         event_login_login_gate_server = "1024",
                         event_login_login_gate_server_success = "1025",
                         event_login_login_gate_server_user_not_exist = "2016",
                         event_login_login_gate_server_user_token_fail = "2017",
                         event_login_login_gate_server_user_disable = "2018",
                         event_login_login_gate_server_user_sdk_fail = "2020";
    // The array's index starts at 0: index 0 gives 1139 and index 4 gives 1143. There are five
    // entries, so the index has to stay below 5; a further page needs its own entry, and 1144 is
    // already taken by enterPop.
    static constexpr Key event_funcIntroduce_enterClick = "1138", event_funcIntroduce_enterPop = "1144",
                         event_funcIntroduce_contentArr[] = {"1139", "1140", "1141", "1142",
                                                             "1143"};   // by page number
};
