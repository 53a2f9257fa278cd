#pragma once
#include "base/clear.h"
#include "base/date_time.h"
#include "base/singleton.h"
#include <string>
#include <vector>

// A hero or a skin that the discount shop offers.
struct DiscountStoreItem {
    enum { Hero = 1, Skin };
    int type = 0, id = 0;
    int orgPrice = 0, discountPrice = 0;   // diamonds
    int coupon = 0;                        // that is shown with it when it is bought
};

// The discount shop, open for some days: the player draws a coupon, and may then buy so many heroes and skins
// for less.
class DiscountActivityManager : public TDataSingleton<DiscountActivityManager>, public IClear {
public:
    int Coupon = 0;   // the one that the player has drawn; 0: none yet
    int CurCouponUseCount = 0, CouponUseTotal = 0;
    std::vector<DiscountStoreItem> GetAllStoreItem;   // what is offered

    template <class Info> void SetData(const Info& info) {
        Coupon = info.Coupon;
        CurCouponUseCount = info.CouponUse;
        CouponUseTotal = info.ConfigCouponUse;
        SetDays(info.StartTime, info.EndTime);
    }
    const DateTime& StarDataTime() const { return start_; }
    const DateTime& EndDataTime() const { return end_; }
    bool CheckActivityState() const;   // it is open

    bool IsRedPoint() const { return isRedPoint_; }   // the player hasn't looked at it yet
    void SetRedPoint();                               // now he has

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    void SetDays(int first, int last);
    std::string RedPointKey() const;
    DateTime start_, end_;
    bool known_ = false, isRedPoint_ = false;
};
