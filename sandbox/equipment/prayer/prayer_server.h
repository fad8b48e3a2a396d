#pragma once

#include "messages/equippray.h"
#include "sandbox/items/belongings_server.h"

namespace sandbox {

// Raises the lowest line of a worn piece, and gives lines new attributes.
class PrayerServer : public ServerPart {
public:
    // Writes a line, counted from 1; the piece's fight power follows.
    static void setLine(const Belongings::Item& piece, int32_t number, int32_t kind, bool isBest,
                        int32_t level);
    // All lines, to a piece without any that has room for them.
    static void handOn(const Belongings::Item& worn, const Belongings::Item& piece);

    static bool canPray(const Role& role);  // as the page marks its rows: he can pay for five

    void onOpen() override;

private:
    void pray(Session& session, int32_t position, int32_t type);
    int32_t tryOnce(Session& session, const Belongings::Item& piece);  // as its reply tells it
    void wash(Session& session, const equippray::Msg_C2S_Pary_Reset& request);
    void tellPiece(Session& session, int32_t position);
};

}
