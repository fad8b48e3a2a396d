/*
 * Supplies the plain behaviour of a PC channel: empty ids, a release that succeeds at once and a
 * payment call that does nothing. Reports pass through only for one type of SDK, whose settings
 * come from the deployment.
 */
#include "boot/sdk/interface_pc_sdk.h"

#include "boot/reports/kestrel_reported_manager.h"
#include "core/deployment.h"

namespace GamePCSDK {

void InterfacePCsdk::InitSDK()
{
    // With this type PcSendSDKLogDot sends nothing; another type has to be set after this call.
    PCSdkType = PCSdkTypeEnum::Defult;
}

bool InterfacePCsdk::ReleaseSDK()
{
    return true;
}

Text InterfacePCsdk::GetSDKServerID()
{
    return {};
}

Text InterfacePCsdk::GetSDKUserID()
{
    return {};
}

void InterfacePCsdk::PcSdkCallPay(const Text&, const Text&, const Text&, const Text&, const Text&,
                                  const Text&)
{
}

void InterfacePCsdk::PcSendSDKLogDot(PCSdkLogDotEnum dotType, const Map<Text, Text>& paramsDic)
{
    if (PCSdkType == PCSdkTypeEnum::PcKestrelSDk)
        GamePCKestrelSDkHttpReportedManager::_instance()->SendKestrelLogDot(dotType, paramsDic);
}

Text InterfaceKestrelsdk::GetGameParamByKey(const Text& chKey)
{
    return argumentsDic.get(chKey);
}

Text InterfaceKestrelsdk::appid()
{
    return deployment().kestrelAppId;
}

Text InterfaceKestrelsdk::reportUrl()
{
    return deployment().kestrelReportUrl;
}

}
