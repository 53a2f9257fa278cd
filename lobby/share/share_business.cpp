/*
 * Turns lobby events into records for the share panel. OnStart connects the events to handlers,
 * which gather names, pictures and scores from the player, battle, hero and skin tables and pass
 * them to ShareManage, which opens the panel. Table rows can be missing: some handlers then give
 * up, others leave the field empty. The nameplate upgrade takes another path: it waits on a timer
 * that is dropped when the player leaves the lobby or the business ends, and it opens a window of
 * its own.
 */
#include "lobby/share/share_business.h"
#include "base/fatal_define.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "engine/text/localization.h"
#include "lobby/actors/actor_tables.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/rank_names.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/records/personal_records.h"
#include "lobby/share/events.h"
#include "lobby/share/share_data.h"
#include "protocol/messages/honors.h"

using Entry = BattleRecordsData::RecordData;

namespace {
UserInfoManager& User() { return UserInfoManager::Instance(); }

// Both lobby states count, so moving between them doesn't cancel a waiting nameplate announcement.
bool InLobby() {
    const UIEnum::UserState state = User().UserState.Value();
    return state == UIEnum::UserState::Lobby || state == UIEnum::UserState::Lobby_Main;
}

// ---- The honors of a battle

bool IsDisgraced(const Entry& player) { return player.honor & (EHONOR_DESERTER | EHONOR_HANG); }

// The position in the list is the badge's identity: ShareHonorPanel pairs it by index with its
// images. Seven come from honor flags, at 0 to 6, and five from kill streaks and the MVP flag, at
// 7 to 11.
std::vector<bool> Badges(const Entry& player) {
    constexpr int honours[] = {EHONOR_PODI,   EHONOR_FUHAO,     EHONOR_XISHENG,   EHONOR_DAMAGE,
                               EHONOR_POYING, EHONOR_PIANJIANG, EHONOR_KILLMINION};
    std::vector<bool> badges;
    for (const int honour : honours) badges.push_back(player.honor & honour);
    // The thresholds add up: an onceKill of 5 passes all three of its tests and sets three badges,
    // while a serialKill of 6 is still too low for its own.
    for (const bool badge : {player.serialKill > 6, player.onceKill > 2, player.onceKill > 3,
                             player.onceKill > 4, (player.honor & EHONOR_MVP) != 0})
        badges.push_back(badge);
    // A deserter or idle player loses all badges, but the list keeps its length, so it still
    // differs from the empty list of somebody who wasn't in the battle.
    if (IsDisgraced(player)) badges.assign(badges.size(), false);
    return badges;
}

// Outside Lobby_Main the icon chosen earlier in ShareManage is used as it is. In Lobby_Main it is
// worked out from the battle record, and the first match wins: an onceKill of 5 with a serialKill
// of 8 gives PentaKill, not Godly. Disgrace is only checked for Mvp.
ShareHonourIconType IconOf(const Entry* player) {
    using enum ShareHonourIconType;
    if (User().UserState.Value() != UIEnum::UserState::Lobby_Main)
        return ShareManage::Instance().shareHonourIconType;
    if (!player) return None;
    if (player->onceKill >= 5) return PentaKill;
    if (player->serialKill >= 7) return Godly;
    if (player->onceKill == 3) return TripleKill;
    if (player->onceKill == 4) return UltraKill;
    return player->honor & EHONOR_MVP && !IsDisgraced(*player) ? Mvp : None;
}

// The player's own achievement, for the icon they have chosen.
std::string OwnHonour() {
    // Indexed by ShareHonourIconType, so the order must follow that enum: Godly is 0, Mvp is 4.
    constexpr HonorType types[] = {HonorType::battleEndGod, HonorType::battleEnd5s, HonorType::battleEnd4s,
                                   HonorType::battleEnd3s, HonorType::battleEndMVP};
    // None is -1 and turns into a huge unsigned number, so the range check below also catches it
    // and the sentence stays empty.
    const auto icon = std::size_t(int(ShareManage::Instance().shareHonourIconType));
    std::string sentence;
    if (icon >= std::size(types)) return sentence;
    // If several honors have the chosen type, the last one in the list provides the sentence.
    for (const BattleEndHonorData& honour : BattleEndDataMgr::Instance().listHonorData)
        if (honour.type == types[icon]) sentence = LocalText("ShareHonor.My" + honour.key(), honour.data);
    return sentence;
}

// Adds up kills and deaths of the winning camp only. Winners with 5 kills and 2 deaths, and 7
// kills and 1 death, give "12 : 3". Without a record from that camp the text is empty rather than
// "0 : 0".
std::string ScoreOf(const BattleRecordsData& battle) {
    int kills = 0, deaths = 0;
    bool hasWinners = false;
    for (const Entry& player : battle.records)
        if (player.camp == battle.winCamp) {
            hasWinners = true;
            kills += player.kill;
            deaths += player.dead;
        }
    return hasWinners ? Format("{0} : {1}", kills, deaths) : "";
}

// Fills what depends on the player's own battle entry. A missing table row is logged and leaves
// its field empty, so the other fields are still shared.
void DescribeOwn(const Entry& player, const BattleRecordsData& battle, ShareHonorData& data) {
    data.results = LocalText(player.camp == battle.winCamp ? "Message_Win" : "Message_Failure");
    if (const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(player.skinId))
        data.skinIDPath = skin->skinPicturePath;
    else
        GameLogging::Error("Skin {0} is missing from the skin table; the shared picture has no background",
                           player.skinId);
    const DynamicCharacterData* const hero = DynamicCharacterDataMgr::Instance().GetData(player.heroId);
    if (!hero) GameLogging::Error("Role {0}, shown on the shared picture, is missing", player.heroId);
    // The icon comes from the hero's default skin, while the background above is the skin used in
    // the battle. Each link of the chain may be null.
    const CharacterSkinData* const skin = hero ? hero->DefaultCharacterSkinData() : nullptr;
    if (const CharacterModelData* const model = skin ? skin->DefaultModelData() : nullptr)
        data.heroIconImagePath = model->SquareIconPath;
    data.battleHonorDes = LocalText("LobbyShareHonor", player.kill, player.dead, player.assists);
    data.lsImgInfosState = Badges(player);
}

// Without a player or a head picture nothing is filled in, not even the name or rank. A missing
// frame or rank row only leaves its own field empty.
void DescribePlayer(ShareHonorData& data) {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    const UserHeadData* const head = UserHeadDataMgr::Instance().GetPlayerHeadData();
    if (!player || !head) return;
    data.headImagePath = head->headPath;
    data.userName = player->SummonerInfo->Name;
    if (const auto* const frame =
            UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(player->SummonerInfo->HeadBox))
        data.headBoxImagePath = frame->headBoxPath;
    const int rank = User().RankLevel.Value();
    if (UserRankNameIconDataMgr::Instance().GetData(rank))
        data.rankLevel = UserRankNameIconDataMgr::Instance().GetRankName(rank);
}
}   // namespace

void ShareBusiness::OnStart() {
    Listen<&This::OnShareHonor>(LobbyEvent::SHARE_TYPE_HONOR_SHARE);
    Listen<&This::OnShareRecord>(LobbyEvent::SHARE_TYPE_RECORD_SHARE);
    Listen<&This::OnShareActivity>(LobbyEvent::SHARE_TYPE_ACTIVITY_SHARE);
    Listen<&This::OnShareRank>(LobbyEvent::SHARE_TYPE_RANK_UPGRADE_SHARE);
    Listen<&This::OnShareHero>(LobbyEvent::SHARE_TYPE_GETHERO_SHARE);
    Listen<&This::OnShareSkin>(LobbyEvent::SHARE_TYPE_GETSKIN_SHARE);
    Listen<&This::OnShareAlchemy>(LobbyEvent::SHARE_TYPE_GETALCHEMY);
    Listen<&This::OnShareMedal>(LobbyEvent::MEDAL_SHARE);
    Listen<&This::ShareNameplateUpgradeReady>(LobbyEvent::SHARE_TYPE_NameplateUpgrade_Ready);
    Listen<&This::ShareNameplateUpgradeNow>(LobbyEvent::SHARE_TYPE_NameplateUpgrade_Now);
    User().UserState.AddListener(whileRunning.bind<&This::OnUserStateChange>(this));
}

// ---- What is shared

void ShareBusiness::OnShareHonor() {
    ShareManage& shares = ShareManage::Instance();
    // The old records go before the battle is looked up, so an early return can't leave the honor
    // of an earlier battle behind.
    shares.DicShareData.clear();
    const Ref<BattleRecordsData> battle = LobbyPersonalRecordsMgr::Instance().OtherTmpData;
    if (!battle) return;
    // Somebody who views a battle they didn't play in has no entry. The result, hero and badges
    // then stay empty, while the score, name and rank are still shown.
    const auto found = std::ranges::find(battle->records, SummonerMgr::Instance().PlayerUid, &Entry::uid);
    const Entry* const player = found == battle->records.end() ? nullptr : &*found;
    const Ref<ShareHonorData> data = make<ShareHonorData>();
    data->GloryImage = ShareManage::GetShareHonourIconSprite(IconOf(player));
    data->moldName = LocalText(DetailsHelper::GetBattleTypeName(battle->rType));
    data->scoreDes = ScoreOf(*battle);
    if (player) DescribeOwn(*player, *battle, *data);
    DescribePlayer(*data);
    data->HonorTime = OwnHonour();
    // Reset only now, because both IconOf and OwnHonour read the chosen icon above. Without the
    // reset, the choice would carry over to the next battle shared.
    shares.shareHonourIconType = ShareHonourIconType::None;
    ShareManage::Open(ShareType::HonorShare, data);
}

void ShareBusiness::OnShareRecord() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!player)
        GameLogging::Fatal(FatalDefine::ShareBusinessNullException,
                           "Can't share a battle: the local player is unknown");
    else if (player->InstanceID().empty())
        GameLogging::Fatal(FatalDefine::ShareBusinessNullException,
                           "Can't share a battle: the local player is unknown");
    else {
        // No record is stored for this kind: the player's id is handed over through ChatManager,
        // and the battle is queried by its id.
        ChatManager::Instance().selectSharePlayerUid = player->InstanceID();
        DetailsHelper::OnQueryBattleRecordBefore(LobbyPanelManager::shareRecordId);
    }
    ShareManage::Open(ShareType::RecordShare);
}

// Adds no record, so the one for ActivityShare must already be in DicShareData; without it the
// section isn't filled.
void ShareBusiness::OnShareActivity() { ShareManage::Open(ShareType::ActivityShare); }

void ShareBusiness::OnShareRank() {
    const Ref<ShareRankUpgradeData> data = make<ShareRankUpgradeData>();
    data->userName = User().Name.Value();
    data->rankLevel = User().RankLevel.Value();
    auto& ranks = UserRankNameIconDataMgr::Instance();
    data->rankIcon = ranks.GetRankIconPathForDesc(data->rankLevel);
    // If the rank has no row, effect_Id stays 0.
    if (const RankNameIconData* const rank = ranks.Get(data->rankLevel))
        data->effect_Id = rank->battleEndEffectId;
    ShareManage::Open(ShareType::RankUpgradeShare, data);
}

void ShareBusiness::OnShareHero(int heroId) {
    // An invalid id returns before the clear and leaves the earlier records alone. A valid but
    // unknown id clears them and opens nothing.
    if (heroId < 1) return;
    ShareManage::Instance().DicShareData.clear();
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(heroId);
    if (!hero) return;
    const Ref<ShareGetHeroOrSkinData> data = make<ShareGetHeroOrSkinData>();
    data->name = hero->Name();
    data->FixedPos = Format("{0}/{1}", hero->FixedPos1(), hero->FixedPos2());
    data->haveCount =
        LocalText("WindowGetHero.Count.Hero", SummonerUserHeroManager::Instance().OwnHeroCount());
    data->Des = hero->HeroSlogan();
    // A hero has no picture of its own here, so its default skin provides one. The id is kept even
    // if that skin has no row, as the section looks it up again for the tag.
    data->skinID = HeroIDDataMgr::Instance().GetHeroDefaultSkinId(heroId);
    if (const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(data->skinID))
        data->Picture = skin->skinPicturePath;
    ShareManage::Open(ShareType::GetHeroShare, data);
}

void ShareBusiness::OnShareSkin(int skinId) {
    if (skinId < 1) return;
    ShareManage::Instance().DicShareData.clear();
    const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(skinId);
    if (!skin) return;
    const Ref<ShareGetHeroOrSkinData> data = make<ShareGetHeroOrSkinData>();
    data->name = skin->Name();
    data->Picture = skin->skinPicturePath;
    data->haveCount =
        LocalText("WindowGetHero.Count.Skin", SummonerUserHeroManager::Instance().OwnSkinCount());
    data->skinID = skinId;
    // Unlike the skin, the hero is optional: without it the panel opens with no slogan and no hero
    // name.
    if (const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(skin->heroID)) {
        data->Des = hero->HeroSlogan();
        data->FixedPos = hero->Name();
    }
    ShareManage::Open(ShareType::GetSkinShare, data);
}

void ShareBusiness::OnShareAlchemy(int number) {
    const Ref<ShareGetAlchemyData> data = make<ShareGetAlchemyData>();
    data->userName = User().Name.Value();
    data->GetAlchemyNumber = number;
    ShareManage::Open(ShareType::GetAlchemy, data);
}

void ShareBusiness::OnShareMedal(const MedalData& medal) {
    const Ref<ShareGotMedalData> data = make<ShareGotMedalData>();
    data->medalData = medal;
    // Adds the medal beside the records already there, or replaces an earlier medal. The
    // one-argument Open keeps them all, whereas the one with data would drop the others.
    ShareManage::Instance().DicShareData[ShareType::NamePlateMedal] = data;
    ShareManage::Open(ShareType::NamePlateMedal);
}

// ---- An upgraded nameplate

void ShareBusiness::StopWaiting() {
    // The timer doubles as the sign that an announcement is waiting, so QuickTouchPanel is hidden
    // only if ShareNameplateUpgradeReady showed it. The member is emptied before RemoveTimer runs,
    // and a second call does nothing.
    if (!nameplateUpgradeTimer_) return;
    Core().Timer().RemoveTimer(std::exchange(nameplateUpgradeTimer_, nullptr));
    Core().UI().Hide("QuickTouchPanel");
}

void ShareBusiness::OnUserStateChange() {
    if (!InLobby()) StopWaiting();
}

void ShareBusiness::ShareNameplateUpgradeReady() {
    // A second event restarts the wait. If the old timer weren't removed first, its handle would
    // be overwritten and it could no longer be cancelled.
    StopWaiting();
    if (!InLobby()) return;
    constexpr int delayMs = 3000;
    nameplateUpgradeTimer_ = Core().Timer().AddTimer(delayMs, bind<&This::ShareNameplateUpgradeNow>(this));
    Core().UI().Show("QuickTouchPanel");
}

void ShareBusiness::ShareNameplateUpgradeNow() {
    // Reached from the timer or directly from an event. In the second case a timer may still be
    // running, and without this call it would open the window again.
    StopWaiting();
    Core().UI().Show("WindowGetNameplateUpgaredPanel");
}
