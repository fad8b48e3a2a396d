#pragma once

#include "core/custom_behavior.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Label;
class Sprite;
}

// Marks an exit, an NPC or the haunt of a monster on the area map.
class MiniMapNpcPointData : public BQBaseData {
public:
    // Takes "type" and, if the place has them, "name", "defId", "pos", "monsterType" and "rot", the
    // side of the icon on which the name stands.
    void InitData(const ValueMap& param);
    // Moves this point's name below the point if it would cover the other point.
    void keepNameOff(const MiniMapNpcPointData& other);

    Ref<Sprite> m_Point;
    Ref<Label> m_NameLab;
    Vec2 m_PosV2;
    Color npcEffectColor = Color::fromBytes(22, 91, 1);
    Color flyPointEffectColor = Color::fromBytes(10, 60, 176);
    Callback<ValueMap> LogicInitData;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class MiniMapNpcPointLogic : public ViewLogic<MiniMapNpcPointData> {
public:
    MiniMapNpcPointLogic();
    void InitData(const ValueMap& param);

private:
    void bind() override;
    void showName(const Text& name, int32_t defId);
    void showMonster(int32_t monsterType);
    void showIcon(const Text& icon, Color outline, const Text& suffix = {});
    void placeName(const Value& side);
};

}
