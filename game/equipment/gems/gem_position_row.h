/*
 * Shares one row between polishing and enchanting: the base holds all the behaviour, and the two
 * subclasses differ only in the craft that they pass to its protected constructor.
 */
#pragma once

#include "equipment/gems/gem_craft.h"

// One worn position of a page that raises inlaid gems.
class GemPositionRow : public Component {
public:
    void SetPos(int32_t pos);
    int32_t GetPos() const;
    void SetInfo(const Ref<gems::Piece>& info);
    Ref<gems::Piece> GetInfo() const;
    void FreshUI();
    void BgClick();

    Ref<Sprite> bg_btn, icon_spr;
    Ref<Node> redPoint_go;

protected:
    explicit GemPositionRow(const GemCraft& craft) : craft(craft) {}

private:
    // Kept by reference, so the craft must outlive the row.
    const GemCraft& craft;
    int32_t mPos = 0;
    Ref<gems::Piece> mInfo;
};

class EquipGemPolishPosItemData : public GemPositionRow {
public:
    EquipGemPolishPosItemData() : GemPositionRow(GemCraft::polishing) {}
};

class EquipGemEnchantPosItemData : public GemPositionRow {
public:
    EquipGemEnchantPosItemData() : GemPositionRow(GemCraft::enchanting) {}
};
