#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

namespace fashion {
struct S_C_ResHuanHuaZhuangBanInfo;
struct S_C_ResRedPointInfo;
struct S_C_UpdateFashionInfo;
}
class FashionAttrItemData;
class FashionLeftItemData;
class FashionPreview;
class FashionRightItemData;
class PubPowerData;

// The base of the pages 装扮 and 幻化. They show the parts of the figure, the pieces of the chosen
// part, and what can be done with the chosen piece.
class FashionPiecesPage : public CustomBehavior {
public:
    void Init(const Value& param) override;  // see FashionSystemPanelLogic::GetPartOpenParam

    void ActiveClick();
    void BuyClick();
    void DressClick();  // also takes the piece off
    void UpGradeClick();
    void AchieveClick();  // tells where the material comes from
    void AllClick();

    Ref<FashionLeftItemData> fashionLeftItem_pref;
    Ref<FashionRightItemData> fashionRightItem_pref;
    Ref<FashionAttrItemData> fashionAttrItem_pref;
    Ref<Node> pubPower_pref;

    Ref<Grid> itemTrans_grid, rightItemTrans_grid;
    Ref<ScrollView> leftItemPanel_sv, rightItemPanel_sv;
    Ref<FashionPreview> preview;
    Ref<Node> playerPower_tf;

    // These show the chosen piece.
    Ref<Node> down_go;
    Ref<Label> itemName_lbl, date_lbl;
    List<Ref<Sprite>> starList;
    Ref<Grid> attribute_grid;
    Ref<Node> dress_btn;
    Ref<Node> itemTrans_tf;  // what the next step costs
    // At most one of these is shown.
    Ref<Node> active_go, buy_go, achieve_go, upGrade_go, highest_go;
    Ref<Node> achieve_btn;
    Ref<Label> costNum_lbl, achieveDesp_lbl;

protected:
    void onCreate() override;
    void onStart() override;

    virtual List<int32_t> partsOfPage() const = 0;
    virtual int32_t pageNumber() const = 0;  // the page's number at the server
    virtual void partChosen(const FashionLeftItemData&) {}

    Ref<FashionLeftItemData> partRow(int32_t part) const;  // the first row for 0
    // Chooses a part and scrolls to its row. If there is none, it takes the first one.
    void goToPart(const Ref<FashionLeftItemData>& wanted);

    // The part and the piece that the page was opened for, or 0.
    int32_t openIndex = 0, clickIndex = 0;

private:
    void InitLeftItem();
    void addOpenedParts();
    void LeftItemClick(const Ref<FashionLeftItemData>& part);
    void RightItemClick(const Ref<FashionRightItemData>& piece);
    void ResRedPointInfo(const Ref<fashion::S_C_ResRedPointInfo>& points);
    void ResPartInfo(const Ref<fashion::S_C_ResHuanHuaZhuangBanInfo>& pieces);
    void UpdateFashionInfo(const Ref<fashion::S_C_UpdateFashionInfo>& pieces);
    void ItemChange();

    void choosePart(const Ref<FashionLeftItemData>& part);
    void markChosenPart() const;
    Ref<FashionRightItemData> pieceRow(int32_t piece) const;
    Ref<FashionRightItemData> chosenPiece() const;
    void choosePiece(const Ref<FashionRightItemData>& piece);
    void chooseFirstPiece();
    void announce(int32_t piece);

    void RefreshMsg();
    void RefreshRightAttr(const FashionRightItemData& piece);
    void RefreshRightDownBtn();
    void RefreshDress(int32_t state);
    void SetTime(const FashionRightItemData& piece);
    void offer(const Ref<Node>& step, int32_t item = 0, int32_t count = 0);
    void request(void (*send)(int32_t piece));

    int32_t chosenPart = 0, chosenId = 0;
    Ref<PubPowerData> pubPowerData;
    DeedSlot answer;
    CountdownSlot timeLeft{this};
};
