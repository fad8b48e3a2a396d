#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "engine/scene/component.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
namespace Realm {
struct sGetZhenYuanInfo;
}
struct zhenyuanDB;

// A row for a source of true essence (真元). It leads to the source, or offers to buy back what the
// player missed there.
class RealmItemData : public Component {
public:
    void SetSource(const Ref<Realm::sGetZhenYuanInfo>& source);
    void SetMissed(const Ref<Realm::sGetZhenYuanInfo>& source);

    void ClickItem();
    void ClickFind();

    Ref<Sprite> taskIconBg_spr;
    Ref<TextureWidget> taskIcon_tex;
    Ref<Label> label_name_lbl, label_singleNum_lbl, label_frequency_lbl;
    Ref<Node> btn_find, btn_go, Go_Finish;
    Callback<int32_t> find;  // gets the id of the source

private:
    void showTask(int32_t id);

    Ref<zhenyuanDB> mDB;
};
