#pragma once
#include "lobby/profile/nameplate/custom_manager.h"
#include "protocol/limits.h"

std::map<CustomType, Ref<CustomBase>> MakeCustomKinds();

// The player's interests, up to three. Choices are shown at once, and corrected by the lobby's response.
class CustomNpInterestLabel final : public CustomBase {
public:
    std::vector<int> countList;   // selected

    std::vector<int> Sort() const override;
    bool IsWorn(int id) const override { return std::ranges::count(countList, id) > 0; }
    bool IsUsable(int id) const override { return IsWorn(id) || countList.size() < maxInterests; }
    void Choose(int id) override;
    void OnRefresh() override;
};
