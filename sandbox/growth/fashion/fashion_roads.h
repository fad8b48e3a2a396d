#pragma once

#include "sandbox/items/item_roads.h"
#include "sandbox/tour/shared_road.h"

// Without its material, a piece only tells where it comes from. With it, the player activates,
// wears and raises the piece, and sees it in the world. Then he wears a frame around his portrait.
struct FashionPiecesRoad : CellRoad {
    Routine travel() override;

private:
    Routine dress();
    Routine frame();
};

// The tip of a piece leads the player to the sale, where he can buy it once.
struct FashionSaleRoad : CellRoad {
    Routine travel() override;
};

// The player looks at the mount's fashion, and at that of other systems. Then he activates
// attributes of a suit, and wears it as a whole.
struct FashionSuitsRoad : CellRoad {
    Routine travel() override;
};

// The player lacks the diamonds for a portrait, and buys another.
struct PortraitsRoad : CellRoad {
    Routine travel() override;
};

// The player looks through the page of his character, and uses a card to change his name.
struct RolePageRoad : CellRoad {
    Routine travel() override;
};

// The first player puts on new clothes, a frame and a chat bubble. The second sees all of them.
struct TwoDressedRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine wear(Text part, Text piece);
};
