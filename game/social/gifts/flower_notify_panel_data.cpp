/*
 * Shows which flower has arrived and from whom, and offers two ways to answer. Init takes the
 * sender from the server's notice and keeps him for ChatClick and HandselClick, which open the
 * matching panel and then close this one.
 */
#include "social/gifts/flower_notify_panel_data.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/CommonSpace.h"
#include "messages/FlowerSystem.h"
#include "ui/panels/ui_manager.h"

// If the server doesn't name the sender, the flower is shown without the buttons to answer him.
void FlowerNotifyPanelData::Init(const Value& param)
{
    // A parameter of another type, or a null notice, leaves the widgets untouched.
    if (!param.is<Ref<FlowerSystem::S_C_InformReceIcon>>())
        return;
    const auto notice = param.exact<Ref<FlowerSystem::S_C_InformReceIcon>>();
    if (!notice)
        return;
    const bool isKnown = bool(notice->PlayerInfo);
    if (isKnown) {
        sender = Person::of(*notice->PlayerInfo);
        showPerson({icon_spr, iconQuality_spr, nullptr, level_lbl}, sender);
    }
    chat_btn->setActive(isKnown);
    handsel_btn->setActive(isKnown);
    name_lbl->setText("[078707]" + StringHelper::GetShortName(sender.name) + "[-]" +
                      Global::GetTip("F_A_I_D_11376") + itemName(notice->nItemId));
    showItem(item_tf, notice->nItemId);
}

void FlowerNotifyPanelData::CloseClick()
{
    UIManager::Close("flowernotifypanel");
}

void FlowerNotifyPanelData::ChatClick()
{
    // Runs before the closing, since it still needs the sender that this view holds.
    sender.openPrivateChat();
    CloseClick();
}

void FlowerNotifyPanelData::HandselClick()
{
    sender.openFlowerGiving();
    CloseClick();
}
