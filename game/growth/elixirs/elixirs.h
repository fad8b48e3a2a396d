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

// The two kinds of elixir that raise a growth system's attributes, so many with each grade. It lies
// over the system's page, and shows the kind that the server has told of.
class ZZDAttributeData : public GrowthPart {
public:
    void ShowZZDAttr();
    void CloseClick();
    void Button1Click();
    void Button2Click();
    void UseButtonClick();  // takes as many as it can

    Ref<Node> mObj;  // all that is seen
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
    int32_t edible() const;  // of those that are held
    void showElixir();
    void SetPointParam(const itemdefDB& elixir);

    Ref<funcsystem::SysMedicalInfo> shown;  // none while it is closed
    bool isAsked = false;                   // for news that several systems share
    DeedSlot eating;
};
