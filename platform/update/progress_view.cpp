/*
 * Shows update progress over a slideshow of adverts. Two images take turns: Present() shows the
 * current page and Leaving() the one that slides out, and flipped_ tells which is which. The timer
 * and swipes call TurnPage, which swaps the two and restarts turnProgress_; OnUpdate then advances
 * it to 1, and Place derives both positions from it. The timer runs only while the view is shown
 * and no finger holds the page.
 */
#include "platform/update/progress_view.h"
#include "base/game_logging.h"
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "platform/update/advert_sprite_mgr.h"
#include "platform/update/events.h"

namespace GameUI {
FIELDS_ON(UIUpdateProgressView, UIContainer, FIELD_AS("Interval", interval_))

namespace {
constexpr float pageTurnSeconds = 0.4f;

// Makes a picture cover its page without distortion: on a wide screen it is as wide as the page, otherwise as
// high.
void Cover(UIImage& image, const Vector2& page, float x) {
    const float aspect = 16 / 9.f;
    const Rect& picture = image.sprite()->area;
    RectObject& rect = image.rectTransform();
    // The page is compared with 16:9, not with the picture's own shape, so covering relies on
    // pictures of about that shape. A 1600x900 picture on a 2000x1000 page becomes 2000x1125; on a
    // 1200x900 page it becomes 1600x900. The surplus hangs over equally on both sides.
    if (page.x / page.y > aspect) {
        rect.SetAnchors({0, 0.5f}, {1, 0.5f});
        rect.SetSizeDelta({0, page.x * picture.h / picture.w});
    } else {
        rect.SetAnchors({0.5f, 0}, {0.5f, 1});
        rect.SetSizeDelta({page.y * picture.w / picture.h, 0});
    }
    rect.SetAnchoredPosition({x, 0});
}
}   // namespace

Ref<UIUpdateProgressView> UIUpdateProgressView::AddTo(UIPanel& panel, std::string_view anchor) {
    const char* const name = "UIUpdateProgressView";
    // The cast gives null both when there is no such child and when it has another type.
    if (const Ref view = dynamic_cast<UIUpdateProgressView*>(panel.AddChild(name, anchor))) return view;
    // An update continues without this layout, since it may install a better one.
    return static_cast<UIUpdateProgressView*>(
        panel.AddChild(&RectObject::Create(name, &panel.Owner()).Add<UIUpdateProgressView>(), anchor));
}

void UIUpdateProgressView::OnInit() {
    UIContainer::OnInit();
    BindControls(*this);
}

void UIUpdateProgressView::OnStart() {
    UIContainer::OnStart();
    UIEventManager::Instance().AddEventListener(UILogicEventDefine::UILogicEvent_Reset_AdviceImage,
                                                bind<&UIUpdateProgressView::OnResetAdverts>(this));
}

void UIUpdateProgressView::OnEnd() {
    UIEventManager::Instance().RemoveEventListener(UILogicEventDefine::UILogicEvent_Reset_AdviceImage,
                                                   bind<&UIUpdateProgressView::OnResetAdverts>(this));
    UIContainer::OnEnd();
}

void UIUpdateProgressView::OnShow() {
    UIContainer::OnShow();
    UiPage->onTouchDown.Add(bind<&UIUpdateProgressView::OnFingerDown>(this));
    UiPage->onTouchUp.Add(bind<&UIUpdateProgressView::OnFingerUp>(this));
    UiPage->onTouchSwipe.Add(bind<&UIUpdateProgressView::OnSwipe>(this));
    StartTimer();
    ShowPage(page_);
}

void UIUpdateProgressView::OnHide() {
    StopTimer();
    UiPage->onTouchDown.Remove(bind<&UIUpdateProgressView::OnFingerDown>(this));
    UiPage->onTouchUp.Remove(bind<&UIUpdateProgressView::OnFingerUp>(this));
    UiPage->onTouchSwipe.Remove(bind<&UIUpdateProgressView::OnSwipe>(this));
    UIContainer::OnHide();
}

void UIUpdateProgressView::SetProgress(float progress) {
    progress_ = progress;
    // The bar's right anchor is the progress itself: at 0.25 it ends after a quarter of its
    // parent. progress() still returns the unclamped value.
    processSlider->rectTransform().SetAnchors({0, 0}, {std::clamp(progress, 0.f, 1.f), 1});
}

void UIUpdateProgressView::SetProgressText(std::string_view text) {
    processPanel->SetActive(!text.empty());
    processText->SetText(text);
}

void UIUpdateProgressView::OnResetAdverts() {
    AdvertSpriteMgr::Instance().Reload();
    ShowPage(0);
}

void UIUpdateProgressView::StartTimer() {
    // Without this, a second start would leave the former timer running with nothing to remove it
    // by. A lifted finger also gets a full interval before the next page.
    StopTimer();
    timer_ =
        Core()->Timer().AddTimer(int(interval_) * 1000, bind<&UIUpdateProgressView::NextPage>(this), true);
}

void UIUpdateProgressView::StopTimer() {
    if (timer_) Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
}

void UIUpdateProgressView::ShowPage(int page) {
    page_ = page;
    // A finished turn makes Place put the picture at 0, without any sliding.
    turnProgress_ = 1;
    Present().SetSprite(AdvertSpriteMgr::Instance().GetAdviceSprite(page));
    Leaving().SetSprite(nullptr);
    Place();
}

// After the last page comes the first one, and the other way round.
void UIUpdateProgressView::TurnPage(int step) {
    const int count = AdvertSpriteMgr::Instance().Count();
    if (count < 2) return;
    // Adding count keeps the sum from going negative: with three pages, a step of -1 from page 0
    // gives (0 + 3 - 1) % 3 = 2.
    page_ = (page_ + count + step) % count;
    direction_ = step;
    turnProgress_ = 0;
    // After the swap, the picture shown so far is the leaving one and keeps its sprite; only the
    // other image needs a new one. A turn that starts during another reuses the image that was
    // still leaving.
    flipped_ = !flipped_;
    Present().SetSprite(AdvertSpriteMgr::Instance().GetAdviceSprite(page_));
    Place();
}

void UIUpdateProgressView::OnUpdate(float elapse) {
    UIContainer::OnUpdate(elapse);
    if (turnProgress_ >= 1) return;
    turnProgress_ = std::min(1.f, turnProgress_ + elapse / pageTurnSeconds);
    Place();
}

void UIUpdateProgressView::WhenResized() {
    UIContainer::WhenResized();
    // ShowPage places the pictures when the view is shown, so a new size before the start needs
    // nothing here.
    if (Started()) Place();
}

void UIUpdateProgressView::Place() {
    const Vector2 page = UiPage->rectTransform().Size();
    const float left = (1 - turnProgress_) * (1 - turnProgress_);   // it moves in fast, then slows down
    UIImage &present = Present(), &leaving = Leaving();
    // Both pictures stay one page width apart. For a step of 1, the new one starts at 1 width and
    // the old one at 0; halfway through the time, left is 0.25 and they are at 0.25 and -0.75; at
    // the end they are at 0 and -1.
    if (present.sprite()) Cover(present, page, float(direction_) * left * page.x);
    if (leaving.sprite()) Cover(leaving, page, float(direction_) * (left - 1) * page.x);
    if (turnProgress_ >= 1) leaving.SetSprite(nullptr);
}
}   // namespace GameUI
