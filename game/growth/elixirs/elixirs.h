#pragma once

#include "core/time/answer_slot.h"
#include "growth/systems/growth_part.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
namespace funcsystem {
struct SysMedicalInfo;
struct SysMedicalResult;
}
class AttributeRow;
struct ChangedItem;
struct itemdefDB;

// The dialog 资质提升 over a growth system's page. There the player takes two kinds of elixir that
// raise the system's attributes. Each grade allows more of them.
class ZZDAttributeData : public GrowthPart {
public:
    void ShowZZDAttr();
    void CloseClick();
    void Button1Click();
    void Button2Click();
    void UseButtonClick();  // takes as many as he holds and the grade allows

    Ref<Node> mObj;  // the whole dialog, hidden until the server has answered
    Ref<Sprite> Button1BG, Button2BG;
    Ref<Node> Button1Tip, Button2Tip;
    Ref<Label> title_label, mItemName, mItemNum, mAttrTitle;
    Ref<Node> item_tf;
    Ref<Grid> mUIGrid;
    Ref<AttributeRow> attribute_pref;
    Ref<Node> fullLevelGo;
    Ref<Sprite> UseButtonBG;
    Ref<Label> UseButtonFont;

protected:
    void onCreate() override;

private:
    void askFor(int32_t kind);
    void UpdateMedicalInfo(const Ref<funcsystem::SysMedicalInfo>& info);
    void UpdateMedicalResult(const Ref<funcsystem::SysMedicalResult>& result);
    void Process_Item_Change(const ChangedItem& change);
    void FRESH_RED_POINT();

    int32_t typeOf(int32_t kind) const;
    int32_t edible() const;  // how many of the held elixirs can be taken now
    void showElixir();
    void SetPointParam(const itemdefDB& def, int32_t basenum, int32_t plugnum);

    Ref<funcsystem::SysMedicalInfo> shown;  // the kind on show, or none while the dialog is closed
    // Several systems share their replies, so a closed dialog opens only if it has asked.
    bool isAsked = false;
    DeedSlot eating;
};
