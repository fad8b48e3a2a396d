/*
 * Declares a common row for worn positions and its two variants. The base keeps the position, the
 * piece and the red point, so a further kind of row only has to supply its click and its test for
 * a gem.
 */
#pragma once

#include "equipment/gems/gem_stock.h"

// One worn position of a page that improves inlaid gems.
class GemPositionRow : public Component {
public:
    void SetPos(int32_t pos);
    int32_t GetPos() const;
    void SetInfo(const Ref<gems::Piece>& info);
    Ref<gems::Piece> GetInfo() const;
    void FreshUI();
    virtual void BgClick() = 0;
    void PlaySound();

    Ref<Sprite> bg_btn, icon_spr;
    Ref<Node> redPoint_go;

protected:
    // Called by FreshUI for holes that contain a gem.
    virtual bool canImprove(const gems::Hole& hole, int32_t stoneType) const = 0;

private:
    int32_t mPos = 0;
    // Null until SetInfo has been called, and FreshUI does nothing until then.
    Ref<gems::Piece> mInfo;
};

class EquipGemPolishPosItemData : public GemPositionRow {
public:
    void BgClick() override;

private:
    bool canImprove(const gems::Hole& hole, int32_t stoneType) const override;
};

class EquipGemEnchantPosItemData : public GemPositionRow {
public:
    void BgClick() override;

private:
    bool canImprove(const gems::Hole& hole, int32_t stoneType) const override;
};
