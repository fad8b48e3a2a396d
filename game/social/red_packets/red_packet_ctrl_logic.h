#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace RedPacket {
struct Msg_S2C_RedPacket_Answer_Get;
struct Msg_S2C_RedPacket_Answer_History;
}

namespace LogicLibrary {

// Takes shares of red packets for the chat, its links and the list. It knows which packet the
// player has tapped last, so that a late reply about another packet opens nothing.
class RedPacketCtrlLogic : public ModelBase {
public:
    static constexpr const char* RedPacket_Answer_Get = "RedPacketCtrlLogic_RedPacket_Answer_Get";
    static constexpr const char* RedPacket_Answer_History =
        "RedPacketCtrlLogic_RedPacket_Answer_History";

    void Grab(int32_t packet);  // asks for a share, but not again before the server has answered
    void Open(int32_t packet);  // asks for a share, and who got what
    void AskHistory(int32_t packet);  // asks who got what
    void Forget();                    // called when the panel closes: no packet is wanted any more

    bool IsWanted(int32_t packet) const;

    void RedPacketAnswerGet(const Ref<RedPacket::Msg_S2C_RedPacket_Answer_Get>& outcome);
    void RedPacketAnswerHistory(const Ref<RedPacket::Msg_S2C_RedPacket_Answer_History>& history);

private:
    bool isGrabbing(int32_t packet) const { return packet == wanted && grabbing.isAwaited(); }

    void turnTo(int32_t packet);  // 0 for none

    int32_t wanted = 0;
    DeedSlot grabbing;   // waits for the outcome of the wanted packet
    AnswerSlot listing;  // waits for who got what
    AnswerSlot turning;  // runs while answers about the former packet may still come
};

}
