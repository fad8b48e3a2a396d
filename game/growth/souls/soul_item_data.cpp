/*
 * Runs a button that is filled in one of two ways: with a soul and its tab, or with a discount
 * offer alone. Both ways pass through show() and SetDiscount(), but only the first sets the soul.
 * Whether there is a soul then decides what the end of the countdown hides, whether the red point
 * can appear and whether replies change the button.
 */
#include "growth/souls/soul_item_data.h"

#include "config/table_text.h"
#include "core/global.h"
#include "messages/funcsystem.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/player_sys_soulDB.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"

void SoulItemData::onCreate()
{
    using Id = InterMsg::InterProtocol;
    listen(Id::cResCommonLuaMsg, &SoulItemData::CommonLuaMsg);
    listen(Id::cNotifyItemChange, &SoulItemData::SetPoint);
}

void SoulItemData::SetData(const Ref<funcsystem::SoulData>& data, const Text& tab)
{
    soul = data;
    show(SoulSystem::of(GrowthSystem::ofTab(tab).id));
    // Has to follow show(), which writes the system's own title into the same label.
    name_lbl->setText("器魂");
    const bool isActive = soul->soulState == SoulSystem::Active;
    add_go->setActive(soul->soulState == SoulSystem::Ready);
    lv_lbl->setText(isActive ? Global::GetTip("P_F_S_I_D_11783", soul->soulLevel) : "");
    SetDiscount(soul->soulDiscountCD, soul->discount);
    SetPoint();
}

void SoulItemData::SetDiscountData(const Ref<funcsystem::SoulDiscountNode>& node)
{
    show(SoulSystem::of(node->moduleId));
    SetDiscount(node->countdown, node->discount);
}

void SoulItemData::show(const SoulSystem& shown)
{
    system = shown.id;
    name_lbl->setText(shown.title());
    showCommonPicture(icon_tex, shown.picture());
}

void SoulItemData::SetDiscount(int32_t seconds, int32_t discount)
{
    discount_spr->setActive(seconds > 0);
    time_lbl->node()->setActive(seconds > 0);
    discount_lbl->setText(Global::GetTip("WishingTree_p_4", discount));
    timeLeft.start(seconds, time_lbl, [this] {
        // Without a soul the button stands only for the offer, so it disappears with it. With a
        // soul just the marks of the discount go.
        if (!soul)
            return node()->setActive(false);
        discount_spr->setActive(false);
        time_lbl->node()->setActive(false);
    });
}

void SoulItemData::SetPoint()
{
    // The red point is for an active soul below the top level whose first cost item is in the bag
    // in sufficient number. In other cases the cost stays empty, and cost[0] isn't read.
    const auto level = soul && soul->soulState == SoulSystem::Active
                           ? SoulSystem::of(system).level(soul->soulLevel)
                           : nullptr;
    const List<DBVector2> cost =
        level && level->_next_level != 0 ? TableText::pairs(level->_cost) : List<DBVector2>();
    redPoint_go->setActive(!cost.empty() &&
                           InterMsg::InterItemDef::GetItemNumInBag(cost[0]._key) >= cost[0]._value);
}

// Shows the soul that the player has awakened or raised in its panel. If he still has to pay, the
// reply holds no soul.
void SoulItemData::CommonLuaMsg(const WindowReply& reply)
{
    const int32_t window = SoulSystem::of(system).window;
    Ref<funcsystem::SoulData> changed;
    if (const auto active = reply.as<funcsystem::s_c_soul_active>(window, 21))
        changed = active->data;
    else if (const auto risen = reply.as<funcsystem::s_c_soul_upgrade>(window, 22))
        changed = risen->data;
    // A button that shows only an offer must not turn into one with a soul. The tab is looked up
    // from the stored system, so SetData() arrives at the same system again.
    if (soul && changed)
        SetData(changed, SoulSystem::of(system).growth().tab);
}

void SoulItemData::SetIconEff()
{
    iconEffect.show(SoulSystem::of(system).picture() + "_effect", icon_spr);
}

void SoulItemData::GoClick()
{
    UIManager::Open("soulinfopanel", SoulSystem::of(system).growth().tab);
}
