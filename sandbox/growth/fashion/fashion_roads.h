#pragma once

#include "sandbox/items/item_roads.h"
#include "sandbox/tour/shared_road.h"

// A piece without its material tells where that comes from; with it, it is activated, worn and
// raised, and the hero wears it in the world. Then a frame around his portrait.
struct FashionPiecesRoad : CellRoad {
    Routine travel() override;

private:
    Routine dress();
    Routine frame();
};

// The tip of a piece leads to the sale, where it is bought once.
struct FashionSaleRoad : CellRoad {
    Routine travel() override;
};

// The illusion of a mount, then suits: a tier is activated, the whole suit is worn.
struct FashionSuitsRoad : CellRoad {
    Routine travel() override;
};

// Another portrait is chosen: a locked one leads to where it is won, a dear one asks for diamonds.
struct PortraitsRoad : CellRoad {
    Routine travel() override;
};

// What the player finds on the page of his character, and a card for a new name.
struct RolePageRoad : CellRoad {
    Routine travel() override;
};

// One puts on new clothes, a frame and a chat bubble; the other sees all of it.
struct TwoDressedRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine wear(Text part, Text piece);
};
