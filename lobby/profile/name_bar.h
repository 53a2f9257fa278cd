#pragma once
#include "core/ui/ctl.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "lobby/players/player_look.h"

namespace GameUI {
// Whether the bar's width follows its content, between two limits; and to which side the content is aligned.
enum class NameBarMode : int { StaticWide, DynamicWide };
enum class NameBarAnchor : int { Left, Middle, Right };
std::span<const EnumText> EnumTexts(NameBarMode);
std::span<const EnumText> EnumTexts(NameBarAnchor);
enum class NameBarSex : int { Unknown, Male, Female };

// A player's name, in the color of the VIP level. In front of it are signs for the sex, the VIP level and the
// camp, and voice actors have a plate behind it. A name that is too long gets smaller letters and, if that
// isn't enough, ends in two dots. Set the name first: a new one removes the signs.
//
//     UINameBar NameBar anchor=left at=100,0 size=240,32 mode=DynamicWide minWide=40 maxWide=240
class UINameBar : public UIContainer, public ControlOwner {
public:
    HAS_FIELDS;
    int UIType() const override { return 14; }

    const std::string& RoleName() const { return name_; }
    void SetRoleName(const std::string& name);
    int Vip() const { return vip_; }
    void SetVip(int level);   // 0 while recharging is closed
    NameBarSex Sex() const { return sex_; }
    void SetSex(NameBarSex sex);
    int Camp() const { return generalCamp_; }
    void SetCamp(int headgear);   // 21 to 25; 0: none
    int BackType() const { return backType_; }
    void SetBackType(int plate);   // starting at 1; 0: none
    // Sets everything at once. With a uid, sex and status are looked up.
    void SetPlayer(const PlayerLook& player);
    void SetPlayer(const std::string& uid, PlayerLook player);
    void SetSeatColor(bool isPlayer);   // white names in rooms: green for the player, blue for others
    void SetGray(bool gray);            // for players who are offline

    NameBarMode Mode() const { return mode_; }
    void SetMode(NameBarMode mode);
    NameBarAnchor BarAnchor() const { return anchor_; }

    struct Style {
        Vector2 size;
        float minWide = 0, maxWide = 0;
        Vector4 backPadding;   // of the plate: left, right, top, bottom
        NameBarMode mode{};
        NameBarAnchor anchor{};
        int fontSize = 20;
    };

    void SetStyle(const Style& style);

    UIText& NameText() const { return *nameText; }
    Color VipNameColor() const;
    void RefreshAll();
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;

private:
    void Generate();
    void FitWidth(RectObject& back, RectObject& content);
    void PlaceFlagsOutside(float distance);
    void Shrink(float width);   // until the name fits, or the letters get too small
    float Measure();            // width of the whole name, in units
    std::string FittingName();

    Ctl<UIImage> backImage{this, "BackImage"};
    Ctl<UIFxImage> backEffect{this, "BackFxImage", optional};
    Ctl<UIImage> sexImage{this, "SexImage"}, vipImage{this, "VipImage"},
        generalCampImage{this, "GeneralCampImage"};
    Ctl<UIText> nameText{this, "NameText"};   // shares a rectangle with the three signs

    std::string name_;
    int vip_ = 0, generalCamp_ = 0, backType_ = 0;
    NameBarSex sex_{};
    NameBarMode mode_{};
    NameBarAnchor anchor_{};
    float minWide_ = 0, maxWide_ = 0;   // without a maximum (0): the bar's width
    Vector4 backPadding_;
    bool signsAside_ = false;   // on seats: next to the portrait above, leaving the whole bar to the name
    int fontSize_ = 0;          // for names that fit
    bool layoutDirty_ = true;   // needs a new layout with the next frame
    TextGenerator generator_;
};
}   // namespace GameUI
