/*
 * Draws the horse equipment slots in a grid and opens the panels that go with them. The slots are
 * drawn on Init and again whenever an item change is announced. A click and the
 * "ShowFourSystemEquipPanel" event both end in the same method, which the click calls with an
 * empty value.
 */
#include "growth/mounts/mount_equip_page.h"

#include "core/global.h"
#include "engine/widgets/list.h"
#include "equipment/equip_util.h"
#include "equipment/growth/growth_rows.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void MountEquipPage::onCreate()
{
    listen("ShowFourSystemEquipPanel", &MountEquipPage::ShowFourSystemEquipPanel);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &MountEquipPage::showWorn);
}

void MountEquipPage::Init(const Value&)
{
    showWorn();
}

void MountEquipPage::EquipClick()
{
    ShowFourSystemEquipPanel({});
}

void MountEquipPage::QualityClick()
{
    showSuit("qualitysuitpanel");
}

void MountEquipPage::StarClick()
{
    showSuit("hardensuitpanel");
}

void MountEquipPage::showSuit(const Text& panel)
{
    constexpr int32_t ofTheMount = 2, modelDepth = 1000;
    Global::OpenCloseSound();
    UIManager::Open(panel, ofTheMount, modelDepth, hardenSuit_tf);
}

void MountEquipPage::showWorn()
{
    showRows(worn_grid, wornSlot_pref, EquipUtil::horseEquipPos,
             [](GrowthWornSlot& slot, int32_t position) {
                 slot.Init(position, PubItemUIType::HorseSystem);
             });
}

void MountEquipPage::ShowFourSystemEquipPanel(const Value& place)
{
    constexpr int32_t mounts = 200, plainHorse = 36001, modelDepth = 1000;
    const int32_t ridden = Global::mInterClient->mMainCharacter->mPlayerSystem.get(mounts);
    // The sender's map is cloned before keys are set in it, so the two entries below do not show
    // up in the sender's own map.
    const ValueMap options = place ? place.to<ValueMap>().clone() : ValueMap();
    options.set("systemId", mounts);
    // Without a ridden model above 0, the panel gets model 36001.
    options.set("modelId", ridden > 0 ? ridden : plainHorse);
    UIManager::Open("foursystemequippanel", options, modelDepth);
}
