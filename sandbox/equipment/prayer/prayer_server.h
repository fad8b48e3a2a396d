#pragma once

#include "messages/equippray.h"
#include "sandbox/items/belongings_server.h"

namespace sandbox {

// Raises the lowest line of a worn piece by prayer, and washes lines, which gives them new
// attributes.
class PrayerServer : public ServerPart {
public:
    // Writes a line, counted from 1, and updates the piece's fight power.
    static void setLine(const Belongings::Item& piece, int32_t number, int32_t kind, bool isBest,
                        int32_t level);
    // Called when a piece replaces the worn one. All prayed lines move to it, if it has none of its
    // own and enough room.
    static void handOn(const Belongings::Item& worn, const Belongings::Item& piece);

    // Returns whether the player can pay for five prayers. The page marks its rows by the same
    // rule.
    static bool canPray(const Role& role);

    void onOpen() override;

private:
    void pray(Session& session, int32_t position, int32_t type);
    // Returns the number of the line that has risen, its negative after a failure, or 0 if the
    // player can't pray.
    int32_t tryOnce(Session& session, const Belongings::Item& piece);
    void wash(Session& session, const equippray::Msg_C2S_Pary_Reset& request);
    void tellPiece(Session& session, int32_t position);
};

}
