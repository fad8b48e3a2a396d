#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

struct BecomeStrongTotalDB;
struct BecomeStrong_infoDB;
namespace ChangeStronger {
struct ChangeStrongerInfo;
}

// A tab of the guide.
class ChangeStrongerTypeItemData : public CustomBehavior {
public:
    static constexpr char clickEvent[] = "ChangeStrongerTypeItemData_BgClick";

    void SetInfo(const Ref<BecomeStrongTotalDB>& db);
    void showSelected(bool isSelected);
    void BgClick();

    Ref<Sprite> bg_spr;
    Ref<Label> name_lbl;
    Ref<BecomeStrongTotalDB> mDB;
};

// What ways and their parts share: a picture, words, and a button that leads to a function.
class StrongerWayRow : public CustomBehavior {
public:
    void GotoClick();  // also works while the button is grey; then the player reads why

    Ref<TextureWidget> icon_tex;
    Ref<Label> name_lbl, des_lbl, openlvl_lbl;
    Ref<Sprite> goto_btn;

protected:
    void describe(const Text& icon, const Text& name, const Text& description);
    void leadTo(std::optional<int32_t> function);  // without a function there is no button

private:
    std::optional<int32_t> function;
    Text shownIcon;
};

class ChangeStrongerSubItemData : public StrongerWayRow {
public:
    void SetDBKey(int32_t key);
};

// A way to grow, rated by stars or by how far the player has come. Its parts fold out.
class ChangeStrongerItemData : public StrongerWayRow {
public:
    static constexpr char foldEvent[] = "ChangeStrongerItemData_ArrowClick";

    void SetDB(const Ref<BecomeStrong_infoDB>& db);
    void SetInfo(const Ref<ChangeStronger::ChangeStrongerInfo>& info);  // fills the progress bar
    void ArrowClick();
    void unfold(bool isOpen);

    Ref<Label> state_lbl;
    Ref<Node> pro_go, star_go;
    Ref<Sprite> pro_spr;
    List<Ref<Sprite>> list_Stars;
    Ref<Sprite> arrow_btn, arrow_spr;
    Ref<Grid> subItemParent_grid;
    Ref<ChangeStrongerSubItemData> ChangeStrongerSubItem_pref;
    Ref<BecomeStrong_infoDB> mDB;
};
