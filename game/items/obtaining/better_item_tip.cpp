/*
 * Offers an item with a countdown, split into a view and its logic. The view passes its life cycle
 * and its clicks on as messages, and the logic does the work on the view's labels. BQUIInit reads
 * the offer, fills the panel and starts the countdown. A click or the end of the countdown leads
 * to ChangeItem_Click, which uses the item if it is still in place and then closes the panel.
 */
#include "items/obtaining/better_item_tip.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"
#include "items/cells/item_cells.h"
#include "items/cells/item_face.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/buttons/button_effect.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

void ChangItemTipsData::onCreate()
{
    pairWith("ChangItemTipsLogic", "changItemTips_Awake");
}

void ChangItemTipsData::Init(const Value& param)
{
    MsgDispatch::SendMsg("changItemTips_BQUIInit", ValueMap{{"this", Ref(this)}, {"param", param}},
                         true);
}

void ChangItemTipsData::onStart()
{
    tellLogic("changItemTips_Start");
}

void ChangItemTipsData::ChangeItem_Click()
{
    tellLogic("changItemTips_ChangeItem_Click");
}

void ChangItemTipsData::Close()
{
    tellLogic("changItemTips_Close");
}

void ChangItemTipsData::onDestroy()
{
    tellLogic("changItemTips_OnDestroy");
}

namespace LogicLibrary {

ChangItemTipsLogic::ChangItemTipsLogic() : ViewLogic("changItemTips_Awake") {}

void ChangItemTipsLogic::bind()
{
    autoEquipTip = Global::GetTip("C_I_T_L_10582");
    listenToView("changItemTips_Start", &ChangItemTipsLogic::Start);
    listenToView("changItemTips_BQUIInit", &ChangItemTipsLogic::BQUIInit);
    listenToView("changItemTips_ChangeItem_Click", &ChangItemTipsLogic::ChangeItem_Click);
    listenToView("changItemTips_Close", &ChangItemTipsLogic::Close);
    listenToView("changItemTips_OnDestroy", &ChangItemTipsLogic::OnDestroy);
}

// Places the panel near the lower right corner of the screen.
void ChangItemTipsLogic::Start()
{
    if (Global::mRTAnchor) {
        // The height changes its sign: an anchor at (640, 360) puts the panel at (335.5, -198.5).
        const Vec3 corner = Global::mRTAnchor->node()->localPosition();
        Data->node()->setLocalPosition({corner.x - 304.5f, 161.5f - corner.y});
    }
    if (Data->mEffect)
        Data->mEffect->SetActive(false);
}

void ChangItemTipsLogic::BQUIInit(const ValueMap& request)
{
    const auto offer = request.at("param").to<List<int32_t>>();
    position = offer[0];
    typeID = offer[1];
    const auto held = itemFace::heldAt(position);
    // Another item may lie at the position by now. Then It stays empty, and the icon is built from
    // the type id alone.
    It = held && held->mTypeID == typeID ? held : nullptr;
    const int32_t place = InterMsg::InterItemDef::GetEquipPosition(typeID);
    // Places to wear things are below zero here; for any other result there is no worn piece to
    // compare with.
    worn = ChosenPiece(place < 0 ? itemFace::heldAt(place) : nullptr);
    showItem(Data, typeID, 0, [this](ItemParam& icon) {
        icon.mLocalPos = {-135, 0};
        icon.mPos = position;
        icon.mItem = It;
    });
    describe();
    counting.start(countDown());
}

void ChangItemTipsLogic::describe()
{
    // Name colours by quality. Qualities outside 1 to 5 get white.
    static const Map<int32_t, uint32_t> colors{
        {1, 0x00B1FF}, {2, 0xC000FF}, {3, 0xFFFA00}, {4, 0xFF8400}, {5, 0xFF0000}};
    const auto definition = ClientState::TryGetItemDesp(typeID);
    if (!definition)
        return;
    const itemdefDB& row = *definition->DB;
    Data->NAME->setText(row._name);
    Data->NAME->setColor(Color::fromHex(colors.get(row._quality, 0xFFFFFF)));
    Data->ZHANDOULI->setText(fmt::format("+{}", row._combat_effectiveness));
}

Routine ChangItemTipsLogic::countDown()
{
    // Each wait comes before its text, so 2, 1 and 0 appear after one, two and three seconds. The
    // item is used after the fourth.
    for (int32_t left = 2; left >= 0; --left) {
        co_await seconds(1);
        Data->TIME->setText(fmt::format("[00ff00]{}[-] {}", left, autoEquipTip));
    }
    co_await seconds(1);
    Data->TIME->setText({});
    // This has to be the last step, because closing the panel stops this very routine.
    ChangeItem_Click();
}

void ChangItemTipsLogic::ChangeItem_Click()
{
    LoggerHelper::Debug("ChangeItem_Click");
    // If the player has put the item on himself, the former one may lie in its place now.
    if (const auto there = itemFace::heldAt(position);
        there && there->mTypeID == typeID && !worn.isLike(there))
        Global::mInterClient->BagUseItem(position, typeID, 1, 0, 0);
    // The panel closes even if the item was no longer there to be used.
    Close();
}

void ChangItemTipsLogic::Close()
{
    // After a click by hand, a countdown that ran on would try to use the item a second time.
    counting.stop();
    It = nullptr;
    UIManager::Close("changitemtipspanel");
}

void ChangItemTipsLogic::OnDestroy()
{
    // The countdown writes to the view's labels, so it must not outlive the view.
    counting.stop();
    unlistenAll();
}

}
