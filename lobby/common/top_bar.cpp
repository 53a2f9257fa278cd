/*
 * Runs the bar at the top of lobby screens: back button, title, currency counters, recharge button
 * and connection display. A set of style bits decides which parts appear. Apply turns those bits
 * into visible parts and subscriptions, on showing and whenever the style changes while the bar is
 * visible; hiding drops these subscriptions again. Each currency has a Counter that follows its
 * number and explains the currency while touched. The free functions for item descriptions and
 * ping take everything they need as arguments and don't depend on a bar.
 */
#include "lobby/common/top_bar.h"
#include "core/app/core_util.h"
#include "core/app/global_define.h"
#include "core/app/user_info_manager.h"
#include "core/assets/ui_asset_set.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_control.h"
#include "engine/template.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/recharge/events.h"
#include "lobby/recharge/lobby_recharge_panel.h"
#include "lobby/recharge/recharge_tables.h"
#include "lobby/runes/rune_chips.h"
#include "net/events.h"
#include "net/net_manager.h"
#include "protocol/messages/named_goods.h"

namespace GameUI {
using Number = TSimpleNotifier<int>;

namespace {
UserInfoManager& User() { return UserInfoManager::Instance(); }

struct Currency {
    int style;
    const char* name;   // of its area on the bar
    int item;           // the item that explains it
    // A function rather than a pointer, so that the singletons are looked up when a counter is
    // applied and the table can be constexpr.
    Number* (*number)();
};

constexpr Currency currencies[] = {
    {UINavigationStyle::Money, "Money", GoodsId::GoldItem, [] { return &User().Money; }},
    {UINavigationStyle::EMoney, "EMoney", GoodsId::DiamondItem, [] { return &User().EMoney; }},
    {UINavigationStyle::Pebble, "Pebble", GoodsId::PebbleItem, [] { return &User().PebbleNum; }},
    {UINavigationStyle::GoldStore, "GoldStore", GoodsId::GoldStone, [] { return &User().GoldStoreNumber; }},
    {UINavigationStyle::SkinPiece, "SkinPiece", GoodsId::SkinFragment, [] { return &User().SkinPiece; }},
    {UINavigationStyle::HeroPiece, "HeroPiece", GoodsId::HeroFragment, [] { return &User().HeroPiece; }},
    {UINavigationStyle::LegionGold, "LegionGold", GoodsId::LegionGoldItem,
     [] { return &LegionUIDataMgr::Instance().myMemberInfoData.Lmoney; }},
    {UINavigationStyle::RuneComChip, "RuneComChip", GoodsId::RuneFragment,
     [] { return &RuneChipMgr::Instance().CommonChipNum; }},
    {UINavigationStyle::RuneEssChip, "RuneEssChip", GoodsId::RuneEssence,
     [] { return &RuneChipMgr::Instance().EssenceChipNum; }},
};
}   // namespace

class UINavigation::Counter : public Object {
public:
    Counter(UINavigation& bar, const Currency& currency) : currency_(currency), area_(&bar, currency.name) {}

    // OnInit calls this after BindControls, because it already works with the area. The touch
    // handlers are added once and stay while the bar is hidden, unlike the listener in listening_.
    void Init() {
        text_ = area_->Owner().GetBelow<UIText>();
        area_->onTouchDown.Add(bind<&Counter::OnDown>(this));
        area_->onTouchUp.Add(bind<&Counter::OnUp>(this));
    }

    void Apply(int style) {
        // Apply runs again on each showing and style change; without this, listeners would pile
        // up. It also silences a counter that the new style leaves out.
        listening_.Clear();
        area_->SetActive(style & currency_.style);
        if (!(style & currency_.style)) return;
        if (Number* const number = currency_.number())
            number->AddListener(listening_.bind<&Counter::OnNumber>(this));
    }

    void Leave() { listening_.Clear(); }

private:
    void OnNumber(int now) {
        if (text_) text_->SetText(std::to_string(now));
    }

    void OnDown() {
        if (!area_->Core()) return;
        const auto corners = area_->rectTransform().WorldCorners();
        // The description is placed halfway between corners 0 and 3, the middle of one edge of the
        // area.
        ShowItemDescription(*area_->Core(), currency_.item, (corners[0] + corners[3]) / 2);
    }

    // Lifting the finger closes the description, so it is visible only while the area is held.
    void OnUp() {
        if (area_->Core()) area_->Core()->UI().Hide("LobbySmallDescriptionPanel");
    }

    const Currency& currency_;
    const Ctl<UIGesture> area_;
    Ref<UIText> text_;   // the first text in the area
    Subscriptions listening_;
};

// Returns null if the bar can't be created, so callers have to check before using it. Without a
// back callback, the button goes back a page.
Ref<UINavigation> UINavigation::AddTo(UIPanel& panel, std::string_view titleKey, Callback<void()> back,
                                      std::string_view place) {
    const Ref<UINavigation> bar = Create();
    if (!bar) return bar;
    bar->SetTitle(LocalText(titleKey));
    bar->onBack = std::move(back);
    panel.AddChild(bar.get(), place);
    return bar;
}

Ref<UINavigation> UINavigation::Create() {
    const Ref<UIComponent> component = CreateUIComponent(UIPath);
    const Ref<UINavigation> bar = dynamic_cast<UINavigation*>(component.get());
    // A component of another class is handed back here instead of being leaked to the caller, who
    // gets null.
    if (!bar) RecycleUIComponent(component);
    return bar;
}

void UINavigation::Create(const Callback<void(const Ref<UINavigation>&)>& callback) {
    created_ = callback;
    CreateUIComponent(UIPath, bind<&UINavigation::OnCreated>(this));
}

void UINavigation::OnCreated(const Ref<UIComponent>& component) {
    const Ref<UINavigation> bar = dynamic_cast<UINavigation*>(component.get());
    if (!bar) RecycleUIComponent(component);
    // Empties created_ before the call, so the callback runs once and may itself start another
    // creation without losing the new callback. It receives null on failure.
    if (const auto created = std::exchange(created_, {})) created(bar);
}

UINavigation::UINavigation() {
    for (const Currency& currency : currencies) counters_.push_back(make<Counter>(*this, currency));
}

// Defined here, where Counter is a complete type that counters_ can release.
UINavigation::~UINavigation() = default;

void UINavigation::OnInit() {
    UIContainer::OnInit();
    BindControls(*this);
    wifiPanel->SetActive(false);
    vipReward->SetActive(false);
    // Keeps the text from the layout as the title until SetTitle replaces it. A title set before
    // this point would be overwritten.
    title_ = titleText->text();
    // Moves the group relative to where it stands, so this may run only once per bar: with a
    // SafeArea.x of 44, a second run would shift it by 88 in all.
    right->UiRect().SetPositionUi(right->UiRect().PositionUi() -
                                  Vector2(UIControl::Instance().SafeArea.x, 0));
    for (const auto& counter : counters_) counter->Init();
}

void UINavigation::OnShow() {
    UIContainer::OnShow();
    Apply();
}

void UINavigation::OnHide() {
    UIContainer::OnHide();
    shown_.Clear();
    // Otherwise the panel would still be open the next time the bar is shown.
    wifiPanel->SetActive(false);
    for (const auto& counter : counters_) counter->Leave();
}

void UINavigation::SetStyle(int style) {
    if (style == style_) return;
    style_ = style;
    // A hidden bar only remembers the style; OnShow applies it.
    if (Visiable()) Apply();
}

void UINavigation::Apply() {
    using Style = UINavigationStyle;
    // Everything bound through shown_ is added again below. Without clearing, a second Apply would
    // make one click act twice.
    shown_.Clear();
    backButton->SetActive(Has(Style::Back));
    titleText->SetActive(Has(Style::Title));
    wifiButton->SetActive(Has(Style::WIFI));
    rechargeButton->SetActive(Has(Style::EMoneyBtn));
    battery->SetActive(Has(Style::Battery));
    background->SetActive(Has(Style::Background));
    titleBar->SetActive(Has(Style::Title));
    for (const auto& counter : counters_) counter->Apply(style_);

    if (Has(Style::Back)) backButton->onClick.Add(shown_.bind<&UINavigation::OnBackClick>(this));
    // BackDark leaves the button visible but dead, and the image takes the button's own disabled
    // colour to show it.
    const bool open = !Has(Style::BackDark);
    backButton->SetInteractable(open);
    backImage->SetColor(open ? backButton->colors().normal : backButton->colors().disabled);
    if (Has(Style::Title)) ShowTitle();
    if (Has(Style::EMoney)) {
        rechargeButton->onClick.Add(shown_.bind<&UINavigation::OnRecharge>(this));
        // The flag and the event both end in OnVipReward, which works out the state anew, so it
        // doesn't matter which comes first or whether both come.
        User().vipLevRewardFlag.AddListener(shown_.bind<&UINavigation::OnVipReward>(this));
        ListenTo<&UINavigation::OnVipReward>(shown_, this, LobbyEvent::LOBBY_VIP_SHOW_VIPVIPREWARD_REDIMAGE);
    }
    if (Has(Style::WIFI)) {
        wifiButton->onClick.Add(shown_.bind<&UINavigation::OnWifiClick>(this));
        ListenTo<&UINavigation::OnPing>(shown_, this, LobbyEvent::REFRESH_PING);
        if (const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY))
            OnPing(lobby->DelayMs());   // the next report may take most of a minute
    } else {
        // With the button gone, the player would have no way to close a panel left open.
        wifiPanel->SetActive(false);
    }
    // Comes last, because the positions depend on which parts are active by now.
    PlaceRightGroup();
}

// Places controls from right to left, beginning with the last one.
void UINavigation::PlaceRightGroup() {
    constexpr float gap = 12;
    float x = 0;
    // The index is unsigned, so it is tested before being lowered, which also covers an empty
    // group. If the last three active parts are 100, 80 and 60 wide, they get x = 0, -112 and
    // -204; hidden ones take no room.
    for (std::size_t i = right->Children().size(); i-- > 0;) {
        UIComponent& part = *right->Children()[i];
        if (!part.Active()) continue;
        part.UiRect().SetPositionUi({x, part.UiRect().PositionUi().y});
        x -= part.rectTransform().Size().x + gap;
    }
}

// Ignored unless the style includes Title, so the style has to be set first. On a hidden bar the
// text is kept and appears with the next Apply.
void UINavigation::SetTitle(const std::string& title) {
    if (!Has(UINavigationStyle::Title)) return;
    title_ = title;
    if (Visiable()) ShowTitle();
}

// 16 stands in until the title text is bound.
int UINavigation::TitleFontSize() const { return titleText ? titleText->fontSize() : 16; }

// Finds the x for content of this width between the title and the right group. With the title at
// 100 and 200 wide, begin is 336. On a bar 1280 wide with one active part of 150, end is 1106. A
// width of 700 fits and gives 336; 800 doesn't, and gives 76, just left of the title.
float UINavigation::PlaceFor(float width) const {
    constexpr float gap = 12;
    const float title = titleBar->rectTransform().AnchoredPosition().x;
    const float begin = title + titleText->preferredWidth() + 3 * gap;   // room for the title's glow
    float end = rectTransform().Size().x - gap;
    for (const auto& part : right->Children())
        if (part->Active()) end -= part->rectTransform().Size().x + gap;
    return begin + width <= end ? begin : title - 2 * gap;
}

void UINavigation::ShowTitle() {
    titleText->SetText(title_);
    // Measured after SetText, since the width is that of the new text.
    const float width = titleText->preferredWidth();
    UIRect back = titleBack->UiRect();
    // The backing follows the text: for a text of 200 on a title bar of 300 it moves to -50 and
    // becomes 270 wide. An empty title makes it transparent, as otherwise 70 units of it would
    // remain.
    back.SetPositionUi({(width - titleBar->rectTransform().Size().x) / 2, 0});
    back.SetSize({width + 70, back.Size().y});
    titleBack->SetColor({1, 1, 1, title_.empty() ? 0.f : 1.f});
}

void UINavigation::OnBackClick() {
    // A callback replaces the default entirely; it has to leave the page itself if that is wanted.
    if (onBack)
        onBack();
    else if (Core())
        Core()->UI().BackPage();
}

void UINavigation::OnRecharge() {
    if (DefineConfigMgr::SupportRecharge)
        Core()->UI().Show("LobbyRechargePanel", {rechargeTab = "Pay"});
    else
        Window::Hint("Tip.WaitDo", 2);
}

void UINavigation::OnVipReward() { vipReward->SetActive(RechargeItemDataMgr::HasVIPReward()); }

void UINavigation::OnWifiClick() { wifiPanel->SetActive(!wifiPanel->Active()); }

void UINavigation::OnPing(int ping) {
    const NetState net = NetManager::Instance().NetState.Value();
    const bool isMobile = net == NetState::NET_2G || net == NetState::NET_3G || net == NetState::NET_4G;
    ShowPing(ping, isMobile, Owner().Get<UISpriteSet>(), {wifiIcon.get(), wifiPanelIcon.get()}, *pingText);
}

// An item missing from the table shows nothing.
void ShowItemDescription(CoreUtil& core, int item, const Vector3& place) {
    if (const PropItemData* const found = PropItemDataMgr::Instance().GetPropItemById(item))
        core.UI().Show("LobbySmallDescriptionPanel",
                       {smallDescription = {place, found->Name(), found->Description()}});
}

void ShowPing(int milliseconds, bool isMobile, const UISpriteSet* icons,
              std::initializer_list<UIImage*> images, UIText& text) {
    enum NetColor { Green, Yellow, Red };
    constexpr Color colors[] = {wellColor, GlobalDefine::ColorYellow, amissColor};
    // Limits the displayed value as well as the colour choice: 3 appears as 10ms and 900 as 500ms.
    const int shown = std::clamp(milliseconds, 10, 500);
    const NetColor color = shown < 100 ? Green : shown < 300 ? Yellow : Red;
    // The sprite set holds three icons in the order of NetColor, then three more for mobile
    // networks. A ping of 120 on 4G is Yellow, 1, and so uses index 4. Without a set, only the
    // text changes.
    if (icons)
        for (UIImage* const image : images) image->SetUISpriteSetIndex(*icons, color + (isMobile ? 3 : 0));
    text.SetText(std::to_string(shown) + "ms");
    text.SetColor(colors[color]);
}

void LobbySmallDescriptionPanel::OnShow() {
    const auto data = GetIntentValue(smallDescription);
    Proxy()->UiRect().SetPositionWorld(data.worldPos);
    descriptionText->SetText(
        Format("<color=#D2691E><size=18>{0}</size></color>\n{1}", data.title, data.description));
}

// The bar is created from its path and the description panel is shown by name, so both have to be
// registered before their first use.
void RegisterTopBar() {
    RegisterComponents<UINavigation>();
    PanelClasses::Add<LobbySmallDescriptionPanel>();
}
}   // namespace GameUI
