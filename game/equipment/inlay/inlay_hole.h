#pragma once

#include "core/time/answer_slot.h"
#include "equipment/gems/gem_stock.h"
#include "ui/kit/effect_slot.h"
#include "ui/panels/view_logic.h"

// One hole of the position that the inlay page shows.
class InlayHoleData : public BQBaseData {
public:
    void Hole_Click();

    Ref<Node> GemObj;
    Ref<Sprite> GemICON;
    Ref<TextureWidget> GemICONTex;
    Ref<Node> CouldInlayTip;
    Ref<Sprite> mTip;  // shown if its gem can be raised
    Ref<Node> LockTip;
    Ref<Label> LockLabel;
    Ref<Sprite> effParent;  // shown if a gem can be put in or raised
    Ref<Sprite> xqEffParent;

    bool hasReplace = false;  // the bag holds a better gem
    EffectSlot xqEff{this};

protected:
    void onCreate() override;
    void onDisable() override;
};

namespace LogicLibrary {

class InlayHoleLogic : public ViewLogic<InlayHoleData> {
public:
    InlayHoleLogic();

    void Equip_Click(int32_t position);
    void Hole_Click();
    void DigoutCallBack();
    void LevelupCallBack();
    void ReplaceCallBack();
    void LuaCall();
    static int32_t Compared(int32_t left, int32_t right);

    int32_t mIndex = 0;

private:
    void bind() override;
    void CommonLuaMsg(const Ref<gems::Record>& record);
    void Process_Item_Change(int32_t position);
    void refresh(const gems::Piece& piece, const Ref<gems::Hole>& hole);
    void GetDesp(int32_t typeId);
    void showHints();

    Ref<gems::Record> mainInfo;
    int32_t mPos = gems::nowhere;
    int32_t mTypeID = 0;
    gems::Offer offer;
    DeedSlot filling;
    GemArrival arrival;
    bool isLocked = false, couldLevelUp = false, couldReplace = false;
};

}
