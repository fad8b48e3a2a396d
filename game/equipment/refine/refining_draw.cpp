/*
 * Holds the result of a wash and sends the player's decision about it to the server. While the
 * page is shown, OnResult only stores the result and the page calls keep or restore. Without the
 * page, settle decides or asks in a dialog. A set drawn means that a decision is still due, and an
 * empty before means that there is no old attribute.
 */
#include "equipment/refine/refining_draw.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/parse.h"
#include "messages/AllTargetSpace.h"
#include "protocol/records/item_def.h"
#include "tables/rand_attr_defDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/questions.h"

#include <fmt/format.h>

namespace LogicLibrary {

void RefiningDraw::Init()
{
    listen(89, 0, &RefiningDraw::OnResult);
}

// Forgets the last wash, so that the next character isn't asked about it.
void RefiningDraw::Dipsose()
{
    drawn = nullptr;
}

bool RefiningDraw::begin(const Text& attributeBefore)
{
    if (!asked.ask())
        return false;
    // Written only after the slot has accepted the wash, so a second tap can't overwrite the
    // attribute of the one under way.
    before = attributeBefore;
    return true;
}

void RefiningDraw::OnResult(const Ref<Result>& result)
{
    asked.answered();
    drawn = result;
    if (!isShownByPage)
        settle();
}

void RefiningDraw::leavePage()
{
    // Cleared first, so that an answer that is still on its way goes to settle when it arrives.
    isShownByPage = false;
    if (drawn)
        settle();
}

// Settles the wash without the page. If the slot was empty, the new attribute is kept, because
// there is no old one to go back to.
void RefiningDraw::settle()
{
    if (before.empty())
        keep();
    else
        askToDecide();
}

void RefiningDraw::askToDecide()
{
    // A failed restore leaves drawn set, so the same question can be put again.
    const auto restoreOrAskAgain = [this] {
        if (!restore())
            askToDecide();
    };
    const Ref<TipParam> question = ask(
        fmt::format("炼化结果\n原属性：{}\n新属性：{}\n{}", before, describe(drawn->iNewAttrID),
                    Global::GetTip("R_P_D_11330", Global::GetGlobalConfig("LIANHUA_RES_MONEY"))),
        {this, &RefiningDraw::keep}, {Ref(this), restoreOrAskAgain});
    question->XXCallBack = {this, &RefiningDraw::keep};
    question->LButtonFont = "还原";
    question->RButtonFont = "保留";
}

void RefiningDraw::keep()
{
    constexpr int32_t keepNew = 102;
    // Taking drawn out makes a second call do nothing, so one wash is kept at most once.
    if (std::exchange(drawn, nullptr))
        Global::SendLuaMsg("refine", keepNew, nullptr);
}

bool RefiningDraw::restore()
{
    constexpr int32_t restoreOld = 101;
    const int32_t price = BQUtil::ParseInt(Global::GetGlobalConfig("LIANHUA_RES_MONEY"));
    // The price is checked before drawn is taken, because a refusal must leave the wash open. Past
    // this point drawn must be set, since its uiRecID goes into the request.
    if (!CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(InterMsg::InterItemDef::ITEM_DIAMOND_ID,
                                                        price, true, false))
        return false;
    const auto request = make<AllTargetSpace::CSMsg_Refine_Wash_Recover>();
    request->uiRecID = int32_t(std::exchange(drawn, nullptr)->uiRecID);
    Global::SendLuaMsg("refine", restoreOld, request);
    return true;
}

Text RefiningDraw::describe(int32_t attributeId, bool isOfMaterial)
{
    constexpr int32_t rareQuality = 5;
    const Ref<rand_attr_defDB> attribute = JsonDB::Get_rand_attr_defDB(attributeId);
    // An id that the table lacks gives an empty text.
    if (!attribute)
        return {};
    const bool isRare = attribute->_attr_quality >= rareQuality;
    const char* key = isOfMaterial ? (isRare ? "M_I_T_L_10928" : "M_I_T_L_10927")
                                   : (isRare ? "R_P_D_11333" : "R_P_D_11332");
    return Global::GetTip(
        key, ColorFormatHelper::GetHexColorByQuality(attribute->_attr_quality),
        attribute->_attr_type_name,
        Global::GetAttributeNum(attribute->_attr_type_def, float(attribute->_attr)),
        attribute->_attr_level);
}

}
