#pragma once

// How the device's network has changed; the argument of ELE_NET_CHANGE.
enum class NetworkState { UnConnectable, Connectable, WifiToCell, CellToWifi, WifiToWifi };
