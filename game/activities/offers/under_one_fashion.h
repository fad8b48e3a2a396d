#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "ui/kit/attribute_lines.h"

namespace GameActivity2 {
struct S_C_UnderOnePanel;
struct UnderOneFashion;
}
namespace engine {
class Grid;
class ScrollView;
class TextureWidget;
}

// A piece of fashion, with a button that leads to where the player gets it.
class UnderOneFashionData : public Component {
public:
    void InitData(const Ref<GameActivity2::UnderOneFashion>& fashion);
    void GotoUIClick();

    Ref<Node> hasGet_go, item_tf, gotoUI_btn;
    Ref<Label> goto_lbl, name_lbl;

private:
    Ref<GameActivity2::UnderOneFashion> record;
};

// The event 天下第一装: a player who has collected all its pieces of fashion gets a title.
class UnderOneFashionPanelData : public CustomBehavior {
public:
    void ShowAttrClick();
    void AttCloseClick();
    void CloseClick();

    Ref<Node> attrPanel_go, hasGet_go;
    Ref<Label> attrTitleName_lbl, title_lbl, time_lbl;
    Ref<TextureWidget> title_tex;
    Ref<ScrollView> fashionItem_sv, attr_sv;
    Ref<Grid> attr_grid, fashionItem_grid;
    Ref<AttributeRow> attrLine_pref;
    Ref<UnderOneFashionData> fashionItem_pref;

protected:
    void onCreate() override;

private:
    void Ask();
    void askSoon();
    void RefreshPanel(const Ref<GameActivity2::S_C_UnderOnePanel>& state);

    Ref<GameActivity2::S_C_UnderOnePanel> panelData;
    CountdownSlot timeLeft{this};
    RoutineSlot asking{this};
};
