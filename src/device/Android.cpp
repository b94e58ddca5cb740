/*
 * Passes each request to a method of the activity, chosen by its name as a string. The functions
 * differ mainly in what they do with an ActivityError. Storage sizes are the product of two such
 * calls, but in the editor they are answered without any.
 */
#include "device/Android.h"

#include "engine/device/Activity.h"
#include "engine/device/Application.h"
#include "foundation/LogUtils.h"

using engine::Activity;

namespace {

int64_t Storage(std::string_view blockCount, std::string_view blockSize) {
    constexpr int64_t kUnlimited = INT32_MAX;
    if (engine::Application::InEditor()) return kUnlimited;
    // The first factor is widened so that the product is computed in 64 bits: 4,000,000 blocks of
    // 4096 bytes are 16,384,000,000 bytes, more than an int32_t holds.
    return int64_t{Activity::CallInt(blockCount)} * Activity::CallInt(blockSize);
}

bool Try(std::string_view method, const std::string& argument, std::string_view errorFormat) {
    // Only an ActivityError is turned into false; other exceptions still reach the caller. True
    // just means that the call did not throw.
    try {
        Activity::Call(method, {argument});
        return true;
    } catch (const engine::ActivityError& error) {
        LogUtils::LogError(errorFormat, error.what());
        return false;
    }
}

}  // namespace

int64_t Android::GetStorageRemainning() {
    return Storage("GeExtStorageAvailBlockCount", "GetExtStorageBlockSize");
}

int64_t Android::GetStorageTotal() {
    return Storage("GetExtStorageTotalBlockCount", "GetExtStorageBlockSize");
}

float Android::GetBatteryLevel() {
    return Activity::CallFloat("GetBatteryLevel");
}

bool Android::DownloadAPK(const std::string& url) {
    return Try("DownloadAPK", url, "urlError:{0}");
}

bool Android::InstallAPK(const std::string& path) {
    return Try("InstallAPK", path, "InstallAPKError:{0}");
}

bool Android::CheckIsSimulator() {
    try {
        return Activity::CallBool("notHasLightSensorManager");
    } catch (const engine::ActivityError&) {
        return false;
    }
}

void Android::ReStartApp() {
    Activity::Call("ReStartApp");
}
