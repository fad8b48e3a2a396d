#pragma once

#include "core/time/answer_slot.h"
#include "equipment/gems/gem_stock.h"
#include "ui/panels/view_logic.h"

namespace LogicLibrary {
class InlayGemLogic;
}

// A kind of gem in the list of what the bag holds, on the inlay page.
class InlayGemData : public BQBaseData {
public:
    void InitGem(int32_t typeId);
    void CleanGem();
    void One_Click();
    void Double_Click();

    Ref<Sprite> GemQua;
    Ref<Node> GemObj;
    Ref<Sprite> GemICON;
    Ref<TextureWidget> GemICONTex;
    Ref<Node> NumObj, TipObj;
    Ref<Label> NumLabel, TipLabel;

    Ref<LogicLibrary::InlayGemLogic> mGemLogic;
    RoutineSlot singleClick{this};  // waits to see whether a second click follows

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class InlayGemLogic : public ViewLogic<InlayGemData> {
public:
    InlayGemLogic();

    void Equip_Click(int32_t pos, const Ref<gems::Piece>& entry);
    void InlayCallBack();
    void ComposeCallBack();
    void ClearGem();  // clears only the pictures

    int32_t mTypeID = 0;
    bool couldCompose = false;

private:
    void bind() override;
    void InitGem(const ValueMap& param);
    void CleanGem();
    void One_Click();
    void Double_Click();
    void showTip();
    int32_t freeHoleIn(const gems::Piece& piece) const;

    DeedSlot inlaying, composing;
    int32_t composedType = 0, heldBefore = 0;
    int32_t mPos = gems::nowhere;
    int32_t inlayPos = gems::nowhere;  // the hole into which the gem would go
    bool IsDoubleClicked = false;
};

}
