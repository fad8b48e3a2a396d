#pragma once

#include "engine/widgets/label.h"
#include "equipment/gems/gem_stock.h"
#include "ui/panels/view_logic.h"

// A worn position on the inlay page. Its frame shows how good its gems are.
class InlayEquipData : public BQBaseData {
public:
    void setUp(int32_t position);
    void EquipPos_Click();

    Ref<Sprite> EquipQua, mPosBG;
    Ref<Node> TipArrow;  // shown if the player can improve the gems here
    Ref<Label> mLevel;   // the sum of the levels of its gems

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
