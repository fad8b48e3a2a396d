/*
 * Puts the player's card on the page and lists his fight attributes. onStart asks for the card and
 * fills the rows for the first time; after that each attribute notice fills them again. Both ways
 * go through AttributeHelper, which passes the page's grid and blueprint to showFightAttributes.
 */
#include "growth/role/attribute_data.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/role/fight_attributes.h"
#include "growth/role/pub_player_show_data.h"
#include "growth/role/pub_player_show_param.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "ui/kit/attribute_lines.h"
#include "world/map/current_map.h"

void AttributeData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyAttributeChange, &AttributeData::UpdateAttribute);
}

void AttributeData::onStart()
{
    const auto card = make<PubPlayerShowParam>();
    card->parent = node();
    // Either of these two settings alone hides the lower block, since the card's Init wants
    // showDown and a downType of 0. With ig left unset, the card is the player's own.
    card->downType = 1;
    card->showDown = false;
    playerShowData = Global::uiMsgReceive->ShowPubPlayerShowBlueprint(card);
    UpdateAttribute();
}

void AttributeData::UpdateAttribute()
{
    make<AttributeSpace::AttributeHelper>(Ref(this))->UpdateAttribute();
}

void AttributeData::OnClickAttributeTip()
{
    constexpr int32_t help = 9;
    Global::ShowHelp(help);
    Global::SetHelpTitle(Global::GetTip("A_D_11411"));
}

namespace AttributeSpace {

// After the default constructor, attribute must be set before either update, as both read through
// it.
AttributeHelper::AttributeHelper(const Ref<AttributeData>& panel) : attribute(panel) {}

void AttributeHelper::UpdateAttribute()
{
    showFightAttributes(attribute->attribute_grid, attribute->attribute_pref, *world::self());
}

void AttributeHelper::UpdateOtherAttribute(const Ref<InterMsg::InterGhost>& ig)
{
    // Without a record the rows stay as they were.
    if (ig)
        showFightAttributes(attribute->attribute_grid, attribute->attribute_pref, *ig);
}

}
