/*
 * Dresses one mark of the area map: its icon, its name, the outline colour and the side on which
 * the name stands. The data class owns the widgets and hands InitData to its logic through the
 * callback that bind sets. The order inside the logic's InitData matters, since the icon step
 * appends to the name and the last step needs the final size of the icon.
 */
#include "main_screen/area_map/mini_map_npc_point_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/widgets/label.h"
#include "main_screen/area_map/map_places.h"
#include "main_screen/mini_map/quit_server.h"
#include "tables/npcdefDB.h"

void MiniMapNpcPointData::onCreate()
{
    pairWith("MiniMapNpcPointLogic", "MiniMapNpcPointLogic_Awake");
}

void MiniMapNpcPointData::InitData(const ValueMap& param)
{
    LogicInitData(param);
}

void MiniMapNpcPointData::keepNameOff(const MiniMapNpcPointData& other)
{
    constexpr float below = -23;
    const Ref<Node> map = node()->parent();
    // Both boxes are measured in the parent's coordinates, so they can be compared directly. Boxes
    // that merely touch don't count as overlapping.
    const Bounds name = widgetBounds(map, m_NameLab->node());
    const Bounds point = widgetBounds(map, other.m_Point->node());
    if (name.least.x < point.most.x && point.least.x < name.most.x && name.least.y < point.most.y &&
        point.least.y < name.most.y)
        TransformUtil::SetY(m_NameLab->node(), below);
}

namespace LogicLibrary {

MiniMapNpcPointLogic::MiniMapNpcPointLogic() : ViewLogic("MiniMapNpcPointLogic_Awake") {}

void MiniMapNpcPointLogic::bind()
{
    Data->LogicInitData = {this, &MiniMapNpcPointLogic::InitData};
}

void MiniMapNpcPointLogic::InitData(const ValueMap& param)
{
    // The name has to be set before the icon, because showIcon appends its suffix to the text that
    // the label holds.
    if (param.has("name"))
        showName(param.at("name").to<Text>(), areaMap::numberIn(param, "defId"));
    if (param.has("pos"))
        Data->m_PosV2 = param.at("pos").to<Vec2>();

    const int32_t type = areaMap::numberIn(param, "type");
    if (type == areaMap::exit)
        showIcon("img_ditucsd", Data->flyPointEffectColor);
    else if (type == areaMap::npc)
        showIcon("img_ditunpc", Data->npcEffectColor);
    else if (type == areaMap::monster && param.has("monsterType"))
        showMonster(areaMap::numberIn(param, "monsterType"));
    // Must precede placeName, which reads the height of the icon.
    Data->m_Point->fitToPixels();
    placeName(param.get("rot"));
}

void MiniMapNpcPointLogic::showName(const Text& name, int32_t defId)
{
    // An NPC's table row can overrule the given name: an empty _name_show keeps it, "1" blanks it,
    // and any other value leaves the label's text as it was.
    const Ref<npcdefDB> npc = defId != 0 ? JsonDB::npcdefDBDict.get(defId) : nullptr;
    if (!npc || npc->_name_show.empty())
        Data->m_NameLab->setText(name);
    else if (npc->_name_show == "1")
        Data->m_NameLab->setText("");
}

void MiniMapNpcPointLogic::showMonster(int32_t monsterType)
{
    // The values count on from 1, so boss is 2, crossServerElite 3 and firstCrystal 4.
    enum { elite = 1, boss, crossServerElite, firstCrystal, lastCrystal = 7 };
    const Color orange = Color::fromBytes(224, 142, 0), red = Color::fromBytes(203, 10, 5),
                green = Color::fromBytes(7, 135, 7);
    if (monsterType == boss)
        showIcon("img_dituboss", red, "(Boss)");
    else if (areaMap::isElite(monsterType))
        showIcon("img_dituboss",
                 monsterType == crossServerElite && QuitServerData::mIsInSelfServer ? green : red,
                 Global::GetTip("M_M_N_P_L_10933"));
    else if (isWithin(monsterType, firstCrystal, lastCrystal))
        showIcon("shuijing1" + std::to_string(monsterType), orange);
    else
        showIcon("img_ditugw", orange);
}

void MiniMapNpcPointLogic::showIcon(const Text& icon, Color outline, const Text& suffix)
{
    Data->m_Point->setSpriteName(icon);
    Data->m_NameLab->setEffectColor(outline);
    Data->m_NameLab->setText(Data->m_NameLab->text() + suffix);
}

void MiniMapNpcPointLogic::placeName(const Value& side)
{
    Label& name = *Data->m_NameLab;
    // Without a side the name is centred above the icon: one 30 high puts it at y = 48.
    if (!side) {
        name.setPivot(Pivot::Centre);
        TransformUtil::SetY(name.node(), float(Data->m_Point->height() + 18));
    } else if (const bool isLeft = side == Value("left"); isLeft || side == Value("right")) {
        // The pivot is on the edge that faces the icon, so a longer name grows away from it. Any
        // other side leaves the label where it is.
        name.setPivot(isLeft ? Pivot::Right : Pivot::Left);
        name.node()->setLocalPosition({isLeft ? -30.f : 30.f, 23});
    }
}

}
