#pragma once
#include "core/ui/ui_component.h"
#include "core/ui/ui_rect.h"

// Lets a text run from right to left, again and again:
//
//     HorseLamp Runner openPos=600,0 EndPos=-600,0
class HorseLamp : public GameUI::UIComponent {
public:
    HAS_FIELDS;
    std::function<void(int passes)> callback;   // after each pass
    std::function<void()> completeCallback;     // after the last one

    void SetDesTxt(GameUI::UIComponent& panel);   // what runs
    // Starts. From a place where it was stopped, that pass goes on; zero is the beginning.
    void SetCount(int count, bool isOpen, const Vector2& from, int passes = 0);
    void ClearData();   // back to the start
    void Clear() { ClearData(); }
    const Vector2& GetPos() const { return pos_; }
    int Passes() const { return index_; }   // that are done

    void OnUpdate(float elapse) override;

private:
    float speed_ = 50;   // units a second
    Vector2 openPos_, endPos_, pos_;
    Weak<GameUI::UIComponent> desPanel_;
    int index_ = 0, count_ = 1;   // passes done, and wanted
    bool isOpen_ = false;
};

// A strip of text that never stops. It needs no screen's logic.
class LobbyHorseLamp : public Component {
public:
    HAS_FIELDS;
    enum MoveDir { RightToLeft = -1, LeftToRight = 1 };
    void EveryFrameLate() override;

private:
    int moveDir_ = RightToLeft;
    float moveSpeed_ = 80;
    Vector3 limitPos_;
    bool isRefresh_ = true;
};
