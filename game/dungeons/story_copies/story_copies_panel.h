#pragma once

#include "core/time/answer_slot.h"
#include "dungeons/experience/pub_sweep_panel_data.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/questions.h"

namespace StoryCopy {
struct Msg_S2C_GetCopyDetailInfo;
struct Msg_S2C_GetCopyShortInfoList;
}
class JuQingPanelData;
struct story_copy_configDB;

// The card of one story copy, with what the panel's buttons do for it.
class JuQingItemData : public Component {
public:
    void GetData(const Ref<story_copy_configDB>& data, const Ref<JuQingPanelData>& target,
                 int32_t index);
    void showDemands();                 // the demands that the hero meets are green
    void Show_lock_go(int32_t Ishide);  // 1 hides the lock, 0 shows it
    void ShowDetalPanel();
    void BuyTime();  // enters the copy, and buys an entry if none is left
    void SaoDang();

    void OpenVipPanel();
    void ChongZhiPanel();  // opens the panel where diamonds are bought

    int32_t ID = 0, need_level = 0;
    bool isFirstClick = true;

    Ref<TextureWidget> Bg;
    Ref<Label> mName, level_lbl, power_lbl, tip_lbl;
    Ref<Sprite> tip_spr;
    Ref<Node> lock_go;

private:
    bool CheckCanBuy();
    void OpenVIPPanel();
    void Sure_Enter();
    int32_t entryPrice() const;  // 0 if an entry is left
    int32_t priceForMore() const;
    QuestionNow questionAbout(const char* words, int32_t (JuQingItemData::*price)() const) const;
    Ref<OldSweepParam> sweepOffers();
    void SweepFree(int32_t cost);
    void SweepScale(int32_t cost, float scale);
    void Sure_SaoDang();
    void Sure_SaoDang_Scale();
    void requestSweep(int32_t request);

    Ref<story_copy_configDB> row;
    Ref<JuQingPanelData> mTarget;
    int32_t mIndex = 0;
    List<Ref<CommonAwardInfo>> awardList;
};

// The page of the story's copies. They are dungeons for one player, and can be swept once they are
// cleared.
class JuQingPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void EnterButtonClick();
    void SweepButtonClick();
    void Close();

    void select(int32_t index, const List<Ref<CommonAwardInfo>>& awards);
    void requestList();
    void CToS_Msg();  // asks for the details of the selected copy
    void OpenSweepPanel(int32_t configId, const Ref<OldSweepParam>& param);

    bool showBuySure = true, showSweepSure = true;  // whether the player is asked before he pays
    int32_t restEnterTimes = 0, buyTimes = 0;       // entries and purchases left today
    int32_t buyPrice = 0;                           // the price of the next entry
    int32_t buyNeedVip = 0;
    DeedSlot entering;

    Ref<JuQingItemData> mFuBenItem;
    Ref<PubSweepPanelData> sweepPanelBlueprint;
    Ref<ScrollView> fuBenList_sv;
    Ref<ScrollBar> itemBar_sbar;
    Ref<Grid> mFuBenItemParent, awardGrid_grid;
    Ref<ScrollView> award_sv;
    Ref<Label> restCount_lbl, enterCost_lbl;
    Ref<Sprite> enterButton_btn;
    Ref<Node> selectrd_tf, costEnter_go, enterRedPoint_go, sweepRedPoint_go, sweepPanelTrans_tf;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void LoadJson();
    void CreateItem();
    void showList(const Ref<StoryCopy::Msg_S2C_GetCopyShortInfoList>& list);
    void UpdateSingleInfo(const Ref<StoryCopy::Msg_S2C_GetCopyDetailInfo>& msg);
    void updateCard(int32_t index, bool isCleared);
    void showEntries(const StoryCopy::Msg_S2C_GetCopyDetailInfo& details);
    void SetRestLabel(const Text& type, int32_t count, const Text& suffix);
    void SetPage(int32_t index);
    void JuQingPanelData_Sweep();
    void endStory();
    void showDemands();
    void levelChanged();
    void InitGuide();
    int32_t indexOfCopy(int32_t id) const;   // or -1
    Ref<JuQingItemData> cardToPlay() const;  // none before its entries are known

    List<Ref<JuQingItemData>> ItemList;
    int32_t nowShowId = -1;   // the selected card's index
    int32_t knownCopy = 0;    // the copy whose entries and price are shown
    int32_t clearIndex = -1;  // the index of the last card known to be cleared
    int32_t mOpenID = -1;
    bool IsJuQingSweep = false;
    Ref<PubSweepPanelData> sweepPanelData;
};
