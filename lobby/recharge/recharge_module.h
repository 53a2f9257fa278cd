#pragma once

// Registers recharging, and what VIP levels grant.
void RegisterRecharge();
