#pragma once

// How the device's network has changed; of the event ELE_NET_CHANGE.
enum class NetworkState { UnConnectable, Connectable, WifiToCell, CellToWifi, WifiToWifi };
