#pragma once

#include "core/time/asked_in_turn.h"
#include "equipment/common/forge_page.h"
#include "equipment/strengthen/equip_up_grade_data.h"
#include "ui/kit/effect_slot.h"

namespace upgrade {
struct upgraderesult;
struct upgradesystem;
}
class AttrButeTipData;
struct upgradesys_luaDB;

namespace LogicLibrary {

// Strengthens the chosen piece, by one step or step after step. The server decides each outcome.
class EquipUpGradeLogic : public ViewLogic<EquipUpGradeData> {
public:
    using Item = Ref<InterMsg::InterItem>;
    // What the page asks the server for. A step whose number is one higher also buys missing
    // material.
    enum Request { Information = 0, OneStep = 1, AutomaticStep = 3 };
    enum Outcome { Failed = 0, Raised = 1, NewStar = 2, CannotGoOn = 4 };

    EquipUpGradeLogic();

    // equip_up_grade_logic.cpp: chooses a piece, asks the server, and hears its answers.
    void InitDefault();
    void CreatEquip();
    void InitGuide();
    void Select_Equip(const EquipChoice& choice);
    void SetEquipDate(const Item& item);
    void SetPage(int32_t position);  // scrolls the list to that position
    void QH_Click();
    void AutoQH_Click();
    void Gou_Click();
    bool AutoQH() const;
    void setAutoQH(bool isOn);
    void SendMsg(int32_t type);
    void Process_Item_Change(const ChangedItem& change);
    void Equip_Click();
    void Item_Click();
    void PerItem_Click();
    void Arrow_Click();
    void Help_Click();
    void UpItem_CLick();
    void Click_GotoMaterialSystem();
    void GuideClose();

    // strengthen_display.cpp
    void showUntilAnswer();
    void SetDate(const Ref<upgrade::upgradesystem>& gains);
    void SetEquipItemData(const Item& item, EquipSystemItemData& row);
    void SetUpLabel();
    void SetStar(int32_t unit);
    void SetAttr(const Ref<upgrade::upgradesystem>& gains);
    void showStrength(int32_t row, const Text& strength, const Text& gain);
    void SetSuccess(int32_t failCount);
    void SetPerfectFu();
    void SetStullf();
    void SetStullf(const Item& item);
    void FreshNum();
    void SetMaxState(const Item& item);
    void SetRedPoint();
    void OnRefreshRedPoint();
    // Returns how many the bag holds besides the item itself.
    int32_t CountItemNum(int32_t typeId, const Item& item);
    int32_t InYBShopPrice(int32_t id);

    // strengthen_effects.cpp
    void PlayEffect(bool isSuc);
    void PlayCritEffect(const Text& text);
    void ReSetEffect();
    void CritEffectFinished();

    // strengthen_for_scripts.cpp: only scripts use these.
    void FRESH_RED_POINT();
    void SetRedList(int32_t t);
    void SetMAxList(const Item& item);
    void SetBarCost(int32_t talkid, bool fullexp);
    void BarAnim();
    void PlayAnim();
    bool CheckIsShop(int32_t id);
    int32_t InShopPrice(int32_t id);
    void SetMequipData();
    void SetStarEffect();

    Item mTargetEquip;
    int32_t CostTypeID = 0, CostNum = 0;
    int32_t perTypeId = 0, perNum = 0;  // the material that makes a step sure
    bool isRedpoint = false;            // whether the bag holds enough of the first material
    bool mIsUpStar = false;  // whether the next information plays the effect of a new star

private:
    static bool isAtTop(const Item& item);
    static Ref<upgradesys_luaDB> stepOf(const Item& item);

    void bind() override;
    void OnStart();
    void OnDisable();
    void OnDestroy();
    void showList();
    void ChangeAutoState();
    Routine AutoSendMsg();
    void OnInformation(const Ref<upgrade::upgradesystem>& gains);
    void OnResult(const Ref<upgrade::upgraderesult>& result);

    ItemBox pieceBox() const;
    void showCost(const Text& consume);
    void showRedPointsFrom(int32_t stoneSteps);

    Routine lightStar(int32_t unit);
    void HideEffect();
    void stopStarEffect();

    // A piece is known by its position and its type, because the record of a position stays the
    // same when another piece comes to lie there.
    using Piece = std::pair<int32_t, int32_t>;
    Piece chosen() const;

    bool _AutoQH = false;
    int32_t chosenType = 0;
    // The failed steps of the chosen piece, or none before the server has told them.
    std::optional<int32_t> failures;
    AskedInTurn<Piece> asked;  // the pieces whose gains were asked for
    Piece stepped;             // the piece for which the last step was
    Ref<Node> noTipsGo;
    Ref<AttrButeTipData> tip;
    DeedSlot stepping;
    RoutineSlot automatic{this}, starSequence{this}, hideEffectCor{this};
    EffectSlot sucEff{this}, difEff{this}, starEffect{this};
    ListSlide slide{this, realSeconds};
};

}
