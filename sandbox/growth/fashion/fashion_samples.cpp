#include "sandbox/growth/fashion/fashion_samples.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "growth/portraits/attribute_head_icon.h"
#include "growth/portraits/attribute_logic.h"
#include "messages/GameActivity.h"
#include "messages/fashion.h"
#include "messages/headIcon.h"
#include "sandbox/equipment/forge_samples.h"
#include "sandbox/growth/fashion/fashion_sale_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/fashionpartDB.h"
#include "tables/fashionsuitDB.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using LogicLibrary::FashionSystemPanelLogic;

namespace {

constexpr int32_t clothes = 2, mounts = 4;

// Returns the states of these pieces. The first is worn, the second owned, and the others are
// locked.
List<Ref<fashion::FashionData>> someOwned(const Text& pieces)
{
    const List<Ref<fashion::FashionData>> states;
    for (const int32_t piece : TableText::numbers(pieces)) {
        const auto state = make<fashion::FashionData>();
        state->nID = piece;
        state->nState = std::max(2 - states.size(), 0);
        state->nStar = state->nState;
        state->nTime = state->nState == 1 ? 90000 : -1;
        states.add(state);
    }
    return states;
}

void openPart(const Text& page, int32_t part)
{
    ForgeSamples::enterDressed();
    UIManager::Open(page, FashionSystemPanelLogic::GetPartOpenParam(part, 0));
    Sample::soon([] { fashionLogic()->ResRedPointInfo(make<fashion::S_C_ResRedPointInfo>()); });
    Sample::soon([part] {
        const auto pieces = make<fashion::S_C_ResHuanHuaZhuangBanInfo>();
        pieces->fashionList = someOwned(JsonDB::Get_fashionpartDB(part)->_param);
        Sample::soon([pieces] { fashionLogic()->ResPartInfo(pieces); });
    });
}

void openSuit(const Text& page, int32_t number, int32_t id)
{
    ForgeSamples::enterDressed();
    UIManager::Open(page, id);
    const auto points = make<fashion::S_C_ResRedPointInfo>();
    points->nRedPointType = number;
    Sample::soon([=] {
        fashionLogic()->ResRedPointInfo(points);
        const auto suit = make<fashion::S_C_ResSuitInfo>();
        suit->nActNum = 2;
        suit->fashionList = someOwned(JsonDB::Get_fashionsuitDB(id)->_param);
        Sample::soon([suit] { fashionLogic()->ResSuitInfo(suit); });
    });
}

}

// clang-format off
void FashionSamples::fashionsurfacepanel() { openPart("fashionsurfacepanel", clothes); }
void FashionSamples::fashionillusionpanel() { openPart("fashionillusionpanel", mounts); }
void FashionSamples::fashionsuitpanel() { openSuit("fashionsuitpanel", FashionSystemPanelLogic::suitPage, 102); }
void FashionSamples::fashionperfectestpanel() { openSuit("fashionperfectestpanel", FashionSystemPanelLogic::bestSuitPage, 201); }
void FashionSamples::fashionleftitem() { fashionsurfacepanel(); }
void FashionSamples::fashionrightitem() { fashionsurfacepanel(); }
void FashionSamples::fashionattritem() { fashionsurfacepanel(); }
void FashionSamples::fashionallattritem() { fashionallattrpanel(); }
void FashionSamples::fashionleftsuititem() { fashionsuitpanel(); }
void FashionSamples::suittier() { fashionsuitpanel(); }
void FashionSamples::fashionsnatchitem() { fashionsnatchpanel(); }
void FashionSamples::fashionperfectestitem() { fashionperfectestpanel(); }
void FashionSamples::attributeheadicon() { headiconpicker(); }
// clang-format on

void FashionSamples::fashionsnatchpanel()
{
    ForgeSamples::enterDressed();
    UIManager::Open("fashionsnatchpanel");
    const auto page = sandbox::FashionSaleServer::goodsFor(sandbox::Role());
    tellReply(61, 2, page);
}

void FashionSamples::renamepanel()
{
    ForgeSamples::enterDressed();
    UIManager::Open("renamepanel", world::self());
}

void FashionSamples::fashionallattrpanel()
{
    ForgeSamples::enterDressed();
    UIManager::Open("fashionallattrpanel");
    const auto sum = make<fashion::S_C_ResFashionActAllAttr>();
    sum->CE = 24680;
    for (const auto& [code, value] : {std::pair(1, 9210), {2, 375}, {3, 640}, {10, 300}}) {
        sum->attrList.add(make<fashion::AttrData>());
        sum->attrList.back()->nAttrCode = code;
        sum->attrList.back()->nAttrValue = value;
    }
    sum->mountConvRate.add(make<fashion::AttrData>());
    sum->mountConvRate.back()->nAttrCode = 1;
    sum->mountConvRate.back()->nAttrValue = 1250;
    soon([sum] { fashionLogic()->ResFashionActAllAttr(sum); });
}

void FashionSamples::rolemsgpanel()
{
    constexpr int32_t role = 1034;
    ForgeSamples::enterDressed();
    SystemOpenUtil::OpenPanel(role);
}

void FashionSamples::worldleveltip()
{
    ForgeSamples::enterDressed();
    UIManager::Open("worldleveltip");
}

void FashionSamples::headiconpicker()
{
    ForgeSamples::enterDressed();
    UIManager::Open("headiconpicker");
    const auto owned = make<headIcon::S_C_HeadIconActivateList>();
    owned->headIconID = {0, 2};
    soon([owned] {
        ModelManager::Get<LogicLibrary::AttributeLogic>()->SetAttributeIconState(owned);
    });
}

void FashionSamples::attributebuytippanel()
{
    ForgeSamples::enterDressed();
    const auto offer = make<HeadIconParam>();
    offer->_iconId = 2;
    offer->_propId = ItemType::diamonds;
    offer->_needPropNum = 200;
    UIManager::Open("attributebuytippanel", offer);
}
