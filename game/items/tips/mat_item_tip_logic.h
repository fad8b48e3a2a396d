#pragma once

#include "items/tips/equip_tip_body.h"
#include "items/tips/mat_item_tip_data.h"
#include "ui/panels/view_logic.h"

namespace InterMsg {
struct EquipGemInfo;
struct InterItem;
struct InterItemDef;
struct InterSlave;
}
class PubPowerData;
class UI3DModel;
struct ButtonParam;
struct ChangedItem;
struct GodPowerEquipSuitDB;

namespace LogicLibrary {

// Fills the item tip. Features open it with an ItemTip (item_tip.h), which sends the event
// SHOW_TIP. Scripts can send this event too, with a map of these options:
//
//   typeid, interitem, slave   what to show: a type, a held item, a pet; one of them is needed
//   srcid                      the player who wears it, if that isn't the hero
//   buttons                    a list of ButtonParam; without it the tip tells the item's sources
//   closeGoto, closeBlackBg    by being there: no sources, no shade behind the tip
//   inbag                      by being there: a material tells how many are held
//   uipos                      where the tip stands
//   showsec, currentPetID      whether to compare with the worn piece, and with which pet's
//   level, curexp, maxexp      of a god-hood; secItemid, secLevel, secCurexp, secMaxexp beside it
//   isRefresh                  true: buttons and sources stay as they are
class MatItemTipLogic : public ViewLogic<MatItemTipData> {
public:
    using Item = Ref<InterMsg::InterItem>;
    using Def = Ref<InterMsg::InterItemDef>;
    using GemInfo = Ref<InterMsg::EquipGemInfo>;

    static constexpr const char* SHOW_TIP = "MatItemTip_Show_Tip";
    // The size of the empty box that lists the item's sources.
    static constexpr int32_t bgStartWidth = 162, bgStartHeight = 85;

    MatItemTipLogic();

    // mat_item_tip_logic.cpp: opening and closing.
    void Show_Tip(const ValueMap& data);
    void Close_Tip();
    void BackLogin();
    void Process_Item_Change(const ChangedItem& change);
    void InitDefault();
    void MatItemTip_mObj_Show();
    void MatItemTip_mObj_Hide();
    bool IsPosInRole(int32_t pos);  // whether the hero or a pet wears what lies there

    // tip_buttons.cpp: the buttons and the sources beside the tip.
    void MatItemTip_InitButtons(const ValueMap& data);
    void InitGuide();
    void Show_Goto();
    void Close_Goto();
    void ShowGotoItemPath();
    void ClearButton();
    void ReGridButton();

    // tip_header.cpp: fills the lines at the top of every body, if there is a definition.
    void SetTitle(const Ref<Label>& label, const Def& def, const Item& item);
    void SetQua(const Ref<Sprite>& sprite, const Def& def);
    void InitQuaSpr(const Ref<Sprite>& sprite, const Def& def);
    void InitQuaSprite(const Ref<Sprite>& sprite, int32_t quality);
    void SetICON(const Ref<TextureWidget>& texture, const Def& def);
    void SetItemType(const Ref<Label>& label, int32_t typeId, const Def& def);
    void SetUseLevel(const Ref<Label>& label, const Def& def, const Item& item);
    void SetBasicCom(const Ref<Label>& label, const Def& def, const Item& item);
    void SetMultCom(const Ref<Label>& label, const GemInfo& geminfo, const Def& def,
                    const Item& item);
    void SetRemainTime(const Ref<Label>& label, const Item& item);
    void SetDressTip(const Ref<Node>& mark, const Item& item);

    // material_tip.cpp
    void SetMatTip(bool showNum, const Text& level);
    void SetItemNum(const Ref<Label>& label, int32_t typeId, const Item& item);
    void SetIterDesp(const Ref<Label>& label, const Def& def, int32_t level);
    void ShowMaterialItemModel();
    void ClearMatTip();

    // dragon_ball_tip.cpp
    void ShowDragonGodItemInfo(const ValueMap& data);
    void SetDragonGodItemTitle(const Ref<Label>& title, const Def& def, const Item& item);
    void ShowDragonGodBasicAttr(int32_t typeId);
    void ShowDragonGodOtherAttr(int32_t typeId);
    void ShowDragonGodQuaBg(const Item& interItem);
    List<Ref<ButtonParam>> ShowDragonGodRightBtn(const Item& item);

    // equipment_tip.cpp
    void SetmainEquipTip(int32_t level);
    void SetSecEquipTip(const ValueMap& data);
    void ClearmainEquipTip();
    void ClearSecEquipTip();
    // Stacks the sections that are shown, and returns the height of them all.
    int32_t SetObjPosDrag(const List<Ref<Node>>& objs, const Ref<ScrollView>& scrollView,
                          const Ref<Label>& special, const Ref<Label>& basic,
                          const Ref<Label>& plug, const Ref<Label>& refine, const Item& item);
    // Returns the height of the sections before `index`.
    int32_t GetTotalHeight(const List<int32_t>& heights, int32_t index);

    // attribute_sections.cpp: each method shows its `parent` only if the section has a text.
    void SetSpecialAtt(const Ref<Node>& parent, const Ref<Label>& label, const Def& def,
                       const Item& item);
    void SetBasicAtt(const Ref<Node>& parent, const Ref<Label>& label, const Def& def,
                     const Item& item);

    // craft_sections.cpp: how the player has improved a piece.
    void SetUpGradeStar(const Ref<Node>& parent, const List<Ref<Sprite>>& stars, const Def& def,
                        const Item& item);
    void SetExcellentAttr(const Ref<Node>& parent, const Ref<Node>& starGo, const Ref<Label>& label,
                          const Def& def, const Item& item);
    void SetPlugAtt(const Ref<Node>& parent, const Ref<Label>& label, const Ref<Label>& title_lab,
                    const Def& def, const Item& item);
    // A wash flag is attribute * 10000 + level, and 1000 more for a special slot.
    Text GetPlugType(int32_t flag);
    Text GetmTip(int32_t flag, int32_t maxlevel);
    int32_t GetmLevel(int32_t flag);
    void SetGemHole(const Ref<Node>& parent, const Ref<Node>& tip, const Ref<Node>& gem,
                    const List<Ref<Node>>& lockobj, const List<Ref<TextureWidget>>& gemicon,
                    const List<Ref<Label>>& gemlabel, const GemInfo& geminfo, const Item& item);

    // suit_sections.cpp
    void SetSuitAttr(const Ref<Node>& suit_go, const Ref<Table>& item_tb,
                     const Ref<Label>& suit_name_lab, const Def& def, const Item& it);
    void LoadGodPowerEquipSuitDB();
    void SetGodPowerEquipSuitAttr(bool is_main);

    // tip_for_scripts.cpp: what only scripts call. An attribute is a map of "name" and "value".
    int32_t GetStarEquipPower(const Def& value, const Def& wearedItemDef);
    Map<int32_t, ValueMap> GetStarEquipAttrValue(const Def& value, const Def& wearedItemDef);
    ValueMap GetEquipValue(const Text& name, int64_t starvalue, int64_t equipvalue);
    float GetPowerByAttr(const Text& name, float value);
    Text ScoreToLevel(int32_t score);
    void LoadEffect(const Text& effectName, const Ref<Node>& parent, const Ref<Sprite>& centre,
                    const Callback<Ref<Node>>& loadDone);
    void ChangeQuaEffectColor(const Ref<Node>& effect, int32_t quality);
    void ClickRefineBtn(const Ref<Node>& go);
    void SetDragonGodTip();

    // The shown item, and the worn piece beside it. If only a type is shown, the item is none.
    int32_t srcID = -1;
    int32_t mainTypeID = 0, secTypeID = 0;
    Item mainItem, secItem;
    Def mainItemDef, secItemDef;
    GemInfo mainGemInfo, secGemInfo;
    Ref<InterMsg::InterSlave> mSlave;

    List<Ref<MatTipButtonData>> AllButtons;  // the buttons that are shown
    List<Ref<MatTipGotoItemData>> AllGotoButtons;
    Ref<PubPowerData> pubPowerData;
    Ref<UI3DModel> ui3DModel;
    Map<Text, Ref<GodPowerEquipSuitDB>> godPowerEquipSuitDBDic;  // by "system_phase_isSpecial"

    Text green, red, defaultColor;
    List<Text> StarName;  // the sprites of the stars, by tens of levels; the last is the unlit star
    List<int32_t> rolePos;

private:
    enum class Body { None, Material, DragonBall, Equipment };

    void bind() override;
    void OnDestroy();
    bool takeItem(const ValueMap& data);
    void forgetItem();
    void showBody(const ValueMap& data);

    void showButtons(const List<Ref<ButtonParam>>& buttons);

    Text neededLevel(const Def& def) const;

    void showPetCard(const InterMsg::InterSlave& pet);
    void showMaterial(const ValueMap& data);
    void showFashionStars();
    void placeMaterial();

    void showEquipment(const ValueMap& data);
    bool findComparedPiece(const ValueMap& data);
    void fitBodies(bool compares);
    int32_t wornPosition(const ValueMap& data) const;
    bool compareWith(int32_t typeId);
    void showHeader(const EquipTipBody& body, const Def& def, const Item& item);
    void showSections(const EquipTipBody& body, const Def& def, const Item& item,
                      const GemInfo& gems);
    void showGodHood(const EquipTipBody& body, const Def& def, int32_t level);
    void showGodHoodProgress(const EquipTipBody& body, int32_t level, const Text& exp,
                             const Text& maxExp);
    EquipTipBody bodyWith(const Ref<Label>& label) const;
    Text washLines(const Def& def, const InterMsg::InterItem& item);

    Body shownBody = Body::None;
    bool isOwnItem = false;  // false for an item from a chat link or the auction
};

}
