/*
 * Takes the loader's answer, unwraps the NetloadParam that went along with the request, and tells
 * whoever asked. Most Done methods only pass their name for the log to Deliver, which chooses
 * between `failed` and the callback. After a success, SetLocalCache records the resource if its
 * file was saved. LoadABDependencyPreDone does the same work itself, since its action takes a
 * bool.
 */
#include "assets/net_load_data.h"

#include "assets/cache/assets_manager.h"
#include "core/diagnostics/log.h"
#include "core/game_config.h"
#include "core/helpers/check_func_helper.h"
#include "engine/assets/bundle.h"
#include "engine/render/graphics.h"

// What happens when a load has ended. Each kind of load has a method of its own for this, so that
// scripts can replace it.
namespace InterSource {

void NetLoadData::LoadPanelAssetPreDone(const Value& retValue, const Value& param)
{
    Deliver(retValue, param, "LoadGameAssetDone");
}

void NetLoadData::LoadOtherGameAssetDone(const Value& retValue, const Value& param)
{
    Deliver(retValue, param, "LoadGameAssetDone");
}

// Asks for the file's path in the log. Deliver then reads the entry without a test, so this is
// only for loads that have one.
void NetLoadData::LoadGameAssetDone(const Value& retValue, const Value& param)
{
    Deliver(retValue, param, "LoadGameAssetDone", true);
}

void NetLoadData::LoadGameAudioAssetDone(const Value& retValue, const Value& param)
{
    Deliver(retValue, param, "LoadGameAssetDone", true);
}

void NetLoadData::LoadPanelAssetDone(const Value& retValue, const Value& param)
{
    Deliver(retValue, param, "LoadPanelAssetDone");
}

void NetLoadData::LoadMapItemDone(const Value& retValue, const Value& param)
{
    Deliver(retValue, param, "LoadMapItemDone");
}

void NetLoadData::LoadVdmDone(const Value& retValue, const Value& param)
{
    Deliver(retValue, param, "LoadVdmDone");
}

void NetLoadData::LoadTextureDone(const Value& retValue, const Value& param)
{
    // The entry is null for pictures loaded by LoadTextureNow or LoadTextureNoBytes, so each use
    // of it below is tested.
    const Ref<UnpackAssetsData> entry = param.to<Ref<NetloadParam>>()->unpackAssetsData;
    if (!retValue)
        LoggerHelper::Error("!!! LoadTextureDone e.Message: retValue is null！" +
                            (entry ? entry->p : Text()));
    else if (entry && GameConfigManager::IS_BQ_DEMO())
        retValue.to<Ref<Texture>>()->setName("[TEX] " + entry->n);
    Deliver(retValue, param, "LoadTextureDone");
}

// The line ends with "StackTrace:", because LoggerHelper appends the stack to an error.
static void logFailure(const Text& handler, const std::exception& problem, const Text& file = {})
{
    LoggerHelper::Error("!!! " + handler + " e.Message: " + problem.what() + file +
                        "    StackTrace:");
}

// `handler` is used for nothing but the log, and several Done methods share a name.
void NetLoadData::Deliver(const Value& retValue, const Value& param, const Text& handler,
                          bool namesFile)
{
    const auto asker = param.to<Ref<NetloadParam>>();
    // This stands outside the try block, so an exception from `failed` goes on to the loader.
    if (!retValue)
        return asker->failed();
    try {
        // The callback comes first. If an exception leaves it, SetLocalCache is skipped, and the
        // resource isn't recorded.
        CheckFuncHelper::SafeCallBack(asker->loadcb, retValue, asker->param);
        SetLocalCache(asker);
    } catch (const std::exception& problem) {
        logFailure(handler, problem, namesFile ? "  " + asker->unpackAssetsData->p : Text());
    }
}

// A failure goes to the same action, as false, and not to `failed`. The try block spans the whole
// body, so it also covers the conversions of the param.
void NetLoadData::LoadABDependencyPreDone(const Value& retValue, const Value& param)
try {
    const auto asker = param.to<Ref<NetloadParam>>();
    asker->param.to<Callback<bool>>()(bool(retValue));
    if (retValue)
        SetLocalCache(asker);
} catch (const std::exception& problem) {
    logFailure("LoadABDependencyPreDone", problem);
}

// Accepts an action from C++ or from a script, and ignores a param of another type. The action
// gets true only if the object really is a Bundle.
void NetLoadData::LoadABDependencyPreCallback(const Value& abobj, const Value& param)
try {
    if (param.is<Callback<bool>>() || param.is<Ref<Callable>>())
        param.to<Callback<bool>>()(abobj.is<Ref<Bundle>>());
} catch (const std::exception& problem) {
    logFailure("LoadABDependencyPreCallback", problem);
}

// isSave is true only for a resource from the server, and SaveFailed clears it if the file could
// not be written. Without this test, an entry could be recorded with no file behind it.
void NetLoadData::SetLocalCache(const Ref<NetloadParam>& netparam)
{
    if (netparam && netparam->isSave)
        AssetsManager::_instance()->SetLocalUnpackAssetsData(netparam->unpackAssetsData);
}

}
