#pragma once

#include "items/chosen_piece.h"

namespace engine {
class Label;
}
namespace InterMsg {
struct InterItem;
}
class PubItemInitData;
struct FusionSystemDB;
struct itemdefDB;

// The rows and cells of the pages that fuse equipment. Each one posts an event when it is tapped,
// and the page does the rest.

// A row in the list of tiers. It has the formulas of one phase, quality and number of stars.
class MaterialPhaseItemData : public Component {
public:
    // The key is "phase_quality_stars" or "phase_quality".
    void InitData(const Text& key, const Map<int32_t, Ref<FusionSystemDB>>& db_dic);
    void RefreshRedPoint();
    void BgClick();

    Ref<Node> bg_btn, redpoint_go;
    Ref<Label> name_lbl;
    Map<int32_t, Ref<FusionSystemDB>> fusionSysDBDic;
    int32_t phase = 0, quality = 0, star = 0;
};

// A place of a fusion: a fixed material, a chosen piece, or a mark that asks for one.
class MaterialEquipMatItemData : public Component {
public:
    void Reset();
    void SetData(int32_t hierarchyID, int32_t itemPos);
    void SetData(int32_t itemPos);  // -1 empties it
    void SetData(const Ref<itemdefDB>& item_db, int32_t need_num);
    bool IsEmpty();
    void BgClick();

    Ref<Node> bg_btn, item_tf, add_go;
    int32_t hierarchyID = 0;  // its number among the places
    Ref<InterMsg::InterItem> interItem;
    ChosenPiece piece;  // the same piece, to tell whether it still lies in its place
    Ref<PubItemInitData> itemData;

protected:
    void onCreate() override;
};

// A row of the dialog in which the player chooses a piece.
class MaterialBagItemData : public Component {
public:
    void SetData(const Ref<InterMsg::InterItem>& interItem);
    void BgClick();

    Ref<Node> item_tf;
    Ref<Label> name_lbl;
    int32_t itemPos = 0;
    Ref<PubItemInitData> itemData;
};
