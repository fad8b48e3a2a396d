#pragma once

#include "core/custom_behavior.h"
#include "ui/panels/view_logic.h"

// A barrier on the map. Its node is named after the key that opens it.
class MapBlockItemData : public BQBaseData {
public:
    void InitData(int32_t length);
    void ShowBlock(bool isClosed);

    Ref<Node> m_animationBlock;
    Callback<int32_t> LogicInitData;
    Callback<bool> LogicShowBlock;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class MapBlockItemLogic : public ViewLogic<MapBlockItemData> {
public:
    MapBlockItemLogic();
    void InitData(int32_t length);
    void ShowBlock(bool isClosed);

private:
    void bind() override;
};

}
