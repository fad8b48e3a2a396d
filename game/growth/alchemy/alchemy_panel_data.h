/*
 * Declares the furnace's page, which draws what AlchemyPanelLogic knows about the chosen elixir.
 * The click handlers hand work to that logic, and its messages bring the page to draw again. The
 * private state covers only the choice, what was last drawn, and the effects and redraws in
 * progress.
 */
#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "growth/alchemy/alchemy_panel_logic.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class ScrollView;
}
class AlchemyItemData;
class AlchemySpiritItemData;
class AttributeRow;
class PubPowerData;
struct alchemy_base_infoDB;

// The page of the furnace. It shows the chosen elixir among its medicine souls, with its inner pill
// in the middle.
class AlchemyPanelData : public CustomBehavior {
public:
    void ClickOnekeyAlchemy();
    void ClickExtraction();
    void ClickHelp();

    Ref<Grid> downPanel_grid;
    Ref<ScrollView> panel_sv;
    Ref<AlchemyItemData> Go_AlchemyItem;

    // The records fill these in order, and widgets without a record are hidden.
    List<Ref<AlchemySpiritItemData>> spirits;  // the medicine souls around the furnace
    Ref<Sprite> centerEffectParent_tf;
    Ref<Node> innerDanParent_tf;
    Ref<Label> innerDanSchedule_lbl;
    Ref<Grid> starPanet_grid;
    Ref<Sprite> star_pref;

    Ref<Label> elixir_lbl, alchemyExplan_lbl;
    Ref<Node> notUnlockTip_spr;
    Ref<Grid> attr_grid;
    Ref<AttributeRow> attribute_pref;
    Ref<Node> powerParent_tf;
    Ref<PubPowerData> Go_PubPowerPre;
    Ref<Node> onekey_btn, extraction_btn, oneKeyRedPoint_go, extractionBtnRedPoint_spr;
    Ref<Node> yimanjie_go;

protected:
    void onCreate() override;

private:
    using Logic = LogicLibrary::AlchemyPanelLogic;

    void Ask();
    void SelectPriorityItem();
    void choose(int32_t id);
    void redrawSoon();
    void FreshPanel();
    void showList();
    void SetAttributes(const Logic::Elixir& elixir);
    void MakeSpirititems(const Logic::Elixir& elixir);
    void MakeInnerDanItem(const Logic::Elixir& elixir);
    void showStars(const Logic::Elixir& elixir, int32_t most);
    void showButtons(const Logic::Elixir& elixir);

    // 0 until an elixir is chosen, by the page or by the player.
    int32_t chosenId = 0;
    bool hasChosen = false;  // whether the player himself has chosen an elixir
    // The elixir and star level of the last draw, which showStars compares with the new ones to
    // notice a won star.
    int32_t shownId = 0, shownLevel = 0;
    Ref<PubPowerData> mPubPowerData;
    EffectSlot centre{this}, starWon{this};
    // News handlers request FreshPanel through this slot, while a choice calls it directly.
    RefreshSlot redraw{this, &AlchemyPanelData::FreshPanel};
};
