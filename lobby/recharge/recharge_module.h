#pragma once

// Paying for diamonds, and what VIP levels bring.
void RegisterRecharge();
