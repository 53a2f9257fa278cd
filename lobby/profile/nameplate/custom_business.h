#pragma once
#include "core/app/universe_parts.h"

// Refreshes the pages on which players change what others see of them, and confirms changes.
class CustomBusiness final : public BaseSceneBusiness {
    using This = CustomBusiness;
    void OnStart() override;
    void OnHeadBox();
    void OnHeadBoxes();
    void OnHead();
    void OnPhoto();
    void OnCustomHeads();
    void OnFrame();
    void OnDecorations();
    void OnInterests();
    void OnSignature();
    void SendLostSignature();
    void OnCamp();
};
