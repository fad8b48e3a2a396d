#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace Wing {
struct C_S_SpiritSymbolFusionTransform;
struct gossipArrayData;
struct S_C_AttrElixirPanel;
struct S_C_GossipLevel;
struct S_C_RefineSpiritPanel;
struct S_C_RetOperate;
struct S_C_SpiritSymbolFusionTransform;
}
struct GossipArrayDB;
struct LianLingItemData;
struct refineSpirit_publicDB;

// Spirit refining: the eight trigrams of the wing, which grow by the experience of materials, and
// the talismans that hang in them. A trigram's id is the position of its talisman.
class WingLianLingPanelLogic : public ModelBase {
public:
    using Gua = Ref<Wing::gossipArrayData>;
    using Talisman = Ref<LianLingItemData>;

    static constexpr const char* WingLL_PanelInfo = "WingLL_PanelInfo";
    static constexpr const char* WingLL_UpLv_Refresh = "WingLL_UpLv_Refresh";
    static constexpr const char* operateBack = "OperateBack";
    // A talisman was remodelled.
    static constexpr const char* RefreshWingGzPanel = "RefreshWingGzPanel";
    static constexpr const char* RefreshWingRhPanel = "RefreshWingRhPanel";  // a talisman was fused
    static constexpr const char* S_C_AttrElixirPanel = "Wing_S_C_AttrElixirPanel";

    // Requests. One that changes something isn't sent while the player still waits for another of
    // its kind. Then decompose returns false.
    void askPanel();
    void askAttributes();                      // the page shows the answer
    void feed(int32_t gua, int32_t material);  // material 0: with all that the player holds
    void raise(int32_t gua);
    void wear(int32_t position, int32_t gua);
    void takeOff(int32_t position);
    bool decompose(int32_t position);
    void decomposeAll(const List<int32_t>& qualities);
    void transform(const Ref<Wing::C_S_SpiritSymbolFusionTransform>& wish);

    void ReceivePanelInfo(const Ref<Wing::S_C_RefineSpiritPanel>& panel);
    void ReceiveGossipLevelInfo(const Ref<Wing::S_C_GossipLevel>& result);
    void ReceiveRetOperate(const Ref<Wing::S_C_RetOperate>& result);
    void SpiritSymbolFusionTransform(const Ref<Wing::S_C_SpiritSymbolFusionTransform>& result);
    void UpdateAttrElixirPanel(const Ref<Wing::S_C_AttrElixirPanel>& panel);

    // talisman_rules.cpp: the talismans in the trigrams and in the bag. bagTalismans returns the
    // strongest first.
    static List<Talisman> bagTalismans();
    static Talisman GetLianLingItemData(int32_t position);  // none for an empty position
    static bool IsHaveLingFu();
    // Whether the other end of the talisman's chain holds the wanted talisman.
    static bool GuaIsActive(const Talisman& talisman);
    // Whether the bag holds a talisman that would close the chain.
    static bool GuaIsCanActive(const Talisman& talisman);
    int32_t GetWearGuaItemPosition() const;  // the first open trigram without a talisman, or 0
    static Text typeName(int32_t talismanType);

    // trigram_rules.cpp: the trigrams and their levels.
    Gua GetGwUpPanelItemData(int32_t gua) const;  // none until the server has told it
    static Ref<refineSpirit_publicDB> GetRefineSpirit_PublicDB();
    static List<int32_t> guaIds();  // in the order in which they are shown
    static Ref<GossipArrayDB> GetGossipArrayDB(int32_t gua, int32_t level = 1);
    // Returns the trigram's picture. The state is 0 for closed, 1 for open, and 2 for lit. A level
    // without a row has the picture of level 1.
    static Text guaSprite(int32_t gua, int32_t state, int32_t level = 1);
    static bool GuaItemIsOpen(const Ref<GossipArrayDB>& row);
    static bool GuaItemIsCanUpLevel(const Gua& gua);
    static bool GuaItemIsCanUpExp(const Gua& gua);  // also true for a closed trigram
    // Returns the experience for one need of the level. "need" is its place among the needs.
    static int32_t experienceOf(const Gua& gua, int32_t need);
    bool MainGoToGuaUpLvPanelBtnRpState() const;
    bool GuaIsAllGetToOpenCondition() const;
    int32_t GetGuaLevel() const;  // the level of the lowest trigram
    static Text AttrValueGetPercent(int32_t attrValue, int32_t decimalPlaces = 1,
                                    float multile = 100);

    List<Gua> guaZhengData;
    int32_t nCe = 0;          // fight power
    int32_t wingAttrAdd = 0;  // the bonus for the wing's attributes, in hundredths of a percent

private:
    enum Operation { Wear = 1, TakeOff, Decompose };

    bool operate(Operation kind, int32_t position, int32_t gua = 0,
                 const List<int32_t>& qualities = {});
    void grow(int32_t gua, int32_t kind, int32_t material);

    DeedSlot growing, operating, transforming;
};
