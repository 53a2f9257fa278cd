/*
 * Fills the cards that show a player and passes taps on them to the screen. A card is created from
 * its template, then given its data: ShowBase stores a copy and fills the shared parts, and each
 * kind of card adds its own. List rows and later taps read that copy, not the caller's data.
 * Showing a card resets its optional parts to hidden, so a screen has to turn on what it wants
 * after the card is shown. The card with a speech bubble also runs a timer, which has to end with
 * the card.
 */
#include "lobby/profile/nameplate_cards.h"
#include "base/numbers.h"
#include "base/player_text.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/mail/user_report.h"
#include "lobby/profile/society.h"

namespace GameUI {
namespace {
template <class Card> Ref<Card> Make() {
    const Ref<UIComponent> component = UIComponent::CreateUIComponent(Card::UIPath);
    const Ref<Card> card = dynamic_cast<Card*>(component.get());
    // The template exists but holds another type. The component is handed back for reuse, and the
    // caller gets null.
    if (!card) UIComponent::RecycleUIComponent(component);
    return card;
}

// An empty path leaves the image with the picture it already has; it doesn't clear it. ShowAsync
// keeps the same rule.
void Show(UIImage& image, const std::string& path, bool nativeSize = false) {
    if (!path.empty()) image.SetSprite(path, nativeSize);
}

void ShowAsync(UIImage& image, const std::string& path) {
    if (!path.empty()) image.SetSpriteAsync(path);
}
}   // namespace

class UINamePlateBase::MiddleListUIListItemBusiness final : public UIListItemBusiness {
public:
    explicit MiddleListUIListItemBusiness(UINamePlateBase& card) : card_(card) {}

    void OnRefresh() override {
        if (const auto shown = Entry(card_.baseInfo_.MiddleList)) Show(*image, *shown);
    }

    void OnClick() override {
        // Tested at the tap, so the screen may set the callback after the rows exist. Calling an
        // empty std::function would throw.
        if (card_.MiddleCallback) card_.MiddleCallback(Index());
    }

private:
    Ctl<UIImage> image{this, "Image"};
    UINamePlateBase& card_;
};

class UINamePlateBase::InterestListUIListItemBusiness final : public UIListItemBusiness {
public:
    explicit InterestListUIListItemBusiness(UINamePlateBase& card) : card_(card) {}

    void OnRefresh() override {
        if (const auto shown = Entry(card_.baseInfo_.InterestList)) text->SetText(*shown);
    }

    void OnClick() override {
        if (card_.InterestCallback) card_.InterestCallback(Index());
    }

private:
    Ctl<UIText> text{this, "InterestText"};
    UINamePlateBase& card_;
};

void UINamePlateBase::OnInit() {
    UIContainer::OnInit();
    // Comes before the lists are used, since the control members are reached through this binding.
    // The row factories are set here because their classes are complete only in this file.
    BindControls(*this);
    middleList->CreateBusinessHandler = [this] { return make<MiddleListUIListItemBusiness>(*this); };
    interestList->CreateBusinessHandler = [this] { return make<InterestListUIListItemBusiness>(*this); };
}

void UINamePlateBase::OnShow() {
    UIContainer::OnShow();
    // Turned off at each show, so a screen that wants the two rows to scroll has to enable it
    // again afterwards.
    InteractableScroll(false);
}

void UINamePlateBase::InteractableScroll(bool interactable) {
    middleScroll->SetInteractable(interactable);
    interestScroll->SetInteractable(interactable);
}

bool UINamePlateBase::IsPlayer() const {
    // The test for an empty id keeps a card without a player from matching while the local
    // PlayerId is empty as well.
    return !baseInfo_.RoleId.empty() && baseInfo_.RoleId == SocietyMgr::Instance().PlayerId;
}

void UINamePlateBase::ShowBase(const NameplateBaseInfo& info) {
    // Stored first: the rows of both lists, ShowDecorations, IsPlayer and OnHead read baseInfo_
    // instead of info.
    baseInfo_ = info;
    Show(*namePlateFrame, info.NameplateFramePath, true);
    if (!info.NameplateFramePath.empty()) namePlateFrame->SetColor({});   // keeps the frame's own colors
    PlayerRow::ShowHead(*headIcon, info.HeadIconPath);
    Show(*headFrame, info.HeadFramePath);
    signatureText->SetText(info.Signature.empty() ? LocalText("Nameplate_Default_Signature")
                                                  : WithoutTextMarks(info.Signature));
    middleList->Show(info.MiddleList);
    interestList->Show(info.InterestList);
    nameBar->SetPlayer(info);
    ShowDecorations();
}

void UINamePlateBase::ShowDecorations() {
    const std::vector<DecorateData>& decorations = baseInfo_.DecorateList;
    if (decorations.size() > decorateImages.size())
        return GameLogging::Error("A nameplate has too many decorations: {0}", decorations.size());
    // Hides the places first, so decorations of the player shown before don't stay on the card.
    for (const Ctl<UIImage>& image : decorateImages) image->SetActive(false);
    for (const DecorateData& decoration : decorations) {
        // Index counts from 1: with 4 places, 1 becomes place 0 and 4 becomes place 3, while 0 and
        // 5 are rejected. A bad index ends the loop, so decorations before it stay visible and
        // later ones are left out. If two share an index, the later one's picture is used.
        const int place = decoration.Index - 1;
        if (place < 0 || place >= int(decorateImages.size())) {
            GameLogging::Error("A nameplate has no place {0} for a decoration", place);
            break;
        }
        const Ctl<UIImage>& image = decorateImages[place];
        image->SetActive(true);
        ShowAsync(*image, decoration.Path);
    }
    headButton->SetInteractable(baseInfo_.UseCustom);
}

void UINamePlateBase::OnHead() {
    // Only a custom portrait can be opened enlarged. ShowDecorations sets the button by the same
    // flag.
    if (baseInfo_.UseCustom)
        UIHelper::ShowPanel("LobbyCustomHeadReportLookFacePanel",
                            {enlargedPortrait = {baseInfo_.RoleId, baseInfo_.HeadIconPath}});
}

// ---- The card in a profile

Ref<UINamePlate> UINamePlate::Create() { return Make<UINamePlate>(); }

void UINamePlate::OnShow() {
    UINamePlateBase::OnShow();
    // The list holds pointers because an initializer list of the controls themselves would copy
    // them.
    for (const auto* const button :
         {&penButton, &guildButton, &changeSexButton, &changeNameButton, &inviteButton})
        (*button)->SetActive(false);
    punishDataRoot->SetActive(false);
}

void UINamePlate::SetInfo(const NameplateInfo& info) {
    ShowBase(info);
    Show(*scoreImage, info.ScoreIconPath);
    scoreText->SetText(std::to_string(info.Score));
    ShowAsync(*scoreFrame, info.ScoreFramePath);
    levelText->SetText(std::to_string(info.Level));
    // Has to follow ShowBase, which stores the id that IsPlayer compares. On other players' cards
    // the score is shown but can't be tapped.
    scoreButton->SetInteractable(IsPlayer());
}

// The label is the card's only copy of the score, so SetInfo must keep writing plain digits: 1250
// is stored as "1250" and read back as 1250. Text that isn't a number gives 0.
int UINamePlate::Score() const { return ParseNumber<int>(scoreText->text()).value_or(0); }

void UINamePlate::PunishDataActive(bool active, const std::string& text) {
    punishDataRoot->SetActive(active);
    punishDataMessageText->SetText(text);
}

void UINamePlate::ActiveRootActive(bool active) {
    activeRoot->SetActive(active);
    weekActiveButton->SetActive(active);
    monthActiveButton->SetActive(active);
}

void UINamePlate::ChangeDataRootActive(bool active) {
    changeDataRoot->SetActive(active);
    // OnShow hides these two buttons one by one, so showing their root alone wouldn't bring them
    // back.
    changeNameButton->SetActive(active);
    changeSexButton->SetActive(active);
}

// ---- Cards of mates

bool UINamePlateMate::ShowMate(const NamePlateMateInfo& info) {
    ShowBase(info);
    // Hidden after ShowBase has set its picture, so a mate's card has no head frame even if the
    // data names one.
    headFrame->SetActive(false);
    focusSelectedImage->SetActive(false);
    focusButton->SetActive(false);
    const bool isVoiceActor = info.IsVoiceActor();
    vaFansNumText->SetActive(isVoiceActor);
    vaFansNumText->SetText(LocalText("VoiceActorFocusNumDes", info.FocusCount));
    playVoice->SetActive(isVoiceActor);
    if (isVoiceActor) playVoice->SetVoiceInfo(info.RecordLength, info.RecordPath, UIPlayVoice::voiceType);
    // The invite card shows its photo button by this result; the other mate card ignores it.
    return isVoiceActor;
}

Ref<UINamePlateInvite> UINamePlateInvite::Create() { return Make<UINamePlateInvite>(); }
Ref<UINamePlateRefloat> UINamePlateRefloat::Create() { return Make<UINamePlateRefloat>(); }

void UINamePlateRefloat::OnShow() {
    UINamePlateMate::OnShow();
    readymark->SetActive(false);
    photoButton->SetActive(false);
    appraiseButton->SetActive(false);
    inDetachRoomEffect->SetActive(false);
}

void UINamePlateRefloat::OnDispose() {
    // Stopped before the base class disposes of the card, so the bubble's timer can't fire on a
    // card that is gone.
    StopBubbleTimer();
    UINamePlateMate::OnDispose();
}

void UINamePlateRefloat::SetGray(bool gray) { UITools::SetGray(*headIcon, gray); }

void UINamePlateRefloat::ShowBubble(const std::string& text, bool stay) {
    constexpr int milliseconds = 3000;
    // Ends the timer of an earlier bubble, which would otherwise close the new one too soon. With
    // bubbles at 0 and 2 seconds, the second closes at 5 seconds, not at 3. A bubble that stays
    // gets no timer, so BubblePlaying is false although it is visible.
    StopBubbleTimer();
    bubbleText->SetText(text);
    bubbleTip->SetActive(true);
    if (!stay)
        bubbleTimer_ = Timer().AddTimer(milliseconds, bind<&UINamePlateRefloat::OnBubbleTime>(this), false);
}

void UINamePlateRefloat::HideBubble() {
    StopBubbleTimer();
    bubbleText->SetText("");
    bubbleTip->SetActive(false);
}

void UINamePlateRefloat::OnBubbleTime() {
    // The timer has just fired, but its Ref is still stored. Dropping it here makes BubblePlaying
    // false again.
    StopBubbleTimer();
    bubbleTip->SetActive(false);
}

void UINamePlateRefloat::StopBubbleTimer() {
    // The member is emptied before the timer is removed, so a repeated call finds nothing to do.
    if (const Ref<ITimer> timer = std::exchange(bubbleTimer_, {})) Timer().RemoveTimer(timer);
}

void UINamePlateRefloat::PlayFx() {
    constexpr int effect = 1210, milliseconds = 2000;
    // Stopping first lets a repeated call play from the beginning. The effect must be made active
    // before Play because OnShow and OnFxTime leave it hidden.
    inDetachRoomEffect->Stop();
    inDetachRoomEffect->SetActive(true);
    inDetachRoomEffect->Play(effect);
    Timer().AddTimer(milliseconds, bind<&UINamePlateRefloat::OnFxTime>(this), false);
}
}   // namespace GameUI
