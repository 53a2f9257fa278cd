#pragma once
#include "base/clear.h"
#include "base/date_time.h"
#include "base/singleton.h"
#include <string>
#include <vector>

// A hero or a skin in the discount shop.
struct DiscountStoreItem {
    enum { Hero = 1, Skin };
    int type = 0, id = 0;
    int orgPrice = 0, discountPrice = 0;   // in diamonds
    int coupon = 0;                        // shown with it when it is bought
};

// The discount shop, open for some days: the player draws a coupon, and can then buy a limited number of
// heroes and skins at a reduced price.
class DiscountActivityManager : public TDataSingleton<DiscountActivityManager>, public IClear {
public:
    int Coupon = 0;   // the drawn coupon; 0: none yet
    int CurCouponUseCount = 0, CouponUseTotal = 0;
    std::vector<DiscountStoreItem> GetAllStoreItem;   // everything on offer

    template <class Info> void SetData(const Info& info) {
        Coupon = info.Coupon;
        CurCouponUseCount = info.CouponUse;
        CouponUseTotal = info.ConfigCouponUse;
        SetDays(info.StartTime, info.EndTime);
    }

    const DateTime& StarDataTime() const { return start_; }
    const DateTime& EndDataTime() const { return end_; }
    bool CheckActivityState() const;   // whether it is open

    bool IsRedPoint() const { return isRedPoint_; }   // the player hasn't opened it yet
    void SetRedPoint();                               // removes the red point

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    void SetDays(int first, int last);
    std::string RedPointKey() const;
    DateTime start_, end_;
    bool hasDates_ = false, isRedPoint_ = false;
};
