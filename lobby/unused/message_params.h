#pragma once
#include "core/panels/windows/window_structs.h"
#include "engine/render/texture.h"

namespace GameUI {
class UIButton;
}
enum class RuneType : int;
enum class ShopBuyHeroPanelType : int;
struct EmailAttachments;
struct EmailData;

// Not used yet: code calls the functions of Window (core/panels/windows/window.h).
// Intents "Parameter" of the message panels: small dialogs in which players buy, sell and exchange things,
// read a system letter or look at another player. The one for exchanges is in lobby_panel_manager.h.
namespace GameLogic {
template <class... Args> using Answer = GameUI::Answer<Args...>;

struct MessageCallBackParam {
    Answer<> callback;
    std::string key, title, buttonText;
    bool isBlankClose = false;   // a tap outside closes it
};

struct MessageCheckCallBackParam {
    Answer<> okCallBack, cancelCallBack;
    std::string key, title, okButtonText, cancelButtonText;
};

struct MessageInputCallBackParam {
    Answer<const std::string&> okCallBack;
    Answer<> cancelCallBack;
    int charaLimit = 0;
    std::string key, title, okButtonText, cancelButtonText;
    bool isBlankClose = false;
};

struct MessageSellCallBackParam {
    int price = 0;
    Answer<int> sellCallBack;
    bool sellBtn = true;
    Weak<GameUI::UIButton> MaxBtn;
    int maxCount = 0;
    Ref<Sprite> sprite;
    float spriteScale = 0;
    std::string name, attri;
    int level = 0;
    std::string titleName, tipContent;
};

struct MessageShopItemCallBackParam {
    int price = 0, ePrice = 0, chipPrice = 0, chipSkinPrice = 0, pebblePrice = 0, storeFlag = 0;
    Answer<int> type1BuyCallBack, type2BuyCallBack, type3BuyCallBack, type4BuyCallBack;
    Ref<Texture> texture;
    Ref<Sprite> sprite;
    float spriteScale = 0;
    std::string name, attri;
    int level = 0;
    std::string Opentime;
    int number = 0, haveNumber = 0;
    std::string titleName, tipContent;
    Ref<Sprite> SkinCard;
    int maxCount = 0;
    bool type1BuyBtn = true, type2BuyBtn = true, hideType4BuyBtn = false;
    Ref<Sprite> spriteFrame, spriteBg;
    int vipLevel = 0, runeRecommendId = 0;
    RuneType runeType{};
    int shopType = 0;
    std::string typeName;
    bool isNoBuy = true;
    ShopBuyHeroPanelType shopBuyHeroPanelType{};
};

struct MessageFetchCallBackParam {
    Answer<> OKCallBack;
    const EmailData* data = nullptr;
};

struct MessageSystemEmailCallBackParam {
    std::string Text_Title, Text_Content;
    Answer<> GetItemCallBack, DelEmailCallBack;
    std::vector<EmailAttachments> attachments;
};

struct ServerReadyParam {
    bool ready = false;
};
}   // namespace GameLogic
