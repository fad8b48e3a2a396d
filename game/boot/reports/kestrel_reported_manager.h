#pragma once

#include "boot/sdk/interface_pc_sdk.h"

namespace GamePCSDK {

// Tells the Kestrel platform what its players do, a "log dot" for each event.
class GamePCKestrelSDkHttpReportedManager : public Component {
public:
    static Ref<GamePCKestrelSDkHttpReportedManager> _instance();  // made on first use

    void SendKestrelLogDot(PCSdkLogDotEnum dotType, const Map<Text, Text>& paramsDic);

private:
    Routine LogDotCheckUrlValid(Text url);

    static inline Ref<GamePCKestrelSDkHttpReportedManager> instance;
};

}
