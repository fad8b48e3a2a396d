#pragma once

#include "core/custom_behavior.h"
#include "core/model_manager.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}
namespace InfiniteResourse {
struct OpenPanel;
struct UpdateSiglePanel;
}
namespace SupporResPavilion {
struct ItemNode;
struct S_C_BuyItem;
struct S_C_OpenPanel;
}

// A good of the resource-support pavilion.
class SupportResourceGeItemData : public CustomBehavior {
public:
    void InitShowInfo(int32_t id, const Ref<SupporResPavilion::ItemNode>& record);
    void BuyClick();

    int32_t GetSelfId() const;  // the key of the good in supporResPavilionDB
    Ref<SupporResPavilion::ItemNode> GetSelfItemNode() const;  // none before the first purchase

    Ref<Label> title_lbl, itemName_lbl, buyTimes_lbl, money_lbl;
    Ref<Sprite> moneyIcon_spr;
    Ref<Node> item_tf;

    int32_t selfId = 0;
    Ref<SupporResPavilion::ItemNode> selfItemNode;

private:
    void SetBuyTimesInfo();
};

// The resource-support pavilion. Its goods open with the player's stars, which the infinite gifts
// bring him.
class SupportResourceGePanelData : public CustomBehavior {
public:
    void CloseClick();

    Ref<ScrollView> item_sv;
    Ref<Grid> item_grid;
    Ref<SupportResourceGeItemData> itemBlueprint;

protected:
    void onCreate() override;

private:
    void InitPanelShow(const Ref<SupporResPavilion::S_C_OpenPanel>& pavilion);
    void ReceiveBuyItem(const Ref<SupporResPavilion::S_C_BuyItem>& bought);
    void giftChanged();
};

namespace LogicLibrary {

// The requests and replies of the pavilion and of the infinite gifts.
class SupportResourceGePanelLogic : public ModelBase {
public:
    void RequestOpenPanel();
    void RequestBuyItem(int32_t id, int32_t buyNum);
    void ReceiveOpenPanel(const Ref<SupporResPavilion::S_C_OpenPanel>& pavilion);
    void ReceiveBuyItem(const Ref<SupporResPavilion::S_C_BuyItem>& bought);

    void RequestOpenInfiniteResoursePanel();
    void RequestGetInfiniteResourseEveryAward(int32_t id);
    void RequestGetInfiniteResourseFreeActive();
    void ReceiveOpenInfiniteResoursePanel(const Ref<InfiniteResourse::OpenPanel>& gifts);
    void
    ReceiveInfiniteResourseUpdateSiglePanel(const Ref<InfiniteResourse::UpdateSiglePanel>& gift);

    int32_t nPlayerStar = 0;  // as the server last told it

    static constexpr const char* SupportResourceGePanelLogic_ReceiveOpenPanel =
        "SupportResourceGePanelLogic_ReceiveOpenPanel";
    static constexpr const char* SupportResourceGePanelLogic_ReceiveBuyItem =
        "SupportResourceGePanelLogic_ReceiveBuyItem";
    static constexpr const char* InfiniteResoursePanel_OpenPanel =
        "InfiniteResoursePanel_OpenPanel";
    static constexpr const char* InfiniteResoursePanel_UpdateSiglePanel =
        "InfiniteResoursePanel_UpdateSiglePanel";
};

}
