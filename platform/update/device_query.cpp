/*
 * Puts the identity and versions of the device, the app and its resources into one query string
 * without a leading question mark, which the caller adds.
 */
#include "platform/update/device_query.h"
#include "engine/web/web.h"
#include "native/packages/file_manager.h"
#include "platform/device/device.h"
#include "platform/sdk/any_sdk.h"
#include "platform/update/apk_asset_version.h"
#include "platform/update/update_ports.h"

std::string DeviceQuery(const std::string* uid) {
    Device& device = Device::Instance();
    // Escaping keeps an ampersand in a name from starting another parameter. The account brings
    // its own ampersand: "a&b" becomes "&uid=a%26b", and null adds nothing.
    return Format(
        "channel={0}&platform={1}&v={2}&uniqueName={3}&md5={4}{5}&deviceID={6}&imei={7}&osversion={8}"
        "&appversion={9}&resversion={10}",
        AnySDK::Instance().GetChannelID(), FileManager::PlatformFolder, Ports::Device::GetVersionCode(),
        UrlEscaped(device.GetUniqueName()), UrlEscaped(device.GetPackageMd5()),
        uid ? "&uid=" + UrlEscaped(*uid) : "", UrlEscaped(Device::GetDeviceUniqueIdentifier()),
        UrlEscaped(device.GetDeviceIMEI()), UrlEscaped(device.GetOSVersion()), device.GetAppVersionCode(),
        APKAssetVersion::Instance().ResVersion());
}
