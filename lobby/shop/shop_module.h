#pragma once

// The shop.
void RegisterShop();
