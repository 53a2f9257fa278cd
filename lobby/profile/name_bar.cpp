/*
 * Lays out a player's name with its signs and plate, and picks its color. Setters such as SetSex
 * and SetVip store a value, show or hide an image and mark the layout as dirty; OnUpdate then runs
 * Generate once, however many of them were called. Generate restores the font size, shrinks it
 * until the name fits, sizes the rectangles if the width is dynamic, and cuts the text last.
 * SetRoleName must come before the other setters, since a new name clears the VIP level, the plate
 * and the sex.
 */
#include "lobby/profile/name_bar.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_int_set.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/profile/society.h"

namespace GameUI {
// The numbers are written by hand and must match the values of NameBarMode.
std::span<const EnumText> EnumTexts(NameBarMode) {
    static constexpr EnumText texts[] = {{"StaticWide", 0}, {"DynamicWide", 1}};
    return texts;
}

std::span<const EnumText> EnumTexts(NameBarAnchor) {
    static constexpr EnumText texts[] = {{"Left", 0}, {"Middle", 1}, {"Right", 2}};
    return texts;
}
// The quoted names are the ones a bar's description uses, as in mode=DynamicWide, so renaming one
// breaks the descriptions that set it.
FIELDS_ON(UINameBar, UIContainer, FIELD_AS("mode", mode_), FIELD_AS("barAnchor", anchor_),
          FIELD_AS("minWide", minWide_), FIELD_AS("maxWide", maxWide_), FIELD_AS("backPadding", backPadding_),
          FIELD_AS("signsAside", signsAside_))

static void ShowSign(UIImage& image, int index) {   // -1: none
    image.SetActive(index >= 0);
    if (const auto* const sprites = image.Owner().Get<UISpriteSet>(); sprites && index >= 0)
        image.SetUISpriteSetIndex(*sprites, index);
}

void UINameBar::OnInit() {
    UIContainer::OnInit();
    BindControls(*this);
    // The size given to the text becomes the largest one, from which Shrink starts.
    fontSize_ = nameText->fontSize();
    // Sends the stored values through the setters, so that the images bound just now show them.
    RefreshAll();
}

void UINameBar::RefreshAll() {
    SetSex(sex_);
    SetVip(vip_);
    SetBackType(backType_);
    SetCamp(generalCamp_);
}

void UINameBar::SetRoleName(const std::string& name) {
    // Setting the same name again keeps the signs, but an empty name clears them even if it was
    // empty before. The camp stays as it is.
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
    // Unknown gives -1 and no sign, Male sprite 0 and Female sprite 1.
    ShowSign(*sexImage, int(sex) - 1);
    layoutDirty_ = true;
}

void UINameBar::SetVip(int level) {
    vip_ = GameCtrMgr::Instance().IsModelOpen(CtrModel::RechargeAndVip) ? level : 0;
    // Replaces a color from SetSeatColor or SetGray, so call those after this.
    nameText->SetColor(VipNameColor());
    ShowSign(*vipImage, vip_ - 1);
    layoutDirty_ = true;
}

Color UINameBar::VipNameColor() const {
    constexpr struct {
        int r, g, b;
    } colors[] = {{52, 195, 20}, {0, 138, 255}, {255, 37, 255}, {255, 228, 42}, {255, 85, 29}};
    constexpr int first = 4;   // lower levels are white
    if (vip_ < first) return {};
    // Level 4 gets the first color and level 8 the fifth; from level 9 on the index is held at 4,
    // the last one.
    const auto& color = colors[std::min<std::size_t>(std::size_t(vip_ - first), std::size(colors) - 1)];
    return {float(color.r) / 255, float(color.g) / 255, float(color.b) / 255, 1};
}

void UINameBar::SetCamp(int headgear) {
    constexpr int first = 21, last = 25;
    generalCamp_ = headgear;
    // Headgear 21 shows sprite 0 and 25 sprite 4. Other numbers hide the sign, though Camp() still
    // returns them.
    ShowSign(*generalCampImage, headgear >= first && headgear <= last ? headgear - first : -1);
    layoutDirty_ = true;
}

void UINameBar::SetBackType(int plate) {
    backType_ = plate;
    // Plates count from 1 but sprites and effects from 0, so plate 1 uses entry 0 of both sets.
    ShowSign(*backImage, plate - 1);
    layoutDirty_ = true;
    if (!backEffect) return;
    backEffect->SetActive(plate > 0);
    const auto* const effects = backEffect->Owner().Get<UIIntSet>();
    if (plate <= 0 || !effects || plate > effects->Count()) return;
    backEffect->Play((*effects)[plate - 1]);
    backEffect->SetNativeSize();
}

void UINameBar::SetPlayer(const PlayerLook& player) {
    // Has to stay first: a changed name resets the VIP level, sex and plate, which would undo the
    // calls below.
    SetRoleName(player.name);
    SetVip(player.vipLevel);
    SetSex(player.sex == SexType::Man     ? NameBarSex::Male
           : player.sex == SexType::Woman ? NameBarSex::Female
                                          : NameBarSex::Unknown);
    SetBackType(player.IsVoiceActor() ? 1 : 0);
    SetCamp(player.headgear);
}

// The look is a copy, so the caller's keeps its sex and auth. Without a society entry the values
// passed in are used.
void UINameBar::SetPlayer(const std::string& uid, PlayerLook player) {
    if (const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(uid)) {
        player.sex = society->Nameplate.Sex;
        player.auth = society->Type;
    }
    SetPlayer(player);
}

void UINameBar::SetSeatColor(bool isPlayer) {
    // Below level 4 VipNameColor returns the default color, so names with a VIP color keep it.
    if (VipNameColor() == Color()) nameText->SetColor(isPlayer ? wellColor : Color{0, 194 / 255.f, 1, 1});
}

// Ending the gray brings back the VIP color, not a seat color, which has to be set again.
void UINameBar::SetGray(bool gray) { nameText->SetColor(gray ? Color{0.5f, 0.5f, 0.5f, 1} : VipNameColor()); }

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
    // Replaces the size that OnInit took from the text, so a style set before OnInit would lose
    // its font size.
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
static void PlaceRect(RectObject& rect, const Vector2& anchor, const Vector2& pivot,
                      const Vector2& position) {
    // Has to be read before the anchors move, as that can change the area. With both anchors at
    // one point, the size delta is the size itself.
    const Vector2 size = SizeOf(rect);
    rect.SetAnchors(anchor, anchor);
    rect.SetPivot(pivot);
    rect.SetSizeDelta(size);
    rect.SetAnchoredPosition(position);
}

void UINameBar::Generate() {
    const float side = anchor_ == NameBarAnchor::Left ? 0.f : anchor_ == NameBarAnchor::Right ? 1.f : 0.5f;
    // Moves the content in from the plate's edge. With paddings of 20 left and 10 right, that is
    // 20 for Left, -10 for Right and 5 for Middle.
    const float offset = backImage->Active() ? (1 - side) * backPadding_.x - side * backPadding_.y : 0;
    RectObject& back = backImage->OwnerRect();
    RectObject& content = static_cast<RectObject&>(*nameText->Owner().Parent());
    PlaceRect(back, {side, 0.5f}, {side, 0.5f}, {});
    PlaceRect(content, {side, 0.5f}, {side, 0.5f}, {offset, 0});
    // Undoes the shrinking of an earlier layout, so that a shorter name gets its full size back.
    nameText->SetFontSize(fontSize_);
    if (mode_ == NameBarMode::DynamicWide)
        FitWidth(back, content);
    else
        Shrink(SizeOf(nameText->OwnerRect()).x);
    // Comes last, because the cut depends on the font size and the rectangle settled above.
    nameText->SetText(FittingName());
}

void UINameBar::Shrink(float width) {
    // For size 24 the limit is 16, as 24 times 0.7 is 16.8 and the fraction is dropped.
    const int minFontSize = int(float(fontSize_) * 0.7f);
    // Step by step, as the width doesn't shrink in proportion to the letters.
    for (int size = fontSize_; size > minFontSize && Measure() > width;) nameText->SetFontSize(--size);
}

// Fits content and plate to the name. With a maximum of 240, a minimum of 40 and one sign 20 wide,
// the signs take 21 and the name may have 219. A name measuring 100 makes the content 121 wide;
// the sign is centered at 10 and the name at 71.
void UINameBar::FitWidth(RectObject& back, RectObject& content) {
    const auto flags = {sexImage.get(), vipImage.get(), generalCampImage.get()};
    const auto widthOf = [](const UIImage* flag) { return flag->OwnerRect().Area().w; };
    float iconsWidth = 0;
    for (const UIImage* const flag : flags)
        if (flag->Active() && !signsAside_) iconsWidth += widthOf(flag) + 1;
    // The plate must fit into the bar, too.
    const float plateWidth = backImage->Active() ? backPadding_.x + backPadding_.y : 0;
    const float maxWidth = maxWide_ > 0 ? maxWide_ : OwnerRect().Area().w - plateWidth;
    Shrink(maxWidth - iconsWidth);
    // Measures again, as Shrink may have changed the font. The inner maximum keeps the upper limit
    // from falling below the lower one, which std::clamp doesn't allow.
    const float fittedWidth = std::clamp(Measure() + iconsWidth, minWide_, std::max(minWide_, maxWidth));
    content.SetSizeDelta({fittedWidth, content.SizeDelta().y});
    back.SetSizeDelta({fittedWidth + backPadding_.x + backPadding_.y, back.SizeDelta().y});

    float x = 0;
    const auto place = [&x](RectObject& rect, float width) {
        PlaceRect(rect, {0, 0.5f}, {0.5f, 0.5f}, {x + width / 2, 0});
        x += width + 1;
    };
    for (const UIImage* const flag : flags)
        if (flag->Active() && !signsAside_) place(flag->OwnerRect(), widthOf(flag));
    RectObject& name = nameText->OwnerRect();
    place(name, fittedWidth - iconsWidth);
    // One unit more than the name's share gives FittingName some slack over the measured width.
    name.SetSizeDelta({fittedWidth - iconsWidth + 1, name.SizeDelta().y});
    if (signsAside_) PlaceFlagsOutside((maxWidth - fittedWidth) / 2);
}

void UINameBar::PlaceFlagsOutside(float distance) {   // from the name's ends to the bar's
    const float line = OwnerRect().Area().h;
    PlaceRect(sexImage->OwnerRect(), {0, 0.5f}, {0, 0.5f}, {-distance, line});
    float y = line;
    for (const auto* const flag : {&vipImage, &generalCampImage}) {
        // A hidden sign takes no line, so the camp moves down to the first one if there is no VIP
        // sign.
        if (!(*flag)->Active()) continue;
        PlaceRect((*flag)->OwnerRect(), {1, 0.5f}, {1, 0.5f}, {distance, y});
        y += line;
    }
}

float UINameBar::Measure() {
    TextSettings settings = nameText->GetGenerationSettings(SizeOf(nameText->OwnerRect()));
    // Measures name_ rather than the displayed text, which may already be cut. Dividing by the
    // scale factor turns the result back into layout units.
    return generator_.PreferredWidth(name_, settings) / settings.scaleFactor;
}

// Adds up letter widths until the rectangle is full. With letters 10 wide and room for 45, the
// fifth would reach 50, so a name of six keeps four and gets two dots.
std::string UINameBar::FittingName() {
    TextSettings settings = nameText->GetGenerationSettings(SizeOf(nameText->OwnerRect()));
    // Letters beyond the rectangle must be generated too, or their widths would be missing from
    // the sum.
    settings.generateOutOfBounds = true;
    settings.horizontalOverflow = HorizontalWrapMode::Overflow;
    generator_.Populate(name_, settings);
    const auto& letters = generator_.Characters();
    // Counts in UTF-16 units to go along with the generated letters; an index into the UTF-8 bytes
    // would be off after the first letter outside ASCII.
    const std::u16string name = ToUtf16(name_);
    std::size_t fittingCount = 0;
    for (float width = 0; fittingCount < name.size() && fittingCount < letters.size(); ++fittingCount)
        if ((width += letters[fittingCount].width) > generator_.Extents().w) break;
    if (fittingCount == 0) return "";
    return fittingCount < name.size() ? ToUtf8(name.substr(0, fittingCount)) + ".." : name_;
}
}   // namespace GameUI
