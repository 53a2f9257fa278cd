#pragma once
#include "engine/rect_object.h"

// Points of a rectangle, clockwise from its upper left corner, and the center.
enum UIOrigin : int {
    LT2DO = 1,
    CT2DO = 2,
    RT2DO = 4,
    RC2DO = 8,
    RB2DO = 16,
    CB2DO = 32,
    LB2DO = 64,
    LC2DO = 128,
    C2DO = 256,
    XMin = LT2DO | LB2DO | LC2DO,
    XMid = CT2DO | CB2DO | C2DO,
    XMax = RT2DO | RC2DO | RB2DO,
    YMin = LT2DO | CT2DO | RT2DO,
    YMid = RC2DO | LC2DO | C2DO,
    YMax = RB2DO | CB2DO | LB2DO
};

// Not used yet: layouts say where a control is, and RectObject moves it (engine/rect_object.h).
// Places rectangles by one of these points. Only for rectangles whose anchored position is their upper left
// corner.
struct UIFunctions {
    static float xPos(const RectObject& rect, UIOrigin origin) {
        return rect.AnchoredPosition().x + rect.Size().x * OriginX(origin);
    }

    static float yPos(const RectObject& rect, UIOrigin origin) {
        return rect.AnchoredPosition().y - rect.Size().y * OriginY(origin);
    }

    static Vector2 pos(const RectObject& rect, UIOrigin origin) {
        return {xPos(rect, origin), yPos(rect, origin)};
    }

    static void setPos(RectObject& rect, float x, float y) { rect.SetAnchoredPosition({x, y}); }
    static void setXPos(RectObject& rect, float x) { setPos(rect, x, rect.AnchoredPosition().y); }
    static void setYPos(RectObject& rect, float y) { setPos(rect, rect.AnchoredPosition().x, y); }
    static void setPosY(RectObject& rect, float y) { setYPos(rect, y); }

    static void setXPosRel(RectObject& rect, float newX, UIOrigin origin) {
        setXPos(rect, newX - width(rect) * OriginX(origin));
    }

    static void setYPosRel(RectObject& rect, float newY, UIOrigin origin) {
        setYPos(rect, newY + height(rect) * OriginY(origin));
    }

    static void setPosRel(RectObject& rect, float x, float y, UIOrigin origin) {
        setXPosRel(rect, x, origin);
        setYPosRel(rect, y, origin);
    }

    // The size. For a rectangle that its anchors stretch: how much larger it is than the area between them.
    static float width(const RectObject& rect) { return rect.SizeDelta().x; }
    static float height(const RectObject& rect) { return rect.SizeDelta().y; }
    static void setSize(RectObject& rect, float w, float h) { rect.SetSizeDelta({w, h}); }
    static void setWidth(RectObject& rect, float w) { setSize(rect, w, height(rect)); }
    static void setHeight(RectObject& rect, float h) { setSize(rect, width(rect), h); }

private:
    static float OriginX(UIOrigin origin) { return origin & XMin ? 0 : origin & XMax ? 1 : 0.5f; }
    static float OriginY(UIOrigin origin) { return origin & YMin ? 0 : origin & YMax ? 1 : 0.5f; }
};
