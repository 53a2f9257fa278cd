#pragma once

// Values of `type` in the tables of portraits and frames.
enum class HeadType : int { All = 1, Activity, Vip };             // Activity: must be owned
enum class HeadBoxType : int { Def, Shop, VIP, Activity, All };   // All: only for filters
