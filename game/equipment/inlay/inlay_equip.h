#pragma once

#include "engine/widgets/label.h"
#include "equipment/gems/gem_stock.h"
#include "ui/panels/view_logic.h"

// One worn position of the inlay page, in a frame that grows with its gems.
class InlayEquipData : public BQBaseData {
public:
    void setUp(int32_t position);
    void EquipPos_Click();

    Ref<Sprite> EquipQua, mPosBG;
    Ref<Node> TipArrow;  // there is something to do
    Ref<Label> mLevel;   // of all its gems

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class InlayEquipLogic : public ViewLogic<InlayEquipData> {
public:
    InlayEquipLogic();

    int32_t mPos = 0;

private:
    void bind() override;
    void CommonLuaMsg(const Ref<gems::Record>& record);
    void Process_Item_Change(int32_t position);
    void EquipPos_Click();
    void showSummary();
    int32_t frameGrade() const;
    bool canImprove() const;

    Ref<gems::Piece> mEquipInfo;
};

}
