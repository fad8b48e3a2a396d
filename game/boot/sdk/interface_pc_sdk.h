#pragma once

#include "engine/names.h"

namespace GamePCSDK {

enum class PCSdkTypeEnum { Defult, PcMarlSDk, PcKestrelSDk };

// The events that are reported to the Kestrel platform, with the parameters that they need.
enum class PCSdkLogDotEnum {
    Defult = 0,
    PcKestrelChat = 11,        // "type", "touid", "toname", "content"
    PcKestrelRoleInfo = 12,    // "gender", "job"
    PcKestrelCreateRole = 13,  // "roleid", "rolename", "job", "gender"
    PcKestrelLoginGame = 14,
    PcKestrelLogotGame = 15,
};

// The PC platform on which the client runs. On a phone there is none, and these methods do next to
// nothing. The scripts of a PC build replace them with calls of the platform's SDK.
class InterfacePCsdk {
public:
    static void InitSDK();
    static bool ReleaseSDK();
    static Text GetSDKServerID();
    static Text GetSDKUserID();
    static void PcSdkCallPay(const Text& chUserID, const Text& chSkey, const Text& chAmount,
                             const Text& chRid, const Text& chPid, const Text& strExtscp);
    static void PcSendSDKLogDot(PCSdkLogDotEnum dotType, const Map<Text, Text>& paramsDic = {});

    static inline PCSdkTypeEnum PCSdkType = PCSdkTypeEnum::Defult;
    static inline bool sdkInitSucceed = false;
    static inline bool sdkReleaseing = false;
};

class InterfaceKestrelsdk {
public:
    static Text GetGameParamByKey(const Text& chKey);
    static Text appid();  // the game's key at the platform
    static Text reportUrl();

    static inline Map<Text, Text> argumentsDic;  // with which the platform started the game
};

// Empty. The scripts for the Marl platform use its name.
class InterfaceMarlsdk {};

}
