#pragma once
#include "base/format.h"
#include "base/vector.h"
#include "core/panels/draft/control_names.h"

namespace Draft {
// Writes the lines of a layout; each is nested in the line that is open.
class Writer {
public:
    std::string text;

    void Add(std::string_view element, std::string_view name, std::string_view settings = {}) {
        text +=
            Format("{0}{1} {2} {3}\n", std::string(std::size_t(depth_) * 4, ' '), element, name, settings);
    }

    void Add(const CtlBase& control, std::string_view settings) {
        Add(Element(control), control.Name(), settings);
    }

    bool Has(const CtlBase& control) const { return text.find(" " + control.Name() + " ") != text.npos; }

    // Lines that are added while this object exists are nested in the line that opened it.
    class Inside {
    public:
        explicit Inside(int& depth) : depth_(&++depth) {}
        Inside(const Inside&) = delete;
        ~Inside() { --*depth_; }

    private:
        int* depth_;
    };

    template <class... Line> [[nodiscard]] Inside In(const Line&... line) {
        Add(line...);
        return Inside(depth_);
    }

private:
    int depth_ = 0;
};

// A position in the parent, from its upper left corner, with y pointing down.
inline std::string At(const Rect& r) {
    return Format("anchor=topleft at={0},{1} size={2},{3}", int(r.x), -int(r.y), int(r.w), int(r.h));
}

// The position of one of several controls that share the width of their parent.
inline std::string Share(std::size_t index, std::size_t count, int gap = 6) {
    return Format("anchor={0:F3},0,{1:F3},1 margin={2},0,{3},0", double(index) / double(count),
                  double(index + 1) / double(count), index ? gap : 0, index + 1 < count ? gap : 0);
}

inline std::string Centered(int size) {
    return Format(" alignment=MiddleCenter bestFit minSize=16 maxSize={0} fontSize={0}", size);
}

inline std::string Fitting(int size) { return Format(" bestFit minSize=16 maxSize={0} fontSize={0}", size); }
constexpr float gap = 12;

// Adds the controls that have no place yet, because they show nothing themselves.
void AddRest(Writer& to, const std::vector<CtlBase*>& controls);

// Adds parts that several screens have in common.
void AddButton(Writer& to, const CtlBase& button, const CtlBase* caption, std::string_view place,
               std::string_view look);
// Adds lists side by side, in a total width of about `width`. Each has its view and, if the screen declares
// it, a control that says that the list is empty.
void AddLists(Writer& to, const Controls& lists, const Controls& empty, float width);
void AddSlot(Writer& to, int number, const Controls& controls, std::string_view place);
}   // namespace Draft
