/*
 * Translates a request and a room type into the message id that the lobby expects, since the same
 * action has a different id in each kind of room. The ids sit in a table with a row for each
 * request and a column for each type, and 0 stands for a combination that doesn't exist. A second
 * function decides whether the player has to wait for the answer.
 */
#include "lobby/rooms/room_request_ids.h"

namespace MobaRoom {
namespace {
using enum RoomType;

// The ids have names in protocol/messages/room_requests.msg.
// clang-format off
constexpr RoomType types[] = {
    Custom5V5, Match5V5, MatchAI5V5, CustomSingle, MatchSingle, MatchRank, T5V5_RANK_BP, T5V5_RANK_BP_CUSTOM,
    Match1V1, Custom1V1, FireMatch5V5, Competition, CompetitionBp, CpCustom, CpCustomBp};
// Rows must follow the order of RoomRequest, and columns the order of types. A new room type needs
// an entry in types and a number at the same place in every row; a row that is too short is filled
// up with 0 without an error. The static_assert below checks the number of rows, not their order.
constexpr int ids[][std::size(types)] = {
    {1704,  705,  105, 1104, 1005, 1505, 3355, 3304, 3455, 3404, 3805,    0,    0, 3704, 3754},   // CreateNewRoom
    {   0,    0,    0,    0,    0, 1500, 3350,    0, 3450,    0,    0,    0,    0,    0,    0},   // CreateRoomAndMatch
    {1705,  706,  106, 1105, 1006, 1506, 3356, 3305, 3456, 3405, 3806, 3605, 3655, 3705, 3755},   // EnterRoom
    {1707,  707,  107, 1107, 1007, 1507, 3357, 3307, 3457, 3407, 3807, 3607, 3657, 3707, 3757},   // ExitRoom
    {   0,    0,    0,    0,    0, 1516, 3370,    0, 3465,    0,    0,    0,    0,    0,    0},   // CancelMatchAndExit
    {   0,  701,  101,    0, 1001, 1501, 3351,    0, 3451,    0, 3801,    0,    0,    0,    0},   // LadderCancelTeamMatch
    {   0,  702,  102,    0, 1002, 1502, 3352,    0, 3452,    0, 3802,    0,    0,    0,    0},   // LadderConfirmEnter
    {1709,  708,  108, 1109, 1008, 1508, 3358, 3309, 3458, 3409, 3808, 3609, 3659, 3709, 3759},   // InviteFriend
    {1711,  710,  110, 1111, 1010, 1510, 3360, 3311, 3460, 3411, 3810,    0,    0, 3711, 3761},   // OpenInvitePerMission
    {1710,  709,  109, 1110, 1009, 1509, 3359, 3310, 3459, 3410, 3809, 3610, 3660, 3710, 3760},   // KickPlayer
    {1719,  714,  114, 1118, 1015, 1514, 3364, 3319, 3464, 3419, 3814, 3619, 3669, 3719, 3769},   // SwitchPosition
    {1720,    0,    0, 1119,    0,    0,    0, 3320,    0, 3420,    0,    0,    0, 3720, 3770},   // SwitchJudgeSeat
    {1713,    0,    0, 1120,    0,    0,    0, 3313,    0, 3413,    0,    0,    0, 3713, 3763},   // ReqSwapPosition
    {1714,    0,    0, 1121,    0,    0,    0, 3314,    0, 3414,    0,    0,    0, 3714, 3764},   // RespSwapPosition
    {1715,  711,  111, 1114, 1012, 1511, 3361, 3315, 3461, 3415, 3811, 3615, 3665, 3715, 3765},   // SendRoomChat
    {1718,  713,  113, 1117, 1014, 1513, 3363, 3318, 3463, 3418, 3813,    0,    0, 3718, 3768},   // StartGame
    {1717,  712,  112, 1116, 1013, 1512, 3362, 3317, 3462, 3417, 3812, 3617, 3667, 3717, 3767},   // SelectHero
    {1703,  704,  104, 1103, 1004, 1504, 3354, 3303, 3454, 3403, 3804, 3603, 3653, 3703, 3753},   // ConfirmSelectHero
    {1702,  703,  103, 1102, 1003, 1503, 3353, 3302, 3453, 3402, 3803, 3602, 3652, 3702, 3752},   // ConfirmSelectHeroData
    {   0,    0,    0,    0,    0,    0,    0,    0,    0,    0,    0, 3626, 3676,    0,    0},   // AdjustPosition
    {   0,    0,    0,    0,    0,    0,    0,    0,    0,    0,    0,    0,    0, 3726, 3776},   // PenalizeWaiver
};
// clang-format on
static_assert(std::size(ids) == std::size_t(RoomRequest::Count));
}   // namespace

// Finds the type's column, then reads the request's row. KickPlayer in Match1V1 is column 8,
// counted from 0, and gives 3459. A type that isn't listed, such as NONE, gives 0. Count is no
// valid request, as it lies just past the last row.
int RoomRequestId(RoomRequest request, RoomType type) {
    const auto column = std::find(std::begin(types), std::end(types), type);
    return column == std::end(types) ? 0 : ids[int(request)][column - std::begin(types)];
}

// While heroes are banned and picked in turns, frequent requests mustn't block the player.
bool WaitsForResponse(RoomRequest request, RoomType type) {
    const bool isFrequent = request == RoomRequest::SendRoomChat || request == RoomRequest::SelectHero ||
                            request == RoomRequest::ConfirmSelectHeroData;
    // SelectHero doesn't wait in T5V5_RANK_BP, but does in MatchRank. StartGame isn't frequent, so
    // it waits in both.
    return !isFrequent || (type != T5V5_RANK_BP && type != T5V5_RANK_BP_CUSTOM);
}
}   // namespace MobaRoom
