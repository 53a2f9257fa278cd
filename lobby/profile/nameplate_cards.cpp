#include "lobby/profile/nameplate_cards.h"
#include "base/numbers.h"
#include "base/player_text.h"
#include "core/panels/windows/window.h"
#include "core/ui/effects/clip_texture_helper.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/profile/society.h"

namespace GameUI {
namespace {
template <class Card> Ref<Card> Make() {
    const Ref<UIComponent> made = UIComponent::CreateUIComponent(Card::UIPath);
    const Ref<Card> card = dynamic_cast<Card*>(made.get());
    if (!card) UIComponent::RecycleUIComponent(made);
    return card;
}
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
        if (const auto shown = Entry(card_.baseInfo_.MiddleList)) Show(*image_, *shown);
    }
    void OnClick() override {
        if (card_.MiddleCallback) card_.MiddleCallback(Index());
    }

private:
    Ctl<UIImage> image_{this, "Image"};
    UINamePlateBase& card_;
};
class UINamePlateBase::InterestListUIListItemBusiness final : public UIListItemBusiness {
public:
    explicit InterestListUIListItemBusiness(UINamePlateBase& card) : card_(card) {}
    void OnRefresh() override {
        if (const auto shown = Entry(card_.baseInfo_.InterestList)) text_->SetText(*shown);
    }
    void OnClick() override {
        if (card_.InterestCallback) card_.InterestCallback(Index());
    }

private:
    Ctl<UIText> text_{this, "InterestText"};
    UINamePlateBase& card_;
};

void UINamePlateBase::OnInit() {
    UIContainer::OnInit();
    BindControls(*this);
    middleList_->CreateBusinessHandler = [this] { return make<MiddleListUIListItemBusiness>(*this); };
    interestList_->CreateBusinessHandler = [this] { return make<InterestListUIListItemBusiness>(*this); };
}
void UINamePlateBase::OnShow() {
    UIContainer::OnShow();
    InteractableScroll(false);
}
void UINamePlateBase::InteractableScroll(bool interactable) {
    middleScroll_->SetInteractable(interactable);
    interestScroll_->SetInteractable(interactable);
}
bool UINamePlateBase::IsPlayer() const {
    return !baseInfo_.RoleId.empty() && baseInfo_.RoleId == SocietyMgr::Instance().PlayerId;
}

void UINamePlateBase::ShowBase(const NameplateBaseInfo& info) {
    baseInfo_ = info;
    Show(*namePlateFrame_, info.NameplateFramePath, true);
    if (!info.NameplateFramePath.empty()) namePlateFrame_->SetColor({});   // keeps the frame's own colors
    PlayerRow::ShowHead(*headIcon_, info.HeadIconPath);
    Show(*headFrame_, info.HeadFramePath);
    signatureText_->SetText(info.Signature.empty() ? LocalText("Nameplate_Default_Signature")
                                                   : WithoutTextMarks(info.Signature));
    middleList_->Show(info.MiddleList);
    interestList_->Show(info.InterestList);
    nameBar_->SetPlayer(info.Name, info.VipLevel, info.Headgear, int(info.Sex), info.Auth);
    ShowDecorations();
}
void UINamePlateBase::ShowDecorations() {
    const std::vector<DecorateData>& worn = baseInfo_.DecorateList;
    if (worn.size() > decorateImages_.size())
        return GameLogging::Error("A nameplate has too many decorations: {0}", worn.size());
    for (const Ctl<UIImage>& image : decorateImages_) image->SetActive(false);
    for (const DecorateData& decoration : worn) {
        const int place = decoration.Index - 1;
        if (place < 0 || place >= int(decorateImages_.size())) {
            GameLogging::Error("A nameplate has no place {0} for a decoration", place);
            break;
        }
        const Ctl<UIImage>& image = decorateImages_[std::size_t(place)];
        image->SetActive(true);
        ShowAsync(*image, decoration.Path);
    }
    headButton_->SetInteractable(baseInfo_.UseCustom);
}
void UINamePlateBase::OnHead() {
    if (baseInfo_.UseCustom)
        UIHelper::ShowPanel(
            "LobbyCustomHeadReportLookFacePanel",
            {{"CheckCustomLookFace", CheckBigLookFace{baseInfo_.RoleId, baseInfo_.HeadIconPath}}});
}

// ---- The card in a profile

Ref<UINamePlate> UINamePlate::Create() { return Make<UINamePlate>(); }
void UINamePlate::OnShow() {
    UINamePlateBase::OnShow();
    for (const auto* const button : {&penButton, &guildBtn, &changeSexBtn, &changeNameBtn, &btnInvite})
        (*button)->SetActive(false);
    punishDataRoot_->SetActive(false);
}
void UINamePlate::SetInfo(const NameplateInfo& info) {
    ShowBase(info);
    Show(*scoreImage_, info.ScoreIconPath);
    scoreText_->SetText(std::to_string(info.Score));
    ShowAsync(*scoreFrame_, info.ScoreFramePath);
    levelText_->SetText(std::to_string(info.Level));
    scoreButton->SetInteractable(IsPlayer());
}
int UINamePlate::Score() const { return parseNumber<int>(scoreText_->text()).value_or(0); }
void UINamePlate::PunishDataActive(bool active, const std::string& text) {
    punishDataRoot_->SetActive(active);
    punishDataMsg_->SetText(text);
}
void UINamePlate::ActiveRootActive(bool active) {
    activeRoot_->SetActive(active);
    weekActiveBtn->SetActive(active);
    monthActiveBtn->SetActive(active);
}
void UINamePlate::ChangeDataRootActive(bool active) {
    changeDataRoot_->SetActive(active);
    changeNameBtn->SetActive(active);
    changeSexBtn->SetActive(active);
}

// ---- Cards of mates

bool UINamePlateMate::ShowMate(const NamePlateMateInfo& info) {
    ShowBase(info);
    headFrame_->SetActive(false);
    focusSelectedImg_->SetActive(false);
    focusBtn->SetActive(false);
    const bool voiceActor = SocietyType(info.Auth) == SocietyType::VoiceActor;
    vaFansNumText_->SetActive(voiceActor);
    vaFansNumText_->SetText(LocalText("VoiceActorFocusNumDes", info.FocusCount));
    playVoice_->SetActive(voiceActor);
    if (voiceActor) playVoice_->SetVoiceInfo(info.RecordLength, info.RecordPath, UIPlayVoice::voiceType);
    return voiceActor;
}

Ref<UINamePlateInvite> UINamePlateInvite::Create() { return Make<UINamePlateInvite>(); }
Ref<UINamePlateRefloat> UINamePlateRefloat::Create() { return Make<UINamePlateRefloat>(); }
void UINamePlateRefloat::OnShow() {
    UINamePlateMate::OnShow();
    readymark_->SetActive(false);
    photoButton->SetActive(false);
    appraiseBtn->SetActive(false);
    fxInDetachRoom_->SetActive(false);
}
void UINamePlateRefloat::OnDispose() {
    StopBubbleTimer();
    UINamePlateMate::OnDispose();
}
void UINamePlateRefloat::SetGray(bool gray) { UITools::SetGray(*headIcon_, gray); }

void UINamePlateRefloat::ShowBubble(const std::string& msg, bool stay) {
    constexpr int milliseconds = 3000;
    StopBubbleTimer();
    bubbleText_->SetText(msg);
    bubbleTip_->SetActive(true);
    if (!stay)
        bubbleTimer_ = Timer().AddTimer(milliseconds, bind<&UINamePlateRefloat::OnBubbleTime>(this), false);
}
void UINamePlateRefloat::HideBubble() {
    StopBubbleTimer();
    bubbleText_->SetText("");
    bubbleTip_->SetActive(false);
}
void UINamePlateRefloat::OnBubbleTime() {
    StopBubbleTimer();
    bubbleTip_->SetActive(false);
}
void UINamePlateRefloat::StopBubbleTimer() {
    if (const Ref<ITimer> timer = std::exchange(bubbleTimer_, {})) Timer().RemoveTimer(timer);
}
void UINamePlateRefloat::PlayFx() {
    constexpr int effect = 1210, milliseconds = 2000;
    fxInDetachRoom_->Stop();
    fxInDetachRoom_->SetActive(true);
    fxInDetachRoom_->Play(effect, false);
    Timer().AddTimer(milliseconds, bind<&UINamePlateRefloat::OnFxTime>(this), false);
}
}   // namespace GameUI
