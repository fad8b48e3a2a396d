#pragma once

#include "messages/DisItem.h"
#include "sandbox/items/belongings_server.h"

namespace sandbox {

// Uses, wears, moves, sorts and destroys items, and sells slots. What an item does stands in its
// column `_script`: "give:", "box:", "choice:" or "draw:", and a list such as "4001;3|19011;500".
// Items without a script are left to the parts that know them.
class BagServer : public ServerPart {
public:
    static constexpr int32_t depotBegin = 1000, slotPrice = 10;
    enum SortKind {
        Bag,
        Depot,
        HuntWarehouse,  // for the finds of treasure hunts
        DragonWarehouse,
        AfterDecomposing = 1000
    };
    static int32_t firstPositionOf(int32_t kind);

    void onOpen() override;
    void sort(Session& session, int32_t kind);

private:
    // The box from which the player is choosing an item.
    struct Offer {
        int32_t position = -1, type = 0;
    };

    void use(Session& session, int32_t position, int32_t type, int32_t count, int32_t system,
             int32_t handsOn);
    void wear(Session& session, int32_t position, int32_t type, bool handsOn);
    void takeOff(Session& session, int32_t position);
    void move(Session& session, int32_t from, int32_t to);
    void destroy(Session& session, int32_t position, int32_t type);
    void offer(Session& session, int32_t position, int32_t type);
    void choose(Session& session, const DisItem::Msg_C2S_DisItem_Optional_Choice& choice);
    bool exchange(Session& session, int32_t position, int32_t count,
                  const List<Ref<DisItem::ItemInfo>>& gains);
    void quoteSlot(Session& session, const Text& position);
    void openSlot(Session& session, const Text& position);
};

}
