#pragma once
#include "base/subscriptions.h"
#include "core/ui/ctl.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/touch/ui_gesture.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_panel.h"

namespace GameUI {
// What a screen's bar has, added up.
struct UINavigationStyle {
    enum : int {
        None = 0,
        Back = 1,
        Title = 2,
        SkinPiece = 4,
        HeroPiece = 8,
        GoldStore = 16,
        Money = 32,
        EMoney = 64,
        WIFI = 128,   // how well the lobby is reached
        LegionGold = 512,
        EMoneyBtn = 1024,   // to buy some
        Pebble = 2048,
        Background = 65536,
        BackDark = 131072,   // the way back is shown, and closed
        Battery = 262144,
        RuneComChip = 524288,
        RuneEssChip = 1048576,
        NormalStyle = Back | Title | Money | EMoney | WIFI | EMoneyBtn | Pebble | Background | Battery,
        SmallStyle = Back | Title,
        MatchingStyle = NormalStyle | BackDark
    };
};

// The bar on top of the lobby's full screens: the way back, what the screen is called, what the player owns,
// the connection and the battery. A finger on a number says what it counts. A screen adds one in OnInit:
//
//     UINavigation::AddTo(panel, "Title.Bag");
class UINavigation : public UIContainer, public ControlOwner {
public:
    static constexpr const char* UIPath = "UINavigation";
    // It ends with the panel. `place`: where in its layout, if there is such a control. None, with a line in
    // the log, when the bar's own layout can't be had.
    static Ref<UINavigation> AddTo(UIPanel& panel, std::string_view titleKey, Callback<void()> back = {},
                                   std::string_view place = "CommonBg");
    static Ref<UINavigation> Create();   // the same alone
    // Makes the bar over several frames. The callback gets it, or none; nobody does once this bar has ended.
    void Create(const Callback<void(const Ref<UINavigation>&)>& callback);
    UINavigation();
    ~UINavigation() override;

    void SetTitle(const std::string& title);   // where the style has one
    int TitleFontSize() const;
    int Style() const { return style_; }
    float PlaceFor(float width) const;   // beside the title; where there is no room, over it
    void SetStyle(int style);
    Callback<void()> onBack;   // in place of going back to the page before

protected:
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;

private:
    class Counter;
    bool Has(int style) const { return style_ & style; }
    void Apply();
    void PlaceRightGroup();
    void ShowTitle();
    void OnBackClick();
    void OnRecharge();
    void OnWifiClick();
    void OnVipReward();
    void OnPing(int ping);
    void OnCreated(const Ref<UIComponent>& made);

    Ctl<UIImage> background_{this, "Background"};
    Ctl<UIButton> backButton_{this, "BackButton"};
    Ctl<UIImage> backImage_{this, "BackImage"};
    Ctl<UIComponent> titleBar_{this, "TitleBar"};
    Ctl<UIImage> titleBack_{this, "TitleBack"};
    Ctl<UIText> titleText_{this, "TitleText"};
    Ctl<UIComponent> right_{this, "Right"};   // all that follows; what is shown of it stands side by side
    std::vector<Ref<Counter>> counters_;
    Ctl<UIButton> rechargeButton_{this, "RechargeButton"};
    Ctl<UIImage> vipReward_{this, "VipRewardRedPoint"};
    Ctl<UIButton> wifiButton_{this, "WifiButton"};
    Ctl<UIImage> wifiIcon_{this, "WifiIcon"};
    Ctl<UIComponent> battery_{this, "Battery"};
    Ctl<UIComponent> wifiPanel_{this, "WifiPanel"};   // says more about the connection
    Ctl<UIImage> wifiPanelIcon_{this, "WifiPanelIcon"};
    Ctl<UIText> pingText_{this, "PingText"};

    int style_ = UINavigationStyle::NormalStyle;
    std::string title_;
    Subscriptions shown_;   // what the present style listens to
    Callback<void(const Ref<UINavigation>&)> created_;
};

// Says what a number of the bar counts, while a finger lies on it.
struct SmallDescriptionData {
    Vector3 worldPos;
    std::string title, description;
};
class LobbySmallDescriptionPanel : public UIPanelBusinessBase {
    Ctl<UIText> description_{this, "Description"};
    void OnShow() override;
};

// What other screens show like the bar: what an item is, at a place in the world, and how quickly the lobby
// answers, with a set of icons for Wi-Fi and then for mobile networks.
void ShowItemDescription(CoreUtil& core, int item, const Vector3& place);
void ShowPing(int milliseconds, bool mobile, const UISpriteSet* icons, std::initializer_list<UIImage*> images,
              UIText& text);

void RegisterTopBar();
}   // namespace GameUI
