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

// The panel of all titles that the player can have. It shows what they give, and lets him activate
// and wear them.
class TitleData : public CustomBehavior {
public:
    void Click_OperationBtn();    // activates the chosen title, or wears it
    void Click_OtherActiveBtn();  // gives the chosen title another name
    void Click_Close();

    void Receive_TitlePanelData(const Ref<TitleSystem::titlestate>& states);

    // Scripts can replace these, to change what the server tells before the panel takes it.
    void Receive_TitlePanelDataLua(const Ref<TitleSystem::titlestate>& states);
    void FreshTitleLua(const Ref<TitleSystem::titleInfo>& info);
    void Receive_UpLeftRedPointDataLua(const Ref<TitleSystem::labelRedPoint>& marks);

    List<Ref<TitleTab>> tabs;  // first the player's own titles, then the four kinds
    Ref<ScrollView> titles_sv;
    Ref<Table> m_Tabel;
    Ref<TitleObjData> TitleObj;

    Ref<TextureWidget> tex_CurTitleTex;
    Ref<Label> titleName_lbl, label_CurTitelContent, label_time;
    Ref<Grid> single_grid, total_grid;  // attributes of the chosen title, and of all together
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
    // Returns the titles of a tab in the order of the list.
    List<Ref<TitleDate>> titlesOf(int32_t tab) const;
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
    bool hasMarks = false;  // whether red points have come; the first ones open a tab by themselves
    DeedSlot changing;
    CountdownSlot timeLeft{this};
    RefreshSlot redraw{this, &TitleData::refresh};
    Ref<PubPowerData> mPubPowerData;
};
