#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
class Table;
class TextureWidget;
}
namespace TitleSystem {
struct labelRedPoint;
struct titleInfo;
struct titlestate;
}
class AttributeRow;
class PubPowerData;
class TitleObjData;
class TitleTab;
struct TitleDate;

// All titles that the player can have: what they give, and the one that he wears.
class TitleData : public CustomBehavior {
public:
    void Click_OperationBtn();    // activates the chosen one, or wears it
    void Click_OtherActiveBtn();  // gives it another name
    void Click_Close();

    void Receive_TitlePanelData(const Ref<TitleSystem::titlestate>& states);

    // For scripts, which may change what the server tells before the panel takes it.
    void Receive_TitlePanelDataLua(const Ref<TitleSystem::titlestate>& states);
    void FreshTitleLua(const Ref<TitleSystem::titleInfo>& info);
    void Receive_UpLeftRedPointDataLua(const Ref<TitleSystem::labelRedPoint>& marks);

    List<Ref<TitleTab>> tabs;  // the player's own ones, then the four kinds
    Ref<ScrollView> titles_sv;
    Ref<Table> m_Tabel;
    Ref<TitleObjData> TitleObj;

    Ref<TextureWidget> tex_CurTitleTex;
    Ref<Label> titleName_lbl, label_CurTitelContent, label_time;
    Ref<Grid> single_grid, total_grid;  // attributes of the chosen one, and of all
    Ref<AttributeRow> attribute_pref;
    Ref<Sprite> sprite_UseButton;
    Ref<Label> label_btnLbael;
    Ref<Node> otherActiveBtn;
    Ref<Label> label_TotalTitle, label_MyTitle;
    Ref<Node> powerTrans;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void Receive_UpTitleData(const Ref<TitleSystem::titleInfo>& info);
    void Receive_UpLeftRedPointData(const Ref<TitleSystem::labelRedPoint>& marks);
    void Receive_TitleSysAttributeChange();
    void itemsChanged();

    void open(int32_t tab);
    void choose(const Ref<TitleDate>& title);
    List<Ref<TitleDate>> titlesOf(int32_t tab) const;  // in their order
    static int32_t state2paixu(int32_t state);
    void askForTitles();
    void SendMsg(int32_t id, const Text& title);
    void refresh();
    void showChosen();
    void showOperation();
    void nameChosen();

    Map<int32_t, Ref<TitleDate>> titles;
    Ref<TitleDate> curSelectTitle;
    int32_t shownPicture = 0;
    int32_t openTab = -1;
    bool hasMarks = false;  // the first ones open a tab by themselves
    DeedSlot changing;
    CountdownSlot timeLeft{this};
    RefreshSlot redraw{this, &TitleData::refresh};
    Ref<PubPowerData> mPubPowerData;
};
