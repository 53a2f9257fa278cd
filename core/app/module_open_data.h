#pragma once
#include "base/date_time.h"
#include "base/notifier.h"
#include "base/timer.h"

enum class EModuleLimitType : std::int32_t { Close, Open, Date, Week, DateClose };
enum class EModuleType : std::int32_t {
    Unknown = 0,
    FiveRank = 3,
    Single = 800,
    Rank = 900,
    Match1V1 = 1200,
    FireMatch5V5 = 1400
};

// A daily window of time, in seconds since midnight; both ends belong to it.
struct DayPart {
    int begin = 0, end = 0;
    bool Contains(int second) const { return begin <= second && second <= end; }
};

// When a game mode is open, by the lobby's clock, as the server has set it. Lobby screens ask IsOpen() before
// they create a room, and listen to grey their buttons. It looks again by itself, the more often the nearer
// the next change is.
class ModuleOpenData : public Object {
public:
    using Listener = Callback<void(bool, bool)>;   // open now, and before the last change

    explicit ModuleOpenData(EModuleType type) : type_(type) {}

    EModuleType ModuleType() const { return type_; }
    EModuleLimitType LimitType() const { return limitType_; }
    bool IsOpen() const { return isOpen_; }
    bool IsMsgResponse() const { return isMsgResponse_; }     // the server's rule has arrived
    void SetIsMsgResponse(bool response);                     // the first time, all listeners are called
    const std::string& OpenTip() const { return openTip_; }   // what players read while it is closed
    void SetOpenTip(const std::string& tip) {
        if (!tip.empty()) openTip_ = tip;
    }

    void AddListener(const Listener& listener);   // which is called at once
    void RemoveListener(const Listener& listener) { listeners_.Remove(listener); }
    void RemoveAllListener() { listeners_.Clear(); }

    int GetDayPartCount() const { return int(dayParts_.size()); }
    std::optional<DayPart> GetDayPart(int index) const;
    std::string GetWeekOpenStr() const;   // the names of the days on which it is open

    void Clear();   // tells nobody; the kind of rule, its dates and its days stay
    // `param` has two days like 20260131;20260228 for a date rule, and days of the week like 1;3;5 (Sunday is
    // 0) for a week's. The windows are the server's, with the texts Begin and End like 08:30:00.
    template <class DayParts>
    void ParseLimitData(EModuleLimitType limitType, const std::string& param, const DayParts& dayParts) {
        ParseParam(limitType, param);
        const auto seconds = [](const MaybeText& time) { return GetSeconds(*time); };
        for (const auto& part : dayParts) AddDayPart({seconds(part.Begin), seconds(part.End)});
    }
    void StartCheckTimer(int = 0);   // looks now, and again when it is time

private:
    void ParseParam(EModuleLimitType limitType, const std::string& param);
    void AddDayPart(DayPart part);
    static int GetSeconds(const std::string& time);
    bool CalculateOpen() const;
    int CalculateCheckExpire() const;   // milliseconds; 0: nothing will change
    bool InDayPart(int second) const;
    void Tell();

    const EModuleType type_;
    EModuleLimitType limitType_ = EModuleLimitType::Close;
    DateTime dateBegin_{1970, 1, 1}, dateEnd_{1970, 1, 1};
    std::vector<int> weekDays_;
    std::vector<DayPart> dayParts_;   // in the order of their beginnings
    std::string openTip_ = "ModuleOpen.TimeLimit";
    bool isOpen_ = false, wasOpen_ = false, isMsgResponse_ = false;
    Listeners<Listener> listeners_;
    Ref<ITimer> checkTimer_;
};
