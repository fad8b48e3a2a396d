#pragma once

#include "core/model_manager.h"

namespace Misc {
struct Msg_S_C_Third_Part_Skip_addr;
}

namespace LogicLibrary {

// Asks the server for the web page behind a function that lies outside the game.
class ThirdPartSkipAddrPanelLogic : public ModelBase {
public:
    static constexpr const char* ProtoName = "misc";
    static constexpr const char* UpdateThird_Part_Skip_addr =
        "ThirdPartSkipAddrPanelLogic_UpdateThird_Part_Skip_addr";

    void Request_ThirdPartSkipAddrInfo();
    void UpdateThirdPartSkipAddr(const Ref<Stream>& stream);  // the stream may have no bytes
};

}
