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

// Knows the rules of spirit equipment, which of its places are open, and the best piece in the bag
// for each place. A spirit piece has attributes of its own. It also adds a share of the ordinary
// piece that is worn in the slot to which it belongs.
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
    static constexpr const char* placesTold = "SpiritEquipPanelLogic_PlacesTold";

    static List<int32_t> spiritEquipPos;  // the positions of the eight worn pieces

    void Init() override;
    void Dipsose() override;

    // The server's answers.
    void UpdateAllAttrMsg(const Ref<SpiritEquip::S_C_SpiritEquipAllAttr>& summary);
    void RefineResultMsg(const Ref<SpiritEquip::S_C_PurifySuccessInfo>& result);
    void UpdateActivePos(const Ref<SpiritEquip::S_C_SpiritEquipHoleInfo>& holes);

    // Places.
    int32_t CheckSpiritEquipPos(int32_t pos);   // the place's number, from 0, or -1
    int32_t ChangeSpiritEquipPos(int32_t pos);  // the slot to which it belongs, such as -4 for 6004
    int32_t GetSpiritEquipFirstTypeId(int32_t pos);  // the type of the least piece for it, or -1
    Ref<InterItem> GetInterItem(int32_t pos);
    bool CheckPosIsActived(int32_t pos);
    bool CheckCanEquip(int32_t typeId);  // whether the hero has been reborn often enough
    void openBosses();                   // opens the page of the bosses that drop the pieces

    // Purifying.
    void ClickRefineSpiritEquip();  // opens the page for purifying
    Ref<spirit_equip_purify_consumeDB> purifyCost(const Ref<InterItem>& piece);
    bool IsHighest(const Ref<InterItem>& piece);
    // Returns whether the hero has this level. For 0 this is false.
    bool CheckRefineLevelByLevel_Add(int32_t need_level);
    bool canRefine(const Ref<InterItem>& piece);

    // best_pieces.cpp: which piece of the bag to wear, and the red points.
    List<Ref<InterItem>> piecesInBag();
    void InitBestSpiritEquip();
    // Notes a piece that is the best for its place now. Returns false if it isn't.
    bool RefreshBagBestDic(const Ref<InterItem>& changeItem);
    bool CheckHasBetter(int32_t pos);
    bool beatsWorn(const Ref<InterItem>& piece);
    bool isWorthMoreThanWorn(const Ref<InterItem>& piece);  // even if the hero can't wear it yet
    void UseSpiritEquip(int32_t pos, int32_t typeId);
    bool CheckCanRefine();
    bool CheckCanUseRedPoint();
    bool CheckHasEnoughDecompose();

    Map<int32_t, bool> activePosDic;          // whether a place is open, as the server has told
    Map<int32_t, Ref<InterItem>> bagBestDic;  // the best piece in the bag for a place, or none
    Map<int32_t, bool> equipUpDic;            // whether that piece is better than the worn one
    List<int32_t> refineMaterialList;

    // decomposing.cpp: decomposes pieces. These are copies of what the player saw. A piece that has
    // changed by the time he confirms isn't decomposed.
    void OneKeyDecomposeSpiritEquip(const List<Ref<InterItem>>& decomposeList,
                                    const Callback<>& ClickDecomposeCallback);
    void DecomposeSpiritEquip(const Ref<InterItem>& piece);
    bool CheckDecomposeNeedShowTip(int32_t quality, int32_t purify);

    // spirit_power.cpp
    int32_t GetRefineId(int32_t subType, int32_t phase, int32_t quality, int32_t purify);
    // Returns the power of a piece. With isBase it leaves out what purifying adds.
    int64_t GetSpiritEquipPower(const Ref<InterItem>& item, bool isBase);
    // Returns the value by which pieces are compared.
    int64_t GetSortValue(const Ref<InterItem>& mInterItem);
    // Returns the power of a piece's own attributes, without the share.
    int64_t GetSpiritEquipBasicCom(const Ref<InterItemDef>& def);
    int32_t GetSpiritEquipAttrValue(int32_t spiritPos, float scale, int32_t attrType);
    int32_t GetInterItemAttrValue(const Ref<InterItemDef>& def, int32_t attrType);
    int64_t GetSpiritEquipAttrFixedValue(int32_t baseAttrType, int32_t fixedAttrType,
                                         int64_t fixAttrValue);

    // The texts for the tip of a spirit piece. The first method returns the shares in percent, and
    // the amounts that they give.
    List<Text> GetTipSpiritEquipAttrDesp(const Ref<InterItem>& it);
    Text GetTipSpiritEquipBasicAttr(const Ref<InterItemDef>& def, const Ref<InterItem>& interItem);
    Text GetTipSpiritEquipSpecialAttr(const Ref<InterItemDef>& def,
                                      const Ref<InterItem>& interItem);
    static Text GetSpiritEquipQualityStr(int32_t quality);

    // drawing.cpp: fills the widgets of a cell. Without an item the cell is shown as empty.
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
