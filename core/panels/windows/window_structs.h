#pragma once
#include "base/callback.h"
#include "core/app/intent.h"
#include "core/ui/ui_enum.h"
#include "engine/text/text_generator.h"
#include <functional>

// What windows are opened with.
namespace GameUI {
// Who hears what the player did in a window: a method, unless its object has gone by then, or a function.
template <class... Args> class Answer : public std::function<void(Args...)> {
    using Function = std::function<void(Args...)>;

public:
    using std::function<void(Args...)>::function;
    void operator()(Args... args) const {   // without anybody who hears it, nothing happens
        if (*this) Function::operator()(args...);
    }
    template <auto Method>
    Answer(Bound<Method> method)
        : Function([heard = Callback<void(Args...)>(method)](Args... args) {
              if (heard) heard(args...);
          }) {}
};

struct WindowOptions {
    std::string title;              // a key; without one, or with another text, the standard title
    Answer<bool> okCallback;        // true: OK
    int timeout = 0;                // seconds until it closes by itself; 0: it doesn't
    std::string okStr, cancelStr;   // of the buttons; empty: the standard texts
    bool model = true;              // modal: a tap beside the window does nothing
    bool defaultConfirm = true;     // the end of the time counts as OK
    bool isTimeoutCancel = false;   // the time is shown on the cancel button
    bool fromLanguage = true;       // false: the text is no key, whatever it says
    UIEnum::WindowsPriority priority = UIEnum::WindowsPriority::Default;
    Answer<> closeCallback, timeoutCallback;   // of ConfirmClose, of ConfirmHint

    bool canInterrupt = true;   // HideAlertPanel closes it, if it is an alert
    int statusType = -1;        // of an alert: {0} in the text is the time left of this status of the player
    int contentFontSize = 28;
    TextAnchor contentAlignment = TextAnchor::MiddleCenter;
};

// An alert or question on its way through the queue.
struct WindowConfirmStruct final : Object, WindowOptions {
    WindowConfirmStruct(UIEnum::WindowsType type, std::string content, const WindowOptions& options)
        : WindowOptions(options), type(type), content(std::move(content)), hasTimeOut(timeout > 0) {}
    const UIEnum::WindowsType type;
    const std::string content;
    const bool hasTimeOut;
    std::string panelName = "WindowConfirmPanel";
    std::int64_t pushTime = 0;   // of the lobby's clock
    bool answered = false;       // by the player, or by the end of its time
};

struct WindowPromptParameter {
    std::string placeHold, tip, title;
    Answer<const std::string&> callback;   // the text, when the player agrees
    bool model = true;                     // a tap beside the window closes it
};

struct HintWindowStruct {
    std::string msg;
    float time = 0;   // seconds shown
    std::string panelName;
    Answer<> timeCallBack;   // when it has closed
};

enum class GetItemDataGoodsType : int { Rune = 1, Prop, Hero, Skin, Pet, VoicePackage };
struct GetItemData {
    GetItemDataGoodsType itemType{};
    int getItemId = 0, number = 0;
    MaybeText newName, fixIconPath;   // in place of the item's own
};
struct ItemWindowStruct {
    std::string title, bottom;
    std::vector<GetItemData> itemData;
    Answer<> okCallBack;
};

enum class HeroType : int { Hero, Skin, Rank, Pet, GoldStore };
struct GetHeroOrSkinWindow {
    int id = 0;
    HeroType type{};
};
struct HeroData {
    int id = 0;
    HeroType type{};
    Answer<> callBack;
    int HeroCount = 0;   // how many the player has now; 0: as many as he has
    int rankLevel = 0;
    int alchemy = 0, alchemyNumber = 0;          // of a draw: 2 is that it brought so much alchemy
    std::vector<GetHeroOrSkinWindow> dataList;   // several, one after the other, in place of id and type
};
}   // namespace GameUI
