#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
}
namespace Mount {
struct S_C_AttrElixirPanel;
}
namespace Wing {
struct S_C_AttrElixirPanel;
}
class AttributeRow;

// The panel that tells how many attribute elixirs a mount or a wing has had, how many it may have,
// and what they give. Its close button only sends an event, and the page that opened the panel
// hides it.
class AttributeAddItemUsedPanelData : public BQBaseData {
public:
    enum System { OfWing = 1, OfMount = 2 };

    // Shows the panel over the page that the holder belongs to. The panel is made once and then
    // kept.
    static void open(Ref<AttributeAddItemUsedPanelData>& panel, const Ref<Node>& holder,
                     const Ref<AttributeAddItemUsedPanelData>& blueprint);
    void InitData(int32_t type, int32_t phase);
    void GotoUseClick();  // opens the bag
    void CloseClick();

    Ref<ScrollView> desp_sv, attr_sv;
    Ref<Label> desp_lbl;
    Ref<Grid> attr_grid;
    Ref<AttributeRow> CommonAttrItem_pref;
    Ref<Node> none_tf;  // says that nothing was taken yet

protected:
    void onCreate() override;

private:
    void showMounts(const Ref<Mount::S_C_AttrElixirPanel>& told);
    void showWings(const Ref<Wing::S_C_AttrElixirPanel>& told);
    template<class Row>
    void learnLimits(const Map<int32_t, Ref<Row>>& table) const;
    template<class Row, class Message>
    void RefreshPanel(const Map<int32_t, Ref<Row>>& table, const Ref<Message>& data) const;
    Text lineOf(int32_t itemId, int32_t used) const;

    int32_t curPhase = 0;
    // How many elixirs are allowed, by item and then by phase.
    Map<int32_t, Map<int32_t, int32_t>> phaseLimitNumDic;
};
