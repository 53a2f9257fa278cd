/*
 * Takes the lobby's legion messages, keeps what they say in LegionUIDataMgr and raises events so
 * that the screens can redraw. The table `receivers` at the end ties a message type to its handler
 * or straight to an event, and LegionMessages() hands that table out. As a rule handlers write the
 * data first and raise the event after, so listeners read the new state. Where a handler needs to
 * know what was asked, it looks up the request with AnsweredRequest and does without if there is
 * none. Answers whose entry has a handler but no Tip() have their codes dealt with in that
 * handler.
 */
#include "base/regex_tools.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "engine/text/told_text.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/items/reward_items.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_module.h"
#include "lobby/legion/legion_requests.h"
#include "lobby/mail/events.h"
#include "lobby/profile/rank_names.h"
#include "lobby/shop/events.h"
#include "net/message_args.h"
#include "net/receivers.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/legion_envelopes.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legion_welfare.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/named_goods.h"

// Receives the lobby's messages about legions.
namespace {
using namespace GameMsg;
using GameUI::Window;
namespace Event = LobbyEvent;
namespace Id = ELobbyMsgProto;

enum Tab { First, Founding };   // tabs of the legion's screen

LegionUIDataMgr& Legion() { return LegionUIDataMgr::Instance(); }
LegionInfoData& MyLegion() { return Legion().myLegionInfoData; }

// ---- The player's own legion

bool HasAnswered(int code) {
    GameCtrMgr& modules = GameCtrMgr::Instance();
    // Not being in a legion is a full answer, too, so it counts like a success. Callers tell the
    // two apart by the code.
    if (code == 0 || code == AnswerCode::NotInLegion) {
        modules.CountLegionResponse();
        return true;
    }
    // Closed legions are only worth a message if the player has the legion module open or legions
    // worked before; any other refusal is shown at once.
    if (code != AnswerCode::LegionsClosed || modules.IsModelOpen(CtrModel::Legion) || modules.IsLegionOK())
        Window::ShowErrorCodeTip(code);
    return false;
}

void OnLogin(const LegionLoginLegionServerResponse& answer) { HasAnswered(answer.Code); }

void OnMyLegion(const LegionQueryMyLegionInfoResponse& answer) {
    if (!HasAnswered(answer.Code)) return;
    // Taken before the branches below, since they can change IsInLegion; the comparison further
    // down needs the state before this answer.
    const bool wasIn = Legion().IsInLegion, isIn = answer.Code == 0;
    if (isIn) {
        Legion().InitMyLegionInfoData(answer);
    } else {
        Legion().Leave();
        Raise(Event::LOBBY_LEGIONCHAT_EXIT);   // the push for it may have been lost with the connection
    }
    // The callback is taken out before it runs, so it runs once, and a new one that it sets for
    // the next answer isn't lost.
    if (const auto callback = std::exchange(Legion().fnLegionInfoCallback, nullptr)) callback();
    // The screen is only rebuilt when the player has joined or left since the last answer.
    // Otherwise a refresh of the texts will do, and the open tab stays.
    if (wasIn == isIn)
        Raise(Event::LEGION_INFOPANEL_REFRESH_INFO);
    else
        Raise(Event::LEGION_REBUILD_LEGION_PANEL_VIEW, int(MyLegion().IsBeingResponse ? Founding : First));
    Raise(Event::LEGION_DAILY_SIGNIN_REFRESH);
    if (isIn) Raise(Event::LEGION_UPDATE_VIEW);   // also after a lost connection, and on a new day
    // Members are only asked for while none are held. OnCreated empties the list, so the next
    // answer after founding a legion loads it again.
    if (isIn && Legion().lstLegionMemberListItemData.empty())
        LegionRequests::Tell(LegionQueryLegionMembersRequest());
}

void OnLeft() {
    // Shared by leaving a formed legion and one that is still being founded. The data goes first,
    // so that the rebuilt screen no longer finds a legion.
    Legion().Leave();
    Raise(Event::LEGION_REBUILD_LEGION_PANEL_VIEW, int(First));
}

void OnQuit(const LegionQuitLegionResponse&) { OnLeft(); }
void OnQuitFounding(const LegionQuitLegionPrepareResponse&) { OnLeft(); }

void OnMembership(const PushLegionUserUpdate& push) {
    MemberInfoData& member = Legion().myMemberInfoData;
    // Has to be worked out before InitUserUpdate overwrites the old value, or it would be 0 each
    // time. With 120 held and 150 pushed, the event reports 30. A value that falls, as when the
    // count starts again, reports nothing, and without the field the difference means nothing,
    // hence the check below.
    const std::int64_t gain = push.ThisWeekActiveness - member.ThisWeekActiveness;
    if (push.HasThisWeekActiveness && gain > 0) Raise(Event::LEGION_INFOPANEL_REFRESH_INFO_GET_ACTIVE, gain);
    member.InitUserUpdate(push);
}

// ---- Joining a legion

template <class Request, class M> void OnList(LegionPages::Kind kind, const M& answer, EventWith<> event) {
    // The offset of the page is taken from the request, so an answer that has none can't be placed
    // and is dropped.
    const auto request = AnsweredRequest<Request>();
    // The next page starts after the rows received: offset 20 with 10 rows gives 30. If OnPage
    // doesn't take the page, the screen isn't told.
    if (request &&
        Legion().OnPage(kind, {"", request->Offset}, answer.List, request->Offset + int(answer.List.size())))
        Raise(event);
}

void OnFormed(const LegionQueryNormalLegionListResponse& answer) {
    OnList<LegionQueryNormalLegionListRequest>(LegionPages::Formed, answer, Event::LEGION_LIST_REFRESH_LIST);
}

void OnFounding(const LegionQueryPrepLegionListResponse& answer) {
    OnList<LegionQueryPrepLegionListRequest>(LegionPages::Founding, answer,
                                             Event::LEGION_LIST_PREPARE_REFRESH_LIST);
}

void OnFound(const LegionSearchLegionsByNameResponse& answer) {
    // NoMoreLegions marks the end of the results and isn't a refusal: its page is still stored,
    // with hasMore false. Any other refusal is shown and ends here.
    const bool hasMore = answer.Code != AnswerCode::NoMoreLegions;
    if (hasMore && ShowIfRefused(answer.Code)) return;
    const auto request = AnsweredRequest<LegionSearchLegionsByNameRequest>();
    if (!request) return;
    const LegionPages page{*request->Name, request->Offset};
    // The request says which kind of legion was searched for, and so which of the two lists in the
    // answer counts. Unlike in OnList, the next offset comes from the answer instead of being
    // added up.
    if (request->Type == LegionType::Formed) {
        if (Legion().OnPage(LegionPages::Formed, page, answer.ListNormal, answer.Offset, hasMore))
            Raise(Event::LEGION_LIST_REFRESH_LIST_SEARCH);
    } else if (Legion().OnPage(LegionPages::Founding, page, answer.ListPrep, answer.Offset, hasMore)) {
        Raise(Event::LEGION_LIST_PREPARE_REFRESH_LIST_SEARCH);
    }
}

void OnMyApplications(const LegionQueryApplyLegionListInfoResponse& answer) {
    // Both lists are rebuilt from the same answer, so the rows marked as applied and the list of
    // ids agree.
    Legion().lstLegionListItemData.clear();
    Legion().lstMyApplyLegionListItemData.clear();
    for (const auto& legion : answer.List) {
        Legion().lstLegionListItemData.emplace_back(legion, true);
        Legion().lstMyApplyLegionListItemData.push_back(*legion.Id);
    }
    Raise(Event::LEGION_MYAPPLY_CALLBACK);
}

void OnApplied(const LegionApplyLegionResponse& answer) {
    if (ShowIfRefused(answer.Code)) {
        // The lobby already has this application, so the list on the screen is behind and gets an
        // event of its own, besides the message about the refusal.
        if (answer.Code == AnswerCode::HasApplied) Raise(Event::LEGION_LIST_REFRESH_LIST_APPLY_CALLBACK);
        return;
    }
    // The legion's id is only taken from the request. Without a request no row is marked, but the
    // events below still go out.
    if (const auto request = AnsweredRequest<LegionApplyLegionRequest>())
        Legion().SetApplied(*request->LegionId, true);
    Raise(Event::LEGION_LIST_REFRESH_JoinCallBack);
    Raise(Event::LEGION_LIST_REFRESH_INFO);
    // 1 means that the player got in at once and can be taken to the legion; otherwise the
    // application waits for an answer.
    if (answer.Enter == 1)
        Raise(Event::LEGION_JUMP_TO_LEGION_INFO);
    else
        Window::Hint("Lobby.Legion.ChatApply");
}

void OnWithdrawn(const LegionClearMyApplyResponse&) {
    Window::Hint("Lobby.Legion.CancelApply");
    // Takes back the mark that OnApplied or the list of applications has set.
    if (const auto request = AnsweredRequest<LegionClearMyApplyRequest>())
        Legion().SetApplied(*request->LegionId, false);
    Raise(Event::LEGION_LIST_REFRESH_JoinCallBack);
    Raise(Event::LEGION_LIST_REFRESH_INFO);
}

void OnCreated(const LegionCreateLegionResponse& answer) {
    // Set at once so that the rebuilt screen shows a legion being founded. The next full answer
    // sets IsBeingResponse again from the legion's type.
    Legion().IsInLegion = MyLegion().IsBeingResponse = true;
    if (answer.HasLegionId) MyLegion().LegionId = *answer.LegionId;
    // Members of an earlier legion must not show up in the new one. The empty list also makes
    // OnMyLegion ask for the members.
    Legion().lstLegionMemberListItemData.clear();
    Legion().OnMembersChanged();
    Raise(Event::LEGION_REBUILD_LEGION_PANEL_VIEW, int(Founding));
}

void OnSupported(const LegionResponseLegionPrepareResponse& answer) {
    // The legion has been formed or given up in the meantime, so the list that offered it is
    // outdated. This comes before the check for refusals, which would return first.
    if (answer.Code == AnswerCode::NotBeingFounded) Raise(Event::LEGION_PREPARE_ERROR_REFRESH_LIST, 0);
    // If the data of a formed legion is already here, this answer is late. Going on would mark
    // that legion as still being founded.
    if (ShowIfRefused(answer.Code) || MyLegion().Type == LegionType::Formed) return;
    Legion().IsInLegion = MyLegion().IsBeingResponse = true;
    MyLegion().LegionId = *answer.LegionId;
    Raise(Event::LEGION_REBUILD_LEGION_PANEL_VIEW, int(First));
    Raise(Event::LEGION_REBUILD_LEGION_PANEL_VIEW_PREPARE, 0);
}

void OnInvitationAccepted(const LegionAgreeInviteLegionResponse& answer) {
    // With an id, the player has joined in spite of the code.
    if (HintIfRefused(answer.Code) && !answer.HasLegionId) return;
    // Raised whether the player has joined or only applied: in both cases the invitation is used
    // up.
    Raise(Event::LOBBY_INVITATION_TAKEN);
    // Invited by a plain member, which only counts as an application.
    if (!answer.HasLegionId) return Window::Hint("Lobby.Legion.ChatApply");
    // IsBeingResponse is left alone here, unlike in OnSupported; the full answer about the legion
    // settles it.
    Legion().IsInLegion = true;
    MyLegion().LegionId = *answer.LegionId;
    Raise(Event::LEGION_REBUILD_LEGION_PANEL_VIEW, int(First));
    Raise(Event::LEGION_REBUILD_LEGION_PANEL_VIEW_PREPARE, 0);
}

void OnInvited(const LegionInviteFriendResponse&) { Window::Hint("LobbyLegionMember.HasSendInvateFriend"); }

// ---- Members

void OnMembers(const LegionQueryLegionMembersResponse& answer) {
    // An empty page changes nothing, so the list isn't drawn again.
    if (answer.Res.empty()) return;
    auto& members = Legion().lstLegionMemberListItemData;
    // Maps each uid to its index in `members`. The size before each insertion serves as the index:
    // 0 for the first member, 1 for the second. This only holds while no uid is in the list twice,
    // which the merging below preserves.
    std::unordered_map<std::string, std::size_t> places;
    for (const auto& member : members) places.emplace(member->PlayerUID, places.size());
    for (const auto& entry : answer.Res) {
        // Each entry gets a new object, so fields that the message lacks have their defaults and
        // aren't carried over from the old row. Whoever still holds the old object keeps the old
        // values.
        const auto member = make<LegionMemberListItemData>();
        member->CopyFrom(entry);
        // Offers the index that a new member would get. With three members held, an unknown uid is
        // entered with 3 and appended there; for a known one at 1, emplace changes nothing and
        // returns that place, so the row is replaced. Pages may therefore overlap or be sent
        // again.
        const auto [place, isNew] = places.emplace(member->PlayerUID, members.size());
        if (isNew)
            members.push_back(member);
        else
            members[place->second] = member;
        // The player's own row also brings the activity in the membership data up to date, so both
        // places show the same numbers.
        if (member->PlayerUID != UserInfoManager::Instance().RoleId) continue;
        Legion().myMemberInfoData.ThisWeekActiveness = member->thisWeekActiveness;
        Legion().myMemberInfoData.TotalActiveness = member->totalActiveness;
    }
    Legion().OnMembersChanged();
    Raise(Event::LEGION_LIST_MEMBERS_REFRESH_LIST);
}

void OnTransferred(const LegionTransferPositionResponse&) {
    // The leader who hands over becomes a plain member. HasLeaderRights() works from this field,
    // so it has to change before the red points and the buttons are worked out again.
    Legion().myMemberInfoData.LegionJob = LegionJobType::Member;
    Legion().RefreshRedImageTag();
    Window::Hint("LobbyLegionMember.TransferFinish");
    Raise(Event::LEGION_LIST_MEMBERS_REFRESH_LIST_SHOWBTN);
}

void OnAppointed(const LegionAssignViceCommanderResponse&) {
    // Only confirms the request and changes no row; changes to members have a push of their own,
    // PushLegionMemberUpdate.
    Window::Hint("LobbyLegionMember.AssignViceFinish");
}

void OnDismissed(LegionRelinguishViceCommanderResponse& answer) {
    Window::Hint("LobbyLegionMember.RelinguishViceFinish");
    // The event carries a pointer to the answer, which is why the parameter isn't const. Listeners
    // have to copy what they want to keep.
    Raise(Event::LEGION_DISAPPOINT_CALLBACK, &answer);
}

void OnEvicted(const LegionEvictMemberResponse&) {
    // The first event is for whoever sent the eviction, the second for the list. No row is removed
    // here; PushLegionMemberDel is passed on separately.
    Raise(Event::LEGION_OUTMEMBER_SEND_REASON_CALLBACK);
    Raise(Event::LEGION_LIST_MEMBERS_REFRESH_LIST);
}

// ---- Managing it

void OnRenamed(const LegionChangeLegionNameResponse&) {
    // Whoever asked for the new name has left a callback to finish the job. As in OnMyLegion, it
    // is taken out first and so runs once.
    if (const auto renamed = std::exchange(Legion().fnChangeNameCallback, nullptr)) renamed();
}

void OnRequiredRank(const LegionChangeReqLadderLevelResponse& answer) {
    // On success the new rank is read from the request. Without one, DonRank keeps its value until
    // the next full answer.
    if (answer.Code != 0)
        Window::ShowErrorCodeTip(answer.Code);
    else if (const auto request = AnsweredRequest<LegionChangeReqLadderLevelRequest>())
        MyLegion().DonRank = request->NewLadderLevel;
    // After a refusal, too: the old rank still holds.
    Raise(Event::LEGION_INFOPANEL_REFRESH_INFO_REQLADDERLEVEL);
    Raise(Event::LEGION_INFOPANEL_REFRESH_INFO);
}

void OnUpgraded(const LegionUpgradeLegionResponse&) {
    // Only announces the new level; LegionInfoData::Init takes the number itself from a full
    // answer.
    Raise(Event::LEGION_INFOPANEL_REFRESH_INFO_LEVEL);
    Raise(Event::LEGION_INFOPANEL_REFRESH_INFO);
}

void OnSwitched(const LegionSetSwitchFlagResponse& answer) {
    if (answer.Code != 0)
        Window::ShowErrorCodeTip(answer.Code);
    else
        MyLegion().SwitchFlag = answer.SwitchFlag;
    // Also raised after a refusal, when SwitchFlag is unchanged, so that a control the player has
    // already moved can return to the flag that holds.
    Raise(Event::LEGION_SWITCH_ANSWERED);
}

void OnApplicants(const LegionQueryApplicantListResponse& answer) {
    auto& applicants = Legion().lstLegionRequireListItemData;
    applicants.clear();
    for (const auto& applicant : answer.Res) {
        const int head = HeadId(applicant);
        // Designated initializers must follow the order in which LegionRequireListItemData
        // declares its fields, so a field moved there has to move here as well.
        applicants.push_back({.PlayerUID = *applicant.RoleId,
                              .PlayerName = *applicant.Name,
                              .PlayerIconPath = LegionFace::HeadPath(head),
                              .DonRankName = UserRankNameIconDataMgr::Instance().GetRankName(
                                  applicant.LadderLevel, applicant.LadderStatusFlag),
                              .Recommend = *applicant.RecName,
                              .RecommendId = *applicant.RecId,
                              .PlayerVip = applicant.VipLev,
                              .PlayerHeadgear = applicant.Headgear,
                              .PlayerLevel = applicant.Level,
                              .RecommendVip = applicant.RecVipLev,
                              .RecommendHeadgear = applicant.RecHeadgear});
        LegionFace::Know(*applicant.RoleId, applicant.HasSex, applicant.Sex, applicant.HasAuth,
                         applicant.Auth);
        // An applicant without a recommender needs no check here, as Know ignores an empty id.
        LegionFace::Know(*applicant.RecId, applicant.HasRecSex, applicant.RecSex, applicant.HasRecAuth,
                         applicant.RecAuth);
    }
    Raise(Event::LEGION_LIST_APPLICANT_REFRESH_LIST);
}

void OnRefused(const LegionRefuseApplyResponse& answer) {
    // The application is gone, for example withdrawn or handled by another leader, so the list on
    // the screen is outdated and its data has to be fetched again.
    if (answer.Code == AnswerCode::NoSuchApplicant) Raise(Event::LEGION_LIST_APPLICANT_REFRESH_LIST_DATA);
    ShowIfRefused(answer.Code);
}

void OnAllRefused(const LegionClearAllApplyResponse&) {
    Window::Hint("LobbyLegionApplicant.ClearFinish");
    Legion().lstLegionRequireListItemData.clear();
    Raise(Event::LEGION_LIST_APPLICANT_REFRESH_LIST);
}

void OnMailed(const LegionGroupSendingMailResponse&) {
    Window::Hint("LobbyLegionMember.HasSendLegionEmail");
    // Counted here because the answer isn't read for a number; MemberInfoData::Init later replaces
    // it with the lobby's own.
    ++Legion().myMemberInfoData.EmailCount;
    Raise(Event::LEGION_MAIL_SENT);
}

void OnLog(const LegionQueryLegionLogResponse& answer) {
    // Matches a day in square brackets, written as four, two and two digits with dots between
    // them.
    constexpr std::string_view day = R"(\[\d{4}\.\d{2}\.\d{2}\])";
    Legion().lstLegionLogData.clear();
    std::string last;
    for (const MaybeText& entry : answer.Log) {
        LegionLogData& line = Legion().lstLegionLogData.emplace_back();
        line.logStr = *entry;
        const std::string date = RegexTools::MatchValue(*entry, day);
        // Only the first entry of each run of the same day gets the date: for entries of days A, A
        // and B, the dates are A, empty and B. An entry without a day leaves `last` as it is, so
        // it doesn't break the run.
        if (!date.empty() && date != last) line.date = last = date;
        // The day now stands in its own field, so it is cut from the text before ToldText gets it.
        // The match above reads the untouched entry.
        RegexTools::ReplaceSpecialKey(day, line.logStr, "");
        line.logStr = ToldText(line.logStr);
    }
    Raise(Event::LEGION_LOG_REFRESH);
}

// ---- What members get

struct ReceivedItem {
    int item, count;
};

void ShowReceived(std::initializer_list<ReceivedItem> items) {
    std::vector<GameUI::GetItemData> shown;
    // Items for which no data can be made are left out, and if none remain, no window opens.
    for (const auto& [item, count] : items)
        if (auto data = ItemHelper::CreateItemData(ShopItemType::Prop, item, count))
            shown.push_back(std::move(*data));
    if (!shown.empty())
        Window::GetItemHint(
            {.title = LocalText("WindowGetItem.Title.CongratulationGet"), .itemData = std::move(shown)});
}

void OnSignedIn(const LegionDailySigninResponse& answer) {
    if (answer.HasSignInTime) Legion().myMemberInfoData.SignInTime = answer.SignInTime;
    if (answer.HasTotalSignInNum) MyLegion().TotalSignInNum = answer.TotalSignInNum;
    // Added to what is held, so 20 and a gain of 10 show as 30 right away. The answer to the query
    // sent at the end of this handler replaces the sum with the lobby's number.
    if (answer.HasSignActiveness)
        MyLegion().myLegionWelfareListItemData.dayRewardActiveness += answer.SignActiveness;
    // Both rewards share one window. An initializer list has a fixed length, so the case with a
    // single reward needs a call of its own; with neither, no window opens.
    if (answer.HasLmoney && answer.HasSignActiveness)
        ShowReceived(
            {{GoodsId::LegionGoldItem, answer.Lmoney}, {GoodsId::LegionActivityItem, answer.SignActiveness}});
    else if (answer.HasLmoney || answer.HasSignActiveness)
        ShowReceived({answer.HasLmoney ? ReceivedItem{GoodsId::LegionGoldItem, answer.Lmoney}
                                       : ReceivedItem{GoodsId::LegionActivityItem, answer.SignActiveness}});
    Raise(Event::LEGION_DAILY_SIGNIN_REFRESH);
    LegionRequests::Tell(LegionQueryMyLastWeekInfoRequest());   // an older response may still arrive
}

void OnDonated(const LegionLegionDonateResponse& answer) {
    // Only the legion's new rank is taken from here; the player's gold and activity have fields in
    // PushLegionUserUpdate.
    MyLegion().WeekActiveRank = answer.Rank;
    Raise(Event::LEGION_INFOPANEL_REFRESH_INFO);
    Raise(Event::LEGION_DONATEPANEL_DONATE_CALLBACK);
}

void OnLastWeek(const LegionQueryMyLastWeekInfoResponse& answer) {
    const auto& lastWeek = answer.Res;
    MyLegion().TotalSignInNum = lastWeek.TotalSignIn;
    // Replaces the whole record, including the activity that OnSignedIn has added in advance. A
    // field not named here would fall back to its default.
    MyLegion().myLegionWelfareListItemData = {.lastWeekRank = lastWeek.LastWeekRank,
                                              .rankReward = lastWeek.RankReward,
                                              .activenessReward = lastWeek.ActivenessReward,
                                              .rewardFlag = lastWeek.RewardFlag,
                                              .dayRewardActiveness = lastWeek.DayRewardActiveness,
                                              .lastWeekActiveness = lastWeek.LastWeekActiveness};
    Raise(Event::LEGION_LIST_MY_LASTWEEKINFO_REFRESH_LIST);
}

template <class M> void OnRewarded(const M& answer) {
    ShowReceived({{GoodsId::LegionGoldItem, answer.Lmoney}});
    if (!answer.HasRewardFlag) return;
    // The flag holds both claims as bits, 1 for activity and 2 for rank, and the answer brings the
    // full value: once both are claimed it is 3, and HasReward() turns false. An answer without it
    // leaves the old flag.
    MyLegion().myLegionWelfareListItemData.rewardFlag = answer.RewardFlag;
    Raise(Event::LEGION_WELFARE_REWARD_REFRESH);
}

template <class M> void OnStore(const M& answer) {
    auto& store = Legion().store;
    store.nextRefreshTime = answer.Res.NextRefreshTime;
    store.activeRefreshCount = answer.Res.ActiveRefreshCount;
    // Serves both the first query and a refresh, and either brings the full stock, so old goods
    // are dropped. LegionStoreData::Left() works from the two counts copied below: a limit of 5
    // with 2 bought leaves 3.
    store.goods.clear();
    for (const auto& item : answer.Res.Items)
        store.goods.push_back({.type = item.Type,
                               .itemType = item.ItemType,
                               .itemId = item.ItemId,
                               .buyLimit = item.BuyLimit,
                               .money = item.Lmoney,
                               .bought = item.Bought,
                               .lifetimeLimit = item.LifetimeLimit});
    Raise(Event::LEGION_CREATE_STORE);
}

void OnBought(const LegionbuyLegionItemResponse& answer) {
    // The code is passed on even if it is a refusal, together with the message's id, so the
    // listener can tell which purchase it belongs to and how it ended.
    ResultCodeArgs result{Id::LegionBuyLegionItem, answer.Code};
    Raise(Event::SHOP_BUY_RESULT, result);
}

// ---- Red envelopes

bool ExplainIfRefused(int code) {
    // Codes with texts of their own.
    using namespace AnswerCode;
    constexpr int codesWithHint[] = {
        CantSend,        BadShares,   NoShare,       NothingLeft,     HasShare,      EnvelopeTooOld,
        EnoughToday,     LevelTooLow, RankTooLow,    NotActiveEnough, ShownLately,   NoDiamondsToGive,
        NoPebblesToGive, BadWords,    TooFewMembers, OtherLegions,    NoSuchEnvelope};
    // Codes outside the list, success included, are left to ShowIfRefused, whose result tells the
    // caller whether to stop.
    if (std::ranges::find(codesWithHint, code) == std::end(codesWithHint)) return ShowIfRefused(code);
    // The number itself is the key of the text, so a code added to the list needs a text under its
    // number.
    Window::Hint(std::to_string(code));
    return true;
}

template <class M> void OnSent(const M& answer) {
    // Serves envelopes with diamonds and with pebbles alike. The sender's screen only hears of a
    // success; a refusal ends with its hint.
    if (!ExplainIfRefused(answer.Code)) Raise(Event::LEGION_RED_OnSendLuckyMoneyCallback);
}

void OnSnatched(LegionSnatchRedEnvelopeResponse& answer) {
    // A failed attempt has an event of its own, so a screen that waits for the result learns of it
    // either way.
    if (ExplainIfRefused(answer.Code)) return Raise(Event::LEGION_RED_OnSendGetLuckyMoneyCallback_Fail);
    Raise(Event::LEGION_RED_OnSendGetLuckyMoneyCallback, &answer);
}

void OnReplied(const LegionReplyRedEnvelopeResponse& answer) {
    // A second reply to the same envelope passes without a message; other refusals are shown.
    if (answer.Code != AnswerCode::HasReplied) ShowIfRefused(answer.Code);
}

// Handlers of entries with Tip() don't look at the code, while answers that need to react to
// certain codes, such as OnApplied, are listed without it. When a handler starts or stops checking
// the code, its entry has to change too, or a refusal could be shown twice or taken for a success.
// Handlers that are templates must be named with the same message type as their entry.
constexpr Receiver receivers[] = {
    Receive<LegionLoginLegionServerResponse>().Call<OnLogin>(),
    Receive<LegionQueryMyLegionInfoResponse>().Call<OnMyLegion>(),
    Receive<LegionQueryUserLegionInfoResponse>(),   // requesters wait for the data of the player's own legion
    Receive<LegionQuitLegionResponse>().Tip().Call<OnQuit>(),
    Receive<PushLegionUpdate>().RaiseMessage(Event::LEGION_UPDATE_DATA),
    Receive<PushLegionUserUpdate>().Call<OnMembership>(),
    Receive<PushLegionChatJoin>().Raise(Event::LOBBY_LEGIONCHAT_ENTER),
    Receive<PushLegionChatLeave>().Raise(Event::LOBBY_LEGIONCHAT_EXIT),

    Receive<LegionQueryNormalLegionListResponse>().Tip().Call<OnFormed>(),
    Receive<LegionQueryPrepLegionListResponse>().Tip().Call<OnFounding>(),
    Receive<LegionSearchLegionsByNameResponse>().Call<OnFound>(),
    Receive<LegionQueryLegionInfoResponse>().DropOutdated().Tip().RaiseMessage(
        Event::LEGION_QUERY_LEGION_INFO_CALLBACK),
    Receive<LegionQueryApplyLegionListInfoResponse>().Tip().Call<OnMyApplications>(),
    Receive<LegionApplyLegionResponse>().Call<OnApplied>(),
    Receive<LegionClearMyApplyResponse>().Tip().Call<OnWithdrawn>(),
    Receive<LegionCreateLegionResponse>().Tip().Call<OnCreated>(),
    Receive<LegionResponseLegionPrepareResponse>().Call<OnSupported>(),
    Receive<LegionQuitLegionPrepareResponse>().Tip().Call<OnQuitFounding>(),
    Receive<LegionInviteFriendResponse>().Tip().Call<OnInvited>(),
    Receive<PushLegionInviteAdd>().RaiseMessage(Event::LEGION_PUSH_INVITE_ADD),
    Receive<PushLegionInviteRefuse>().RaiseMessage(Event::LEGION_PUSH_INVITE_REFUSE),
    Receive<LegionRefuseInviteResponse>().Tip(),
    Receive<LegionAgreeInviteLegionResponse>().Call<OnInvitationAccepted>(),

    Receive<LegionQueryLegionMembersResponse>().Tip().Call<OnMembers>(),
    Receive<LegionQueryMemberPartInfoResponse>().Tip().RaiseMessage(Event::LEGION_MEMBER_PARTINFO),
    Receive<PushLegionMemberAdd>().RaiseMessage(Event::LEGION_MEMBER_ADD),
    Receive<PushLegionMemberDel>().RaiseMessage(Event::LEGION_MEMBER_DEL),
    Receive<PushLegionMemberUpdate>().RaiseMessage(Event::LEGION_MEMBER_UPDATE),
    Receive<LegionTransferPositionResponse>().Tip().Call<OnTransferred>(),
    Receive<LegionAssignViceCommanderResponse>().Tip().Call<OnAppointed>(),
    Receive<LegionRelinguishViceCommanderResponse>().Tip().Call<OnDismissed>(),
    Receive<LegionBanTalkResponse>().Tip(),
    Receive<LegionEvictMemberResponse>().Tip().Call<OnEvicted>(),

    Receive<LegionChangeLegionNameResponse>().Tip().Call<OnRenamed>(),
    Receive<LegionChangeLegionAreaResponse>().Tip(),
    Receive<LegionChangeLegionManifestoResponse>().Tip().Raise(
        Event::UI_EVENT_LEGION_INFO_EDITCOMMIT_CALLBACK),
    Receive<LegionChangeLegionAnnouncementResponse>().Tip().Raise(
        Event::UI_EVENT_LEGION_INFO_EDITCOMMIT_CALLBACK),
    Receive<LegionChangeReqLadderLevelResponse>().Call<OnRequiredRank>(),
    Receive<LegionUpgradeLegionResponse>().Tip().Call<OnUpgraded>(),
    Receive<LegionSetSwitchFlagResponse>().Call<OnSwitched>(),
    Receive<LegionChangeLegionMedalResponse>().Tip().Raise(Event::LEGION_INFOPANEL_REFRESH_ChangeBadge),
    Receive<LegionQueryApplicantListResponse>().Tip().Call<OnApplicants>(),
    Receive<LegionAcceptApplyResponse>().Tip(),
    Receive<LegionRefuseApplyResponse>().Call<OnRefused>(),
    Receive<LegionClearAllApplyResponse>().Tip().Call<OnAllRefused>(),
    Receive<LegionGroupSendingMailResponse>().Tip().Call<OnMailed>(),
    Receive<LegionQueryLegionLogResponse>().Tip().Call<OnLog>(),

    Receive<LegionDailySigninResponse>().Tip().Call<OnSignedIn>(),
    Receive<LegionLegionDonateResponse>().Tip().Call<OnDonated>(),
    Receive<LegionQueryMyLastWeekInfoResponse>().Tip().Call<OnLastWeek>(),
    Receive<LegionQueryMemberLastWeekInfoResponse>().Tip().Raise(
        Event::LEGION_LIST_MEMBERS_LASTWEEKINFO_REFRESH_LIST),
    Receive<LegionAwardWeekActivenessRewardResponse>()
        .Tip()
        .Call<OnRewarded<LegionAwardWeekActivenessRewardResponse>>(),
    Receive<LegionAwardWeekActivenessRankRewardResponse>()
        .Tip()
        .Call<OnRewarded<LegionAwardWeekActivenessRankRewardResponse>>(),
    Receive<LegionQueryLegionStoreResponse>().Tip().Call<OnStore<LegionQueryLegionStoreResponse>>(),
    Receive<LegionRefreshUserStoreResponse>().Tip().Call<OnStore<LegionRefreshUserStoreResponse>>(),
    Receive<LegionbuyLegionItemResponse>().Call<OnBought>(),

    Receive<LegionSendEMoneyRedEnvelopeResponse>().Call<OnSent<LegionSendEMoneyRedEnvelopeResponse>>(),
    Receive<LegionSendCMoneyRedEnvelopeResponse>().Call<OnSent<LegionSendCMoneyRedEnvelopeResponse>>(),
    Receive<LegionSnatchRedEnvelopeResponse>().Call<OnSnatched>(),
    Receive<LegionNotifyAgainRedEnvelopeResponse>().Tip().Raise(Event::LEGION_RED_OnSendAgainCallbackSucceed),
    Receive<LegionReplyRedEnvelopeResponse>().Call<OnReplied>(),
    Receive<PushLegionRedSend>().RaiseMessage(Event::LEGION_RED_OnPushNewRed),
    Receive<LegionQueryRedEnvelopeListResponse>().Tip().RaiseMessage(Event::LEGION_RED_OnQueryListCallback),
    Receive<LegionQueryRedEnvelopeInfoResponse>().Tip().RaiseMessage(Event::LEGION_RED_OnQueryInfoCallBack),
};
}   // namespace

// The only function here that other files can call. The table is static, so the span stays valid
// for the whole run.
std::span<const Receiver> LegionMessages() { return receivers; }
