/*
 * Draws one place of the trigram array and passes its clicks on. The method show collects the
 * state, the table row and the worn talisman from the logic, sets the frame, picture and marks
 * from them, and leaves the talisman itself to showTalisman. The clicks use the trigram that show
 * stored, so show has to run before them.
 */
#include "growth/talismans/trigram_slot.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "growth/talismans/talisman.h"
#include "growth/talismans/talisman_cells.h"
#include "growth/talismans/talisman_picker.h"
#include "messages/Wing.h"
#include "tables/GossipArrayDB.h"
#include "tables/itemdefDB.h"
#include "ui/panels/ui_manager.h"

using Logic = WingLianLingPanelLogic;

void TrigramSlot::show(int32_t trigram)
{
    gua = trigram;
    const Logic::Gua state = ModelManager::Get<Logic>()->GetGwUpPanelItemData(gua);
    // A trigram without a state is drawn as level 1, so the slot can still name the player level
    // that opens it.
    const int32_t level = state ? state->nLevel : 1;
    const Ref<GossipArrayDB> row = Logic::GetGossipArrayDB(gua, level);
    const bool isOpen = Logic::GuaItemIsOpen(row);
    // On a closed trigram worn stays null, so the slot is drawn as empty.
    const Logic::Talisman worn = isOpen ? Logic::GetLianLingItemData(gua) : nullptr;

    frame_spr->setSpriteName(isOpen ? "head_kuang01" : "head_kuang04");
    frame_spr->node()->setActive(!worn);
    add_btn->setActive(isOpen && !worn);
    lock_spr->setActive(!isOpen);
    // An open trigram has a row, because GuaItemIsOpen refuses null. The closed branch has to
    // check for it.
    if (isOpen)
        attr_lbl->setText(Global::GetTip(
            "WingLianLing_Tip_14", Logic::AttrValueGetPercent(BQUtil::ParseInt(row->_attributes))));
    else
        attr_lbl->setText(row ? Global::GetTip("WingLianLing_Tip_2", row->_open_level) : "");

    const bool isLit = Logic::GuaIsActive(worn);
    // The places in the list of pictures are 0 for closed, 1 for open and 2 for lit.
    icon_btn->setSpriteName(Logic::guaSprite(gua, isLit ? 2 : isOpen ? 1 : 0, level));
    chain.show("lianling_guaxiang_effect", icon_btn, isLit);
    redPoint_go->setActive(isOpen && !isLit &&
                           (worn ? Logic::GuaIsCanActive(worn) : Logic::IsHaveLingFu()));
    showTalisman(worn);
}

void TrigramSlot::showTalisman(const Ref<LianLingItemData>& worn)
{
    talisman->node()->setActive(bool(worn));
    // The slot may have shown a glowing talisman before, so its effect has to be hidden too.
    if (!worn)
        return quality.hide();
    talisman->InitShow(worn, true);
    const Ref<itemdefDB> row = worn->row();
    // An unknown item gets grade 0 and so no glow.
    const int32_t grade = row ? row->_quality : 0;
    constexpr int32_t orange = 4, red = 5;
    quality.show(grade == red ? "lianling_red_effect" : "lianling_orange_effect", glow_spr,
                 grade == orange || grade == red);
}

void TrigramSlot::AddClick()
{
    // The trigram is copied into the answer, so the talisman goes to the one for which the choice
    // was opened, even if the slot shows another by then.
    WingLingFuSelectPanelData::open(gua, [gua = gua](int32_t position) {
        if (Logic::GetLianLingItemData(gua))  // another talisman hangs there by now
            Global::Alert("WingLianLing_Tip_21", true);
        else
            ModelManager::Get<Logic>()->wear(position, gua);
    });
}

void TrigramSlot::IconClick()
{
    // Without a state, the window would have no details to show for this trigram.
    if (ModelManager::Get<Logic>()->GetGwUpPanelItemData(gua))
        UIManager::Open("gwuplvpanel", gua, 1000);
}
