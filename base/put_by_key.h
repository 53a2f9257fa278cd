#pragma once
#include <algorithm>
#include <functional>
#include <vector>

// Replaces the element that has the same key, or appends the item if there is none:
//     PutByKey(members_, member, &TeamMemberMsg::roleID);
template <class T, class Key> void PutByKey(std::vector<T>& list, T item, Key key) {
    const auto same = std::ranges::find(list, std::invoke(key, item), key);
    if (same == list.end())
        list.push_back(std::move(item));
    else
        *same = std::move(item);
}
