#pragma once

#include "core/model_manager.h"
#include "net/changed_item.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
namespace InterMsg {
struct InterItem;
struct InterItemDef;
}
namespace SpiritEquip {
struct S_C_PurifySuccessInfo;
struct S_C_SpiritEquipAllAttr;
struct S_C_SpiritEquipHoleInfo;
}
struct spirit_equip_purify_consumeDB;

namespace LogicLibrary {

// Spirit equipment: each piece has attributes of its own, and adds a share of the ordinary piece
// that is worn in the slot it belongs to. This knows which of its places are open, and the best
// piece in the bag for each.
class SpiritEquipPanelLogic : public ModelBase {
public:
    using InterItem = InterMsg::InterItem;
    using InterItemDef = InterMsg::InterItemDef;

    // Where a cell shows a piece.
    enum class SpiritEquipItemType { InBag, Using, Refine, Preview, RefineUsing };

    // Events.
    static constexpr const char* SpiritEquipPanelData_UpIconClick =
        "SpiritEquipPanelData_UpIconClick";
    static constexpr const char* SpiritEquipPanelData_UpdateAllAttr =
        "SpiritEquipPanelData_UpdateAllAttr";
    static constexpr const char* SpiritEquipPanelRefineData_LeftItemClick =
        "SpiriteEquipPanelRefineData_LeftItemClick";
    static constexpr const char* SpiritEquipRefinePanelData_RefineResult =
        "SpiritEquipRefinePanelData_RefineResult";

    static List<int32_t> spiritEquipPos;  // where its eight pieces are worn

    void Init() override;
    void Dipsose() override;

    // The server's answers.
    void UpdateAllAttrMsg(const Ref<SpiritEquip::S_C_SpiritEquipAllAttr>& summary);
    void RefineResultMsg(const Ref<SpiritEquip::S_C_PurifySuccessInfo>& result);
    void UpdateActivePos(const Ref<SpiritEquip::S_C_SpiritEquipHoleInfo>& holes);

    // Places.
    int32_t CheckSpiritEquipPos(int32_t pos);        // its number, from 0, or -1
    int32_t ChangeSpiritEquipPos(int32_t pos);       // the ordinary slot: -4 for 6004
    int32_t GetSpiritEquipFirstTypeId(int32_t pos);  // the least piece for it, or -1
    Ref<InterItem> GetInterItem(int32_t pos);
    bool CheckPosIsActived(int32_t pos);
    bool CheckCanEquip(int32_t typeId);  // the hero has been reborn often enough
    void openBosses();                   // who drop the pieces

    // Purifying.
    void ClickRefineSpiritEquip();  // opens its page
    Ref<spirit_equip_purify_consumeDB> purifyCost(const Ref<InterItem>& piece);
    bool IsHighest(const Ref<InterItem>& piece);
    bool CheckRefineLevelByLevel_Add(int32_t need_level);  // the hero has it; nobody has 0
    bool canRefine(const Ref<InterItem>& piece);

    // best_pieces.cpp: which piece of the bag to wear, and the red points.
    List<Ref<InterItem>> piecesInBag();
    void InitBestSpiritEquip();
    bool RefreshBagBestDic(const Ref<InterItem>& changeItem);  // it is the best for its place now
    bool CheckHasBetter(int32_t pos);
    bool beatsWorn(const Ref<InterItem>& piece);
    bool isWorthMoreThanWorn(const Ref<InterItem>& piece);  // whether he can wear it yet or not
    void UseSpiritEquip(int32_t pos, int32_t typeId);
    bool CheckCanRefine();
    bool CheckCanUseRedPoint();
    bool CheckHasEnoughDecompose();

    Map<int32_t, bool> activePosDic;          // the places that the server has told of
    Map<int32_t, Ref<InterItem>> bagBestDic;  // by place, none without a fitting piece
    Map<int32_t, bool> equipUpDic;            // by place: it beats what is worn there
    List<int32_t> refineMaterialList;

    // decomposing.cpp: the pieces are copies of what the player saw. What has changed by the time
    // he confirms stays.
    void OneKeyDecomposeSpiritEquip(const List<Ref<InterItem>>& decomposeList,
                                    const Callback<>& ClickDecomposeCallback);
    void DecomposeSpiritEquip(const Ref<InterItem>& piece);
    bool CheckDecomposeNeedShowTip(int32_t quality, int32_t purify);

    // spirit_power.cpp
    int32_t GetRefineId(int32_t subType, int32_t phase, int32_t quality, int32_t purify);
    int64_t GetSpiritEquipPower(const Ref<InterItem>& item, bool isBase);  // the base is unpurified
    int64_t GetSortValue(const Ref<InterItem>& mInterItem);        // by which pieces compare
    int64_t GetSpiritEquipBasicCom(const Ref<InterItemDef>& def);  // without the share
    int32_t GetSpiritEquipAttrValue(int32_t spiritPos, float scale, int32_t attrType);
    int32_t GetInterItemAttrValue(const Ref<InterItemDef>& def, int32_t attrType);
    int64_t GetSpiritEquipAttrFixedValue(int32_t baseAttrType, int32_t fixedAttrType,
                                         int64_t fixAttrValue);

    // The texts of its tip.
    List<Text>
    GetTipSpiritEquipAttrDesp(const Ref<InterItem>& it);  // the shares, and what they give
    Text GetTipSpiritEquipBasicAttr(const Ref<InterItemDef>& def, const Ref<InterItem>& interItem);
    Text GetTipSpiritEquipSpecialAttr(const Ref<InterItemDef>& def,
                                      const Ref<InterItem>& interItem);
    static Text GetSpiritEquipQualityStr(int32_t quality);

    // drawing.cpp: the widgets of a cell. Without an item they are those of an empty one.
    void ShowUpgrade(int32_t purify, const Ref<Label>& mUpgradeLabel);
    void SetItemQua(const Ref<InterItem>& mInterItem, const Ref<Sprite>& iconBgSpr,
                    const Ref<Label>& iconNameLabel, SpiritEquipItemType type);
    void SetIcon(const Ref<InterItemDef>& mInterItemDef, const Ref<TextureWidget>& icon_tex,
                 int32_t pos);

private:
    void RefreshEquipItem(const ChangedItem& change);
    bool isCandidateAt(int32_t bagPosition);
};

}

inline Ref<LogicLibrary::SpiritEquipPanelLogic> spiritEquipment()
{
    return ModelManager::Get<LogicLibrary::SpiritEquipPanelLogic>();
}
