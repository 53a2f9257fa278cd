#include "lobby/profile/name_bar.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_int_set.h"
#include "lobby/home/game_ctr_mgr.h"
#include "lobby/profile/society.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(NameBarMode) {
    static constexpr EnumText texts[] = {{"StaticWide", 0}, {"DynamicWide", 1}};
    return texts;
}
std::span<const EnumText> EnumTexts(NameBarAnchor) {
    static constexpr EnumText texts[] = {{"Left", 0}, {"Middle", 1}, {"Right", 2}};
    return texts;
}
FIELDS_ON(UINameBar, UIContainer, FIELD_AS("mode", mode_), FIELD_AS("barAnchor", anchor_),
          FIELD_AS("minWide", minWide_), FIELD_AS("maxWide", maxWide_), FIELD_AS("backPadding", backPadding_),
          FIELD_AS("signsAside", signsAside_))
FIELDS_ON(UINameBarElement, UIComponent, FIELD_AS("mode", mode_), FIELD_AS("barAnchor", anchor_),
          FIELD_AS("minWide", minWide_), FIELD_AS("maxWide", maxWide_), FIELD_AS("backPadding", backPadding_),
          FIELD_AS("fontSize", fontSize_))

static void ShowSign(UIImage& image, int index) {   // -1: none
    image.SetActive(index >= 0);
    if (const auto* const signs = image.Owner().Get<UISpriteSet>(); signs && index >= 0)
        image.SetUISpriteSetIndex(*signs, index);
}

void UINameBar::OnInit() {
    UIContainer::OnInit();
    BindControls(*this);
    fontSize_ = nameText_->fontSize();
    RefreshAll();
}
void UINameBar::RefreshAll() {
    SetSex(sex_);
    SetVip(vip_);
    SetBackType(backType_);
    SetCamp(generalCamp_);
}

void UINameBar::SetRoleName(const std::string& name) {
    if (name != name_ || name.empty()) {
        SetVip(0);
        SetBackType(0);
        SetSex(NameBarSex::Unknown);
    }
    name_ = name;
    layoutDirty_ = true;
}
void UINameBar::SetSex(NameBarSex sex) {
    sex_ = sex;
    ShowSign(*imgSex_, int(sex) - 1);
    layoutDirty_ = true;
}
void UINameBar::SetVip(int level) {
    vip_ = GameCtrMgr::Instance().IsModelOpen(CtrModel::RechargeAndVip) ? level : 0;
    nameText_->SetColor(VipNameColor());
    ShowSign(*imgVip_, vip_ - 1);
    layoutDirty_ = true;
}
Color UINameBar::VipNameColor() const {
    constexpr struct {
        int r, g, b;
    } colours[] = {{52, 195, 20}, {0, 138, 255}, {255, 37, 255}, {255, 228, 42}, {255, 85, 29}};
    constexpr int first = 4;   // lower levels are white
    if (vip_ < first) return {};
    const auto& colour = colours[std::min<std::size_t>(std::size_t(vip_ - first), std::size(colours) - 1)];
    return {float(colour.r) / 255, float(colour.g) / 255, float(colour.b) / 255, 1};
}
void UINameBar::SetCamp(int headgear) {
    constexpr int first = 21, last = 25;
    generalCamp_ = headgear;
    ShowSign(*imgGeneralCamp_, headgear >= first && headgear <= last ? headgear - first : -1);
    layoutDirty_ = true;
}
void UINameBar::SetBackType(int plate) {
    backType_ = plate;
    ShowSign(*imgBack_, plate - 1);
    layoutDirty_ = true;
    if (!backFx_) return;
    backFx_->SetActive(plate > 0);
    const auto* const effects = backFx_->Owner().Get<UIIntSet>();
    if (plate <= 0 || !effects || plate > effects->Count()) return;
    backFx_->Play((*effects)[plate - 1], false);
    backFx_->SetNativeSize();
}
void UINameBar::SetPlayer(const std::string& name, int vip, int headgear, int sex, int auth) {
    SetRoleName(name);
    SetVip(vip);
    SetSex(sex == 1 ? NameBarSex::Male : sex == 2 ? NameBarSex::Female : NameBarSex::Unknown);
    SetBackType(SocietyType(auth) == SocietyType::VoiceActor ? 1 : 0);
    SetCamp(headgear);
}

void UINameBar::SetPlayer(const std::string& uid, const std::string& name, int vip, int headgear) {
    const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(uid);
    SetPlayer(name, vip, headgear, society ? society->Nameplate.Sex : 0, society ? int(society->Type) : 0);
}
void UINameBar::SetSeatColor(bool isPlayer) {
    if (VipNameColor() == Color()) nameText_->SetColor(isPlayer ? wellColor : Color{0, 194 / 255.f, 1, 1});
}
void UINameBar::SetGray(bool gray) {
    nameText_->SetColor(gray ? Color{0.5f, 0.5f, 0.5f, 1} : VipNameColor());
}

void UINameBar::SetMode(NameBarMode mode) {
    mode_ = mode;
    layoutDirty_ = true;
}
void UINameBar::SetStyle(const Style& style) {
    UIRect rect = UiRect();
    rect.SetPivot({0, 1});
    rect.SetAnchorMin({0, 1});
    rect.SetSize(style.size);
    rect.SetPositionUi({});
    mode_ = style.mode;
    anchor_ = style.anchor;
    minWide_ = style.minWide;
    maxWide_ = style.maxWide;
    backPadding_ = style.backPadding;
    fontSize_ = style.fontSize;
    layoutDirty_ = true;
}

// ---- Layout

static Vector2 SizeOf(const RectObject& rect) { return {rect.Area().w, rect.Area().h}; }

void UINameBar::OnUpdate(float elapse) {
    UIContainer::OnUpdate(elapse);
    if (std::exchange(layoutDirty_, false)) Generate();
}
// Changes the anchor and the pivot, but keeps the size.
static void Hang(RectObject& rect, const Vector2& anchor, const Vector2& pivot, const Vector2& at) {
    const Vector2 size = SizeOf(rect);
    rect.SetAnchors(anchor, anchor);
    rect.SetPivot(pivot);
    rect.SetSizeDelta(size);
    rect.SetAnchoredPosition(at);
}
void UINameBar::Generate() {
    const float side = anchor_ == NameBarAnchor::Left ? 0.f : anchor_ == NameBarAnchor::Right ? 1.f : 0.5f;
    const float offset = imgBack_->Active() ? (1 - side) * backPadding_.x - side * backPadding_.y : 0;
    RectObject &back = imgBack_->OwnerRect(),
               &content = static_cast<RectObject&>(*nameText_->Owner().Parent());
    Hang(back, {side, 0.5f}, {side, 0.5f}, {});
    Hang(content, {side, 0.5f}, {side, 0.5f}, {offset, 0});
    nameText_->SetFontSize(fontSize_);
    mode_ == NameBarMode::DynamicWide ? FitWidth(back, content) : Shrink(SizeOf(nameText_->OwnerRect()).x);
    nameText_->SetText(FittingName());
}
void UINameBar::Shrink(float width) {
    const int least = int(float(fontSize_) * 0.7f);
    // Step by step, as the width doesn't shrink in proportion to the letters.
    for (int size = fontSize_; size > least && Measure() > width;) nameText_->SetFontSize(--size);
}
void UINameBar::FitWidth(RectObject& back, RectObject& content) {
    const auto flags = {imgSex_.get(), imgVip_.get(), imgGeneralCamp_.get()};
    const auto widthOf = [](const UIImage* flag) { return flag->OwnerRect().Area().w; };
    float icons = 0;
    for (const UIImage* const flag : flags)
        if (flag->Active() && !signsAside_) icons += widthOf(flag) + 1;
    // The plate must fit into the bar, too.
    const float plate = imgBack_->Active() ? backPadding_.x + backPadding_.y : 0;
    const float most = maxWide_ > 0 ? maxWide_ : OwnerRect().Area().w - plate;
    Shrink(most - icons);
    const float fitted = std::clamp(Measure() + icons, minWide_, std::max(minWide_, most));
    content.SetSizeDelta({fitted, content.SizeDelta().y});
    back.SetSizeDelta({fitted + backPadding_.x + backPadding_.y, back.SizeDelta().y});

    float x = 0;
    const auto place = [&x](RectObject& rect, float width) {
        Hang(rect, {0, 0.5f}, {0.5f, 0.5f}, {x + width / 2, 0});
        x += width + 1;
    };
    for (const UIImage* const flag : flags)
        if (flag->Active() && !signsAside_) place(flag->OwnerRect(), widthOf(flag));
    RectObject& name = nameText_->OwnerRect();
    place(name, fitted - icons);
    name.SetSizeDelta({fitted - icons + 1, name.SizeDelta().y});
    if (signsAside_) PlaceFlagsOutside((most - fitted) / 2);
}
void UINameBar::PlaceFlagsOutside(float out) {   // `out`: distance from the name's ends to the bar's
    const float line = OwnerRect().Area().h;
    Hang(imgSex_->OwnerRect(), {0, 0.5f}, {0, 0.5f}, {-out, line});
    float y = line;
    for (const auto* const flag : {&imgVip_, &imgGeneralCamp_}) {
        if (!(*flag)->Active()) continue;
        Hang((*flag)->OwnerRect(), {1, 0.5f}, {1, 0.5f}, {out, y});
        y += line;
    }
}
float UINameBar::Measure() {
    TextSettings settings = nameText_->GetGenerationSettings(SizeOf(nameText_->OwnerRect()));
    return generator_.PreferredWidth(name_, settings) / settings.scaleFactor;
}
std::string UINameBar::FittingName() {
    TextSettings settings = nameText_->GetGenerationSettings(SizeOf(nameText_->OwnerRect()));
    settings.generateOutOfBounds = true;
    settings.horizontalOverflow = HorizontalWrapMode::Overflow;
    generator_.Populate(name_, settings);
    const auto& letters = generator_.Characters();
    const std::u16string name = ToUtf16(name_);
    std::size_t fitting = 0;
    for (float width = 0; fitting < name.size() && fitting < letters.size(); ++fitting)
        if ((width += letters[fitting].width) > generator_.Extents().w) break;
    if (fitting == 0) return "";
    return fitting < name.size() ? ToUtf8(name.substr(0, fitting)) + ".." : name_;
}

// ---- The place in a layout

Ref<UINameBar> UINameBarElement::Create() {
    const Ref<UIComponent> made = CreateUIComponent(UIPath);
    const Ref<UINameBar> bar = dynamic_cast<UINameBar*>(made.get());
    if (!bar) RecycleUIComponent(made);
    return bar;
}
void UINameBarElement::OnInit() {
    UIComponent::OnInit();
    nameBar_ = Create();
    if (!nameBar_) return;
    AddChild(nameBar_.get(), "");
    constexpr int usualSize = 20;
    nameBar_->SetStyle({.size = SizeOf(OwnerRect()),
                        .minWide = minWide_,
                        .maxWide = maxWide_,
                        .backPadding = backPadding_,
                        .mode = mode_,
                        .anchor = anchor_,
                        .fontSize = fontSize_ ? fontSize_ : usualSize});
}
void UINameBarElement::OnDispose() {
    RecycleUIComponent(std::exchange(nameBar_, {}));
    UIComponent::OnDispose();
}
}   // namespace GameUI
