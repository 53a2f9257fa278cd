/*
 * Shows where nameplate score comes from, the rewards it earns, and picture pages that explain
 * nameplates. The score, reward states and per-source points are read from the local player's
 * record when needed, while the reward panel keeps steps_, rewards_ and bigReward_ as a snapshot
 * that RefreshPoints rebuilds. List rows find their data in that snapshot by their own index. A
 * claim goes out as a request with the step's id, and its answer comes back as an event that opens
 * the window of received items; closing that may lead on to a hero, a skin or the guide's frame.
 */
#include "lobby/profile/nameplate/nameplate_points.h"
#include "core/assets/resources_mgr.h"
#include "core/panels/windows/window.h"
#include "engine/engine.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/items/reward_items.h"
#include "lobby/profile/events.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/profile/society.h"
#include "lobby/windows/window_get_item_panel.h"
#include "net/ask_lobby.h"
#include "protocol/messages/nameplates.h"

using namespace GameUI;
namespace Event = SocialityEventDefine;

namespace {
// Null while there is no local player. The pointer leads into a record that the local Ref stops
// holding on return, so fetch it again for each use and don't store it.
Nameplate* Plate() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    return player ? &player->Nameplate : nullptr;
}

int Score() { return Plate() ? Plate()->Score.Value() : 0; }
constexpr int guideFrame = 182000;   // the frame that the guide gives, and the item that unlocks it
}   // namespace

// ---- Sources

void LobbyNameplatePointFromPanel::NameplatePointFromUIListItemBusiness::OnRefresh() {
    // Sources are numbered from 1 and rows from 0, so row 0 shows source 1. OnGoto has to use the
    // same shift.
    const int id = Index() + 1;
    const NpScoreGetData* const source = NpScoreGetDataMgr::Instance().Get(id);
    if (!source) return;
    const Nameplate* const plate = Plate();
    // Without a plate the iterator is only a placeholder; the next line tests plate first, so it
    // is never compared. A source missing from ScoreStep counts as 0 points.
    const auto step = plate ? plate->ScoreStep.find(id) : std::map<int, int>::const_iterator();
    const int score = plate && step != plate->ScoreStep.end() ? step->second : 0;
    // A maxScore of 0 means no limit, so such a source never counts as full. With a maxScore of
    // 100, a score of 99 keeps the button, and 100 swaps it for the mark.
    const bool full = source->maxScore > 0 && score >= source->maxScore;
    fromTypeImage->SetSpriteAsync(source->iconPath);
    fromTypeText->SetText(source->Name());
    pointText->SetText(score < 1 ? LocalText("Nameplate_ScoreGet_NotGet") : std::to_string(score));
    maxText->SetActive(full);
    gotoButton->SetActive(!full);
}

void LobbyNameplatePointFromPanel::NameplatePointFromUIListItemBusiness::OnGoto() {
    // The row's index is read before the panel closes, so the lookup doesn't depend on a row whose
    // panel is gone. The panel closes even if the source is unknown.
    const NpScoreGetData* const source = NpScoreGetDataMgr::Instance().Get(Index() + 1);
    panel.CloseUI();
    if (source) UIHelper::UISkip(source->skipId);
}

// ---- Rewards

class LobbyNameplatePointRewardPanel::PointListUIListItemBusiness final : public GetItemBusiness {
public:
    explicit PointListUIListItemBusiness(LobbyNameplatePointRewardPanel& panel)
        : GetItemBusiness(panel), panel_(panel) {}

    void OnRefresh() override;

private:
    void OnGet() { panel_.Claim(Index()); }
    Ctl<UIText> rewardPointText{this, "TxtRewardPoint"}, getDescText{this, "TxtGetDes"};
    Ctl<UIImage> itemBg2Image{this, "ImgItemBg2"};
    Ctl<UIFxImage> effect{this, "FxImg", optional};
    Ctl<UIButton> getButton{this, "BtnGet", click<&PointListUIListItemBusiness::OnGet>};
    LobbyNameplatePointRewardPanel& panel_;
};

void LobbyNameplatePointRewardPanel::PointListUIListItemBusiness::OnRefresh() {
    const auto step = Entry(panel_.steps_);
    if (!step) return;
    GetItemBusiness::OnRefresh();
    enum { Shining = 2 };
    constexpr int shineEffectId = 1159;
    // isBigReward has more than two meanings: anything but 0 shows the second background, and 2
    // also runs the looping effect. The effect is switched off for other values because a row may
    // have shown a shining step before.
    itemBg2Image->SetActive(step->isBigReward != 0);
    if (effect) effect->SetActive(step->isBigReward == Shining);
    if (effect && step->isBigReward == Shining) effect->Play(shineEffectId, true);
    rewardPointText->SetText(LocalText("Nameplate.WhatPointGet", step->score));
    // The state is found by row index, not by step id, so Reward must be in the same order as
    // steps_. A missing state counts as not taken. For a step at 500, a score of 400 shows the
    // gray text, 600 shows the button, and a taken reward shows the colored text whatever the
    // score is.
    const auto state = Plate() && Plate()->Reward ? Entry(*Plate()->Reward) : nullptr;
    const bool isTaken = state && state->State == NpRewardState::Get, reached = Score() >= step->score;
    getDescText->SetActive(isTaken || !reached);
    getDescText->SetText(LocalText(isTaken ? "Nameplate.PointHasGet" : "Nameplate.PointNotGet"));
    getDescText->SetColor(isTaken ? Color{1, 195 / 255.f, 0, 1} : Color{0.5f, 0.5f, 0.5f, 1});
    getButton->SetActive(!isTaken && reached);
}

// Ids, names and descriptions are parallel lists read at the row's index. If a text list is
// shorter than the ids, the text is empty and the row still appears.
void LobbyNameplatePointRewardPanel::RewardListUIListItemBusiness::OnRefresh() {
    const auto id = panel.bigReward_ ? Entry(panel.bigReward_->bigRewardIds) : nullptr;
    if (!id) return;
    const auto textOf = [&](const std::vector<std::string>& texts) {
        const auto text = Entry(texts);
        return text ? LocalTextOr(*text) : "";
    };
    if (const auto* const item = PropItemDataMgr::Instance().GetPropItemById(*id))
        iconImage->SetSpriteAsync(item->iconPath);
    nameText->SetText(textOf(panel.bigReward_->bigRewardNames));
    tip->SetText(textOf(panel.bigReward_->bigRewardNames), textOf(panel.bigReward_->bigRewardDescs));
}

// The row class is only declared in the header, so its factory is set here, where the class is
// complete.
void LobbyNameplatePointRewardPanel::OnInit(UIPanel&) {
    pointList->CreateBusinessHandler = [this] { return make<PointListUIListItemBusiness>(*this); };
}

void LobbyNameplatePointRewardPanel::OnShow() {
    Listen<&This::RefreshRows>(Event::PointRewardListRefresh);
    Listen<&This::ShowReceived>(Event::ShowPointRewardListGet);
    Listen<&This::RefreshPanel>(Event::RefreshNameplate);
    Listen<&This::OnGuideFrame>(Event::NewGuideSelectedNpFrame);
    RefreshPanel();
    // Added after the first refresh, so the bar already stands at the present score when later
    // changes arrive.
    if (Nameplate* const plate = Plate()) plate->Score.AddListener(whileShown.bind<&This::OnScore>(this));
}

void LobbyNameplatePointRewardPanel::RefreshPanel() {
    RefreshPoints();
    // While the bar moves, OnUpdate owns the fill. Setting it here would make the bar jump to its
    // end in the middle of the movement.
    if (!isMoving_) fillBarImage->SetFillAmount(FillOf(Score()));
}

void LobbyNameplatePointRewardPanel::RefreshPoints() {
    // Must stay parallel to rewards_: a reward that can't be created still gets an empty entry,
    // because ShowReceived uses a step's position to find its reward.
    steps_ = NpScoreRewardDataMgr::Instance().GetListForNowScore(Score());
    rewards_.clear();
    for (const NpScoreRewardData* const step : steps_)
        rewards_.push_back(ItemHelper::CreateItemData(step->rewardType, step->rewardId, step->rewardNum)
                               .value_or(GetItemData()));
    bigReward_ = nullptr;   // the last large reward; the first step never is one
    for (std::size_t i = 1; i < steps_.size(); ++i)
        if (!steps_[i]->bigRewardIds.empty()) bigReward_ = steps_[i];
    // The lists are filled last, since their rows read steps_ and bigReward_ while they refresh.
    pointList->Show(steps_);
    rewardList->SetCount(bigReward_ ? int(bigReward_->bigRewardIds.size()) : 0);

    // Scrolls to the first reward that hasn't been claimed.
    const auto* const states = Plate() && Plate()->Reward ? &*Plate()->Reward : nullptr;
    // Counts the claimed rewards at the start of the row and stops at the first gap. With 10 steps
    // and the first 4 claimed, the view goes to 4 / 10 = 0.4. If the whole row is claimed, it goes
    // back to the start.
    std::size_t first = 0;
    while (states && first < std::min(states->size(), steps_.size()) &&
           (*states)[first].State == NpRewardState::Get)
        ++first;
    if (first == steps_.size()) first = 0;
    scrollView->SetToValue({steps_.empty() ? 0 : float(first) / float(steps_.size()), 0});
}

// The bar runs from the left edge of the first cell to the right edge of the last, and a step is
// reached at the middle of its cell. With 3 cells of 80 and gaps of 20, half is 0.4, step is 1 /
// 2.8 = 0.357 and first is 0.143. For steps at 100, 200 and 400, a score of 300 gives 0.143 +
// 0.357 * 1.5 = 0.679. Scores past the last step stop at its middle, 0.857.
float LobbyNameplatePointRewardPanel::FillOf(int score) const {
    if (steps_.empty()) return 0;
    const auto* const grid = dynamic_cast<const UIGridLayout*>(pointList->layout());
    const float cell = grid ? grid->cellSize().x : 1, next = cell + (grid ? grid->spacing().x : 0);
    const float half = cell / 2 / next;   // half a cell, as part of the way to the next step
    const float step = 1 / (2 * half + float(steps_.size() - 1)), first = half * step;
    if (score < steps_[0]->score) return first * float(score) / float(steps_[0]->score);
    for (std::size_t i = 0; i + 1 < steps_.size(); ++i) {
        const int from = steps_[i]->score, to = steps_[i + 1]->score;
        // The max keeps two steps with equal scores from dividing by zero.
        if (score <= to)
            return first + step * (float(i) + float(score - from) / float(std::max(1, to - from)));
    }
    return 1 - first;
}

void LobbyNameplatePointRewardPanel::OnScore(int score, int last) {
    // Only a rise from a score above 0 moves the bar, and only if it passes PreScore, the highest
    // score already animated. After 100 to 150 has played, PreScore is 150 and the same rise
    // doesn't play again.
    if (!Plate() || last == 0 || last >= score || Plate()->PreScore >= score) return;
    // Comes before both FillOf calls, so that start and target are measured on the same, new row
    // of steps.
    RefreshPoints();
    shown_ = FillOf(last);
    targetFill_ = FillOf(score);
    speed_ = 0.004f;
    Plate()->PreScore = score;
    isMoving_ = true;
}

void LobbyNameplatePointRewardPanel::OnUpdate() {
    if (const auto* const mesh = fillBarImage->GetTool<UIFillMesh>(); mesh && addEffect) {
        const Vector3 head = mesh->SetFxImgPos();
        addEffect->UiRect().SetPositionLocal({head.x + 10, 0, head.z});
    }
    if (!isMoving_) return;
    // Tested before the step is added, so one more pass runs after shown_ has gone beyond the
    // target. The min below then leaves the bar exactly on the target.
    isMoving_ = shown_ <= targetFill_;
    // The bar speeds up: each frame adds its duration to speed_ and a 200th of speed_ to the fill.
    // From 0.004, a frame of 0.02 gives 0.024, which moves the fill by 0.00012.
    speed_ += Engine::Get().DeltaTime();
    shown_ += speed_ / 200;
    fillBarImage->SetFillAmount(std::min(shown_, targetFill_));
}

void LobbyNameplatePointRewardPanel::Claim(int index) {
    if (index >= 0 && index < int(steps_.size()))
        AskLobbyInTurn<&GameMsg::NameplateRewardNpScoreItemRequest::RewardId>(steps_[index]->id);
}

void LobbyNameplatePointRewardPanel::ShowReceived() {
    // The answer is matched by id because steps_ may have been rebuilt since the request. A step
    // that is no longer in the row shows no window.
    const int id = AnsweredRequest<&GameMsg::NameplateRewardNpScoreItemRequest::RewardId>(0);
    const auto step = std::ranges::find(steps_, id, &NpScoreRewardData::id);
    if (step == steps_.end()) return;
    // Rewards claimed meanwhile share the window.
    if (!Core()->UI().IsShow("WindowGetItemPanel")) recordGetItem_.clear();
    // The open window is tested above before it is closed here; the other way round, the list
    // would be cleared each time. A second claim under an open window thus reopens it with both
    // rewards.
    recordGetItem_.push_back(rewards_[step - steps_.begin()]);
    Window::CloseGetItem();
    Window::GetItemHint({.title = LocalText("WindowGetItem.Title.SussesGet"),
                         .itemData = recordGetItem_,
                         .okCallBack = bind<&This::OnGot>(this)});
}

void LobbyNameplatePointRewardPanel::OnGot() {
    // The list is emptied before any further window opens, so a later claim starts a new one. The
    // first hero or skin in order of claiming gets its own window and ends the method, which
    // leaves out the guide's step below.
    const std::vector<GetItemData> all = std::exchange(recordGetItem_, {});
    if (all.empty()) return;
    for (const GetItemData& item : all) {
        if (item.itemType == GetItemDataGoodsType::Hero) return Window::GetHeroHint(item.getItemId);
        if (item.itemType == GetItemDataGoodsType::Skin) return Window::GetHeroSkinHint(item.getItemId);
    }
    if (!NoviceGuideManager::IsGuideFinished()) UseFromBag(guideFrame);
}

void LobbyNameplatePointRewardPanel::OnGuideFrame() {
    // Puts the frame on, using the same number that OnGot used as an item. This waits for the
    // guide's event and doesn't follow directly from OnGot.
    AskLobbyInTurn<&GameMsg::NameplateChangeNpFrameRequest::NpFrame>(guideFrame);
}

// ---- What nameplates are for

void LobbyNamePlateGuildMsgPanel::OnInit(UIPanel&) {
    billBoard->SetInteractable(false);   // only the buttons turn the pages
    // Without the manifest the path list stays empty: no pages are made and both buttons stay
    // hidden.
    if (const auto file = ResourcesMgr::Instance().GetRes<NPBillboardManifest>(NPBillboardManifest::path))
        manifest_ = *file;
    pageList->Show(manifest_.PathList);
}

void LobbyNamePlateGuildMsgPanel::ShowButtons() {
    // With 3 pages, the first shows only the next button, the second both, and the third only the
    // last button. A single page shows neither.
    lastButton->SetActive(page_ > 0);
    nextButton->SetActive(page_ + 1 < int(manifest_.PathList.size()));
}

void LobbyNamePlateGuildMsgPanel::Turn(int step) {
    const int page = page_ + step;
    // A step past either end changes nothing, so page_ remains a valid index whenever there are
    // pages.
    if (page < 0 || page >= int(manifest_.PathList.size())) return;
    page_ = page;
    ShowButtons();
    billBoard->SetCurrentPage(page_);
}

void LobbyNamePlateGuildMsgPanel::PageContentUIListItemBusiness::OnRefresh() {
    if (const auto path = Entry(panel.manifest_.PathList)) image->SetSprite(*path);
}
