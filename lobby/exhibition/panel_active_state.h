#pragma once

// Goods that are sold, or tasks that run, for some days.
enum class PanelActiveState : int { Close, Open, OutOfDate, GetReward, Rewardok, BuyOutTimes };
