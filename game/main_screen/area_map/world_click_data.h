#pragma once

#include "core/custom_behavior.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Label;
class Sprite;
}
struct worldmapDB;

// One map on the world map. A tap takes the hero there.
class WorldClickData : public BQBaseData {
public:
    void Click();

    Ref<Sprite> select_spr, mBgSpr, mIconSpr;
    Ref<Label> mLevelLab, mNameLab;
    Callback<> LogicOnClick;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class WorldClickLogic : public ViewLogic<WorldClickData> {
public:
    static bool admits(const worldmapDB& map);  // if not, the player is told why
    static void flyTo(const worldmapDB& map);

    WorldClickLogic();
    void InitMap(const Ref<worldmapDB>& map);
    void OnClick();
    void DoChange();

private:
    void bind() override;

    Ref<worldmapDB> mMapData;
};

}
