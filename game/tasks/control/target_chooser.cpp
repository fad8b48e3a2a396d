/*
 * Shows a list of figures when a tap could mean several of them, and acts on the row the player
 * picks. The tap code fills mTargetList, then ShowTargetItem builds a row for its entries and
 * places the panel at the tapped point. A click on a row leads to SelectNpcTarget or
 * SelectPlayerTarget, which set the hero's target. Both also call ClearTargetSelect, so that rows
 * and list vanish together.
 */
#include "actors/events/game_msg_receive.h"
#include "actors/hero/player3d_main.h"
#include "combat/targets/player_target_item.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/events.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/ghost.h"
#include "tasks/control/link.h"
#include "tasks/control/npc_target_item.h"
#include "tasks/control/world_taps.h"
#include "tasks/xml_data_parse.h"
#include "world/camera/camera_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;

namespace {

Ref<Node> chooserPanel()
{
    return Global::uiMsgReceive ? Global::uiMsgReceive->mTargetPrefPanel : nullptr;
}

// Centres the columns around x = 0. With five entries there are three columns, so index 4 falls in
// the middle one, (1 - 1) * 142 = 0, and in the lower row at -40. With two entries both stand at
// height 0, at -71 and 71. There are two rows at most, which suits the limit of six that
// offerChoice sets.
Vec3 placeInChooser(int32_t index, int32_t count)
{
    constexpr float columnWidth = 142, halfRow = 40, inFront = -100;
    const int32_t columns = count > 4 ? 3 : 2;
    const float x = (float(index % columns) - float(columns - 1) / 2) * columnWidth;
    return {x, count <= 2 ? 0 : index < columns ? halfRow : -halfRow, inFront};
}

// Moves the list back onto the screen, either sideways or up or down. It is never moved in both
// directions.
Vec3 heldOnScreen(Vec3 place)
{
    // With the anchor at (640, 360) the limits are 540 and 320. A place of (600, 100) becomes
    // (540, 100), and copysign keeps a negative place on its own side.
    constexpr Vec3 margin{100, 40};
    const Vec3 most = Global::mRTAnchor->node()->localPosition() - margin;
    if (std::abs(place.x) > most.x)
        place.x = std::copysign(most.x, place.x);
    else if (std::abs(place.y) > most.y)
        place.y = std::copysign(most.y, place.y);
    return place;
}

}

void XmlDataParse::ShowTargetItem(Vec3 pt)
{
    aimAt("", 0);
    DisplayMap::mTarget->StopAutoGotoLogic();
    // The place follows the index in mTargetList, so an entry without a row leaves its place
    // empty.
    for (int32_t i = 0; i < mTargetList.size(); ++i)
        if (const Ref<Node> row = addChooserRow(*mTargetList[i]))
            row->setLocalPosition(placeInChooser(i, mTargetList.size()));
    const Ref<Node> panel = chooserPanel();
    const Vec3 pointed = panel->parent()->toLocal(CameraManager::QuillCamera()->screenToWorld(pt));
    panel->setLocalPosition(heldOnScreen({pointed.x, pointed.y}));
}

void XmlDataParse::SelectPlayerTarget(const Ref<Node>& sender)
{
    if (const auto row = sender ? sender->component<PlayerTargetItem>() : nullptr;
        row && DisplayMap::mTarget) {
        Global::mGameMsgReceive->NpcTalkOver();
        if (row->mType == InterGhost::GHOST_TYPE_PLAYER)
            MsgDispatch::SendMsg(LocalMsgType::OPEN_OTHER_PANEL, row->mID);
        DisplayMap::mMonTarget = row->mID;
        // With isMap false this starts no walk. It merely resets the flags and the skill left over
        // from an earlier order.
        PointerHander(false, 0, 0, row->mID);
        DisplayMap::mTarget->setAttackTarget(world::object(row->mID));
    }
    // Clearing comes last because it destroys the rows, and the id is still read from one of them
    // above.
    ClearTargetSelect(false);
}

void XmlDataParse::SelectNpcTarget(const Ref<Node>& sender)
{
    const Ref<NpcTargetItem> row = sender ? sender->component<NpcTargetItem>() : nullptr;
    ClearTargetSelect(false);
    if (!row || !DisplayMap::mTarget)
        return;
    dropOrders();
    // The expected talk is set before the distance is checked, because a hero who is too far away
    // walks off below and must still know on arrival whom to talk to.
    taps::expectTalk(std::to_string(row->mDefId), row->mID);
    if (!DisplayMap::mTarget->isWithin(taps::nearCells, row->mX, row->mY))
        return taps::approach(row->mX, row->mY);
    if (const Ref<DisplayPixesObject> npc = world::object(row->mID))
        PlayNpcSound(npc->mName, npc->node()->position());
    taps::beginTalk(row->mID);
    DisplayMap::mMonTarget = row->mID;
    PointerHander(false, 0, 0, row->mID);
}

// Empties the list even if there is no panel. The tap code calls this before it gathers new
// figures, so entries of an earlier tap never mix with them.
void XmlDataParse::ClearTargetSelect(bool gc_clean)
{
    if (const Ref<Node> panel = chooserPanel())
        for (const Ref<Node>& row : panel->children())
            destroy(row);
    mTargetList.clear();
    if (gc_clean)
        Global::GC_Unload();
}

// Adds a figure to the list from which the player chooses. Pets get no row.
Ref<Node> XmlDataParse::addChooserRow(const InterGhost& ghost)
{
    const bool isNpc = ghost.mType == InterGhost::GHOST_TYPE_NPC;
    const Ref<Node> blueprint = isNpc ? mNpcTargetPref : mPlayerTargetPref;
    if (!blueprint || ghost.mType == InterGhost::GHOST_TYPE_SLAVE)
        return nullptr;
    const Ref<Node> row = Global::AddWidget(chooserPanel(), blueprint);
    if (isNpc) {
        // Whatever stands before the two bars is cut off: in "Smith||Tom" they are found at 5, and
        // the text from 7 on is "Tom". A name without them is kept whole.
        const size_t title = ghost.mName.find("||");
        row->component<NpcTargetItem>()->SetData(
            ghost.mName.substr(title == Text::npos ? 0 : title + 2), ghost.mID, ghost.mType,
            ghost.mX, ghost.mY, ghost.mNpcDefId);
        row->events().click = {this, &XmlDataParse::SelectNpcTarget};
        return row;
    }
    // The model may not exist yet. Then, or if it has no SpecialName, the name from the server's
    // record is shown.
    const Ref<Player3D> figure = world::model(ghost.mID);
    row->component<PlayerTargetItem>()->SetData(
        std::to_string(ghost.mLevel), "HP:" + std::to_string(ghost.mHp),
        figure && !figure->SpecialName.empty() ? figure->SpecialName : ghost.mName, ghost.mID,
        ghost.mType);
    row->events().click = {this, &XmlDataParse::SelectPlayerTarget};
    return row;
}
