#pragma once

// What `type` says in the tables of heads and of their frames.
enum class HeadType : int { All = 1, Activity, Vip };             // an activity's has to be owned
enum class HeadBoxType : int { Def, Shop, VIP, Activity, All };   // All: any, in a filter
