#pragma once

// The state of a sale or a task that lasts for some days.
enum class PanelActiveState : int { Close, Open, OutOfDate, GetReward, Rewardok, BuyOutTimes };
