#pragma once
#include "base/callback.h"
#include "core/app/intent.h"
#include "core/ui/ui_enum.h"
#include "engine/text/text_generator.h"
#include <functional>

// Parameters for opening windows.
namespace GameUI {
// A callback for what the player did in a window: a function, or a method, which isn't called if its object
// has been destroyed.
template <class... Args> class Answer : public std::function<void(Args...)> {
    using Function = std::function<void(Args...)>;

public:
    using std::function<void(Args...)>::function;

    void operator()(Args... args) const {   // does nothing if it isn't set
        if (*this) Function::operator()(args...);
    }

    template <auto Method>
    Answer(Bound<Method> method)
        : Function([heard = Callback<void(Args...)>(method)](Args... args) {
              if (heard) heard(args...);
          }) {}
};

struct WindowOptions {
    std::string title;              // a key, or plain text; empty: the standard title
    Answer<bool> okCallback;        // true: OK
    int timeout = 0;                // seconds until it closes by itself; 0: never
    std::string okStr, cancelStr;   // button texts; empty: the standard ones
    bool model = true;              // modal: a tap outside the window does nothing
    bool defaultConfirm = true;     // a timeout counts as OK
    bool isTimeoutCancel = false;   // the time is shown on the cancel button
    bool fromLanguage = true;       // false: the text isn't a key, even if it looks like one
    UIEnum::WindowsPriority priority = UIEnum::WindowsPriority::Default;
    Answer<> closeCallback, timeoutCallback;   // for ConfirmClose, and for ConfirmHint

    bool canInterrupt = true;   // HideAlertPanel may close it if it is an alert
    int statusType = -1;   // for alerts: the player's status whose remaining time replaces {0} in the text
    int contentFontSize = 28;
    TextAnchor contentAlignment = TextAnchor::MiddleCenter;
};

// An alert or question in the queue.
struct WindowConfirmStruct final : Object, WindowOptions {
    WindowConfirmStruct(UIEnum::WindowsType type, std::string content, const WindowOptions& options)
        : WindowOptions(options), type(type), content(std::move(content)), hasTimeOut(timeout > 0) {}

    const UIEnum::WindowsType type;
    const std::string content;
    const bool hasTimeOut;
    std::string panelName = "WindowConfirmPanel";
    std::int64_t pushTime = 0;   // by the lobby's clock
    bool answered = false;       // by the player, or by a timeout
};

inline constexpr PanelValue<Ref<WindowConfirmStruct>> confirmWindow{"Parameter"};

struct WindowPromptParameter {
    std::string placeHold, tip, title;
    Answer<const std::string&> callback;   // called with the text when the player presses OK
    bool model = true;                     // a tap outside the window closes it
};

inline constexpr PanelValue<WindowPromptParameter> promptWindow{"Parameter"};

struct HintWindowStruct {
    std::string msg;
    float time = 0;   // seconds shown
    std::string panelName;
    Answer<> timeCallBack;   // called when it has closed
};

inline constexpr PanelValue<HintWindowStruct> hintWindow{"Parameter"};

enum class GetItemDataGoodsType : int { Rune = 1, Prop, Hero, Skin, Pet, VoicePackage };

struct GetItemData {
    GetItemDataGoodsType itemType{};
    int getItemId = 0, number = 0;
    MaybeText newName, fixIconPath;   // replace the item's own
};

struct ItemWindowStruct {
    std::string title, bottom;
    std::vector<GetItemData> itemData;
    Answer<> okCallBack;
};

inline constexpr PanelValue<ItemWindowStruct> itemWindow{"Parameter"};

enum class HeroType : int { Hero, Skin, Rank, Pet, GoldStore };

struct GetHeroOrSkinWindow {
    int id = 0;
    HeroType type{};
};

struct HeroData {
    int id = 0;
    HeroType type{};
    Answer<> callBack;
    int HeroCount = 0;   // how many heroes to show as owned; 0: the actual number
    int rankLevel = 0;
    int alchemy = 0, alchemyNumber = 0;          // for draws: alchemy 2 means a jackpot of `alchemyNumber`
    std::vector<GetHeroOrSkinWindow> dataList;   // to show several one after another, instead of id and type
};

inline constexpr PanelValue<HeroData> heroWindow{"Parameter"};
}   // namespace GameUI
