#pragma once

#include "growth/systems/growth_part.h"

namespace engine {
class Label;
class Sprite;
}
class UI3DModel;
struct PlayerSystemDef;

// What a growth system looks like at its stage, or in the fashion that is worn there. Some show
// other grades too, one model after the other.
class GrowthLook : public GrowthPart {
public:
    // Ends a preview too, unless the page has only asked and nothing is new.
    void show(const PlayerSystemDef& stage, int32_t nDressFashion, bool isNews);

    void LeftClick();
    void RightClick();
    void UseModClick();  // to the fashions

    Ref<Label> mLevel, mName;
    Ref<Sprite> mModTran;  // where the model stands
    Ref<Sprite> UseButtonBG;

    int32_t curModelId = 0;  // not that of a preview

protected:
    void onDisable() override;

private:
    void PreviewModel(int32_t step);
    void showWords(const PlayerSystemDef& stage, const Text& name);
    void ShowModel(int32_t avata);

    Ref<UI3DModel> ui3DModel;
    int32_t shownModel = 0;
    int32_t shownStage = 0, shownFashion = 0;  // of the last answer; 0: none since it was hidden
    bool showsHero = false;                    // who wears the soul ring
};
