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
        Belongings::Item piece;  // another may be worn there by now
        List<int32_t> before;    // empty once it is kept or undone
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
