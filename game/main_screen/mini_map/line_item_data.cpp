/*
 * Labels a line of the map with its number and crowding and asks the server for that line on a
 * click, both through callbacks that LineItemLogic::bind fills in LineItemData.
 */
#include "main_screen/mini_map/line_item_data.h"

#include "actors/hero/hero_travel.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "net/inter_client.h"

void LineItemData::onCreate()
{
    pairWith("LineItemLogic", "LineItemLogic_Awake");
}

void LineItemData::InitData(const ValueMap& param)
{
    LogicInitData(param);
}

void LineItemData::On_Click()
{
    LogicOnClick();
}

namespace LogicLibrary {

LineItemLogic::LineItemLogic() : ViewLogic("LineItemLogic_Awake") {}

void LineItemLogic::bind()
{
    Data->LogicInitData = {this, &LineItemLogic::InitData};
    Data->LogicOnClick = {this, &LineItemLogic::OnClick};
}

void LineItemLogic::InitData(const ValueMap& param)
{
    // Each limit belongs to the fuller class: 29 people give img_lu, 30 to 79 img_huang, 80 and
    // more img_hong.
    constexpr int32_t busy = 30, full = 80;
    m_Line = param.get("line", 0).to<int32_t>();
    Data->m_lineAndStateLab->setText(std::to_string(m_Line) + Global::GetTip("L_I_L_10795"));
    if (const auto people = param.get("people", 0).to<int32_t>(); Data->StateSprite)
        Data->StateSprite->setSpriteName(people >= full   ? "img_hong"
                                         : people >= busy ? "img_huang"
                                                          : "img_lu");
}

void LineItemLogic::OnClick()
{
    // A row without StateSprite only displays, so a click on it sends nothing.
    if (Data->StateSprite && !isLed())
        Global::mInterClient->ReqChangeMapLine(m_Line);
}

}
