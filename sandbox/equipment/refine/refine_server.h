#pragma once

#include "messages/AllTargetSpace.h"
#include "sandbox/items/belongings_server.h"

namespace sandbox {

// Draws one attribute of a material into a slot of a worn piece, and can undo the last draw.
class RefineServer : public ServerPart {
public:
    struct LastWash {
        uint32_t id = 0;
        int32_t position = 0;
        Belongings::Item piece;  // the washed piece; the player may wear another one there by now
        // The piece's attributes before the wash; empty once the player has kept or undone it.
        List<int32_t> before;
        // Seconds until the client is told the new fight power.
        double untoldSeconds = 0;
    };

    static Belongings::Item makeMaterial(int32_t type, const List<int32_t>& attributes);

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onTick(double seconds) override;

private:
    void wash(Session& session, const AllTargetSpace::CSMsg_Refine_Wash& request);
    void restore(Session& session, const AllTargetSpace::CSMsg_Refine_Wash_Recover& request);
    void keep(Session& session);
    void setAttributes(Session& session, int32_t position, const List<int32_t>& attributes);
};

}
