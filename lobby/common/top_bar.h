#pragma once
#include "base/subscriptions.h"
#include "core/ui/ctl.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/touch/ui_gesture.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_panel.h"

namespace GameUI {
// The parts of a screen's bar, as flags.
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
        WIFI = 128,   // quality of the connection to the lobby
        LegionGold = 512,
        EMoneyBtn = 1024,   // a button to buy diamonds
        Pebble = 2048,
        Background = 65536,
        BackDark = 131072,   // the back button is visible but disabled
        Battery = 262144,
        RuneComChip = 524288,
        RuneEssChip = 1048576,
        NormalStyle = Back | Title | Money | EMoney | WIFI | EMoneyBtn | Pebble | Background | Battery,
        SmallStyle = Back | Title,
        MatchingStyle = NormalStyle | BackDark
    };
};

// The bar at the top of the lobby's full screens: back button, title, what the player owns, connection and
// battery. Holding a finger on a number explains it. A screen adds a bar in OnInit:
//
//     UINavigation::AddTo(panel, "Title.Bag");
class UINavigation : public UIContainer, public ControlOwner {
public:
    static constexpr const char* UIPath = "UINavigation";
    // Adds a bar that is removed with the panel. `place`: a control in the panel's layout, if it exists. Null
    // and logged if the bar's own layout can't be loaded.
    static Ref<UINavigation> AddTo(UIPanel& panel, std::string_view titleKey, Callback<void()> back = {},
                                   std::string_view place = "CommonBg");
    static Ref<UINavigation> Create();   // creates a bar without adding it to a panel
    // Creates a bar over several frames. The callback receives it, or null; it isn't called if this bar is
    // gone.
    void Create(const Callback<void(const Ref<UINavigation>&)>& callback);
    UINavigation();
    ~UINavigation() override;

    void SetTitle(const std::string& title);   // if the style has one
    int TitleFontSize() const;
    int Style() const { return style_; }
    float PlaceFor(float width) const;   // beside the title, or over it if there is no room
    void SetStyle(int style);
    Callback<void()> onBack;   // replaces going back to the previous page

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
    void OnCreated(const Ref<UIComponent>& component);

    Ctl<UIImage> background{this, "Background"};
    Ctl<UIButton> backButton{this, "BackButton"};
    Ctl<UIImage> backImage{this, "BackImage"};
    Ctl<UIComponent> titleBar{this, "TitleBar"};
    Ctl<UIImage> titleBack{this, "TitleBack"};
    Ctl<UIText> titleText{this, "TitleText"};
    Ctl<UIComponent> right{this, "Right"};   // with the controls below; visible ones are placed side by side
    std::vector<Ref<Counter>> counters_;
    Ctl<UIButton> rechargeButton{this, "RechargeButton"};
    Ctl<UIImage> vipReward{this, "VipRewardRedPoint"};
    Ctl<UIButton> wifiButton{this, "WifiButton"};
    Ctl<UIImage> wifiIcon{this, "WifiIcon"};
    Ctl<UIComponent> battery{this, "Battery"};
    Ctl<UIComponent> wifiPanel{this, "WifiPanel"};   // details about the connection
    Ctl<UIImage> wifiPanelIcon{this, "WifiPanelIcon"};
    Ctl<UIText> pingText{this, "PingText"};

    int style_ = UINavigationStyle::NormalStyle;
    std::string title_;
    Subscriptions shown_;   // what the current style listens to
    Callback<void(const Ref<UINavigation>&)> created_;
};

// Explains a number of the bar while a finger is on it.
struct SmallDescriptionData {
    Vector3 worldPos;
    std::string title, description;
};

inline constexpr PanelValue<SmallDescriptionData> smallDescription{"DesData"};

class LobbySmallDescriptionPanel : public UIPanelBusinessBase {
    Ctl<UIText> descriptionText{this, "Description"};
    void OnShow() override;
};

// Used by other screens, too: explains an item at a place in the world, and shows the lobby's response time,
// with a set of icons for Wi-Fi and then for mobile networks.
void ShowItemDescription(CoreUtil& core, int item, const Vector3& place);
void ShowPing(int milliseconds, bool isMobile, const UISpriteSet* icons,
              std::initializer_list<UIImage*> images, UIText& text);

void RegisterTopBar();
}   // namespace GameUI
