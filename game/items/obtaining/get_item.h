#pragma once

#include "core/time/slots.h"

namespace DisItem {
struct DisplayPanel;
struct ItemInfo;
}
namespace engine {
class Sprite;
class TextureWidget;
}
class BQFrameAnimation;
class GetItemEffect;

// One prize of a draw. It flickers through all possible items, and then shows the one that was won.
class GetItem : public Component {
public:
    void Init(const Ref<DisItem::ItemInfo>& minfo, const Ref<DisItem::DisplayPanel>& allinfo,
              const Ref<GetItemEffect>& parent);
    void ReSet();
    void OnClick();

    Ref<Sprite> mQua;
    Ref<TextureWidget> mIcon;
    Ref<Node> wenhao;  // a question mark, shown while there is no icon
    Ref<BQFrameAnimation> mEffect;
    Ref<Node> LevelObj, NumObj;
    Ref<Label> LevelLabel, NumLabel;

protected:
    void onDisable() override;

private:
    Routine flicker();
    int32_t drawIndex();
    void showIcon(int32_t typeId);
    void showCount(int32_t count);
    void showResult();

    Ref<GetItemEffect> mParent;
    Ref<DisItem::ItemInfo> mInfo;
    Ref<DisItem::DisplayPanel> allInfo;
    // By index in the list of possible items, how often it came up.
    Map<int32_t, int32_t> hasRandom;
    RoutineSlot mTasklet{this};
};
