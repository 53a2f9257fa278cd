#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/main/broadcasts/broadcast_mgr.h"
#include "lobby/main/broadcasts/horse_lamp.h"
#include "lobby/profile/name_bar.h"

// A broadcast while it runs over the screen.
struct HorseLampBroad : Object {
    explicit HorseLampBroad(const Ref<Content>& shown) : content(shown) {}
    Ref<Content> content;
    float lifeTime = BroadcastMgr::liftTime;   // seconds until the next of its type may replace it
    bool isRest = false;                       // its row has to start again
    Vector2 pos;                               // where its text was when the rows last changed
    int passCount = 0;                         // completed when the rows last changed
};

namespace GameUI {
class MessageBroadPanel;

// The row of a broadcast.
class LobbyHorseLampItem final : public PanelRow<MessageBroadPanel> {
    Ctl<UIText> descText{this, "TxtDes"};
    Ctl<UINameBar> nameBar{this, "UINameBar"};
    Ctl<UIImage> bgImage{this, "ImgBg"}, iconImage{this, "ImgIcon"}, leftImage{this, "ImgLeft"},
        rightImage{this, "ImgRight"};
    Ctl<HorseLamp> horseLamp{this, "HorseLampPanel"};

public:
    using PanelRow::PanelRow;
    void OnInit() override;
    void OnRefresh() override;
    void OnClear() override { data_ = nullptr; }
    void OnUpdate(float elapse) override;
    void OnDispose() override { listening_.Clear(); }

private:
    void SetBroadcastView(const Content& broadcast);
    void RefreshPos();   // stores the text's position
    void RestViewItem(bool ended);
    Ref<HorseLampBroad> data_;
    Subscriptions listening_;
};

// Runs broadcasts over every screen of the lobby, with one row for each type. Those of players are on top.
class MessageBroadPanel final : public UIPanelBusinessBase {
    Ctl<UIList> broadList{this, "Grid", rows<LobbyHorseLampItem>};

public:
    Ref<HorseLampBroad> At(int index) const {
        return index >= 0 && index < int(shown_.size()) ? shown_[index] : nullptr;
    }

    // Called when a row's time is over: shows the next broadcast of its type. If there is none, the row is
    // removed once its text has run through.
    void ResetViewItemState(const Ref<HorseLampBroad>& row, bool isControl);
    bool IsPlayingBroadcast(BroadcastType type) const;

private:
    void OnStart() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnDeinit() override { shown_.clear(); }
    void CollectionServerData();
    void OnPlace(bool shown);

    std::vector<Ref<HorseLampBroad>> shown_;
    Subscriptions whileStarted_;
};

// Runs the server's own texts on the main screen, without end.
class MessageNormalTypeBroadPanel final : public UIPanelBusinessBase {
    Ctl<UIText> descText{this, "TxtDes"};
    Ctl<UIImage> iconImage{this, "ImgIcon"}, leftImage{this, "ImgLeft"}, rightImage{this, "ImgRight"};
    Ctl<UIComponent> contentPanel{this, "ContentPanel"};
    Ctl<HorseLamp> descPanel{this, "DesPanel"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void SetNormalTypeBroad();   // starts the next one, unless one is running
    bool running_ = false;
};
}   // namespace GameUI
