/*
 * Shows a character's card, either the player's own or another player's. onCreate registers for
 * news and makes the power widget, which Init needs for its last step. Init keeps the param, and
 * from then on isOwn decides the source of the data: world::self() with updates on news, or the
 * record in the param, shown once. News about pieces goes through the slot redraw to showSlots,
 * while level, realm, VIP and power news update their parts directly.
 */
#include "growth/role/pub_player_show_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "equipment/gems/equip_gem_bar.h"
#include "equipment/goals/equipment_goals.h"
#include "equipment/worn/role_equip_data.h"
#include "growth/role/pub_player_show_param.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/realm_base_infoDB.h"
#include "ui/kit/show_rows.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/rows/pub_power.h"
#include "world/map/current_map.h"

// The buttons at the top of the card, in the order of the layout's list "entries".
static constexpr struct {
    // The function decides whether a button is shown, and redPoint whose mark it bears; the two
    // differ in the last entry. The lists entries and redPointTrans are matched with this table by
    // index, so neither may be longer than it.
    int32_t function, redPoint;
} cardEntries[] = {{1061, 1061}, {1137, 1137}, {1176, 1176}, {1222, 1229}};

void PubPlayerShowData::onCreate()
{
    using Self = PubPlayerShowData;
    using Id = InterMsg::InterProtocol;
    listen(Id::cNotifyItemChange, &Self::OnItemChange);
    listen(Id::cNotifyItemStrongChange, &Self::OnPieceChange);
    listen(Id::cNotifyItemTalismanChange, &Self::OnPieceChange);
    listen("TalismanPanelLogic_SET_TALISMAN_LEVEL", &Self::OnPieceChange);
    listen(Id::cNotifyAttributeChange, &Self::OnAttributes);
    listen(Id::cNotifyVipChange, &Self::OnAttributes);
    // A new level can open functions, so the buttons are checked again as well as the pieces.
    listen(Id::cNotifyLevelChange, &Self::showEntries);
    listen(Id::cNotifyLevelChange, &Self::OnPieceChange);  // the player may wear better pieces now
    listen(Id::S_C_Ntfy_Realm_Info, &Self::OnRealm);
    listen(LocalMsgType::FRESH_RED_POINT, &Self::FreshRedPoint);
    powerData = Global::AddWidget<PubPowerData>(power_tf, pubPower_pref);
}

void PubPlayerShowData::onEnable()
{
    FreshRedPoint();
}

void PubPlayerShowData::Init(const Ref<PubPlayerShowParam>& param)
{
    // Stored first, since isOwn, showEquipment and SetBoundary read it in the steps below.
    playerShowParam = param;
    // Any other pos leaves the card's place and scale as they are.
    if (param->pos == 0) {
        node()->setLocalPosition({});
        node()->setLocalScale({1, 1, 1});
    }
    modelBg_go->setActive(param->showModelBg);
    top_go->setActive(param->showTop);
    down_go->setActive(param->showDown && param->downType == 0);
    if (param->showEquip)
        showEquipment();
    showEntries();
    // The player's own card takes VIP level and power from world::self(), the same way as on later
    // news. Another player's card takes them from the record, here and only here.
    if (isOwn())
        return OnAttributes();
    SetVipLevel(param->ig->mVipLevel);
    SetPower(param->ig->mAllce);
}

// Returns whether the card shows the player himself. The card of another player shows a record that
// doesn't change, so it ignores all news.
bool PubPlayerShowData::isOwn() const
{
    // Before Init there is no param, and the card counts as the player's own. So onEnable and
    // early news work without a record.
    return !playerShowParam || !playerShowParam->ig;
}

void PubPlayerShowData::showEquipment()
{
    constexpr int32_t perFrame = 6;  // few at once, since the panel also opens in the first frame
    const List<int32_t> slots = EquipPos::aroundTheFigure(16);
    showRows(equip_grid, slotBlueprint, slots,
             [this](RoleEquipData& slot, int32_t position) {
                 slot.InitPos(position, playerShowParam->ig);
             },
             {.perFrame = perFrame});
    // Another player's card gets an empty list here, and so no gem bars.
    showRows(gem_grid, gemBarBlueprint, isOwn() ? slots : List<int32_t>(),
             [](EquipGemBar& bar, int32_t position) { bar.position = position; },
             {.perFrame = perFrame});
}

void PubPlayerShowData::showEntries()
{
    for (int32_t i = 0; i < entries.size(); ++i)
        entries[i]->setActive(isFunctionOpen(cardEntries[i].function));
    // Laid out only after each button has been switched on or off.
    entry_grid->reposition();
    SetBoundary();
    FreshRedPoint();
}

void PubPlayerShowData::SetBoundary()
{
    const int32_t realm = isOwn() ? world::self()->mRealm : playerShowParam->ig->mRealm;
    // get may find no row for the realm; the label then shows a fixed text instead of a name.
    const Ref<realm_base_infoDB> row = JsonDB::realm_base_infoDBDict.get(realm);
    boundary_lbl->setText(row ? row->_name + Global::GetTip("P_P_S_D_11661")
                              : Global::GetTip("P_P_S_3"));
}

void PubPlayerShowData::SetPower(int64_t power)
{
    powerData->SetPower(power, false);
}

void PubPlayerShowData::SetVipLevel(int32_t level)
{
    vip_lbl->setText("VIP" + std::to_string(level));
}

// Changes in the bag count too, since a slot is marked when the bag holds a better piece for it.
void PubPlayerShowData::OnItemChange(const ChangedItem& change)
{
    // Changes that don't come from the server are left out.
    if (isOwn() && change.fromServer)
        redraw.request();
}

void PubPlayerShowData::OnPieceChange()
{
    if (isOwn())
        redraw.request();
}

void PubPlayerShowData::showSlots()
{
    // Has the slots already in the grid check their positions again, without building them anew.
    for (const Ref<RoleEquipData>& slot : shownRows<RoleEquipData>(equip_grid))
        slot->CheckPos();
}

void PubPlayerShowData::OnAttributes()
{
    // Needed although Init calls this only for the player's own card, because other players' cards
    // listen to the same news.
    if (!isOwn())
        return;
    SetVipLevel(world::self()->mVipLevel);
    SetPower(world::self()->mAllce);
}

void PubPlayerShowData::OnRealm(uint32_t object)
{
    // The news names the character it is about, and only the player's own id matters here.
    if (isOwn() && object == world::self()->mID)
        SetBoundary();
}

void PubPlayerShowData::FreshRedPoint()
{
    // On another player's card all points are switched off, as isOwn fails before any red point is
    // looked up.
    for (int32_t i = 0; i < redPointTrans.size(); ++i)
        redPointTrans[i]->setActive(isOwn() &&
                                    RedPointTipsData::HasRedPoint(cardEntries[i].redPoint));
}

// clang-format off
void PubPlayerShowData::VipClick() { SystemOpenUtil::OpenPanel(FunctionId::vipLevel); }
// The same id as in the first of cardEntries, which decides whether the button is shown. The two
// must be changed together.
void PubPlayerShowData::TitleClick() { SystemOpenUtil::OpenPanel(1061); }
void PubPlayerShowData::RebornClick() { SystemOpenUtil::OpenPanel(FunctionId::awakening); }
void PubPlayerShowData::BoundaryClick() { SystemOpenUtil::OpenPanel(FunctionId::realm); }
// The three goal buttons differ only in the kind they hand to showGoal.
void PubPlayerShowData::OnClickGoGem() { showGoal(AttrButeTipData::Gems); }
void PubPlayerShowData::OnClickGoStrong() { showGoal(AttrButeTipData::Strength); }
void PubPlayerShowData::OnClickGoRefine() { showGoal(AttrButeTipData::Advance); }
// clang-format on

void PubPlayerShowData::showGoal(int32_t kind)
{
    constexpr int32_t tipDepth = 20;
    AttrButeTipData::open(attriButeTip, node(), goalBlueprint, kind, tipDepth, true);
}
