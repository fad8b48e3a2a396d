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

// One prize of a draw: it flickers through what could have been won, then shows what was.
class GetItem : public Component {
public:
    void Init(const Ref<DisItem::ItemInfo>& minfo, const Ref<DisItem::DisplayPanel>& allinfo,
              const Ref<GetItemEffect>& parent);
    void ReSet();
    void OnClick();

    Ref<Sprite> mQua;
    Ref<TextureWidget> mIcon;
    Ref<Node> wenhao;  // a question mark, in the place of an icon that isn't there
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
    Map<int32_t, int32_t> hasRandom;  // how often each index was drawn
    RoutineSlot mTasklet{this};
};
