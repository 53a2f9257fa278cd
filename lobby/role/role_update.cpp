/*
 * Applies a partial update of the local player's data: Has flags tell which fields were sent, and
 * the others keep their stored values. OnRoleUpdate finds the player and the society data, then
 * TakeRole handles balances, levels, ladder and draws, and TakeProfile handles photo, nameplate,
 * voice and headgear. Several values are kept twice, in SummonerInfo and in UserInfoManager, and
 * both copies are written before the matching event is raised. The order of the steps matters,
 * since some of them compare with values that a later step replaces.
 */
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/items/events.h"
#include "lobby/login/messages.h"
#include "lobby/lottery/events.h"
#include "lobby/lottery/gold_store.h"
#include "lobby/mail/events.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/profile/society.h"
#include "lobby/ranks/rank_lists.h"
#include "lobby/recharge/events.h"
#include "lobby/role/events.h"
#include "lobby/shop/shop_items.h"
#include "lobby/signin/events.h"
#include "lobby/signin/weekly_login.h"
#include "net/receivers.h"
#include "protocol/limits.h"
#include "protocol/messages/role.h"

// Stores what has changed for the player, value by value in this order, and notifies the open screens.
namespace {
using namespace GameMsg;
using GameUI::Window;
using Money = GoldStoreManager::MoneyType;
namespace Event = SocialityEventDefine;

// On the screens for draws, a new balance waits until the drawn items have been shown.
void TakeBalance(int value, Money type, TSimpleNotifier<int>& balance, bool heldBack) {
    // While held back, the value goes into GoldStoreManager alone. With a balance of 100 and a
    // push of 70, the notifier stays at 100 and its listeners hear nothing yet.
    if (heldBack) return GoldStoreManager::Instance().SetMoneyValue(type, value);
    GoldStoreManager::Instance().TryGetMoneyValue(type);   // drops the waiting value, which is older
    balance.SetValue(value);
}

// Stores the level and announces an upgrade if it beats the highest level known before this push.
// The maximum itself is left to TakeLadder.
void TakeLadderLevel(const PushRoleUpdate& push, UserInfoManager& user) {
    RankListUIDataMgr::Instance().isDirtyMySelfRankInMain = true;
    const int maxLevel = user.maxRankLevel.Value(), level = push.LadderLevel;
    user.RankLevel.SetValue(level);
    // With a maximum of 12, a push of 13 is announced, but 12 or a return from 10 to 11 isn't.
    // GreatKingLevel is announced only if the same push also has a ladder score.
    if (maxLevel < level && (push.HasLadderScore || level != UserInfoManager::GreatKingLevel))
        Raise(LobbyEvent::USER_DAN_UPGRADE, level);
}

// The level has to come before the maximum. If a push brought 13 for both and the maximum were
// stored first, TakeLadderLevel would compare 13 with 13 and announce nothing.
void TakeLadder(const PushRoleUpdate& push, UserInfoManager& user) {
    if (push.HasLadderLevel) TakeLadderLevel(push, user);
    if (push.HasLadderStatusFlag) user.LadderStatusFlag.SetValue(push.LadderStatusFlag);
    if (push.HasLadderScore) user.RankScore.SetValue(push.LadderScore);
    if (push.HasMaxLadderLevel) user.maxRankLevel.SetValue(push.MaxLadderLevel);
    if (push.HasMaxLadderScore) user.maxRankScore.SetValue(push.MaxLadderScore);
}

// What the player has drawn and bought on the screens for draws.
void TakeDraws(const PushRoleUpdate& push) {
    GoldStoreManager& store = GoldStoreManager::Instance();
    if (push.HasSkillPoint) {
        store.Poison.skillPoint = push.SkillPoint;
        Raise(LobbyEvent::SHOP_GOLD_STORE_REFRESH_SKILLPOINT);
    }
    if (push.HasSkillPointCopy) {
        store.Trainee.skillPoint = push.SkillPointCopy;
        Raise(LobbyEvent::SHOP_GOLD_STORE_REFRESH_SKILLPOINTCOPY);
    }
    // Entries are merged into the map by item, so items that the push doesn't list keep their
    // counts.
    if (push.HasSpagirismBuyNum) {
        for (const auto& entry : push.SpagirismBuyNum) store.goldStoreBought[entry.Itemid] = entry.Num;
        Raise(LobbyEvent::SHOP_GOLD_STORE_CREATE_FORGING_VIEW);
    }
    // Goes into the same map as the list before it. For an item in both lists, this later count is
    // the one that stays.
    if (push.HasSpagirismSumbuyNum) {
        for (const auto& entry : push.SpagirismSumbuyNum) store.goldStoreBought[entry.Itemid] = entry.Num;
        Raise(LobbyEvent::SHOP_GOLD_STORE_CREATE_FORGING_VIEW);
    }
    // Also merged: a reward type that isn't listed keeps its number.
    if (push.HasDrawRewardDetail) {
        for (const auto& entry : push.DrawRewardDetail)
            ShopItemManager::Instance().DicShopRewardNumber[entry.RewardType] = entry.Num;
        Raise(LobbyEvent::SHOP_REFRESH_REWARD_NUMBER);
    }
}

// Takes a pointer to a member, such as &SummonerInfo::Level, so one function serves numbers and
// texts alike. Without a local player it reports the problem instead of writing through null.
template <class Field, class Value> void Write(SummonerInfo* player, Field field, const Value& value) {
    if (player)
        player->*field = value;
    else
        GameLogging::Fatal(FatalDefine::PushRoleUpdateRecvNullException,
                           "Ignoring a role update: the local player is unknown");
}

// Takes the player by pointer because it may be null; Write deals with that case, so the code here
// doesn't test for it.
void TakeRole(const PushRoleUpdate& push, SummonerInfo* player) {
    UserInfoManager& user = UserInfoManager::Instance();
    // Read once, before a notifier changes, so that Money and GlodStone from one push are judged
    // by the same state.
    const auto state = user.UserState.Value();
    const bool inStore =
        state == UIEnum::UserState::Lobby_ShopGoldStore || state == UIEnum::UserState::Lobby_GoldTrainee;

    if (push.HasMoney) TakeBalance(push.Money, Money::Money, user.Money, inStore);
    // This balance waits on the Golding flag, not on the player's state as Money does.
    if (push.HasEmoney)
        TakeBalance(push.Emoney, Money::EMoney, user.EMoney, GoldStoreManager::Instance().Golding);
    // A LookFace equal to photoHead isn't stored here. If the push has a CustomLookFace too,
    // TakePhoto derives the head from both.
    if (push.HasLookFace && push.LookFace != photoHead) {
        Write(player, &SummonerInfo::LookFace, push.LookFace);
        user.LookFace.SetValue(push.LookFace);
        Raise(LobbyEvent::CHANGE_HEAD);
    }
    if (push.HasName) {
        Write(player, &SummonerInfo::Name, *push.Name);
        user.Name.SetValue(*push.Name);
        Raise(Event::RefreshNameplate);
    }
    if (push.HasLevel) {
        // Remembers the level from before the first update, so this must run before user.Level is
        // set. Going from 5 to 6 and then to 7 leaves 5 here, because a value other than 0 isn't
        // replaced.
        if (int& announcedLevel = UserMessageDataMgr::Instance().announcedLevel; announcedLevel == 0)
            announcedLevel = user.Level.Value();
        Write(player, &SummonerInfo::Level, push.Level);
        user.Level.SetValue(push.Level);
        Raise(LobbyEvent::USER_UPGRADE);
    }
    if (push.HasExp) {
        Write(player, &SummonerInfo::Experience, push.Exp);
        user.Exp.SetValue(push.Exp);
    }
    if (push.HasVipLev) {
        Write(player, &SummonerInfo::VipLevel, push.VipLev);
        user.vipLevel.SetValue(push.VipLev);
    }
    // Kept in a function of its own because its steps depend on their order.
    TakeLadder(push, user);
    if (push.HasReputation) user.Reputation.SetValue(push.Reputation);
    if (push.HasWeekLoginNum) WeeklyLoginMgr::Instance().WeekLoginNum = push.WeekLoginNum;
    if (push.HasWeekLoginFlag) WeeklyLoginMgr::Instance().WeekLoginFlag = push.WeekLoginFlag;
    if (push.HasHeadFrame) {
        Write(player, &SummonerInfo::HeadBox, push.HeadFrame);
        user.HeadBox.SetValue(push.HeadFrame);
        Raise(LobbyEvent::CHANGE_HEAD_BOX);
    }
    if (push.HasPayRewardState) {
        user.payRewardState.SetValue(push.PayRewardState);
        Raise(LobbyEvent::SHOW_FIRST_RECHARGE_BTN);
    }
    TakeDraws(push);
    if (push.HasGlodStone) TakeBalance(push.GlodStone, Money::StoneGold, user.GoldStoreNumber, inStore);
    // VIP level 1 has no reward to claim.
    if (push.HasVipLevRewardFlag) user.vipLevRewardFlag.SetValue(push.VipLevRewardFlag | 1);
    // One event covers a push with the level, the flags or both, and it comes once both are
    // stored.
    if (push.HasVipLev || push.HasVipLevRewardFlag) Raise(LobbyEvent::LOBBY_VIP_SHOW_VIPVIPREWARD_REDIMAGE);
    if (push.HasFreezeLadderScore) user.freezeLadderScore.SetValue(push.FreezeLadderScore);
    if (push.HasCmoney)
        TakeBalance(push.Cmoney, Money::CMoney, user.PebbleNum, GoldStoreManager::Instance().Golding);
    // Raised after both values are stored, so a listener doesn't see a new number with an old
    // flag.
    if (push.HasWeekLoginNum || push.HasWeekLoginFlag) Raise(LobbyEvent::WEEK_REWARD_STATE);
}

// The caller has checked HasCustomLookFace, which this relies on when it reads the path.
void TakePhoto(const PushRoleUpdate& push, SummonerInfo* player) {
    UserInfoManager& user = UserInfoManager::Instance();
    // The pushed LookFace is preferred to the stored one, because TakeRole doesn't store it if it
    // equals photoHead. Without one in the push, the stored value is used.
    const int head = HeadId(push.HasLookFace ? push.LookFace : user.LookFace.Value(), push.CustomLookFace);
    Write(player, &SummonerInfo::LookFace, head);
    user.LookFace.SetValue(head);
    // The path is replaced only if there is head data and it is already marked as custom; the
    // event below is raised in either case.
    if (UserHeadData* const photo = UserHeadDataMgr::Instance().GetPlayerHeadData(); photo && photo->isCustom)
        photo->headPath = *push.CustomLookFace;
    Raise(LobbyEvent::ONREFRESH_CUSTOM_HEAD);
}

// The fields are independent, and each raises its own events. A push with a medal, a score and a
// sex therefore raises RefreshNameplate three times, each time with that field already stored.
void TakeNameplate(PushRoleUpdate& push, SocietyInfo& society) {
    Nameplate& card = society.Nameplate;
    if (push.HasMedal) {
        card.Medal = SocietyHelp::GetMedal(push.Medal);
        Raise(Event::RefreshNameplate);
    }
    if (push.HasNpScore) {
        card.Score.SetValue(push.NpScore);
        Raise(Event::RefreshNameplate);
    }
    if (push.HasSex) {
        card.Sex = SexType(push.Sex);
        Raise(Event::RefreshNameplate);
    }
    // The type belongs to the society data rather than to the card, so the view of it is refreshed
    // along with the nameplate.
    if (push.HasAuth) {
        society.Type = SocietyType(push.Auth);
        Raise(Event::RefreshNameplate);
        Raise(Event::RefreshAuthView);
    }
    // Besides the event, the player gets a hint here, unlike with the decoration below.
    if (push.HasNpFrame) {
        card.FrameId = push.NpFrame;
        Raise(LobbyEvent::SAVE_CUSTOM_NP_NAMEPLATE);
        Window::Hint("CustomNamePlateHint");
    }
    if (push.HasDecorate) {
        card.Decorate = SocietyHelp::GetDecorateData(push.Decorate);
        Raise(LobbyEvent::SAVE_CUSTOM_NP_DECORATE);
    }
}

// Both values are shown by the same view, so each of them raises RefreshAuthView after it is
// stored.
void TakeVoiceActor(const PushRoleUpdate& push, SocietyInfo& society) {
    if (push.HasPhotoHotNum) {
        society.VoiceActor.Popularity = push.PhotoHotNum;
        Raise(Event::RefreshAuthView);
    }
    if (push.HasAuthTime) {
        society.AuthTime = push.AuthTime;
        Raise(Event::RefreshAuthView);
    }
}

// The player and the society may each be null, independently of the other. Parts that need the
// missing one are skipped and the rest still run.
void TakeProfile(PushRoleUpdate& push, SummonerInfo* player, SocietyInfo* society) {
    // This comes first, before any screen shows it.
    if (push.HasVoice && society) society->VoiceActor.Voice = SocietyHelp::DeserializeVoice(push.Voice);
    if (society) TakeNameplate(push, *society);
    if (push.HasCustomLookFace) TakePhoto(push, player);
    if (society) TakeVoiceActor(push, *society);
    // The refresh runs even without a player, since CustomManager doesn't depend on that pointer
    // here.
    if (push.HasHeadgear) {
        if (player) player->Headgear = push.Headgear;
        CustomManager::Instance().OnRefresh(CustomType::GeneralCamp);
    }
    // Replaces the whole list before three separate notifications, so their receivers find the new
    // one.
    if (push.HasUnlockGeneralCamp) {
        CustomServerManager::Instance().lsHeadgear = push.UnlockGeneralCamp;
        Raise(LobbyEvent::LOBBY_OnPushLsHeadgearData);
        Raise(Event::RefreshNameplate);
        CustomManager::Instance().OnRefresh(CustomType::GeneralCamp);
    }
    // The number can only grow: with 12 stored, a push of 10 leaves 12 and a push of 15 makes it
    // 15.
    if (push.HasPraise && player) player->ClickGoodNum = std::max(player->ClickGoodNum, push.Praise);
    if (push.HasVaFansNum && society) {
        society->VoiceActor.FocusCount = push.VaFansNum;
        Raise(Event::RefreshSelfFocusCountView);
    }
}

// The raw player pointer is borrowed from summoner, whose Ref keeps it alive until this function
// ends. TakeRole goes first, so TakePhoto can fall back on the LookFace it has stored.
void OnRoleUpdate(PushRoleUpdate& push) {
    const Ref<Summoner> summoner = SummonerMgr::Instance().Player();
    SummonerInfo* const player = summoner ? summoner->SummonerInfo.get() : nullptr;
    TakeRole(push, player);
    TakeProfile(push, player, SocietyMgr::Instance().Player().get());
}

constexpr Receiver receivers[] = {Receive<PushRoleUpdate>().Call<OnRoleUpdate>()};
}   // namespace

std::span<const Receiver> RoleUpdateReceivers() { return receivers; }
