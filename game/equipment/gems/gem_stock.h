#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
class TextureWidget;
}
namespace InterMsg {
struct InterItem;
}
namespace StoneInlay {
struct Msg_S2C_StoneInlay_Update_Main_Info;
struct sStoneInlayEquipInfo;
struct sStoneInlayStoneInfo;
}
struct itemdefDB;

// A gem's sub type is 1000 to 1999: the hundreds are its family, the rest is its level. Each worn
// position takes one family, and its stone type is the sub type of that family's level 0.
namespace gems {

using Record = StoneInlay::Msg_S2C_StoneInlay_Update_Main_Info;
using Piece = StoneInlay::sStoneInlayEquipInfo;
using Hole = StoneInlay::sStoneInlayStoneInfo;

inline constexpr int32_t nowhere = std::numeric_limits<int32_t>::max();
inline constexpr int32_t replyWindow = 17, targetRedPoint = 1255;
inline constexpr int32_t dialogDepth = 20;  // the depth of a dialog within the window
// The cache keeps under this key at which position the inlay page opens.
inline constexpr const char* positionToShow = "GemPositionToShow";
inline constexpr int32_t positions[] = {-4, -6, -8, -10, -12, -14, -16, -18, -40, -42};
inline constexpr int32_t raised = 1;  // the result of a polish or an enchantment that succeeded

bool takesGems(int32_t position);
bool isGem(int32_t subType);
int32_t familyOf(int32_t subType);
int32_t levelOf(int32_t subType);
int32_t phaseOf(int32_t typeId);                                  // 0 without a definition
Ref<Piece> pieceAt(const Ref<Record>& record, int32_t position);  // or none
bool isFree(const Hole& hole);                                    // empty, and open to the hero

// Returns the piece at a position. If the record leaves it out, the piece has no holes. Returns
// none if there is no record or no position yet.
Ref<Piece> shownAt(const Ref<Record>& record, int32_t position);

// The gem in the bag that a free hole offers. If the bag has none of the right family, this is the
// family's first gem, and its position is `nowhere`.
struct Offer {
    int32_t typeId = 0, bagPosition = nowhere;
};

}

// The gems in the bag, as the page that is open has counted them last.
struct GemStock {
    static void recount();

    // Returns whether an inlaid gem can rise. It counts as one of the materials.
    static bool canRaise(int32_t inlaidType);
    static bool canCompose(int32_t typeId);
    static bool holdsBetterThan(int32_t typeId);
    static List<Ref<InterMsg::InterItem>> stacksFor(int32_t stoneType);  // the best first
    static gems::Offer offerFor(int32_t stoneType);

    static inline Map<int32_t, int32_t> GemNum;                   // held, by item type
    static inline Map<int32_t, int32_t> TypeNum;                  // by family
    static inline Map<int32_t, Map<int32_t, int32_t>> TypeLevel;  // by family and level
    static inline Map<int32_t, int32_t> typeidPosDic;  // the position of an item type's first stack
    static inline Map<int32_t, int32_t> SubTypeID;     // the item type of a sub type
};

// Remembers what a hole has shown last. This tells a new gem from a look at another position.
struct GemArrival {
    bool hasGained(int32_t position, int32_t typeId);

    int32_t CachePos = gems::nowhere, CacheID = 0;
};
