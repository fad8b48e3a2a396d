#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

namespace fashion {
struct S_C_GetAllSuitActNumberData;
struct S_C_ResRedPointInfo;
struct S_C_ResSuitInfo;
struct S_C_UpdateHaloState;
struct S_C_UpdateSuitActAttrNum;
}
struct fashionsuitDB;
class FashionPreview;
class FashionRightItemData;
class FashionSuitRow;
class PubPowerData;
class SuitAddAttrItemData;

// The base of the pages of suits. They show the suits, the pieces of the chosen suit, and its
// attributes, which become active tier by tier.
class FashionSuitsPage : public CustomBehavior {
public:
    void Init(const Value& param) override;  // `param` is the suit to choose

    virtual void ActiveAttrClick();
    virtual void DressSuitClick();

    Ref<FashionSuitRow> suitItem_pref;
    Ref<FashionRightItemData> fashionRightItem_pref;
    Ref<SuitAddAttrItemData> tierItem_pref;
    Ref<Node> pubPower_pref;

    Ref<Grid> itemTrans_grid, rightItemTrans_grid, tier_grid;
    Ref<ScrollView> leftItemPanel_sv, rightItemPanel_sv, tier_sv;
    Ref<FashionPreview> preview;
    Ref<Node> playerPower_tf;
    Ref<Label> titleName_lbl;
    Ref<Label> downtitle_lbl;  // the power of all tiers
    Ref<Node> activeAttr_btn, activeAttrRedPoint_go, dressSuit_btn;

protected:
    void onCreate() override;
    void onStart() override;

    virtual List<int32_t> suitsOfPage() const = 0;
    virtual int32_t pageNumber() const = 0;  // the page's number at the server
    virtual const char* clickEvent() const = 0;
    virtual bool showsPiece(int32_t piece) const;
    virtual void showTier(SuitAddAttrItemData& row, int32_t pieces, const Text& attribute,
                          const Text& value);
    virtual void tiersChanged() {}
    virtual void showSuit();

    bool beginDeed();  // false if the last request still waits for its reply
    // Returns the halo in the preview. The player sees it until he can wear it, and after that only
    // while he wears it.
    int32_t shownHalo() const;

    Ref<FashionSuitRow> chosen;
    bool IsActive = false;  // all tiers of the chosen suit are active
    int32_t State = 0;      // above 0 while he wears its halo

private:
    bool endDeed();  // false if the reply is about another suit
    List<Ref<fashionsuitDB>> openSuits() const;
    void addOpenedSuits();
    Ref<FashionSuitRow> suitRow(int32_t suit) const;
    void LeftItemClick(const Ref<FashionSuitRow>& suit);
    void choose(const Ref<FashionSuitRow>& suit);
    void ResRedPointInfo(const Ref<fashion::S_C_ResRedPointInfo>& points);
    void GetAllSuitActNumberData(const Ref<fashion::S_C_GetAllSuitActNumberData>& suits);
    void ResSuitInfo(const Ref<fashion::S_C_ResSuitInfo>& suit);
    void UpdateSuitActAttrNum(const Ref<fashion::S_C_UpdateSuitActAttrNum>& tiers);
    void UpdateHaloState(const Ref<fashion::S_C_UpdateHaloState>& halo);

    void showPieces();
    void showTiers();
    void RefreshPower();
    void RefreshAttrMsg(int32_t activeCount);

    int32_t openIndex = 0;
    Ref<FashionSuitRow> changing;  // the suit whose reply is awaited
    // The suit whose new tiers are awaited. The server may tell its halo first.
    Ref<FashionSuitRow> rising;
    DeedSlot deed;
    AnswerSlot dressing;
    Ref<PubPowerData> pubPowerData;
};
