/*
 * Shows a talisman's details in a window and, if asked, buttons for what can be done with it. The
 * static open wraps the talisman and that wish into the parameter. Init stores the talisman first,
 * because the sections read it from the member, and then fills them. The tip shows the snapshot it
 * was given, so it closes when the item at that position changes instead of reading it again. Its
 * buttons close it before they act.
 */
#include "growth/talismans/talisman_tip.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/talismans/refining_logic.h"
#include "growth/talismans/talisman_cells.h"
#include "items/cells/item_cells.h"
#include "items/cells/item_tips_goto_btn_data.h"
#include "items/tips/mat_tip_button_data.h"
#include "items/tips/mat_tip_goto_item_data.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "tables/GossipArrayDB.h"
#include "tables/itemdefDB.h"
#include "tables/refineSpirit_publicDB.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using Attribute = LianLingItemData::Attribute;
using Logic = WingLianLingPanelLogic;

static constexpr const char* talismanTip = "llingitemtippanel";

// The trigram's number comes as text. Number 0 stands for a basic attribute, whose icon is hidden.
void LlItemTipAttrItemData::InitInfoShow(int32_t code, int64_t value, const Text& guaId)
{
    const int32_t gua = BQUtil::ParseInt(guaId);
    llItemTipAttr_lbl->setText(Global::GetTip("LlItemTip_3", Global::GetAttributeName(code),
                                              Global::GetAttributeNum(code, float(value))));
    guaIcon_spr->node()->setActive(gua != 0);
    guaIcon_spr->setSpriteName(Logic::guaSprite(gua, 1));
}

void LLingItemTipPanelData::open(const Ref<LianLingItemData>& talisman, bool showRightBtn)
{
    const auto options = make<LlingItemTipPanelData>();
    options->itemData = talisman;
    options->showIsRightBtn = showRightBtn;
    UIManager::Open(talismanTip, options, 1000);
}

void LLingItemTipPanelData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &LLingItemTipPanelData::itemChanged);
}

void LLingItemTipPanelData::itemChanged(const ChangedItem& change)
{
    if (talisman && change.position == talisman->mPosition)
        ClosePanel();
}

void LLingItemTipPanelData::Init(const Value& param)
{
    const auto options = param.to<Ref<LlingItemTipPanelData>>();
    if (!options || !options->itemData)
        return;
    talisman = options->itemData;
    showHead();
    showAttributes(baseAttr_grid, talisman->basic);
    showAttributes(fuJiaAttr_grid, talisman->auxiliary);
    fuJiaAttr_go->setActive(!talisman->auxiliary.empty());
    showChain();
    ShowGoToPanelInfo(talisman->typeId);
    if (options->showIsRightBtn)
        showButtons();
    // The height depends on what the grids hold, so it's measured after they are filled.
    layOut();
}

void LLingItemTipPanelData::showHead()
{
    showItem(itemIcon_tf, talisman->typeId, 0, [](ItemParam& icon) { icon.CanClick = false; });
    showTalismanStars(stars, *talisman);
    itemName_lbl->setText(talisman->name());
    rolename_lbl->setText(Global::GetTip("LlItemTip_1", talisman->nCe));
    if (const Ref<itemdefDB> row = talisman->row()) {
        typeDesc_lbl->setText(row->_type_desp);
        condition_lbl->setText(Global::GetTip("LlItemTip_2", row->_need_level));
    }
}

void LLingItemTipPanelData::showAttributes(const Ref<Grid>& grid, List<Attribute> attributes)
{
    // Only the clone is sorted. The talisman's own order must stay, because the fusion window
    // counts attributes by their place in it.
    attributes = attributes.clone();
    std::ranges::stable_sort(attributes.view(), {}, [](const Attribute& attribute) {
        return Global::GetAttrSortName(attribute.code);
    });
    showRows(grid, attrItemPre, attributes,
             [](LlItemTipAttrItemData& row, const Attribute& attribute) {
                 // The player sees value and bonus as one number, such as 120 and 30 as 150.
                 row.InitInfoShow(attribute.code, attribute.value + attribute.bonus,
                                  attribute.gua == 0 ? Text() : std::to_string(attribute.gua));
             });
}

// Shows with which trigram and which type of talisman this one makes a chain, and what the wing
// gains by it.
void LLingItemTipPanelData::showChain()
{
    const Ref<GossipArrayDB> gua = Logic::GetGossipArrayDB(talisman->pairedGua);
    const Ref<refineSpirit_publicDB> settings = Logic::GetRefineSpirit_PublicDB();
    const Ref<itemdefDB> row = talisman->row();
    Text gain;
    // The pairs lead from a quality to a gain. The first one for this talisman's quality counts;
    // if there is none, the gain stays empty.
    for (const DBVector2& chain : TableText::pairs(settings ? settings->_soul_chain_attr : ""))
        if (row && chain._key == row->_quality && gain.empty())
            gain = Logic::AttrValueGetPercent(chain._value);
    guaDesc_lbl->setText(
        Global::GetTip(Logic::GuaIsActive(talisman) ? "LlItemTip_4" : "LlItemTip_5",
                       gua ? gua->_name : "", Logic::typeName(talisman->wantedType), gain));
    guaIcon_spr->setSpriteName(Logic::guaSprite(talisman->pairedGua, 1));
}

void LLingItemTipPanelData::ShowGoToPanelInfo(int32_t typeId)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(typeId);
    // An item without a table row or without button names gives an empty list. That is why the
    // code for the buttons may use the row unchecked: it handles a source, and a source implies a
    // row.
    const List<Text> sources =
        row && !row->_button_name.empty() ? TableText::entries(row->_button_name) : List<Text>();
    sources.removeIf([&](const Text& source) { return !isSourceShown(typeId, source); });
    showRows(gotoBtn_grid, ItemTipsGotoBtnPref, sources,
             [&](ItemTipsGotoBtnData& button, const Text& source) {
                 button.InitData(source, row->_item_id);
             });
}

void LLingItemTipPanelData::showButtons()
{
    const auto logic = ModelManager::Get<Logic>();
    // The deeds run after the tip has been closed, so they capture the position and the logic by
    // value and nothing of the window.
    const int32_t position = talisman->mPosition;
    const List<Ref<ButtonParam>> buttons;
    const auto offer = [&](const char* caption, const Callback<>& deed) {
        // The parameter deed refers to a callback that needn't outlive this call of offer, so the
        // button keeps a copy.
        buttons.add(tipButton(caption, [deed] {
            UIManager::Close(talismanTip);
            deed();
        }));
    };
    // A talisman in the bag can be worn, fused, remodelled and decomposed; a worn one can be
    // fused, remodelled and taken off. Decomposing a worn one from here thus means taking it off
    // first.
    if (!talisman->isWorn())
        offer("WingLianLing_Tip_15", [=] {
            // The trigram is looked for at the click, as the free ones may have changed since the
            // tip opened. With 0 there is none to hang the talisman in.
            if (const int32_t gua = logic->GetWearGuaItemPosition())
                logic->wear(position, gua);
            else
                Global::Alert("WingLianLing_Tip_21", true);
        });
    offer("WingLianLing_Tip_16", [=] { UIManager::Open("winglingfurhpanel", position, 1000); });
    offer("WingLianLing_Tip_17", [=] { UIManager::Open("winglingfugzpanel", position, 1000); });
    if (talisman->isWorn())
        offer("WingLianLing_Tip_19", [=] { logic->takeOff(position); });
    else
        offer("WingLianLing_Tip_18", [=] { UIManager::Open("wingfenjiepanel", position); });
    showRows(eventDownBtn_grid, ItemTipsEventBtnPref, buttons,
             [](MatTipButtonData& button, const Ref<ButtonParam>& param) {
                 button.mLogic->InitButton(param);
             });
}

void LLingItemTipPanelData::layOut()
{
    constexpr float margin = 24, mostHeight = 650;
    sections_table->reposition();
    const Bounds sections = widgetBounds(bg_spr->node(), sections_table->node());
    // Sections that reach down to y = -776 give a height of 24 + 776 = 800, and the scale becomes
    // 650 / 800 = 0.8125. A height of 400 would give 1.625, which is capped at 1, so a short tip
    // isn't enlarged.
    bg_spr->setHeight(int(margin - sections.least.y));
    const float size = std::min(mostHeight / float(bg_spr->height()), 1.0f);
    // The parent is scaled rather than the background, so what lies under it shrinks together.
    bg_spr->node()->parent()->setLocalScale({size, size, size});
}

void LLingItemTipPanelData::ClosePanel()
{
    UIManager::Close(talismanTip);
}
