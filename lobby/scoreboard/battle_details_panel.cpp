/*
 * Fills the scoreboards from DetailsModel: the result and kills at the top, and one row for each
 * player of both teams. BattleBoard::Refresh hands the records to the two lists, and each row
 * copies its record, draws it, and asks its panel through SelectedAction which button to offer.
 * Complaints, praise and friend requests are answered by events that reach all rows, so each
 * handler first checks whether the answer concerns its own player. The derived panels call the
 * base OnShow first, then adapt their buttons, texts or position.
 */
#include "lobby/scoreboard/battle_details_panel.h"
#include "base/fatal_define.h"
#include "core/app/ports.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_tools.h"
#include "lobby/actors/actor_tables.h"
#include "lobby/chat/chat_data.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/items/battle_item_data.h"
#include "lobby/mail/events.h"
#include "lobby/mail/user_report.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/events.h"
#include "lobby/records/personal_records.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/runes/events.h"
#include "lobby/scoreboard/events.h"
#include "lobby/share/events.h"
#include "lobby/share/share_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/honors.h"
#include "protocol/messages/role.h"

using namespace GameUI;
using Player = BattleRecordsData::RecordData;

namespace {
bool IsIn(SceneType scene) { return SceneUniverseMgr::Instance().FocusScene()->sceneType() == scene; }

// The controls that mark honors in a row. Players who left or were inactive have no other marks.
constexpr int inactiveHonours = EHONOR_DESERTER | EHONOR_HANG;

// The order here is also that of marks_ and of the lines in the tip. The control's name forms the
// text key as well, such as "Honour.ImageMVP", so a new entry needs both a control and a text.
constexpr struct {
    const char* control;
    int honour;
} marks[] = {
    {"ImageMVP", EHONOR_MVP},
    {"ImageLoseMVP", EHONOR_YINGLING},
    {"ImageMaxKiller", EHONOR_PODI},
    {"ImageMaxRicher", EHONOR_FUHAO},
    {"ImageMaxDef", EHONOR_XISHENG},
    {"ImageMaxDamage", EHONOR_DAMAGE},
    {"ImageMaxTower", EHONOR_POYING},
    {"ImageMaxAssists", EHONOR_PIANJIANG},
    {"ImageKillMonsterMaxUser", EHONOR_KILLMINION},
    {"ImageLegendary", EHONOR_LEGENDARY},
    {"ImagePentaKill", EHONOR_PENTAKILL},
    {"ImageQuadraKill", EHONOR_QUADRAKILL},
    {"ImageTripleKill", EHONOR_TRIPLEKILL},
    {"ImageGua", EHONOR_HANG},
    {"ImageTao", EHONOR_DESERTER},
    {"ImageGuaNo", EHONOR_HANG_IMMUM},
    {"ImageTaoNo", EHONOR_DESERTER_IMMUM},
};
// What remains for a player who left or was inactive. The two IMMUM flags don't trigger that
// filter themselves.
constexpr int alwaysShown = EHONOR_HANG | EHONOR_DESERTER | EHONOR_HANG_IMMUM | EHONOR_DESERTER_IMMUM;

// Ignores the legendary flag in the record and derives it from the kills in a row instead. A
// streak of 7 with EHONOR_MVP gives both marks; if EHONOR_HANG is set as well, only that one is
// left.
int HonoursOf(const Player& record) {
    constexpr int legendary = 7;   // kills in a row
    int honours = record.honor & ~EHONOR_LEGENDARY;
    if (record.serialKill >= legendary) honours |= EHONOR_LEGENDARY;
    return honours & inactiveHonours ? honours & alwaysShown : honours;
}
}   // namespace

// ---- A player's row

BattleBoard::BattleDetailsIndexNew::BattleDetailsIndexNew(BattleBoard& panel) : panel_(panel) {
    // Builds one control for each entry, so that marks_[i] belongs to marks[i] in ShowMarks.
    for (const auto& mark : marks) marks_.emplace_back(this, mark.control);
}

void BattleBoard::BattleDetailsIndexNew::OnInit() {
    // The row subscribes once, when it is set up, and not on each refresh. The handlers read
    // record_, so they follow whichever player the row shows at the time.
    ListenTo<&BattleDetailsIndexNew::OnComplained>(listening_, this,
                                                   BattleEvent::BATTLE_END_COMPLAIN_SUCCESS);
    ListenTo<&BattleDetailsIndexNew::OnPraised>(listening_, this,
                                                BattleEvent::BATTLE_END_PRAISEOTHER_SUCCESS);
    ListenTo<&BattleDetailsIndexNew::OnFriendAsked>(listening_, this,
                                                    LobbyEvent::LOBBY_FRIEND_REQUESTMAKERESPONSE);
}

void BattleBoard::BattleDetailsIndexNew::OnRefresh() {
    const BattleRows& rows = IsRival() ? detailsModel().RivalRecordlst : detailsModel().AllyRecordlst;
    const auto shown = Entry(rows);
    mainPanel->SetActive(bool(shown));
    if (!shown) return;
    // Clicks and events arrive after this call and work on this copy.
    record_ = *shown;

    // Clears the icons first, or a player with fewer items would keep those of the player shown
    // here before.
    for (const auto& icon : icons) icon->SetSprite(nullptr);
    // place advances only for items that have data, so there are no gaps: if the second of three
    // items is unknown, the third takes the second icon. Items beyond the last icon are dropped.
    for (std::size_t place = 0; const int item : record_.items)
        if (const BattleItemData* const data = BattleItemDataMgr::Instance().GetBattleItemData(item);
            data && place < icons.size())
            icons[place++]->SetSprite(data->iconPath);

    levelText->SetText(std::to_string(record_.battleLevel));
    killText->SetText(std::to_string(record_.kill));
    deadText->SetText(std::to_string(record_.dead));
    assistsText->SetText(std::to_string(record_.assists));
    monsterText->SetText(std::to_string(record_.killMonster));
    // 12345 is shown as "12.3K".
    moneyText->SetText(Format("{0:F1}K", float(record_.money) / 1000));
    // The record holds ten times the rating: 80 is shown as "8.0".
    evalText->SetText(Format("{0:F1}", record_.eval / 10));
    ShowMarks();
    ShowHero();

    // Only logged; the row is still shown.
    if (record_.name.empty()) GameLogging::Error("A player in the battle's results has no name");
    nameBar->SetPlayer(record_);
    isPlayerBg->SetActive(record_.uid == SummonerMgr::Instance().PlayerUid);
    headButton->SetInteractable(IsIn(SceneType::Lobby));
    constexpr int last = 4;
    // The line separates a row from the next one, so the fifth row has none.
    lineImage->SetActive(Index() != last);
    ShowButtons();
}

void BattleBoard::BattleDetailsIndexNew::ShowMarks() {
    const int honours = HonoursOf(record_);
    std::string names;
    for (std::size_t i = 0; i < marks_.size(); ++i) {
        const bool hasHonour = honours & marks[i].honour;
        marks_[i]->SetActive(hasHonour);
        // Adds one line of text for each mark, with a line break only between them.
        if (hasHonour)
            names += (names.empty() ? "" : "\n") + LocalText(Format("Honour.{0}", marks[i].control));
    }
    marksTip->SetActive(!names.empty());
    marksTip->SetText(LocalText("Honour.Title"), names);
    // The normal image takes the place of the two MVP marks when the player has neither.
    normalImage->SetActive(!(honours & (EHONOR_MVP | EHONOR_YINGLING)));
}

// The name is set before the picture is looked up, so a role without a picture still shows its
// name. The picture is that of the role's default skin.
void BattleBoard::BattleDetailsIndexNew::ShowHero() {
    const DynamicCharacterData* const hero = DynamicCharacterDataMgr::Instance().GetData(record_.heroId);
    if (!hero)
        return GameLogging::Fatal(FatalDefine::SpriteNull, "Role {0}, played in the battle, is missing",
                                  record_.heroId);
    heroNameText->SetText(LocalText(Format("ActorName.{0}", hero->RoleID)));
    constexpr Color ally{0, 0.67f, 1, 1}, rival = amissColor;
    heroNameText->SetColor(IsRival() ? rival : ally);
    const CharacterSkinData* const skin = hero->DefaultCharacterSkinData();
    const CharacterModelData* const model = skin ? skin->DefaultModelData() : nullptr;
    if (!model) return GameLogging::Fatal(FatalDefine::SpriteNull, "Role {0} has no picture", record_.heroId);
    head->SetSprite(model->SquareIconPath);
}

// Shows the one of the three buttons that the player has chosen above.
void BattleBoard::BattleDetailsIndexNew::ShowButtons() {
    const SummonerMgr& players = SummonerMgr::Instance();
    const Ref<Summoner> player = players.GetSummoner(record_.uid);
    // An empty action equals none of the keys and so hides all three buttons. It is used for an
    // unknown player, when IsPlayer() holds, and on boards that offer no choice.
    const std::string action = player && !player->IsPlayer() ? panel_.SelectedAction() : "";
    // player can be null here, but then action is empty and the first comparison fails before
    // player is read.
    addFriendButton->SetActive(action == addFriend && !player->IsFriend && !players.IsReferee());
    complainButton->SetActive(action == report);
    goodButton->SetActive(action == clickGood);
}

// The player's own row does nothing. A player who isn't of type RealPlayer gives only a hint, and
// no request is raised.
void BattleBoard::BattleDetailsIndexNew::OnHead() {
    if (record_.uid == SummonerMgr::Instance().PlayerUid) return;
    if (record_.summonerType != BattleRecordsData::SummonerType::RealPlayer) return Window::Hint("8150");
    Raise(SocialityEventDefine::ObserverNpInfoRequest, record_.uid);
}

void BattleBoard::BattleDetailsIndexNew::OnAddFriend() {
    // Nothing is sent until OnFriendAnswer receives a yes.
    Window::Confirm(
        LocalText("Room.CustomRoomTip3", record_.name),
        {.okCallback = bind<&BattleDetailsIndexNew::OnFriendAnswer>(this), .fromLanguage = false});
}

void BattleBoard::BattleDetailsIndexNew::OnFriendAnswer(bool yes) {
    if (!yes) return;
    // Only real players are asked. For others no request goes out: the button turns gray at once,
    // and the hint depends on the row, "Friend.CannotAnymore" for rows 0, 2 and 4 and "8110" for
    // rows 1 and 3.
    if (record_.summonerType == BattleRecordsData::SummonerType::RealPlayer)
        return AskToBeFriend(record_.uid, record_.name);
    UITools::SetRootGray(*addFriendButton, true, false);
    Window::Hint(Index() % 2 ? "8110" : "Friend.CannotAnymore");
}

void BattleBoard::BattleDetailsIndexNew::OnFriendAsked() {
    // This event carries no player, so the row compares its own with the one the arena manager
    // remembers as asked last.
    if (SummonerArenaManager::Instance().curAddSummonerUid == record_.uid)
        UITools::SetRootGray(*addFriendButton, true, false);
}

void BattleBoard::BattleDetailsIndexNew::OnComplain() {
    Core()->UI().Show("UserReportPanel");
    UserReportHelper::UIEvent(ReportType::COMPLAIN, record_.name, record_.uid, detailsModel().recordId);
}

void BattleBoard::BattleDetailsIndexNew::OnComplained(const std::string& uid) {
    if (uid != record_.uid) return;
    UITools::SetRootGray(*complainButton, true, false);
}

// Only sends the praise. The button turns gray when the success event reaches OnPraised, so it
// stays usable if that never comes.
void BattleBoard::BattleDetailsIndexNew::OnGood() {
    TellLobby<&GameMsg::UserPraiseOtherRequest::TargetId, &GameMsg::UserPraiseOtherRequest::BattleRecordId>(
        record_.uid, detailsModel().recordId);
}

void BattleBoard::BattleDetailsIndexNew::OnPraised(const std::string& uid) {
    // Without this check every row would gray its button and show a hint for one praise.
    if (uid != record_.uid) return;
    UITools::SetRootGray(*goodButton, true, false);
    Window::Hint(LocalText(IsRival() ? "ClickGood_Rival" : "ClickGood_Ally", record_.name));
}

// ---- Common to all scoreboards

void BattleBoard::OnShow() {
    WwiseHelper::PostUISoundEvent(detailsModel().ResultWin ? "ui_team_win" : "ui_team_lose");
    // Refresh is virtual, so binding the base method still calls the derived panel's version.
    detailsModel().Refresh.AddListener(whileShown.bind<&BattleBoard::Refresh>(this));
}

void BattleBoard::OnHide() {
    allyList->SetCount(0);
    rivalList->SetCount(0);
}

void BattleBoard::Refresh() {
    const DetailsModel& model = detailsModel();
    const bool isReferee = SummonerMgr::Instance().IsReferee() && !model.isSocial;   // neither won nor lost
    // Referees always get the win text, which then names the winning side: ResultWin means blue,
    // otherwise red. The lose text is for players only.
    winText->SetActive(isReferee || model.ResultWin);
    loseText->SetActive(!isReferee && !model.ResultWin);
    winText->SetText(LocalText(!isReferee        ? "UI.Result.Victory"
                               : model.ResultWin ? "UI.Result.BlueWins"
                                                 : "UI.Result.RedWins"));
    allyKillsText->SetText(std::to_string(model.allyNum));
    rivalKillsText->SetText(std::to_string(model.rivalNum));
    // The derived panel writes the time, because each has a time control of its own.
    OnExpendTime(UIToolsOld::GetTime(model.expendTime));
    battleTypeText->SetText(LocalText(SceneUniverseMgr::Instance().IsGuest()
                                          ? "UI.Offline.Match"
                                          : DetailsHelper::GetBattleTypeName(model.rType)));
    allyList->Show(model.AllyRecordlst);
    rivalList->Show(model.RivalRecordlst);
}

// Draws the rows again without new records. The radio group calls it so that the rows ask
// SelectedAction again and swap their buttons.
void BattleBoard::RefreshRows() {
    allyList->RefreshAll();
    rivalList->RefreshAll();
}

void BattleBoard::ShareResult() {
    Core()->UI().Show("LobbySharePanel", {sharedKind = ShareType::RecordShare});
    Raise(LobbyEvent::LOBBY_SHARE_BATTLERESULT);
}

// ---- After a battle

void BattleDetailsPanelNew::OnShow() {
    BattleBoard::OnShow();
    const bool isGuest = SceneUniverseMgr::Instance().IsGuest();   // played alone
    shareButton->SetActive(DefineConfigMgr::SupporSharePermission && !isGuest);
    toggleGroup->SetActive(!isGuest);
    // Players who were matched with strangers may praise them.
    using enum MobaRoom::RoomType;
    // The count is used as a yes or no: anything above 0 means the mode is in the list.
    const bool matched = std::ranges::count(std::array{Match5V5, MatchSingle, MatchRank, T5V5_RANK_BP},
                                            MobaRoom::ModeOfRecord(detailsModel().rType));
    const bool isReferee = SummonerMgr::Instance().IsReferee();   // can't add friends here
    if (UIRadio* const radio = (*toggleGroup)[clickGood]) radio->SetActive(matched);
    if (UIRadio* const radio = (*toggleGroup)[addFriend]) radio->SetActive(!isReferee);
    // The preselected radio has to be one that the lines above left visible. Referees have no
    // addFriend, and unmatched battles have no clickGood, so report and addFriend are their
    // defaults.
    toggleGroup->SelectRadio(isReferee ? report : matched ? clickGood : addFriend);
    // Goes back through BackUI after 1000 on the timer, without a click. The handle is kept so
    // that OnHide can cancel it.
    if (DefineConfigMgr::SupportRecord && Ports::RecordInfoManager::AutoBackLobby())
        timer_ = Core()->Timer().AddTimer(1000, bind<&BattleDetailsPanelNew::BackUI>(this));
}

void BattleDetailsPanelNew::OnHide() {
    BattleBoard::OnHide();
    // Empties timer_ while handing it over, so that hiding again doesn't remove the same timer
    // twice.
    if (timer_) Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
}

void BattleDetailsPanelNew::Refresh() {
    BattleBoard::Refresh();
    const DetailsModel& model = detailsModel();
    const bool roomWaits = !model.isSocial && MobaRoom::RoomMgr::Instance().HaveFromBattleRoom();
    // The first match wins: guests see the plain text even if a room waits, and a waiting room
    // goes before the model's own text. If none applies, the button keeps its text.
    if (SceneUniverseMgr::Instance().IsGuest())
        buttonText->SetText(LocalText("UI.Result.Back"));
    else if (roomWaits)
        buttonText->SetText(LocalText("BattleDetailsPanel.BtnDetermine.Text.BackToRoom"));
    else if (!model.btnDetermineText.empty())
        buttonText->SetText(model.btnDetermineText);
    notShowBySceneTypeUi->SetActive(!DetailsHelper::isBattle1v1(model.rType));
    // Exactly one of these two is visible: Detached steps back a page, while Determine runs
    // BackUI.
    detachedButton->SetActive(model.isSocial);
    determineButton->SetActive(!model.isSocial);
}

std::string BattleDetailsPanelNew::SelectedAction() const {
    const UIRadio* const radio = toggleGroup->SelectedRadio();
    // Guests get no action even if a radio is still selected in the hidden group.
    return radio && !SceneUniverseMgr::Instance().IsGuest() ? radio->Key : "";
}

// In the lobby there is a page to return to. From any other scene the lobby has to be entered
// first.
void BattleDetailsPanelNew::BackUI() {
    if (IsIn(SceneType::Lobby))
        Core()->UI().BackPage();
    else
        SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
}

// ---- In the lobby

void LobbyDetailsPanel::OnShow() {
    BattleBoard::OnShow();
    honorShareButton->SetActive(DefineConfigMgr::SupporSharePermission);
    battleDetailsShareButton->SetActive(DefineConfigMgr::SupporSharePermission);
}

void LobbyDetailsPanel::OnChatShare() {
    const UserInfoManager& user = UserInfoManager::Instance();
    // A player exactly at limitSpeak may share. Below it, the share room panel is closed and the
    // chat isn't opened.
    if (user.Level.Value() < user.limitSpeak) {
        Window::Hint("Share.Level.Not.Enough.Detail");
        return Core()->UI().Hide("LobbyShareRoomPanel");
    }
    Raise(LobbyEvent::LOBBY_SetTypeAhead, DetailsHelper::GetRecordShareString());
    ChatTools::Open(*Core(), EChatTabType::Public, eChatOpenFromType::PersonalInfo_RecordShare);
}

void LobbyDetailsPanel::OnHonorShare() { Raise(LobbyEvent::SHARE_TYPE_HONOR_SHARE); }

void LobbyDetailsOtherPanel::OnShow() {
    LobbyDetailsPanel::OnShow();
    // Has to follow the base OnShow, which may have just made two of these buttons visible.
    for (const auto* const button : {&chatShareButton, &honorShareButton, &battleDetailsShareButton})
        (*button)->SetActive(false);
}

// ---- The picture to share

void BattleDetailsSharePanel::OnShow() {
    BattleBoard::OnShow();
    battleTypeText->SetActive(false);   // the share itself names it, if wanted
    // An earlier event may have left the picture out of sight, so each showing starts by moving it
    // back.
    OnCache(true);
    Listen<&BattleDetailsSharePanel::OnCache>(LobbyEvent::Lobby_Personal_SharePanel_OnCache);
}

void BattleDetailsSharePanel::OnCache(bool inSight) {
    // Moves the picture far away instead of deactivating it, so it stays active and Refresh can
    // still fill it.
    mainPanel->UiRect().SetPositionUi(inSight ? Vector2() : Vector2(5000, 5000));
}
