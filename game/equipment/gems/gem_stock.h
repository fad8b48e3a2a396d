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
inline constexpr int32_t dialogDepth = 20;                          // within the window
inline constexpr const char* positionToShow = "GemPositionToShow";  // kept for the inlay page
inline constexpr int32_t positions[] = {-4, -6, -8, -10, -12, -14, -16, -18, -40, -42};
inline constexpr int32_t raised = 1;  // the result of a polish or an enchantment; others failed

bool takesGems(int32_t position);
bool isGem(int32_t subType);
int32_t familyOf(int32_t subType);
int32_t levelOf(int32_t subType);
int32_t phaseOf(int32_t typeId);                                  // 0 without a definition
Ref<Piece> pieceAt(const Ref<Record>& record, int32_t position);  // or none
bool isFree(const Hole& hole);                                    // empty, and open to the hero

// A position that the record leaves out has no holes. None only before there is a record and a
// position.
Ref<Piece> shownAt(const Ref<Record>& record, int32_t position);

// The bag's gem that a free hole is offered. Without any of the family, its first one, nowhere.
struct Offer {
    int32_t typeId = 0, bagPosition = nowhere;
};

}

// The gems in the bag, as the page that is shown last counted them.
struct GemStock {
    static void recount();

    static bool canRaise(int32_t inlaidType);  // the inlaid one counts as material
    static bool canCompose(int32_t typeId);
    static bool holdsBetterThan(int32_t typeId);
    static List<Ref<InterMsg::InterItem>> stacksFor(int32_t stoneType);  // the best first
    static gems::Offer offerFor(int32_t stoneType);

    static inline Map<int32_t, int32_t> GemNum;                   // held, by item type
    static inline Map<int32_t, int32_t> TypeNum;                  // by family
    static inline Map<int32_t, Map<int32_t, int32_t>> TypeLevel;  // by family and level
    static inline Map<int32_t, int32_t> typeidPosDic;             // the first stack of an item type
    static inline Map<int32_t, int32_t> SubTypeID;                // the item type of a sub type
};

// What a hole remembers of its last showing, to tell a new gem from a look at another position.
struct GemArrival {
    bool hasGained(int32_t position, int32_t typeId);

    int32_t CachePos = gems::nowhere, CacheID = 0;
};
