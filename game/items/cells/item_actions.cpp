/*
 * Builds the buttons for a piece of growth equipment and sends the server what they ask for. The
 * position and type are copied when the object is made, and the requests use these copies. Wearing
 * and taking off pass through MovingItems, and first ask the player if a worn suit piece would
 * come off. A confirmed action runs only if the icon and the piece are still there.
 */
#include "items/cells/item_actions.h"

#include "config/json_db.h"
#include "core/global.h"
#include "equipment/growth/growth_equipment.h"
#include "items/cells/item_face.h"
#include "items/cells/pub_item_init_data.h"
#include "items/equip_util.h"
#include "items/moving_items.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"

static bool isSystemPanel(PubItemUIType panel)
{
    using enum PubItemUIType;
    constexpr std::array panels{HorseSystem, WingSystem, FazhenSystem, TraceSystem,
                                Jade,        Cloak,      Trump};
    return std::ranges::count(panels, panel) > 0;
}

static bool isSystemMaterial(int32_t subType)
{
    return (subType >= 40 && subType <= 43) || (subType >= 49 && subType <= 51);
}

// Returns the growth system whose bag has this position, or 0 if none has. Mounts and soul rings
// share a bag, for which the server expects the number of soul rings.
static int32_t systemOfBag(int32_t position)
{
    // Each row pairs a test for a bag with the number that wear() passes to the server.
    static constexpr struct {
        bool (*holds)(int32_t);
        int32_t system;
    } bags[] = {
        {EquipUtil::IsHuDunEquipBag, 411},    {EquipUtil::IsHunHuanEquipBag, 410},
        {EquipUtil::IsInTrumpEquipBag, 409},  {EquipUtil::IsInCloakEquipBag, 408},
        {EquipUtil::IsInJadeEquipBag, 407},   {EquipUtil::IsInTraceEquipBag, 401},
        {EquipUtil::IsInFazhenEquipBag, 300}, {EquipUtil::IsInHorseEquipBag, 200},
        {EquipUtil::IsInWingEquipBag, 100},
    };
    for (const auto& [holds, system] : bags)
        if (holds(position))
            return system;
    return 0;
}

// The item must not be null. It is copied into `piece`, not moved like the icon, because its
// position and type are read afterwards.
ItemActions::ItemActions(Ref<PubItemInitData> icon, Ref<InterMsg::InterItem> item)
    : icon(std::move(icon)), piece(item), position(item->mPosition), typeId(item->mTypeID)
{
}

List<Ref<ButtonParam>> ItemActions::buttons(PubItemUIType panel, const Ref<itemdefDB>& row)
{
    using enum PubItemUIType;
    List<Ref<ButtonParam>> buttons;
    const auto offer = [&](bool isOffered, const char* key, const Callback<>& action) {
        if (isOffered)
            buttons.add(tipButton(key, action));
    };
    offer(isSystemPanel(panel), "R_change", &ItemActions::change);
    // Without a row, a piece in the bag gets none of these buttons. A piece with _destroy 1 on the
    // FourSysEqpBag panel gets "p_10167", "A_intensify", "F_S_E_P_21" and "p_10187"; a material of
    // subtype 41 there gets "R_acquire" and "p_10187".
    if (row && EquipUtil::IsInFourSysEquipBag(position)) {
        const bool isPiece = !isSystemMaterial(row->_sub_type);
        offer(!isPiece, "R_acquire", &ItemActions::showSources);
        offer(isPiece && panel == FourSysEqpBag, "p_10167", {this, &ItemActions::wear});
        offer(isPiece && panel != FourSysEqpStr, "A_intensify", {this, &ItemActions::strengthen});
        offer(isPiece, "F_S_E_P_21", {this, &ItemActions::showSuit});
        offer(row->_destroy == 1, "p_10187", {this, &ItemActions::askToDestroy});
    } else if (EquipUtil::IsDressInFourSystemEquipPos(position)) {
        // For a worn piece, both buttons are left out on the two panels that they would lead to.
        const bool isElsewhere = panel != FourSysEqpStr && panel != FourSysSuit;
        offer(isElsewhere, "A_intensify", {this, &ItemActions::strengthen});
        offer(isElsewhere, "F_S_E_P_21", {this, &ItemActions::showSuit});
        offer(isSystemPanel(panel) || panel == FourSysWear, "F_I_P_2",
              {this, &ItemActions::takeOff});
    }
    return buttons;
}

void ItemActions::wearOrTakeOff()
{
    if (EquipUtil::IsDressInFourSystemEquipPos(position))
        takeOff();
    else
        wear();
}

void ItemActions::showSources()
{
    MsgDispatch::SendMsg("MatItemTip_Show_Goto", {}, true);
}

void ItemActions::change()
{
    MsgDispatch::SendMsg("ShowFourSystemEquipPanel", {}, true);
}

void ItemActions::strengthen()
{
    // The tag and the event must name the same page, since openPage uses one or the other
    // depending on whether the panel is open.
    openPage(1, "FourSystemEquipPanelData_StrongTag");
}

void ItemActions::showSuit()
{
    openPage(2, "FourSystemEquipPanelData_SuitTag");
}

void ItemActions::openPage(int32_t tag, const Text& eventWhenOpen)
{
    // An open panel is told to switch its page by the event. A closed one gets the page and the
    // position along with the message that opens it.
    if (UIManager::IsPanelDisplay("foursystemequippanel"))
        MsgDispatch::SendMsg(eventWhenOpen, position, true);
    else
        MsgDispatch::SendMsg("ShowFourSystemEquipPanel",
                             ValueMap{{"tag", tag}, {"clickpos", position}}, true);
}

void ItemActions::wear()
{
    const int32_t system = systemOfBag(position);
    // The values are copied by name so that the lambda doesn't capture `this`.
    const auto send = [position = position, typeId = typeId, system] {
        if (MovingItems::ask(position))
            Global::mInterClient->BagUseItem(position, typeId, 1, system, 0);
    };
    // A piece from none of the known bags is sent with system 0 and without a question.
    if (system != 0 && replacesSuitPiece())
        confirmSuitLoss(send);
    else
        send();
}

// Returns whether the player would lose a worn piece of a suit by putting this piece on. If his
// level is too low for this one, the server refuses it anyway.
bool ItemActions::replacesSuitPiece() const
{
    const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(typeId);
    if (!row || growthEquipment::levelForPiece(typeId) < row->_need_param)
        return false;
    // A worn piece is found at the negative of its subtype: a new piece of subtype 12 would
    // replace the one at -12.
    const auto worn = itemFace::heldAt(-row->_sub_type);
    return worn && worn->mSuitFlag > 0;
}

void ItemActions::takeOff()
{
    const auto send = [position = position] {
        if (MovingItems::ask(position))
            Global::mInterClient->UndressItem(position);
    };
    // The suit flag is read from the piece as it is held now, not as it was when the buttons were
    // made.
    const auto worn = piece.held();
    if (worn && worn->mSuitFlag > 0)
        confirmSuitLoss(send);
    else
        send();
}

void ItemActions::confirmSuitLoss(const Callback<>& yes)
{
    ask(Global::GetTip("TIP_TAOZHUANG"), whileUnchanged(yes))->isSystemTip = true;
}

Callback<> ItemActions::whileUnchanged(const Callback<>& action)
{
    // Both are tested when the player answers, not when he is asked. Otherwise the stored position
    // might hold another item by then, and the request would concern that one. The lambda's Ref to
    // this object lets it read them after the tip has closed.
    return [self = Ref(this), action] {
        if (self->icon && self->piece.held())
            action();
    };
}

void ItemActions::askToDestroy()
{
    // Unlike wearing and taking off, this asks whether or not the piece belongs to a suit, and
    // doesn't go through MovingItems.
    ask(Global::GetTip("TIP_ITEM_DESTORY"), whileUnchanged([position = position, typeId = typeId] {
            Global::mInterClient->DestoryItem(position, typeId);
        }));
}
