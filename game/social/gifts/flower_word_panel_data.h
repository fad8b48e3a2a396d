#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/list.h"

namespace FlowerSystem {
struct S_C_FlowerLanguagePanel;
}
namespace engine {
class TextureWidget;
}
class AttributeRow;
struct floral_attri_csv_jsonDB;

// A row with a phrase in the language of flowers: what it gives, and whether it can be used.
class FlowerWordItemData : public CustomBehavior {
public:
    enum Status : int32_t { Passed, TooDear, Usable, InUse };

    void SetData(const Ref<floral_attri_csv_jsonDB>& phrase, Status status);
    void UseClick();

    Ref<Node> use_btn, status_spr;
    Ref<Label> floralNum_lbl, name_lbl;
    Ref<TextureWidget> title_tex;
    Ref<Label> titleName_lbl;
    Ref<Grid> attributes_grid;
    Ref<AttributeRow> attribute_pref;

    Callback<int32_t> used;

private:
    int32_t phraseId = 0;
};

// The page with the language of flowers. The flowers that the player has got let him use phrases,
// which bring attributes and titles.
class FlowerWordPanelData : public CustomBehavior {
public:
    void GetFlorallClick();

    Ref<Label> floralNum_lbl, condition_lbl;
    Ref<Node> next_go;             // hidden once the player has all titles
    Ref<TextureWidget> title_tex;  // the next title
    Ref<Label> titleName_lbl;
    Ref<Grid> item_grid;
    Ref<FlowerWordItemData> flowerWordItem_pref;

protected:
    void onCreate() override;

private:
    void ask();  // called again whenever somebody has given the player flowers
    void UpdateFloralMoney(const Ref<FlowerSystem::S_C_FlowerLanguagePanel>& state);
    void ShowNextTitleData(int32_t floralValue);
    void use(int32_t phrase);

    DeedSlot activating;
};
